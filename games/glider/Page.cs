/*
 * Tells the page how to present this game, and how to play it without a person. The texts for a
 * loss are worked out when asked for, from the running world: Loss first looks whether he is on
 * the way back, then picks by level number what killed him, and falls to Miss when he is unhurt.
 * Win, Lose and Lazy each compute a stroke for a GamePlayer; Win and Lazy go through Fly, which
 * also handles a second flight.
 */
using PathGlider;

namespace Client.Games;

public sealed class GliderPage : GamePage
{
    private const string LowLegs = "His legs hang three steps lower than the line.";

    public override string Name => "glider";

    public override string About => "draw where the handle flies; the acrobat below it hangs lower than one thinks";

    public override Tile Tile => new("Cake Acrobat", "acrobat", "red", "Draw");

    public override GameEntry Game => PathGliderEnter.Instance;

    /// <summary>
    /// Must equal the number of entries in GliderLevels.
    /// </summary>
    public override int Levels => 10;

    public override float Farewell => 0.8f;

    public override float QuickWin => Flow is { IsOnWayBack: true } ? 28 : 15;

    public override string Cheer => "Splotch! Best seat here.";

    /// <summary>What is in his way is another thing in each level.</summary>
    public override LossText Loss => Flow is { IsOnWayBack: true }
        ? new("So close!", "One cake is only half a meal.", IsDead ? Game.levelId == 8 ? "Fly through the middle, legs included." : LowLegs : Miss.Tip)
        : (IsDead ? Game.levelId : 0) switch
        {
            2 or 10 => new("Snip!", "Those were his good trousers.", LowLegs),
            6 => new("Sizzle!", "The hoop has roasted him.", "Fly through the middle, legs included."),
            7 => new("Flap!", "The bats were here first.", "Fly over them: a detour is time."),
            9 => new("Blub!", "Wrong bowl.", "Aim at where the cake will be."),
            _ => Miss,
        };

    /// <summary>Nothing has hurt him, and yet he lies beside the cake.</summary>
    private LossText Miss => (Flow is { IsDestroyed: false } flow ? flow.Missed : 0) switch
    {
        > 0 => new("Whee!", "He flew on, over the cake.", "He keeps his speed. Let the line end downwards."),
        _ when Game.World?.Find<PlayerController>() is { IsKnockedOff: true } => Game.levelId == 8
            ? new("Bang!", "The gate was quicker.", "The shorter the line, the sooner he is through.")
            : new("Bonk!", "The hammer threw him off.", "It swings to and fro. Let it push him to the cake."),
        _ => new("Bump!", "A metre short of the cake.", Game.levelId == 5 ? "Draw up and to the right: he flies on by himself." : LowLegs),
    };

    private bool IsDead => Game.World?.Find<RoleBehaviour>() is { IsDead: true };

    public override string[] Crew => ["acrobat", "flying handle", "bat"];

    /// <summary>
    /// The first body below the role, because physics moves the bodies and not the role's own
    /// object.
    /// </summary>
    public override Transform? FindHero(World game, bool isWon) => game.Find<RoleBehaviour>() is var role
        && role != null ? role.GetBelow<Body3D>()!.Transform : null;

    /// <summary>
    /// Null without a world or once the manager is destroyed; the texts then fall back to those of
    /// a first flight.
    /// </summary>
    private WorldManager? Flow => Game.World?.Find<WorldManager>() is { IsDestroyed: false } flow ? flow : null;

    protected override void Win(GamePlayer player) => Fly(player, flight => flight.answer);

    /// <summary>Straight up and away.</summary>
    protected override void Lose(GamePlayer player)
    {
        // The line ends 0.8 above the start, so he is let go there, far from the cake.
        var start = player.Find<LevelBehaviour>().StartPos.AsVector2();
        player.Draw([start + new Vector2(0, 0.5f), start + new Vector2(0, 0.8f)]);
    }

    /// <summary>Straight to the cake.</summary>
    protected override void Lazy(GamePlayer player) => Fly(player, flight =>
    {
        // The line ends 5.2 above the cake, for he hangs below it. With start (-2.5, 3) and cake
        // (2.3, -5.6) that is (2.3, -0.4), and the point a fifth of the way there is (-1.54,
        // 2.32).
        var start = flight.StartPos.AsVector2();
        var cake = player.Find("Cake").Position.AsVector2();
        return [Vector2.Lerp(start, cake + new Vector2(0, 5.2f), 0.2f), cake + new Vector2(0, 5.2f)];
    });

    /// <summary>To the cake, and from there to the next one.</summary>
    private static void Fly(GamePlayer player, Func<LevelBehaviour, IReadOnlyList<Vector2>> line)
    {
        var flow = player.Find<WorldManager>();
        player.Draw(line(flow.Flight));
        if (flow.Flight.next == null) return;
        // Goes on when the second flight can be drawn, or when the game has finished because the
        // first one failed.
        player.Until(() => flow.IsOnWayBack ? flow.CurGameState == EGameState.Drawing : PathGliderEnter.Instance.State() == GAME_STATE.FINISH, 15, "the end");
        // Flight is asked for again, since it is now the one back, with its own start and answer.
        if (flow.IsOnWayBack) player.Draw(line(flow.Flight));
    }
}
