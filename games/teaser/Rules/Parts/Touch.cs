using KeshPuzzlewick.Scripts.Common;
using Bus = KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager.EventManager;
using Util = KeshPuzzlewick.SampleFrame02.Scripts.Utilities.Utilities.Utilities;

namespace KeshPuzzlewick.Scripts;

/// <summary>Takes things along, but neither out of the picture nor behind the signs at the top.</summary>
internal static class Finger
{
    private const float Signs = 250;

    public static Vector3 Place => Util.ScreenToWorldPos(new(Kit.Grip.WithinReach(World.Current, Signs), 0));
}

/// <summary>Goes wherever the finger takes it. Who judges the move hears of each frame and of the end.</summary>
public class DragBehavior : Component, IColliderTouch
{
    /// <summary>What is moved; by default its own object.</summary>
    public Transform? owner;

    public int id;
    [NotStored] public Action? OnMouseUpCallBack, OnMouseDragCallBack;
    [NotStored] public Action<int>? OnMouseUpCallBack_Int;

    /// <summary>From the finger to it.</summary>
    private Vector3 offset;

    private Vector2 lastMousePos;
    private bool onDrag;

    protected override void OnCreate()
    {
        if (owner == null) owner = Transform;
    }

    /// <summary>What glides is held at once, by a finger that rests on it as well.</summary>
    void IColliderTouch.OnTouchDown() =>
        (lastMousePos, offset, onDrag) = (World.Input.Position, owner!.Position - Finger.Place, owner.Get<MoveToTarget>() is { Enabled: true });

    void IColliderTouch.OnTouchDrag()
    {
        if (!Enabled || (!onDrag && World.Input.Position == lastMousePos)) return;
        onDrag = true;
        if (owner!.Get<MoveToTarget>() is { } glide) glide.StopMove();
        owner.Position = offset + Finger.Place;
        OnMouseDragCallBack?.Invoke();
    }

    void IColliderTouch.OnTouchUp()
    {
        if (!Enabled || !onDrag) return;
        onDrag = false;
        OnMouseUpCallBack.Tell();
        OnMouseUpCallBack_Int?.Invoke(id);
    }
}

/// <summary>For things that two listen to.</summary>
public sealed class DragBehavior2 : DragBehavior;

/// <summary>Two fingers anywhere make it larger and smaller, and so does the wheel of a mouse; one may move it.</summary>
public sealed class TouchToScale : Component, IColliderTouch
{
    private const float ScaleFactor = 0.5f;

    /// <summary>What a notch of the wheel does is done by fingers that go so many dots apart.</summary>
    private const float Notch = 60;

    public Vector3 MinScale = Vector3.One, MaxScale = Vector3.One;
    public bool enableDrag;
    [NotStored] public Action? ScaleBack;

    private float distance = -1;
    private Vector3 offset;

    protected override void OnUpdate()
    {
        if (World.Input.Wheel.Y != 0) Resize(World.Input.Wheel.Y * Notch);
        var touches = World.Input.Touches;
        if (touches.Length < 2)
        {
            distance = -1;
            return;
        }

        var now = Vector2.Distance(touches[0].Position, touches[1].Position);
        if (distance >= 0) Resize(now - distance);
        distance = now;
    }

    void IColliderTouch.OnTouchDown() => offset = Transform.Position - Finger.Place;

    void IColliderTouch.OnTouchDrag()
    {
        if (World.Input.Touches.Length > 1 || !Enabled || !enableDrag) return;
        Transform.Position = offset + Finger.Place;
        ScaleBack?.Invoke();
    }

    /// <param name="dots">By how much two fingers have gone apart.</param>
    private void Resize(float dots)
    {
        var scale = Transform.LocalScale;
        var change = dots * ScaleFactor * 0.01f;
        Transform.LocalScale = new(Limit(scale.X, MinScale.X, MaxScale.X), Limit(scale.Y, MinScale.Y, MaxScale.Y), 1);
        ScaleBack?.Invoke();

        float Limit(float value, float least, float most) => Math.Min(Math.Max(least, value + change), most);
    }
}

