/*
 * Checks helpers that need no scene, such as time text, line crossing and arrays passed by ref,
 * and two things that need a Stage: a record kept in a file and objects that pass from one scene
 * to the next. The scene test runs frames after each load before it looks for what is left.
 */
using DiviveZeri.ZoraZav;

namespace Tests.Games;

/// <summary>What the games of the reef share with their scripts.</summary>
public class ReefTests
{
    /// <summary>
    /// Hours appear only when they are not zero, and then nothing is padded: 3725 is 3600 + 2 * 60
    /// + 5. Without hours the seconds get two digits. Whole days drop out, so 86400 leaves just
    /// "00".
    /// </summary>
    [Theory]
    [InlineData(3725, "1: 2: 5")]
    [InlineData(3600, "1: 0: 0")]
    [InlineData(630, "10: 30")]
    [InlineData(65, "1: 05")]
    [InlineData(5, "05")]
    [InlineData(86400, "00")]
    public void ATimeIsAsLongAsItNeeds(int seconds, string text) => Assert.Equal(text, TimeUtil.ConvertSeconds(seconds));

    /// <summary>The first line goes from (0, 0) to (2, 2).</summary>
    [Theory]
    [InlineData(0, 2, 2, 0, true, true)]
    [InlineData(3, 2, 5, 0, true, false)]
    [InlineData(3, -1, 5, -3, false, true)]
    [InlineData(1, 0, 1, 3, true, true)]
    [InlineData(0, 1, 3, 1, true, true)]
    [InlineData(1, 0, 3, 2, false, false)]
    public void LinesMeetOrDoNot(float x3, float y3, float x4, float y4, bool inside, bool meet)
    {
        Assert.Equal(meet, LineIntersection.FindIntersection(0, 0, 2, 2, x3, y3, x4, y4, inside, out var point));
        // The crossings that count all lie at (1, 1). From (3, 2) to (5, 0) the lines would cross
        // at (2.5, 2.5), past the end of the first, so with inside set there is no meeting and the
        // point is zero.
        Assert.Equal(Vector2.One * (meet ? 1 : 0), point);
    }

    [Fact]
    public void ListsOfAFixedLengthGrowAndShrink()
    {
        int[] numbers = [1, 2];
        ArrayUtils.Add(ref numbers, 3);
        ArrayUtils.AddRange(ref numbers, 3, [4, 5]);
        // 9 is not in the array, so this must change nothing.
        ArrayUtils.Remove(ref numbers, 9);
        ArrayUtils.Remove(ref numbers, 2);
        ArrayUtils.RemoveAt(ref numbers, 0);
        // The 0 at the end fits an AddRange that makes three places for two values: [1, 2, 3, 4,
        // 5, 0] loses the 2 and then its first element.
        Assert.Equal([3, 4, 5, 0], numbers);
    }

    [Theory]
    [InlineData("Add", true, ItemType.Add)]
    [InlineData(1, true, ItemType.Add)]
    [InlineData(7, false, ItemType.Magnet)]
    [InlineData("Hook", false, ItemType.Magnet)]
    public void AKindIsKnownByNameAndNumber(object value, bool isKnown, ItemType kind) =>
        Assert.Equal((isKnown, kind), (EnumUtils.TryParse<ItemType>(value, out var found), found));

    [Fact]
    public void ARecordComesBackFromItsFile()
    {
        using var stage = new Stage();
        var path = Path.Combine(Directory.CreateDirectory(stage.World.Device.Folders.Persistent).FullName, "row.json");
        Assert.False(SaveLoadUtil.LoadDataFromLocal(path, out LevelConfig row));
        Assert.True(SaveLoadUtil.SaveDataToLocal(path, new LevelConfig(3, 1.5f)));
        Assert.True(SaveLoadUtil.LoadDataFromLocal(path, out row));
        Assert.Equal(new(3, 1.5f), row);
        File.WriteAllText(path, "{ half");
        Assert.False(SaveLoadUtil.LoadDataFromLocal(path, out row));
        // The parent of this path is a file, so nothing can be written there, and the failure
        // comes back as false instead of an exception.
        Assert.False(SaveLoadUtil.SaveDataToLocal(Path.Combine(path, "below a file"), row));
    }

    [Fact]
    public void AThingMayOutliveItsScene()
    {
        using var stage = new Stage();
        stage.World.Scenes.Add("reef", world => world.Create<DonDestroy>("Shell").World.Create("Weed"));
        stage.World.Scenes.Add("shore", _ => { });
        stage.World.Scenes.Load("reef");
        stage.Frames();
        Assert.NotNull(stage.World.Find("Weed"));
        stage.World.Scenes.Load("shore");
        stage.Frames();
        Assert.Null(stage.World.Find("Weed"));
        Assert.NotNull(stage.World.Find("Shell"));
    }
}
