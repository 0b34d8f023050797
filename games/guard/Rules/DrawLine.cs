using Quib;

namespace DiviveZeri.DoreVuDidJARO;

/// <summary>Keeps the way of the finger as a smooth one, for whatever is to go along it.</summary>
public sealed class DrawLine : QuibMono
{
    private readonly List<Vector3> points = [];

    public Spline splineShape { get; } = new();

    /// <summary>The finger is down.</summary>
    public bool isDraw { get; private set; }

    protected override void OnUpdate()
    {
        var input = World.Input;
        if (input.WentDown)
        {
            isDraw = true;
            points.Clear();
        }

        if (!isDraw) return;
        var camera = Root.mainCam!;
        var point = camera.ScreenToWorld(new(input.Position, Transform.Position.Z - camera.Transform.Position.Z));
        if (points.Count == 0 || points[^1] != point)
        {
            points.Add(point);
            splineShape.SetPoints(points);
        }

        isDraw = input.IsHeld;
    }
}
