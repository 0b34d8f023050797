/*
 * Turns the loose pieces of a chariot into rigid bodies, drives them and lets them fall apart.
 * CreateJoint notes in conList who touches whom, and Regroup makes one body of each connected
 * heap, but only once ActiveNode has been called. Drive then pushes these bodies at their wheels,
 * step by step. Our side gains its beads through timers while lines are drawn, and theirs is glued
 * at the start and follows a speed that changes smoothly.
 */
using static Kesh.MiniGameBase.MiniVibration;

namespace InkCarts;

/// <summary>
/// All pieces of one side. Those that are glued to each other are one body: it neither trembles nor bends, and when a bead breaks
/// it falls apart into as many as are left.
/// </summary>
public abstract class Chariot : Component
{
    /// <summary>So far from its surface a piece still finds another one.</summary>
    private const float Reach = 1.1f;

    /// <summary>
    /// Strength is multiplied by the step and applied for each living wheel, so more wheels push
    /// harder. Steadiness is a share: 0 would push at the wheel, 1 at the centre of the body.
    /// </summary>
    private const float Strength = 130000, Spinning = 1000, MostRise = 0.1f, LateSpeed = 3, Steadiness = 0.95f;

    /// <summary>Beads lie one over the other in a line; loose ones need room.</summary>
    private const float Loose = 0.55f;

    public readonly List<BaseNode> ballList = [];
    public readonly List<ArmController> ArmControllers = [];

    private readonly List<Collider> near = [];
    private readonly List<Body3D> bodies = [];
    private bool isLoose;

    public RoleController Rider { get; private set; } = null!;

    public bool IsActiveNode { get; private set; }

    /// <summary>Its wheels push.</summary>
    public bool IsDriven { get; private set; }

    public List<BaseNode> GetBallList() => ballList;

    public void AddArm(ArmController arm) => ArmControllers.Add(arm);

    public void RemoveItem(BaseNode node) => ballList.Remove(node);

    /// <summary>From now on they fall.</summary>
    public void ActiveNode() => IsActiveNode = true;

    /// <summary>Glues each piece to all that it touches.</summary>
    public void CreateJoint()
    {
        foreach (var node in ballList) node.conList.Clear();
        foreach (var node in ballList)
        {
            // A piece that does not hold keeps the empty list from the first loop, so nothing ties
            // it to the rest.
            if (!Holds(node)) continue;
            FindNear(node);
            // Only balls are accepted as neighbours, so two boxes are never tied to each other
            // directly. A box finds the bead beside it on its own turn, and the link is then
            // written into both lists. Pieces that are not in ballList, such as those of the other
            // side, are left out.
            foreach (var other in near)
                if (other is SphereCollider && other.Object.Get<BaseNode>() is { } next && next != node && Holds(next) && ballList.Contains(next)
                    && !node.conList.Contains(next))
                {
                    node.conList.Add(next);
                    next.conList.Add(node);
                }
        }

        Regroup();
    }

    /// <summary>Each heap of pieces that hang together becomes a body.</summary>
    public void Regroup()
    {
        if (!IsActiveNode) return;
        var heaps = new List<List<BaseNode>>();
        var seen = new HashSet<BaseNode>();
        foreach (var node in ballList)
        {
            if (node is ArmController { IsFree: false } || seen.Contains(node)) continue;
            var heap = node.GetBaseNodeNum();
            seen.UnionWith(heap);
            heaps.Add(heap);
        }

        // The largest heap of a body keeps it.
        foreach (var parts in heaps.GroupBy(static heap => heap[0].GetAbove<Body3D>()).ToList())
        {
            // When a body of ten pieces breaks into six and four, the six stay and are weighed
            // anew, and the four get a new body. Pieces that had no body yet share the key null,
            // and then each heap gets a new one, the largest too.
            var largest = parts.MaxBy(static heap => heap.Count)!;
            foreach (var heap in parts)
            {
                var from = parts.Key;
                if (heap == largest && from != null) Weigh(from, heap);
                else MakeBody(heap, from);
            }
        }

        // Comes after the heaps have moved, since only then is it known which bodies stand empty.
        // It counts down because RemoveAt shifts what follows.
        for (var i = bodies.Count - 1; i >= 0; i--)
            if (!bodies[i].Object.GetAllBelow<BaseNode>().Any())
            {
                bodies[i].Object.Destroy();
                bodies.RemoveAt(i);
            }

        foreach (var arm in ArmControllers) arm.Rejoin();
    }

