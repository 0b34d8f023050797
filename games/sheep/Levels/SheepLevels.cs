/*
 * Builds the scenes of the sheep game in code: the root with its level table and sounds, the
 * interface, the post that a player sets, and one level for each Pasture. Build makes the grid,
 * the camera and the hill first, lets Sky and Ground fill in the hill's fields, and then reads the
 * board character by character into stones, sheep and wolves. Those pieces lie flat in whole
 * units, while only the hill is scaled to the screen. Level numbers start at 1 and must agree
 * between the table, the parcel paths and the order of Pasture.All.
 */
using DuvevorIzozozOV;

namespace Content.SheepGame;

/// <summary>Pastures on a hill like a quilt, at night. The rules lie flat in x and y; <see cref="QuiltHill"/> shows where that is on the hill.</summary>
public static class SheepLevels
{
    private const string Home = "divivezeri/duvevorizozozov/prefab/";
    /// <summary>
    /// The camera's tilt in degrees and its distance from the middle of the board; Sky uses both
    /// again to stay square to the view.
    /// </summary>
    private const float Down = 42, Far = 24;

    /// <summary>From which level on it rains, and from which it snows.</summary>
    private const int Rain = 6, Winter = 10;

    [Scene(Home + "gameroot.prefab")]
    public static void Root(Place root)
    {
        // Until the level brings its own.
        root.Group(DuvevorIzozozOVEnter.FirstCamera).With<Camera>(night => (night.Clearing, night.Background) = (Clearing.Color, Color.Rgb(0x1F1C52)));
        root.Song("night");
        // Four heading lines, then one line per level: the first is "One post,,1,Level1,1". The
        // fields are parted by commas, so a comma in a pasture's name would shift the rest.
        root.Group("Tables").With<StaticPool>(pool => pool.mLevelObj = new(string.Join('\n',
        [
            "#,#,id,preferb_name,obstacle", "The pasture", "Its template", "How many posts there are",
            .. Pasture.All.Select((pasture, i) => $"{pasture.Name},,{i + 1},Level{i + 1},{pasture.Places.Length}"),
        ])));
        // The SoundSource has to be added before the SoundMgr, whose setup fetches it from the
        // same object.
        root.Group("Sounds").With<SoundSource>().With<SoundMgr>(sounds =>
        {
            sounds.AudioSourceObj = sounds.Get<SoundSource>()!;
            sounds.gameSuccess = root.SoundOf("win long");
            sounds.gameFail = root.SoundOf("loss short");
            sounds.woodDown = root.SoundOf("stake");
            sounds.woodUp = root.SoundOf("switch off");
        });
    }

    [Scene(Home + "ui.prefab")]
    public static void Interface(Place root)
    {
        var sign = root.LevelSign("Let them sleep", out var level, "");
        var posts = root.Picture("skin/pill/dark", 290, 114, 140, 46);
        posts.Picture("portraits/lantern post", 6, -6, 54, 54);
        var left = posts.Sign("X 1", 58, 3, 74, 29).Object.Get<Text>()!;
        var good = Result("Good morning!");
        var bad = Result("Caught!");
        // Comes last because the panel is handed pieces that must exist by then. Names follows the
        // order of Pasture.All, so an index means the same level in both.
        sign.With<UIPanel>(panel =>
        {
            panel.Names = [.. Pasture.All.Select(pasture => pasture.Name)];
            panel.mTxtLv = level;
            panel.mTxtNum = left;
            panel.mImageSuccess = good;
            panel.mImageFail = bad;
            panel.mBtnHome = root.SignButton("back", 20).Named("Back").Object.Get<Button>()!;
            panel.mBtnRefresh = root.SignButton("retry", 620).Named("Again").Object.Get<Button>()!;
        });

        // Makes a ribbon that is hidden at first and returns its Image, so the panel holds one
        // reference for each outcome.
        Image Result(string text)
        {
            var cloth = root.Picture("skin/cloth/marigold", 170, 200, 380, 92).Hidden();
            cloth.Sign(text, 10, 14, 360, 44);
            return cloth.Object.Get<Image>()!;
        }
    }

