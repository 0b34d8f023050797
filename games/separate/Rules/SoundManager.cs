/*
 * Starts the game's music on creation and stops it on destruction, before the base class's own
 * part each time, and plays either outcome's sound.
 */
namespace RoruzizaDeduruz;

/// <summary>The sounds of the animal separating.</summary>
public sealed class SoundManager : MusicPlayer<SoundManager>
{
    public Sound? mLose;
    public Sound? mWin;

    public void PlayLose() => Play(mLose);
    public void PlayWin() => Play(mWin);

    protected override void OnCreate()
    {
        PlayGameMusic();
        base.OnCreate();
    }

    protected override void OnDestroy()
    {
        ExitStopBGM();
        base.OnDestroy();
    }
}
