/*
 * Offers the maze game and its editor as pages and plays both by machine. MazePaintPage reads the
 * running DoderezorarGame for stars and words, and drives it with Win, Lose and Lazy, which swipe
 * through Swipe and wait there until the ball rests. Its Ways follow the order of Maze.All and
 * also set the number of levels and the measure for the stars. MazeEditorPage opens the editor on
 * the game's maps, and Try checks that a change survives saving and loading.
 */
using DiviveZeri.Doderezorar;

namespace Client.Games;

internal sealed class MazePaintPage : GamePage
{
    /// <summary>One way through each maze.</summary>
    private static readonly string[] Ways =
    [
        "DRU", "LURD", "ULDRU", "DLURDL", "RDLURD", "DULDRUL", "DRULURD", "LULDRULD", "RULDRLDRU", "ULULDRULD", "LRDLDRULUL", "LRDULDRURDL",
        "URULURLDRUL", "UDLRUDLURDRU", "DULRDLURDULD", "DULRUDLURDURD", "RUDRLUDRUDLURD", "ULRULRDLULDLUR", "RLDURDURLDRLURD", "LRUDLURUDLDRULUD",
        "DRDLULDRDURUDLUD", "UDLRUDRULDLUDLURD", "UDLRDURUDLUDRLURD", "DULRDLULDRUDRURDUL",
    ];

    private static readonly string[] Blots =
    [
        "paint blot", "cherry paint blot", "lemon paint blot", "pine paint blot", "violet paint blot", "orange paint blot", "sky paint blot",
        "marigold paint blot",
    ];

    public MazePaintPage()
    {
        var words = DoderezorarEnter.Instance;
        words.promptStr1 = "Swipes left";
        words.promptStr3 = "Swipe along the arrows";
    }

    /// <summary>
    /// Works only while a game is there, for the ! does not check. Loss looks in the world instead,
    /// and so copes without one.
    /// </summary>
    private static DoderezorarGame Level => DoderezorarGame.Instance!;

    public override string Name => "mazepaint";

    public override string About => "swipe a blot of paint through a maze and see what it becomes";

    public override Tile Tile => new("Paint Maze", "paint blot", "blue", "Think");

    public override GameEntry Game => DoderezorarEnter.Instance;

    public override int Levels => Ways.Length;

    public override string Cheer => "Hang it up!";

    public override LossText Loss
    {
        get
        {
            // Counts the tiles not yet painted. With no world, or no living game in it, the answer
            // is 1, so that the sentence still reads well.
            var bare = Game.World is { } room && room.Find<DoderezorarGame>() is { IsDestroyed: false } maze ? maze.Grounds.Count(tile => !tile.IsTrigged) : 1;
            return new("Out of paint!", $"{(bare == 1 ? "One tile" : $"{bare} tiles")} too few. It might have been a masterpiece.",
                "Look where it will stop before you swipe.");
        }
    }

    /// <summary>In the colour of the level.</summary>
    public override string[] Crew => [Blots[(Game.levelId - 1) % Blots.Length], "painter"];

    public override string Loser => "painter";

    /// <summary>A picture that came out was seen for three seconds already.</summary>
    public override float Farewell => Level.Completed ? 0.5f : 2;

    /// <summary>Of the swipes that one may waste, most should be left.</summary>
    public override int CountStars(float seconds)
    {
        // Spare is what the allowed swipes leave over after the known way. Level 1 allows 7 and
        // its way takes 3, so 4 are spare: 2 or more left give three stars, 1 gives two and 0
        // gives one.
        var spare = StaticPool.Levels.Get(Game.levelId - 1)!.Step - Ways[Game.levelId - 1].Length;
        return 2 * Level.MoveCount >= spare ? 3 : Level.MoveCount > 0 ? 2 : 1;
    }

    public override Transform? FindHero(World game, bool isWon) => isWon ? null : Level.m_Studio.Painter;

    public override Transform? FindPlayed(World game) => game.Find<Blot>()?.Transform;

    protected override void Win(GamePlayer player)
    {
        foreach (var way in Ways[Game.levelId - 1]) Swipe(player, way);
    }

