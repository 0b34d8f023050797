/*
 * Tries the helpers of Morvane one after the other: the object pool, the splitting of text, paths,
 * serialization, chance and six-sided cells. Tests that need a world or its files open a Trial and
 * enter it with Use for the rest of the method; the others call the static helpers directly.
 */
using Morvane;
using Tools = Morvane.Utility;

namespace Tests.MorvaneCore;

public class HelperTests
{
    public sealed class Save
    {
        public int Money;
    }

    [Fact]
    public void APoolLendsWhatCameBackLastAndKeepsOnlySoMany()
    {
        using var trial = new Trial();
        using var here = trial.Use();
        var pools = EngineObjectPoolManager.Instance;
        var pool = pools.CreatePool("coins", new("Coin"), 2);
        var a = pool.Acquire();
        var b = pool.Acquire();
        var c = pool.Acquire();
        foreach (var coin in new[] { a, b, c }) pool.Release(coin);
        // Destruction shows after a frame. The pool holds two, so of a, b and c, released in this
        // order, the last is destroyed; b then comes back before a.
        trial.Frames();
        Assert.True(c.IsDestroyed);
        Assert.Same(b, pool.Acquire());
        Assert.Same(a, pool.Acquire());
        Assert.True(a.IsActive);

        pool.Release(a);
        Assert.Throws<ArgumentException>(() => pools.CreatePool("coins", new("Coin"), 2));
        // Reaches what lies in the pool and not what is lent out: a was returned and goes, b is
        // still in use and stays.
        pools.DestroyAllPool();
        trial.Frames();
        Assert.True(a.IsDestroyed && !b.IsDestroyed);
        Assert.Null(pools["coins"]);
    }

    /// <summary>
    /// Commas inside quotes do not split, and a comma at the end yields one more, empty field.
    /// </summary>
    [Theory]
    [InlineData("a,\"b,c\",,\"d\"", "a|b,c||d")]
    [InlineData("a,", "a|")]
    public void FieldsOfALineMayHoldCommas(string line, string fields) => Assert.Equal(fields.Split('|'), Tools.SplitOfCsv(line));

    /// <summary>
    /// A piece runs from an opening sign to the next closing one, so "[[d]" gives "[d". Text
    /// without signs comes back whole.
    /// </summary>
    [Theory]
    [InlineData("a[b]c[[d]", "b|[d")]
    [InlineData("none", "none")]
    public void PiecesBetweenSignsAreFound(string text, string pieces) => Assert.Equal(pieces.Split('|'), Tools.SplitSubStringsAround('[', ']', text));

    [Fact]
    public void WaysAreWrittenOneWay()
    {
        Assert.Equal("a/b/c", Tools.Path.RegularPath(@"\a//b\c/"));
        Assert.Equal("a/b/c", Tools.Path.Combine("a/", "/b", "c"));
        // Going back further than the path is long gives an empty text, not an error.
        Assert.Equal(("a", "", "b"), (Tools.Path.Back("a/b/c", 2), Tools.Path.Back("a", 5), Tools.Path.Last("a/b/")));
    }

    [Fact]
    public void AFileMakesOnlyWhatIsKnown()
    {
        // "$sign" begins like the reserved "$type" but is an ordinary key and must survive the
        // round trip.
        var table = new Dictionary<string, string> { ["sound"] = "True", ["$sign"] = "\"" };
        Assert.Equal(table, Tools.Serialization.Deserialize_Json(Tools.Serialization.Serialize_Json(table)));
        Assert.Throws<MorvaneFrameworkException>(() => Tools.Serialization.Serialize_Json(new Save()));
        Assert.Throws<MorvaneFrameworkException>(() => Tools.Serialization.Deserialize_Json("{\"$type\":\"System.IO.FileInfo, mscorlib\"}"));
        foreach (var damaged in (string[])["{\"a1\":\"\",\"a1\":\"\"}", "{\"$type\":1}"])
            Assert.Throws<System.Text.Json.JsonException>(() => Tools.Serialization.Deserialize_Json(damaged));
        // Must come after the refusal above, which relies on Save being unknown until now.
        Tools.Serialization.Know<Save>();
        Assert.Equal(7, ((Save)Tools.Serialization.Deserialize_Binary(Tools.Serialization.Serialize_Binary(new Save { Money = 7 }))!).Money);
    }

    [Fact]
    public void ChanceGoesOnWhereItWasSaved()
    {
        using var trial = new Trial();
        using var here = trial.Use();
        Tools.Random.SetSeed(5);
        Tools.Random.Save();
        var first = Draw();
        Tools.Random.Load();
        Assert.Equal(first, Draw());
        var file = Path.Combine(trial.World.Device.Folders.Persistent, "randomState.bin");
        // While the file is locked, Load can read nothing. It must not throw, and chance goes on
        // from where it is, so the next draw differs from the first. The torn file below is
        // treated alike.
        using (File.Open(file, FileMode.Open, FileAccess.ReadWrite, FileShare.None)) Tools.Random.Load();
        Assert.NotEqual(first, Draw());
        Tools.File.WriteFileAllText(file, "torn");
        Tools.Random.Load();
        Assert.NotEqual(first, Draw());

        // Twenty draws, so that two different runs hardly ever look the same.
        static int[] Draw() => [.. Enumerable.Range(0, 20).Select(_ => Tools.Random.GetWeight(0, 5, 0, 5, 9))];
    }

    [Fact]
    public void NumbersCanBeLeftOut()
    {
        using var trial = new Trial();
        using var here = trial.Use();
        // The upper bound 7 is left out, and asking for 10 gives all there are. Without 3 that is
        // 2, 4, 5 and 6; the 9 lies outside the range and changes nothing.
        Assert.Equal([2, 4, 5, 6], Tools.GetRandomNum(2, 7, 10, [3, 9]));
        Assert.Equal([2, 3, 4, 5, 6], Tools.GetRandomNum(2, 7, 10).Order());
        Assert.Null(Tools.Random.SelectRandomList([1, 2, 3], 4));
    }

    [Fact]
    public void RingsOfSixSidedCellsAreAsFarAwayAsAsked()
    {
        var middle = new Cell(3, -2);
        Assert.Equal([new(3, -1), new(2, -1), new(2, -2), new(3, -3), new(4, -3), new(4, -2)], Tools.HexCoordinate.GetLogicAround(middle, 1)!);
        var ring = Tools.HexCoordinate.GetLogicAround(middle, 3)!;
        // A ring at distance n has 6 * n cells, here 18; Distinct shows that no corner is counted
        // twice.
        Assert.Equal(18, ring.Distinct().Count());
        Assert.All(ring, cell => Assert.Equal(3, Distance(cell)));
        // A corner of the 10 by 10 field: neighbours that would lie outside are dropped and two
        // remain.
        Assert.Equal([new(1, 0), new(0, 1)], Tools.HexCoordinate.GetArrayAroundReal(new(0, 0), new Cell(10, 10)));
        Assert.Equal(middle, Tools.HexCoordinate.ArrayToLogic(Tools.HexCoordinate.LogicToArray(middle)));

        int Distance(Cell cell)
        {
            var x = cell.x - middle.x;
            var y = cell.y - middle.y;
            // Steps between cells on slanted axes: (4, -3) is 1 and -1 away from the middle, so
            // the largest of 0, 1 and 1 makes it a neighbour.
            return Math.Max(Math.Abs(x + y), Math.Max(Math.Abs(x), Math.Abs(y)));
        }
    }
}
