/*
 * Shows three demo rooms in one world, with a row of tabs to change between them. Build picks a
 * room from the level, and Open clears the world, makes a new canvas, runs the room's own Build
 * and then adds the tabs. A click on a tab leads back into Open. The "try" script goes through
 * Figure and Timeline by pressing the buttons by name.
 */
using Kit;

namespace Client.Gallery;

/// <summary>Eases, a figure that walks by a state machine, and a timeline, each in a room of its own.</summary>
internal sealed class MotionPage : Page
{
    private static readonly (string Title, Action<World, Widgets, Transform> Build)[] Rooms =
        [("Eases", MotionEases.Build), ("Figure", MotionFigure.Build), ("Timeline", MotionTimeline.Build)];

    public override string Name => "motion";

    public override string About => "eases as curves, a soldier who walks, runs and cheers, a timeline with sound";

    public override Tile Tile => new("Dance Class", "spinning top", "rose");

    public override IReadOnlyDictionary<string, Action<Stage>> Players => new Dictionary<string, Action<Stage>>
    {
        ["try"] = stage =>
        {
            stage.Seconds(1);
            Touch(stage, "Figure");
            // This search has to come after the touch, because opening a room destroys what the
            // last one held.
            var soldier = stage.World.Find<Animator>()!;
            foreach (var (button, state) in new[] { ("Run", "move"), ("Cheer", "cheer"), ("Stand", "stand") })
            {
                Touch(stage, button);
                stage.Until(() => soldier.StateName == state, 5, $"the state {state}");
            }

            Touch(stage, "Timeline");
            var player = stage.World.Find<TimelinePlayer>()!;
            stage.Until(() => !player.IsPlaying, 6, "the end of the timeline");
            Touch(stage, "Play again");
            stage.Until(() => player.IsPlaying, 1, "a second run");
        },
    };

    /// <summary>
    /// Levels count from 1 and wrap round: 1 and 4 both give room 0. A level of 0 would give -1,
    /// which is no valid index.
    /// </summary>
    public override void Build(World world, int level) => Open(world, (level - 1) % Rooms.Length);

    private static void Open(World world, int room)
    {
        // ToArray takes a snapshot, so that destroying roots cannot disturb the sequence being
        // walked.
        foreach (var old in world.Roots.ToArray()) old.DestroyNow();
        world.Drawing.Surroundings = new();
        var widgets = new Widgets(world.Assets);
        var canvas = Widgets.Canvas(world).Transform;
        Rooms[room].Build(world, widgets, canvas);
        for (var i = 0; i < Rooms.Length; i++)
        {
            var wanted = i;
            var tab = widgets.Button(canvas, Rooms[i].Title, i == room ? Tone.Plum : Tone.Cream, new(216, 72));
            tab.Rectangle.At(24 + i * 228, 1184, 216, 72);
            // Open destroys this very tab, so it is posted instead of being run inside the tab's
            // own click. The copy in wanted keeps each tab's room, as the lambdas would otherwise
            // share i.
            tab.Clicked.Add(() => world.Post(() => Open(world, wanted)));
            tab.Transform.LocalScale = new(0.8f);
            tab.Transform.ScaleTo(1, 0.25f).Ease(Ease.BackOut).Delay(i * 0.05f);
        }
    }

    /// <summary>A meadow with room in its middle.</summary>
    internal static void Field(World world)
    {
        var camera = world.Create<Camera>("Camera");
        camera.FieldOfView = 34;
        camera.Transform.SetPose(new(0, 8.6f, -21), Rotation.FromEuler(19, 0, 0));
        Camp.Grass(world, 30, 80);
        Camp.Furnish(world,
        [
            ("tent", -3.6f, 7, 150, 1.2f), ("flag", -1.2f, 8, 180, 1.3f), ("windmill", 3.8f, 12, 200, 1.3f), ("pine", 0.6f, 14, 0, 1.3f),
            ("pine", -5.6f, 13, 40, 1.5f), ("oak", -2, 19, 0, 1.4f), ("pine", 7, 18, 60, 1.4f), ("bush", 4, 5.4f, 70, 1), ("rock", -3.6f, -4.6f, 20, 0.6f),
            ("daisy", 3, -5, 0, 1), ("tulip", 3.4f, -4.2f, 0, 1),
        ]);
    }

    private static void Touch(Stage stage, string button)
    {
        stage.Press($"Canvas/{button}");
        // The two frames give a posted Open time to run before the script looks into the new room.
        stage.Frames(2);
    }
}
