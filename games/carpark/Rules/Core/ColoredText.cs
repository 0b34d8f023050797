/*
 * Builds rich text step by step in one StringBuilder, and logs or picks colours beside it. Each
 * call changes the same object and returns it, so calls can be chained and their order matters:
 * styles and colours wrap what is written so far, and text appended later stays outside the tags.
 */
using System.Text;
using System.Text.RegularExpressions;

namespace Curbline.Gourdle;

/// <summary>Builds a text with tags for colours and styles.</summary>
public sealed class ColoredText(string text = "")
{
    private readonly StringBuilder written = new(text);

    public ColoredText Append(string text)
    {
        written.Append(text);
        return this;
    }

    /// <summary>
    /// Colours the new piece and leaves the text before it alone.
    /// </summary>
    public ColoredText Append(string text, Color color) => Append(ApllyColor(text, color));

    /// <summary>
    /// Null adds nothing.
    /// </summary>
    public ColoredText Append(object? value) => Append($"{value}");

    /// <summary>
    /// "a" made bold and then followed by "b" gives "&lt;b&gt;a&lt;/b&gt;b".
    /// </summary>
    public ColoredText MakeBold() => Wrap("b");

    public ColoredText MakeItalic() => Wrap("i");

    /// <summary>
    /// Change splits the text into tags and the runs between them: of "&lt;b&gt;Hi&lt;/b&gt;" just
    /// "Hi" is changed, which gives "&lt;b&gt;HI&lt;/b&gt;".
    /// </summary>
    public ColoredText ToUpper() => Change(text => text.ToUpperInvariant());

    public ColoredText ToLower() => Change(text => text.ToLowerInvariant());

    public ColoredText ApllyColor(Color color) => Replace(ApllyColor(written.ToString(), color));

    public static string ApllyColor(string text, Color color) => $"<color=#{color.ToHtml()}>{text}</color>";

    public override string ToString() => written.ToString();

    /// <summary>Tags stay as they are.</summary>
    private ColoredText Change(Func<string, string> change) =>
        Replace(Regex.Replace(written.ToString(), "<[^>]*>|[^<]+", part => part.Value[0] == '<' ? part.Value : change(part.Value)));

    private ColoredText Wrap(string tag) => Replace($"<{tag}>{written}</{tag}>");

    private ColoredText Replace(string text)
    {
        // The new text is a finished string by now, so clearing the builder it was made from loses
        // nothing.
        written.Clear().Append(text);
        return this;
    }
}

public static class ColorDebug
{
    public static void Log(string message, Color color) => Engine.Log.Info(ColoredText.ApllyColor(message, color));

    public static void Log(ColoredText message) => Engine.Log.Info(message.ToString());
}

/// <summary>Colours that go well together.</summary>
public sealed class ColorPack : Asset
{
    public List<Color> bodyColors = [];

    public Color GetRandomBodyColor() => World.Current.Dice.Pick(bodyColors);
}
