/*
 * Flies a picture of the attacking card to its first target and back, bending its mesh on the way.
 * Whoever starts the skill fills source, dest and targetPosSet on the track; HandOver passes them
 * to the clips, and Prepare gives the behaviour the first target alone. OnGraphStart picks the
 * curves and takes the snapshot, OnProcess places, turns and bends the picture in each frame, and
 * Stop puts back picture, mesh and card. The snapshot's resting pose and corners are the base of
 * each frame, so they must not change during the flight.
 */
using Zuz.Battle;

namespace Zuz.Battle
{
    /// <summary>How a card rushes at its target. All curves run over the clip, from 0 to 1.</summary>
    [Stored]
    public class MoveAttackConfig
    {
        /// <summary>The share of the way.</summary>
        public Curve moveCurve = new();

        /// <summary>Of the card that stays behind.</summary>
        public Curve innerAlphaCurve = new();

        /// <summary>
        /// Multiplies the resting size of the picture after it has been bent.
        /// </summary>
        public Curve scaleCurve = new();
        public Curve lightFrameIntensityCurve = new();
        /// <summary>
        /// 0 keeps the picture along the card's own torward, 1 points it at the target; values
        /// outside are clamped.
        /// </summary>
        public Curve rotateTargetCurve = new();

        /// <summary>The edge that goes ahead, the one that follows, and the way between them.</summary>
        public Curve topWidthCurve = new();

        public Curve bottomWidthCurve = new();
        public Curve heightCurve = new();
        public Curve blurCurve = new();
        /// <summary>
        /// Handed to SetSpriteAlpha both when the card fades and when Stop shows it again, so that
        /// both touch the same layer.
        /// </summary>
        public int cardAlphaLayer = -1;

        /// <summary>For the scripts.</summary>
        public float MaxTime = 1;

        public float MinTime;
    }
}

/// <summary>A picture of the card flies to the first target, bends on its way, and comes home.</summary>
[NotPatchable]
public class MoveAttackTrack : SkillTrack, ISegmentTrack
{
    public int segment;
    /// <summary>
    /// This and the two lists have to be set before the graph is built, because HandOver copies
    /// them then.
    /// </summary>
    [NotStored] public BattleActorNode? source;
    [NotStored] public List<BattleActorNode>? dest;
    [NotStored] public List<int>? targetPosSet;

    public int Segment => segment;

    public override Type? BoundKind => typeof(Transform);

    protected override void HandOver(TimelinePlayer player)
    {
        // The bound transform only decides whether the clips get anything; the flight itself goes
        // by the positions of source and dest.
        if (player.GetBinding<Transform>(this) == null) return;
        foreach (var clip in Own<MoveAttackClip>())
        {
            clip.source = source;
            clip.dest = dest;
            clip.targetPosSet = targetPosSet;
        }
    }
}

[NotPatchable]
public class MoveAttackClip : SkillClip<MoveAttackBehaviour>
{
    [NotStored] public BattleActorNode? source;
    [NotStored] public List<BattleActorNode>? dest;
    [NotStored] public List<int>? targetPosSet;

    /// <summary>
    /// Runs for each new behaviour. No list or an empty one gives no target and position -1;
    /// otherwise targetPosSet needs an entry for the first target, or the index throws.
    /// </summary>
    protected override void Prepare(MoveAttackBehaviour behaviour, PlayableGraph graph)
    {
        behaviour.source = source;
        (behaviour.dest, behaviour.destPosition) = dest is [var first, ..] ? (first, targetPosSet![0]) : (null, -1);
    }
}

[Stored]
[NotPatchable]
public class MoveAttackBehaviour : PlayableBehaviour
{
    public MoveAttackConfig moveAttackConfig = new();
    [NotStored] public BattleActorNode? source;
    [NotStored] public BattleActorNode? dest;
    [NotStored] public int destPosition = -1;

    /// <summary>
    /// World positions, set in OnGraphStart and read in each frame: a change through the properties
    /// counts during the run, but one made before the start is overwritten.
    /// </summary>
    private Vector3 orgPos;
    private Vector3 targetPos;
    private NodeSnapshotManager.SnapshotInfo? snapshotInfo;
    private Renderer[] rendererSet = [];
    /// <summary>
    /// The curves in use: those of the clip, unless Choose finds some that the place has for this
    /// target.
    /// </summary>
    private MoveAttackConfig realMoveAtkCfg = null!;

