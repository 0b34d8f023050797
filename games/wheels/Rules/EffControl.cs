namespace ZozovevaReved;

/// <summary>Short effects where wheels meet the ground, each kind with those that wait to be used again.</summary>
public sealed class EffControl : RacePart
{
    public SceneObject iceeff = null!, magmaeff = null!, magmaeffbomb = null!, watereff = null!, gowatereff = null!, groundeff = null!,
        wall1eff = null!, wall2eff = null!, wall3eff = null!, flyeff = null!, rusheff = null!;

    private readonly Dictionary<SceneObject, List<SceneObject>> pools = [];

    public SceneObject GetIceEff() => Get(iceeff);

    public SceneObject GetMagmaEff() => Get(magmaeff);

    /// <summary>A wheel burns.</summary>
    public SceneObject GetMagmaEffBomb() => Get(magmaeffbomb);

    public SceneObject GetWaterEff() => Get(watereff);

    /// <summary>Somebody falls into the water.</summary>
    public SceneObject GetGoWaterEff() => Get(gowatereff);

    public SceneObject GetGroundEff() => Get(groundeff);

    public SceneObject GetWallEff(int num) => Get(num switch { 0 => wall1eff, 1 => wall2eff, _ => wall3eff });

    /// <summary>Stays until it is switched off.</summary>
    public SceneObject GetFlyEff() => Get(flyeff);

    /// <inheritdoc cref="GetFlyEff"/>
    public SceneObject GetSpeedUpEff() => Get(rusheff);

    protected override void OnCreate() => Race.effkongzhi = this;

    private SceneObject Get(SceneObject template)
    {
        if (!pools.TryGetValue(template, out var pool)) pools[template] = pool = [];
        var effect = pool.Find(static known => !known.IsSelfActive);
        if (effect == null) pool.Add(effect = World.Instantiate(template, Transform));
        effect.SetActive(true);
        if (effect.Get<HideEff>() is { } hides) hides.OnSet();
        return effect;
    }
}

/// <summary>On an effect that ends by itself.</summary>
public sealed class HideEff : Component
{
    private const float Seconds = 0.8f;

    public void OnSet() => CallLater(nameof(Onhide), Seconds);

    public void Onhide() => Object.SetActive(false);
}
