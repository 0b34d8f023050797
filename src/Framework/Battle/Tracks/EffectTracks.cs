/*
 * Plays copies of an effect for the clips of a skill: at places, on cards, or from the hero to his
 * targets. What BattleTracksBinding has found reaches the clips either through the track's
 * HandOver or directly, and Prepare passes it to the behaviour. OnGraphStart then makes the
 * drivers, and EffectBehaviour attaches and plays them with the clip, moves them along with its
 * time and destroys them when the graph stops. The derived classes decide how many copies there
 * are and where each one goes.
 */
using Zuz.Base;
using Zuz.Battle;

/// <summary>Plays copies of an effect as long as a clip lasts.</summary>
[Stored]
[NotPatchable]
public abstract class EffectBehaviour : PlayableBehaviour
{
    public SceneObject? effectTemplate;
    /// <summary>
    /// Filled at the start of the graph and owned by this behaviour. The position of a driver is
    /// also the index of its target in the derived classes, so drivers must be added in the order
    /// of the targets.
    /// </summary>
    protected readonly List<ParticleSystemDriver> drivers = [];

    public override void OnPlay(Playable playable, FrameInfo frame)
    {
        for (var i = 0; i < drivers.Count; i++)
        {
            // Comes before Play, so that the effect does not begin at a place it had earlier.
            Attach(drivers[i], i);
            drivers[i].Play();
        }
    }

    public override void OnPause(Playable playable, FrameInfo frame)
    {
        // The drivers themselves remain, so the clip can play again within the same graph.
        foreach (var driver in drivers) driver.Clear();
    }

    public override void OnProcess(Playable playable, FrameInfo frame, EngineObject? bound)
    {
        // The time comes from the clip, so the effect follows the timeline when that runs faster
        // or jumps.
        foreach (var driver in drivers) driver.Simulate(playable.Time, playable.Duration);
    }

    public override void OnGraphStop(Playable playable)
    {
        foreach (var driver in drivers) driver.Destroy();
        // Without this a second stop would destroy the same drivers again, and the next start
        // would count on from the old indexes.
        drivers.Clear();
    }

    /// <summary>Just before it plays.</summary>
    protected virtual void Attach(ParticleSystemDriver driver, int index) { }

    /// <summary>
    /// Prepares the driver for the length of the clip and returns it, so that the caller can attach
    /// it at once.
    /// </summary>
    protected ParticleSystemDriver Add(Playable playable, ParticleSystemDriver driver)
    {
        driver.PrepareParticleSystem(playable.Duration);
        drivers.Add(driver);
        return driver;
    }
}

/// <summary>An effect at the hero or at each target.</summary>
[NotPatchable]
public class ParticleSpawnTrack : SkillTrack, ISegmentTrack
{
    public TrackBindingStamp bindingStamp;
    public int segment;
    [NotStored] public List<Transform> parents = [];

    public int Segment => segment;

    public override Type? BoundKind => typeof(Transform);

    protected override void HandOver(TimelinePlayer player)
    {
        var bound = player.GetBinding<Transform>(this);
        // Several targets are none that could be bound.
        if (bound == null && parents.Count == 0) return;
        foreach (var clip in Own<ParticleSpawnClip>())
        {
            clip.parent = bound;
            clip.parents = parents;
        }
    }
}

[NotPatchable]
public class ParticleSpawnClip : SkillClip<ParticleSpawnBehaviour>
{
    [NotStored] public Transform? parent;
    [NotStored] public List<Transform> parents = [];

    protected override void Prepare(ParticleSpawnBehaviour behaviour, PlayableGraph graph) =>
        (behaviour.parent, behaviour.parents) = (parent, parents);
}

[Stored]
[NotPatchable]
public class ParticleSpawnBehaviour : EffectBehaviour
{
    public Vector3 offset;
    [NotStored] public Transform? parent;
    [NotStored] public List<Transform> parents = [];

    public override void OnGraphStart(Playable playable)
    {
        // A filled parents list goes before the single parent: 3 parents give 3 copies, a parent
        // alone gives one, and neither gives none. Places are set here once, as this class does
        // not override the Attach that runs before playing.
        foreach (var place in parents.Count > 0 ? parents : parent == null ? [] : [parent])
            Add(playable, new(effectTemplate)).Attach(place, offset);
    }
}

/// <summary>An effect in the shape of each place.</summary>
[NotPatchable]
public class FlashTrack : NodeTrack, ISegmentTrack
{
    public TrackBindingStamp bindingStamp;
    public int segment;

    public int Segment => segment;
}

[NotPatchable]
public class FlashClip : SkillClip<FlashBehaviour>
{
    /// <summary>For the scripts.</summary>
    [NotStored] public Transform? parent;

    [NotStored] public List<BattleActorNode> nodes = [];

    /// <summary>
    /// Clip and behaviour share the list. ToFlashes gives the clips a new list instead of changing
    /// the old one, so a run that has already been prepared keeps its nodes.
    /// </summary>
    protected override void Prepare(FlashBehaviour behaviour, PlayableGraph graph) => (behaviour.parent, behaviour.nodes) = (parent, nodes);
}

