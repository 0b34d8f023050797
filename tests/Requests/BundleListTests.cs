/*
 * Checks which files of a bundle list stay for given marks, how short entries, mirror addresses
 * and string differences are read, and how a saved file replaces an older one. The constructor
 * builds a stage on a temporary folder and initialises the main thread while that stage's world is
 * in use. The mirror addresses are static, so Dispose clears them before the folder is deleted.
 */
using Zuz.Base;

namespace Tests.Requests;

[Collection("client")]
public sealed class BundleListTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;
    private readonly Stage stage;

    public BundleListTests()
    {
        stage = new(new World(new Device(new Folders(AppContext.BaseDirectory, folder))));
        using (stage.World.Use()) MainThread.Initialise();
    }

    /// <summary>
    /// A key is looked up in key2mark, or taken as a mark itself: "R,M2" gives M1 and M2, whose
    /// lists hold a and b. File d is in no mark's list, so it stays throughout. S is neither and
    /// adds nothing, while an empty key keeps the whole list. The two preferences add c and b.
    /// </summary>
    [Theory]
    [InlineData("", "a,b,c,d")]
    [InlineData("R", "a,d")]
    [InlineData("R,S", "a,d")]
    [InlineData("R,M2", "a,b,d")]
    [InlineData("mini5,R", "a,c,d")]
    [InlineData("R,R", "a,c,d", "mgame_mini5")]
    [InlineData("R,R", "a,b,d", "ch_res_cn")]
    public void OnlyFilesOfTheWantedMarksStay(string keys, string files, string? preference = null)
    {
        if (preference is not null) stage.World.Device.Preferences.Set(preference, 1);
        const string text = """
            {"List":{"a":["1"],"b":["1"],"c":["1"],"d":["1"]},"other":1,
             "key2mark":{"R":["M1"],"allmarks":["M1","M2","M3"],"mini5":["M1","M3"],"cn":["M2"]},"mark2list":{"M1":["a"],"M2":["b"],"M3":["c"]}}
            """;
        Assert.Equal(files, string.Join(',', hashCheck.Parse(text, keys.Split(','))!.list!.Keys));
    }

    [Fact]
    public void ShortEntriesHaveDefaults()
    {
        // Entry a has a size that is no number and lacks its fifth field; both read as 0. For the
        // empty b the version becomes "current".
        var list = new hashCheck { list = new() { ["a"] = ["7", "hash", "x", "12"], ["b"] = [] } };
        Assert.Equal(("7", "hash", 0, 12, 0), (list.GetVer("a"), list["a"], list.GetSize("a"), list.GetCheckSum("a"), list.GetEngineCrc("a")));
        Assert.Equal(("current", "", "0"), (list.GetVer("b"), list["b"], list.GetCheckSumStr("c")));
        Assert.Null(hashCheck.Parse("no list"));
    }

    [Theory]
    [InlineData("https://b.test/r/", "https://a.test/r/", "https://b.test/r/")]
    [InlineData("https://a.test/r/", "https://a.test/r/", "https://b.test/r/")]
    [InlineData("https://other.test/r/", "https://other.test/r/", "https://other.test/r/")]
    public void MirrorsAreNamedLikeTheUpdateAddresses(string address, string first, string second)
    {
        // The order follows the update addresses, not the address given first. A host that is
        // among none of them is used for both places.
        AssetBundleManager.InitResUrls(address, ["https://a.test/update/up.json", "https://b.test/update/up.json"]);
        Assert.Equal([first, second], AssetBundleManager.resource_urls!);
    }

    /// <summary>
    /// The number is the length of the common start, and the parts are what is left once the common
    /// end is cut too: abXcd and abYYcd share ab and cd, which leaves X and YY.
    /// </summary>
    [Theory]
    [InlineData("abXcd", "abYYcd", 2, "X", "YY")]
    [InlineData("https://a.test", "https://b.test", 8, "a", "b")]
    [InlineData("same", "same", -1, "", "")]
    [InlineData("", "a", -1, "", "")]
    [InlineData("cd", "abcd", -1, "", "")]
    public void DifferencesAreCutOut(string first, string second, int at, string firstPart, string secondPart) =>
        Assert.Equal((at, firstPart, secondPart), (UtilityTool.GetDiffStr(first, second, out var a, out var b), a, b));

    [Fact]
    public void ASavedFileReplacesTheOldOneAndLeavesNothingBeside()
    {
        var path = Path.Combine(folder, "lists", "a.txt");
        AssetBundleManager.SaveFile(path, "one", "");
        AssetBundleManager.SaveFile(path, "二", "");
        Assert.Equal("二", File.ReadAllText(path));
        Assert.Single(Directory.GetFiles(Path.GetDirectoryName(path)!));
    }

    public void Dispose()
    {
        // These outlive the test, and the next one would otherwise start with its mirrors.
        AssetBundleManager.resource_url = null;
        AssetBundleManager.resource_urls = null;
        stage.Dispose();
        Directory.Delete(folder, true);
    }
}
