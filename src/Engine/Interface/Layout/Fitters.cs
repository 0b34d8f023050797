namespace Engine;

public enum FitMode
{
    Unchanged,
    Least,
    Preferred,
}

/// <summary>Makes its object as large as its content asks for.</summary>
[Requires(typeof(Rectangle))]
public sealed class SizeFitter : Component, ILayoutController
{
    public FitMode Width;
    public FitMode Height;

    public bool ChangesItself => true;

    public void Arrange(int axis)
    {
        var mode = axis == 0 ? Width : Height;
        if (mode == FitMode.Unchanged) return;
        var asked = Layouts.AskedSize(Transform, axis);
        ((Rectangle)Transform).SetLength(axis, mode == FitMode.Least ? asked.Least : asked.Preferred);
    }

    protected override void OnEnable() => Layouts.SetDirty(Transform);
}

public enum AspectMode
{
    WidthSetsHeight,
    HeightSetsWidth,

    /// <summary>As large as the parent allows.</summary>
    Inside,

    /// <summary>As small as covers the parent.</summary>
    Around,
}

/// <summary>Keeps the shape of its object.</summary>
[Requires(typeof(Rectangle))]
public sealed class AspectFitter : Component, ILayoutController, IResized
{
    public AspectMode Mode;

    /// <summary>Width by height.</summary>
    public float Aspect = 1;

    public bool ChangesItself => true;

    public void Arrange(int axis)
    {
        var rectangle = (Rectangle)Transform;
        if (Aspect <= 0) return;
        if (Mode == AspectMode.WidthSetsHeight)
        {
            if (axis == 1) rectangle.SetLength(1, rectangle.Width / Aspect);
            return;
        }

        if (Mode == AspectMode.HeightSetsWidth)
        {
            if (axis == 0) rectangle.SetLength(0, rectangle.Height * Aspect);
            return;
        }

        if (rectangle.Parent is not Rectangle above || axis == 0) return;
        var isWide = above.Width / above.Height > Aspect;
        var height = isWide == (Mode == AspectMode.Inside) ? above.Height : above.Width / Aspect;
        rectangle.Size = new(height * Aspect, height);
    }

    public void OnResized() => Layouts.SetDirty(Transform);

    protected override void OnEnable() => Layouts.SetDirty(Transform);
}
