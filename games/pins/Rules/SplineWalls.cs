using Quib;

namespace DiviveZeri.JaroPinPuzzle.Build;

/// <summary>Something that a level makes from a line each time it is built.</summary>
public abstract class SplineComputeObject : QuibMono
{
    public Spline spline = new();

    /// <summary>It is made anew as soon as its line changes.</summary>
    public bool autoUpdate;

    public virtual void OnSplineChanged()
    {
        if (autoUpdate) FromData();
    }

    public virtual void OnRunGame() { }

    /// <summary>Takes away what was made.</summary>
    public virtual void ToData() { }

    public virtual void FromData() { }
}

/// <summary>The coins to draw from where a field names none.</summary>
public sealed class SplineSetTemplateMgr : QuibMonoSingleton<SplineSetTemplateMgr>
{
    public List<Level.YuanbaoLevel_Coin> coinList = [];

    /// <param name="random">Of whoever wants the same ones each time.</param>
    public Level.YuanbaoLevel_Coin GetRandomCoinType(Random? random = null) => coinList[random?.Next(coinList.Count) ?? World.Dice.Range(0, coinList.Count)];
}

/// <summary>A wall along a curve: what coins roll on, and what one sees of it.</summary>
public sealed class SplineSetEdgeCollider2d : SplineComputeObject
{
    private const float Step = 0.25f;
    private const int Round = 6;

    /// <summary>Lies on others: how wide it is, how far before them, and its colour.</summary>
    [Stored]
    public record struct Band(float Width, float Height, Color Color);

    public EdgeCollider2D? edgeCollider2D;
    public MeshRenderer? meshFilter;
    public List<Band> bands = [];

    public override void ToData() => (edgeCollider2D!.Points, meshFilter!.Mesh) = ([default], null);

    public override void FromData()
    {
        var count = Math.Max(2, (int)(spline.Length / Step));
        Vector2[] points = [.. Enumerable.Range(0, count + 1).Select(i => spline.At(i / (float)count).AsVector2())];
        edgeCollider2D!.Points = points;
        var mesh = new Mesh { Name = "Curved wall" };
        foreach (var band in bands) Lay(mesh, points, band);
        meshFilter!.Mesh = mesh;
    }

    /// <summary>A strip with round ends.</summary>
    private static void Lay(Mesh mesh, Vector2[] points, Band band)
    {
        var half = band.Width / 2;
        for (var i = 0; i < points.Length; i++)
        {
            var way = Vector2.Normalize(points[Math.Min(i + 1, points.Length - 1)] - points[Math.Max(i - 1, 0)]);
            var aside = new Vector2(-way.Y, way.X) * half;
            if (i == 0) AddEnd(points[i], -way);
            Add(points[i] + aside);
            Add(points[i] - aside);
            var last = mesh.Positions.Count;
            if (i > 0) mesh.AddTriangles(last - 4, last - 2, last - 3, last - 3, last - 2, last - 1);
            if (i == points.Length - 1) AddEnd(points[i], way);
        }

        void AddEnd(Vector2 middle, Vector2 way)
        {
            var first = mesh.Positions.Count;
            Add(middle);
            for (var i = 0; i <= 2 * Round; i++)
            {
                var (sin, cos) = MathF.SinCos((i - Round) * MathF.PI / 2 / Round);
                Add(middle + half * new Vector2(way.X * cos - way.Y * sin, way.X * sin + way.Y * cos));
                if (i > 0) mesh.AddTriangles(first, first + i + 1, first + i);
            }
        }

        void Add(Vector2 place)
        {
            mesh.Positions.Add(new(place, -band.Height));
            mesh.Normals.Add(-Vector3.UnitZ);
            mesh.Colors.Add(band.Color.Packed);
        }
    }
}
