using Zuz.Base;

namespace Tests.Requests;

/// <summary>Collects a download and lets a test wait for its end.</summary>
internal sealed class Sink : DownloadHandler
{
    private readonly MemoryStream body = new();
    private readonly TaskCompletionSource<(int Code, string Text)> end = new();

    /// <summary>Something to do on the download's own thread at each piece.</summary>
    public Action<Zuz.Base.Task>? OnPiece;

    public byte[] Body => body.ToArray();

    /// <summary>Code 0 for a finished one. Fails when it is told twice.</summary>
    public (int Code, string Text) End => end.Task.WaitAsync(TimeSpan.FromSeconds(30)).GetAwaiter().GetResult();

    public void OnDataStream(Zuz.Base.Task task, byte[] data, int length)
    {
        body.Write(data, 0, length);
        OnPiece?.Invoke(task);
    }

    public void OnFinished(Zuz.Base.Task task) => end.SetResult((0, ""));

    public void OnError(Zuz.Base.Task task, int errorcode, string errordesc) => end.SetResult((errorcode, errordesc));
}
