/*
 * Lays out the flat screens over the car park: the area that takes touches, the signs with their
 * buttons, the black for fading, and the tutorial. Add makes the GameUIController first and then
 * fills its fields as the pieces come into being, with buttons bound to its methods by name. The
 * same controller is looked up again by CarParkStore, so Add has to run before the store is built.
 */
using Curbline;
using Curbline.Gourdle;

namespace Content.CarparkGame;

/// <summary>What lies over the picture of the car park.</summary>
internal static class CarParkSigns
{
    private const float Margin = 20, Top = 22, Side = 80;

    /// <summary>Buttons slide to this height above their place, and aside to hide.</summary>
    private const float SlideHeight = 470;

    public static void Add(Place game, Level taught)
    {
        var widgets = game.Widgets;
        // Order -10 puts this below the signs at 10, so a button gets its tap before the area
        // behind it does.
        var touch = Screen(game, "Touch", -10);
        touch.Group("Area").With<TouchArea>(area => area.Rectangle.Fill()).With<UITouchHandler>();

        var screen = Screen(game, "Signs", 10);
        var safe = screen.Group("Safe").With<Rectangle>(all => all.Fill()).Object.Transform;
        var control = game.Part<GameUIController>();
        control.safeAreaPanel = (Rectangle)safe;

        var back = widgets.SignButton(safe, "back", Side);
        back.Object.Name = "Back";
        back.Rectangle.At(Margin, Top, Side, Side);
        back.Clicked.Bound.Add(control, nameof(GameUIController.BackButton));
        // 720 - 20 - 80 = 620, which leaves the same margin of 20 on the right as the back button
        // has on the left.
        control.replayButton = Sliding("retry", 720 - Margin - Side, Top, Side, nameof(GameUIController.ReplayButton), "Again");
        control.skipButton = Sliding("flag", Margin + 4, 1170, Side - 8, nameof(GameUIController.SkipButton), "Skip");

        // Centred on a screen 720 wide: 235 + 250 / 2 = 360.
        var goal = widgets.Show(safe, "sign/cream", "Goal").Rectangle.At(235, Top, 250, Side);
        control.levelText = widgets.Label(goal, "", 19, Look.InkSoft, TextAlignment.MiddleCenter);
        control.levelText.Rectangle.At(0, 8, 250, 26);
        control.goalText = widgets.Label(goal, "", 26, null, TextAlignment.MiddleCenter);
        control.goalText.Rectangle.At(0, 32, 250, 36);
        var hint = game.Of(safe.Object).HintPill(174, 1176, 372).Named("Hint").With<CanvasGroup>();
        hint.Label("", 60, 0, 300, 60).With<Text>(text => text.Color = Color.White);
        control.hint = hint.Object.Get<CanvasGroup>()!;
        control.patience = game.Group("Patience").With<GoalBar>(bar => bar.Icon = "smile").Object.Get<GoalBar>();

        control.devPanel = DevPanel(widgets, safe, control);

        var black = Screen(game, "Black", 50);
        // It covers the whole screen at order 50, so it must not catch the pointer, or nothing
        // below could be tapped even while it is clear.
        var panel = black.Group("Panel").With<Image>(image => (image.Color, image.CatchesPointer) = (Color.Black, false));
        ((Rectangle)panel.Object.Transform).Fill();
        game.With<UIController>(all =>
        {
            all.gameUI = control;
            all.BlackFadeCanvas = black.Object.Get<Canvas>()!;
            all.BlackFadePanel = panel.Object.Get<Image>()!;
        });
        AddTutorial(game, taught);

        // It is held below its place, so that 470 units up are there.
        Rectangle Sliding(string icon, float left, float top, float side, string method, string name)
        {
            var holder = new SceneObject($"{name} place", typeof(Rectangle));
            holder.Transform.SetParent(safe, keepPose: false);
            ((Rectangle)holder.Transform).At(left, top + SlideHeight, side, side);
            var button = widgets.SignButton(holder.Transform, icon, side);
            button.Object.Name = name;
            button.Clicked.Bound.Add(control, method);
            // The button starts at its right height but 200 to the side, out of the picture: the
            // one at 620 waits at 820, the one at 24 at -176. Setting x to 0 brings it in.
            button.Rectangle.AnchoredPosition = new(left < 360 ? -200 : 200, SlideHeight);
            return button.Rectangle;
        }
    }

