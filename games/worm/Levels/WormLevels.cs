/*
 * Builds the scene of the worm game: managers, skins, backdrops, camera, keys, hidden templates of
 * the pieces and one hidden level for each WormBoard. Entry goes through it in order, since the
 * grounds are put into the Pieces group and each level is handed one of those grounds. Level
 * copies a board's rows and solution into a GridWormQuibLevel and adds what the first levels
 * teach. Worm, dog and cat share Skin, which is given a function that finds the head for a mood.
 */
using DiviveZeri.JaroGridWorm;
using DiviveZeri.JaroGridWorm.QuibG;
using Quib;

namespace Content.WormGame;

/// <summary>The garden in which the worm looks for its way home.</summary>
public static class WormLevels
{
    /// <summary>
    /// Up and Down lie 112 apart in Keys and the lower keys 120, so anything above 112 makes Up and
    /// Down overlap.
    /// </summary>
    private const float KeySize = 108;

    /// <summary>Where a shadow of the worm shows the first steps.</summary>
    private const int GhostLevel = 2;

    /// <summary>
    /// Cut from the front of the board's Way, which must be at least this long, or the slice in
    /// ShowTheWay throws.
    /// </summary>
    private const int GhostSteps = 3;

    /// <summary>Where one learns to take a step back.</summary>
    private const int UndoLevel = 3;

    /// <summary>Where it crawls, four levels each, and on what.</summary>
    private static readonly (string Name, string Ground)[] Places =
        [("day", "earth"), ("jungle", "jungle earth"), ("harbour", "plank earth"), ("canyon", "sand earth"), ("candy fair", "waffle earth"),
            ("night garden", "night earth")];

    /// <summary>
    /// The first column is the key by which Level asks for a line: "step" and "undo" must stay the
    /// same in both places.
    /// </summary>
    private const string Texts = """
        What is said about the keys.
        key,zh,en
        step,先往左走一步,Try a step to the left
        undo,走错了？退回一步！,Wrong way? This takes it back
        """;

    /// <summary>Where the keys lie, from the upper left corner.</summary>
    private static readonly (string Name, string Icon, float X, float Y)[] Keys =
    [
        ("Up", "arrow-up", 306, 912), ("Left", "arrow-left", 186, 1024), ("Down", "arrow-down", 306, 1024), ("Right", "arrow-right", 426, 1024),
        ("Undo", "undo", 576, 1024),
    ];

    [Scene("divivezeri/jarogridworm/entry.prefab")]
    public static void Entry(Place game)
    {
        game.Root<QuibGame>(Texts).Hears(("default_ui_click", "pop 1"), ("Zipper_02", "fall"));
        game.Group("Flow").With<ProgressMgr>().With<GridMgr>().With<ConfigMgr>();
        // The order counts: the worm goes in first, and Level picks it with skinIndex 0.
        game.Group("Skins").With<WormSkinMgr>(skins => skins.soList.AddRange([Worm(game), Pet(game, "dog", "juicy ham"), Pet(game, "cat", "dried fish")]));
        game.Song("caterpillar");
        var places = game.Group("Places").With<BgMgr>();
        foreach (var (name, _) in Places)
        {
            // Each backdrop needs a child called "far-hills" with a SpriteRenderer that has a
            // sprite; without it the scene fails here.
            var hills = places.Backdrop(name).Drifts("clouds").Hidden().Object.Transform.Find("far-hills")!.Object;
            // They are far away: they go some of the way with the worm.
            var strip = hills.Get<SpriteRenderer>()!;
            // Tiled repeats the picture over three times its width instead of stretching it.
            strip.Style = SpriteStyle.Tiled;
            strip.Size = new(3 * strip.Sprite!.Size.X, strip.Sprite.Size.Y);
            var scroll = hills.Add<DiviveZeri.JaroGridWorm.ScrollBackground>();
            scroll.parallaxEffectMult = new(0.6f, 0);
            scroll.effectY = false;
        }

        var camera = game.FlatCamera().Object.Get<Camera>();
        game.Group("Cameras").With<CameraMgr>(cameras => (cameras.mainCam, cameras.leash) = (camera, new(0.25f, 0.2f)));
        AddKeys(game);
        var pieces = game.Group("Pieces").Hidden();
        AddPieces(pieces);
        // ToArray builds each ground once, here. A lazy query would build new walls whenever it is
        // gone through.
        var grounds = Places.Select(place => Ground(pieces, place.Ground)).ToArray();
        var levels = game.Group("Levels");
        levels.With<QuibLevelMgr>(manager =>
        {
            // Level numbers start at 1, boards at 0. The whole-number division shares the boards
            // out among the places: with 24 boards and 6 grounds, i = 3 gives 18 / 24 = 0 and i =
            // 4 gives 24 / 24 = 1. Another board moves these borders: with 25, i = 4 still gives
            // 0.
            for (var i = 0; i < WormBoards.All.Length; i++)
                manager.levelParts[i + 1] = Level(levels.Group($"Template {i + 1}").Hidden(), i + 1, WormBoards.All[i],
                    grounds[i * grounds.Length / WormBoards.All.Length]);
        });
    }

