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
public sealed class SoundManager : NumberedSounds<SoundManager>
{
    public void PlaySoundByType(SoundType type, bool loop = false, SceneObject? trans = null, float volume = 1) => Play((int)type, loop, trans, volume);

    public void StopSound(SceneObject? trans = null) => Stop(trans);

    protected override void OnCreate()
    {
        base.OnCreate();
        audioSource.Volume = BulletTimeEnter.bgmVolume;
    }
}
