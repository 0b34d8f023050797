namespace CarChase;

/// <summary>Leans a car out of its turns; its tyres smoke and squeal while it slides.</summary>
public sealed class Sway : Component
{
    private const float MostLean = 15, LeanPerTurn = 0.055f, Gain = 7;

    /// <summary>Degrees a second from which on it slides.</summary>
    private const float Slides = 90, SlidesFully = 260;

    private const float Dust = 0.5f, Smoke = 3.2f;

    /// <summary>At the rear wheels.</summary>
    public Emitter? smoke;

    public SoundSource? squeal;

    private float heading;
    private float lean;
    private float sliding;

    protected override void OnStart() => heading = Transform.Parent!.Euler.Z;

    protected override void OnLateUpdate()
    {
        if (Clock.Delta <= 0) return;
        var now = Transform.Parent!.Euler.Z;
        var turn = Rotation.Wrap(now - heading + 180) - 180;
        heading = now;
        turn /= Clock.Delta;
        lean = Maths.Blend(lean, Math.Clamp(turn * LeanPerTurn, -MostLean, MostLean), Clock.Share(Gain));
        sliding = Maths.Blend(sliding, Math.Clamp((MathF.Abs(turn) - Slides) / (SlidesFully - Slides), 0, 1), Clock.Share(Gain));
        Transform.LocalEuler = new(0, lean, 0);
        if (smoke != null) smoke.RatePerUnit = Maths.Blend(Dust, Smoke, sliding);
        if (squeal != null) squeal.Volume = sliding * 0.5f * CarChaseEnter.soundVolume;
    }
}
