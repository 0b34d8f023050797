/*
 * Turns the calls of a report into the actors and episodes that the player later loads and plays.
 * Begin puts a new episode at the end of prelude, episodes or postlude and makes it currentAction;
 * Append hangs a new one on currentAction at a segment. So the order of calls is the order of the
 * fight, and what is appended belongs to whatever was begun last. Actors must be registered before
 * data is set for them. Without a current action some append calls throw and others quietly do
 * nothing.
 */
using Zuz.Base;

namespace Zuz.Battle;

// The calls into which scripts turn a report.
public partial class BattlePlayer
{
    private const string Auto = "auto";

    /// <param name="mapres">The path of a stage.</param>
    public void BattleBegin(string mapres)
    {
        // -1 stands for no particular boss. As the background path is emptied next, SetBackground
        // has to be called after BattleBegin.
        SetLayout(mapres, -1);
        backgroundLoader.path = null;
    }

    /// <summary>On a stage that fits those who fight.</summary>
    public void BattleBegin(int stageType) => BattleBegin(-1, stageType);

    /// <param name="id">The boss whose stage it is, from 1 on.</param>
    public void BattleBegin(int id, int stageType)
    {
        // The path names no stage here, so the id and the stage type go along with it.
        SetLayout(Auto, id);
        backgroundLoader.path = null;
        battleStageType = stageType;
    }

    public void SetLayout(string path, int id) => (layoutLoader.path, layoutLoader.layoutID) = (path, id);

    public void SetBackground(string path) => backgroundLoader.path = path;

    /// <summary>
    /// The same seed gives the same throws. A new call starts the sequence over.
    /// </summary>
    public void InitializeRandom(int seed) => random = new(seed);

    /// <summary>
    /// Throws before InitializeRandom, since numbers from elsewhere could not be repeated by
    /// Replay.
    /// </summary>
    public int RandomRange(int min, int max) =>
        (random ?? throw new InvalidOperationException("There is nothing to throw with before InitializeRandom.")).Range(min, max);

    /// <summary>Keeps a place free for somebody who comes later.</summary>
    public void SetLayoutOccupiedPosition(int pos) => layoutLoader.OccupiedPosition(pos);

    public void RegisterActor(uint id, int pos, string res)
    {
        // An id that is already taken throws here, before the place is marked as occupied.
        var role = AddRole(roles, id);
        role.Init(id, res, pos);
        layoutLoader.OccupiedPosition(pos);
    }

    public void RegisterWeapon(uint id) => AddRole(weapons, id).Init(id);

    /// <summary>Somebody without art of its own. Both kinds get an actor each.</summary>
    public void RegisterSummoned(uint id, bool isRole, bool isWeapon)
    {
        // With both flags set, the same id leads to two separate actors, one in roles and one in
        // weapons, which GetRole and GetWeapon find.
        if (isRole) AddRole(roles, id).Init(id);
        if (isWeapon) AddRole(weapons, id).Init(id);
    }

    /// <summary>
    /// An id that is not registered is passed over without a message, so RegisterActor or
    /// RegisterSummoned must come first.
    /// </summary>
    public void SetActorHudData(uint id, int hp, int mp, int maxhp, int maxmp, int level, string faction, bool isLargeHp, int hpLayer,
        bool isBoss) =>
        GetRole(id, false)?.SetHud(id, hp, mp, maxhp, maxmp, level, faction, isLargeHp, hpLayer, isBoss);

    public void SetActorBossHpData(uint id, double hpStart, double hpEnd) => GetRole(id, false)?.SetBossData(hpStart, hpEnd);

    public void SetActorBubbleData(uint id, string heroName, int starLv, string info1, string info2, int campID, string words) =>
        GetRole(id, false)?.SetBubbleData(heroName, starLv, info1, info2, campID, words);

    /// <summary>
    /// The warning is merely printed; the result is null in either case, and callers must be ready
    /// for it.
    /// </summary>
    public Role? GetRole(uint id, bool warn) => Find(roles, id, warn ? "No pal in battle which id == {0}" : null);

    /// <summary>
    /// Searches the weapons alone; an actor of the same id in roles is not found.
    /// </summary>
    public Role? GetWeapon(uint id, bool warn) => Find(weapons, id, warn ? "No weaponPal in battle which id == {0}" : null);

    /// <summary>
    /// Several preludes play one after another in the order of these calls. Like all that goes
    /// through Begin, a prelude also becomes the target of later append calls.
    /// </summary>
    public void SetupPrelude(string path) => Begin<EpisodeLudus>(prelude).res = path;

