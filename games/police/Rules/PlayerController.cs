using Kesh.MiniGameBase;

namespace DuZhuTa;

/// <summary>An officer: pick him, then tap a lit point or pull him there.</summary>
public sealed class PlayerController : BaseController
{
    /// <summary>So near a lit point he is let go on it.</summary>
    private const float Reach = 60;

    private const float JumpHeight = 15;
    private const float CapHeight = 0.4f, CapSeconds = 0.2f;

    public PointerListeners eventTrigger = null!;

    private Transform? cap;
    private Vector3 capPlace;
    private float greeting;

    public bool isChoose { get; private set; }

    /// <summary>In the hand.</summary>
    public bool isMouseChoose { get; private set; }

    private Rectangle Figure => (Rectangle)Transform;

    public void Choose(bool isPicked)
    {
        isChoose = isPicked;
        Show("isChoose", isPicked);
        if (isPicked) this.Animate(() => greeting, lift => greeting = lift, 1, CapSeconds).Ease(Ease.QuadOut).PingPong(2);
    }

    public override void move(MovePoint point)
    {
        base.move(point);
        Feel(PoliceSound.Move);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        eventTrigger.On(PointerEventKind.Down).Add(_ => PickUp());
        eventTrigger.On(PointerEventKind.Drag).Add(Follow);
        eventTrigger.On(PointerEventKind.Up).Add(_ => LetGo());
    }

    protected override void OnStart()
    {
        cap = Transform.FindDeep("hat");
        if (cap != null) capPlace = cap.LocalPosition;
        GameManager.Instance!.successCallBack += Jump;
        GameManager.Instance.failCallBack += () => Object.Feel(Mood.Sad);
    }

    /// <summary>Lifts his cap, whatever his motion does with it.</summary>
    protected override void OnLateUpdate()
    {
        if (greeting > 0 && cap != null) cap.LocalPosition = capPlace + new Vector3(0, CapHeight * greeting, 0);
    }

    private void PickUp()
    {
        if (isChoose) return;
        NowPoint.GetCanMovePoint();
        PoliceManager.Instance!.ChangeChoose(this);
        NowPoint.ChangeBKPoint(true);
        isMouseChoose = true;
        Feel(PoliceSound.PickUp);
    }

    private void Follow(PointerEvent pointer)
    {
        // He may still be on his way.
        Transform.KillTweens();
        if (((Rectangle)Transform.Parent!).ScreenToLocal(pointer.Position, GameManager.Instance!.UICamera) is { } place) Figure.AnchoredPosition = place;
    }

    private void LetGo()
    {
        isMouseChoose = false;
        foreach (var point in NowPoint.canMovePointList)
        {
            if (Vector2.Distance(PlaceOf(point), Figure.AnchoredPosition) >= Reach) continue;
            PoliceManager.Instance!.MovePolice(point);
            return;
        }

        Figure.AnchoredPosition = PlaceOf(NowPoint);
    }

    private void Jump()
    {
        // Whoever leaps for joy doesn't turn his back.
        if (Get<Stride>() is { } stride) stride.Enabled = false;
        Show("hasWon");
        Object.Feel(Mood.Grin);
        // From where he will stand: whoever closed the trap is still on his way.
        this.Sequence().Wait(0.5f).Append(Transform.LocalMoveYTo(JumpHeight, 0.1f).Relative())
            .Append(Transform.LocalMoveYTo(-JumpHeight, 0.5f).Relative());
    }

    private void Feel(int sound)
    {
        MiniVibration.PlayPreset(MiniVibration.PresetType.LightImpact);
        MusicManager.Instance!.PlayMusic(sound);
    }

    private static Vector2 PlaceOf(MovePoint point) => ((Rectangle)point.Transform).AnchoredPosition;
}
