/*
 * Previews a skill on a single hero. Play sets the timeline on the director, binds each track by
 * the handler listed for its type, and starts a routine that tells PlayBegin, plays, waits until
 * the director has finished, and tells PlayEnd. The director must be set before Play, and the
 * bindings must stand before the graph is built, as tracks read them while making their mixers.
 */
using System.Collections;
using Zuz.Battle;

/// <summary>Plays a skill outside of battles, on one hero and without targets.</summary>
[NotPatchable]
public class UIAssistant : Component
{
    public delegate void EventHandler(string eventName);

    public delegate void BindingHandler(TimelineOutput binding, UIAssistant assistant);

    private static readonly BindingHandler
        ToAnimator = static (output, own) =>
            own.director!.Bind(output.Track, own.node == null || own.node.card == null ? null : own.node.card.animator),
        ToNode = static (output, own) => own.director!.Bind(output.Track, own.node);

    /// <summary>
    /// Looked up by the exact type, so a derived track needs a row of its own. Tracks without a row
    /// are left unbound.
    /// </summary>
    public static Dictionary<Type, BindingHandler> bindings = new()
    {
        [typeof(AnimationSpeedTrack)] = ToAnimator,
        [typeof(AnimationTrack)] = ToAnimator,
        [typeof(AnimationTriggerTrack)] = ToAnimator,
        [typeof(SoundTrack)] = static (output, own) => own.director!.Bind(output.Track, own.audioSource),
        [typeof(CardDissolveTrack)] = ToNode,
        [typeof(GraynessTrack)] = ToNode,
        [typeof(JumpoutTrack)] = ToNode,
        [typeof(ShrinkTrack)] = ToNode,
        [typeof(SpriteColorTrack)] = ToNode,
        [typeof(TransformAnimationTrack)] = ToNode,
        [typeof(FlashTrack)] = static (output, own) =>
        {
            // There is no target here, so a flash meant for one stays unbound.
            if (((FlashTrack)output.Track).bindingStamp is TrackBindingStamp.Binding_Src or TrackBindingStamp.Binding_SrcArea)
                ToNode(output, own);
        },
        [typeof(ParticleSpawnTrack)] = static (output, own) =>
        {
            // Here the default stamp counts as the user of the skill.
            if (((ParticleSpawnTrack)output.Track).bindingStamp is TrackBindingStamp.Binding_Default or TrackBindingStamp.Binding_Src)
                own.director!.Bind(output.Track, own.node == null ? null : own.node.Transform);
        },
        [typeof(ParticleAttackTrack)] = static (output, own) =>
        {
            var track = (ParticleAttackTrack)output.Track;
            track.source = own.node;
            // Clears targets that an earlier use of the same track may have left.
            track.dest = null;
            own.director!.Bind(track, own.director.Transform);
        },
    };

    public TimelinePlayer? director;
    public BattleActorNode? node;
    public SoundSource? audioSource;
    public EventHandler? onEvent;
    public Routine? routine;

    public void Play(Timeline timeline)
    {
        director!.Timeline = timeline;
        Bind(director, timeline);
        // Whoever waits for its end hears of it also when it was hidden meanwhile.
        routine = StartRoutine(PlayWork(), rests: true);
    }

    public void Stop()
    {
        // Ends the wait in PlayWork, so a stopped preview does not tell PlayEnd.
        routine?.Stop();
        routine = null;
        // IsPlaying is false without a director, which makes the access behind it valid.
        if (IsPlaying()) director!.Timeline = null;
    }

    public bool IsPlaying() => director != null && director.IsPlaying;

    public void RegisterHandler(EventHandler handler) => onEvent += handler;

    public void Bind(TimelinePlayer director, Timeline timeline)
    {
        foreach (var output in timeline.Outputs)
            if (output.Track != null && bindings.TryGetValue(output.Track.GetType(), out var handler)) handler(output, this);
    }

    private IEnumerator PlayWork()
    {
        onEvent.Tell(static listener => listener("PlayBegin"));
        director!.Play();
        while (IsPlaying()) yield return null;
        // Reached when the director stops playing by itself or by others, but not through Stop.
        onEvent.Tell(static listener => listener("PlayEnd"));
    }
}
