using System.Collections;
using KeshPuzzlewick.SampleFrame02.Scripts.Componet;
using KeshPuzzlewick.SampleFrame02.Scripts.Utilities.Utilities;
using KeshPuzzlewick.Scripts.Common;
using Bus = KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager.EventManager;
using Util = KeshPuzzlewick.SampleFrame02.Scripts.Utilities.Utilities.Utilities;

namespace KeshPuzzlewick.Scripts;

/// <summary>A hand that shows again and again what to do: it glides to a place and fades.</summary>
public sealed class HandBehavior : Component
{
    private const float Snap = 0.5f, StepSeconds = 0.1f;

    public Transform? targetPos;
    public bool isLoop, isMoving;
    public float moveSpeed = 2;

    private Vector3 startPos;
    private SpriteRenderer mRenderer = null!;

    /// <summary>One step; tells how far it still is.</summary>
    public float MoveTo()
    {
        var way = targetPos!.Position - Transform.Position;
        var next = way == default ? targetPos.Position : Transform.Position + Vector3.Normalize(way) * Clock.Delta * moveSpeed;
        var left = Vector3.Distance(next, targetPos.Position);
        if (left <= Snap)
        {
            next = targetPos.Position;
            left = 0;
        }

        Transform.Position = next;
        return left;
    }

    public void OnTarget()
    {
        isMoving = false;
        StartRoutine(Shade(), rests: false);
    }

    public void Reset()
    {
        Transform.Position = startPos;
        StartRoutine(IvShade(), rests: false);
    }

    public IEnumerator Shade()
    {
        for (var step = mRenderer.Color.A / 10; mRenderer.Color.A >= 0.01f;)
        {
            mRenderer.Color = mRenderer.Color.Fade(mRenderer.Color.A - step);
            yield return Wait.Seconds(StepSeconds);
        }

        if (isLoop) Reset();
    }

    public IEnumerator IvShade()
    {
        while (mRenderer.Color.A < 1)
        {
            mRenderer.Color = mRenderer.Color.Fade(Math.Min(1, mRenderer.Color.A + 0.1f));
            yield return Wait.Seconds(StepSeconds);
        }

        isMoving = true;
    }

    protected override void OnCreate() => (startPos, mRenderer) = (Transform.Position, Get<SpriteRenderer>()!);

    protected override void OnUpdate()
    {
        if (isMoving && targetPos != null && MoveTo() <= 0.01f) OnTarget();
    }
}

/// <summary>Whoever touches it needs the hand no longer.</summary>
public sealed class StopHandBehavior : Component, IColliderTouch
{
    public SceneObject? hand;

    void IColliderTouch.OnTouchDown() => Stop(hand);

    internal static void Stop(SceneObject? hand)
    {
        if (hand != null) hand.SetActive(false);
    }
}

/// <summary>One of two things that belong together. A finger draws a line from it to another.</summary>
public sealed class ConnectBehavior : Component, IBeginDrag, IDrag, IEndDrag, IColliderTouch
{
    /// <summary>What is known of its connection; the question fills it in.</summary>
    public sealed class ConnectInfo
    {
        public bool aorb;
        public Vector3 position;

        /// <summary>1 and 2 are the two sides.</summary>
        public int type, index, initIndex, targetIndex, initTargetIndex;

        public SceneObject? target, owner, frame;
        public LineRenderer? line;

        public void Clear()
        {
            target = null;
            line = null;
            targetIndex = -1;
            if (frame != null) frame.SetActive(false);
        }
    }

    /// <summary>On side A.</summary>
    public bool aOrb;

    public int index;

    [NotStored] public ConnectInfo info = null!;

    public void OnBeginDrag(PointerEvent pointer)
    {
        if (Draws(pointer)) Bus.Instance.TriggerEvent(EventDefine.STARTCONNECT, info);
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (Draws(pointer)) Bus.Instance.TriggerEvent(EventDefine.ONCONNECT, new Vector3(pointer.Position, 0));
    }

    public void OnEndDrag(PointerEvent pointer)
    {
        if (Draws(pointer)) Bus.Instance.TriggerEvent(EventDefine.ENDCONNECT);
    }

