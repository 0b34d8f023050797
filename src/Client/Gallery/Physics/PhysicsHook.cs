namespace Client.Gallery;

/// <summary>Toys that are let go near it hang on a rope, until someone pulls too hard.</summary>
internal sealed class PhysicsHook : Component
{
    private const float Reach = 2.2f, Shortest = 1;
    private LineRenderer rope = null!;
    private DistanceJoint? joint;

    /// <summary>It is free and the toy is near.</summary>
    public bool Reaches(Body toy) => joint == null && Vector3.Distance(toy.Center, Transform.Position) < Reach;

    /// <param name="at">Where on the toy the rope is tied.</param>
    public void Hang(Body toy, Vector3 at)
    {
        joint = toy.Object.Add<DistanceJoint>();
        joint.IsRope = true;
        joint.OtherAnchor = Transform.Position;
        joint.Anchor = toy.Transform.ToLocal(at);
        joint.Length = MathF.Max(Shortest, Vector3.Distance(at, Transform.Position));
        joint.BreakForce = 60 + toy.Mass * 110;
        toy.Object.GetOrAdd<PhysicsKnot>();
        PhysicsNoise.Play(World, "rope stretch", 0.7f);
    }

    protected override void OnCreate()
    {
        rope = World.Create<LineRenderer>("Rope");
        rope.Look = new() { Width = 0.13f, Color = Color.Rgb(0xE2C69A) };
    }

    protected override void OnDestroy() => rope.Object.DestroyNow();

    protected override void OnLateUpdate()
    {
        rope.Points.Clear();
        if (joint == null) return;
        var top = Transform.Position;
        var end = joint.Transform.ToWorld(joint.Anchor);
        var slack = MathF.Max(0, joint.Length!.Value - Vector3.Distance(top, end));
        for (var i = 0; i <= 8; i++)
        {
            var share = i / 8f;
            rope.Points.Add(Vector3.Lerp(top, end, share) - new Vector3(0, slack * 2 * share * (1 - share), 0));
        }
    }
}

/// <summary>Tells when a rope tears.</summary>
internal sealed class PhysicsKnot : Component, IJointHooks
{
    public void OnJointBreak(Joint joint) => PhysicsNoise.Play(World, "rope snap");
}
