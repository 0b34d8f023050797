/*
 * Presents the bubble game to the site and plays it in three manners. Win and Lazy let a
 * BubbleThinker shoot, Lose presses one fixed spot, and all of them go on until IsReady says that
 * the level is over. The texts and heroes for the end of a level are read from the game's state,
 * LevelData inside world.Use().
 */
using ZiredozEdarazEnter;

namespace Client.Games;

internal sealed class BubbleshooterPage : GamePage
{
    public override string Name => "bubbleshooter";

    public override string About => "bubbles to match, and cubs to catch";

    public override Tile Tile => new("Cub Bubbles", "cherry cub", "blue", "Aim");

    public override GameEntry Game => ZiredozEdarazEnter.ZiredozEdarazEnter.Instance;

    public override int Levels => 32;

    public override string Cheer => FreesCubs ? "All home. Hugs!" : "All clear. Hugs!";

    public override string[] Crew => ["bearnadette", "bear", "bear"];

    /// <summary>
    /// Even levels get the first advice, odd ones the second.
    /// </summary>
    public override LossText Loss =>
        new("Out of bubbles!", WhoIsLeft(), Game.levelId % 2 == 0 ? "Aim at what holds the others." : "Tap the next bubble to swap.");

    public override Transform? FindPlayed(World game) => game.Find("Bearnadette") is { } mother ? mother.Transform : null;

    /// <summary>She is among her cubs; after a loss somebody who still hangs there.</summary>
    public override Transform? FindHero(World game, bool isWon)
    {
        if (isWon) return FindPlayed(game);
        var captives = game.FindAll<Ball>().Where(ball => ball.isTarget && !ball.Destroyed);
        // The lowest captive. MinBy gives null when none is left, and then the mother takes the
        // part.
        return captives.MinBy(ball => ball.Transform.Position.Y) is { } captive ? captive.Transform : FindPlayed(game);
    }

    /// <summary>
    /// The time doesn't count; without a running game it is one star.
    /// </summary>
    public override int CountStars(float seconds) => mainscript.Instance == null ? 1 : mainscript.Instance.stars;

    /// <summary>
    /// A new thinker for each run, so its missed aims don't outlast it.
    /// </summary>
    protected override void Win(GamePlayer player) => Play(player, new BubbleThinker(player, isLazy: false));

    /// <summary>Always the largest group in sight, never round a corner, never swapping.</summary>
    protected override void Lazy(GamePlayer player) => Play(player, new BubbleThinker(player, isLazy: true));

    /// <summary>Shoots to the side, whatever hangs there.</summary>
    protected override void Lose(GamePlayer player)
    {
        while (IsReady(player)) player.Press(new Vector3(3.4f, -2.2f, 0));
    }

    /// <summary>Whether the open level was about cubs, and not about bubbles alone.</summary>
    private bool FreesCubs
    {
        get
        {
            // Without a world there is nothing to ask, and cubs are assumed.
            if (Game.World is not { } world) return true;
            using var game = world.Use();
            return LevelData.IsTargetCubs();
        }
    }

    private string WhoIsLeft()
    {
        if (Game.World is not { } world) return "They still wait.";
        // FreesCubs opens and closes its own use of the world, so it is asked before the one below
        // begins.
        if (!FreesCubs) return "Some still hang there.";
        using var game = world.Use();
        // With 5 in all and 4 freed, 1 is left and gets the singular.
        var left = LevelData.GetTotalTargetCount() - LevelData.GetTargetCount();
        return left == 1 ? "One cub still waves." : $"{left} cubs still wave.";
    }

    /// <summary>
    /// Shoot relies on a loaded bubble, so IsReady must come before every single shot.
    /// </summary>
    private static void Play(GamePlayer player, BubbleThinker thinker)
    {
        while (IsReady(player)) thinker.Shoot();
    }

    /// <summary>Waits for the next shot; false when the level is over.</summary>
    internal static bool IsReady(GamePlayer player)
    {
        // Ends on a ready cannon, but also when the game is gone, won or out of moves, or the wait
        // would hang on a finished level.
        player.Until(() => mainscript.Instance is not { IsReady: false } || GameEvent.GameStatus is GameState.WinProccess or GameState.OutOfMoves, 20,
            "the next shot");
        // Asked again, since the wait may have ended for another reason than a ready cannon.
        return mainscript.Instance is { IsReady: true };
    }
}
