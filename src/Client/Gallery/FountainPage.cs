/*
 * Builds a scene around a fountain whose water is made of emitters, and plays a ready effect
 * wherever the ground is tapped. Pour adds the arcs of water, each with its own ripples, while
 * EffectFinger waits for taps, goes through the effects in turn and writes each name into the tip.
 * The player, Try, reads that same tip to see whether a tap has done something.
 */
namespace Client.Gallery;

/// <summary>Particles: a fountain that never stops, and the ready effects, one wherever somebody taps.</summary>
internal sealed class FountainPage : Page
{
    private const int Arcs = 9;
    private const float BasinRadius = 2.7f;

    public override string Name => "fountain";

    public override string About => "water that plays, and an effect at every tap";

    public override Tile Tile => new("Fountain", "fountain", "blue");

    public override IReadOnlyDictionary<string, Action<Stage>> Players => new Dictionary<string, Action<Stage>> { ["try"] = Try };

    public override void Build(World world, int level)
    {
        var camera = world.Create<Camera>("Camera");
        camera.Transform.Position = new(0, 12.6f, -25);
        camera.Transform.Euler = new(21, 0, 0);
        Camp.Grass(world, 26, 80);
        Camp.Furnish(world,
        [
            ("captain", -3, -3.2f, 155, 1.1f), ("frog", 2.9f, -3.4f, 205, 1.1f), ("duck", 0.1f, -5, 165, 0.9f), ("sheep", 4, 0.9f, 235, 1.1f),
            ("pilot", -4.1f, 0.6f, 130, 1.1f), ("bench", -6, 4.5f, 150, 1.1f), ("oak", 6.4f, 8, 0, 1.3f), ("pine", -7.5f, 10, 0, 1.4f),
            ("pine", -4.5f, 13, 50, 1.5f), ("oak", 1.5f, 15, 90, 1.4f), ("bush", 5.4f, 5, 0, 1), ("tulip", -2.2f, -5.8f, 0, 1),
            ("daisy", 2.6f, -5.9f, 0, 1), ("cloud", -6, 32, 0, 1.8f), ("cloud", 8, 40, 20, 2),
        ]);

        var fountain = world.Instantiate(world.Assets.Get<SceneObject>("toys/fountain"));
        fountain.Transform.LocalScale = new(2.3f);
        // Real water instead of the painted one.
        fountain.Transform.FindDeep("water")?.Object.SetActive(false);
        world.Effects.Play("jet", new(0, 2.7f, 0));
        // Nine arcs stand 40 degrees apart, from 0 to 320.
        for (var i = 0; i < Arcs; i++) Pour(world, i * 360f / Arcs);

        world.Create<EffectFinger>("Finger").Label = Camp.Tell(world, "Tap for an effect");
    }

    /// <summary>A thin arc from the upper bowl into the basin, with ripples where it lands.</summary>
    private static void Pour(World world, float angle)
    {
        var place = world.Create($"Arc {angle:0}").Transform;
        place.Position = new(0, 2.8f, 0);
        // The turn is made on the arc's own transform, so everything below it can treat local Z as
        // the way outward, whatever the angle.
        place.Euler = new(0, angle, 0);
        var water = place.Object.Add<Emitter>();
        water.Loops = true;
        water.Rate = 45;
        water.Speed = (4.4f, 4.6f);
        water.Lifetime = 1.1f;
        water.Size = (0.14f, 0.24f);
        water.Angle = 1.5f;
        water.SourceTurn = new(27, 0, 0);
        water.Pull = new(0, -9.8f, 0);
        water.Color = (Color.Rgb(0x8FDCFF), Color.White);
        water.Stretch = 0.03f;

        var ripples = world.Create<Emitter>("Ripples", place);
        // In world terms this is 0.8 high (2.8 - 2) and 2.7 * 0.72 = 1.944 from the middle. The
        // point isn't computed from the water's speed, pull or lifetime, so after a change to
        // those it must be matched by hand.
        ripples.Transform.LocalPosition = new(0, -2, BasinRadius * 0.72f);
        ripples.Loops = true;
        ripples.Rate = 9;
        ripples.Speed = (0.8f, 2);
        ripples.Lifetime = 0.3f;
        ripples.Size = (0.08f, 0.2f);
        ripples.Angle = 60;
        ripples.Radius = 0.1f;
        ripples.Pull = new(0, -9.8f, 0);
    }

    private static void Try(Stage stage)
    {
        var name = stage.Find("Canvas/Tip").Get<Text>()!;
        stage.Seconds(1);
        for (var i = 0; i < 6; i++)
        {
            var before = name.Content;
            // The taps go from x = 120 to 570 in steps of 90, with y changing between 420 and 580.
            stage.Press(120 + i * 90, 420 + i % 2 * 160);
            stage.Seconds(0.6f);
            // This relies on two taps in a row giving different names, so at least two effects
            // that don't loop must exist.
            if (name.Content == before) throw new InvalidOperationException("A tap has played nothing.");
        }
    }
}

/// <summary>Plays the next effect where the ground is touched.</summary>
internal sealed class EffectFinger : Component
{
    public Text? Label;
    private int next;

    protected override void OnUpdate()
    {
        if (!World.Input.WentDown) return;
        var ray = World.MainCamera!.ScreenToRay(World.Input.Position);
        // A tap that doesn't meet the ground plane is dropped before the counter moves, so no
        // effect is skipped.
        if (ray.Meet(Vector3.Zero, Vector3.UnitY) is not { } distance) return;
        // Looping effects are left out, since one would stay for good after each tap. The list
        // must not be empty, or the remainder below divides by zero.
        var names = World.Assets.List("effects/").Where(path => World.Assets.Get<SceneObject>(path).Get<Emitter>() is { Loops: false }).ToArray();
        // The counter only grows and the remainder wraps it: with three names the picks are 0, 1,
        // 2, 0.
        var name = names[next++ % names.Length]["effects/".Length..];
        World.Effects.Play(name, ray.At(distance) + new Vector3(0, 1, 0));
        if (Label != null) Label.Content = name;
    }
}
