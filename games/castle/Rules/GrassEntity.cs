/*
 * Lets a finger mow a field by painting circles into a mask texture and cutting the same circles
 * out of the outline. OnCreate prepares tufts, outline and mask; GrassGameController supplies
 * Controller and MainCamera, and OnUpdate does nothing until Controller is there. Mow turns the
 * pointer's path into a chain of circles, and Dig cuts each from the outline at once but only
 * queues it for the mask. OnUpdate then paints some of the queue and calls ShowOutline. Stands
 * reads the mask, so it can lag behind the walls.
 */
namespace RediziVovi;

/// <summary>Numbers that all of the meadow share.</summary>
public static class GrassGloabelSetting
{
    /// <summary>Nobody sees through what lies there.</summary>
    public const string OBSTACLE_LAYER = "Water";

    public const float DIG_RADIUS = 80, DIGGRASS_RADIUS = DIG_RADIUS;

    /// <summary>Of a circle that is cut.</summary>
    public const int DIG_SEGMENTS = 36;

    public const int GRASS_SCALE = 100;

    /// <summary>Whoever is faster runs.</summary>
    public const float CHARACTER_RUN_JUDGE = 15;
}

/// <summary>A field of high grass that a finger mows. What is left of it holds everybody back.</summary>
public sealed partial class GrassEntity : Component
{
    private const int famerCirclePixelCount = 10, MostSegments = 5;
    private const float Segment = 20, LeastMove = 2;

    /// <summary>A unit of it is a pixel of its mask.</summary>
    public Vector2 Size;

    public float EdgeRadius = 3;

    /// <summary>The picture of the grass, one unit wide.</summary>
    public Transform BigGrass = null!;

    /// <summary>
    /// Walls are cut in the local space of the one and the mask is painted in that of the other.
    /// Both need the field's own middle and scale, or walls and picture drift apart.
    /// </summary>
    public Transform ColliderRoot = null!, BrushRoot = null!;

    /// <summary>A tuft for the edges.</summary>
    public SceneObject GrassPrefab = null!;

    [NotStored] public Camera MainCamera = null!;
    [NotStored] public GrassGameController Controller = null!;

    private readonly Queue<CirclePixelStruct> CirclePixelQueue = [];
    /// <summary>
    /// Both are screen places: the next curve begins at the second, and the first bends it.
    /// </summary>
    private Vector2 firstDrawPoint, secondDrawPoint;
    private bool isTwoPoints, isMowing;

    private static float DigRadius => GrassGloabelSetting.DIG_RADIUS;

    /// <summary>Where its opacity is full nothing stands any more.</summary>
    public Texture? tex { get; private set; }

    private bool IsInert => Size.LengthSquared() < 1e-10f;

    /// <summary>From the middle to the end, bent towards the start.</summary>
    public static List<Vector2> Beizier(Vector2 start, Vector2 mid, Vector2 end, int segments)
    {
        // Gives segments + 1 points, so at least two. With two segments, start (0, 0), mid (40, 0)
        // and end (40, 40) give (40, 0), (20, 10) and (40, 40).
        var points = new List<Vector2> { mid };
        for (var k = 1; k < segments; k++)
        {
            var t = (float)k / segments;
            points.Add(mid * ((1 - t) * (1 - t)) + start * (2 * t * (1 - t)) + end * (t * t));
        }

        points.Add(end);
        return points;
    }

    public void OnDownDraw()
    {
        firstDrawPoint = World.Input.Position;
        Dig(firstDrawPoint);
    }

    public void OnMoveDraw()
    {
        var pointer = World.Input.Position;
        // A curve needs three points, so the first move after a press only records one.
        if (!isTwoPoints)
        {
            isTwoPoints = true;
            secondDrawPoint = pointer;
            return;
        }

        if (Vector2.Distance(pointer, secondDrawPoint) <= LeastMove) return;
        // One piece for each full 20 of distance, from 1 to 5. The next step raises this after a
        // jump: 500 from the last point needs at least 7 pieces.
        var segments = Math.Clamp((int)(Vector2.Distance(pointer, firstDrawPoint) / Segment), 1, MostSegments);
        // A finger may go farther in a frame than its circle is wide.
        segments = Math.Max(segments, (int)MathF.Ceiling(Vector2.Distance(pointer, secondDrawPoint) / DigRadius));
        var points = Beizier(firstDrawPoint, secondDrawPoint, pointer, segments);
        foreach (var point in points) Dig(point);
        secondDrawPoint = pointer;
        firstDrawPoint = points[^2];
    }

    public void OnUpDraw() => isTwoPoints = isMowing = false;

    public void DrawBrush(Vector2 point) => CirclePixelQueue.Enqueue(new((int)DigRadius, ConvertToBrushLocalPos(point)));

    /// <summary>Whether grass still stands at a place of the world.</summary>
    public bool Stands(Vector3 place)
    {
        if (tex == null) return false;
        // Counted from the lower left corner: in a field of 400 by 200 the middle is column 200,
        // row 100.
        var x = (int)(place.X - Transform.Position.X + Size.X / 2);
        var y = (int)(place.Y - Transform.Position.Y + Size.Y / 2);
        // The last of a pixel's four bytes is its opacity. Places outside the mask count as free.
        return x >= 0 && y >= 0 && x < tex.Width && y < tex.Height && tex.Pixels[(y * tex.Width + x) * 4 + 3] == 0;
    }

