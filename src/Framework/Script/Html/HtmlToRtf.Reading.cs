/*
 * Reads HTML into a tree of items with one cursor, mPos, that moves over mContent. parse sets the
 * fields anew and calls pop_item until it yields nothing; pop_item takes a token from next_token,
 * lets pop_tag read the inside of a tag, and calls itself for what lies between a tag and its end.
 * The readers return a code or the sign itself and leave the text in mLexText, which the next one
 * overwrites. Bad HTML throws nothing: error sets hasFailed, the readers return, and parse drops
 * the tree.
 */
using System.Text;

namespace Zuz.Script;

// Text, entities and tags become items.
public partial class HtmlToRtf
{
    /// <summary>
    /// Signs such as '/' and '&lt;' are returned as their own character codes, 47 and up, so these
    /// numbers must stay clear of them.
    /// </summary>
    private const int End = 0, Word = 1, Quoted = 2, Entity = 4, Run = 5, Failed = -1;
    private const char Broken = (char)255;

    /// <summary>Stands in messages.</summary>
    public string mFilePath = "input";
    public string mContent = "";
    public int mLineNo;
    public int mLinePos;

    /// <summary>Of the next character.</summary>
    public int mPos;

    /// <summary>What was read last.</summary>
    public string? mLexText;
    public char mCurrent;

    /// <summary>A text of ever more tags in one another would end the program.</summary>
    private const int MostNested = 100;

    private bool hasFailed;
    private int nested;

    /// <summary>Nothing if it is no HTML.</summary>
    public HtmlBody? parse(string body)
    {
        mContent = body;
        mPos = 0;
        mLexText = null;
        mLineNo = 1;
        mLinePos = 1;
        hasFailed = false;
        nested = 0;
        var result = new HtmlBody();
        while (pop_item() is { } item) result.content.Add(item);
        return hasFailed ? null : result;
    }

    /// <summary>0 at the end.</summary>
    public char pop_char() => mPos < mContent.Length ? mCurrent = mContent[mPos++] : '\0';

    /// <summary>
    /// Only for use after a pop_char that gave a character. At the end mPos did not move, so a step
    /// back would give out the last character again.
    /// </summary>
    public void unpop()
    {
        if (mPos > 0) mPos--;
    }

    public int error(string msg)
    {
        Log.Info($"{mFilePath} ({mLineNo},{mLinePos}) error: {msg}");
        mCurrent = Broken;
        hasFailed = true;
        return Failed;
    }

    /// <summary>The next text, entity or beginning of a tag. Comments are passed over.</summary>
    public int next_token()
    {
        while (true)
        {
            var next = pop_char();
            switch (next)
            {
                case '\0': return End;
                case '&': return pop_symbol();
                case '<' when mPos + 2 < mContent.Length && mContent[mPos + 1] == '-' && mContent[mPos + 2] == '-':
                    if (pop_comment() == Failed) return Failed;
                    continue;
                case '<': return '<';
                default: return pop_content(next);
            }
        }
    }

    public int pop_comment()
    {
        // mPos is just behind the '<'. In "<!-- a -->b" the search starts at 3, finds the end at
        // 7, and reading goes on with the "b" at 10.
        var start = mPos + 2;
        var end = mContent.IndexOf("-->", start, StringComparison.Ordinal);
        if (end < 0) return error("comment syntex error.");
        mPos = end + 3;
        mLinePos += mPos - start;
        return End;
    }

    public int pop_symbol()
    {
        if (!PopTo(';')) return error("syntex error.");
        return Entity;
    }

    public int pop_string()
    {
        if (!PopTo('"')) return error("syntex error, string not close.");
        return Quoted;
    }

    /// <summary>White space only counts at the beginning of a run.</summary>
    public int pop_content(char first)
    {
        // The first character goes in unchecked, so " a b" becomes " ab".
        var text = new StringBuilder().Append(first);
        for (var next = pop_char(); next != '\0'; next = pop_char())
        {
            if (next is '<' or '&')
            {
                // Left for next_token, which tells by this sign what comes next.
                unpop();
                break;
            }

            Count(next);
            if (next is not ('\r' or '\n' or '\t' or ' ')) text.Append(next);
        }

        mLexText = text.ToString();
        return Run;
    }

