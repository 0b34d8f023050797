/*
 * Adds up the time that the last fight goes untouched while towers stand, and shows the pill after
 * 0.7 seconds.
 */
using zezoraridadadude.Script.GameCore.Level;

namespace zezoraridadadude.look;

/// <summary>Comes when the cannon waits and nobody holds a finger down.</summary>
public sealed class FireHint : Component
{
    private const float Patience = 0.7f;

    public SceneObject Pill = null!;

    private float idle;

    protected override void OnUpdate()
    {
        var level = RunLevel.Instance!;
        var waits = level is { GameMode: GameMode.Crowd, levelState: LevelState.Start, MainPlayer.bTouched: false } && level.EnemyHome.Count > 0;
        idle = waits ? idle + Clock.Delta : 0;
        // Switches on a difference alone; a touch clears idle and hides the pill in the same
        // update.
        if (Pill.IsSelfActive != idle > Patience) Pill.SetActive(!Pill.IsSelfActive);
    }
}
