using Zuz.Battle;

namespace Zuz.Battle
{
    /// <summary>Whom a track acts on.</summary>
    public enum TrackBindingStamp
    {
        Binding_Default,

        /// <summary>Who uses the skill.</summary>
        Binding_Src,

        /// <summary>Whom it hits.</summary>
        Binding_Dest,
        Binding_SrcArea,
        Binding_DestArea,
    }

    /// <summary>A track that belongs to one blow of a skill. It is left out when the skill has fewer.</summary>
    public interface ISegmentTrack
    {
        int Segment { get; }
    }
}

// Skills are stored under these names, so they stand outside of any namespace.

/// <summary>Clips do not blend: each acts by itself, and the last one wins.</summary>
[Stored]
[NotPatchable]
public class DefaultMixerBehaviour : PlayableBehaviour;

/// <summary>A track that hands over to its clips what is bound to it, just before they make their behaviours.</summary>
[NotPatchable]
public abstract class SkillTrack : TimelineTrack
{
    public override Playable CreateTrackMixer(PlayableGraph graph, SceneObject owner, int inputCount)
    {
        HandOver(graph.Player);
        return graph.Create(new DefaultMixerBehaviour(), inputCount);
    }

    protected virtual void HandOver(TimelinePlayer player) { }

    internal IEnumerable<T> Own<T>() where T : PlayableAsset => Clips.Select(clip => clip.Asset).OfType<T>().Where(asset => asset != null);
}

/// <summary>
/// One that acts on a place of the stage. Whose that is, each kind says by a row in <see cref="BattleTracksBinding"/>, and in <see cref="UIAssistant"/>
/// for previews; without one it does nothing.
/// </summary>
[NotPatchable]
public abstract class NodeTrack : SkillTrack
{
    public override Type? BoundKind => typeof(BattleActorNode);

    protected override void HandOver(TimelinePlayer player)
    {
        var bound = player.GetBinding<BattleActorNode>(this);
        foreach (var clip in Clips)
            if (clip.Asset is INodeClip own) own.node = bound;
    }
}

/// <summary>Its behaviours are copies of a template, to which content gives its values.</summary>
[NotPatchable]
public abstract class SkillClip<T> : PlayableAsset where T : PlayableBehaviour, new()
{
    public T template = new();

    public virtual ClipCaps clipCaps => ClipCaps.None;

    public override Playable CreatePlayable(PlayableGraph graph, SceneObject owner)
    {
        var playable = graph.Create(template);
        Prepare(playable.Get<T>(), graph);
        return playable;
    }

    /// <summary>Tells a new behaviour what only this run knows.</summary>
    protected virtual void Prepare(T behaviour, PlayableGraph graph) { }
}

public interface INodeClip
{
    BattleActorNode? node { get; set; }
}

/// <summary>Acts on the place that its track is bound to.</summary>
[NotPatchable]
public abstract class NodeClip<T> : SkillClip<T>, INodeClip where T : NodeBehaviour, new()
{
    public BattleActorNode? node { get; set; }

    protected override void Prepare(T behaviour, PlayableGraph graph) => behaviour.node = node;
}

[Stored]
[NotPatchable]
public abstract class NodeBehaviour : PlayableBehaviour
{
    [NotStored] public BattleActorNode? node;
}

/// <summary>Something that happens once in each run, at the latest when it ends.</summary>
[Stored]
[NotPatchable]
public abstract class MomentBehaviour : PlayableBehaviour
{
    [NotStored] public bool excuted;

    public override void OnPlay(Playable playable, FrameInfo frame) => ExecuteOnce();

    public override void OnGraphStop(Playable playable) => ExecuteOnce();

    public abstract void ExeEvent();

    private void ExecuteOnce()
    {
        if (excuted) return;
        excuted = true;
        ExeEvent();
    }
}

/// <summary>Behaviours whose values can lie in an asset of their own, found by a name.</summary>
public interface iEditClip
{
    string configId { get; set; }
}

[NotPatchable]
public class TimelineConfig<T> : Asset where T : new()
{
    public T config = new();
}

[NotPatchable]
public class EditClip<T, ConfigAsset> : PlayableAsset where T : PlayableBehaviour, iEditClip, new() where ConfigAsset : TimelineConfig<T>
{
    [Stored] private T template = new();

    public virtual T Template
    {
        get => template;
        set => template = value;
    }

    public string ConfigId
    {
        get => Template.configId;
        set => Template.configId = value;
    }

    public virtual string GroupId() => "default";

    public override Playable CreatePlayable(PlayableGraph graph, SceneObject owner) => graph.Create();
}
