/*
 * A press takes 90 degrees off the z of the piece in the same slot and turns it there, and the
 * level's OrderJellyEvent for that piece fades the pictures of the slot and then hides the button.
 */
namespace DorivUdud;

/// <summary>The button beside a piece: each press turns it by a quarter.</summary>
public sealed class JellyRotate : Component, IColliderTouch
{
    public bool isClick { get; private set; }

    /// <summary>The piece lies before it in the same slot.</summary>
    private JellyDrag Jelly => Transform.Parent![0].Object.Get<JellyDrag>()!;

    protected override void OnStart() => DorivUdudManager.Instance!.OrderJellyEvent += OnOrderJellyEvent;

    protected override void OnDestroy()
    {
        if (DorivUdudManager.Instance is var level && level != null) level.OrderJellyEvent -= OnOrderJellyEvent;
    }

    void IColliderTouch.OnTouchDown()
    {
        if (!Jelly.isCanRotate) return;
        isClick = true;
        Transform.ScaleTo(1.1f, 0.1f).PingPong(2);
        // The remainder keeps its sign, so from 0 it goes -90, -180, -270 and back to 0; JellyDrag
        // folds negative angles itself.
        Jelly.z = (Jelly.z - 90) % 360;
        Jelly.Transform.TurnTo(Rotation.FromEuler(0, 0, Jelly.z), 0.3f);
        DorivUdudManager.Instance!.PlaySFX(JellySound.Turn);
        World.Device.Rumble(0.3f, 0.05f);
    }

    void IColliderTouch.OnTouchUp() => isClick = false;

    private void OnOrderJellyEvent(Transform piece)
    {
        if (piece != Jelly.Transform) return;
        foreach (var picture in Transform.Parent!.Object.GetAllBelow<SpriteRenderer>()) picture.OpacityTo(0, 0.2f);
        CallLater(() => Object.SetActive(false), 0.2f);
    }
}
