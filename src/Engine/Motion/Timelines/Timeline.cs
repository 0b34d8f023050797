namespace Engine;

/// <summary>
/// What happens when, on tracks above one another. A <see cref="TimelinePlayer"/> plays it and says whom each track acts on.
/// </summary>
public sealed class Timeline : Asset
{
    public List<TimelineTrack> Tracks = [];

    /// <summary>Longer than its clips when there is to be a pause at the end; 0 ends with the last clip.</summary>
    public float OwnLength;

    /// <summary>In seconds.</summary>
    public float Duration
    {
        get
        {
            var end = OwnLength;
            if (end > 0) return end;
            foreach (var track in Tracks)
                foreach (var clip in track.Clips) end = MathF.Max(end, clip.End);
            return end;
        }
    }

    /// <summary>What wants to be bound before it plays, in the order of the tracks.</summary>
    public IEnumerable<TimelineOutput> Outputs => Tracks.Select(track => new TimelineOutput(track, track.Name, track.BoundKind));
}

/// <param name="Track">The track, of the class by which binders choose what it acts on.</param>
/// <param name="StreamName">The track's name.</param>
/// <param name="Kind">What it expects; null when it acts on nothing.</param>
public readonly record struct TimelineOutput(TimelineTrack Track, string StreamName, Type? Kind);

/// <summary>
/// A row of clips that act on one bound object. As it stands it takes clips of any kind; derived tracks hand what is bound to them
/// over to their clips.
/// </summary>
public class TimelineTrack : Asset
{
    /// <summary>Left out when the timeline starts.</summary>
    public bool IsMuted;

    /// <summary>In the order in which they act.</summary>
    public List<TimelineClip> Clips = [];

    public virtual Type? BoundKind => null;

    public TimelineClip Add(PlayableAsset asset, float start, float duration)
    {
        var clip = new TimelineClip { Asset = asset, Start = start, Duration = duration, Name = asset.Name };
        Clips.Add(clip);
        return clip;
    }

    /// <summary>Makes what mixes the clips. All tracks are asked before the first clip makes its own part.</summary>
    /// <param name="owner">The object of the player.</param>
    public virtual Playable CreateTrackMixer(PlayableGraph graph, SceneObject owner, int inputCount) => graph.Create(null, inputCount);

    /// <summary>Names the values that it will change, for tools that want to put them back.</summary>
    public virtual void GatherProperties(TimelinePlayer director, ICollection<string> collector) { }
}

[Stored]
public sealed class TimelineClip
{
    public string Name = "";

    /// <summary>In seconds, like the duration.</summary>
    public float Start;

    /// <summary>Below 0 it counts as 0: a moment.</summary>
    public float Duration = 1;

    public PlayableAsset? Asset;

    public float End => Start + Length;

    internal float Length => MathF.Max(Duration, 0);
}

[Flags]
public enum ClipCaps
{
    None = 0,

    /// <summary>Clips of one track may overlap and blend.</summary>
    Blending = 16,
}

/// <summary>What a clip does, as content describes it. It makes a fresh behaviour for each time it is played.</summary>
public abstract class PlayableAsset : Asset
{
    public abstract Playable CreatePlayable(PlayableGraph graph, SceneObject owner);
}

/// <summary>A scene object or component that a clip names, and the player knows.</summary>
[Stored]
public record struct ExposedReference(string Name, EngineObject? Default = null)
{
    public readonly EngineObject? Resolve(PlayableGraph graph)
    {
        var known = graph.Player.GetReference(Name);
        return known == null ? Default : known;
    }

    /// <summary>As a component of that kind, also when the table names its object.</summary>
    public readonly T? Resolve<T>(PlayableGraph graph) where T : class => TimelinePlayer.As<T>(Resolve(graph));
}
