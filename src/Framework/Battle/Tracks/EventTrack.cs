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
    }
}

[NotPatchable]
public class EventClip : SkillClip<EventBehaviour>
{
    public EpisodeAction? bindEvent { get; set; }

    protected override void Prepare(EventBehaviour behaviour, PlayableGraph graph) => behaviour.bindEvent = bindEvent;
}

/// <summary>Happens once in each run, at the latest when it ends.</summary>
[Stored]
[NotPatchable]
public class EventBehaviour : PlayableBehaviour, iEditClip
{
    public string eventName = "";
    public string param = "";
    [NotStored] public EpisodeAction? bindEvent;
    [NotStored] public bool excuted;

    public string configId
    {
        get => eventName;
        set => eventName = value;
    }

    public void ExeEvent()
    {
        if (bindEvent is not null && bindEvent.player != null) bindEvent.player.OnEventEpisode(eventName, param, bindEvent);
    }

    public override void OnPlay(Playable playable, FrameInfo frame) => ExecuteOnce();

    public override void OnGraphStop(Playable playable) => ExecuteOnce();

    private void ExecuteOnce()
    {
        if (excuted) return;
        excuted = true;
        ExeEvent();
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
