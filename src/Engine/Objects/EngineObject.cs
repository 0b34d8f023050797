namespace Engine;

/// <summary>
/// Whatever can be destroyed: scene objects, components and assets. A destroyed one equals null, can still be read
/// and keeps its place as a key. Because of that, <c>?.</c>, <c>??</c> and <c>is null</c> do not see the destruction.
/// </summary>
public abstract class EngineObject
{
    private static int lastId;
    private int id;

    /// <summary>The copy of this object while a tree is being cloned; only <see cref="Cloner"/> touches it.</summary>
    internal EngineObject? Twin;

    /// <summary>What is known of its class; filled in for components when first needed.</summary>
    internal TypeShape? CachedShape;

    /// <summary>Never used again for another object. Given out when first asked for: most objects are never asked.</summary>
    public int Id => id != 0 ? id : TakeId();

    public abstract string Name { get; set; }

    public bool IsDestroyed { get; internal set; }

    /// <summary>Destroys it at the end of the frame, or after some scaled seconds. Until then it lives on unchanged.</summary>
    public virtual void Destroy(float delay = 0) => DestroyNow();

    /// <summary>Destroys it inside this call, callbacks included.</summary>
    public virtual void DestroyNow() => IsDestroyed = true;

    public static bool operator ==(EngineObject? a, EngineObject? b) =>
        ReferenceEquals(a, b) || (IsNothing(a) && IsNothing(b));

    public static bool operator !=(EngineObject? a, EngineObject? b) => !(a == b);

    /// <summary>Identity, so that a destroyed object can still be taken out of a set.</summary>
    public sealed override bool Equals(object? other) => ReferenceEquals(this, other);

    public sealed override int GetHashCode() => Id;

    public override string ToString() => $"{Name} ({GetType().Name}{(IsDestroyed ? ", destroyed" : "")})";

    /// <summary>Goes by the number of another one that is gone, in whose place it stands.</summary>
    /// <param name="home">The object that lives on without that component.</param>
    [NotForScripts]
    public void StandFor(int other, SceneObject? home)
    {
        id = other;
        if (this is Component part && home != null) part.Object = home;
    }

    private int TakeId()
    {
        Interlocked.CompareExchange(ref id, Interlocked.Increment(ref lastId), 0);
        return id;
    }

    private static bool IsNothing(EngineObject? value) => value is null || value.IsDestroyed;
}
