namespace Engine;

/// <summary>
/// Something that can be seen. Drawn order: camera, then <see cref="SortingLayer"/>, <see cref="Order"/>, the material's queue,
/// then distance. What one renderer paints stays in the order in which it painted it.
/// </summary>
public abstract class Renderer : Component
{
    /// <summary>A place in <see cref="DrawingSystem.SortingLayers"/>.</summary>
    public int SortingLayer;

    public int Order;

    /// <summary>One for each part. They are shared: to change one for this object only, take <see cref="OwnMaterial"/>.</summary>
    public List<Material?> Materials => materials ??= [];

    [Stored] private List<Material?>? materials;
    [Stored] private ValueSet? values;

    /// <summary>Kept at hand, because each is looked at for every renderer in every frame.</summary>
    internal Transform Place = null!;
    internal int LayerBit;

    private List<ValueSet?>? partValues;
    private List<Material>? owned;

    /// <summary>Values for this renderer alone, laid over those of its materials.</summary>
    public ValueSet Values => values ??= new();

    protected bool HasMaterials => materials is { Count: > 0 };

    public bool HasValues => values is { Count: > 0 };

    public Material? Material
    {
        get => materials is { Count: > 0 } ? materials[0] : null;
        set
        {
            if (Materials.Count == 0) Materials.Add(value);
            else Materials[0] = value;
        }
    }

    /// <summary>Drawn after all cameras, in units of the screen, whatever its layer.</summary>
    public virtual bool IsOverlay => false;

    /// <summary>The upright box round it in the world; games decide by it.</summary>
    public virtual Bounds Bounds => LocalBounds.Transform(Transform.Matrix);

    public virtual Bounds LocalBounds => default;

    /// <summary>What it is drawn with as long as it has no material.</summary>
    protected virtual Material? DefaultMaterial => null;

    protected Material? UsedMaterial => Material != null ? Material : DefaultMaterial;

    /// <summary>The material of a part as this object's own copy, made when first asked for.</summary>
    public Material? OwnMaterial(int part = 0)
    {
        if (Materials.Count == 0 && DefaultMaterial is { } usual) Materials.Add(usual);
        if (part >= Materials.Count || Materials[part] is not { } material) return null;
        if (owned is not null && owned.Contains(material)) return material;
        var copy = (Material)material.Copy();
        (owned ??= []).Add(copy);
        return Materials[part] = copy;
    }

    /// <summary>Values for one part alone; with them those for the whole renderer do not count there.</summary>
    public ValueSet PartValues(int part)
    {
        partValues ??= [];
        while (partValues.Count <= part) partValues.Add(null);
        return partValues[part] ??= new();
    }

    internal ValueSet? ValuesFor(int part) =>
        partValues is not null && part < partValues.Count && partValues[part] is { Count: > 0 } own ? own : HasValues ? values : null;

    /// <summary>Tells a painter what there is to see, each frame and for each camera that sees this object's layer.</summary>
    protected abstract void OnDraw(Painter painter);

    internal void Draw(Painter painter) => OnDraw(painter);

    protected override void OnEnable()
    {
        (Place, LayerBit) = (Transform, 1 << Object.Layer);
        World.Drawing.Add(this);
    }

    protected override void OnDisable() => World.Drawing.Remove(this);
}

/// <summary>Shows a mesh where its object stands.</summary>
public sealed class MeshRenderer : Renderer
{
    public Mesh? Mesh;
    public bool CastsShadow = true;

    /// <summary>Takes the mesh's place from a distance on; crowds get cheaper with it.</summary>
    public Mesh? FarMesh;

    public float FarDistance = 20;
    private Mesh? ownMesh;

    public override Bounds LocalBounds => Mesh is null ? default : Mesh.Bounds;

    /// <summary>Gives the renderers of a tree the meshes of a simpler one, part by part, to be shown from a distance on.</summary>
    public static void AddFar(SceneObject near, SceneObject far, float distance)
    {
        if (near.Get<MeshRenderer>() is { } renderer && far.Get<MeshRenderer>() is { } simple)
            (renderer.FarMesh, renderer.FarDistance) = (simple.Mesh, distance);
        foreach (var child in near.Transform)
            if (far.Transform.Find(child.Name) is { } other) AddFar(child.Object, other.Object, distance);
    }

    /// <summary>The mesh as this object's own copy, made when first asked for, to be changed at will.</summary>
    public Mesh? OwnMesh()
    {
        if (Mesh != null && !ReferenceEquals(Mesh, ownMesh)) Mesh = ownMesh = (Mesh)Mesh.Copy();
        return Mesh;
    }

    protected override void OnDraw(Painter painter)
    {
        if (Mesh == null) return;
        var matrix = Transform.Matrix;
        var shown = FarMesh != null && Vector3.DistanceSquared(matrix.Translation, painter.Eye) > FarDistance * FarDistance ? FarMesh : Mesh;
        for (var part = 0; part < shown.PartCount && part < Materials.Count; part++)
        {
            if (Materials[part] is not { } material) continue;
            painter.Values = ValuesFor(part);
            painter.Mesh(shown, part, material, matrix, CastsShadow);
        }
    }
}
