namespace Engine;

/// <summary>One after another in a line.</summary>
public abstract class LineLayout(int along) : LayoutGroup
{
    public float Spacing;

    /// <summary>The last child comes first.</summary>
    public bool IsReversed;

    /// <summary>Whether it gives the children the size they ask for, or leaves them theirs.</summary>
    public bool SetsWidth;

    /// <inheritdoc cref="SetsWidth"/>
    public bool SetsHeight;

    /// <summary>Whether all children share the room that is left, even if they do not ask for it.</summary>
    public bool ExpandsWidth;

    /// <inheritdoc cref="ExpandsWidth"/>
    public bool ExpandsHeight;

    public override LayoutSize AskedSize(int axis)
    {
        var least = 0f;
        var preferred = 0f;
        var flexible = 0f;
        var all = Children;
        foreach (var child in all)
        {
            var size = SizeOf(child, axis);
            if (axis == along)
            {
                least += size.Least;
                preferred += size.Preferred;
                flexible += size.Flexible;
            }
            else
            {
                least = MathF.Max(least, size.Least);
                preferred = MathF.Max(preferred, size.Preferred);
                flexible = MathF.Max(flexible, size.Flexible);
            }
        }

        var rest = PaddingAlong(axis) + (axis == along ? Spacing * Math.Max(0, all.Count - 1) : 0);
        return new(least + rest, preferred + rest, flexible);
    }

    public override void Arrange(int axis)
    {
        var all = Children;
        var room = Rectangle.Size[axis] - PaddingAlong(axis);
        var sets = axis == 0 ? SetsWidth : SetsHeight;
        if (axis != along)
        {
            foreach (var child in all)
            {
                var asked = SizeOf(child, axis);
                var size = !sets ? asked.Preferred
                    : Math.Clamp(room, asked.Least,
                    asked.Flexible > 0 ? MathF.Max(room, asked.Least) : MathF.Max(asked.Preferred, asked.Least));
                child.PutAlong(axis, Start(axis, size), size, sets);
            }

            return;
        }

        var total = AskedSize(axis);
        all = Children;
        room = Rectangle.Size[axis];
        var share = total.Preferred > total.Least ? Math.Clamp((room - total.Least) / (total.Preferred - total.Least), 0, 1) : 1;
        var surplus = total.Flexible > 0 ? MathF.Max(0, room - total.Preferred) / total.Flexible : 0;
        var place = total.Flexible > 0 && surplus > 0 ? (axis == 0 ? Padding.X : Padding.W)
            : Start(axis, total.Preferred - PaddingAlong(axis));
        if (share < 1) place = axis == 0 ? Padding.X : Padding.W;
        for (var i = 0; i < all.Count; i++)
        {
            var child = all[IsReversed ? all.Count - 1 - i : i];
            var asked = SizeOf(child, axis);
            var cell = float.Lerp(asked.Least, asked.Preferred, share) + asked.Flexible * surplus;
            var size = sets ? cell : child.Size[axis];
            // One that keeps its size stands in its share of the room as the others are aligned.
            var shift = (cell - size) * (axis == 0 ? (int)Alignment % 3 / 2f : (int)Alignment / 3 / 2f);
            child.PutAlong(axis, place + shift, size, sets);
            place += cell + Spacing;
        }
    }

    private LayoutSize SizeOf(Rectangle child, int axis)
    {
        var expands = axis == 0 ? ExpandsWidth : ExpandsHeight;
        if (!(axis == 0 ? SetsWidth : SetsHeight)) return new(child.Size[axis], child.Size[axis], expands ? 1 : 0);
        var asked = Layouts.AskedSize(child, axis);
        return expands ? asked with { Flexible = MathF.Max(asked.Flexible, 1) } : asked;
    }
}

/// <summary>From left to right.</summary>
public sealed class RowLayout() : LineLayout(0);

/// <summary>From top to bottom.</summary>
public sealed class ColumnLayout() : LineLayout(1);
