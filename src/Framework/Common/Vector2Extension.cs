namespace Engine;

public static class Vector2Extension
{
    /// <summary>Positive when the other one lies to the left.</summary>
    public static float Cross(this Vector2 self, Vector2 other) => self.X * other.Y - self.Y * other.X;
}
