namespace ZirezUdode;

public enum GameState
{
    Idle,
    Playing,
    End,
}

/// <summary>On the root of the game: waits for the first touch, knows the last checkpoint, and how it ends.</summary>
public sealed class GameManager : ComponentSingleton<GameManager>
{
    [field: NotStored] public GameState State { get; set; }

    /// <summary>The last checkpoint that he has passed.</summary>
    [field: NotStored] public SceneObject? LastResurgence { get; set; }

    public Level? curLevel { get; private set; }

    public void OnLoadLevelEnd(SceneObject template)
    {
        curLevel = World.Instantiate(template, Transform).Get<Level>()!;
        curLevel.UIView = World.Find<LevelView>(inactive: true)!;
        GameEntry.Of(World)!.SetStatePlaying();
    }

    public void OnDeductionLife() => curLevel!.OnDeductionLife();

    public void OnTriggerResurgence(SceneObject checkpoint) => LastResurgence = checkpoint;

    /// <summary>The one hint for those who hit something.</summary>
    public void Toast() => curLevel!.Toast();

    /// <summary>All begins anew.</summary>
    public void OnReset() => ZirezUdodeEnter.Instance.Reset();

    public void Success() => EndBy(EventDefine.Win);

    public void Fail() => EndBy(EventDefine.Defeat);

    // Before the ball looks for swipes: the first touch is one already.
    protected override void OnUpdate()
    {
        if (State != GameState.Idle || !World.Input.WentDown || World.Pointers.IsOverInterface(World.Input.Position)) return;
        State = GameState.Playing;
        EventManager.Instance.Broadcast(EventDefine.Start);
    }

    private void EndBy(int how)
    {
        State = GameState.End;
        EventManager.Instance.Broadcast(how);
    }
}
