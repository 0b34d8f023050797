using System.Runtime.ExceptionServices;
using System.Text;
using Engine.Lua.Binding;

namespace Engine.Lua;

/// <summary>Finds the text of a module for <c>require</c>, or nothing. It may change the name to one that tells more in a trace.</summary>
public delegate byte[]? LuaLoader(ref string name);

/// <summary>
/// A function written against the raw stack: takes its arguments from index 1 on, leaves its results on top and tells how many.
/// </summary>
public delegate int LuaNative(LuaRuntime lua, nint stack);

/// <summary>
/// One script environment: its globals, its modules, and the program's types as scripts see them. It may be used from any thread;
/// <see cref="LuaLock"/> lets only one in at a time.
/// </summary>
public sealed unsafe partial class LuaRuntime : IDisposable
{
    private static readonly byte[] Boot = ReadBoot();

    private readonly List<LuaLoader> loaders = [];
    private readonly nint main;
    private volatile bool isClosed;

    /// <summary>
    /// Scripts have their say on all threads of the program. Where nobody catches their mistakes, these end the thread, not the program.
    /// </summary>
    static LuaRuntime()
    {
        LuaPatience.Begin();
        ExceptionHandling.SetUnhandledExceptionHandler(error =>
        {
            Log.Exception(error);
            return true;
        });
    }

    public LuaRuntime(ScriptTypes? types = null)
    {
        Types = types ?? new();
        main = LuaMemory.NewState();
        spares.Push(main);
        Objects = new(this);
        using (Open(out var stack))
        {
            LuaApi.OpenLibraries(stack);
            Objects.Prepare(stack);
            Load(stack, Boot, "boot");
            LuaNative[] natives =
            [
                Natives.FindMember, Natives.FindType, Objects.Release, Natives.Text, Natives.Equal, Natives.Enumerate, Natives.Step,
                Natives.Print, LoadModule, Natives.Combine, Natives.Remove,
            ];
            foreach (var native in natives) PushOwn(stack, native);
            if (LuaApi.ProtectedCall(stack, natives.Length, LuaApi.AllResults) != 0) throw TakeError(stack);
            Helpers = new(this, stack, 1);
            handler = Helpers.Handler.Number;
            Prepare(stack);
        }

        Register("IsNull", static (lua, stack) =>
        {
            var isNull = Values.ReadHandle(lua, stack, 1) is Faded { IsDestroyed: true }
                || Values.ReadAny(lua, stack, 1) is null or EngineObject { IsDestroyed: true };
            LuaApi.PushBoolean(stack, isNull ? 1 : 0);
            return 1;
        });
        Register("patch", Patches.Install);
        Types.RaiseUsed(this);
    }

    /// <summary>How many bytes each environment may hold. A script that wants more gets an error.</summary>
    [NotForScripts]
    public static long MostMemory { get; set; } = 512L << 20;

    /// <summary>What scripts see of the program.</summary>
    public ScriptTypes Types { get; }

    /// <summary>Nothing of it can be called any more.</summary>
    public bool HasEnded => isClosed;

    public LuaTable Globals => Get<LuaTable>("_G")!;

    internal ObjectTable Objects { get; }

    /// <summary>What its scripts have put into each.</summary>
    internal Dictionary<System.Reflection.FieldInfo, Delegate> PatchedSlots { get; } = [];

    internal LuaHelpers Helpers { get; private set; } = null!;

    /// <summary>Runs a script and returns its results.</summary>
    /// <param name="name">Stands in traces.</param>
    /// <param name="environment">Takes the place of the globals.</param>
    public object?[] Run(ReadOnlySpan<byte> script, string name = "script", LuaTable? environment = null)
    {
        using var call = Open(out var stack);
        Load(stack, script, name);
        if (environment is not null)
        {
            Values.PushAny(this, stack, environment);
            LuaApi.SetUpvalue(stack, -2, 1);
        }

        return InvokeForAll(stack, in call, 0);
    }

    /// <inheritdoc cref="Run(ReadOnlySpan{byte}, string, LuaTable)"/>
    public object?[] Run(string script, string name = "script", LuaTable? environment = null) =>
        Run(Encoding.UTF8.GetBytes(script), name, environment);

    /// <summary>Throws when a script is no Lua. Runs nothing of it.</summary>
    public void Check(ReadOnlySpan<byte> script, string name)
    {
        using var _ = Open(out var stack);
        Load(stack, script, name);
    }

