/*
 * Moves, turns and stretches the parts of one effect to fit two actors, and can put them back for
 * the next use. OnCreate notes which parts are active and the poses that Reset needs. For a new
 * use the order is Reset, Initialize, Tweak: the first shows the noted parts, the second hides
 * some in further copies of a volley, and the third places what is still active. Tweak gets its
 * points from the actors and their cards, with the node's own position to fall back on.
 */
namespace Zuz.Battle;

/// <summary>Lays the parts of an effect where they belong: at the hero, at the target, between them, in the middle of the stage.</summary>
public class ParticleConfig : Component
{
    /// <summary>
    /// Each value is 1 shifted by the part's index in Effects: flyingEffect stands at index 3 and
    /// has 8. Change both lists together, since Reset, Initialize and OnCreate turn the index into
    /// the flag.
    /// </summary>
    [Flags]
    public enum EffectTypeFlag
    {
        Source = 1,
        SourceRow = 2,
        SourceArea = 4,
        Flying = 8,
        Dest = 16,
        DestRow = 32,
        DestArea = 64,
        Center = 128,
        CenterFliped = 256,
    }

    /// <summary>What grows with the length of the way.</summary>
    public enum StretchMode
    {
        /// <summary>
        /// Acts like Stretch_Y: both fall to the last arm of the switch in StretchFlyingEffect.
        /// </summary>
        Stretch_Default,
        Stretch_XYZ,
        Stretch_X,
        Stretch_Y,
        Stretch_Z,
    }

    /// <summary>Where something was as the effect was made.</summary>
    public struct TransformInfo
    {
        public Vector3 localPosition;
        public Quaternion localRotation;
        public Vector3 localScale;
    }

    public SceneObject? sourceEffect, sourceRowEffect, sourceAreaEffect;

    /// <summary>From the one to the other.</summary>
    public SceneObject? flyingEffect;

    /// <summary>It was made the other way round.</summary>
    public bool flipFlying;

    public SceneObject? destEffect, destRowEffect, destAreaEffect, centerEffect;

    /// <summary>In the middle too, but it faces the target.</summary>
    public SceneObject? centerFlipedEffect;

    /// <summary>What all but the first of a volley have.</summary>
    public EffectTypeFlag cloneFlag = EffectTypeFlag.Flying | EffectTypeFlag.Dest;

    /// <summary>
    /// OnCreate adds the parts that are active then to what is stored here; Reset shows exactly the
    /// parts in this set.
    /// </summary>
    public EffectTypeFlag visibleFlag;

    /// <summary>The way for which the flying part was made.</summary>
    public Vector3 sourcePoint;

    public Vector3 destPoint;
    public StretchMode stretch;

    /// <summary>From the middle of the card, not from the hand.</summary>
    public bool overrideSourcePoint;

    public bool overrideDestPoint;
    [NotStored] public Vector3 oriPos;
    [NotStored] public Quaternion oriQuat;
    [NotStored] public Vector3 oriScale;
    [NotStored] public Matrix4x4 oriWorld2LocalMat;

    private readonly Dictionary<string, TransformInfo> effectTransformSet = [];

    private ReadOnlySpan<SceneObject?> Effects =>
        new[] { sourceEffect, sourceRowEffect, sourceAreaEffect, flyingEffect, destEffect, destRowEffect, destAreaEffect, centerEffect,
            centerFlipedEffect };

    /// <summary>As it was when it was made.</summary>
    public void Reset()
    {
        // Visibility comes first, since ResetEffect and ResetFlyingEffect pass over inactive
        // parts. The loop also moves centerFlipedEffect to zero, so ResetTransform must come after
        // it to bring back that part's own pose.
        var effects = Effects;
        for (var i = 0; i < effects.Length; i++) ResetVisible(effects[i], (EffectTypeFlag)(1 << i));
        foreach (var effect in effects)
            if (effect != flyingEffect) ResetEffect(effect);
        ResetTransform(nameof(centerFlipedEffect), centerFlipedEffect);
        ResetFlyingEffect(flyingEffect);
    }