    private static GridWormQuibLevel Level(Place place, int number, WormBoard board, Wall ground)
    {
        place.With<GridWormQuibLevel>(level =>
        {
            level.levelIndex = number;
            level.board = [.. board.Rows];
            level.solution = board.Way;
            level.ground = ground;
        });
        // ShowTheWay sets copyDataSo, and so does the undo lesson below. The two levels must
        // therefore differ, or the later one replaces the ghost's steps.
        if (number == GhostLevel) ShowTheWay(place, board);
        if (number == UndoLevel)
            place.With<GridWormQuibLevel>(level => level.copyDataSo = new() { keyList = [new(EUIKey.Left, "step"), new(EUIKey.Back, "undo")] });
        // First lessons are for worms.
        if (number <= UndoLevel) place.With<GridWormQuibLevel>(level => level.skinIndex = 0);
        place.With<GameSigns>(signs => (signs.Goal, signs.Level) = ("Crawl home", $"{number} · {board.Name}"));
        return place.Object.Get<GridWormQuibLevel>()!;
    }

    /// <summary>
    /// Plays the first steps on a bare list of cells, head first, and keeps the list after each
    /// step. GhostSteps = 3 gives four lists, with the start. Leaves, falls and walls are not
    /// reckoned with, so the first steps of the board must do without them.
    /// </summary>
    private static void ShowTheWay(Place place, WormBoard board)
    {
        // Rows are written from the top, but Y grows upwards, so the row is turned over: in a
        // board of four rows the top one is Y = 3. Letters a to e count as worm.
        var cells = new List<Cell>();
        for (var row = 0; row < board.Rows.Length; row++)
            for (var column = 0; column < board.Rows[row].Length; column++)
                if (board.Rows[row][column] is >= 'a' and < 'f') cells.Add(new(column, board.Rows.Length - 1 - row));
        // The cells were found row by row. Sorting by letter puts the head, a, at index 0, where
        // the steps below expect it.
        cells.Sort((one, other) => LetterAt(one).CompareTo(LetterAt(other)));
        var way = new WormCopyDataSo { copyDataListList = [new() { list = [.. cells] }] };
        foreach (var step in board.Way[..GhostSteps])
        {
            var dir = step switch { 'U' => Cell.Up, 'D' => Cell.Down, 'L' => Cell.Left, _ => Cell.Right };
            // The head goes one on, each part takes the place of the one before it, and the last
            // place is dropped. From (0,3), (1,3) a step up gives (0,4), (0,3).
            cells = [cells[0] + dir, .. cells[..^1]];
            way.copyDataListList.Add(new() { list = [.. cells] });
        }

        var head = Shadow("long worm head", 0.62f);
        var part = Shadow("long worm body", 0.46f);
        var ghost = place.Group("Ghost").Hidden().With<WormCopy>(copy =>
        {
            copy.head = head;
            copy.partTemplate = part;
            copy.interval = 0.5f;
        });
        place.With<GridWormQuibLevel>(level => (level.copyDataSo, level.wormCopyTemplate) = (way, ghost.Object.Get<WormCopy>()));

        SceneObject Shadow(string toy, float radius) =>
            place.Disc(toy, radius, 5).Hidden().With<SpriteRenderer>(picture => picture.Color = new(1, 1, 1, 0.5f)).Object;

        // Turns Y back into a row, the reverse of the sum that made the cells.
        char LetterAt(Cell cell) => board.Rows[board.Rows.Length - 1 - cell.Y][cell.X];
    }

    private static void AddKeys(Place game)
    {
        var keys = game.Room("Keys", 0, 0, 720, 1280);
        // The buttons keep the order of Keys, and both UIMgr and the lesson below take them by
        // index. A change of order there has to be followed here. ToArray also sees to it that
        // each button is made only once.
        var buttons = Keys.Select(key =>
        {
            var button = game.Widgets.SignButton(keys.Object.Transform, key.Icon, KeySize, key.Name == "Undo" ? Tone.Plum : Tone.Cream);
            // WormPage.Press asks for the keys by these names.
            button.Object.Name = key.Name;
            button.Rectangle.At(key.X, key.Y, KeySize, KeySize);
            return button;
        }).ToArray();
        var hint = game.HintPill(120, 1176, 480).Hidden().Label("", 60, 4, 404, 52, 25).Part<Text>(text => text.Color = Color.White);
        game.Group("Interface").With<UIMgr>(signs =>
        {
            signs.up = buttons[0];
            signs.left = buttons[1];
            signs.down = buttons[2];
            signs.right = buttons[3];
            signs.back = buttons[4];
            signs.tutText = hint;
        });
        // 2 is Down and 3 is Right, the first two different steps of the first board, "DRRRD":
        // down onto the leaf, then across the gap.
        var lesson = game.Teaches<ButtonTutorial>(Press(2, " Eat the leaf"), Press(3, " Now you are long enough!"));
        var finger = lesson.Room("Finger", 0, 0, 0, 0);
        finger.Picture("skin/hint/point", 4, 4, 116, 96).With<GuideHand>(hand => hand.Seconds = 0.2f);
        lesson.With<ButtonTutorial>(steps => steps.hand = finger.Object.Transform);
        // One still sees whom it is about.
        lesson.Object.Transform.FindDeep("Dark")!.Object.Get<Image>()!.Color = Color.Rgb(0x523799, 0.42f);

        // An arrow would lie on the keys around it.
        TutorialStep Press(int key, string words) =>
            new() { textInfo = words, target = buttons[key].Transform, size = 0.09f, module = ETutorialModule.Highlight | ETutorialModule.Popup };
    }

