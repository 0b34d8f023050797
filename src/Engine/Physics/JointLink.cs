namespace Engine;

/// <summary>A joint as the solver of its space knows it.</summary>
internal abstract class JointLink(Joint joint, PhysicsSpace space, Rigid own, Rigid? other)
{
    public readonly PhysicsSpace Space = space;
    public readonly Rigid Own = own;
    public readonly Rigid? Other = other;
    public readonly bool LetsThemTouch = joint.LetsThemTouch;

    /// <summary>Degrees or units that it has gone along its axis.</summary>
    public virtual float Way => 0;

    /// <summary>Takes over what may change without tying the bodies anew.</summary>
    public abstract void Prepare(float step);

    /// <summary>What it held during the last step.</summary>
    public abstract (Vector3 Force, Vector3 Torque) Load(float step);

    public abstract void Dispose();

    /// <summary>Where the joint sits in the world on either side.</summary>
    protected static (Vector3 Own, Vector3 Other) Anchors(Joint joint)
    {
        var own = joint.Transform.ToWorld(joint.Anchor);
        if (joint.Other is not { } other) return (own, joint.OtherAnchor ?? own);
        var keepsApart = joint is SpringJoint or DistanceJoint;
        return (own, joint.OtherAnchor is { } given ? other.Transform.ToWorld(given) : keepsApart ? other.Transform.Position : own);
    }
}
