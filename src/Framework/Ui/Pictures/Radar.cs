using Zuz.Base;

namespace Zuz.Script;

/// <summary>Shows five or more values as a figure with a corner for each, the first one at the top, with a line round it.</summary>
public class Radar : Graphic
{
    private const int LeastValues = 5;
    private static readonly Vector3 Middle = new(0, 0, -1);

    public Color _edgeColor = Color.White;
    public float _edgeWidth = 1.6f;

    /// <summary>The middle, and the corners with the line's width beyond them.</summary>
    public Vector3[]? _calcPos;

    /// <summary>The middle and the corners.</summary>
    public List<Vector3>? _calcInnerPos;
    public int[]? _triangleIndex;
    public Vector2[]? _uv;

    public void EasyRadar(float[]? values)
    {
        if (values is null || values.Length < LeastValues)
        {
            GameObjectPool.PrintError("not less than 5 value!!!");
            return;
        }

        var outer = new Vector3[values.Length + 1];
        var corners = new List<Vector3>(outer.Length) { Middle };
        outer[0] = Middle;
        for (var i = 0; i < values.Length; i++)
        {
            var (sin, cos) = Math.SinCos(Math.Tau / values.Length * i);
            var way = new Vector3((float)sin, (float)cos, 0);
            corners.Add(Middle + way * values[i]);
            outer[i + 1] = Middle + way * (values[i] + _edgeWidth);
        }

        _calcPos = outer;
        _calcInnerPos = corners;
        SetTriangles(values.Length, outer);
        SetVerticesDirty();
        TestFunc();
    }

    public void SetTriangles(int edges, Vector3[] screenPos)
    {
        var count = edges < LeastValues ? edges : edges + 1;
        if (screenPos.Length != count)
        {
            Log.Info("invalid arguments->edges != pos's length!!!");
            return;
        }

        _uv = new Vector2[count];
        for (var i = 0; i < count; i++) _uv[i] = i == 0 ? new(0.5f, 0) : new(i % 2, 1);
        InitUV_Index(edges, out _triangleIndex);
    }

    /// <summary>A fan round the first point; with five triangles or more it closes.</summary>
    public void InitUV_Index(int triangles, out int[] index)
    {
        index = new int[3 * triangles];
        for (var i = 0; i < triangles; i++)
        {
            index[3 * i] = 0;
            index[3 * i + 1] = i + 1;
            index[3 * i + 2] = i + 2;
        }

        if (triangles >= LeastValues) index[^1] = 1;
    }

    /// <summary>A stretch of the line.</summary>
    public Corner[] GenerateQuad(Vector3 pos1, Vector3 pos2)
    {
        var way = new Vector2(pos2.X - pos1.X, pos2.Y - pos1.Y);
        way *= _edgeWidth / 2 / way.Length();
        var aside = way.X > 0 ? new Vector2(-way.Y, way.X) : new(way.Y, -way.X);
        return [At(pos1, aside), At(pos2, aside), At(pos2, -aside), At(pos1, -aside)];

        Corner At(Vector3 from, Vector2 shift) => new(new(from.X + shift.X, from.Y + shift.Y, 0), default, _edgeColor.Packed);
    }

    /// <summary>For patches.</summary>
    public void TestFunc() { }

    public void TestFunc2() => Log.Info("TestFunc2---------");

    protected override void BuildMesh(MeshBuffer mesh)
    {
        if (_calcPos is null || _calcInnerPos is not { } points) return;
        for (var i = 0; i < points.Count; i++) mesh.Add(new(points[i], _uv![i], Color.Packed));
        for (var i = 0; i < _triangleIndex!.Length; i += 3)
            mesh.AddTriangle(_triangleIndex[i], _triangleIndex[i + 1], _triangleIndex[i + 2]);

        var first = mesh.Count;
        for (var i = 1; i < points.Count; i++)
        {
            var next = points[i % (points.Count - 1) + 1];
            // Two corners in one place have no line between them.
            if (Vector3.DistanceSquared(points[i], next) > 0) mesh.AddQuad(GenerateQuad(points[i], next));
        }

        // Where two stretches meet, the outer side would gape.
        for (var quad = first; quad < mesh.Count - 4; quad += 4)
        {
            mesh.AddTriangle(quad + 1, quad + 2, quad + 4);
            mesh.AddTriangle(quad + 1, quad + 2, quad + 7);
        }
    }
}
