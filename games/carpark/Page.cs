/*
 * Describes the car park puzzle to the game menu and plays it with three scripted players. Win,
 * Lazy and Lose each start with Begin, which waits until touches are accepted, and then move cars
 * through Swipe, which drags a finger over the screen. Win and Lose pick their moves with
 * IsBlocked, a ray along the car's lane, while Lazy takes cars in turn without looking. The cars
 * are read anew from LevelObjectsSpawner at each step, because the list changes during play.
 */
using Curbline;

namespace Client.Games;

internal sealed class CarParkPage : GamePage
{
    /// <summary>
    /// A bit mask built from two layer indices: layers 3 and 5, say, would give 8 | 32 = 40.
    /// </summary>
    private const int Board = 1 << UITouchHandler.MoveableLayer | 1 << UITouchHandler.ObstaclesLayer;

    public override string Name => "carpark";

    public override string About => "swipe every car off a crowded lot";

    public override Tile Tile => new("Car Park", "car", "rose", "Think");

    public override GameEntry Game => CurblineEnter.Instance;

    public override int Levels => 8;

    public override string[] Crew => ["police officer", "girl", "chef"];

    public override string Loser => "police officer";

    /// <summary>Until the officer has danced.</summary>
    public override float Farewell => 2;

    public override string Cheer => "All out!";

    public override LossText Loss
    {
        get
        {
            using var use = Game.World!.Use();
            var (title, why) = LevelController.ArePatient ? ("Given up!", "Some day they will find out by themselves.")
                : ("Honk, honk!", "So many bumps: nobody wants to wait any longer.");
            return new(title, why, "Look for a car with a free way first.");
        }
    }

    public override Transform? FindPlayed(World game) => LevelObjectsSpawner.Movables is [var car, ..] ? car.Transform : null;

    /// <summary>The lot is empty: there is room for the officer to dance.</summary>
    public override Transform? FindHero(World game, bool isWon)
    {
        if (!isWon || game.Find("Officer") is not { } officer) return null;
        var size = LevelController.CurrentLevel.Size;
        // A lot of 6 by 8 gives (3, 0, 2.8): centred across, and 1.2 short of the middle in depth.
        var middle = new Vector3(size.x / 2f, 0, size.y / 2f - 1.2f);
        officer.Transform.JumpTo(middle, 3.5f, 0.5f);
        officer.Transform.ScaleTo(2.2f, 0.5f);
        // He looks up at us.
        officer.Transform.LocalTurnTo(new Vector3(-46, 180, 0), 0.5f);
        officer.Get<ClipPlayer>()!.Play("cheer", 0.2f);
        game.Effects.Play("confetti", middle + new Vector3(0, 6, 0), 2);
        return officer.Transform;
    }

    protected override void Win(GamePlayer player)
    {
        Begin(player);
        player.Until(() =>
        {
            // Tried again at each poll. The pattern fails on null, so while no car is free nothing
            // is swiped and the wait goes on.
            if (FindFree(player.World) is var (car, way)) Swipe(player, car, way);
            return LevelObjectsSpawner.IsMovablesEmpty;
        }, 60, "an empty car park");
    }

    /// <summary>Swipes one car after the other ahead, whatever stands there.</summary>
    protected override void Lazy(GamePlayer player)
    {
        Begin(player);
        for (var i = 0; Game.State() == GAME_STATE.PLAYING && !LevelObjectsSpawner.IsMovablesEmpty; i++)
        {
            // The loop condition rules out an empty list, so the modulo has no zero to divide by.
            // With 3 cars left, i = 7 picks index 1.
            var car = LevelObjectsSpawner.Movables[i % LevelObjectsSpawner.MovablesCount];
            if (!car.isMoving && car.IsInteractable) Swipe(player, car, car.Transform.Forward);
            player.Seconds(0.2f);
        }
    }

    /// <summary>Drives into others until nobody wants to wait any longer.</summary>
    protected override void Lose(GamePlayer player)
    {
        Begin(player);
        // Needs a free car at the start: with none, Value throws.
        var (first, free) = FindFree(player.World)!.Value;
        Swipe(player, first, free);
        player.Seconds(1.5f);
        while (Game.State() == GAME_STATE.PLAYING)
        {
            // Takes the first blocked move in list order, so the same bump repeats for as long as
            // it stays blocked. First throws if no move is blocked.
            var (car, way) = LevelObjectsSpawner.Movables.SelectMany(car => new[] { (car, car.Transform.Forward), (car, -car.Transform.Forward) })
                .First(move => IsBlocked(player.World, move));
            Swipe(player, car, way);
            player.Seconds(0.6f);
        }
    }

    private static void Begin(GamePlayer player)
    {
        player.Until(() => UITouchHandler.Enabled, what: "a car park to play in");
        player.Seconds(0.5f);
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
                if (!IsBlocked(world, (car, way))) return (car, way);
            }
        }

        return null;
    }

    /// <summary>
    /// The ray starts inside the lane at the car's own place, so hits on that car are left out. Any
    /// other hit within 40 counts, however far ahead it is.
    /// </summary>
    private static bool IsBlocked(World world, (MovableController Car, Vector3 Way) move) =>
        world.Physics3D.RayAll(move.Car.Position + Vector3.UnitY, move.Way, 40, Board, triggers: false).Exists(hit => hit.Object != move.Car.Object);
}
