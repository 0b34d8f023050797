/*
 * Adds 100 degrees per second to a Y angle read once at start, and writes it back over any other
 * rotation.
 */
using Engine.Lua;

namespace Kesh.MiniGameBase;

/// <summary>Turns its object about the upright axis.</summary>
[BareName]
public class Rotate : Component
{
    private const float DegreesPerSecond = 100;

    [NotStored] public Vector3 angle;

    protected override void OnStart() => angle = Transform.Euler;

    protected override void OnUpdate()
    {
        angle.Y += DegreesPerSecond * Clock.Delta;
        Transform.Euler = angle;
    }
}
