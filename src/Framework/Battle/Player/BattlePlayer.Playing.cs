using System.Collections;

namespace Zuz.Battle;

public partial class BattlePlayer
{
    private const string Begins = "BattleBegin", Ends = "BattleEnd", Skipped = "BattleSkip";

    /// <summary>Lets a routine go on in the same frame, unless a script that it has just called has ended it.</summary>
    private static readonly Wait IfStillWanted = Wait.Until(static () => true);

    /// <summary>Also while the very first play begins, which scripts hear of.</summary>
    private bool hasPlayed;

    /// <summary>Set since the first play.</summary>
    public Routine? PlayCoroutin;

    public Episode? playingAction;

    /// <summary>The playing skill lets the next one begin.</summary>
    [NotStored] public bool canPlayNext;

    /// <summary>Seconds that were really played.</summary>
    [NotStored] public double realTimeOfBattle;

    public void Play()
    {
        PlayCoroutin?.Stop();
        Start(PlayAll());
    }

    /// <summary>The same again, dice included.</summary>
    public void Replay()
    {
        // Its last blows would hit those who have just got up.
        if (PlayCoroutin is { IsRunning: true }) EndPlay();
        random?.LoadPlayState();
        if (hub != null) hub.Reset();
        foreach (var role in roles.Values) role.Reset();
        Play();
    }

    public void Stop()
    {
        if (!hasPlayed) return;
        EndPlay();
        Tell(Skipped);
    }

    public void SkipToPostlude()
    {
        if (hasPlayed) EndPlay();
        Start(PlayPostlude());
    }

    public Episode? GetPlayingEpisode() => playingAction;

    private void Start(IEnumerator steps)
    {
        hasPlayed = true;
        var routine = StartRoutine(steps, rests: true);
        // Scripts that hear of it may have begun it anew, or led it to its end.
        if (PlayCoroutin is { IsRunning: true }) routine.Stop();
        else PlayCoroutin = routine;
    }

    private void EndPlay()
    {
        // What still happens is told to scripts, which may add to the list or clear it.
        for (var i = 0; i < episodes.Count; i++) episodes[i].Stop();
        // What leads into the fight or out of it would go on.
        foreach (var episode in (List<Episode>)[.. prelude, .. postlude])
            if (episode is EpisodeCutscene or EpisodeLudus) episode.Stop();
        StopRoutines();
        if (hub != null) hub.NotifyBattleEnd();
    }

    private IEnumerator PlayAll()
    {
        lightTargetsSet.Clear();
        if (dimPlaneRenderer != null) dimPlaneRenderer.SetBattlePlayer(this);
        if (hub == null)
        {
            Log.Error("A battle needs a stage before it can be played.", this);
            Tell(Ends);
            yield break;
        }

        hub.NotifyBattleBegin();
        SetMaskEnable(false);
        Tell(Begins);

        // Scripts may add to the lists while they play.
        for (var i = 0; i < prelude.Count; i++)
        {
            yield return IfStillWanted;
            var episode = prelude[i];
            Begin(episode);
            while (episode.IsPlaying()) yield return null;
            episode.PlayComplete();
        }

        for (var i = 0; i < episodes.Count; i++)
        {
            yield return IfStillWanted;
            var episode = episodes[i];
            canPlayNext = false;
            Begin(episode);
            while (episode.IsPlaying())
            {
                if (episode.ValidateEarlyPlay(i + 1 < episodes.Count ? episodes[i + 1] : null) && canPlayNext) break;
                yield return null;
            }

            episode.PlayComplete();
        }

        for (var i = 0; i < episodes.Count; i++)
            while (episodes[i].HasAnyEpisodePlaying()) yield return null;
        yield return PlayPostlude();
        playingAction = null;
    }

    private IEnumerator PlayPostlude()
    {
        for (var i = 0; i < postlude.Count; i++)
        {
            yield return IfStillWanted;
            var episode = postlude[i];
            Begin(episode);
            while (episode.IsPlaying()) yield return null;
        }

        yield return IfStillWanted;
        if (hub == null) Log.Error("The battle ends without a stage.", this);
        else hub.NotifyBattleEnd();
        Tell(Ends);
    }

    private static void Tell(string what) => BattleEvent.OnBattleEvent.Tell(listener => listener(what));

    /// <summary>Whatever fails in it, the next ones have their turn.</summary>
    private void Begin(Episode episode)
    {
        try
        {
            episode.Play(true);
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
        }

        playingAction = episode;
    }
}
