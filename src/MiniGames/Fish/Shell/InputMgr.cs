namespace DiviveZeri.ZoraZav;

public sealed class InputMgr : Quib.InputMgr
{
    /// <summary>Through which points of the screen are seen.</summary>
    [NotStored] public Camera? cam;

    public void PressScreen(Vector2 screenPosition) { }

    public void OnBgPointerClick(PointerEvent pointer) { }

    protected override void OnUpdate()
    {
        if (cam == null) cam = Root.mainCam;
        base.OnUpdate();
    }
}
