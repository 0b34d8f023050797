/*
 * Mixes overlapping animation clips into one pose and calls the events of the clips. The track
 * makes one mixer, and each asset makes a behaviour for its clip. The graph processes those
 * behaviours first, and they only call events; the mixer then reads clip, time and speed from its
 * inputs and applies the pose.
 */
namespace Engine;

/// <summary>
/// Plays <see cref="Clip"/>s on the object of an animator; clips that overlap are mixed. Their methods are called as well.
/// </summary>
public class AnimationTrack : TimelineTrack
{
    public override Type? BoundKind => typeof(Animator);

    public override Playable CreateTrackMixer(PlayableGraph graph, SceneObject owner, int inputCount) =>
        graph.Create(new AnimationMixer(), inputCount);
}

public sealed class AnimationAsset : PlayableAsset
{
    public Clip? Clip;
    public float Speed = 1;

    /// <summary>For the loader.</summary>
    public AnimationAsset() { }

    public AnimationAsset(Clip clip) => (Clip, Name) = (clip, clip.Name);

    public override Playable CreatePlayable(PlayableGraph graph, SceneObject owner) =>
        graph.Create(new AnimationBehaviour { Clip = Clip, Speed = Speed });
}

[Stored]
internal sealed class AnimationBehaviour : PlayableBehaviour
{
    public Clip? Clip;
    public float Speed = 1;
    /// <summary>
    /// Clip time up to which events have been called; OnPlay sets it so that the first range starts
    /// where the clip is entered.
    /// </summary>
    private float before;

    public override void OnPlay(Playable playable, FrameInfo frame) => before = playable.Time * Speed;

    public override void OnProcess(Playable playable, FrameInfo frame, EngineObject? bound)
    {
        var now = playable.Time * Speed;
        var target = TimelinePlayer.ObjectOf(bound);
        if (Clip != null && target != null && !frame.IsEvaluation) Clip.CallEvents(target, before, now);
        // Moves on after an evaluation too, so the range it skipped is not called later.
        before = now;
    }
}

[Stored]
internal sealed class AnimationMixer : PlayableBehaviour
{
    private Pose? pose;
    private SceneObject? posed;
    /// <summary>
    /// The input that last had weight, or -1 once its closing pose has been applied.
    /// </summary>
    private int latest = -1;

    public override void OnProcess(Playable playable, FrameInfo frame, EngineObject? bound)
    {
        var target = TimelinePlayer.ObjectOf(bound);
        if (target == null) return;
        if (pose is null || posed != target)
        {
            pose = new(target);
            posed = target;
        }

        var sum = 0f;
        for (var i = 0; i < playable.Inputs.Length; i++) sum += playable.WeightOf(i);
        // Dividing by the sum makes the shares come to 1: 0.2 and 0.6 become 0.25 and 0.75. Inputs
        // of clips without an asset are null, but their weight stays 0, so they are not touched.
        for (var i = 0; i < playable.Inputs.Length; i++)
            if (playable.WeightOf(i) > 0) Add(playable.Inputs[latest = i], playable.WeightOf(i) / sum);

        // A clip that has just ended leaves its last moment behind.
        if (sum <= 0 && latest >= 0) Add(playable.Inputs[latest], 1);
        // Nothing has played since the closing pose, so the object is left to whoever else moves
        // it.
        if (sum <= 0 && latest < 0) return;
        if (sum <= 0) latest = -1;
        pose.Apply();
    }

    private void Add(Playable input, float weight)
    {
        if (input.Behaviour is AnimationBehaviour part && part.Clip != null) pose!.Add(part.Clip, input.Time * part.Speed, weight);
    }
}
