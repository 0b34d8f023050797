/*
 * Keeps label, placeholder and caret in step with the input. ShowContent writes the content with
 * the composed text to the label, and makes or hides the CaretMark. During typing, OnLateUpdate
 * blinks the mark, shifts the label to keep the caret in its area and asks for a new mesh.
 * CaretMark draws it from the field's selection and the label's layout, in which places behind the
 * selection lie farther on by the length of composed.
 */
namespace Engine;

public partial class InputField
{
    private const float BlinkTime = 0.5f;

    // A copy that is made while somebody types has them as well.
    [Stored] private CaretMark? mark;
    /// <summary>
    /// Where the label stood before its first shift; it returns there when typing ends.
    /// </summary>
    [Stored] private Vector2? labelPlace;
    private float shownSince;

    /// <summary>What the input method is still at stands behind the selection, and looks as if it belonged to it.</summary>
    private string composed = "";

    /// <summary>What is seen of the content.</summary>
    protected virtual string ShownContent
    {
        get
        {
            var shown = content.Insert(Selection.To, composed);
            // One dot for each char, so places in the layout still match those in the content.
            return Kind == InputKind.Password ? new('\u2022', shown.Length) : shown;
        }
    }

    protected override void OnLateUpdate()
    {
        if (!IsTyping || mark == null || Label == null) return;
        shownSince += Clock.UnscaledDelta;
        // Seen at 0.3 seconds, gone at 0.7, seen again at 1.2.
        mark.IsVisible = shownSince % (2 * BlinkTime) < BlinkTime;
        KeepCaretSeen(Label);
        mark.SetVerticesDirty();
    }

    private void Compose(string text)
    {
        // OnUpdateSelected comes here even when nothing is new; without this test ShowContent
        // would set shownSince to 0 each time and the caret would not blink.
        if (composed == text) return;
        composed = text;
        ShowContent();
    }

    private void ShowContent()
    {
        shownSince = 0;
        if (Placeholder != null) Placeholder.Enabled = content.Length + composed.Length == 0;
        if (Label == null) return;
        Label.IsRich = false;
        Label.Wraps = HasLines;
        Label.Content = ShownContent;
        if (!IsTyping)
        {
            if (mark != null) mark.Enabled = false;
            if (labelPlace is { } place) Label.Rectangle.AnchoredPosition = place;
            return;
        }

        if (mark == null)
        {
            // As a child that fills the label, the mark moves along when the label is shifted.
            mark = World.Create<CaretMark>("Caret", Label.Transform);
            mark.Rectangle.Fill();
            mark.Field = this;
            mark.CatchesPointer = false;
        }

        mark.Enabled = true;
    }

    private Rect ScreenArea()
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        Rectangle.GetWorldCorners(corners);
        return Rect.Between(Rectangle.WorldToScreen(corners[0]), Rectangle.WorldToScreen(corners[2]));
    }

    /// <summary>Shifts a line that is longer than the field, or lines that are more than it has room for.</summary>
    private void KeepCaretSeen(Text label)
    {
        var home = labelPlace ??= label.Rectangle.AnchoredPosition;
        var axis = HasLines ? 1 : 0;
        var place = label.Layout.CaretAt(caret + composed.Length);
        var area = label.Rectangle.Area;
        var height = label.Layout.UsedSize * TextGenerator.LineHeight;
        var low = HasLines ? place.Y - height * TextGenerator.BelowLine : place.X;
        var high = HasLines ? low + height : low;
        var shift = label.Rectangle.AnchoredPosition - home;
        var fits = label.Layout.Size[axis] <= area.Size[axis];
        if (fits) shift[axis] = 0;
        // Spaces behind letters that run to the left may lie outside.
        if (!fits || label.Layout.RunsBothWays)
        {
            // Shifts only as far as needed. In an area from 0 to 200, a caret at 250 gives -50;
            // back at 230 it is seen at 180 and nothing moves; at 30 the shift becomes -30.
            if (high + shift[axis] > area.Max[axis]) shift[axis] = area.Max[axis] - high;
            else if (low + shift[axis] < area.Min[axis]) shift[axis] = area.Min[axis] - low;
        }

        label.Rectangle.AnchoredPosition = home + shift;
    }

    private int? SourceUnder(PointerEvent pointer)
    {
        if (Label == null || Label.Rectangle.ScreenToLocal(pointer.Position, pointer.PressCamera) is not { } local) return null;
        var source = Label.Layout.SourceAt(local);
        // Undoes the insertion in ShownContent: with "xy" composed behind place 2, 5 becomes 3,
        // while 3, inside the composed text, becomes 2.
        return source <= Selection.To ? source : Math.Max(Selection.To, source - composed.Length);
    }

    /// <summary>Caret and selection, drawn over the text.</summary>
    private sealed class CaretMark : Graphic
    {
        private const float Thickness = 3;

        public InputField? Field;
        public bool IsVisible = true;

        protected override void BuildMesh(MeshBuffer mesh)
        {
            if (Field == null || Field.Label == null) return;
            var (layout, label, (from, to)) = (Field.Label.Layout, Field.Label, Field.Selection);
            // Composed text is covered like selected text, so the caret is drawn only when there
            // is neither.
            to += Field.composed.Length;
            if (from == to)
            {
                if (!IsVisible) return;
                var place = layout.CaretAt(from);
                mesh.AddQuad(new(place.X - Thickness / 2, place.Y - label.Size * 0.2f, Thickness, label.Size * 1.15f), default,
                    label.Color.Packed);
                return;
            }

            if (layout.RunsBothWays)
            {
                layout.Cover(from, to, label.Size * 0.25f, Field.SelectionColor.Packed, mesh);
                return;
            }

            for (var i = 0; i < layout.Lines.Length; i++)
            {
                var line = layout.Lines[i];
                var end = i + 1 < layout.Lines.Length ? layout.Lines[i + 1].FirstSource : int.MaxValue;
                if (end <= from || line.FirstSource >= to) continue;
                var left = from <= line.FirstSource ? line.Left : layout.CaretAt(from).X;
                // With lines that begin at 0, 6 and 12, a selection from 4 to 14 covers the first
                // from place 4 to its end, the second whole and the third up to place 14.
                var right = to >= end ? line.Left + line.Width : layout.CaretAt(to).X;
                mesh.AddQuad(new(left, line.Baseline - label.Size * 0.25f, right - left, line.Height), default,
                    Field.SelectionColor.Packed);
            }
        }
    }
}
