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
    public static LayoutSize AskedSize(Transform place, int axis) => new(
        MathF.Max(0, Best(place, axis, static size => size.Least)),
        MathF.Max(Best(place, axis, static size => size.Least), MathF.Max(0, Best(place, axis, static size => size.Preferred))),
        MathF.Max(0, Best(place, axis, static size => size.Flexible)));

    private static bool IsControlled(Transform place)
    {
        foreach (var part in place.Object.Components)
            if (part is ILayoutController { IsActive: true }) return true;
        return false;
    }

    private static float Best(Transform place, int axis, Func<LayoutSize, float> part)
    {
        var (best, priority) = (-1f, int.MinValue);
        foreach (var component in place.Object.Components)
        {
            if (component is not ILayoutItem item || !component.IsActive || item.LayoutPriority < priority) continue;
            var value = part(item.AskedSize(axis));
            if (value < 0) continue;
            best = item.LayoutPriority > priority ? value : MathF.Max(best, value);
            priority = item.LayoutPriority;
        }

        return best;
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
