namespace DorivUdud;

/// <summary>
/// A piece on the canvas of a level. It can be lifted and turned like those in the tray, but drops no jelly.
/// Its first child shows where it would fall; its turn button lies behind it.
/// </summary>
public sealed class JellyUI : Component, IPointerDown, IDrag, IPointerUp
{
    /// <summary>In pixels; further up it rises by itself.</summary>
    private const float LiftDistance = 50;

    private const float Margin = 100;
    private const float MoveTime = 0.3f;

    private Vector2 startPos;
    private Vector2 mouseStartPos;
    private SceneObject fadeImage = null!;

    /// <summary>Whether it was lifted or pushed down since the finger took it.</summary>
    private bool? isReachMax;

    private Tween? rise;

    /// <summary>In degrees.</summary>
    public float z { get; private set; }

    /// <summary>It hangs over the glass.</summary>
    public bool isCanCreateJelly { get; private set; }

    private static DorivUdudManager Level => DorivUdudManager.Instance!;

    private Rectangle Place => (Rectangle)Transform;

    private float MaxDragY => WorldToUi(Level.leftWall.Position).Y - startPos.Y + Margin;

    protected override void OnStart()
    {
        startPos = Place.AnchoredPosition;
        fadeImage = Transform[0].Object;
        fadeImage.SetActive(false);
        Transform.LocalScale = DorivUdudManager.originScale;
        z = Fold(Transform.LocalEuler.Z);
        Transform.Parent![1].Get<Button>()!.Clicked.Add(JellyImageRotate);
    }

    public void JellyImageRotate()
    {
        z -= 90;
        Transform.LocalTurnTo(Rotation.FromEuler(0, 0, z), 0.5f);
        z = Fold(z);
    }

    /// <summary>Where a place of the world is on the canvas, from its middle.</summary>
    public Vector2 WorldToUi(Vector3 p) =>
        (Level.jellyGameCamera.WorldToScreen(p).AsVector2() / World.Device.ScreenSize - new Vector2(0.5f)) * Level.jellyCanvas!.Size;

    void IPointerDown.OnPointerDown(PointerEvent pointer)
    {
        Transform.ScaleTo(DorivUdudManager.targetScale, MoveTime);
        mouseStartPos = pointer.Position;
        isReachMax = null;
    }

    void IDrag.OnDrag(PointerEvent pointer)
    {
        var place = Place.AnchoredPosition + pointer.Movement;
        var height = pointer.Position.Y - mouseStartPos.Y;
        place.X = Math.Clamp(place.X, WorldToUi(Level.leftWall.Position).X, WorldToUi(Level.rightWall.Position).X);
        Place.AnchoredPosition = place;
        if (height > LiftDistance) Rise(true);
        else if (height < 0) Rise(false);
        if (isReachMax is { } isUp && rise is not { IsRunning: true }) Place.AnchoredPosition = place with { Y = HeightOf(isUp) };
    }

    void IPointerUp.OnPointerUp(PointerEvent pointer)
    {
        rise?.Kill();
        Transform.ScaleTo(DorivUdudManager.originScale, MoveTime);
        Place.SlideTo(startPos, MoveTime);
        if (isCanCreateJelly) Object.SetActive(false);
        isCanCreateJelly = false;
    }

    private void Rise(bool isUp)
    {
        if (isUp == isReachMax) return;
        isReachMax = isUp;
        isCanCreateJelly = isUp;
        if (isUp) Transform.ScaleTo(DorivUdudManager.targetScale, MoveTime);
        else fadeImage.SetActive(false);
        rise?.Kill();
        // The finger goes on leading it to the sides.
        rise = this.Animate(() => Place.AnchoredPosition.Y, y => Place.AnchoredPosition = Place.AnchoredPosition with { Y = y }, HeightOf(isUp), MoveTime);
    }

    private float HeightOf(bool isUp) => isUp ? MaxDragY : startPos.Y - Margin;

    /// <summary>Names each quarter turn by its shortest way.</summary>
    private static float Fold(float turn) => MathF.Round(turn) switch
    {
        360 or -360 => 0,
        270 => -90,
        -270 => 90,
        _ => turn,
    };
}