    void IColliderTouch.OnTouchOver() => Bus.Instance.TriggerEvent(EventDefine.OVERCONNECT, info);

    protected override void OnCreate() => info = new()
    {
        aorb = aOrb, type = aOrb ? 1 : 2, index = index, owner = Object, frame = Transform[0].Object, position = Transform.Find("connetPos")!.Position,
    };

    /// <summary>A line ends only where the pointer of colliders is, so no other finger draws one.</summary>
    private bool Draws(PointerEvent pointer) => pointer.Position == World.Input.Position;
}

/// <summary>Can be dragged. Let go near one of its places, it glides there and tells so.</summary>
public sealed class TargetController : Component, IColliderTouch
{
    public sealed class TargetInfo
    {
        /// <summary>The place that it goes to; none after a miss.</summary>
        public Transform? targetPos;

        public int id = -1;
        public Transform? owner;
    }

    private const float Near = 0.1f;

    /// <summary>The nearest one within reach counts.</summary>
    public List<Transform> targetPoses = [];

    /// <summary>What it belongs to when it has arrived.</summary>
    public Transform? target;

    public SceneObject? hand;
    public float moveSpeed = 1;

    /// <summary>It goes to <see cref="target"/>, whichever place it was let go at.</summary>
    public bool firmTarget;

    [NotStored] public TargetInfo Info = new();
    [NotStored] public Action? OnTargetBack;
    [NotStored] public Action<TargetInfo>? TryToTargetBack, NotTargetBack;

    private Vector3 size, lastMousePos;
    private bool isMoveToTarget, onTarget;

    /// <summary>A finger that came down while it could not be taken does not drag it later either.</summary>
    private bool isHeld;

    public void MoveToTarget()
    {
        var place = Info.targetPos!.Position with { Z = Transform.Position.Z };
        var way = place - Transform.Position;
        var step = Clock.Delta * moveSpeed;
        isMoveToTarget = way.Length() > Near + step;
        if (isMoveToTarget)
        {
            Transform.Position += Vector3.Normalize(way) * step;
            return;
        }

        Transform.Position = place;
        onTarget = true;
        if (target != null) Transform.SetParent(target);
        Bus.Instance.TriggerEvent(EventDefine.ONTARGET, Info);
        OnTargetBack?.Invoke();
    }

    /// <summary>Looks for the nearest place round it, no farther than it is large.</summary>
    public bool CheckOn()
    {
        var place = Transform.Position;
        var found = targetPoses.Where(other => other != null && MathF.Abs(other.Position.X - place.X) <= size.X
            && MathF.Abs(other.Position.Y - place.Y) <= size.Y)
            .MinBy(other => Vector3.DistanceSquared(other.Position, place));
        Info.targetPos = found == null ? null : firmTarget ? target : found;
        return found != null;
    }

    protected override void OnCreate()
    {
        size = Get<SpriteRenderer>()!.LocalBounds.Size;
        Info.owner = Transform;
    }

    protected override void OnUpdate()
    {
        if (isMoveToTarget) MoveToTarget();
    }

    void IColliderTouch.OnTouchDown()
    {
        if (isMoveToTarget || !Enabled) return;
        // Caught on its way home it does not pull that way any more.
        if (Get<MoveToTarget>() is { } glide) glide.StopMove();
        Lift();
        isHeld = true;
        lastMousePos = Finger.Place;
        StopHandBehavior.Stop(hand);
    }

    void IColliderTouch.OnTouchDrag()
    {
        if (!isHeld || isMoveToTarget || !Enabled) return;
        Lift();
        var now = Finger.Place;
        Transform.Position += now - lastMousePos;
        lastMousePos = now;
    }

    void IColliderTouch.OnTouchUp()
    {
        var wasHeld = isHeld;
        isHeld = false;
        if (!wasHeld || isMoveToTarget || !Enabled) return;
        if (CheckOn())
        {
            TryToTargetBack.Tell(Info);
            MoveToTarget();
        }
        else NotTargetBack?.Invoke(Info);
    }

    private void Lift()
    {
        if (!onTarget) return;
        onTarget = false;
        Bus.Instance.TriggerEvent(EventDefine.RESTART_TARGET_MOVE, Info);
    }
}

