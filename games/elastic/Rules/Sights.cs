namespace VedivavAzo;

/// <summary>The sounds that tell how things go, by the names of those below it.</summary>
public sealed class AudioManager : ComponentSingleton<AudioManager>
{
    private readonly Dictionary<string, SoundSource> acDict = [];

    /// <param name="ifBreak">Begins anew even when it is still heard.</param>
    public void PlayEffectAC(string clip, bool ifBreak)
    {
        if (!GameManager.Instance!.gaming || !acDict.TryGetValue(clip, out var source) || (source.IsPlaying && !ifBreak)) return;
        source.Play();
    }

    public void StopEffectAC(string clip)
    {
        if (acDict.TryGetValue(clip, out var source)) source.Stop();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var source in Object.GetAllBelow<SoundSource>()) acDict[source.Object.Name] = source;
    }
}

/// <summary>The same for what one sees.</summary>
public sealed class FXManager : ComponentSingleton<FXManager>
{
    public void PlayFX(string name, Vector3 position, float destroyTime)
    {
        if (Transform.Find(name) is not { } sample) return;
        var effect = World.Instantiate(sample.Object, position, parent: Transform);
        effect.SetActive(true);
        effect.Destroy(destroyTime);
    }
}
