/*
 * Connects the tracks of a skill's timeline with the actors of the running battle. A
 * BattleAssistant listens to BattleEvent.OnRoundActionBind and passes each output of the timeline
 * to one shared BattleTracksBinding, which picks a handler by the type of the track. The handlers
 * bind an object of the acting role, or of a target, through the director; several also write
 * nodes and places into the track or its clips, and some mute the track by its segment. What they
 * write outlasts a run, so a handler has to replace what the last action left. Binding must come
 * before the tracks hand their values to the clips.
 */
namespace Zuz.Battle;

public delegate void BindingHandler(TimelinePlayer director, TimelineOutput binding, EpisodeAction action);

/// <summary>Tells the tracks of a skill whom they act on in this battle.</summary>
[NotPatchable]
public class BattleTracksBinding
{
    /// <summary>
    /// Keyed by the exact runtime type. A derived track is not found through its base, so
    /// AudioExTrack needs its own entry beside SoundTrack.
    /// </summary>
    public Dictionary<Type, BindingHandler> bindings;

    public BattleTracksBinding() => bindings = new()
    {
        [typeof(AnimationTrack)] = ToAnimator,
        [typeof(AnimationSpeedTrack)] = ToNode,
        [typeof(AnimationTriggerTrack)] = ToTrigger,
        [typeof(SoundTrack)] = ToSource,
        [typeof(AudioExTrack)] = ToSource,
        [typeof(CardDissolveTrack)] = ToNode,
        [typeof(CameraShakeTrack)] = ToStage,
        [typeof(EventTrack)] = ToEpisode,
        [typeof(FlashTrack)] = ToFlashes,
        [typeof(GraynessTrack)] = ToNode,
        [typeof(HudTrack)] = ToNode,
        [typeof(JumpoutTrack)] = ToNode,
        [typeof(ParticleSpawnTrack)] = ToSpawns,
        [typeof(ParticleAttackTrack)] = ToAttack,
        [typeof(MoveAttackTrack)] = ToMoveAttack,
        [typeof(ShrinkTrack)] = ToNode,
        [typeof(SpriteColorTrack)] = ToColor,
        [typeof(TransformAnimationTrack)] = ToNode,
        [typeof(CrazingTrack)] = ToCrazing,
    };

    /// <summary>
    /// An output without a track is logged and passed over, so the remaining outputs still get
    /// bound. A track whose type has no entry is left as it is, without a message.
    /// </summary>
    public void Bind(TimelinePlayer director, TimelineOutput binding, EpisodeAction action)
    {
        if (binding.Track == null) Log.Error($"BattleTracksBinding bind error binding.sourceObject==null {director.Name}");
        else if (bindings.TryGetValue(binding.Track.GetType(), out var handler)) handler(director, binding, action);
    }

    private static BattleActorNode? NodeOf(EpisodeAction action) => action.role is { } role && role.node != null ? role.node : null;

    private static Card? CardOf(EpisodeAction action) => NodeOf(action) is { } node && node.card != null ? node.card : null;

    /// <summary>Those whom a segment hits and who stand on the stage.</summary>
    private static List<Role> TargetsOf(EpisodeAction action, int segment)
    {
        var found = new List<Role>();
        var player = action.role?.player;
        // The outer index of targets is the segment, and the inner list holds role ids. With two
        // segments, segment 2 gives an empty list. Ids without a role or without a node drop out:
        // of 4, 7 and 9, where 7 has no node, the roles 4 and 9 remain in that order, so positions
        // here need not match those in action.targets.
        if (player == null || segment >= action.targets.Count) return found;
        foreach (var id in action.targets[segment])
            if (player.GetRole(id, true) is { } role && role.node != null) found.Add(role);
        return found;
    }

    /// <summary>
    /// Takes roles that TargetsOf has filtered; the node is not checked again here.
    /// </summary>
    private static List<BattleActorNode> NodesOf(IEnumerable<Role> roles) => [.. roles.Select(role => role.node!)];