/// <summary>A line from where the finger came down to where it is.</summary>
public sealed class LineControll : Component, IColliderTouch
{
    public const float Length = 5.4f;

    public Transform line = null!;

    private Vector3 start;

    void IColliderTouch.OnTouchDown()
    {
        start = Util.GetWorldMousePos() with { Z = 0 };
        Utilities2D.VectorStretch(start, start, line, Length);
        line.Object.SetActive(true);
    }

    void IColliderTouch.OnTouchDrag() => Utilities2D.VectorStretch(start, Util.GetWorldMousePos() with { Z = 0 }, line, Length);

    void IColliderTouch.OnTouchUp() => line.Object.SetActive(false);
}

/// <summary>Glides to a place at an even pace, or back to where it began. Does so as long as it is switched on.</summary>
public sealed class MoveToTarget : Component
{
    public Transform? Target;
    public float Speed = 1;
    [NotStored] public Action? CallBack;

    private bool isReturn;

    public Vector3 InitPos { get; private set; }

    public void StartMove() => (isReturn, Enabled) = (false, true);

    public void StopMove() => Enabled = false;

    public void Return() => (isReturn, Enabled) = (true, true);

    protected override void OnCreate() => InitPos = Transform.Position;

    protected override void OnUpdate()
    {
        var place = isReturn || Target == null ? InitPos : Target.Position with { Z = Transform.Position.Z };
        var way = place - Transform.Position;
        var step = Speed * Clock.Delta;
        if (way.Length() > step)
        {
            Transform.Position += Vector3.Normalize(way) * step;
            return;
        }

        Transform.Position = place;
        Enabled = false;
        if (isReturn)
        {
            isReturn = false;
            return;
        }

        CallBack.Tell();
        if (Target != null && Target.Find("done") is { } mark) mark.Object.SetActive(true);
    }
}

/// <summary>Goes to and fro until somebody taps: then it falls, or flies to its own target.</summary>
public sealed class MoveBothPoint : Component, IContactHooks, ITriggerHooks
{
    public List<Vector3> Poses = [default, default];
    public float Speed = 1, DownScale = 2.5f, ToLeftSpeed = 1;
    public bool IsListenClick, toLeft;
    [NotStored] public Action? CollisionCallBack;

    private ComponentMgr CM = null!;
    private Body2D? rb2;
    private MoveToTarget glide = null!;
    private bool isGone;

    protected override void OnStart()
    {
        CM = Object.Add<ComponentMgr>();
        rb2 = Get<Body2D>();
        CM.AddData(new MoveableData(1) { Speed = Speed });
        if (rb2 != null) CM.AddComponent(new MoveOnPanthPhyComp(CM, rb2) { Path = [.. Poses] });
        glide = Object.Add<MoveToTarget>();
        glide.Target = Transform.Find("Target");
        glide.Enabled = false;
    }

    protected override void OnUpdate()
    {
        if (World.Input.WentDown && !World.Pointers.IsOverInterface()) Go();
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (rb2 == null || !isGone) return;
        Stop();
        CollisionCallBack?.Invoke();
    }

    /// <summary>It has flown past everything.</summary>
    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (!isGone) return;
        Object.SetActive(false);
        GameMgr.Instance!.PlayErrorX(false, default, 1, true, () =>
        {
            if (!IsDestroyed) LevelMgr.Instance.AsyncOpen(GameDataMgr.Instance.LevelIndex);
        });
    }

    internal void Stop()
    {
        CM.SetActive<MoveOnPanthPhyComp>(false);
        glide.Enabled = false;
        if (rb2 == null) return;
        rb2.Velocity = default;
        rb2.Sleep();
    }

    private void Go()
    {
        if (!IsListenClick || isGone) return;
        isGone = true;
        CM.SetActive<MoveOnPanthPhyComp>(false);
        if (!toLeft)
        {
            if (rb2 != null) rb2.GravityShare = DownScale;
            return;
        }

        glide.Speed = ToLeftSpeed;
        if (glide.Target != null) glide.Target.SetParent(Transform.Parent);
        glide.StartMove();
    }
}
