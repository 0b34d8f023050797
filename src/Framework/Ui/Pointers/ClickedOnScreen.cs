namespace Zuz.UI;

/// <summary>Tells of a tap on the screen that is on no interface.</summary>
public class ClickedOnScreen : Component
{
    /// <summary>Tells the place on the screen.</summary>
    [Stored]
    public class OnClickHandler : EventList<Vector2>;

    public OnClickHandler onClick = new();

    protected override void OnUpdate()
    {
        if (HasBegun(World.Input) && !World.Pointers.IsOverInterface()) onClick.Raise(World.Input.Position);
    }

    /// <summary>A finger that was there before, and becomes the pointer because the first one went, taps on nothing.</summary>
    private static bool HasBegun(Input input)
    {
        if (!input.WentDown) return false;
        foreach (var touch in input.Touches)
            if (touch.Phase == TouchPhase.Began) return true;
        return false;
    }
}
