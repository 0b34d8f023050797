namespace Engine;

/// <summary>Turns in degrees, in a left-handed world.</summary>
public static class Rotation
{
    private const float Radians = MathF.PI / 180;

    /// <summary>About z, then x, then y.</summary>
    public static Quaternion FromEuler(Vector3 degrees) =>
        Quaternion.CreateFromYawPitchRoll(degrees.Y * Radians, degrees.X * Radians, degrees.Z * Radians);

    public static Quaternion FromEuler(float x, float y, float z) => FromEuler(new Vector3(x, y, z));

    /// <summary>Angles from 0 to below 360.</summary>
    public static Vector3 ToEuler(Quaternion rotation)
    {
        var right = Vector3.Transform(Vector3.UnitX, rotation);
        var up = Vector3.Transform(Vector3.UnitY, rotation);
        var forward = Vector3.Transform(Vector3.UnitZ, rotation);
        var angles = MathF.Abs(forward.Y) < 0.999999f
            ? new Vector3(MathF.Asin(-forward.Y), MathF.Atan2(forward.X, forward.Z), MathF.Atan2(right.Y, up.Y))
            : new Vector3(MathF.CopySign(MathF.PI / 2, -forward.Y), MathF.Atan2(-right.Z, right.X), 0);
        return Wrap(angles / Radians);
    }

    public static Vector3 Wrap(Vector3 degrees) => new(Wrap(degrees.X), Wrap(degrees.Y), Wrap(degrees.Z));

    /// <summary>The same angle from 0 to below 360.</summary>
    public static float Wrap(float degrees)
    {
        if (degrees is >= 0 and < 360) return degrees;
        degrees -= MathF.Floor(degrees / 360) * 360;
        return degrees >= 360 ? 0 : degrees;
    }

    public static Quaternion About(Vector3 axis, float degrees) =>
        axis == Vector3.Zero ? Quaternion.Identity : Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), degrees * Radians);

    /// <summary>Turns z into the given direction, and y as far as possible into <paramref name="up"/>.</summary>
    public static Quaternion Towards(Vector3 forward, Vector3? up = null)
    {
        if (forward == Vector3.Zero) return Quaternion.Identity;
        forward = Vector3.Normalize(forward);
        var right = Vector3.Cross(up ?? Vector3.UnitY, forward);
        if (right.LengthSquared() < 1e-10f) return Between(Vector3.UnitZ, forward);
        right = Vector3.Normalize(right);
        var above = Vector3.Cross(forward, right);
        return Quaternion.Normalize(Quaternion.CreateFromRotationMatrix(new(
            right.X, right.Y, right.Z, 0, above.X, above.Y, above.Z, 0, forward.X, forward.Y, forward.Z, 0, 0, 0, 0, 1)));
    }

    /// <summary>The shortest turn from one direction to another.</summary>
    public static Quaternion Between(Vector3 from, Vector3 to)
    {
        if (from == Vector3.Zero || to == Vector3.Zero) return Quaternion.Identity;
        from = Vector3.Normalize(from);
        to = Vector3.Normalize(to);
        var dot = Vector3.Dot(from, to);
        if (dot > -0.999999f) return Quaternion.Normalize(new(Vector3.Cross(from, to), 1 + dot));
        var side = MathF.Abs(from.X) < 0.9f ? Vector3.UnitX : Vector3.UnitY;
        return new(Vector3.Normalize(Vector3.Cross(from, side)), 0);
    }

    /// <summary>Degrees between two turns.</summary>
    public static float Angle(Quaternion from, Quaternion to)
    {
        var dot = MathF.Min(MathF.Abs(Quaternion.Dot(from, to)), 1);
        return dot > 0.999999f ? 0 : 2 * MathF.Acos(dot) / Radians;
    }

    /// <summary>Turns towards another one by at most some degrees.</summary>
    public static Quaternion Step(Quaternion from, Quaternion to, float degrees)
    {
        var angle = Angle(from, to);
        return angle <= degrees ? to : Quaternion.Slerp(from, to, degrees / angle);
    }

    /// <summary>The short way, with the share clamped to 0 to 1.</summary>
    public static Quaternion Blend(Quaternion from, Quaternion to, float share) => Quaternion.Slerp(from, to, Math.Clamp(share, 0, 1));
}
