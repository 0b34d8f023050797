namespace Engine;

public enum ScrollLimit
{
    /// <summary>The content can be pulled over its ends and springs back.</summary>
    Elastic,
    Hard,
    None,
}

/// <summary>Moves content that is larger than the view, by finger, wheel and bars. It glides on when it is let go.</summary>
[Requires(typeof(Rectangle))]
public class ScrollView : Component, IPrepareDrag, IBeginDrag, IDrag, IEndDrag, IScroll
{
    public Rectangle? Content;

    /// <summary>What is seen of it; by default its own rectangle.</summary>
    public Rectangle? View;

    public bool IsHorizontal = true;
    public bool IsVertical = true;
    public ScrollLimit Limit;

    /// <summary>Seconds in which it springs back.</summary>
    public float Elasticity = 0.1f;

    public bool Glides = true;

    /// <summary>What is left of the speed after a second of gliding.</summary>
    public float Gliding = 0.135f;

    /// <summary>How far a notch of the wheel goes.</summary>
    public float WheelStep = 60;

    /// <summary>Bars are only there while there is more than one sees.</summary>
    public bool HidesIdleBars;

    /// <summary>Tells <see cref="Position"/>.</summary>
    public EventList<Vector2> Moved = new();

    [Stored] private Scrollbar? horizontalBar;
    [Stored] private Scrollbar? verticalBar;
    private Vector2 pressPoint;
    private Vector2 pressPosition;
    private Vector2 before;
    private Vector2 velocity;
    private (Rect Content, Rect View) seen;

    /// <summary>Of several fingers the last one that began to drag.</summary>
    private PointerEvent? finger;

    public Rectangle Rectangle => (Rectangle)Transform;

    public Rectangle UsedView => View != null ? View : Rectangle;

    public Scrollbar? HorizontalBar
    {
        get => horizontalBar;
        set => Follow(ref horizontalBar, value, FollowHorizontalBar);
    }

    public Scrollbar? VerticalBar
    {
        get => verticalBar;
        set => Follow(ref verticalBar, value, FollowVerticalBar);
    }

    public bool IsDragging => finger is not null;

    /// <summary>Units a second.</summary>
    public Vector2 Velocity
    {
        get => velocity;
        set => velocity = value;
    }

    /// <summary>Which end of the content is seen: 0 left and bottom, 1 right and top.</summary>
    public Vector2 Position
    {
        get
        {
            var content = ContentArea();
            var view = UsedView.Area;
            return new(Along(0), Along(1));

            float Along(int axis)
            {
                var rest = content.Size[axis] - view.Size[axis];
                return rest <= 0.01f ? (content.Min[axis] < view.Min[axis] - 0.01f ? 1 : axis)
                    : Math.Clamp((view.Min[axis] - content.Min[axis]) / rest, 0, 1);
            }
        }
        set
        {
            SetPosition(0, value.X);
            SetPosition(1, value.Y);
        }
    }

    public float HorizontalPosition
    {
        get => Position.X;
        set => SetPosition(0, value);
    }

    public float VerticalPosition
    {
        get => Position.Y;
        set => SetPosition(1, value);
    }

    public void Stop() => velocity = Vector2.Zero;

    public virtual void OnPrepareDrag(PointerEvent pointer) => velocity = Vector2.Zero;

    public virtual void OnBeginDrag(PointerEvent pointer)
    {
        // From where the finger was before: on a slow machine a flick is over after one step.
        if (Content == null || UsedView.ScreenToLocal(pointer.Position - pointer.Movement, pointer.PressCamera) is not { } local) return;
        pressPoint = local;
        pressPosition = Content.AnchoredPosition;
        finger = pointer;
    }

    public virtual void OnDrag(PointerEvent pointer)
    {
        if (!ReferenceEquals(pointer, finger) || Content == null || UsedView.ScreenToLocal(pointer.Position, pointer.PressCamera) is not { } local) return;
        var wanted = pressPosition + local - pressPoint;
        var over = Overshoot(wanted - Content.AnchoredPosition);
        wanted += over;
        if (Limit == ScrollLimit.Elastic) wanted -= new Vector2(Stretch(over.X, UsedView.Width), Stretch(over.Y, UsedView.Height));
        MoveTo(wanted);
    }

    public virtual void OnEndDrag(PointerEvent pointer)
    {
        if (!ReferenceEquals(pointer, finger)) return;
        finger = null;
        // On a slow machine a flick may begin and end between two pictures.
        if (Content != null && Content.AnchoredPosition != before) TakeSpeed();
    }

    public virtual void OnScroll(PointerEvent pointer)
    {
        if (Content == null) return;
        var by = new Vector2(pointer.Scroll.X, -pointer.Scroll.Y);
        // A plain wheel also moves what only goes sideways.
        if (!IsVertical && IsHorizontal && by.X == 0) by = new(by.Y, 0);
        var wanted = Content.AnchoredPosition + by * WheelStep;
        if (Limit != ScrollLimit.None) wanted += Overshoot(wanted - Content.AnchoredPosition);
        velocity = Vector2.Zero;
        MoveTo(wanted);
    }

    protected override void OnEnable()
    {
        if (HorizontalBar != null) HorizontalBar.Changed.Add(FollowHorizontalBar);
        if (VerticalBar != null) VerticalBar.Changed.Add(FollowVerticalBar);
    }

    protected override void OnDisable()
    {
        if (HorizontalBar != null) HorizontalBar.Changed.Remove(FollowHorizontalBar);
        if (VerticalBar != null) VerticalBar.Changed.Remove(FollowVerticalBar);
        if (finger is not null) OnEndDrag(finger);
        velocity = Vector2.Zero;
    }

