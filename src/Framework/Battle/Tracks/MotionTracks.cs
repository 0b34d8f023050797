/*
 * Lets a skill timeline change a hero's pace and motions, shake the stage, scale the game clock,
 * show pooled objects, and move or resize a whole place. A track reads its binding while its mixer
 * is made, before its clips create behaviours from their templates; clips pass on in Prepare what
 * the track gave them, and other behaviours take their target from the bound object in OnProcess.
 * Speeds, where asked for, as well as poses, sizes and pooled objects are put back at pause or
 * graph stop, while the clock keeps its scale. Overlapping runs share state: speeds through a
 * static table by animator, poses through the node's list of movers.
 */
using System.Runtime.CompilerServices;
using Zuz.Base;
using Zuz.Battle;

/// <summary>Lets a hero move faster or slower.</summary>
[NotPatchable]
public class AnimationSpeedTrack : NodeTrack;

/// <summary>
/// It is no INodeClip, so NodeTrack hands it nothing: the behaviour finds its animator through the
/// bound object in OnProcess.
/// </summary>
[NotPatchable]
public class AnimationSpeedClip : SkillClip<AnimationSpeedBehaviour>
{
    public override ClipCaps clipCaps => ClipCaps.Blending;
}

/// <summary>
/// Writes the speed anew in each frame and tells foreign changes by comparing it with its own last
/// value. Two clips on one hero of pace 1: A writes 2 and keeps 1; B starts, finds 2, sees in the
/// table that A wrote it, and keeps 1 as well. Whichever wrote last puts back 1, not the other's
/// pace.
/// </summary>
[Stored]
[NotPatchable]
public class AnimationSpeedBehaviour : PlayableBehaviour
{
    /// <summary>Who has changed whose speed last.</summary>
    private static readonly ConditionalWeakTable<Animator, AnimationSpeedBehaviour> Last = [];

    /// <summary>Without keys the speed holds all the time.</summary>
    public Curve speedCurve = new();

    /// <summary>
    /// Counts only while speedCurve has no keys.
    /// </summary>
    public float speed = 1;
    /// <summary>
    /// False leaves the last written speed on the animator after the run.
    /// </summary>
    public bool revertWhenEnd = true;

    /// <summary>What others have set last, also meanwhile: a hero may thaw during his skill.</summary>
    private float oldSpeed = 1;

    /// <summary>
    /// NaN equals nothing, so the first frame of a run records the speed it finds, and a stop
    /// before that frame restores nothing.
    /// </summary>
    private float ownSpeed = float.NaN;
    private Animator? animator;

    public override void OnProcess(Playable playable, FrameInfo frame, EngineObject? bound)
    {
        // Once found, the animator is kept; a card or animator that is still missing is looked for
        // again in the next frame.
        if (animator == null && bound is BattleActorNode node && node != null && node.card != null && node.card.animator != null)
        {
            animator = node.card.animator;
            node.card.MarkResetting(CardResetting.AnimationSpeed);
        }

        // Outside of battles the figure itself is bound.
        if (animator == null) animator = bound as Animator;
        if (animator == null) return;
        // Somebody else has written since. Say this clip wrote 2 and now finds 0.5: oldSpeed
        // becomes 0.5, and below 2 is written again.
        if (animator.Speed != ownSpeed)
        {
            // What another clip has set for a while is not the hero's own pace.
            oldSpeed = Last.TryGetValue(animator, out var other) && other.revertWhenEnd && other.ownSpeed == animator.Speed ? other.oldSpeed
                : animator.Speed;
            Last.AddOrUpdate(animator, this);
        }

        // The curve runs over the clip's share from 0 to 1; a clip without length takes the value
        // at 1. Both fields get the same number, on which the comparison in the next frame rests.
        animator.Speed = ownSpeed = speedCurve.Count == 0 ? speed : speedCurve.At(playable.Duration > 0 ? playable.Time / playable.Duration : 1);
    }

    public override void OnGraphStop(Playable playable)
    {
        // Only the last writer reverts, or a clip that still runs would lose its speed.
        if (revertWhenEnd && animator != null && animator.Speed == ownSpeed) animator.Speed = oldSpeed;
        // Makes the next run record afresh, and keeps other clips from matching this one through
        // the table.
        ownSpeed = float.NaN;
    }
}

/// <summary>Lets a hero begin a motion.</summary>
[NotPatchable]
public class AnimationTriggerTrack : SkillTrack, ISegmentTrack
{
    public int segment;

    public int Segment => segment;

    public override Type? BoundKind => typeof(Animator);

    protected override void HandOver(TimelinePlayer player)
    {
        // Runs before the clips make their behaviours, which is why the animator can wait in the
        // clip until Prepare.
        var bound = player.GetBinding<Animator>(this);
        if (bound == null) return;
        foreach (var clip in Own<AnimationTriggerClip>()) clip.animator = bound;
    }
}

