using System.Diagnostics;
using System.Globalization;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using System.Text.Json;
using Client.Games;
using Client.Start;
using Engine.Desktop;
using Engine.Lua;
using Zuz.GameUp;

namespace Client;

/// <summary>The program: reads the command line and runs what it asks for.</summary>
internal static class App
{
    private const string Title = "Toy Camp", IconFile = "Client.ico";
    private const string Incomplete = "A part of the game is missing or damaged. Please install it again.";
    private const string Alone = "The game cannot find its files. If it came in an archive, please unpack all of it first.";
    private const int LongestLoading = 3600;

    public static int Run(string[] args)
    {
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        if (args is ["--help"] or ["-h"])
        {
            Console.WriteLine(Options.Help);
            return 0;
        }

        try
        {
            if (args is []) CheckProgram();
            return args switch
            {
                ["service", .. var rest] => Service.ServiceCommand.Run(rest),
                ["dump", .. var rest] => DumpCommand.Run(rest),
                _ => Run(Options.Read(args)),
            };
        }
        catch (Exception error) when (error
            is ArgumentException or IOException or UnauthorizedAccessException or SocketException or DllNotFoundException or NoScreenException)
        {
            // Libraries that are newer than the system name the version that they miss.
            var text = error.Message.Contains("GLIBC_") ? "This system is too old for the game. It needs Debian 12, Ubuntu 22.04 or the like." : error.Message;
            Console.Error.WriteLine(text);
            // Whoever has just clicked on it sees no console.
            if (args is []) Tell(text);
            return error is NoScreenException ? 3 : 2;
        }
    }

    private static int Run(Options options)
    {
        if (options.List)
        {
            foreach (var page in Page.All) Console.WriteLine($"{page.Name,-14} {page.Group,-10} {page.About}");
            return 0;
        }

        CheckSystem(options.IsHeadless);
        var opened = Page.Find(options.Open ?? "client")
            ?? throw new ArgumentException($"There is nothing called '{options.Open}' to open. --list tells what there is.");
        LaunchSettings.Service = options.Service;
        using var watch = new Watch(options.Until, isQuiet: options is { Open: null, IsHeadless: false, Until: null }, opened.RunsScripts);
        var device = new Device(options.Data is { } data ? Folders.At(data) : Folders.Default);
        device.Preferences.SaveAfterChanges(TimeSpan.FromSeconds(2));
        using var endings = new Endings(_ => device.Preferences.Save());
        options.Phone?.Apply(device);
        if (options.IsHeadless) return RunHeadless(opened, options, device, watch);

        var isWantedAgain = false;
        device.Phone.On("reboot", _ =>
        {
            isWantedAgain = true;
            device.Quit();
            return null;
        });
        var result = RunInWindow(opened, options, device, watch);
        if (isWantedAgain) StartAgain();
        return result;
    }

    /// <summary>Everything anew, as after an update of the files.</summary>
    private static void StartAgain()
    {
        var line = Environment.GetCommandLineArgs();
        var program = Environment.ProcessPath!;
        // The first word is the program, which only those who start it by the SDK have to name.
        var isBySdk = Path.GetFileNameWithoutExtension(program) == "dotnet";
        using var next = Process.Start(program, isBySdk ? line : line[1..]);
    }

