namespace Zuz.UI;

/// <summary>
/// A stick to walk with; farther out one runs. Held upwards long enough it locks, and running goes on without the finger until the next
/// tap.
/// </summary>
public class Joystick : Component, IBeginDrag, IDrag, IEndDrag, IPointerUp, IPointerDown
{
    private const float Full = 0.99f;

    [Stored]
    public class BeginMoveEvent : EventList;

    /// <summary>Tells how far the finger went since the last step, in inches.</summary>
    [Stored]
    public class MoveEvent : EventList<Vector2>;

    [Stored]
    public class EndMoveEvent : EventList;

    [Stored]
    public class WalkEvent : EventList<Vector2>;

    [Stored]
    public class RunEvent : EventList<Vector2>;

    /// <summary>For scripts; the stick itself never fires.</summary>
    [Stored]
    public class FireEvent : EventList;

    /// <summary>Steps in which it tells directions; below one there is none.</summary>
    public float sensitive = 0.15f;

    /// <summary>Inside of it one walks.</summary>
    public Image? walkImage;
    public Image? thumbImage;

    /// <summary>Fills until the stick locks.</summary>
    public Image? progressImage;
    public float lockTime;
    public bool lockSupport = true;

    /// <summary>One can only run, and lock it, so many degrees from straight up.</summary>
    public float angleToShowLock = 60;

    /// <summary>Where drags begin that scripts pretend.</summary>
    public Rectangle? parentTransform;

    /// <summary>Of pretended drags.</summary>
    public float speed = 5;

    // How far the thumb goes, as shares of the walk image's width.
    public float walkRadiusBase;
    public float runRadiusBase;

    [NotStored]
    public float m_WalkRadius = 10;

    [NotStored]
    public float m_RunRadius = 20;

    /// <summary>How far the thumb goes just now.</summary>
    [NotStored]
    public float m_Radius;

    [NotStored]
    public Rectangle? m_WalkTransform;

    [NotStored]
    public Rectangle? m_ThumbTransform;

    /// <summary>How long the thumb has been where one runs.</summary>
    [NotStored]
    public float m_LockedTime;

    [NotStored]
    public bool m_Lock;

    [NotStored]
    public bool m_IsDrag;

    public BeginMoveEvent m_OnBeginMove = new();
    public MoveEvent m_OnMove = new();
    public EndMoveEvent m_OnEndMove = new();
    public WalkEvent m_OnWalk = new();
    public RunEvent m_OnRun = new();
    public FireEvent m_onFire = new();

    private Vector3 m_OriginalPos;

    /// <summary>The finger that holds it, if it is not moved by scripts or by its lock. Others that lie on it have no say.</summary>
    private int? finger;

    /// <summary>The direction it tells: 1 long, or nothing.</summary>
    private Vector2 m_DrageOffset;

    public BeginMoveEvent onBeginMove { get => m_OnBeginMove; set => m_OnBeginMove = value; }
    public MoveEvent onDrag { get => m_OnMove; set => m_OnMove = value; }
    public EndMoveEvent onEndMove { get => m_OnEndMove; set => m_OnEndMove = value; }
    public WalkEvent onWalk { get => m_OnWalk; set => m_OnWalk = value; }
    public RunEvent onRun { get => m_OnRun; set => m_OnRun = value; }
    public FireEvent onFireEvent { get => m_onFire; set => m_onFire = value; }

    private Vector2 Thumb => m_ThumbTransform == null ? default : new(m_ThumbTransform.LocalPosition.X, m_ThumbTransform.LocalPosition.Y);

    private bool IsWalking =>
        m_ThumbTransform == null || m_WalkTransform == null || IsOverRectTransform(m_ThumbTransform.Position, m_WalkTransform);

    public void OnBeginDrag(PointerEvent pointer)
    {
        if (IsOther(pointer)) return;
        finger = pointer.Id;
        OnBeginDragEvent();
        if (finger is null) Rest();
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (IsOther(pointer)) return;
        // Who held it has let go, and this finger is still there.
        if (finger is null && !m_IsDrag) OnBeginDrag(pointer);
        var isHeld = finger is not null;
        OnDragEvent(pointer.Movement, pointer.PressPosition, pointer.Position);
        if (isHeld && finger is null) Rest();
    }

    public void OnEndDrag(PointerEvent pointer)
    {
        if (IsOther(pointer)) return;
        finger = null;
        OnEndDragEvent();
    }

