/*
 * Shows how a round stands and also keeps its time. WorldManager sets up and resets the signs, and
 * a finished line starts the countdown. OnUpdate takes off the seconds and Show presents each; at
 * zero Show asks the level to judge, and the verdict comes back through WorldManager as the win or
 * the fail picture. The small classes at the end tie shared bases for sound, pool and camera to
 * this game.
 */
namespace RescueLine;

/// <summary>The number and the task of the level, the countdown, and what is seen in the end.</summary>
public sealed class InGameUI : Component
{
    private const float Tilt = 10, Swing = 0.5f, Small = 0.8f;

    public Text mLevelTxt = null!, mTimeTxt = null!, mDesTxt = null!;
    public CanvasGroup mTimeGroup = null!, mWinGroup = null!, mFailGroup = null!, mGuideGroup = null!;
    public ClipPlayer mOverAni = null!, mGuideAni = null!;

    /// <summary>The tasks in the language of the player; those that are missing are told as the game knows them.</summary>
    public List<string> tips = [];

    /// <summary>Show in the end what she has photographed.</summary>
    public List<Image> photos = [];

    /// <summary>
    /// Whole seconds that are left. Below 1 no countdown runs: -1 after a stop, 0 once it has run
    /// out.
    /// </summary>
    private int mTimeVal = -1;
    private float mElpase;
    private int mLevelId;

    public static InGameUI? Instance => Only<InGameUI>.Instance;

    public void InitUI(int levelId)
    {
        mLevelId = levelId;
        mLevelTxt.Content = $"Level {levelId}";
        // Levels count from 1 and the list from 0, so level 3 reads tips[2]. Past its end the
        // built-in text is used, and an empty one if there is none.
        mDesTxt.Content = levelId <= tips.Count ? tips[levelId - 1] : GameDefine.LEVEL_TIP_DICT.GetValueOrDefault(levelId, "");
        ResetUI();
    }

    public void ResetUI()
    {
        StopTimer();
        mWinGroup.SetGroupVisible(false);
        mFailGroup.SetGroupVisible(false);
        mOverAni.Stop();
        mGuideGroup.SetGroupVisible(mLevelId == 1);
        if (mLevelId == 1) mGuideAni.Play();
    }

    public void StartBattle() { }

    public void StopGuide()
    {
        if (mGuideGroup.Opacity <= 0.5f) return;
        mGuideGroup.SetGroupVisible(false);
        mGuideAni.Stop();
    }

    public void StartTimer()
    {
        mTimeVal = StaticPool.Get<LevelStatic<LevelStaticItem>>().GetByKey(mLevelId)!.Time;
        mElpase = 0;
        Show();
    }

    public void StopTimer() => (mTimeVal, mTimeGroup.Opacity) = (-1, 0);

    public void PlayWinEffect() => ShowEnd(mWinGroup);

    public void PlayFailEffect() => ShowEnd(mFailGroup);

    protected override void OnCreate() => Only<InGameUI>.Instance = this;

    protected override void OnUpdate()
    {
        if (mTimeVal < 1) return;
        mElpase += Clock.Delta;
        if (mElpase <= 1) return;
        // Only the full second is taken off, so 1.02 leaves 0.02 for the next one and the
        // countdown does not drift.
        mElpase -= 1;
        mTimeVal--;
        Show();
    }

    /// <summary>
    /// The level must already know its culprit, which OnTriggerFail stores before it ends the
    /// round. Each photo needs a parent with an Image, which gets the colour of the air.
    /// </summary>
    private void ShowEnd(CanvasGroup group)
    {
        var level = WorldManager.Instance!.Level!;
        foreach (var photo in photos)
        {
            photo.Sprite = level.Picture;
            photo.Transform.Parent!.Object.Get<Image>()!.Color = level.air;
        }

        group.SetGroupVisible(true);
        mOverAni.Play();
    }

    private void Show()
    {
        if (mTimeVal < 1)
        {
            mTimeGroup.Opacity = 0;
            WorldManager.Instance!.Level!.OnTimeOut();
            return;
        }

        mTimeGroup.Opacity = 1;
        mTimeTxt.Content = $"{mTimeVal}";
        World.Sounds.Play("count tick");
        if (mTimeVal == 1) WorldManager.Instance!.ComeCloser();
        var number = mTimeTxt.Transform;
        // The swing of the number before may still run. It is ended and the pose set anew, or both
        // would move the same text.
        number.KillTweens();
        number.LocalEuler = new(0, 0, -Tilt);
        number.LocalScale = new(Small);
        number.TurnTo(new Vector3(0, 0, Tilt), Swing).Ease(Ease.SineInOut).PingPong(2);
        number.ScaleTo(1, Swing).Ease(Ease.SineInOut).PingPong(2);
    }
}

public sealed class SoundManager : MusicPlayer<SoundManager>
{
    public Sound? mWin, mFail;
    public SoundSource mDrawingSource = null!;

    public void PlayWin() => Play(mWin);

    public void PlayFail() => Play(mFail);

    public void PlayDrawing()
    {
        if (!mDrawingSource.IsPlaying) mDrawingSource.Play();
    }

    public void StopDrawing() => mDrawingSource.Stop();

    public void ResetSound()
    {
        mDrawingSource.Stop();
        mOneShotSource.Stop();
    }
}

public sealed class PrefabPoolManager : PrefabPool<PrefabPoolManager>;

/// <inheritdoc/>
public sealed class CameraAdapter : JumpCameraAdapter
{
    public Camera mMainCamera = null!;

    protected override Camera Eye => mMainCamera;
}
