/*
 * Puts five toys into a camp and gives each a Hopper and a shadow. Hopper works out height and
 * scale anew in each frame from the clock and a random shift drawn at its start, so no motion is
 * carried from one frame to the next and the toys don't hop in step.
 */
namespace Client.Gallery;

/// <summary>The smallest thing to see: a camp where some toys live.</summary>
internal sealed class FirstPage : Page
{
    public override string Name => "first";

    public override string About => "a few toys hopping about";

    public override Tile Tile => new("First Camp", "tent", "green");

    public override void Build(World world, int level)
    {
        Camp.Build(world);
        (string Toy, float X, float Z, float Turn)[] crew =
            [("captain", -1.55f, -0.6f, 168), ("pilot", 1.55f, -0.6f, 195), ("knight", 0, -2.2f, 180), ("sheep", -2.2f, -3.4f, 150),
                ("frog", 2.1f, -3.5f, 205)];
        foreach (var (toy, x, z, turn) in crew)
        {
            var made = Camp.Put(world, $"toys/{toy}", new(x, 0, z), turn);
            made.Add<Hopper>();
            made.Add<BlobShadow>();
        }
    }
}

/// <summary>Hops on the spot, now and then: soft in the landing, stretched in the air.</summary>
internal sealed class Hopper : Component
{
    private const float Pause = 2.4f, Flight = 0.55f, Landing = 0.3f;
    private float shift;

    protected override void OnStart() => shift = World.Dice.Value * Pause;

    protected override void OnUpdate()
    {
        var time = Maths.Repeat((float)Clock.Time + shift, Pause);
        // A parabola that is 0 at take-off and at 0.55 s, and 1 halfway: 4 * 0.275 * 0.275 /
        // 0.3025 = 1, which lifts the toy by 0.7.
        var air = time < Flight ? 4 * time * (Flight - time) / (Flight * Flight) : 0;
        // One full sine wave over 0.6 s: the toy is first squashed (down to about 0.84 high), then
        // springs back above its height.
        var landed = time > Flight && time < Flight + Landing * 2 ? MathF.Sin((time - Flight) / Landing * MathF.PI) : 0;
        var breath = 0.01f * MathF.Sin((float)Clock.Time * 2.6f + shift);
        var tall = 1 + breath + 0.12f * air - 0.16f * landed;
        // Keeps the volume, as wide * wide * tall = 1. Height and scale are overwritten here in
        // each frame, so values set elsewhere are lost.
        var wide = 1 / MathF.Sqrt(tall);
        Transform.LocalPosition = Transform.LocalPosition with { Y = air * 0.7f };
        Transform.LocalScale = new(wide, tall, wide);
    }
}
