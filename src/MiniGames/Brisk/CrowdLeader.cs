namespace Brisk;

/// <summary>Leads a crowd along a track. It runs by itself; a finger steers it from side to side.</summary>
public abstract class CrowdLeader<T> : Component where T : CrowdMember
{
    /// <summary>How much of a sideways step the crowd itself makes only afterwards: it flows instead of being carried.</summary>
    private const float Sway = 0.45f;

    private Vector2? lastpos;

    /// <summary>From this each member is copied; it never joins them.</summary>
    public SceneObject PlayerPrefab { get; protected set; } = null!;

    /// <summary>Runs along the track and takes the leader with it, the camera and the light.</summary>
    public SceneObject HuaGui { get; protected set; } = null!;

    /// <summary>In the order in which they came.</summary>
    public List<T> BeLedActors { get; } = [];

    /// <summary>A finger steers it.</summary>
    public bool bTouched { get; private set; }

    public bool bCanMove = true;
    public bool bHorizontal = true;

    /// <summary>Units a second for each dot of the screen that a finger moves.</summary>
    public float SpeedX = 0.8f;

    /// <summary>Units a second.</summary>
    public float SpeedZ = 11.5f;

    public float StartYears;

    /// <summary>How far it gets to each side.</summary>
    protected abstract float Edge { get; }

    /// <summary>The game has begun, and is not over.</summary>
    protected abstract bool IsRunning { get; }

    public void AddPeople(int Num)
    {
        for (var i = 0; i < Num; i++) SpawnActor();
    }

    public abstract void SpawnActor();

    protected override void OnUpdate()
    {
        Steer();
        if (bCanMove && IsRunning) HuaGui.Transform.Position += HuaGui.Transform.Forward * (SpeedZ * Clock.Delta);
    }

    protected override void OnDestroy()
    {
        Transform.KillTweens();
        if (HuaGui != null) HuaGui.Transform.KillTweens();
    }

    /// <summary>The oldest ones leave without a word.</summary>
    protected void Dismiss(int count)
    {
        for (var i = 0; i < count; i++) BeLedActors[i].Object.Destroy();
        BeLedActors.RemoveRange(0, count);
    }

    private void Steer()
    {
        var input = World.Input;
        if (input.WentDown && !GameFunctions.IsPointerOverUiElement()) bTouched = true;
        if (input.IsHeld && bTouched && bHorizontal)
        {
            if (lastpos is { } before) Slide((input.Position.X - before.X) * SpeedX * Clock.Delta);
            lastpos = input.Position;
        }

        if (input.WentUp) (bTouched, lastpos) = (false, null);
    }

    private void Slide(float way)
    {
        if (way == 0) return;
        var from = Transform.LocalPosition.X;
        var to = Math.Clamp(from + way, -Edge, Edge);
        Transform.LocalPosition = new(to, 0, 0);
        var late = new Vector3((from - to) * Sway, 0, 0);
        foreach (var member in BeLedActors) member.Transform.LocalPosition += late;
    }
}
