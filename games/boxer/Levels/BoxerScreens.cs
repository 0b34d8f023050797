/*
 * Builds the user interface: live canvases, and templates of windows, shared parts and pictures
 * for the pool. Add makes one canvas for each WindowType and puts the purse on one of them.
 * AddWindows makes each window through Window, which returns its inner Root for the matching
 * method to fill. Positions are given in a room of 720 by 1280, counted from the top left with y
 * downwards, whereas the outlines and the ways of the guiding hand have y upwards. Objects are
 * named with care, since names are how they are found.
 */
using RazoRadidEnter;

namespace Content.BoxerGame;

/// <summary>What lies over the arena.</summary>
internal static class BoxerScreens
{
    private const float DotDistance = 34;

    /// <summary>The middle of the place where one draws.</summary>
    private static readonly Vector2 Middle = new(352, 910);

    /// <summary>
    /// The text is both the label and the name of the card's room, so changing the wording renames
    /// the object too.
    /// </summary>
    private static readonly (string Picture, string Text)[] Helps = [("golden glove", "No pain"), ("boxing glove", "Big gloves"), ("baseball bat", "A weapon")];

    /// <summary>Who looks out of the arrows: templates of fighters, and their portraits.</summary>
    private static readonly (string Fighter, string Toy)[] Faces =
    [
        ("timid boxer", ""), ("harbour boxer", ""), ("masked wrestler", ""), ("biker", ""), ("heavy wrestler", ""), ("iron boxer", ""),
        ("Enemy", "harbour boxer"), ("EnemyBoss", "boxing king"), ("EnemyCannon", "cannon"),
    ];

    public static void Add(Place game)
    {
        var root = game.Group("Windows");
        // Names come in the order of the enum's values, so the canvases get orders 20, 21, 22 and
        // so on, later ones on top. ToArray also makes the lazy Select run, once; without it no
        // canvas would be built here.
        var canvases = Enum.GetNames<WindowType>().Select((name, i) => root.Group(name).With<Canvas>(canvas => canvas.Order = 20 + i)
            .With<CanvasScaler>().With<CanvasRaycaster>().Object.Get<Canvas>()!).ToArray();
        root.With<UIRootTwoD>(all =>
        {
            // Taken by position, so WindowType needs at least four members, and their order must
            // fit these four fields.
            all.normalCanvas = canvases[0];
            all.modalCanvas = canvases[1];
            all.tipCanvas = canvases[2];
            all.systemCanvas = canvases[3];
        });
        // The third canvas has order 22, above those at 20 and 21, so the purse stays in sight
        // over normal and modal windows.
        AddPurse(game.Of(canvases[2].Object));
    }

    public static void AddWindows(Place windows)
    {
        // Made a rectangle first, since the windows inside are rectangles that Fill stretches to
        // their parent.
        windows.With<Rectangle>();
        AddMain(Window<MainWindow>(windows, OpenAnimType.ScaleAndAlpha));
        AddBattle(Window<BattleWindow>(windows, OpenAnimType.Alpha));
        Window<LoadingWindow>(windows, OpenAnimType.Alpha).Sign("...", 60, 600, 600, 60);
        AddGameOver(Window<GameOverWindow>(windows, OpenAnimType.Alpha));
    }

    /// <summary>Parts that windows and the purse take from the pool.</summary>
    public static void AddParts(Place templates)
    {
        var parts = templates.Group("Parts").With<Rectangle>();
        parts.Picture("portraits/coin", 0, 0, 44, 44).Named("Coin");
        Fill(parts.Room("WindowClose", 0, 0, 720, 1280)).With<TouchArea>().With<Button>();
        Fill(parts.Room("WindowMask", 0, 0, 720, 1280)).With<Image>(mask => mask.Color = Color.Black.Fade(0.5f));
        // Both were built in Parts for its rectangle; now they move up to stand directly among the
        // templates, while Coin stays. They are found by name, so these strings must match those
        // given above.
        foreach (var name in new[] { "WindowClose", "WindowMask" }) parts.Object.Transform.Find(name)!.SetParent(templates.Object.Transform, keepPose: false);
    }

    public static void AddPictures(Place art)
    {
        var pack = art.Group("UI");
        foreach (var (name, path) in new[]
        {
            ("bgUnChoose", "skin/big-button/cream"), ("bgChoose", "skin/big-button/good"), ("Success", "portraits/gold cup"), ("Lose", "portraits/timid boxer"),
            ("coin", "portraits/coin"), ("star", "portraits/star"),
        }) Keep(pack, name, path);
        var faces = art.Group("Avatar");
        // An empty toy means the portrait bears the fighter's own name: "biker" takes
        // portraits/biker, but "Enemy" takes portraits/harbour boxer.
        foreach (var (fighter, toy) in Faces) Keep(faces, fighter, $"portraits/{(toy == "" ? fighter : toy)}");
    }

    /// <summary>
    /// The renderer serves as a holder: a picture is found by the object's name and read from its
    /// Sprite.
    /// </summary>
    private static void Keep(Place pack, string name, string path) => pack.Group(name).With<SpriteRenderer>(picture => picture.Sprite = pack.Art<Sprite>(path));

