namespace CarChase;

/// <summary>Cars drive where their y axis points.</summary>
internal static class Nose
{
    /// <summary>Turns it towards a direction, by a share of the way.</summary>
    public static void TurnNose(this Transform car, Vector3 direction, float share = 1)
    {
        var nose = Maths.Blend(car.Up, direction, share);
        if (nose != Vector3.Zero) car.Euler = new(0, 0, -MathF.Atan2(nose.X, nose.Y) * 180 / MathF.PI);
    }
}
