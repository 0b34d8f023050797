using System.Runtime.InteropServices;

namespace Engine;

public sealed partial class PointerSystem
{
    /// <summary>Physics spaces that tell which collider lies under a point.</summary>
    public List<IColliderSpace> ColliderSpaces { get; } = [];

    /// <summary>Everything under a point of the screen, the foremost first. May be asked at any time.</summary>
    public void FindAll(Vector2 point, List<Hit> into)
    {
        var first = into.Count;
        for (var i = raycasters.Count - 1; i >= 0; i--)
        {
            var caster = raycasters[i];
            if (!caster.IsActive) continue;
            try
            {
                if (IsOnScreen(caster.PointerCamera)) caster.Cast(point, into);
            }
            catch (Exception error)
            {
                // Else no finger would be heard any more, not even as it is lifted.
                Log.Exception(error, caster);
            }
        }

        CollectionsMarshal.AsSpan(into)[first..].Sort(Compare);
        if (!FindCollider(point, out var collider)) return;
        var place = first;
        while (place < into.Count && IsBefore(into[place], collider)) place++;
        into.Insert(place, collider);
    }

    /// <summary>The foremost thing under a point, or an empty hit.</summary>
    public Hit First(Vector2 point)
    {
        hits.Clear();
        FindAll(point, hits);
        return hits.Count == 0 ? default : hits[0];
    }

    /// <summary>Whether a graphic on any canvas catches the pointer there.</summary>
    public bool IsOverInterface(Vector2 point)
    {
        hits.Clear();
        FindAll(point, hits);
        foreach (var hit in hits)
            if (hit.Collider is null) return true;
        return false;
    }

    /// <summary>The same for the pointer.</summary>
    public bool IsOverInterface() => IsOverInterface(World.Input.Position);

    /// <summary>The same for one of the fingers; the mouse is 0, also while no button is held.</summary>
    public bool IsOverInterface(int pointerId)
    {
        foreach (var touch in World.Input.Touches)
            if (touch.Id == pointerId) return IsOverInterface(touch.Position);
        return pointerId == 0 && IsOverInterface();
    }

    /// <summary>Points of the screen mean nothing to a camera that draws a picture of another size, as for a portrait.</summary>
    private bool IsOnScreen(Camera? camera) => camera == null || camera.PixelSize == World.Device.ScreenSize;

    private bool IsBefore(Hit graphic, Hit collider)
    {
        var order = Compare(graphic.Raycaster!.PointerCamera, World.MainCamera);
        return order == 0 ? graphic.Distance <= collider.Distance : order < 0;
    }

    /// <summary>What no camera sees lies over the screen; what a later one draws lies in front, however far from it.</summary>
    private static int Compare(Camera? a, Camera? b)
    {
        if (a == b) return 0;
        if (a == null) return -1;
        return b == null ? 1 : b.Depth.CompareTo(a.Depth);
    }

    private static int Compare(Hit a, Hit b)
    {
        if (!ReferenceEquals(a.Raycaster, b.Raycaster))
        {
            if (Compare(a.Raycaster!.PointerCamera, b.Raycaster!.PointerCamera) is not 0 and var order) return order;
            if (a.SortingLayer != b.SortingLayer) return b.SortingLayer.CompareTo(a.SortingLayer);
            if (a.Order != b.Order) return b.Order.CompareTo(a.Order);
            if (a.Distance != b.Distance) return a.Distance.CompareTo(b.Distance);
            // Of equals, the one that came last is drawn last.
            if (a.Raycaster is CanvasRaycaster { Canvas: IMember first } && b.Raycaster is CanvasRaycaster { Canvas: IMember second })
                return second.Slot.CompareTo(first.Slot);
        }

        return a.Index.CompareTo(b.Index);
    }

    private bool FindCollider(Vector2 point, out Hit found)
    {
        found = default;
        var camera = World.MainCamera;
        if (ColliderSpaces.Count == 0 || camera == null) return false;
        var ray = camera.ScreenToRay(point);
        var nearest = camera.Far;
        foreach (var space in ColliderSpaces)
        {
            if (!space.Find(ray, nearest, camera.LayerMask, out var hit)) continue;
            nearest = hit.Distance;
            found = new(hit.Collider.Object, null)
            {
                Collider = hit.Collider, Distance = hit.Distance, WorldPoint = hit.Point, Normal = hit.Normal, ScreenPoint = point,
            };
        }

        return found.IsValid;
    }
}
