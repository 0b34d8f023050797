/*
 * Fills one long scrolling sheet with samples of the controls, pictures and texts that Widgets
 * makes. Build sets up the camera, the canvas and the scroll view, then hands the sheet to one Add
 * method after another, each of which places its part at fixed coordinates counted from the
 * sheet's top left. Nothing flows, so a part that grows needs the ones below it moved by hand.
 * InterfacePlayer later finds the controls by type and order, which ties it to the order in which
 * they are made here.
 */
using Kit;

namespace Client.Gallery;

/// <summary>Every control, on panels that scroll.</summary>
internal sealed class InterfacePage : Page
{
    /// <summary>
    /// Height of the sheet. The lowest panels end at 1490 + 380 = 1870, which leaves 30 below them;
    /// anything placed further down needs a larger value.
    /// </summary>
    private const float Length = 1900;

    /// <summary>
    /// Two rows of twelve, matching the column count of the grid in AddSigns.
    /// </summary>
    private static readonly string[] Signs =
    [
        "home", "shop", "helmet", "swords", "games", "flag", "shield", "heart", "bolt", "star", "lock", "clock",
        "gift", "hint", "chat", "sound", "fast", "skip", "arrow-up", "drop", "skull", "puzzle", "check", "cross",
    ];

    public override string Name => "interface";

    public override string About => "all controls, pictures and kinds of text";

    public override Tile Tile => new("Buttons", "puzzle piece", "orange");

    public override IReadOnlyDictionary<string, Action<Stage>> Players => new Dictionary<string, Action<Stage>> { ["try"] = InterfacePlayer.Try };

    public override void Build(World world, int level)
    {
        var camera = world.Create<Camera>("Camera");
        camera.Clearing = Clearing.Color;
        camera.Background = Color.Rgb(0x6A4BB8);
        var widgets = new Widgets(world.Assets);
        var canvas = Widgets.Canvas(world);
        var ground = widgets.Show(canvas.Transform, "win/ground", "Ground");
        ground.Rectangle.Fill();

        var view = world.Create("Page", canvas.Transform, typeof(ScrollView), typeof(TouchArea)).Get<ScrollView>()!;
        view.Rectangle.Fill();
        view.IsHorizontal = false;
        var sheet = world.Create<TouchArea>("Sheet", view.Transform).Rectangle;
        // At 720 wide, panels of 672 placed at x = 24 keep a margin of 24 on both sides.
        sheet.Pin(0.5f, 1).Put(0, 0, 720, Length);
        view.Content = sheet;

        // InterfacePlayer takes the first button, the second tab, the first switch and the first
        // field it finds, so changing the order of these calls, or of the controls inside them,
        // can make it use the wrong ones.
        AddButtons(widgets, sheet);
        AddDialog(widgets, sheet);
        AddBars(widgets, sheet);
        AddSettings(widgets, sheet);
        AddTalk(widgets, sheet);
        AddSigns(widgets, sheet);
        AddForm(widgets, sheet);
        AddList(widgets, sheet);
        AddTricks(widgets, sheet);
        // Position 0 is the lower end of the page, so higher levels open on the last panels. It
        // comes last, when the view has its content and the content is filled.
        if (level > 1) view.VerticalPosition = 0;
    }

    private static void AddButtons(Widgets widgets, Transform sheet)
    {
        // The size is given twice, once to make the button and once to place it; both must change
        // together. This is also the button whose clicks InterfacePlayer counts, so it has to stay
        // the first.
        widgets.Button(sheet, "Play", Tone.Marigold, new(300, 100), 46, "play").Rectangle.At(24, 24, 300, 100);
        widgets.Button(sheet, "Auto", Tone.Plum, new(172, 72)).Rectangle.At(340, 24, 172, 72);
        widgets.Button(sheet, "Skip", Tone.Cream, new(170, 72)).Rectangle.At(526, 24, 170, 72);
        widgets.Button(sheet, "Good", Tone.Good, new(172, 72)).Rectangle.At(340, 136, 172, 72);
        var locked = widgets.Button(sheet, "Locked", Tone.Plum, new(170, 72));
        locked.Rectangle.At(526, 136, 170, 72);
        locked.IsInteractive = false;
        // Each y is the middle of a caption: with a height of 28, y = 114 covers 100 to 128, just
        // under the buttons that end at 24 + 72 = 96.
        foreach (var (x, y, text) in new[] { (26f, 144f, "main: 100 high, one a screen"), (342f, 114f, "second: 72"), (528f, 114f, "quiet: 72") })
            widgets.Label(sheet, text, 17, Color.Rgb(0xD9CCF7)).Rectangle.At(x, y - 14, 300, 28);
        foreach (var (x, icon) in new[] { (24f, "back"), (134f, "retry"), (244f, "gear") }) widgets.SignButton(sheet, icon).Rectangle.At(x, 165, 80, 80);
    }

