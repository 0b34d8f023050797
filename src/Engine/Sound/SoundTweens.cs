namespace Engine;

/// <summary>Sounds that become louder or softer; more words are in <see cref="Tweens"/>.</summary>
public static class SoundTweens
{
    public static Tween VolumeTo(this SoundSource target, float to, float seconds) =>
        Tweens.Make(target, static t => new(t.Volume), static (t, v) => t.Volume = v.X, new(to), seconds);
}
