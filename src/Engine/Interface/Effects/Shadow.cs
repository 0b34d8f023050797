namespace Engine;

/// <summary>Shows the graphic a second time below itself, in one colour.</summary>
public class Shadow : MeshEffect
{
    [Stored] private Color color = Color.Rgb(0x2E2145, 0.3f);
    [Stored] private Vector2 distance = new(0, -3);

    public Color Color
    {
        get => color;
        set
        {
            color = value;
            Refresh();
        }
    }

    public Vector2 Distance
    {
        get => distance;
        set
        {
            distance = value;
            Refresh();
        }
    }

    private readonly List<Corner> stream = [];
    private readonly List<Corner> below = [];

    public override void Change(MeshBuffer mesh)
    {
        stream.Clear();
        below.Clear();
        mesh.GetTriangles(stream);
        AddCopies(below);
        mesh.Clear();
        mesh.AddTriangles(below);
        mesh.AddTriangles(stream);
    }

    /// <summary>Adds what lies below, from the back.</summary>
    protected virtual void AddCopies(List<Corner> into) => AddCopy(into, distance);

    protected void AddCopy(List<Corner> into, Vector2 shift)
    {
        foreach (var corner in stream)
            into.Add(corner with
            {
                Position = corner.Position + new Vector3(shift, 0),
                Color = color.Fade(color.A * (corner.Color >> 24) / 255f).Packed,
            });
    }
}

/// <summary>Four copies round the graphic. For text <see cref="Text.OutlineWidth"/> looks better.</summary>
public class Outline : Shadow
{
    protected override void AddCopies(List<Corner> into)
    {
        var reach = Distance;
        AddCopy(into, reach);
        AddCopy(into, new(reach.X, -reach.Y));
        AddCopy(into, new(-reach.X, reach.Y));
        AddCopy(into, -reach);
    }
}

/// <summary>Blends from one colour at the top to another at the bottom.</summary>
public class TwoColors : MeshEffect
{
    public Color Top = Color.White;
    public Color Bottom = Color.White;

    /// <summary>Takes the place of the graphic's own colours instead of tinting them.</summary>
    public bool CoversOwnColors;

    public override void Change(MeshBuffer mesh)
    {
        var low = float.MaxValue;
        var high = float.MinValue;
        foreach (var corner in mesh.Corners)
        {
            low = MathF.Min(low, corner.Position.Y);
            high = MathF.Max(high, corner.Position.Y);
        }

        for (var i = 0; i < mesh.Count; i++)
        {
            var corner = mesh[i];
            var color = Color.Lerp(Bottom, Top, high > low ? (corner.Position.Y - low) / (high - low) : 1);
            mesh[i] = corner with { Color = (CoversOwnColors ? color : Color.Unpack(corner.Color) * color).Packed };
        }
    }
}