    private static void AddDialog(Widgets widgets, Transform sheet)
    {
        var panel = widgets.Panel(sheet).Rectangle.At(24, 290, 672, 322);
        // The negative y lets the cloth stick out 28 above the panel. It is centred across: 136 +
        // 400 / 2 = 336, half of 672.
        widgets.Cloth(panel, "Splash!", 36, Tone.Plum).Rectangle.At(136, -28, 400, 68);
        Portrait(widgets, panel, "captain").At(18, 56, 212, 230);
        widgets.Label(panel, "So close.", 34).Rectangle.At(244, 60, 400, 44);
        var text = widgets.Label(panel, "The road broke one wheel before the bank. A flatter line holds.", 22, Look.InkSoft, TextAlignment.UpperLeft);
        text.Rectangle.At(244, 107, 404, 90);
        widgets.Button(panel, "Try again", Tone.Marigold, new(256, 88), 36).Rectangle.At(244, 210, 256, 88);
        // Set 8 lower than its taller neighbour so that both share a middle line: 218 + 36 = 210 +
        // 44 = 254.
        widgets.Button(panel, "Hint", Tone.Sand, new(134, 72)).Rectangle.At(514, 218, 134, 72);
    }

    private static void AddBars(Widgets widgets, Transform sheet)
    {
        var panel = widgets.Panel(sheet).Rectangle.At(24, 634, 328, 172);
        var ours = widgets.Bar(panel, "ours", new(290, 28));
        var theirs = widgets.Bar(panel, "theirs", new(290, 28));
        var boss = widgets.Bar(panel, "boss-2", new(238, 40), "boss-1-below");
        ((Rectangle)ours.Transform).At(20, 22, 290, 28);
        ((Rectangle)theirs.Transform).At(20, 62, 290, 28);
        ((Rectangle)boss.Transform).At(20, 108, 238, 40);
        ours.Show(0.72f);
        theirs.Show(0.38f);
        boss.Show(0.46f);
        // Rest is set apart from the value shown, so this bar has two levels at once: 0.38 in
        // front and 0.6 behind.
        theirs.Rest!.Fill = 0.6f;
        widgets.PictureLabel(ours.Transform, "2,140", 17);
        widgets.PictureLabel(theirs.Transform, "980", 17);
        var name = widgets.PictureLabel(boss.Transform, "Boss", 20);
        name.Alignment = TextAlignment.MiddleLeft;
        // Moves the left edge in by 16, so that the left-aligned name doesn't touch the end of the
        // bar.
        name.Rectangle.OffsetMin = new(16, 0);
        widgets.Label(panel, "x2", 28, Color.Rgb(0xE8473F)).Rectangle.At(268, 108, 50, 40);
    }

    private static void AddSettings(Widgets widgets, Transform sheet)
    {
        var panel = widgets.Panel(sheet).Rectangle.At(368, 634, 328, 172);
        widgets.Icon(panel, "sound", 32).Rectangle.At(20, 18, 32, 32);
        ((Rectangle)widgets.Switch(panel, true).Transform).At(68, 12, 84, 44);
        widgets.Icon(panel, "chat", 30).Rectangle.At(173, 19, 30, 30);
        ((Rectangle)widgets.Switch(panel, false).Transform).At(218, 12, 84, 44);
        ((Rectangle)widgets.Slider(panel, 284, 0.62f).Transform).At(22, 73, 284, 14);
        // The tabs share this group, which is what switches "All" off when another is pressed.
        var group = panel.Object.Add<ToggleGroup>();
        var x = 20f;
        foreach (var (word, width) in new[] { ("All", 74f), ("Run", 92f), ("Draw", 92f) })
        {
            ((Rectangle)widgets.Tab(panel, word, word == "All", group).Transform).At(x, 106, width, 42);
            // The tabs differ in width, so each starts where the last one ended plus 12: x is 20,
            // 106 and 210, and the row ends at 302 of 328.
            x += width + 12;
        }
    }

