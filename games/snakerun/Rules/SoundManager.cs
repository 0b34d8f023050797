/*
 * Gives each game event its own sound slot and a method that hands that slot to the inherited
 * Play; the world manager reaches it through Instance and calls PlayWin or PlayFail when a round
 * has ended.
 */
namespace SnakeRunner;

/// <summary>The sounds of the snake runner.</summary>
public sealed class SoundManager : MusicPlayer<SoundManager>
{
    public Sound? mWin;
    public Sound? mFail;
    public Sound? mEatBall;
    public Sound? mHit;
    public Sound? mEatSnake;
    public Sound? mPositiveDoor;
    public Sound? mNegativeDoor;
    public Sound? mFire;
    public Sound? mStar;

    public void PlayWin() => Play(mWin);
    public void PlayFail() => Play(mFail);
    public void PlayEatBall() => Play(mEatBall);
    public void PlayHit() => Play(mHit);
    public void PlayEatSnake() => Play(mEatSnake);
    public void PlayPositiveDoor() => Play(mPositiveDoor);
    public void PlayNegativeDoor() => Play(mNegativeDoor);
    public void PlayFire() => Play(mFire);
    public void PlayStar() => Play(mStar);
}
