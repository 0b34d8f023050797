namespace Engine;

/// <summary>Holds a particle of a rope to an object.</summary>
[Stored]
public sealed class RopeTie
{
    /// <summary>Those below 0 count from the end: -1 is the last one.</summary>
    public int Particle;

    public Transform? To;

    /// <summary>Where on that object.</summary>
    public Vector3 At;

    /// <summary>The rope pulls the body that it is tied to; else it only follows it.</summary>
    public bool Pulls = true;

    internal Rigid3D? Rigid;
    internal RopeBody? Body;
    internal Vector3 Local;
    internal Vector3 Seen;

    internal Vector3 Place => Body!.PointAt(Local);

    internal int Index(int particles) => Index(Particle, particles);

    /// <summary>Beyond an end that end is meant.</summary>
    internal static int Index(int particle, int particles) => Math.Clamp(particle < 0 ? particles + particle : particle, 0, particles - 1);

    internal bool HoldsFast => Body!.InverseMass == 0 || !Pulls;
}

/// <summary>A place where a rope lies on something, after a step.</summary>
/// <param name="Particle">The one before the place.</param>
/// <param name="Normal">Out of what it lies on.</param>
/// <param name="Distance">How far they were apart when the step began; below 0 when they shared room.</param>
/// <param name="Impulse">How hard the rope pressed during the step; divided by the step's time it is a force.</param>
public readonly record struct RopeTouch(Collider Collider, int Particle, Vector3 Point, Vector3 Normal, float Distance, float Impulse);
