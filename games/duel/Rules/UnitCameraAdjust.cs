namespace DiviveZeri.JaroPlatformDuel;

/// <summary>
/// On a camera: keeps all who still fight in the picture. Whenever they have become others it glides back to where it began, and then goes
/// after the player or opens its view as far as it must.
/// </summary>
public sealed class UnitCameraAdjust : TrailingCamera
{
    public enum InsideResult
    {
        Out,
        In,
        Partial,
    }

    private const float RestartSeconds = 2, Slowness = 0.5f, Follow = 4, StepBack = 1, Widening = 10, Widest = 120;

    /// <summary>How much of a duellist must be seen round his middle.</summary>
    private const float Girth = 0.5f;

    /// <summary>Whence it comes when a bout begins, for each unit that the duellists stand apart.</summary>
    private static readonly Vector3 Entry = new(0, 0.55f, -1);

    /// <summary>Where it may stand, from and to.</summary>
    public Vector2 xRange = new(-10, 10), yRange = new(-10, 10), zRange = new(-10, 10);

    /// <summary>How much the player counts in the middle of all.</summary>
    public float playerWeight = 1;

    private Plane[] mPlanes = [];
    private List<Transform> listTarget = [];
    private Transform? player;
    private Camera m_cam = null!;
    private Vector3 initPos, tempCenter, place;
    private float initfieldOfView, view, restart;

    /// <summary>It looks after everybody; once this is taken back, nothing moves it until there is a new target.</summary>
    public bool isInit
    {
        get;
        set => (field, restart) = (value, 0);
    }

    /// <summary>Begins anew with those who fight now.</summary>
    public void SetTarget(List<Transform> targets, Transform hero)
    {
        listTarget = targets;
        player = hero;
        Init();
    }

    /// <summary>A new bout: one sees all of them, and comes nearer.</summary>
    public void Arrive() => Settle(initPos + Entry * GetMaxXDistance());

    /// <summary>How far they stand apart, seen from the middle of the picture.</summary>
    public float GetMaxXDistance()
    {
        var left = 0f;
        var right = 0f;
        foreach (var target in listTarget)
            if (target != null)
            {
                left = MathF.Min(left, target.Position.X);
                right = MathF.Max(right, target.Position.X);
            }

        return right - left;
    }

    public Vector3 GetCenterPosition()
    {
        var sum = Vector3.Zero;
        foreach (var target in listTarget)
            if (target != null) sum += target.Position * (target == player ? playerWeight : 1);
        return listTarget.Count == 0 ? sum : sum / listTarget.Count;
    }

    public InsideResult Inside(Vector3 center, float radius)
    {
        var result = InsideResult.In;
        foreach (var plane in mPlanes)
        {
            var distance = Plane.DotCoordinate(plane, center);
            if (distance < -radius) return InsideResult.Out;
            if (distance <= radius) result = InsideResult.Partial;
        }

        return result;
    }

    /// <summary>Goes after all of them.</summary>
    public void AdjustPosition()
    {
        var offset = tempCenter - GetCenterPosition();
        place = new(Clamp(place.X - Follow * offset.X, xRange), Clamp(place.Y - Follow * offset.Y, yRange), Clamp(Transform.Position.Z - StepBack, zRange));

        static float Clamp(float value, Vector2 range) => Math.Clamp(value, range.X, range.Y);
    }

    public void AdjustFieldOfView() => view = Math.Clamp(m_cam.FieldOfView + Widening, initfieldOfView, Widest);

    public void UpdateFrustumPlanes()
    {
        var seen = Matrix4x4.Transpose(m_cam.ViewMatrix * m_cam.ProjectionMatrix);
        var x = Row(seen.M11, seen.M12, seen.M13, seen.M14);
        var y = Row(seen.M21, seen.M22, seen.M23, seen.M24);
        var z = Row(seen.M31, seen.M32, seen.M33, seen.M34);
        var w = Row(seen.M41, seen.M42, seen.M43, seen.M44);
        if (mPlanes.Length == 0) mPlanes = new Plane[6];
        mPlanes[0] = Cut(w + x);
        mPlanes[1] = Cut(w - x);
        mPlanes[2] = Cut(w + y);
        mPlanes[3] = Cut(w - y);
        mPlanes[4] = Cut(w + z);
        mPlanes[5] = Cut(w - z);

        static Vector4 Row(float a, float b, float c, float d) => new(a, b, c, d);

        static Plane Cut(Vector4 plane) => Plane.Normalize(new(plane));
    }

    protected override void OnCreate()
    {
        m_cam = Get<Camera>()!;
        initPos = Transform.Position;
        initfieldOfView = m_cam.FieldOfView;
        Lag = Slowness;
    }

    protected override void OnLateUpdate()
    {
        if (isInit) Adjust();
        else if (restart <= 0) return;
        else if ((restart -= Clock.Delta) <= 0) isInit = true;
        base.OnLateUpdate();
        m_cam.FieldOfView = float.Lerp(m_cam.FieldOfView, view, Clock.Share(1 / Lag));
    }

    protected override Vector3 Goal() => place;

    private void Init()
    {
        isInit = false;
        restart = RestartSeconds;
        place = initPos;
        view = initfieldOfView;
        tempCenter = GetCenterPosition();
    }

    private void Adjust()
    {
        UpdateFrustumPlanes();
        if (player != null && Inside(player.Position, Girth) != InsideResult.In)
        {
            AdjustPosition();
            tempCenter = GetCenterPosition();
        }

        foreach (var target in listTarget)
        {
            if (target == null || Inside(target.Position, Girth) == InsideResult.In) continue;
            AdjustFieldOfView();
            return;
        }
    }
}
