namespace Kit;

/// <summary>Vectors by their length and angle, and ranges written as vectors. Scripts know it by the name of their game.</summary>
public abstract class VectorUtils
{
    private const float Degrees = 180 / MathF.PI;

    public static float GetRad(Vector2 vector) => MathF.Atan2(vector.Y, vector.X);

    public static float GetDeg(Vector2 vector) => GetRad(vector) * Degrees;

    public static void ClampMag(ref Vector2 vector, float mag) => SetMag(ref vector, MathF.Min(vector.Length(), mag));

    public static void SetMag(ref Vector2 vector, float mag) => SetRadMag(ref vector, GetRad(vector), mag);

    public static void SetRad(ref Vector2 vector, float rad) => SetRadMag(ref vector, rad, vector.Length());

    public static void SetDeg(ref Vector2 vector, float deg) => SetRad(ref vector, deg / Degrees);

    public static void SetRadMag(ref Vector2 vector, float rad, float mag) => vector = new Vector2(MathF.Cos(rad), MathF.Sin(rad)) * mag;

    public static float Random(Vector2 range) => World.Current.Dice.Range(range.X, range.Y);

    /// <summary>Both ends can come.</summary>
    public static int Random((int From, int To) range) => World.Current.Dice.Range(range.From, range.To + 1);

    /// <summary>How far a value is between the ends: 0 to 1, and beyond.</summary>
    public static float PercentOf(Vector2 range, float value) => (value - range.X) / (range.Y - range.X);

    public static float PercentBy(Vector2 range, float percent) => range.X + (range.Y - range.X) * percent;
}
