namespace Engine;

/// <summary>Plays sounds on the source that is bound.</summary>
public class SoundTrack : TimelineTrack
{
    public override Type? BoundKind => typeof(SoundSource);
}

public sealed class SoundAsset : PlayableAsset
{
    public Sound? Sound;
    public float Volume = 1;

    /// <summary>Again and again as long as the clip lasts.</summary>
    public bool IsLoop;

    /// <summary>For the loader.</summary>
    public SoundAsset() { }

    public SoundAsset(Sound sound) => (Sound, Name) = (sound, sound.Name);

    public override Playable CreatePlayable(PlayableGraph graph, SceneObject owner) =>
        graph.Create(new SoundBehaviour { Sound = Sound, Volume = Volume, IsLoop = IsLoop });
}

[Stored]
internal sealed class SoundBehaviour : PlayableBehaviour
{
    public Sound? Sound;
    public float Volume = 1;
    public bool IsLoop;
    private SoundSource? source;
    private Voice? round;

    public override void OnProcess(Playable playable, FrameInfo frame, EngineObject? bound)
    {
        // The bound source is known from the first frame on.
        if (source != null || frame.IsEvaluation) return;
        source = TimelinePlayer.As<SoundSource>(bound);
        if (source == null || Sound == null) return;
        // Over whatever else the source plays. What is heard only once rings out.
        if (IsLoop) round = source.PlayRound(Sound, Volume);
        else source.PlayOnce(Sound, Volume);
        if (playable.Time > 0.1f) round?.Jump(playable.Time);
    }

    public override void OnPause(Playable playable, FrameInfo frame)
    {
        round?.CutOff();
        source = null;
        round = null;
    }
}
