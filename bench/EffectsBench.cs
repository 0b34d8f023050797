/*
 * Compares the engine's particles with bare loops over an array of structs. Fill prepares a world
 * whose emitter holds 10,000 particles, and FillPlain makes as many plain ones. Moving sets a
 * world's step against Move, and Painting sets listing the draw calls against Paint, which writes
 * four corners per particle.
 */
namespace Bench;

[Area("effects")]
public static class EffectsBench
{
    private const int Count = 10_000;
    private const float Frame = 1 / 60f;

    private struct Plain
    {
        public Vector3 Position, Velocity;
        public float Age, Pace, Size, Turn, Spin;
        public Vector4 Color;
    }

    /// <summary>They live through the whole measurement.</summary>
    private static World Fill()
    {
        var world = new World();
        world.Create<Camera>("Camera").Transform.Position = new(0, 0, -20);
        var template = new SceneObject("Fountain");
        var emitter = template.Add<Emitter>();
        emitter.Most = Count;
        // Long enough that no particle ends during a measure. FillPlain uses the reciprocal, a
        // Pace of 1e-9, for the same effect.
        emitter.Lifetime = 1e9f;
        emitter.Speed = (2, 4);
        emitter.Pull = new(0, -1, 0);
        emitter.Spin = 90;
        // All particles come in one burst at time 0, so their number is constant from the first
        // step on.
        emitter.Bursts.Add(new(0, Count));
        var made = world.Instantiate(emitter);
        // The burst needs one step to appear. The count is then checked, because a world with
        // fewer particles would look faster than it is.
        world.Step(Frame);
        return made.Count == Count ? world : throw new InvalidOperationException($"{made.Count} particles are there.");
    }

    private static Plain[] FillPlain()
    {
        var all = new Plain[Count];
        // Velocities differ from item to item: number 10 gets (3, 0, 1).
        for (var i = 0; i < Count; i++)
            all[i] = new() { Velocity = new(i % 7, i % 5, i % 3), Pace = 1e-9f, Size = 0.3f, Spin = 90, Color = Vector4.One };
        return all;
    }

    public static IEnumerable<Measure> Moving()
    {
        var world = Fill();
        var all = FillPlain();
        yield return new("10,000 particles move", () => world.Step(Frame), "bare loop", () => Move(all), 3);
    }

    public static IEnumerable<Measure> Painting()
    {
        var world = Fill();
        var all = FillPlain();
        var painter = new Painter();
        var corners = new FlatVertex[Count * 4];
        yield return new("10,000 particles are painted", () => world.Drawing.List(world.MainCamera!, painter), "bare loop", () => Paint(all, corners), 3);
    }

    private static void Move(Plain[] all)
    {
        // A pull of -1 per second makes about -0.0167 per frame, the same as the emitter's Pull.
        var pull = new Vector3(0, -Frame, 0);
        foreach (ref var item in all.AsSpan())
        {
            item.Age += item.Pace * Frame;
            // Age runs from 0 to 1, and a particle at its end is no longer moved.
            if (item.Age >= 1) continue;
            // Velocity changes before position, so the pull already acts within the same frame.
            item.Velocity += pull;
            item.Position += item.Velocity * Frame;
            item.Turn += item.Spin * Frame;
        }
    }

    /// <summary>
    /// Writes corners without a gap, so the array must hold four for every particle.
    /// </summary>
    private static void Paint(Plain[] all, FlatVertex[] corners)
    {
        var corner = 0;
        foreach (ref readonly var item in all.AsSpan())
        {
            // Turn is in degrees. At 90 the sine is 1 and the cosine 0, so right becomes (0, Size,
            // 0) and up (-Size, 0, 0).
            var (sin, cos) = MathF.SinCos(item.Turn * (MathF.PI / 180));
            var right = new Vector3(cos, sin, 0) * item.Size;
            var up = new Vector3(-sin, cos, 0) * item.Size;
            var color = ((Color)item.Color).Packed;
            corners[corner++] = new(item.Position - right - up, new(0, 0), color);
            corners[corner++] = new(item.Position - right + up, new(0, 1), color);
            corners[corner++] = new(item.Position + right + up, new(1, 1), color);
            corners[corner++] = new(item.Position + right - up, new(1, 0), color);
        }
    }
}
