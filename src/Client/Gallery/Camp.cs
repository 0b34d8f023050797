/*
 * Builds the outdoor scene that gallery pages share, and offers its parts singly. Build sets up a
 * camera, then the ground with its haze, then the scenery, which Furnish places through Put. Other
 * pages can call Grass, Put or Tell without the rest.
 */
using Kit;

namespace Client.Gallery;

/// <summary>The meadow on which toys are shown.</summary>
internal static class Camp
{
    public static Camera Build(World world)
    {
        var camera = world.Create<Camera>("Camera");
        camera.FieldOfView = 34;
        camera.Transform.Position = new(0, 5.6f, -18.5f);
        // From a height of 5.6, a tilt of 10.5 degrees aims the middle of the view at the ground
        // about 30 ahead, near z 12.
        camera.Transform.Euler = new(10.5f, 0, 0);

        Grass(world, 24, 75);
        Meadow.MakeYard(world, Color.Rgb(0xF5DE9C), 4.8f);

        // The columns are toy, X, Z, turn in degrees and size. Height is missing because Furnish
        // works it out.
        Furnish(world,
        [
            ("windmill", 1.7f, 5.4f, 200, 1.25f), ("tent", -3.3f, 2.6f, 150, 1), ("tent", 3.9f, 2.3f, 215, 1), ("tank", 0, 1.6f, 205, 1),
            ("crate", 3.3f, -0.2f, 25, 1), ("barrel", -3.4f, 0.2f, 0, 1), ("campfire", 0, -4.6f, 0, 0.8f),
            ("pine", -6.6f, 8, 0, 1.2f), ("pine", -4.8f, 10, 40, 1.4f), ("pine", -2.4f, 12, 80, 1.3f), ("pine", 5.2f, 10, 10, 1.3f),
            ("pine", 7.2f, 8.4f, 60, 1.2f), ("pine", 9, 13, 0, 1.4f), ("pine", -10, 14, 0, 1.5f), ("oak", -8, 17, 0, 1.4f), ("oak", 4, 18, 30, 1.5f),
            ("bush", -4.9f, -1.4f, 0, 1), ("bush", 4.9f, -3.4f, 70, 0.9f), ("rock", 2.1f, -6.4f, 20, 0.7f), ("rock", -4.4f, -3, 100, 0.8f),
            ("daisy", -1.7f, -6.9f, 0, 0.8f), ("daisy", -1.2f, -7.5f, 60, 0.7f), ("tulip", 1.4f, -7.3f, 0, 0.7f), ("cloud", -5, 30, 0, 1.6f),
            ("cloud", 7, 36, 20, 2),
        ]);
        return camera;
    }

    /// <summary>Grass that ends in haze.</summary>
    public static void Grass(World world, float hazeFrom, float hazeTo, float size = 120)
    {
        // Haze belongs to the world and not to an object, so it outlasts the meadow unless the
        // surroundings are replaced.
        var light = world.Drawing.Surroundings;
        light.Fog = FogKind.Linear;
        light.FogStart = hazeFrom;
        light.FogEnd = hazeTo;
        Meadow.Make(world, Color.Rgb(0x93D05F), Color.Rgb(0x6CBB58), size);
    }

    /// <summary>Puts up what stands about. What is far away needs less detail.</summary>
    /// <param name="sky">How high clouds hang.</param>
    public static void Furnish(World world, ReadOnlySpan<(string Toy, float X, float Z, float Turn, float Size)> scenery, float sky = 12)
    {
        // Beyond z 7 the "crowd/" model is taken: the pine at z 8 is one, the windmill at 5.4
        // comes from "toys/". Clouds hang at sky - x / 3, so with sky 12 the one at x -5 is at
        // about 13.7 and the one at x 7 at about 9.7. Other toys stand at height 0.
        foreach (var (toy, x, z, turn, size) in scenery)
            Put(world, z > 7 ? $"crowd/{toy}" : $"toys/{toy}", new(x, toy == "cloud" ? sky - x / 3 : 0, z), turn).Transform.LocalScale = new(size);
    }

    /// <summary>A line at the lower edge that tells what to do.</summary>
    public static Text Tell(World world, string tip)
    {
        var line = new Widgets(world.Assets).PictureLabel(Widgets.Canvas(world).Transform, tip, 34);
        line.Name = "Tip";
        line.Rectangle.Pin(0.5f, 0).Put(0, 60, 640, 60);
        return line;
    }

    /// <summary>A toy from the box, by path.</summary>
    public static SceneObject Put(World world, string toy, Vector3 place, float turn = 180) =>
        world.Instantiate(world.Assets.Get<SceneObject>(toy), place, Rotation.FromEuler(0, turn, 0));
}