    /// <summary>Every piece for itself.</summary>
    public void Disintegrate()
    {
        // A second run would shrink the balls again, from 0.55 of their size to about 0.3. The
        // flag must also be set before Regroup, because MakeBody reads it to free all axes.
        if (isLoose) return;
        isLoose = true;
        foreach (var node in ballList)
        {
            node.conList.Clear();
            if (node is ItemBehaviour && node.Get<SphereCollider>() is { } ball) ball.Radius *= Loose;
        }

        foreach (var arm in ArmControllers)
            if (arm.Get<HingeJoint>() is { } joint) joint.Destroy();
        Regroup();
        // Without X the pieces scatter up, down and along the track, but not sideways out of it.
        foreach (var body in bodies) body.AddForce(World.Dice.OnSphere() with { X = 0 } * 1.6f + new Vector3(0, 1.4f, 0), Push.Velocity);
    }

    /// <param name="speed">-1 to 1.</param>
    /// <param name="limit">Beyond it they only creep.</param>
    public void Drive(float speed, float fastest, float limit = float.PositiveInfinity)
    {
        IsDriven = speed != 0;
        var step = Clock.FixedStep;
        var isHeld = GameManager._gameManager!.GetIspress();
        var isLate = false;
        foreach (var node in ballList)
        {
            if (node is not WheelController wheel || wheel.GetAbove<Body3D>() is not { Kind: BodyKind.Dynamic } body) continue;
            var place = wheel.Transform.Position;
            if (!wheel.isDeath)
            {
                // The wheels push below, the rider is pushed above: somewhat higher, chariots lean without falling over.
                body.AddForceAt(new(0, 0, speed * Strength * step), Vector3.Lerp(place, body.Center, Steadiness));
                // One wheel beyond the limit is enough: it and the wheels after it in the list get
                // LateSpeed for this step. Only the way forward in Z gets slower; backwards,
                // fastest still holds. At 5 with a fastest of 6, the body drops to 3.
                isLate |= place.Z > limit;
                var most = isLate ? LateSpeed : fastest;
                var velocity = body.Velocity;
                if (velocity.Z > most || velocity.Z < -fastest) body.Velocity = velocity with { Z = Math.Clamp(velocity.Z, -fastest, most) };
                // A wheel that rises faster than 0.1 is pressed down by a fifth of the excess,
                // scaled by the mass. At 0.6 and mass 10 that is an impulse of 1. A falling wheel
                // is left alone.
                var rise = body.VelocityAt(place).Y - MostRise;
                if (rise > 0) body.AddForceAt(new(0, -rise * body.Mass * 0.2f, 0), place, Push.Impulse);
                // The first child turns with the wished speed and not with the distance covered,
                // so a blocked wheel still spins.
                wheel.Transform[0].Rotate(Vector3.UnitX, speed * Spinning * step, inWorld: true);
            }

            // Brakes while nothing is pressed but leaves Y alone, so that falling goes on. It
            // happens once per such wheel, dead ones too: with a step of 0.02, one wheel leaves
            // 0.9 of the speed and two on the same body leave 0.81.
            if (!isHeld && wheel.isStart) body.Velocity = Vector3.Lerp(body.Velocity, new(0, body.Velocity.Y, 0), MathF.Min(1, 5 * step));
        }
    }

    protected override void OnCreate()
    {
        Rider = GetBelow<RoleController>()!;
        // Looks only at direct children. Beads drawn later are put into ballList by Addtb.
        foreach (var child in Transform)
            if (child.Get<BaseNode>() is { } node) ballList.Add(node);
    }

