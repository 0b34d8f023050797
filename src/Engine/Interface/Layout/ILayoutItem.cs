namespace Engine;

/// <summary>What something asks for along one axis. Negative values mean that it does not care.</summary>
/// <param name="Flexible">Its share of the room that is left over.</param>
public readonly record struct LayoutSize(float Least, float Preferred, float Flexible = -1)
{
    public static readonly LayoutSize None = new(-1, -1);
}

/// <summary>Tells layouts how large its object would like to be. Of several on one object the highest priority counts.</summary>
public interface ILayoutItem
{
    int LayoutPriority => 0;

    /// <param name="axis">0 for the width, 1 for the height; widths are settled before heights are asked for.</param>
    LayoutSize AskedSize(int axis);
}

/// <summary>Places the children of its object, or sizes the object itself.</summary>
public interface ILayoutController
{
    bool IsActive { get; }

    /// <summary>Whether it changes its own object; those go first.</summary>
    bool ChangesItself { get; }

    void Arrange(int axis);
}
