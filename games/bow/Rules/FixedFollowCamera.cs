namespace RurireziVodevezod;

/// <summary>Stands before whoever has his turn, flies with what he shoots, and steps back while he pulls.</summary>
[Order(500)]
public sealed class FixedFollowCamera : Component
{
    private const float Above = 2.2f, NearView = 60, WideView = 80, ViewLag = 0.12f;

    /// <summary>The town stays behind by so much of the way.</summary>
    private const float FarAway = 0.82f, Below = 0.7f;

    public Transform Town = null!;

    private Transform? target;
    private Vector3 townSize;
    private float lag, view = NearView;

    /// <summary>It has arrived.</summary>
    public bool IsThere => target != null && Vector2.Distance(Transform.Position.AsVector2(), Goal(target)) < 0.5f;

    /// <param name="smoothTime">0 sticks to it at once.</param>
    /// <param name="backView">It comes near again after somebody has pulled.</param>
    public void SetTarget(Transform next, float smoothTime, bool backView = false)
    {
        (target, lag) = (next, smoothTime);
        if (backView) SetView(0);
    }

    /// <param name="forcePercent">How far somebody pulls.</param>
    public void SetView(float forcePercent) => view = NearView + (WideView - NearView) * forcePercent / 100;

    protected override void OnStart() => townSize = Town.LocalScale;

    protected override void OnLateUpdate()
    {
        if (target != null)
        {
            var share = lag <= 0 ? 1 : 1 - MathF.Exp(-Clock.Delta / lag);
            var place = Maths.Blend(Transform.Position.AsVector2(), Goal(target), share);
            Transform.Position = new(place, Transform.Position.Z);
        }

        var eye = Get<Camera>()!;
        eye.FieldOfView = Maths.Blend(eye.FieldOfView, view, 1 - MathF.Exp(-Clock.Delta / ViewLag));
        RurireziVodevezodLevelEnter.Ins!.SetShowDistance(Transform.Position.X);
// It fills the picture however wide the lens is.
        var size = MathF.Tan(eye.FieldOfView * MathF.PI / 360) / MathF.Tan(NearView * MathF.PI / 360);
        Town.LocalScale = townSize * size;
        Town.Position = new(Transform.Position.X * FarAway, Transform.Position.Y - Below * size, Town.Position.Z);
    }

    private Vector2 Goal(Transform one) => one.Position.AsVector2() + new Vector2(0, Above);
}
