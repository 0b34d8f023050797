/*
 * Runs a timeline by deciding at each shown moment which clips are on and calling their
 * behaviours. The player constructs it, calls Start, then Show for each moment, with Rewind
 * between the turns of a loop and Stop at the end. Show first switches clips on and off, then sets
 * weights and prepares, then processes. Mixers come after the clips there, so they find times and
 * weights already set. A behaviour may end the run from inside a call; isOver then makes Call and
 * Process drop what is left.
 */
namespace Engine;

/// <summary>
/// One run of a timeline: a fresh behaviour for every clip. Any of them may stop the timeline or start another one from inside a call;
/// nothing of this run is called after its end then.
/// </summary>
public sealed class PlayableGraph
{
    private sealed class Entry(TimelineClip clip, TimelineTrack track, Playable mixer, int input)
    {
        public readonly TimelineClip Clip = clip;
        public readonly TimelineTrack Track = track;
        public readonly Playable Mixer = mixer;
        public readonly int Input = input;
        /// <summary>
        /// Set by the constructor's second loop, once the mixers of all tracks exist.
        /// </summary>
        public Playable Playable = null!;
        /// <summary>
        /// True between OnPlay and OnPause. It is cleared before OnPause is called, so a behaviour
        /// that stops the timeline from there is not paused twice.
        /// </summary>
        public bool IsOn;
    }

    private readonly List<Entry> entries = [];
    private readonly List<(TimelineTrack Track, Playable Mixer)> mixers = [];
    /// <summary>
    /// The moment shown last. Negative infinity means that no clip has been reached yet, so even
    /// one that starts at 0 can count as passed.
    /// </summary>
    private float last = float.NegativeInfinity;
    private bool isOver;

    internal PlayableGraph(TimelinePlayer player, Timeline timeline)
    {
        Player = player;
        foreach (var track in timeline.Tracks)
        {
            if (track == null || track.IsMuted) continue;
            var mixer = track.CreateTrackMixer(this, player.Object, track.Clips.Count);
            mixers.Add((track, mixer));
            for (var i = 0; i < track.Clips.Count; i++) entries.Add(new(track.Clips[i], track, mixer, i));
        }

        // Happens after the numbering, so the clips that remain keep the input that matches their
        // place in the track.
        entries.RemoveAll(entry => entry.Clip.Asset == null);
        foreach (var entry in entries)
        {
            entry.Playable = entry.Clip.Asset!.CreatePlayable(this, player.Object);
            entry.Playable.Duration = entry.Clip.Length;
            // A derived track may make a mixer with fewer inputs than clips; such a clip still
            // plays, but the mixer does not see it.
            if (entry.Input < entry.Mixer.Inputs.Length) entry.Mixer.Inputs[entry.Input] = entry.Playable;
        }
    }

    public TimelinePlayer Player { get; }

    /// <summary>Of the whole run; a clip may change it while it plays.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Makes a place for a copy of a behaviour.</summary>
    public Playable Create(PlayableBehaviour? template = null, int inputCount = 0) => new(this, template?.Copy(), inputCount);

    /// <summary>
    /// If a behaviour stops the timeline here, the rest miss OnGraphStart but still hear
    /// OnGraphStop.
    /// </summary>
    internal void Start()
    {
        foreach (var (_, mixer) in mixers) Call(mixer, static (behaviour, playable, _) => behaviour.OnGraphStart(playable), default);
        foreach (var entry in entries) Call(entry.Playable, static (behaviour, playable, _) => behaviour.OnGraphStart(playable), default);
    }

    /// <summary>Ends the run: what plays is paused, and everybody hears of the end, whatever they do about it.</summary>
    internal void Stop(FrameInfo frame)
    {
        Pause(frame);
        // Comes after Pause and before the last calls, so a Show that is still running further up
        // the stack calls nothing more.
        isOver = true;
        foreach (var entry in entries)
            CallAlways(entry.Playable, static (behaviour, playable, _) => behaviour.OnGraphStop(playable), default);
        foreach (var (_, mixer) in mixers) CallAlways(mixer, static (behaviour, playable, _) => behaviour.OnGraphStop(playable), default);
    }

    /// <summary>
    /// Leaves last as it is: the next Show calls OnPlay again for a clip whose time still runs, but
    /// does not repeat one that is over.
    /// </summary>
    internal void Pause(FrameInfo frame)
    {
        foreach (var entry in entries)
        {
            if (!entry.IsOn) continue;
            entry.IsOn = false;
            CallAlways(entry.Playable, static (behaviour, playable, frame) => behaviour.OnPause(playable, frame), frame);
        }
    }

    /// <summary>Begins the next turn of a loop.</summary>
    internal void Rewind(FrameInfo frame)
    {
        Pause(frame);
        // If last stayed at 10, a clip from 0 to 0.1 would be missed when the new turn first shows
        // 0.2.
        last = float.NegativeInfinity;
    }

