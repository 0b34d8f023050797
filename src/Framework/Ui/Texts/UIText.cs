using System.Globalization;

namespace Zuz.UI;

/// <summary>Ends with three dots where it does not fit into its rectangle.</summary>
public class UIText : Text
{
    private const string Dots = "...";

    /// <summary>So much of what keeps lines apart may lie outside; as a share of the letters' size.</summary>
    private const float Overhang = 0.25f;

    private const float Rounding = 0.1f;

    [Stored] private bool hasEllipsis;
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

    /// <summary>Where its letters stand depends on all of a text: looks for the longest beginning that fits with its dots.</summary>
    protected override void BuildMesh(MeshBuffer mesh)
    {
        base.BuildMesh(mesh);
        if (!ellipsis || Layout.Quads.Length == 0 || Fits()) return;
        var whole = ShownContent;
        var how = Fitted(Rectangle.Size) with { LeastSize = 0, Size = Layout.UsedSize };
        var ends = new int[Layout.Quads.Length];
        for (var i = 0; i < ends.Length; i++) ends[i] = Layout.Quads[i].Source;
        var fits = 0;
        for (var tooLong = ends.Length; tooLong - fits > 1;)
        {
            var tried = (fits + tooLong) / 2;
            Cut(tried);
            if (Fits()) fits = tried;
            else tooLong = tried;
        }

        // A letter goes with what stands on it.
        while (fits > 0 && char.GetUnicodeCategory(whole, ends[fits]) == UnicodeCategory.NonSpacingMark) fits--;
        Cut(fits);
        mesh.Clear();
        ellipsisStream.Clear();
        Layout.GetVertices(ellipsisStream);
        PopulateMesh(ellipsisStream, mesh, default);

        void Cut(int letters) => Layout.Generate(whole[..ends[letters]].TrimEnd() + Dots, how);

        // Breaks at the end of a text take no room.
        bool Fits()
        {
            var last = Layout.Quads[^1].Line;
            var height = Layout.Size.Y - (Layout.Lines[last].Baseline - Layout.Lines[^1].Baseline);
            return Layout.Size.X <= Rectangle.Width + Rounding && (last == 0 || height <= Rectangle.Height + Layout.UsedSize * Overhang);
        }
    }
}