[Stored]
[NotPatchable]
public class FlashBehaviour : EffectBehaviour
{
    [NotStored] public Transform? parent;
    [NotStored] public List<BattleActorNode> nodes = [];

    public override void OnGraphStart(Playable playable)
    {
        // The parent counts only when there are no nodes. This driver is attached here because the
        // override below skips it: with no nodes, index 0 is not below the count of 0.
        if (nodes.Count == 0 && parent != null) Add(playable, new(effectTemplate)).Attach(parent, default);
        for (var i = 0; i < nodes.Count; i++) Add(playable, new(effectTemplate));
    }

    protected override void Attach(ParticleSystemDriver driver, int index)
    {
        // Driver and node have the same index, since OnGraphStart adds one driver per node in
        // order.
        if (index < nodes.Count) driver.Attach(nodes[index]);
    }
}

/// <summary>Cracks in the hero's card, cut to its window.</summary>
[NotPatchable]
public class CrazingTrack : SkillTrack, ISegmentTrack
{
    public int segment;
    [NotStored] public BattleActorNode? source;

    public int Segment => segment;

    public override Type? BoundKind => typeof(Transform);

    protected override void HandOver(TimelinePlayer player)
    {
        // A missing source is passed on as well, so the clips do not keep the hero of an earlier
        // run.
        foreach (var clip in Own<CrazingClip>()) clip.source = source;
    }
}

[NotPatchable]
public class CrazingClip : SkillClip<CrazingBehaviour>
{
    [NotStored] public BattleActorNode? source;

    protected override void Prepare(CrazingBehaviour behaviour, PlayableGraph graph) => behaviour.source = source;
}

[Stored]
[NotPatchable]
public class CrazingBehaviour : EffectBehaviour
{
    [NotStored] public BattleActorNode? source;

    public override void OnGraphStart(Playable playable)
    {
        // Without drivers the inherited methods have nothing to go through, so the clip runs
        // without an effect.
        if (source == null || !Config.EnableCrazingBehaviour) return;
        var driver = new ParticleSystemStencilDriver(effectTemplate);
        Add(playable, driver);
        driver.InitStencilData();
        // Draws only where the stencil buffer holds the bit of this actor, and leaves the buffer
        // as it is. Another bit would put the cracks into another card's window.
        driver.SetStencil(source.StencilBit, (int)Comparison.Equal, (int)StencilChange.Keep);
    }

    /// <summary>Cracks stay until the skill is over.</summary>
    public override void OnPause(Playable playable, FrameInfo frame) { }

    protected override void Attach(ParticleSystemDriver driver, int index)
    {
        // The actor is both start and goal, as cracks do not travel.
        if (source != null && Config.EnableCrazingBehaviour) driver.Attach(source, source, index == 0);
    }
}

/// <summary>An effect from the hero to each target.</summary>
[NotPatchable]
public class ParticleAttackTrack : SkillTrack, ISegmentTrack
{
    public int segment;
    [NotStored] public BattleActorNode? source;
    [NotStored] public List<BattleActorNode>? dest;

    public int Segment => segment;

    public override Type? BoundKind => typeof(Transform);

    protected override void HandOver(TimelinePlayer player)
    {
        var bound = player.GetBinding<Transform>(this);
        // ToAttack binds at least the director's transform, so this stops only tracks that were
        // bound in another way. The clips then keep what they have.
        if (bound == null) return;
        foreach (var clip in Own<ParticleAttackClip>())
        {
            clip.parent = bound;
            clip.source = source;
            clip.dest = dest;
        }
    }
}

[NotPatchable]
public class ParticleAttackClip : SkillClip<ParticleAttackBehaviour>
{
    [NotStored] public Transform? parent;
    [NotStored] public BattleActorNode? source;
    [NotStored] public List<BattleActorNode>? dest;

    protected override void Prepare(ParticleAttackBehaviour behaviour, PlayableGraph graph)
    {
        behaviour.parent = parent;
        behaviour.source = source;
        // Null becomes an empty list, so that the behaviour can count without checking.
        behaviour.dest = dest ?? [];
    }
}

[Stored]
[NotPatchable]
public class ParticleAttackBehaviour : EffectBehaviour
{
    [NotStored] public Transform? parent;
    [NotStored] public BattleActorNode? source;
    [NotStored] public List<BattleActorNode> dest = [];

    public override void OnGraphStart(Playable playable)
    {
        if (dest.Count == 0 && source == null && parent == null) return;
        // One copy for each target, but at least one: 3 targets give 3 copies, and none gives a
        // single copy at the source or the parent.
        for (var i = 0; i < Math.Max(1, dest.Count); i++) Add(playable, new(effectTemplate));
        // The parent is set here, since the first check has left if all three were missing. Attach
        // below does nothing without a source, so the place given here stays.
        if (dest.Count == 0 && source == null) drivers[0].Attach(parent, default);
    }

    protected override void Attach(ParticleSystemDriver driver, int index)
    {
        // Without a target for this index the effect goes from the source to itself. The last
        // argument is true for the first copy alone.
        if (source != null) driver.Attach(source, index < dest.Count ? dest[index] : source, index == 0);
    }
}
