using Engine;

namespace CarChase;

/// <summary>
/// Follows the player's car, sees more of what lies before it, leans towards crashes and trembles with them. When all is decided it comes near.
/// </summary>
public sealed class CarCamFollow : SingletonBehaviour<CarCamFollow>
{
    /// <summary>Share of the way that is left after each <see cref="Interval"/>.</summary>
    private const float Rest = 0.95f;

    private const float Interval = 0.02f;

    /// <summary>It is some seven units late, so this far before the car it must aim to have it in the middle.</summary>
    private const float Late = 7;

    /// <summary>How far before the car it aims. A screen is higher than wide.</summary>
    private static readonly Vector3 Ahead = new(10, 11, 0);

    /// <summary>How far it leans towards a crash, and never farther from the car than this.</summary>
    private const float LeanShare = 0.5f, LeanSeconds = 0.9f, Farthest = 13;
    private const float Nearest = 0.66f, ComingSeconds = 1.6f;

    /// <summary>Hangs on it, and looks down aslant.</summary>
    public Transform eye = null!;

    private Transform? carTarget;
    private Tween? shaking;
    private Vector3 sight;
    private Vector3 crash;
    private float leaning;
    private float near;

    protected override void OnStart() => sight = eye.LocalPosition;

    public void Init(Transform _car)
    {
        carTarget = _car;
        Transform.Position = ignoreZPos();
    }

    /// <summary>Above the car, as high as it is.</summary>
    public Vector3 ignoreZPos() => carTarget!.Position with { Z = Transform.Position.Z };

    public void ShakeCam()
    {
        if (shaking is not { IsRunning: true }) shaking = Transform.Parent!.Shake(new(0.5f, 0.5f, 0), 0.5f);
    }

    /// <summary>Shows more of a place for a moment.</summary>
    public void LeanTo(Vector3 place) => (crash, leaning) = (place, LeanSeconds);

    // Local, so that it does not fight the tremble of what it hangs on.
    protected override void OnLateUpdate()
    {
        if (carTarget == null) return;
        var share = 1 - MathF.Pow(Rest, Clock.Delta / Interval);
        Transform.LocalPosition = Maths.Blend(Transform.LocalPosition, Aim() with { Z = Transform.LocalPosition.Z }, share);
        if (!GameManager.Instance!.IsgameOver) return;
        near = MathF.Min(1, near + Clock.UnscaledDelta / ComingSeconds);
        eye.LocalPosition = sight * (1 - (1 - Nearest) * near * near * (3 - 2 * near));
    }

    private Vector3 Aim()
    {
        var car = carTarget!.Position;
        if (GameManager.Instance!.IsgameOver) return carTarget.Get<PlayerController>() is { Enabled: true } ? car + carTarget.Up * Late : car;
        var aim = car + carTarget.Up * Ahead;
        if (leaning <= 0) return aim;
        leaning -= Clock.UnscaledDelta;
        var way = crash - car;
        return Maths.Blend(aim, car + way * MathF.Min(1, Farthest / MathF.Max(way.Length(), 0.1f)), LeanShare);
    }
}
