/*
 * Moves and switches the obstacles, lifts and food of a level. A LevelThing signs up with the
 * LevelGameController in OnStart, so that must exist by then; from the first touch on, OnUpdate
 * calls Go in each frame. Those that travel use MoveTowards, and its answer tells them when to
 * turn or take the next goal. Fan and TouchDisappearObject stand outside this scheme and react to
 * colliders that enter, stay in or leave their triggers.
 */
namespace VoduduvIdevar;

/// <summary>Something that waits for the first touch.</summary>
public abstract class LevelThing : Component
{
    /// <summary>
    /// Arrival is granted this far from the goal, so things may turn a little early.
    /// </summary>
    private const float Near = 0.05f;

    protected bool isStartGame { get; private set; }

    /// <summary>
    /// An override has to call this, or the thing does not hear of the first touch. If play has
    /// already begun, Begin runs at once.
    /// </summary>
    protected override void OnStart() => LevelGameController.Instance!.OnceBegun(Begin);

    /// <summary>
    /// An override that leaves out the base call keeps isStartGame false, and then Go is not
    /// called.
    /// </summary>
    protected virtual void Begin() => isStartGame = true;

    protected override void OnUpdate()
    {
        if (isStartGame) Go();
    }

    protected virtual void Go() { }

    /// <summary>Returns whether it is there.</summary>
    protected bool MoveTowards(Transform thing, Vector3 goal, float speed)
    {
        // The step is scaled by the time of the frame, so the pace does not hang on the frame
        // rate.
        thing.Position = Maths.Approach(thing.Position, goal, speed * Clock.Delta);
        return Vector3.Distance(thing.Position, goal) <= Near;
    }
}

/// <summary>Its trays go round, each to the place of the next.</summary>
public sealed class CapsuleElevator : LevelThing
{
    private readonly List<Vector3> elevatorPosList = [];
    /// <summary>
    /// How many places ahead of its own start each tray is heading, from 1 to the number of trays.
    /// It shares its index with the two other lists.
    /// </summary>
    private readonly List<int> nextIndexList = [];

    public float moveSpeed = 3;

    public List<Transform> capsuleList { get; } = [];

    public int totalCapsuleCount => capsuleList.Count;

    /// <summary>
    /// With 4 trays, tray 3 heads for place 0, then 1, 2 and, with an offset of 4, its own place 3
    /// again.
    /// </summary>
    public int GetNextIndex(int i) => (i + nextIndexList[i]) % totalCapsuleCount;

    /// <summary>
    /// The order of the children is the order of the round, and their positions at creation are its
    /// places.
    /// </summary>
    protected override void OnCreate()
    {
        foreach (var tray in Transform)
        {
            capsuleList.Add(tray);
            elevatorPosList.Add(tray.Position);
            nextIndexList.Add(1);
        }
    }

    protected override void Go()
    {
        // The offset goes up only on arrival, because && skips the increment otherwise. Past the
        // number of trays it starts again at 1, so the round goes on without end.
        for (var i = 0; i < totalCapsuleCount; i++)
            if (MoveTowards(capsuleList[i], elevatorPosList[GetNextIndex(i)], moveSpeed) && ++nextIndexList[i] > totalCapsuleCount) nextIndexList[i] = 1;
    }
}

/// <summary>A blade that falls, rests and rises. While it rests below one can crawl over it.</summary>
public sealed class Guillotine : LevelThing
{
    private const float Faster = 5;

    private Vector3 nextPos, originPos;
    private float nextSpeed, intervalTimer, duration;
    /// <summary>
    /// isFallTarget is the direction of the present or coming move, isStartTime whether it is
    /// waiting for it. As they start, the first fall comes at the first touch, with no wait.
    /// </summary>
    private bool isFallTarget = true, isStartTime;

    public Transform lowestPoint = null!, knife = null!;
    public Collider knifeCollider = null!;
    public float fallSpeed = 8, liftSpeed = 5, intervalDuration = 1, stayDuration = 0.5f;

    /// <summary>
    /// On while it waits above and falls, off while it rests below and rises.
    /// </summary>
    [NotStored] public bool canCut = true;

    /// <summary>Seconds until it falls; 0 while it is under way.</summary>
    public float Free => isStartTime && isFallTarget ? duration - intervalTimer : 0;

    protected override void OnCreate()
    {
        nextPos = lowestPoint.Position;
        originPos = knife.Position;
        nextSpeed = fallSpeed;
    }

