/*
 * Sets the length of its own rectangle, one axis at a time, from what Layouts.AskedSize gathers on
 * the same object.
 */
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

    /// <summary>
    /// Puts it in the pass that runs children first, before groups place anything along that axis.
    /// </summary>
    public bool ChangesItself => true;

    public void Arrange(int axis)
    {
        var mode = axis == 0 ? Width : Height;
        if (mode == FitMode.Unchanged) return;
        var asked = Layouts.AskedSize(Transform, axis);
        ((Rectangle)Transform).SetLength(axis, mode == FitMode.Least ? asked.Least : asked.Preferred);
    }

    protected override void OnChanged() => Layouts.SetDirty(Transform);
}
