using static Skin.Shape;

namespace Skin;

/// <summary>What cars race over, seen from above: two roads that cross, and land between them. Each goes on without an end.</summary>
internal static class ChaseGround
{
    /// <summary>About 35 dots are one step of a toy.</summary>
    private const float Size = 1440;

    private const float Middle = Size / 2;
    private const float Road = 250;
    private const float Kerb = 14;

    private static readonly Shape Bend = Box(Road / 2, Road / 2) - Dot(Road / 2).At(Road / 4, Road / 4);

    /// <summary>Both ways, with round corners where they meet.</summary>
    private static readonly Shape Crossing =
        Box(Road, Size + 2 * Kerb) + Box(Size + 2 * Kerb, Road) + Bend.At(Road * .75f, Road * .75f).Around(4);

    private static readonly Shape Leaf = Line("M-8 6Q-8 -3 -12 -8M0 6V-12M8 6Q8 -3 12 -8", 4.5f);

    [Pictures]
    public static IEnumerable<Picture> All =>
    [
        Land("meadow", 0x93D05F, 0x86C957, new(0xBFB2C9, 0xE4D9E6), PaintMeadow),
        Land("town", 0xD9CDE4, 0xCFC1DC, new(0xA79BB9, 0xF6ECF5), PaintTown),
        Land("snow", 0xEFF5FD, 0xDFEAF8, new(0xC3CDE6, 0xFFFFFF), PaintSnow),
        Land("desert", 0xF6D598, 0xF0C987, new(0xDDA873, 0xFBE4B8), PaintDesert),
        new("chase/beam", 300, 400, PaintBeam) { Overhang = new(20) },
    ];

    private sealed record RoadLook(ToyColor Surface, ToyColor Edge);

    private static Picture Land(string name, ToyColor ground, ToyColor patch, RoadLook road, Action<SKCanvas, Random> scatter) =>
        new("chase/" + name, Size, Size, (canvas, frame) =>
        {
            canvas.Box(frame, 0, ground);
            // What sticks out on one side comes in again on the other.
            foreach (var (x, y) in from x in new[] { -Size, 0, Size } from y in new[] { -Size, 0, Size } select (x, y))
            {
                canvas.Save();
                canvas.Translate(frame.Left + x, frame.Top + y);
                var random = new Random(11);
                foreach (var place in Spread(random, 3, .9f))
                    canvas.Draw(Oval(380, 250).Turned(random.Next(180)).At(place.X, place.Y), patch);
                scatter(canvas, random);
                canvas.Restore();
            }

            canvas.Save();
            canvas.Translate(frame.MidX, frame.MidY);
            PaintRoad(canvas, road);
            canvas.Restore();
        }) { Overhang = default, Endless = Endless.Everywhere };

    private static void PaintRoad(SKCanvas canvas, RoadLook look)
    {
        canvas.Draw(Crossing, look.Edge.Line(2 * Kerb));
        canvas.Draw(Crossing, look.Surface);
        // Half a gap at each end, so that the next tile goes on with the other half.
        const int dashes = 12;
        for (var i = 0; i < dashes; i++)
        {
            var along = (i + .5f) * Size / dashes - Middle;
            if (MathF.Abs(along) < Road) continue;
            canvas.Draw(Box(14, 62, 7).At(0, along) + Box(62, 14, 7).At(along, 0), look.Edge);
        }

        var stripes = Box(22, 64, 8).At(-88, -Road * .86f);
        for (var i = 0; i < 5; i++) canvas.Draw(stripes.At(i * 44, 0).Around(4), look.Edge);
    }

    /// <summary>What the lamps of a car throw before it.</summary>
    private static void PaintBeam(SKCanvas canvas, SKRect frame) =>
        canvas.Draw(Solid("M120 400L10 60Q150 -40 290 60L180 400Z").At(frame.Left, frame.Top), Brush.Down(LampLight).Opacity(0, .1f, .3f, .6f, 1).Soft(26));

    private static void PaintMeadow(SKCanvas canvas, Random random)
    {
        foreach (var place in Spread(random, 17)) canvas.Draw(Leaf.Scaled(.75f).At(place.X, place.Y), 0x6CBB58);
        foreach (var place in Spread(random, 9))
        {
            ToyColor petals = random.Next(3) switch { 0 => White, 1 => Rose, _ => Lemon };
            foreach (var (x, y) in new[] { (0, 0), (23, 12), (-9, 24) })
            {
                canvas.Draw(Dot(4.2f).At(0, -6).Around(5).At(place.X + x, place.Y + y), petals);
                canvas.Dot(place.X + x, place.Y + y, 3.6f, Marigold);
            }
        }
    }

    private static void PaintTown(SKCanvas canvas, Random random)
    {
        const int stones = 18;
        const float side = Size / stones;
        for (var i = 0; i < stones * stones; i++)
        {
            var tile = SKRect.Create(i % stones * side + 3, i / stones * side + 3, side - 6, side - 6);
            if (random.Next(3) == 0) canvas.Box(tile, 12, random.Next(2) == 0 ? 0xE3D8EC : 0xC8B9D8);
        }

        // Lawns between the stones.
        foreach (var (x, y) in from x in new[] { 2, 14 } from y in new[] { 2, 14 } select (x, y))
        {
            var lawn = SKRect.Create(x * side, y * side, 2 * side, 2 * side).Shrink(-.6f * side);
            canvas.Box(lawn, 44, 0xF6ECF5);
            canvas.Box(lawn.Shrink(12), 34, 0x8ECB6B);
            canvas.Draw((Dot(9).At(0, -13).Around(5) + Dot(9).At(60, 37) + Dot(9).At(-52, 40)).At(lawn.MidX, lawn.MidY), Rose);
        }
    }

    private static void PaintSnow(SKCanvas canvas, Random random)
    {
        foreach (var place in Spread(random, 7))
            canvas.Draw(Line("M-46 0Q-20 -16 8 -4T52 -6", 7).Turned(random.Next(-14, 14)).At(place.X, place.Y), 0xD3E1F4);
        var flake = (Line("M0 0V-17M-6 -13L0 -8L6 -13", 3.6f)).Around(6);
        foreach (var place in Spread(random, 4)) canvas.Draw(flake.Turned(random.Next(60)).At(place.X, place.Y), White);
    }

    private static void PaintDesert(SKCanvas canvas, Random random)
    {
        foreach (var place in Spread(random, 7))
            canvas.Draw(Line("M-70 4Q-36 -18 0 0T70 -4", 8).At(place.X, place.Y), 0xE7BB77);
        foreach (var place in Spread(random, 5))
        {
            canvas.Draw(Oval(40, 30).At(place.X + 3, place.Y + 5), 0xD79E64);
            canvas.Draw(Oval(38, 27).At(place.X, place.Y), 0xEFC9A0);
        }
    }

    /// <summary>Evenly spread places, none close to another.</summary>
    private static IEnumerable<SKPoint> Spread(Random random, int rows, float freedom = .6f)
    {
        var cell = Size / rows;
        for (var i = 0; i < rows * rows; i++)
            yield return new((i % rows + freedom * random.NextSingle()) * cell, (i / rows + freedom * random.NextSingle()) * cell);
    }
}