    protected override void Go()
    {
        // The frame that ends a wait does not move the blade yet; the move starts in the next one.
        if (isStartTime)
        {
            intervalTimer += Clock.Delta;
            if (intervalTimer < duration) return;
            isStartTime = false;
            intervalTimer = 0;
            if (isFallTarget) World.Sounds.Play("whoosh 2", 0.5f);
            return;
        }

        // A fall gains speed by 5 a second: from 8 it is at 10.5 after half a second. The gain is
        // dropped when the next turn sets nextSpeed anew.
        if (isFallTarget) nextSpeed += Faster * Clock.Delta;
        if (!MoveTowards(knife, nextPos, nextSpeed)) return;
        if (isFallTarget) World.Sounds.Play("knife hit", 0.5f);
        // Has to flip first, as all that follows reads the new direction. At the bottom, the next
        // goal is the start position at liftSpeed, after a wait of stayDuration; at the top, the
        // lowest point at fallSpeed, after intervalDuration.
        isFallTarget = !isFallTarget;
        (nextPos, nextSpeed, duration) = isFallTarget ? (lowestPoint.Position, fallSpeed, intervalDuration) : (originPos, liftSpeed, stayDuration);
        canCut = isFallTarget;
        isStartTime = true;
        // Solid while it rests and rises, which lets a body lie on it; a trigger while it waits
        // above and falls.
        knifeCollider.IsTrigger = isFallTarget;
    }
}

/// <summary>A wheel that rolls up and down, and cuts.</summary>
public sealed class Hob : LevelThing
{
    private Vector3 nextPos, lowPos, highPos;
    private float cutTimer;
    private bool isFallTarget;

    public Transform knife = null!, lowestPoint = null!, highestPoint = null!;

    /// <summary>What turns, if not all of it.</summary>
    public Transform? wheel;

    public float rollSpeed = 10, cutInterval = 0.5f, rotateSpeed = 300;
    public Vector3 rotateAxis = new(0, 0, 1);

    [NotStored] public bool canCut = true;

    /// <summary>
    /// The ends are read once, so the markers may move later without changing the way. The first
    /// move goes up.
    /// </summary>
    protected override void OnCreate()
    {
        lowPos = lowestPoint.Position;
        highPos = highestPoint.Position;
        nextPos = highestPoint.Position;
    }

    protected override void Go()
    {
        (wheel == null ? knife : wheel).Rotate(rotateAxis, rotateSpeed * Clock.Delta);
        if (MoveTowards(knife, nextPos, rollSpeed))
        {
            isFallTarget = !isFallTarget;
            nextPos = isFallTarget ? lowPos : highPos;
        }

        // Once canCut has been turned off, it comes back after cutInterval, half a second by
        // default. The wheel keeps rolling meanwhile.
        if (canCut) return;
        cutTimer += Clock.Delta;
        if (cutTimer >= cutInterval)
        {
            cutTimer = 0;
            canCut = true;
        }
    }
}

/// <summary>Its wind carries bodies like water: the deeper they are below its level, the more.</summary>
public sealed class Fan : Component, ITriggerHooks
{
    /// <summary>
    /// The share of speed lost at each call of OnTriggerStay: after 50 calls about 78% is left
    /// sideways and 61% up and down.
    /// </summary>
    private const float Calming = 0.005f, CalmingUp = 0.01f;

    public float windForce = 5, g = 9.81f;

    /// <summary>A height in the world.</summary>
    public float windLevel = 3;

    public float maxRate = 2;

    /// <summary>It is stronger near the fan.</summary>
    public bool isOpenRate;

    public Emitter? windParticle;

    void ITriggerHooks.OnTriggerStay(Collider other)
    {
        // Triggers are left out, so the wide feeler of a snake part does not catch the wind a
        // second time.
        if (other.IsTrigger || other.Body is not { IsDestroyed: false } body) return;
        var size = other.Bounds.Size;
        var place = other.Transform.Position;
        // How much of the body's height is below the level. With the level at 3 and a body 1.8
        // high, a centre at 3 gives 0.9, and one at 1 gives the full 1.8.
        var depth = Math.Clamp(MathF.Abs(windLevel - (place.Y - size.Y / 2)), 0, size.Y);
        // The absolute value above would give depth to a body wholly over the level, too.
        if (place.Y - size.Y / 2 > windLevel) depth = 0;
        // Falls off evenly with the height from the fan, but not below 0.5. With a maxRate of 2
        // and a box 10 high it is 1.5 at 2.5 away, and 0.5 from 7.5 on. isOpenRate needs a
        // BoxCollider here.
        var rate = isOpenRate ? MathF.Max(maxRate * (1 - MathF.Abs(place.Y - Transform.Position.Y) / Get<BoxCollider>()!.Bounds.Size.Y), 0.5f) : 1;
        var force = new Vector3(0, rate * depth * size.X * size.Z * windForce * g, 0);
        // Snake parts are kinematic and move by their nodes, so the wind goes to the node and the
        // body is left alone.
        if (other.Get<SnakePart>() is { IsDestroyed: false } part)
        {
            part.Node.Velocity *= new Vector3(1 - Calming, 1 - CalmingUp, 1 - Calming);
            part.Node.Force += force;
            return;
        }

        body.Velocity *= new Vector3(1 - Calming, 1 - CalmingUp, 1 - Calming);
        body.AddForce(force);
    }

