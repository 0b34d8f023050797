/*
 * Gathers flat shapes as corners and triangle indices and hands them to the painter in one call.
 * Line, Rectangle and Disc work out corners in world space, and Fan adds them to the batch that
 * Current finds or makes for the world at work. BeginFor has to come before the shapes of a
 * camera, since it sets the layer and the camera that lines turn to. When a camera ends, both
 * lists are emptied, so a shape lasts for one camera.
 */
using System.Runtime.InteropServices;

namespace DiviveZeri.lib_Ordwin;

/// <summary>Plain shapes that scripts draw anew for each camera, while it begins; see <see cref="LuaMonoEvent_ShapeDrawer"/>.</summary>
public sealed class ShapeBatch : Renderer
{
    private const int Corners = 24;

    private readonly List<FlatVertex> corners = [];
    private readonly List<int> triangles = [];

    /// <summary>The camera that begins.</summary>
    private Camera? eye;

    private sealed class Home : WorldSystem
    {
        public ShapeBatch? Batch;
    }

    /// <summary>The one of the world at work.</summary>
    public static ShapeBatch Current
    {
        get
        {
            var world = World.Current;
            var home = World.Current.System<Home>();
            if (home.Batch != null) return home.Batch;
            var made = home.Batch = world.Create<ShapeBatch>("Shapes");
            world.Drawing.CameraEnds += _ => made.Clear();
            return made;
        }
    }

    /// <summary>What comes now is for this camera, whichever layers it sees.</summary>
    internal static void BeginFor(Camera camera)
    {
        var batch = Current;
        batch.eye = camera;
        // A layer outside the mask would hide the batch, so it moves to the lowest layer that the
        // camera sees: mask 0b1100 gives 2. A mask of 0 has no such layer and changes nothing.
        if (camera.LayerMask != 0 && (camera.LayerMask & 1 << batch.Object.Layer) == 0)
            batch.Object.Layer = BitOperations.TrailingZeroCount(camera.LayerMask);
    }

    public static void Line(Vector3 from, Vector3 to, float width, Color color)
    {
        var batch = Current;
        var camera = batch.eye != null ? batch.eye : batch.World.MainCamera;
        var sight = camera != null ? camera.Transform.Forward : Vector3.UnitZ;
        var side = Vector3.Cross(to - from, sight);
        // Half the width, at right angles to line and sight: a line of length 4 and width 2 gives
        // 4 * (1 / 4) = 1. A line along the sight has no side; the lower bound avoids dividing by
        // zero and the line becomes flat.
        side *= width / 2 / MathF.Max(side.Length(), 1e-6f);
        batch.Fan(color, from - side, from + side, to + side, to - side);
    }

    public static void Rectangle(Vector3 center, Vector2 size, Color color)
    {
        var right = new Vector3(size.X / 2, 0, 0);
        var up = new Vector3(0, size.Y / 2, 0);
        Current.Fan(color, center - right - up, center - right + up, center + right + up, center + right - up);
    }

    public static void Disc(Vector3 center, float radius, Color color)
    {
        Span<Vector3> round = stackalloc Vector3[Corners];
        for (var i = 0; i < Corners; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2 * MathF.PI / Corners);
            round[i] = center + new Vector3(sin, cos, 0) * radius;
        }

        Current.Fan(color, round);
    }

    protected override Material DefaultMaterial => SpriteRenderer.Plain;

    protected override void OnDraw(Painter painter)
    {
        if (triangles.Count > 0)
            painter.Triangles(CollectionsMarshal.AsSpan(corners), CollectionsMarshal.AsSpan(triangles), UsedMaterial!, null, Matrix4x4.Identity);
    }

    /// <summary>
    /// The triangles share the first corner, so the outline must be convex and in order. Four
    /// corners added after four others give 4, 5, 6 and 4, 6, 7.
    /// </summary>
    private void Fan(Color color, params ReadOnlySpan<Vector3> round)
    {
        var first = corners.Count;
        foreach (var corner in round) corners.Add(new(corner, default, color.Packed));
        for (var i = 2; i < round.Length; i++) triangles.AddRange([first, first + i - 1, first + i]);
    }

    private void Clear()
    {
        corners.Clear();
        triangles.Clear();
        eye = null;
    }
}
