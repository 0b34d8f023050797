namespace Client.Games;

/// <summary>Finds a soft way from height to height that keeps away from all cactuses: as a person does who looks ahead.</summary>
internal sealed class PenguinWay
{
    private const float Step = 1, Lowest = 1.5f, Highest = 16, Rise = 0.4f;

    /// <summary>He rolls on top of the line, and needs room.</summary>
    private const float Above = 2, Room = 3.1f;

    private readonly float[] heights;

    public PenguinWay(IEnumerable<Bounds> cactuses, float length)
    {
        var all = cactuses.ToArray();
        var rows = (int)((Highest - Lowest) / Rise) + 1;
        var columns = (int)(length / Step) + 12;
        var cost = new float[columns, rows];
        var from = new int[columns, rows];
        for (var x = columns - 1; x >= 0; x--)
            for (var row = 0; row < rows; row++)
            {
                var place = new Vector2(x * Step, Lowest + row * Rise + Above);
                var danger = all.Sum(cactus =>
                    MathF.Max(0, Room - Vector2.Distance(Vector2.Clamp(place, cactus.Min.AsVector2(), cactus.Max.AsVector2()), place)) * 50);
                var best = x == columns - 1 ? 0 : float.MaxValue;
                for (var next = Math.Max(0, row - 1); x < columns - 1 && next <= Math.Min(rows - 1, row + 1); next++)
                {
                    var rest = cost[x + 1, next] + MathF.Abs(next - row) * 0.3f;
                    if (rest < best)
                    {
                        best = rest;
                        from[x, row] = next;
                    }
                }

                // Neither near to the water nor far up.
                cost[x, row] = best + danger + MathF.Abs(place.Y - 8) * 0.05f;
            }

        heights = new float[columns];
        for (var (x, row) = (0, (int)((6.5f - Lowest) / Rise)); x < columns; x++)
        {
            heights[x] = Lowest + row * Rise;
            row = from[x, row];
        }
    }

    public float At(float x)
    {
        var place = Math.Clamp(x / Step, 0, heights.Length - 2);
        return float.Lerp(heights[(int)place], heights[(int)place + 1], place % 1);
    }
}
