/*
 * Handles a cactus from its warning to its blow, and the effect shown when the penguin is lost.
 * While an obstacle is still beyond the right edge of the view, OnLateUpdate places and scales its
 * sign and has SetBlinking start or stop the tweens. A contact with the ball during a battle
 * leaves a spot on the cactus and calls HitObstacle, whose Die in turn asks ParticleManager for
 * the effect. That effect is loaded once and then used again.
 */
namespace PenguinTrail;

/// <summary>Hangs in the air and hurts. Before it is seen, a sign at the edge of the screen tells where it will be.</summary>
public sealed class Obstacle : Component, IContactHooks
{
    private const float Near = 1, VeryNear = 10;
    private const float Blink = 0.25f;
    private const float HardBlow = 15;
    private const float Float = 0.5f, FloatTime = 1.3f;

    public SpriteRenderer mSpriteRenderer = null!;
    public float mWarnDistance = 25;

    /// <summary>What one sees: it floats a little up and down.</summary>
    public Transform toy = null!;

    public SceneObject? mWarnGO;

    /// <summary>Of its picture.</summary>
    public Vector2 Size = new(2, 4);

    /// <summary>How high above its middle it hurts. The sign tells of that.</summary>
    public float Spines;

    /// <summary>
    /// Filled when the blinking first changes, and kept from then on.
    /// </summary>
    private SpriteRenderer[] mWarnSpriteArr = [];
    private bool mIsWarnTweening;

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (LevelEnter.Instance!.BattleState != EBattleState.Battling || contact.OtherObject.Get<Ball>() is not { } ball) return;
        var place = Transform.ToLocal(contact.Point);
        mSpriteRenderer.Sprite = LevelEnter.Instance.GetRandomTex();
        // The harder the blow, the larger the spot: a speed of 7.5 gives 1.5, and from 15 on it
        // stays at 2.
        mSpriteRenderer.Transform.LocalScale = new(Math.Clamp(contact.Speed / HardBlow, 0, 1) + 1);
        // Held within the picture: with a Size of 2 by 4, X stays from -1 to 1 and Y from -2 to 2.
        mSpriteRenderer.Transform.LocalPosition = new(Math.Clamp(place.X, -Size.X / 2, Size.X / 2), Math.Clamp(place.Y, -Size.Y / 2, Size.Y / 2), -3);
        mSpriteRenderer.Object.SetActive(true);
        World.Sounds.Play("balloon pop");
        ball.HitObstacle(contact.Point);
    }

    /// <summary>
    /// The delay comes from the place, so that neighbours do not float in step: at X = 10 it is 0.9
    /// seconds.
    /// </summary>
    protected override void OnStart() =>
        toy.MoveBy(new(0, Float, 0), FloatTime).Ease(Ease.SineInOut).PingPong().Delay(Transform.Position.X % FloatTime);

    protected override void OnLateUpdate()
    {
        if (mWarnGO == null || World.MainCamera == null) return;
        var camera = World.MainCamera;
        var edge = camera.Transform.Position.X + camera.HalfHeight * camera.Aspect;
        var distance = Transform.Position.X - edge;
        var isNear = distance > Near && distance < mWarnDistance;
        mWarnGO.SetActive(isNear);
        // Comes before the return, so that the blinking also ends when the sign is hidden.
        SetBlinking(isNear && distance < VeryNear);
        if (!isNear) return;
        mWarnGO.Transform.Position = new(edge, Transform.Position.Y + Spines, 0);
        // Grows as he comes nearer: with a warning distance of 25 it is 0.2 at 20 and 0.8 at 5.
        mWarnGO.Transform.LocalScale = new(1 - distance / mWarnDistance);
    }

    private void SetBlinking(bool isOn)
    {
        // Called each frame; without this the tweens would be killed and begun anew each time and
        // never get anywhere.
        if (isOn == mIsWarnTweening) return;
        mIsWarnTweening = isOn;
        if (mWarnSpriteArr.Length == 0) mWarnSpriteArr = mWarnGO!.GetAllBelow<SpriteRenderer>(true);
        foreach (var sprite in mWarnSpriteArr)
        {
            sprite.KillTweens();
            // A killed tween may leave the sprite half faded, so its full opacity is restored
            // before the next one starts.
            sprite.Color = Color.White;
            if (isOn) sprite.OpacityTo(0, Blink).PingPong();
        }
    }
}

/// <summary>Shows how he ended. The first time the picture of it still has to be fetched.</summary>
public sealed class ParticleManager : Component
{
    private const string Path = "divivezeri/penguintrail/prefab/levelcomponents/balldie.prefab";

    private SceneObject? mBallDieFx;

    public static ParticleManager? Instance => Only<ParticleManager>.Instance;

    /// <summary>
    /// The first time it shows only when the loading is done, at the place and velocity given here.
    /// If something other than a SceneObject comes, nothing is kept and the next call loads again.
    /// </summary>
    public void PlayDieFx(Vector3 position, Vector2 velocity)
    {
        if (mBallDieFx != null) Show(mBallDieFx, position, velocity);
        else
            PenguinTrailEnter.Instance.Session.Load(Path, made =>
            {
                if (made is SceneObject effect) Show(mBallDieFx = World.Instantiate(effect, Transform.Parent), position, velocity);
            });
    }

    private static void Show(SceneObject effect, Vector3 position, Vector2 velocity)
    {
        effect.Transform.Position = position with { Z = -3 };
        // Turns the effect's upward axis along the velocity: straight up gives 0 degrees, to the
        // right gives -90. No velocity at all also gives -90, as Atan2(0, 0) is 0.
        effect.Transform.LocalEuler = new(0, 0, MathF.Atan2(velocity.Y, velocity.X) * 180 / MathF.PI - 90);
        effect.SetActive(true);
        foreach (var emitter in effect.GetAllBelow<Emitter>()) emitter.Play();
    }

    protected override void OnCreate() => Only<ParticleManager>.Instance = this;
}