    private static int RunInWindow(Page page, Options options, Device device, Watch watch)
    {
        // Pictures have the size of the portrait screen, whatever the monitor has.
        (int, int)? size = options.Shot == null ? null : ((int)device.ScreenSize.X, (int)device.ScreenSize.Y);
        if (page is ClientPage) ReadAhead.Begin(device.Assets);
        // Games rest while another window has the focus: a picture would show one that has not begun.
        var isAlone = options.Play != null || options is { Shot: not null, Frames: not null };
        using var window = new GameWindow(device, Title, size) { IgnoresPerson = isAlone, IsUnseen = options.Shot != null, Icon = ReadIcon() };
        if (page is ClientPage) CheckParts(device);
        // As if the player had closed it, so that games keep what is under way. Whoever asks again does not wait for that.
        using var closing = new Endings(signal =>
        {
            signal.Cancel = !window.IsClosed;
            device.Quit();
        });
        // Players and counted frames see the same steps as without a window.
        var isCounted = options.Play != null || options.Frames != null;
        // After a power cut files may be as long as they should, with nothing in them.
        var mayTell = options is { Open: null, Until: null, Shot: null, Frames: null };
        var frame = 0;
        using var stage = new Stage(new World(device, seed: isCounted ? 1 : (ulong)Stopwatch.GetTimestamp()), seconds =>
        {
            if (window.IsClosed) throw new OperationCanceledException();
            window.Frame(isCounted ? seconds : null);
            if (mayTell && device.Assets.HasDamage)
            {
                mayTell = false;
                Tell(Incomplete);
            }

            if (options is { Shot: { } name, Each: { } each } && ++frame % each == 0)
                window.Save(Path.ChangeExtension(name, $"{frame}{Path.GetExtension(name)}"));
        }, isPaced: !window.IsUnseen) { FrameTime = options.FrameTime };
        try
        {
            Run(page, options, stage, watch);
            // Whoever leaves a game that was opened by its name has nothing else to see.
            while (options.Frames == null && !watch.IsOver && page is not GamePage { IsLeft: true }) stage.Frames();
            // The message that was waited for comes before all is there to see.
            if (options is { Shot: not null, Until: not null }) stage.Frames(Options.FramesOfPicture);
        }
        catch (OperationCanceledException) when (window.IsClosed)
        {
            // The person has seen enough.
        }

        if (options.Shot is { } file)
        {
            var worlds = device.Worlds;
            if (!Enumerable.Range(0, worlds.Count).Any(i => worlds[i].MainCamera != null)) Log.Warn("There is no camera, so the picture is black.");
            window.Save(file);
        }

        device.RaiseQuitting();
        return watch.End();
    }

