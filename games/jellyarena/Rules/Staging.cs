namespace JellyArena;

/// <summary>Begins close to the player's face, swings up until one sees the table round him, and then stays that far away however he grows.</summary>
public sealed class CameraFollow : TrailingCamera
{
    private const float SwingTime = 1.2f, RestTime = 1.8f, FirstShare = 0.8f, LeanShare = 0.08f, LeanTime = 0.7f, Tall = 1280f / 720;

    /// <summary>Degrees down, and how far away, before and in a match.</summary>
    public float mInitFollowAngle = 35, mInitFollowDistance = 9, mBattleFollowAngle = 58, mBattleFollowDistance = 20.4f;

    private float time, leaning;
    private Vector3 at;
    private Transform? mFollowTrans;

    /// <summary>Null to stay where it is.</summary>
    public void SetFollowTrans(Transform? trans) => mFollowTrans = trans;

    /// <summary>Swings from the face up to the view of a match.</summary>
    public void TweenBattle()
    {
        time = 0;
        var screen = World.Device.ScreenSize;
        // Taller screens show more below and above, not less at the sides.
        if (screen.Y / screen.X > Tall) Get<Camera>()!.FieldOfView *= screen.Y / screen.X / Tall;
        Settle();
    }

    /// <summary>To see somebody being swallowed.</summary>
    public void LeanIn() => leaning = LeanTime;

    protected override Vector3 Goal()
    {
        time += Clock.Delta;
        leaning = Math.Max(0, leaning - Clock.UnscaledDelta);
        if (mFollowTrans != null) at = mFollowTrans.Position with { Y = 0 };
        var swing = Ease.SineInOut.At(Math.Min(1, time / SwingTime));
        var rest = Ease.SineInOut.At(Math.Clamp((time - SwingTime) / RestTime, 0, 1));
        var distance = Maths.Blend(mInitFollowDistance, mBattleFollowDistance * FirstShare, swing) + mBattleFollowDistance * (1 - FirstShare) * rest;
        distance *= 1 - LeanShare * MathF.Sin(leaning / LeanTime * MathF.PI);
        var (sin, cos) = MathF.SinCos(Angle * MathF.PI / 180);
        return at + new Vector3(0, sin, -cos) * distance;
    }

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        Transform.Rotation = Rotation.FromEuler(Angle, 0, 0);
    }

    private float Angle => Maths.Blend(mInitFollowAngle, mBattleFollowAngle, Ease.SineInOut.At(Math.Min(1, time / SwingTime)));
}

public sealed class SoundManager : MusicPlayer<SoundManager>
{
    private const float AttractGap = 0.15f, Row = 0.9f, Higher = 0.06f;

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
        Play(mAttract);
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

/// <summary>Tags, ranking, clock, and how many were eaten. It begins the match when the hand has shown how, and ends it when the time is over.</summary>
[Order(-50)]
public sealed class InGameUI : ComponentSingleton<InGameUI>
{
    private const float LessonTime = 1.9f, TipTime = 1.2f, AboveHead = 1.5f, WinTime = 1.5f;

    private static readonly Color Smaller = Color.Rgb(0x2CA56F), Larger = Color.Rgb(0xD93A2E);

    public ArenaBoard board = null!;
    public GameSigns signs = null!;
    public Text mEatTipTxt = null!, mEatTxt = null!;

    /// <summary>Names and hints of the levels.</summary>
    public List<string> names = [], hints = [];

    private float lesson, tip;

    public void InitUI(LevelStaticItem level)
    {
        lesson = LessonTime;
        var words = JellyArenaEnter.Instance;
        (signs.Level, signs.Hint) =
            ($"{words.promptStr2}{level.Id} · {names[level.Id - 1]}", hints[level.Id - 1] is { Length: > 0 } hint ? hint : words.promptStr1);
        board.Begin(level.Time);
        UpdateEatTxt(0);
    }

    public void PlayEatTip(string name, int score, int eaten)
    {
        (tip, mEatTipTxt.Content) = (TipTime, $"{JellyArenaEnter.Instance.promptStr4} {name} +{score}");
        UpdateEatTxt(eaten);
        mEatTipTxt.Object.SetActive(true);
        mEatTipTxt.Transform.LocalScale = new(1.5f);
        mEatTipTxt.Transform.ScaleTo(1, 0.25f).Ease(Ease.BackOut);
    }

    public void UpdateEatTxt(int eatNum) => mEatTxt.Content = $"{JellyArenaEnter.Instance.promptStr3} {eatNum}";

    public void PlayVictoryEffect(Action done)
    {
        var place = WorldManager.Instance!.mPlayer!.Transform.Position;
        for (var i = -1; i <= 1; i++) World.Effects.Play("confetti", place + new Vector3(2 * i, 2.5f, 1));
        CallLater(done, WinTime);
    }

    protected override void OnUpdate()
    {
        var match = WorldManager.Instance!;
        if (tip > 0 && (tip -= Clock.UnscaledDelta) <= 0) mEatTipTxt.Object.SetActive(false);
        if (match.CurGameState == EGameState.Ready && (lesson -= Clock.Delta) <= 0) match.StartBattleMode();
        if (match.CurGameState == EGameState.Battle && board.Count(Clock.Delta)) match.OnTimeOut();
        var (player, first) = (match.mPlayer, 0);
        foreach (var role in match.Roles) first = Math.Max(first, role.TotalScore);
        if (player != null && board.Middle == null) board.Middle = player.Transform;
        var hasCrown = false;
        foreach (var role in match.Roles)
        {
            var tag = role.Tag;
            tag.Count = role.TotalScore;
            tag.HasCrown = !hasCrown && role.TotalScore == first;
            hasCrown |= tag.HasCrown;
            // On the far side of where it goes, so that it lies on nobody's tail.
            tag.Place = new(role.Place.X, AboveHead * role.Size, role.Place.Y + 0.5f * role.Size);
            if (role.IsPlayer) tag.Size = 40;
            else if (player != null) (tag.Mark, tag.Warning) = player.Beats(role) ? ("", Smaller) : ("!", Larger);
        }
    }
}
