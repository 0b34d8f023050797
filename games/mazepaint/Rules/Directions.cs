/*
 * Turns free vectors into one of four directions and back into unit vectors, so that the rest of
 * the game can reckon in whole steps. NormalizeDirection chains both ways, and CoreUtils rounds
 * vectors by component.
 */
namespace DiviveZeri.Doderezorar;

/// <summary>Opposite ones have opposite numbers.</summary>
public enum Direction
{
    Left = -2,
    Up = -1,
    None = 0,
    Down = 1,
    Right = 2,
}

public static class DirectionUtils
{
    private const float Nothing = 9.9999994e-11f;

    /// <summary>The longer side decides; exact diagonals are upright.</summary>
    public static Direction ToDirection(Vector2 v)
    {
        // Compares squared lengths, so anything shorter than about 0.00001 has no direction.
        if (v.LengthSquared() < Nothing) return Direction.None;
        // (3, -2) is Right; (2, -2) is a tie, falls through and is Down.
        if (MathF.Abs(v.X) > MathF.Abs(v.Y)) return v.X >= 0 ? Direction.Right : Direction.Left;
        return v.Y >= 0 ? Direction.Up : Direction.Down;
    }

    public static Vector2 ToVector2(Direction d) => d switch
    {
        Direction.Up => Vector2.UnitY,
        Direction.Down => -Vector2.UnitY,
        Direction.Left => -Vector2.UnitX,
        Direction.Right => Vector2.UnitX,
        _ => default,
    };

    public static Vector3 ToVector3(Direction d) => ToVector3(ToVector2(d));

    public static Vector3 ToVector3(Vector2 v) => new(v, 0);

    public static Vector2 NormalizeDirection(Vector2 v) => ToVector2(ToDirection(v));
}

public static class CoreUtils
{
    public static Vector3 Ceil(Vector3 v) => new(MathF.Ceiling(v.X), MathF.Ceiling(v.Y), MathF.Ceiling(v.Z));

    /// <summary>
    /// Rounds towards minus infinity: -0.1 becomes -1, not 0, so cells left of zero are as wide as
    /// the others.
    /// </summary>
    public static Vector3 Floor(Vector3 v) => new(MathF.Floor(v.X), MathF.Floor(v.Y), MathF.Floor(v.Z));
}
