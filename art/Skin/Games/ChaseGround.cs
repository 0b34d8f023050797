using static Skin.Shape;

namespace Skin;

/// <summary>
/// What cars race over, seen from above: streets that cross, and four blocks between them. Each goes on without an end.
/// What stands on the blocks is written with the levels.
/// </summary>
internal static partial class ChaseGround
{
    /// <summary>About 35 dots are one unit of the game.</summary>
    private const float Size = 1440;

    private const float Middle = Size / 2;
    private const float Kerb = 12;

    /// <summary>Half the width of a block.</summary>
    private const float Half = 236;

    [Pictures]
    public static IEnumerable<Picture> All =>
    [
        Land("farm", new(0x8FCB5C, 0x80BF52), Lane(0xDDBB87, 0xEFD9AC, 0xA6C970, 0xD5B27E), PaintFarm),
        Land("fair", new(0x7D4A98, 0x73428E), Promenade(0xB983CC, 0x9A66B4, 0xFFE08A), PaintFair),
        Land("winter", new(0xE6EEFC, 0xD5E1F7), Ploughed(0x9DB0DE, 0xF9FCFF, 0x8498CC), PaintWinter),
        Land("market", new(0xE6D6C8, 0xDECBBD), Street(0xB7A9C6, 0xFBF0E2, 0xDCD1E4), PaintMarket),
        Land("harbour", new(0x63CBEA, 0x57C0E3), Pier(0xD9A467, 0xC48D52, 0xF0C68C), PaintHarbour),
        Land("desert", new(0xF2C07C, 0xEBB26C), Lane(0xDE9A63, 0xF6D49B, 0xEFC083, 0xD38E59), PaintDesert),
        Land("playroom", new(0xE3AE74, 0xDBA368), Street(0x7D8AC0, 0xFFF3D6, 0xFFFFFF), PaintPlayroom),
        Land("moon", new(0x7F97C8, 0x748CBF), Promenade(0x4C5A98, 0x3F4C88, 0x7DF2E6), PaintMoon),
        new("chase/beam", 300, 400, PaintBeam) { Overhang = new(20) },
        new("chase/crack", 240, 240, PaintHole) { Overhang = new(4) },
    ];

    /// <param name="Color">Of what nothing else covers.</param>
    private sealed record Soil(ToyColor Color, ToyColor Patch);

    private static Picture Land(string name, Soil soil, Action<SKCanvas> ways, Action<SKCanvas, Random> paintBlocks) =>
        new("chase/" + name, Size, Size, (canvas, frame) =>
        {
            canvas.Box(frame, 0, soil.Color);
            // What sticks out on one side comes in again on the other.
            foreach (var (x, y) in from x in new[] { -Size, 0, Size } from y in new[] { -Size, 0, Size } select (x, y))
            {
                canvas.Save();
                canvas.Translate(frame.Left + x, frame.Top + y);
                var random = new Random(11);
                foreach (var place in Spread(random, 5, .9f)) canvas.Draw(Oval(250, 170).Turned(random.Next(180)).At(place.X, place.Y), soil.Patch);
                canvas.Restore();
            }

            canvas.Save();
            canvas.Translate(frame.Left, frame.Top);
            paintBlocks(canvas, new(7));
            canvas.Restore();
            foreach (var (x, y) in from x in new[] { 0, Middle, Size } from y in new[] { 0, Middle, Size } select (x, y))
            {
                canvas.Save();
                canvas.ClipRect(SKRect.Create(frame.Left + x - Middle / 2, frame.Top + y - Middle / 2, Middle, Middle));
                canvas.Translate(frame.Left + x, frame.Top + y);
                ways(canvas);
                canvas.Restore();
            }
        }) { Overhang = default, Endless = Endless.Everywhere };

    /// <summary>A crossing and half of the way to the next ones.</summary>
    private static Shape Crossing(float width)
    {
        var bend = Box(width / 2, width / 2) - Dot(width / 2).At(width / 4, width / 4);
        return Box(width, Middle + 60) + Box(Middle + 60, width) + bend.At(width * .75f, width * .75f).Around(4);
    }