    private static void AddPieces(Place place)
    {
        // The part comes before the worm, which takes it as its template.
        var part = Piece<WormPart>(place, null);
        var worm = place.Group("Worm").Hidden().With<Worm>(worm => worm.wormPartTemplate = part);
        // A null toy leaves the picture empty. Models for worm parts, food and home are held by
        // the skins instead.
        place.With<WormPieces>(all =>
        {
            all.worm = worm.Object.Get<Worm>();
            all.box = Piece<Box>(place, "push box");
            all.food = Piece<Food>(place, null);
            all.thorns = Piece<Dici>(place, "thorns");
            all.gear = Piece<Chilun>(place, "biting gear");
            all.home = Piece<WinPort>(place, null);
            all.wall = Ground(place, "earth");
        });
    }

    /// <summary>
    /// The toy must have four children with these names. The list keeps their order: 0 bottom, 1
    /// left, 2 top, 3 right.
    /// </summary>
    private static Wall Ground(Place pieces, string toy)
    {
        var wall = Piece<Wall>(pieces, toy);
        wall.edges = [.. new[] { "bottom", "left", "top", "right" }.Select(edge => wall.rotator!.FindDeep(edge)!.Object)];
        return wall;
    }

    /// <summary>
    /// The picture is a child of its own and becomes the rotator, so it can be turned or hidden
    /// apart from the piece. Box.IsShown does that: the picture goes, the piece stays active.
    /// </summary>
    private static T Piece<T>(Place pieces, string? toy) where T : GridMono
    {
        var piece = pieces.Group(typeof(T).Name).Hidden();
        var picture = piece.Group("Picture");
        if (toy != null) picture.Put($"close/{toy}").Turned(180);
        return piece.Part<T>(made => made.rotator = picture.Object.Transform);
    }

    /// <summary>
    /// The worm has a model for each mood, told apart by the start of its name: Grin gives
    /// "close/happy long worm head", Smile takes no prefix.
    /// </summary>
    private static WormSkinSo Worm(Place game) => Skin(game, "worm", "Munch", "juicy leaf", "apple home", look => game.Art<SceneObject>($"close/{look switch
    {
        Mood.Surprised => "hungry ",
        Mood.Grin => "happy ",
        Mood.Scared => "dizzy ",
        _ => "",
    }}long worm head"));

    /// <summary>
    /// A pet has one head model, put into the hidden group anew for each mood asked for. Skin asks
    /// four times, so there are four heads.
    /// </summary>
    private static WormSkinSo Pet(Place game, string name, string food)
    {
        var faces = game.Group($"Faces of a {name}").Hidden();
        return Skin(game, name, "", food, "pet home", mood => faces.Put($"close/long {name} head").Feels(mood).Object);
    }

    private static WormSkinSo Skin(Place game, string name, string voice, string food, string home, Func<Mood, SceneObject> face)
    {
        // Fetched once and shared by the face and both head presets, so that a pet does not get
        // further heads for them.
        var usual = face(Mood.Smile);
        return new()
        {
            Name = name,
            face = usual, eat = face(Mood.Surprised), win = face(Mood.Grin), lose = face(Mood.Scared),
            isDog = name == "dog", voice = voice, food = game.Art<SceneObject>($"close/{food}"), home = game.Art<SceneObject>($"close/{home}"),
            partPresetList =
            [
                new(EWormPart.Head, ENear.None, ENear.Left, usual, true),
                new(EWormPart.Head, ENear.None, ENear.None, usual, true),
                new(EWormPart.Tail, ENear.Left, ENear.None, Model("tail"), true),
                new(EWormPart.Body, ENear.Left, ENear.Right, Model("body")),
                new(EWormPart.Body, ENear.Left, ENear.Down, Model("bend")),
            ],
        };

        SceneObject Model(string part) => game.Art<SceneObject>($"close/long {name} {part}");
    }
}
