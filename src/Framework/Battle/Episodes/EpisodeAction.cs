/*
 * Carries one actor's skill from loading to recycling. Play starts the caster's timeline and the
 * vice episodes beside it; OnHit and OnRevive take a segment index and play the list that the
 * Append methods filed under it. A reaction in such a list is another EpisodeAction, so skills
 * nest, and React decides whether it may show. playState ties loading to playing: a timeline that
 * arrives after Play is started by the callback in Load, unless Stop came first.
 */
namespace Zuz.Battle;

/// <summary>
/// A skill: a timeline on the player of whoever uses it. At each "OnHit" of it, the episodes of one segment tell what that blow does.
/// A target's part in a skill is one of these, too.
/// </summary>
public class EpisodeAction : AssetEpisode
{
    /// <summary>From this id on, actors are weapons.</summary>
    public const uint FirstWeapon = 13;

    /// <summary>
    /// Key in skillPropertySet. The value 1 makes Play and PlayTimeline tell a death, while React
    /// lets any value but 0 through to a busy actor.
    /// </summary>
    private const string Dies = "die";

    public Timeline? skill;
    public uint caster;
    public Role? role;

    /// <summary>Whom each segment hits.</summary>
    public List<List<uint>> targets = [];

    public List<List<Episode>> onHitAction = [];
    public List<Episode>? viceAction;
    public List<Episode> multiSegmentAction = [];
    public List<Episode> episodeDimList = [];
    public List<List<Episode>> onReviveAction = [];
    public Dictionary<string, int> skillPropertySet = [];
    public EpisodePlayState playState = EpisodePlayState.Stop;
    public bool isMain;
    public float playTime;

    /// <summary>For the scripts.</summary>
    public LoadingState loadState => state;

    public void SetSkillProperty(string key, int value) => skillPropertySet[key] = value;

    /// <summary>
    /// A key that was never set reads as 0, so callers cannot tell it from one set to 0.
    /// </summary>
    public int GetSkillProperty(string key) => skillPropertySet.GetValueOrDefault(key);

    public override void Play(bool main)
    {
        // Set before PlayTimeline, because the callback in Load reads it to decide whether a late
        // timeline still has to start.
        playState = EpisodePlayState.Play;
        isMain = main;
        playTime = GameTime;
        if (main && player != null) player.SetCurrentAction(this);
        foreach (var episode in multiSegmentAction)
            if (episode is EpisodeMultiSegmentFloatText text) text.Rewind();
        PlayTimeline();
        // Count and playState are read anew each turn, so a vice episode that stops this skill
        // also ends the loop. With a null list the comparison is false and nothing runs.
        for (var i = 0; i < viceAction?.Count && playState == EpisodePlayState.Play; i++)
        {
            var episode = viceAction[i];
            if (episode is EpisodeAction action && action.GetSkillProperty(Dies) == 1 && action.GetRole(true) is { } dead)
                TellDeath(dead);
            PlayAmongOthers(episode);
        }
    }

    public void PlayRoleOnHit(bool main)
    {
        // Play comes first, because PlayTimeline hands SkillType.Unknown to the role; OnHit is set
        // after that.
        Play(main);
        GetRole(false)?.SetSkillType(this, SkillType.OnHit);
    }

    public override void Bind(TimelinePlayer director, Timeline? timeline)
    {
        if (timeline != null) BattleEvent.OnRoundActionBind.Tell(listener => listener(director, timeline, this));
    }

    public override bool IsPlaying()
    {
        // A skill that is ahead waits for its asset alone. Otherwise a missing or unloaded caster
        // counts as finished, so it cannot hold up the battle, and after that a single busy part
        // is enough.
        if (IsAhead) return WaitsForAsset();
        if (GetRole(true) is not { } actor || !actor.IsLoaded()) return false;
        return actor.IsPlayingSkill() || IsAnyHitAwaited() || IsPlaying(viceAction) || IsPlaying(multiSegmentAction);
    }

    public bool IsPlaying(List<Episode>? episodeList) => IsAnyAwaited(episodeList);

