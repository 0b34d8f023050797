/*
 * Offers the ray, the flat rectangle and the upright box that geometry tests work with, as plain
 * values without shared state. Edges count differently: a Rect leaves out its right and upper
 * ones, while Bounds includes its whole surface. Bounds cannot be changed, so With and Transform
 * return a new box that the caller must keep.
 */
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>A half line. The direction has length 1.</summary>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + Direction * distance;

    /// <summary>The distance to a plane through a point; null when it is never met.</summary>
    public float? Meet(Vector3 point, Vector3 normal)
    {
        var slope = Vector3.Dot(Direction, normal);
        // A ray along the plane counts as never meeting it, even when it starts within it.
        if (MathF.Abs(slope) < 1e-7f) return null;
        // The length of the normal cancels out here. From height 5 straight down to the ground, -5
        // / -1 gives 5.
        var distance = Vector3.Dot(point - Origin, normal) / slope;
        return distance < 0 ? null : distance;
    }
}

/// <summary>A rectangle with its origin at the lower left.</summary>
public record struct Rect(float X, float Y, float Width, float Height)
{
    public readonly Vector2 Min => new(X, Y);
    public readonly Vector2 Max => new(X + Width, Y + Height);
    public readonly Vector2 Size => new(Width, Height);
    public readonly Vector2 Center => new(X + Width / 2, Y + Height / 2);

    /// <summary>
    /// Does not sort its corners: swapped ones give a negative size.
    /// </summary>
    public static Rect Between(Vector2 min, Vector2 max) => new(min.X, min.Y, max.X - min.X, max.Y - min.Y);

    /// <summary>
    /// With the far edges left out, a point on the border of two adjoining rectangles belongs to
    /// one of them.
    /// </summary>
    public readonly bool Contains(Vector2 point) =>
        point.X >= X && point.Y >= Y && point.X < X + Width && point.Y < Y + Height;

    public readonly bool Overlaps(Rect other) =>
        other.X < X + Width && X < other.X + other.Width && other.Y < Y + Height && Y < other.Y + other.Height;

    public readonly Rect Grow(float by) => new(X - by, Y - by, Width + 2 * by, Height + 2 * by);

    public readonly Rect Intersect(Rect other)
    {
        var min = Vector2.Max(Min, other.Min);
        var max = Vector2.Min(Max, other.Max);
        // Without the inner Max, rectangles that lie apart would give a negative size. Spans 0 to
        // 1 and 3 to 4 give 3 with width 0.
        return Between(min, Vector2.Max(min, max));
    }
}

/// <summary>An upright box. The default one is empty and takes the first point whole.</summary>
public readonly record struct Bounds
{
    /// <summary>
    /// Tells the empty box from a filled one of no size at the origin, whose corners are the same.
    /// </summary>
    private readonly bool isFilled;

    [JsonConstructor]
    public Bounds(Vector3 min, Vector3 max)
    {
        Min = min;
        Max = max;
        isFilled = true;
    }

    public Vector3 Min { get; }
    public Vector3 Max { get; }
    public Vector3 Center => (Min + Max) / 2;
    public Vector3 Size => Max - Min;
    public bool IsEmpty => !isFilled;

    public static Bounds Around(Vector3 center, Vector3 size) => new(center - size / 2, center + size / 2);

    public Bounds With(Vector3 point) => isFilled ? new(Vector3.Min(Min, point), Vector3.Max(Max, point)) : new(point, point);

    /// <summary>
    /// An empty box is skipped, since its zero corners would stretch this one to the origin.
    /// </summary>
    public Bounds With(Bounds other) => other.isFilled ? With(other.Min).With(other.Max) : this;

    public bool Contains(Vector3 point) => isFilled && Vector3.Clamp(point, Min, Max) == point;

    /// <summary>
    /// True when the greater Min is nowhere above the lesser Max, so touching boxes overlap. Spans
    /// 0 to 1 and 3 to 4 compare 1 with 3 and fail.
    /// </summary>
    public bool Overlaps(Bounds other) =>
        isFilled && other.isFilled && Vector3.Min(Max, other.Max) == Vector3.Max(Vector3.Max(Min, other.Min), Vector3.Min(Max, other.Max));

    /// <summary>The upright box round this one after it was moved by a matrix.</summary>
    public Bounds Transform(Matrix4x4 matrix)
    {
        if (!isFilled) return this;
        var center = Vector3.Transform(Center, matrix);
        var half = Size / 2;
        // Absolute values pick the farthest corner for each axis without moving all eight: a
        // quarter turn about z makes half sizes (2, 1, 0) into (1, 2, 0). Expects no perspective.
        // Slanted turns enlarge the box, so start from the untransformed one each time.
        var reach = new Vector3(
            MathF.Abs(matrix.M11) * half.X + MathF.Abs(matrix.M21) * half.Y + MathF.Abs(matrix.M31) * half.Z,
            MathF.Abs(matrix.M12) * half.X + MathF.Abs(matrix.M22) * half.Y + MathF.Abs(matrix.M32) * half.Z,
            MathF.Abs(matrix.M13) * half.X + MathF.Abs(matrix.M23) * half.Y + MathF.Abs(matrix.M33) * half.Z);
        return new(center - reach, center + reach);
    }
}
