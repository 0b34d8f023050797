namespace Engine;

/// <summary>
/// The transform of everything on a canvas. Its anchors are shares of the parent's area, from the lower left; its pivot is a share
/// of its own area and the point about which it turns. All lengths are in units of the canvas.
/// </summary>
public sealed class Rectangle : Transform
{
    [Stored] private Vector2 anchorMin = new(0.5f);
    [Stored] private Vector2 anchorMax = new(0.5f);
    [Stored] private Vector2 pivot = new(0.5f);
    [Stored] private Vector2 anchoredPosition;
    [Stored] private Vector2 sizeDelta = new(100);
    [Stored] private Vector2 size = new(100);

    public Vector2 AnchorMin
    {
        get => anchorMin;
        set => Change(ref anchorMin, value);
    }

    public Vector2 AnchorMax
    {
        get => anchorMax;
        set => Change(ref anchorMax, value);
    }

    public Vector2 Pivot
    {
        get => pivot;
        set
        {
            if (pivot == value) return;
            pivot = value;
            Settle(isPivotNew: true);
        }
    }

    /// <summary>The way from the anchors, or the point between them that matches the pivot, to the pivot.</summary>
    public Vector2 AnchoredPosition
    {
        get => anchoredPosition;
        set => Change(ref anchoredPosition, value);
    }

    /// <summary>The same with the depth.</summary>
    public Vector3 AnchoredPosition3D
    {
        get => new(anchoredPosition, LocalPosition.Z);
        set
        {
            AnchoredPosition = new(value.X, value.Y);
            Derive(LocalPosition with { Z = value.Z });
        }
    }

    /// <summary>How much larger it is than the distance of its anchors: its size where both anchors are one point.</summary>
    public Vector2 SizeDelta
    {
        get => sizeDelta;
        set => Change(ref sizeDelta, value);
    }

    /// <summary>From the lower left anchor to the lower left corner.</summary>
    public Vector2 OffsetMin
    {
        get => anchoredPosition - sizeDelta * pivot;
        set
        {
            var change = value - OffsetMin;
            sizeDelta -= change;
            anchoredPosition += change * (Vector2.One - pivot);
            Settle();
        }
    }

    /// <summary>From the upper right anchor to the upper right corner.</summary>
    public Vector2 OffsetMax
    {
        get => anchoredPosition + sizeDelta * (Vector2.One - pivot);
        set
        {
            var change = value - OffsetMax;
            sizeDelta += change;
            anchoredPosition += change * pivot;
            Settle();
        }
    }

    /// <summary>Its real size. Setting it keeps the anchors.</summary>
    public Vector2 Size
    {
        get => size;
        set => SizeDelta += value - size;
    }

    public float Width
    {
        get => size.X;
        set => Size = size with { X = value };
    }

    public float Height
    {
        get => size.Y;
        set => Size = size with { Y = value };
    }

    /// <summary>Its inside, seen from the pivot.</summary>
    public Rect Area => new(-pivot.X * size.X, -pivot.Y * size.Y, size.X, size.Y);

    /// <summary>Where its middle is in the world. On a canvas that lies over all cameras that is its place on the screen.</summary>
    public Vector3 Middle => ToWorld(new(Area.Center, 0));

    /// <summary>Puts both anchors on one point of the parent, and the pivot too.</summary>
    public Rectangle Pin(float x, float y)
    {
        anchorMin = new(x, y);
        anchorMax = new(x, y);
        pivot = new(x, y);
        Settle(isPivotNew: true);
        return this;
    }

    /// <summary>Fills the parent up to some distance from its edges.</summary>
    public Rectangle Fill(float left = 0, float bottom = 0, float right = 0, float top = 0)
    {
        anchorMin = Vector2.Zero;
        anchorMax = Vector2.One;
        sizeDelta = new(-left - right, -bottom - top);
        anchoredPosition = new Vector2(left, bottom) + sizeDelta * pivot;
        Settle();
        return this;
    }

    /// <summary>So far from the left and the top of the parent, as one reads a picture.</summary>
    public Rectangle At(float left, float top, float width, float height)
    {
        anchorMin = new(0, 1);
        anchorMax = new(0, 1);
        sizeDelta = new(width, height);
        anchoredPosition = new(left + width * pivot.X, -top - height * (1 - pivot.Y));
        Settle();
        return this;
    }

    /// <summary>Sets position and size in one go.</summary>
    public Rectangle Put(float x, float y, float width, float height)
    {
        anchoredPosition = new(x, y);
        sizeDelta = new(width, height);
        Settle();
        return this;
    }

    /// <summary>Sets the width (0) or the height (1), keeping the anchors.</summary>
    public void SetLength(int axis, float length)
    {
        var wanted = size;
        wanted[axis] = length;
        Size = wanted;
    }

    /// <summary>For layouts: so far from the left (0) or the top (1) of its parent.</summary>
    internal void PutAlong(int axis, float start, float length, bool setsLength)
    {
        anchorMin[axis] = anchorMax[axis] = axis;
        if (setsLength) sizeDelta[axis] = length;
        else sizeDelta[axis] = size[axis];
        anchoredPosition[axis] = axis == 0 ? start + sizeDelta[axis] * pivot[axis] : -start - sizeDelta[axis] * (1 - pivot[axis]);
        Settle();
    }

