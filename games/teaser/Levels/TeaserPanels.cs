/*
 * Builds the screens of the game out of pictures, labels and widgets, each under the name by which
 * the game looks it up. TeaserAssets turns the entries of All into scenes below UI/ and uses Root
 * for the level root. A writer usually stretches its root, adds the panel component, lays a veil
 * and then places its parts through Sign, Press, Body and Lay. Order counts: what is made later
 * lies above what was made before, and Named renames the place made last in a chain.
 */
using KeshPuzzlewick.Scripts;
using KeshPuzzlewick.Scripts.Common;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;
using KeshPuzzlewick.Scripts.UI;

namespace Content.TeaserGame;

/// <summary>The screens of the game. Its code finds everything on them by name.</summary>
internal static class TeaserPanels
{
    /// <summary>
    /// The measure for the numbers below: points counted from the upper left corner of the parent.
    /// </summary>
    private const float Width = 720, Height = 1280;

    /// <summary>
    /// The names become the ends of the paths below UI/. Root is missing here because TeaserAssets
    /// lists it under Level/root.
    /// </summary>
    public static readonly (string Name, Action<Place> Write)[] All =
    [
        ("MainUI", MainUI), ("UICamera", Eye), ("Text_Title", Title), ("SandLoading", Sand), ("HeartLoading", Heart), (UIDefine.LoadingPanel, Loading),
        (UIDefine.GamePanel, Game),
        (UIDefine.HintPanel, Hint), (UIDefine.ResultPanel, Result), (UIDefine.TopBarPanel, TopBar), (UIDefine.MainPanel, Main), (UIDefine.LevelPanel, Levels),
        ("LevelItem", LevelItem),
        (UIDefine.SignInPanel, SignIn), (UIDefine.ShopPanel, Shop), (UIDefine.SettingPanel, Settings), (UIDefine.AdLoadingPanel, AdLoading),
        (UIDefine.AdMaskPanel, AdMask),
        ("AdFailPanel", AdFail),
    ];

    /// <summary>Camera, music and whoever leads the game. Behind the menus lies a fair.</summary>
    public static void Root(Place root)
    {
        // The half height 6.667 is also given to ParticleCamera in TeaserAssets; change both
        // together, or effects and scene no longer match in size.
        var eye = root.FlatCamera(6.667f).Sings("quiz").With<GaussianPost>();
        // Edges and corners are a little darker, as under a lamp.
        eye.With<ChangePost>(lamp =>
        {
            lamp.ChangeShader = "Pictures/Dye";
            lamp.color = Color.Rgb(0x8A6BC8, 0.7f);
            lamp.radius = 0.62f;
        });
        // Both sources wait until they are told to play, so nothing sounds merely because the
        // scene appears.
        foreach (var channel in new[] { "Sound", "Sound2" }) eye.Group(channel).With<SoundSource>(source => source.PlaysWhenEnabled = false);
        // Shifts the orders instead of setting them, so the parts of the fair keep their order
        // among themselves: 5 becomes -95 and 6 becomes -94.
        foreach (var part in root.Backdrop("candy fair").Object.GetAllBelow<SpriteRenderer>(true)) part.Order -= 100;
        // Takes the camera that FlatCamera put on the eye, so this has to come after it.
        root.With<GameMgr>(manager => manager.MainCamera = eye.Object.Get<Camera>()!);
    }

    private static void MainUI(Place root)
    {
        root.With<Canvas>(canvas => canvas.Order = 100).With<CanvasScaler>().With<CanvasRaycaster>();
        // Each layer covers the whole canvas. They are made from back to front, so Top ends up
        // above Mid and Bot.
        foreach (var layer in new[] { "Bot", "Mid", "Top" }) Full(root.Group(layer));
    }

    /// <summary>Points of the screen are points of the panels.</summary>
    private static void Eye(Place root)
    {
        TeaserAssets.Eye(root, Height / 2);
        // Must follow the call above, which puts the place at 0, 0. From the middle at 640, with
        // 640 seen either way, the view runs from 0 to 1280.
        root.At(Width / 2, Height / 2, -10);
    }