    [Scene(Home + "toolswood.prefab")]
    public static void Post(Place post)
    {
        post.With<ObstacleInit>(piece => piece.mObType = ObstaclesType.Wood);
        var lantern = Figure(post, "toys/lantern post", 1.2f, 180);
        // Tilted by Down like the camera, and hung on the lantern's figure so that it goes
        // wherever the figure goes.
        var glow = lantern.Flat("skin/effect/glow", 5).At(0, 1, 0.4f).Turned(180, Down).Sized(1.1f).Object.Get<SpriteRenderer>()!;
        glow.Color = Color.Rgb(0xFFC860, 0.85f);
        lantern.With<Lamp>(lamp => lamp.Glow = glow);
    }

    /// <summary>
    /// The number in the path is the one in the table's "Level1", "Level2" and so on; the path is
    /// in lower case, as BundleLoader.FullPath makes its keys.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> Levels() =>
        Pasture.All.Select((pasture, i) => Parcel.Of($"{Home}levelcomponents/level{i + 1}.prefab", level => Build(level, pasture, i + 1)));

    private static void Build(Place root, Pasture pasture, int number)
    {
        var grid = root.Part<PathGrid>(made => (made.Columns, made.Rows) = (pasture.Width, pasture.Height));
        // The largest cell that fits both ways, but at most 1.36. A board of 5 by 4 would allow
        // 1.38 and 2.6 and gets 1.36; one of 9 by 11 gets 6.9 / 9, about 0.77.
        var cell = MathF.Min(1.36f, MathF.Min(6.9f / pasture.Width, 10.4f / pasture.Height));
        // The board's centre after scaling. Stand centres the columns on x = 0, and each row goes
        // one cell back and Rise cells up.
        var middle = new Vector3(0, (pasture.Height - 1) / 2f * QuiltHill.Rise * cell, (pasture.Height - 1) / 2f * cell);
        var (sin, cos) = MathF.SinCos(Down * MathF.PI / 180);
        // Steps back from the centre along the line of sight, about 16.1 up and 17.8 towards the
        // viewer, so that the centre stays in the middle of the picture.
        var camera = root.Camera(middle.Y + Far * sin, middle.Z - Far * cos, Down);
        root.With<ClickScript>(finger => finger.mCamera = camera.Object.Get<Camera>()!);
        var signs = root.Group("Signs").Part<GameSigns>(made => (made.HasButtons, made.Hint) = (false, pasture.Hint));

        // Only the hill takes the scale. The pieces hang under the root in whole units, so a grid
        // index can be read straight from their positions.
        var hill = root.Group("Hill").Sized(cell);
        var quilt = hill.Part<QuiltHill>(made =>
        {
            made.Grid = grid;
            made.Garland = Garland(root);
            made.Ring = hill.Put("toys/post place").Sized(1.5f).Hidden().Object.Transform;
            // Flips the row and packs the place into one number, as SheepPage.IndexOf does: "1,3"
            // on a board of six rows is column 1, row 2 from below, hence 1 + 2 * RowGridNum.
            made.Solution = [.. pasture.Places.Select(place => place.Column + (pasture.Height - 1 - place.Row) * Const.RowGridNum)];
            made.ShowsFirst = number <= 2;
        });
        // The quilt and the signs share this one hand, which exists on the first two levels only.
        if (quilt.ShowsFirst)
        {
            var hand = root.Picture("skin/hint/point", 0, 0, 120, 120).Object;
            quilt.Hand = (Rectangle)hand.Transform;
            quilt.Hand.Pivot = new(0.2f, 0.85f);
            signs.Hand = hand;
        }

        Sky(root, quilt, middle, sin, cos);
        Ground(hill, quilt, pasture, number >= Winter);
        // Rain falls on levels 6 to 9 and snow from 10 on, so a level has one or the other or
        // neither.
        if (number is >= Rain and < Winter) root.Put("effects/rain").At(0, middle.Y + 9, middle.Z);
        if (number >= Winter) root.Put("effects/snow").At(0, middle.Y + 9, middle.Z);

        var pack = root.Group("AI");
        var target = root.Group("Target");
        // Counts over the whole board, so wolves alternate in reading order: the first is red, the
        // second black.
        var wolves = 0;
        for (var row = 0; row < pasture.Height; row++)
            for (var column = 0; column < pasture.Width; column++)
            {
                var x = column;
                var y = pasture.Height - 1 - row;
                switch (pasture.Lines[row][column])
                {
                    case '#':
                        // The angle depends on the place, so stones near each other show different
                        // sides: column 2, row 2 gives 220 degrees.
                        Piece(root, "Stone", x, y, ObstaclesType.Stone, "toys/boulder", 0.82f, column * 70 + row * 40);
                        break;
                    case 's':
                        // An empty marker where a sheep lies. SheepPage reads the children of
                        // "Target" as the ends of a wolf's way.
                        target.Group("Sheep").At(x, y, 0);
                        // Sheep turn 12 degrees from 180, to opposite sides in the two halves, and
                        // wolves 25. With five columns the border is 2.5, so the middle column
                        // counts as left.
                        Sheep(root, x, y, x < pasture.Width / 2f ? 168 : 192);
                        break;
                    case 'w':
                        Wolf(pack, x, y, wolves++ % 2 == 0 ? "red" : "black", x < pasture.Width / 2f ? 155 : 205);
                        break;
                }
            }
    }

