using Kit;
using Quib;

namespace DiviveZeri.JaroHostageRig;

/// <summary>Only equal ones hold each other.</summary>
public enum EMagnet
{
    None,

    /// <summary>Rings that carry a load.</summary>
    Ball,

    /// <summary>Axles.</summary>
    Pin,

    /// <summary>Clamps for bars.</summary>
    Claw,
}

/// <summary>Sits at the origin of its object. A loose one snaps to a fixed one, and is torn off by too much force.</summary>
public sealed class Ele2_Magnet : QuibMono, IJointHooks
{
    /// <summary>So long it does not go back to the one that it has just left.</summary>
    private const double Refusal = 1.1;

    public EMagnet magnetType;
    public bool isMagnetStatic;

    /// <summary>Holds it from the beginning.</summary>
    public Ele2_Magnet? initMag;

    public float overlapRadius1 = 0.6f;
    public float breakForce3 = 160;

    /// <summary>It stands still where it snapped, instead of hanging on a hinge.</summary>
    public bool follow;

    /// <summary>Both are told: who came, and to whom.</summary>
    public Action<Ele2_Magnet, Ele2_Magnet>? onAbsorbTo, onSplit;

    private Ele2_Magnet? left;
    private double timer;

    public Ele2_Magnet? otherMagAbsorbed { get; private set; }

    public HingeJoint? tempFixedJoint { get; private set; }

    public bool isAbsorbing => otherMagAbsorbed != null;

    /// <summary>What the hinge has to hold.</summary>
    public float Load => tempFixedJoint != null ? tempFixedJoint.Force.Length() : 0;

    /// <summary>Snaps to the nearest one in reach that takes it.</summary>
    public void CheckTrigger()
    {
        if (isAbsorbing) return;
        Ele2_Magnet? best = null;
        foreach (var other in Root.Any<QuibLevelMgr>()!.curLevel!.Object.GetAllBelow<Ele2_Magnet>())
            if (Takes(other) && Distance(other) < overlapRadius1 && (best == null || Distance(other) < Distance(best))) best = other;
        if (best != null) AbsorbTo(best);
    }

    /// <summary>False if they do not hold each other.</summary>
    public bool AbsorbTo(Ele2_Magnet partner)
    {
        if (isMagnetStatic && !partner.isMagnetStatic) return partner.AbsorbTo(this);
        if (!Takes(partner)) return false;
        (otherMagAbsorbed, partner.otherMagAbsorbed) = (partner, this);
        var body = Get<Body2D>()!;
        Transform.Position = partner.Transform.Position with { Z = Transform.Position.Z };
        (body.Velocity, body.Spin) = (default, default);
        if (follow)
        {
            Transform.Rotation = partner.Transform.Rotation;
            body.Kind = BodyKind.Kinematic;
        }
        else
        {
            tempFixedJoint = Object.Add<HingeJoint>();
            (tempFixedJoint.Other, tempFixedJoint.BreakForce) = (partner.GetAbove<Body2D>(), breakForce3);
        }

        onAbsorbTo?.Invoke(this, partner);
        partner.onAbsorbTo?.Invoke(this, partner);
        return true;
    }

    public void Split()
    {
        var partner = otherMagAbsorbed;
        if (partner == null) return;
        if (isMagnetStatic)
        {
            partner.Split();
            return;
        }

        (left, timer) = (partner, Clock.Time);
        (otherMagAbsorbed, partner.otherMagAbsorbed) = (null, null);
        if (tempFixedJoint != null) tempFixedJoint.Destroy();
        tempFixedJoint = null;
        Get<Body2D>()!.Kind = BodyKind.Dynamic;
        World.Sounds.Play("magnet click");
        onSplit?.Invoke(this, partner);
        partner.onSplit?.Invoke(this, partner);
    }

    void IJointHooks.OnJointBreak(Joint joint)
    {
        if (joint == tempFixedJoint) Split();
    }