/// <summary>Grows upwards as far as a finger pulls. Its foot stays where it is.</summary>
public sealed class DragToStrech : Component, IBeginDrag, IDrag
{
    private const float UnitsPerDot = 0.5f / 100;

    /// <summary>How much taller it can become.</summary>
    public float maxStrech = 1.5f;

    private SpriteRenderer sr = null!;
    private BoxCollider2D boxCollider = null!;
    private Transform? shown;
    private Vector2 initSize;
    private Vector3 toyPlace, toySize;
    private float initY, lastMousePosition;

    public void OnBeginDrag(PointerEvent pointer) => lastMousePosition = pointer.PressPosition.Y;

    public void OnDrag(PointerEvent pointer)
    {
        var most = maxStrech * 0.5f;
        var half = Math.Min(MathF.Abs(pointer.Position.Y - lastMousePosition) * UnitsPerDot, most);
        Transform.Position = Transform.Position with { Y = initY + half };
        sr.Size = initSize + new Vector2(0, 2 * half);
        boxCollider.Size = sr.Size;
        if (shown != null)
        {
            shown.LocalPosition = toyPlace - new Vector3(0, half, 0);
            shown.LocalScale = toySize with { Y = toySize.Y * sr.Size.Y / initSize.Y };
        }

        if (half < most) return;
        Enabled = false;
        GameMgr.Instance!.PlayEndParticle();
    }

    protected override void OnCreate()
    {
        sr = Get<SpriteRenderer>()!;
        boxCollider = Get<BoxCollider2D>()!;
        shown = Transform.Find("Toy");
        initSize = sr.Size;
        initY = Transform.Position.Y;
        if (shown != null)
        {
            toyPlace = shown.LocalPosition;
            toySize = shown.LocalScale;
        }

        Bus.Instance.TriggerEvent(EventDefine.SHOW_TITLE);
    }

    protected override void OnDestroy() => Bus.Existing?.TriggerEvent(EventDefine.HIDE_TITLE);
}

/// <summary>Tells when it was tapped: pressed, and let go without leaving it.</summary>
public sealed class ClickBehavior : Component, IColliderTouch
{
    public int id = -1;

    /// <summary>Who drags it away means the same.</summary>
    public bool CanBePushed;

    [NotStored] public Action<SceneObject>? CallBack;

    private bool isMouseDown;

    void IColliderTouch.OnTouchDown() => isMouseDown = true;

    void IColliderTouch.OnTouchExit()
    {
        if (CanBePushed) Tell();
        else isMouseDown = false;
    }

    void IColliderTouch.OnTouchUp() => Tell();

    private void Tell()
    {
        if (!isMouseDown) return;
        isMouseDown = false;
        CallBack?.Invoke(Object);
    }
}

/// <summary>Shows the next picture with each touch, such as something that is eaten bite by bite.</summary>
public sealed class ClickChange : Component, IColliderTouch
{
    public List<Sprite> TextureArray = [];
    public int TextureIndex;

    /// <summary>How many pictures before the end it stops; 0 makes it vanish there.</summary>
    public int offset;

    /// <summary>What one hears each time.</summary>
    public string Sound = "bite";

    void IColliderTouch.OnTouchDown()
    {
        if (!Enabled || TextureArray.Count < 2 || TextureIndex > TextureArray.Count) return;
        TextureIndex++;
        World.Sounds.Play(Sound);
        Show();
        if (TextureIndex < TextureArray.Count - offset)
        {
            Transform.PunchScale(new(0.12f, -0.12f, 0), 0.3f, 5);
            return;
        }

        if (offset < 1) Object.SetActive(false);
        else Enabled = false;
        Bus.Instance.TriggerEvent(EventDefine.EAT_MAINITEM_END);
    }

    protected override void OnEnable() => Show();

    private void Show()
    {
        if (TextureIndex < TextureArray.Count) Get<SpriteRenderer>()!.Sprite = TextureArray[TextureIndex];
    }
}

/// <summary>A card of a stack.</summary>
public sealed class CardBehavior : Component
{
    public SpriteRenderer? SRender { get; private set; }

    public void SubSortOrder() { }

    protected override void OnCreate() => SRender = Get<SpriteRenderer>();
}
