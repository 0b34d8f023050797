/*
 * Builds two scenes: the game, with a map, a painting and a table row for each entry of Maze.All,
 * and the table on which such maps are edited. Game first makes the patterns for wall, tile and
 * ball, then the studio, and only then DoderezorarGame, whose fields take what was made before.
 * Map turns a maze's text into cell positions and a camera, while Painting makes the matching
 * frame and the things on it. Maps, rows and paintings share the order of Maze.All, so position i
 * stands for level i + 1.
 */
using DiviveZeri.Doderezorar;
using Toys;
using static Toys.Palette;
using Outline = Toys.Outline;

namespace Content.MazePaintGame;

/// <summary>A painter's studio seen from above. The mazes stand upright in x and y, so the floor of the room does as well.</summary>
public static class MazePaintLevels
{
    /// <summary>The planks lie so far below the tiles.</summary>
    private const float Floor = -0.62f;

    private const float Down = 48, Distance = 15, Depth = MapAsset.Depth;
    private const int LevelsOnAFloor = 8;

    /// <summary>How far the middle of the maze is below that of the screen, as a share of half the height.</summary>
    private const float Lower = 0.25f;

    /// <summary>
    /// Picked by i / LevelsOnAFloor: levels 1 to 8 take the first, 9 to 16 the second, 17 to 24 the
    /// third. The 24 mazes use up all three, so a 25th needs a fourth colour or the index runs past
    /// the end.
    /// </summary>
    private static readonly string[] Floors = ["FFCF96", "A9BBDD", "C4605A"];

    [Scene("divivezeri/doderezorar/prefabs/game.prefab")]
    public static void Game(Place game)
    {
        var camera = game.Group("Camera").With<Camera>(eye =>
        {
            eye.IsFlat = true;
            eye.Clearing = Clearing.Color;
            eye.Background = Color.Rgb(0xC98F5C);
        }).With<SoundListener>();
        Light(game);
        game.Song("drawing");
        game.Group("Signs").With<GameSigns>();
        // The table is text with commas between its fields: a line of column names, three lines of
        // notes, then a line for each maze. Corridor becomes
        // Corridor,,1,7,2F86F0,B9A2F0,FFCF96,FFFFFF. A comma in a maze's name would push the
        // fields behind it one column on.
        game.Group("Tables").With<StaticPool>(pool => pool.mLevelObj = new(string.Join('\n',
        [
            "#,#,id,step,player_color,wall_color,bg_base_color,bg_spe_color", "The maze", "Number and swipes", "Colours without #",
            .. Maze.All.Select((maze, i) =>
            $"{maze.Name},,{i + 1},{maze.Steps},{maze.Colors.Paint:X6},{maze.Colors.Wall:X6},{Floors[i / LevelsOnAFloor]},FFFFFF"),
        ])));

        var pieces = game.Group("Pieces").Hidden();
        var wall = Wall(pieces);
        var tile = Tile(pieces);
        var ball = Ball(game, pieces);
        // The studio comes before the game loop, which takes its confetti and floor, and before
        // Screen, which fills in studio.Title.
        var studio = Studio(game, out var floor);
        var sounds = game.Group("Sounds").Hidden();
        game.With<DoderezorarGame>(loop =>
        {
            loop.m_Maps = [.. Maze.All.Select(maze => Map(maze, wall, tile))];
            loop.m_Camera = camera.Object.Get<Camera>()!;
            loop.m_Player = ball;
            loop.m_Studio = studio;
            loop.m_BackGround = floor;
            loop.m_NodeRoot = game.Group("Walls").Object.Transform;
            loop.m_GroundNodeRoot = game.Group("Tiles").Object.Transform;
            // The two lists belong together by position, so swipe has the 0.1. A sound added to
            // one needs a number at the same place in the other.
            loop.m_Audios = new() { prefabs = [.. new[] { "oh", "win short", "swipe" }.Select(sound => sounds.Sound(sound).Object.Get<SoundSource>()!)],
                audioTime = [0, 0, 0.1f] };
            loop.m_WinEffect = studio.Confetti;
            loop.m_UIRoot = Screen(game, studio);
            loop.m_GuideArrows = Arrows(game);
        });
    }