    /// <summary>
    /// Desktops bring these, bare systems do not: there the game would have no letters, or end without a word. They are told by names that
    /// all ways to install them understand.
    /// </summary>
    private static void CheckSystem(bool isHeadless)
    {
        if (!OperatingSystem.IsLinux()) return;
        List<(string Name, string[] Files)> needed = [("fontconfig", ["libfontconfig.so.1"]), ("openssl", ["libssl.so.3", "libssl.so.1.1"])];
        var isUnderX = Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 } && Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") is null or "";
        if (isUnderX && !isHeadless) needed.AddRange(("libX11", ["libX11.so.6"]), ("libXext", ["libXext.so.6"]));
        var missing = needed.Where(part => !part.Files.Any(file => NativeLibrary.TryLoad(file, out _))).Select(part => part.Name).ToArray();
        if (missing.Length > 0) throw new IOException($"This system lacks {string.Join(" and ", missing)}. Please install that first.");
    }

    /// <summary>A disk that was full while the game was copied leaves parts out. The large ones tell; what belongs to single games is not looked for.</summary>
    private static void CheckParts(Device device)
    {
        var parts = device.Assets.Manifest.Bundles;
        var isWhole = parts.Count > 0 && parts.TrueForAll(part => part.Name.Contains('/')
            || new FileInfo(Path.Combine(device.Folders.Content!, part.Name)) is { Exists: true } file && file.Length == part.Length);
        if (!isWhole) throw new IOException(Incomplete);
    }

    /// <summary>
    /// Virus scanners take single files away, and not every archive is unpacked to its end. Without this the program would end without a word,
    /// or wait for its scripts for ever.
    /// </summary>
    private static void CheckProgram()
    {
        if (Folders.Default.Content == null) throw new IOException(Alone);
        var parts = Path.Combine(AppContext.BaseDirectory, "Client.deps.json");
        // For Windows all is in one file.
        if (!File.Exists(parts)) return;
        using var list = JsonDocument.Parse(File.ReadAllBytes(parts));
        var files =
            from target in list.RootElement.GetProperty("targets").EnumerateObject()
            from library in target.Value.EnumerateObject()
            from kind in library.Value.EnumerateObject()
            where kind.Name is "runtime" or "native"
            from file in kind.Value.EnumerateObject()
            where !file.Name.EndsWith(".pdb", StringComparison.Ordinal)
            select Path.Combine(AppContext.BaseDirectory, Path.GetFileName(file.Name));
        if (!files.All(File.Exists)) throw new IOException(Incomplete);
    }

    /// <summary>Windows can do it by itself, whatever part of the game is missing.</summary>
    private static void Tell(string text)
    {
        const uint error = 0x10;
        if (OperatingSystem.IsWindows()) MessageBox(0, text, Title, error);
        else GameWindow.Tell(Title, text);
    }

    [DllImport("user32", EntryPoint = "MessageBoxW", CharSet = CharSet.Unicode)]
    private static extern int MessageBox(nint owner, string text, string title, uint kind);

    private static int RunHeadless(Page page, Options options, Device device, Watch watch)
    {
        using var stage = new Stage(new World(device), device.Worlds.Step) { FrameTime = options.FrameTime };
        var time = Stopwatch.StartNew();
        Run(page, options, stage, watch);
        for (var left = options.Until == null || options.Frames != null ? 0 : 36000; left > 0 && !watch.IsOver; left--) stage.Frames();
        device.RaiseQuitting();
        Console.WriteLine($"{stage.World.Clock.Frame} frames, {time.Elapsed.TotalMilliseconds / Math.Max(1, stage.World.Clock.Frame):0.000} ms each, {GC.GetTotalMemory(true) >> 20} MB of objects");
        return watch.End();
    }

    private static Texture ReadIcon()
    {
        using var file = typeof(App).Assembly.GetManifestResourceStream(IconFile)!;
        var bytes = new byte[file.Length];
        file.ReadExactly(bytes);
        return PictureFile.Read(bytes)!;
    }

    private static void Run(Page page, Options options, Stage stage, Watch watch)
    {
        stage.World.Device.Worlds.Add(stage.World);
        using (stage.World.Use()) page.Build(stage.World, options.Level);
        options.Phone?.Draw(stage.World);
        // Pictures and counted frames begin with what there is to see.
        for (var patience = LongestLoading; options.Frames != null && stage.World.HasPendingWork && patience > 0; patience--) stage.Frames();
        if (options.Play is { } name)
        {
            if (!page.Players.TryGetValue(name, out var player)) throw new ArgumentException(page.Players.Count == 0
                ? $"'{page.Name}' has no players."
                : $"'{page.Name}' has no player '{name}', only {string.Join(", ", page.Players.Keys)}.");
            try
            {
                player(stage);
            }
            catch (Exception error) when (error is TimeoutException or ArgumentException or InvalidOperationException)
            {
                watch.Fail($"{page.Name}: {error.Message}");
            }
        }

        for (var left = options.Frames ?? 0; left > 0 && !watch.IsOver; left--) stage.Frames();
    }

    /// <summary>The system or the terminal wants the program to end.</summary>
    private sealed class Endings(Action<PosixSignalContext> act) : IDisposable
    {
        private readonly PosixSignalRegistration[] signals =
            [.. new[] { PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP }.Select(signal => PosixSignalRegistration.Create(signal, act))];

        public void Dispose() => Array.ForEach(signals, signal => signal.Dispose());
    }

    /// <summary>Prints messages, waits for one, and remembers whether anything went wrong.</summary>
    private sealed class Watch : IDisposable
    {
        private readonly IDisposable listening;
        private readonly string? until;
        private readonly bool isQuiet, isForScripts;
        private volatile bool hasFailed;

        /// <param name="isQuiet">Whoever just plays hears only of errors; the rest is in the log files.</param>
        /// <param name="isForScripts">
        /// Their author reads what is said while they are at work, and all errors. These count as failures, too: those of scripts are told so.
        /// </param>
        public Watch(string? until, bool isQuiet, bool isForScripts)
        {
            this.until = until;
            this.isQuiet = isQuiet;
            this.isForScripts = isForScripts;
            listening = Log.Listen(Hear);
        }

        public bool IsOver { get; private set; }

        public int End()
        {
            if (until != null && !IsOver) Fail($"No message contained '{until}'.");
            return hasFailed ? 1 : 0;
        }

        public void Dispose() => listening.Dispose();

        public void Fail(string reason)
        {
            Console.Error.WriteLine(reason);
            hasFailed = true;
        }

        private void Hear(LogEntry entry)
        {
            if (entry.Kind >= LogKind.Error || (isForScripts ? LuaLock.IsHeld : !isQuiet))
                (entry.Kind == LogKind.Info ? Console.Out : Console.Error).WriteLine(entry.Kind == LogKind.Exception ? entry.Trace : entry.Text);
            hasFailed |= entry.Kind == LogKind.Exception || (isForScripts && entry.Kind == LogKind.Error);
            // Not as a folder in a path.
            IsOver |= until != null && entry.Text.Replace("/" + until, "").Contains(until, StringComparison.Ordinal);
        }
    }
}
