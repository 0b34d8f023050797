/*
 * Shows the level's texts and the progress bar, and plays the sounds of a run. LevelEnter calls
 * InitUI once the level is known, which stores the distance that the bar and its marks are
 * measured by. Ready and StartBattle then swap the groups before and during a run, and the ball
 * reports its X through UpdateDistance each frame. SoundManager keeps the music going between its
 * creation and its end, and plays the clips for death, win and loss on demand.
 */
namespace PenguinTrail;

/// <summary>How far he has come, and before that what to do.</summary>
public sealed class InGameUI : Component
{
    private const float Mark = 100;
    private const int Lessons = 8;
    private const float FlagLeft = 7, FlagRight = 628;

    public DrawingFrame Drawing = null!;
    public CanvasGroup mTipsGroup = null!, mTutorialGroup = null!, mLevelGroup = null!, mDistanceGroup = null!;
    public Text mLevelTxt = null!, mStartTxt = null!, mEndTxt = null!;
    public Rectangle mFlagTrans = null!, mDistanceImgTrans = null!, mDistanceImgMask = null!;

    /// <summary>What is new in each level is said by its sign.</summary>
    public GameSigns signs = null!;

    /// <summary>
    /// Both are read with the same row, which is taken from the count of names. So names must not
    /// be empty, and hints needs at least as many entries.
    /// </summary>
    public List<string> names = [], hints = [];

    /// <summary>At each hundred metres.</summary>
    public Rectangle mSepLine = null!;

    /// <summary>Where the surface of the water lies.</summary>
    public Rectangle mZeroPointTrans = null!;

    private readonly List<Rectangle> mSepList = [];
    private float mTotalDistance;
    private int levelID;

    public static InGameUI? Instance => Only<InGameUI>.Instance;

    public void InitUI(int levelId)
    {
        levelID = levelId;
        // Set before PlaceMarks and UpdateDistance, which both divide by it, so a level's distance
        // must be above 0.
        mTotalDistance = LevelEnter.GetLevelSI(levelId).Distance;
        mLevelTxt.Content = $"LEVEL{levelId}";
        mStartTxt.Content = "0m";
        mEndTxt.Content = $"{mTotalDistance}m";
        // Begins again after the last name: with 20 names, level 21 takes row 0.
        var row = (levelId - 1) % names.Count;
        signs.Level = $"{levelId} · {names[row]}";
        signs.Hint = hints[row];
        PlaceMarks();
        UpdateDistance(0);
    }

    public void Ready()
    {
        mDistanceGroup.SetGroupVisible(false);
        mTipsGroup.SetGroupVisible(true);
        mLevelGroup.SetGroupVisible(true);
        // Relies on the levelID from InitUI, so that must have run before.
        mTutorialGroup.SetGroupVisible(levelID <= Lessons);
    }

    public void StartBattle()
    {
        foreach (var group in new[] { mTipsGroup, mTutorialGroup, mLevelGroup }) group.SetGroupVisible(false);
        mDistanceGroup.SetGroupVisible(true);
        UpdateDistance(0);
    }

    public void UpdateDistance(float val)
    {
        // At 100 of 400 metres a quarter of the bar is uncovered. Values below 0 or beyond the
        // finish are held at its ends.
        var width = Math.Clamp(val, 0, mTotalDistance) / mTotalDistance * mDistanceImgTrans.Area.Width;
        mDistanceImgMask.Size = mDistanceImgMask.Size with { X = width };
        // The flag has narrower limits than the bar, so at 0 metres it stands at 7 while the width
        // is 0.
        mFlagTrans.AnchoredPosition = mFlagTrans.AnchoredPosition with { X = Math.Clamp(width, FlagLeft, FlagRight) };
    }

    public Vector3 GetZeroPointWorldPos(Camera camera) => camera.ScreenToWorld(new(mZeroPointTrans.WorldToScreen(mZeroPointTrans.Position), 0));

    protected override void OnCreate()
    {
        Only<InGameUI>.Instance = this;
        // The given line is itself the first mark; PlaceMarks copies it only for the others.
        mSepList.Add(mSepLine);
    }

    private void PlaceMarks()
    {
        // No mark comes closer than 100 metres to the end: 450 metres give marks at 100, 200 and
        // 300, and 100 metres give none.
        var count = Enumerable.Range(1, 99).Count(i => i * Mark <= mTotalDistance - Mark);
        while (mSepList.Count < count) mSepList.Add((Rectangle)World.Instantiate(mSepLine.Object, mSepLine.Parent).Transform);
        // Goes over the whole list, not just the count, so that marks left over from a longer
        // distance are hidden.
        for (var i = 0; i < mSepList.Count; i++)
        {
            mSepList[i].Object.SetActive(i < count);
            mSepList[i].AnchoredPosition = mSepLine.AnchoredPosition with { X = (i + 1) * Mark / mTotalDistance * mDistanceImgTrans.Area.Width };
        }
    }
}

public static class UiExtension
{
    /// <summary>
    /// Names the engine's class outright, so that the call cannot resolve to this method again.
    /// </summary>
    public static void SetGroupVisible(this CanvasGroup group, bool show) => EngineExtension.SetGroupVisible(group, show);
}

public sealed class SoundManager : MusicPlayer<SoundManager>
{
    public Sound? mDeathClip, mBattleWinClip, mBattleOverClip;

    /// <summary>
    /// On a loss the ball calls this first, and PlayOver follows from LoseGame in the same chain of
    /// calls.
    /// </summary>
    public void PlayDeath() => Play(mDeathClip);

    public void PlayWin() => Play(mBattleWinClip);

    public void PlayOver() => Play(mBattleOverClip);

    protected override void OnCreate()
    {
        PlayGameMusic();
        base.OnCreate();
    }

    protected override void OnDestroy() => ExitStopBGM();
}
