/*
 * Moves a camera after its target, and keeps an arrow at the edge of the screen for a target out
 * of sight. Both work in OnLateUpdate and rest while there is no target. For the arrow, IsInScreen
 * decides whether it shows; GetRectInCanvas and GetTipPosInRect then give its place, and
 * GetArrowEuler its angle.
 */
namespace DiviveZeri.ZoraZav;

/// <summary>Follows something from left to right and up and down.</summary>
public sealed class CFollowCamera : Component
{
    private const float Rate = 5;

    public Transform? target;

    protected override void OnLateUpdate()
    {
        if (target == null) return;
        var place = Transform.Position;
        Transform.Position = Maths.Swing(place, new(target.Position.X, target.Position.Y, place.Z), Rate * Clock.Delta);
    }
}

/// <summary>An arrow at the edge of the screen that points to what is beyond.</summary>
public sealed class CScreenArrow : Component
{
    public Transform? target;
    public Canvas? canvas;

    /// <summary>Drawn pointing up.</summary>
    public Rectangle? arrow;

    /// <summary>What is moved along the edge.</summary>
    public Rectangle? TipTrans;

    public void SetTarget(Transform target) => this.target = target;

    public bool IsInScreen()
    {
        var seen = World.MainCamera!.WorldToView(target!.Position);
        return seen.Z > 0 && seen.X is > 0 and < 1 && seen.Y is > 0 and < 1;
    }

    public Rect GetRectInCanvas()
    {
        var size = canvas!.Rectangle.Size;
        var tip = TipTrans!.Size;
        // Half a tip is kept free on every side: a canvas 1000 wide with a tip of 100 leaves 50 to
        // 950.
        return new(tip.X / 2, tip.Y / 2, size.X - tip.X, size.Y - tip.Y);
    }

    public static Vector2 GetTipPosInRect(Vector2 point, Rect rectangle) => Vector2.Clamp(point, rectangle.Min, rectangle.Max);

    public Vector3 GetArrowEuler(Vector2 point)
    {
        var way = point - arrow!.Position.AsVector2();
        // Atan2 counts from the right while the drawing points up, hence the 90: a point straight
        // above gives 0, one to the right -90.
        return new(0, 0, MathF.Atan2(way.Y, way.X) * 180 / MathF.PI - 90);
    }

    protected override void OnLateUpdate()
    {
        if (target == null) return;
        var isHidden = IsInScreen();
        // Scaled to nothing rather than switched off, so that this method keeps running and can
        // bring it back.
        Transform.LocalScale = isHidden ? Vector3.Zero : Vector3.One;
        if (isHidden) return;
        var point = World.MainCamera!.WorldToScreen(target.Position);
        TipTrans!.Position = new(GetTipPosInRect(new(point.X, point.Y), GetRectInCanvas()), 0);
        if (arrow != null) arrow.Euler = GetArrowEuler(new(point.X, point.Y));
    }
}