    private static void Title(Place root)
    {
        Full(root);
        // The board lets the pointer through, so it does not take touches meant for the puzzle
        // beneath it.
        var board = root.Picture("skin/panel/cream", 36, 118, Width - 72, 122).With<Image>(image => image.CatchesPointer = false);
        // The board is 648 wide; 26 points on either side leave 596, which is Width - 124.
        var text = board.Label("", 26, 14, Width - 124, 92, 33);
        text.With<Text>(text => text.LeastSize = 20);
    }

    private static void Sand(Place root)
    {
        // The size has to be set before Dial, which measures everything from the width of the
        // root.
        root.With<Rectangle>(area => area.Size = new(120, 120));
        Dial(root, "hourglass");
    }

    private static void Heart(Place root)
    {
        root.With<Rectangle>(area => area.Pin(0.5f, 0.5f).Put(0, -60, 150, 150));
        Dial(root, "heart");
        // Dial leaves out its portrait for the heart, and this icon takes the place: 45 + 60 + 45
        // fills the 150 of the dial.
        root.Picture("skin/icon/heart", 45, 45, 60, 60).Named("Heart").With<Image>(image => image.Color = Color.Rgb(0xE8473F));
    }

    /// <summary>A ring that fills.</summary>
    private static void Dial(Place root, string icon)
    {
        // The cast needs a Rectangle on the root. At a width of 120 the filling is 104 wide with a
        // rim of 8, and the portrait is 72 wide, 24 from the edge.
        var size = ((Rectangle)root.Object.Transform).Width;
        root.Picture("skin/badge/cream", 0, 0, size, size);
        root.Picture("skin/badge/marigold", 8, 8, size - 16, size - 16).Named("Handle").With<Image>(image =>
        {
            image.Kind = ImageKind.Filled;
            image.FillMethod = FillMethod.Vertical;
            image.FillOrigin = FillOrigin.Bottom;
            // Starts empty; the filling rises from the bottom as the code that finds Handle raises
            // this value.
            image.Fill = 0;
        });
        if (icon != "heart") root.Picture($"portraits/{icon}", size * 0.2f, size * 0.2f, size * 0.6f, size * 0.6f);
    }

    private static void Loading(Place root)
    {
        Full(root).With<LoadingPanel>();
        // Full opacity, so nothing behind the loading screen shows through.
        Veil(root, 0x3A2A63, 1);
        // The English title stands in the picture, while the script holds the Chinese one ready.
        root.Picture(Title("en"), 60, 160, 600, 130).With<BgTitleScript>(title => title.Sprite = root.SpriteOf(Title("zh")));
        root.Picture("portraits/professor", 210, 360, 300, 300);
        // Only shows progress, so it must not be dragged. The widget is made under the root first,
        // then Lay names and places it.
        Lay(root, root.Widgets.Slider(root.Object.Transform, 480, 0), "Process", 120, 760, 480, 14).With<Slider>(slider => slider.IsInteractive = false);
        root.Sign("0%", 260, 800, 200, 34).Named("Txt_Precent");
        root.Picture("portraits/owl", 90, 680, 70, 70).Named("Img_Icon");
        // An empty place that marks where the owl is to arrive. The middle of the owl stands at
        // 125 and that of the target at 595, close to the ends of the bar at 120 and 600.
        root.Room("IconTarget", 560, 680, 70, 70);
    }

