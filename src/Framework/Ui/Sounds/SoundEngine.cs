/*
 * Keeps a volume and a mute flag for each channel group in static arrays and passes them to the
 * mixer of the current instance. SetVolume and SetMute work without an instance too: they only
 * store then, and OnStart sends all that is stored. Muting sends silence but leaves the stored
 * volume alone, so unmuting brings it back.
 */
using Zuz.Battle;

namespace Zuz.Script;

/// <summary>
/// The numbers index volumeProperty, volumes and muted, and IsKnown relies on the first and last.
/// </summary>
public enum ChannelGroup
{
    Master,
    UI,
    SFX,
    BGM,
}

/// <summary>How loud the kinds of sounds are. What is set before it lives counts from its start on.</summary>
public class SoundEngine : Component
{
    private const float Silence = -80, Loudest = 20;

    public static SoundEngine? Instance;

    // In the order of the groups.
    public static readonly string[] volumeProperty = ["VolumeMaster", "VolumeUI", "VolumeSFX", "VolumeBGM"];
    public static readonly float[] volumes = new float[4];
    public static readonly bool[] muted = new bool[4];

    /// <summary>By default that of the program.</summary>
    public Mixer? mixer;

    /// <param name="volume">Decibels.</param>
    public static void SetVolume(ChannelGroup group, float volume)
    {
        if (!IsKnown(group)) return;
        // Kept as given, while the mixer gets it clamped: 30 is stored, 20 is sent.
        volumes[(int)group] = volume;
        Apply(group, Math.Clamp(volume, Silence, Loudest));
    }

    public static float GetVolume(ChannelGroup group) => IsKnown(group) ? volumes[(int)group] : 1;

    public static void SetMute(ChannelGroup group, bool mute)
    {
        if (!IsKnown(group)) return;
        muted[(int)group] = mute;
        if (Instance == null) return;
        Apply(group, volumes[(int)group]);
        Log.Info($"Set {volumeProperty[(int)group]} to {(mute ? Silence : volumes[(int)group])}dB");
    }

    public static bool GetMute(ChannelGroup group) => IsKnown(group) && muted[(int)group];

    /// <summary>Sets any named loudness of the mixer that has a group.</summary>
    public static void SetFloat(string group, string name, float value)
    {
        if (Instance != null && Instance.mixer!.Find(group) is [var first, ..]) first.Mixer.Set(name, value);
    }

    public void SyncProperty()
    {
        foreach (var group in Enum.GetValues<ChannelGroup>()) Apply(group, volumes[(int)group]);
    }

    protected override void OnCreate()
    {
        // Comes before Instance is set, since Apply uses the instance's mixer without a null
        // check.
        if (mixer == null) mixer = World.Device.Mixer;
        Instance = this;
        BattleAudio.Initialize(mixer);
    }

    protected override void OnStart() => SyncProperty();

    protected override void OnDestroy()
    {
        // A newer engine may have taken over already, and must stay.
        if (Instance == this) Instance = null;
    }

    /// <summary>
    /// Guards the arrays against numbers cast from outside the enum.
    /// </summary>
    private static bool IsKnown(ChannelGroup group) => group is >= ChannelGroup.Master and <= ChannelGroup.BGM;

    private static void Apply(ChannelGroup group, float volume)
    {
        if (Instance != null) Instance.mixer!.Set(volumeProperty[(int)group], muted[(int)group] ? Silence : volume);
    }
}
