namespace Zuz.UI;

/// <summary>A list inside another one: drags that go the other way move the outer one.</summary>
public class VHScrollRect : ScrollView
{
    public ScrollView? parentScroll;
    public bool isVertical;

    /// <summary>The present drag is for this list.</summary>
    [NotStored]
    public bool isSelf;

    /// <summary>Moves the outer list now.</summary>
    private PointerEvent? handedOn;

    public override void OnBeginDrag(PointerEvent pointer)
    {
        // All the way since the press: the last step alone may lead anywhere.
        var way = Vector2.Abs(pointer.Position - pointer.PressPosition);
        isSelf = parentScroll == null || (isVertical ? way.X < way.Y : way.X > way.Y);
        handedOn = isSelf ? null : pointer;
        if (isSelf) base.OnBeginDrag(pointer);
        else parentScroll!.OnBeginDrag(pointer);
    }

    public override void OnDrag(PointerEvent pointer)
    {
        if (isSelf) base.OnDrag(pointer);
        else parentScroll!.OnDrag(pointer);
    }

    public override void OnEndDrag(PointerEvent pointer)
    {
        handedOn = null;
        if (isSelf) base.OnEndDrag(pointer);
        else parentScroll!.OnEndDrag(pointer);
    }

    /// <summary>It will not hear of the finger's end, and the outer list would wait for it for ever.</summary>
    protected override void OnDisable()
    {
        if (handedOn is not null && parentScroll != null) parentScroll.OnEndDrag(handedOn);
        handedOn = null;
        base.OnDisable();
    }
}
