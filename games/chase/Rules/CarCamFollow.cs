namespace CarChase;

/// <summary>
/// Follows the player's car, sees more of what lies before it, leans towards crashes and trembles with them. When all is decided it comes near.
/// </summary>
public sealed class CarCamFollow : TrailingCamera
{
    /// <summary>It is some seven units late, so this far before the car it must aim to have it in the middle.</summary>
    private const float Late = 7;

    /// <summary>How far before the car it aims. A screen is higher than wide.</summary>
    private static readonly Vector3 Lead = new(10, 11, 0);

    /// <summary>How far it leans towards a crash, and never farther from the car than this.</summary>
    private const float LeanShare = 0.5f, LeanSeconds = 0.9f, Farthest = 13;
    private const float Nearest = 0.66f, ComingSeconds = 1.6f;

    /// <summary>Hangs on it, and looks down aslant.</summary>
    public Transform eye = null!;

    private Vector3 sight;
    private Vector3 crash;
    private float leaning;
    private float near;

    public static CarCamFollow? Instance => Only<CarCamFollow>.Instance;

    /// <param name="_car">Without one it stays where it is.</param>
    public void Init(Transform? _car)
    {
        Target = _car;
        if (_car != null) Settle(ignoreZPos());
    }

    /// <summary>Above the car, as high as it is.</summary>
    public Vector3 ignoreZPos() => Target!.Position with { Z = Transform.Position.Z };

    public void ShakeCam()
    {
        if (!IsTrembling) Tremble(0.5f, 0.5f);
    }

    /// <summary>Shows more of a place for a moment.</summary>
    public void LeanTo(Vector3 place) => (crash, leaning) = (place, LeanSeconds);

    protected override void OnCreate() => Only<CarCamFollow>.Instance = this;

    protected override void OnStart() => sight = eye.LocalPosition;

    protected override void OnLateUpdate()
    {
        if (Target == null) return;
        base.OnLateUpdate();
        leaning -= Clock.UnscaledDelta;
        if (!GameManager.Instance!.IsgameOver) return;
        near = MathF.Min(1, near + Clock.UnscaledDelta / ComingSeconds);
        eye.LocalPosition = sight * (1 - (1 - Nearest) * near * near * (3 - 2 * near));
    }

    protected override Vector3 Goal() => Aim(Target!) with { Z = Transform.Position.Z };

    private Vector3 Aim(Transform car)
    {
        if (GameManager.Instance!.IsgameOver) return car.Get<PlayerController>() is { Enabled: true } ? car.Position + car.Up * Late : car.Position;
        var aim = car.Position + car.Up * Lead;
        if (leaning <= 0) return aim;
        var way = crash - car.Position;
        return Maths.Blend(aim, car.Position + way * MathF.Min(1, Farthest / MathF.Max(way.Length(), 0.1f)), LeanShare);
    }
}
