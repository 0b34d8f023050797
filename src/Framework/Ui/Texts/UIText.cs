using System.Globalization;

namespace Zuz.UI;

/// <summary>Ends with three dots where it does not fit into its rectangle.</summary>
public class UIText : Text
{
    private const string Dots = "...";

    /// <summary>Painted letters reach a little beyond their line; as a share of their size.</summary>
    private const float Overhang = 0.25f;

    [Stored] private bool hasEllipsis;
    private TextGenerator? textGenerator;
    private readonly List<Corner> ellipsisStream = [];

    public bool ellipsis
    {
        get => hasEllipsis;
        set
        {
            hasEllipsis = value;
            SetVerticesDirty();
        }
    }

    /// <summary>Adds quads, all but the four corners at the end that only mark it.</summary>
    public void PopulateMesh(List<Corner> vertices, MeshBuffer toFill, Vector3 offset)
    {
        for (var i = 0; i + 7 < vertices.Count; i += 4) toFill.AddQuad(At(i), At(i + 1), At(i + 2), At(i + 3));

        Corner At(int index) => vertices[index] with { Position = vertices[index].Position + offset };
    }

    protected override void BuildMesh(MeshBuffer mesh)
    {
        base.BuildMesh(mesh);
        var quads = Layout.Quads;
        if (!ellipsis || quads.Length == 0) return;
        var room = Rectangle.Area.Grow(Layout.UsedSize * Overhang);
        if (Layout.RunsBothWays)
        {
            CutBothWays(mesh, room);
            return;
        }

        var last = quads.Length - 1;
        if (IsIn(quads, last, room)) return;

        textGenerator ??= new(World.Device.Glyphs);
        textGenerator.Generate(Dots,
            Fitted(default) with { Wraps = false, LeastSize = 0, Alignment = TextAlignment.UpperLeft, Size = Layout.UsedSize });
        while (last > 0 && !IsIn(quads, last, room)) last--;
        // The dots take its place, and as many more as they need.
        while (last > 0 && quads[last - 1].Line == quads[last].Line && quads[last].Box.X + textGenerator.Size.X > Rectangle.Area.Max.X)
            last--;
        // A letter goes with what stands on it.
        while (last > 0 && char.GetUnicodeCategory(ShownContent, quads[last].Source) == UnicodeCategory.NonSpacingMark) last--;

        mesh.Clear();
        for (var i = 0; i < last; i++) mesh.AddQuad(quads[i].TopLeft, quads[i].TopRight, quads[i].BottomRight, quads[i].BottomLeft);
        ellipsisStream.Clear();
        textGenerator.GetVertices(ellipsisStream);
        PopulateMesh(ellipsisStream, mesh, new(
            quads[last].Box.X - textGenerator.Quads[0].Box.X,
                Layout.Lines[quads[last].Line].Baseline - textGenerator.Lines[0].Baseline, 0));
    }

    /// <summary>Where the end of such a text is seen depends on all of it: looks for the longest beginning that fits with its dots.</summary>
    private void CutBothWays(MeshBuffer mesh, Rect room)
    {
        if (AllFits()) return;
        var whole = ShownContent;
        var how = Fitted(Rectangle.Size) with { LeastSize = 0, Size = Layout.UsedSize };
        var ends = new int[Layout.Quads.Length];
        for (var i = 0; i < ends.Length; i++) ends[i] = Layout.Quads[i].Source;
        var fits = 0;
        for (var tooLong = ends.Length; tooLong - fits > 1;)
        {
            var tried = (fits + tooLong) / 2;
            Cut(tried);
            if (AllFits()) fits = tried;
            else tooLong = tried;
        }

        Cut(fits);
        mesh.Clear();
        ellipsisStream.Clear();
        Layout.GetVertices(ellipsisStream);
        PopulateMesh(ellipsisStream, mesh, default);

        void Cut(int letters) => Layout.Generate(whole[..ends[letters]] + Dots, how);

        bool AllFits()
        {
            foreach (ref readonly var quad in Layout.Quads)
                if (!Fits(quad, room)) return false;
            return true;
        }
    }

    /// <summary>With its line: flat letters such as 一 fit where their neighbours do not.</summary>
    private static bool IsIn(ReadOnlySpan<TextQuad> quads, int letter, Rect room)
    {
        if (!Fits(quads[letter], room)) return false;
        var line = quads[letter].Line;
        var first = letter;
        while (first > 0 && quads[first - 1].Line == line) first--;
        for (var i = first; i < quads.Length && quads[i].Line == line; i++)
            if (quads[i].Box.Y < room.Y || quads[i].Box.Max.Y > room.Max.Y) return false;
        return true;
    }

    private static bool Fits(in TextQuad quad, Rect room) => room.Contains(quad.Box.Min) && room.Contains(quad.Box.Max);
}
