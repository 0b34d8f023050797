namespace Engine;

public enum BodyKind
{
    /// <summary>Falls, is pushed, pushes others.</summary>
    Dynamic,

    /// <summary>Goes where code puts it and pushes what is in its way.</summary>
    Kinematic,
    Static,
}

/// <summary>What a push means: a force lasts for the coming step, an impulse or a velocity acts at once.</summary>
public enum Push
{
    /// <summary>Mass counts.</summary>
    Force,

    /// <summary>Mass counts.</summary>
    Impulse,

    /// <summary>Whatever the mass.</summary>
    Acceleration,

    /// <summary>Whatever the mass.</summary>
    Velocity,
}

/// <summary>How a body finds what it hits.</summary>
public enum Detection
{
    /// <summary>Where it is after each step: fast small things may pass through thin ones.</summary>
    Discrete,

    /// <summary>Also on the way. Costs more.</summary>
    Continuous,

    /// <summary>It touches nothing and nothing finds it.</summary>
    Off,
}

/// <summary>Axes of the world along or about which a body does not move. Numbered as content writes them.</summary>
[Flags]
public enum Axes
{
    None = 0,
    MoveX = 2,
    MoveY = 4,
    MoveZ = 8,
    Move = 14,
    TurnX = 16,
    TurnY = 32,
    TurnZ = 64,
    Turn = 112,
    All = 126,
}

/// <summary>
/// Gives its object mass and motion. The colliders on it and below it are its shape, down to the next body. Code may write the
/// transform at any time: the body is then there, keeps its velocity and wakes what it touches. While disabled it takes no part
/// in physics, colliders included. Take a <see cref="Body3D"/> or a <see cref="Body2D"/>.
/// </summary>
public abstract partial class Body : Component
{
    [field: Stored]
    public BodyKind Kind
    {
        get;
        set
        {
            if (field == value) return;
            if (value != BodyKind.Dynamic)
            {
                // It rests also when it is dynamic again before the next step.
                Velocity = default;
                Spin = default;
            }

            Change(ref field, value);
        }
    }

    /// <summary>In kilograms. However it is spread, the colliders give the shape only.</summary>
    [field: Stored]
    public float Mass { get; set => Change(ref field, value); } = 1;

    /// <summary>Share of the velocity lost in a second, while small; at any size the body only slows down.</summary>
    [field: Stored]
    public float Drag { get; set => Change(ref field, value); }

    /// <summary>The same for its spin.</summary>
    [field: Stored]
    public float SpinDrag { get; set => Change(ref field, value); } = 0.05f;

    /// <summary>How much of the gravity it feels; below 0 it rises.</summary>
    [field: Stored]
    public float GravityShare { get; set => Change(ref field, value); } = 1;

    [field: Stored]
    public Axes Frozen { get; set => Change(ref field, value); }

    [field: Stored]
    public Detection Detection { get; set => Change(ref field, value, (field == Detection.Off) != (value == Detection.Off)); }

    /// <summary>Relative to its object; null takes the middle of its colliders.</summary>
    [field: Stored]
    public Vector3? CenterOfMass
    {
        get;
        set
        {
            if (!IsNumber(value ?? default)) return;
            Change(ref field, value);
            // Joints must know it before the next step.
            if (Rigid is not null) Space.Unsettle(Rigid);
        }
    }

    /// <summary>Degrees a second.</summary>
    [field: Stored]
    public float FastestSpin { get; set => Change(ref field, value); } = 2865;

    /// <summary>Whether it may rest until something touches it, which costs nothing.</summary>
    [field: Stored]
    public bool CanSleep { get; set => Change(ref field, value); } = true;

    /// <summary>
    /// Once it is slower than this for half a second, it rests: units and radians a second. 0 fits most things; what hangs on joints then
    /// swings on for long.
    /// </summary>
    [field: Stored]
    public float RestSpeed { get; set => Change(ref field, value); }

    /// <summary>Whether pictures between two steps show it on its way. Code always reads the pose of the last step.</summary>
    public bool IsSmooth = true;
}

/// <summary>A body among 3D colliders.</summary>
public sealed class Body3D : Body
{
    public override PhysicsSpace Space => World.Physics3D;
}

/// <summary>A body among 2D colliders. It moves in the plane of x and y, keeps its z and turns about that axis only.</summary>
public sealed class Body2D : Body
{
    public override PhysicsSpace Space => World.Physics2D;
}