    /// <summary>To and fro.</summary>
    protected override void Lose(GamePlayer player)
    {
        // Swipes back and forth on the axis of the known way's first letter until the swipes are
        // gone. The limit of 60 ends the loop even if the count stops falling.
        for (var i = 0; Game.State() == GAME_STATE.PLAYING && Level.MoveCount > 0 && i < 60; i++)
            Swipe(player, Ways[Game.levelId - 1][0] is 'L' or 'R' ? "LR"[i % 2] : "UD"[i % 2]);
    }

    /// <summary>Always the way with the most new tiles.</summary>
    protected override void Lazy(GamePlayer player)
    {
        // Ties in new tiles go to the longer way, and then to chance. Once no way has anything
        // new, the ball therefore still rolls as far as it can.
        while (Game.State() == GAME_STATE.PLAYING && Level.MoveCount > 0 && !Level.Completed)
            Swipe(player, "URDL".OrderByDescending(way => NewTiles(WayOf(way)).New).ThenByDescending(way => NewTiles(WayOf(way)).All)
                .ThenBy(_ => player.World.Dice.Value).First());
    }

    private static (int New, int All) NewTiles(Vector2 way)
    {
        var place = Level.m_Player.Transform.Position.AsVector2();
        var fresh = 0;
        var all = 0;
        while (true)
        {
            place += way;
            // Walks cell by cell from the ball, whose own tile is not counted, to the first place
            // without a tile. Tiles are 1 apart, so a reach of 0.3 can match only one, provided
            // that the ball rests in the middle of a cell.
            if (Level.Grounds.FirstOrDefault(tile => Vector2.Distance(tile.Transform.Position.AsVector2(), place) < 0.3f) is not { } next) return (fresh, all);
            all++;
            if (!next.IsTrigged) fresh++;
        }
    }

    private static Vector2 WayOf(char way) => way switch { 'U' => new(0, 1), 'D' => new(0, -1), 'L' => new(-1, 0), _ => new(1, 0) };

    private static void Swipe(GamePlayer player, char way)
    {
        var from = new Vector2(360, 300);
        player.Drag(0.12f, from, from + WayOf(way) * 110);
        // The next swipe, and the count in NewTiles, need a ball that has come to rest.
        player.Until(() => Level.m_Player.State == PlayerState.Idle, 5, "the end of the way");
        player.Seconds(0.05f);
    }
}

/// <summary>Where mazes are made. What is saved is played as long as the client runs; its drawing is on the clipboard, for the levels of the game.</summary>
internal sealed class MazeEditorPage : Page
{
    public override string Name => "mazeeditor";

    public override string About => "a table on which mazes for the paint game are made";

    public override IReadOnlyDictionary<string, Action<Stage>> Players => new Dictionary<string, Action<Stage>> { ["try"] = Try };

    public override void Build(World world, int level)
    {
        var editor = world.Instantiate(world.Assets.Get<SceneObject>("mazepaint/editor")).GetBelow<MapEditor>()!;
        // Maps and level must be set before Load is called. The maps come from the game's own
        // scene.
        editor.m_MapAssets = world.Assets.Get<SceneObject>("divivezeri/doderezorar/prefabs/game.prefab").Get<DoderezorarGame>()!.m_Maps;
        editor.m_LevelIndex.Content = $"{level}";
        editor.Load();
    }

    /// <summary>Puts a wall in the way, and takes it back.</summary>
    private static void Try(Stage stage)
    {
        stage.Frames(5);
        var editor = stage.World.Find<MapEditor>()!;
        var before = editor.Draw();
        // The first round draws a wall and the second takes it away. This fits Corridor, whose
        // only run of five dots is the bottom row: its third cell is column 2, row 4, which lies
        // at (2, -2) as seen from the start.
        foreach (var (key, wanted) in new[] { (Key.Q, before.Replace(".....", "..#..")), (Key.W, before) })
        {
            stage.World.Input.KeyDown(key);
            stage.Frames(2);
            stage.World.Input.KeyUp(key);
            var place = editor.m_Camera.WorldToScreen(new(2, -2, 0));
            stage.Press(place.X, place.Y);
            // Clearing between Save and Load makes sure that the drawing compared below comes from
            // what was saved, not from what was still on the table.
            foreach (var button in new[] { "Save", "Clear", "Load" }) Press(stage, button);
            if (editor.Draw() != wanted) throw new InvalidOperationException($"The maze became {editor.Draw()}.");
        }
    }

    private static void Press(Stage stage, string button)
    {
        var place = ((Rectangle)stage.Find(button).Transform).Position;
        stage.Press(place.X, place.Y);
    }
}
