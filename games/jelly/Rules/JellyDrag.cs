namespace DorivUdud;

/// <summary>
/// A piece in the tray. Pulled above the table it rises over the glass and grows to full size; let go there it drops.
/// Its children show where it will fall, one for each quarter turn.
/// </summary>
public sealed class JellyDrag : Grip
{
    private const float LiftLine = -3;
    private const float AboveWall = 2;
    private const float LiftTime = 0.3f;
    private const int RestingOrder = 16;

    public JellyType jellyType;

    /// <summary>In its slot, which may move meanwhile.</summary>
    private Vector3 startPos;

    private Tween? wayBack;
    private SpriteRenderer picture = null!;

    /// <summary>0 in the hand, 1 above the glass.</summary>
    private float lift;

    private bool isLifted;

    /// <summary>In degrees; its turn button changes it.</summary>
    [field: NotStored] public float z { get; set; }

    public bool isCanRotate { get; private set; } = true;

    public bool isDrag { get; private set; }

    /// <summary>Over the glass, as it is turned.</summary>
    public Vector2 Size => picture.Sprite!.Size is var size && QuarterOf(z) % 2 == 0 ? size : new(size.Y, size.X);

    private static DorivUdudManager Level => DorivUdudManager.Instance!;

    private static bool IsPlaying => DorivUdudEnter.Instance.state == GAME_STATE.PLAYING;

    private static float DropHeight => Level.leftWall.Position.Y + AboveWall;

    protected override void OnStart()
    {
        picture = Get<SpriteRenderer>()!;
        startPos = Transform.LocalPosition;
        z = Transform.Euler.Z;
        Transform.LocalScale = DorivUdudManager.originScale;
    }

    protected override void OnTake()
    {
        if (!IsPlaying) return;
        wayBack?.Kill();
        Transform.ScaleTo(DorivUdudManager.targetScale, LiftTime);
        Level.PlaySFX(JellySound.Take);
        World.Device.Rumble(0.3f, 0.05f);
        isLifted = false;
        isDrag = false;
        lift = 0;
        picture.Order = RestingOrder + 1;
    }

    protected override void OnPull()
    {
        if (!IsPlaying) return;
        var wanted = Finger.Y > LiftLine;
        var isFirst = !isDrag;
        isDrag = true;
        if (wanted != isLifted || isFirst)
        {
            isLifted = wanted;
            Level.Hanging = isLifted ? Transform : null;
            Transform.ScaleTo(isLifted ? DorivUdudManager.targetScale : DorivUdudManager.midScale, LiftTime);
            this.Animate(() => lift, value => lift = value, isLifted ? 1 : 0, LiftTime);
            FadeImageAppear(isLifted ? z : null);
        }

        var x = Math.Clamp(Held.X, Level.leftWall.Position.X, Level.rightWall.Position.X);
        Transform.Position = new(x, Maths.Blend(Held.Y, DropHeight, lift), 0);
    }

    protected override void OnLetGo()
    {
        if (!IsPlaying) return;
        isDrag = false;
        Level.Hanging = null;
        Transform.ScaleTo(DorivUdudManager.originScale, LiftTime);
        wayBack = Transform.LocalMoveTo(startPos, LiftTime).OnDone(() => picture.Order = RestingOrder);
        FadeImageAppear(null);
        if (!isLifted) return;
        isLifted = false;
        isCanRotate = false;
        Get<Collider>()!.Enabled = false;
        Level.CreateJelly(jellyType, Transform.Position, DropHeight, z);
        Object.SetActive(false);
        Level.Drop(Transform);
    }

    /// <summary>A script has taken it out of the tray, or the whole game goes: then there is no next frame.</summary>
    protected override void OnDestroy()
    {
        if (isCanRotate && DorivUdudManager.Instance is { IsDestroyed: false } level) level.CallLater(level.Leave, 0);
    }

    /// <summary>Lights the way down for a turn, or none.</summary>
    private void FadeImageAppear(float? angle)
    {
        var quarter = angle is { } degrees ? QuarterOf(degrees) : -1;
        for (var i = 0; i < Transform.ChildCount; i++) Transform[i].Object.SetActive(i == quarter);
    }

    private static int QuarterOf(float degrees) => (int)MathF.Round(Maths.Repeat(degrees, 360) / 90) % 4;
}
