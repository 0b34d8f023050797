/*
 * Runs the helper classes that scripts use, partly from C# and partly through Lua code, and
 * compares what comes out. Each test has a Stage of its own, whose world is made current with
 * World.Use wherever the helpers look for one. Several tests go through the shared
 * LuaEnvironment.LuaEnv, so they put back the handlers or patches they set there. Time passes only
 * when a test asks the stage for frames or seconds.
 */
using System.Text;
using Engine.Lua;
using Kesh.MiniGameBase;
using Zuz.Common;
using Zuz.Script;

namespace Tests.Scripts;

[Collection("client")]
public sealed class ScriptHelperTests : IDisposable
{
    /// <summary>
    /// The test framework makes a new instance of the class for each test, and so a new stage as
    /// well.
    /// </summary>
    private readonly Stage stage = new();

    public void Dispose() => stage.Dispose();

    /// <summary>Heroes as "number faction class stars", conditions as "kind number".</summary>
    [Theory]
    [InlineData("", "1 1 1 1, 2 1 1 1, 3 1 1 1", 2, "1 2", "")]
    [InlineData("1 1, 3 5", "1 1 1 3, 2 2 1 5, 3 1 1 5", 2, "2 1", "")]
    [InlineData("1 1, 3 5", "1 1 1 3, 2 2 1 5, 3 1 1 5", 1, "3", "")]
    [InlineData("1 1, 3 5", "1 1 1 3, 2 2 1 5, 3 1 1 5", 4, "2 1 3", "")]
    [InlineData("1 1, 2 7", "1 1 1 3, 2 2 1 5", 2, "none", "1")]
    public void ALineUpMeetsAllConditions(string conditions, string heroes, int size, string picked, string open)
    {
        // For "1 1, 3 5" hero 3 has faction 1 and 5 stars and meets both conditions alone, so size
        // 1 gives "3". Size 2 gives heroes 2 and 1, which meet one condition each, and size 4
        // takes all three, since there are no more.
        var resolve = new HeroLineupResolve();
        foreach (var numbers in Numbers(conditions)) resolve.AddCondition(numbers[0], numbers[1]);
        foreach (var numbers in Numbers(heroes)) resolve.AddHero(numbers[0], numbers[1], numbers[2], numbers[3]);
        Assert.Equal(picked, resolve.Resolve(size) is { } ids ? string.Join(' ', ids) : "none");
        // Open conditions are reported by their index from zero: in the last row no hero has class
        // 7, so "2 7", the second condition, comes back as 1.
        Assert.Equal(open, string.Join(' ', resolve.GetFinalConditionResult()));

        // Dropping empty entries turns an empty text into no rows at all. Otherwise int.Parse
        // would get an empty string and throw.
        static IEnumerable<int[]> Numbers(string text) =>
            text.Split(", ", StringSplitOptions.RemoveEmptyEntries).Select(row => row.Split(' ').Select(int.Parse).ToArray());
    }

    /// <summary>With this many heroes nobody may try all ways to pick some.</summary>
    [Fact]
    public void WhatAllHeroesTogetherCannotMeetIsFoundAtOnce()
    {
        var resolve = new HeroLineupResolve();
        for (var faction = 1; faction <= 6; faction++) resolve.AddCondition(1, faction);
        // The six conditions before this one can be met by eight heroes, but no hero has 9 stars.
        // This one has index 6, and it must be found without going through the roughly 2.4e19 ways
        // to pick 8 out of 1000.
        resolve.AddCondition(3, 9);
        for (var i = 0; i < 1000; i++) resolve.AddHero(i, i % 6 + 1, 1, 5);
        Assert.Null(resolve.Resolve(8));
        Assert.Equal([6], resolve.GetFinalConditionResult());
    }

