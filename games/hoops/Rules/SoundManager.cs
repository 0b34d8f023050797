/*
 * Gives each event of the race a method that hands its sound to the inherited Play, so callers
 * name the event and not the sound. The fields start out null and are filled from outside.
 */
namespace DaroVova;

/// <summary>The sounds of the hoop race.</summary>
public sealed class SoundManager : EffectPlayer<SoundManager>
{
    public Sound? mBall_rim;
    public Sound? mBall_post;
    public Sound? mFail;
    public Sound? mWin;
    public Sound? mBall_bouncing;
    public Sound? mBall_goal;
    public Sound? mTrampoline;
    public Sound? mBox_hit;
    public Sound? mTNT_explode;
    public Sound? mGlass_crack;
    public Sound? mGlass_break;

    public void PlayBall_Rim() => Play(mBall_rim);
    public void PlayBall_Post() => Play(mBall_post);
    /// <summary>
    /// Here the names differ: losing plays mFail.
    /// </summary>
    public void PlayLose() => Play(mFail);
    public void PlayWin() => Play(mWin);
    public void PlayBall_bouncing() => Play(mBall_bouncing);
    public void PlayBall_goal() => Play(mBall_goal);
    public void PlayTrampoline() => Play(mTrampoline);
    public void PlayBox_hit() => Play(mBox_hit);
    public void PlayTNT_explode() => Play(mTNT_explode);
    public void PlayGlass_crack() => Play(mGlass_crack);
    public void PlayGlass_break() => Play(mGlass_break);
}