    /// <summary>
    /// The touch starts the particles; the wind itself does not wait for it.
    /// </summary>
    protected override void OnStart() => LevelGameController.Instance!.OnceBegun(() =>
    {
        if (windParticle != null) windParticle.Play();
    });
}

/// <summary>Floats up and down until it is eaten.</summary>
public sealed class Food : LevelThing
{
    private Vector3 originPos, targetPos;
    private bool nextFloat = true;

    public float floatDistance = 0.5f, floatSpeed = 0.3f;
    /// <summary>
    /// Added to the snake's FlyScore when it is eaten.
    /// </summary>
    public int flyScore = 1;
    public bool isFloat = true;

    protected override void OnStart()
    {
        base.OnStart();
        originPos = Transform.Position;
        targetPos = Transform.Position + new Vector3(0, floatDistance, 0);
    }

    protected override void Go()
    {
        // As it turns 0.05 early, a floatDistance of 0.5 makes it swing between about 0.05 and
        // 0.45 above its start.
        if (isFloat && MoveTowards(Transform, nextFloat ? targetPos : originPos, floatSpeed)) nextFloat = !nextFloat;
    }
}

/// <summary>Breaks some time after the snake has touched it, and comes back.</summary>
public sealed class TouchDisappearObject : Component, ITriggerHooks
{
    private const float Trembling = 0.7f;

    private readonly HashSet<Collider> touching = [];
    private Collider ground = null!;
    /// <summary>
    /// Serves both the breaking and the coming back. The two flags are not on together, and Break
    /// and Return each set it to zero.
    /// </summary>
    private float disappearTimer;
    private bool isStartDisappear, isStartReshow;
    private Vector3 size;

    public float disappearTime = 2, reshowInterval = 2;

    /// <summary>What is seen of it.</summary>
    public Transform figure = null!;

    public bool isDisappear { get; private set; }

    public int touchCount => touching.Count;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag != Tags.own) return;
        // Noted even while it is breaking or gone, as Break needs to know whether the snake is on
        // it.
        touching.Add(other);
        if (isDisappear || isStartDisappear || isStartReshow) return;
        isStartDisappear = true;
        World.Sounds.Play("crunch", 0.4f);
        World.Effects.Play("chips", Transform.Position + new Vector3(1.5f, 0, 0));
    }

    /// <summary>
    /// Leaving does not stop a break that has begun.
    /// </summary>
    void ITriggerHooks.OnTriggerExit(Collider other) => touching.Remove(other);

    protected override void OnCreate() => (ground, size) = (Get<Collider>()!, figure.LocalScale);

    protected override void OnUpdate()
    {
        if (!isStartDisappear && !isStartReshow) return;
        disappearTimer += Clock.Delta;
        if (isStartDisappear)
        {
            // It trembles for the last 0.7 seconds: from 1.3 on with a disappearTime of 2.
            if (disappearTimer > disappearTime - Trembling) figure.LocalEuler = figure.LocalEuler with { Z = 2.5f * MathF.Sin(disappearTimer * 60) };
            if (disappearTimer >= disappearTime) Break();
        }
        else if (disappearTimer >= reshowInterval) Return();
    }

    private void Break()
    {
        disappearTimer = 0;
        isStartDisappear = false;
        isStartReshow = true;
        isDisappear = true;
        ground.Enabled = false;
        figure.Object.SetActive(false);
        World.Sounds.Play("wood break", 0.5f);
        World.Effects.Play("pieces", Transform.Position + new Vector3(1.5f, 0, 0), 1.5f);
        // The ground vanishes under the snake, so its count of contacts is started afresh. This
        // has to be asked before the set is cleared.
        if (touchCount > 0) LevelGameController.Instance!.snake.ResetContactGroundCount();
        touching.Clear();
    }

    private void Return()
    {
        disappearTimer = 0;
        isStartReshow = false;
        isDisappear = false;
        ground.Enabled = true;
        figure.Object.SetActive(true);
        // The trembling stopped at some tilt, so it is set straight before it pops up to the size
        // kept in OnCreate.
        figure.LocalEuler = figure.LocalEuler with { Z = 0 };
        figure.LocalScale = size * 0.3f;
        figure.ScaleTo(size, 0.3f).Ease(Ease.BackOut);
        World.Sounds.Play("pop 2", 0.5f);
    }
}

/// <summary>Falls as soon as play starts.</summary>
public sealed class TriggerDynamicRigid : LevelThing
{
    /// <summary>
    /// Leaves out the base call, as there is nothing to do in later frames.
    /// </summary>
    protected override void Begin() => Get<Body>()!.Kind = BodyKind.Dynamic;
}

/// <summary>Turns for ever.</summary>
public sealed class AutoRotate : LevelThing
{
    public float rotateSpeed = 100;
    public Vector3 rotateAxis = new(0, 0, 1);

    protected override void Go() => Transform.Rotate(rotateAxis, rotateSpeed * Clock.Delta);
}
