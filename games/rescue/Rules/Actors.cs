namespace RescueLine;

/// <summary>The tourist herself: she photographs whatever is about to hurt her, and only then becomes afraid.</summary>
public sealed class Tourist : Component, IBattleListener
{
    private const float Look = 0.6f;

    public ClipPlayer figure = null!;

    /// <summary>Her flash.</summary>
    public Emitter flash = null!;

    public void OnBattleInit(bool isReset)
    {
        CancelCalls();
        figure.Play("idle");
        Object.Feel(Mood.Grin);
        CallLater(Shoot, Look);
    }

    public void OnDrawEnd() => Fear();

    public void OnBattleWin()
    {
        World.Sounds.Play("pop 2");
        Object.Feel(Mood.Grin);
    }

    private void Shoot()
    {
        flash.Play();
        World.Sounds.Play("pop 2");
        CallLater(Fear, Look);
    }

    private void Fear()
    {
        CancelCalls();
        figure.Play("scared", 0.15f);
        Object.Feel(Mood.Scared);
    }
}

/// <summary>Is there until the line is finished, or a little longer: a sign, a rope, a lid.</summary>
public sealed class UntilLine : Component, IBattleListener
{
    public float seconds;

    public void OnBattleInit(bool isReset)
    {
        CancelCalls();
        Object.SetActive(true);
    }

    public void OnDrawEnd()
    {
        if (seconds > 0) CallLater(Leave, seconds);
        else Leave();
    }

    private void Leave() => Object.SetActive(false);
}

/// <summary>Trembles in the air as long as one draws. Then it flies at whoever has photographed it, and falls down when it meets the line.</summary>
public sealed class Bee : Component, IBattleListener, IContactHooks
{
    private const float Speed = 6, Turning = 5;
    private const float Tremble = 0.06f, Sway = 1.6f;

    public Transform goal = null!;
    public Transform picture = null!;

    /// <summary>Seconds after the line.</summary>
    public float delay;

    private Body2D body = null!;
    private Vector3 home, size;
    private Quaternion look;
    private bool isFlying;

    public void OnBattleInit(bool isReset)
    {
        CancelCalls();
        picture.KillTweens();
        isFlying = false;
        body.Kind = BodyKind.Kinematic;
        body.GravityShare = 0;
        Transform.SetPose(home, Quaternion.Identity);
        body.Velocity = default;
        body.Spin = default;
        picture.LocalRotation = look;
        picture.LocalScale = size;
        Object.Feel(Mood.Grim);
    }

    public void OnDrawEnd() => CallLater(Attack, delay);

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (!isFlying || contact.Other.Get<ColliderTypeConfig>() is not { type: EColliderType.Line }) return;
        isFlying = false;
        body.GravityShare = 1;
        body.Velocity = contact.Normal * 2.5f;
        picture.PunchScale(new(0.3f, -0.4f, 0), 0.35f);
        picture.LocalTurnTo(look * Rotation.FromEuler(0, 0, 180), 0.4f);
        World.Effects.Play("stars", contact.Point with { Z = -3 }, 0.6f);
        World.Sounds.Play("boing", 0.7f);
        Object.Feel(Mood.Surprised);
    }

    protected override void OnCreate()
    {
        body = Get<Body2D>()!;
        home = Transform.Position;
        look = picture.LocalRotation;
        size = picture.LocalScale;
    }

    protected override void OnUpdate()
    {
        if (body.Kind != BodyKind.Kinematic) return;
        var time = Clock.Time * 9 + home.X * 3;
        Transform.Position = home + new Vector3(MathF.Sin(time), MathF.Cos(time * 1.3f), 0) * Tremble;
    }

    protected override void OnFixedUpdate()
    {
        if (!isFlying) return;
        var way = Vector3.Normalize((goal.Position - Transform.Position) with { Z = 0 });
        var aside = new Vector3(-way.Y, way.X, 0) * (MathF.Sin(Clock.Time * 8 + home.Y) * Sway);
        body.Velocity = Maths.Blend(body.Velocity, way * Speed + aside, Clock.FixedStep * Turning);
    }

    private void Attack() => (isFlying, body.Kind) = (true, BodyKind.Dynamic);
}

/// <summary>Its fuse burns from the finished line on. Whoever is near then is lost, behind whatever wall.</summary>
public sealed class Bomb : Component, IBattleListener
{
    private const float Fuse = 3.2f, Reach = 2.5f;

    public Emitter spark = null!;
    public Sprite? portrait;

    public void OnBattleInit(bool isReset)
    {
        CancelCalls();
        spark.Stop();
        Object.SetActive(true);
    }

    public void OnDrawEnd()
    {
        spark.Play();
        CallLater(Explode, Fuse);
    }

    private void Explode()
    {
        WorldManager.Instance!.PlayFx(GameDefine.FX_KEY_BOOM, 1, Transform.Position with { Z = -3 });
        World.Sounds.Play("explosion 2");
        Object.SetActive(false);
        foreach (var near in World.Physics2D.OverlapAll(Probe.Ball(Reach), Transform.Position))
            if (near.Get<PlayerBehaviour>() is { } player) player.ForceFail(portrait);
    }
}

/// <summary>Hops to and fro, and stops when something lies over it.</summary>
public sealed class Hopper : Component, IBattleListener
{
    private const float Height = 0.9f, Time = 0.55f;

    /// <summary>To each side.</summary>
    public float way = 1;

    private Vector3 home;
    private float now;

    public void OnBattleInit(bool isReset)
    {
        now = way;
        Transform.KillTweens();
        Transform.Position = home - new Vector3(way, 0, 0);
        Hop(1);
    }

    public void OnDrawEnd() => now = way * 0.5f;

    protected override void OnCreate() => home = Transform.Position;

    private void Hop(int side) => Transform.JumpTo(home + new Vector3(now * side, 0, 0), Height, Time).OnDone(() => Hop(-side));
}

/// <summary>Crouches until the line is finished. A little later he leaps at her, over whatever stands there, unless something has hit him before.</summary>
public sealed class Leaper : Component, IBattleListener
{
    private const float Patience = 3.4f, Height = 3.2f, Time = 0.8f;

    public Transform goal = null!;

    private Vector3 home;

    public void OnBattleInit(bool isReset)
    {
        CancelCalls();
        Transform.KillTweens();
        Transform.Position = home;
    }

    public void OnDrawEnd() => CallLater(() =>
    {
        World.Sounds.Play("whoosh 2");
        Transform.JumpTo(goal.Position, Height, Time);
    }, Patience);

    /// <summary>He has other worries now, and comes down again.</summary>
    public void Stay()
    {
        CancelCalls();
        Transform.KillTweens();
        Transform.MoveYTo(home.Y, 0.25f).Ease(Ease.QuadIn);
    }

    protected override void OnCreate() => home = Transform.Position;
}

/// <summary>A propeller with the wind that it makes.</summary>
public sealed class Fan : Component, IBattleListener
{
    public SceneObject wind = null!;

    public void OnBattleInit(bool isReset) => Turn(true);

    public void Jam()
    {
        Turn(false);
        World.Sounds.Play("gear break");
        World.Effects.Play("stars", Transform.Position with { Z = -3 });
    }

    private void Turn(bool isOn)
    {
        wind.SetActive(isOn);
        Get<RotateForever>()!.Enabled = isOn;
    }
}
