/*
 * Applies the outcome of a battle step to what the player sees: bars, floating texts, bubbles,
 * revivals and events for scripts. An episode is filled through its public fields, and Play passes
 * them on, usually after looking up an actor by id through player. A missing actor or display ends
 * Play early, in some classes with an error in the log. Only EpisodeMultiSegmentFloatText carries
 * state from one Play to the next, so it has to be rewound before its skill runs again.
 */
namespace Zuz.Battle;

// Each of these does its whole work at once, when its blow lands.

public class EpisodeHp : Episode
{
    public uint caster;
    public double hp;

    public override void Play(bool main)
    {
        // hp is the new health itself, not a change. ModifyHp scales it, keeps it between 0 and
        // the maximum and stops if the bar already stands there.
        if (player!.GetRole(caster, true) is { Hud: { } hud }) hud.ModifyHp(caster, hp);
    }
}

public class EpisodeMaxHp : Episode
{
    public uint caster;
    public double maxhp;

    public override void Play(bool main)
    {
        // Health above the new maximum is cut down to it inside ModifyMaxHp.
        if (player!.GetRole(caster, true) is { Hud: { } hud }) hud.ModifyMaxHp(caster, maxhp);
    }
}

/// <summary>Health, energy and shield change.</summary>
public class EpisodeHud : Episode
{
    public uint from;
    public uint caster;
    public int deltaHP;
    public int deltaMP;
    public int deltaSP;
    public int dmg;

    public override void Play(bool main)
    {
        if (player!.GetRole(caster, true) is not { Hud: { } hud }) return;
        // Zero means no change. dmg travels with the health change alone, so with a deltaHP of 0
        // the bar is not told of it.
        if (deltaHP != 0) hud.AnimateHp(deltaHP, from, caster, dmg);
        if (deltaMP != 0) hud.AnimateMp(deltaMP);
        if (deltaSP != 0) hud.AnimateSp(deltaSP);
    }
}

public class EpisodeFloatText : Episode
{
    public uint caster;
    public string style = "";
    public string text = "";
    public string? colors;
    public float delay;
    public Vector2 offset;

    public override void Play(bool main)
    {
        if (player!.GetRole(caster, true) is not { } actor || actor.node == null || player.hub == null || player.hub.textManager == null)
            return;
        player.hub.textManager.FloatText(style, text, actor.node.Transform, delay, false, offset, actor, colors);
    }
}

/// <summary>One text that counts on with each blow of a skill.</summary>
public class EpisodeMultiSegmentFloatText : Episode
{
    public struct SegmentInfo
    {
        public uint caster;
        public string? style;
        public string? multiStyle;
        public string? text;
        public float delay;
        public Vector2 offset;
    }

    private const int None = -1;

    public List<SegmentInfo> mutiSegmentInfo = [];
    /// <summary>
    /// Index of the segment played last; None before the first Play, whose increment makes it 0.
    /// </summary>
    public int curSegmentIdx = None;
    /// <summary>
    /// The id that FloatText returned last, by which the next blow finds the same text again.
    /// </summary>
    public int floatTextUUID = None;

    public void AppendSegment(SegmentInfo segmentInfo, int segment)
    {
        // Limits the padding loop below, which would otherwise grow the list up to whatever index
        // comes in.
        ArgumentOutOfRangeException.ThrowIfGreaterThan(segment, MostSegments);
        while (mutiSegmentInfo.Count <= segment) mutiSegmentInfo.Add(default);
        // Segments may come in any order. Segment 2 in an empty list first adds defaults at 0 and
        // 1; until these are overwritten their style is null, so Play counts them but shows
        // nothing.
        mutiSegmentInfo[segment] = segmentInfo;
    }

    /// <summary>Its skill begins, perhaps not for the first time.</summary>
    [NotPatchable]
    public void Rewind() => (curSegmentIdx, floatTextUUID) = (None, None);

    public override void Play(bool main)
    {
        // Moves on even if this segment is not shown, so that later blows still meet their own
        // entries.
        curSegmentIdx++;
        if (curSegmentIdx >= mutiSegmentInfo.Count)
        {
            Log.Warn($"多段伤害统计数不一致:{curSegmentIdx},total:{mutiSegmentInfo.Count}");
            return;
        }

        var info = mutiSegmentInfo[curSegmentIdx];
        // A blow without a number of its own.
        if (string.IsNullOrEmpty(info.style) || player!.GetRole(info.caster, true) is not { } actor || actor.node == null) return;
        if (player.hub == null || player.hub.textManager == null) return;
        var manager = player.hub.textManager;
        // If the earlier text is gone, null is passed as on a first blow, and the id returned
        // below replaces the stale one.
        var shown = floatTextUUID == None ? null : manager.FindFloatText(floatTextUUID);
        if (shown is null && floatTextUUID != None) Log.Error($"can not find floattext:{floatTextUUID}");
        floatTextUUID = manager.FloatText(
            info.style, info.text
                ?? "", actor.node.Transform, info.delay, false, info.offset, actor, shown, info.multiStyle, curSegmentIdx, null);
    }

    public override void Clear()
    {
        // Rewind alone keeps the segments for another run of the skill; here they go too, so the
        // episode must be filled again.
        mutiSegmentInfo.Clear();
        Rewind();
        base.Clear();
    }
}

public class EpisodeRevive : Episode
{
    public uint caster;
    public uint[] targetIdList = [];

    public override void Play(bool main)
    {
        // Ids without an actor are passed over, and the rest still get their call.
        foreach (var id in targetIdList) player!.GetRole(id, true)?.NotifyRevive();
    }
}

/// <summary>Something about an actor that only scripts know the meaning of.</summary>
public class EpisodeRoleProp : Episode
{
    public uint casterID;
    public double propId;
    public double prop1;
    public double prop2;
    public double prop3;

    public override void Play(bool main)
    {
        if (player!.GetRole(casterID, true) is null) Log.Error($"RoleProp actor can't find, caster = {casterID}");
        else player.RolePropChanged(casterID, propId, prop1, prop2, prop3);
    }
}

public class EpisodeWeaponHub : Episode
{
    public uint caster;
    public int value;

    /// <summary>For the scripts.</summary>
    public uint masterId;

    public override void Play(bool main)
    {
        if (player!.GetWeapon(caster, true) is null) Log.Error($"Weapon actor can't find, caster = {caster}");
        else player.FireWeaponPowerChanged(value, caster);
    }
}

public class EpisodeTalkingBubble : Episode
{
    public uint caster;
    public string? text;
    public int soundID;

    public override void Play(bool main)
    {
        if (player!.GetRole(caster, true) is not { } actor || actor.node == null || player.hub == null || player.hub.bubbleManager == null)
            return;
        player.hub.bubbleManager.Show(actor.node, text);
        // The bubble shows either way; a soundID of 0 only means that no listener is told.
        if (soundID != 0) BattleEvent.OnBubbleShow.Tell(listener => listener(soundID));
    }
}

/// <summary>Tells the scripts who did how much to whom.</summary>
public class EpisodeCountDamage : Episode
{
    public uint caster;
    public uint from;
    public int damage;

    /// <summary>
    /// No actor is looked up, so listeners hear of the damage even when an id no longer has one.
    /// </summary>
    public override void Play(bool main) => BattleEvent.OnBattleHpChange.Tell(listener => listener(damage, from, caster));
}