    private static void Game(Place root)
    {
        Full(root).With<GamePanel>();
        Sign(root, "Btn_Return", "back", 20, 22);
        // The sign must catch the pointer for its button to be pressed. Txt_Title is the label,
        // since the chain has moved on to it.
        root.Picture("skin/sign/cream", 235, 22, 250, 80).Named("Btn_Menu").With<Image>(sign => sign.CatchesPointer = true).With<Button>()
            .Label("", 10, 20, 230, 40, 30).Named("Txt_Title");
        Sign(root, "Btn_Hint", "hint", 620, 22, Tone.Marigold);
        // The badge is named before the label is made, so Bulbs is the round ground and Txt_Bulb
        // the number on it.
        root.Picture("skin/badge/plum", 676, 78, 36, 36).Named("Bulbs").Label("0", 0, 0, 36, 36, 20).Named("Txt_Bulb")
            .With<Text>(text => (text.Color, text.Wraps, text.LeastSize) = (Color.White, false, 12));

        // One room holds ground, text and owl, so the whole hint can be shown or hidden at once.
        var hint = root.Room("PL_Hint", 60, 1130, 600, 110);
        hint.Picture("skin/panel/night", 0, 0, 600, 110);
        hint.Label("", 24, 12, 552, 86, 27).Named("Txt_Hint").With<Text>(text => (text.Color, text.LeastSize) = (Color.White, 18));
        hint.Picture("portraits/owl", 230, -18, 140, 140).Named("Img_Hint");
        // These have no use on this screen but must exist for the code that looks them up. As they
        // are hidden, they may share one spot.
        foreach (var unused in new[] { "Btn_Skip", "Img_ADS", "Img_Ad_Load", "Img_Ad_Load1" })
            root.Picture("skin/badge/plum", 620, 120, 72, 72).Named(unused).Hidden();
        // Relies on the loop above having made Btn_Skip; without that name there would be nothing
        // to add the button to.
        root.Object.Transform.Find("Btn_Skip")!.Object.Add<Button>();
    }

    private static void Hint(Place root)
    {
        Full(root).With<HintPanel>();
        Veil(root);
        // Made after the veil, so that it stays bright and its button can be reached.
        var body = Body(root, 60, 440, 600, 380);
        body.Label("", 40, 50, 520, 180, 32).Named("MainText");
        Press(body, "Btn_Sure", "OK", 190, 250, 220, Tone.Marigold);
    }

    private static void Result(Place root)
    {
        Full(root).With<ResultPanel>();
        Veil(root, 0x35206B, 0.55f);
        // A plain room named Body, not the cream panel that the helper Body would lay.
        var body = root.Room("Body", 0, 0, Width, Height);
        // Wider than the screen on purpose: -140 + 500 puts its middle at 360, where the professor
        // has his too.
        body.Picture("skin/win/rays", -140, 60, 1000, 1000);
        body.Picture("portraits/happy professor", 190, 300, 340, 340).With<Nod>(nod => (nod.Way, nod.Seconds) = (18, 0.32f));
        body.Picture("skin/cloth/plum", 70, 196, 580, 92).Label("", 24, 12, 532, 62, 34).Named("Text_Main")
            .With<Text>(text => (text.Color, text.LeastSize) = (Color.White, 20));
        body.Sign("IQ:0", 160, 636, 400, 64).Named("Txt_IQ");

        var rewards = body.Room("PL_ADS", 0, 744, Width, 110);
        Press(rewards, "Btn_Get", "+100", 100, 0, 240, Tone.Good).Picture("portraits/coin", 14, 18, 56, 56).Named("Img_Icon");
        Press(rewards, "Btn_GetDouble", "x3", 380, 0, 240, Tone.Plum, "video");
        rewards.Picture("portraits/hourglass", 630, 16, 60, 60).Named("Img_Ad_Load");
        // Lies exactly where PL_ADS lies, but holds nothing.
        body.Room("PL_Normal", 0, 744, Width, 110);
        // Matches the coin in TopBar: Count is given 400 and lays Img_Money at 404, 24, with a
        // size of 64. If one moves, the other must follow.
        body.Room("Target01", 404, 24, 64, 64);

        var next = Press(body, "Btn_Next", "Next", 180, 884, 360, Tone.Marigold, "play", 110);
        // Press names the button itself; the text within it needs a second name of its own.
        Name(next, "Txt_Next");
        var done = Press(body, "Btn_Com", "Complete", 260, 1024, 200, Tone.Sand, null, 64);
        Name(done, "Txt_Com");
        Sign(body, "Btn_Replay", "retry", 80, 900);
        Sign(body, "Btn_ReturnToHome", "home", 560, 900);
        Press(body, "Btn_RemoveADS", "No ads", 240, 1120, 240, Tone.Sand).Hidden();
    }

