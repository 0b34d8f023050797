namespace Engine;

/// <summary>
/// A shape that others touch. It belongs to the nearest body on its object or above; without one it stands still, and may still
/// be moved by code. Size, place, scale and switches may change at any time, also while something touches it.
/// To hear of touches, let a component on its object or on its body's object be an <see cref="IContactHooks"/> or an <see
/// cref="ITriggerHooks"/>.
/// </summary>
public abstract class Collider : Component
{
    /// <summary>Others pass through it, and both sides hear of it.</summary>
    [field: Stored]
    public bool IsTrigger { get; set => Change(ref field, value); }

    /// <summary>The place of its middle on its object.</summary>
    [field: Stored]
    public Vector3 Offset { get; set => Change(ref field, value); }

    /// <summary>How slippery and bouncy it is; may be swapped or changed at any time.</summary>
    public Surface? Surface;

    internal Rigid? Rigid;
    internal bool IsLive;
    internal bool IsAwaitingBuild;

    /// <summary>Where it sits on what it moves with.</summary>
    internal Fit Fit;
    internal int SeenVersion;

    /// <summary>The step in which it was last built anew.</summary>
    internal int BuiltStep;

    public abstract PhysicsSpace Space { get; }

    /// <summary>What it moves with.</summary>
    public Body? Body
    {
        get
        {
            for (var place = Object; place is not null; place = place.Parent)
                foreach (var part in place.Components)
                    if (part is Body body && IsKin(body) && !body.State.HasFlag(States.Destroying)) return body;
            return null;
        }
    }

    /// <summary>The upright box round it in the world; empty while it takes no part.</summary>
    public Bounds Bounds => Synced ? Space.BoundsOf(this) : default;

    /// <summary>The point in it that is nearest to a point of the world.</summary>
    public Vector3 ClosestPoint(Vector3 to) => Synced ? Space.ClosestPoint(this, to) : to;

    public bool Contains(Vector3 point) => Synced && Space.ClosestPoint(this, point) == point;

    /// <summary>Lets these two pass through each other without a word, until it is taken back.</summary>
    public void Ignore(Collider other, bool ignore = true) => Space.Ignore(this, other, ignore);

    public bool Ignores(Collider other) => Space.Ignores(this, other);

    /// <summary>All colliders that share room with this one, added to a list that the caller keeps.</summary>
    public void CollectOverlaps(List<Collider> into, int mask = PhysicsSpace.Visible, bool triggers = true)
    {
        if (Synced) Space.CollectOverlaps(this, into, mask, triggers);
    }

    protected override void OnEnable()
    {
        IsLive = true;
        Refresh();
    }

    protected override void OnDisable()
    {
        Refresh();
        IsLive = false;
    }

    protected override void OnParentChanged()
    {
        if (Rigid is null || Rigid.Body != Body) Refresh();
    }

    /// <summary>Takes what has changed to the space before its next step or query.</summary>
    internal void Refresh()
    {
        if (IsLive) Space.Refresh(this);
    }

    private protected void Change<T>(ref T setting, T value)
    {
        if (EqualityComparer<T>.Default.Equals(setting, value)) return;
        setting = value;
        Refresh();
    }

    private protected abstract bool IsKin(Body body);

    private bool Synced
    {
        get
        {
            if (IsLive) Space.Synchronize();
            return Rigid is not null;
        }
    }
}

/// <summary>The place, turn and scale of a collider on what it moves with.</summary>
internal readonly record struct Fit(Vector3 Center, Quaternion Turn, Vector3 Scale);
