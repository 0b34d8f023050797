namespace Zuz.UI;

/// <summary>A list inside another one: drags that go the other way move the outer one.</summary>
public class VHScrollRect : ScrollView
{
    public ScrollView? parentScroll;
    public bool isVertical;

    /// <summary>The present drag is for this list.</summary>
    [NotStored]
    public bool isSelf;

    public override void OnBeginDrag(PointerEvent pointer)
    {
        // All the way since the press: the last step alone may lead anywhere.
        var way = Vector2.Abs(pointer.Position - pointer.PressPosition);
        isSelf = parentScroll == null || (isVertical ? way.X < way.Y : way.X > way.Y);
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
        if (isSelf) base.OnEndDrag(pointer);
        else parentScroll!.OnEndDrag(pointer);
    }
}