    private static void TopBar(Place root)
    {
        Full(root).With<TopBarPanel>();
        Count("Img_Bulb", "portraits/light bulb", "Txt_Bulb", 150);
        Count("Img_Money", "portraits/coin", "Txt_Money", 400);

        // Everything hangs on left: for the coins the pill is at 400, the picture at 404 and the
        // number at 470.
        void Count(string icon, string picture, string text, float left)
        {
            root.Picture("skin/pill/dark", left, 26, 180, 60);
            root.Picture(picture, left + 4, 24, 64, 64).Named(icon);
            // Without wrapping, a long number stays on one line and gives way in size, down to 18.
            root.Label("", left + 70, 34, 100, 44, 30).Named(text).With<Text>(text => (text.Color, text.Wraps, text.LeastSize) = (Color.White, false, 18));
        }
    }

    private static void Main(Place root)
    {
        Full(root).With<MainPanel>();
        Veil(root, 0x35206B, 0.35f);
        var body = root.Room("Body", 0, 0, Width, Height);
        Sign(root, "Btn_Return", "back", 20, 22);
        // The first entry is also the one shown before any language is chosen, so English must
        // stay in front or the picture changes.
        var titles = new[] { (LanguageType.en_us, "en"), (LanguageType.zh_cn, "zh"), (LanguageType.es_es, "es"), (LanguageType.pt_pt, "pt") };
        body.Picture(Title(titles[0].Item2), 60, 130, 600, 130).With<I18nImgSwitch>(switcher => switcher.languageList =
            [.. titles.Select(title =>
                new I18nImgSwitch.LanguageImgItem { languageType = title.Item1, gamekeyList = [new() { sprite = root.SpriteOf(Title(title.Item2)) }] })]);
        Friend("SKL_Relax", "owl", 50, 310, 320);
        Friend("SKL_Jiansheng", "professor", 350, 310, 320);
        Name(Press(body, "Btn_Start", "START", 160, 740, 400, Tone.Marigold, "play", 120), "Text_Start");
        Name(Press(body, "Btn_Level", "Quiz", 210, 892, 300, Tone.Plum, null, 92), "Text_Quiz");
        // The three signs are 100 wide with gaps of 50, from 160 to 560, which centres them at
        // 360.
        Sign(body, "Btn_SignIn", "calendar", 160, 1036, null, 100);
        Sign(body, "Btn_Shop", "shop", 310, 1036, null, 100);
        Sign(body, "Btn_Setting", "gear", 460, 1036, null, 100);
        // The dot sits on the upper right corner of its sign: 160 + 70 = 230 here, 310 + 70 = 380
        // for the shop. Made after the signs, it lies on top of them.
        Reminder("Img_Red_Sign", 230);
        Reminder("Img_Red_Shop", 380);
        Press(body, "Btn_Ad", "No ads", 240, 1160, 240, Tone.Sand).Hidden();

        void Reminder(string name, float x) =>
            body.Picture("skin/pill/cream", x, 1026, 34, 34).Named(name).With<Image>(dot => dot.Color = Color.Rgb(0xE8473F));

        // A portrait that can be pressed: it needs both the button and an image that catches the
        // pointer.
        void Friend(string name, string toy, float x, float y, float size) =>
            body.Picture($"portraits/{toy}", x, y, size, size).Named(name).With<Image>(image => image.CatchesPointer = true).With<Button>();
    }