    public void SetupPreludeCutscene(string resrouce) => Begin<EpisodeCutscene>(prelude).res = resrouce;

    public void SetupContainer(Action action) => Begin<EpisodeContainer>(prelude).action = action;

    public void SetupPostlude(string path) => Begin<EpisodeLudus>(postlude).res = path;

    public void SetupPostludeCutscene(string resrouce) => Begin<EpisodeCutscene>(postlude).res = resrouce;

    public void RoundStart(int round, int reportIndex)
    {
        // A round start takes the place of the current action, so what is appended before the next
        // skill hangs on it. AppendSegmentTarget is the exception, as it wants an EpisodeAction.
        var episode = Begin<EpisodeRoundStart>(episodes);
        episode.round = round;
        episode.reportIndex = reportIndex;
    }

    public void RoundEnd(int reportIndex) => Begin<EpisodeRoundEnd>(episodes).reportIndex = reportIndex;

    /// <summary>The fight stands still at an actor until somebody taps.</summary>
    public void SetupSuspend(uint casterID, string resource)
    {
        var episode = Begin<EpisodeSuspend>(episodes);
        episode.caster = casterID;
        episode.res = resource;
    }

    /// <param name="function">Says whether it still lasts.</param>
    public void SetupSuspendNew(uint casterID, string resource, Func<bool> function)
    {
        var episode = Begin<EpisodeSuspendNew>(episodes);
        episode.caster = casterID;
        episode.res = resource;
        episode.RegisterSuspendEndHandler(function);
    }

    public void SetupCutscene(string resrouce) => Begin<EpisodeCutscene>(episodes).res = resrouce;

    /// <param name="targets">Whom the first blow hits.</param>
    public void BeginSkill(uint casterID, List<uint> targets, string resource, int reportIndex)
    {
        // Has to come first: it makes the new skill current, and the targets are added to that
        // one.
        BeginSkill(casterID, resource, reportIndex);
        AppendSegmentTarget(targets);
    }

    /// <summary>
    /// Begins with no targets; each AppendSegmentTarget that follows adds those of one more blow.
    /// </summary>
    public void BeginSkill(uint casterID, string resource, int reportIndex)
    {
        var episode = Begin<EpisodeAction>(episodes);
        episode.caster = casterID;
        episode.res = resource;
        episode.reportIndex = reportIndex;
    }

    /// <summary>
    /// The skill stays in its list, but nothing can be appended until something else is begun.
    /// Calls that go straight into the main list still work.
    /// </summary>
    public void EndSkill() => currentAction = null;

    /// <summary>Stands in the main list, whatever is being told just now.</summary>
    public void WeaponPowerChange(uint casterID, uint masterId, int value, int segment) =>
        WeaponPowerChangeBySegment(casterID, masterId, value, segment);

    public void WeaponPowerChangeBySegment(uint casterID, uint masterId, int value, int segment)
    {
        // Does not go through Begin, so currentAction stays the same: a skill being told keeps
        // receiving the later append calls.
        var episode = factory.CreateEpisode<EpisodeWeaponHub>(this);
        episode.caster = casterID;
        episode.masterId = masterId;
        episode.value = value;
        episodes.Add(episode);
    }

    /// <summary>
    /// Adds a finished episode without making it current, so later append calls do not reach it.
    /// </summary>
    public void AppendEpisode(Episode episode) => episodes.Add(episode);

    /// <summary>Whom the next blow hits.</summary>
    public void AppendSegmentTarget(List<uint> targets)
    {
        // The first call fills entry 0, the second entry 1, and so on; a blow that hits nobody
        // needs an empty list to keep the count. If nothing or something other than a skill is
        // current, the targets are dropped.
        if (currentAction is EpisodeAction action) action.targets.Add(targets);
    }

    /// <summary>
    /// The new action hangs under the current one and does not replace it. Later append calls still
    /// go to the outer skill, so the caller fills the inner one through the returned episode.
    /// </summary>
    public EpisodeAction AppendAction(uint target, string res, int segment)
    {
        var episode = Append<EpisodeAction>(segment);
        episode.caster = target;
        episode.res = res;
        return episode;
    }

    public void AppendCountDamage(uint target, uint from, int dmg, int segment)
    {
        var episode = Append<EpisodeCountDamage>(segment);
        episode.caster = target;
        episode.from = from;
        episode.damage = dmg;
    }

