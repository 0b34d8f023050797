/*
 * Writes the item tree that parse yields as one string, walking it from the top. to_richtext picks
 * the writer by the kind of item, tag_to_richtext puts what a tag stands for around its content,
 * and content_to_rt leads back to to_richtext for each child. For font and span, Open and Close go
 * over the same attributes or styles, Close backwards, so that the written tags nest. Sizes and
 * colours of a style pass through font_size and font_color; those of a font tag go straight to
 * rt_size and rt_color.
 */
using System.Globalization;
using System.Text;

namespace Zuz.Script;

/// <summary>
/// Turns a little HTML into the tags that texts of the interface know: b, strong, i, em, br, p, font and span. What it does not know it
/// leaves out and says so; a text that is no HTML at all becomes empty.
/// </summary>
public partial class HtmlToRtf
{
    /// <summary>
    /// For a size that cannot be read; the same as "medium" and as 100%.
    /// </summary>
    private const string OutOfSizes = "35";
    private const int UsualFontSize = 34;

    /// <summary>
    /// Case counts: "&amp;LT;" is unknown and comes out empty, as does "&amp;#39;".
    /// </summary>
    private static readonly Dictionary<string, string> Symbols = new()
    {
        ["amp"] = "&", ["lt"] = "<", ["gt"] = ">", ["quot"] = "\"", ["nbsp"] = " ", ["ensp"] = " ", ["emsp"] = " ",
    };

    private static readonly Dictionary<string, string> SizeNames = new()
    {
        ["xx-small"] = "15", ["x-small"] = "20", ["smaller"] = "25", ["small"] = "30", ["medium"] = "35",
        ["large"] = "40", ["larger"] = "45", ["x-large"] = "50", ["xx-large"] = "55",
    };

    private static HtmlToRtf? _Instance;

    /// <summary>
    /// Made at first use without a lock, and parse keeps its place in fields, so callers must share
    /// one thread.
    /// </summary>
    public static HtmlToRtf Instance => _Instance ??= new();

    public string to_richtext(string html) => parse(html) is { } body ? content_to_rt(body.content) : "";

    public string to_richtext(HtmlItem item)
    {
        switch (item)
        {
            case HtmlTag tag: return tag_to_richtext(tag);
            case HtmlContent run: return run.content;
            case HtmlSymbol entity: return symbol_to_string(entity.symbol);
            // An HtmlBody ends here too; its content has to go through content_to_rt instead.
            default:
                Log.Info("Invalid html style.");
                return "";
        }
    }

    public string content_to_rt(List<HtmlItem>? list) => list is null ? "" : string.Concat(list.Select(to_richtext));

    public string tag_to_richtext(HtmlTag tag)
    {
        switch (tag.ident)
        {
            case "font": return rt_font(tag) + content_to_rt(tag.content) + rt_font_close(tag);
            case "span": return rt_span(tag) + content_to_rt(tag.content) + rt_span_close(tag);
            // A paragraph breaks the line only if there is something to read before the next one
            // begins: "<p><p>a</p></p>" gives one break, not two, and an empty paragraph none.
            case "p": return (checkHaveContent(tag, true) ? "\n" : "") + content_to_rt(tag.content);
            case "b" or "strong": return $"<b>{content_to_rt(tag.content)}</b>";
            case "i" or "em": return $"<i>{content_to_rt(tag.content)}</i>";
            case "br": return "\n";
            case "del": return "";
            // What lies in an unknown tag is lost with it: "<u>a</u>" gives nothing. Names must be
            // in small letters to be known.
            default:
                Log.Info($"Invalid html tag : {tag.ident}");
                return "";
        }
    }

    public string symbol_to_string(string name)
    {
        if (Symbols.TryGetValue(name, out var text)) return text;
        Log.Info("invalid symbol :" + name);
        return "";
    }

    public string rt_color(string value) => $"<color={value}>";

    /// <param name="value">1 to 7, as in old pages.</param>
    public string rt_size(string value)
    {
        // Step 3 is the usual 34 and each step adds 2.5: 1 gives 29, 4 gives 36.5 and 7 gives 44.
        // Numbers outside 1 to 7 go on in the same way; what is no number gives 34.
        var size = int.TryParse(value, CultureInfo.InvariantCulture, out var step) ? (step - 3) * 2.5f + UsualFontSize : UsualFontSize;
        return string.Create(CultureInfo.InvariantCulture, $"<size={size}>");
    }

