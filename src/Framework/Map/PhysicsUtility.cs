namespace Zuz.Game;

/// <summary>Rays for scripts.</summary>
public static class PhysicsUtility
{
    private const float LongestRay = 100_000;
    private const string Ground = "Terrain";

    public static bool Raycast(Vector3 origin, Vector3 direction, float maxDistance, int layerMask, out RayHit hitInfo)
    {
        var hit = World.Current.Physics3D.Ray(origin, direction, maxDistance, layerMask);
        hitInfo = hit.GetValueOrDefault();
        return hit is not null;
    }

    /// <summary>-1 when there is nothing.</summary>
    public static float RaycastDist(Vector3 origin, Vector3 direction, float maxDistance, int layerMask) =>
        Raycast(origin, direction, maxDistance, layerMask, out var hit) ? hit.Distance : -1;

    public static bool Linecast(Vector3 start, Vector3 end, int layerMask) =>
        World.Current.Physics3D.Line(start, end, layerMask) is not null;

    /// <summary>What of a layer lies behind a point of the screen; zero when there is nothing.</summary>
    /// <param name="layer">-1 for "Terrain".</param>
    public static Vector3 ScreenPosToWorldPos(float screenPosX, float screenPosY, int layer = -1)
    {
        var world = World.Current;
        if (world.MainCamera is var camera && camera == null) return default;
        var ray = camera.ScreenToRay(new(screenPosX, screenPosY));
        if (layer == -1) layer = world.Layers.Find(Ground);
        return Raycast(ray.Origin, ray.Direction, LongestRay, 1 << layer, out var hit) ? hit.Point : default;
    }
}
