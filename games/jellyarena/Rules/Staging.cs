namespace JellyArena;

/// <summary>
/// Carries the cameras. It begins close to the player's face, swings up until one sees the table round him, and then stays that far away
/// however he grows.
/// </summary>
public sealed class CameraFollow : TrailingCamera
{
    private const float ReadyTime = 0.5f, SwingTime = 1.2f, RestTime = 1.8f, FirstShare = 0.8f, LeanShare = 0.08f, LeanTime = 0.7f;
    private const float Width = 720, Height = 1280, Above = 10, Farthest = 40;

    public Camera mMainCamera = null!;

    /// <summary>The arm that holds the main camera: its turn and place make the view.</summary>
    public Transform mAngleTrans = null!;

    /// <summary>Degrees, and how far away, before and in a match.</summary>
    public Vector3 mInitFollowAngle = new(35, 0, 0), mBattleFollowAngle = new(58, 0, 0);

    /// <inheritdoc cref="mInitFollowAngle"/>
    public float mInitFollowDistance = 9, mBattleFollowDistance = 20.4f;

    /// <summary>Look down on the skin of all jellies from above.</summary>
    public Camera mHeightCamera = null!, mColorCamera = null!;

    /// <summary>The skin; it lies on the table.</summary>
    public Transform mLiquidTrans = null!;

    /// <summary>How it turns up, goes away, and comes to rest.</summary>
    public Curve mAngleCurve = null!, mDistance1Curve = null!, mDistance2Curve = null!;

    private Vector3 mFollowPos;
    private float leaning;

    public Transform? mFollowTrans { get; private set; }

    public void SetFollowTrans(Transform trans) => mFollowTrans = trans;

    /// <summary>It stays where it is.</summary>
    public void ClearFollowTrans() => mFollowTrans = null;

    /// <summary>Close to the face.</summary>
    /// <param name="isTween">Goes there instead of being there.</param>
    public void TweenReady(bool isTween)
    {
        StopTWeen();
        Pose(mInitFollowAngle, mInitFollowDistance, isTween ? ReadyTime : 0);
    }

    /// <summary>Up to the view of a match.</summary>
    /// <inheritdoc cref="TweenReady"/>
    public void TweenBattle(bool isTween)
    {
        StopTWeen();
        if (!isTween)
        {
            Pose(mBattleFollowAngle, mBattleFollowDistance, 0);
            return;
        }

        mAngleTrans.LocalTurnTo(Turn(mBattleFollowAngle), SwingTime).Ease(mAngleCurve);
        mAngleTrans.LocalMoveTo(Away(mBattleFollowAngle, mBattleFollowDistance * FirstShare), SwingTime).Ease(mDistance1Curve);
        mAngleTrans.LocalMoveTo(Away(mBattleFollowAngle, mBattleFollowDistance), RestTime).Ease(mDistance2Curve).Delay(SwingTime);
    }

    /// <summary>The arm stays where it is.</summary>
    public void StopTWeen() => mAngleTrans.KillTweens();

    /// <summary>To see somebody being swallowed.</summary>
    public void LeanIn() => leaning = LeanTime;

    /// <summary>On the other side for what lies behind the camera: whoever points there points the right way.</summary>
    public Vector2 GetScreenPoint(Vector3 worldPos)
    {
        var seen = mMainCamera.WorldToScreen(worldPos);
        return seen.Z < 0 ? new(-seen.X, -seen.Y) : new(seen.X, seen.Y);
    }

    /// <summary>The skin is as large as the part of the table that one sees.</summary>
    public void UpdateLiquidSize()
    {
        var half = World.Device.ScreenSize / 2;
        var middle = OnTable(half);
        var top = OnTable(new(half.X, half.Y * 2));
        var size = MathF.Abs(top.Z - middle.Z);
        var place = Liquid.Near(middle, size);
        mLiquidTrans.Position = place;
        mLiquidTrans.LocalScale = new(size, size, 1);
        mHeightCamera.HalfHeight = size;
        mColorCamera.HalfHeight = size;
        mHeightCamera.Transform.Position = mColorCamera.Transform.Position = place + new Vector3(0, Above, 0);
    }

