using System.Globalization;
using System.Runtime.InteropServices;

namespace Engine;

public enum InputKind
{
    Anything,
    WholeNumber,
    Number,
    Name,

    /// <summary>Shows dots.</summary>
    Password,
}

/// <summary>Takes what is typed, with a caret and a selection.</summary>
public partial class InputField : Selectable, IPointerClick, IPrepareDrag, IDrag, IUpdateSelected, ISubmit, ICancel
{
    [Stored] private string content = "";

    /// <summary>Shows what was typed.</summary>
    public Text? Label;

    /// <summary>Seen while nothing is typed.</summary>
    public Graphic? Placeholder;

    public InputKind Kind;

    /// <summary>Enter begins a new line instead of ending the input.</summary>
    public bool HasLines;

    /// <summary>Most characters; 0 for any number.</summary>
    public int Limit;

    public Color SelectionColor = Color.Rgb(0x2F86F0, 0.35f);

    /// <summary>Each change by typing or by code.</summary>
    public EventList<string> Changed = new();

    /// <summary>The input is over, by Enter or because something else was chosen.</summary>
    public EventList<string> Ended = new();

    /// <summary>Only by Enter.</summary>
    public EventList<string> Submitted = new();

    private int caret;
    private int anchor;
    private string before = "";

    public string Content
    {
        get => content;
        set => Set(value ?? "", tells: true);
    }

    public bool IsTyping { get; private set; }

    /// <summary>Before which character it stands.</summary>
    public int Caret
    {
        get => caret;
        set => MoveCaret(value, extends: false);
    }

    /// <summary>First and last edge of what is selected.</summary>
    public (int From, int To) Selection => (Math.Min(caret, anchor), Math.Max(caret, anchor));

    /// <summary>Without telling anybody.</summary>
    public void Show(string text) => Set(text, tells: false);

    public void SelectAll() => (anchor, caret) = (0, content.Length);

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        if (!CanBeUsed) return;
        if (pointer.ClickCount == 2) SelectAll();
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        if (CanBeUsed && SourceUnder(pointer) is { } source) MoveCaret(source, World.Input.IsKeyHeld(Key.Shift));
    }

    public virtual void OnPrepareDrag(PointerEvent pointer) => pointer.UsesThreshold = true;

    public virtual void OnDrag(PointerEvent pointer)
    {
        if (CanBeUsed && SourceUnder(pointer) is { } source) MoveCaret(source, extends: true);
    }

    public override void OnSelect()
    {
        base.OnSelect();
        if (!CanBeUsed) return;
        IsTyping = true;
        before = content;
        World.Device.TypingArea = ScreenArea();
        ShowContent();
    }

    public override void OnDeselect()
    {
        base.OnDeselect();
        End();
    }

    public virtual void OnSubmit()
    {
        if (!IsTyping || HasLines) return;
        Submitted.Raise(content);
        // Whoever heard of it may have chosen the next field already.
        if (IsTyping) World.Pointers.Select(null);
    }

    public virtual void OnCancel()
    {
        if (!IsTyping) return;
        Content = before;
        if (IsTyping) World.Pointers.Select(null);
    }

    protected override void OnChanged()
    {
        base.OnChanged();
        ShowContent();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        End();
    }

    /// <summary>Puts text in the place of the selection, as far as it is accepted.</summary>
    public void Insert(string text)
    {
        var (from, to) = Selection;
        var before = new List<char>(from + text.Length);
        var after = content[to..];
        before.AddRange(content.AsSpan(0, from));
        foreach (var character in text.ReplaceLineEndings("\n"))
            if ((Limit <= 0 || before.Count + after.Length < Limit) && Accepts(before, after, character)) before.Add(character);

        // Half a character is none.
        if (before.Count > 0 && char.IsHighSurrogate(before[^1]) && (after == "" || !char.IsLowSurrogate(after[0])))
            before.RemoveAt(before.Count - 1);
        caret = anchor = before.Count;
        Set(string.Concat(CollectionsMarshal.AsSpan(before), after), tells: true);
    }

    /// <summary>Whether a character may stand between what is there.</summary>
    private bool Accepts(List<char> before, string after, char character) => Kind switch
    {
        InputKind.WholeNumber => char.IsAsciiDigit(character) || (character == '-' && before.Count == 0 && !after.Contains('-')),
        InputKind.Number => char.IsAsciiDigit(character) || (character == '-' && before.Count == 0 && !after.Contains('-'))
            || (character == '.' && !before.Contains('.') && !after.Contains('.')),
        InputKind.Name => char.IsLetterOrDigit(character) || char.IsSurrogate(character) || character is ' ' or '-' or '_' or '\''
            // The vowels of Thai and Hindi, and accents that come after their letter.
            || char.GetUnicodeCategory(character) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark,
        _ => character >= ' ' || (HasLines && character == '\n'),
    };

    private void End()
    {
        if (!IsTyping) return;
        IsTyping = false;
        World.Device.TypingArea = null;
        composed = "";
        ShowContent();
        Ended.Raise(content);
    }

    private void Set(string text, bool tells)
    {
        if (Limit > 0 && text.Length > Limit) text = text[..(char.IsLowSurrogate(text[Limit]) ? Limit - 1 : Limit)];
        if (content == text) return;
        content = text;
        caret = Between(caret);
        anchor = Between(anchor);
        ShowContent();
        if (tells) Changed.Raise(text);
    }

    private void MoveCaret(int place, bool extends)
    {
        caret = Between(place);
        if (!extends) anchor = caret;
        shownSince = 0;
        if (composed != "") ShowContent();
    }

    /// <summary>The nearest place that is there and in the middle of no character, as of a dot that stands for half of one.</summary>
    private int Between(int place)
    {
        place = Math.Clamp(place, 0, content.Length);
        return place > 0 && place < content.Length && char.IsSurrogatePair(content[place - 1], content[place]) ? place - 1 : place;
    }

    /// <summary>The next place where a caret can stand, so that no character is cut in two.</summary>
    private int Beside(int place, int way)
    {
        if (way < 0 ? place == 0 : place == content.Length) return place;
        if (way > 0) return place + StringInfo.GetNextTextElementLength(content, place);
        var starts = StringInfo.ParseCombiningCharacters(content[..place]);
        return starts[^1];
    }
}
