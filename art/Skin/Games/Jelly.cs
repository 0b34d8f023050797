using static Skin.Shape;

namespace Skin;

/// <summary>A piece of jelly, made of cubes: "#.", "##" is a corner.</summary>
/// <param name="Face">The cube that looks at us, from the upper left; with halves between two.</param>
public sealed record Jelly(string Name, ToyColor Color, (float X, float Y) Face, params string[] Rows)
{
    /// <summary>The side of a cube.</summary>
    public const float Cube = 100;

    private const float Corner = 38;

    /// <summary>So much above the middle of their cube are the eyes.</summary>
    private const float EyesLift = 2;

    /// <summary>Round the face.</summary>
    private static readonly (float X, float Y, float Size)[] Bubbles = [(-34, 30, 4), (33, -27, 3), (38, 33, 3)];

    public static readonly IReadOnlyList<Jelly> All =
    [
        new("cube", Lemon, (0, 0), "#"),
        new("bar", Orange, (1, 0), "###"),
        new("corner", Sky, (0, 1), "#.", "##"),
        new("bowl", Violet, (1, 1), "#.#", "###"),
        new("hook", 0x3CCB8F, (1, 1), "#..", "###"),
        new("block", Cherry, (.5f, .5f), "##", "##"),
        new("step", 0x2FB5C4, (1, .5f), ".##", "##."),
        new("tee", 0xFF86B0, (1, 1), ".#.", "###"),
        new("arch", 0x8C86EE, (1, 0), "###", "#.#", "#.#"),
        new("ball", 0xF9A63A, (.5f, .5f), "##", "##") { IsRound = true },
    ];

    [Pictures]
    internal static IEnumerable<Picture> Pictures =>
    [
        .. All.Select(jelly => Picture.Centered($"jelly/{jelly.Name}", jelly.Width * Cube, jelly.Height * Cube, jelly.Paint)),
        .. All.Select(jelly => Picture.Centered($"jelly/{jelly.Name} without eyes", jelly.Width * Cube, jelly.Height * Cube, jelly.PaintBody)),
        Picture.Centered("jelly/eyes", 60, 40, canvas => PaintEyes(canvas, 0, 0)),
        new("jelly/glass", 200, 200, PaintGlass) { Borders = new(70, 40, 70, 80) },
        new("jelly/shelf", 120, 60, PaintShelf) { Borders = new(40, 28, 40, 28), Overhang = new(12, 4, 12, 20) },
        new("jelly/plate", 100, 100, PaintPlate) { Borders = new(36) },
        new("jelly/post", 40, 40, (canvas, frame) => PaintBlock(canvas, frame, 0x5E9FD0, Brush.Down(White, 0xCFE8FA))) { Borders = new(10) },
        new("jelly/ice", 40, 40, (canvas, frame) => PaintBlock(canvas, frame, 0x2388C8, Brush.Down(0xB9F0FF, 0x5CC4F0))) { Borders = new(10) },
        new("jelly/plank", 40, 40, (canvas, frame) => PaintBlock(canvas, frame, DarkWood, Brush.Down(0xF0C084, Plank))) { Borders = new(10) },
        Picture.Centered("jelly/peg", 100, 100, PaintPeg),
        Picture.Centered("jelly/marble", 100, 100, PaintMarble),
        Picture.Centered("jelly/hinge", 26, 26, PaintHinge),
        Picture.Centered("jelly/dash", 42, 13, canvas => canvas.Draw(Box(40, 12, 6), White)),
        Picture.Centered("jelly/beam", 40, 100, canvas => canvas.Draw(Box(40, 100), Brush.Down(White).Opacity(.42f, .2f, 0))),
    ];

    /// <summary>A ball as wide as its cubes.</summary>
    public bool IsRound { get; init; }

    /// <summary>Of how many cubes it is made.</summary>
    public int Size => Rows.Sum(row => row.Count('#'));

    public int Width => Rows[0].Length;

    public int Height => Rows.Length;

    private Shape Body => IsRound ? Dot(Width * Cube / 2) : (
        from y in Enumerable.Range(0, Height)
        from x in Enumerable.Range(0, Width)
        where Has(x, y)
        select Box(Cube, Cube).At(Middle(x, Width), Middle(y, Height))).Aggregate((one, other) => one + other).Rounded(Corner);

    /// <summary>The corners of its edge, in cubes round its middle, y up.</summary>
    public IReadOnlyList<(float X, float Y)> Outline
    {
        get
        {
            // Each cube has four sides; those between two cubes are left out, and the others form a ring.
            var sides = new Dictionary<(int X, int Y), (int X, int Y)>();
            for (var y = 0; y < Height; y++)
                for (var x = 0; x < Width; x++)
                {
                    if (!Has(x, y)) continue;
                    if (!Has(x, y - 1)) sides[(x, y)] = (x + 1, y);
                    if (!Has(x + 1, y)) sides[(x + 1, y)] = (x + 1, y + 1);
                    if (!Has(x, y + 1)) sides[(x + 1, y + 1)] = (x, y + 1);
                    if (!Has(x - 1, y)) sides[(x, y + 1)] = (x, y);
                }

            var corners = new List<(float, float)>();
            var start = sides.Keys.First();
            var before = sides.Keys.First();
            for (var place = sides[start]; ; (before, place) = (place, sides[place]))
            {
                var next = sides[place];
                if (next.X - place.X != place.X - before.X || next.Y - place.Y != place.Y - before.Y)
                    corners.Add((place.X - Width / 2f, Height / 2f - place.Y));
                if (place == start) return corners;
            }
        }
    }

