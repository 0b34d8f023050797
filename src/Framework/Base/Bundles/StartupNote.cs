namespace Zuz.Base;

/// <summary>Tells on the start-up screen why it does not go on, or what the game has to do without.</summary>
public static class StartupNote
{
    public const string Place = "StartupCanvas/Tips/content/note";

    private const int UnixFull = 28, WindowsFull = unchecked((int)0x80070070);

    /// <summary>What the game does without: it stays there when all else is well.</summary>
    private static string lasting = "";

    /// <summary>What one reads there now.</summary>
    public static string Text { get; private set; } = "";

    public static void Show(string text)
    {
        if (text != "") Log.Warn(text);
        Text = text != "" ? text : lasting;
        if (MainThread.Instance.World.Find(Place) is { } place && place.Get<Text>() is { } label) label.Content = Text;
    }

    /// <summary>
    /// Does something that the game can do without, such as keeping a copy. A disk that takes nothing stops no start, but the player hears
    /// of it.
    /// </summary>
    /// <returns>Whether it worked. For any thread.</returns>
    internal static bool Try(Action work)
    {
        try
        {
            work();
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"Goes on without: {error.Message}");
            Explain(error);
            return false;
        }
    }

    /// <summary>Why nothing can be written, in the player's words.</summary>
    public static string ReasonOf(Exception error) => I18NManager.GetText(error.HResult is UnixFull or WindowsFull ? "disk_full" : "disk_closed");

    /// <summary>Says why nothing can be written.</summary>
    internal static void Explain(Exception error) => MainThread.Instance.Post(() =>
    {
        var text = ReasonOf(error);
        if (lasting == text) return;
        lasting = text;
        Show("");
    });

    /// <summary>A new start has new reasons.</summary>
    internal static void Forget() => (lasting, Text) = ("", "");
}