    public string rt_font(HtmlTag tag) => Open(tag.attributes, FontAttribute);

    public string rt_font_close(HtmlTag tag) => Close(tag.attributes, FontAttribute);

    public string rt_span(HtmlTag tag)
    {
        var result = new StringBuilder();
        foreach (var (name, value) in tag.attributes ?? [])
        {
            if (name == "style") result.Append(rt_span_style(value));
            else Log.Info("Invalid span attribute : " + name);
        }

        return result.ToString();
    }

    public string rt_span_close(HtmlTag tag) =>
        tag.attributes?.TryGetValue("style", out var style) == true ? rt_span_style_close(style) : "";

    public string rt_span_style(string style) => Open(Styles(style), StyleAttribute);

    /// <summary>
    /// Has its own list of keys, so values are not worked out again and unknown keys are not logged
    /// a second time. A key that StyleAttribute opens must stand here as well, or its tag is never
    /// closed.
    /// </summary>
    public string rt_span_style_close(string style) => Close(Styles(style), static (_, key, _) => key switch
    {
        "font-size" => ("", "</size>"),
        "color" => ("", "</color>"),
        _ => ("", ""),
    });

    /// <summary>Reads a pair of a style. An empty key ends it.</summary>
    /// <returns>Where the next one begins.</returns>
    public int style_pop(string style, int pos, out string key, out string value)
    {
        key = "";
        value = "";
        var end = Find(';');
        var colon = Find(':');
        // No colon, or a ';' before it, ends the whole style: of "color:red;;color:blue" only the
        // first pair is read.
        if (colon < 0 || (end > 0 && end < colon)) return style.Length;
        // A style may begin with one.
        if (end < colon) end = style.IndexOf(';', colon);
        if (end < 0) end = style.Length;
        key = style[pos..colon];
        value = style[(colon + 1)..end];
        return end + 1;

        // A last pair without ';' leaves pos beyond the end: "color:red" has 9 characters and
        // returns 10. IndexOf would throw there.
        int Find(char sign) => pos >= style.Length ? -1 : style.IndexOf(sign, pos);
    }

    public string font_size(string desc)
    {
        desc = desc.Trim();
        if (SizeNames.TryGetValue(desc, out var named)) return named;
        // "12px" has 4 characters and 2 are left without the digits in front, so 2 are digits. A
        // point or a sign is no digit: "1.5em" has the unit ".5em" and gets OutOfSizes.
        var digits = desc.Length - desc.AsSpan().TrimStart("0123456789").Length;
        var number = desc[..digits];
        var unit = desc[digits..];
        var isNumber = int.TryParse(number, CultureInfo.InvariantCulture, out var value);
        switch (unit)
        {
            // The factors are long so that a big number does not overflow. "4" gives 40, "12px"
            // gives 24, and "50%" gives 17, as the division drops the rest.
            case "": return isNumber ? Text(value * 5L + 20) : OutOfSizes;
            case "px": return isNumber ? Text(value * 2L) : number;
            case "%": return isNumber ? Text(value * 35L / 100) : OutOfSizes;
            default:
                Log.Info($"size unit \"{unit}\" is not support.");
                return OutOfSizes;
        }

        static string Text(long size) => size.ToString(CultureInfo.InvariantCulture);
    }

    public string font_color(string desc)
    {
        desc = desc.Trim();
        if (desc.Length == 0 || desc[0] == '#') return desc;
        if (desc.Length > 3 && desc.StartsWith("rgb", StringComparison.Ordinal))
        {
            var pos = 3;
            // Each call moves pos on, so their order is that of the text, and the first to fail
            // stops the others. "rgb(255, 0, 16)" gives "#ff0010"; "rgba(" fails at the "a".
            if (Next('(') && pop_byte(desc, ref pos, out var red) && Next(',') && pop_byte(desc, ref pos, out var green)
                && Next(',') && pop_byte(desc, ref pos, out var blue) && Next(')')) return $"#{red:x2}{green:x2}{blue:x2}";
            Log.Info($"color value \"{desc}\" syntex error");
            return "";

            bool Next(char sign) => pop_char(desc, ref pos) == sign;
        }

        var colon = desc.IndexOf(':');
        if (colon < 0) return desc;
        // "color:red" gives "red"; any other word before the colon gives nothing.
        if (desc[..colon] == "color") return desc[(colon + 1)..];
        Log.Info($"coloe value \"{desc}\" syntex error.");
        return "";
    }

