/*
 * Lets the player choose from all art on a shelf and look at it on a meadow. ToysPage.Build
 * connects the parts: a tab fills the TileShelf with the paths of one folder, a tile passes its
 * path to the ShownToy called podium, and TurnByFinger, on the area above the panel, turns that
 * toy or makes it hop. The podium's title, picture and motions are set before its first Show,
 * which needs them all.
 */
using Kit;
using static Engine.Stage;

namespace Client.Gallery;

/// <summary>All art: toys with their motions on a meadow, pictures, sounds and songs, to be chosen from a shelf.</summary>
internal sealed class ToysPage : Page
{
    /// <summary>Each is a level of the page.</summary>
    private static readonly (string Title, string Start)[] Shelves = [("Toys", "portraits/"), ("Pictures", "skin/"), ("Sounds", "sounds/"),
        ("Songs", "songs/")];

    /// <summary>
    /// Heights are not given here: Build lifts clouds to 3 and puts the rest on the ground.
    /// </summary>
    private static readonly (string Toy, float X, float Z, float Size)[] Scenery =
    [
        ("tent", 2.7f, 4.5f, 0.9f), ("pine", -3.1f, 6, 1), ("bush", -1.9f, 4.4f, 0.8f), ("windmill", -1.2f, 13, 1.2f),
        ("oak", 4.3f, 12, 1.3f), ("pine", 2.4f, 15, 1.2f), ("pine", -5, 14, 1.4f), ("cloud", 3, 34, 1.4f),
    ];

    public override string Name => "toys";

    public override string About => "all toys, motions, pictures, sounds and songs";

    public override Tile Tile => new("All Toys", "gift", "yellow");

    public override IReadOnlyDictionary<string, Action<Stage>> Players => new Dictionary<string, Action<Stage>> { ["try"] = Try };

    public override void Build(World world, int level)
    {
        var camera = world.Create<Camera>("Camera");
        camera.FieldOfView = 34;
        camera.Transform.SetPose(new(0, 3.4f, -13.4f), Rotation.FromEuler(17, 0, 0));
        world.Create<SoundListener>("Ears", camera.Transform);
        world.Instantiate(world.Assets.Get<SceneObject>("grounds/day"));
        foreach (var (toy, x, z, size) in Scenery)
        {
            var made = world.Instantiate(world.Assets.Get<SceneObject>($"crowd/{toy}"), new Vector3(x, toy == "cloud" ? 3 : 0, z),
                Rotation.FromEuler(0, 200, 0));
            made.Transform.LocalScale = new(size);
        }

        var widgets = new Widgets(world.Assets);
        var canvas = Widgets.Canvas(world);
        var touch = world.Create<TouchArea>("Touch", canvas.Transform);
        // Ends at 640, where the panel begins, so that fingers on the shelf do not turn the toy.
        touch.Rectangle.At(0, 0, 720, 640);
        var podium = world.Create<ShownToy>("Podium");
        touch.Object.Add<TurnByFinger>().Toy = podium;

        var title = widgets.Cloth(canvas.Transform, "", 34, Tone.Plum);
        title.Rectangle.At(140, 24, 440, 68);
        podium.Title = title.GetBelow<Text>()!;
        podium.Picture = widgets.Show(canvas.Transform, "effect/star", "Picture");
        podium.Picture.Object.SetActive(false);
        podium.Motions = world.Create<Rectangle>("Motions", canvas.Transform);
        podium.Motions.At(24, 572, 672, 52);

        var panel = widgets.Panel(canvas.Transform);
        panel.Rectangle.At(0, 640, 720, 680);
        var tabs = panel.Object.Add<ToggleGroup>();
        var shelf = TileShelf.Make(widgets, panel.Transform, podium);
        // Levels count from 1, shelves from 0: level 2 opens "Pictures", and levels beyond the
        // ends open the first or last shelf.
        var first = Math.Clamp(level, 1, Shelves.Length) - 1;
        for (var i = 0; i < Shelves.Length; i++)
        {
            var (name, start) = Shelves[i];
            // Four tabs of 159 in steps of 171 run from 24 to 24 + 3 * 171 + 159 = 696, which
            // leaves 24 free on the right as well.
            var tab = widgets.Tab(panel.Transform, name, i == first, tabs);
            ((Rectangle)tab.Transform).At(24 + i * 171, 22, 159, 48);
            tab.Changed.Add(on =>
            {
                // The tab that is switched off reports too, and would otherwise fill the shelf
                // with its own folder.
                if (on) shelf.Fill(start);
            });
        }

        // The first tab was on before its handler was added, so its shelf is filled here.
        shelf.Fill(Shelves[first].Start);
        podium.Show("toys/captain");
    }

    private static void Try(Stage stage)
    {
        // Expects the page at level 1, where the shelf holds toys and the captain is on show.
        var podium = stage.World.FindAll<ShownToy>()[0];
        stage.Frames(5);
        var tiles = stage.World.FindAll<TileShelf>()[0];
        // The fourth tile must not be the captain, or the check below could not tell that anything
        // had changed.
        stage.Press(tiles.Tiles[3]);
        Expect(podium.Path != "toys/captain", "A tile shows its toy.");

        var canvas = stage.Find("Canvas");
        var tabs = canvas.GetAllBelow<PictureToggle>().Where(tab => tab.Label!.Content is "Pictures" or "Sounds").ToArray();
        // Switching the tab fills the shelf at once, so the first tile already stands for a sound
        // when it is pressed next.
        stage.Press(tabs.First(tab => tab.Label!.Content == "Sounds"));
        stage.Press(tiles.Tiles[0]);
        Expect(podium.Path.StartsWith("sounds/", StringComparison.Ordinal), "A tile plays its sound.");
        stage.Press(tabs.First(tab => tab.Label!.Content == "Pictures"));
        stage.Press(tiles.Tiles[0]);
        Expect(podium.Path.StartsWith("skin/", StringComparison.Ordinal), "A tile shows its picture.");
    }
}

/// <summary>Turns the toy as the finger moves across it.</summary>
internal sealed class TurnByFinger : Component, IDrag, IPointerClick
{
    public ShownToy? Toy;

    /// <summary>
    /// Half a degree for each unit of movement: 100 to the right takes Turn from 155 to 105.
    /// ShownToy applies it at its next update.
    /// </summary>
    public void OnDrag(PointerEvent pointer) => Toy!.Turn -= pointer.Movement.X * 0.5f;

    public void OnPointerClick(PointerEvent pointer) => Toy!.Hop();
}
