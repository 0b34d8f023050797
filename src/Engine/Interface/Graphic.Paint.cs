using System.Runtime.InteropServices;

namespace Engine;

// What is drawn is kept, and made anew only when the mesh, the place, the opacity or a mask has changed.
public abstract partial class Graphic
{
    private readonly record struct Placing(int Mesh, int Transform, int Clip, float Opacity, Color Tint);

    private readonly List<FlatVertex> corners = [];
    private readonly List<int> triangles = [];
    private Corner[] mesh = [];
    private int[] meshTriangles = [];
    private int cornerCount;
    private int triangleCount;
    private int meshVersion;
    private CanvasGroup? group;
    private RectangleMask? clip;
    private Placing placed;
    private Rect builtArea;

    /// <summary>Multiplies the colour without building anew. Controls and fades use it.</summary>
    [field: NotStored] public Color Tint { get; set; } = Color.White;

    /// <summary>The colour of a second layer below, taken from the second texture places: outlines of letters.</summary>
    private protected virtual Color? LowerColor => null;

    /// <summary>In the last picture: else there is nothing from which it could fade.</summary>
    internal bool IsSeen { get; private set; }

    /// <summary>The groups round it and itself let the pointer touch it.</summary>
    internal bool IsOpen => group is null || group.IsOpen;

    internal void Surround(CanvasGroup? newGroup, RectangleMask? newClip, bool isOnScreen)
    {
        if (!ReferenceEquals(clip, newClip)) placed = default;
        group = newGroup;
        clip = newClip;
        IsOnScreen = isOnScreen;
    }

    internal void Rebuild(MeshBuffer buffer)
    {
        try
        {
            if (!IsActive) return;
            buffer.Clear();
            builtArea = ShownArea;
            BuildMesh(buffer);
            foreach (var part in Object.Components)
                if (part is IMeshEffect { IsActive: true } effect) effect.Change(buffer);
        }
        finally
        {
            // What it changes of itself while it is built does not call for another time.
            isMeshChanged = false;
            IsSeen = IsActive;
        }

        cornerCount = buffer.Count;
        triangleCount = cornerCount > 0 ? buffer.Indices.Length : 0;
        if (mesh.Length < cornerCount) mesh = new Corner[cornerCount];
        if (meshTriangles.Length < triangleCount) meshTriangles = new int[triangleCount];
        buffer.Corners.CopyTo(mesh);
        buffer.Indices[..triangleCount].CopyTo(meshTriangles);
        // The card trusts that every corner exists; scripts may have named others.
        foreach (ref var corner in meshTriangles.AsSpan(0, triangleCount))
            if ((uint)corner >= (uint)cornerCount) corner = 0;
        meshVersion++;
    }

    /// <param name="asMask">Only the shape, for the stencil.</param>
    internal void Paint(Painter painter, bool asMask)
    {
        if (triangleCount == 0) return;
        var now = new Placing(meshVersion, Transform.Version, clip is null ? 0 : clip.Version,
            group is null ? 1 : group.TotalOpacity, Tint);
        if (now != placed)
        {
            placed = now;
            Place(now.Opacity);
            if (IsTooShort()) SetVerticesDirty();
        }

        if (triangles.Count == 0) return;
        var material = asMask ? World.Interface.MaskOf(UsedMaterial) : UsedMaterial;
        painter.Triangles(CollectionsMarshal.AsSpan(corners), CollectionsMarshal.AsSpan(triangles), material, Texture, Matrix4x4.Identity);
    }

    /// <summary>
    /// What has come to an edge of the canvas goes on beside a notch. Rows of a list only pass by, and what shakes stays as large as it is.
    /// </summary>
    private bool IsTooShort()
    {
        const float near = 0.1f;
        if (clip is not null) return false;
        var built = builtArea;
        var now = ShownArea;
        return now.X < built.X - near || now.Y < built.Y - near || now.Max.X > built.Max.X + near || now.Max.Y > built.Max.Y + near;
    }

    /// <summary>The way from its own space into the one it is drawn in.</summary>
    private protected virtual Matrix4x4 PaintMatrix => Transform.Matrix;

    private void Place(float opacity)
    {
        corners.Clear();
        triangles.Clear();
        var tint = Tint with { A = Tint.A * opacity };
        if (tint.A <= 0) return;
        var matrix = PaintMatrix;
        if (LowerColor is { A: > 0 } lower) Place(matrix, tint * lower, isLower: true);
        Place(matrix, tint, isLower: false);
        for (var cut = clip; cut is not null; cut = cut.Outer)
            if (!World.Interface.Cutter.Cut(corners, triangles, cut)) return;
    }

    private void Place(in Matrix4x4 matrix, Color tint, bool isLower)
    {
        var first = corners.Count;
        foreach (ref readonly var corner in mesh.AsSpan(0, cornerCount))
        {
            // The lower layer fades with the letters above it but has a colour of its own.
            var color = isLower ? tint.Fade(tint.A * (corner.Color >> 24) / 255f).Packed : tint == Color.White ? corner.Color
                : (Color.Unpack(corner.Color) * tint).Packed;
            corners.Add(new(Vector3.Transform(corner.Position, matrix), isLower ? corner.Uv2 : corner.Uv, color));
        }

        foreach (var index in meshTriangles.AsSpan(0, triangleCount)) triangles.Add(first + index);
    }
}

/// <summary>Changes the mesh of the graphic on the same object, after it was built. Several run in the order of the components.</summary>
public interface IMeshEffect
{
    bool IsActive { get; }

    void Change(MeshBuffer mesh);
}

/// <summary>A component that changes the mesh of its graphic.</summary>
[Requires(typeof(Rectangle))]
public abstract class MeshEffect : Component, IMeshEffect
{
    public Graphic? Graphic => Object.Get<Graphic>();

    public abstract void Change(MeshBuffer mesh);

    protected override void OnChanged() => Refresh();

    protected override void OnDisable() => Refresh();

    /// <summary>Lets the graphic be built anew.</summary>
    protected void Refresh()
    {
        if (Graphic is var graphic && graphic != null) graphic.SetVerticesDirty();
    }
}
