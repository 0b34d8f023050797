using System.Diagnostics;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>What a desktop has of the things that a phone offers.</summary>
internal static unsafe class DesktopServices
{
    private static readonly Dictionary<string, string> Languages = new()
    {
        ["en"] = "English", ["zh"] = "ChineseSimplified", ["ja"] = "Japanese", ["ko"] = "Korean", ["de"] = "German", ["fr"] = "French",
        ["es"] = "Spanish", ["pt"] = "Portuguese", ["it"] = "Italian", ["ru"] = "Russian", ["tr"] = "Turkish", ["th"] = "Thai",
        ["vi"] = "Vietnamese", ["id"] = "Indonesian", ["ar"] = "Arabic", ["pl"] = "Polish", ["nl"] = "Dutch",
    };

    private static (string Address, long Time) opened;

    public static void Offer(Device device)
    {
        device.ReadClipboard = () => SDL_GetClipboardText() ?? "";
        device.WriteClipboard = text => SDL_SetClipboardText(text);
        device.ShowAddress = address =>
        {
            if (!Open(address.AbsoluteUri)) Log.Warn($"{address} cannot be shown: {SDL_GetError()}");
        };
        device.ShowFile = path => ShowFolderOf(device.Folders, path);
        device.Rumble = Rumble;
        device.Battery = () =>
        {
            int seconds, percent;
            SDL_GetPowerInfo(&seconds, &percent);
            return percent < 0 ? -1 : percent / 100f;
        };
        device.SystemText = $"{SDL_GetPlatform()} {Environment.OSVersion.Version}";
        var (language, country) = FirstLocale();
        device.Language = language == "zh" && country is "TW" or "HK" or "MO" ? "ChineseTraditional" : Languages.GetValueOrDefault(language, device.Language);
        device.Country = country;
    }

    /// <summary>
    /// A folder whose name has a dot may be a program to the system, and so may one without a stroke at its end.
    /// </summary>
    private static void ShowFolderOf(Folders folders, string path)
    {
        var folder = folders.Holds(path) && File.Exists(path) ? Path.GetDirectoryName(Path.GetFullPath(path)) : null;
        var place = folder + Path.DirectorySeparatorChar;
        // In an address Windows only finds folders with plain Latin names; there a path will do.
        var isShown = folder is not null && !Path.GetFileName(folder).Contains('.')
            && Open(OperatingSystem.IsWindows() ? place : new Uri(place).AbsoluteUri);
        if (!isShown) Log.Warn($"{path} cannot be shown");
    }

    /// <summary>In a window of the system. Of two quick taps nobody wants two.</summary>
    private static bool Open(string address)
    {
        if (address == opened.Address && Stopwatch.GetElapsedTime(opened.Time).TotalSeconds < 1) return true;
        opened = (address, Stopwatch.GetTimestamp());
        return SDL_OpenURL(address);
    }

    /// <summary>The language that the person wants most, and the country; empty where the system does not tell.</summary>
    private static (string Language, string Country) FirstLocale()
    {
        int count;
        var all = SDL_GetPreferredLocales(&count);
        if (all == null) return ("", "");
        try
        {
            return count == 0 ? ("", "")
                : (Marshal.PtrToStringUTF8((nint)all[0]->language) ?? "", Marshal.PtrToStringUTF8((nint)all[0]->country) ?? "");
        }
        finally
        {
            SDL_free(all);
        }
    }

    /// <summary>Game pads are looked for only when something wants to be felt.</summary>
    private static void Rumble(float strength, float seconds)
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD)) return;
        int count;
        var pads = SDL_GetGamepads(&count);
        if (pads == null) return;
        var power = (ushort)(Math.Clamp(strength, 0, 1) * ushort.MaxValue);
        for (var i = 0; i < count; i++)
        {
            var pad = SDL_OpenGamepad(pads[i]);
            if (pad != null) SDL_RumbleGamepad(pad, power, power, (uint)(seconds * 1000));
        }

        SDL_free(pads);
    }
}
