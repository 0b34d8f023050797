namespace Zuz.UI;

/// <summary>A row that proposes, when it is let go, to come to rest at the edge of an item.</summary>
public class CScrollRect : ScrollView
{
    public delegate void OnBeginDragCall();
    public delegate void OnDragCall();

    /// <param name="nDereaction">How far the content was moved.</param>
    /// <param name="fEndContentPos">Where it would show whole items. Going there is up to the listener.</param>
    public delegate void OnEndDragCall(int nDereaction, float fCurContentPos, float fEndContentPos);

    public OnBeginDragCall? onBeginDrag;
    public OnDragCall? onDrag;
    public OnEndDragCall? onEndDrag;

    [NotStored]
    public float m_nBeginXPos;
    public int m_itemWidth = 103;

    public int ItemWidth { get => m_itemWidth; set => m_itemWidth = value; }

    private float Place => Content == null ? 0 : Content.AnchoredPosition.X;

    /// <summary>There it stays, even if it was gliding.</summary>
    public void SetContentAnchoredPosition(float xOffset)
    {
        Stop();
        if (Content != null) MoveTo(Content.AnchoredPosition with { X = xOffset });
    }

    public override void OnBeginDrag(PointerEvent pointer)
    {
        base.OnBeginDrag(pointer);
        m_nBeginXPos = Place;
        onBeginDrag?.Invoke();
    }

    public override void OnDrag(PointerEvent pointer)
    {
        base.OnDrag(pointer);
        onDrag?.Invoke();
    }

    /// <summary>For patches.</summary>
    public override void OnScroll(PointerEvent pointer) => base.OnScroll(pointer);

    public override void OnEndDrag(PointerEvent pointer)
    {
        base.OnEndDrag(pointer);
        var now = Place;
        var moved = Place - m_nBeginXPos;
        var end = moved > 0 ? now - now % m_itemWidth : moved < 0 ? now - (m_itemWidth - MathF.Abs(now) % m_itemWidth) : 0;
        onEndDrag?.Invoke((int)moved, now, end);
    }
}
