namespace Zuz.Script;

/// <summary>Holds the one script environment, which is made when first asked for and lasts for the whole run.</summary>
[NotForContent]
public class LuaEnvironment : Component
{
    private static LuaRuntime? _luaEnv;
    private static LuaEnvironment? instance;
    private static bool isDestroyed;

    /// <summary>What scripts see. Whoever adds classes for them opens their assembly here.</summary>
    [NotForScripts]
    public static ScriptTypes Types { get; } = MakeTypes();

    /// <summary>Nothing if none was made before the holder was destroyed.</summary>
    public static LuaRuntime? LuaEnv => _luaEnv ??= isDestroyed ? null : new LuaRuntime(Types);

    public static LuaEnvironment? GetInstance() => instance;

    /// <summary>Ends the environment with all that scripts have changed; the next to ask for it gets a new one.</summary>
    [NotForScripts]
    public static void Restart()
    {
        if (_luaEnv is { } old)
        {
            Patches.Clear(old);
            old.Dispose();
            // Whoever still holds one of its functions holds all of it.
            EngineObjectExtention.map.Clear();
            EngineObjectExtention.lastInvoke.Clear();
        }

        _luaEnv = null;
        isDestroyed = false;
    }

    private static ScriptTypes MakeTypes()
    {
        var types = new ScriptTypes().Open(typeof(World).Assembly).Open(typeof(LuaEnvironment).Assembly);
        // Scripts know these without a namespace.
        foreach (var type in (Type[])[typeof(Zuz.Base.LoadConfig), typeof(Zuz.Base.CallBackConfig)]) types.Alias(type.Name, type);
        types.Used += lua => StaticBindingConfig.Init(lua, lua.Types);
        return types;
    }

    protected override void OnCreate()
    {
        World.Scenes.Keep(Object);
        if (instance != null)
        {
            Log.Error($"已经存在LuaEnvironment组件，节点名:{instance.Name}");
            Destroy();
            return;
        }

        instance = this;
    }

    protected override void OnUpdate() => _luaEnv?.Tick();

    protected override void OnDestroy()
    {
        if (!ReferenceEquals(instance, this)) return;
        instance = null;
        isDestroyed = true;
    }
}