    /// <summary>
    /// The changes of hp, mp and sp are kept apart from dmg, which is handed over as its own
    /// number.
    /// </summary>
    public void AppendHud(uint target, int deltaHp, int deltaMp, int deltaSP, int segment, uint from, int dmg)
    {
        var episode = Append<EpisodeHud>(segment);
        episode.from = from;
        episode.caster = target;
        episode.deltaHP = deltaHp;
        episode.deltaMP = deltaMp;
        episode.deltaSP = deltaSP;
        episode.dmg = dmg;
    }

    /// <param name="segment">Below 0 it is said as the skill begins.</param>
    public void AppendTalkingBubble(uint target, string text, int segment, int soundID)
    {
        var action = NeedAction();
        var episode = factory.CreateEpisode<EpisodeTalkingBubble>(this);
        episode.caster = target;
        episode.text = text;
        episode.soundID = soundID;
        // A negative segment belongs to no blow, so the bubble is hung on the action itself.
        if (segment < 0) action.AppendViceEpisode(episode);
        else action.AppendSubEpisode(episode, segment);
    }

    public void AppendFloatText(uint target, string style, string text, float delay, float offsetX, float offsetY, int segment,
        string? colors)
    {
        var episode = Append<EpisodeFloatText>(segment);
        episode.caster = target;
        episode.style = style;
        episode.text = text;
        episode.colors = colors;
        episode.delay = delay;
        episode.offset = new(offsetX, offsetY);
    }

    /// <summary>
    /// Comes back empty. The caller keeps it and passes it to AppendMultiSegmentFloatTextInfo once
    /// for each text.
    /// </summary>
    public EpisodeMultiSegmentFloatText AppendMultiSegmentFloatText()
    {
        var action = NeedAction();
        var episode = factory.CreateEpisode<EpisodeMultiSegmentFloatText>(this);
        action.AppendMultiSegmentEpisode(episode);
        return episode;
    }

    /// <summary>
    /// Writes to the given episode and not to currentAction, so it also works after EndSkill.
    /// </summary>
    public void AppendMultiSegmentFloatTextInfo(
        uint target, string style, string text, float delay, float offsetX, float offsetY, EpisodeMultiSegmentFloatText multiFloatText,
            int segment, string? multiStyle) =>
        multiFloatText.AppendSegment(
            new() { caster = target, style = style, multiStyle = multiStyle, text = text, delay = delay, offset = new(offsetX, offsetY) },
                segment);

    public void AppendWinningStreak(uint casterID, uint targetId, string assetPath, float delay, float offsetX, float offsetY, int segment)
    {
        // Without this check Append would throw; a streak outside a skill or round is left out
        // instead.
        if (currentAction is null) return;
        var episode = Append<EpisodeWinningStreak>(segment);
        episode.caster = casterID;
        episode.targetId = targetId;
        episode.assetPath = assetPath;
        episode.delayTime = delay;
        episode.offsetX = offsetX;
        episode.offsetY = offsetY;
    }

    /// <summary>
    /// Gives null when nothing is current, so the result must be checked before use.
    /// </summary>
    public EpisodeDim? AppendDimEffect(uint casterID, uint[] targetIdList, EpisodeDim.Operation operation, int segment)
    {
        if (currentAction is null) return null;
        var episode = factory.CreateEpisode<EpisodeDim>(this);
        episode.caster = casterID;
        episode.targetIdList = targetIdList;
        episode.operation = operation;
        // Takes the renderer as it is at this moment; one that is set on the player later does not
        // reach this episode.
        episode.dimRenderer = dimPlaneRenderer;
        currentAction.AppendDimEpisode(episode, segment);
        return episode;
    }

    /// <summary>
    /// Like AppendDimEffect, gives null if nothing is current.
    /// </summary>
    public EpisodeRevive? AppendReviveEpisode(uint casterID, uint[] targetIdList, int segment)
    {
        if (currentAction is null) return null;
        var episode = factory.CreateEpisode<EpisodeRevive>(this);
        episode.caster = casterID;
        episode.targetIdList = targetIdList;
        currentAction.AppendReviveEpisode(episode, segment);
        return episode;
    }

    public void AppendAddBuff(uint casterID, int buffID, string icon, int segment) =>
        AppendBuff(casterID, buffID, icon, EpisodeBuffHud.BuffOperation.Add, segment);

    /// <summary>
    /// The id is enough to find the sign again, so no icon is given.
    /// </summary>
    public void AppendRemoveBuff(uint casterID, int buffID, int segment) =>
        AppendBuff(casterID, buffID, null, EpisodeBuffHud.BuffOperation.Remove, segment);

    /// <summary>
    /// Carries the new maximum itself, whereas AppendHud carries changes.
    /// </summary>
    public void AppendModifyMaxHp(uint casterID, double maxhp, int segment)
    {
        if (currentAction is null) return;
        var episode = Append<EpisodeMaxHp>(segment);
        episode.caster = casterID;
        episode.maxhp = maxhp;
    }

