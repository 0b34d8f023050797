using System.Collections;
using Client.Service;
using Client.Start;
using Engine.Lua;
using Zuz.Base;
using Zuz.Script;

namespace Client.Gallery;

/// <summary>A page written in Lua: the script of its name gives a table with "open", and "update" when it wants each frame.</summary>
internal abstract class LuaPage : Page
{
    public override bool RunsScripts => true;

    /// <summary>What "open" is called with.</summary>
    protected virtual object?[] Arguments => [];

    public override void Build(World world, int level)
    {
        Prepare(world);
        var runner = world.Create<Runner>(Name);
        (runner.Script, runner.Arguments) = (Name, Arguments);
    }

    /// <summary>What scripts find when the client has started.</summary>
    public static void Prepare(World world)
    {
        ClientScenes.OpenScripts(world);
        LoadBundles(world);
        world.Create<MainLoop>(nameof(MainLoop));
    }

    /// <summary>The bundle manager, as the client has it after its start.</summary>
    public static void LoadBundles(World world)
    {
        if (AssetLoader.ms_Instance != null) return;
        MainThread.Initialise();
        AssetBundleManager.serverUpdateJson ??= LocalService.Shared.Features.OfType<Published>().Single().Configuration;
        world.Create<AssetLoader>(nameof(AssetLoader));
    }

    private sealed class Runner : Component
    {
        private Action<float>? update;

        public string Script = "";
        public object?[] Arguments = [];

        protected override void OnStart() => StartRoutine(Run());

        private IEnumerator Run()
        {
            yield return Wait.Until(() => AssetLoader.IsReady);
            var lua = LuaEnvironment.LuaEnv!;
            lua.AddLoader(Load);
            var page = lua.Get<Func<string, object?>>("require")!(Script) as LuaTable;
            if (page?.Get<LuaFunction>("open") is not { } open) throw new ArgumentException($"The script '{Script}' returns no table with 'open'.");
            open.Call(Arguments);
            // Not for a page that could not be opened: its errors would bury the first.
            update = page.Get<Action<float>>("update");
        }

        protected override void OnUpdate() => update?.Invoke(Clock.Delta);

        private byte[]? Load(ref string name) => World.Assets.Has("scripts/" + name) ? World.Assets.Get<TextAsset>("scripts/" + name).Bytes : null;
    }
}
