namespace Kesh.VarizIvorErevivEmoji;

public static class GameHelp
{
    /// <summary>Nothing to be seen when the text is no colour.</summary>
    public static Color HtmlStringToColor(string htmlStr) => Color.TryParse(htmlStr, out var color) ? color : Color.Clear;
}