    protected override void OnCreate()
    {
        mFollowPos = Transform.Position;
        Liquid.Cover(mLiquidTrans.Object.Get<MeshRenderer>()!, mHeightCamera, mColorCamera);
        // Taller screens show more below and above, not less at the sides.
        var screen = World.Device.ScreenSize;
        if (screen.Y / screen.X > Height / Width) mMainCamera.FieldOfView *= MathF.Round(screen.Y * Width / screen.X) / Height;
    }

    protected override Vector3 Goal() => mFollowTrans == null ? Transform.Position : mFollowTrans.Position with { Y = 0 } + mFollowPos;

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        leaning = Math.Max(0, leaning - Clock.UnscaledDelta);
        mMainCamera.Transform.LocalPosition = new(0, 0, LeanShare * mBattleFollowDistance * MathF.Sin(leaning / LeanTime * MathF.PI));
        UpdateLiquidSize();
    }

    private void Pose(Vector3 angle, float distance, float seconds)
    {
        if (seconds > 0)
        {
            mAngleTrans.LocalTurnTo(Turn(angle), seconds);
            mAngleTrans.LocalMoveTo(Away(angle, distance), seconds);
            return;
        }

        mAngleTrans.LocalRotation = Turn(angle);
        mAngleTrans.LocalPosition = Away(angle, distance);
        UpdateLiquidSize();
    }

    private Vector3 OnTable(Vector2 point)
    {
        var sight = mMainCamera.ScreenToRay(point);
        return sight.At(Math.Min(sight.Meet(mLiquidTrans.Position, mLiquidTrans.Forward) ?? Farthest, Farthest));
    }

    private static Quaternion Turn(Vector3 angle) => Rotation.FromEuler(angle.X, angle.Y, angle.Z);

    private static Vector3 Away(Vector3 angle, float distance) => Vector3.Transform(new(0, 0, -distance), Turn(angle));
}

public sealed class SoundManager : MusicPlayer<SoundManager>
{
    private const float AttractGap = 0.15f, Softly = 0.6f, Row = 0.9f, Higher = 0.06f;

    public Sound? mVictory, mFail, mAttract;
    public SoundSource mMealSource = null!;

    private float mLastAttractTime = -1, lastMeal;
    private int meals;

    public void PlayVictory() => Play(mVictory);

    public void PlayFail() => Play(mFail);

    public void PlayGulp() => World.Sounds.Play("gulp");

    public void PlayAttract()
    {
        if (Clock.Time - mLastAttractTime < AttractGap) return;
        mLastAttractTime = Clock.Time;
        World.Sounds.Play(mAttract, Softly);
    }

    /// <summary>Higher with each that comes soon after the last one.</summary>
    public void PlayMeal()
    {
        meals = Clock.Time - lastMeal < Row ? Math.Min(meals + 1, 14) : 0;
        lastMeal = Clock.Time;
        mMealSource.Pitch = 1 + Higher * meals;
        mMealSource.Play();
    }

    protected override void OnCreate()
    {
        PlayGameMusic();
        base.OnCreate();
    }

    protected override void OnDestroy() => ExitStopBGM();
}

/// <summary>Tags, ranking, clock, and how many were eaten. It begins the match with the first touch, once the hand has shown how, and ends it when the time is over.</summary>
[Order(-50)]
public sealed class InGameUI : ComponentSingleton<InGameUI>
{
    private const float LessonTime = 1.9f, TipTime = 2, TipFade = 0.5f, WinTime = 2;

    /// <summary>Later levels wait for nobody.</summary>
    private const int LastPatient = 8;

    private static readonly Color Smaller = Color.Rgb(0x2CA56F), Larger = Color.Rgb(0xD93A2E);

