namespace ZavorUzaz;

public enum GameState
{
    Loading,

    /// <summary>Until the first tap.</summary>
    WaitForStart,
    Playing,

    /// <summary>On the golden steps: nothing can be turned any more.</summary>
    SpecialPlaying,
    Resault,
}

/// <summary>Builds a course, lets the lead hop from ring to ring, and tells how it ended.</summary>
public sealed class LevelEnter : Component, ILayoutLevel
{
    /// <summary>From ring to ring, and behind a bouncy one.</summary>
    public const float Next = 2.3f, Far = 2 * Next;

    private const float LandingHeight = 0.2f;

    /// <summary>Rings that lie so many behind the lead make room for the eye.</summary>
    private const int Passed = 2;

    private const float SinkDepth = 9, PassedSize = 1.8f, PassedSeconds = 0.7f, GoldenHaste = 1.3f;

    private static readonly int[] Golden = [3, 4, 5, 6, 7];

    /// <summary>A golden step.</summary>
    public SceneObject oriSpcPlatform = null!;

    public BattleView mBattleView = null!;

    [field: NotStored] public GameState mGameState { get; private set; }

    /// <summary>The rings of the course, in order.</summary>
    public List<Transform> platform { get; } = [];

    /// <summary>The ring to which the lead hops, or on which it stands.</summary>
    [field: NotStored] public int index { get; private set; }

    [field: NotStored] public int curLv { get; private set; }

    [field: NotStored] public SceneObject? curPart { get; private set; }

    /// <summary>Whatever happens behind the finish, the level is won.</summary>
    [field: NotStored] public bool isFinishWin { get; private set; }

    /// <summary>How many came to the finish.</summary>
    [field: NotStored] public int Arrived { get; private set; }

    [field: NotStored] public float posFinishZ { get; private set; }

    public bool IsBuilt => curPart != null;

    public BallCtrl mBallCtrl => Get<BallCtrl>()!;

    public MoveCtrl mMoveCtrl => Get<MoveCtrl>()!;

    public Hand mHand => Transform.Find("Hand")!.Get<Hand>()!;

    public CameraFollow mCameraFollow => Transform.Find("GameCamera")!.Get<CameraFollow>()!;

    public void StartLoad(int levelId)
    {
        curLv = levelId;
        Get<LoadManager>()!.StartLoad(levelId, _ => Init());
    }

    public void Init()
    {
        var list = Get<LoadManager>()!.mLvList!;
        list.Build(Transform, (_, made) => curPart = made);
        platform.Clear();
        for (var i = 0; i < curPart!.Transform.ChildCount; i++) platform.Add(curPart.Transform[i]);
        posFinishZ = platform.FindLast(ring => ring.Name.Contains("Finish")) is { } finish ? finish.Position.Z : platform[^1].Position.Z;
        index = 0;
        isFinishWin = false;
        Arrived = 0;
        mGameState = GameState.WaitForStart;
        Clock.Scale = 1;
        mHand.Init();
        var ball = mHand.ballRoot.Find(Hand.MainBall)!.Get<Ball>()!;
        ball.init();
        ball.SetSkin(curLv);
        mBallCtrl.Init(ball);
        mCameraFollow.Init(mBallCtrl);
        mMoveCtrl.moveObj = curPart.Transform;
        mMoveCtrl.Init();
        mBattleView.UpdateBar(0, posFinishZ);
        mBattleView.ShowTip();
        mBattleView.ShowLv(curLv);
        mBattleView.hideUIBallNum();
    }

    /// <summary>Where the lead lands next.</summary>
    public Vector3 GetNextPos() => new(0, LandingHeight, platform[index].Position.Z);

    /// <summary>Out of the cannon.</summary>
    public void ThrowToFirst() => mBallCtrl.onJump(GetNextPos(), false, false, true);

    public void FirstJumpIn()
    {
        mCameraFollow.onCanFolow();
        mMoveCtrl.setCanMove();
        mBattleView.showUIBallNum();
    }

    /// <summary>The lead has landed on the present ring, which turns no more.</summary>
    /// <param name="hit">On which of its steps.</param>
    public void onJumpIn(BaseHit? hit = null)
    {
        if (hit == null && platform[index].Parent == Transform) return;
        if (index == 0) FirstJumpIn();
        platform[index].SetParent(Transform);
        Shine(false);
        if (hit != null) hit.onHit();
        else
            foreach (var part in platform[index].Object.GetAllBelow<BaseHit>()) part.onHit();
        if (index < Passed) return;
        // It opens round the eye instead of hanging before it.
        var passed = platform[index - Passed];
        passed.ScaleTo(PassedSize, PassedSeconds).Ease(Ease.QuadIn).OnDone(() => passed.Object.SetActive(false));
    }

    public void onJumpToNext(bool isBounce, bool isSpec)
    {
        if (index + 1 >= platform.Count) return;
        index++;
        Shine(true);
        mBallCtrl.onJump(GetNextPos(), isBounce, isSpec, false);
    }

    private void Shine(bool isNext)
    {
        foreach (var step in platform[index].Object.GetAllBelow<BaseHit>()) step.Shine(isNext);
    }

