namespace ZaviZaror;

/// <summary>A sound that goes on until it is stopped. Its owner calls <see cref="Tick"/> in each frame.</summary>
public interface IAudioPlayer
{
    bool isPlaying { get; }

    void Init(SoundSource source);

    void Destroy();

    /// <param name="gently">It begins softly.</param>
    void SetStart(bool gently);

    /// <param name="gently">It fades away.</param>
    void SetStop(bool gently);

    /// <summary>From the start.</summary>
    void Reset();

    void Tick();
}

/// <inheritdoc/>
/// <param name="audioName">A file of the bundle with the game's sounds.</param>
public sealed class AudioPlayer(string audioName) : IAudioPlayer
{
    public enum StateEnum
    {
        Over,
        Begin,
        Normal,
        End,
    }

    private SoundSource? audioSource;
    private bool bBeginGently;
    private float time;

    /// <summary>How long it takes to come and to go.</summary>
    public float fixBeginDuration { get; set; } = 1;

    public float fixEndDuration { get; set; } = 0.6f;

    public StateEnum curState { get; private set; }

    public bool isPlaying => audioSource != null && audioSource.IsPlaying;

    public void Init(SoundSource source)
    {
        audioSource = source;
        source.Sound = GI.AssetMgr.GetAudioClip(ABConfig.AudioBundle, audioName);
        source.Loops = true;
        Reset();
    }

    public void Destroy() => SetState(StateEnum.Over);

    public void SetStart(bool gently) => bBeginGently = gently;

    public void SetStop(bool gently)
    {
        if (curState != StateEnum.Over) SetState(gently ? StateEnum.End : StateEnum.Over);
    }

    public void Reset()
    {
        SetState(StateEnum.Over);
        SetState(StateEnum.Begin);
    }

    public void Tick()
    {
        if (curState is not (StateEnum.Begin or StateEnum.End) || audioSource == null) return;
        time += audioSource.Clock.Delta;
        var isComing = curState == StateEnum.Begin;
        var share = isComing ? bBeginGently ? time / fixBeginDuration : 1 : 1 - time / fixEndDuration;
        audioSource.Volume = Loudness * Math.Clamp(share, 0, 1);
        if (isComing && share >= 1) SetState(StateEnum.Normal);
        else if (!isComing && share <= 0) SetState(StateEnum.Over);
    }

    /// <summary>It is a sound of the game like others.</summary>
    private static float Loudness => GI.AudioMgr is { OpenEffectAudio: true } sounds ? sounds.VolumeEffect : 0;

    private void SetState(StateEnum state)
    {
        curState = state;
        time = 0;
        if (audioSource == null) return;
        if (state == StateEnum.Over) audioSource.Stop();
        else if (state == StateEnum.Begin)
        {
            audioSource.Volume = bBeginGently ? 0 : Loudness;
            audioSource.Play();
        }
    }
}