    public void Initialize(bool isMain)
    {
        // This only switches parts off. With the default cloneFlag of 8 + 16 = 24, a further copy
        // keeps the flight and the hit. Call it before Tweak, which skips inactive parts, and
        // after Reset, which would show them again.
        if (isMain) return;
        var effects = Effects;
        for (var i = 0; i < effects.Length; i++)
            if ((cloneFlag & (EffectTypeFlag)(1 << i)) == 0) ActiveEffect(effects[i], false);
    }

    public void Tweak(BattleActorNode source, BattleActorNode dest)
    {
        var from = GetShifaPosClamped(source);
        var to = GetShoujiPosClamped(dest);
        var middle = GetCenterPosClamped(source);
        UpdateEffect(sourceEffect, from);
        UpdateEffect(sourceRowEffect, GetRowPosClamped(source));
        UpdateEffect(sourceAreaEffect, GetAreaPosClamped(source));
        UpdateEffect(destEffect, to);
        UpdateEffect(destRowEffect, GetRowPosClamped(dest));
        UpdateEffect(destAreaEffect, GetAreaPosClamped(dest));
        UpdateEffect(centerEffect, middle);
        FlipCenterEffect(source, dest, middle);
        StretchFlyingEffect(from, to);
    }

    public void StretchFlyingEffect(BattleActorNode source, BattleActorNode dest) =>
        StretchFlyingEffect(GetShifaPosClamped(source), GetShoujiPosClamped(dest));

    /// <summary>Turns and stretches the flying part until it reaches from the one point to the other.</summary>
    public void StretchFlyingEffect(Vector3 shifaPos, Vector3 shoujiPos)
    {
        if (flyingEffect == null || !flyingEffect.IsSelfActive) return;
        var actual = shoujiPos - shifaPos;
        var authored = destPoint - sourcePoint;
        // A way made 2 long that is now 6 long gives 3. If the two made points are the same there
        // is nothing to measure by, so the ratio stays 1.
        var ratio = 1f;
        if (authored.Length() > 0) ratio = actual.Length() / authored.Length();
        else Log.Error($"StretchFlyingEffect:{Name},请检查 sourcePoint, destPoint. 未正确初始化", this);
        var scale = oriScale * stretch switch
        {
            StretchMode.Stretch_XYZ => new Vector3(ratio),
            StretchMode.Stretch_X => new(ratio, 1, 1),
            StretchMode.Stretch_Z => new(1, 1, ratio),
            _ => new(1, ratio, 1),
        };
        // A way without length has no direction, so the part then keeps the rotation it was made
        // with, apart from the half turn for flipFlying.
        var turn = authored == default || actual == default ? Quaternion.Identity : Rotation.Between(authored, actual);
        if (flipFlying) turn *= Rotation.About(Vector3.UnitZ, 180);
        var rotation = turn * oriQuat;
        // The anchor is the end that belongs at the source, in the part's own unscaled space;
        // after the half turn that is destPoint. Scaled and rotated, it tells how far this end
        // lies from the part's origin, and taking that from shifaPos puts the end exactly there.
        var anchor = Vector3.Transform(flipFlying ? destPoint : sourcePoint, oriWorld2LocalMat);
        var place = flyingEffect.Transform;
        place.Position = shifaPos - Vector3.Transform(anchor * scale, rotation);
        place.Rotation = rotation;
        place.LocalScale = scale;
    }

    /// <summary>Where a hero's effects come from, if that is inside of his window.</summary>
    public Vector3 GetShifaPosClamped(BattleActorNode node) =>
        PointOf(node, overrideSourcePoint || node.card == null ? null : node.card.GetAvatarCard().GetShifaPoint(null));

    /// <summary>
    /// Without a node the result is the zero point. With overrideDestPoint, or without a card,
    /// PointOf gets null and gives the node's position.
    /// </summary>
    public Vector3 GetShoujiPosClamped(BattleActorNode? node) =>
        node == null ? default
            : PointOf(node, overrideDestPoint || node.card == null ? null : node.card.GetAvatarCard().GetShoujiPoint(null));

