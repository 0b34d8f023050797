/*
 * Turns keys into edits while somebody types. OnUpdateSelected puts in typed text, then what is
 * still being composed, then works through keys and shortcuts. Edits go through Insert, which
 * replaces the selection, and moves through MoveCaret, so both depend on caret and anchor.
 */
namespace Engine;

public partial class InputField
{
    private const float FirstRepeat = 0.4f;
    private const float NextRepeats = 0.04f;
    private static readonly Key[] Repeated = [Key.Erase, Key.Delete, Key.Left, Key.Right, Key.Up, Key.Down];

    private float repeatIn;

    public virtual void OnUpdateSelected()
    {
        if (!IsTyping) return;
        if (!CanBeUsed)
        {
            World.Pointers.Select(null);
            return;
        }

        var input = World.Input;
        var text = input.Text;
        if (text.Length > 0) Insert(text);
        Compose(World.Device.Composed);
        if (HasLines && input.DidKeyGoDown(Key.Enter)) Insert("\n");
        foreach (var key in Repeated)
            if (IsDue(key)) Use(key);
        if (input.DidKeyGoDown(Key.Home)) MoveCaret(LineEdge(-1), input.IsKeyHeld(Key.Shift));
        if (input.DidKeyGoDown(Key.End)) MoveCaret(LineEdge(1), input.IsKeyHeld(Key.Shift));
        if (input.IsKeyHeld(Key.Control) || input.IsKeyHeld(Key.Command)) UseShortcuts(input);
    }

    /// <summary>A key that was pressed, or has been held long enough to count again.</summary>
    private bool IsDue(Key key)
    {
        if (World.Input.DidKeyGoDown(key))
        {
            // One countdown serves all the keys, so a new press also restarts the wait of a key
            // already held.
            repeatIn = FirstRepeat;
            return true;
        }

        if (!World.Input.IsKeyHeld(key)) return false;
        repeatIn -= Clock.UnscaledDelta;
        if (repeatIn > 0) return false;
        // Adding keeps the overrun: from -0.01 the next wait is 0.03, so uneven frames do not slow
        // the pace.
        repeatIn += NextRepeats;
        return true;
    }

    private void Use(Key key)
    {
        var (from, to) = Selection;
        var extends = World.Input.IsKeyHeld(Key.Shift);
        switch (key)
        {
            case Key.Erase or Key.Delete:
                // With nothing selected, the neighbouring character is selected first and Insert
                // removes it. At the edge of the text Beside returns the same place, and nothing
                // changes.
                if (from == to) (anchor, caret) = key == Key.Erase ? (Beside(from, -1), from) : (from, Beside(from, 1));
                Insert("");
                break;
            case Key.Left or Key.Right:
                // The != flips the direction where BeginsRight holds, so Left then goes forwards.
                var isBack = key == Key.Left != (Label != null && Label.Layout.BeginsRight(caret));
                // Without Shift, a selection from 2 to 5 collapses to 2 or 5 instead of stepping.
                MoveCaret(from == to || extends ? Beside(caret, isBack ? -1 : 1) : isBack ? from : to, extends);
                break;
            case Key.Up when HasLines: MoveCaret(OtherLine(1), extends); break;
            case Key.Down when HasLines: MoveCaret(OtherLine(-1), extends); break;
        }
    }

    private void UseShortcuts(Input input)
    {
        var (from, to) = Selection;
        if (input.DidKeyGoDown(Key.A)) SelectAll();
        if (Kind != InputKind.Password && from != to && (input.DidKeyGoDown(Key.C) || input.DidKeyGoDown(Key.X)))
        {
            World.Device.Clipboard = content[from..to];
            if (input.DidKeyGoDown(Key.X)) Insert("");
        }

        if (input.DidKeyGoDown(Key.V)) Insert(World.Device.Clipboard);
    }

    private int LineEdge(int way)
    {
        // In "ab\ncd" with the caret at 4, the break at 2 gives 3; with no break, -1 + 1 gives 0.
        // Caret 0 is handled apart, as a search from -1 throws in text that is not empty.
        if (way < 0) return caret == 0 ? 0 : content.LastIndexOf('\n', caret - 1) + 1;
        var end = content.IndexOf('\n', caret);
        return end < 0 ? content.Length : end;
    }

    private int OtherLine(int up)
    {
        if (Label == null || Label.Layout.Lines.Length == 0) return caret;
        var place = Label.Layout.CaretAt(caret);
        return Label.Layout.SourceAt(place + new Vector2(0, up * Label.Layout.Lines[0].Height));
    }
}