    /// <summary>Between its eyes, in cubes from its middle, y up.</summary>
    public (float X, float Y) Brow => (Middle(Face.X, Width) / Cube, (EyesLift - Middle(Face.Y, Height)) / Cube);

    private bool Has(int x, int y) => x >= 0 && y >= 0 && x < Width && y < Height && Rows[y][x] == '#';

    private static float Middle(float index, int count) => (index - (count - 1) / 2f) * Cube;

    private void Paint(SKCanvas canvas)
    {
        PaintBody(canvas);
        PaintEyes(canvas, Middle(Face.X, Width), Middle(Face.Y, Height) - EyesLift);
    }

    private void PaintBody(SKCanvas canvas)
    {
        var body = Body;
        canvas.Draw(body, Color.Mix(Ink, .2f));
        canvas.Draw(Cut(body, body.At(0, -7)), Brush.Down(Color.Lighter(.42f), Color, Color.Lighter(.2f)));
        // Light gathers inside, and lies on the upper edges.
        canvas.Draw(Shrunk(body, 15), Brush.Down(White).Opacity(.05f, 0, .34f));
        var rim = Shrunk(body, 11);
        canvas.Draw(rim - rim.At(3, 9), White.Opacity(.8f).Soft(3));
        foreach (var (x, y, size) in Bubbles) canvas.Dot(Middle(Face.X, Width) + x, Middle(Face.Y, Height) + y, size, White.Opacity(.4f));
        var middle = Middle(Face.X, Width);
        var mouth = Middle(Face.Y, Height) + 13;
        foreach (var side in new[] { -1, 1 }) canvas.Draw(Oval(15, 9).At(middle + side * 29, mouth + 1), ((ToyColor)0xFF6F91).Opacity(.55f));
        canvas.Draw(Line("M-8 0Q0 9 8 0", 4.5f).At(middle, mouth), Ink);
    }

    private static void PaintEyes(SKCanvas canvas, float x, float y)
    {
        foreach (var side in new[] { -1, 1 })
        {
            canvas.Draw(Oval(13, 19).At(x + side * 17, y), Ink);
            canvas.Dot(x + side * 17 - 2, y - 5, 3.2f, White);
        }
    }

    /// <summary>Two thick walls and a floor, open above.</summary>
    private static void PaintGlass(SKCanvas canvas, SKRect frame)
    {
        const float wall = 22;
        canvas.Save();
        canvas.ClipRect(frame.Trim(top: wall / 2, left: -2, right: -2, bottom: -2));
        var tall = frame.Trim(top: -100);
        canvas.Box(tall.Shrink(wall / 2), 44, White.Opacity(.3f));
        canvas.Box(tall.Shrink(wall / 2), 44, ((ToyColor)0x8FC4E8).Line(wall));
        canvas.Box(tall.Shrink(wall / 2 - 2), 44, ((ToyColor)0xEAF8FF).Line(wall - 7));
        canvas.Restore();
        foreach (var x in new[] { frame.Left + wall / 2, frame.Right - wall / 2 })
        {
            canvas.Dot(x, frame.Top + wall / 2, wall / 2 + 3, 0x8FC4E8);
            canvas.Dot(x, frame.Top + wall / 2 - 1, wall / 2, 0xEAF8FF);
        }
    }

    /// <summary>What stands, hangs or lies in a glass.</summary>
    private static void PaintBlock(SKCanvas canvas, SKRect frame, ToyColor edge, Brush inside)
    {
        canvas.Box(frame, 10, edge);
        canvas.Box(frame.Shrink(4), 7, inside);
    }

    private static void PaintPeg(SKCanvas canvas)
    {
        canvas.Draw(Dot(50), 0x5E9FD0);
        canvas.Draw(Dot(45), Brush.Down(White, 0xD9EEFB));
    }

    /// <summary>A wooden one, in the colours of all that can be moved.</summary>
    private static void PaintMarble(SKCanvas canvas)
    {
        canvas.Draw(Dot(50), DarkWood);
        canvas.Draw(Dot(46), Brush.Down(0xF0C084, Plank));
        canvas.Draw(Line("M-26 -14Q0 -30 26 -14M-34 4Q0 -12 34 4M-28 24Q0 10 28 24", 4), DarkWood.Opacity(.4f));
        canvas.Dot(-14, -26, 7, White.Opacity(.7f));
    }

    private static void PaintHinge(SKCanvas canvas)
    {
        canvas.Draw(Dot(13), DarkWood);
        canvas.Draw(Dot(8), 0xFFD98A);
    }

    private static void PaintPlate(SKCanvas canvas, SKRect frame)
    {
        canvas.Box(frame, 30, DarkWood.Opacity(.55f));
        canvas.Box(frame.Trim(top: 6), 28, Brush.Down(0xFFE9C9, Cream));
    }

    private static void PaintShelf(SKCanvas canvas, SKRect frame)
    {
        canvas.Box(frame.Lower(6), 24, Ink.Opacity(.3f).Soft(14));
        canvas.Box(frame, 24, DarkWood);
        canvas.Box(frame.Trim(bottom: 9), 24, Brush.Down(0xF0C084, Plank));
        canvas.Box(frame.Trim(bottom: 9).Shrink(8), 17, ((ToyColor)0xC98A4C).Opacity(.35f));
    }

    private static Shape Shrunk(Shape shape, float by) => shape - shape.Fat(2 * by);

    /// <summary>What both have.</summary>
    private static Shape Cut(Shape one, Shape other) => one - (one - other);
}
