namespace Kit;

/// <summary>What rolls or drives along is heard: the faster, the louder and higher. Where it stands it is silent.</summary>
[Requires(typeof(SoundSource))]
public sealed class Hum : Component
{
    /// <summary>Shares of the way to its loudness in a second.</summary>
    private const float Haste = 6;

    private const float Silence = 0.02f, LowestPitch = 0.8f, PitchGain = 0.4f;

    /// <summary>In units a second: with that it is at its loudest. Whoever is much faster was only put elsewhere.</summary>
    public float FullSpeed = 5;

    public float Loudest = 1;

    private SoundSource source = null!;
    private Vector3 last;
    private float strength;

    protected override void OnEnable() => (last, strength) = (Transform.Position, 0);

    protected override void OnStart()
    {
        source = Get<SoundSource>()!;
        source.Loops = true;
    }

    protected override void OnUpdate()
    {
        var place = Transform.Position;
        var step = Clock.Delta;
        var speed = step > 0 ? Vector3.Distance(place, last) / step : 0;
        last = place;
        if (speed > 10 * FullSpeed) return;
        strength += (Math.Min(speed / FullSpeed, 1) - strength) * Math.Min(1, Haste * Clock.UnscaledDelta);
        source.Volume = strength * Loudest;
        source.Pitch = LowestPitch + PitchGain * strength;
        if (strength > Silence && !source.IsPlaying) source.Play();
        else if (strength <= Silence && source.IsPlaying) source.Stop();
    }
}
