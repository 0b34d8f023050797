/*
 * Checks how LuaBehaviour makes an object from a script, calls its functions over the component's
 * life and finds the script in a bundle. The Lua module below writes each call into the global
 * said, which the tests read back to learn what ran and in which order. Make builds the component
 * for them. The last test is about DebugAction, a menu whose entries call functions that a script
 * registered under their names.
 */
using Engine.Lua;
using Tests.Bundles;
using UI.UiExtend;
using Zuz.Script;

namespace Tests.Scripts;

/// <summary>Scripts that make an object of their own.</summary>
[Collection("client")]
public sealed class ScriptObjectTests : IDisposable
{
    /// <summary>
    /// New returns an empty table that looks up missing names in the module. Running the chunk sets
    /// said back to an empty text, so each load of the script starts the record anew. The arguments
    /// given and texts are C# lists and count from 0, not from 1 as Lua tables do.
    /// </summary>
    private const string Module = """
        local module = { New = function(module) return setmetatable({}, { __index = module }) end }
        said = ''
        function module:Awake(given) said = said .. 'awake ' .. given[0].Name .. ' ' end
        function module:Begin(texts) said = said .. texts[0] .. texts[1] .. ' ' end
        function module:Fail() error 'on purpose' end
        function module:Start() said = said .. 'start ' end
        function module:OnDestroy() said = said .. 'end' end
        return module
        """;

    private readonly BundleClient client = new();
    private readonly LuaRuntime lua = LuaEnvironment.LuaEnv!;

    public void Dispose() => client.Dispose();

    private static TextAsset Script => new(Module) { Name = "module" };

    /// <summary>
    /// Turning the object on is what starts the script, so prepare has to fill the fields while it
    /// is off. Fields set after Make returns would come too late for Awake.
    /// </summary>
    private static LuaBehaviour Make(World world, Action<LuaBehaviour> prepare)
    {
        var made = world.Create("Toy");
        made.SetActive(false);
        var part = made.Add<LuaBehaviour>();
        prepare(part);
        made.SetActive(true);
        return part;
    }

    [Fact]
    public void ItHearsOfItsBeginningAndItsEnd()
    {
        using var stage = new Stage();
        var part = Make(stage.World, made =>
        {
            made.luaScript = Script;
            made.luaInitFncName = "Begin";
            made.strParams = ["a", "b"];
        });
        stage.Frames();
        part.Object.DestroyNow();
        // Awake runs first, then the function named by luaInitFncName with strParams, then Start,
        // and OnDestroy when the object goes.
        Assert.Equal("awake Toy ab start end", lua.Get<string>("said"));
        Assert.Null(part.scriptObject);

        // A failing init function is logged once and does not keep Start from running. The text
        // begins with "awake" again because the module was loaded anew.
        using var log = new LogProbe("on purpose");
        Make(stage.World, made => (made.luaScript, made.luaInitFncName) = (Script, "Fail"));
        stage.Frames();
        Assert.Single(log.Entries);
        Assert.Equal("awake Toy start ", lua.Get<string>("said"));
    }

    [Fact]
    public void ItsScriptMayComeFromABundle()
    {
        var template = new SceneObject("things");
        var names = template.Add<ScrollRectItem>();
        // The two lists belong together by position: the name at an index stands for the object at
        // the same index.
        names.names = ["module"];
        names.monos = [Script];
        client.Ship("scripts/module", Bundle.Write([("module", StoredForm.Write(Script))]))
            .Ship("screens/things", Bundle.Write([("things", StoredForm.Write(template))])).Start();
        // The first way names the bundle of the script itself. The second names a bundle with an
        // object, whose ScrollRectItem holds the script under the name "module".
        foreach (var prepare in (Action<LuaBehaviour>[])
            [made => made.luaScriptAssetBundleName = "scripts/module", made => (made.prefabDatabase, made.doTextAssetName) = ("screens/things", "module")])
        {
            // Without this the second pass would find the text of the first and succeed at once.
            lua.Run("said = nil");
            using (client.Stage.World.Use()) Make(client.Stage.World, prepare);
            client.Stage.Until(() => lua.Get<string>("said") == "awake Toy start ", 30);
        }

        using var log = new LogProbe("Can not load");
        using (client.Stage.World.Use()) Make(client.Stage.World, made => made.luaScriptAssetBundleName = "scripts/none");
        client.Stage.Until(() => log.Entries.Count > 0, 30);
    }

