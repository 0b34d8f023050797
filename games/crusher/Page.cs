using Engine;
using Kesh;
using ZevireVirevav;

namespace Client.Games;

internal sealed class CrusherPage : GamePage
{
    private const float LongestStroke = 0.35f;

    public CrusherPage()
    {
        (Crusher.promptStr1, Crusher.promptStr2) = ("Press anywhere, pull to steer", "Level");
        ZevireVirevavEnter.bgmVolume = 0.5f;
    }

    public override string Name => "crusher";

    public override string About => "saw a building to pieces before the fuel runs out";

    public override Tile Tile => new("Arm Crusher", "excavator", "violet", "Puzzle");

    public override GameEntry Game => Crusher;

    public override int Levels => 5;

    public override LossText Loss => new("Out of fuel!", Left, "Whole rows in one go save fuel.");

    private static ZevireVirevavEnter Crusher => ZevireVirevavEnter.Instance;

    private static string Left => BreakerManager.Instance is var building && building != null ? $"{building.breakerCount - building.dropCount} of {building.breakerCount} blocks still stand." : "";

    /// <summary>Always pulls towards the nearest block that stands.</summary>
    protected override void Win(GamePlayer player)
    {
        var saw = player.Find("Saw");
        while (player.World.FindAll<Breaker>().Where(block => !block.IsLoose).MinBy(Distance) is { } next)
        {
            var way = next.Transform.Position - saw.Position;
            Pull(player, new(way.X, way.Y), MathF.Min(way.Length() / 4.5f, LongestStroke));
        }

        float Distance(Breaker block) => Vector3.Distance(block.Transform.Position, saw.Position);
    }

    /// <summary>Saws the air.</summary>
    protected override void Lose(GamePlayer player)
    {
        while (Game.State() == GAME_STATE.PLAYING)
        {
            Pull(player, Vector2.UnitX, 1);
            Pull(player, -Vector2.UnitX, 1);
        }
    }

    private static void Pull(GamePlayer player, Vector2 way, float seconds)
    {
        var finger = new Vector2(360, 160);
        player.Drag(seconds, finger, finger + Vector2.Normalize(way) * 90);
    }
}