    /// <summary>An empty name would be a language of its own: scripts take nothing for the player's.</summary>
    [Fact]
    public void TextsAreAskedForInThePlayersLanguage()
    {
        using var _ = stage.World.Use();
        // Both handlers are static and would outlive this stage, so they are kept here and put
        // back before the comparison, which may throw.
        var before = GameSchemeProxy.OnGetLang;
        var chosen = GameSchemeProxy.OnGetUseLang;
        GameSchemeProxy.OnGetUseLang = null;
        // In Lua an empty string counts as true. A language of nil gives "own 7", while an empty
        // name would give a bare "7" and fail the comparison.
        LuaEnvironment.LuaEnv!.Run("Zuz.Common.GameSchemeProxy.OnGetLang = function(id, lang) return (lang or 'own ') .. id end");
        var writer = stage.World.Create<UI.TypeWriter>("Words");
        var canvas = stage.World.Create<Canvas>("Canvas").Transform;
        writer.text = stage.World.Create<Text>("Text", canvas);
        writer.player = stage.World.Create<FilmPlayer>("Film");
        writer.langID = 7;
        writer.Play();
        var label = stage.World.Create<Text>("Label", canvas);
        label.Object.Add<LangToText>().ID = 8;
        stage.Frames();
        GameSchemeProxy.OnGetLang = before;
        GameSchemeProxy.OnGetUseLang = chosen;
        Assert.Equal(("own 7", "own 8"), (writer.text.Content, label.Content));
    }

    [Fact]
    public void ClicksThatFollowTooSoonDoNotCount()
    {
        using var _ = stage.World.Use();
        var lua = LuaEnvironment.LuaEnv!;
        var button = stage.World.Create<Button>("Button");
        lua.Set("button", button);
        lua.Run("""
            clicks, tools = 0, Zuz.Script.EngineObjectExtention
            function click() clicks = clicks + 1 end
            tools.AddIntervalListener(button.Clicked, click, 0.5)
            """);
        // Clicks come at 0, 0.3 and 0.6 seconds. The second is too early, and the third counts
        // because it is 0.6 seconds after the last one that counted, although just 0.3 after the
        // one before it. The final pause of 1 second makes sure that the click after the removal
        // is not merely too early.
        foreach (var pause in (float[])[0.3f, 0.3f, 1])
        {
            button.Clicked.Raise();
            stage.Seconds(pause);
        }

        Assert.Equal(2, lua.Get<int>("clicks"));
        lua.Run("tools.RemoveIntervalListener(button.Clicked, click)");
        button.Clicked.Raise();
        // The count of listeners shows that the wrapper around the function has gone from the
        // event too, not just that it keeps quiet.
        Assert.Equal((2, 0), (lua.Get<int>("clicks"), button.Clicked.Count));

        // A number means yes, nothing means no.
        lua.Run("tools.SetActive(button)");
        Assert.False(button.Object.IsSelfActive);
        lua.Run("tools.SetActive(button, 0)");
        Assert.True(button.Object.IsSelfActive);
        lua.Run("tools.SetActive(button.Object, false)");
        Assert.False(button.Object.IsSelfActive);
    }

    /// <summary>
    /// In the first row 1 + -2.5e1 is -24, and "x" is still found at 5 because null keeps its place
    /// in the list. A byte order mark at the start is skipped, and broken or empty text gives nil
    /// instead of an error.
    /// </summary>
    [Theory]
    [InlineData(""" [1, -2.5e1, true, null, "x"] """, "value[1] + value[2], value[3], value[5]", "-24 true x")]
    [InlineData("""{"a":{"b":[]},"c":"\u00fc\n\"\ud83d\ude00"}""", "#value.a.b, value.c", "0 ü\n\"😀")]
    [InlineData("\uFEFF[1]", "value[1]", "1")]
    [InlineData("""{"a":1""", "value", "nil")]
    [InlineData("""{"a" 1}""", "value", "nil")]
    [InlineData("", "value", "nil")]
    public void ScriptsReadJson(string text, string wanted, string expected)
    {
        using var _ = stage.World.Use();
        using var lua = new LuaRuntime();
        lua.Set("text", text);
        // Running the library's chunk returns its table as the first result, which then becomes a
        // global for the next script.
        lua.Set("json", lua.Run(stage.World.Assets.Get<TextAsset>("scripts/json").Bytes)[0]);
        var results = lua.Run($"value = json.read(text) return {wanted}");
        // C# would print a bool as "True" and null as nothing, so both are written the way Lua
        // writes them.
        Assert.Equal(expected, string.Join(' ',
            results.Select(value => value switch { null => "nil", bool flag => flag ? "true" : "false", _ => $"{value}" })));
    }

