namespace Engine;

/// <summary>Places the active children of its object. Switched off, it leaves all where it is.</summary>
[Requires(typeof(Rectangle))]
public abstract class LayoutGroup : Component, ILayoutController, ILayoutItem, IResized
{
    /// <summary>Room at the edges: left, bottom, right, top.</summary>
    public Vector4 Padding;

    public TextAlignment Alignment;

    private readonly List<Rectangle> children = [];

    public Rectangle Rectangle => (Rectangle)Transform;

    public bool ChangesItself => false;

    public void SetDirty() => Layouts.SetDirty(Transform);

    public abstract LayoutSize AskedSize(int axis);

    public abstract void Arrange(int axis);

    public void OnResized() => SetDirty();

    protected override void OnChanged() => SetDirty();

    protected override void OnDisable()
    {
        if (Transform.Parent is { } parent) Layouts.SetDirty(parent);
    }

    /// <summary>Those that take part, in order.</summary>
    protected List<Rectangle> Children
    {
        get
        {
            children.Clear();
            foreach (var child in Transform)
                if (child is Rectangle rectangle && child.Object.IsActive
                    && child.Object.Get<LayoutItem>() is not { IsActive: true, IsIgnored: true })
                    children.Add(rectangle);
            return children;
        }
    }

    protected float PaddingAlong(int axis) => Padding[axis] + Padding[axis + 2];

    /// <summary>Where content begins, from the left or from the top.</summary>
    protected float Start(int axis, float content)
    {
        var share = axis == 0 ? (int)Alignment % 3 / 2f : (int)Alignment / 3 / 2f;
        return (axis == 0 ? Padding.X : Padding.W) + (Rectangle.Size[axis] - PaddingAlong(axis) - content) * share;
    }
}
