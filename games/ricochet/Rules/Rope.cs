namespace ZoDoziruZoveravi;

/// <summary>Links that hang from each other, and something heavy from the last one. Thin ones break when too much hangs there.</summary>
public sealed class Rope : SegmentRope
{
    public bool BreakableJoints;

    /// <summary>The pull, in newtons, that breaks a thin one.</summary>
    public float BreakForce = 100;

    public Rope() => (useBendLimit, bendLimit) = (true, 45);

    /// <summary>Links fall and swing; without it they only show where it goes.</summary>
    public bool EnablePhysics
    {
        get => WithPhysics;
        set => WithPhysics = value;
    }

    /// <summary>A ray went through that link.</summary>
    public void Cut(SceneObject link)
    {
        Part(link.Transform.Position);
        // The ray flies on through it.
        link.DestroyNow();
    }

    /// <summary>It has parted there.</summary>
    internal void Part(Vector3 place)
    {
        World.Sounds.Play("rope snap");
        World.Effects.Play("sparks", place with { Z = -2 }, 0.6f);
        HangLastSegment = false;
    }

    protected override void OnCreate() => SegmentRopes.UpdateRope(this);

    public override void Join(SceneObject? previous, SceneObject piece)
    {
        base.Join(previous, piece);
        piece.Add<RopeLink>();
        if (previous != null) Weaken(piece.Get<HingeJoint>()!);
    }

    public override void Tie(bool isLast, Body? to, Vector3 place)
    {
        base.Tie(isLast, to, place);
        var joint = SegmentRopes.EndJoint(this, isLast);
        Weaken(joint);
        if (to != null && to.Get<StruckObject>() is var hanging && hanging != null) hanging.ropeHingeArray.Add(joint);
    }

    private void Weaken(Joint joint) => joint.BreakForce = BreakableJoints ? BreakForce : float.PositiveInfinity;
}

/// <summary>Tells its rope when too much hung from it.</summary>
public sealed class RopeLink : Component, IJointHooks
{
    void IJointHooks.OnJointBreak(Joint joint) => GetAbove<Rope>()!.Part(Transform.Position);
}
