using Kesh.MiniGameBase;
using Kit;
using Zuz.Base;
using Zuz.Script;

namespace Client.Gallery;

/// <summary>The client's own controls, a page for each family. All of it is written in Lua: content/Scripts/widgets.</summary>
internal sealed class WidgetsPage : Page
{
    public override string Name => "widgets";

    public override string About => "sticks, drags, buttons, lists, texts, films and music of the client, in Lua";

    public override Tile Tile => new("Control Room", "joystick", "orange");

    public override IReadOnlyDictionary<string, Action<Stage>> Players => new Dictionary<string, Action<Stage>> { ["try"] = WidgetsPlayer.Try };

    public override void Build(World world, int level)
    {
        // Music comes from the client's bundles, and effects from its pool: they are there when the page is opened above it.
        var isAlone = AssetLoader.ms_Instance == null;
        LuaPage.LoadBundles(world);
        if (isAlone) GameObjectPool.Initialize();
        LuaEnvironment.Types.Open(typeof(Widgets).Assembly).Open(typeof(Page).Assembly);
        LuaEnvManager.Instance!.Create(null);
        LuaCallHelp.Call("StartGame", ["widgets", world.Create("Widgets"), level, null]);
    }
}