    /// <summary>Lower left, upper left, upper right, lower right, in the world.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        var area = Area;
        corners[0] = ToWorld(new(area.Min, 0));
        corners[1] = ToWorld(new(area.X, area.Max.Y, 0));
        corners[2] = ToWorld(new(area.Max, 0));
        corners[3] = ToWorld(new(area.Max.X, area.Y, 0));
    }

    /// <summary>Through which its canvas is seen and touched; none over the screen.</summary>
    public Camera? PointerCamera => Object.GetAbove<Canvas>(true) is { } canvas ? canvas.PointerCamera : null;

    /// <summary>Where the line of sight through a point of the screen meets its endless plane.</summary>
    /// <param name="camera">None for a canvas that lies over the screen.</param>
    /// <returns>Null when it never does.</returns>
    public Vector3? ScreenToWorld(Vector2 point, Camera? camera)
    {
        if (camera == null)
        {
            var normal = Forward;
            if (MathF.Abs(normal.Z) < 1e-6f) return null;
            return new(point, Position.Z - Vector3.Dot(new Vector3(point, Position.Z) - Position, normal) / normal.Z);
        }

        var ray = camera.ScreenToRay(point);
        return ray.Meet(Position, Forward) is { } distance ? ray.At(distance) : null;
    }

    /// <summary>The same, seen from its pivot; null as well for one that was shrunk to nothing.</summary>
    /// <inheritdoc cref="ScreenToWorld"/>
    public Vector2? ScreenToLocal(Vector2 point, Camera? camera)
    {
        if (WorldScale is { X: 0 } or { Y: 0 } || ScreenToWorld(point, camera) is not { } world) return null;
        var local = ToLocal(world);
        return new(local.X, local.Y);
    }

    /// <summary>Where a point of the world, as some camera sees it, lies on its endless plane, from its pivot.</summary>
    /// <inheritdoc cref="ScreenToWorld"/>
    public Vector2? WorldToLocal(Vector3 point, Camera seenBy, Camera? camera)
    {
        Object.GetAbove<Canvas>(true)?.FollowCamera();
        var screen = seenBy.WorldToScreen(point);
        return ScreenToLocal(new(screen.X, screen.Y), camera);
    }

    /// <summary>Where a point of its plane is seen and touched on the screen.</summary>
    public Vector2 WorldToScreen(Vector3 point)
    {
        var camera = PointerCamera;
        return (camera == null ? point : camera.WorldToScreen(point)).AsVector2();
    }

    /// <summary>Puts its pivot over a point of the world: names over heads, marks on a map.</summary>
    /// <param name="seenBy">By default the main camera.</param>
    /// <returns>False, and it stays, when the point is behind that camera.</returns>
    public bool PutOver(Vector3 point, Camera? seenBy = null, Vector2 shift = default)
    {
        var eye = seenBy == null ? Object.World?.MainCamera : seenBy;
        if (eye == null || Parent is not Rectangle above || eye.WorldToView(point).Z <= 0) return false;
        if (above.WorldToLocal(point, eye, PointerCamera) is not { } place) return false;
        LocalPosition = new(place + shift, LocalPosition.Z);
        return true;
    }

    public bool ContainsScreenPoint(Vector2 point, Camera? camera) => ScreenToLocal(point, camera) is { } local && Area.Contains(local);

    /// <summary>For the canvas, which places its own rectangle in the world.</summary>
    internal void Drive(Vector2 newSize, Vector3 position, Quaternion rotation, float scale)
    {
        var outer = Parent is { } parent ? parent.WorldScale.X : 1;
        anchorMin = new(0.5f);
        anchorMax = new(0.5f);
        sizeDelta = newSize;
        LocalScale = new(outer == 0 ? scale : scale / outer);
        Rotation = rotation;
        Position = position;
        Settle();
    }

    internal override void KeepPositionBelow(Transform? newParent)
    {
        var (corner, reach) = Anchors(newParent);
        anchoredPosition = new Vector2(LocalPosition.X, LocalPosition.Y) - corner - reach * pivot;
    }

    protected override void OnMoved() => KeepPositionBelow(Parent);

    protected override void OnAttached(bool keptPose)
    {
        if (keptPose) OnMoved();
        Settle();
    }

    protected override void OnChildrenChanged()
    {
        if (Object.World is not { } world) return;
        world.Interface.TreeChanged();
        Layouts.SetDirty(this);
    }

    private void Change(ref Vector2 place, Vector2 value)
    {
        if (place == value) return;
        place = value;
        Settle();
    }

    private (Vector2 Corner, Vector2 Reach) Anchors(Transform? parent)
    {
        if (parent is not Rectangle above) return default;
        var area = above.Area;
        return (area.Min + anchorMin * area.Size, (anchorMax - anchorMin) * area.Size);
    }

    /// <summary>Follows its anchors; what hangs below follows when its own area has changed.</summary>
    private void Settle(bool isPivotNew = false)
    {
        var (corner, reach) = Anchors(Parent);
        var newSize = reach + sizeDelta;
        Derive(new(corner + reach * pivot + anchoredPosition, LocalPosition.Z));
        if (newSize == size && !isPivotNew) return;
        size = newSize;
        foreach (var child in this)
            if (child is Rectangle rectangle) rectangle.Settle();
        foreach (var part in Object.Components)
            if (part is IResized resized) resized.OnResized();
    }
}

/// <summary>For components that follow the size or pivot of their rectangle.</summary>
public interface IResized
{
    void OnResized();
}