    /// <summary>
    /// Sets the flag both ways, so a track that one action has muted is heard again with the next
    /// action for which its segment is valid.
    /// </summary>
    private static void Mute(TimelineOutput binding, EpisodeAction action)
    {
        if (binding.Track is ISegmentTrack part) binding.Track.IsMuted = !action.IsTrackValid(part.Segment);
    }

    private static void ToRoot(TimelinePlayer director, TimelineOutput binding, EpisodeAction action, string complaint)
    {
        var root = action.role?.GetRoleTransform();
        if (root == null) Log.Error(complaint + " can not find role's root transform");
        // The director's own transform stands in for a missing root. The track thus has a
        // transform bound in either case, which ParticleAttackTrack needs before it hands anything
        // to its clips.
        director.Bind(binding.Track, root == null ? director.Transform : root);
    }

    private static void ToNode(TimelinePlayer director, TimelineOutput binding, EpisodeAction action) =>
        director.Bind(binding.Track, NodeOf(action));

    private static void ToAnimator(TimelinePlayer director, TimelineOutput binding, EpisodeAction action) =>
        director.Bind(binding.Track, CardOf(action) is { } card ? card.animator : null);

    private static void ToTrigger(TimelinePlayer director, TimelineOutput binding, EpisodeAction action)
    {
        // Without a card of his own he would move whoever has used this skill before.
        foreach (var clip in ((AnimationTriggerTrack)binding.Track).Own<AnimationTriggerClip>()) clip.animator = null;
        // Leaves before binding and muting; with their animators taken away above, the clips have
        // nobody to move.
        if (CardOf(action) is not { } card) return;
        director.Bind(binding.Track, card.animator);
        Mute(binding, action);
    }

    private static void ToSource(TimelinePlayer director, TimelineOutput binding, EpisodeAction action)
    {
        // A missing source is bound as null, which replaces the source of an earlier action.
        var source = action.role?.audio;
        // A fight at three times the pace has no time for longer sounds.
        if (source != null) source.Pitch = source.Clock.Scale;
        director.Bind(binding.Track, source);
        if (binding.Track is AudioExTrack) Mute(binding, action);
    }

    private static void ToStage(TimelinePlayer director, TimelineOutput binding, EpisodeAction action)
    {
        var player = action.role?.player;
        // The shaking goes to the animator of the player's hub, not to that of an actor.
        director.Bind(binding.Track, player == null || player.hub == null ? null : player.hub.Get<Animator>());
    }

    /// <summary>
    /// EventTrack gives the action to its clips once and then forgets it, so it has to be set anew
    /// for each run.
    /// </summary>
    private static void ToEpisode(TimelinePlayer director, TimelineOutput binding, EpisodeAction action)
    {
        ((EventTrack)binding.Track).bindEpisode = action;
        Mute(binding, action);
    }

    private static void ToFlashes(TimelinePlayer director, TimelineOutput binding, EpisodeAction action)
    {
        var track = (FlashTrack)binding.Track;
        director.Bind(track, NodeOf(action));
        // Both source stamps mean the acting role alone; any other stamp takes the targets of the
        // segment.
        var isOwn = track.bindingStamp is TrackBindingStamp.Binding_Src or TrackBindingStamp.Binding_SrcArea;
        List<BattleActorNode> nodes = isOwn ? NodeOf(action) is { } node ? [node] : [] : NodesOf(TargetsOf(action, track.segment));
        // The clips share one list, which is new for each call. An empty one also counts, as it
        // removes the nodes of the last run.
        foreach (var clip in track.Own<FlashClip>()) clip.nodes = nodes;
    }