    /// <summary>
    /// Returns the object with the rule's part on it, not its figure; Sheep and Wolf get back to
    /// the figure through the Standing below it.
    /// </summary>
    private static Place Piece(Place parent, string name, float x, float y, ObstaclesType kind, string toy, float size, float facing)
    {
        var piece = parent.Group(name).At(x, y, 0).With<ObstacleInit>(made => made.mObType = kind);
        Figure(piece, toy, size, facing);
        return piece;
    }

    /// <summary>
    /// Puts the toy into a child of its own, "Look", so the visible part can be posed without
    /// moving the piece. Returns the toy itself, which lets Post hang a glow on it.
    /// </summary>
    private static Place Figure(Place piece, string toy, float size, float facing)
    {
        var stand = piece.Group("Look");
        var figure = stand.Put(toy).Sized(size);
        stand.With<Standing>(made => (made.Figure, made.Facing) = (figure.Object, facing));
        return figure;
    }

    private static void Sheep(Place root, float x, float y, float facing)
    {
        var sheep = Piece(root, "Sheep", x, y, ObstaclesType.Sheep, "close/sleeping sheep", 1.3f, facing).With<CircleCollider2D>(touch => touch.Radius = 0.45f);
        var stand = sheep.Of(sheep.Object.GetBelow<Standing>(true)!.Object);
        stand.With<Sleeper>(sleeper =>
        {
            sleeper.Asleep = stand.Group("Asleep").Object;
            // The figure and its sleep effect move under one object, so switching Asleep switches
            // both. The waking sheep stays outside it, hidden, and has the same size of 1.3.
            foreach (var part in new[] { stand.Object.Get<Standing>()!.Figure, stand.Put("effects/sleep").At(0, 1.5f, 0).Object })
                part.Transform.SetParent(sleeper.Asleep.Transform, keepPose: false);
            sleeper.Awake = stand.Put("close/night sheep").Sized(1.3f).Plays("idle").Hidden().Object;
        });
    }

    private static void Wolf(Place pack, float x, float y, string color, float facing)
    {
        // The Seeker is also what SheepPage looks for when it needs the wolves' positions.
        var wolf = Piece(pack, "Wolf", x, y, ObstaclesType.Wolf, $"close/fine {color} wolf", 1.2f, facing).With<Seeker>();
        wolf.With<CircleCollider2D>(touch => (touch.Radius, touch.IsTrigger) = (0.45f, true));
        var figure = wolf.Of(wolf.Object.GetBelow<Standing>(true)!.Figure).Plays("idle").Feels(Mood.Grim);
        wolf.With<FigureAnimation>(made =>
        {
            made.mSkeleton = figure.Object.Get<ClipPlayer>()!;
            made.Idle = wolf.MotionOf("idle");
            made.Walk = wolf.MotionOf("sneak");
        });
    }

