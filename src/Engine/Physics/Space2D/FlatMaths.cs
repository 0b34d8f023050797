using Flat = nkast.Aether.Physics2D.Common.Vector2;

namespace Engine;

/// <summary>What the vectors of the 2D library lack.</summary>
internal static class FlatMaths
{
    public static float Dot(Flat a, Flat b) => a.X * b.X + a.Y * b.Y;

    public static Flat Min(Flat a, Flat b) => new(MathF.Min(a.X, b.X), MathF.Min(a.Y, b.Y));

    public static Flat Max(Flat a, Flat b) => new(MathF.Max(a.X, b.X), MathF.Max(a.Y, b.Y));
}
