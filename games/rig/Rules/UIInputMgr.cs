using Kit;
using Quib;

namespace DiviveZeri.JaroHostageRig;

/// <summary>Takes the piece under the finger, and lets it snap where it fits.</summary>
public sealed class UIInputMgr : QuibTouch<UIInputMgr>
{
    /// <summary>As wide as a finger.</summary>
    private const float Reach = 0.55f;

    /// <summary>Whoever carries something faster, in units a second, does not want it to snap.</summary>
    private const float Slow = 3;

    /// <summary>Who has moved something so far needs no hint any more.</summary>
    private const float Understood = 0.5f;

    /// <summary>Machines come to rest first.</summary>
    private const double Settling = 0.4;

    private static readonly int Pieces = 1 << Layer.Piece | 1 << Layer.Bar | 1 << Layer.Stone;

    private readonly List<Collider> touched = [];
    private readonly HashSet<Ele2_Draggable> visited = [];
    private Vector3 offset, start;
    private double beginTime;

    public Ele2_Draggable? dragging { get; private set; }

    /// <summary>The knob of the dragged piece that looks for a socket.</summary>
    public Ele2_Magnet? curMagnet { get; private set; }

    public Vector3 hitPointDragging { get; private set; }

    public void OnNewLevel() => (beginTime, dragging, curMagnet) = (Clock.Time, null, null);

    /// <summary>A knob has found its socket: the finger is done.</summary>
    public void OnAbsorb(Ele2_Magnet magnet)
    {
        if (dragging != null) Leave();
    }

    protected override void OnStart()
    {
        base.OnStart();
        onPointerDown += Take;
        onPointerUp += Leave;
    }

    protected override void OnFixedUpdate()
    {
        if (dragging == null) return;
        if (Root.Any<ProgressMgr>()!.state != "running")
        {
            Leave();
            return;
        }

        if (ped != null) hitPointDragging = Finger() + offset;
        dragging.MoveTo(hitPointDragging);
        visited.Clear();
        dragging.Mag(visited);
        // Who only passes by is let through.
        curMagnet = dragging.Get<Body>()!.Velocity.Length() < Slow ? Search(dragging) : null;
    }

    /// <summary>All free knobs of the piece, and of what hangs on it, may snap.</summary>
    private Ele2_Magnet? Search(Ele2_Draggable piece)
    {
        Ele2_Magnet? searching = null;
        foreach (var magnet in piece.Object.GetAllBelow<Ele2_Magnet>())
        {
            if (magnet.isMagnetStatic || magnet.isAbsorbing) continue;
            magnet.CheckTrigger();
            if (magnet.isAbsorbing) return null;
            searching = magnet;
        }

        return searching;
    }

    private void Take()
    {
        if (Root.Any<ProgressMgr>()!.state != "running" || Clock.Time - beginTime < Settling) return;
        var finger = Finger();
        World.Physics2D.OverlapAll(Probe.Ball(Reach), finger, Pieces, true, touched);
        var (best, least) = (default(Ele2_Draggable), float.MaxValue);
        foreach (var collider in touched)
        {
            if (collider.GetAbove<Ele2_Draggable>() is not { isDraggable: true } piece) continue;
            var distance = Vector3.Distance(collider.ClosestPoint(finger), finger) + 0.1f * Vector3.Distance(piece.Grip, finger);
            if (distance < least) (best, least) = (piece, distance);
        }

        if (best == null) return;
        dragging = best;
        (offset, hitPointDragging, start) = ((best.Grip - finger) with { Z = 0 }, best.Grip, best.Grip);
        best.SetAsDragging();
        Invite(best);
    }

    /// <summary>The finger has gone, or the knob has found its socket.</summary>
    private void Leave()
    {
        var piece = dragging;
        (dragging, curMagnet) = (null, null);
        if (piece == null) return;
        Search(piece);
        if (Vector3.Distance(piece.Grip, start) > Understood) GameSigns.HideHint(World);
        piece.SetAsNotDragging();
        Invite(null);
    }

    /// <summary>Lets all sockets glow that would take the piece.</summary>
    private void Invite(Ele2_Draggable? piece)
    {
        var knobs = piece == null ? [] : piece.Object.GetAllBelow<Ele2_Magnet>();
        foreach (var socket in Root.Any<QuibLevelMgr>()!.curLevel!.Object.GetAllBelow<Ele2_Magnet>())
            if (socket.glow != null) socket.glow.SetActive(Array.Exists(knobs, knob => knob.magnetType == socket.magnetType && !knob.isMagnetStatic && !socket.isAbsorbing));
    }

    private Vector3 Finger() => Root.mainCam!.ScreenToWorld(new(ped!.Position, -Root.mainCam.Transform.Position.Z)) with { Z = 0 };
}
