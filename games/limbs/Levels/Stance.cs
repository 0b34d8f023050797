using LimbFight;

namespace Content.LimbsGame;

/// <summary>How somebody stands or flies, in the world, as one sees him who has the other one on his right.</summary>
/// <param name="Yaw">Where he looks, in degrees.</param>
/// <param name="Roll">How far he leans.</param>
public sealed record Stance(Vector3 Place, float Yaw, float Roll, Vector3 LeftHand, Vector3 RightHand, Vector3 LeftFoot, Vector3 RightFoot)
{
    public Vector3 this[int limb] => limb switch { 0 => LeftHand, 1 => RightHand, 2 => LeftFoot, _ => RightFoot };

    /// <summary>The same from the other side.</summary>
    public Stance Mirrored => new(Flip(Place), 360 - Yaw, -Roll, Flip(RightHand), Flip(LeftHand), Flip(RightFoot), Flip(LeftFoot));

    public Stance Moved(float x, float y, float z = 0)
    {
        var way = new Vector3(x, y, z);
        return new(Place + way, Yaw, Roll, LeftHand + way, RightHand + way, LeftFoot + way, RightFoot + way);
    }

    public static Effector Flip(Effector limb) => limb switch
    {
        Effector.LeftHand => Effector.RightHand,
        Effector.RightHand => Effector.LeftHand,
        Effector.LeftFoot => Effector.RightFoot,
        Effector.RightFoot => Effector.LeftFoot,
        _ => limb,
    };

    public static Vector3 Flip(Vector3 place) => place with { X = -place.X };
}

/// <summary>Those that the films know.</summary>
public static class Stances
{
    /// <summary>Feet on the ground, fists up, low on the left.</summary>
    public static readonly Stance Guard = new(new(-0.9f, 0, -0.3f), 128, 0, new(-0.15f, 1.35f, -0.55f), new(-1.55f, 1.72f, -0.75f), new(-0.7f, 0.1f, -0.55f),
        new(-1.45f, 0.1f, -0.1f));

    /// <summary>The same with the back to what comes.</summary>
    public static readonly Stance Back = new(new(-0.7f, 0, -0.3f), 225, 0, new(-1.4f, 1.5f, -0.6f), new(-0.55f, 1.3f, -0.85f), new(-1.1f, 0.1f, -0.5f),
        new(-0.35f, 0.1f, -0.2f));

    /// <summary>By both hands from something above, on the left.</summary>
    public static readonly Stance Hang = new(new(-0.85f, 2, -0.3f), 135, 6, new(-0.75f, 4.5f, -0.3f), new(-1.1f, 4.5f, -0.3f), new(-0.55f, 2, -0.5f),
        new(-1.25f, 1.95f, -0.2f));

    /// <summary>High on the left, on his way down.</summary>
    public static readonly Stance Leap = new(new(-0.95f, 2, -0.3f), 130, -8, new(-0.2f, 3.6f, -0.55f), new(-1.7f, 3.9f, -0.5f), new(-0.45f, 2.1f, -0.7f),
        new(-1.45f, 2.25f, -0.1f));

    /// <summary>From above on the right, a foot ahead.</summary>
    public static readonly Stance Kick = new(new(0.9f, 2.1f, 0.1f), 222, 14, new(1.75f, 4.2f, 0.1f), new(0.25f, 4.35f, -0.1f), new(1.65f, 2.15f, 0.3f),
        new(0, 2.75f, -0.35f));

    /// <summary>From above on the right, a fist right before his belly.</summary>
    public static readonly Stance Dive = new(new(0.85f, 2.1f, 0.1f), 225, 16, new(1.6f, 4.2f, 0.1f), new(0.3f, 2.2f, -0.4f), new(1.6f, 1.9f, 0.3f),
        new(1.1f, 1.5f, 0));

    /// <summary>The same with the other fist above it: there is a way only from below.</summary>
    public static readonly Stance Claws = Dive with { LeftHand = new(-0.1f, 3.5f, -0.4f) };

    /// <summary>A big one who covers his belly.</summary>
    public static readonly Stance Cover = new(new(0.75f, 0.9f, 0.1f), 222, 6, new(0.1f, 2.75f, -0.15f), new(0.2f, 1.85f, -0.15f), new(1.5f, 0.8f, 0.3f),
        new(0.45f, 0.75f, 0));

    /// <summary>On the ground on the right, one fist up.</summary>
    public static readonly Stance Uppercut = new(new(0.9f, 0, 0.1f), 225, 0, new(1.55f, 1.5f, -0.3f), new(0.4f, 2.75f, -0.25f), new(1.5f, 0.1f, 0.3f),
        new(0.55f, 0.1f, -0.2f));
}