    /// <summary>For whoever works on levels: switch it on, and walk through them.</summary>
    private static Rectangle DevPanel(Widgets widgets, Transform screen, GameUIController control)
    {
        var panel = new SceneObject("Development", typeof(Rectangle));
        panel.Transform.SetParent(screen, keepPose: false);
        var place = ((Rectangle)panel.Transform).At(Margin, 1080, 680, 64);
        (string Text, string Method)[] buttons =
        [
            ("First", nameof(GameUIController.FirstLevelButton)), ("Back", nameof(GameUIController.PreviousLevel)),
            ("Next", nameof(GameUIController.NextLevelButton)), ("Hide", nameof(GameUIController.HideButton)),
        ];
        // Steps of 172 leave gaps of 22, and the last button ends at 3 * 172 + 150 = 666, within
        // the 680 of the panel.
        for (var i = 0; i < buttons.Length; i++)
        {
            var button = widgets.Button(place, buttons[i].Text, Tone.Player, new(150, 60), 24);
            button.Rectangle.At(i * 172, 0, 150, 60);
            button.Clicked.Bound.Add(control, buttons[i].Method);
        }

        panel.Add<FPSCounter>();
        // Built switched off, with the frame counter on the same object; the controller holds the
        // rectangle, through which it can be shown.
        panel.SetActive(false);
        return place;
    }

    /// <summary>
    /// Makes the pointing hand and the way it follows, both unseen at first, and hands them to the
    /// TutorialController with a single lesson for the given level. Levels other than that one have
    /// no entry in the database.
    /// </summary>
    private static void AddTutorial(Place game, Level taught)
    {
        var canvas = Screen(game, "Tutorial", 20);
        var way = game.Widgets.Show(canvas.Object.Transform, "hint/way", "Way");
        // The pivot lies in the middle of the left end, so the way turns and grows from where it
        // starts.
        way.Rectangle.Pin(0, 0).Pivot = new(0, 0.5f);
        var tip = game.Widgets.Show(way.Transform, "hint/arrow", "Tip");
        // Pinned to the right end of the way, the tip goes along when the way is made longer.
        tip.Rectangle.Pin(1, 0.5f).Pivot = new(0.5f);
        tip.Rectangle.Put(8, 0, 64, 64);
        tip.Transform.LocalEuler = new(0, 0, -90);
        // One group fades the way and its tip together; the hand has an opacity of its own.
        var fade = way.Object.Add<CanvasGroup>();
        fade.Opacity = 0;
        var hand = game.Widgets.Show(canvas.Object.Transform, "hint/point", "Hand");
        // The tip of the finger is what points.
        hand.Rectangle.Pivot = new(0, 1);
        // Both anchors in the lower left corner, as for the way, so that the same coordinates mean
        // the same spot for both.
        hand.Rectangle.AnchorMin = hand.Rectangle.AnchorMax = Vector2.Zero;
        hand.Opacity = 0;
        var lessons = new TutorialDatabase();
        lessons.tutorials.Add(new() { level = taught, steps = [new(0, SwipeDirection.Top)] });
        game.With<TutorialController>(tutorial =>
        {
            tutorial.database = lessons;
            tutorial.tutorialCanvas = canvas.Object.Get<Canvas>()!;
            tutorial.pointerImage = hand;
            tutorial.way = fade;
        });
    }

    /// <summary>
    /// A higher order lies on top. From below: touch -10, signs 10, store door 11, settings 12,
    /// tutorial 20, black 50, store 110. A new screen has to find its place in this row.
    /// </summary>
    private static Place Screen(Place game, string name, int order) =>
        game.Group(name).With<Canvas>(canvas => canvas.Order = order).With<CanvasScaler>().With<CanvasRaycaster>();
}
