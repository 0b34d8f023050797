namespace Zuz.UI;

/// <summary>A list inside another one: drags that go the other way move the outer one.</summary>
public class VHScrollRect : ScrollView
{
    public ScrollView? parentScroll;
    public bool isVertical;

    /// <summary>The drag that began last is for this list.</summary>
    [NotStored]
    public bool isSelf;

    /// <summary>Moves the outer list now.</summary>
    private PointerEvent? handedOn;

    public override void OnBeginDrag(PointerEvent pointer)
    {
        // All the way since the press: the last step alone may lead anywhere.
        var way = Vector2.Abs(pointer.Position - pointer.PressPosition);
        isSelf = parentScroll == null || (isVertical ? way.X < way.Y : way.X > way.Y);
        if (isSelf)
        {
            base.OnBeginDrag(pointer);
            return;
        }

        handedOn = pointer;
        parentScroll!.OnBeginDrag(pointer);
    }

    public override void OnDrag(PointerEvent pointer)
    {
        if (pointer == handedOn) parentScroll!.OnDrag(pointer);
        else base.OnDrag(pointer);
    }

    public override void OnEndDrag(PointerEvent pointer)
    {
        if (pointer != handedOn)
        {
            base.OnEndDrag(pointer);
            return;
        }

        handedOn = null;
        parentScroll!.OnEndDrag(pointer);
    }

    /// <summary>It will not hear of the finger's end, and the outer list would wait for it for ever.</summary>
    protected override void OnDisable()
    {
        if (handedOn is not null && parentScroll != null) parentScroll.OnEndDrag(handedOn);
        handedOn = null;
        base.OnDisable();
    }
}
