using Engine.Lua;
using Zuz.Base;
using Zuz.Script;

namespace Client.Gallery;

/// <summary>Runs the scripts of the data folder, again whenever one is saved, and says what is wrong with them.</summary>
internal sealed class ScriptFolder : Component
{
    private const string First = "init.lua";
    private const float CheckPause = 0.25f;

    /// <summary>Libraries have folders of their own. Deeper ones are no longer about scripts.</summary>
    private static readonly EnumerationOptions WithLibraries = new() { RecurseSubdirectories = true, MaxRecursionDepth = 3 };

    private IDisposable? listening;
    private string folder = "";
    private string seen = "";

    public Text Note = null!;

    protected override void OnStart()
    {
        // It would begin with the client's own scripts.
        LuaManager.Instance!.StopRoutines();
        folder = World.Device.Folders.Data;
        try
        {
            // Unlike a look for the file alone this tells when the disk fails for a moment.
            if (Directory.CreateDirectory(folder).GetFiles(First).Length == 0) WriteSample();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Fail(error.Message);
            return;
        }

        listening = Log.Listen(Hear);
        CallLater(Check, 0, CheckPause, realTime: true);
    }

    protected override void OnDestroy()
    {
        listening?.Dispose();
        if (LuaEnvironment.LuaEnv is { } lua) Patches.Clear(lua);
    }

    private void Check()
    {
        if (!AssetLoader.IsReady) return;
        // Some editors put links there that lead nowhere, as long as a file is not saved.
        var files = new DirectoryInfo(folder).GetFiles("*.lua", WithLibraries).Where(file => !file.Name.StartsWith('.'))
            .OrderBy(file => file.FullName).ToArray();
        var now = string.Join('|', files.Select(file => $"{file.FullName}:{file.LastWriteTimeUtc.Ticks}:{file.Length}"));
        if (now == seen) return;
        seen = now;
        Run(files);
    }

    private void Run(FileInfo[] files)
    {
        var manager = LuaManager.Instance!;
        var lua = LuaEnvironment.LuaEnv!;
        Patches.Clear(lua);
        lua.Run("Update, FixedUpdate, LateUpdate, ClickBackBtn = nil");
        try
        {
            // Those of the client can be asked for, too.
            foreach (var path in World.Assets.List("scripts/")) manager.m_ScriptTextBytes![Path.GetFileName(path)] = World.Assets.Get<TextAsset>(path).Bytes;
            foreach (var file in files)
            {
                var name = LuaRuntime.ModuleOf(folder, file.FullName);
                lua.Get<LuaTable>("package.loaded")![name] = null;
                manager.m_ScriptTextBytes![name] = WholeFile.Read(() => File.ReadAllBytes(file.FullName));
            }

            manager.StartScripts();
            Note.Content = $"Change {Path.Combine(folder, First)} and save it";
        }
        catch (Exception error) when (error is LuaException or IOException)
        {
            Fail(error.Message);
        }
    }

    /// <summary>A function that fails in each frame would fill the log: it rests until the next change.</summary>
    private void Hear(LogEntry entry)
    {
        if (entry.Kind == LogKind.Exception && entry.About is MainLoop) Fail(entry.Text[(entry.Text.IndexOf(' ') + 1)..]);
    }

    private void Fail(string message)
    {
        var manager = LuaManager.Instance!;
        manager.UpdateFunc = null;
        manager.FixedUpdateFunc = null;
        manager.LateUpdateFunc = null;
        Note.Content = message.Split('\n')[0];
        Log.Error(message);
    }

    private void WriteSample()
    {
        using var sample = typeof(ScriptFolder).Assembly.GetManifestResourceStream(First)!;
        OwnFile.Replace(Path.Combine(folder, First), new BinaryReader(sample).ReadBytes((int)sample.Length));
    }
}
