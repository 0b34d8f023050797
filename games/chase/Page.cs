using System.Numerics;
using CarChase;
using Kesh;

namespace Client.Games;

internal sealed class ChasePage : GamePage
{
    private static readonly Vector2 Left = new(120, 300), Right = new(600, 300);

    /// <summary>Near enough to swerve.</summary>
    private const float Near = 9;

    public ChasePage() =>
        (CarChaseEnter.leftT, CarChaseEnter.rightT, CarChaseEnter.duobiT) = ("Hold to turn left", "Hold to turn right", "Let them crash!");

    private static GameManager Level => GameManager.Instance!;

    public override string Name => "chase";

    public override string About => "swerve so that police cars crash into each other";

    public override Tile Tile => new("Car Chase", "police car", "orange", "Run");

    public override GameEntry Game => CarChaseEnter.Instance;

    public override int Levels => 8;

    public override string[] Crew => ["pilot", "sports car", "taxi"];

    public override LossText Loss => new("Caught!", "They bumped you three times.", "They turn badly: swerve at the last moment.");

    /// <summary>One for each life that is left.</summary>
    public override int CountStars(float seconds) => Level.playerHealth;

    public override Transform? FindHero(World game, bool isWon) => Level.playerController.Transform;

    /// <summary>Turns towards whoever comes straight at it, and slips past his nose.</summary>
    protected override void Win(GamePlayer player) => Drive(player, () =>
    {
        var car = Level.playerController.Transform;
        var coming = from police in Level.enemyManager.enemyList
                     let way = police.Transform.Position - car.Position
                     where way.Length() < Near && Vector3.Dot(police.Transform.Up, -Vector3.Normalize(way)) > 0.5f
                     orderby way.Length()
                     select way;
        return coming.FirstOrDefault() is var first && first == Vector3.Zero ? null : Vector3.Dot(car.Right, first) > 0 ? Right : Left;
    });

    /// <summary>Knows only one side.</summary>
    protected override void Lazy(GamePlayer player) =>
        Drive(player, () => Level.enemyManager.enemyList.Exists(police => Vector3.Distance(police.Transform.Position, Level.playerController.Transform.Position) < Near) ? Right : null);

    /// <summary>Watches the hands, then drives straight on.</summary>
    protected override void Lose(GamePlayer player) => Drive(player, () => null);

    /// <param name="steer">Where the finger is, if anywhere.</param>
    private static void Drive(GamePlayer player, Func<Vector2?> steer)
    {
        player.Press(Left);
        player.Press(Left);
        var finger = Left;
        while (!Level.IsgameOver)
        {
            if (steer() is null) player.Seconds(0.05f);
            else player.Follow(() => finger = steer() ?? finger, () => Level.IsgameOver || steer() is null);
        }
    }
}
