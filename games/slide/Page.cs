using DiviveZeri.Dezi;

namespace Client.Games;

public sealed class SlidePage : GamePage
{
    public override string Name => "slide";

    public override string About => "fling a ball round all corners into the hole";

    public override Tile Tile => new("Hole Story", "golf flag", "orange", "Skill");

    public override GameEntry Game => DeziEnter.Instance;

    public override int Levels => 8;

    public override LossText Loss => new("So close!", "The ball has run out of hearts.", "Walls are friends: let the ball bounce off them.");

    public override string[] Crew => ["clown", "girl", "professor"];

    /// <summary>Hearts that were saved.</summary>
    public override int CountStars(float seconds) => Game.World?.Find<DeziLevel_Ball>() is { IsDestroyed: false } ball ? Math.Clamp(3 - ball.lost, 1, 3) : 1;

    protected override void Win(GamePlayer player) => Play(player, part => part.solution);

    /// <summary>Too softly, again and again.</summary>
    protected override void Lose(GamePlayer player) => Play(player, _ => new(0, 0.15f));

    /// <param name="shot">Degrees to the right of straight ahead, and the strength.</param>
    public static void Play(GamePlayer player, Func<DeziQuibLevelPart, Vector2> shot)
    {
        var (level, ball) = (player.Find<DeziQuibLevel>(), player.Find<DeziLevel_Ball>());
        while (true)
        {
            player.Until(() => IsOver(ball) || (ball.canAim && !ball.fired), 40, "the next shot");
            if (IsOver(ball)) return;
            player.Seconds(0.5f);
            if (level.curPart.GetBelow<CObjectPingPong>() is { } block)
            {
                // From the middle it needs as long to get out of the way as the ball to get there.
                var side = MathF.Sign(block.Transform.LocalPosition.X);
                player.Until(() => MathF.Sign(block.Transform.LocalPosition.X) != side, 5, "a free way");
            }

            Shoot(player, shot(level.curPart));
        }
    }

    public static void Shoot(GamePlayer player, Vector2 shot)
    {
        var screen = player.World.Device.ScreenSize;
        var (sin, cos) = MathF.SinCos(shot.X * MathF.PI / 180);
        var pull = new Vector2(sin, cos) * (shot.Y * 0.2f * MathF.Sqrt(screen.X * screen.Y));
        var finger = screen * new Vector2(0.5f, 0.5f);
        player.Drag(0.4f, finger, finger - pull);
    }

    private static bool IsOver(DeziLevel_Ball ball) => ball.IsDestroyed || ball.rb!.Frozen == Axes.All;
}
