namespace CarChase;

/// <summary>
/// Stands on the ground until a car comes. Then it flies off, or is pressed flat and springs up again behind the car. Its origin is its middle.
/// </summary>
public sealed class Loose : Component
{
    private const float Gravity = 55;
    private const float Throw = 15;

    /// <summary>Ahead, and out of the way: whatever flies must not land on the car.</summary>
    private const float Push = 23, PushAside = 13;

    private const float Bounce = 0.35f, Friction = 0.55f, Still = 4;

    /// <summary>Height that is left of something flat, and how much wider it is.</summary>
    private const float Flat = 0.07f, Wide = 0.12f;

    /// <summary>How long it stays flat, and how hard it springs.</summary>
    private const float StaysFlat = 0.14f, Spring = 420, Damping = 11;

    public float Radius = 0.8f;

    /// <summary>Too large to fly: houses, tents, towers.</summary>
    public bool IsSoft;

    /// <summary>How high its middle is when it lies on its side.</summary>
    public float Thickness = 0.5f;

    private Vector3 rest;
    private Quaternion upright;
    private Vector3 scale;
    private Vector3 speed;
    private Vector3 axis;
    private float spin;

    /// <summary>Above the ground, or the share of its height that it has.</summary>
    private float height;

    private float pressed;

    public bool IsStanding { get; private set; } = true;

    protected override void OnCreate()
    {
        rest = Transform.LocalPosition;
        upright = Transform.LocalRotation;
        scale = Transform.LocalScale;
        Enabled = false;
    }

    /// <summary>Back to where it belongs.</summary>
    public void Stand()
    {
        if (IsStanding && !Enabled) return;
        IsStanding = true;
        Enabled = false;
        Transform.SetLocalPose(rest, upright, scale);
    }

    public void Hit(Transform car)
    {
        if (IsSoft)
        {
            if (!Enabled)
            {
                speed = default;
                height = 1;
            }

            Enabled = true;
            pressed = StaysFlat;
            return;
        }

        var side = Vector3.Dot(Transform.Position - car.Position, car.Right) < 0 ? -PushAside : PushAside;
        var push = car.Up * Push + car.Right * side + new Vector3(World.Dice.InCircle() * 4, 0);
        IsStanding = false;
        Enabled = true;
        height = 0;
        speed = push with { Z = Throw * World.Dice.Range(0.8f, 1.3f) };
        axis = Vector3.Normalize(new(-speed.Y, speed.X, World.Dice.Range(-4f, 4f)));
        spin = World.Dice.Range(420f, 800f);
    }

    protected override void OnUpdate()
    {
        if (IsSoft) Squash(Clock.Delta);
        else Fly(Clock.Delta);
    }

    private void Squash(float delta)
    {
        if ((pressed -= delta) > 0)
        {
            height = Maths.Blend(height, Flat, 40 * delta);
            speed.Z = 0;
        }
        else
        {
            speed.Z += ((1 - height) * Spring - speed.Z * Damping) * delta;
            height = MathF.Max(Flat, height + speed.Z * delta);
            if (MathF.Abs(1 - height) < 0.004f && MathF.Abs(speed.Z) < 0.1f)
            {
                Stand();
                return;
            }
        }

        var breadth = 1 + Wide * (1 - height);
        Transform.SetLocalPose(rest with { Z = rest.Z * height }, upright, scale * new Vector3(breadth, breadth, height));
    }

    private void Fly(float delta)
    {
        speed.Z -= Gravity * delta;
        height += speed.Z * delta;
        var floor = Thickness + rest.Z;
        if (height < floor && speed.Z < 0)
        {
            height = floor;
            speed = new(speed.X * Friction, speed.Y * Friction, -speed.Z * Bounce);
            spin *= Friction;
            if (speed.Z < Still) Enabled = false;
        }

        Transform.LocalPosition = new(Transform.LocalPosition.X + speed.X * delta, Transform.LocalPosition.Y + speed.Y * delta, rest.Z - height);
        Transform.LocalRotation = Rotation.About(axis, spin * delta) * Transform.LocalRotation;
    }
}