[NotPatchable]
public class AnimationTriggerClip : SkillClip<AnimationTriggerBehaviour>
{
    public Animator? animator { get; set; }

    protected override void Prepare(AnimationTriggerBehaviour behaviour, PlayableGraph graph) => behaviour.animator = animator;
}

/// <summary>
/// As a MomentBehaviour it acts once in a run: when its clip plays or, if that was never reached,
/// when the graph stops.
/// </summary>
[Stored]
[NotPatchable]
public class AnimationTriggerBehaviour : MomentBehaviour
{
    /// <summary>False takes a trigger back.</summary>
    public bool setOrReset = true;

    public string trigger = "";
    [NotStored] public Animator? animator;

    public override void ExeEvent()
    {
        // The base has marked the moment as done already, so without an animator it is not tried
        // again.
        if (animator == null) return;
        if (setOrReset) animator.Trigger(trigger);
        else animator.ResetTrigger(trigger);
    }
}

/// <summary>Shakes the stage, by a motion that the stage knows.</summary>
[NotPatchable]
public class CameraShakeTrack : SkillTrack
{
    public override Type? BoundKind => typeof(Animator);

    protected override void HandOver(TimelinePlayer player)
    {
        var bound = player.GetBinding<Animator>(this);
        foreach (var clip in Own<CameraShakeClip>()) clip.animator = bound;
    }
}

[NotPatchable]
public class CameraShakeClip : SkillClip<CameraShakeBehaviour>
{
    [NotStored] public Animator? animator;

    protected override void Prepare(CameraShakeBehaviour behaviour, PlayableGraph graph) => behaviour.animator = animator;
}

/// <summary>
/// Unlike a MomentBehaviour it acts at each OnPlay, and a clip that is never reached shakes
/// nothing.
/// </summary>
[Stored]
[NotPatchable]
public class CameraShakeBehaviour : PlayableBehaviour
{
    public string trigger = "";
    [NotStored] public Animator? animator;

    public override void OnPlay(Playable playable, FrameInfo frame)
    {
        if (trigger != "" && animator != null) animator.Trigger(trigger);
    }
}

[NotPatchable]
public class BulletTimeClip : SkillClip<BulletTimePlayable>;

/// <summary>Slows the game down, or lets it go on. It stays so after the clip.</summary>
[Stored]
[NotPatchable]
public class BulletTimePlayable : PlayableBehaviour
{
    public float BulletTimeTimeScale = 1;
    private float _originalTimeScale = 1;

    /// <summary>
    /// The way starts from the scale found here, so a clip that follows another goes on from where
    /// that one ended.
    /// </summary>
    public override void OnPlay(Playable playable, FrameInfo frame) => _originalTimeScale = playable.Graph.Player.Clock.Scale;

    public override void OnProcess(Playable playable, FrameInfo frame, EngineObject? bound)
    {
        var clock = playable.Graph.Player.Clock;
        // Whoever has halted the game lets it go on himself.
        if (playable.Time <= 0 || clock.Scale == 0) return;
        var share = playable.Duration > 0 ? Math.Clamp(playable.Time / playable.Duration, 0, 1) : 1;
        // From scale 1 to 0.2, half of the clip gives 0.6. Nothing resets the scale at the end.
        clock.Scale = float.Lerp(_originalTimeScale, BulletTimeTimeScale, share);
    }
}

/// <summary>Shows a thing as long as the timeline runs.</summary>
[NotPatchable]
public class PlayablePrefabAsset : SkillClip<PlayablePrefabBehaviour>
{
    public ExposedReference source;

    /// <summary>
    /// The reference is resolved anew for each graph; anything but a SceneObject becomes null, and
    /// the instance then gets no parent.
    /// </summary>
    protected override void Prepare(PlayablePrefabBehaviour behaviour, PlayableGraph graph) =>
        behaviour.source = source.Resolve(graph) as SceneObject;
}

[Stored]
[NotPatchable]
public class PlayablePrefabBehaviour : PlayableBehaviour
{
    public SceneObject? objectTemplate;
    [NotStored] public SceneObject? source;
    [NotStored] public SceneObject? instance;

    public override void OnPlay(Playable playable, FrameInfo frame)
    {
        // An instance lives until the graph stops, so a clip that plays again in the same run
        // takes no second one from the pool.
        if (objectTemplate == null || instance != null) return;
        instance = GameObjectPool.GetPrefabPoolGameObject(objectTemplate, PoolType.ParticleSystemDriver,
            source == null ? null : source.Transform, false);
        if (instance == null) return;
        // As it lies in the template: the pool leaves it where it was in the world.
        var laid = objectTemplate.Transform;
        // The pose is set before the object is switched on, so it does not show at its former
        // place.
        instance.Transform.SetLocalPose(laid.LocalPosition, laid.LocalRotation, laid.LocalScale);
        instance.SetActive(true);
    }

