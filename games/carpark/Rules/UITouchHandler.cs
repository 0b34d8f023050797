namespace Curbline;

/// <summary>Turns a finger on the screen into a car that drives, or into a tap on something beside the lot.</summary>
public sealed class UITouchHandler : Component, IPointerDown, IDrag, IPointerUp
{
    private static readonly PerGame<bool> sharedEnabled = new(), sharedCanReplay = new();

    public const int MoveableLayer = 12;
    public const int ObstaclesLayer = 13;
    public const int EnvironmentLayer = 14;

    private const float Reach = 200;

    /// <summary>So far a finger must go, in units of the screen.</summary>
    private const float SwipeLength = 50;

    /// <summary>The car under each finger.</summary>
    private readonly Dictionary<int, MovableController> held = [];

    /// <summary>Whether cars can be touched.</summary>
    public static new bool Enabled
    {
        get => sharedEnabled.Value;
        set => sharedEnabled.Value = value;
    }

    public static bool CanReplay
    {
        get => sharedCanReplay.Value;
        set => sharedCanReplay.Value = value;
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        held.Remove(pointer.Id);
        if (Enabled && Find(pointer, MoveableLayer)?.Object.GetAbove<MovableController>() is { IsInteractable: true } car) held[pointer.Id] = car;
    }

    /// <summary>The car starts as soon as the way is clear, not when the finger is lifted.</summary>
    public void OnDrag(PointerEvent pointer)
    {
        if (!Enabled || !held.TryGetValue(pointer.Id, out var car)) return;
        var delta = pointer.PressPosition - pointer.Position;
        if (delta.Length() <= SwipeLength) return;
        var isTaught = TutorialController.Active;
        if (isTaught && !TutorialController.Approve(delta)) return;
        car.TryMove(delta);
        held.Remove(pointer.Id);
        UIController.HideHint();
        if (isTaught)
        {
            TutorialController.NextStep();
            return;
        }

        CanReplay = true;
        UIController.SetReplayButtonVisibility(true);
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        held.Remove(pointer.Id);
        Find(pointer, EnvironmentLayer)?.Object.GetAbove<EnvironmentProp>()?.Tap();
    }

    protected override void OnCreate() => (Enabled, CanReplay) = (false, false);

    private RayHit? Find(PointerEvent pointer, int layer)
    {
        var ray = CameraController.MainCamera.ScreenToRay(pointer.Position);
        return World.Physics3D.Ray(ray.Origin, ray.Direction, Reach, 1 << layer);
    }
}
