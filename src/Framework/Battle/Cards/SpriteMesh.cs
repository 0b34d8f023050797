/*
 * Draws the flat pieces of a figure, either one by one or joined into a single mesh.
 * MeshCombiner.Combine copies the meshes of the pieces below it into its own and marks each as
 * combined, after which the piece's OnDraw does nothing and the combiner draws the whole. The
 * static classes at the end give the same properties to callers that hold only a Component.
 */
namespace Zuz.Battle;

/// <summary>A flat piece of a figure that is cut out of a picture.</summary>
public class SpriteMesh : Renderer
{
    public Mesh? Mesh;
    public Color Color = Color.White;

    /// <summary>A <see cref="MeshCombiner"/> draws it.</summary>
    public bool IsCombined;

    public override Bounds LocalBounds => Mesh == null ? default : Mesh.Bounds;

    protected override Material DefaultMaterial => SpriteRenderer.Plain;

    protected override void OnDraw(Painter painter)
    {
        if (Mesh == null || IsCombined) return;
        // Written at each draw, so a change of Color shows in the next picture without a setter.
        Values.Set("_Color", Color);
        painter.Values = Values;
        painter.Mesh(Mesh, 0, UsedMaterial!, Transform.Matrix, false);
    }
}

/// <summary>Draws all pieces of a figure in one go.</summary>
public class MeshCombiner : Renderer
{
    private readonly Mesh joined = new() { Name = "Combined" };

    public override Bounds LocalBounds => joined.Bounds;

    protected override Material DefaultMaterial => SpriteRenderer.Plain;

    /// <summary>Takes over the pieces below it as they stand now.</summary>
    public void Combine()
    {
        // Emptied first, so that combining again replaces the old shapes and does not double them.
        joined.Clear();
        foreach (var piece in Object.GetAllBelow<SpriteMesh>())
        {
            // A piece without a mesh is not marked, so it draws itself if it gets one later.
            if (piece.Mesh == null) continue;
            piece.IsCombined = true;
            // Goes from the piece's space to the world and on into the combiner's, since OnDraw
            // applies the combiner's matrix again. With plain shifts, a piece at x = 5 under a
            // combiner at x = 3 is stored at 2; if the combiner moves to 4, it appears at 6. A
            // piece that moves alone is not followed until the next Combine.
            joined.Append(piece.Mesh, piece.Transform.Matrix * Transform.InverseMatrix);
        }

        joined.Apply();
    }

    protected override void OnDraw(Painter painter) => painter.Mesh(joined, 0, UsedMaterial!, Transform.Matrix, false);
}

/// <summary>For scripts that know the pieces of figures only by these names.</summary>
public static class SpriteMeshReflection
{
    public static Type type = typeof(SpriteMesh);

    /// <summary>
    /// As in all methods of this class, the cast throws for a component of another type.
    /// </summary>
    public static Material? GetSharedMaterial(Component obj) => ((SpriteMesh)obj).Material;

    public static void SetSharedMaterial(Component obj, Material material) => ((SpriteMesh)obj).Material = material;

    public static int GetSortingOrder(Component obj) => ((SpriteMesh)obj).Order;

    public static void SetSortingOrder(Component obj, int order) => ((SpriteMesh)obj).Order = order;

    public static int GetSortingLayerID(Component obj) => ((SpriteMesh)obj).SortingLayer;

    public static void SetSortingLayerID(Component obj, int layerID) => ((SpriteMesh)obj).SortingLayer = layerID;

    public static Color GetColor(Component obj) => ((SpriteMesh)obj).Color;

    public static void SetColor(Component obj, Color color) => ((SpriteMesh)obj).Color = color;

    public static bool GetCombined(Component obj) => ((SpriteMesh)obj).IsCombined;

    /// <summary>
    /// Changes the flag alone: the shape stays in the combiner's mesh until Combine runs again.
    /// </summary>
    public static void SetCombined(Component obj, bool combined) => ((SpriteMesh)obj).IsCombined = combined;
}

/// <inheritdoc cref="SpriteMeshReflection"/>
public static class MeshCombinerReflection
{
    public static Type type = typeof(MeshCombiner);

    public static int GetSortingOrder(Component obj) => ((MeshCombiner)obj).Order;

    public static void SetSortingOrder(Component obj, int order) => ((MeshCombiner)obj).Order = order;

    public static int GetSortingLayerID(Component obj) => ((MeshCombiner)obj).SortingLayer;

    public static void SetSortingLayerID(Component obj, int layerID) => ((MeshCombiner)obj).SortingLayer = layerID;
}
