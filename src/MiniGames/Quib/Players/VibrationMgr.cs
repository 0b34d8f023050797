using Kesh.MiniGameBase;

namespace Quib;

public enum HapticType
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

/// <summary>Shakes the device, unless the game runs slowly: it would only get slower.</summary>
public sealed class VibrationMgr : QuibMonoSingleton<VibrationMgr>
{
    public float minFps = 35;
    public bool isOn = true;

    /// <summary>Seconds between two presets; those that come sooner are left out. Without one the game's own gap counts.</summary>
    public float minInterval;

    private double last = double.NegativeInfinity;

    private bool CanPlay => isOn && !(FindRoot() is { } game && game.Any<FpsMgr>() is { } meter && meter.fps < minFps);

    public void PlayPreset(HapticType presetType)
    {
        if (!CanPlay || World.Clock.Time - last < minInterval) return;
        last = World.Clock.Time;
        MiniVibration.PlayPreset((MiniVibration.PresetType)presetType);
    }

    public void PlayEmphasis(float strengh, float frequency)
    {
        if (CanPlay) MiniVibration.PlayEmphasis(strengh, frequency);
    }

    public void PlayConstant(float strengh, float frequency, float duration)
    {
        if (CanPlay) MiniVibration.PlayConstant(duration, strengh, frequency);
    }

    protected override void OnCreate()
    {
        if (minInterval == 0 && FindRoot() is { } game) minInterval = game.Copy.HapticGap;
    }
}
