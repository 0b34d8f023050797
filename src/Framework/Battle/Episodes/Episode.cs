namespace Zuz.Battle;

/// <summary>Anything that must be there before a battle can begin.</summary>
public interface LoadingTask
{
    void Load();

    void Unload();

    bool IsLoaded();

    /// <summary>Adds itself and what belongs to it.</summary>
    void CollectLoadingTask(List<LoadingTask> taskList);

    string? GetResourceName();
}

public enum LoadingState
{
    Unloaded,
    Loading,
    Loaded,
}

public enum EpisodeState
{
    Prepare,
    Stop,
    Playing,
}

public enum EpisodePlayState
{
    Play,
    Stop,
    Pause,
}

public enum SkillType
{
    Unknown,

    /// <summary>What a target shows of a blow.</summary>
    OnHit,
}

/// <summary>
/// A piece of a battle: a skill, a line that somebody says, a number that rises. The factory hands them out and takes them back, so each
/// forgets in <see cref="Clear"/> all that one battle has told it.
/// </summary>
public abstract class Episode : LoadingTask
{
    /// <summary>Set by scripts: an episode may begin while what it shows is still on its way.</summary>
    public static bool CanExecuteBeforeResLoad;

    /// <summary>Seconds that such an episode is waited for.</summary>
    public static float loadResourceTimeOut = 5;

    public static Action<Episode, string?>? playEpisodeTimeOut;

    /// <summary>Far more blows than any skill has. What a fight is told by comes from the server, and one number could fill the memory.</summary>
    protected const int MostSegments = 10_000;

    public BattlePlayer? player;

    /// <summary>The episode that this one belongs to.</summary>
    public Episode? parent;

    /// <summary>It cannot begin without what it loads.</summary>
    public bool waitResourceLoad = true;

    /// <summary>In seconds since the start of the client; 0 while nothing is being loaded.</summary>
    public float loadStartTime;

    /// <summary>The line of the report that it tells of.</summary>
    public int reportIndex;

    protected Episode() { }

    protected static float RealTime => (float)World.Current.Clock.RealTime;

    protected static float GameTime => World.Current.Clock.Time;

    /// <param name="main">It stands in a list of the player, not below another episode.</param>
    public virtual void Play(bool main) { }

    public virtual bool IsPlaying() => false;

    /// <summary>Seconds until the next one may begin.</summary>
    public virtual double GetDuration() => 0;

    /// <summary>Also asks those that nobody waits for.</summary>
    public virtual bool HasAnyEpisodePlaying() => IsPlaying();

    public virtual void Stop() { }

    /// <summary>The episode above goes on as long as this one.</summary>
    public virtual bool ShouldWait() => false;

    public virtual bool IsLoadResourceTimeOut() =>
        CanExecuteBeforeResLoad && !waitResourceLoad && loadStartTime > 0 && RealTime - loadStartTime > loadResourceTimeOut;

    public virtual bool ShouldWaitResourceLoad() => !CanExecuteBeforeResLoad || waitResourceLoad;

    public virtual void Bind(TimelinePlayer director, Timeline? timeline) { }

    public virtual void AppendSubEpisode(Episode subEpisode, int segment) { }

    public virtual void AppendViceEpisode(Episode vice) { }

    public virtual void AppendMultiSegmentEpisode(Episode episode) { }

    public virtual void AppendDimEpisode(Episode subEpisode, int segment) { }

    public virtual void AppendReviveEpisode(Episode episode, int segment) { }

    /// <summary>Whether the next one may begin although this one still plays.</summary>
    public virtual bool ValidateEarlyPlay(Episode? next) => false;

    /// <summary>The player has moved on.</summary>
    public virtual void PlayComplete() { }

    public virtual void Clear() => parent = null;

    public virtual void Load() { }

    public virtual void Unload() { }

    public virtual bool IsLoaded() => true;

    public virtual void CollectLoadingTask(List<LoadingTask> taskList) { }

    public virtual string? GetResourceName() => null;

    public static void TimeOutCallback(Episode episode, string? des) =>
        playEpisodeTimeOut.Tell(listener => listener(episode, des));

    /// <summary>Ends what belongs to this episode and hands it back.</summary>
    [NotPatchable]
    protected void Return(List<Episode>? episodes)
    {
        foreach (var episode in episodes ?? [])
        {
            episode.Clear();
            if (player != null) player.factory.DestroyEpisode(episode);
        }

        episodes?.Clear();
    }

    /// <summary>Scripts hear of some of them, and may add to the list or end the whole battle.</summary>
    [NotPatchable]
    protected static void PlayEach(List<Episode>? episodes)
    {
        for (var i = 0; i < episodes?.Count; i++) PlayAmongOthers(episodes[i]);
    }

    /// <summary>Whatever fails in it, the others have their turn.</summary>
    [NotPatchable]
    protected static void PlayAmongOthers(Episode episode)
    {
        try
        {
            episode.Play(false);
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }

    /// <inheritdoc cref="PlayEach"/>
    [NotPatchable]
    protected static void StopEach(List<Episode>? episodes)
    {
        for (var i = 0; i < episodes?.Count; i++) episodes[i].Stop();
    }

    /// <summary>Somebody of these still plays, and is waited for.</summary>
    protected static bool IsAnyAwaited(List<Episode>? episodes)
    {
        foreach (var episode in episodes ?? [])
            if (episode.ShouldWait() && episode.IsPlaying()) return true;
        return false;
    }

    protected static bool IsAnyPlaying(List<Episode>? episodes)
    {
        foreach (var episode in episodes ?? [])
            if (episode.IsPlaying()) return true;
        return false;
    }
}
