namespace Engine;

/// <summary>What particles meet on their way.</summary>
public enum ParticleHits
{
    Nothing,

    /// <summary>Colliders of the 3D space.</summary>
    Deep,

    /// <summary>Those of the 2D space.</summary>
    Flat,
}

/// <summary>
/// Hears of particles that hit something: on the object that throws them, and on that which is hit. Once a frame for each pair.
/// </summary>
public interface IParticleHooks
{
    void OnParticleHit(SceneObject other) { }

    /// <summary>Some of its own particles are in a trigger.</summary>
    void OnParticleInTrigger() { }
}

// Costs a look into the physics for each particle and frame: for a few dozen, not for a thousand.
public sealed partial class Emitter
{
    /// <summary>They bounce off this. Only for particles that do not move along with their object.</summary>
    public ParticleHits Hits;

    /// <summary>How much of their speed is left when they bounce; 0 ends them.</summary>
    public float Bounce = 0.4f;

    private List<SceneObject>? met;
    private bool isInTrigger;

    /// <summary>False when it ends there.</summary>
    private bool Meet(ref Particle particle, Vector3 from)
    {
        var space = Hits == ParticleHits.Flat ? World.Physics2D : World.Physics3D;
        if (from == particle.Position || space.Line(from, particle.Position) is not { } hit) return true;
        if (hit.Collider.IsTrigger)
        {
            isInTrigger = true;
            // Something solid may lie right behind it.
            if (space.Line(from, particle.Position, triggers: false) is not { } solid) return true;
            hit = solid;
        }

        met ??= [];
        if (!met.Contains(hit.Object)) met.Add(hit.Object);
        particle.Position = hit.Point + hit.Normal * (particle.Size * 0.1f);
        particle.Velocity = Vector3.Reflect(particle.Velocity, hit.Normal) * Bounce;
        return Bounce > 0;
    }

    internal bool HasHits => isInTrigger || met is { Count: > 0 };

    internal void TellHits()
    {
        if (isInTrigger) Object.Tell<IParticleHooks>(static hooks => hooks.OnParticleInTrigger());
        isInTrigger = false;
        if (met is not { Count: > 0 }) return;
        SceneObject[] all = [.. met];
        met.Clear();
        foreach (var other in all)
        {
            Object.Tell<IParticleHooks>(hooks => hooks.OnParticleHit(other));
            other.Tell<IParticleHooks>(hooks => hooks.OnParticleHit(Object));
        }
    }
}