    public override void OnGraphStop(Playable playable)
    {
        // Goes back under the same pool type with which it was taken.
        if (instance != null) GameObjectPool.ReleasePrefabPoolGameObject(PoolType.ParticleSystemDriver, instance);
        instance = null;
    }
}

/// <summary>Moves a whole place by a recorded motion, window and bars included.</summary>
[NotPatchable]
public class TransformAnimationTrack : NodeTrack;

[NotPatchable]
public class TransformAnimationClip : NodeClip<TransformAnimationBehaviour>;

/// <summary>
/// Samples the motion on a hidden dummy and lays the result over the resting poses of node, window
/// and bars. As each frame starts from the snapshots and not from the current pose, nothing adds
/// up.
/// </summary>
[Stored]
[NotPatchable]
public class TransformAnimationBehaviour : NodeBehaviour
{
    public struct TransformSnapshot
    {
        public Vector3 pos;
        public Quaternion rotate;
        public Vector3 scale;
    }

    /// <summary>Moves the object itself, from no offset, no turn and size 1.</summary>
    public Clip? clip;

    /// <summary>The same motion leads everybody forwards, whichever way that is.</summary>
    public bool shouldDistinguishNodeFoward;

    /// <summary>
    /// Turns the Y rule of ApplySign round: the offset is then mirrored for heroes whose torward.Y
    /// is above zero instead of below.
    /// </summary>
    public bool shouldInvertYAxis;

    private SceneObject? dummy;
    private TransformSnapshot node_shot, mask_shot, hud_shot;
    /// <summary>
    /// True while this one stands in node.Movers, its snapshots are valid and the dummy exists.
    /// </summary>
    private bool isTaken;

    private Transform? Mask => node == null || node.Mask == null ? null : node.Mask.Transform;

    /// <summary>That of a boss does not lie on his card.</summary>
    private Transform? Hud => node == null || node.Hud == null || node.Hud is BattleHudBoss ? null : node.Hud.Transform;

    public override void OnGraphStart(Playable playable) => Take();

    public override void OnProcess(Playable playable, FrameInfo frame, EngineObject? bound)
    {
        if (node == null || node.card == null || clip == null) return;
        // A pause in the middle of the run has cleaned up, so resting poses and dummy are taken
        // anew.
        if (!isTaken) Take();
        clip.Sample(dummy!, playable.Time);
        var way = dummy!.Transform;
        ApplyAnimation(node.Transform, node_shot, way);
        if (Mask is { IsDestroyed: false } mask) ApplyAnimationRevert(mask, mask_shot, way);
        if (Hud is not { IsDestroyed: false } hud) return;
        // Puts the bars at rest plus the stage offset; the lines below turn just that offset into
        // canvas units. If one stage unit is 100 on the canvas, 0.5 becomes 50.
        ApplyAnimation(hud, hud_shot, way);
        // Bars lie on a canvas, where a step is much longer.
        if (node.Transform.Parent is { IsDestroyed: false } stage && hud.Parent is { IsDestroyed: false } canvas)
            hud.LocalPosition = hud_shot.pos + canvas.VectorToLocal(stage.VectorToWorld(hud.LocalPosition - hud_shot.pos));
    }

    public override void OnPause(Playable playable, FrameInfo frame)
    {
        // A pause during an evaluation, or without time passing, keeps the pose as it stands.
        if (!frame.IsEvaluation && frame.Delta != 0) CleanUp();
    }

    public override void OnGraphStop(Playable playable) => CleanUp();

    public TransformSnapshot TakeSnapshot(Transform transform) =>
        new() { pos = transform.LocalPosition, rotate = transform.LocalRotation, scale = transform.LocalScale };

    public void Restore(Transform transform, TransformSnapshot snapshot) =>
        transform.SetLocalPose(snapshot.pos, snapshot.rotate, snapshot.scale);

    public void ApplyAnimation(Transform transform, TransformSnapshot snapshot, Transform animated) =>
        Apply(transform, snapshot, animated, 1);

    /// <summary>For windows, which hang in a mirrored space.</summary>
    public void ApplyAnimationRevert(Transform transform, TransformSnapshot snapshot, Transform animated) =>
        Apply(transform, snapshot, animated, -1);

