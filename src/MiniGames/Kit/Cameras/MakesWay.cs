namespace Kit;

/// <summary>Shrinks away while it is so near to the camera that it would hide the game, and comes back afterwards.</summary>
[Order(600)]
public sealed class MakesWay : Component
{
    private const float Seconds = 0.25f;

    /// <summary>So far before the camera it begins.</summary>
    public float Near = 8;

    private Vector3 size;
    private bool? isAway;
    private Tween? change;

    protected override void OnCreate() => size = Transform.LocalScale;

    protected override void OnLateUpdate()
    {
        if (World.MainCamera is not { IsDestroyed: false } eye) return;
        var isNear = Vector3.Dot(Transform.Position - eye.Transform.Position, eye.Transform.Forward) < Near;
        if (isNear == isAway) return;
        change?.Kill();
        var goal = isNear ? Vector3.Zero : size;
        if (isAway == null) Transform.LocalScale = goal;
        else change = Transform.ScaleTo(goal, Seconds).Ease(Ease.SineInOut);
        isAway = isNear;
    }

    protected override void OnDisable()
    {
        change?.Kill();
        Transform.LocalScale = size;
        isAway = null;
    }
}