    private static void ToSpawns(TimelinePlayer director, TimelineOutput binding, EpisodeAction action)
    {
        var track = (ParticleSpawnTrack)binding.Track;
        // Everything is emptied first because ParticleSpawnTrack leaves its clips untouched when
        // it has neither a bound place nor parents. Without this, a skill that finds no place
        // would play at those of its last run.
        track.parents = [];
        foreach (var clip in track.Own<ParticleSpawnClip>()) (clip.parent, clip.parents) = (null, []);
        Transform? bound = null;
        if (track.bindingStamp is TrackBindingStamp.Binding_Default or TrackBindingStamp.Binding_Src)
        {
            if (action.role is { } role && role.roleGO != null) bound = role.roleGO.Transform;
        }
        else if (track.bindingStamp == TrackBindingStamp.Binding_Dest)
        {
            List<Transform> places =
                [.. TargetsOf(action, track.segment).Where(role => role.roleGO != null).Select(role => role.roleGO!.Transform)];
            // One place is bound, several go into parents: 1 target gives a bound transform and no
            // parents, 3 targets give no bound transform and 3 parents, and 0 targets leave both
            // empty, so no effect appears.
            if (places.Count == 1) bound = places[0];
            else track.parents = places;
        }

        director.Bind(track, bound);
    }

    private static void ToAttack(TimelinePlayer director, TimelineOutput binding, EpisodeAction action)
    {
        var track = (ParticleAttackTrack)binding.Track;
        ToRoot(director, binding, action, "BindingParticleAttackTrack");
        // Without targets this is an empty list, and ParticleAttackBehaviour then plays a single
        // copy that starts and ends at the source.
        track.dest = NodesOf(TargetsOf(action, track.segment));
        track.source = NodeOf(action);
        Mute(binding, action);
    }

    private static void ToMoveAttack(TimelinePlayer director, TimelineOutput binding, EpisodeAction action)
    {
        var track = (MoveAttackTrack)binding.Track;
        ToRoot(director, binding, action, "BindingMoveAttackTrack");
        track.source = NodeOf(action);
        var targets = TargetsOf(action, track.segment);
        // Null says that the action has no such segment; an empty list says that it has one, but
        // nobody in it stands on the stage. Nodes and positions come from the same list, so equal
        // indexes mean the same role.
        var isForTargets = track.segment < action.targets.Count;
        track.dest = isForTargets ? NodesOf(targets) : null;
        track.targetPosSet = isForTargets ? [.. targets.Select(role => role.position)] : null;
    }

    private static void ToColor(TimelinePlayer director, TimelineOutput binding, EpisodeAction action)
    {
        var track = (SpriteColorTrack)binding.Track;
        // Only the first target is tinted. If the segment exists but nobody in it is on the stage,
        // null is bound; if the segment is past the end, the tint goes to the acting role.
        var isForTarget = track.bindingStamp == TrackBindingStamp.Binding_Dest && track.segment < action.targets.Count;
        director.Bind(track, isForTarget ? TargetsOf(action, track.segment) is [var first, ..] ? first.node : null : NodeOf(action));
    }

    private static void ToCrazing(TimelinePlayer director, TimelineOutput binding, EpisodeAction action)
    {
        ToRoot(director, binding, action, "BindCrazingTrack");
        ((CrazingTrack)binding.Track).source = NodeOf(action);
    }
}

/// <summary>Lets the skills of a battle find their tracks' targets.</summary>
[NotPatchable]
public class BattleAssistant : Component
{
    /// <summary>
    /// Shared by all assistants, so a handler that is exchanged here counts for each of them.
    /// </summary>
    public static BattleTracksBinding trackbinding = new();

    [NotStored] public BattlePlayer? player;

    public void OnActionBind(TimelinePlayer director, Timeline timeline, EpisodeAction e)
    {
        foreach (var output in timeline.Outputs) trackbinding.Bind(director, output, e);
    }

    protected override void OnCreate() => player = Get<BattlePlayer>();

    protected override void OnEnable()
    {
        // Also scripts replace the whole list.
        BattleEvent.OnRoundActionBind -= OnActionBind;
        // Taken out and added again, so that it stands in the list once however often the
        // component is switched on; taking out what is absent does nothing.
        BattleEvent.OnRoundActionBind += OnActionBind;
    }

    /// <summary>
    /// Switching the component off does not end the subscription; this does, and otherwise the
    /// event would hold on to a destroyed component.
    /// </summary>
    protected override void OnDestroy() => BattleEvent.OnRoundActionBind -= OnActionBind;
}
