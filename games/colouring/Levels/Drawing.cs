using Skin;
using SkiaSharp;

namespace Content.ColouringGame;

/// <summary>An edge to trace, and what it encloses. Both count from the middle of the page, y down, in dots of a page of 560 x 480.</summary>
/// <param name="Edge">In the letters of SVG.</param>
public sealed record Part(string Edge)
{
    /// <summary>What can be coloured. Nothing for a mere line.</summary>
    public Shape? Area { get; init; }

    /// <summary>Three of the palette, the best one first.</summary>
    public (int, int, int) Colors { get; init; }
}

/// <summary>A picture to trace and to colour: what lies in front hides what is behind.</summary>
/// <param name="Parts">From the back.</param>
/// <param name="Details">What is there from the start, so that one knows the picture at once: faces.</param>
public sealed record Drawing(string Name, Part[] Parts, Shape Details)
{
    /// <summary>Between points of an edge.</summary>
    private const float Step = 5;

    /// <summary>Edges on an edge in front are still seen.</summary>
    private const float Rim = 7;

    /// <summary>Whatever remains of hidden edges and is shorter is none.</summary>
    private const float Shortest = 30;

    public string Place { get; init; } = "playroom";

    /// <summary>Wax on a dark page.</summary>
    public bool IsDark { get; init; }

    public float Turn { get; init; }

    public float Size { get; init; } = 1;

    /// <summary>What one sees of each area.</summary>
    public IEnumerable<(Shape Area, (int, int, int) Colors)> Pieces =>
        Parts.Index().Where(static part => part.Item.Area is not null).Select(part => (Fit(part.Item.Area! - InFront(part.Index, 0)), part.Item.Colors));

    /// <summary>What one sees of each edge, from the back.</summary>
    public IEnumerable<Vector3[]> Ways => Parts.Index().SelectMany(part => Visible(part.Item.Edge, InFront(part.Index, Rim)));

    public Shape Face => Fit(Details);

    /// <summary>Round everything.</summary>
    public IEnumerable<Vector3[]> Outline =>
        Visible(Fit(Parts.Where(static part => part.Area is not null).Aggregate(Nothing, static (all, part) => all + part.Area!)).Path, Nothing, fits: true);

    private static Shape Nothing => Shape.Solid("");

    /// <summary>The part of a shape that lies in another one.</summary>
    public static Shape Cut(Shape shape, Shape inside) => shape - (shape - inside);

    private Shape Fit(Shape shape) => shape.Scaled(Size).Turned(Turn);

    private Shape InFront(int part, float rim) =>
        Parts.Skip(part + 1).Where(static other => other.Area is not null)
            .Aggregate(Nothing, (all, other) => all + (rim > 0 ? other.Area! - other.Area!.Fat(rim) : other.Area!));

    private IEnumerable<Vector3[]> Visible(string edge, Shape front) => Visible(Shape.Solid(edge).Path, front, fits: false);

    private IEnumerable<Vector3[]> Visible(SKPath edge, Shape front, bool fits)
    {
        using var measure = new SKPathMeasure(edge);
        do
        {
            var runs = new List<List<SKPoint>>();
            var run = default(List<SKPoint>);
            var count = (int)MathF.Ceiling(measure.Length / Step);
            for (var i = 0; i <= count; i++)
            {
                var point = measure.GetPosition(measure.Length * i / count);
                if (front.Path.Contains(point.X, point.Y))
                {
                    run = null;
                    continue;
                }

                if (run is null) runs.Add(run = []);
                run.Add(point);
            }

            // What goes on over the start of a ring is one way.
            if (runs.Count > 1 && SKPoint.Distance(runs[^1][^1], runs[0][0]) < 1)
            {
                runs[^1].AddRange(runs[0].Skip(1));
                runs.RemoveAt(0);
            }

            foreach (var way in runs)
                if (way.Count * Step > Shortest) yield return [.. way.Select(point => Local(point, fits))];
        }
        while (measure.NextContour());
    }

    private Vector3 Local(SKPoint point, bool fits)
    {
        var at = fits ? point : SKMatrix.CreateRotationDegrees(Turn).MapPoint(point.X * Size, point.Y * Size);
        return new(at.X / 100, -at.Y / 100, 0);
    }
}
