/*
 * Takes a race from its layout to the podium. StartLoad hands Init to the loader; Init builds the
 * pieces and calls Begin, which sets up both jumpers, the camera and the display and waits in
 * Ready. The first tap makes it Playing, cleared stands are passed on to the jumper concerned, and
 * a finished lane or the end of the time leads to Settlement. GameReSet puts the built pieces back
 * and calls Begin again without loading. The small components at the end move the camera, turn the
 * label and give pieces the look of their lane.
 */
namespace DaroVova;

public enum GameState
{
    /// <summary>Until the first tap.</summary>
    Ready,
    Playing,
    Resault,
}

/// <summary>Builds a race from its layout, sends the two from stop to stop, and brings them to the podium.</summary>
public sealed class LevelEnter : Component, ILayoutLevel
{
    private const float LimitTime = 600, HomeTime = 1.25f, LookTime = 1.5f;
    private const int PathPoints = 15;

    public BattleView mBattleView = null!;
    public SoundSource Music = null!;

    /// <summary>How high above both ends the middle of a flight is pulled.</summary>
    public float FlyHeight = 30;

    public Player mPlayer = null!;
    public AIPlayer mAi = null!;
    public DaroVovaCameraFollow mCameraFollow = null!;

    private Transform? podium;

    [field: NotStored] public int curLv { get; private set; }

    [field: NotStored] public GameState mGameState { get; private set; }

    /// <summary>Seconds that are left.</summary>
    [field: NotStored] public float LeaveTime { get; private set; }

    public LvList? mLvList { get; private set; }

    public bool IsBuilt => mLvList is not null;

    public static Vector3 Bezier2(Vector3 start, Vector3 control, Vector3 end, float t) =>
        (1 - t) * (1 - t) * start + 2 * t * (1 - t) * control + t * t * end;

    /// <summary>
    /// Leaves out the start, because Glide puts the present position before the points.
    /// </summary>
    public static Vector3[] Bezier2Path(Vector3 start, Vector3 control, Vector3 end) =>
        [.. Enumerable.Range(1, PathPoints).Select(i => Bezier2(start, control, end, i / (float)PathPoints))];

    /// <summary>The first half.</summary>
    public static Vector3[]? Split_V3Arr(Vector3[] points) => points.Length < 2 ? null : points[..(points.Length / 2)];

    public void StartLoad(int levelId)
    {
        curLv = levelId;
        Get<LoadManager>()!.StartLoad(levelId, Init);
    }

    public void Init(LvList lvList)
    {
        mLvList = lvList;
        // Each piece gets its lane before Begin, because the jumpers' init picks pieces by isAI.
        // part.init notes the place that a reset goes back to.
        lvList.Build(Transform, (piece, made) =>
        {
            if (made.Get<BasePart>() is var part && part != null)
            {
                part.isAI = piece.isAI;
                part.init();
                if (part is BackboardPart board) board.NeedGlass = piece.temp_bool1;
                if (part is IOnBoxes stack) stack.CurNorMals = piece.tempArr;
            }

            if (made.Get<Trampoline>() is var bouncer && bouncer != null) bouncer.isAI = piece.isAI;
            // The podium is looked for in the end piece; without one, Settlement skips the
            // ceremony.
            if (piece.mName.Contains("_End")) podium = made.Transform.Find("podium");
            foreach (var side in made.GetAllBelow<Sided>(true)) side.Show(piece.isAI);
        });
        Begin();
    }

    /// <summary>The first tap of the player.</summary>
    public void firstShoot()
    {
        mGameState = GameState.Playing;
        mBattleView.HideTip();
        mPlayer.Label.Object.SetActive(false);
        GameSigns.HideHint(World);
        mPlayer.startJump();
        mAi.startJump();
    }

    /// <summary>A part of a lane is cleared.</summary>
    public void MoveToNext(bool isAI, int index)
    {
        // Who is through has won, although one looks at the last hoop for a moment.
        if (mGameState != GameState.Playing || mPlayer.mPlayerState == PlayerState.Resault) return;
        // The jumper compares the index with his own and ignores a stand that is not his present
        // one.
        if (isAI) mAi.MoveToNext(index);
        else mPlayer.MoveToNext(index);
    }

