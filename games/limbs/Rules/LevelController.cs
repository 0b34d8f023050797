namespace LimbFight;

/// <summary>Builds the set of a level, plays its film, and lets it run on when somebody has been hit.</summary>
public sealed class LevelController : Component
{
    /// <summary>The set, and where it stands.</summary>
    public SceneObject environmentPrefab = null!, environmentRoot = null!;

    public TimelinePlayer director = null!;

    /// <summary>Where the film is: it ends when it is hidden, and goes on from there.</summary>
    private float time, speed;

    public void Pause() => SetSpeed(0);

    public void Resume() => SetSpeed(1);

    protected override void OnCreate()
    {
        if (director == null) director = Get<TimelinePlayer>()!;
        if (Lacks(environmentPrefab, nameof(environmentPrefab)) || Lacks(environmentRoot, nameof(environmentRoot)) || Lacks(director, nameof(director))) return;
        World.Instantiate(environmentPrefab, environmentRoot.Transform);
        foreach (var output in director.Timeline!.Outputs)
            if (output.StreamName == "Camera Track") director.Bind(output.Track, Global.sceneCamera);
    }

    protected override void OnEnable()
    {
        if (time <= 0) return;
        director.Time = time;
        director.Play();
        SetSpeed(speed);
    }

    protected override void OnStart()
    {
        Global.eventManager!.AddEventListener<Character, Character>(EventName.HitCharacter, OnCharacterHit);
        director.Time = 0;
        director.Play();
        Resume();
    }

    protected override void OnLateUpdate()
    {
        time = director.IsPlaying ? director.Time : 0;
        speed = director.Speed;
    }

    private void OnCharacterHit(Character attacker, Character defenser)
    {
        Resume();
        Global.eventManager?.DispatchEvent(EventName.HideUIInput);
        if (defenser is { camp: CharacterCamp.Player, dead: true }) Global.eventManager?.DispatchEvent(EventName.Failed);
    }

    private void SetSpeed(float speed)
    {
        if (director != null) director.Speed = speed;
    }

    private bool Lacks(EngineObject? part, string name)
    {
        if (part != null) return false;
        Log.Error($"{Name} has no {name}.");
        return !(Enabled = false);
    }
}
