namespace Engine;

/// <summary>
/// Groups of sounds whose loudness is set together. A group lies in another one: "Master/SFX/CV". Loudness is in decibels:
/// 0 leaves a sound as it is, -80 is silence.
/// </summary>
public sealed class Mixer : Asset
{
    [Stored] private List<MixerGroup> groups = [];

    public IReadOnlyList<MixerGroup> Groups => groups;

    /// <summary>The groups that content asks for by name.</summary>
    public static Mixer CreateStandard()
    {
        var mixer = new Mixer { Name = "Mixer" };
        mixer.Add("Master", "VolumeMaster");
        mixer.Add("Master/UI", "VolumeUI");
        mixer.Add("Master/BGM", "VolumeBGM");
        mixer.Add("Master/SFX", "VolumeSFX");
        mixer.Add("Master/SFX/CV");
        mixer.Add("Master/SFX/BGS");
        mixer.Add("Master/SFX/Battle");
        return mixer;
    }

    /// <param name="parameter">The name under which <see cref="Set"/> reaches its loudness.</param>
    public MixerGroup Add(string path, string parameter = "")
    {
        var end = path.LastIndexOf('/');
        var group = new MixerGroup(this, path, parameter, end < 0 ? null : groups.Find(other => other.Path == path[..end]));
        groups.Add(group);
        return group;
    }

    /// <summary>The groups with such a path, or whose path ends or goes on like that, best match first.</summary>
    public IReadOnlyList<MixerGroup> Find(string path) =>
    [
        .. groups.Where(group => $"/{group.Path}/".Contains($"/{path}/", StringComparison.Ordinal))
            .OrderBy(group => group.Path.Length),
    ];

    /// <summary>Sets a named loudness; false when there is none of that name.</summary>
    public bool Set(string parameter, float decibels)
    {
        var group = Named(parameter);
        if (group is null) return false;
        group.Volume = decibels;
        return true;
    }

    public float? Get(string parameter) => Named(parameter)?.Volume;

    private MixerGroup? Named(string parameter) =>
        groups.Find(group => group.Parameter.Length > 0 && group.Parameter == parameter);
}

public sealed class MixerGroup : Asset
{
    private const float Silence = -80;
    private const float Loudest = 20;

    [Stored] private Mixer mixer = null!;
    [Stored] private string path = "";
    [Stored] private string parameter = "";
    [Stored] private MixerGroup? parent;

    /// <summary>Decibels.</summary>
    public float Volume;

    /// <summary>For the loader.</summary>
    public MixerGroup() { }

    internal MixerGroup(Mixer mixer, string path, string parameter, MixerGroup? parent)
    {
        this.mixer = mixer;
        this.path = path;
        this.parameter = parameter;
        this.parent = parent;
        Name = path[(path.LastIndexOf('/') + 1)..];
    }

    public Mixer Mixer => mixer;
    public string Path => path;
    public string Parameter => parameter;

    /// <summary>What samples are multiplied with, the groups above included.</summary>
    public float Gain => Volume <= Silence ? 0 : MathF.Pow(10, MathF.Min(Volume, Loudest) / 20) * (parent is null ? 1 : parent.Gain);
}

public sealed partial class Device
{
    /// <summary>The loudness of all sounds of the program, by groups.</summary>
    public Mixer Mixer { get => field ??= Mixer.CreateStandard(); set; }

    /// <summary>Makes sounds audible; without one they only take their time.</summary>
    public ISpeaker? Speaker { get; set; }
}