    /// <summary>The next character that is no white space; 0 at the end.</summary>
    public char pop_char(string text, ref int pos)
    {
        while (pos < text.Length && char.IsWhiteSpace(text[pos])) pos++;
        return pos < text.Length ? text[pos++] : '\0';
    }

    /// <summary>
    /// Fails without digits or above 255. Even then pos has passed the digits.
    /// </summary>
    public bool pop_byte(string text, ref int pos, out byte value)
    {
        while (pos < text.Length && char.IsWhiteSpace(text[pos])) pos++;
        var start = pos;
        while (pos < text.Length && char.IsAsciiDigit(text[pos])) pos++;
        return byte.TryParse(text.AsSpan(start, pos - start), CultureInfo.InvariantCulture, out value);
    }

    /// <summary>Whether there is anything to read in a tag before its next paragraph.</summary>
    /// <param name="checkChild">Looks into other tags as well.</param>
    public bool checkHaveContent(HtmlItem item, bool checkChild) => Has(item, null, true, checkChild);

    /// <summary>Whether there is a tag of that name, in the same way.</summary>
    public bool checkHaveTag(HtmlItem item, string name, bool checkChild) => Has(item, name, false, checkChild);

    /// <summary>
    /// One of the two is enough: a text, or a tag of that name.
    /// </summary>
    public bool checkHaveContentAndTag(HtmlItem item, string name, bool checkChild) => Has(item, name, true, checkChild);

    private static bool Has(HtmlItem item, string? name, bool countsText, bool checkChild)
    {
        // An item that is no tag, or a tag without content, has nothing to find. So a "br" alone
        // does not make a paragraph count as filled.
        foreach (var child in (item as HtmlTag)?.content ?? [])
        {
            if (child is HtmlTag tag)
            {
                // Comes before the test for "p", so that a search for "p" itself can succeed.
                if (name is not null && tag.ident == name) return true;
                // Ends the search in this list only. If it was a look into a child, the caller
                // goes on with the next one.
                if (tag.ident == "p") return false;
                if (checkChild && Has(tag, name, countsText, checkChild)) return true;
            }
            else if (countsText)
            {
                // Entities count like text, and so does a run of mere white space.
                return true;
            }
        }

        return false;
    }

    private IEnumerable<KeyValuePair<string, string>> Styles(string style)
    {
        for (var pos = 0; ;)
        {
            pos = style_pop(style, pos, out var key, out var value);
            // With a key, pos has always moved past a colon, so the loop comes to an end.
            if (key.Length == 0) yield break;
            yield return new(key, value);
        }
    }

    private static (string Open, string Close) FontAttribute(HtmlToRtf self, string name, string value)
    {
        switch (name)
        {
            case "color": return (self.rt_color(value), "</color>");
            case "size": return (self.rt_size(value), "</size>");
            default:
                Log.Info($"Invalid font attribute : {name}");
                return ("", "");
        }
    }

    /// <summary>
    /// Only the opening half is used; closing tags of a style come from rt_span_style_close.
    /// </summary>
    private static (string Open, string Close) StyleAttribute(HtmlToRtf self, string key, string value)
    {
        switch (key)
        {
            case "font-size": return ($"<size={self.font_size(value)}>", "</size>");
            case "color": return (self.rt_color(self.font_color(value)), "</color>");
            default:
                Log.Info($"Span style \"{key}\" is not support.");
                return ("", "");
        }
    }

    private string Open(IEnumerable<KeyValuePair<string, string>>? pairs, Func<HtmlToRtf, string, string, (string Open, string)> write) =>
        string.Concat((pairs ?? []).Select(pair => write(this, pair.Key, pair.Value).Open));

    /// <summary>What was opened last closes first.</summary>
    private string Close(IEnumerable<KeyValuePair<string, string>>? pairs, Func<HtmlToRtf, string, string, (string, string Close)> write) =>
        string.Concat((pairs ?? []).Select(pair => write(this, pair.Key, pair.Value).Close).Reverse());
}
