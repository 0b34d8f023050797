/*
 * Presents the chariot game to the pages around it and plays it without a human hand. Win, Lose
 * and Lazy each choose strokes and pass them to Draw, which drags them over the sheet and presses
 * the button that starts the fight. Win and Lazy then call Fight, which steers until the battle is
 * over, while Lose leaves the chariot alone. The closing texts come from the fate of the two
 * riders.
 */
using InkCarts;

namespace Client.Games;

public sealed class CartsPage : GamePage
{
    public override string Name => "carts";

    public override string About => "draw a chariot out of beads of ink, then drive it into another one";

    public override Tile Tile => new("Ink Chariots", "fine flail", "blue", "Draw");

    public override GameEntry Game => InkCartsEnter.Instance;

    public override int Levels => 10;

    public override string Cheer => Fate(false) == AudioType.waterfall ? "Splash! He takes a bath." : "Ta-da! He lost his seat.";

    /// <summary>
    /// Asks for the fate of our rider, whereas Cheer asks for the other one's. Without a running
    /// world Fate gives null, which lands in the last case.
    /// </summary>
    public override LossText Loss => Fate(true) switch
    {
        AudioType.waterfall => new("Splash!", "The harbour says thank you.", "Turn round before the end of the pier."),
        AudioType.geardie2 => new("Crunch!", "The giant wheels were hungry.", "Be in the middle when they come."),
        AudioType.kill => new("Bonk!", "His weapon got to you first.", "Ink in front of your face is a shield."),
        _ => new("Bonk!", "You flew farther than he did.", "Broad chariots stand, high ones topple."),
    };

    public override string[] Crew =>
        ["captain", "flail arm", Game.levelId switch { <= 2 => "general", <= 5 => "corsair", <= 8 => "viking", _ => "iron boxer" }];

    public override Transform? FindHero(World game, bool isWon) =>
        game.Find<ItemParentBehaviour>() is { IsDestroyed: false } ours ? ours.Rider.Transform : null;

    private AudioType? Fate(bool ofOurs) => Game.World is { IsClosed: false } world && world.Find<GameManager>() is { IsDestroyed: false } fight
        ? (ofOurs ? fight.itemParent.Rider : fight.enemyController.Rider).Fate
        : null;

    protected override void Win(GamePlayer player)
    {
        var answer = player.Find<CartsAnswer>();
        Draw(player, [.. answer.lines]);
        Fight(player, answer.tactic);
    }

    /// <summary>Draws where nothing is: he sits on his chair, and that on air.</summary>
    protected override void Lose(GamePlayer player) => Draw(player, [[new(1.05f, 2.3f), new(1.15f, 2.45f)]]);

    /// <summary>Two wheels and a weapon by the shortest way, and straight at him.</summary>
    protected override void Lazy(GamePlayer player)
    {
        var ours = player.Find<ItemParentBehaviour>();
        var board = player.Find<DrawLineManager>().Transform;
        var seat = PlaceOf(ours.Rider);
        // Picks the two wheels nearest to the seat, then sorts them from left to right so that the
        // stroke does not cross itself. With wheels at x -1.15, -0.5, 0.15 and 0.8 at one height
        // and the seat at -0.2, it takes -0.5 and 0.15. There must be at least two wheels.
        var wheels = ours.ballList.OfType<WheelController>().Select(PlaceOf).OrderBy(place => Vector2.Distance(place, seat)).Take(2).OrderBy(place => place.X)
            .ToList();
        var arm = ours.ballList.OfType<ArmController>().Select(PlaceOf).MinBy(place => Vector2.Distance(place, seat));
        Draw(player, [wheels[0], seat - new Vector2(0, 0.1f), wheels[1], arm]);
        Fight(player, null);

        Vector2 PlaceOf(BaseNode node) => board.ToLocal(node.Transform.Position).AsVector2();
    }

    public static void Draw(GamePlayer player, params List<Vector2>[] lines)
    {
        var board = player.Find<DrawLineManager>().Transform;
        foreach (var line in lines)
        {
            player.Drag(2, [.. line.Select(point => player.PointOf(board.ToWorld(new(point, 0))))]);
            // Addtb counts beads up when they are planned and down as they are laid, so zero means
            // that the stroke is complete and the next one may begin.
            player.Until(() => player.Find<GameManager>().isCreatBall == 0, 5, "the last bead");
        }

        player.Seconds(0.1f);
        player.Press("Fight!");
    }

    public static void Fight(GamePlayer player, CartsTactic? tactic)
    {
        player.Seconds(1);
        var fight = player.Find<GameManager>();
        var start = new Vector2(360, 300);
        var moved = 0f;
        var place = 0f;
        var back = 0f;
        // Wish goes from -1 to 1, so the finger stays between x 100 and 620. While nothing is
        // pressed it returns to the start.
        player.Follow(() => fight.GetIspress() ? start + new Vector2(260 * Wish(), 0) : start, () => fight.state != GameState.Battle, 70);

        float Wish()
        {
            // To the right is towards him, and below 0 on the track.
            var (ours, his) = (-fight.itemParent.Rider.Transform.Position.Z, -fight.enemyController.Rider.Transform.Position.Z);
            // Makes for place 2 and stays there: from 0 it goes at full speed, at 1.7 with 0.3,
            // and at 2.5 it backs off with -0.5.
            if (tactic == CartsTactic.Push) return Math.Clamp(2 - ours, -1, 1);
            if (tactic == CartsTactic.Shoot) return ours < -fight.LB.Position.Z ? 1 : his - ours < 3 ? -1 : 0.06f;
            if (tactic == CartsTactic.Stand) return 0.06f;
            // Whoever is stuck takes another run.
            var now = player.World.Clock.Time;
            if (MathF.Abs(ours - place) > 0.3f)
            {
                moved = now;
                place = ours;
            }

            // Stuck since second 10, it backs off a little after 11.5 for 0.8 seconds. Setting
            // moved anew keeps it from starting over in each frame.
            if (now - moved > 1.5f)
            {
                moved = now;
                back = now + 0.8f;
            }

            return now < back ? -1 : 1;
        }
    }
}
