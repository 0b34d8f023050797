namespace Engine;

/// <summary>Arranges trees of rectangles.</summary>
public static class Layouts
{
    /// <summary>Arranges everything below a place now, instead of before the next picture.</summary>
    public static void Rebuild(Transform place)
    {
        for (var axis = 0; axis < 2; axis++)
        {
            Size(place, axis);
            Arrange(place, axis);
        }
    }

    /// <summary>Something in the tree round a place has changed that layouts care for.</summary>
    public static void SetDirty(Transform place)
    {
        if (place.Object.World is not { Interface: { IsArranging: false } system }) return;
        Transform? top = null;
        for (var above = place; above is not null; above = above.Parent)
            if (IsControlled(above)) top = above;
        if (top is not null) system.LayoutChanged(top);
    }

    /// <summary>What an object asks for; 0 where nothing on it cares.</summary>
    public static LayoutSize AskedSize(Transform place, int axis)
    {
        var least = new Wish();
        var preferred = new Wish();
        var flexible = new Wish();
        foreach (var component in place.Object.Components)
        {
            if (component is not ILayoutItem item || !component.IsActive) continue;
            // Only once: a layout asks all that is below it.
            var (size, priority) = (item.AskedSize(axis), item.LayoutPriority);
            least.Hear(size.Least, priority);
            preferred.Hear(size.Preferred, priority);
            flexible.Hear(size.Flexible, priority);
        }

        return new(least.Size, MathF.Max(least.Size, preferred.Size), flexible.Size);
    }

    private static bool IsControlled(Transform place)
    {
        foreach (var part in place.Object.Components)
            if (part is ILayoutController { IsActive: true }) return true;
        return false;
    }

    /// <summary>The largest of those with the highest priority; 0 where nobody cares.</summary>
    private struct Wish()
    {
        private int highest = int.MinValue;

        public float Size { get; private set; }

        public void Hear(float size, int priority)
        {
            if (size < 0 || priority < highest) return;
            Size = priority > highest ? size : MathF.Max(Size, size);
            highest = priority;
        }
    }

    /// <summary>From below: whoever sizes itself does it before it is placed.</summary>
    private static void Size(Transform place, int axis)
    {
        if (!place.Object.IsActive) return;
        foreach (var child in place) Size(child, axis);
        Run(place, axis, changesItself: true);
    }

    private static void Arrange(Transform place, int axis)
    {
        if (!place.Object.IsActive) return;
        Run(place, axis, changesItself: false);
        foreach (var child in place) Arrange(child, axis);
    }

    private static void Run(Transform place, int axis, bool changesItself)
    {
        foreach (var part in place.Object.Components)
            if (part is ILayoutController { IsActive: true } controller && controller.ChangesItself == changesItself)
                controller.Arrange(axis);
    }
}
