namespace ZirezUdode;

/// <summary>Where a piece of track begins and ends, in its own space.</summary>
public sealed class PointComponent : Component
{
    public Vector3 mStartPoint, mEndPoint;

    public Vector3 GetEndPos() => mEndPoint;

    /// <summary>As another one sees it.</summary>
    public Vector3 GetEndPos(Transform target) => target.ToLocal(Transform.ToWorld(mEndPoint));

    /// <inheritdoc cref="GetEndPos(Transform)"/>
    public Vector3 GetStartPos(Transform target) => target.ToLocal(Transform.ToWorld(mStartPoint));
}

/// <summary>A straight pipe, as long as one likes, from one segment: its child "pipe".</summary>
public sealed class PipeShort : Component
{
    /// <summary>Segments.</summary>
    public int NodeNum = 1;

    /// <summary>A copy of the pipe knows its own.</summary>
    [Stored] private List<SceneObject> pipeList = [];

    public void SplicePipe()
    {
        ClearClonePipe();
        var segment = Transform.Find("pipe")!;
        var end = segment.Object.Get<PointComponent>()!.GetEndPos();
        for (var i = 1; i < NodeNum; i++)
        {
            var copy = World.Instantiate(segment.Object, Transform);
            copy.Transform.LocalPosition = segment.LocalPosition + end * i;
            pipeList.Add(copy);
        }
    }

    public void ClearClonePipe()
    {
        foreach (var copy in pipeList) copy.DestroyNow();
        pipeList.Clear();
    }

    protected override void OnCreate() => SplicePipe();
}

/// <summary>
/// Makes one thing of all pipes and terrains below it, to see and to roll on: a ball would trip over every seam between two of them.
/// </summary>
public sealed class CombineMesh : Component
{
    /// <summary>A mesh of this name only holds the ball: nobody sees it.</summary>
    public const string Guard = "guard";

    /// <summary>Corners nearer than this are one.</summary>
    private const float Seam = 0.01f;

    protected override void OnStart()
    {
        var combined = new Mesh { Name = "Combined" };
        var guards = new Mesh();
        var shown = Object.GetOrAdd<MeshRenderer>();
        var materials = new List<Material?>();
        var back = Transform.InverseMatrix;
        foreach (var part in Object.GetAllBelow<MeshRenderer>())
        {
            if (part.Mesh is not { IsDestroyed: false } mesh) continue;
            var way = part.Transform.Matrix * back;
            if (mesh.Name == Guard) guards.Append(mesh, way);
            else if (mesh.Name.Contains("pipe", StringComparison.OrdinalIgnoreCase) || mesh.Name.Contains("terrain", StringComparison.OrdinalIgnoreCase))
            {
                if (materials.Count > 0) combined.PartStarts.Add(combined.Triangles.Count);
                foreach (var start in mesh.PartStarts) combined.PartStarts.Add(combined.Triangles.Count + start);
                combined.Append(mesh, way);
                materials.AddRange(part.Materials);
            }
            else continue;
            if (part != shown) part.Object.SetActive(false);
        }

        combined.Apply();
        shown.Mesh = combined;
        shown.Materials.Clear();
        shown.Materials.AddRange(materials);
        shown.CastsShadow = false;
        Object.Layer = LayerDefine.LAYER_TERRAIN;
        Object.GetOrAdd<MeshCollider>().Mesh = Weld(combined, guards);
    }

    private static Mesh Weld(params ReadOnlySpan<Mesh> meshes)
    {
        var solid = new Mesh { Name = "Solid" };
        var known = new Dictionary<(int, int, int), int>();
        foreach (var mesh in meshes)
        {
            var places = new int[mesh.Positions.Count];
            for (var i = 0; i < places.Length; i++)
            {
                var place = mesh.Positions[i] / Seam;
                var cell = ((int)MathF.Round(place.X), (int)MathF.Round(place.Y), (int)MathF.Round(place.Z));
                if (known.TryGetValue(cell, out places[i])) continue;
                known[cell] = places[i] = solid.Positions.Count;
                solid.Positions.Add(mesh.Positions[i]);
            }

            foreach (var corner in mesh.Triangles) solid.Triangles.Add(places[corner]);
        }

        return solid;
    }
}
