/*
 * Keeps the level, path and state of one run and turns the pointer into a start, moves and an end
 * that others subscribe to. Init has to come before GetSpline, since trackPath is null until then.
 * OnUpdate polls the input and passes on its position, while gameState is only stored here and may
 * be set from outside.
 */
namespace ShapeRun;

/// <summary>Knows how far the run has come, and tells what a finger does.</summary>
public sealed class PlayerManager : Component
{
    public enum GameState
    {
        /// <summary>Waits for the first touch.</summary>
        Start,
        Gaming,
        Pause,

        /// <summary>What happens now only shows how it ended.</summary>
        End,
    }

    public static PlayerManager? instance => Only<PlayerManager>.Instance;

    [field: NotStored] public TrackPath trackPath { get; private set; } = null!;
    [field: NotStored] public int levelNum { get; private set; } = 1;
    [field: NotStored] public GameState gameState { get; set; }
    [field: NotStored] public bool isPress { get; private set; }

    public event Action? OnInit;
    public event Action<Vector2>? OnPlayerMoveStart;
    public event Action<Vector2>? OnPlayerMove;
    public event Action<Vector2>? OnPlayerMoveEnd;

    public void Init(int levelNum, TrackPath path, SceneObject[] cucumberPar, SceneObject[] hamburgerPar)
    {
        this.levelNum = levelNum;
        trackPath = path;
        gameState = GameState.Start;
        // Told last, so that a listener already reads the new level, path and state.
        OnInit.Tell();
    }

    public TrackPath GetSpline() => trackPath;

    protected override void OnCreate() => Only<PlayerManager>.Instance = this;

    protected override void OnUpdate()
    {
        var input = World.Input;
        if (input.WentDown && !World.Pointers.IsOverInterface(input.Position))
        {
            isPress = true;
            OnPlayerMoveStart.Tell(input.Position);
        }

        // The frame of a press tells both a start and a move, and the frame of release tells a
        // last move before the end.
        if (isPress) OnPlayerMove.Tell(input.Position);
        if (input.IsHeld || !isPress) return;
        isPress = false;
        OnPlayerMoveEnd.Tell(input.Position);
    }
}
