namespace CarChase;

/// <summary>Always drives on, and turns about a point before it while a side is held: slowly at first, then fast.</summary>
public sealed class PlayerController : Component
{
    private const float multSpeed = 18;

    /// <summary>Degrees a second.</summary>
    private const float rotationSpeed = 300;

    private const float TurnGain = 4;

    /// <summary>How far ahead the point lies that it turns about: at first, and later.</summary>
    private const float FirstOffset = 1, LastOffset = 1.3f;

    private const float TrackSlide = 3, TrackReturn = 2;

    private float rotationOffset;
    private float lerpfloat;
    private bool isClickLeft;
    private bool isClickRight;

    /// <summary>-1 to the left, 1 to the right.</summary>
    private int turning;

    // What leaves tracks on the ground, and where that belongs.
    private Transform? left;
    private Transform? right;
    private Vector3 leftOrg;
    private Vector3 rightOrg;

    /// <summary>It can be steered.</summary>
    [field: NotStored] public bool isStartGame { get; set; }

    protected override void OnCreate()
    {
        if (Transform.Find("Track") is not { } track) return;
        left = track[0];
        right = track[1];
        leftOrg = left.LocalPosition;
        rightOrg = right.LocalPosition;
    }

    protected override void OnStart()
    {
        PlayerInput.Instance!.OnClickLeftEvent += OnClickLeft;
        PlayerInput.Instance.OnClickRightEvent += OnClickRight;
    }

    protected override void OnDestroy()
    {
        if (PlayerInput.Instance is var input && input == null) return;
        input.OnClickLeftEvent -= OnClickLeft;
        input.OnClickRightEvent -= OnClickRight;
    }

    public void OnClickLeft(bool click) => isClickLeft = click;

    public void OnClickRight(bool click) => isClickRight = click;

    /// <summary>In a turn both tracks slide to one side, which looks like a drift.</summary>
    public void CtrlTrack(bool isClose, bool isRight)
    {
        if (left == null || right == null) return;
        left.KillTweens();
        right.KillTweens();
        left.LocalMoveTo(isClose && !isRight ? rightOrg : leftOrg, isClose ? TrackSlide : TrackReturn);
        right.LocalMoveTo(isClose && isRight ? leftOrg : rightOrg, isClose ? TrackSlide : TrackReturn);
    }

    protected override void OnUpdate()
    {
        var delta = Clock.Delta;
        var wanted = !isStartGame ? 0 : isClickRight ? 1 : isClickLeft ? -1 : 0;
        if (wanted != turning) Begin(wanted);
        if (turning != 0) rotationOffset = Maths.Blend(rotationOffset, LastOffset, 2 * delta);
        lerpfloat = Maths.Blend(lerpfloat, -turning * rotationSpeed, TurnGain * delta);

        var pivot = Transform.Position + Transform.Up * rotationOffset;
        Transform.Euler += new Vector3(0, 0, lerpfloat * delta);
        Transform.Position = pivot - Transform.Up * rotationOffset + Transform.Up * multSpeed * delta;
    }

    private void Begin(int way)
    {
        turning = way;
        CtrlTrack(way != 0, way > 0);
        if (way != 0)
        {
            rotationOffset = FirstOffset;
            lerpfloat = 0;
        }
    }
}
