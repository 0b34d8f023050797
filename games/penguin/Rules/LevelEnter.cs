namespace PenguinTrail;

public enum EBattleState
{
    Ready,
    Battling,
    Over,
}

/// <summary>Leads a run: it begins with the first stroke, and ends at the flag, at a cactus or in the water.</summary>
public sealed class LevelEnter : Component
{
    /// <summary>Tries to find room for a cactus, before it is left out.</summary>
    private const int Tries = 40;

    public Transform mFinishTrans = null!;
    public Ball mBall = null!;
    public CameraFollow mCameraFollow = null!;
    public LineManager mLineMgr = null!;

    /// <summary>The last one of each list is never taken.</summary>
    public SceneObject[] mObstacleArr = [];

    public Sprite[] mSpotArr = [];

    /// <summary>Where it happens: each for some levels.</summary>
    public SceneObject[] places = [];

    public static LevelEnter? Instance => Only<LevelEnter>.Instance;

    public static int LevelID => PenguinTrailEnter.Instance.levelId;

    public LineManager LineMgr => mLineMgr;

    [field: NotStored] public EBattleState BattleState { get; private set; }

    private InGameUI Signs => GetBelow<InGameUI>(true)!;

    /// <summary>After the last level the first one follows.</summary>
    public static LevelStaticItem GetLevelSI(int levelId) => StaticPool.Levels.Get((levelId - 1) % StaticPool.Levels.Count)!;

    public Sprite GetRandomTex() => mSpotArr[World.Dice.Range(0, Math.Max(1, mSpotArr.Length - 1))];

    /// <summary>With each stroke; only the first one starts him.</summary>
    public void CheckGameStart()
    {
        if (BattleState != EBattleState.Ready) return;
        BattleState = EBattleState.Battling;
        GameSigns.HideHint(World, forGood: true);
        mBall.BeginRotate();
        mCameraFollow.EnableFollow = true;
        Signs.StartBattle();
    }

    public bool CheckIsFinish(float x) => x >= mFinishTrans.LocalPosition.X;

    public void WinGame()
    {
        End();
        SoundManager.Instance!.PlayWin();
        PenguinTrailEnter.Instance.Success();
    }

    public void LoseGame()
    {
        End();
        SoundManager.Instance!.PlayOver();
        PenguinTrailEnter.Instance.Fail();
    }

    /// <summary>Once more from the start.</summary>
    public void Refresh()
    {
        mBall.ReSet();
        mCameraFollow.EnableFollow = true;
        BattleState = EBattleState.Ready;
        mLineMgr.ClearAllLines();
        mLineMgr.SpawnNewLine();
        Signs.Ready();
    }

    protected override void OnCreate()
    {
        Only<LevelEnter>.Instance = this;
        places[Math.Min((LevelID - 1) * places.Length / Math.Max(StaticPool.Levels.Count, 1), places.Length - 1)].SetActive(true);
    }

    protected override void OnStart()
    {
        var row = GetLevelSI(LevelID);
        mFinishTrans.LocalPosition = mFinishTrans.LocalPosition with { X = row.Distance };
        Signs.InitUI(LevelID);
        ToScreenAdapt();
        GenerateObstacles(row);
        Refresh();
    }

    /// <summary>The surface of the water lies where the screen has its mark for it.</summary>
    private void ToScreenAdapt()
    {
        var eye = mCameraFollow.Camera;
        mCameraFollow.UpdateCameraPos(eye.Transform.Position - new Vector3(0, Signs.GetZeroPointWorldPos(eye).Y, 0));
    }

    /// <summary>The same each time, so that a level can be learned.</summary>
    private void GenerateObstacles(LevelStaticItem row)
    {
        var dice = new Dice((ulong)row.Id);
        for (var band = 0; band < row.GetYAxisZoneCount(); band++)
        {
            var heights = row.GetYAxisZone(band).Split(',').Select(int.Parse).ToArray();
            for (var left = row.GetObstacleNum(band); left > 0; left--)
            {
                var made = World.Instantiate(mObstacleArr[dice.Range(0, Math.Max(1, mObstacleArr.Length - 1))], Transform);
                made.SetActive(false);
                var size = made.Get<Obstacle>()!.Size;
                for (var tries = 0; tries < Tries && !made.IsSelfActive; tries++)
                {
                    var place = new Vector3(dice.Range((float)row.GetXAxisZone(0), row.GetXAxisZone(1)), dice.Range((float)heights[0], heights[1]), 0);
                    if (World.Physics2D.Overlap(Probe.Box(new(size, 1)), place) != null) continue;
                    made.Transform.LocalPosition = place;
                    made.SetActive(true);
                }

                if (!made.IsSelfActive) made.Destroy();
            }
        }
    }

    private void End()
    {
        BattleState = EBattleState.Over;
        mLineMgr.ClearAllLines();
        mCameraFollow.EnableFollow = false;
    }
}

/// <summary>Keeps the penguin at the left edge, so that one sees what comes, and sees more when he flies high.</summary>
[Order(500)]
public sealed class CameraFollow : Component
{
    public Transform mTargetTrans = null!;
    public float mMinYForDezoom = 16, mDezoomFactor = 0.35f, mGameLeftBorderOffset = 2.6f;

    /// <summary>It never sees more than that.</summary>
    public float widest = 17;

    private float mCameraDefaultSize, mCameraHalfWidth;
    private Vector3 mCurPosition;

    [field: NotStored] public bool EnableFollow { get; set; }

    [field: NotStored] public Camera Camera { get; private set; } = null!;

    public void UpdateCameraPos(Vector3 place) => Transform.Position = mCurPosition = place;

    protected override void OnCreate()
    {
        Camera = Get<Camera>()!;
        mCameraDefaultSize = Camera.HalfHeight;
        mCurPosition = Transform.Position;
        mCameraHalfWidth = mCameraDefaultSize * Camera.Aspect;
    }

    protected override void OnLateUpdate()
    {
        if (!EnableFollow) return;
        var goal = mTargetTrans.Position;
        var zoom = Camera.HalfHeight / mCameraDefaultSize;
        Camera.HalfHeight = MathF.Min(widest, mCameraDefaultSize + mDezoomFactor * MathF.Max(0, goal.Y - mMinYForDezoom));
        Transform.Position = new(
            goal.X + zoom * (mCameraHalfWidth - mGameLeftBorderOffset), mCurPosition.Y * Camera.HalfHeight / mCameraDefaultSize - 1, mCurPosition.Z);
    }
}