    private static void Levels(Place root)
    {
        Full(root);
        Veil(root, 0x35206B, 0.35f);
        Sign(root, "Btn_Return", "back", 20, 22);
        var body = Body(root, 40, 150, 640, 1080);
        body.Picture("skin/cloth/plum", 170, -34, 300, 80).Label("", 10, 10, 280, 52, 36).Named("Txt_Title").With<Text>(text => text.Color = Color.White);
        // The list is made inside the body, so its place at 24, 44 counts from the corner of the
        // panel, with 24 left over on the right.
        var list = root.Widgets.List(body.Object.Transform, new(592, 1010));
        list.Rectangle.At(24, 44, 592, 1010);
        // Named for the code that looks for it; the list must have come with a vertical bar.
        list.VerticalBar!.Object.Name = "Scrollbar Vertical";
        var grid = new SceneObject("Grid", typeof(Rectangle), typeof(GridLayout), typeof(SizeFitter));
        // The height follows the number of items, so the content can outgrow the list and be
        // scrolled.
        grid.Get<SizeFitter>()!.Height = FitMode.Preferred;
        // Takes the pose relative to its new parent instead of holding on to its place in the
        // world.
        grid.Transform.SetParent(list.Content, keepPose: false);
        root.With<KeshPuzzlewick.Scripts.UI.LevelPanel>(panel =>
        {
            // The panel gets the grid handed over as a field, so the grid must be complete before
            // this step.
            panel.content = grid.Get<GridLayout>();
            // The same size as LevelItem. Four cells and three gaps take 4 * 122 + 3 * 16 = 536 of
            // the 592 points.
            panel.content!.CellSize = new(122, 122);
            panel.content.Spacing = new(16, 16);
            panel.content.Columns = 4;
            // Whoever has just begun finds the list a little moved.
            panel.content.Padding = new(0, 0, 0, 44);
        });
    }

    private static void LevelItem(Place root)
    {
        // Keep this size equal to the cells of the grid in Levels.
        root.With<Rectangle>(area => area.Size = new(122, 122)).With<Image>(image => image.Sprite = root.SpriteOf("skin/card/level-player")).With<Button>();
        // All three badges lie on the same spot, ending at 118 of 122, so hiding the others
        // decides which one is seen.
        Mark("check", Tone.Good);
        Mark("play", Tone.Marigold);
        Mark("lock", Tone.Night);
        root.Sign("Quiz1", 3, 40, 116, 28).Named("Txt_Index").With<Text>(text => text.LeastSize = 18);

        void Mark(string icon, Tone tone)
        {
            // The name goes to the badge, not to the icon in it, so hiding it takes both away.
            var badge = root.Picture("skin/badge/" + tone.Name, 76, 76, 42, 42).Named(icon);
            badge.Picture("skin/icon/" + icon, 9, 9, 24, 24).With<Image>(sign => sign.Color = Color.White);
        }
    }

    private static void SignIn(Place root)
    {
        Full(root).With<SignInPanel>();
        Veil(root);
        var body = Body(root, 40, 220, 640, 900);
        body.Picture("skin/cloth/plum", 120, -36, 400, 84).Picture("skin/icon/calendar", 172, 14, 52, 52).With<Image>(sign => sign.Color = Color.White);
        Sign(body, "Btn_Return", "cross", 556, -30);
        for (var day = 1; day <= 7; day++)
        {
            // Days 1 to 6 fill two rows of three: day 5 gets column 1 and row 1, so it lies at
            // 230, 284. Day 7 ignores both values.
            var column = (day - 1) % 3;
            var row = (day - 1) / 3;
            // The wide tile spans the three columns: 36 + 2 * 194 + 180 = 604, the same as 36 +
            // 568. It starts at 500, 20 below the second row.
            var tile = day == 7 ? body.Picture("skin/tile/orange", 36, 500, 568, 170)
                : body.Picture("skin/tile/blue", 36 + column * 194, 72 + row * 212, 180, 196);
            tile.Named($"Img_Item{day}");
            // The last one is wide and low: there they stand side by side.
            var left = day == 7 ? 194 : 0;
            // The shift of 194 keeps bulb and check in the middle: 90 of 180 on a small tile, 284
            // of 568 on the wide one.
            tile.Picture("portraits/light bulb", left + 44, day == 7 ? 36 : 44, 92, 92).Named("Img_Bulb");
            (day == 7 ? tile.Sign("", 54, 62, 140, 34) : tile.Sign("", 20, 6, 140, 26)).Named("Txt_Day");
            (day == 7 ? tile.Sign("", 384, 58, 120, 42) : tile.Sign("", 30, 128, 120, 32)).Named("Txt_Count");
            // Made after bulb and texts to dim them, and before the check, which therefore stays
            // bright.
            tile.Picture("skin/tile/locked", 0, 0, day == 7 ? 568 : 180, day == 7 ? 170 : 196).Named("Img_Mask").With<Image>(mask => mask.Opacity = 0.6f);
            tile.Picture("skin/icon/check", left + 54, 58, 72, 72).Named("Img_check").With<Image>(check => check.Color = Color.Rgb(0x2CC295));
        }

        Name(Press(body, "Btn_Get", "Get", 60, 730, 260, Tone.Marigold), "Txt_Get");
        Name(Press(body, "Btn_GetDouble", "x2", 350, 730, 230, Tone.Plum, "video"), "Txt_DGet");
        body.Picture("portraits/hourglass", 560, 690, 56, 56).Named("Img_Ad_Load");
        // Takes up the strip of the two buttons: both run from 60 to 580, and its height from 700
        // to 850 encloses theirs.
        var wait = body.Room("Img_Time", 60, 700, 520, 150);
        wait.Label("", 0, 0, 520, 84, 25).Named("Txt_NextDay");
        wait.Label("", 0, 84, 520, 56, 40).Named("Txt_Time");
    }

