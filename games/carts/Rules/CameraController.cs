namespace InkCarts;

/// <summary>First it stands still before the sheet, then it keeps both riders in sight, and in the end it goes where something happens.</summary>
public sealed class CameraController : Component
{
    /// <summary>For screens as wide as most, and for taller ones.</summary>
    private const float Lens = 34, Widest = 41, UsualShape = 1.778667f;

    private const float FocusSpeed = 2.6f;

    /// <summary>How far it stands back for each unit between the two, at least, and at most: from farther away there is only haze.</summary>
    private const float Back = 2.9f, Nearest = 7, Farthest = 22;

    /// <summary>As long as what comes is still far away, those whom it comes for are worth more.</summary>
    private const float Waiting = 12;

    /// <summary>How high it stands for each unit of that.</summary>
    private const float High = 0.24f;

    private static readonly Vector3 Side = new(-5.6f, 0, 0);

    public Transform target1 = null!;
    public Transform? target2;
    public Vector3 offset;
    public Vector3 rot = new(0, 90, 0);
    public float speed = 1;

    private Vector3 dOff;
    private bool isChange, isend, keepsFirst;
    private float farthest = Farthest;
    private Tween? tweener;

    [field: NotStored] public Vector3 targetpos { get; private set; }

    public static float FieldOfView(float heightToWidth) => Math.Clamp(heightToWidth / UsualShape * Lens, Lens, Widest);

    public void ChangeTarget(Transform node) => (target1, offset) = (node, dOff);

    public void ChangeTarget(Transform node, Transform node2) => (target1, target2) = (node, node2);

    /// <summary>From now on it sees both.</summary>
    public void Change() => isChange = true;

    public void ChangePosition(Vector3 to, bool keep)
    {
        offset = to;
        if (keep) dOff = to;
    }

    public void ChangeRotation(Vector3 to) => rot = to;

    public void ChangeSpeed(float newSpeed, float time)
    {
        tweener?.Kill();
        tweener = this.Animate(() => speed, next => speed = next, newSpeed, time).Ease(Ease.Linear);
    }

    public void FocusTarget()
    {
        tweener?.Kill();
        isChange = false;
        isend = true;
        speed = FocusSpeed;
    }

    public void FocusTarget(Vector3 to)
    {
        offset = to;
        FocusTarget();
    }

    public void BeginFight(Transform ours, Transform theirs)
    {
        ChangeTarget(ours, theirs);
        ChangePosition(Side, true);
        ChangeRotation(new(4, 90, 0));
        isChange = true;
        keepsFirst = true;
        speed = 3;
        ChangeSpeed(20, 5);
    }

    /// <summary>Something comes from both ends.</summary>
    public void Widen(Transform one, Transform other)
    {
        ChangeTarget(one, other);
        ChangePosition(Side, false);
        isChange = true;
        keepsFirst = false;
        speed = 2;
        farthest = Waiting;
    }

    protected override void OnStart()
    {
        dOff = offset;
        var screen = World.Device.ScreenSize;
        Get<Camera>()!.FieldOfView = FieldOfView(screen.Y / screen.X);
    }

    protected override void OnLateUpdate()
    {
        var share = Clock.Share(speed);
        if (isChange && target2 != null && target1 != null)
        {
            var one = target1.Position;
            var other = target2.Position;
            var back = Math.Clamp(MathF.Abs(one.Z - other.Z) * Back, Nearest, farthest);
            // Where there is no room for both, one sees at least where one drives.
            var seen = keepsFirst ? back / Back : float.PositiveInfinity;
            // Whoever hops does not shake the picture.
            targetpos = offset + new Vector3(-back, (back - offset.X) * High, one.Z + Math.Clamp(other.Z - one.Z, -seen, seen) / 2);
            Transform.Position = Vector3.Lerp(Transform.Position, targetpos, share);
        }
        else if (target1 != null)
        {
            Transform.Position = isend ? Vector3.Lerp(Transform.Position, target1.Position + offset, share) : target1.Position + offset;
        }

        Transform.Rotation = Quaternion.Slerp(Transform.Rotation, Rotation.FromEuler(rot), Clock.Share(2));
    }
}
