/*
 * Hangs a load from a fixed point by a spring joint and draws the rope between them. OnStart sets
 * the spring once; later frames only redraw the curve, so a change of ropeLength or loadMass needs
 * another call of UpdateSpring.
 */
namespace DiviveZeri.ZoraZav.PullRope;

/// <summary>A rope from which something hangs. It is drawn as a curve, and holds its load like a spring.</summary>
public sealed class PRRope : Component
{
    private const float WeightPerUnit = 0.001256637f * 7750;
    private const float Gravity = 9.81f;

    /// <summary>How far the load may stretch it.</summary>
    private const float Give = 0.01f;

    public Transform? RopeIsFixedObj;
    public Transform? HangingFromTheRope;
    public Body? LoadBody;
    public float ropeLength = 1;
    public float loadMass = 5;

    private readonly List<Vector3> allRopeSections = [];

    public void UpdateSpring()
    {
        var mass = loadMass + ropeLength * WeightPerUnit;
        if (LoadBody != null) LoadBody.Mass = mass;
        if (RopeIsFixedObj!.Get<SpringJoint>() is not { } spring) return;
        // A spring stretches by weight over strength, so this strength lets the full mass sink by
        // Give: with the default length and load, 14.74 * 9.81 / 0.01 is about 14,460.
        spring.Strength = mass * Gravity / Give;
        spring.Damping = spring.Strength * 0.8f;
        spring.Longest = ropeLength;
    }

    public void DisplayRope()
    {
        var top = RopeIsFixedObj!;
        var end = HangingFromTheRope!;
        var length = Vector3.Distance(top.Position, end.Position);
        BezierUtils.GetBezierCurve(top.Position, top.Position - top.Up * (0.1f * length), end.Position + end.Up * (0.5f * length), end.Position,
            allRopeSections);
        Get<LineRenderer>()!.Points = allRopeSections;
    }

    protected override void OnStart()
    {
        UpdateSpring();
        // After UpdateSpring, so the hanging body keeps loadMass alone, even where it is LoadBody
        // too.
        if (HangingFromTheRope!.Get<Body>() is { } load) load.Mass = loadMass;
    }

    protected override void OnLateUpdate() => DisplayRope();
}
