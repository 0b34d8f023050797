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

    /// <summary>The material of a part as this object's own copy, made when first asked for.</summary>
    public Material? OwnMaterial(int part = 0)
    {
        if (part >= Materials.Count || Materials[part] is not { } material) return null;
        if (owned.Contains(material)) return material;
        var copy = (Material)material.Copy();
        owned.Add(copy);
        return Materials[part] = copy;
    }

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

    public override Bounds LocalBounds => Mesh is null ? default : Mesh.Bounds;

    protected override void OnDraw(Painter painter)
    {
        if (Mesh is null) return;
        for (var part = 0; part < Mesh.PartCount && part < Materials.Count; part++)
            if (Materials[part] is { } material) painter.Mesh(Mesh, part, material, Transform.Matrix, CastsShadow);
    }
}
