using System.Collections;
using Quib;

namespace DiviveZeri.JaroHostageRig;

/// <summary>Only equal ones hold each other.</summary>
public enum EMagnet
{
    None,

    /// <summary>Rings that carry a load.</summary>
    Ball,

    /// <summary>Axles and crank pins.</summary>
    Pin,

    /// <summary>Clamps for bars.</summary>
    Claw,
}

/// <summary>
/// Sits where two things snap together. A knob, which belongs to a piece, goes to a fixed socket of its kind; sockets may be part of something that
/// moves. It is torn off by too much force.
/// </summary>
public sealed class Ele2_Magnet : QuibMono
{
    /// <summary>So long it does not go back to the one that it has just left.</summary>
    private const double Refusal = 1.1;
    private const float PullForce = 300, PullSeconds = 0.3f, Near = 0.04f;

    /// <summary>Share of a hinge's load that it feels at once.</summary>
    private const float Fatigue = 0.05f;

    /// <summary>One hears a hinge that has so much of its limit to hold.</summary>
    public const float Heard = 0.6f;

    /// <summary>How fast things part that nobody drags.</summary>
    private const float Recoil = 2;

    public EMagnet magnetType;

    /// <summary>It is a socket.</summary>
    public bool isMagnetStatic;

    /// <summary>Holds it from the beginning.</summary>
    public Ele2_Magnet? initMag;

    public float overlapRadius1 = 0.65f;

    /// <summary>What a hinge can hold for a while, for each kilogram of the piece; 0 never breaks.</summary>
    public float breakForce3 = 500;

    /// <summary>Its piece stands still where it snapped, instead of hanging on a hinge.</summary>
    public bool follow;

    /// <summary>What comes to it is turned as it is.</summary>
    public bool effectRota;

    /// <summary>Shows that a knob fits here.</summary>
    public SceneObject? glow;

    /// <summary>The one that the level's hint speaks of.</summary>
    public Ele2_Magnet? tutTargetMag;

    public EventList onTutTargetMag = new();

    /// <summary>Both are told: who came, and to whom.</summary>
    public Action<Ele2_Magnet, Ele2_Magnet>? onAbsorbTo, onSplit;

    private static readonly int Sockets = 1 << Layer.Socket;

    private readonly List<Collider> around = [];
    private Ele2_Magnet? left;
    private double timer = double.NegativeInfinity;
    private float strain;
    private Routine? moving;

    public Ele2_Magnet? otherMagAbsorbed { get; private set; }

    public HingeJoint? tempFixedJoint { get; private set; }

    public Ele2_JointConnect? temoJointConnect { get; private set; }

    public Body rb => Object.GetAbove<Body>(true)!;

    public bool isAbsorbing => otherMagAbsorbed != null;

    /// <summary>How near its hinge is to giving way: 1 is the end.</summary>
    public float Strain => tempFixedJoint == null || breakForce3 <= 0 ? 0 : strain / breakForce3;

    /// <summary>It has arrived at the one that holds it.</summary>
    public bool IsAttached { get; private set; }

    /// <summary>Snaps to the nearest one in reach that takes it.</summary>
    /// <param name="ahead">The way that it still has before it.</param>
    public void CheckTrigger(Vector3 ahead = default)
    {
        if (isAbsorbing || isMagnetStatic) return;
        World.Physics2D.OverlapAll(Probe.Ball(overlapRadius1), Transform.Position + ahead, Sockets, into: around);
        var best = default(Collider);
        var least = float.MaxValue;
        foreach (var collider in around)
        {
            var distance = Vector3.Distance(collider.Transform.Position, Transform.Position + ahead);
            if (distance < least && collider.Get<Ele2_Magnet>() is { } other && Takes(other))
            {
                best = collider;
                least = distance;
            }
        }

        if (best != null) CheckTriggerEnter(best);
    }

    public void CheckTriggerEnter(Collider collider)
    {
        if (!isAbsorbing && collider.Get<Ele2_Magnet>() is { } other) AbsorbTo(other);
    }

    /// <summary>False if they do not hold each other.</summary>
    public bool AbsorbTo(Ele2_Magnet partner)
    {
        if (isMagnetStatic && !partner.isMagnetStatic) return partner.AbsorbTo(this);
        if (!Takes(partner)) return false;
        otherMagAbsorbed = partner;
        partner.otherMagAbsorbed = this;
        if (Way.Length() < Near)
        {
            Attach();
            return true;
        }

        if (Root.Any<UIInputMgr>() is { } input) input.OnAbsorb(this);
        Click();
        RbMoveTo(rb, partner.Transform, PullForce, PullSeconds, Attach);
        return true;
    }