    /// <summary>A table to make mazes on. Its maps are those of the game.</summary>
    [Scene("mazepaint/editor")]
    public static void Editor(Place table)
    {
        var camera = table.Group("Camera").With<Camera>(eye =>
        {
            eye.IsFlat = true;
            eye.Clearing = Clearing.Color;
            eye.Background = Color.Rgb(0x8FA6CF);
        });
        Light(table);
        var editor = table.Group("Editor");
        var screen = table.Room("Tools", 0, 0, 720, 1280);
        ((Rectangle)screen.Object.Transform).Fill();
        var parent = screen.Object.Transform;
        editor.With<MapEditor>(made =>
        {
            // The maps are not given here. MazeEditorPage.Build sets m_MapAssets and the level's
            // number on the finished editor and calls Load after that.
            made.m_Camera = camera.Object.Get<Camera>()!;
            made.m_NodesRoot = table.Group("Walls").Object.Transform;
            made.m_GroundRoot = table.Group("Tiles").Object.Transform;
            made.m_LevelIndex = table.Widgets.Field(parent, "Level", 150);
            made.m_LevelIndex.Kind = InputKind.WholeNumber;
            ((Rectangle)made.m_LevelIndex.Transform).At(110, 24, 150, 64);
            made.m_ActionSelect = table.Widgets.Menu(parent, 400, "Look", "Walls", "Tiles", "Take away");
            ((Rectangle)made.m_ActionSelect.Transform).At(280, 24, 400, 64);
        });
        // The first word is both the label and the name by which MazeEditorPage.Try finds the
        // button. The second names the MapEditor method as text, so the compiler does not notice
        // when that method is renamed.
        foreach (var (i, (word, method)) in new[] { ("Load", "Load"), ("Save", "Save"), ("Tidy", "FixAll"), ("Clear", "ClearNodes") }.Index())
            screen.Button(word, 24 + i * 170, 1170, 160, 76, Tone.Sand).Named(word).Does(editor, method);
    }

    private static MapAsset Map(Maze maze, SceneObject wall, GroundNode tile)
    {
        var start = maze.Start;
        var lines = maze.Lines;
        var map = new MapAsset { Node = wall, GroundNode = tile };
        for (var row = 0; row < maze.Height; row++)
            for (var column = 0; column < maze.Width; column++)
            {
                // The ball's first cell becomes the origin. Rows are counted downwards in the text
                // but y grows upwards, hence start.Row - row. Corridor starts at column 0, row 2,
                // so the end of its top row lies at (4, 2) and the beginning of its bottom row at
                // (0, -2).
                var place = new Vector3(column - start.Column, start.Row - row, 0);
                // Whatever is not a wall becomes a tile, the letter a included, so the ball has
                // one under it from the beginning.
                if (lines[row][column] == '#') map.NodePositions.Add(place);
                else map.GroundPosition.Add(place with { Z = Depth });
            }

        var half = HalfHeight(maze);
        var (sin, cos) = MathF.SinCos(Down * MathF.PI / 180);
        // The camera stands Distance back along its line of sight from the middle of the maze,
        // turned by 48 - 90 = -42 degrees. It is then moved up along the plane of the maze, which
        // sinks the maze in the picture. Lengths up that plane look shorter by sin 48, so the
        // shift is divided by sin to come out as a quarter of the half height on the screen.
        map.CameraData = new()
        {
            Position = Middle(maze) + new Vector3(0, Lower * half / sin - Distance * cos, -Distance * sin), Rotation = Rotation.FromEuler(Down - 90, 0, 0),
            NearPlane = 0.1f, FarPlane = 80, OrthographicSize = half,
        };
        return map;
    }

    /// <summary>
    /// Only the width counts: 5 columns give 5.75 and 9 give 9.11. On a screen of 720 by 1280 the
    /// first shows 3.23 units to each side, of which the maze takes 2.5. Extra rows get no extra
    /// room.
    /// </summary>
    private static float HalfHeight(Maze maze) => 0.84f * maze.Width + 1.55f;

