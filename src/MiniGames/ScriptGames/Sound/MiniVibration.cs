namespace Kesh.MiniGameBase;

/// <summary>Lets the device shake a little in the hand.</summary>
public static class MiniVibration
{
    private const float EmphasisTime = 0.04f;

    /// <summary>Strength and seconds of each preset, in the order of <see cref="PresetType"/>.</summary>
    private static readonly (float Strength, float Seconds)[] Presets =
        [(0.2f, 0.02f), (0.5f, 0.1f), (0.6f, 0.14f), (0.8f, 0.2f), (0.3f, 0.03f), (0.6f, 0.05f), (1, 0.08f), (0.9f, 0.03f), (0.35f, 0.07f)];

    public enum PresetType
    {
        None = -1,
        Selection,
        Success,
        Warning,
        Failure,
        LightImpact,
        MediumImpact,
        HeavyImpact,
        RigidImpact,
        SoftImpact,
    }

    public static void PlayPreset(PresetType presetType)
    {
        if ((uint)presetType >= Presets.Length) return;
        var (strength, seconds) = Presets[(int)presetType];
        World.Current.Device.Rumble(strength, seconds);
    }

    /// <param name="frequency">For devices that know more than one; the others go by the strength.</param>
    public static void PlayEmphasis(float amplitude, float frequency) => World.Current.Device.Rumble(amplitude, EmphasisTime);

    /// <inheritdoc cref="PlayEmphasis"/>
    public static void PlayConstant(float duration, float amplitude, float frequency) => World.Current.Device.Rumble(amplitude, duration);
}
