/*
 * Starts a group of episodes, then runs one callback, and counts as playing while any of the group
 * does.
 */
namespace Zuz.Battle;

/// <summary>Plays others together, and calls the scripts once.</summary>
public class EpisodeContainer : Episode
{
    public List<Episode>? viceAction;
    public Action? action;

    public override void Play(bool main)
    {
        PlayEach(viceAction);
        // Taken out of the field before the call, so a second Play does not repeat it, and a new
        // action set from inside the call is kept for the next Play.
        var call = action;
        action = null;
        call?.Invoke();
    }

    public override bool IsPlaying() => IsAnyPlaying(viceAction);

    public override void Stop()
    {
        StopEach(viceAction);
        if (player != null && player.eventDirector != null) player.eventDirector.Stop();
    }

    public override void AppendSubEpisode(Episode vice, int segment)
    {
        (viceAction ??= []).Add(vice);
        vice.parent = this;
    }

    public override void CollectLoadingTask(List<LoadingTask> taskList)
    {
        foreach (var episode in viceAction ?? []) episode.CollectLoadingTask(taskList);
    }

    public override void Clear()
    {
        Return(viceAction);
        action = null;
        Unload();
        base.Clear();
    }
}
