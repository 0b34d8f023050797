/*
 * Holds the three motion rooms and switches between them inside one world. Open does each switch,
 * for the first room and for later ones alike: it empties the world, resets the surroundings,
 * builds the chosen room on a new canvas and sets the tabs along the bottom. The "try" script
 * finds buttons by name and presses the spot where they lie.
 */
using System.Numerics;
using Engine;

namespace Client.Gallery;

/// <summary>Eases, a figure that walks by a state machine, and a timeline, each in a room of its own.</summary>
internal sealed class MotionPage : Page
{
    /// <summary>
    /// The titles serve both as tab captions and as the names the script looks up under Canvas.
    /// </summary>
    private static readonly (string Title, Action<World, Transform> Build)[] Rooms =
        [("Eases", MotionEases.Build), ("Figure", MotionFigure.Build), ("Timeline", MotionTimeline.Build)];

    public override string Name => "motion";

    public override string About => "eases as curves, a soldier who walks, runs and cheers, a timeline with sound";

    public override IReadOnlyDictionary<string, Action<Stage>> Players => new Dictionary<string, Action<Stage>>
    {
        ["try"] = stage =>
        {
            stage.Seconds(1);
            Touch(stage, "Figure");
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
    /// Level 2 gives index 1, Figure, and level 5 gives it again. Levels below 1 would yield a
    /// negative index.
    /// </summary>
    public override void Build(World world, int level) => Open(world, (level - 1) % Rooms.Length);

    private static void Open(World world, int room)
    {
        foreach (var old in world.Roots.ToArray()) old.DestroyNow();
        world.Drawing.Surroundings = new();
        var canvas = world.Create("Canvas", null, typeof(CanvasRaycaster)).Transform;
        Rooms[room].Build(world, canvas);
        for (var i = 0; i < Rooms.Length; i++)
        {
            var wanted = i;
            // Posting puts Open off until after the click, since it destroys the button that is
            // handling it. The tabs start at 24, 252 and 480, with gaps of 12.
            var tab = MotionLook.Button(canvas, Rooms[i].Title, i == room ? "plum" : "cream", 24 + i * 228, 24, 216, () => world.Post(() => Open(world, wanted)));
            tab.Transform.LocalScale = new(0.8f);
            tab.Transform.ScaleTo(1, 0.25f).Ease(Ease.BackOut).Delay(i * 0.05f);
        }
    }

    private static void Touch(Stage stage, string button)
    {
        // The centre is taken in the button's own space and then converted, so it holds even while
        // the tab is still growing to full size. The result is used directly as the point to
        // press.
        var place = ((Rectangle)stage.Find($"Canvas/{button}").Transform).ToWorld(new(((Rectangle)stage.Find($"Canvas/{button}").Transform).Area.Center, 0));
        stage.Press(place.X, place.Y);
        stage.Frames(2);
    }
}