    /// <summary>The lead has come to the finish.</summary>
    public void ReachFinish(int balls)
    {
        isFinishWin = true;
        GameEntry.Of(World)?.IsWon = true;
        Arrived = balls;
        World.Effects.Play("confetti", platform[index].Position with { Y = 1 });
        World.Sounds.Play("confetti");
        mBattleView.UpdateBar(posFinishZ, posFinishZ);
    }

    /// <summary>The third white dot brings golden steps, before whatever ends the course.</summary>
    public void AddSpecialPlatform()
    {
        mGameState = GameState.SpecialPlaying;
        Clock.Scale = GoldenHaste;
        mCameraFollow.GoDown();
        var last = platform[^1];
        var start = last.LocalPosition.Z;
        var upright = -curPart!.Transform.LocalEuler.Z;
        var below = Vector3.Transform(new(0, -SinkDepth, 0), Quaternion.Inverse(curPart.Transform.LocalRotation));
        var rise = this.Sequence();
        foreach (var (i, value) in Golden.Index())
        {
            var made = World.Instantiate(oriSpcPlatform, curPart.Transform);
            made.SetActive(true);
            platform.Insert(platform.Count - 1, made.Transform);
            var place = new Vector3(0, 0, start + i * Next);
            made.Transform.LocalPosition = place + below;
            made.Transform.LocalEuler = new(0, 0, upright);
            made.GetBelow<SpcPlatform>()!.setText(value);
            rise.Append(made.Transform.LocalMoveTo(place, 0.1f));
        }

        rise.Insert(0, last.LocalMoveZTo(start + Golden.Length * Next, 0.2f));
        rise.Insert(0, last.LocalTurnTo(new Vector3(0, 0, upright), 0.2f));
    }

    /// <param name="isWin">What it looks like; the finish alone decides.</param>
    /// <param name="isZhuDong">The host has ended it: nobody is told.</param>
    public void Settlement(bool isWin, bool isZhuDong)
    {
        if (!isZhuDong && mGameState is not (GameState.Playing or GameState.SpecialPlaying)) return;
        mBallCtrl.overClear();
        mGameState = GameState.Resault;
        Clock.Scale = 1;
        if (isZhuDong) return;
        if (isFinishWin)
        {
            SoundManager.Instance!.PlayWin();
            ZavorUzazEnter.Instance.Success();
        }
        else
        {
            SoundManager.Instance!.PlayLose();
            ZavorUzazEnter.Instance.Fail();
        }
    }

    public void GameFail() => Settlement(false, true);

    public void GameReSet()
    {
        foreach (var ring in platform) ring.Object.DestroyNow();
        curPart!.DestroyNow();
        mBallCtrl.clearAllBall();
        Init();
    }

    protected override void OnUpdate()
    {
        if (mGameState == GameState.WaitForStart && World.Input.WentDown && !World.Pointers.IsOverInterface())
        {
            mGameState = GameState.Playing;
            mHand.Throw();
            mBattleView.HideTip();
        }

        if (mGameState == GameState.Playing)
        {
            if (mBallCtrl.mState == BallSqueueState.Jump && !isFinishWin) mBattleView.UpdateBar(mBallCtrl.ballList[0].Transform.Position.Z, posFinishZ);
            mMoveCtrl.UpdateEvent();
        }

        if (mGameState is not (GameState.Playing or GameState.SpecialPlaying)) return;
        mBallCtrl.UpdateEvent();
        if (mBallCtrl.mState == BallSqueueState.Jump) mBattleView.UpdateBallNumPos(mBallCtrl.ballList[0].Transform.Position);
    }
}

/// <summary>Goes along with the lead, without its hops.</summary>
public sealed class CameraFollow : Component
{
    private const float Height = 0.2f, GoldenHeight = 3.6f, Closer = 1;

    public float smoothing = 5;
    public Vector3 offset = new(0.94f, 4.23f, -7.46218f);

    private BallCtrl? mBallCtrl;
    private bool canFolow;
    private Vector3 initPos;
    private Vector3 initOffset;

    public void Init(BallCtrl ballCtrl)
    {
        mBallCtrl = ballCtrl;
        canFolow = false;
        offset = initOffset;
        this.KillTweens();
        Transform.Position = initPos;
    }

    public void onCanFolow() => canFolow = true;

    /// <summary>For the golden steps.</summary>
    public void GoDown() => this.Animate(() => offset, now => offset = now, new(offset.X, GoldenHeight, offset.Z + Closer), 0.8f);

    protected override void OnCreate() => (initPos, initOffset) = (Transform.Position, offset);

    protected override void OnLateUpdate()
    {
        if (!canFolow || mBallCtrl is not { mState: BallSqueueState.Jump, ballList: [var lead, ..] }) return;
        var place = lead.Transform.Position;
        Transform.Position = Vector3.Lerp(Transform.Position, new Vector3(place.X, Height, place.Z) + offset, Clock.Share(smoothing));
    }
}

/// <summary>On a course that is being written: puts its rings one behind the other.</summary>
public sealed class LvPart : Component
{
    public void onFormat()
    {
        Transform.LocalPosition = new(0, 3, 0);
        var z = 0f;
        for (var i = 0; i < Transform.ChildCount; i++)
        {
            Transform[i].LocalPosition = new(0, 0, z);
            z += Transform[i].Object.GetAllBelow<Platform>(true).Any(step => step.IsBouncy) ? LevelEnter.Far : LevelEnter.Next;
        }
    }
}
