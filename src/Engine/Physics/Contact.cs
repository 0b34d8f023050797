using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Hears when a solid collider of its object, or of the body on its object, meets another one, rests on it and leaves it.
/// Write the methods you need, and name the interface on the class that has them. Both sides hear of it, disabled components too.
/// A handler may destroy, move, switch and add whatever it wants. Leaving is also told when the other side was switched off, not when it
/// was destroyed.
/// </summary>
public interface IContactHooks
{
    void OnContactEnter(Contact contact) { }

    /// <summary>After each step until they part.</summary>
    void OnContactStay(Contact contact) { }

    void OnContactExit(Contact contact) { }
}

/// <summary>The same for pairs of which at least one is a trigger; neither needs a body.</summary>
public interface ITriggerHooks
{
    void OnTriggerEnter(Collider other) { }

    /// <summary>After each step until they part.</summary>
    void OnTriggerStay(Collider other) { }

    void OnTriggerExit(Collider other) { }
}

/// <summary>Hears when a joint on its object breaks. The joint is destroyed afterwards.</summary>
public interface IJointHooks
{
    void OnJointBreak(Joint joint);
}

/// <summary>A touch of two solid colliders, as one of them feels it.</summary>
public readonly struct Contact
{
    /// <summary>The collider of the side that is told.</summary>
    public Collider Own { get; internal init; }

    public Collider Other { get; internal init; }

    public Body? OtherBody => Other.Body;

    /// <summary>The object of the other one's body, or of the collider itself when it has none.</summary>
    public SceneObject OtherObject => Other.Body is { } body ? body.Object : Other.Object;

    /// <summary>Points from the other one to this one: y near 1 means standing on it.</summary>
    public Vector3 Normal { get; internal init; }

    /// <summary>How hard they pressed during the step; divided by the step's time it is a force.</summary>
    public float Impulse { get; internal init; }

    /// <summary>That of the other one as seen from this one, from before they touched.</summary>
    public Vector3 Velocity { get; internal init; }

    /// <summary>How fast they met.</summary>
    public float Speed => Velocity.Length();

    /// <summary>At least 1, except when they part.</summary>
    public int PointCount { get; internal init; }

    /// <summary>Where they touch in the world.</summary>
    public Vector3 Point => Places[0];

    internal ContactPoints Places { get; init; }

    public Vector3 PointAt(int index) =>
        (uint)index < (uint)PointCount ? Places[index] : throw new ArgumentOutOfRangeException(nameof(index));
}

[InlineArray(4)]
internal struct ContactPoints
{
    private Vector3 first;
}
