using System.Collections;

namespace Kit;

/// <summary>Plays the sounds of a game, one over the other. Derived classes give each a name.</summary>
public abstract class EffectPlayer<T> : Component where T : EffectPlayer<T>
{
    public SoundSource mOneShotSource = null!;

    /// <summary>That of the running game.</summary>
    public static T? Instance => Only<T>.Instance;

    protected override void OnCreate() => Only<T>.Instance = (T)this;

    protected void Play(Sound? effect) => mOneShotSource.PlayOnce(effect);
}

/// <summary>The same with music that fades from one piece into the next.</summary>
public abstract class MusicPlayer<T> : EffectPlayer<T> where T : MusicPlayer<T>
{
    /// <summary>What is fainter after a fade falls silent.</summary>
    private const float Silence = 0.1f;

    public Sound? mBGM;
    public SoundSource mBGMSource = null!;

    /// <summary>Where a stop begins and ends.</summary>
    protected float mCurVolume, mMinVolume;

    private Sound? mLastBGMClip;
    private Routine? stopping;

    public void PlayGameMusic()
    {
        if (mBGM != null) PlayBGMusic(mBGM, 0.7f, 0.5f, 0.5f);
    }

    /// <summary>Does nothing when that is the music that was asked for last.</summary>
    public void PlayBGMusic(Sound clip, float maxvo, float fadeouttime, float fadeintime)
    {
        if (clip == mLastBGMClip) return;
        mLastBGMClip = clip;
        if (mBGMSource.IsPlaying) Fade(0, fadeouttime).OnDone(Begin);
        else Begin();

        void Begin()
        {
            mBGMSource.Sound = clip;
            mBGMSource.Volume = 0;
            mBGMSource.Play();
            Fade(maxvo, fadeintime);
        }
    }

    /// <summary>The same music may begin again afterwards.</summary>
    public void StopBGM(float fadeTime, float targetvolume)
    {
        Interrupt();
        mLastBGMClip = null;
        mMinVolume = targetvolume;
        mCurVolume = mBGMSource.Volume;
        stopping = StartRoutine(StopBGMWithFade(fadeTime));
    }

    /// <summary>Goes from one volume to the other, and falls silent if that is faint.</summary>
    public IEnumerator StopBGMWithFade(float fadeTime)
    {
        if (!mBGMSource.IsPlaying) yield break;
        for (var left = fadeTime; left > 0; left -= Clock.Delta)
        {
            mBGMSource.Volume = mCurVolume - (mCurVolume - mMinVolume) * (1 - left / fadeTime);
            yield return null;
        }

        if (mMinVolume <= Silence) mBGMSource.Stop();
    }

    public void ExitStopBGM()
    {
        Interrupt();
        mBGMSource.Volume = 0;
        mBGMSource.Stop();
    }

    /// <summary>Takes the place of a fade that is still going on.</summary>
    private Tween Fade(float volume, float seconds)
    {
        Interrupt();
        return mBGMSource.VolumeTo(volume, seconds).Ease(Ease.Linear);
    }

    private void Interrupt()
    {
        mBGMSource.KillTweens();
        stopping?.Stop();
    }
}
