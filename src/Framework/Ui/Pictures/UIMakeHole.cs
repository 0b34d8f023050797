namespace Zuz.UI;

/// <summary>Covers everything but one element, and lets touches through only there.</summary>
public class UIMakeHole : Graphic, IPointerFilter
{
    /// <summary>What stays free.</summary>
    public Rectangle? arrow;

    // Where the hole is, seen from the middle of the cover.
    public Vector2 center;
    public Vector2 size;

    /// <summary>The hole follows from the next <see cref="DoUpdate"/> on.</summary>
    public void SetArrow(Rectangle? target) => arrow = target;

    public void RemoveArrow() => arrow = null;

    /// <summary>Each frame; scripts call it to see a change at once.</summary>
    public virtual void DoUpdate()
    {
        var wanted = arrow == null ? default : (arrow.AnchoredPosition, arrow.SizeDelta);
        Open(wanted.Item1, wanted.Item2);
    }

    public bool Accepts(Vector2 screenPoint, Camera? camera) => IsRaycastLocationValid(screenPoint, camera);

    /// <summary>Whether a touch stops here.</summary>
    public bool IsRaycastLocationValid(Vector2 sp, Camera? eventCamera) => arrow == null || !arrow.ContainsScreenPoint(sp, eventCamera);

    protected override void OnUpdate() => DoUpdate();

    protected void Open(Vector2 middle, Vector2 wide)
    {
        if ((middle, wide) == (center, size)) return;
        center = middle;
        size = wide;
        SetAllDirty();
    }

    protected override void BuildMesh(MeshBuffer mesh)
    {
        var outer = Rectangle.Area;
        var hole = new Rect(center.X - size.X / 2, center.Y - size.Y / 2, size.X, size.Y);
        Add(outer.Min, new(hole.X, outer.Max.Y));
        Add(new(hole.X, hole.Max.Y), new(hole.Max.X, outer.Max.Y));
        Add(new(hole.Max.X, outer.Y), outer.Max);
        Add(new(hole.X, outer.Y), new(hole.Max.X, hole.Y));

        void Add(Vector2 min, Vector2 max) => mesh.AddQuad(At(min.X, min.Y), At(min.X, max.Y), At(max.X, max.Y), At(max.X, min.Y));
        Corner At(float x, float y) => new(new(x, y, 0), default, Color.Packed);
    }
}
