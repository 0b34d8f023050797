/*
 * Throws small coloured chips that fly, lie about and shrink to nothing, and shows one-off bursts
 * of sparks. Throw assembles each chip anew, but all of them share one cube mesh and one material,
 * so the colour is set on the renderer's own values. Once started, a chip runs on its own clock:
 * OnStart fixes its end and full size, and OnUpdate shrinks and then destroys it.
 */
namespace Client.Gallery;

/// <summary>A splinter that lies about for a moment and shrinks away.</summary>
internal sealed class PhysicsChip : Component
{
    private const float Life = 2.6f, Fade = 0.4f;
    private static readonly Mesh Cube = MakeCube();
    private float end;
    private Vector3 size;

    public static void Throw(World world, Vector3 at, Vector3 velocity, uint color)
    {
        var chip = world.Create("Chip");
        chip.Transform.SetPose(at, world.Dice.Turn());
        chip.Transform.LocalScale = new Vector3(0.42f, 0.12f, 0.3f) * world.Dice.Range(0.6f, 1.2f);
        var look = chip.Add<MeshRenderer>();
        look.Mesh = Cube;
        look.Material = world.Assets.Get<Material>("materials/lit");
        look.Values.Set("_Color", Color.Rgb((int)color));
        chip.Add<BoxCollider>();
        chip.Add<PhysicsChip>();
        var body = chip.Add<Body3D>();
        body.Mass = 0.08f;
        body.Velocity = velocity;
        body.Spin = world.Dice.OnSphere() * 600;
    }

    /// <summary>
    /// The size is read here because Throw has given each chip a random scale, and the fading must
    /// start from that one. The random extra time keeps chips of one blow from vanishing together.
    /// </summary>
    protected override void OnStart() => (end, size) = (Clock.Time + Life + World.Dice.Value, Transform.LocalScale);

    protected override void OnUpdate()
    {
        // The share of the fading time that is left: 0.2 s before the end it is 0.5 and the chip
        // has half its size. Above 1 the scale stays untouched.
        var left = (end - Clock.Time) / Fade;
        if (left <= 0) Object.Destroy();
        else if (left < 1) Transform.LocalScale = size * left;
    }

    private static Mesh MakeCube()
    {
        var cube = new Mesh { Name = "Chip" };
        foreach (var normal in new[] { Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitX, -Vector3.UnitY, -Vector3.UnitZ })
        {
            // Shifting the coordinates of an axis gives another axis at a right angle to it: (1,
            // 0, 0) becomes (0, 0, 1), and the cross product then gives (0, -1, 0).
            var side = new Vector3(normal.Y, normal.Z, normal.X);
            var up = Vector3.Cross(normal, side);
            // Each face has four corners of its own, so that its normal stays flat. The second
            // face thus starts at index 4.
            var first = cube.Positions.Count;
            foreach (var (x, y) in new[] { (-1, -1), (1, -1), (1, 1), (-1, 1) })
            {
                cube.Positions.Add((normal + side * x + up * y) / 2);
                cube.Normals.Add(normal);
                cube.Colors.Add(0xFFFFFF);
            }

            cube.AddTriangles(first, first + 1, first + 2, first, first + 2, first + 3);
        }

        return cube;
    }
}

/// <summary>Sparks and stars where something bursts.</summary>
internal static class PhysicsBurst
{
    public static void Show(World world, Vector3 at, float size)
    {
        var sparks = world.Create("Burst").Add<Emitter>();
        sparks.Transform.Position = at;
        sparks.Source = EmitterSource.Ball;
        sparks.Radius = 0.2f * size;
        sparks.End = EmitterEnd.Destroy;
        sparks.Lifetime = new(0.3f, 0.5f);
        // Speed and number grow with the size: 2.4 gives speeds from 7.2 to 19.2.
        sparks.Speed = new(3 * size, 8 * size);
        sparks.Size = new(0.1f, 0.26f);
        sparks.Drag = 4;
        sparks.Color = ParticleColor.AnyOf(Color.Rgb(0xFFB01F), Color.Rgb(0xFFF6E5), Color.Rgb(0xFCE24F));
        sparks.Bursts.Add(new(0, 16 * size));
    }
}
