namespace ZiredozEdarazEnter;

/// <summary>Where a shot goes. The line that one sees while aiming and the bubble that flies ask the same, so it lands where it was shown.</summary>
public sealed class Shot
{
    /// <summary>Where the middle of a bubble turns round at the sides.</summary>
    private const float Wall = 3.515f;

    /// <summary>From middle to middle when two touch. A little less than they are wide: one gets through a gap as wide as a bubble.</summary>
    private const float Touch = 0.6f;

    private const int MostBounces = 8;

    private readonly List<Vector2> bubbles = [];

    /// <summary>Its corners, from the cannon to where it stops.</summary>
    public List<Vector2> Way { get; } = [];

    /// <summary>Where it comes to rest; none when it leaves the picture.</summary>
    public Square? Cell { get; private set; }

    /// <param name="burns">It flies through all bubbles.</param>
    public void Aim(creatorBall grid, Vector2 from, Vector2 towards, bool burns = false)
    {
        bubbles.Clear();
        if (!burns)
            foreach (var ball in grid.Balls) bubbles.Add(new(ball.square!.Transform.Position.X, ball.square.Transform.Position.Y));
        Trace(Way, bubbles, grid.Top, from, towards);
        Cell = creatorBall.IsRound && Way[^1].Y >= grid.Top - 0.01f ? null : grid.FreeSquare(Way[^1]);
    }

    /// <summary>Finds the corners of a way from wall to wall, until a bubble or the border above is touched.</summary>
    public static void Trace(List<Vector2> corners, List<Vector2> bubbles, float top, Vector2 from, Vector2 towards)
    {
        corners.Clear();
        corners.Add(from);
        var way = Vector2.Normalize(towards - from);
        for (var bounce = 0; bounce <= MostBounces; bounce++)
        {
            var length = way.Y > 0 ? (top - from.Y) / way.Y : float.PositiveInfinity;
            var toWall = way.X == 0 ? float.PositiveInfinity : (MathF.Sign(way.X) * Wall - from.X) / way.X;
            var isWall = toWall < length;
            length = Math.Min(length, toWall);
            foreach (var bubble in bubbles)
                if (Distance(bubble - from, way) is { } far && far < length)
                {
                    length = far;
                    isWall = false;
                }

            from += way * length;
            corners.Add(from);
            if (!isWall) return;
            way.X = -way.X;
        }
    }

    /// <summary>How far one gets before a bubble that lies there is touched.</summary>
    private static float? Distance(Vector2 there, Vector2 way)
    {
        var along = Vector2.Dot(there, way);
        var beside = there.LengthSquared() - along * along;
        return along <= 0 || beside >= Touch * Touch ? null : Math.Max(0, along - MathF.Sqrt(Touch * Touch - beside));
    }
}
