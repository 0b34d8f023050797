namespace Engine;

/// <summary>
/// What the machine offers to all worlds of a program. The defaults describe a quiet phone without a window;
/// whoever shows the program on a real screen fills in the rest. Other folders add their own parts, made when first asked for.
/// </summary>
public sealed partial class Device
{
    private bool isPaused, isFocused = true;

    /// <param name="folders">Without them nothing that is written outlives the program.</param>
    [NotForScripts]
    public Device(Folders? folders = null)
    {
        Folders = folders ?? Folders.CreateTemporary();
        OwnFile.Open(Folders);
        Marks = new(Folders.Own);
        Preferences = new(Path.Combine(Folders.Data, "preferences.json"));
        Phone = new(this);
        var copied = "";
        ReadClipboard = () => copied;
        WriteClipboard = text => copied = text;
    }

    public Folders Folders { get; }
    public Preferences Preferences { get; }
    public PhoneCalls Phone { get; }

    /// <summary>The newest numbers of what must not become older again.</summary>
    [NotForScripts]
    public HighMarks Marks { get; }

    /// <summary>The package name, as "company.product".</summary>
    public string ApplicationId { get; set; } = "com.toy.camp";

    /// <summary>Numbers between dots.</summary>
    public string ApplicationVersion { get; set; } = "1.0.0";

    /// <summary>What is on show. A world that was never added here lives unseen.</summary>
    public WorldStack Worlds { get; } = new();

    /// <summary>The portrait screen in its own units, whatever the window does.</summary>
    public Vector2 ScreenSize { get; set; } = new(720, 1280);

    /// <summary>The part that no notch or rounded corner hides; origin at the lower left.</summary>
    public Rect SafeArea { get; set; } = new(0, 0, 720, 1280);

    /// <summary>How many real pixels the window gives to a unit of the portrait screen; letters are made for exactly that size.</summary>
    public float PixelScale { get; set; } = 1;

    public float DotsPerInch { get; set; } = 320;

    public Posture Posture { get; set; }

    public PlaceFinder PlaceFinder { get; } = new();

    /// <summary>"English", "ChineseSimplified" and so on.</summary>
    public string Language { get; set; } = "English";

    /// <summary>Where the player lives, in two letters as in "US"; empty when nobody knows.</summary>
    public string Country { get; set; } = "";

    /// <summary>
    /// Where something is being typed, on the screen, so that the system's input method can open beside it; null when nothing is.
    /// </summary>
    public Rect? TypingArea { get; set; }

    /// <summary>
    /// What is being composed there and is no text yet, such as the sound of a Chinese word. Empty where the input method shows it itself.
    /// </summary>
    public string Composed { get; set; } = "";

    /// <summary>Its kind, not how its owner calls it: reports tell this to the makers.</summary>
    public string Model { get; set; } = "Desktop";

    public string SystemText { get; set; } = Environment.OSVersion.ToString();

    public int MemoryMegabytes { get; set; } = (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>0 to 1; below 0 when there is none.</summary>
    public Func<float> Battery { get; set; } = () => -1;

    public string Clipboard
    {
        get => ReadClipboard();
        set => WriteClipboard(value);
    }

    public Func<string> ReadClipboard { get; set; }
    public Action<string> WriteClipboard { get; set; }

    /// <summary>Strength 0 to 1 and seconds.</summary>
    public Action<float, float> Rumble { get; set; } = (_, _) => { };

    /// <summary>
    /// Shows an address in the system's browser. Only absolute http and https addresses get here, by <see cref="OpenAddress"/>.
    /// </summary>
    [NotForScripts]
    public Action<Uri> ShowAddress { get; set; } = address => Log.Info($"Would open {address}");

    /// <summary>
    /// Shows where a file lies that the client has downloaded, so that the player can decide about it. It is never opened.
    /// </summary>
    [NotForScripts]
    public Action<string> ShowFile { get; set; } = path => Log.Info($"Would show {path}");

    [NotForScripts]
    public Action Quit { get; set; } = () => { };

    /// <summary>The player is elsewhere. The window that he has gone to may well lie above this one, and no system tells that.</summary>
    public bool IsAway => isPaused || !isFocused;

    /// <summary>The program went to the background, or came back.</summary>
    public event Action<bool>? Paused;

    public event Action<bool>? FocusChanged;

    /// <summary>Whoever holds what can be made again should let go of it.</summary>
    public event Action? MemoryRanLow;

    /// <summary>Before anything is taken down.</summary>
    public event Action? Quitting;

    public bool OpenAddress(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https"))
        {
            Log.Warn($"Not a web address: {address}");
            return false;
        }

        ShowAddress(uri);
        return true;
    }

    /// <summary>A window may come back in several ways, and sometimes says so twice.</summary>
    public void RaisePaused(bool paused)
    {
        if (isPaused == paused) return;
        isPaused = paused;
        Tell(Paused, listener => listener(paused));
    }

    public void RaiseFocusChanged(bool focused)
    {
        isFocused = focused;
        Tell(FocusChanged, listener => listener(focused));
        // The player may go on in another window.
        if (!focused) Preferences.SaveSoon();
    }

    public void RaiseMemoryRanLow() => Tell(MemoryRanLow, static listener => listener());

    public void RaiseQuitting()
    {
        Tell(Quitting, static listener => listener());
        Preferences.Save();
        // No later try follows.
        if (Preferences.Trouble is not null) Preferences.Save();
    }

    /// <summary>Components hear it in their own world, as they do everything else.</summary>
    private static void Tell<T>(T? listeners, Action<T> call) where T : Delegate => listeners.Tell(listener =>
    {
        if (listener.Target is not Component part) call(listener);
        else
            using (part.World.Use()) call(listener);
    });
}
