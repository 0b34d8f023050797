using Kit;
using Zuz.Base;
using Zuz.Script;

namespace Client.Start;

/// <summary>The client's own scenes: first the updater, then the scripts, and with them everything that comes after the start.</summary>
internal static class ClientScenes
{
    public const string Update = "update", Scripts = "scripts";

    public static void Add(World world)
    {
        world.Scenes.Add(Update, StartScreen.BuildUpdate);
        world.Scenes.Add(Scripts, BuildScripts);
    }

    /// <summary>Ends the scripts and all they have made.</summary>
    public static void EndScripts(World world)
    {
        FirebaseLuaBridge.HandleTokenReceived = null;
        FirebaseLuaBridge.HandleMessageReceived = null;
        if (LuaManager.Instance != null) LuaManager.Instance.Object.DestroyNow();
        if (AssetLoader.ms_Instance != null) AssetLoader.ms_Instance.Object.DestroyNow();
        foreach (var root in world.Roots.Where(root => root.Scene is not null).ToArray()) root.DestroyNow();
        // They live on from scene to scene, but the next scripts bring pools of their own, and read the tables again.
        if (world.Find<GameObjectPool>() is { } pool) pool.Object.DestroyNow();
        foreach (var tables in world.FindAll<GameSchemeMgr>()) tables.Object.DestroyNow();
    }

    /// <summary>A new environment, in which scripts know the pages and controls as well.</summary>
    public static void OpenScripts(World world)
    {
        LuaEnvironment.Restart();
        // Each start writes all of it to the log: with the steps of those before, that would be more every time.
        LogHelpBase.Instance.cache.Clear();
        LuaEnvironment.Types.Open(typeof(Widgets).Assembly).Open(typeof(PageOpener).Assembly);
        if (LuaEnvironment.GetInstance() == null) world.Create<LuaEnvironment>(nameof(LuaEnvironment));
    }

    private static void BuildScripts(World world)
    {
        StartScreen.BuildLoading(world, () => LuaManager.Instance != null && LuaManager.Instance.UpdateFunc is not null);
        OpenScripts(world);
        world.Create<MainLoop>(nameof(MainLoop));
        world.Create<AssetLoader>(nameof(AssetLoader));
        world.Create<ConnectTest>(nameof(ConnectTest));
        world.Create<LuaManager>(nameof(LuaManager));
    }
}
