namespace Engine;

/// <summary>Finds what lies under a point of the screen. Derived classes decide what counts.</summary>
public abstract class Raycaster : Component
{
    /// <summary>Through which it looks; none for a canvas over the screen.</summary>
    public abstract Camera? PointerCamera { get; }

    /// <summary>Adds everything under the point.</summary>
    public abstract void Cast(Vector2 point, List<Hit> hits);

    protected override void OnEnable() => World.Pointers.Add(this);

    protected override void OnDisable() => World.Pointers.Remove(this);
}

/// <summary>Lets the graphics of a canvas be touched.</summary>
[Requires(typeof(Canvas))]
public class CanvasRaycaster : Raycaster
{
    private readonly List<Graphic> found = [];

    /// <summary>Graphics that are seen from behind are passed over.</summary>
    public bool IgnoresBacks;

    public Canvas Canvas => Object.Get<Canvas>()!;

    public override Camera? PointerCamera => Canvas.PointerCamera;

    public override void Cast(Vector2 point, List<Hit> hits)
    {
        // Whoever takes a canvas off may leave this here; nobody else shall be deaf for it.
        if (Object.Get<Canvas>() is null) return;
        var canvas = Canvas;
        var camera = PointerCamera;
        if (!canvas.IsActive || (camera == null && !canvas.IsOverlay)) return;
        found.Clear();
        Find(canvas, camera, point, found);
        var ray = camera == null ? new Ray(new(point, 0), Vector3.UnitZ) : camera.ScreenToRay(point);
        foreach (var graphic in found)
        {
            var forward = graphic.Transform.Forward;
            if (IgnoresBacks && Vector3.Dot(forward, ray.Direction) <= 0) continue;
            var distance = camera == null ? 0 : ray.Meet(graphic.Transform.Position, forward) ?? -1;
            if (distance < 0) continue;
            hits.Add(new(graphic.Object, this)
            {
                Distance = distance, Index = hits.Count, Depth = graphic.Depth, SortingLayer = canvas.SortingLayer, Order = canvas.Order,
                WorldPoint = ray.At(distance), Normal = -forward, ScreenPoint = point,
            });
        }
    }

    /// <summary>Adds the graphics under a point, those in front first.</summary>
    public static void Find(Canvas canvas, Camera? camera, Vector2 point, List<Graphic> into)
    {
        var all = canvas.Graphics;
        for (var i = all.Count - 1; i >= 0; i--)
            if (all[i].IsHit(point, camera)) into.Add(all[i]);
    }
}
