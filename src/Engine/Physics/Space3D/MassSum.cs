using Jitter2.LinearMath;

namespace Engine;

/// <summary>Adds up where the mass of several shapes lies and how hard they are to turn together.</summary>
internal struct MassSum
{
    private float total;
    private Vector3 moment;
    private JSymmetricMatrix inertia;

    public readonly bool IsEmpty => total <= 0;

    public readonly Vector3 Center => IsEmpty ? default : moment / total;

    /// <param name="turning">The inertia for a mass of 1 about the shape's own middle and axes.</param>
    public void Add(float volume, in Fit fit, Vector3 turning)
    {
        volume = MathF.Max(volume, 1e-9f);
        total += volume;
        moment += fit.Center * volume;
        var own = JSymmetricMatrix.Transform(JSymmetricMatrix.CreateScale(turning), JMatrix.CreateFromQuaternion(fit.Turn));
        inertia += (own + Distant(fit.Center)) * volume;
    }

    /// <summary>The inertia about a centre for a given mass.</summary>
    /// <param name="floor">For each kilogram, in metres.</param>
    public readonly JSymmetricMatrix Around(Vector3 center, float mass, float lengthFactor, float floor)
    {
        var square = lengthFactor * lengthFactor;
        if (IsEmpty) return JSymmetricMatrix.Identity * (mass * 0.1f * square);
        var middle = Center;
        var own = inertia * (1 / total) - Distant(middle) + Distant(middle - center);
        // What is thin as a needle must still be possible to turn.
        var least = MathF.Max(own.Trace() * 0.001f, 1e-7f);
        if (own.Trace() * square < 3 * floor) least = floor / square;
        return (own + JSymmetricMatrix.Identity * least) * (mass * square);
    }

    private static JSymmetricMatrix Distant(Vector3 way) =>
        JSymmetricMatrix.Identity * way.LengthSquared() - JSymmetricMatrix.Outer(way);
}
