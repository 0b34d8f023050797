namespace ZiredozEdarazEnter;

public enum GameState
{
    Loading,
    Map,
    PlayMenu,
    Playing,
    Highscore,
    OutOfMoves,
    GameOver,
    PreFailed,
    Pause,
    WinProccess,
    WinBanner,
    WinMenu,
    WaitForPopup,
    WaitAfterClose,

    /// <summary>A shot is on its way, or bubbles burst and fall.</summary>
    BlockedGame,
    Tutorial,
    PrePlayBanner,
    WaitForTarget2,
}

/// <summary>Knows what the game is doing, and tells everybody. The ends of a level follow from it.</summary>
public sealed class GameEvent : ComponentSingleton<GameEvent>
{
    /// <summary>After a menu was closed the player has a moment to find his finger.</summary>
    private const float BreathAfterMenu = 1;

    private GameState gameStatus;
    private Action<GameState>? listeners;
    private Action? mapListeners, enterListeners;

    /// <summary>Hears of each change.</summary>
    public static event Action<GameState> OnStatus
    {
        add => Instance!.listeners += value;
        remove
        {
            if (Instance is var game && game != null) game.listeners -= value;
        }
    }

    /// <summary>The player looks at the map of levels.</summary>
    public static event Action OnMapState
    {
        add => Instance!.mapListeners += value;
        remove
        {
            if (Instance is var game && game != null) game.mapListeners -= value;
        }
    }

    /// <summary>A level is there.</summary>
    public static event Action OnEnterGame
    {
        add => Instance!.enterListeners += value;
        remove
        {
            if (Instance is var game && game != null) game.enterListeners -= value;
        }
    }

    public static GameState GameStatus
    {
        get => Instance == null ? GameState.Loading : Instance.gameStatus;
        set => Instance!.Set(value);
    }

    /// <summary>The end of the level has begun.</summary>
    public bool winStarted { get; private set; }

    public void OnLevelFinishedLoading(int level) => enterListeners.Tell();

    private void Set(GameState value)
    {
        if (value == GameState.Tutorial) value = GameState.Playing;
        if (value == gameStatus) return;
        gameStatus = value;
        if (value is GameState.GameOver or GameState.WinProccess) BoostVariables.ResetBoosts();
        if (value == GameState.Map)
        {
            World.Device.Preferences.Set("Won", 0);
            mapListeners.Tell();
        }

        if (value == GameState.WaitAfterClose) CallLater(ZiredozEdarazEnter.Instance.Resume, BreathAfterMenu);
        if (value == GameState.OutOfMoves) mainscript.Instance!.Lose();
        if (value == GameState.WinProccess && !winStarted)
        {
            winStarted = true;
            mainscript.Instance!.Win();
        }

        listeners.Tell(value);
    }
}
