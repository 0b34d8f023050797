namespace Engine;

/// <summary>How the values of two surfaces that touch become one; of two different ways the later in this list counts.</summary>
public enum Mixing
{
    Average,
    Least,
    Product,
    Most,
}

/// <summary>How slippery and bouncy colliders are.</summary>
public sealed class Surface : Asset
{
    internal static readonly Surface Usual = new();

    /// <summary>0 slides for ever, 1 hardly slides.</summary>
    public float Friction = 0.6f;

    /// <summary>The share of its speed with which something returns.</summary>
    public float Bounce;

    public Mixing FrictionMixing;
    public Mixing BounceMixing;

    /// <summary>For the loader.</summary>
    public Surface() { }

    public Surface(float friction, float bounce = 0) => (Friction, Bounce) = (friction, bounce);

    internal static (float Friction, float Bounce) Mix(Surface? one, Surface? other)
    {
        var a = one == null ? Usual : one;
        var b = other == null ? Usual : other;
        return (Mix(a.Friction, b.Friction, a.FrictionMixing, b.FrictionMixing), Mix(a.Bounce, b.Bounce, a.BounceMixing, b.BounceMixing));
    }

    private static float Mix(float a, float b, Mixing one, Mixing other) => (one > other ? one : other) switch
    {
        Mixing.Least => MathF.Min(a, b),
        Mixing.Product => a * b,
        Mixing.Most => MathF.Max(a, b),
        _ => (a + b) / 2,
    };
}
