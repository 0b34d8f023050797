/*
 * Plays a timeline on the director that the player owns, with sub-episodes beside it. Load fetches
 * the timeline, Play binds and starts it, and IsPlaying holds until director and sub-episodes are
 * both done. Stop and Clear run the timeline to its end instead of cutting it off. As the director
 * is not the episode's own, it is looked up and tested at each use.
 */
namespace Zuz.Battle;

/// <summary>A timeline of the whole stage, before the first skill or after the last one.</summary>
public class EpisodeLudus : AssetEpisode
{
    public Timeline? timeline;
    public List<Episode> subAction = [];
    public float playTime;

    public override void Play(bool main)
    {
        playTime = GameTime;
        if (timeline != null && Director is { IsDestroyed: false } director)
        {
            director.Timeline = timeline;
            // Done at each Play, after the timeline is set, because the outputs belong to that
            // timeline. Animator tracks get the hub's animator, or null without a hub; tracks of
            // kinds other than these two stay as they are.
            BindDirector(director, timeline);
            director.Play();
        }

        PlayEach(subAction);
    }

    public void BindDirector(TimelinePlayer director, Timeline timeline)
    {
        foreach (var output in timeline.Outputs)
        {
            if (output.Kind == typeof(Animator)) director.Bind(output.Track, player!.hub == null ? null : player.hub.Get<Animator>());
            else if (output.Kind == typeof(Transform)) director.Bind(output.Track, player!.Transform);
        }
    }

    public override bool IsPlaying() => Director is { IsDestroyed: false, IsPlaying: true } || IsAnyPlaying(subAction);

    public override void Stop()
    {
        if (Director is { IsDestroyed: false } director) Finish(director);
        StopEach(subAction);
    }

    public override void AppendSubEpisode(Episode subEpisode, int segment) => subAction.Add(subEpisode);

    public override void PlayComplete()
    {
        // Only a timeline listed in the prelude adds its elapsed time to the battle.
        if (player != null && player.prelude.Contains(this)) player.realTimeOfBattle += GameTime - playTime;
    }

    public override double GetDuration() => timeline == null ? 0 : timeline.Duration;

    public override void Load()
    {
        if (!string.IsNullOrEmpty(res)) Ticket.Asset<Timeline>(res, loaded => timeline = loaded);
    }

    public override void Unload()
    {
        timeline = null;
        base.Unload();
    }

    public override void CollectLoadingTask(List<LoadingTask> taskList)
    {
        base.CollectLoadingTask(taskList);
        foreach (var episode in subAction) episode.CollectLoadingTask(taskList);
    }

    public override void Clear()
    {
        if (Director is { IsDestroyed: false } director)
        {
            // Finished while the timeline is still set, since the steps to the end need it; only
            // then does the shared director let go of it.
            Finish(director);
            director.Timeline = null;
        }

        Return(subAction);
        base.Clear();
    }

    /// <summary>
    /// Whatever it moves arrives now. Cards that are left on their way would still be there when the next fight comes to this stage.
    /// </summary>
    private static void Finish(TimelinePlayer director)
    {
        // The very first step only shows how it begins.
        for (var i = 0; i < 2 && director.IsPlaying; i++) director.Step(director.Duration);
        director.Stop();
    }

    private TimelinePlayer? Director => player == null ? null : player.eventDirector;
}