    private static void Shop(Place root)
    {
        Full(root).With<ShopPanel>();
        Veil(root);
        var body = Body(root, 40, 200, 640, 900);
        body.Picture("skin/cloth/plum", 120, -36, 400, 84).Picture("skin/icon/shop", 172, 14, 52, 52).With<Image>(sign => sign.Color = Color.White);
        Sign(body, "Btn_Close", "cross", 556, -30);
        for (var pack = 1; pack <= 5; pack++)
        {
            // One box every 160 points, 144 high: box 5 starts at 714 and ends at 858 of the 900.
            var box = body.Picture("skin/panel/sand", 36, 74 + (pack - 1) * 160, 568, 144).Named($"box{pack}");
            box.Picture("portraits/light bulb", 26, 22, 100, 100).Named("img_Bulb");
            box.Label("", 140, 42, 150, 60, 44).Named("lab_Bulb");
            // Only the first pack is named for an advert; the others carry their number, from
            // Btn_GetByMoney2 to Btn_GetByMoney5.
            var button = Press(box, pack == 1 ? "Btn_GetByAd" : $"Btn_GetByMoney{pack}", "0", 330, 30, 210, pack == 1 ? Tone.Marigold : Tone.Night,
                pack == 1 ? "video" : "coins", 84);
            // The same name appears in every box, so it is unique only below its own button.
            Name(button, "lab_text");
        }

        body.Picture("portraits/hourglass", 560, 60, 56, 56).Named("Img_Ad_Load");
    }

    private static void Settings(Place root)
    {
        Full(root).With<SettingPanel>();
        Veil(root);
        var body = Body(root, 90, 300, 540, 720);
        body.Picture("skin/cloth/plum", 90, -36, 360, 84).Picture("skin/icon/gear", 154, 14, 52, 52).With<Image>(sign => sign.Color = Color.White);
        Sign(body, "Btn_Close", "cross", 456, -30);
        foreach (var (number, (name, text, icon)) in new[]
        {
            ("Btn_Music", "Music", "music"), ("Btn_Sound", "Sounds", "sound"), ("Btn_Shake", "Effects", "vibration"),
            ("Btn_English", "English", "globe"), ("Btn_Spanish", "Español", "globe"), ("Btn_Portuguese", "Português", "globe"),
        }.Index())
        {
            // Numbers count from 0. From the fourth row on, 14 more points set the languages apart
            // from the switches: row 3 lies at 392, and row 5 ends at 684 of 720.
            var row = body.Picture("skin/panel/sand", 40, 72 + number * 102 + (number > 2 ? 14 : 0), 460, 88).Named(name);
            row.With<Image>(ground => ground.CatchesPointer = true).With<Button>();
            row.Picture("skin/icon/" + icon, 24, 24, 40, 40).With<Image>(sign => sign.Color = Look.Ink);
            row.Label(text, 84, 20, 240, 48, 32).With<Text>(label => label.Alignment = TextAlignment.MiddleLeft);
            // Img_Done is the badge; the check is its child and vanishes with it.
            row.Picture("skin/badge/good", 390, 20, 48, 48).Named("Img_Done").Picture("skin/icon/check", 10, 10, 28, 28)
                .With<Image>(sign => sign.Color = Color.White);
        }
    }