    private static Action<SKCanvas> Street(ToyColor surface, ToyColor kerb, ToyColor marks)
    {
        const float width = 196;
        var crossing = Crossing(width);
        return canvas =>
        {
            canvas.Draw(crossing, kerb.Line(2 * Kerb));
            canvas.Draw(crossing, surface);
            for (var i = 0; i < 3; i++) canvas.Draw(Box(11, 46, 5).At(0, width * .5f + 92 + i * 80).Around(4), marks);
            for (var i = 0; i < 5; i++) canvas.Draw(Box(17, 46, 6).At((i - 2) * width * .185f, width * .5f + 34).Around(4), marks);
        };
    }

    /// <summary>A way on which wheels have left two tracks.</summary>
    private static Action<SKCanvas> Lane(ToyColor surface, ToyColor edge, ToyColor middle, ToyColor track)
    {
        var crossing = Crossing(186);
        return canvas =>
        {
            canvas.Draw(crossing, edge.Line(2 * Kerb));
            canvas.Draw(crossing, surface);
            foreach (var aside in new[] { -46, 46 }) canvas.Draw(Box(25, Middle + 4).At(aside, 0) + Box(Middle + 4, 25).At(0, aside), track);
            for (var i = 0; i < 4; i++) canvas.Draw(Box(30 - i % 2 * 9, 54, 12).At(i % 2 * 6 - 3, 128 + i * 66).Around(4), middle);
            foreach (var (x, y) in new[] { (78, 170), (-80, 250), (74, 330), (-76, 150) }) canvas.Draw(Oval(17, 13).At(x, y).Around(4), edge);
        };
    }

    /// <summary>Paved in rings, with lights along both sides.</summary>
    private static Action<SKCanvas> Promenade(ToyColor surface, ToyColor joint, ToyColor lights)
    {
        var crossing = Crossing(196);
        return canvas =>
        {
            canvas.Draw(crossing, joint.Line(2 * Kerb));
            canvas.Draw(crossing, surface);
            canvas.Draw(Ring(66, 7) + Ring(24, 7), joint);
            for (var i = 0; i < 5; i++) canvas.Draw(Box(150, 7, 3).At(0, 118 + i * 58).Around(4), joint);
            for (var i = 0; i < 4; i++)
            {
                var lamps = (Dot(9).At(-98, 168 + i * 60) + Dot(9).At(98, 168 + i * 60)).Around(4);
                canvas.Draw(lamps, lights.Line(16).Opacity(.35f).Soft(8));
                canvas.Draw(lamps, lights);
            }
        };
    }

    /// <summary>Where snow was pushed aside.</summary>
    private static Action<SKCanvas> Ploughed(ToyColor surface, ToyColor bank, ToyColor track)
    {
        var crossing = Crossing(176);
        return canvas =>
        {
            canvas.Draw(crossing, bank.Line(48));
            canvas.Draw(crossing, surface);
            foreach (var aside in new[] { -42, 42 }) canvas.Draw(Box(20, Middle + 4).At(aside, 0) + Box(Middle + 4, 20).At(0, aside), track);
            for (var i = 0; i < 5; i++) canvas.Draw((Oval(30, 70).At(-90, 216 + i * 40) + Oval(28, 62).At(90, 212 + i * 41)).Around(4), bank);
        };
    }

    /// <summary>Planks on posts.</summary>
    private static Action<SKCanvas> Pier(ToyColor plank, ToyColor gap, ToyColor light)
    {
        const float half = 96;
        return canvas =>
        {
            var all = Box(2 * half, Middle) + Box(Middle, 2 * half);
            canvas.Draw(all.At(14, 18), ((ToyColor)0x2F8FBE).Opacity(.5f));
            canvas.Draw(all, gap);
            for (var i = 0; i < 7; i++)
            {
                var along = half + 19 + i * 38;
                canvas.Draw(Box(2 * half, 33, 5).At(0, along).Around(4), i % 3 == 1 ? light : plank);
            }

            for (var i = 0; i < 5; i++) canvas.Draw(Box(33, 2 * half - 8, 5).At((i - 2) * 38, 0), i % 2 == 0 ? plank : light);
            canvas.Draw((Dot(13).At(-half, 130) + Dot(13).At(half, 130) + Dot(13).At(-half, 330) + Dot(13).At(half, 330)).Around(4), gap.Darker());
            canvas.Draw((Dot(9).At(-half - 2, 127) + Dot(9).At(half - 2, 127) + Dot(9).At(-half - 2, 327) + Dot(9).At(half - 2, 327)).Around(4), light);
        };
    }

