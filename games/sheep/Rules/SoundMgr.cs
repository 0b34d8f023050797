/*
 * Plays the sounds of the game and switches figures between standing and walking. For the end of a
 * level, GameMgr hands over a callback, and a routine calls it once the length of the sound has
 * passed. The figures begin idle; GameMgr sets them walking when a way is found, and idle again
 * when a sheep is caught.
 */
namespace DuvevorIzozozOV;

/// <summary>The four sounds of the game. What ends a level is told when its sound is over.</summary>
public sealed class SoundMgr : Component
{
    public SoundSource AudioSourceObj = null!;
    public Sound gameSuccess = null!;
    public Sound gameFail = null!;
    public Sound woodDown = null!;
    public Sound woodUp = null!;

    public static SoundMgr? Instance => Only<SoundMgr>.Instance;

    public void PlayWoodDown() => AudioSourceObj.PlayOnce(woodDown);

    public void PlayWoodUp() => AudioSourceObj.PlayOnce(woodUp);

    public void PlayGameSuccessEvent(Action? callback) => PlayEvent(gameSuccess, callback);

    public void PlayGameFailEvent(Action? callback) => PlayEvent(gameFail, callback);

    protected override void OnCreate()
    {
        // The first one created stays the shared instance; a later one does not replace it.
        if (Instance == null) Only<SoundMgr>.Instance = this;
    }

    private void PlayEvent(Sound sound, Action? callback)
    {
        AudioSourceObj.PlayOnce(sound);
        // Waits by the length of the sound, not by asking the source whether it still plays.
        StartRoutine(AudioPlayFinished(sound.Seconds, callback));
    }

    private static System.Collections.IEnumerator AudioPlayFinished(float time, Action? callback)
    {
        yield return Wait.Seconds(time);
        Log.Info("声音播放完毕，继续向下执行");
        callback?.Invoke();
    }
}

/// <summary>Moves a figure in a loop: "idle" or "walk".</summary>
public sealed class FigureAnimation : Component
{
    /// <summary>On the figure itself.</summary>
    public ClipPlayer mSkeleton = null!;

    public Clip Idle = null!;
    public Clip Walk = null!;

    public void PlayFigureAnimation(string name)
    {
        mSkeleton.Enabled = true;
        // Any name other than "walk" gives the idle clip, so a misspelt one raises no error here.
        mSkeleton.Continue(name == "walk" ? Walk : Idle, 0.2f);
    }

    protected override void OnStart() => PlayFigureAnimation("idle");
}
