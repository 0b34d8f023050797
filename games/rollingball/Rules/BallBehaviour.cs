/*
 * Joins the ball's physics to its looks. On creation it hooks the physics to the reset,
 * resurgence, defeat and win events, and in each fixed step it hands the physics to the model,
 * which turns and rolls by it.
 */
namespace ZirezUdode;

/// <summary>The ball: what it is to physics, and what one sees of it.</summary>
public sealed class BallBehaviour : ComponentSingleton<BallBehaviour>
{
    public BallPhysics mPhysics = null!;
    public BallModel mModel = null!;

    /// <summary>
    /// Null before there is a ball and once it is destroyed.
    /// </summary>
    public static BallPhysics? Physics => Instance is { IsDestroyed: false } ball ? ball.mPhysics : null;

    public static BallModel? Model => Instance is { IsDestroyed: false } ball ? ball.mModel : null;

    protected override void OnCreate()
    {
        base.OnCreate();
        EventManager.Instance.AddListener(EventDefine.Reset, mPhysics.OnReset);
        EventManager.Instance.AddListener(EventDefine.Resurgence, mPhysics.OnResurgence);
        EventManager.Instance.AddListener(EventDefine.Defeat, mPhysics.StopMovement);
        EventManager.Instance.AddListener(EventDefine.Win, mPhysics.StopMovement);
    }

    protected override void OnFixedUpdate() => mModel.FixedUpdateByPhysics(mPhysics);
}
