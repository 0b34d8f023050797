/*
 * Works out where a card's picture goes in its window, and changes sorting, stencils, visibility
 * and materials for many parts in one call. The offset methods bring the window's box into a given
 * space and subtract a scaled point of the CardConfig. For masking, a part's material must carry
 * the MaskTag value, and then its layer decides whether it is masked or left neutral. Lists and
 * dictionaries passed by ref are added to, not replaced, so they must exist before the call.
 */
namespace Zuz.Battle;

/// <summary>What can be done to many parts of a card at once.</summary>
public static class CardUtility
{
    /// <summary>Materials with this tag take part in masking when scripts mask parts one by one.</summary>
    public const string MaskTag = "ReplaceMask";

    /// <summary>Passes everywhere, as before any masking.</summary>
    private static readonly Stencil Neutral = new(1, Comparison.Always);

    /// <summary>
    /// Holds the copy made for each layer during one run of InstantiateMaterial for pieces. It is
    /// static, so two runs must not overlap.
    /// </summary>
    private static readonly Dictionary<int, Material> temp = [];

    /// <summary>
    /// The offset at which the picture's upper right corner lies on the window's. With a box
    /// maximum of (3, 5) in the given space, center (0, 0), size (5.82, 8.9) and scale 1, it is (3
    /// - 2.91, 5 - 4.45) = (0.09, 0.55).
    /// </summary>
    public static Vector2 GetOffsetUpperRight(Bounds box, CardConfig config, float scale, Transform space) =>
        Into(space, box.Max) - (config.center + config.size / 2) * scale;

    public static Vector2 GetOffsetLowerLeft(Bounds box, CardConfig config, float scale, Transform space) =>
        Into(space, box.Min) - (config.center - config.size / 2) * scale;

    public static Vector2 GetOffsetMiddleCenter(Bounds box, CardConfig config, float scale, Transform space) =>
        Into(space, box.Center) - config.center * scale;

    public static Vector2 GetOffsetHeadCenter(Bounds box, CardConfig config, float scale, Transform space) =>
        Into(space, box.Center) - config.anchor * scale;

    /// <summary>The head in the middle, but no edge of the picture inside the window.</summary>
    public static Vector2 GetOffsetHeadCenterFixed(Bounds box, CardConfig config, float scale, Transform space)
    {
        var wanted = GetOffsetHeadCenter(box, config, scale, space);
        // Below this offset the picture's right or top edge would come inside the window; above
        // the next one, its left or bottom edge would. For a window 6 wide and a picture 10 wide,
        // both centered on 0, X may run from 3 - 5 = -2 to -3 + 5 = 2. A head at -4 asks for 4 and
        // gets 2.
        var low = GetOffsetUpperRight(box, config, scale, space);
        var high = GetOffsetLowerLeft(box, config, scale, space);
        return new(Limit(wanted.X, low.X, high.X), Limit(wanted.Y, low.Y, high.Y));

        // For a picture smaller than its window, low is greater than high. Math.Clamp would throw
        // then; this gives one of the two limits.
        static float Limit(float value, float low, float high) => value < low ? low : value > high ? high : value;
    }

    /// <summary>
    /// Widens the range that the caller passes in, so several groups can be measured one after
    /// another. The caller must set start values; without renderers they stay as they are.
    /// </summary>
    public static void GetMaxMinSortingOrder(IEnumerable<Renderer> renderers, ref int min, ref int max)
    {
        foreach (var renderer in renderers)
        {
            min = Math.Min(min, renderer.Order);
            max = Math.Max(max, renderer.Order);
        }
    }

    /// <summary>
    /// Adds to the present order, so the parts keep their order among themselves, and calling it
    /// twice moves them twice.
    /// </summary>
    public static void SetupSortingOrderOffset(IEnumerable<Renderer> renderers, int offset)
    {
        foreach (var renderer in renderers) renderer.Order += offset;
    }

    public static void SetupSortingOrderOffsetForCombiner(IEnumerable<MeshCombiner> combiners, int offset) =>
        SetupSortingOrderOffset(combiners, offset);

    public static void SetupSortingLayerID(IEnumerable<Renderer> renderers, int layerID)
    {
        foreach (var renderer in renderers) renderer.SortingLayer = layerID;
    }

    public static void SetupSortingLayerIDForCombiner(IEnumerable<MeshCombiner> combiners, int layerID) =>
        SetupSortingLayerID(combiners, layerID);

    public static void SetupStencil(List<Material> materials, int stencilID, int comparison = (int)Comparison.Equal)
    {
        // What the material does to the stencil buffer is carried over; only the test and its
        // numbers change.
        foreach (var material in materials) material.Stencil = new(stencilID, (Comparison)comparison, material.Stencil.Change, stencilID);
    }

    public static void ClearStencil(List<Material> materials)
    {
        foreach (var material in materials) material.Stencil = Neutral;
    }