    /// <summary>
    /// Counted from the ball's first cell, like the positions in Map. Corridor, with 5 by 5 cells
    /// and its start at column 0, row 2, gives x = 2 and y = 0.
    /// </summary>
    private static Vector3 Middle(Maze maze) =>
        new((maze.Width - 1) / 2f - maze.Start.Column, maze.Start.Row - (maze.Height - 1) / 2f, Depth);

    private static void Light(Place game) => game.Group("Light").With<SceneLight>(light =>
    {
        var air = light.Surroundings;
        air.Shade = Color.Rgb(0xA9A9E4);
        air.Bounce = Color.Rgb(0xA9A9E4);
        air.ToSun = new(-0.6f, 0.35f, -1);
        air.ShadowDistance = 40;
        air.ShadowSoftness = 0.03f;
        air.ShadowStrength = 0.8f;
    });

    /// <summary>A soft cushion. The colours come with the level.</summary>
    private static SceneObject Wall(Place pieces)
    {
        // Cells are 1 apart and the cushion is 1.03 wide, so neighbours overlap and no seam opens
        // between them. Its depth of 0.62 is centred 0.1 in front of Depth, which brings its face
        // to 0.41 in front of that plane. MazeThings.Top lies just above this.
        var wall = pieces.Sculpt("Wall", cushion => cushion.Box(1.03f, 1.03f, .62f, .16f).At(z: Depth - .1f).Cloth(White).Even(), 2);
        wall.Object.Layer = GameLayers.Wall;
        return wall.With<BoxCollider>().Object;
    }

    private static GroundNode Tile(Place pieces)
    {
        // A plate of 0.92 in a cell of 1 leaves a groove of 0.08 between tiles.
        var tile = pieces.Sculpt("Tile", plate => plate.Plate(Outline.Of((-.46f, -.46f), (.46f, -.46f), (.46f, .46f), (-.46f, .46f)).Rounded(.13f), .12f, .04f)
            .Paint(White).Even(), 2);
        tile.Object.Layer = GameLayers.Ground;
        tile.With<MeshRenderer>(look => look.Values.Set("_Color", Color.Rgb(0xEBD5B0)));
        return tile.Zone(new(0.5f, 0.5f, 1)).Part<GroundNode>();
    }

    private static Player Ball(Place game, Place pieces)
    {
        var drop = pieces.Sculpt("Drop", dot => dot.Ball(.09f, .09f, .05f).Paint(White).Even(), 1).Object.Get<MeshRenderer>()!;
        var blot = game.Group("Blot");
        var figure = blot.Put("toys/bare paint blot");
        var body = figure.Object.Transform.FindDeep("figure")!.Get<MeshRenderer>()!;
        // Its paint is as bright as that on the tiles.
        foreach (var beret in figure.Object.Transform.FindDeep("hat")!.Object.GetAllBelow<MeshRenderer>(true)) beret.CastsShadow = false;
        var look = blot.Part<Blot>(made =>
        {
            made.Figure = figure.Object.Transform;
            made.Skin = body;
            made.Drop = drop;
            made.Brush = blot.Sound("paint loop").With<SoundSource>(brush => (brush.Loops, brush.Volume) = (true, 0.6f)).Object.Get<SoundSource>()!;
            made.Pops = blot.Sound("pop 1").Object.Get<SoundSource>()!;
            made.Splashes = [blot.SoundOf("jelly 1"), blot.SoundOf("jelly 2"), blot.SoundOf("jelly 3")];
            made.Nose = blot.SoundOf("hit soft");
            made.Pop = blot.SoundOf("pop 1");
        });
        var ball = game.Group("Ball").With<SphereCollider>().With<MeshRenderer>();
        ball.Object.Layer = GameLayers.Player;
        // Blot and Player refer to each other, and the blot is made first, so its Ball can be set
        // only now.
        look.Ball = ball.Object.Transform;
        return ball.Part<Player>(player => (player.m_MoveSpeed, player.Look) = (16, look));
    }

