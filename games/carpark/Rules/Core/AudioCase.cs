using System.Collections;

namespace Curbline.Gourdle;

/// <summary>One sound on its source, in the hands of whoever asked for it.</summary>
public class AudioCase
{
    private Action? onAudioEnded;
    private Routine? endCoroutine;

    internal AudioCase(SoundSource source, AudioType type, float share = 1) => (this.source, this.type, Share) = (source, type, share);

    public SoundSource source { get; }

    public AudioType type { get; }

    /// <summary>Of the volume that the player has set.</summary>
    internal float Share { get; }

    /// <summary>Its source is not for others though it may be silent: it was never played, or it fades out.</summary>
    internal bool IsReserved { get; set; } = true;

    public void Play()
    {
        IsReserved = false;
        source.Play();
        endCoroutine?.Stop();
        endCoroutine = onAudioEnded is null ? null : source.StartRoutine(WaitForEnd(), rests: false);
    }

    public void Stop()
    {
        IsReserved = false;
        endCoroutine?.Stop();
        source.Stop();
    }

    public TweenCase FadeIn(float value, float time) => source.DOVolume(value, time);

    /// <param name="stop">And silence for good.</param>
    public TweenCase FadeOut(float value, float time, bool stop = false)
    {
        var fade = source.DOVolume(value, time);
        return stop ? fade.OnComplete(Stop) : fade;
    }

    /// <summary>When the sound has come to its end; not when it was stopped.</summary>
    public AudioCase OnComplete(Action callback)
    {
        onAudioEnded += callback;
        if (endCoroutine is null && source.IsPlaying) endCoroutine = source.StartRoutine(WaitForEnd(), rests: false);
        return this;
    }

    private IEnumerator WaitForEnd()
    {
        if (source.Sound != null) yield return Wait.Seconds((source.Sound.Seconds - source.Time) / source.Pitch);
        endCoroutine = null;
        onAudioEnded.Tell();
    }
}

/// <summary>The same on a source that nobody else uses meanwhile.</summary>
public sealed class AudioCaseCustom : AudioCase
{
    internal AudioCaseCustom(SoundSource source, AudioType type, bool autoRelease) : base(source, type)
    {
        if (autoRelease) OnComplete(() => AudioController.ReleaseCustomSource(this));
    }
}