    private static void AddTalk(Widgets widgets, Transform sheet)
    {
        var panel = widgets.Panel(sheet).Rectangle.At(24, 856, 672, 150);
        // The portrait begins 64 above its panel. The gap between the panels above, which end at
        // 634 + 172 = 806, and this one at 856 takes most of that; moving the panel up would push
        // the head further into them.
        Portrait(widgets, panel, "bomber").At(0, -64, 200, 206);
        widgets.Cloth(panel, "Major Boom", 22, Tone.Player).Rectangle.At(206, -18, 176, 44);
        widgets.Label(panel, "I brought a bigger one.", 25).Rectangle.At(202, 36, 440, 40);
        widgets.Label(panel, "我带了个更大的。", 25).Rectangle.At(202, 78, 440, 40);
        widgets.Icon(panel, "next", 30, Color.Rgb(0xFFB01F)).Rectangle.At(617, 95, 30, 30);
    }

    private static void AddSigns(Widgets widgets, Transform sheet)
    {
        var panel = widgets.Panel(sheet).Rectangle.At(24, 1020, 672, 124);
        var grid = panel.Object.Add<GridLayout>();
        grid.CellSize = new(33);
        // Twelve cells and eleven gaps take 12 * 33 + 11 * 21.2 = 629.2 of the 672, which leaves
        // about 21.4 on either side; hence the padding.
        grid.Spacing = new(21.2f, 21);
        grid.Columns = 12;
        grid.Padding = new(21.5f, 0, 0, 14);
        // The icons get no place of their own because the grid sets it from their order.
        foreach (var sign in Signs) widgets.Icon(panel, sign, 33);
    }

    private static void AddForm(Widgets widgets, Transform sheet)
    {
        var panel = widgets.Panel(sheet).Rectangle.At(24, 1160, 672, 312);
        widgets.Field(panel, "Your name", 300).Rectangle.At(24, 24, 300, 64);
        widgets.Menu(panel, 300, "Dawn", "Day", "Desert", "Dusk", "Night", "Snow").Rectangle.At(348, 24, 300, 64);
        var note = widgets.Field(panel, "What do you think?", 624);
        note.HasLines = true;
        note.Rectangle.At(24, 104, 624, 104);
        // The typed text and the placeholder are aligned alike, so that the words don't jump when
        // typing starts in this tall field. The cast needs the placeholder to be a Text.
        note.Label!.Alignment = ((Text)note.Placeholder!).Alignment = TextAlignment.UpperLeft;
        ((Rectangle)note.Label.Transform.Parent!).OffsetMax = new(-20, -14);

        // Only the three levels of difficulty join this group. "Music" is made without it and so
        // can be switched without touching them.
        var group = panel.Object.Add<ToggleGroup>();
        ((Rectangle)widgets.Check(panel, true).Transform).At(24, 230, 48, 48);
        widgets.Label(panel, "Music", 25).Rectangle.At(84, 230, 120, 48);
        foreach (var (x, word) in new[] { (220f, "Easy"), (366f, "Fair"), (504f, "Brutal") })
        {
            ((Rectangle)widgets.Check(panel, word == "Fair", group).Transform).At(x, 230, 48, 48);
            widgets.Label(panel, word, 25).Rectangle.At(x + 60, 230, 120, 48);
        }
    }

