namespace Zuz.Base;

/// <summary>Tells on the start-up screen why it does not go on.</summary>
public static class StartupNote
{
    public const string Place = "StartupCanvas/Tips/content/note";

    public static void Show(string text)
    {
        if (text != "") Log.Warn(text);
        if (World.Current.Find(Place) is { } place && place.Get<Text>() is { } label) label.Content = text;
    }
}
