namespace Kit;

/// <summary>
/// One of many small figures on flat ground. They press towards a target, push each other aside and so flow like a flood; those of two sides meet.
/// All of a world are moved together, after whatever else moves them.
/// </summary>
public abstract class CrowdMember : Component
{
    public float Radius = 0.45f;

    /// <summary>Those of one side only make room for each other.</summary>
    public int Side;

    /// <summary>Where it presses; without a target it only makes room.</summary>
    public Transform? Target;

    /// <summary>How hard, in units a second squared.</summary>
    public float Pull = 42;

    /// <summary>Something else moves it now, and it neither makes room nor needs any.</summary>
    [NotStored] public bool IsLed;

    /// <summary>It still meets others and touches things.</summary>
    [NotStored] public bool IsTangible = true;

    protected internal Vector2 Speed;

    /// <summary>It has run into one of another side. Both hear of it in each frame, on slow machines also several times.</summary>
    protected internal virtual void OnMeet(CrowdMember other) { }

    protected override void OnEnable() => World.System<Crowds>().Add(this);

    protected override void OnDisable() => World.System<Crowds>().Remove(this);
}

/// <summary>Something that notices members of crowds: saws, gates, walls. Its object needs a collider, best a trigger.</summary>
public abstract class CrowdTouch : Component
{
    /// <summary>In each frame in which they touch.</summary>
    protected internal abstract void OnTouch(CrowdMember member);

    protected override void OnEnable() => World.System<Crowds>().Add(this);

    protected override void OnDisable() => World.System<Crowds>().Remove(this);
}
