namespace RazoRadidEnter;

/// <summary>Shows the whole arena first, and then follows the player's fighter in quick calm glides.</summary>
public sealed class CameraMgr : Singleton<CameraMgr>
{
    private const float time = 0.35f, MoveStartTime = 0.85f, LeastWay = 1.5f;

    /// <summary>How much of the picture belongs to whom he fights, and how far it goes along to the edge of the arena.</summary>
    private const float RivalShare = 0.4f, EdgeShare = 0.75f;

    /// <summary>The widest arena of all.</summary>
    private const int WideLevel = 10;

    private static readonly Vector3 PosDefault = new(0, 22.37f, -24.48f), Pos16 = new(0, 39, -46.6f), Pos17 = new(0, 35.73f, -43.3f);

    private Transform cameraTR = null!;
    private Tween? moveTW;
    private Vector3 lastPos;
    private float curTime, view;
    private bool isMove;

    public Camera camera { get; private set; } = null!;

    public void Init()
    {
        camera = World.MainCamera!;
        (cameraTR, view) = (camera.Transform, camera.FieldOfView);
        cameraTR.Position = lastPos = LevelMgr.Instance.Level == WideLevel ? Pos16 : Pos17;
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
        var before = lastPos;
        if (GetSyncPos(player) == before) return;
        moveTW?.Kill();
        moveTW = cameraTR.MoveTo(lastPos, time).Ease(Ease.SineInOut);
    }

    /// <summary>A blow shakes the picture.</summary>
    /// <param name="strength">1 is the hardest.</param>
    public void Feel(float strength) => camera.FieldOfViewTo(view - 0.9f * strength, 0.05f).OnDone(() => camera.FieldOfViewTo(view, 0.2f));

    /// <summary>Where it should be: it stays as long as little has changed.</summary>
    private Vector3 GetSyncPos(PlayerItemView player)
    {
        var focus = player.BodyTR.Position;
        if (player.TargetTR != null) focus = Vector3.Lerp(focus, player.TargetTR.Position, RivalShare);
        var wanted = focus with { Y = 0 } * EdgeShare + PosDefault;
        return Vector3.Distance(wanted, lastPos) < LeastWay ? lastPos : lastPos = wanted;
    }
}

/// <summary>Always faces the camera.</summary>
public sealed class LookCamera : Component
{
    protected override void OnLateUpdate()
    {
        var wanted = CameraMgr.Instance.camera.Transform.Rotation;
        if (Transform.Rotation != wanted) Transform.Rotation = wanted;
    }
}
