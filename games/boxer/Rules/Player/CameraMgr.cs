namespace RazoRadidEnter;

/// <summary>Looks at the player's fighter and his next opponent from so near that one sees their faces, and goes along in calm glides.</summary>
public sealed class CameraMgr : Singleton<CameraMgr>
{
    /// <summary>Degrees from above.</summary>
    public const float Slant = 34;

    private const float time = 0.5f, MoveStartTime = 0.85f, LeastWay = 0.8f;

    /// <summary>How much of the picture belongs to whom he fights, and how far it may lean away from the player's fighter.</summary>
    private const float RivalShare = 0.42f, MostAside = 1.6f, MostAhead = 2;

    /// <summary>So far to the front it goes along: there is nothing to see but the wall below.</summary>
    private const float Foremost = 0.2f;

    /// <summary>From the middle between them: before the bell, in the fight, and when it is won.</summary>
    private const float Overview = 25, Near = 22, Nearest = 15;

    /// <summary>The fingers need the lower part of the picture, so the fight lies above its middle.</summary>
    private const float Lower = 0.5f;

    /// <summary>So long it looks at whoever was beaten.</summary>
    private const float WatchTime = 0.7f;

    /// <summary>In the end it comes down and looks into his face.</summary>
    private const float LastSlant = 23, LastTime = 0.7f;

    private static readonly Quaternion Turn = Rotation.FromEuler(Slant, 0, 0), LastTurn = Rotation.FromEuler(LastSlant, 0, 0);

    private Transform cameraTR = null!;
    private Tween? moveTW;
    private Vector3 lastPos;
    private float curTime, view, watchUntil;
    private bool isMove;
    private Vector3 beaten;

    public Camera camera { get; private set; } = null!;

    public void Init()
    {
        camera = World.MainCamera!;
        cameraTR = camera.Transform;
        view = camera.FieldOfView;
        cameraTR.Position = lastPos = PlaceFor(default, Overview);
    }

    public void Update()
    {
        if (isMove) return;
        curTime += Clock.Delta;
        isMove = curTime >= MoveStartTime;
    }

    public void FixedUpdate()
    {
        if (!isMove || PlayerMgr.Instance.ItemView is not { } player || player.State == RoleState.Die) return;
        var before = lastPos;
        if (GetSyncPos(player) == before) return;
        moveTW?.Kill();
        // The last fall is slow, but not the eye that looks at it.
        var isWon = BattleMgr.Instance.state == BattleState.GameOver;
        moveTW = cameraTR.MoveTo(lastPos, isWon ? LastTime : time).Ease(Ease.SineInOut).RealTime();
        if (isWon) cameraTR.TurnTo(LastTurn, LastTime).Ease(Ease.SineInOut).RealTime();
    }

    /// <summary>Somebody was beaten there.</summary>
    public void Watch(Vector3 place) => (beaten, watchUntil) = (place, Clock.Time + WatchTime);

    /// <summary>A little nearer than something in the arena, so that nobody hides it.</summary>
    public Vector3 Before(Vector3 place) => place - cameraTR.Forward * 1.2f;

    /// <summary>A blow shakes the picture.</summary>
    /// <param name="strength">1 is the hardest.</param>
    public void Feel(float strength) => camera.FieldOfViewTo(view - 1.4f * strength, 0.05f).RealTime()
        .OnDone(() => camera.FieldOfViewTo(view, 0.25f).RealTime());

    private static Vector3 PlaceFor(Vector3 focus, float distance) => focus - Vector3.Transform(new(0, Lower, distance), Turn);

    /// <summary>Where it should be: it stays as long as little has changed.</summary>
    private Vector3 GetSyncPos(PlayerItemView player)
    {
        var own = player.BodyTR.Position with { Y = 0 };
        var isWon = BattleMgr.Instance.state == BattleState.GameOver;
        var focus = own;
        if (!isWon && Rival(player) is { } rival) focus = Vector3.Lerp(own, rival with { Y = 0 }, RivalShare);
        focus = Vector3.Clamp(focus, own - new Vector3(MostAside, 0, MostAhead / 2), own + new Vector3(MostAside, 0, MostAhead));
        focus.Z = MathF.Max(focus.Z, Foremost);
        var wanted = isWon ? own + new Vector3(0, 1.1f, 0) - Vector3.Transform(new(0, 0, Nearest), LastTurn)
            : PlaceFor(focus, EnemyMgr.Instance.AreAllBeaten ? (Near + Nearest) / 2 : Near);
        return Vector3.Distance(wanted, lastPos) < LeastWay ? lastPos : lastPos = wanted;
    }

    private Vector3? Rival(PlayerItemView player)
    {
        if (Clock.Time < watchUntil || EnemyMgr.Instance.AreAllBeaten) return beaten;
        if (EnemyMgr.Instance.GetNearEnemy(player.BodyTR) is { } near) return near.Position;
        // Somebody is about to get up.
        foreach (var enemy in EnemyMgr.Instance.EnemyItemViewList)
            if (enemy.IsDazed) return enemy.BodyTR.Position;
        return null;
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