    /// <summary>The picture is taken at the end of the first frame: until then the card has to be seen.</summary>
    private bool hasPicture;

    public Vector3 OrgPos
    {
        get => orgPos;
        set => orgPos = value;
    }

    public Vector3 TargetPos
    {
        get => targetPos;
        set => targetPos = value;
    }

    /// <summary>The part of the picture that shows, and not more than that.</summary>
    private SceneObject? Plane => snapshotInfo is { displayGameObject: { } plane } && plane != null ? plane : null;

    public static void SwapValue(ref float a, ref float b) => (a, b) = (b, a);

    public static void SwapValue(ref Vector3 a, ref Vector3 b) => (a, b) = (b, a);

    public override void OnGraphStart(Playable playable)
    {
        // Set before the first return, since Stop and OnProcess read it.
        realMoveAtkCfg = moveAttackConfig;
        if (source == null) return;
        orgPos = source.Transform.Position;
        targetPos = dest == null ? default : dest.Transform.Position;
        if (dest != null) Choose(source);
        if (source.snapshotManager == null) return;
        // Taken while the card stands at rest; its scale, rotation and corners are the measure for
        // all later frames.
        snapshotInfo = source.snapshotManager.Snapshot(source, true);
        if (Plane is not { IsDestroyed: false } plane) return;
        plane.SetActive(true);
        rendererSet = plane.GetAllBelow<Renderer>();
        // Lifts the picture to the layer of things that jump out.
        foreach (var renderer in rendererSet) renderer.SortingLayer = plane.World!.Drawing.SortingLayers.IndexOf("Jumpout");
    }

    public override void OnProcess(Playable playable, FrameInfo frame, EngineObject? bound)
    {
        // Without a target the picture does not move, though it has been taken; Stop puts it away.
        if (source == null || dest == null || Plane is not { IsDestroyed: false } plane) return;
        var look = realMoveAtkCfg;
        var shot = snapshotInfo!;
        var place = plane.Transform;
        var t = playable.Duration > 0 ? playable.Time / playable.Duration : 1;
        // Not clamped here: 0 is home, 1 the target, and a curve that goes to 1.1 overshoots by a
        // tenth of the way.
        place.Position = orgPos + (targetPos - orgPos) * look.moveCurve.At(t);
        // The last frame left the size times scaleCurve. Bend goes to world space and back through
        // this transform, and a size of 0 would have no inverse.
        place.LocalScale = shot.localScale;
        var light = look.lightFrameIntensityCurve.At(t);
        var blur = look.blurCurve.At(t);
        foreach (var renderer in rendererSet)
        {
            renderer.Values.Set("_LightIntensity", light);
            renderer.Values.Set("_BlurFactor", blur);
        }

        // Normalizing a way of length zero would give NaN, so the card's own direction stands in.
        var heading = targetPos == orgPos ? source.torward : Vector3.Normalize(targetPos - orgPos);
        var wanted = Vector3.Lerp(source.torward, heading, Math.Clamp(look.rotateTargetCurve.At(t), 0, 1));
        // The turn from torward to the wanted direction goes on top of the resting rotation, so it
        // does not add up over frames.
        place.Rotation = Rotation.Between(source.torward, wanted) * shot.rotation;
        if (source.card != null && hasPicture) source.card.SetSpriteAlpha(look.innerAlphaCurve.At(t), look.cardAlphaLayer);
        hasPicture = true;
        Bend(shot, place, look.topWidthCurve.At(t), look.bottomWidthCurve.At(t), look.heightCurve.At(t));
        // Only after Bend, so that the scale acts on the bent mesh.
        place.LocalScale = shot.localScale * look.scaleCurve.At(t);
    }

    public override void OnGraphStop(Playable playable) => Stop();

