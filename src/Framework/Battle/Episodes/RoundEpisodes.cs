/*
 * Plays episodes that belong to a whole round rather than to one actor. EpisodeRound gathers them
 * in actions, starts them together and takes the longest as its duration. EpisodeRoundStart tells
 * the round number before that and holds for a least time, while EpisodeRoundEnd uses the base as
 * it is.
 */
namespace Zuz.Battle;

/// <summary>What happens to all at the beginning or the end of a round.</summary>
public abstract class EpisodeRound : Episode
{
    public List<Episode>? actions;
    public float playedTime;
    public double duration;

    public override void Play(bool main)
    {
        playedTime = GameTime;
        PlayEach(actions);
    }

    public override bool IsPlaying() => IsAnyAwaited(actions);

    public override double GetDuration()
    {
        // Kept once above 0, so episodes added later do not lengthen it until Clear. Parts of 1.5
        // and 0.8 give 1.5.
        if (duration > 0 || actions is not { Count: > 0 }) return duration;
        return duration = actions.Max(episode => episode.GetDuration());
    }

    public override void Stop() => StopEach(actions);

    public override void AppendSubEpisode(Episode subEpisode, int segment)
    {
        (actions ??= []).Add(subEpisode);
        subEpisode.parent = this;
    }

    public override void PlayComplete()
    {
        if (player != null) player.realTimeOfBattle += GameTime - playedTime;
    }

    public override void CollectLoadingTask(List<LoadingTask> taskList)
    {
        foreach (var episode in actions ?? []) episode.CollectLoadingTask(taskList);
    }

    public override void Clear()
    {
        Return(actions);
        actions = null;
        duration = 0;
        base.Clear();
    }
}

public class EpisodeRoundStart : EpisodeRound
{
    /// <summary>Seconds that everybody has to see what a round begins with.</summary>
    private const float LeastTime = 0.2f;

    public int round;

    public override void Play(bool main)
    {
        player!.FireRoundStart(round);
        base.Play(main);
    }

    /// <summary>
    /// Null actions mean no wait at all. Otherwise parts that are over after 0.05 seconds still
    /// hold the round until 0.2.
    /// </summary>
    public override bool IsPlaying() => actions is not null && (base.IsPlaying() || GameTime - playedTime < LeastTime);

    public override double GetDuration() => actions is { Count: > 0 } ? Math.Max(base.GetDuration(), LeastTime) : 0;

    public override void PlayComplete()
    {
        if (player != null && player.episodes.Contains(this)) base.PlayComplete();
    }
}

public class EpisodeRoundEnd : EpisodeRound;