    /// <summary>
    /// Works only on a room whose transform is a Rectangle, as the cast throws otherwise. It
    /// returns the same room, so calls can be chained.
    /// </summary>
    private static Place Fill(Place room)
    {
        ((Rectangle)room.Object.Transform).Fill();
        return room;
    }

    /// <summary>With all that it shows in one room.</summary>
    private static Place Window<T>(Place windows, OpenAnimType animation) where T : BaseWindow
    {
        // The name comes from the type, as in Win_MainWindow, so renaming a window class renames
        // its template.
        var window = Fill(windows.Room($"Win_{typeof(T).Name}", 0, 0, 720, 1280)).With<CanvasGroup>().With<T>();
        window.With<WindowInfo>(info => (info.animType, info.group) = (animation, 1));
        // Callers get the inner Root, not the window; whoever needs the window itself must go to
        // its parent, as AddGameOver does.
        return Fill(window.Room("Root", 0, 0, 720, 1280));
    }

    private static void AddMain(Place root)
    {
        // Made before the button and the cards, so they lie over it and get their touches first;
        // it catches the rest of the screen.
        Fill(root.Room("anywhere", 0, 0, 720, 1280)).With<TouchArea>().With<PointerListeners>();
        AddPull(root.Of(root.Object.Transform.Find("anywhere")!.Object));
        root.Button("Fight!", 190, 1046, 340, 110).Named("btnStart").With<ButtonScale>(button => button.showHover = true);
        var cards = root.Room("boosts", 0, 780, 720, 250).Room("Upgrade", 0, 0, 720, 250);
        foreach (var (i, (picture, text)) in Helps.Index())
        {
            // Cards are 200 wide with gaps of 12, at 48, 260 and 472. The last ends at 672, which
            // leaves the same margin of 48 on the right.
            var card = cards.Room(text, 48 + i * 212, 0, 200, 230);
            var button = card.Button("", 0, 0, 200, 190, Tone.Cream).Named("btn");
            button.Picture($"portraits/{picture}", 45, 8, 110, 110);
            button.Label(text, 0, 118, 200, 40, 24);
            // Named applies to the badge, and the check is then put inside it, so hiding
            // iconActive hides both.
            card.Picture("skin/badge/marigold", 152, -12, 56, 56).Named("iconActive").Picture("skin/icon/check", 13, 13, 30, 30);
            var price = card.Picture("skin/pill/night", 46, 164, 108, 44).Named("txt");
            price.Picture("portraits/coin", 10, 6, 32, 32).Named("imgPrice");
            AddText(price, "txtPrice", 44, 0, 56, 44, 24);
        }
    }

    private static void AddBattle(Place root)
    {
        var arrows = root.Room("Arrows", 0, 150, 720, 520);
        // A room of no size in the middle of Arrows serves as the pivot, and the picture is
        // shifted by half its 64 to centre on it. Turning "dir" thus swings the arrow about its
        // own middle.
        var arrow = arrows.Room("dir", 360, 260, 0, 0).Picture("skin/hint/arrow", -32, -32, 64, 64).Named("imgArrow")
            .With<Image>(shown => shown.Color = Color.Rgb(0xE8473F));
        // Inside the arrow, 32 is its middle and 92 lies 28 below its lower edge, so the face goes
        // along with the arrow.
        var face = arrow.Room("face", 32, 92, 0, 0);
        face.Picture("skin/badge/enemy", -36, -36, 72, 72);
        face.Picture("portraits/biker", -31, -33, 62, 62).Named("imgFace");
        arrows.With<DirProxy>();

        var time = root.Picture("skin/pill/dark", 40, 118, 150, 38).Named("time");
        time.Picture("skin/icon/clock", 15, 8, 22, 22);
        AddText(time, "txtTime", 36, 0, 104, 38, 21);

        // Each lesson is a group under a CanvasGroup of its own, so it can be faded or shown as a
        // whole.
        AddPull(root.Room("Pull", 0, 0, 720, 1280).With<CanvasGroup>());
        AddShape(root.Room("Circle", 0, 0, 720, 1280).With<CanvasGroup>(), 32, 150);
        AddShape(root.Room("Triangle", 0, 0, 720, 1280).With<CanvasGroup>(), 3, 170);
        var tip = root.HintPill(90, 1176, 540).Named("tip").With<CanvasGroup>();
        AddText(tip, "txtTip", 56, 0, 472, 60, 24);
        AddWin(root.Room("Effect_Win", 60, 850, 600, 210));
        // Added last, so it lies over the lessons and the tip and gets the finger first. It starts
        // 200 down and ends at 200 + 1080 = 1280, leaving the top strip free.
        root.Room("imgCtrl", 0, 200, 720, 1080).With<TouchArea>().With<PointerListeners>();
    }

