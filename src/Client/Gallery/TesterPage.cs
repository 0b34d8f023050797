/*
 * Opens a small game and lays a panel over it from which testers can drive it. TesterPage.Build
 * opens the game first, because TesterDesk reads the running game as soon as it is created. The
 * desk is a world of its own, a child of the page's world shown above the game's. Its buttons come
 * from the game's LevelActions, which LevelEnter receives together with one button as pattern.
 */
using Client.Games;
using DorivUdud;
using Kit;
using UI.UiExtendMini;
using ZevireVirevav;

namespace Client.Gallery;

/// <summary>A small game below the panel by which testers drive it: its level, its pace, and a button for all that it can be told.</summary>
internal sealed class TesterPage : Page
{
    public override string Name => "tester";

    public override string About => "a small game, and a button for each thing that it can be told";

    public override Tile Tile => new("Test Desk", "wrench", "blue");

    public override IReadOnlyDictionary<string, Action<Stage>> Players => new Dictionary<string, Action<Stage>> { ["try"] = Try };

    public override void Build(World world, int level)
    {
        GameHost.Of(world).Open("jelly", level);
        world.Create<TesterDesk>("Desk");
    }

    private static void Try(Stage stage)
    {
        var game = DorivUdudEnter.Instance;
        stage.Until(() => game.State() == GAME_STATE.PLAYING, what: "the game");
        // The order matters: "Reset" follows "Pause", so that PLAYING is a change and not the
        // state that was there anyway, and "Fail" comes last because it finishes the game.
        foreach (var (button, state) in new[] { ("Pause", GAME_STATE.PAUSE), ("Reset", GAME_STATE.PLAYING), ("Fail", GAME_STATE.FINISH) })
        {
            stage.Tap(stage.World.Find<TesterDesk>()!.PlaceOf(button));
            stage.Until(() => game.State() == state, 5, $"the answer to {button}");
        }
    }
}

/// <summary>Lies above the game, and goes on while that is paused.</summary>
internal sealed class TesterDesk : Component
{
    /// <summary>
    /// Seven buttons with six gaps of 4 take 7 * 94 + 24 = 682 of the 690 that the row is wide.
    /// </summary>
    private const float ButtonWidth = 94;

    private World desk = null!;
    private Rectangle buttons = null!;

    /// <summary>
    /// Finds a button by its exact text and gives its position for a tap. Throws if there is no
    /// such button.
    /// </summary>
    public Vector2 PlaceOf(string button) => Enumerable.Range(0, buttons.ChildCount).Select(i => (Rectangle)buttons[i])
        .First(item => item[0].Get<Text>()!.Content == button).Position.AsVector2();

    protected override void OnCreate()
    {
        desk = new(parent: World);
        // One above GameSession.Height, to lie over the game.
        World.Device.Worlds.Add(desk, GameSession.Height + 1);
        // Held until the method returns, so all that follows, LevelEnter.Init included, runs with
        // the desk in use.
        using var _ = desk.Use();
        // All other touches are for the game.
        desk.Input.Wants = point => buttons.ContainsScreenPoint(point, null);
        var widgets = new Widgets(desk.Assets);
        var canvas = Widgets.Canvas(desk);
        var ground = widgets.Show(canvas.Transform, "pill/dark", "Ground");
        ground.Rectangle.At(8, 1128, 704, 144);
        widgets.PictureLabel(ground.Transform, "", 26).Rectangle.At(22, 8, 180, 40);
        ground.Object.Add<GamingPanel>();
        var level = widgets.PictureLabel(canvas.Transform, "", 26);
        level.Rectangle.At(216, 1136, 60, 40);
        var pace = widgets.PictureLabel(canvas.Transform, "", 18);
        pace.Rectangle.At(440, 1134, 250, 48);
        canvas.Object.Add<FPS>().fpsText = pace;
        canvas.Object.Add<AudioTest>();

        buttons = desk.Create("Buttons", canvas.Transform, typeof(GridLayout)).Get<GridLayout>()!.Rectangle;
        buttons.At(18, 1190, 690, 68);
        buttons.Get<GridLayout>()!.CellSize = new(ButtonWidth, 64);
        buttons.Get<GridLayout>()!.Spacing = new(4);
        var item = widgets.Show(buttons, "button/sand", "Item");
        item.CatchesPointer = true;
        // Has to stay the first child of the item, because PlaceOf reads the text of item[0].
        widgets.Label(item.Transform, "", 20, Tone.Sand);
        item.Object.Add<Button>();

        var panel = canvas.Object.Add<DorivUdud.LevelEnter>();
        panel.itemList = canvas.Object.Add<ScrollRectItem>();
        // Names and monos belong together by position, so an entry added to one needs its partner
        // at the same place in the other.
        panel.itemList.names = ["levelName", "Btns", "Item"];
        panel.itemList.monos = [level, buttons, item.Object];
        var game = DorivUdudEnter.Instance;
        // Comes after the item list is complete, as the panel gets its label, its row and its
        // button pattern from there.
        panel.Init(game.levelId, game.LevelActions());
    }

    /// <summary>
    /// The desk was created and given to the device here, so it is closed here as well.
    /// </summary>
    protected override void OnDestroy() => desk.Close();
}