    public override bool HasAnyEpisodePlaying()
    {
        if (GetRole(true) is not { } actor || !actor.IsLoaded()) return false;
        if (actor.IsPlayingSkill() || IsAnyPlaying(viceAction) || IsAnyPlaying(multiSegmentAction)) return true;
        foreach (var segment in onHitAction)
            if (IsAnyPlaying(segment)) return true;
        return false;
    }

    public override bool ShouldWait() => IsAhead;

    /// <summary>
    /// Refused while a hit is awaited. Caster 3 followed by caster 5 may then overlap; caster 3
    /// followed by caster 3 only with EnableInterruptSkillBySelf.
    /// </summary>
    public override bool ValidateEarlyPlay(Episode? next) =>
        !IsAnyHitAwaited() && next is EpisodeAction action
        && ((player != null && player.EnableInterruptSkillBySelf) || action.caster != caster);

    /// <summary>Until the first "OnNext", or to the end.</summary>
    public override double GetDuration()
    {
        if (skill == null) return 0;
        var length = (double)skill.Duration;
        foreach (var track in skill.Tracks)
        {
            // Asking for the duration also sets the mute flags: with two hit segments, a track of
            // segment 1 sounds and one of segment 2 is muted.
            if (track is ISegmentTrack part) track.IsMuted = !IsTrackValid(part.Segment);
            foreach (var clip in track.Clips)
            {
                // Only the first matching clip of a track counts, and the earliest over the tracks
                // wins. A timeline of 3 seconds with such clips at 1.8 and 2.2 gives 1.8.
                if (clip.Asset is not EventClip { template.eventName: BattlePlayer.NextEvent }) continue;
                length = Math.Min(length, clip.Start);
                break;
            }
        }

        return length;
    }

    public override void PlayComplete()
    {
        foreach (var episode in episodeDimList) episode.Stop();
        // Only a skill listed in player.episodes adds its time, so one that merely runs inside
        // another is not counted on top of it. Played at 10 and completed at 12.5, it adds 2.5.
        if (player != null && player.episodes.Contains(this)) player.realTimeOfBattle += GameTime - playTime;
    }

    /// <summary>The blows that are still to come arrive now: the timeline tells all its events when it ends.</summary>
    public override void Stop()
    {
        playState = EpisodePlayState.Stop;
        // Comes before the lists are stopped, because the events told at the end can start
        // episodes through OnHit; in the reverse order those would go on playing.
        GetRole(false)?.StopDirector(this);
        for (var i = 0; i < onHitAction.Count; i++) StopEach(onHitAction[i]);
        for (var i = 0; i < onReviveAction.Count; i++) StopEach(onReviveAction[i]);
        StopEach(viceAction);
        StopEach(multiSegmentAction);
    }

    /// <summary>Whether a part of the timeline has anybody to act on.</summary>
    public bool IsTrackValid(int segment) => onHitAction.Count == 0 || segment < onHitAction.Count;

    public void OnHit(int segment)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(segment);
        // A timeline may hit more often than the skill has segments; such a blow does nothing, not
        // even replay multiSegmentAction.
        if (segment >= onHitAction.Count) return;
        var blow = onHitAction[segment];
        for (var i = 0; i < blow.Count; i++)
        {
            // Each episode has its own guard, so one that throws is logged and the rest of the
            // blow still plays.
            try
            {
                // A reaction finds its own actor. Anything else needs the role that PlayTimeline
                // stored, with its node still there.
                if (blow[i] is EpisodeAction reaction) React(reaction);
                else if (role is { } actor && actor.node != null) blow[i].Play(false);
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }

        PlayEach(multiSegmentAction);
    }

    public void OnDie() => GetRole(false)?.SetState(Role.State.Dead);

