namespace Kit;

/// <summary>Runs along a track by itself; a finger steers it from side to side.</summary>
public abstract class Leader : Component
{
    /// <summary>Frames a second at which steering feels as its speed says. A slow machine must not throw the crowd about.</summary>
    private const float Pace = 60;

    private Vector2? lastTouch;

    /// <summary>Runs along the middle of the track and takes the leader with it, often the camera and the light too.</summary>
    [field: NotStored] public Transform Track { get; protected set; } = null!;

    /// <summary>A finger steers it.</summary>
    public bool IsTouched { get; private set; }

    public bool CanRun = true;
    public bool CanSteer = true;

    /// <summary>Units a second for each dot of the screen that a finger moves.</summary>
    public float SteerSpeed = 0.8f;

    /// <summary>Units a second.</summary>
    public float RunSpeed = 11.5f;

    /// <summary>How far it gets to each side.</summary>
    protected abstract float Edge { get; }

    /// <summary>The game has begun, and is not over.</summary>
    protected abstract bool IsRunning { get; }

    /// <summary>Where something is, seen from the middle of the track; nothing when it lies beyond a bend.</summary>
    /// <param name="beside">So far it may be from there.</param>
    public Vector3? See(Component thing, float beside = 7) => Track.ToLocal(thing.Transform.Position) is var place
        && MathF.Abs(place.X) < beside ? place : null;

    /// <summary>Stops it, and leads it where it is needed.</summary>
    public void Halt(Vector3 place, float seconds)
    {
        CanRun = false;
        Track.MoveTo(place, seconds);
    }

    protected override void OnUpdate()
    {
        Steer();
        if (CanRun && IsRunning) Track.Position += Track.Forward * (RunSpeed * Clock.Delta);
    }

    protected override void OnDestroy()
    {
        Transform.KillTweens();
        if (Track != null) Track.KillTweens();
    }

    /// <summary>Nothing stops it on that side, left below 0.</summary>
    protected virtual bool IsFree(float way) => true;

    /// <summary>It went aside, by so many units to the right.</summary>
    protected virtual void OnSidestep(float way) { }

    private void Steer()
    {
        var input = World.Input;
        if (input.WentDown && !World.Pointers.IsOverInterface(input.Position)) IsTouched = true;
        if (input.IsHeld && IsTouched)
        {
            if (CanSteer && lastTouch is { } before && before.X != input.Position.X)
                Sidestep((input.Position.X - before.X) * SteerSpeed * Clock.Scale / Pace);
            lastTouch = input.Position;
        }

        if (!input.IsHeld)
        {
            IsTouched = false;
            lastTouch = null;
        }
    }

    private void Sidestep(float way)
    {
        if (!IsFree(way)) return;
        var from = Transform.LocalPosition.X;
        var to = Math.Clamp(from + way, -Edge, Edge);
        Transform.LocalPosition = new(to, 0, 0);
        OnSidestep(to - from);
    }
}

/// <summary>The same with a crowd round it.</summary>
public abstract class Leader<T> : Leader where T : CrowdMember
{
    /// <summary>How much of a sideways step the crowd itself makes only afterwards: it flows instead of being carried.</summary>
    private const float Sway = 0.45f;

    /// <summary>In the order in which they came.</summary>
    public List<T> Members { get; } = [];

    /// <summary>The oldest ones leave without a word.</summary>
    protected void Dismiss(int count)
    {
        for (var i = 0; i < count; i++) Members[i].Object.Destroy();
        Members.RemoveRange(0, count);
    }

    protected override void OnSidestep(float way)
    {
        var late = new Vector3(-way * Sway, 0, 0);
        foreach (var member in Members) member.Transform.LocalPosition += late;
    }
}