    /// <summary>Shows a moment.</summary>
    /// <param name="passes">Time has run here from the last moment, so that clips between are played, however short they are.</param>
    internal void Show(float time, FrameInfo frame, bool passes)
    {
        foreach (var entry in entries)
        {
            var clip = entry.Clip;
            var playable = entry.Playable;
            // The end is not inside, so of two clips that meet at 2 just the second is on at 2. A
            // clip of length 0 is never inside and plays only by being passed.
            var isInside = time >= clip.Start && time < clip.End;
            // Going from 1 to 1.2 passes a clip from 1.05 to 1.1: it gets OnPlay, one OnProcess at
            // its full length and OnPause, all in this call. Without passes, a clip that is left
            // gets OnPause alone.
            var isPassed = passes && !isInside && time >= clip.End && (entry.IsOn || clip.Start > last);
            if (!entry.IsOn && (isInside || isPassed))
            {
                entry.IsOn = true;
                playable.Time = Math.Clamp(time - clip.Start, 0, clip.Length);
                Call(playable, static (behaviour, playable, frame) => behaviour.OnPlay(playable, frame), frame);
            }

            if (!entry.IsOn || isInside) continue;
            // Whatever follows a curve must arrive at its end.
            if (isPassed) Process(entry, clip.Length, frame);
            entry.IsOn = false;
            Call(playable, static (behaviour, playable, frame) => behaviour.OnPause(playable, frame), frame);
        }

        // Must follow the loop above, which compares clip starts with the previous moment.
        last = time;
        foreach (var entry in entries)
        {
            var weight = entry.IsOn ? WeightOf(entry, time) : 0;
            // Clips that are off are written as 0, or the mixer would go on counting their old
            // weight.
            if (entry.Input < entry.Mixer.Inputs.Length) entry.Mixer.SetWeight(entry.Input, weight);
            if (!entry.IsOn) continue;
            entry.Playable.Time = time - entry.Clip.Start;
            Call(entry.Playable, static (behaviour, playable, frame) => behaviour.OnPrepare(playable, frame),
                frame with { Weight = weight });
        }

        foreach (var (_, mixer) in mixers) Call(mixer, static (behaviour, playable, frame) => behaviour.OnPrepare(playable, frame), frame);
        foreach (var entry in entries)
            if (entry.IsOn) Process(entry, time - entry.Clip.Start, frame);
        foreach (var (track, mixer) in mixers) Process(mixer, frame, track);
    }

    /// <summary>
    /// Ignores isOver, which Pause and Stop rely on. An exception is logged here, so one failing
    /// behaviour does not keep the others from being called.
    /// </summary>
    private static void CallAlways(Playable playable, Action<PlayableBehaviour, Playable, FrameInfo> call, FrameInfo frame)
    {
        if (playable.Behaviour is not { } behaviour) return;
        try
        {
            call(behaviour, playable, frame);
        }
        catch (Exception error)
        {
            Log.Exception(error, playable.Graph.Player);
        }
    }

    private void Call(Playable playable, Action<PlayableBehaviour, Playable, FrameInfo> call, FrameInfo frame)
    {
        if (!isOver) CallAlways(playable, call, frame);
    }

    /// <summary>
    /// Takes time within the clip and adds the start again for the weight, which belongs to that
    /// moment even when the timeline is already past the clip.
    /// </summary>
    private void Process(Entry entry, float time, FrameInfo frame)
    {
        entry.Playable.Time = time;
        Process(entry.Playable, frame with { Weight = WeightOf(entry, entry.Clip.Start + time) }, entry.Track);
    }

    private void Process(Playable playable, FrameInfo frame, TimelineTrack track)
    {
        if (isOver || playable.Behaviour is not { } behaviour) return;
        try
        {
            // The binding is looked up at each call, so binding another target takes effect during
            // the run.
            behaviour.OnProcess(playable, frame, Player.GetBinding(track));
        }
        catch (Exception error)
        {
            Log.Exception(error, Player);
        }
    }

    /// <summary>Two clips that overlap cross over from the first to the second one.</summary>
    private static float WeightOf(Entry entry, float time)
    {
        var clip = entry.Clip;
        var weight = 1f;
        foreach (var other in entry.Track.Clips)
        {
            if (ReferenceEquals(other, clip) || other.Start >= clip.End || other.End <= clip.Start) continue;
            // With clips from 0 to 4 and 3 to 6, at 3.25 the second gets 0.25 / 1 = 0.25 and the
            // first 0.75 / 1 = 0.75. A clip that lies within another, or shares its start or end,
            // causes no fade. The check above keeps both divisors over 0.
            if (other.Start < clip.Start && other.End < clip.End)
                weight = MathF.Min(weight, (time - clip.Start) / (other.End - clip.Start));
            else if (other.Start > clip.Start && other.End > clip.End)
                weight = MathF.Min(weight, (clip.End - time) / (clip.End - other.Start));
        }

        return Math.Clamp(weight, 0, 1);
    }
}