    [Fact]
    public void NobodyHearsWhatComesAfterTheEndOfTheScripts()
    {
        using var _ = stage.World.Use();
        Zuz.Base.MainThread.Initialise();
        // This function belongs to the scripts that Restart ends, yet C# still holds it and hands
        // it to a load that finishes later.
        var late = (LuaFunction)LuaEnvironment.LuaEnv!.Run("return print")[0]!;
        LuaEnvironment.LuaEnv.Run("Zuz.Script.EngineObjectExtention.AddIntervalListener(Engine.EventList(), print, 1)");
        // This component lives through the restart and goes on getting frames, in which its old
        // script must not be called.
        stage.World.Create<GameLuaBehaviour>("Survivor").isUpdate = true;
        LuaEnvironment.Restart();
        // One function that somebody holds would keep all of its scripts in memory.
        Assert.Empty(EngineObjectExtention.map);
        using var log = new LogProbe();
        var routine = stage.World.Create<LuaContainer>("Asker").StartRoutine(Zuz.Script.Utility.LoadAssetFileAsync("nowhere", "", late));
        stage.Until(() => routine.IsDone, 60);
        stage.Frames();
        // The load of "nowhere" may well log that it failed. Just an exception would show that
        // something called into the ended scripts.
        Assert.DoesNotContain(log.Entries, entry => entry.Kind == LogKind.Exception);
    }

    [Fact]
    public void AMisspelledComponentIsCalledOne()
    {
        using var _ = stage.World.Use();
        // Lua reads the misspelled Engine.Imagge as nil. The error has to name the object, since
        // nothing else would tell the script's writer where the component got lost.
        var error = Assert.Throws<LuaException>(() => LuaEnvironment.LuaEnv!.Run("Engine.World.Current:Create('Toy', nil, Engine.Imagge)"));
        Assert.Contains("Toy (SceneObject) cannot take a component that does not exist", error.Message);
    }

    [Fact]
    public void ListsGoToOtherProgramsLineByLineAndComeBackWordByWord()
    {
        using var _ = stage.World.Use();
        Zuz.Base.MainThread.Initialise();
        var item = new ResTagItem { list = ["toys", "hats"] };
        // The export ends each name with a line break, the last one too. The import splits at the
        // space and adds the words behind those already in the list.
        item.ExportClipBoard();
        Assert.Equal("toys\nhats\n", stage.World.Device.Clipboard);
        stage.World.Device.Clipboard = "cups bags";
        item.ImportClipBoard();
        Assert.Equal(["toys", "hats", "cups", "bags"], item.list);
    }