    /// <summary>Whether a circle touches the field.</summary>
    public bool CheckPointInRect(float x, float y, int r)
    {
        var point = new Vector2(x, y);
        var middle = Transform.Position.AsVector2();
        // Clamp finds the field's nearest place, which inside the field is the point itself, at
        // distance 0. A radius of 80 touches from 60 outside, and from exactly 80 too.
        return Vector2.Distance(point, Vector2.Clamp(point, middle - Size / 2, middle + Size / 2)) <= r;
    }

    public Vector2 ConvertToBrushLocalPos(Vector2 point) => BrushRoot.ToLocal(ToWorld(point)).AsVector2();

    public Vector2 ConvertToColliderLocalPos(Vector2 point) => ColliderRoot.ToLocal(ToWorld(point)).AsVector2();

    /// <summary>Writes a circle into the mask, row by row.</summary>
    public void GetCircleAllPixels(int r, Vector2 centre)
    {
        var (width, height, (u, v)) = (tex!.Width, tex.Height, (centre.X + Size.X / 2, centre.Y + Size.Y / 2));
        var down = Math.Max((int)v - r, 0);
        var up = Math.Min((int)v + r, height - 1);
        // Seen as uint, a pixel is one element, so part of a row can be filled in one go with all
        // four bytes at 255. This relies on four bytes a pixel.
        var pixels = System.Runtime.InteropServices.MemoryMarshal.Cast<byte, uint>(tex.Pixels.AsSpan());
        for (var y = down; y <= up; y++)
        {
            // The square of half the circle's width in this row. With r 5, u 20 and v 10, row 13
            // gives 25 - 9 = 16, so half is 4 and columns 17 to 23 are filled.
            var half = r * r - (y - v) * (y - v);
            if (half <= 0) continue;
            half = MathF.Sqrt(half);
            // Whoever lies exactly on the circle stays.
            var (left, right) = (Math.Max((int)MathF.Floor(u - half) + 1, 0), Math.Min((int)MathF.Ceiling(u + half) - 1, width - 1));
            if (left <= right) pixels.Slice(y * width + left, right - left + 1).Fill(uint.MaxValue);
        }

        // A circle wholly above or below the mask has no rows to hand on. Otherwise they go as
        // first row and count: 5 to 15 is Apply(5, 11).
        if (up >= down) tex.Apply(down, up - down + 1);
    }

    protected override void OnCreate()
    {
        // Without a size neither mask nor outline is made; tex stays null and Stands answers
        // false.
        if (IsInert) return;
        GrassObjectPool.Me.InitPrefabPool(GrassPrefab);
        InitShape();
        InitCamareSetting();
    }

    protected override void OnUpdate()
    {
        if (IsInert || Controller == null || Controller.IsGameOver) return;
        if (Controller.CanMow) Mow();
        // Paints at most ten circles a frame and leaves the rest queued, which spreads the work of
        // a fast stroke.
        for (var left = famerCirclePixelCount; left > 0 && CirclePixelQueue.TryDequeue(out var circle); left--) GetCircleAllPixels(circle.radius, circle.pos);
        ShowOutline();
    }

    private void Mow()
    {
        var input = World.Input;
        if (input.WentDown)
        {
            // Sent even for a press on the interface, so that too puts off the hint. Such a press
            // does not start mowing, and the drag after it is ignored.
            Controller.DTAMain.Dispatch(EventName.wait);
            if (World.Pointers.IsOverInterface()) return;
            Controller.fristSlide = isMowing = true;
            OnDownDraw();
        }
        else if (!isMowing) return;
        else if (input.IsHeld) OnMoveDraw();
        else OnUpDraw();
    }

    private Vector3 ToWorld(Vector2 point) => MainCamera.ScreenToWorld(new(point, 0));

    private void Dig(Vector2 point)
    {
        var place = ToWorld(point);
        // Each field follows the whole stroke and drops circles that miss it, so a stroke begun
        // outside still mows once it arrives.
        if (!CheckPointInRect(place.X, place.Y, (int)DigRadius)) return;
        DrawBrush(point);
        CaculatePolygons(ConvertToColliderLocalPos(point), (int)DigRadius);
    }

    private void InitCamareSetting()
    {
        BigGrass.LocalScale = new(Size.X, Size.Y, 1);
        // One pixel for each unit, so places need shifting but no scaling. A fraction in Size is
        // dropped.
        tex = new((int)Size.X, (int)Size.Y);
        var grass = BigGrass.Object.Get<SpriteRenderer>()!;
        var corner = Transform.Position.AsVector2() - Size / 2;
        grass.Values.Set("_Mask", tex);
        grass.Values.Set("_Field", new Vector4(corner.X, corner.Y, Size.X, Size.Y));
        var part = grass.Sprite!.Uv;
        grass.Values.Set("_Rect", new Vector4(part.X, part.Y, part.Width, part.Height));
    }

    private readonly record struct CirclePixelStruct(int radius, Vector2 pos);
}
