/*
 * Throws small chips that fly, lie about and shrink away, and shows one-off bursts of sparks.
 * Throw keeps a finished template for each colour and places copies of it, so that the model is
 * made only once per colour. A copy then runs on its own: OnStart fixes its end and full size, and
 * OnUpdate shrinks and destroys it.
 */
using System.Numerics;
using Engine;
using Toys;

namespace Client.Gallery;

/// <summary>A splinter that lies about for a moment and shrinks away.</summary>
internal sealed class PhysicsChip : Component
{
    private const float Life = 2.6f, Fade = 0.4f;
    /// <summary>
    /// Shared by all worlds and never emptied, so it grows by one entry for each new colour.
    /// </summary>
    private static readonly Dictionary<uint, SceneObject> Templates = [];
    private float end;
    private Vector3 size;

    public static void Throw(World world, Vector3 at, Vector3 velocity, uint color)
    {
        if (!Templates.TryGetValue(color, out var template))
        {
            // What is alike for all chips of a colour belongs here; what differs, such as scale,
            // speed and spin, is set on the copy below.
            template = ToyModel.Make("Chip", Toy.Make(toy => toy.Box(0.42f, 0.12f, 0.3f, 0.04f).Paint((int)color), Detail.Crowd));
            template.Add<BoxCollider>().Size = new(0.42f, 0.12f, 0.3f);
            template.Add<Body3D>().Mass = 0.08f;
            template.Add<PhysicsChip>();
            Templates[color] = template;
        }

        var chip = world.Instantiate(template, at, world.Dice.Turn());
        chip.Transform.LocalScale = new(world.Dice.Range(0.6f, 1.2f));
        var body = chip.Get<Body3D>()!;
        (body.Velocity, body.Spin) = (velocity, world.Dice.OnSphere() * 600);
    }

    protected override void OnStart() => (end, size) = (Clock.Time + Life + World.Dice.Value, Transform.LocalScale);

    protected override void OnUpdate()
    {
        // At 0.1 s before the end this is 0.25, and the chip has a quarter of its size.
        var left = (end - Clock.Time) / Fade;
        if (left <= 0) Object.Destroy();
        else if (left < 1) Transform.LocalScale = size * left;
    }
}

/// <summary>Sparks and stars where something bursts.</summary>
internal static class PhysicsBurst
{
    public static void Show(World world, Vector3 at, float size)
    {
        var sparks = world.Create("Burst").Add<Emitter>();
        sparks.Transform.Position = at;
        (sparks.Source, sparks.Radius, sparks.End) = (EmitterSource.Ball, 0.2f * size, EmitterEnd.Destroy);
        (sparks.Lifetime, sparks.Speed, sparks.Size, sparks.Drag) = (new(0.3f, 0.5f), new(3 * size, 8 * size), new(0.1f, 0.26f), 4);
        sparks.Color = ParticleColor.AnyOf(Color.Rgb(0xFFB01F), Color.Rgb(0xFFF6E5), Color.Rgb(0xFCE24F));
        // A larger burst has more sparks as well as faster ones: 16 at size 1, 32 at size 2.
        sparks.Bursts.Add(new(0, 16 * size));
    }
}