    /// <summary>
    /// Besides making light and sky, it hands the hill what a change from night to morning needs:
    /// Light, Dawn, Morning and Sun.
    /// </summary>
    private static void Sky(Place root, QuiltHill hill, Vector3 middle, float sin, float cos)
    {
        root.Group("Light").Light("night").With<SceneLight>(light =>
        {
            var air = light.Surroundings;
            air.ShadowDistance = 45;
            air.ShadowSoftness = 0.14f;
            air.Fog = FogKind.None;
            air.HasShadows = true;
            air.ShadowStrength = 0.6f;
            air.Sun = new(0.9f, 0.92f, 1.12f);
            hill.Light = light;
        });
        hill.Dawn = root.Art<SceneObject>("grounds/dawn").Get<SceneLight>()!.Surroundings;
        // On the camera's line of sight, 60 from the camera and so 36 behind the middle, tilted by
        // the same angle to face it.
        var sky = root.Group("Sky").At(0, middle.Y + (Far - 60) * sin, middle.Z + (60 - Far) * cos).Turned(0, Down);
        sky.Flat("skin/night/sky", -100).Sized(3);
        sky.Flat("skin/sky/moon", -99).At(-5.2f, 14.2f, 0).Sized(2);
        // The numbers rise from -100 to -97, so the dawn, once shown, covers the night sky and the
        // moon, and the sun lies over the dawn.
        hill.Morning = sky.Flat("skin/dawn/sky", -98).Sized(3).Hidden().Object.Get<SpriteRenderer>()!;
        hill.Sun = sky.Flat("skin/sky/sun", -97).At(2.6f, 9.2f, 0).Sized(2).Hidden().Object.Transform;
    }

    private static void Ground(Place hill, QuiltHill quilt, Pasture pasture, bool isWinter)
    {
        var columns = pasture.Width;
        var rows = pasture.Height;
        var snow = isWinter ? "snowy " : "";
        // Tilted by the angle whose slope is Rise, so the ground runs parallel to the patches,
        // which climb by Rise per row.
        new Paving().Area(-8, -8, 8, rows, 0, isWinter ? Color.Rgb(0x7C90C6) : Color.Rgb(0x3F7F7E))
            .On(hill.Group("Ground").At(0, -0.32f, 0).Turned(0, -MathF.Atan(QuiltHill.Rise) * 180 / MathF.PI));
        // Goes beyond the board by four rows in front, one behind and two columns on each side;
        // those patches are plain and belong to no field.
        for (var y = -4; y <= rows; y++)
            for (var column = -2; column <= columns + 1; column++)
            {
                var isIn = y >= 0 && y < rows && column >= 0 && column < columns;
                var patch = Stand(!isIn ? $"toys/plain {snow}quilt patch" : (y + column) % 2 == 0 ? $"toys/{snow}quilt patch" : $"toys/dark {snow}quilt patch",
                    column, y, 1, -0.4f);
                if (isIn) patch.With<Dent>();
                // Patches fill up row by row from the lowest, so a field's index here is y *
                // columns + column, without RowGridNum.
                if (isIn) quilt.Patches = [.. quilt.Patches, patch.Object.Transform];
            }

        foreach (var (toy, column,
            size) in new[] { ("pine", -0.7f, 1f), ("pine", 0.25f, 0.75f), ("cottage", columns - 2.1f, 0.62f), ("pine", columns - 0.9f, 1.05f),
            ("pine", columns - 0.1f, 0.8f) })
            Stand($"toys/{toy}", column, rows + 0.1f, size, 0).Turned(190);
        // Scatters nine flowers over the three rows in front, none in winter. On five columns, i =
        // 4 gives 5.88 % 5 = 0.88 in row -2.
        for (var i = 0; i < 9 && !isWinter; i++)
            Stand($"toys/{(i % 2 == 0 ? "daisy" : "tulip")}", (i * 1.37f + 0.4f) % columns, -1 - i % 3, 0.42f, 0).Turned(180);

        // Takes board coordinates and centres them: with five columns, column 0 stands at -2 and
        // column 4 at 2.
        Place Stand(string toy, float column, float y, float size, float lift) =>
            hill.Put(toy).At(column - (columns - 1) / 2f, y * QuiltHill.Rise + lift, y).Sized(size);
    }

    /// <summary>A unit long; it is stretched between two posts.</summary>
    private static SceneObject Garland(Place root) => root.Sculpt("Garland", garland =>
    {
        (float X, float Y, float Z)[] points = [.. Enumerable.Range(0, 7).Select(i => (0f, -0.2f * (1 - MathF.Pow(i / 3f - 1, 2)), i / 6f))];
        // The seven points run from z = 0 to 1 in a parabola: both ends at 0, the middle at -0.2,
        // the second at about -0.11.
        garland.Tube(.022f, points).Wood(0x8A5A3C);
        // The ends are left out, since the posts are there; five lights hang 0.1 below the cord.
        foreach (var (x, y, z) in points[1..^1]) garland.Ball(.075f, .095f, .075f).At(x, y - .1f, z).Light(0xFFE9A0);
    }, 1).Hidden().Object;
}
