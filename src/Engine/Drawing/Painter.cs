using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Takes down what one camera sees, or what lies over all cameras. Afterwards it is sorted and melted into few draw calls,
/// which whoever owns a screen carries out.
/// </summary>
public sealed class Painter
{
    private struct Item(DrawKind kind, int state, Mesh? mesh, int part, int first, int count, DrawTraits traits)
    {
        public readonly Mesh? Mesh = mesh;
        public readonly int State = state, Part = part, First = first;
        public int Count = count;
        public readonly DrawKind Kind = kind;
        public readonly DrawTraits Traits = traits;

        public readonly bool Follows(DrawKind kind, int state, int first) => State == state && Kind == kind && First + Count == first;
    }

    private readonly DrawOrder order = new();
    private readonly List<ulong> keys = [];
    private readonly List<Item> items = [];
    private readonly List<DrawState> states = [];
    private FlatVertex[] vertices = new FlatVertex[1024];
    private int vertexCount;
    private readonly List<int> takenIndices = [];
    private readonly List<MeshPlace> takenPlaces = [];
    private readonly List<DrawCall> calls = [];
    private readonly List<int> indices = [];
    private readonly List<MeshPlace> places = [];
    private readonly ViewShape shape = new();
    private int lastLayer, lastOrder;
    private ulong rank = DrawOrder.Rank(0, 0);
    private ulong distance;
    private DrawKind lastKind;
    private ulong lastKey;
    private int flatQueue;
    private DrawState lastState;
    private Sprite? lastSprite;
    private (Rect Area, Rect Uv) lastShape;

    /// <summary>Clip and stencil are those of the last state.</summary>
    private bool isSurroundingKnown;

    private bool isSurrounded;

    /// <summary>Null for what lies over all cameras and is measured in units of the screen.</summary>
    public Camera? Camera { get; private set; }

    /// <summary>Where the viewer stands, and its axes; for things that turn towards it.</summary>
    public Vector3 Eye { get; private set; }

    public Vector3 Right { get; private set; }
    public Vector3 Up { get; private set; }
    public Vector3 Forward { get; private set; }

    /// <summary>How many real pixels a unit has where something stands.</summary>
    public float PixelsPerMeter(Vector3 place)
    {
        if (Camera is not { } camera) return 1;
        var half = camera.IsFlat ? camera.HalfHeight
            : MathF.Max(Vector3.Dot(place - Eye, Forward), camera.Near) * MathF.Tan(camera.FieldOfView * MathF.PI / 360);
        return camera.ViewSize.Y * camera.World.Device.PixelScale / (2 * half);
    }

    /// <summary>What is painted next shows only inside this part of the screen, in its units. Each renderer starts without one.</summary>
    public Rect? Clip
    {
        get;
        set => (field, isSurroundingKnown, isSurrounded) = (value, false, true);
    }

    /// <summary>Stands in for the stencil of the materials painted next. Each renderer starts without one.</summary>
    public Stencil? Stencil
    {
        get;
        set => (field, isSurroundingKnown, isSurrounded) = (value, false, true);
    }

    /// <summary>Laid over the values of the materials painted next. Each renderer starts with its own.</summary>
    public ValueSet? Values { get; set; }

    /// <summary>What to draw, in order. The other lists hold what the calls speak of.</summary>
    public ReadOnlySpan<DrawCall> Calls => CollectionsMarshal.AsSpan(calls);

    /// <summary>The first call that is not solid.</summary>
    public int FirstClear { get; private set; }

    public ReadOnlySpan<DrawState> States => CollectionsMarshal.AsSpan(states);
    public ReadOnlySpan<FlatVertex> Vertices => vertices.AsSpan(0, vertexCount);
    public ReadOnlySpan<int> Indices => CollectionsMarshal.AsSpan(indices);
    public ReadOnlySpan<MeshPlace> Places => CollectionsMarshal.AsSpan(places);

    /// <summary>
    /// From the world to the light's picture of all that casts shadows into the view, -1 to 1 each way; null without any.
    /// </summary>
    public Matrix4x4? ShadowMatrix(int texels) => shape.ShadowMatrix(texels);

    public void Mesh(Mesh mesh, int part, Material material, in Matrix4x4 matrix, bool castsShadow = false)
    {
        var traits = shape.Look(mesh.Bounds, matrix, castsShadow);
        if (material.IsOnlyShadow) traits |= DrawTraits.Unseen;
        if (traits == DrawTraits.Unseen) return;
        // A colour alone travels with the place, so that things of many colours are still one call.
        var hasColor = Values is not null && Values.Has("_Color");
        var place = new MeshPlace(matrix, hasColor ? Values!.Get("_Color") : material.Color);
        var isSolid = material.IsSolid && place.Color.W >= 1;
        var key = isSolid ? DrawOrder.Likeness(material.Id, mesh.Id * 31 + part)
            : DrawOrder.Distance(Vector3.Dot(place.Position - Eye, Forward));
        var state = StateOf(material, null, hasColor && Values!.Count == 1 ? null : Values);
        if (place.IsMirrored) traits |= DrawTraits.Mirrored;
        if (place.Color.W < 1) traits |= DrawTraits.Clear;
        Add(key, isSolid ? material.Queue : Math.Max(material.Queue, Material.Queues.Clear),
            new(DrawKind.Mesh, state, mesh, part, takenPlaces.Count, 1, traits));
        takenPlaces.Add(place);
    }