    [Fact]
    public void ItsScriptComesThoughItWasHiddenMeanwhile()
    {
        client.Publish("scripts/late", Bundle.Write([("late", StoredForm.Write(Script))]));
        client.Start();
        var isThere = false;
        // The bundle is fetched once beforehand, which leaves the component's own load little to
        // wait for. It can then finish in the frames during which the object is hidden.
        using (client.Stage.World.Use()) Zuz.Base.AssetLoader.LoadAssetAsync("scripts/late", "", _ => isThere = true);
        client.Stage.Until(() => isThere, 30);
        lua.Run("said = nil");
        using (client.Stage.World.Use())
        {
            var part = Make(client.Stage.World, made => made.luaScriptAssetBundleName = "scripts/late");
            // Shows that the script has not come yet. Had it been there already, hiding the object
            // would prove nothing.
            Assert.Null(part.luaScript);
            part.Object.SetActive(false);
            client.Stage.Frames();
            part.Object.SetActive(true);
        }

        // The module sets said as soon as it runs, so any value other than nil means that the
        // script was started after all.
        client.Stage.Until(() => lua.Get<string>("said") is not null, 30);
    }

    [Fact]
    public void AMenuCallsWhatWasRegistered()
    {
        using var stage = new Stage();
        var menu = stage.World.Create("Menu", stage.World.Create<CanvasRaycaster>("Canvas").Transform, typeof(Rectangle), typeof(DebugAction))
            .Get<DebugAction>()!;
        var close = stage.World.Create("closeBtn", menu.Transform, typeof(Image), typeof(Button)).Get<Button>()!;
        var place = menu.Transform;
        // Each object becomes the child of the one before, so place ends at Bg/root/List/Viewport
        // below the menu.
        foreach (var name in (string[])["Bg", "root", "List", "Viewport"]) place = stage.World.Create(name, place, typeof(Rectangle)).Transform;
        place.Object.Add<Image>();
        var view = place.Object.Add<ScrollView>();
        var list = stage.World.Create("Content", place, typeof(ScrollRectTable)).Get<ScrollRectTable>()!;
        view.Content = (Rectangle)list.Transform;
        var tile = stage.World.Create("Tile", list.Transform, typeof(Text), typeof(ScrollRectItem)).Get<ScrollRectItem>()!;
        tile.names = ["desc"];
        tile.monos = [tile.Get<Text>()!];
        list.tileItem = tile;
        list.columns = 1;
        list.renderPerFrames = 5;
        stage.Frames();
        lua.Set("menu", menu);
        // The list given before Show holds "early", which must not turn up later: the second call
        // replaces it. "fly" is listed but never registered, so pressing it has to do nothing.
        lua.Run("""
            done = ''
            menu:Register('jump', function() done = done .. 'jump ' end)
            menu:UpdateList({ { name = 'early' } })
            menu:Show()
            menu:UpdateList({ { name = 'jump' }, { name = 'fly' } })
            """);
        stage.Frames(3);
        // Tiles without an InvokeFunc show no entry and are left out. The dictionary would also
        // throw if two entries had the same text.
        var entries = list.repositionTileList.Where(item => item.InvokeFunc is not null).ToDictionary(item => item.Get<Text>()!.Content);
        Assert.Equal(["fly", "jump"], entries.Keys.Order());
        foreach (var name in (string[])["fly", "jump"]) entries[name].Deliver("onBtnEvent");
        // A message other than "onBtnEvent" must not call the function, so "jump " is in the
        // record just once.
        entries["jump"].Deliver("onOther");
        Assert.Equal(("jump ", Vector3.Zero), (lua.Get<string>("done"), menu.Transform.LocalPosition));
        close.Click();
        // Whether the menu is open shows in its position: zero when shown, and this far away once
        // closed.
        Assert.Equal(new Vector3(10000), menu.Transform.LocalPosition);
    }
}
