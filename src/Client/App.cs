using System.Diagnostics;
using System.Globalization;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Client.Games;
using Client.Start;
using Engine.Desktop;
using Engine.Lua;
using Zuz.GameUp;

namespace Client;

/// <summary>The program: reads the command line and runs what it asks for.</summary>
internal static class App
{
    public const string Title = "Toy Camp";

    private const string IconFile = "Client.ico";
    private const int LongestLoading = 3600;

    public static int Run(string[] args)
    {
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        if (args.Any(static word => word is "--help" or "-h"))
        {
            Console.WriteLine(Options.Help);
            return 0;
        }

        try
        {
            if (args is []) Installation.CheckProgram();
            return args switch
            {
                ["service", .. var rest] => Service.ServiceCommand.Run(rest),
                ["dump", .. var rest] => DumpCommand.Run(rest),
                _ => Run(Options.Read(args)),
            };
        }
        catch (Exception error) when (error
            is ArgumentException or IOException or UnauthorizedAccessException or SocketException or DllNotFoundException or NoScreenException or LuaException)
        {
            // Libraries that are newer than the system name the version that they miss.
            var text = error.Message.Contains("GLIBC_") ? "This system is too old for the game. It needs Debian 12, Ubuntu 22.04 or the like." : error.Message;
            Log.TellConsole(text);
            // Whoever has just clicked on it sees no console.
            if (args is []) Installation.Tell(text);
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

        Installation.CheckSystem(options.IsHeadless);
        var opened = options.Open is not { } wanted ? new ClientPage() : Page.Find(wanted)
            ?? throw new ArgumentException($"There is nothing called '{wanted}' to open. --list tells what there is.");
        LaunchSettings.Service = options.Service;
        using var watch = new Watch(options.Until, isQuiet: options is { Open: null, IsHeadless: false, Until: null }, opened.RunsScripts);
        var device = new Device(options.Data is { } data ? Folders.At(data) : Folders.Default);
        device.Preferences.SaveAfterChanges(TimeSpan.FromSeconds(2));
        using var endings = new Endings(_ => device.Preferences.Save());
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
        if (page is ClientPage) Installation.CheckContent(device);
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
        using var stage = new Stage(new World(device, seed: isCounted ? 1 : (ulong)Stopwatch.GetTimestamp()), Show, isPaced: !window.IsUnseen)
        {
            FrameTime = options.FrameTime,
        };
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

        void Show(float seconds)
        {
            if (window.IsClosed) throw new OperationCanceledException();
            using var _ = LuaLock.KeepOthersOut();
            window.Frame(isCounted ? seconds : null);
            if (mayTell && device.Assets.HasDamage)
            {
                mayTell = false;
                Installation.Tell(Installation.Incomplete);
            }

            if (options is { Shot: { } name, Each: { } each } && ++frame % each == 0)
                window.Save(Path.ChangeExtension(name, $"{frame}{Path.GetExtension(name)}"));
        }
    }

    private static int RunHeadless(Page page, Options options, Device device, Watch watch)
    {
        using var stage = new Stage(new World(device), seconds =>
        {
            using var _ = LuaLock.KeepOthersOut();
            device.Worlds.Step(seconds);
        }) { FrameTime = options.FrameTime };
        var time = Stopwatch.StartNew();
        Run(page, options, stage, watch);
        for (var left = options.Until == null || options.Frames != null ? 0 : 36000; left > 0 && !watch.IsOver; left--) stage.Frames();
        device.RaiseQuitting();
        var frames = stage.World.Clock.Frame;
        var each = time.Elapsed.TotalMilliseconds / Math.Max(1, frames);
        Console.WriteLine($"{frames} frames, {each:0.000} ms each, {GC.GetTotalMemory(true) >> 20} MB of objects");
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
        // After the window, which tells what the desktop is.
        options.Phone?.Apply(stage.World.Device);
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
}
