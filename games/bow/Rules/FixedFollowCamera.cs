namespace RurireziVodevezod;

/// <summary>Stands before whoever has his turn, flies with what he shoots, and sees more while he pulls.</summary>
public sealed class FixedFollowCamera : AxisCamera<FixedFollowCamera>
{
    private const float Near = 0.5f;

    /// <summary>The town stays behind by so much of the way.</summary>
    private const float FarAway = 0.82f, Below = 0.7f;

    public Transform Town = null!;

    /// <summary>The narrowest and the widest view, in degrees.</summary>
    public Vector2 viewArea = new(60, 80);

    /// <summary>Degrees by which it becomes narrower again, in each sixtieth of a second.</summary>
    public float backSpeed = 2;

    /// <summary>How low and how high it follows.</summary>
    public Vector2 posYArea = new(-4, 4);

    private Camera cameras = null!;
    private Vector3 townSize;
    private bool backView;

    public FixedFollowCamera() => (freazeZ, offset) = (true, new(0, 2, 0));

    /// <summary>It has arrived.</summary>
    public bool IsThere => target != null && MathF.Abs(Transform.Position.X - target.Position.X) < Near;

    /// <param name="smoothTime">0 sticks to it at once.</param>
    /// <param name="backView">It comes near again after somebody has pulled.</param>
    public void SetTarget(Transform trans, float smoothTime, bool backView)
    {
        target = trans;
        this.smoothTime = smoothTime;
        this.backView = backView;
    }

    /// <param name="forcePercent">How far somebody pulls.</param>
    public void SetView(float forcePercent) => cameras.FieldOfView = viewArea.X + (viewArea.Y - viewArea.X) * 0.01f * forcePercent;

    protected override void OnCreate()
    {
        base.OnCreate();
        cameras = Get<Camera>()!;
        townSize = Town.LocalScale;
    }

    protected override Vector3 Goal(Transform target)
    {
        var goal = base.Goal(target);
        return goal with { Y = Math.Clamp(goal.Y, posYArea.X, posYArea.Y) };
    }

    protected override void OnLateUpdate()
    {
        if (backView && cameras.FieldOfView > viewArea.X)
        {
            cameras.FieldOfView = Math.Max(viewArea.X, cameras.FieldOfView - backSpeed * 60 * Clock.Delta);
            backView = cameras.FieldOfView > viewArea.X;
        }

        base.OnLateUpdate();
        RurireziVodevezodLevelEnter.Ins.SetShowDistance(Transform.Position.X);
        // The town fills the picture however wide the view is.
        var size = MathF.Tan(MathF.Max(cameras.FieldOfView, viewArea.X) * MathF.PI / 360) / MathF.Tan(viewArea.X * MathF.PI / 360);
        Town.LocalScale = townSize * size;
        Town.Position = new(Transform.Position.X * FarAway, Transform.Position.Y - Below * size, Town.Position.Z);
    }
}