    /// <summary>The next part of a tag.</summary>
    public int next_tag_token()
    {
        var next = pop_char();
        if (next == '\0') return End;
        while (char.IsWhiteSpace(next) || char.IsControl(next))
        {
            Count(next);
            next = pop_char();
            if (next == '\0') return error("syntex error.");
        }

        if (next == '"') return pop_string();
        if (next is '/' or '=' or '>') return next;
        // A digit cannot begin a name, so size=4 without quotes fails here.
        return char.IsLetter(next) || next == '_' ? tag_ident() : error("syntex error.");
    }

    public int tag_ident()
    {
        var start = mPos - 1;
        while (mPos < mContent.Length && (char.IsLetterOrDigit(mContent[mPos]) || mContent[mPos] == '_')) mPos++;
        mLexText = mContent[start..mPos];
        mLinePos += mLexText.Length;
        return Word;
    }

    public HtmlTag? pop_tag()
    {
        var token = next_tag_token();
        // A lone '<' at the very end is no error outside of other tags: "a<" reads as "a".
        if (token == End) return null;
        for (var tag = new HtmlTag(); ; token = next_tag_token())
        {
            switch (token)
            {
                case Word when tag.ident is null:
                    tag.ident = mLexText;
                    break;
                case Word:
                    // Kept now, as reading the value overwrites mLexText. Of two attributes with
                    // the same name the later one stays.
                    var name = mLexText!;
                    if (next_tag_token() != '=' || next_tag_token() != Quoted)
                    {
                        // next_tag_token may have reported a failure already; only a readable
                        // token in the wrong place is reported here.
                        if (!hasFailed) error("syntex error.");
                        return null;
                    }

                    (tag.attributes ??= [])[name] = mLexText!;
                    break;
                case '/':
                    // Set for "</b>" and "<br/>" alike, wherever the slash stands.
                    tag.closed = true;
                    break;
                case '>' or End:
                    return tag;
                default:
                    if (!hasFailed) error("syntex error.");
                    return null;
            }
        }
    }

    /// <summary>An item with all that lies in it; nothing at the end.</summary>
    public HtmlItem? pop_item()
    {
        switch (next_token())
        {
            case Entity: return new HtmlSymbol { symbol = mLexText! };
            case Run: return new HtmlContent { content = mLexText! };
            case '<': break;
            default: return null;
        }

        var tag = pop_tag();
        // A tag with a slash has no content to wait for. One without needs its end tag: "<br>"
        // alone makes the whole text fail, "<br/>" does not.
        if (tag is null || tag.closed) return tag;
        // Goes down again when the tag ends, so it counts the tags that are open now. The 101st
        // inside the others fails.
        if (++nested > MostNested)
        {
            error("too many tags in one another.");
            return null;
        }

        while (pop_item() is { } item)
        {
            // A closed tag of another name does not end this one but becomes part of its content.
            if (item is HtmlTag { closed: true } end && end.ident == tag.ident)
            {
                nested--;
                return tag;
            }

            (tag.content ??= []).Add(item);
        }

        // Also reached after a failure further in, so each tag still open adds its own message.
        error($"error syntex tag {tag.ident} not closed.");
        return null;
    }

    /// <summary>Takes all up to a sign, and the sign.</summary>
    private bool PopTo(char sign)
    {
        var end = mContent.IndexOf(sign, mPos);
        if (end < 0) return false;
        mLexText = mContent[mPos..end];
        mLinePos += mLexText.Length + 1;
        mPos = end + 1;
        return true;
    }

    private void Count(char passed) => (mLineNo, mLinePos) = passed == '\n' ? (mLineNo + 1, 1) : (mLineNo, mLinePos + 1);
}