    public Vector3 GetRowPosClamped(BattleActorNode node) => (node.row != null ? node.row : node.Transform).Position;

    public Vector3 GetAreaPosClamped(BattleActorNode node) => (node.area != null ? node.area : node.Transform).Position;

    public Vector3 GetCenterPosClamped(BattleActorNode node) =>
        node.manager != null && node.manager.center != null ? node.manager.center.Position : node.Transform.Position;

    public void UpdateEffect(SceneObject? effect, Vector3 position)
    {
        if (effect != null && effect.IsSelfActive) effect.Transform.Position = position;
    }

    public void FlipCenterEffect(BattleActorNode source, BattleActorNode dest, Vector3 center)
    {
        if (centerFlipedEffect == null || !centerFlipedEffect.IsSelfActive) return;
        centerFlipedEffect.Transform.Position = center;
        // A source at height 3 and a target at 1 give 180; equal heights give 0. The part's own
        // angles are lost here, which is why OnCreate keeps them for Reset.
        centerFlipedEffect.Transform.LocalEuler = new(0, 0, source.Transform.Position.Y > dest.Transform.Position.Y ? 180 : 0);
    }

    public void ResetEffect(SceneObject? effect)
    {
        if (effect != null && effect.IsSelfActive) effect.Transform.LocalPosition = default;
    }

    public void ResetFlyingEffect(SceneObject? effect)
    {
        if (effect != null && effect.IsSelfActive) effect.Transform.SetLocalPose(oriPos, oriQuat, oriScale);
    }

    public void ResetTransform(string effectName, SceneObject? effect)
    {
        if (effect != null && effectTransformSet.TryGetValue(effectName, out var known))
            effect.Transform.SetLocalPose(known.localPosition, known.localRotation, known.localScale);
    }

    public void ResetVisible(SceneObject? effect, EffectTypeFlag flag) => ActiveEffect(effect, (visibleFlag & flag) != 0);

    public void ActiveEffect(SceneObject? effect, bool active)
    {
        if (effect != null) effect.SetActive(active);
    }

    public void CombineVisibleFlag(SceneObject? effect, EffectTypeFlag flag)
    {
        if (effect != null && effect.IsSelfActive) visibleFlag |= flag;
    }

    /// <summary>For patches.</summary>
    public void DebugEffectPos(string tag, SceneObject effect, string text) { }

    /// <summary>
    /// StretchFlyingEffect starts from the values noted here and not from its last result, so
    /// repeated calls don't add up. The matrix must belong to the same moment as sourcePoint and
    /// destPoint, because it brings them into the part's space.
    /// </summary>
    protected override void OnCreate()
    {
        if (flyingEffect != null)
        {
            var place = flyingEffect.Transform;
            oriPos = place.LocalPosition;
            oriQuat = place.LocalRotation;
            oriScale = place.LocalScale;
            oriWorld2LocalMat = place.InverseMatrix;
        }

        var effects = Effects;
        for (var i = 0; i < effects.Length; i++) CombineVisibleFlag(effects[i], (EffectTypeFlag)(1 << i));
        if (centerFlipedEffect is not { IsDestroyed: false } turned) return;
        effectTransformSet[nameof(centerFlipedEffect)] =
            new() { localPosition = turned.Transform.LocalPosition, localRotation = turned.Transform.LocalRotation,
                localScale = turned.Transform.LocalScale };
    }

    /// <summary>
    /// The rim of the window counts as inside, and depth isn't looked at. An empty window holds no
    /// point, so the node's position is used then too.
    /// </summary>
    private static Vector3 PointOf(BattleActorNode node, Vector3? point)
    {
        if (point is not { } wanted) return node.Transform.Position;
        var window = node.gridBounds;
        var isInside = !window.IsEmpty && wanted.X >= window.Min.X && wanted.X <= window.Max.X && wanted.Y >= window.Min.Y
            && wanted.Y <= window.Max.Y;
        return isInside ? wanted : node.Transform.Position;
    }
}
