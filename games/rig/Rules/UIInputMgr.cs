using Quib;

namespace DiviveZeri.JaroHostageRig;

/// <summary>Takes the piece under the finger, and lets it snap where it fits.</summary>
public sealed class UIInputMgr : QuibTouch<UIInputMgr>, IOneFinger
{
    /// <summary>So far beside a piece a finger may be: a balloon is also taken by its knob.</summary>
    private const float Reach = 0.9f;

    /// <summary>Whoever carries something faster, in units a second, does not want it to snap.</summary>
    private const float Slow = 3;

    /// <summary>Who has moved something so far needs no hint any more.</summary>
    private const float Understood = 0.5f;

    /// <summary>Machines come to rest first.</summary>
    private const double Settling = 0.4;

    private static readonly int Pieces = 1 << Layer.Piece | 1 << Layer.Bar | 1 << Layer.Stone;

    /// <summary>How far from a socket its glow begins to grow, and how much.</summary>
    private const float Near = 1.6f, Growth = 0.35f;

    private readonly List<Collider> touched = [];
    private readonly HashSet<Ele2_Draggable> visited = [];
    private readonly List<Ele2_Magnet> knobs = [], sockets = [];
    private Vector3 offset, start;
    private double beginTime;

    public Ele2_Draggable? dragging { get; private set; }

    /// <summary>The knob of the dragged piece that looks for a socket.</summary>
    public Ele2_Magnet? curMagnet { get; private set; }

    public Vector3 hitPointDragging { get; private set; }

    public void OnNewLevel()
    {
        beginTime = Clock.Time;
        dragging = null;
        curMagnet = null;
    }

    /// <summary>A knob has found its socket: the finger is done.</summary>
    public void OnAbsorb(Ele2_Magnet magnet)
    {
        if (dragging != null) Leave();
    }

    /// <summary>Two pieces have parted: only the one at the finger stays with it.</summary>
    public void OnSplit(Ele2_Magnet knob, Ele2_Magnet socket)
    {
        foreach (var body in new[] { knob.rb, socket.rb })
            if (body.Get<Ele2_Draggable>() is { } piece && piece != dragging && !piece.OtherDraggingsUpdate.Contains(dragging!)) piece.SetAsNotDragging();
    }

    protected override void OnStart()
    {
        base.OnStart();
        onPointerDown += Take;
        onPointerUp += LayDown;
    }

    protected override void OnFixedUpdate()
    {
        if (dragging == null) return;
        // A balloon may burst in the hand.
        if (!dragging.Object.IsActive || Root.Any<ProgressMgr>()!.state != "running")
        {
            Leave();
            return;
        }

        // Who is hidden does not hear the finger go.
        if (ped is null)
        {
            LayDown();
            return;
        }

        hitPointDragging = Finger() + offset;
        dragging.MoveTo(hitPointDragging);
        visited.Clear();
        dragging.Mag(visited);
        curMagnet = knobs.Find(static knob => !knob.isAbsorbing);
        // Who only passes by is let through.
        if (dragging.Get<Body>()!.Velocity.Length() < Slow) Snap(default);
    }

    protected override void OnUpdate()
    {
        if (curMagnet == null) return;
        foreach (var socket in sockets)
        {
            var near = 1 - Vector3.Distance(socket.Transform.Position, curMagnet.Transform.Position) / Near;
            socket.glow!.Transform.LocalScale = new(1 + Growth * Math.Clamp(near, 0, 1));
        }
    }

    private void Snap(Vector3 ahead)
    {
        foreach (var knob in knobs)
        {
            knob.CheckTrigger(ahead);
            // The drag ends with the first that holds.
            if (dragging == null) return;
        }
    }

    private void Take()
    {
        if (Root.Any<ProgressMgr>()!.state != "running" || Clock.Time - beginTime < Settling) return;
        var finger = Finger();
        World.Physics2D.OverlapAll(Probe.Ball(Reach), finger, Pieces, true, touched);
        var best = default(Ele2_Draggable);
        var rod = default(Ele_Bar);
        var least = float.MaxValue;
        foreach (var collider in touched)
        {
            var bar = collider.GetAbove<Ele_Bar>();
            var piece = bar == null ? collider.GetAbove<Ele2_Draggable>() : bar.Nearest(finger);
            if (piece == null || !piece.isDraggable) continue;
            var distance = Vector3.Distance(collider.ClosestPoint(finger), finger) + 0.1f * Vector3.Distance(piece.Grip, finger);
            if (distance < least)
            {
                best = piece;
                rod = bar;
                least = distance;
            }
        }

        if (best == null) return;
        if (rod != null) rod.Lift(finger);
        dragging = best;
        offset = (best.Grip - finger) with { Z = 0 };
        hitPointDragging = best.Grip;
        start = best.Grip;
        best.SetAsDragging();
        knobs.AddRange(best.Object.GetAllBelow<Ele2_Magnet>().Where(static magnet => !magnet.isMagnetStatic));
        Invite();
    }

    /// <summary>What the old socket still holds, although the finger is at the next one, goes there.</summary>
    private void LayDown()
    {
        if (dragging != null)
        {
            var way = (hitPointDragging - dragging.Grip) with { Z = 0 };
            foreach (var knob in knobs)
            {
                var finger = knob.Transform.Position + way;
                var reach = MathF.Min(way.Length(), knob.overlapRadius1);
                if (sockets.Exists(socket => Vector3.Distance(socket.Transform.Position, finger) < reach)) knob.Split(knob.otherMagAbsorbed);
            }
        }

        Leave();
    }

    private void Leave()
    {
        var piece = dragging;
        if (piece == null) return;
        // A quick finger is ahead of the piece.
        if (!knobs.Exists(static knob => knob.isAbsorbing)) Snap((hitPointDragging - piece.Grip) with { Z = 0 });
        // Many a balloon is laid on a socket by its middle, not by its knob.
        var finger = hitPointDragging - offset;
        // The drag ends with the first that holds, and its knobs are forgotten.
        for (var i = 0; dragging != null && i < knobs.Count; i++)
            if (!knobs[i].isAbsorbing) knobs[i].CheckTrigger((finger - knobs[i].Transform.Position) with { Z = 0 });
        if (dragging == null) return;
        dragging = null;
        curMagnet = null;
        if (Vector3.Distance(piece.Grip, start) > Understood && !knobs.Exists(static knob => knob.tutTargetMag != null)) GameSigns.HideHint(World);
        piece.SetAsNotDragging();
        foreach (var socket in sockets) socket.glow!.SetActive(false);
        sockets.Clear();
        knobs.Clear();
    }

    /// <summary>Lets all sockets glow that would take the piece.</summary>
    private void Invite()
    {
        foreach (var socket in Root.Any<QuibLevelMgr>()!.curLevel!.Object.GetAllBelow<Ele2_Magnet>())
        {
            if (socket.glow == null || socket.isAbsorbing || !knobs.Exists(knob => knob.magnetType == socket.magnetType && knob.rb != socket.rb)) continue;
            sockets.Add(socket);
            socket.glow.SetActive(true);
        }
    }

    private Vector3 Finger() => Root.mainCam!.ScreenToWorld(new(ped!.Position, -Root.mainCam.Transform.Position.Z)) with { Z = 0 };
}
