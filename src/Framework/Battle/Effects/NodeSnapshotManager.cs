/*
 * Photographs a battle place with a camera of its own into a texture, and on demand makes a hidden
 * plane that shows it. Snapshot is the way in: it looks in snapshotCached, else measures the
 * frame, lets Photograph set up the camera and MakePlane build the plane. The info comes back at
 * once, but its texture is filled only when that camera draws, between CameraBegins and
 * CameraEnds. A cached picture is handed out again until Clear, which OnDestroy calls too.
 */
using Zuz.Base;

namespace Zuz.Battle;

/// <summary>Takes a picture of a whole place, so that a skill can throw it about instead of all the parts that it is made of.</summary>
public class NodeSnapshotManager : Component
{
    /// <summary>
    /// Snapshot fills srcGameObject, boundSize, nodeCenter and renderTexture. The poses, the
    /// corners and the mesh keep their defaults until MakePlane runs, so read them only once
    /// displayGameObject has been made.
    /// </summary>
    [NotPatchable]
    public class SnapshotInfo
    {
        public SceneObject? srcGameObject;

        /// <summary>A plane that shows the picture.</summary>
        public SceneObject? displayGameObject;

        public RenderTexture? renderTexture;
        public Mesh? mesh;
        /// <summary>
        /// The local pose is that of the place itself; position and rotation below are the world
        /// pose of the plane, with displayPosOffset already in it.
        /// </summary>
        public Vector3 localPosition;
        public Quaternion localRotation;
        public Vector3 localScale;
        public Vector3 position;
        public Quaternion rotation;

        /// <summary>Where the corners of the plane lie in the picture.</summary>
        public Vector2[] normalizedPos = [];

        public Vector3 boundSize;
        public Vector3 nodeCenter;

        /// <summary>The corners before anybody has moved them.</summary>
        public Vector3[] vertices = [];

        public Vector3 meshCenter;
        public Vector3 meshBoundSize;
        public Vector3 tlPos;
        public Vector3 trPos;
        public Vector3 blPos;
        public Vector3 brPos;
    }

    /// <summary>Where an edge leads, and how many triangles have it.</summary>
    [NotPatchable]
    public class EdgeInfo
    {
        public int endVertexId;
        public int count;
    }

    /// <summary>All edges from one corner.</summary>
    [NotPatchable]
    public class EdgeLinkInfo
    {
        public List<EdgeInfo> edgeInfoSet = [];
        /// <summary>
        /// -1 means that no rim edge is known; AddGeometryVertex refuses it, which ends the walk in
        /// RimCorners.
        /// </summary>
        public int nextEdgeId = -1;

        /// <summary>An edge that only one triangle has lies at the rim.</summary>
        public void CalculateNextEdge()
        {
            if (edgeInfoSet.Find(edge => edge.count == 1) is { } outer) nextEdgeId = outer.endVertexId;
        }
    }

    /// <summary>Remembers on which layers things were.</summary>
    [NotPatchable]
    public class SnapshotState
    {
        public Dictionary<SceneObject, int> layerSet = [];

        /// <summary>
        /// An inactive object returns before its children are visited, so its whole branch is left
        /// out. TryAdd keeps the layer seen first. Collect before SetLayers: an object added later
        /// would be remembered with the snapshot layer, and Reset would leave it there.
        /// </summary>
        public void AddGamgeObject(SceneObject obj)
        {
            if (!obj.IsActive) return;
            layerSet.TryAdd(obj, obj.Layer);
            foreach (var child in obj.Transform) AddGamgeObject(child.Object);
        }

        public void SetLayers(int layer)
        {
            foreach (var obj in layerSet.Keys) obj.Layer = layer;
        }

        public void Reset()
        {
            foreach (var (obj, layer) in layerSet) obj.Layer = layer;
        }
    }