    /// <summary>Whether it takes part in the gluing.</summary>
    protected virtual bool Holds(BaseNode node) => node is not ArmController { IsFree: false };

    private void FindNear(BaseNode node)
    {
        var place = node.Transform;
        // Takes X for the scale of the whole piece, so pieces should be scaled evenly. A ball with
        // a radius of 0.2 at scale 1 searches within 0.22.
        var size = node.Transform.WorldScale.X * Reach;
        var shape = default(Probe);
        var middle = Vector3.Zero;
        if (node.Get<BoxCollider>() is { } box) shape = Probe.Box(box.Size * size, place.Rotation);
        if (node.Get<SphereCollider>() is { } ball)
        {
            shape = Probe.Ball(ball.Radius * size);
            middle = ball.Offset;
        }

        if (node.Get<CapsuleCollider>() is { } capsule) shape = Probe.Capsule(capsule.Radius * size, capsule.Height * size, place.Rotation);
        // Finds only what lies on the piece's own layer. The piece itself can be among the
        // results, which is why CreateJoint compares next with node.
        World.Physics3D.OverlapAll(shape, place.ToWorld(middle), 1 << node.Object.Layer, triggers: false, into: near);
    }

    private void MakeBody(List<BaseNode> heap, Body3D? from)
    {
        var middle = heap.Aggregate(Vector3.Zero, static (sum, node) => sum + node.Transform.Position) / heap.Count;
        // Read from the old body at the middle of the heap, so a part that breaks off a turning
        // chariot flies on as it was moving there.
        var velocity = from != null ? from.VelocityAt(middle) : default;
        var spin = from != null ? from.Spin : default;
        var body = World.Create<Body3D>("Heap", Transform);
        body.Transform.Position = middle;
        // The body has been placed by now. Moving it after this would drag the pieces along.
        foreach (var node in heap) node.Transform.Parent = body.Transform;
        // Until it falls apart, a heap can move only along Y and Z and tip only around X.
        body.Frozen = isLoose ? Axes.None : Axes.MoveX | Axes.TurnY | Axes.TurnZ;
        body.CanSleep = false;
        body.SpinDrag = 1.5f;
        Weigh(body, heap);
        body.Velocity = velocity;
        body.Spin = spin;
        bodies.Add(body);
    }

    /// <summary>
    /// Sets the sum of the masses and their weighted middle: mass 1 at 0 and mass 3 at 4 give mass
    /// 4 with its centre at 3. The heap needs some mass, or the division has no result.
    /// </summary>
    private static void Weigh(Body3D body, List<BaseNode> heap)
    {
        var mass = 0f;
        var middle = Vector3.Zero;
        foreach (var node in heap)
        {
            mass += node.mass;
            middle += node.Transform.Position * node.mass;
        }

        body.Mass = mass;
        body.CenterOfMass = body.Transform.ToLocal(middle / mass);
    }
}

/// <summary>Ours: what lies ready, and every bead that is drawn.</summary>
public sealed class ItemParentBehaviour : Chariot
{
    private const float Rhythm = 0.02f, Free = 0.25f;

    private static readonly Vector3 Belly = new(0, 0.32f, 0);

    /// <summary>
    /// Lasts for the whole life of the chariot, so action runs once, however many lines follow.
    /// </summary>
    private bool isFirst = true;

    /// <summary>How many parts lay there at first.</summary>
    [field: NotStored] public int FirstNum { get; private set; }

    private static GameManager Fight => GameManager._gameManager!;