    /// <summary>Pieces share two copies: one for those that are masked, one for the others.</summary>
    public static void SetupStencil(SpriteMesh[] spriteMeshes, int stencilID, int layerMask, ref List<Material> masked)
    {
        // Each copy is made from the first piece that needs it, and later pieces of the same group
        // get that copy in place of their own material, whatever it was.
        Material? inside = null, outside = null;
        foreach (var piece in spriteMeshes)
        {
            if (piece.Material is not { IsDestroyed: false } shared || !TakesPart(shared)) continue;
            if (!IsOn(piece, layerMask))
            {
                if (outside == null) outside = Copy(shared, Neutral);
                piece.Material = outside;
                continue;
            }

            // Only the masked copy goes into the caller's list, and just once, however many pieces
            // use it.
            if (inside == null) masked.Add(inside = Copy(shared, Masked(stencilID)));
            piece.Material = inside;
        }

        static Material Copy(Material shared, Stencil stencil)
        {
            var copy = (Material)shared.Copy();
            copy.Stencil = stencil;
            // A copy takes over the values of its source, so grayness is set back here.
            copy.Values.Set("_Grayness", 0f);
            return copy;
        }
    }

    public static void SetupStencil(Renderer[] renderers, int stencilID, int layerMask, ref List<Material> masked)
    {
        foreach (var renderer in renderers) SetupStencil(renderer, stencilID, layerMask, ref masked);
    }

    public static void SetupStencil(Renderer renderer, int stencilID, int layerMask, ref List<Material> masked)
    {
        // The tag is looked up on the present material first, so that OwnMaterial is called only
        // for renderers that take part.
        if (renderer.Material is not { IsDestroyed: false } shared || !TakesPart(shared)
            || renderer.OwnMaterial() is not { IsDestroyed: false } own) return;
        own.Stencil = IsOn(renderer, layerMask) ? Masked(stencilID) : Neutral;
        // Unlike the version for pieces, this lists the material whether it was masked or made
        // neutral.
        masked.Add(own);
    }

    /// <summary>Shows the parts on some layers, and hides all others.</summary>
    public static void SetupLayer(IEnumerable<Component> components, int layerMask)
    {
        foreach (var part in components) part.Object.SetActive(IsOn(part, layerMask));
    }

    public static void SetupLayerForSpriteMesh(SpriteMesh[] spriteMeshes, int layerMask)
    {
        // A combined piece stays hidden even when its layer is on, because its combiner draws it
        // already.
        foreach (var piece in spriteMeshes) piece.Object.SetActive(IsOn(piece, layerMask) && !piece.IsCombined);
    }

    /// <summary>Shows or hides the parts on some layers, and leaves all others.</summary>
    public static void SetLayerActive(IEnumerable<Component> components, int layerMask, bool enable)
    {
        foreach (var part in components)
            if (IsOn(part, layerMask)) part.Object.SetActive(enable);
    }

    public static void SetLayerActiveForSpriteMesh(SpriteMesh[] spriteMeshes, int layerMask, bool enable)
    {
        foreach (var piece in spriteMeshes)
            if (IsOn(piece, layerMask)) piece.Object.SetActive(enable && !piece.IsCombined);
    }

    /// <summary>One material for all pieces on a layer.</summary>
    public static void InstantiateMaterial(SpriteMesh[] spriteMeshes, ref Dictionary<int, List<Material>> materials)
    {
        // Cleared before use too, since a run that ended in an exception would leave its copies
        // behind and they would be given out again.
        temp.Clear();
        foreach (var piece in spriteMeshes)
        {
            var layer = piece.Object.Layer;
            if (!temp.TryGetValue(layer, out var own))
            {
                // The first piece found on a layer provides the material for all others there.
                // Without one, the plain material is copied, so that later changes do not touch
                // the one that others share.
                own = temp[layer] = (Material)(piece.Material == null ? SpriteRenderer.Plain : piece.Material).Copy();
                AddMaterial(layer, own, ref materials);
            }

            piece.Material = own;
        }

        temp.Clear();
    }

    /// <summary>One for each renderer, or for each of its parts.</summary>
    public static void InstantiateMaterial(Renderer[] renderers, ref Dictionary<int, List<Material>> materials)
    {
        foreach (var renderer in renderers)
        {
            // A renderer whose first material is missing is passed over with all its parts. The
            // loop below starts at 1 because part 0 is this one.
            if (renderer.OwnMaterial() is not { } first) continue;
            AddMaterial(renderer.Object.Layer, first, ref materials);
            for (var part = 1; part < renderer.Materials.Count; part++)
                if (renderer.OwnMaterial(part) is { } own) AddMaterial(renderer.Object.Layer, own, ref materials);
        }
    }

    public static void AddMaterial(int layer, Material material, ref Dictionary<int, List<Material>> materials)
    {
        if (!materials.TryGetValue(layer, out var list)) materials[layer] = list = [];
        list.Add(material);
    }

    /// <summary>
    /// The shift binds tighter than the &amp;. Layer 5 gives 1 &lt;&lt; 5 = 32, so a mask of 33
    /// (layers 0 and 5) contains it and a mask of 1 does not.
    /// </summary>
    internal static bool IsOn(Component part, int layerMask) => (layerMask & 1 << part.Object.Layer) != 0;

    private static bool TakesPart(Material material) => material.Values.Has(MaskTag);

    private static Stencil Masked(int id) => new(id, Comparison.Equal, StencilChange.Keep, id);

    private static Vector2 Into(Transform space, Vector3 point)
    {
        var local = space.ToLocal(point);
        return new(local.X, local.Y);
    }
}