    /// <summary>Triangles made for this frame only, in the space of a matrix. The card trusts that there is each corner that they name.</summary>
    /// <param name="texture">Stands in for the material's own.</param>
    [NotForScripts]
    public void Triangles(ReadOnlySpan<FlatVertex> corners, ReadOnlySpan<int> triangles, Material material, Texture? texture,
        in Matrix4x4 matrix)
    {
        var taken = Triangles(corners.Length, triangles, material, texture);
        corners.CopyTo(taken);
        if (matrix.IsIdentity) return;
        foreach (ref var corner in taken) corner.Position = Vector3.Transform(corner.Position, matrix);
    }

    /// <summary>The same without a copy: fill in the corners that it returns, in the space of the world or of the screen.</summary>
    public Span<FlatVertex> Triangles(int corners, ReadOnlySpan<int> triangles, Material material, Texture? texture)
    {
        var firstVertex = vertexCount;
        var firstIndex = takenIndices.Count;
        var taken = Grow(takenIndices, triangles.Length);
        for (var i = 0; i < taken.Length; i++) taken[i] = firstVertex + triangles[i];
        return Flat(DrawKind.Triangles, firstIndex, triangles.Length, corners, material, texture);
    }

    /// <summary>
    /// Rectangles to be filled in with four corners each: lower left, upper left, upper right, lower right,
    /// in the space of the world or of the screen. The fastest way.
    /// </summary>
    public Span<FlatVertex> Quads(int count, Material material, Texture? texture)
    {
        // More of what was painted last: the case that must be fast.
        if (isSurroundingKnown && lastKind == DrawKind.Quads && ReferenceEquals(material, lastState.Material)
            && ReferenceEquals(texture, lastState.Texture) && ReferenceEquals(Values, lastState.Values)
            && lastKey == (rank | DrawOrder.Queue(flatQueue < 0 ? material.Queue : flatQueue) | distance))
        {
            if (flatQueue < 0) flatQueue = material.Queue;
            CollectionsMarshal.AsSpan(items)[^1].Count += count * 4;
            return Corners(count * 4);
        }

        return Flat(DrawKind.Quads, vertexCount, count * 4, count * 4, material, texture);
    }

    /// <summary>Where a sprite lies round its pivot, and in its texture. Neighbours often show the same one.</summary>
    internal (Rect Area, Rect Uv) ShapeOf(Sprite sprite)
    {
        if (ReferenceEquals(sprite, lastSprite)) return lastShape;
        lastSprite = sprite;
        var size = sprite.Size;
        return lastShape = (new(-size.X * sprite.Pivot.X, -size.Y * sprite.Pivot.Y, size.X, size.Y), sprite.Uv);
    }

    internal void Start(Camera? camera)
    {
        Camera = camera;
        (Eye, Right, Up, Forward) = camera is null
            ? (Vector3.Zero, Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ)
            : (camera.Transform.Position, camera.Transform.Right, camera.Transform.Up, camera.Transform.Forward);
        shape.Start(camera);
        keys.Clear();
        items.Clear();
        states.Clear();
        isSurroundingKnown = false;
        lastSprite = null;
        vertexCount = 0;
        takenIndices.Clear();
        takenPlaces.Clear();
    }

    internal void Ask(Renderer renderer)
    {
        if (isSurrounded)
        {
            Clip = null;
            Stencil = null;
            isSurrounded = false;
        }

        if (Values is not null || renderer.HasValues) Values = renderer.HasValues ? renderer.Values : null;
        flatQueue = -1;
        if (renderer.SortingLayer != lastLayer || renderer.Order != lastOrder)
        {
            lastLayer = renderer.SortingLayer;
            lastOrder = renderer.Order;
            rank = DrawOrder.Rank(lastLayer, lastOrder);
        }

        distance = DrawOrder.Distance(Vector3.Dot(renderer.Place.Position - Eye, Forward));
        renderer.Draw(this);
    }

