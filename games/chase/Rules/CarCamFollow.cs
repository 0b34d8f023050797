using Engine;

namespace CarChase;

/// <summary>Follows the player's car, sees more of what lies before it, and trembles with every crash.</summary>
public sealed class CarCamFollow : SingletonBehaviour<CarCamFollow>
{
    /// <summary>Share of the way that is left after each <see cref="Interval"/>.</summary>
    private const float Rest = 0.95f;

    private const float Interval = 0.02f;

    /// <summary>How far before the car it aims. A screen is higher than wide, and the camera itself is some seven units late.</summary>
    private static readonly Vector3 Ahead = new(11.5f, 14, 0);

    private Transform? carTarget;
    private Tween? shaking;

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

    // Local, so that it does not fight the tremble of what it hangs on.
    protected override void OnLateUpdate()
    {
        if (carTarget == null) return;
        var share = 1 - MathF.Pow(Rest, Clock.Delta / Interval);
        Transform.LocalPosition = Maths.Blend(Transform.LocalPosition, (carTarget.Position + carTarget.Up * Ahead) with { Z = Transform.LocalPosition.Z }, share);
    }
}
