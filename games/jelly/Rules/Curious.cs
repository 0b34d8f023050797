/*
 * Moves an eye a short way from its middle towards what DorivUdudManager.Sight names, and back
 * when there is nothing to see.
 */
namespace DorivUdud;

/// <summary>Eyes that look at the piece over the glass, and follow it down.</summary>
public sealed class Curious : Component
{
    private const float Reach = 0.075f;
    private const float Rate = 9;

    private Vector3 middle;

    protected override void OnCreate() => middle = Transform.LocalPosition;

    protected override void OnUpdate()
    {
        var goal = middle;
        if (DorivUdudManager.Instance is { IsDestroyed: false, Sight: { IsDestroyed: false } sight } && !Transform.IsBelow(sight))
        {
            var way = Transform.Parent!.ToLocal(sight.Position) - middle;
            // The tiny step upwards keeps Normalize from dividing by zero: a piece exactly at the
            // middle makes the eye look up.
            goal += Vector3.Normalize(way with { Z = 0 } + new Vector3(0, 0.001f, 0)) * Reach;
        }

        Transform.LocalPosition += (goal - Transform.LocalPosition) * Clock.Share(Rate);
    }
}
