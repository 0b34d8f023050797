namespace Quib;

/// <summary>What a colour does to the particles of an effect.</summary>
public enum ParticleSystemColorType
{
    StartColor,
    ColorWithOverTime,
}

/// <summary>Effects that stay, follow something or have the colour that is asked for. Those of a name stand together.</summary>
public sealed class VfxMgr : QuibVfxMgr
{
    /// <summary>When a colour that fades is gone, as a share of the time.</summary>
    private const float Gone = 0.5f;

    private readonly Dictionary<string, Transform> groups = [];

    /// <summary>It stays until it is given back to its pool.</summary>
    public SceneObject? CreateVfx(string vfxName, Transform? par, Vector3 pos, Quaternion qua) =>
        Spawn(vfxName, pos, qua, par == null ? GroupOf(vfxName) : par);

    /// <summary>For a while, beside the others of its name.</summary>
    public void PlayVfxForAWhile(string vfxName, float duration, Vector3 pos, Quaternion qua) =>
        PlayVfxForAWhile(vfxName, GroupOf(vfxName), duration, pos, qua);

    public void PlayVfxForAWhile(string vfxName, Transform parent, float duration, Vector3 pos, Quaternion qua)
    {
        if (Spawn(vfxName, pos, qua, parent) is { } shown) Root.Pools!.ReleaseLater(shown, duration);
    }

    /// <summary>The same, and it goes where something else goes.</summary>
    public SceneObject? PlayVfxWithFollow(string vfxName, Vector3 pos, Quaternion qua, Transform target, Vector3 offset)
    {
        if (CreateVfx(vfxName, null, pos, qua) is not { } shown) return null;
        var follower = shown.GetOrAdd<EffectFollow>();
        follower.target = target;
        follower.offset = offset;
        return shown;
    }

    /// <param name="fades">The colour goes, instead of staying as it is. It is full at first, whatever its opacity.</param>
    public void PlayVfxForAWhileWithColor(bool fades, ParticleSystemColorType colorType, string vfxName, float duration, Vector3 pos, Quaternion qua,
        Color color)
    {
        if (base.PlayVfxForAWhile(vfxName, duration, pos, qua) is { } emitter) Dye(emitter, fades, colorType, color.Fade(1));
    }

    /// <summary>The same for an effect of several parts: the first one below it takes the colour, and keeps it over its life.</summary>
    /// <inheritdoc cref="PlayVfxForAWhileWithColor"/>
    public void PlayVfxForAWhileWithColorToChildren(
        bool fades, ParticleSystemColorType colorType, string vfxName, Transform parent, float duration, Vector3 pos, Quaternion qua, Color color)
    {
        if (Spawn(vfxName, pos, qua, parent) is not { } shown) return;
        Root.Pools!.ReleaseLater(shown, duration);
        if (shown.Transform.ChildCount == 0 || shown.Transform[0].Get<Emitter>() is not { } emitter) return;
        if (colorType == ParticleSystemColorType.StartColor) Dye(emitter, fades, colorType, color.Fade(1));
        else Dye(emitter, false, colorType, color);
    }

    private static void Dye(Emitter emitter, bool fades, ParticleSystemColorType colorType, Color color)
    {
        var fading = new Gradient((0, color), (Gone, color.Fade(0)));
        if (colorType == ParticleSystemColorType.StartColor) emitter.Color = fades ? fading : color;
        else emitter.ColorOverLife = fades ? fading : new(color);
        emitter.Restart();
    }

    private Transform GroupOf(string name)
    {
        if (groups.TryGetValue(name, out var known)) return known;
        var group = World.Create(name).Transform;
        group.SetParent(Transform, false);
        return groups[name] = group;
    }
}

/// <summary>Goes where something else goes, as long as that is there.</summary>
public sealed class EffectFollow : Component
{
    public Transform? target;
    public Vector3 offset;

    public void SetTarget(Transform? target) => this.target = target;

    protected override void OnLateUpdate()
    {
        if (target != null) Transform.Position = target.Position + offset;
    }
}