    /// <summary>Lays beads along lines.</summary>
    /// <param name="lineVecArr">The points of each line.</param>
    /// <param name="action">For the first line, when its last bead lies.</param>
    public void CreateBall(int lineIndex, List<Vector3[]> lineVecArr, Action action)
    {
        // If there is no line, or the first one has no points, nothing is laid and action is not
        // called.
        if (lineVecArr.Count == 0 || lineVecArr[0].Length == 0) return;
        AudioManager.instance!.PlayAudio(AudioType.buble, true);
        var index = 0;
        foreach (var way in lineVecArr)
        {
            var beads = Spread(way, Fight.ball_Interval);
            // The index runs on across the lines, so they are laid one after the other: after 30
            // beads in the first, the second begins at 0.6 seconds.
            for (var i = 0; i < beads.Count; i++) Addtb(index++, lineIndex, beads[i], i == beads.Count - 1, action);
        }
    }

    /// <summary>From the first point on; none along a line without length.</summary>
    public static List<Vector3> Spread(IReadOnlyList<Vector3> way, float step)
    {
        // Both numbers measure the way from the first point: length up to the current side, next
        // up to the coming bead. Spacing therefore carries on round corners. Along 0, 1 and 1.5
        // with a step of 0.4, beads lie at 0, 0.4, 0.8 and 1.2. The step must be above 0, or the
        // loop does not end.
        var beads = new List<Vector3>();
        var length = 0f;
        var next = 0f;
        for (var i = 1; i < way.Count; i++)
        {
            var side = Vector3.Distance(way[i - 1], way[i]);
            // On a side without length next has already reached the bound, so the loop is skipped
            // and nothing is divided by zero.
            for (; next < length + side; next += step) beads.Add(Vector3.Lerp(way[i - 1], way[i], (next - length) / side));
            length += side;
        }

        return beads;
    }

    public void Addtb(int index, int lineIndex, Vector3 point, bool isEnd, Action action)
    {
        // Counted now and not in the timer, so that isCreatBall covers beads still to come.
        Fight.isCreatBall++;
        LTimer.CreateTimer(this, index * Rhythm, () =>
        {
            // No bead is laid inside the rider. The counting and the end of the line below still
            // happen, even if the last bead is the one left out.
            if (Vector3.Distance(point, Rider.Transform.Position + Belly) > Free)
            {
                var bead = World.Instantiate(Fight.ballPrefab, point, Quaternion.Identity, Transform);
                bead.SetActive(true);
                // The full size is read here, before the next line shrinks the bead, so that it
                // grows back to it.
                bead.Transform.ScaleTo(bead.Transform.LocalScale, 0.15f).Ease(Ease.BackOut);
                bead.Transform.LocalScale *= 0.6f;
                PlayPreset(PresetType.Selection);
                ballList.Add(bead.Get<ItemBehaviour>()!);
            }

            if (Fight.isCreatBall > 0) Fight.isCreatBall--;
            if (!isEnd) return;
            DrawLineManager._drawLineManager!.ClearLine(lineIndex);
            if (!isFirst) return;
            isFirst = false;
            action();
        });
    }

    public void ClearAllOutLine()
    {
        foreach (var node in ballList)
            if (node is BaseItem item) item.HideHighLight();
    }

    protected override void OnStart()
    {
        // Counts all children, also those that are no BaseNode and so are missing from ballList.
        FirstNum = Transform.ChildCount;
        foreach (var node in ballList)
            if (node is BaseItem item) item.SetNodeColor(Color.White);
    }

    /// <summary>What no line has touched falls off.</summary>
    protected override bool Holds(BaseNode node) => base.Holds(node) && node is not BaseItem { isset: false };
}

/// <summary>Theirs.</summary>
public sealed class EnemyController : Chariot
{
    private const float Fastest = 6, Change = 0.5f;

    /// <summary>Above 0 to the left.</summary>
    [NotStored] public float speed;

    public void SetSpeed(float target)
    {
        // Ends the change still under way, or two of them would write to speed at once.
        this.KillTweens();
        this.Animate(() => speed, next => speed = next, target, Change).Ease(Ease.Linear);
    }

    public void Drive()
    {
        // Gives no limit, so LateSpeed does not apply to this side.
        Drive(speed, Fastest);
        GameManager._gameManager!.JudgePos(Rider.Transform.Position.Z);
    }

    protected override void OnStart() => CreateJoint();
}
