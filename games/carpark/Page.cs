using System.Numerics;
using Curbline;
using Engine;
using Kesh;

namespace Client.Games;

internal sealed class CarParkPage : GamePage
{
    private const int Board = 1 << UITouchHandler.MoveableLayer | 1 << UITouchHandler.ObstaclesLayer;

    public override string Name => "carpark";

    public override string About => "swipe every car off a crowded lot";

    public override Tile Tile => new("Car Park", "car", "orange", "Puzzle");

    public override GameEntry Game => CurblineEnter.Instance;

    public override int Levels => 8;

    public override LossText Loss => new("So close!", "Some cars are still parked.", "Look for one with a free way first.");

    protected override void Win(GamePlayer player)
    {
        player.Until(() => UITouchHandler.Enabled, what: "a car park to play in");
        player.Seconds(0.5f);
        player.Until(() =>
        {
            if (FindFree(player.World) is var (car, way)) Swipe(player, car, way);
            return LevelObjectsSpawner.IsMovablesEmpty;
        }, 60, "an empty car park");
    }

    protected override void Lose(GamePlayer player)
    {
        player.Until(() => UITouchHandler.Enabled, what: "a car park to play in");
        player.Seconds(0.5f);
        var (car, way) = FindFree(player.World)!.Value;
        Swipe(player, car, way);
        player.Seconds(1.5f);
        player.Press("Skip");
    }

    /// <summary>From the middle of its roof: lower down another car may be in front of it.</summary>
    private static void Swipe(GamePlayer player, MovableController car, Vector3 way)
    {
        var roof = car.Position + Vector3.UnitY * 1.6f;
        player.Drag(0.25f, player.PointOf(roof), player.PointOf(roof + way * 4));
    }

    /// <summary>A car that can be touched and has nothing before or behind it.</summary>
    private static (MovableController Car, Vector3 Way)? FindFree(World world)
    {
        foreach (var car in LevelObjectsSpawner.Movables)
        {
            if (car.isMoving || !car.IsInteractable) continue;
            foreach (var way in new[] { car.Transform.Forward, -car.Transform.Forward })
            {
                var ahead = world.Physics3D.RayAll(car.Position + Vector3.UnitY, way, 40, Board, triggers: false);
                if (ahead.TrueForAll(hit => hit.Object == car.Object)) return (car, way);
            }
        }

        return null;
    }
}