    public void ApplySign(Vector3 direction, ref Vector3 vector)
    {
        // With torward (0, -1, 0) an offset of (0.2, 0.5, 0) becomes (0.2, -0.5, 0): a direction
        // of zero leaves its axis alone.
        ApplySign(MathF.Sign(direction.X), ref vector.X);
        ApplySign(MathF.Sign(direction.Y) * (shouldInvertYAxis ? -1 : 1), ref vector.Y);
        ApplySign(MathF.Sign(direction.Z), ref vector.Z);
    }

    public void ApplySign(int direction, ref float value)
    {
        if (direction == -1) value = -value;
    }

    public void CleanUp()
    {
        // A second call, such as a stop after a pause, finds isTaken false and restores nothing.
        if (isTaken && node != null)
        {
            node.Movers.Remove(this);
            // If another mover still runs, its next frame lays its own motion over the same rest
            // again.
            Restore(node.Transform, node_shot);
            if (Mask is { IsDestroyed: false } mask) Restore(mask, mask_shot);
            if (Hud is { IsDestroyed: false } hud) Restore(hud, hud_shot);
        }

        if (dummy != null) dummy.Destroy();
        dummy = null;
        isTaken = false;
    }

    private void Take()
    {
        if (node == null) return;
        if (node.Movers is [var other, ..])
        {
            // Another skill moves it, too: it rests where that one has found it.
            node_shot = other.node_shot;
            mask_shot = other.mask_shot;
            hud_shot = other.hud_shot;
        }
        else
        {
            node_shot = TakeSnapshot(node.Transform);
            if (Mask is { IsDestroyed: false } mask) mask_shot = TakeSnapshot(mask);
            if (Hud is { IsDestroyed: false } hud) hud_shot = TakeSnapshot(hud);
        }

        // Has to come after the check above, or this one would find itself in the list and copy
        // its own snapshots.
        node.Movers.Add(this);
        if (dummy == null) dummy = node.World.Create("TransformAnimationDummy");
        isTaken = true;
    }

    private void Apply(Transform transform, TransformSnapshot snapshot, Transform animated, float side)
    {
        var offset = animated.LocalPosition;
        if (shouldDistinguishNodeFoward) ApplySign(node!.torward, ref offset);
        // Mirrors the way sideways after the signs are set; turn and size stay as sampled.
        offset.X *= side;
        transform.SetLocalPose(snapshot.pos + offset, snapshot.rotate * animated.LocalRotation, snapshot.scale * animated.LocalScale);
    }
}

/// <summary>Lets a whole place shrink and swell.</summary>
[NotPatchable]
public class ShrinkTrack : NodeTrack;

/// <summary>
/// It is no INodeClip, so its behaviour takes the node from the bound object in OnProcess.
/// </summary>
[NotPatchable]
public class ShrinkClip : SkillClip<ShrinkBehaviour>;

[Stored]
[NotPatchable]
public class ShrinkBehaviour : PlayableBehaviour
{
    public enum ShrinkType
    {
        custom,

        /// <summary>Who gives a blow.</summary>
        attack,

        /// <summary>Who takes it.</summary>
        suffer,
    }

    /// <summary>
    /// Goes from 1 back to 1, as sufferCurve does, so the place ends at the size that End sets.
    /// </summary>
    public static readonly Curve attackCurve = Curve.Flat(
        (0, 1), (0.078125f, 0.8925696f), (0.15625f, 1), (0.234375f, 0.8925696f), (0.3125f, 1), (0.6875f, 1),
            (0.734375f, 0.862918f), (1, 1));

    public static readonly Curve sufferCurve =
        Curve.Flat((0, 1), (0.12820514f, 0.77472f), (0.33333334f, 1.08878f), (0.5641026f, 0.85357f), (1, 1));

    public ShrinkType shrink;

    /// <summary>Of the kind that is neither of the two.</summary>
    public Curve animation = Curve.Constant(1);

    [NotStored] public BattleActorNode? node;

    public override void OnGraphStart(Playable playable)
    {
        if (playable.Duration <= 0) Log.Error("A shrink clip needs a duration above zero.");
        if (shrink != ShrinkType.custom) animation = shrink == ShrinkType.attack ? attackCurve : sufferCurve;
    }

    public override void OnProcess(Playable playable, FrameInfo frame, EngineObject? bound)
    {
        if (node == null) node = bound as BattleActorNode;
        // SetScale gets the size itself, not a factor on the last one, so skipped frames do no
        // harm.
        if (node != null && playable.Duration > 0) node.SetScale(animation.At(playable.Time / playable.Duration));
    }

    public override void OnPause(Playable playable, FrameInfo frame)
    {
        if (!frame.IsEvaluation && frame.Delta != 0) End();
    }

    public override void OnGraphStop(Playable playable) => End();

    private void End()
    {
        // Back to 1, whatever size the place had before the clip.
        if (node != null) node.SetScale(1);
    }
}
