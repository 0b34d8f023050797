namespace Engine;

/// <summary>
/// Something that can be seen on a canvas. Derived classes build its mesh; effects on the same object change it afterwards.
/// </summary>
[Requires(typeof(Rectangle))]
public abstract partial class Graphic : Component, IResized
{
    [Stored] private Color color = Color.White;
    [Stored] private Material? material;

    /// <summary>Whether it can be hit. One that shows nothing can be, too.</summary>
    public bool CatchesPointer = true;

    /// <summary>How far round its rectangle a finger still hits it: small things need room.</summary>
    public float TouchReach;

    /// <summary>Whether masks further up cut it.</summary>
    public bool IsMaskable = true;

    private Material? ownMaterial;
    private bool isMeshChanged;

    public Rectangle Rectangle => (Rectangle)Transform;

    public Color Color
    {
        get => color;
        set
        {
            if (color == value) return;
            color = value;
            SetVerticesDirty();
        }
    }

    public float Opacity
    {
        get => color.A;
        set => Color = color.Fade(value);
    }

    /// <summary>Null takes the usual one. It is shared; <see cref="OwnMaterial"/> is not.</summary>
    public Material? Material
    {
        get => material;
        set
        {
            if (ReferenceEquals(material, value)) return;
            material = value;
            SetMaterialDirty();
        }
    }

    /// <summary>The material as this graphic's own copy, made when first asked for.</summary>
    public Material OwnMaterial
    {
        get
        {
            if (ownMaterial is null || !ReferenceEquals(ownMaterial, material)) Material = ownMaterial = (Material)UsedMaterial.Copy();
            return ownMaterial;
        }
    }

    public virtual Texture? Texture => null;

    /// <summary>The nearest canvas above.</summary>
    public Canvas? Canvas => Object.GetAbove<Canvas>(true);

    /// <summary>Its place among the graphics of its canvas, from the back; -1 until it is shown.</summary>
    public int Depth { get; internal set; } = -1;

    /// <summary>Its canvas lies over the screen, not among the things that a camera sees.</summary>
    private protected bool IsOnScreen { get; private set; } = true;

    /// <summary>The material it is drawn with.</summary>
    public virtual Material UsedMaterial =>
        material != null ? material : IsOnScreen ? World.Interface.ScreenMaterial : World.Interface.WorldMaterial;

    public virtual void SetAllDirty()
    {
        SetLayoutDirty();
        SetVerticesDirty();
        SetMaterialDirty();
    }

    /// <summary>The size that it asks of layouts has changed.</summary>
    public virtual void SetLayoutDirty()
    {
        if (IsActive) Layouts.SetDirty(Transform);
    }

    /// <summary>Its mesh will be built anew before the next picture.</summary>
    public virtual void SetVerticesDirty()
    {
        if (isMeshChanged || !IsActive) return;
        isMeshChanged = true;
        World.Interface.MeshChanged(this);
    }

    public virtual void SetMaterialDirty() { }

    /// <summary>Takes the size of its picture.</summary>
    public virtual void SetNativeSize() { }

    public virtual void OnResized()
    {
        SetVerticesDirty();
        SetLayoutDirty();
    }

    /// <summary>Whether a point of the screen is on it, no group locks it, and no filter on it or above keeps the pointer away.</summary>
    public virtual bool IsHit(Vector2 screenPoint, Camera? camera)
    {
        if (!CatchesPointer || !IsActive || !IsOpen) return false;
        if (Rectangle.ScreenToLocal(screenPoint, camera) is not { } local || !ShownArea.Grow(TouchReach).Contains(local)) return false;
        if (camera != null && camera.IsBeyondSight(Transform.Position)) return false;
        for (Transform? place = Transform; place is not null; place = place.Parent)
        {
            foreach (var part in place.Object.Components)
                if (part is IPointerFilter filter && !filter.Accepts(screenPoint, camera)) return false;
            if (place.Object.Get<Canvas>() is { } canvas && canvas.DrawsItself) break;
        }

        return true;
    }

    /// <summary>Fills an empty mesh; by default a plain area.</summary>
    protected virtual void BuildMesh(MeshBuffer mesh) => mesh.AddQuad(ShownArea, new(0, 0, 1, 1), color.Packed);

    /// <summary>What it fills: its rectangle, and what a notch leaves free beside the canvas.</summary>
    protected Rect ShownArea => Canvas.Reach(Rectangle);

    protected override void OnChanged()
    {
        World.Interface.TreeChanged();
        SetAllDirty();
    }

    protected override void OnDisable()
    {
        Depth = -1;
        IsSeen = false;
        World.Interface.TreeChanged();
        Layouts.SetDirty(Transform);
    }

    protected override void OnParentChanged() => Object.World?.Interface.TreeChanged();
}