    protected override void OnStart()
    {
        if (initMag != null) AbsorbTo(initMag);
    }

    private bool Takes(Ele2_Magnet other) => other != this && !isMagnetStatic && other.isMagnetStatic && magnetType == other.magnetType && !isAbsorbing && !other.isAbsorbing
        && (other != left || Clock.Time - timer >= Refusal);

    private float Distance(Ele2_Magnet other) => Vector2.Distance(Transform.Position.AsVector2(), other.Transform.Position.AsVector2());
}

/// <summary>A piece that follows the finger.</summary>
public sealed class Ele2_Draggable : QuibMono
{
    private const float Haste = 14;
    private const float Fastest = 16;

    /// <summary>Force of the finger on a hinge, for each unit that it is away.</summary>
    private const float Pull = 190;

    /// <summary>Where one takes hold of it.</summary>
    public Vector3 grip;

    private float preUseG;

    public bool isDragging { get; private set; }

    public Vector3 Grip => Transform.ToWorld(grip);

    private Body2D Body => Get<Body2D>()!;

    public void SetAsDragging()
    {
        if (isDragging) return;
        isDragging = true;
        (preUseG, Body.GravityShare) = (Body.GravityShare, 0);
    }

    public void SetAsNotDragging()
    {
        if (!isDragging) return;
        isDragging = false;
        Body.GravityShare = preUseG;
        Body.Velocity *= 0.2f;
    }

    /// <summary>One step towards a place; a piece that is held tears off once the pull is too strong.</summary>
    public void MoveTo(Vector3 target)
    {
        var way = (target - Transform.Position) with { Z = 0 };
        if (Get<Ele2_Magnet>() is { isAbsorbing: true } magnet)
        {
            if (way.Length() * Pull + magnet.Load < magnet.breakForce3) return;
            magnet.Split();
        }

        var speed = way * Haste;
        Body.Velocity = speed.Length() > Fastest ? Vector3.Normalize(speed) * Fastest : speed;
    }
}

/// <summary>Takes the piece under the finger, and lets it snap where it fits.</summary>
public sealed class UIInputMgr : QuibTouch<UIInputMgr>
{
    private const float Reach = 1.1f;

    private Vector3 offset, target;

    public Ele2_Draggable? dragging { get; private set; }

    protected override void OnStart()
    {
        base.OnStart();
        onPointerDown += Take;
        onPointerUp += Leave;
    }

    protected override void OnFixedUpdate()
    {
        if (dragging == null) return;
        if (ped != null) target = Finger() + offset;
        dragging.MoveTo(target);
        if (dragging.Get<Ele2_Magnet>() is not { isAbsorbing: false } magnet) return;
        magnet.CheckTrigger();
        if (!magnet.isAbsorbing) return;
        World.Sounds.Play("magnet click");
        GameSigns.HideHint(World);
        Leave();
    }

    private void Take()
    {
        if (Root.Any<ProgressMgr>()!.state != "running") return;
        var level = Root.Any<QuibLevelMgr>()!.curLevel!;
        var finger = Finger();
        Ele2_Draggable? best = null;
        foreach (var piece in level.Object.GetAllBelow<Ele2_Draggable>())
            if (Away(piece) < Reach && (best == null || Away(piece) < Away(best))) best = piece;
        if (best == null) return;
        dragging = best;
        (offset, target) = (best.Transform.Position - finger, best.Transform.Position);
        best.SetAsDragging();

        float Away(Ele2_Draggable piece) => Vector2.Distance(piece.Grip.AsVector2(), finger.AsVector2());
    }

    private void Leave()
    {
        if (dragging != null) dragging.SetAsNotDragging();
        dragging = null;
    }

    private Vector3 Finger() => Root.mainCam!.ScreenToWorld(new(ped!.Position, -Root.mainCam.Transform.Position.Z)) with { Z = 0 };
}
