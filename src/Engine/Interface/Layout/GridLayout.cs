namespace Engine;

/// <summary>Rows of equal cells.</summary>
public sealed class GridLayout : LayoutGroup
{
    public Vector2 CellSize = new(100);
    public Vector2 Spacing;

    /// <summary>Cells side by side; 0 takes as many as there is room for.</summary>
    public int Columns;

    /// <summary>Used when <see cref="Columns"/> is 0: fills columns first, each with so many cells.</summary>
    public int Rows;

    /// <summary>Begins at the right, or at the bottom.</summary>
    public bool FromRight;

    /// <inheritdoc cref="FromRight"/>
    public bool FromBottom;

    public override LayoutSize AskedSize(int axis)
    {
        var count = Children.Count;
        var (columns, rows) = Cells(count);
        if (axis == 0 && Columns == 0 && Rows == 0)
        {
            // The width decides over the columns: ask for a square, live with a single one.
            columns = (int)MathF.Ceiling(MathF.Sqrt(count));
            return new(Length(axis, Math.Min(1, count)), Length(axis, columns));
        }

        var length = Length(axis, axis == 0 ? columns : rows);
        return new(length, length);
    }

    public override void Arrange(int axis)
    {
        var all = Children;
        var (columns, rows) = Cells(all.Count);
        var cells = axis == 0 ? columns : rows;
        var start = Start(axis, Length(axis, cells) - PaddingAlong(axis));
        for (var i = 0; i < all.Count; i++)
        {
            var (column, row) = Columns == 0 && Rows > 0 ? (i / rows, i % rows) : (i % columns, i / columns);
            var cell = axis == 0 ? (FromRight ? columns - 1 - column : column) : FromBottom ? rows - 1 - row : row;
            all[i].PutAlong(axis, start + cell * (CellSize[axis] + Spacing[axis]), CellSize[axis], true);
        }
    }

    private float Length(int axis, int cells) => PaddingAlong(axis) + cells * CellSize[axis] + Math.Max(0, cells - 1) * Spacing[axis];

    private (int Columns, int Rows) Cells(int count)
    {
        if (Columns == 0 && Rows > 0) return (Math.Max(1, (count + Rows - 1) / Rows), Math.Max(1, Math.Min(count, Rows)));
        var room = Rectangle.Width - PaddingAlong(0) + Spacing.X + 0.001f;
        var columns = Columns > 0 ? Columns : Math.Max(1, (int)(room / MathF.Max(1, CellSize.X + Spacing.X)));
        columns = Math.Max(1, Math.Min(columns, count));
        return (columns, (count + columns - 1) / columns);
    }
}