    /// <summary>
    /// In the order of a walk round the square, which RimCorners lays over the walk round the mesh.
    /// It may return this very array, so MakePlane copies the result.
    /// </summary>
    private static readonly Vector2[] Corners = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)];

    public string snapshotLayer = "Snapshot";
    public int MaxTextureSize = 512;

    /// <summary>Texels a unit.</summary>
    public float unit2pixelScale = 100;

    public Vector3 cameraPosOffset = new(0, 0, -10);
    public Vector3 displayPosOffset = new(0, 0, -5);
    public Material? displayMaterail;
    public Camera? snapshotCamera;

    private readonly Dictionary<SceneObject, SnapshotInfo> snapshotCached = [];
    private readonly Dictionary<int, EdgeLinkInfo> edgeLinkSet = [];
    private readonly List<int> tmpVerticesSet = [];
    private int snapshot_layer = -1;

    /// <summary>Takes back what still waits for the next picture of the world.</summary>
    private Action? giveUp;

    /// <summary>
    /// Gives null when move attacks are switched off, no camera is set, or the place has no frame
    /// with a width and a height. The key is the place's object, so later changes to its looks
    /// don't show until Clear.
    /// </summary>
    public SnapshotInfo? Snapshot(BattleActorNode source, bool createDisplayPlane)
    {
        if (!Config.EnableMoveAttackBehaviour) return null;
        if (snapshotCamera == null)
        {
            Log.Error("Snapshot 未正确配置摄像机");
            return null;
        }

        if (snapshotCached.TryGetValue(source.Object, out var known))
        {
            if (createDisplayPlane && known.displayGameObject == null) MakePlane(source, known);
            return known;
        }

        // Empty bounds must stop here: Photograph divides by the height, and a side of zero would
        // ask for a texture without texels.
        if (source.Frame == null || source.Frame.Get<MeshRenderer>() is not { } frame
            || frame.Bounds is not { Size: { X: > 0, Y: > 0 } size } area) return null;
        var info = new SnapshotInfo { srcGameObject = source.Object, boundSize = size, nodeCenter = area.Center };
        info.renderTexture = new(Texels(size.X), Texels(size.Y));
        // Others may fly at the same time, and a camera takes only one picture a frame.
        Photograph(source, World.Instantiate(snapshotCamera, snapshotCamera.Transform.Parent), info);
        if (createDisplayPlane) MakePlane(source, info);
        return snapshotCached[source.Object] = info;

        // At 100 texels a unit, a length of 3 gives 300, while 7 would give 700 and is held at
        // 512. Each side is limited by itself, so the texture may have other proportions than the
        // place; the plane stretches the picture back.
        int Texels(float length) => Math.Min((int)MathF.Ceiling(length * unit2pixelScale), MaxTextureSize);
    }

    public SnapshotInfo? GetCachedSnapshot(SceneObject obj) => snapshotCached.GetValueOrDefault(obj);

    /// <summary>
    /// Waiting cameras go first, since the textures are their targets. The fields become null
    /// because a caller may still hold an info that Snapshot gave out.
    /// </summary>
    public void Clear()
    {
        giveUp?.Invoke();
        giveUp = null;
        foreach (var info in snapshotCached.Values)
        {
            if (info.displayGameObject != null) info.displayGameObject.Destroy();
            info.renderTexture!.Destroy();
            info.displayGameObject = null;
            info.renderTexture = null;
            info.mesh = null;
        }

        snapshotCached.Clear();
    }

    /// <summary>
    /// Makes new lists, so that changes to the copy leave the frame's mesh alone. Only the
    /// positions get the offset, and Uvs2 isn't taken over.
    /// </summary>
    public static Mesh CloneMesh(Mesh orgMesh, Vector3 posOffset) => new()
    {
        Positions = [.. orgMesh.Positions.Select(corner => corner + posOffset)], Triangles = [.. orgMesh.Triangles], Uvs = [.. orgMesh.Uvs],
        Normals = [.. orgMesh.Normals], Colors = [.. orgMesh.Colors], Tangents = [.. orgMesh.Tangents],
    };

    public void AddEdge(int startId, int endId, Dictionary<int, EdgeLinkInfo> edgeLinkSet)
    {
        if (!edgeLinkSet.TryGetValue(startId, out var link)) edgeLinkSet[startId] = link = new();
        if (link.edgeInfoSet.Find(edge => edge.endVertexId == endId) is { } known) known.count++;
        else link.edgeInfoSet.Add(new() { endVertexId = endId, count = 1 });
    }

    public bool AddGeometryVertex(int vertex, List<int> verticesList)
    {
        if (vertex < 0) return false;
        if (!verticesList.Contains(vertex)) verticesList.Add(vertex);
        return true;
    }

    protected override void OnCreate() => snapshot_layer = World.Layers.Find(snapshotLayer);

    protected override void OnDestroy() => Clear();

    /// <summary>The camera looks with the next picture of the world, and only then all else is out of its sight.</summary>
    private void Photograph(BattleActorNode source, Camera camera, SnapshotInfo info)
    {
        var state = new SnapshotState();
        var drawing = World.Drawing;
        camera.Target = info.renderTexture;
        camera.IsFlat = true;
        camera.LayerMask = 1 << snapshot_layer;
        camera.Transform.Position = info.nodeCenter + cameraPosOffset;
        // For bounds of 3 by 4 the half height is 2 and the aspect 0.75, so the camera sees 4 high
        // and 4 * 0.75 = 3 wide: just the frame.
        camera.AspectOverride = info.boundSize.X / info.boundSize.Y;
        camera.HalfHeight = info.boundSize.Y / 2;
        drawing.CameraBegins += Begin;
        // Added and not assigned, as several pictures may wait at once. Entries stay until Clear,
        // so one may run after its camera has finished; hence the check for null.
        giveUp += () =>
        {
            drawing.CameraBegins -= Begin;
            if (camera != null) camera.Object.Destroy();
        };
        camera.TakePicture();

        void Begin(Camera looking)
        {
            if (looking != camera) return;
            drawing.CameraBegins -= Begin;
            drawing.CameraEnds += End;
            state.AddGamgeObject(source.Object);
            if (source.Mask != null) state.AddGamgeObject(source.Mask);
            // The layers change only while this camera draws, so that other cameras still find the
            // place on its usual ones.
            state.SetLayers(snapshot_layer);
        }

        void End(Camera looking)
        {
            if (looking != camera) return;
            drawing.CameraEnds -= End;
            state.Reset();
            camera.Object.Destroy();
        }
    }

    private void MakePlane(BattleActorNode source, SnapshotInfo info)
    {
        var node = source.Transform;
        var plane = World.Instantiate(source.Frame!, Transform);
        info.displayGameObject = plane;
        (plane.Transform.LocalScale, plane.Transform.LocalRotation, plane.Transform.Position) =
            (node.LocalScale, node.LocalRotation, node.Position + displayPosOffset);
        plane.SetActive(false);
        info.localPosition = node.LocalPosition;
        info.localRotation = node.LocalRotation;
        info.localScale = node.LocalScale;
        info.position = plane.Transform.Position;
        info.rotation = plane.Transform.Rotation;

        var shown = plane.Get<MeshRenderer>()!;
        var mesh = info.mesh = shown.Mesh = CloneMesh(shown.Mesh!, default);
        mesh.Name = source.Frame!.Name + "_tmpMesh";
        var low = info.nodeCenter - info.boundSize / 2;
        info.vertices = [.. mesh.Positions];
        info.normalizedPos = [.. mesh.Positions.Select(corner =>
        {
            // The bounds lie in world space, so the corner must too. With a lower edge at 2 and a
            // width of 4, a corner at 5 gets (5 - 2) / 4 = 0.75.
            var place = plane.Transform.ToWorld(corner);
            return new Vector2(Clamp01(place.X, low.X, low.X + info.boundSize.X), Clamp01(place.Y, low.Y, low.Y + info.boundSize.Y));
        })];
        mesh.Uvs = [.. info.normalizedPos];

        var min = mesh.Bounds.Min;
        var max = mesh.Bounds.Max;
        var middle = mesh.Bounds.Center;
        info.meshCenter = middle;
        info.meshBoundSize = mesh.Bounds.Size;
        info.tlPos = new(min.X, max.Y, middle.Z);
        info.trPos = new(max.X, max.Y, middle.Z);
        info.blPos = new(min.X, min.Y, middle.Z);
        info.brPos = new(max.X, min.Y, middle.Z);
        if (mesh.Positions.Count == Corners.Length) mesh.Uvs2 = [.. RimCorners(mesh)];
        mesh.Apply();

        if (displayMaterail == null) return;
        shown.Material = displayMaterail;
        shown.OwnMaterial()!.Texture = info.renderTexture;
        shown.Enabled = true;
        shown.CastsShadow = false;
    }

    /// <summary>
    /// A range without length gives 0 instead of a division by zero.
    /// </summary>
    private static float Clamp01(float value, float min, float max) => max > min ? Math.Clamp((value - min) / (max - min), 0, 1) : 0;

    /// <summary>The corners of a plane of four, in the order in which one walks round it.</summary>
    private Vector2[] RimCorners(Mesh mesh)
    {
        edgeLinkSet.Clear();
        tmpVerticesSet.Clear();
        var triangles = mesh.Triangles;
        for (var i = 0; i + 2 < triangles.Count; i += 3)
        {
            AddEdge(triangles[i], triangles[i + 1], edgeLinkSet);
            AddEdge(triangles[i + 1], triangles[i + 2], edgeLinkSet);
            AddEdge(triangles[i], triangles[i + 2], edgeLinkSet);
        }

        foreach (var link in edgeLinkSet.Values) link.CalculateNextEdge();
        var vertex = triangles.Count > 0 ? triangles[0] : -1;
        AddGeometryVertex(vertex, tmpVerticesSet);
        // For the triangles 0, 1, 2 and 0, 2, 3 the edge from 0 to 2 is counted twice, so 0 leads
        // to 1, 1 to 2 and 2 to 3. No edge starts at 3, and the walk ends with all four.
        for (var i = 0; i < Corners.Length && vertex >= 0 && edgeLinkSet.TryGetValue(vertex, out var link); i++)
        {
            if (!AddGeometryVertex(link.nextEdgeId, tmpVerticesSet))
            {
                Log.Warn($"{vertex} 边的相邻顶点计算失败");
                break;
            }

            vertex = link.nextEdgeId;
        }

        // Unless the walk met four corners, the fixed order is used. Otherwise each value is
        // stored under the corner's number in the mesh, because texture coordinates are read by
        // that number.
        if (tmpVerticesSet.Count != Corners.Length) return Corners;
        var found = new Vector2[Corners.Length];
        for (var i = 0; i < Corners.Length; i++)
            if (tmpVerticesSet[i] < Corners.Length) found[tmpVerticesSet[i]] = Corners[i];
        return found;
    }
}
