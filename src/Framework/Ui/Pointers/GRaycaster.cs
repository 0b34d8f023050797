namespace Zuz.UI;

/// <summary>Lets the interface of a canvas be touched. One switch makes all of it deaf.</summary>
[Requires(typeof(Canvas))]
public class GRaycaster : CanvasRaycaster
{
    public enum BlockingObjects
    {
        None,
        TwoD,
        ThreeD,
        All,
    }

    public const int kEventMaskUnset = -1;

    /// <summary>No interface hears anything.</summary>
    public static bool BlockAll;

    /// <summary>Kept for layouts, like the next one: things in front never take a touch away.</summary>
    public BlockingObjects m_BlockingObjects;
    public int m_BlockingMask = kEventMaskUnset;

    private static readonly IComparer<Graphic> FrontFirst = Comparer<Graphic>.Create(static (g1, g2) => g2.Depth.CompareTo(g1.Depth));

    public GRaycaster() => IgnoresBacks = true;

    public Canvas canvas => Canvas;

    public Camera? eventCamera => PointerCamera;

    /// <summary>Which of several canvases over the screen is asked first.</summary>
    public int sortOrderPriority => canvas.IsOverlay ? canvas.Order : int.MinValue;

    public int renderOrderPriority => canvas.IsOverlay ? canvas.Root.Order : int.MinValue;

    public bool ignoreReversedGraphics { get => IgnoresBacks; set => IgnoresBacks = value; }
    public BlockingObjects blockingObjects { get => m_BlockingObjects; set => m_BlockingObjects = value; }

    /// <summary>Adds those graphics that are under a point, the foremost first.</summary>
    public static void Raycast(Canvas canvas, Camera? eventCamera, Vector2 pointerPosition, IReadOnlyList<Graphic> foundGraphics,
        List<Graphic> results)
    {
        var first = results.Count;
        foreach (var graphic in foundGraphics)
            if (graphic.Depth >= 0 && graphic.IsHit(pointerPosition, eventCamera)) results.Add(graphic);
        results.Sort(first, results.Count - first, FrontFirst);
    }

    public void Raycast(PointerEvent eventData, List<Hit> resultAppendList) => Cast(eventData.Position, resultAppendList);

    public override void Cast(Vector2 point, List<Hit> hits)
    {
        if (!BlockAll) base.Cast(point, hits);
    }
}
