using System.Numerics;
using CarChase;
using Kesh;

namespace Client.Games;

internal sealed class ChasePage : GamePage
{
    private static readonly Vector2 Left = new(120, 300), Right = new(600, 300);

    public ChasePage() =>
        (CarChaseEnter.leftT, CarChaseEnter.rightT, CarChaseEnter.duobiT) = ("Hold to turn left", "Hold to turn right", "Swerve when close!");

    private static GameManager Level => GameManager.Instance!;

    public override string Name => "chase";

    public override string About => "swerve so that police cars crash into each other";

    public override Tile Tile => new("Car Chase", "police car", "blue", "Run");

    public override GameEntry Game => CarChaseEnter.Instance;

    public override int Levels => 8;

    public override LossText Loss => new("Caught!", "They bumped you three times.", "They turn badly: swerve at the last moment.");

    /// <summary>Drives in circles: they turn worse, and meet each other instead.</summary>
    protected override void Win(GamePlayer player)
    {
        player.Press(Left);
        player.Press(Left);
        while (!Level.IsgameOver) player.Drag(0.1f, Right, Right);
    }

    /// <summary>Watches the hands, then drives straight on until they have caught up.</summary>
    protected override void Lose(GamePlayer player)
    {
        player.Press(Left);
        player.Seconds(6);
        player.Press(Left);
        player.Until(() => Level.IsgameOver, 60, "the third bump");
    }
}
