namespace Toys;

/// <summary>Lights one mesh and takes its picture.</summary>
internal sealed class Studio
{
    private readonly int shadowSize, shadowRays;
    private readonly ToyMesh mesh;
    private readonly Camera camera;
    private readonly DepthMap shadows;
    private readonly float shadowDot, softness;

    /// <param name="fineness">Dots of the picture, before they are mixed, from one side to the other.</param>
    /// <param name="mixed">How many of them make one dot: the more, the less each must know of the shadows.</param>
    public Studio(ToyMesh mesh, Camera camera, int fineness, int mixed)
    {
        shadowSize = Math.Clamp(fineness, 256, 2048);
        shadowRays = Math.Clamp(72 / mixed, 3, 24);
        this.mesh = mesh;
        this.camera = camera;
        var (low, high) = mesh.Bounds();
        var span = Vector3.Distance(low, high) * 1.02f;
        shadows = new(mesh, Camera.Parallel((low + high) / 2, -Light.ToSun, span), shadowSize);
        shadowDot = span / shadowSize;
        softness = span * .018f;
    }

    /// <summary>Colours with their coverage, row by row. Colours are weighted with it, which keeps the edges free of fringes.</summary>
    public Vector4[] Shoot(int size, int samples)
    {
        var seen = new DepthMap(mesh, camera, size * samples);
        var picture = new Vector4[size * size];
        Parallel.For(0, size, row =>
        {
            for (var column = 0; column < size; column++)
            {
                var sum = Vector4.Zero;
                for (var i = 0; i < samples * samples; i++)
                    sum += ColorAt(seen, column * samples + i % samples, row * samples + i / samples);
                picture[row * size + column] = sum / (samples * samples);
            }
        });
        return picture;
    }

    private Vector4 ColorAt(DepthMap seen, int x, int y)
    {
        var triangle = seen.TriangleAt(x, y);
        if (triangle < 0) return Vector4.Zero;
        var (from, sight) = camera.Ray((x + .5f) / seen.Size - .5f, .5f - (y + .5f) / seen.Size);
        var a = Corner(triangle);
        var b = Corner(triangle + 1);
        var c = Corner(triangle + 2);
        var (shareB, shareC, place) = Meet(a.Position, b.Position, c.Position, from, sight);
        var shareA = 1 - shareB - shareC;
        var normal = Vector3.Normalize(a.Normal * shareA + b.Normal * shareB + c.Normal * shareC);
        var color = a.Color.ToVector() * shareA + b.Color.ToVector() * shareB + c.Color.ToVector() * shareC;
        return new(Light.On(color, a.Finish, normal, sight, SunAt(place, normal, x + 3 * y)), 1);
    }

    private ToyVertex Corner(int index) => mesh.Vertices[mesh.Indices[index]];

    /// <summary>Where a line meets a triangle, and how near that is to its second and third corner.</summary>
    private static (float B, float C, Vector3 Place) Meet(Vector3 a, Vector3 b, Vector3 c, Vector3 from, Vector3 direction)
    {
        var ab = b - a;
        var ac = c - a;
        var start = from - a;
        var p = Vector3.Cross(direction, ac);
        var q = Vector3.Cross(start, ab);
        var scale = 1 / Vector3.Dot(ab, p);
        return (Vector3.Dot(start, p) * scale, Vector3.Dot(direction, q) * scale, from + direction * Vector3.Dot(ac, q) * scale);
    }

    /// <summary>Looks at the sun past the other parts, from a few places around this one, which makes shadows soft.</summary>
    private float SunAt(Vector3 place, Vector3 normal, int seed)
    {
        var across = Vector3.Normalize(Vector3.Cross(normal, MathF.Abs(normal.Y) < .9f ? Vector3.UnitY : Vector3.UnitX)) * softness;
        var other = Vector3.Cross(normal, across);
        var lifted = place + normal * (shadowDot * 2.5f + softness * .25f);
        var free = 0;
        for (var i = 0; i < shadowRays; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.39996f + seed);
            var dot = shadows.Dot(lifted + (across * cos + other * sin) * MathF.Sqrt((i + .5f) / shadowRays));
            if (shadows.DepthAt((int)dot.X, (int)dot.Y) >= dot.Z - shadowDot * 1.5f) free++;
        }

        return free / (float)shadowRays;
    }
}
