/*
 * Shows the level's title and first-level lessons, plays the sounds, and names the pool for
 * effects. On level 1 StartBattle shows the first lesson; the moving ball hides it and starts a
 * wait, after which the second stays until a shot. A lesson's opacity doubles as the mark that it
 * is showing.
 */
namespace PitchDribble;

/// <summary>The number of the level, and the two lessons of the first one.</summary>
public sealed class InGameUI : Component
{
    private const float SecondLesson = 0.5f;

    public Text mLevelTxt = null!;
    public CanvasGroup mGuide1Group = null!, mGuide2Group = null!;
    public ClipPlayer mGuide1Ani = null!, mGuide2Ani = null!;

    private int mLevelId;

    public static InGameUI? Instance => Only<InGameUI>.Instance;

    public void InitUI(int levelId)
    {
        mLevelId = levelId;
        mLevelTxt.Content = GameSigns.TitleOf(World, levelId);
        ClearAllGuide();
    }

    public void ClearAllGuide()
    {
        // Must stop the wait too, or the second lesson would appear after the clearing.
        StopRoutines();
        mGuide1Group.Opacity = mGuide2Group.Opacity = 0;
    }

    public void StartBattle()
    {
        if (mLevelId == 1) Show(mGuide1Group, mGuide1Ani);
    }

    public void OnBallMoving()
    {
        GameSigns.HideHint(World);
        // Lets the wait start only once per showing, however often the ball reports that it moves;
        // elsewhere than level 1 the opacity stays 0.
        if (mGuide1Group.Opacity <= 0.5f) return;
        mGuide1Group.Opacity = 0;
        mGuide1Ani.Stop();
        StartRoutine(Wait2(), rests: false);
    }

    public void OnGuide2Start() => Show(mGuide2Group, mGuide2Ani);

    public void OnBallShoot()
    {
        if (mGuide2Group.Opacity <= 0.5f) return;
        mGuide2Group.Opacity = 0;
        mGuide2Ani.Stop();
    }

    public void OnFail() => ClearAllGuide();

    public void OnSuccess() => ClearAllGuide();

    protected override void OnCreate() => Only<InGameUI>.Instance = this;

    private static void Show(CanvasGroup group, ClipPlayer motion)
    {
        group.Opacity = 1;
        motion.Play();
    }

    private System.Collections.IEnumerator Wait2()
    {
        yield return Wait.RealSeconds(SecondLesson);
        OnGuide2Start();
    }
}

public sealed class SoundManager : MusicPlayer<SoundManager>
{
    private const float BouncePause = 0.1f;

    public Sound? mStart, mBounce, mTackle, mGoal, mVictory, mFail, mStep;

    private float mLastBounceTime;

    public void PlayStart() => Play(mStart);

    public void PlayBounce()
    {
        // A bounce 0.05 after the last sound is dropped and does not renew the pause, so steady
        // bouncing is still heard. Abs lets a clock that jumped back sound again.
        if (MathF.Abs(Clock.Time - mLastBounceTime) < BouncePause) return;
        mLastBounceTime = Clock.Time;
        Play(mBounce);
    }

    public void PlayTackle() => Play(mTackle);

    public void PlayGoal() => Play(mGoal);

    public void PlayVictory() => Play(mVictory);

    public void PlayFail() => Play(mFail);

    public void PlayDownStep() => Play(mStep);

    public void ResetSound() => mOneShotSource.Stop();
}

public sealed class PrefabPoolManager : PrefabPool<PrefabPoolManager>;
