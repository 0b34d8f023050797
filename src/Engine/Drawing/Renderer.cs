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
    public List<Material?> Materials = [];

    private ValueSet? values;
    private List<ValueSet?>? partValues;
    private readonly List<Material> owned = [];

    /// <summary>Values for this renderer alone, laid over those of its materials.</summary>
    public ValueSet Values => values ??= new();

    public bool HasValues => values is { Count: > 0 };

    public Material? Material
    {
        get => Materials.Count == 0 ? null : Materials[0];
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
        if (owned.Contains(material)) return material;
        var copy = (Material)material.Copy();
        owned.Add(copy);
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

    protected override void OnEnable() => World.Drawing.Add(this);

    protected override void OnDisable() => World.Drawing.Remove(this);
}

/// <summary>Shows a mesh where its object stands.</summary>
public sealed class MeshRenderer : Renderer
{
    public Mesh? Mesh;
    public bool CastsShadow = true;
    private Mesh? ownMesh;

    public override Bounds LocalBounds => Mesh is null ? default : Mesh.Bounds;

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
        for (var part = 0; part < Mesh.PartCount && part < Materials.Count; part++)
        {
            if (Materials[part] is not { } material) continue;
            painter.Values = ValuesFor(part);
            painter.Mesh(Mesh, part, material, matrix, CastsShadow);
        }
    }
}
