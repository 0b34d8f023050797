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
        var input = World.Input;
        var hasBegun = input.WentDown || (input.Touches is [var first, ..] && first.Phase == TouchPhase.Began);
        if (hasBegun && !World.Pointers.IsOverInterface()) onClick.Raise(input.Position);
    }
}
