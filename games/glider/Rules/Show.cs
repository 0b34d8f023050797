/*
 * Shows and sounds what a round brings about: WorldManager has InitUI set the title and hide the
 * victory effect, and on the final landing calls PlayVictoryEffect and PlayVictory.
 */
namespace PathGlider;

/// <summary>The number of the level, and what is seen after a good landing.</summary>
public sealed class InGameUI : Component
{
    public Text mLevelTxt = null!;
    public SceneObject mVictoryFx = null!;

    public static InGameUI? Instance => Only<InGameUI>.Instance;

    public void InitUI(int levelId)
    {
        mLevelTxt.Content = GameSigns.TitleOf(World, levelId);
        mVictoryFx.SetActive(false);
    }

    public void StartBattle() { }

    public void PlayVictoryEffect()
    {
        mVictoryFx.SetActive(true);
        foreach (var emitter in mVictoryFx.GetAllBelow<Emitter>(true)) emitter.Play();
    }

    protected override void OnCreate() => Only<InGameUI>.Instance = this;
}

public sealed class SoundManager : MusicPlayer<SoundManager>
{
    private const double Pause = 3;

    public Sound? mVictory, mDamage, mDead;

    /// <summary>
    /// Lies infinitely far back, so the first hit sounds however early it comes.
    /// </summary>
    private double mLastDamageTime = double.NegativeInfinity;

    public void PlayVictory() => Play(mVictory);

    public void PlayDead() => Play(mDead);

    /// <summary>
    /// The pause counts from the last hit that sounded: after one at 10 s, a hit at 12 is silent
    /// and leaves the time alone, so one at 13.5 sounds.
    /// </summary>
    public void PlayDamage()
    {
        if (Clock.UnscaledTime - mLastDamageTime <= Pause) return;
        mLastDamageTime = Clock.UnscaledTime;
        Play(mDamage);
    }
}

public sealed class PrefabPoolManager : PrefabPool<PrefabPoolManager>;

/// <inheritdoc/>
public sealed class CameraAdapter : JumpCameraAdapter
{
    public Camera mMainCamera = null!;

    protected override Camera Eye => mMainCamera;
}