    /// <param name="isAI">The other one has won.</param>
    /// <param name="isZhuDong">At once, and nobody is told.</param>
    public void Settlement(bool isAI, bool isZhuDong)
    {
        // Lets a race be settled once: if time runs out during the player's last look, his delayed
        // call changes nothing. Giving up also works before the first tap.
        if (!isZhuDong && mGameState != GameState.Playing) return;
        mGameState = GameState.Resault;
        if (podium == null)
        {
            Log.Error($"Race {curLv} has no podium.");
            GotoResault(!isAI, isZhuDong);
            return;
        }

        var first = podium.Find("First")!.Position;
        var second = podium.Find("Second")!.Position;
        var near = podium.Find("CamearaPos1")!;
        var far = podium.Find("CamearaPos2")!;
        // The winner gets "First": if isAI is true, the player stands on "Second".
        var (own, other) = isAI ? (second, first) : (first, second);
        // The way to the podium is free.
        foreach (var part in Object.GetAllBelow<BasePart>()) part.Sink(0);
        // Rsault kills the tweens of both jumpers, so it has to come before Glide starts new ones.
        mPlayer.Rsault(!isAI);
        mAi.Rsault(isAI);
        if (isZhuDong)
        {
            mPlayer.Stand(own);
            mAi.Stand(other);
            // A camera that still follows would overwrite the place it is given here in its next
            // late update.
            mCameraFollow.isFollow = false;
            mCameraFollow.Transform.KillTweens();
            (mCameraFollow.Transform.Position, mCameraFollow.Transform.Rotation) = (far.Position, far.Rotation);
            return;
        }

        mCameraFollow.isFollow = true;
        // The player flies half the way with the camera behind him. Then the picture cuts to the
        // podium, where he already stands, and the camera draws back from near to far.
        mPlayer.Glide(Split_V3Arr(Bezier2Path(mPlayer.Transform.Position, Above(mPlayer.Transform.Position, own), own))!, HomeTime, () =>
        {
            mPlayer.Stand(own);
            mCameraFollow.isFollow = false;
            (mCameraFollow.Transform.Position, mCameraFollow.Transform.Rotation) = (near.Position, near.Rotation);
            mCameraFollow.Transform.MoveTo(far.Position, LookTime);
            mCameraFollow.Transform.TurnTo(far.Rotation, LookTime);
            GotoResault(!isAI, false);
        });
        mAi.Glide(Bezier2Path(mAi.Transform.Position, Above(mAi.Transform.Position, other), other), HomeTime, () => mAi.Stand(other));
    }

    public void GotoResault(bool isWin, bool isZhuDong)
    {
        // Giving up shows the podium without a sound or a result for the host.
        if (isZhuDong) return;
        if (isWin)
        {
            SoundManager.Instance!.PlayWin();
            DaroVovaEnter.Instance.Success();
        }
        else
        {
            SoundManager.Instance!.PlayLose();
            DaroVovaEnter.Instance.Fail();
        }
    }

    /// <summary>The player has given up. A race that is settled already stays as it is.</summary>
    public void GameFail()
    {
        if (mGameState != GameState.Resault) Settlement(true, true);
    }

    /// <summary>
    /// Order matters: the stands go back first because init sorts them by position, and the camera
    /// goes back before Begin because its Init measures the offset anew.
    /// </summary>
    public void GameReSet()
    {
        foreach (var part in Object.GetAllBelow<BasePart>()) part.OnReSet();
        foreach (var ball in World.FindAll<Ball>()) ball.Object.DestroyNow();
        mCameraFollow.OnReSet();
        mPlayer.OnReSet();
        mAi.OnReSet();
        Begin();
    }

    public Vector3 Above(Vector3 from, Vector3 to) => (from + to) / 2 + new Vector3(0, FlyHeight, 0);

    protected override void OnStart() => Music.Volume = DaroVovaEnter.bgmVolume;

    protected override void OnUpdate()
    {
        if (mGameState != GameState.Playing) return;
        LeaveTime -= Clock.Delta;
        // When time is up the other one wins, whoever is ahead.
        if (LeaveTime <= 0) Settlement(true, false);
        else mBattleView.UpdateTime(LeaveTime);
    }

    private void Begin()
    {
        mGameState = GameState.Ready;
        // init sets the player on his first mat, and it has to do so before the camera measures
        // its distance to him.
        mPlayer.init();
        mAi.init();
        mCameraFollow.Init(mPlayer.Transform);
        mBattleView.ShowLv(curLv);
        mBattleView.ShowTip();
        LeaveTime = LimitTime;
        mBattleView.UpdateTime(LimitTime);
        // Both lanes need equally many stands: a cleared stand is known by its index, and the
        // display is laid out by the player's count.
        if (mPlayer.GetPartLengh() != mAi.GetPartLengh()) Log.Error("两边的关卡组件不一样，可能漏掉设置AI");
        mBattleView.initProcess(mPlayer.GetPartLengh());
    }
}

/// <summary>Keeps the camera as far from the player as at the start, as long as he flies.</summary>
[Order(500)]
public sealed class DaroVovaCameraFollow : Component
{
    private Transform? target;
    private Vector3 offset;
    private Vector3 initPos;
    private Quaternion initAngle;

    [field: NotStored] public bool isFollow { get; set; }

    public void Init(Transform tar)
    {
        target = tar;
        isFollow = false;
        offset = Transform.Position - tar.Position;
        initPos = Transform.Position;
        initAngle = Transform.Rotation;
    }

    public void OnReSet()
    {
        // Stops the move at the podium, which would pull the camera away again.
        Transform.KillTweens();
        // Before the first Init no starting place has been noted.
        if (target != null)
        {
            Transform.Position = initPos;
            Transform.Rotation = initAngle;
        }

        isFollow = false;
    }

    protected override void OnLateUpdate()
    {
        // Moves without turning. It runs late, after the player's place for this picture is set in
        // the update.
        if (isFollow && target != null) Transform.Position = target.Position + offset;
    }
}

/// <summary>Turns what it is on as something else is turned: a label that always faces the camera.</summary>
public sealed class LookCamera : Component
{
    public Transform? target;

    public void setTarget(Transform tar) => target = tar;

    protected override void OnLateUpdate()
    {
        // Copies the rotation instead of looking at the camera, so the label stays parallel to the
        // picture wherever it is.
        if (target != null) Transform.Rotation = target.Rotation;
    }
}

/// <summary>Looks different in the two lanes.</summary>
public sealed class Sided : Component
{
    public SceneObject Ours = null!;
    public SceneObject Theirs = null!;

    public void Show(bool isAI)
    {
        Ours.SetActive(!isAI);
        Theirs.SetActive(isAI);
    }
}