    /// <summary>Where the finger goes, and how.</summary>
    private static void AddPull(Place lesson)
    {
        const float from = 940, way = 190;
        // Goes up the screen from 850 while above 730, which gives dots at 850, 816, 782 and 748.
        // The hand's way is positive for the same direction, because its y points up.
        for (var y = from - 90; y > from - way - 20; y -= DotDistance) lesson.Picture("skin/hint/dot", 353, y, 14, 14);
        lesson.Picture("skin/hint/touch", 290, from - 70, 140, 140);
        lesson.Picture("skin/hint/point", 356, from - 4, 116, 96).With<GuideHand>(hand => (hand.Way, hand.Seconds) = (new(0, way), 0.45f));
    }

    /// <summary>A shape of dots, and a hand that draws it.</summary>
    private static void AddShape(Place lesson, int corners, float radius)
    {
        // One point more than there are corners, so the last falls on the first and the outline is
        // closed. It begins at the top and runs clockwise.
        var outline = Enumerable.Range(0, corners + 1).Select(i => MathF.SinCos(i * MathF.Tau / corners))
            .Select(point => new Vector2(point.Sin, point.Cos) * radius).ToArray();
        // The distance to the next dot, carried from side to side so that spacing stays even round
        // corners. A triangle's side is about 294.4: dots fall at 0 to 272, passed ends at 306,
        // and the next side starts at 11.6.
        var passed = 0f;
        for (var i = 0; i < corners; i++)
        {
            var side = outline[i + 1] - outline[i];
            // A dot due within the last unit is left to the next side, where passed then begins at
            // or just below zero, so no two dots crowd a corner.
            for (; passed < side.Length() - 1; passed += DotDistance)
            {
                var dot = outline[i] + side * (passed / side.Length());
                // Y is subtracted because the outline points up and the screen counts down; 7 is
                // half a dot, to centre it.
                lesson.Picture("skin/hint/dot", Middle.X + dot.X - 7, Middle.Y - dot.Y - 7, 14, 14);
            }

            passed -= side.Length();
        }

        // Starts near the top point of the outline. Its sides are the steps between neighbouring
        // points, so together they bring the hand back to where it began.
        lesson.Picture("skin/hint/point", Middle.X - 30, Middle.Y - radius - 10, 150, 124)
            .With<GuideHand>(hand => (hand.Sides, hand.Seconds) = ([.. outline.Skip(1).Zip(outline, (to, from) => to - from)], 1.4f));
    }

    private static void AddWin(Place banner)
    {
        banner.Sign("K.O.!", 0, 0, 600, 110).With<Text>(text => (text.Color, text.OutlineWidth) = (Color.Rgb(0xFFB01F), 6));
        banner.Picture("portraits/coin", 190, 148, 60, 60);
        AddNumber<AnimText>(banner, "txtGold", 262, 148, 200, 60, 50);
    }

    private static void AddGameOver(Place root)
    {
        // The info belongs to the window, one level above the Root received here.
        root.Of(root.Object.Parent!).With<WindowInfo>(info =>
        {
            info.windowType = WindowType.Modal;
            info.closeOnEmpty = true;
            info.mask = true;
        });
        root.Picture("portraits/gold cup", 260, 250, 200, 200).Named("imgFace");
        root.Room("title", 60, 470, 600, 110).Sign("", 0, 0, 600, 72).Named("txtDes");
        root.Button("Next", 190, 700, 340, 110).Named("btnNext");
    }

    private static void AddPurse(Place canvas)
    {
        // Ends at 530 + 150 = 680, so its margin of 40 on the right mirrors that of the clock in
        // the battle window.
        var purse = canvas.Picture("skin/pill/dark", 530, 118, 150, 38).Named("Purse");
        var coin = purse.Picture("portraits/coin", 4, 1, 36, 36);
        var number = AddNumber<BigNumAnimText>(purse, "txtGold", 44, 0, 96, 38, 21);
        // The view fills the whole canvas, not just the purse, and is given the coin and the
        // number directly instead of by name.
        Fill(canvas.Room("Coins", 0, 0, 720, 1280)).With<GoldView>(view => (view.imgCoin, view.txtGold) = ((Rectangle)coin.Object.Transform, number));
    }

    /// <summary>A text that counts, written as all are.</summary>
    private static T AddNumber<T>(Place on, string name, float x, float y, float width, float height, float size) where T : Text
    {
        var number = on.Room(name, x, y, width, height).Part<T>();
        number.Size = size;
        number.LeastSize = 12;
        number.Color = Color.White;
        number.Alignment = TextAlignment.MiddleLeft;
        number.Wraps = false;
        // Only large numbers are outlined: the 50 of the win banner gets 3, the 21 of the purse
        // gets none.
        number.OutlineWidth = size > 30 ? 3 : 0;
        number.OutlineColor = Look.Ink;
        return number;
    }

    private static void AddText(Place pill, string name, float x, float y, float width, float height, float size)
    {
        var text = pill.Widgets.Label(pill.Object.Transform, "", size, Color.White, TextAlignment.MiddleCenter);
        text.Object.Name = name;
        text.Rectangle.At(x, y, width, height);
    }
}
