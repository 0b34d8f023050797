/*
 * Keeps a short history of places for each particle and draws it as a ribbon that narrows and
 * fades towards its end. Move calls RememberPlaces after closing up the living, Emit fills the
 * history of a new particle, and OnDraw calls DrawTrails with the LifeTable already read. All use
 * PastOf, whose slots match those of the particles.
 */
namespace Engine;

public sealed partial class Emitter
{
    /// <summary>Stretches of each trail.</summary>
    private const int Stretches = 6;

    // Where each particle was, the latest first: as many places as stretches, one particle after another.
    private Vector3[] pastPlaces = [];
    private float sincePlace;

    private bool HasTrails => TrailSeconds > 0;

    /// <summary>
    /// Grows the store along with the particles. Growing replaces the array, so a span taken
    /// earlier would then point into the old one.
    /// </summary>
    private Span<Vector3> PastOf(int particle)
    {
        if (pastPlaces.Length < particles.Length * Stretches) Array.Resize(ref pastPlaces, particles.Length * Stretches);
        return pastPlaces.AsSpan(particle * Stretches, Stretches);
    }

    private void RememberPlaces(float seconds)
    {
        sincePlace += seconds;
        // All particles note their place at the same moment: a trail of 0.6 seconds does so about
        // every 0.1.
        if (sincePlace < TrailSeconds / Stretches) return;
        sincePlace = 0;
        for (var i = 0; i < count; i++)
        {
            var past = PastOf(i);
            // Shifts by one and drops the oldest; CopyTo copes with the overlap.
            past[..^1].CopyTo(past[1..]);
            past[0] = particles[i].Position;
        }
    }

    private void DrawTrails(Painter painter, LifeTable life)
    {
        var matrix = Transform.Matrix;
        var corner = 0;
        var size = IsLocal ? scale : 1;
        // Exactly four corners for each stretch, all filled below, even where it has no length.
        var corners = painter.Quads(count * Stretches, IsLight ? Light : Paint, Dot.Texture);
        for (var i = 0; i < count; i++)
        {
            ref readonly var particle = ref particles[i];
            var (grown, tint) = life.At(particle.Age);
            var color = particle.Color * tint;
            var half = particle.Size * size * grown * TrailWidth / 2;
            var from = IsLocal ? Vector3.Transform(particle.Position, matrix) : particle.Position;
            var side = Vector3.Zero;
            var past = PastOf(i);
            for (var k = 0; k < Stretches; k++)
            {
                var to = IsLocal ? Vector3.Transform(past[k], matrix) : past[k];
                // At right angles to both view and stretch, so the ribbon faces the viewer.
                var across = Vector3.Cross(painter.Forward, from - to);
                // Where it stands still a stretch has no width of its own.
                var next = across.LengthSquared() > 1e-10f ? Vector3.Normalize(across) : side;
                if (k == 0) side = next;
                // The first stretch goes from 1 to 5/6, the last from 1/6 to 0.
                var near = 1 - k / (float)Stretches;
                var far = 1 - (k + 1) / (float)Stretches;
                var bright = Pack(color with { W = color.W * near });
                var pale = Pack(color with { W = color.W * far });
                corners[corner++] = new(from - side * (half * near), new(0.5f), bright);
                corners[corner++] = new(from + side * (half * near), new(0.5f), bright);
                corners[corner++] = new(to + next * (half * far), new(0.5f), pale);
                corners[corner++] = new(to - next * (half * far), new(0.5f), pale);
                from = to;
                // The next stretch begins with the edge this one ended on, so no gap opens at a
                // bend.
                side = next;
            }
        }
    }
}