    private static void AddList(Widgets widgets, Transform sheet)
    {
        var panel = widgets.Panel(sheet).Rectangle.At(24, 1490, 328, 380);
        var list = widgets.List(panel, new(288, 336), 10);
        list.Rectangle.At(20, 16, 288, 336);
        // Eight rows of 72 need at least 576, more than the 336 that the list shows, so it has
        // something to scroll. InterfacePlayer depends on that.
        string[] crew = ["captain", "pilot", "knight", "archer", "medic", "bomber", "king", "general"];
        foreach (var toy in crew)
        {
            // The button's own text stays empty; portrait and name are put on its face instead.
            var row = widgets.Button(list.Content!, "", Tone.Sand, new(264, 72));
            Portrait(widgets, row.Face!.Transform, toy).At(-6, -4, 60, 60);
            // Makes "Captain" from "captain". A name needs at least one letter, or toy[0] throws.
            widgets.Label(row.Face.Transform, char.ToUpperInvariant(toy[0]) + toy[1..], 25).Rectangle.At(64, 6, 160, 40);
        }
    }

    /// <summary>Masks, fills and effects.</summary>
    private static void AddTricks(Widgets widgets, Transform sheet)
    {
        var panel = widgets.Panel(sheet).Rectangle.At(368, 1490, 328, 380);
        var window = widgets.Show(panel, "round-sign/player", "Window");
        window.Rectangle.At(24, 24, 130, 130);
        window.Object.Add<Mask>();
        // The portrait is larger than the window, 160 against 130, and reaches past it by 14 on
        // the left and 16 on the right; the mask cuts that off.
        Portrait(widgets, window.Transform, "captain").At(-14, 6, 160, 160);

        var hole = widgets.Show(panel, "round-sign/plum", "Hole");
        hole.Rectangle.At(196, 44, 90, 90);
        var mask = hole.Object.Add<Mask>();
        // Inverted, the mask keeps what lies outside the shape: the night panel of 130 shows with
        // a hole of 90 in it. The shape's own picture is hidden, or it would fill the hole.
        mask.IsInverted = true;
        mask.ShowsGraphic = false;
        widgets.Show(hole.Transform, "panel/night", "Night").Rectangle.At(-22, -20, 130, 130);

        var ring = widgets.Show(panel, "ring/track", "Time");
        ring.Rectangle.At(28, 174, 96, 96);
        var rest = widgets.Show(ring.Transform, "ring/marigold");
        rest.Kind = ImageKind.Filled;
        rest.FillMethod = FillMethod.Radial360;
        rest.FillOrigin = FillOrigin.Top;
        // With a radial fill that starts at the top, 0.7 covers 252 of 360 degrees.
        rest.Fill = 0.7f;
        widgets.Label(ring.Transform, "21", 28, Tone.Cream);
        var number = widgets.Label(panel, "78", 78, Color.White, TextAlignment.MiddleCenter);
        number.OutlineWidth = 8;
        number.OutlineColor = Color.Rgb(0x7A1E2E);
        number.Rectangle.At(140, 176, 160, 90);
        var blend = number.Object.Add<TwoColors>();
        blend.Top = Color.Rgb(0xFFF27A);
        blend.Bottom = Color.Rgb(0xFF8A1E);
        widgets.Label(panel, "<color=#E8473F>Red</color>, <b>bold</b>, <i>slanted</i> and <size=34>large</size> 战斗", 22).Rectangle.At(24, 294, 280, 66);

        var line = panel.Object.World!.Create<LineGraphic>("Line", panel);
        line.Rectangle.At(32, 272, 264, 20);
        // Gives 45 points. Taking off 132, half the width, centres them on the rectangle, and
        // waves of 7 up and down plus a thickness of 6 just fill its height of 20.
        for (var x = 0; x <= 264; x += 6) line.Points.Add(new(x - 132, MathF.Sin(x * 0.095f) * 7));
        line.Color = Color.Rgb(0x6FD8FF);
        line.Thickness = 6;
    }

    /// <summary>
    /// The rectangle is returned for the caller to place. As the picture keeps its aspect, the size
    /// given there is a frame to fit into and not the exact size drawn. The parent must already be
    /// in a world, since the sprite is loaded from there.
    /// </summary>
    private static Rectangle Portrait(Widgets widgets, Transform parent, string toy)
    {
        var portrait = widgets.Show(parent, parent.Object.World!.Assets.Get<Sprite>("portraits/" + toy), toy);
        portrait.KeepsAspect = true;
        return portrait.Rectangle;
    }
}