    [Fact]
    public void TablesOfTextAreReadAndWritten()
    {
        using var _ = stage.World.Use();
        // Three heading rows come before the records: a note, the names and the types. The empty
        // line does not count, so bias is 3. Quotes have no meaning to this parser, so the comma
        // in "a,b" splits it and leaves a quote on either half.
        const string text = "note,ignored\r\n{name}ID,Name,Desc\r\n\r\n{type}int,string,string\r\n7,\"a,b\"\r\n8,蓝,c,d";
        using var log = new LogProbe();
        var table = CSVParser.LoadFileData(text)!;
        Assert.Equal((3, "ID Name Desc", 2), (table.bias, string.Join(' ', table.colName), table.MaxRecord()));
        Assert.Equal(("7", "\"a", "b\""), (table.GetRecord(0)!["ID"], table.GetRecord(0)!["Name"], table.GetRecord(0)!["Desc"]));
        Assert.Null(table.GetRecord(2));
        Assert.Equal(5, Assert.Single(table.GetRecord("Name", "蓝")).idx);
        // The first two messages come from the note, whose two columns are read before any names
        // have set a width. The third is about the "d" beyond the three named columns. The last is
        // from GetRecord(2), which reports its index counted from one.
        Assert.Equal(["添加第0列失败，超出最大列:0", "添加第1列失败，超出最大列:0", "添加第3列失败，超出最大列:3", "最大行数:2,行数越界:3"], log.Texts);

        var path = Path.Combine(stage.World.Device.Folders.Persistent, "table.csv");
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        Assert.True(CSVParser.Save(path, table, "gb2312"));
        Assert.Contains("8,蓝,c", CodePagesEncodingProvider.Instance.GetEncoding("gb2312")!.GetString(File.ReadAllBytes(path)));
        var again = CSVParser.Load(path, "gb2312")!;
        Assert.Equal("蓝", again.GetRecord(1)!["Name"]);
        // An unknown encoding makes Save return false, and the file written before must still be
        // readable with all its records.
        Assert.False(CSVParser.Save(path, table, "no such encoding"));
        Assert.Equal(again.MaxRecord(), CSVParser.Load(path, "gb2312")!.MaxRecord());
        // Passing false leaves the three heading rows in place and removes just the records.
        table.ClearRecord(false);
        Assert.Equal((3, 0), (table.parsedData.Count, table.MaxRecord()));
    }

    [Fact]
    public void ValuesArePrintedWithTheTimeOfTheGame()
    {
        using var _ = stage.World.Use();
        stage.Seconds(0.5f);
        using var log = new LogProbe();
        ObjEx.Print(this, 1, null, "x");
        // The half second is made up of frames and may come out slightly above 0.5, so further
        // digits are allowed.
        Assert.Matches("^0\\.5\\d*:1\tnull\tx$", Assert.Single(log.Texts));
    }

    [Fact]
    public void AScriptIsTriedOutInAnEnvironmentOfItsOwn()
    {
        using var _ = stage.World.Use();
        var folder = Directory.CreateDirectory(Path.Combine(stage.World.Device.Folders.Data, "modules"));
        try
        {
            Directory.CreateDirectory(Path.Combine(folder.FullName, "deep"));
            // The file lies one folder below the loader's path, so require('tool') has to search
            // subfolders and accept the ending .txt.
            File.WriteAllText(Path.Combine(folder.FullName, "deep/tool.txt"), "return { value = 5 }");
            var made = stage.World.Create("Try");
            // The object stays inactive while its fields are filled, because turning it on runs
            // the script and calls awake.
            made.SetActive(false);
            var part = made.Add<LuaBehaviourInEditor>();
            part.loaders = ["nowhere", folder.FullName];
            part.injections = [new() { name = "toy", value = made }];
            part.luaScript = new("""
                found = require('tool').value
                function awake() state = toy.Name .. found .. self.Name end
                function update() state = 'updated' end
                """) { Name = "attempt" };
            made.SetActive(true);
            // The injected toy gives "Try", the module gives 5, and self is the same object again.
            Assert.Equal("Try5Try", part.scriptEnv!["state"]);
            stage.Frames();
            Assert.Equal("updated", part.scriptEnv["state"]);
            // Globals of the tried script land in scriptEnv. The environment that all other
            // scripts share must not see them.
            Assert.Null(LuaEnvironment.LuaEnv!.Get<object>("found"));
            // The replaced Init notes which runtime it was given, which shows that ExeScript sets
            // up the editor's own one. Calling patch without a function further down takes the
            // replacement away again.
            LuaEnvironment.LuaEnv.Run("patch(StaticBindingConfig, 'Init', function(lua) heard = lua end)");
            Assert.Equal([5], part.ExeScript("return found"));
            Assert.Same(LuaBehaviourInEditor.luaEnv, LuaEnvironment.LuaEnv.Get<object>("heard"));
            LuaEnvironment.LuaEnv.Run("patch(StaticBindingConfig, 'Init')");
            Assert.Equal("None", LuaBehaviourInEditor.GET_MicroServiceType()[^1]);
        }
        finally
        {
            // The folder lies in the stage's data folder, where later tests would find it, so it
            // goes even when a check fails.
            folder.Delete(true);
        }
    }
}
