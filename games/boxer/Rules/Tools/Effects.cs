/*
 * Starts particles and sounds through World by name, where ParticleMgr looks the name up by the
 * number of its ParticleType and SoundMgr drops repeats that come too soon.
 */
namespace RazoRadidEnter;

public enum ParticleType
{
    None,
    Fx_hit,
    Fx_skill_1,
    Fx_skill_2,
    Fx_skill_3,
    Effect_Win,
    Smoke,
    Fx_cannon,
}

public sealed class ParticleMgr : Singleton<ParticleMgr>
{
    /// <summary>
    /// Indexed by the value of ParticleType, so both must keep the same order and length: Smoke is
    /// 6 and finds "dust".
    /// </summary>
    private static readonly string[] Names = ["", "hit", "shock", "burst", "wave", "confetti", "dust", "explosion"];

    /// <summary>It ends by itself.</summary>
    public Emitter? CreateParticle(ParticleType type, Vector3 spawnPos, float size = 1) =>
        type == ParticleType.None ? null : World.Effects.Play(Names[(int)type], spawnPos, size);
}

/// <summary>Plays sounds by their names, each at most ten times a second.</summary>
public sealed class SoundMgr : SingletonComponent<SoundMgr>
{
    private const float playCD = 0.1f;

    private readonly Dictionary<string, float> playRecord = [];

    public void PlaySound(string _name, float volume = 1)
    {
        // A dropped call is not recorded, so the 0.1 seconds count from the last time the sound
        // was really played, and steady requests cannot silence it.
        if (playRecord.TryGetValue(_name, out var last) && Clock.Time - last < playCD) return;
        playRecord[_name] = Clock.Time;
        World.Sounds.Play(_name, volume);
    }
}
