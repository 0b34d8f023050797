/*
 * Checks how tables and layouts become records, and how a level is built from them. Tables come in
 * two kinds: LevelStatic matches columns to fields by name, while LevelRows goes by their place.
 * Layouts are JSON lists whose templates are loaded through a GameSession and then built below a
 * Transform. The last classes form a small game in which LayoutLevel asks LayoutLoader for such a
 * list, so that timing and failure can be tested through the messages of the game.
 */
using System.Text;
using Kesh;
using Kit;

namespace Tests.Games;

public class TableTests
{
    public sealed class Level : LevelStaticItem
    {
        public float m_aiShotInterval;
        public string m_preferbName = "";
        public int[]? m_itemText;
    }

    public struct Row
    {
        public int a;
        public float b;
        public string c;
        public long d;
    }

    private sealed class Rows : LevelRows<Rows, Row>;

    private sealed class Pieces : LvList<Pieces, lvInfo>;

    /// <summary>
    /// Empty cells at the start and in the middle are kept, but a comma at the end opens no further
    /// cell. Outer quotes go when they hold text, while doubled quotes inside stay doubled. The
    /// joined text cannot tell no cells from one empty cell.
    /// </summary>
    [Theory]
    [InlineData("1,,3", "1||3")]
    [InlineData(",a", "|a")]
    [InlineData("a,b,", "a|b")]
    [InlineData("\"x,y\",z", "x,y|z")]
    [InlineData("\"say \"\"hi\"\"\",z", "say \"\"hi\"\"|z")]
    [InlineData("\"\",z", "\"\"|z")]
    [InlineData("", "")]
    public void ALineFallsIntoCells(string line, string cells) => Assert.Equal(cells, string.Join('|', CsvUtil.EnumerateCsvLine(line)));

    [Fact]
    public void ATableFillsRecordsByTheNamesOfItsColumns()
    {
        // Spaces, underscores and case do not count in a column's name, so " ai shot_interval "
        // fills m_aiShotInterval. The lines between the header and the first record give no
        // record, nor do the blank line and the last one, which ends before its id.
        var table = "#,note,id, ai shot_interval ,preferb_name,#mood\nint\n\n\nx,x,7,0.5,meadow,good\nx,x, 0x1F ,2\n\nx,x";
        var levels = new LevelStatic<Level>(Encoding.UTF8.GetBytes(table));
        levels.Parse();
        Assert.Equal(2, levels.Count);
        Assert.Equal((0.5f, "meadow", 0), (levels.GetByKey(7)!.m_aiShotInterval, levels.GetByKey(7)!.m_preferbName, levels.GetByKey(7)!.SelfIndex));
        // Get goes by position and GetByKey by id. 0x1F is read as 31, and the key 1 finds nothing
        // although there is a record at position 1.
        Assert.Equal(31, levels.Get(1)!.Id);
        Assert.Null(levels.Get(2));
        Assert.Null(levels.GetByKey(1));
    }

    [Fact]
    public void ATableThatIsCutShortIsNoEmptyTable()
    {
        // No bytes at all means that there is not even a header, which is an error. A header
        // without records is a valid table of length 0.
        Assert.Throws<InvalidDataException>(() => new LevelStatic<Level>([]).Parse());
        var levels = new LevelStatic<Level>("#,note,id,ai__shot_\nint"u8.ToArray());
        levels.Parse();
        Assert.Equal(0, levels.Count);
    }

    [Theory]
    [InlineData("a,b,c,d\r1, 2.5e-1,x,9\r2,3,y,9\r")]
    [InlineData("a,b,c,d\r\n1,0.25,x,9\r\n2,3,y,9\r\n")]
    [InlineData("a,b,c,d\n1,0.25,x,9\n2,3,y,9\n")]
    [InlineData("a,b,c,d\n1,0.25,x,9\n2,3,y,9\n5,5,lost,9")]
    public void PlainRowsAreFoundByTheirPlace(string table)
    {
        var rows = new Rows();
        rows.LoadCSVData(new(table));
        // A row counts only once its line break has come, so "5,5,lost,9" is left out. The long d
        // stays 0 whatever its cell says.
        Assert.Equal([(1, 0.25f, "x", 0L), (2, 3, "y", 0L)], rows.CSVDataList.Select(row => (row.a, row.b, row.c, row.d)));
    }

