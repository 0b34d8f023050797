namespace Engine;

/// <summary>The running requests of a world, so that none outlives it.</summary>
internal sealed class RequestList : WorldSystem
{
    private readonly HashSet<Request> running = [];

    public void Add(Request request) => running.Add(request);

    public void Remove(Request request) => running.Remove(request);

    protected override void OnClose()
    {
        foreach (var request in running) request.Dispose();
        running.Clear();
    }
}