    public void AppendModifyHp(uint casterID, double hp, int segment)
    {
        if (currentAction is null) return;
        var episode = Append<EpisodeHp>(segment);
        episode.caster = casterID;
        episode.hp = hp;
    }

    public void AppendBuffFx(uint casterID, string res, int segment)
    {
        if (currentAction is null) return;
        var episode = Append<EpisodeBuffFx>(segment);
        episode.id = casterID;
        episode.res = res;
        // Taken now, as in AppendDimEffect, and not when the effect plays.
        episode.dimRenderer = dimPlaneRenderer;
    }

    public void AppendAddSustainedBuffFx(uint casterID, int buffId, int buffLevel, string res, int segment) =>
        AppendSustained(casterID, buffId, buffLevel, res, EpisodeBuffFxSustained.BuffOperation.Add, segment);

    /// <summary>
    /// Names the buff by id and level and needs no resource, since nothing is to be loaded for
    /// taking it away.
    /// </summary>
    public void AppendRemoveSustainedBuffFx(uint casterId, int buffId, int buffLevel, int segment) =>
        AppendSustained(casterId, buffId, buffLevel, null, EpisodeBuffFxSustained.BuffOperation.Remove, segment);

    public void AppendRolePropChange(uint casterID, int segment, double propId, double prop1, double prop2, double prop3)
    {
        if (currentAction is null) return;
        var episode = Append<EpisodeRoleProp>(segment);
        episode.casterID = casterID;
        episode.propId = propId;
        episode.prop1 = prop1;
        episode.prop2 = prop2;
        episode.prop3 = prop3;
    }

    /// <summary>
    /// Adding and removing share this path and differ in the operation and the icon, which is null
    /// for removing.
    /// </summary>
    private void AppendBuff(uint id, int buffID, string? icon, EpisodeBuffHud.BuffOperation operation, int segment)
    {
        if (currentAction is null) return;
        var episode = Append<EpisodeBuffHud>(segment);
        episode.caster = id;
        episode.buffId = buffID;
        episode.icon = icon;
        episode.operation = operation;
    }

    private void AppendSustained(uint id, int buffId, int buffLevel, string? res, EpisodeBuffFxSustained.BuffOperation operation,
        int segment)
    {
        if (currentAction is null) return;
        var episode = Append<EpisodeBuffFxSustained>(segment);
        episode.id = id;
        episode.buffId = buffId;
        episode.buffLevel = buffLevel;
        episode.res = res;
        episode.operation = operation;
    }

    private Role AddRole(Dictionary<uint, Role> actors, uint id)
    {
        // Checked before the factory is asked, so a repeated id neither replaces the actor nor
        // creates a spare one. The new role is in the dictionary before the caller's Init has run.
        if (actors.ContainsKey(id)) throw new ArgumentException($"There is an actor {id} already.", nameof(id));
        return actors[id] = factory.CreateRole(this);
    }

    private static Role? Find(Dictionary<uint, Role> actors, uint id, string? complaint)
    {
        if (actors.TryGetValue(id, out var role)) return role;
        // The complaint is a format with a place for the id: for 7 it reads "No pal in battle
        // which id == 7". Null means that the caller wants silence.
        if (complaint is not null) GameObjectPool.PrintError(string.Format(complaint, id));
        return null;
    }

    /// <summary>A new episode of a list, which the append calls add to from now on.</summary>
    [NotPatchable]
    private T Begin<T>(List<Episode> list) where T : Episode, new()
    {
        var episode = factory.CreateEpisode<T>(this);
        list.Add(episode);
        // Replaces the former action without EndSkill, so a skill may directly follow another.
        currentAction = episode;
        return episode;
    }

    /// <summary>
    /// Hangs the episode on the action before the caller has filled in its fields, so
    /// AppendSubEpisode cannot count on caster, res or the like being there. NeedAction comes
    /// first, so nothing is created when it throws.
    /// </summary>
    [NotPatchable]
    private T Append<T>(int segment) where T : Episode, new()
    {
        var action = NeedAction();
        var episode = factory.CreateEpisode<T>(this);
        action.AppendSubEpisode(episode, segment);
        return episode;
    }

    /// <summary>
    /// A report that appends before beginning anything fails here at once, and the faulty call is
    /// still on the stack.
    /// </summary>
    private Episode NeedAction() => currentAction ?? throw new InvalidOperationException("There is no skill or round to add this to.");
}
