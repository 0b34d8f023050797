namespace Zuz.UI;

/// <summary>Tells whether something is over the interface.</summary>
public class ClickIsOverUI
{
    public static readonly ClickIsOverUI Instance = new();

    /// <summary>What the last question about a place has found, the foremost first.</summary>
    public readonly List<Hit> results = [];

    public bool IsPointerOverUIObject(int fingerID) => World.Current.Pointers.IsOverInterface(fingerID);

    public bool IsPointerOverUIObject(Vector2 screenPosition)
    {
        results.Clear();
        World.Current.Pointers.FindAll(screenPosition, results);
        return results.Exists(static hit => hit.Collider == null);
    }

    /// <summary>Only over one canvas.</summary>
    public bool IsPointerOverUIObject(Canvas canvas, Vector2 screenPosition)
    {
        results.Clear();
        if (canvas.Object.Get<CanvasRaycaster>() is { IsActive: true } caster) caster.Cast(screenPosition, results);
        return results.Count > 0;
    }

    /// <summary>For a finger that has just come down, else for the mouse.</summary>
    public bool IsOverUI() => Begun is { } place ? IsPointerOverUIObject(place) : World.Current.Pointers.IsOverInterface();

    public bool IsOverUICanvas(Canvas canvas) =>
        Begun is { } place ? IsPointerOverUIObject(canvas, place) : World.Current.Pointers.IsOverInterface();

    private static Vector2? Begun =>
        World.Current.Input.Touches is [var first, ..] && first.Phase == TouchPhase.Began ? first.Position : null;
}
