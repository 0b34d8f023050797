namespace Zuz.UI;

/// <summary>Goes away at the first touch, wherever that is.</summary>
public class AnyTouch : Component
{
    protected override void OnUpdate()
    {
        if (World.Input.WentDown || World.Input.Touches.Length > 0) Object.SetActive(false);
    }
}
