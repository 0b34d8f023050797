/*
 * Chooses the ground of a battle, loads it and hangs it below the stage. BattleBackgroundLoader
 * draws a name from the directory only when no path has been set, then lets its ticket make the
 * copy, whose callback places it under player.hub. So the hub must be there by the time the copy
 * arrives.
 */
namespace Zuz.Battle;

/// <summary>The grounds that battles can have.</summary>
public class BattleBackgroundDirectory : Asset
{
    public List<string> names = [];

    public string? SelectBackround() => names.Count == 0 ? null : names[World.Current.Dice.Range(0, names.Count)];
}

/// <summary>Loads the ground below a stage: the one that scripts have named, or any.</summary>
public class BattleBackgroundLoader(BattlePlayer player) : LoadingTask
{
    public BattlePlayer player = player;
    public SceneObject? background;
    public string? path;

    private readonly AssetTicket ticket = new();

    public LoadingState loadingState => ticket.State;

    public void Load()
    {
        // A drawn path stays, even through Unload, so a later Load takes the same ground until
        // path is null again.
        path ??= player.backgroundDirectory == null ? null : player.backgroundDirectory.SelectBackround();
        if (loadingState != LoadingState.Unloaded) return;
        if (string.IsNullOrEmpty(path))
        {
            Log.Error("There is no ground for this battle.");
            ticket.Skip();
            return;
        }

        ticket.Copy(path, made =>
        {
            background = made;
            if (made == null || player.hub == null) return;
            made.Transform.SetParent(player.hub.Transform.Find("Background") is { } place ? place : player.hub.Transform, keepPose: false);
            made.SetActive(true);
        });
    }

    public void Unload()
    {
        background = null;
        ticket.Cancel();
    }

    public bool IsLoaded() => loadingState == LoadingState.Loaded;

    public void CollectLoadingTask(List<LoadingTask> taskList)
    {
        if (player.backgroundDirectory != null) taskList.Add(this);
    }

    public string? GetResourceName() => path;
}