    private static Studio Studio(Place game, out MeshRenderer floor)
    {
        // The room is built with y as height and z leading away. The tip of -90 lays it down for
        // the upright maze: height then points along -z to the camera, and what is far in the room
        // is up in the maze. Places inside the studio are therefore given as x, height and depth.
        var studio = game.Group("Studio").Turned(0, -90);
        var room = studio.Group("Room");
        floor = room.Sculpt("Floor", planks =>
        {
            planks.Box(60, .1f, 60, .01f).At(y: Floor - .05f).Wood(White).Even();
            planks.Box(.07f, .02f, 60, 0).At(-21, Floor).Row(22, x: 2).Wood(0xC4A184).Even();
        }, 1).Object.Get<MeshRenderer>()!;
        floor.CastsShadow = false;

        var painter = room.Put("close/painter").At(-0.6f, Floor, 4).Turned(180, -18).Sized(1.4f).Plays("idle");
        foreach (var (toy, x, z, turn, tip,
            size) in new[] { ("bucket", -2.7f, 3.9f, 20, 0, 1.05f), ("paint roller", -2f, -4.3f, 40, 80, 1.1f), ("crayon", 2.5f, -4.3f, 60, 84, 0.85f) })
            room.Put($"toys/{toy}").At(x, Floor + (tip > 0 ? 0.25f : 0), z).Turned(turn, tip).Sized(size);

        return studio.Part<Studio>(made =>
        {
            made.Room = room.Object.Transform;
            made.Painter = painter.Object.Transform;
            made.Cheer = painter.MotionOf("cheer");
            made.Moan = painter.MotionOf("sad");
            // The confetti hangs under the tipped studio, and its own tip of 90 takes the studio's
            // -90 back.
            made.Confetti = studio.Burst("confetti").At(0, 3, 5).Turned(0, 90).Sized(2).Object.GetBelow<Emitter>(true)!;
            made.Stains = [.. Stains(room)];
            for (var i = 0; i < Maze.All.Length; i++) made.Paintings.Add(Painting(studio, i));
        });
    }

    private static IEnumerable<SceneObject> Stains(Place room)
    {
        (float X, float Z, float Size, ToyColor Color)[] all =
        [
            (-2.9f, 3.2f, 1, Cherry), (3.1f, -4.3f, 1, Good), (3, 3.3f, .8f, Lemon), (-3, -4.4f, .9f, Violet), (.4f, -4.1f, .6f, Sky),
            (1.9f, 5.4f, 1.1f, Cherry),
            (-2.2f, 6.2f, 1.2f, Good), (-1, -5.6f, .7f, Orange), (2.2f, -5.8f, .8f, Violet), (-3.1f, 5, .7f, Marigold), (.9f, 3.4f, .5f, Royal),
            (3.2f, 4.6f, .7f, Good),
        ];
        // As an iterator this sculpts a stain only when the next one is asked for; the spread in
        // Studio asks for them all. The places are worked into the shapes, so the first stain, of
        // size 1 at (-2.9, 3.2), has its second blob at (-2.24, 3.4).
        foreach (var (x, z, size, color) in all)
            yield return room.Sculpt("Stain", floor =>
            {
                foreach (var (right, far, round) in new[] { (0f, 0f, .62f), (.66f, .2f, .2f), (-.5f, -.56f, .24f), (-.72f, .3f, .14f), (.3f, .72f, .2f) })
                    floor.Ball(round * size, .035f, round * size * .9f).At(x + right * size, Floor + .01f, z + far * size).Paint(color);
            }, 2).Object;
    }