    /// <summary>What the lamps of a car throw before it.</summary>
    private static void PaintBeam(SKCanvas canvas, SKRect frame) =>
        canvas.Draw(Solid("M120 400L10 60Q150 -40 290 60L180 400Z").At(frame.Left, frame.Top), Brush.Down(LampLight).Opacity(0, .1f, .3f, .6f, 1).Soft(26));

    /// <summary>Where ice has given way.</summary>
    private static void PaintHole(SKCanvas canvas, SKRect frame)
    {
        var hole = Star(104, 9, .74f, 12).At(frame.MidX, frame.MidY);
        canvas.Draw(hole, 0xF6FBFF);
        canvas.Draw(Star(92, 9, .74f, 12).At(frame.MidX, frame.MidY), 0x3F8FD0);
        canvas.Draw(Star(70, 9, .74f, 12).At(frame.MidX + 5, frame.MidY + 8), 0x2F79BE);
    }

    /// <summary>The four blocks between the streets, each painted round its middle.</summary>
    private static void Blocks(SKCanvas canvas, params ReadOnlySpan<Action> paint)
    {
        for (var i = 0; i < 4; i++)
        {
            canvas.Save();
            canvas.Translate(Middle * (i % 2 + .5f), Middle * (i / 2 + .5f));
            paint[i]();
            canvas.Restore();
        }
    }

    private static SKRect Square(float half) => new(-half, -half, half, half);

    /// <summary>Rows of something that grows.</summary>
    private static void Field(SKCanvas canvas, ToyColor soil, ToyColor row, int rows = 9)
    {
        canvas.Box(Square(Half), 54, soil.Darker());
        canvas.Box(Square(Half - 9), 46, soil);
        canvas.Inside(Square(Half - 9), 46, () =>
        {
            var step = 2 * Half / rows;
            for (var i = 0; i < rows; i++)
            {
                var y = -Half + (i + .5f) * step;
                canvas.Draw(Line($"M{-Half - 9} {y}Q{-Half / 2} {y - 12} 0 {y}T{Half + 9} {y}", step * .5f), row);
            }
        });
    }

    private static void Pond(SKCanvas canvas, float width, float height, ToyColor shore, ToyColor water, ToyColor light)
    {
        canvas.Draw(Oval(width + 44, height + 44), shore);
        canvas.Draw(Oval(width, height), water.Darker());
        canvas.Draw(Oval(width - 14, height - 14).At(0, 5), water);
        canvas.Draw(Line($"M{-width * .3f} {-height * .12f}Q{-width * .15f} {-height * .2f} 0 {-height * .12f}M{width * .02f} {height * .14f}Q{width * .16f} {height * .06f} {width * .3f} {height * .14f}", 9), light);
    }

    private static void Tiles(SKCanvas canvas, float half, int count, ToyColor ground, ToyColor one, ToyColor other)
    {
        canvas.Box(Square(half), 40, ground);
        var side = 2 * (half - 12) / count;
        for (var i = 0; i < count * count; i++)
        {
            var tile = SKRect.Create(12 - half + i % count * side + 3, 12 - half + i / count * side + 3, side - 6, side - 6);
            canvas.Box(tile, 9, (i % count + i / count) % 2 == 0 ? one : other);
        }
    }

    private static void Flowers(SKCanvas canvas, Random random, int count, float reach = Half - 40)
    {
        for (var i = 0; i < count; i++)
        {
            var x = (random.NextSingle() * 2 - 1) * reach;
            var y = (random.NextSingle() * 2 - 1) * reach;
            ToyColor petals = random.Next(3) switch { 0 => White, 1 => Rose, _ => Lemon };
            canvas.Draw(Dot(5).At(0, -7).Around(5).At(x, y), petals);
            canvas.Dot(x, y, 4, Marigold);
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
