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
        if (Fits(quads[^1])) return;

        textGenerator ??= new(World.Device.Glyphs);
        textGenerator.Generate(Dots,
            Fitted(default) with { Wraps = false, LeastSize = 0, Alignment = TextAlignment.UpperLeft, Size = Layout.UsedSize });
        var last = quads.Length - 1;
        while (last > 0 && !Fits(quads[last])) last--;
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

        bool Fits(in TextQuad quad) => room.Contains(quad.Box.Min) && room.Contains(quad.Box.Max);
    }
}