    public void Stop()
    {
        // A flight that has begun ends well, also when scripts allow no more of them meanwhile.
        if (snapshotInfo is null) return;
        if (Plane is { IsDestroyed: false } plane)
        {
            plane.SetActive(false);
            plane.Transform.Position = snapshotInfo!.position;
            plane.Transform.Rotation = snapshotInfo.rotation;
            plane.Transform.LocalScale = snapshotInfo.localScale;
            // Bend has overwritten the positions of this mesh in place; without this the next
            // picture from it would start bent.
            SetCorners(snapshotInfo.mesh!, snapshotInfo.vertices);
        }

        if (source != null && source.Hud != null && source.Hud.Get<FlyingBars>() is { } bars) bars.Land();
        // Done even if the picture is gone, or the card would stay faded.
        if (source != null && source.card != null) source.card.SetSpriteAlpha(1, realMoveAtkCfg.cardAlphaLayer);
        rendererSet = [];
    }

    /// <summary>A place can have blows of its own for some targets.</summary>
    private void Choose(BattleActorNode node)
    {
        var own = node.actorMoveAttackCfg;
        // With entries for positions 1 and 3 and a target at 3 this gives index 1. Without a match
        // the default id serves as index, and if that is out of range the clip's own curves stay.
        var index = own.FindIndex(entry => entry.targetLayoutPos == destPosition);
        if (index < 0) index = node.defaultActorMoveAttackId;
        if (index >= 0 && index < own.Count) realMoveAtkCfg = own[index].moveAttackConfig;
    }

    /// <summary>Narrows or widens the edge that goes ahead and the one that follows.</summary>
    private void Bend(NodeSnapshotManager.SnapshotInfo shot, Transform place, float front, float back, float height)
    {
        var leftTop = place.ToWorld(shot.tlPos);
        var rightTop = place.ToWorld(shot.trPos);
        var leftBottom = place.ToWorld(shot.blPos);
        var rightBottom = place.ToWorld(shot.brPos);
        // A turned picture can have its corners the other way round. Both swaps order them by
        // world position: left has the smaller X, top the larger Y.
        if (leftTop.X > rightTop.X)
        {
            SwapValue(ref leftTop, ref rightTop);
            SwapValue(ref leftBottom, ref rightBottom);
        }

        if (leftTop.Y < leftBottom.Y)
        {
            SwapValue(ref leftTop, ref leftBottom);
            SwapValue(ref rightTop, ref rightBottom);
        }

        // Front belongs to the edge that goes ahead; for a card facing down that is the lower one.
        if (source!.torward.Y < 0) SwapValue(ref front, ref back);
        var upper = (leftTop + rightTop) / 2;
        var lower = (leftBottom + rightBottom) / 2;
        var middle = (upper + lower) / 2;
        // Height 1 keeps both edges, 0 brings them together in the middle, 2 doubles their
        // distance.
        var newUpper = middle + (upper - middle) * height;
        var newLower = middle + (lower - middle) * height;
        // Widths work from the middle of each edge: corners at X -1 and 1 with a front of 0.5 come
        // to -0.5 and 0.5.
        leftTop = newUpper + (leftTop - upper) * front;
        rightTop = newUpper + (rightTop - upper) * front;
        leftBottom = newLower + (leftBottom - lower) * back;
        rightBottom = newLower + (rightBottom - lower) * back;

        var corners = shot.mesh!.Positions;
        // The same transform as for ToWorld above, so it must not move in between.
        var inverse = place.InverseMatrix;
        for (var i = 0; i < corners.Count; i++)
        {
            var across = Math.Clamp(shot.normalizedPos[i].X, 0, 1);
            // normalizedPos counts Y from the bottom, the blend from the top. The point (0.5, 1)
            // gives across 0.5 and down 0, the middle of the upper edge.
            var down = Math.Clamp(1 - shot.normalizedPos[i].Y, 0, 1);
            var point = Vector3.Lerp(Vector3.Lerp(leftTop, rightTop, across), Vector3.Lerp(leftBottom, rightBottom, across), down);
            corners[i] = Vector3.Transform(point, inverse);
        }

        shot.mesh.Apply();
    }

    private static void SetCorners(Mesh mesh, Vector3[] corners)
    {
        // The mesh needs at least as many positions as there are corners here.
        for (var i = 0; i < corners.Length; i++) mesh.Positions[i] = corners[i];
        mesh.Apply();
    }
}