    public ArenaBoard board = null!;
    public GameSigns signs = null!;
    public Text mEatTipTxt = null!, mEatTxt = null!;

    /// <summary>Names and hints of the levels.</summary>
    public List<string> names = [], hints = [];

    private float lesson;

    public void InitUI(LevelStaticItem level)
    {
        lesson = LessonTime;
        var words = JellyArenaEnter.Instance;
        signs.Level = $"{words.promptStr2}{level.Id} · {names[level.Id - 1]}";
        signs.Hint = hints[level.Id - 1] is { Length: > 0 } hint ? hint : words.promptStr1;
        board.Begin(level.Time);
        UpdateEatTxt(0);
    }

    /// <summary>Over his head how much he has, and his face at the edge while he is out of the picture.</summary>
    public void RegisterPlayerInfoItem(int id, string playerName, Color color, bool isPlayer)
    {
        var tag = board.Add(id, playerName, color, "jelly head", isPlayer, isDyed: true);
        tag.IsNameVisible = !isPlayer;
        if (!isPlayer) return;
        // On its own tail it would not be seen.
        (tag.NumColor, tag.Size) = (Color.Lerp(color, Color.Black, 0.35f), 40);
    }

    public void RemovePlayerInfoItem(int id) => board.Remove(id);

    /// <param name="place">Of his head.</param>
    public void UpdatePlayerInfo(int id, Vector3 place, int num)
    {
        var match = WorldManager.Instance!;
        if (board.Update(id, place, num, match.Leader is { IsDestroyed: false } leader && leader.Object.Id == id) is not { } tag) return;
        if (!tag.IsPlayer && match.mPlayer is { IsDestroyed: false } player)
            (tag.Mark, tag.NumColor) = num <= player.TotalScore ? ("", Smaller) : ("!", Larger);
    }

    public void UpdateRankItem() => board.UpdateRankItem();

    /// <summary>Tells whom the player has swallowed, in his colour.</summary>
    public void PlayEatTip(string eatName, Color color)
    {
        mEatTipTxt.KillTweens();
        mEatTipTxt.Content = $"{JellyArenaEnter.Instance.promptStr4}<color=#{color.ToHtml()}>{eatName}</color>";
        mEatTipTxt.Opacity = 1;
        mEatTipTxt.Transform.LocalScale = new(1.5f);
        mEatTipTxt.Object.SetActive(true);
        mEatTipTxt.Transform.ScaleTo(1, 0.25f).Ease(Ease.BackOut);
        mEatTipTxt.OpacityTo(0, TipFade).Delay(TipTime).OnDone(HideEatTip);
    }

    /// <summary>The match is over: nobody is taught any more.</summary>
    public void StopAni()
    {
        GameSigns.HideHint(World, forGood: true);
        HideEatTip();
    }

    private void HideEatTip() => mEatTipTxt.Object.SetActive(false);

    public void UpdateEatTxt(int eatNum) => mEatTxt.Content = $"{JellyArenaEnter.Instance.promptStr3} {eatNum}";

    public void PlayVictoryEffect(Action done)
    {
        GameEntry.Of(World)?.IsWon = true;
        var place = WorldManager.Instance!.mPlayer!.Transform.Position;
        for (var i = -1; i <= 1; i++) World.Effects.Play("confetti", place + new Vector3(2 * i, 2.5f, 1));
        CallLater(done, WinTime);
    }

    protected override void OnUpdate()
    {
        var match = WorldManager.Instance!;
        if (match.CurGameState == EGameState.Ready && (lesson -= Clock.Delta) <= 0
            && (World.Input.IsHeld || JellyArenaEnter.Instance.levelId > LastPatient)) match.StartBattleMode();
        if (match.CurGameState == EGameState.Battle && board.Count(Clock.Delta)) match.OnTimeOut();
        if (match.mPlayer is { IsDestroyed: false } player) board.Middle = player.Transform;
    }
}
