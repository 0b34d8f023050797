namespace Engine;

/// <summary>What happens in a frame.</summary>
/// <param name="Delta">Seconds since the last frame; 0 when the timeline was stopped or paused by a call.</param>
/// <param name="IsEvaluation">One look at a moment, not a run through time.</param>
/// <param name="Weight">How much the clip counts among those that overlap it; together they come to 1.</param>
public readonly record struct FrameInfo(float Delta, bool IsEvaluation, float Weight = 1);

/// <summary>
/// A clip or mixer at work. Clips keep one as a template; each play works on a copy of it. Mark derived classes with [Stored].
/// </summary>
[Stored]
public abstract class PlayableBehaviour
{
    /// <summary>The timeline starts; also for clips that are never reached.</summary>
    public virtual void OnGraphStart(Playable playable) { }

    /// <summary>The timeline has ended, was stopped, replaced or destroyed.</summary>
    public virtual void OnGraphStop(Playable playable) { }

    /// <summary>Its time has come, or the timeline goes on in the middle of it.</summary>
    public virtual void OnPlay(Playable playable, FrameInfo frame) { }

    /// <summary>Its time is over, or the timeline pauses or stops in the middle of it.</summary>
    public virtual void OnPause(Playable playable, FrameInfo frame) { }

    /// <summary>Each frame, before the first one of the timeline processes.</summary>
    public virtual void OnPrepare(Playable playable, FrameInfo frame) { }

    /// <param name="bound">What the track acts on.</param>
    public virtual void OnProcess(Playable playable, FrameInfo frame, EngineObject? bound) { }

    internal PlayableBehaviour Copy()
    {
        var shape = TypeShape.Of(GetType());
        var copy = (PlayableBehaviour)shape.Create();
        shape.Copier.Copy(this, copy);
        return copy;
    }
}

/// <summary>A behaviour's place in a running timeline.</summary>
public sealed class Playable
{
    private readonly float[] weights;

    internal Playable(PlayableGraph graph, PlayableBehaviour? behaviour, int inputCount)
    {
        Graph = graph;
        Behaviour = behaviour;
        Inputs = new Playable[inputCount];
        weights = new float[inputCount];
    }

    public PlayableGraph Graph { get; }
    public PlayableBehaviour? Behaviour { get; }

    /// <summary>Seconds since the clip began.</summary>
    public float Time { get; internal set; }

    /// <summary>Length of the clip in seconds.</summary>
    public float Duration { get; internal set; }

    /// <summary>Of a mixer: its clips.</summary>
    public Playable[] Inputs { get; }

    /// <summary>How much a clip counts now; 0 outside of its time.</summary>
    public float WeightOf(int input) => weights[input];

    public T Get<T>() where T : PlayableBehaviour => (T)Behaviour!;

    internal void SetWeight(int input, float value) => weights[input] = value;
}