    /// <summary>Loaders are asked one after another, the first one first.</summary>
    public void AddLoader(LuaLoader loader) => loaders.Add(loader);

    /// <summary>What scripts require for a file below their folder: "pl.class" for "pl/class.lua", and "pl" for "pl/init.lua".</summary>
    public static string ModuleOf(string folder, string file)
    {
        const string first = ".init";
        var name = Path.ChangeExtension(Path.GetRelativePath(folder, file), null).Replace(Path.DirectorySeparatorChar, '.');
        return name.EndsWith(first, StringComparison.Ordinal) ? name[..^first.Length] : name;
    }

    /// <summary>A global, or what lies below one: "Game.Start". Functions come as typed delegates.</summary>
    public T? Get<T>(string path) => CallHelper<T>(Helpers.Reach, path);

    public void Set(string path, object? value) => Helpers.Place(path, value);

    public LuaTable NewTable()
    {
        using var _ = Open(out var stack);
        LuaApi.NewTable(stack, 0, 0);
        return (LuaTable)Refer(stack, -1);
    }

    /// <summary>Makes a function written against the raw stack a global.</summary>
    public void Register(string path, LuaNative native)
    {
        using var _ = Open(out var stack);
        PushOwn(stack, native);
        Set(path, Refer(stack, -1));
    }

    /// <summary>To be called once a frame: lets go of what nobody needs any more.</summary>
    public void Tick()
    {
        LuaLock.Enter();
        try
        {
            ReleaseDropped();
            Objects.FadeDestroyed();
        }
        finally
        {
            LuaLock.Exit();
        }
    }

    /// <summary>Runs a whole garbage collection of the scripts.</summary>
    public void Collect()
    {
        using var call = Open(out var stack);
        ReleaseDropped();
        _ = LuaApi.Collect(stack, 2);
    }

    /// <summary>Ends the environment. Not to be called by a script of it.</summary>
    public void Dispose()
    {
        if (isClosed) return;
        var last = Open(out _);
        // Another thread may wait in the middle of a call, too.
        if (last.Before == this || spares.Count < stackCount - 1)
        {
            last.Dispose();
            throw new InvalidOperationException("Scripts of this environment are still at work.");
        }

        Patches.Clear(this);
        LuaMemory.Close(main);
        isClosed = true;
        spares.Clear();
        // Somebody may hold a function of it for good.
        loaders.Clear();
        foreach (var number in own)
        {
            natives[number] = null!;
            freeNumbers.Push(number);
        }

        Leave(in last);
    }

    private int LoadModule(LuaRuntime lua, nint stack)
    {
        var module = Values.ReadString(lua, stack, 1) ?? "";
        foreach (var loader in loaders)
        {
            var name = module;
            if (loader(ref name) is not { } bytes) continue;
            LuaApi.PushBytes(stack, WithoutHead(bytes));
            Values.PushString(lua, stack, name);
            return 2;
        }

        return 0;
    }

    /// <summary>Many editors begin a text with a byte order mark, and scripts for a command line have a first line for it: neither is Lua.</summary>
    private static ReadOnlySpan<byte> WithoutHead(ReadOnlySpan<byte> script)
    {
        if (script.StartsWith("\uFEFF"u8)) script = script[3..];
        if (!script.StartsWith("#"u8)) return script;
        var end = script.IndexOf((byte)'\n');
        return end < 0 ? [] : script[end..];
    }

    /// <summary>Leaves the script as a function on the stack.</summary>
    private void Load(nint stack, ReadOnlySpan<byte> script, string name)
    {
        script = WithoutHead(script);
        var title = Encoding.UTF8.GetBytes("@" + name + "\0");
        var text = "t\0"u8;
        int problem;
        fixed (byte* start = script, titleStart = title, textStart = text)
            problem = LuaApi.Load(stack, start, (nuint)script.Length, titleStart, textStart);
        if (problem != 0) throw new LuaException(Values.ReadString(this, stack, -1) ?? "");
    }

    private static byte[] ReadBoot()
    {
        using var stream = typeof(LuaRuntime).Assembly.GetManifestResourceStream("boot.lua")!;
        var bytes = new byte[stream.Length];
        stream.ReadExactly(bytes);
        return bytes;
    }
}