    public void Split(Ele2_Magnet? partner)
    {
        if (partner == null || partner != otherMagAbsorbed) return;
        if (isMagnetStatic)
        {
            partner.Split(this);
            return;
        }

        moving?.Stop();
        left = partner;
        timer = Clock.Time;
        otherMagAbsorbed = null;
        partner.otherMagAbsorbed = null;
        if (temoJointConnect != null) temoJointConnect.DestroyNow();
        else if (IsAttached) ConnectInfo.RemoveJoint(partner.rb, rb);
        if (tempFixedJoint != null) tempFixedJoint.DestroyNow();
        tempFixedJoint = null;
        temoJointConnect = null;
        IsAttached = false;
        if (Root.Any<UIInputMgr>() is { } input) input.OnSplit(this, partner);
        rb.Kind = BodyKind.Dynamic;
        if (rb.Get<Ele2_Draggable>() is not { isDragging: true }) rb.AddForce(-Vector3.UnitY * Recoil, Push.Velocity);
        Click();
        onSplit.Tell(listener => listener(this, partner));
        partner.onSplit.Tell(listener => listener(this, partner));
    }

    /// <summary>Pulls a piece until this magnet is at a place, or time is over.</summary>
    public void RbMoveTo(Body body, Transform target, float force, float duration, Action onDone)
    {
        moving?.Stop();
        moving = StartRoutine(Move(body, target, force, duration, onDone));
    }

    /// <summary>Whether they fit, both are there and free, and they have not just parted.</summary>
    public bool Takes(Ele2_Magnet other) => !isMagnetStatic && other.isMagnetStatic && magnetType == other.magnetType && !isAbsorbing && !other.isAbsorbing
        && Object.IsActive && other.Object.IsActive && other.rb != rb && (other != left || Clock.Time - timer >= Refusal);

    protected override void OnStart()
    {
        if (glow != null) glow.SetActive(false);
        if (initMag != null) AbsorbTo(initMag);
    }

    protected override void OnFixedUpdate()
    {
        if (!IsAttached) return;
        // What stands on something that moves goes along.
        if (follow && Way.Length() > 0.001f) rb.MoveTo(rb.Transform.Position + Way);
        if (tempFixedJoint == null || breakForce3 <= 0) return;
        // A mere knock breaks nothing.
        var before = Strain;
        strain = float.Lerp(strain, tempFixedJoint.Force.Length() / rb.Mass, Fatigue);
        if (before < Heard && Strain >= Heard && Root.Any<QuibSfxMgr>() is { } sounds) sounds.PlaySfxForAWhile("creak", 1);
        if (Strain > 1) Split(otherMagAbsorbed);
    }

    private Vector3 Way => (otherMagAbsorbed!.Transform.Position - Transform.Position) with { Z = 0 };

    private IEnumerator Move(Body body, Transform target, float force, float duration, Action onDone)
    {
        for (var time = 0f; time < duration; time += Clock.FixedStep)
        {
            var way = (target.Position - Transform.Position) with { Z = 0 };
            if (way.Length() < Near) break;
            if (body.Get<Ele2_Draggable>() is { } piece) piece.MoveTo2(body.Transform.Position + way, force);
            yield return Wait.FixedStep;
        }

        onDone();
    }

    private void Attach()
    {
        var partner = otherMagAbsorbed!;
        if (partner.effectRota) rb.Transform.Rotation = partner.Transform.Rotation;
        if (rb.Get<Ele2_Draggable>() is { } piece) piece.Shift(Way);
        else rb.Transform.Position += Way;
        rb.Velocity = default;
        rb.Spin = default;
        IsAttached = true;
        strain = 0;
        if (follow)
        {
            rb.Kind = BodyKind.Kinematic;
            ConnectInfo.AddJoint(partner.rb, rb);
        }
        else
        {
            tempFixedJoint = Object.Add<HingeJoint>();
            tempFixedJoint.Other = partner.rb;
            temoJointConnect = Object.Add<Ele2_JointConnect>();
            temoJointConnect.joint = tempFixedJoint;
            temoJointConnect.UpdateConnectedRb();
        }

        onAbsorbTo.Tell(listener => listener(this, partner));
        partner.onAbsorbTo.Tell(listener => listener(this, partner));
        if (tutTargetMag == partner) onTutTargetMag.Raise();
    }

    private void Click()
    {
        if (Root.Any<QuibSfxMgr>() is { } sounds) sounds.PlaySfxForAWhile("ball_connected", 2);
        if (Root.Any<VibrationMgr>() is { } device) device.PlayPreset(HapticType.LightImpact);
    }
}
