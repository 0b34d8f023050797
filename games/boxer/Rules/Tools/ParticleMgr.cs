namespace RazoRadidEnter;

/// <summary>Each has the name of its template.</summary>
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

/// <summary>Plays effects that go back to the pool when they are over.</summary>
public sealed class ParticleMgr : Singleton<ParticleMgr>
{
    private const string Folder = "Particles";

    /// <summary>One of each waits, so that the first blow takes no longer than later ones.</summary>
    public void PreLoadPrefab()
    {
        foreach (var type in Enum.GetValues<ParticleType>())
            if (type != ParticleType.None && ObjectPool.Instance.Get(Folder, type) is { } made) ObjectPool.Instance.Recycle(made);
    }

    /// <summary>Somewhere in the arena.</summary>
    public SceneObject? CreateParticle(ParticleType type, Vector3 spawnPos, float size = 1) =>
        Create(type, null, size, place => place.Position = spawnPos);

    /// <summary>On something that it moves along with, seen from there.</summary>
    public SceneObject? CreateParticle(ParticleType type, Transform parent, Vector3 spawnPos, float size = 1) =>
        Create(type, parent, size, place => place.LocalPosition = spawnPos);

    /// <summary>On a canvas, where a size of 100 fits.</summary>
    public SceneObject? CreateParticle(ParticleType type, Vector2 spawnPos, Rectangle parent, float size = 100) =>
        Create(type, parent, size, place => place.LocalPosition = new(spawnPos, 0));

    private static SceneObject? Create(ParticleType type, Transform? parent, float size, Action<Transform> put)
    {
        if (type == ParticleType.None || ObjectPool.Instance.Get(Folder, type, parent) is not { } made) return null;
        made.Transform.LocalScale = new(size);
        put(made.Transform);
        Util.AddMissingComponent<RecycleParticle>(made).Play();
        return made;
    }
}

/// <summary>Brings an effect back to the pool when its last particle has gone.</summary>
public sealed class RecycleParticle : Component
{
    private Emitter[] ps = [];

    public void Play()
    {
        if (ps.Length == 0) return;
        ps[0].Restart();
        CoDelegator.Coroutine(CoRecycle(ps.Max(static part => part.Delay + part.Duration + part.Lifetime.To)));
    }

    public void Recycle() => ObjectPool.Instance.Recycle(Object);

    protected override void OnCreate() => ps = Object.GetAllBelow<Emitter>(true);

    private System.Collections.IEnumerator CoRecycle(float waitTime)
    {
        yield return Wait.Seconds(waitTime);
        // It may have gone with whatever it was on.
        if (!IsDestroyed) Recycle();
    }
}
