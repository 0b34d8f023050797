/*
 * Stands canvases in a 3D scene: a name and a bar above each of three toys, and a board with a
 * button in front of them. The local Canvas method makes them all in world space with a common
 * scale and tilt, and the board then sets its own.
 */
using Kit;

namespace Client.Gallery;

/// <summary>Canvases that stand among toys: names, a sign, and a screen that one of them looks at.</summary>
internal sealed class InterfaceWorldPage : Page
{
    public override string Name => "interface-3d";

    public override string About => "names, bars and buttons among toys";

    public override Tile Tile => new("Signposts", "mailbox", "teal");

    public override void Build(World world, int level)
    {
        var camera = world.Create<Camera>("Camera");
        camera.Transform.SetPose(new(0, 6, -16), Rotation.FromEuler(16, 0, 0));
        Meadow.Make(world, Color.Rgb(0x93D05F), Color.Rgb(0x6CBB58));
        var widgets = new Widgets(world.Assets);
        foreach (var (toy, x, z) in new[] { ("captain", -1.8f, 0f), ("bomber", 1.8f, 0), ("knight", 0, 3) })
        {
            // Turned by 180 degrees to face the camera, which stands at z = -16.
            var made = world.Instantiate(world.Assets.Get<SceneObject>("toys/" + toy), new Vector3(x, 0, z), Rotation.FromEuler(0, 180, 0));
            var sign = Canvas(world, made.Transform.Position + new Vector3(0, 2.9f, 0), new(200, 90));
            widgets.PictureLabel(sign.Transform, char.ToUpperInvariant(toy[0]) + toy[1..], 34).Rectangle.Fill(0, 40, 0, 0);
            var bar = widgets.Bar(sign.Transform, "ours", new(180, 28));
            ((Rectangle)bar.Transform).At(10, 56, 180, 28);
            // The bars differ by depth: 0.3 for the two toys in front and 0.6 for the knight at z
            // = 3.
            bar.Show(0.3f + z * 0.1f);
        }

        var board = Canvas(world, new(0, 0.75f, -4), new(380, 150));
        // Replaces the scale from Canvas, so the board measures 380 * 0.008 = 3.04 by 1.2.
        board.Transform.LocalScale = new(0.008f);
        board.Transform.Euler = new(20, 20, 0);
        widgets.Panel(board.Transform).Rectangle.Fill();
        var button = widgets.Button(board.Transform, "Attack", Tone.Marigold, new(260, 88), 40, "swords");
        // The path is looked up at the click and not here, so it works although the board gets its
        // name only afterwards. Renaming the board or the button breaks it.
        button.Clicked.Add(() => world.Find("Board/Attack")!.Transform.PunchScale(new(0.1f), 0.3f));
        board.Name = "Board";
    }

    private static Canvas Canvas(World world, Vector3 place, Vector2 size)
    {
        var canvas = world.Create("Sign", null, typeof(Canvas), typeof(CanvasRaycaster)).Get<Canvas>()!;
        canvas.Space = CanvasSpace.World;
        canvas.Rectangle.Size = size;
        // Turns layout units into world units: a sign of 200 by 90 becomes 2 by 0.9.
        canvas.Transform.LocalScale = new(0.01f);
        canvas.Transform.Position = place;
        canvas.Transform.Euler = new(12, 0, 0);
        return canvas;
    }
}
