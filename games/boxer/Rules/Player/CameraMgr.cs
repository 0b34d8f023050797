namespace RazoRadidEnter;

/// <summary>Shows the whole arena first, and then follows the player's fighter in quick calm glides.</summary>
public sealed class CameraMgr : Singleton<CameraMgr>
{
    private const float GlideTime = 0.35f, MoveStartTime = 0.85f, LeastWay = 2.5f;

    private static readonly Vector3 PosDefault = new(0, 22.37f, -24.48f), Pos17 = new(0, 35.73f, -43.3f);

    private Tween? moveTW;
    private Vector3 lastPos;
    private float curTime, view;
    private bool isMove;

    public Camera camera { get; private set; } = null!;

    public void Init()
    {
        camera = World.MainCamera!;
        view = camera.FieldOfView;
        camera.Transform.Position = lastPos = Pos17;
    }

    public void Update()
    {
        if (isMove) return;
        curTime += Clock.Delta;
        isMove = curTime >= MoveStartTime;
    }

    public void FixedUpdate()
    {
        if (BattleMgr.Instance.state != BattleState.Game || !isMove || PlayerMgr.Instance.ItemView is not { } player) return;
        var wanted = player.BodyTR.Position with { Y = 0 } + PosDefault;
        if (Vector3.Distance(wanted, lastPos) < LeastWay) return;
        lastPos = wanted;
        moveTW?.Kill();
        moveTW = camera.Transform.MoveTo(wanted, GlideTime).Ease(Ease.SineInOut);
    }

    /// <summary>A blow shakes the picture.</summary>
    /// <param name="strength">1 is the hardest.</param>
    public void Feel(float strength) => camera.FieldOfViewTo(view - 0.8f * strength, 0.05f).OnDone(() => camera.FieldOfViewTo(view, 0.2f));
}
