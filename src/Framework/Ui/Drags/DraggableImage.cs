namespace Zuz.UI;

/// <summary>Stays where it is; a copy of its picture is carried in its place.</summary>
public class DraggableImage : Draggable
{
    [NotStored]
    public SceneObject? m_goReplace;

    public override void AfterBeginDrag(PointerEvent pointer)
    {
        var canvas = Object.GetAbove<Canvas>(true);
        if (m_goReplace != null || canvas == null) return;
        var replacement = World.Create<Image>(Name + "_drag_replace", canvas.Transform);
        if (Object.Get<Image>() is var image && image != null)
        {
            replacement.Sprite = image.ShownSprite;
            replacement.KeepsAspect = true;
            replacement.Rectangle.Size = image.Rectangle.Size;
        }

        replacement.Object.Add<CanvasGroup>().CatchesPointer = false;
        m_goReplace = replacement.Object;
        AfterDrag(pointer);
    }

    public override void AfterDrag(PointerEvent pointer)
    {
        if (m_goReplace != null && m_goReplace.GetAbove<Canvas>(true) is { } canvas)
            m_goReplace.Transform.Position = PlaceUnder(pointer, canvas);
    }

    public override void AfterEndDrag(PointerEvent pointer)
    {
        base.AfterEndDrag(pointer);
        Object.SetActive(true);
    }

    /// <summary>Both stay where they are: what an accepted drop means is up to the one who accepts it.</summary>
    public override void AfterDrop(Draggable dropObj, PointerEvent pointer) { }

    public override void _CancelDragging()
    {
        if (m_goReplace != null) m_goReplace.Destroy();
        m_goReplace = null;
    }

    protected override void OnDisable()
    {
        _CancelDragging();
        base.OnDisable();
    }
}
