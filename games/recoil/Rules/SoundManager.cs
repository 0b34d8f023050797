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
public sealed class SoundManager : ComponentSingleton<SoundManager>
{
    /// <summary>One for each <see cref="SoundType"/>.</summary>
    public List<Sound> clipCommonList = [];

    public SoundSource audioSource = null!;

    public static SoundManager Ins => Instance!;

    /// <param name="trans">Whose voice it is; the gun's own without one. Each has but one, and a new sound cuts off the last.</param>
    public void PlaySoundByType(SoundType type, bool loop = false, SceneObject? trans = null, float volume = 1)
    {
        var source = audioSource;
        if (trans != null && (source = trans.Get<SoundSource>()) == null) (source = trans.Add<SoundSource>()).PlaysWhenEnabled = false;
        (source.Sound, source.Volume, source.Loops) = (clipCommonList[(int)type], volume, loop);
        source.Play();
    }

    public void StopSound(SceneObject? trans = null)
    {
        if (trans == null) audioSource.Stop();
        else if (trans.Get<SoundSource>() is { } source) source.Stop();
        else Log.Info("没有指定的组件");
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        audioSource.Volume = BulletTimeEnter.bgmVolume;
    }
}
