/*
 * Redraws the line of a hanging spring as a zigzag from hook to top, on each late update.
 */
using Quib;

namespace DiviveZeri.JaroHostageRig;

/// <summary>Shows the coil between the ceiling and a hook.</summary>
public sealed class Ele_Spring : EleMono
{
    private const int Turns = 22;
    private const float Wide = 0.22f;

    public Vector3 top;
    public LineRenderer? coil;

    protected override void OnLateUpdate()
    {
        var way = top - Transform.Position;
        var side = Vector3.Normalize(new(-way.Y, way.X, 0)) * Wide;
        coil!.Points.Clear();
        // Points 0 and 22 stay on the axis; between them odd ones go to -side, even ones to side.
        for (var i = 0; i <= Turns; i++) coil.Points.Add(way * i / Turns + (i is 0 or Turns ? default : i % 2 == 0 ? side : -side));
    }
}
