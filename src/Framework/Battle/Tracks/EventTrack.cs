using Zuz.Battle;

/// <summary>Tells the battle what the skill does now: a blow lands, somebody falls, the next one may begin.</summary>
[NotPatchable]
public class EventTrack : SkillTrack, ISegmentTrack
{
    public int segment;
    [NotStored] public EpisodeAction? bindEpisode;

    public int Segment => segment;

    protected override void HandOver(TimelinePlayer player)
    {
        if (bindEpisode is null) return;
        foreach (var clip in Own<EventClip>()) clip.bindEvent = bindEpisode;
        bindEpisode = null;
    }
}

[NotPatchable]
public class EventClip : SkillClip<EventBehaviour>
{
    public EpisodeAction? bindEvent { get; set; }

    /// <summary>For this run alone: the next one may be no skill, but lead into a fight.</summary>
    protected override void Prepare(EventBehaviour behaviour, PlayableGraph graph)
    {
        behaviour.bindEvent = bindEvent;
        bindEvent = null;
    }
}

[Stored]
[NotPatchable]
public class EventBehaviour : MomentBehaviour, iEditClip
{
    public string eventName = "";
    public string param = "";
    [NotStored] public EpisodeAction? bindEvent;

    public string configId
    {
        get => eventName;
        set => eventName = value;
    }

    public override void ExeEvent()
    {
        if (bindEvent is not null && bindEvent.player != null) bindEvent.player.OnEventEpisode(eventName, param, bindEvent);
    }
}

/// <summary>An event by itself, for tools.</summary>
[NotPatchable]
public class EventAsset : TimelineConfig<EventBehaviour>;

/// <summary>Sounds that belong to one blow.</summary>
[NotPatchable]
public class AudioExTrack : SoundTrack, ISegmentTrack
{
    public int segment;

    public int Segment => segment;
}