    private static Painting Painting(Place studio, int level)
    {
        var maze = Maze.All[level];
        var frame = studio.Group(maze.Name).Hidden();
        Board("Wood", Finish.Wood, Plank);
        var gold = Board("Gold", Finish.Metal, 0xFFC640).Hidden();
        var things = frame.Group("Things").Hidden();
        MazeThings.Put(things, level);
        // Nobody leaves the maze.
        foreach (var side in new[] { -1, 1 })
        {
            // These two sides cover the corners too, so the other two need only the maze's width.
            // For 5 by 5 cells they are 1 thick and centred 3 from the middle, so their inner
            // faces stand at 2.5, where the outer cells end.
            Edge(side * (maze.Width + 1) / 2f, 0, 1, maze.Height + 2);
            Edge(0, side * (maze.Height + 1) / 2f, maze.Width, 1);
        }

        return new()
        {
            Frame = frame.Object, GoldFrame = gold.Object, Things = things.Object.Transform, Name = maze.Thing, Hint = maze.Hint, Middle = Middle(maze),
                Rows = maze.Height,
            HeroSize = 0.93f + 0.068f * maze.Width,
        };

        void Edge(float x, float z, float width, float length) =>
            frame.Group("Edge").At(x, 0.5f, z).Box(new(width, 1.5f, length)).Object.Layer = GameLayers.Wall;

        Place Board(string name, Finish finish, ToyColor color) => frame.Sculpt(name, board =>
        {
            board.Box(maze.Width + .9f, .62f, maze.Height + .9f, .2f).At(y: -.31f).Cover(finish, color);
            board.Box(maze.Width + .3f, .3f, maze.Height + .3f, .05f).At(y: -.16f).Cover(finish, name == "Gold" ? color : DarkWood);
        }, 2);
    }

    private static UIRoot Screen(Place game, Studio studio)
    {
        var root = game.Room("UIRoot", 0, 0, 720, 1280);
        ((Rectangle)root.Object.Transform).Fill();
        root.LevelSign("Paint it all", out var level);
        var count = root.Picture("skin/pill/dark", 262, 116, 196, 46).Named("MoveCount");
        count.Picture("portraits/brush", 6, -4, 50, 50);
        count.Label("", 50, 3, 96, 40, 19).Named("Label").With<Text>(text =>
        {
            text.Color = Color.White;
            text.Wraps = false;
            text.LeastSize = 12;
        });
        var left = count.Sign("7", 142, 2, 46, 30);

        var hand = root.Picture("skin/hint/grab", 0, 0, 116, 96).Named("Finger");
        var finger = (Rectangle)hand.Object.Transform;
        finger.Pin(0, 0);
        finger.Pivot = new(0.2f, 0.9f);
        // These points are places in the maze, not on the screen. They fit the first level, whose
        // first swipe leads from the start two cells down. If Corridor changes, they and Arrows
        // must follow.
        var path = new[] { new Vector3(0, 0, 0), new Vector3(0, -2, 0) }.Select(place => game.Group("Step").At(place.X, place.Y, place.Z).Object.Transform)
            .ToArray();
        studio.Title = game.Sign("", 30, 1120, 660, 54).Hidden().Part<Text>(title => (title.Wraps, title.LeastSize) = (false, 24));
        return root.Part<UIRoot>(made =>
        {
            made.m_LevelIndex = level;
            made.m_MoveCount = left.Object.Get<Text>()!;
            made.m_NormalMessage = Message("Hint");
            made.m_GuideMessage = Message("Guide");
            made.m_Finger = hand.Part<FingerPath>(guide => (guide.m_Finger, guide.m_MovePath) = (hand.Object.Get<Image>()!, path));
        });

        SceneObject Message(string name)
        {
            // Hint and Guide are laid on the same spot, so only one of them can be read at a time.
            var pill = root.HintPill(50, 1176, 620).Named(name).Hidden();
            pill.Label("", 60, 6, 540, 46, 24).With<Text>(text =>
            {
                text.Color = Color.White;
                text.Wraps = false;
                text.LeastSize = 15;
            });
            return pill.Object;
        }
    }

    /// <summary>Down along the first way of all.</summary>
    private static SceneObject Arrows(Place game)
    {
        var arrows = game.Group("Arrows");
        // The three lie at y = -0.75, -1.25 and -1.75, along the two cells below the start, and
        // 0.2 in front of the tiles' plane so that the plates do not cover them.
        for (var i = 0; i < 3; i++)
            arrows.Flat("skin/hint/arrow", 5).At(0, -0.75f - i * 0.5f, Depth - 0.2f).Turned(0, 0, 180).Sized(0.6f)
                .With<SpriteRenderer>(arrow => arrow.Color = Color.Rgb(0x2F86F0, 0.4f + i * 0.3f));
        return arrows.Object;
    }
}
