using System.Text;
using System.Text.RegularExpressions;

/// <summary>Something of the scene that a script gets under a name.</summary>
[Stored]
[NotPatchable]
public class Injection : Injected<SceneObject>;

/// <summary>
/// Tries a script out in an environment of its own, beside those of the game. Its modules are files, so that whoever writes them need not
/// build bundles.
/// </summary>
[NotPatchable]
[NotForContent]
public partial class LuaBehaviourInEditor : Component
{
    public enum UseType
    {
        /// <summary>The script writes code for the messages of the game server.</summary>
        NETGENERATOR,
        OTHER,
    }

    private const float GCInterval = 1;
    private const string MessageFolder = "/../../../Src/Proto/Message";

    public static LuaRuntime? luaEnv;
    public static float lastGCTime;

    public UseType useType = UseType.OTHER;
    public string rootPath = "协议所在路径";
    public string microServiceType = "None";
    public bool startWhenPlay;
    public TextAsset? luaScript;
    public string Script = "";
    public Injection[] injections = [];

    /// <summary>Folders with modules, at any depth.</summary>
    [NotForScripts]
    public string[] loaders = ["Assets/Lua"];

    public Action? luaStart;
    public Action? luaUpdate;
    public Action? luaOnDestroy;
    public LuaTable? scriptEnv;

    [NotStored]
    public string chunk = "LuaBehaviour";

    private static string DataPath => World.Current.Device.Folders.Shipped;

    /// <summary>The results of a text that runs in a fresh environment, after the script.</summary>
    public object?[] ExeScript(string Script)
    {
        Log.Info(Script, this);
        Begin();
        return luaEnv!.Run(Script, chunk, scriptEnv);
    }

    public void Exe() => ExeScript(Script);

    /// <summary>Files that describe messages.</summary>
    public static List<string> GET_PROTO_PATH() =>
        Directory.Exists(DataPath + MessageFolder)
            ? [.. Directory.GetFiles(DataPath + MessageFolder, "*.proto", SearchOption.AllDirectories)] : [];

    /// <summary>The services that they name, and "None".</summary>
    public static List<string> GET_MicroServiceType()
    {
        var path = DataPath + MessageFolder + "/lua.proto";
        return [.. Services().Matches(File.Exists(path) ? File.ReadAllText(path) : "").Select(match => match.Groups[1].Value), "None"];
    }

    protected override void OnEnable() => Begin();

    protected override void OnStart()
    {
        luaStart?.Invoke();
        if (startWhenPlay) ExeScript(Script);
    }

    protected override void OnUpdate()
    {
        luaUpdate?.Invoke();
        if (Clock.Time - lastGCTime <= GCInterval) return;
        luaEnv?.Tick();
        lastGCTime = Clock.Time;
    }

    protected override void OnDestroy()
    {
        luaOnDestroy?.Invoke();
        luaStart = null;
        luaUpdate = null;
        luaOnDestroy = null;
        scriptEnv?.Dispose();
        injections = [];
    }

    private void Begin()
    {
        luaEnv = new(Zuz.Script.LuaEnvironment.Types);
        luaEnv.AddLoader(FindModule);
        scriptEnv = luaEnv.NewTable();
        chunk = luaScript == null ? "LuaBehaviour" : luaScript!.Name;
        using (var meta = luaEnv.NewTable())
        {
            meta["__index"] = luaEnv.Globals;
            scriptEnv.SetMetatable(meta);
        }

        scriptEnv["self"] = this;
        if (useType == UseType.NETGENERATOR)
        {
            scriptEnv["clientPath"] = DataPath + "/../";
            scriptEnv["rootPath"] = rootPath;
            scriptEnv["microServiceType"] = microServiceType;
        }

        foreach (var injection in injections) scriptEnv[injection.name] = injection.value;
        if (luaScript != null) luaEnv.Run(luaScript!.Bytes, chunk, scriptEnv);
        luaStart = scriptEnv.Get<Action>("start");
        luaUpdate = scriptEnv.Get<Action>("update");
        luaOnDestroy = scriptEnv.Get<Action>("ondestroy");
        scriptEnv.Get<Action>("awake")?.Invoke();
    }

    private byte[]? FindModule(ref string name)
    {
        var file = name + ".txt";
        var path = loaders.Where(Directory.Exists)
            .SelectMany(folder => Directory.EnumerateFiles(folder, "*.txt", SearchOption.AllDirectories))
            .FirstOrDefault(path => Path.GetFileName(path) == file);
        return path is null ? null : Encoding.UTF8.GetBytes(File.ReadAllText(path));
    }

    [GeneratedRegex(@"(MicroService_\S+).*=")]
    private static partial Regex Services();
}
