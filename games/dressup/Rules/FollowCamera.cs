/*
 * Sets the camera's place and direction late in each frame from where the target stands and faces,
 * once SetTarget has named one to follow.
 */
namespace ZaziZideZad;

/// <summary>Stays behind and above her.</summary>
[Order(500)]
public sealed class FollowCamera : ComponentSingleton<FollowCamera>
{
    private const float LowUp = 2, NearAway = 13, LookTime = 1.2f;

    public float distanceUp = 10;
    public float distanceAway = 10;

    private Transform? _target;
    private bool canFollow;

    /// <summary>From 0, where she runs, to 1, where one looks into her face.</summary>
    private float nearness;

    public void SetTarget(Transform tar, bool follow)
    {
        // A GoDown still running would go on raising nearness after it is set to 0.
        this.KillTweens();
        _target = tar;
        canFollow = follow;
        nearness = 0;
    }

    /// <summary>To look into her face.</summary>
    public void GoDown() => this.Animate(() => nearness, now => nearness = now, 1, LookTime);

    protected override void OnLateUpdate()
    {
        if (!canFollow || _target == null) return;
        var up = float.Lerp(distanceUp, LowUp, nearness);
        var away = float.Lerp(distanceAway, NearAway, nearness);
        // Points from camera to target, so it gives both place and view: with 10 and 10 she is
        // seen from behind at 45 degrees downwards.
        var way = _target.Forward * away - Vector3.UnitY * up;
        Transform.Position = _target.Position - way;
        Transform.Rotation = Rotation.Towards(way);
    }
}
