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
    private float up;
    private float away;

    public void SetTarget(Transform tar, bool follow)
    {
        this.KillTweens();
        _target = tar;
        canFollow = follow;
        up = distanceUp;
        away = distanceAway;
    }

    /// <summary>To look into her face.</summary>
    public void GoDown()
    {
        this.Animate(() => up, now => up = now, LowUp, LookTime);
        this.Animate(() => away, now => away = now, NearAway, LookTime);
    }

    protected override void OnLateUpdate()
    {
        if (!canFollow || _target == null) return;
        var way = _target.Position - (_target.Position + Vector3.UnitY * up - _target.Forward * away);
        Transform.Position = _target.Position - way;
        Transform.Rotation = Rotation.Towards(way);
    }
}
