using ZodeRivizaze;

namespace Client.Games;

internal sealed class FootballPage : GamePage
{
    /// <summary>
    /// What wins each level: for each shot how many degrees to the right of the goal's middle it goes, how many times as far, and how far it bows out to the
    /// right.
    /// </summary>
    private static readonly Vector3[][] Shots =
    [
        [new(6, 1, 0)], [new(27, 1, 0), new(12, 1, 0)], [new(0, 1.95f, 0)], [new(6.5f, 1.07f, 0.3f)],
        [new(-39, 0.6f, 0), new(-12, 1, 0)], [new(7.5f, 1, 0)], [new(-22, 1, 0), new(-12, 1, 0)],
        [new(31, 0.95f, 0), new(-16, 1, 0)], [new(0, 1.6f, 0)], [new(4.5f, 1.6f, 0)],
    ];

    private static GoalKeeperFSM Keeper => MatchManager.Instance!.teamAway.GetBelow<GoalKeeperFSM>()!;

    private static Football Ball => GlobalObject.Instance!.Football;

    public override string Name => "football";

    public override string About => "the world holds its breath while you draw the shot";

    public override Tile Tile => new("Draw a Goal", "football", "green", "Aim");

    public override GameEntry Game => ZodeRivizazeEnter.Instance;

    public override int Levels => Shots.Length;

    public override string Cheer => "Goal!";

    public override string[] Crew => ["footballer", "winger", "striker"];

    public override float QuickWin => 20;

    public override LossText Loss =>
        Ball.Stopper is { IsDestroyed: false } thing && thing.Get<Player>() == null
            ? thing.GetAbove<Goal>() != null ? new("So close!", "It hit the frame of the goal.", "A foot more to the middle.")
            : new("Bonk!", "Something stood in its way.", "Wait until it is gone, or pass round it.")
        : Ball is { IsOver: true, Stopper: null } ? new("So close!", Ball.ExitHeight > 2.3f ? "Over the bar, into the hot dogs." : "Wide, into the hot dogs.",
            "The line shows how it will fly.")
        : Keeper.IsPreviousState<GoalKeeperInterceptionState>() ? new("Caught!", "He had been waiting there.", "Draw past him. A longer line flies higher.")
        : new("Blocked!", "By a belly.", "Shoot where nobody is, or pass.");

    /// <summary>Whoever has scored, or the keeper, who has nothing to fear any more.</summary>
    public override Transform? FindHero(World game, bool isWon) => (isWon ? Scorer : Keeper.Get<Player>()) is { IsDestroyed: false } hero ? hero.Model : null;

    public override bool IsHeroGlad(bool isWon) => true;

    public override Transform? FindGoal(World game) => GlobalObject.Instance!.Goal.Transform;

    private static Player? Scorer
    {
        get
        {
            var last = UIManager.Instance!.dancePoints.lastShootPlayer;
            return last != null ? last : Ball.owner;
        }
    }

    protected override void Win(GamePlayer player)
    {
        foreach (var shot in Shots[Game.levelId - 1])
        {
            if (!Await(player)) return;
            if (player.World.Find<AutoMoveDoor>() is var gate && gate != null) AwaitGate(player, gate);
            var way = GlobalObject.Instance!.Goal.Position - Ball.Position;
            Shoot(player, Vector3.Transform(way, Rotation.About(Vector3.UnitY, shot.X)) * shot.Y, shot.Z);
        }
    }

    /// <summary>Straight at the keeper.</summary>
    protected override void Lose(GamePlayer player)
    {
        while (Await(player)) Shoot(player, player.Find<GoalKeeperFSM>().Transform.Position - Ball.Position);
    }

    /// <summary>Into the emptier corner, along the ground.</summary>
    protected override void Lazy(GamePlayer player)
    {
        while (Await(player))
        {
            var keeper = player.Find<GoalKeeperFSM>().Transform.Position;
            var goal = GlobalObject.Instance!.Goal.Position;
            Shoot(player, goal + new Vector3(keeper.X > goal.X ? -1.3f : 1.3f, 0, 0) - Ball.Position);
        }
    }

    /// <returns>False when the match is over.</returns>
    private static bool Await(GamePlayer player)
    {
        player.Until(() => ShootBallController.instance!.IsOpen || !UIManager.IsGamePlay, 20, "the next shot");
        return UIManager.IsGamePlay;
    }

    /// <summary>It must be out of the way when the ball comes, not when it is drawn.</summary>
    private static void AwaitGate(GamePlayer player, AutoMoveDoor gate)
    {
        var last = 0f;
        player.Until(() =>
        {
            var isLeaving = gate.curValue < last;
            last = gate.curValue;
            return isLeaving && last < 0.5f;
        }, 6, "the gate to leave");
    }

    /// <param name="bow">To the right, as a share of the way.</param>
    private static void Shoot(GamePlayer player, Vector3 way, float bow = 0)
    {
        way.Y = 0;
        var ball = Ball.Position;
        var aside = Vector3.Cross(Vector3.UnitY, way) * bow;
        var points = new Vector2[9];
        for (var i = 0; i < points.Length; i++)
        {
            var share = i / (points.Length - 1f);
            points[i] = player.PointOf(ball + way * share + aside * (share * (1 - share)));
        }

        player.Drag(0.6f, points);
    }
}