    /// <summary>A tap on the locked stick sets it free. The release that locks it comes here before its drag ends.</summary>
    public void OnPointerUp(PointerEvent pointer)
    {
        if (!m_Lock) return;
        Center();
        m_Lock = false;
        OnEndDragEvent();
    }

    /// <summary>For patches.</summary>
    public void OnPointerDown(PointerEvent pointer) { }

    public void OnBeginDragEvent()
    {
        m_OnBeginMove.Raise();
        m_IsDrag = true;
    }

    public void OnDragEvent(Vector2 delta, Vector2 startPos, Vector2 nowPos)
    {
        m_OnMove.Raise(delta / World.Device.DotsPerInch);
        var thumb = Maths.Approach(default, nowPos - startPos, m_Radius);
        if (m_ThumbTransform != null) m_ThumbTransform.LocalPosition = new(thumb, 0);
        var strength = m_WalkRadius > 0 ? MathF.Min(thumb.Length() / m_WalkRadius, 1) : 1;
        var way = Direction(thumb) * strength / sensitive;
        m_DrageOffset = Direction(new Vector2(MathF.Truncate(way.X), MathF.Truncate(way.Y)) * sensitive);
    }

    public void OnEndDragEvent()
    {
        if (lockSupport && !IsWalking && progressImage != null && progressImage.Fill > Full)
        {
            m_Lock = true;
            return;
        }

        Rest();
        m_OnEndMove.Raise();
    }

    /// <summary>Ends any movement.</summary>
    public void ForceEnd()
    {
        Rest();
        m_OnEndMove.Raise();
    }

    /// <summary>Ends a locked movement only.</summary>
    public void ForceEndDragEvent()
    {
        if (!m_Lock) return;
        m_LockedTime = 0;
        m_OnEndMove.Raise();
        Rest();
    }

    public void SimulateDragBegin() => OnBeginDragEvent();

    public void SimulateDrag(float x, float y, float delta)
    {
        var way = new Vector2(x, y) * (delta * speed);
        var start = new Vector2(m_OriginalPos.X, m_OriginalPos.Y);
        OnDragEvent(way, start, start + way);
    }

    public void SimulateDragEnd() => ForceEndDragEvent();

    public bool IsOverRectTransform(Vector3 pos, Rectangle rectTransform)
    {
        var local = rectTransform.ToLocal(pos);
        return rectTransform.Area.Contains(new(local.X, local.Y));
    }

    protected override void OnStart()
    {
        m_WalkTransform = walkImage == null ? null : walkImage.Rectangle;
        m_ThumbTransform = thumbImage == null ? null : thumbImage.Rectangle;
        var width = m_WalkTransform == null ? 0 : m_WalkTransform.Width;
        m_WalkRadius = walkRadiusBase * width;
        m_RunRadius = runRadiusBase * width;
        m_OriginalPos = parentTransform == null ? Transform.Position : parentTransform.Position;
        m_LockedTime = 0;
        m_Radius = m_WalkRadius;
        m_Lock = false;
        // A copy of one that is held is under no finger.
        Center();
    }

    protected override void OnUpdate()
    {
        var thumb = Thumb;
        var canRun = lockSupport && thumb.Y > 0 && MathF.Abs(Maths.SignedAngle(Vector2.UnitY, thumb)) < angleToShowLock;
        m_Radius = canRun ? m_RunRadius : m_WalkRadius;
        var isWalking = IsWalking;
        m_LockedTime = canRun && !isWalking ? m_LockedTime + Clock.Delta : 0;
        if (progressImage != null) progressImage.Fill = lockTime > 0 ? m_LockedTime / lockTime : m_LockedTime > 0 ? 1 : 0;
        if (!m_IsDrag) return;
        if (isWalking) m_OnWalk.Raise(m_DrageOffset);
        else m_OnRun.Raise(m_DrageOffset);
    }

    /// <summary>It will not hear of the finger's end, and would walk on for ever when it is seen again.</summary>
    protected override void OnDisable()
    {
        if (finger is null) return;
        finger = null;
        ForceEnd();
    }

    private bool IsOther(PointerEvent pointer) => finger is { } holding && holding != pointer.Id;

    private static Vector2 Direction(Vector2 way) => way.Length() > 1e-5f ? Vector2.Normalize(way) : default;

    private void Rest()
    {
        m_Lock = false;
        m_IsDrag = false;
        m_LockedTime = 0;
        m_DrageOffset = default;
        Center();
    }

    private void Center()
    {
        if (m_ThumbTransform != null) m_ThumbTransform.LocalPosition = Vector3.Zero;
    }
}