    public void OnRevive(int segment)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(segment);
        if (segment >= onReviveAction.Count) return;
        PlayEach(onReviveAction[segment]);
    }

    public void SetRoleState(Role.State state) => GetRole(false)?.SetState(state);

    /// <summary>
    /// Without a player the role stored by the last PlayTimeline is all there is. Otherwise the id
    /// decides: 12 is looked up as a role, 13 as a weapon.
    /// </summary>
    public Role? GetRole(bool printWarning) =>
        player == null ? role : caster < FirstWeapon ? player.GetRole(caster, printWarning) : player.GetWeapon(caster, printWarning);

    /// <summary>A weapon that has fired is empty.</summary>
    public void ClearWeaponPower()
    {
        if (caster >= FirstWeapon && player != null) player.FireWeaponPowerChanged(0, caster);
    }

    public override void AppendSubEpisode(Episode subEpisode, int segment)
    {
        Append(onHitAction, subEpisode, segment);
        subEpisode.parent = this;
    }

    public override void AppendReviveEpisode(Episode episode, int segment)
    {
        Append(onReviveAction, episode, segment);
        episode.parent = this;
    }

    public override void AppendViceEpisode(Episode vice) => (viceAction ??= []).Add(vice);

    public override void AppendMultiSegmentEpisode(Episode episode) => multiSegmentAction.Add(episode);

    /// <summary>
    /// Filed twice: viceAction plays it and returns it, and episodeDimList lets PlayComplete stop
    /// it with the skill. That is why Clear only empties the second list; returning both would
    /// return the episode twice. The segment is not used.
    /// </summary>
    public override void AppendDimEpisode(Episode subEpisode, int segment)
    {
        AppendViceEpisode(subEpisode);
        episodeDimList.Add(subEpisode);
    }

    public override void Load()
    {
        waitResourceLoad = false;
        if (string.IsNullOrEmpty(res)) return;
        loadStartTime = RealTime;
        Ticket.Asset<Timeline>(res, loaded =>
        {
            skill = loaded;
            if (skill == null) Log.Error("skill null :" + res);
            else if (playState == EpisodePlayState.Play && !ShouldWaitResourceLoad()) PlayTimeline();
        });
    }

    public override void Unload()
    {
        skill = null;
        playState = EpisodePlayState.Stop;
        base.Unload();
    }

    public override void CollectLoadingTask(List<LoadingTask> taskList)
    {
        base.CollectLoadingTask(taskList);
        foreach (var segment in onHitAction) Collect(segment);
        Collect(viceAction);
        Collect(multiSegmentAction);

        void Collect(List<Episode>? episodes)
        {
            foreach (var episode in episodes ?? []) episode.CollectLoadingTask(taskList);
        }
    }

    public override void Clear()
    {
        role = null;
        caster = 0;
        foreach (var segment in onHitAction) Return(segment);
        foreach (var segment in onReviveAction) Return(segment);
        onHitAction.Clear();
        onReviveAction.Clear();
        targets.Clear();
        Return(viceAction);
        Return(multiSegmentAction);
        episodeDimList.Clear();
        skillPropertySet.Clear();
        base.Clear();
    }

    /// <summary>Apart from what is played beside it, because a timeline may arrive later than its time.</summary>
    private void PlayTimeline()
    {
        // Stored for OnHit, which reads the field. Without a role or timeline it ends here, so
        // neither weapon power nor death is told.
        role = GetRole(true);
        if (role is null || skill == null) return;
        role.PlayDirector(this, SkillType.Unknown, Bind);
        ClearWeaponPower();
        if (GetSkillProperty(Dies) == 1) TellDeath(role);
    }

    private static void TellDeath(Role dead) => BattleEvent.OnRoleDeadInfo.Tell(listener => listener(dead.id));

    /// <summary>Who is busy with a skill of his own shows nothing of a blow, unless he falls by it.</summary>
    private static void React(EpisodeAction reaction)
    {
        var actor = reaction.GetRole(true);
        // A missing actor passes as well: PlayTimeline then does nothing, but the vice episodes of
        // the reaction still play.
        if (actor is null || !actor.IsPlayingSkill() || actor.IsState(Role.State.OnHit) || reaction.GetSkillProperty(Dies) != 0)
            reaction.PlayRoleOnHit(false);
    }

    private bool IsAnyHitAwaited()
    {
        foreach (var segment in onHitAction)
            if (IsAnyAwaited(segment)) return true;
        return false;
    }

    private static void Append(List<List<Episode>> segments, Episode episode, int segment)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(segment);
        // Bounds the padding below. A first append to segment 2 makes three lists, and the empty 0
        // and 1 count as valid tracks from then on.
        ArgumentOutOfRangeException.ThrowIfGreaterThan(segment, MostSegments);
        while (segments.Count <= segment) segments.Add([]);
        segments[segment].Add(episode);
    }
}
