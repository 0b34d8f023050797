/*
 * Builds a small scene of a camera, a ground and five toys, and gives each toy a Hopper that moves
 * it from then on. The page needs no entry in a list, since Page finds its derived classes itself.
 */
using Engine;
using Toys;

namespace Client.Pages;

/// <summary>The smallest thing to see: some toys that live.</summary>
internal sealed class FirstPage : Page
{
    public override string Name => "first";

    public override string About => "a few toys hopping about";

    public override void Build(World world, int level)
    {
        var camera = world.Create<Camera>("Camera");
        camera.Transform.Position = new(0, 4.6f, -13);
        camera.Transform.Euler = new(12, 0, 0);

        // Lowered by half its height of 0.2, so that its top is at 0, where the toys are put.
        var ground = world.Instantiate(ToyModel.Make("ground", Toy.Make(toy => toy.Can(60, 0.2f).At(0, -0.1f).Cloth(0x93D05F))));
        ground.Transform.Position = Vector3.Zero;

        (string Toy, float X, float Z)[] crew = [("captain", -1.9f, 0), ("pilot", 0, -0.8f), ("knight", 1.9f, 0), ("sheep", -1.2f, 3), ("frog", 1.3f, 2.6f)];
        foreach (var (toy, x, z) in crew)
        {
            var made = world.Instantiate(ToyModel.Make(toy), new Vector3(x, 0, z), Rotation.FromEuler(0, 180 - x * 8, 0));
            made.Add<Hopper>();
            made.Add<BlobShadow>();
        }
    }
}

/// <summary>Hops on the spot, now and then: soft in the landing, stretched in the air.</summary>
internal sealed class Hopper : Component
{
    /// <summary>
    /// Seconds added to the clock, drawn by chance for each toy so that they do not hop in step.
    /// </summary>
    private float phase;

    protected override void OnStart() => phase = World.Dice.Value * 2;

    protected override void OnUpdate()
    {
        // A round lasts 2 seconds, counted in units of 0.6: in the air up to 1, landing up to 1.5,
        // then still until about 3.33.
        var time = Maths.Repeat((float)Clock.Time + phase, 2) / 0.6f;
        var air = time < 1 ? 4 * time * (1 - time) : 0;
        var landed = time is >= 1 and < 1.5f ? MathF.Sin((time - 1) * 2 * MathF.PI) * (1.5f - time) : 0;
        // At the top of a hop, time 0.5, air is 1 and tall 1.12. In the landing at 1.25, landed is
        // 0.25 and tall about 0.91. The width makes up for it, so the volume stays the same.
        var tall = 1 + 0.12f * air - 0.35f * landed;
        var wide = 1 / MathF.Sqrt(tall);
        // Height and scale are overwritten in each update, not added to, so a toy with a Hopper
        // cannot keep others of its own.
        Transform.LocalPosition = Transform.LocalPosition with { Y = air * 0.9f };
        Transform.LocalScale = new(wide, tall, wide);
    }
}
