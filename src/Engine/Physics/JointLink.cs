namespace Engine;

/// <summary>A joint as the solver of its space knows it.</summary>
internal abstract class JointLink
{
    /// <summary>Whoever has kept his size for so long has done growing.</summary>
    private const int SettleSteps = 15;

    public readonly PhysicsSpace Space;
    public readonly Rigid Own;
    public readonly Rigid? Other;
    public readonly bool LetsThemTouch;

    private readonly Joint joint;
    private readonly Vector3 tiedOwnScale, tiedOtherScale;
    private readonly Vector3 tiedPosition;
    private readonly Quaternion tiedRotation;

    /// <summary>Where the joint was tied, on the other body's object.</summary>
    private readonly Vector3 otherPlace;

    private Vector3 ownScale, otherScale;
    private Vector3 ownBalance, otherBalance;

    /// <summary>It sits where it belonged while somebody was still growing, which is nearly right.</summary>
    private bool isUnsettled;

    protected JointLink(Joint joint, PhysicsSpace space, Rigid own, Rigid? other)
    {
        this.joint = joint;
        Space = space;
        Own = own;
        Other = other;
        LetsThemTouch = joint.LetsThemTouch;
        ownScale = tiedOwnScale = own.Scale;
        otherScale = tiedOtherScale = other?.Scale ?? Vector3.One;
        ownBalance = BalanceOf(own);
        otherBalance = BalanceOf(other);
        tiedPosition = own.Position;
        tiedRotation = own.Rotation;
        var place = joint.Transform.ToWorld(joint.Anchor);
        otherPlace = other is null ? place : other.Place.ToLocal(place);
        Anchors = (place, joint.OtherAnchor is null && (other is null || !KeepsApart) ? place : FindOther(place));
    }

    /// <summary>Degrees or units that it has gone along its axis.</summary>
    public virtual float Way => 0;

    /// <summary>Where the joint sits in the world on either side when it is tied.</summary>
    protected (Vector3 Own, Vector3 Other) Anchors { get; }

    /// <summary>How much both sides have grown since they were tied; a size that only one of them has changed is none.</summary>
    protected float Growth
    {
        get
        {
            if (Other is null) return 1;
            var own = ownScale.Length() / tiedOwnScale.Length();
            var other = otherScale.Length() / tiedOtherScale.Length();
            return Math.Clamp(1, MathF.Min(own, other), MathF.Max(own, other));
        }
    }

    private bool KeepsApart => joint is SpringJoint or DistanceJoint;

    /// <summary>
    /// Takes the joint along when its objects have changed their size, and once more when they have done so: what is off would add up in toys that
    /// come again and again. Also when their mass lies elsewhere, because the library counts from there. False when it must be tied anew, because
    /// one of them had no size before.
    /// </summary>
    public bool Follow()
    {
        var isAsBig = IsAsBig(Own.Scale, ownScale) && (Other is null || IsAsBig(Other.Scale, otherScale));
        var settles = isUnsettled && Space.StepNumber - Math.Max(Own.ScaledStep, Other?.ScaledStep ?? 0) >= SettleSteps;
        if (isAsBig && !settles && IsNear(BalanceOf(Own), ownBalance) && IsNear(BalanceOf(Other), otherBalance)) return true;
        if (Own.HasNoSize || Other is { HasNoSize: true }) return true;
        if (Rigid.IsNothing(tiedOwnScale) || Rigid.IsNothing(tiedOtherScale)) return false;
        isUnsettled = !isAsBig;
        ownScale = Own.Scale;
        otherScale = Other?.Scale ?? Vector3.One;
        ownBalance = BalanceOf(Own);
        otherBalance = BalanceOf(Other);
        var place = joint.Transform.ToWorld(joint.Anchor);
        PutAt(place, FindOther(place));
        Own.Wake();
        Other?.Wake();
        return true;
    }

    /// <summary>Takes over what may change without tying the bodies anew.</summary>
    public virtual void Prepare(float step) { }

    /// <summary>What it held during the last step.</summary>
    public abstract (Vector3 Force, Vector3 Torque) Load(float step);

    public abstract void Dispose();

    /// <param name="place">Where it sits on its own side.</param>
    private Vector3 FindOther(Vector3 place)
    {
        if (joint.Other is { } other) return other.Transform.ToWorld(joint.OtherAnchor ?? (KeepsApart ? default : otherPlace));
        if (joint.OtherAnchor is { } given) return given;
        // As if the body had been of this size when it was pinned there.
        return tiedPosition + Vector3.Transform(Vector3.Transform(place - Own.Position, Quaternion.Inverse(Own.Rotation)), tiedRotation);
    }

    /// <summary>
    /// Whoever breathes or lands softly is squashed all the time, but not smaller: that must not shake his limbs. Nobody sees a change by a
    /// twentieth either, which is a sixtieth in length.
    /// </summary>
    private static bool IsAsBig(Vector3 scale, Vector3 other)
    {
        if (scale == other) return true;
        var size = SizeOf(other);
        return MathF.Abs(SizeOf(scale) - size) < 0.05f * size;
    }

    /// <summary>The centre of mass on its object, whatever size that has.</summary>
    private static Vector3 BalanceOf(Rigid? rigid) => rigid is null ? default : rigid.Center / Vector3.Max(Vector3.Abs(rigid.Scale), new(1e-4f));

    /// <summary>As with sizes, nobody sees less.</summary>
    private static bool IsNear(Vector3 balance, Vector3 other) => Vector3.Distance(balance, other) <= 0.02f * other.Length() + 1e-4f;

    /// <summary>Flat things may have no depth.</summary>
    private static float SizeOf(Vector3 scale) => MathF.Abs(scale.X * scale.Y * (scale.Z == 0 ? 1 : scale.Z));

    /// <summary>Lets it sit elsewhere in the world, as the bodies stand now.</summary>
    protected abstract void PutAt(Vector3 own, Vector3 other);
}
