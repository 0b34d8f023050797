namespace Engine;

/// <summary>Overrules what other components of its object ask of layouts. Negative values leave it to them.</summary>
[Requires(typeof(Rectangle))]
public sealed class LayoutItem : Component, ILayoutItem
{
    /// <summary>Layouts act as if its object was not there.</summary>
    public bool IsIgnored;

    public Vector2 Least = new(-1);
    public Vector2 Preferred = new(-1);
    public Vector2 Flexible = new(-1);
    public int Priority = 1;

    public int LayoutPriority => Priority;

    public LayoutSize AskedSize(int axis) => new(Least[axis], Preferred[axis], Flexible[axis]);

    protected override void OnChanged() => Layouts.SetDirty(Transform);

    protected override void OnDisable() => Layouts.SetDirty(Transform);
}
