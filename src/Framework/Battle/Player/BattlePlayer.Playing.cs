using System.Collections;

namespace Zuz.Battle;

public partial class BattlePlayer
{
    private const string Begins = "BattleBegin", Ends = "BattleEnd", Skipped = "BattleSkip";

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
        PlayCoroutin = StartRoutine(PlayAll());
    }

    /// <summary>The same again, dice included.</summary>
    public void Replay()
    {
        random?.LoadPlayState();
        if (hub != null) hub.Reset();
        foreach (var role in roles.Values) role.Reset();
        Play();
    }

    public void Stop()
    {
        if (PlayCoroutin is null) return;
        EndPlay();
        Tell(Skipped);
    }

    public void SkipToPostlude()
    {
        if (PlayCoroutin is not null) EndPlay();
        PlayCoroutin = StartRoutine(PlayPostlude());
    }

    public Episode? GetPlayingEpisode() => playingAction;

    private void EndPlay()
    {
        // What still happens is told to scripts, which may add to the list or clear it.
        for (var i = 0; i < episodes.Count; i++) episodes[i].Stop();
        // What leads into the fight or out of it would go on.
        if (playingAction is EpisodeCutscene or EpisodeLudus) playingAction.Stop();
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
            var episode = prelude[i];
            Begin(episode);
            while (episode.IsPlaying()) yield return null;
            episode.PlayComplete();
        }

        for (var i = 0; i < episodes.Count; i++)
        {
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
            var episode = postlude[i];
            Begin(episode);
            while (episode.IsPlaying()) yield return null;
        }

        if (hub == null) Log.Error("The battle ends without a stage.", this);
        else hub.NotifyBattleEnd();
        Tell(Ends);
    }

    private static void Tell(string what) => BattleEvent.Tell(BattleEvent.OnBattleEvent, listener => listener(what));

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