    /// <summary>Sorts, and melts neighbours that look alike into one call.</summary>
    internal void Finish()
    {
        FirstClear = 0;
        calls.Clear();
        indices.Clear();
        places.Clear();
        var all = CollectionsMarshal.AsSpan(items);
        var sorted = order.Sort(CollectionsMarshal.AsSpan(keys));
        for (int i = 0, end; i < sorted.Length; i = end)
        {
            ref readonly var first = ref all[sorted[i]];
            if ((keys[sorted[i]] & DrawOrder.AllQueues) < DrawOrder.Queue(2500)) FirstClear = calls.Count + 1;
            for (end = i + 1; end < sorted.Length && AreAlike(first, all[sorted[end]]);) end++;
            var alike = sorted[i..end];
            if (first.Kind == DrawKind.Mesh) AddPlaces(first, alike);
            else if (first.Kind == DrawKind.Quads && alike.Length == 1)
                calls.Add(new(DrawKind.Quads, first.State, null, 0, first.First, first.Count));
            else AddIndices(first, alike);
        }
    }

    private void AddPlaces(in Item first, ReadOnlySpan<int> alike)
    {
        calls.Add(new(DrawKind.Mesh, first.State, first.Mesh, first.Part, places.Count, alike.Length, first.Traits));
        foreach (var place in alike) places.Add(takenPlaces[items[place].First]);
    }

    private void AddIndices(in Item first, ReadOnlySpan<int> alike)
    {
        var start = indices.Count;
        foreach (var place in alike)
        {
            var item = items[place];
            if (item.Kind == DrawKind.Triangles)
            {
                indices.AddRange(CollectionsMarshal.AsSpan(takenIndices).Slice(item.First, item.Count));
                continue;
            }

            var target = Grow(indices, item.Count / 4 * 6);
            for (int corner = item.First, i = 0; i < target.Length; corner += 4, i += 6)
            {
                target[i] = corner;
                target[i + 1] = corner + 1;
                target[i + 2] = corner + 2;
                target[i + 3] = corner;
                target[i + 4] = corner + 2;
                target[i + 5] = corner + 3;
            }
        }

        calls.Add(new(DrawKind.Triangles, first.State, null, 0, start, indices.Count - start));
    }

    private bool AreAlike(in Item a, in Item b)
    {
        if (a.Kind == DrawKind.Mesh != (b.Kind == DrawKind.Mesh)) return false;
        if (a.Kind == DrawKind.Mesh && (!ReferenceEquals(a.Mesh, b.Mesh) || a.Part != b.Part || a.Traits != b.Traits)) return false;
        return a.State == b.State || AreAlike(CollectionsMarshal.AsSpan(states)[a.State], CollectionsMarshal.AsSpan(states)[b.State]);
    }

    private static bool AreAlike(in DrawState a, in DrawState b) =>
        ReferenceEquals(a.Material, b.Material) && ReferenceEquals(a.Texture, b.Texture) && ReferenceEquals(a.Values, b.Values)
        && a.Clip == b.Clip && a.Stencil == b.Stencil;

    private Span<FlatVertex> Corners(int count)
    {
        var start = vertexCount;
        vertexCount += count;
        if (vertexCount > vertices.Length) Array.Resize(ref vertices, Math.Max(vertexCount, vertices.Length * 2));
        return vertices.AsSpan(start, count);
    }

    private Span<FlatVertex> Flat(DrawKind kind, int first, int count, int corners, Material material, Texture? texture)
    {
        // One queue for all that a renderer paints flat: a canvas keeps its own order.
        if (flatQueue < 0) flatQueue = material.Queue;
        var key = rank | DrawOrder.Queue(flatQueue) | distance;
        var state = StateOf(material, texture, Values);
        // Equal neighbours grow together at once, which is all that most scenes of sprites need.
        var all = CollectionsMarshal.AsSpan(items);
        if (all.Length > 0 && lastKey == key && all[^1].Follows(kind, state, first))
        {
            all[^1].Count += count;
        }
        else
        {
            keys.Add(key);
            items.Add(new(kind, state, null, 0, first, count, default));
            lastKey = key;
        }

        lastKind = kind;
        return Corners(corners);
    }

    private void Add(ulong key, int queue, in Item item)
    {
        lastKey = rank | DrawOrder.Queue(queue) | key;
        lastKind = item.Kind;
        keys.Add(lastKey);
        items.Add(item);
    }

    private int StateOf(Material material, Texture? texture, ValueSet? own)
    {
        if (isSurroundingKnown && ReferenceEquals(lastState.Material, material) && ReferenceEquals(lastState.Texture, texture)
            && ReferenceEquals(lastState.Values, own)) return states.Count - 1;
        var state = new DrawState(material, texture, own, Stencil, Clip);
        isSurroundingKnown = true;
        if (states.Count > 0 && AreAlike(state, lastState)) return states.Count - 1;
        states.Add(state);
        lastState = state;
        return states.Count - 1;
    }

    private static Span<T> Grow<T>(List<T> list, int by)
    {
        var before = list.Count;
        CollectionsMarshal.SetCount(list, before + by);
        return CollectionsMarshal.AsSpan(list)[before..];
    }
}