    private static void AdLoading(Place root)
    {
        Full(root).With<AdLoadingPanel>();
        Veil(root);
        root.Picture("portraits/hourglass", 285, 460, 150, 150);
        root.Sign("", 60, 640, 600, 36).Named("Txt_Loading");
    }

    private static void AdMask(Place root)
    {
        Full(root).With<AdMaskPanel>();
        // The veil is all there is: it keeps touches from the screens below.
        Veil(root);
    }

    private static void AdFail(Place root)
    {
        Full(root).With<AdFailPanel>();
        Veil(root);
        var body = Body(root, 60, 440, 600, 380);
        // The three labels start empty, for the code of the panel to fill in.
        body.Label("", 40, 40, 520, 60, 44).Named("Txt_Oh");
        body.Label("", 40, 110, 520, 50, 28).Named("Txt_Fail");
        body.Label("", 40, 160, 520, 50, 28).Named("Txt_Try");
        Press(body, "Btn_Sure", "OK", 190, 250, 220, Tone.Marigold);
    }

    /// <summary>
    /// Shares its name with the writer of Text_Title; the argument, or the delegate type in All,
    /// decides which one is meant.
    /// </summary>
    private static string Title(string language) => "skin/teaser/title " + language;

    /// <summary>
    /// Stretches the place over its parent and hands it back, so that a panel component can be
    /// added in the same chain.
    /// </summary>
    private static Place Full(Place place) => place.With<Rectangle>(area => area.Fill());

    /// <summary>Darkens what lies below, and keeps fingers from it.</summary>
    private static void Veil(Place root, int color = 0x241A40, float opacity = 0.6f)
    {
        // The size given here is soon replaced: Fill with -200 lets the veil reach 200 points past
        // each edge, so other screen shapes show no bright border.
        var veil = root.Room("Veil", 0, 0, Width, Height).With<Image>(image => image.Color = Color.Rgb(color, opacity));
        ((Rectangle)veil.Object.Transform).Fill(-200, -200, -200, -200);
    }

    /// <summary>
    /// Parts laid on it count from its own corner, so a negative y, as with the cloths and crosses,
    /// sticks out above the panel.
    /// </summary>
    private static Place Body(Place root, float x, float y, float width, float height) => root.Picture("skin/panel/cream", x, y, width, height).Named("Body");

    private static void Sign(Place place, string name, string icon, float x, float y, Tone? tone = null, float size = 80) =>
        Lay(place, place.Widgets.SignButton(place.Object.Transform, icon, size, tone), name, x, y, size, size);

    /// <summary>
    /// The letters take 0.4 of the height: 48 for a button of 120, 38.4 for the usual 96. The place
    /// is returned so that Name can reach the text inside.
    /// </summary>
    private static Place Press(Place place, string name, string text, float x, float y, float width, Tone tone, string? icon = null, float height = 96) =>
        Lay(place, place.Widgets.Button(place.Object.Transform, text, tone, new(width, height), height * 0.4f, icon), name, x, y, width, height);

    /// <summary>The text of a button, for code that writes it.</summary>
    private static void Name(Place button, string name) => button.Object.GetBelow<Text>(true)!.Object.Name = name;

    /// <summary>
    /// The last step for widgets, which arrive without the name and place that the screen needs.
    /// The widget must already hang below its parent and have a Rectangle, or the cast throws.
    /// </summary>
    private static Place Lay(Place place, Component made, string name, float x, float y, float width, float height)
    {
        made.Object.Name = name;
        ((Rectangle)made.Transform).At(x, y, width, height);
        return place.Of(made.Object);
    }
}