    protected override void OnLateUpdate()
    {
        if (Content == null) return;
        var time = Clock.UnscaledDelta;
        if (IsDragging) TakeSpeed();
        else if (time > 0) Glide(time);

        before = Content.AnchoredPosition;
        var now = (ContentArea(), UsedView.Area);
        if (now == seen) return;
        seen = now;
        ShowBars();
        Moved.Raise(Position);
    }

    /// <summary>Moves the content in the directions that are allowed.</summary>
    protected virtual void MoveTo(Vector2 position)
    {
        var now = Content!.AnchoredPosition;
        Content.AnchoredPosition = new(IsHorizontal ? position.X : now.X, IsVertical ? position.Y : now.Y);
    }

    private void TakeSpeed()
    {
        var time = Clock.UnscaledDelta;
        if (Glides && time > 0) velocity = Vector2.Lerp(velocity, (Content!.AnchoredPosition - before) / time, MathF.Min(1, time * 10));
    }

    private void Glide(float time)
    {
        var over = Overshoot(Vector2.Zero);
        if (over == Vector2.Zero && velocity == Vector2.Zero) return;
        var place = Content!.AnchoredPosition;
        for (var axis = 0; axis < 2; axis++)
        {
            if (Limit == ScrollLimit.Elastic && over[axis] != 0)
            {
                var speed = velocity[axis];
                place[axis] = Maths.Follow(place[axis], place[axis] + over[axis], ref speed, Elasticity, time);
                velocity[axis] = MathF.Abs(speed) < 1 ? 0 : speed;
                if (MathF.Abs(over[axis]) < 0.1f) place[axis] = Content.AnchoredPosition[axis] + over[axis];
            }
            else if (Glides)
            {
                velocity[axis] *= MathF.Pow(Gliding, time);
                if (MathF.Abs(velocity[axis]) < 1) velocity[axis] = 0;
                place[axis] += velocity[axis] * time;
            }
            else
            {
                velocity[axis] = 0;
            }
        }

        if (Limit == ScrollLimit.Hard) place += Overshoot(place - Content.AnchoredPosition);
        MoveTo(place);
    }

    /// <summary>The way back to where content and view touch, after a move.</summary>
    private Vector2 Overshoot(Vector2 move)
    {
        if (Limit == ScrollLimit.None) return Vector2.Zero;
        var content = ContentArea();
        var view = UsedView.Area;
        var back = Vector2.Zero;
        for (var axis = 0; axis < 2; axis++)
        {
            if (!(axis == 0 ? IsHorizontal : IsVertical)) continue;
            var min = content.Min[axis] + move[axis];
            var max = content.Max[axis] + move[axis];
            var fromStart = view.Min[axis] - min;
            var fromEnd = view.Max[axis] - max;
            // Content that is too short stays at its beginning: left, and top.
            if (content.Size[axis] <= view.Size[axis]) back[axis] = axis == 0 ? fromStart : fromEnd;
            else if (fromStart < 0) back[axis] = fromStart;
            else if (fromEnd > 0) back[axis] = fromEnd;
            if (MathF.Abs(back[axis]) < 0.001f) back[axis] = 0;
        }

        return back;
    }

    /// <summary>The farther it is pulled, the less it gives.</summary>
    private static float Stretch(float over, float view) =>
        view <= 0 ? 0 : (1 - 1 / (MathF.Abs(over) * 0.55f / view + 1)) * view * MathF.Sign(over);

    /// <summary>As the view sees it. Not by way of the world: a window that pops up has no size there at first.</summary>
    private Rect ContentArea()
    {
        if (Content == null) return default;
        var area = Content.Area;
        var view = UsedView;
        var a = new Vector3(area.Min, 0);
        var b = new Vector3(area.Max, 0);
        Transform? place = Content;
        for (; place is not null && place != view; place = place.Parent)
        {
            a = Outwards(a);
            b = Outwards(b);
        }

        if (place is null)
        {
            a = view.ToLocal(a);
            b = view.ToLocal(b);
        }

        return Rect.Between(new(a.X, a.Y), new(b.X, b.Y));

        Vector3 Outwards(Vector3 point) => Vector3.Transform(point * place.LocalScale, place.LocalRotation) + place.LocalPosition;
    }

    private void SetPosition(int axis, float share)
    {
        if (Content == null) return;
        var content = ContentArea();
        var view = UsedView.Area;
        var rest = content.Size[axis] - view.Size[axis];
        var place = Content.AnchoredPosition;
        place[axis] += rest <= 0 ? 0 : view.Min[axis] - share * rest - content.Min[axis];
        Content.AnchoredPosition = place;
        velocity[axis] = 0;
    }

    private void ShowBars()
    {
        var content = seen.Content;
        var view = seen.View;
        var position = Position;
        Show(HorizontalBar, position.X, view.Width, content.Width);
        Show(VerticalBar, position.Y, view.Height, content.Height);

        void Show(Scrollbar? bar, float share, float part, float whole)
        {
            if (bar == null) return;
            if (whole > 0) bar.Show(share, part / whole);
            if (HidesIdleBars) bar.Object.SetActive(whole > part + 0.5f);
        }
    }

    private void Follow(ref Scrollbar? place, Scrollbar? bar, Action<float> listener)
    {
        if (IsActive && place != null) place.Changed.Remove(listener);
        place = bar;
        if (IsActive && place != null) place.Changed.Add(listener);
        seen = default;
    }

    private void FollowHorizontalBar(float value) => SetPosition(0, value);

    private void FollowVerticalBar(float value) => SetPosition(1, value);
}