    [Fact]
    public void ALayoutLoadsEachTemplateOnceAndLeavesOutWhatIsMissing()
    {
        const string layout = """
            { "mLvInfo": [
                { "mName": "Cup", "mPosition": { "x": 1, "y": 2 }, "mSacle": { "x": 1, "y": 1, "z": 1 } },
                { "mName": "Hole" },
                { "mName": "Cup", "mPosition": { "x": 5 }, "mSacle": { "x": 2, "y": 2, "z": 2 } } ] }
            """;
        using var stage = new Stage();
        // Stays in use for the whole test, because the scene objects below are made without being
        // told their world.
        using var _ = stage.World.Use();
        var asked = new List<string>();
        var session = new GameSession((path, done) =>
        {
            asked.Add(path);
            // Answers at once, so the whole chain of loads has run when Load returns and the
            // asserts need no frames.
            done(path switch { "lv1.json" => new TextAsset(layout), "common/cup.prefab" => new SceneObject("cup"), "root" => new SceneObject("root"),
                _ => null });
        }, (_, _) => { });
        SceneObject? root = null;
        // The root has to exist before the pieces are loaded, since their callback builds below
        // it.
        session.Load(["root"], (world, assets) => root = world.Instantiate((SceneObject)assets[0]), () => { });
        Pieces.Load(session, "lv1.json", "common/", list => list!.Build(root!.Transform));

        // Cup stands in the layout twice but is asked for once, by its name in lower case. Hole is
        // asked for too, gets null and is left out, so two children remain.
        Assert.Equal(["root", "lv1.json", "common/cup.prefab", "common/hole.prefab"], asked);
        Assert.Equal([new(1, 2, 0), new(5, 0, 0)], new[] { root!.Transform[0], root.Transform[1] }.Select(piece => piece.LocalPosition));
        Assert.Equal(2, root.Transform.ChildCount);
        session.Close();
    }

    /// <summary>
    /// An empty list is a level without pieces and may be played. Broken JSON, a list or file that
    /// is null, and an exception while building all end in "Finish".
    /// </summary>
    [Theory]
    [InlineData("""{ "mLvInfo": [ { "mName": "Cup" } ] }""", "awake 1 PLAYING")]
    [InlineData("""{ "mLvInfo": [] }""", "awake 0 PLAYING")]
    [InlineData("""{ "mLvInfo": [ { "mName": "Cup" ] }""", "Finish")]
    [InlineData("""{ "mLvInfo": [ { "mName": "Nowhere to begin" } ] }""", "Finish")]
    [InlineData("""{ "mLvInfo": null }""", "Finish")]
    [InlineData(null, "Finish")]
    public void ALevelIsBuiltWhenTheGameIsAwakeAndLostWhenItCannotBeRead(string? layout, string outcome)
    {
        using var stage = new Stage();
        // The device steps only the worlds in its list, and the frames below go through it.
        stage.World.Device.Worlds.Add(stage.World);
        using var _ = stage.World.Use();
        var game = new LayoutGame();
        var heard = "";
        var root = new SceneObject("root");
        root.Add<LayoutLevel>();
        root.Add<LayoutLoader>();
        // A host that answers at once.
        game.Open(1, (path, done) =>
            done(path switch { "root" => root, "lv1.json" => layout is null ? null : new TextAsset(layout), _ => new SceneObject("cup") }),
            (message, _) => heard = message);
        for (var frame = 0; frame < 3; frame++) stage.World.Device.Worlds.Step(Stage.UsualFrame);
        // A message from the game takes precedence, because a lost level may have no object left
        // to look at.
        Assert.Equal(outcome, heard != "" ? heard : $"{(game.Level!.IsAwake ? "awake" : "asleep")} {game.Level.Transform.ChildCount} {game.state}");
        game.Close();
    }

    private sealed class LayoutGame : GameEntry
    {
        public LayoutLevel? Level => gameObj == null ? null : gameObj.Get<LayoutLevel>();

        protected override bool LoadsMore => true;

        protected override string[] AssetsOf(int level) => ["root"];
    }

    private sealed class LayoutLoader : LoadManager<Pieces, lvInfo>
    {
        protected override string baseAssetPath => "common/";

        protected override void LoadAssest(GameSession session, int lv, Action<Pieces?> done) => Pieces.Load(session, $"lv{lv}.json", baseAssetPath, done);
    }

    private sealed class LayoutLevel : Component
    {
        private bool hasStarted;

        public bool IsAwake { get; private set; }

        protected override void OnCreate() => Get<LayoutLoader>()!.StartLoad(1, list =>
        {
            if (list.mLvInfo.Exists(piece => piece.mName == "Nowhere to begin")) throw new InvalidOperationException("The rules need more.");
            // True only if the list arrives after OnStart and after the game has got its object.
            // As the host answers at once, the loader has to hold the list back until then.
            IsAwake = hasStarted && GameEntry.Of(World)!.gameObj != null;
            list.Build(Transform);
        });

        protected override void OnStart() => hasStarted = true;
    }

    /// <summary>
    /// Cut towards zero: rounding down would turn -1.239 into -1.24, and rounding to the nearest
    /// would turn 1.239 into 1.24.
    /// </summary>
    [Fact]
    public void PlacesAreCutToTwoDecimals() => Assert.Equal(new Vector3(1.23f, -1.23f, 0), lvInfo.formatV3(new(1.239f, -1.239f, 0.005f)));
}
