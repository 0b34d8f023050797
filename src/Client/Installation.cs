using System.Runtime.InteropServices;
using System.Text.Json;
using Engine.Desktop;

namespace Client;

/// <summary>
/// Finds out whether the player's copy of the program is whole, and his system has what it needs: else it would end without a word, or wait for ever.
/// What is wrong is thrown as something that he can read.
/// </summary>
internal static class Installation
{
    public const string Incomplete = "A part of the game is missing or damaged. Please install it again.";
    private const string Alone = "The game cannot find its files. If it came in an archive, please unpack all of it first.";

    /// <summary>Virus scanners take single files away, and not every archive is unpacked to its end.</summary>
    public static void CheckProgram()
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

    /// <summary>Desktops bring these, bare systems do not. They are told by names that all ways to install them understand.</summary>
    public static void CheckSystem(bool isHeadless)
    {
        if (!OperatingSystem.IsLinux()) return;
        List<(string Name, string[] Files)> needed = [("fontconfig", ["libfontconfig.so.1"]), ("openssl", ["libssl.so.3", "libssl.so.1.1"])];
        var isUnderX = Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 } && Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") is null or "";
        if (isUnderX && !isHeadless) needed.AddRange(("libX11", ["libX11.so.6"]), ("libXext", ["libXext.so.6"]));
        var missing = needed.Where(part => !part.Files.Any(file => NativeLibrary.TryLoad(file, out _))).Select(part => part.Name).ToArray();
        if (missing.Length > 0) throw new IOException($"This system lacks {string.Join(" and ", missing)}. Please install that first.");
    }

    /// <summary>A disk that was full while the game was copied leaves parts out. The large ones tell; what belongs to single games is not looked for.</summary>
    public static void CheckContent(Device device)
    {
        var parts = device.Assets.Manifest.Bundles;
        var isWhole = parts.Count > 0 && parts.TrueForAll(part => part.Name.Contains('/')
            || new FileInfo(Path.Combine(device.Folders.Content!, part.Name)) is { Exists: true } file && file.Length == part.Length);
        if (!isWhole) throw new IOException(Incomplete);
    }

    /// <summary>In a small window of the system. Windows can do it by itself, whatever part of the game is missing.</summary>
    public static void Tell(string text)
    {
        const uint error = 0x10;
        if (OperatingSystem.IsWindows()) MessageBox(0, text, App.Title, error);
        else GameWindow.Tell(App.Title, text);
    }

    [DllImport("user32", EntryPoint = "MessageBoxW", CharSet = CharSet.Unicode)]
    private static extern int MessageBox(nint owner, string text, string title, uint kind);
}
