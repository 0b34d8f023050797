/*
 * Lists the sounds the gun game can ask for by value, and gives the audio source the volume
 * BulletTimeEnter.bgmVolume once the base has been set up.
 */
namespace BulletTime;

public enum SoundType
{
    Btn,
    CutRope,
    EnemyDieHit,
    Explosion,
    Fail,
    Heal,
    Rebound,
    Reload,
    Shot,
    Success,
    Warning,
    EnemyAttack,
    EnemyBodyHit,
    GunHurt,
    GunSplit,
    ManDie,
    WomenDie,
    BossDie,
}

/// <summary>The voice of the gun, and those of others.</summary>
public sealed class SoundManager : NumberedSounds<SoundManager, SoundType>
{
    protected override void OnCreate()
    {
        base.OnCreate();
        audioSource.Volume = BulletTimeEnter.bgmVolume;
    }
}
