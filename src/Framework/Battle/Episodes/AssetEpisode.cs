namespace Zuz.Battle;

/// <summary>An episode that shows something out of a bundle.</summary>
public abstract class AssetEpisode : Episode
{
    /// <summary>The bundle, if there is one.</summary>
    public string? res;

    /// <summary>When the load began that scripts know to be late.</summary>
    private float lateSince;

    public LoadingState state => Ticket.State;

    protected AssetTicket Ticket { get; } = new();

    /// <summary>It may begin although what it shows is still on its way.</summary>
    protected bool IsAhead => !ShouldWaitResourceLoad() && state == LoadingState.Loading;

    public override void Unload()
    {
        loadStartTime = 0;
        Ticket.Cancel();
    }

    public override bool IsLoaded() => string.IsNullOrEmpty(res) || Ticket.IsLoaded || IsAhead;

    public override void CollectLoadingTask(List<LoadingTask> taskList) => taskList.Add(this);

    public override string? GetResourceName() => res;

    public override void Clear()
    {
        Unload();
        res = null;
        base.Clear();
    }

    /// <summary>One that is ahead waits for its asset, but not for ever.</summary>
    protected bool WaitsForAsset()
    {
        if (!IsLoadResourceTimeOut()) return true;
        // Whoever plays others beside it asks in each frame.
        if (lateSince != loadStartTime) TimeOutCallback(this, res);
        lateSince = loadStartTime;
        return false;
    }
}
