namespace DiviveZeri.JaroHostageRig;

/// <summary>Does something useful as long as a wheel turns fast enough; it takes its speed over softly.</summary>
public abstract class Follower : EleMono
{
    private const float Snap = 0.1f;

    public Wheel? otherFollowed;

    /// <summary>Radians a second.</summary>
    public float otherRotateThreshold = 0.8f;

    public float followMult = 1;
    public float lerpMult = 3;

    /// <summary>Play while it works.</summary>
    public List<Emitter> parList = [];

    public bool isOn { get; private set; }

    public bool isParPlaying { get; private set; }

    public float tarSpeed { get; private set; }

    protected virtual float Wanted => followMult * otherFollowed!.curSpeed;

    protected override void OnStart()
    {
        foreach (var particles in parList) particles.Stop();
    }

    protected override void OnFixedUpdate()
    {
        isOn = otherFollowed != null && MathF.Abs(otherFollowed.curSpeed) > otherRotateThreshold;
        var wanted = isOn ? Wanted : 0;
        tarSpeed = MathF.Abs(wanted - tarSpeed) <= Snap ? wanted : Maths.Blend(tarSpeed, wanted, lerpMult * Clock.FixedStep);
        if (isParPlaying == MathF.Abs(tarSpeed) > otherRotateThreshold / 2) return;
        isParPlaying = !isParPlaying;
        foreach (var particles in parList)
            if (isParPlaying) particles.Play();
            else particles.Stop();
        OnSwitch(isParPlaying);
    }

    protected virtual void OnSwitch(bool on) { }
}

/// <summary>Blows people away, the harder the nearer they are.</summary>
public sealed class Ele_Fan : Follower, ITriggerHooks
{
    /// <summary>On somebody right before it, for each radian a second; and the square of how far one feels it.</summary>
    public float windForce = 9.5f, mult = 24;

    public Vector3 axis = Vector3.UnitX;

    /// <summary>Turns with it.</summary>
    public Transform? blades;

    public SoundSource? audioSource;

    protected override void OnUpdate() => blades!.Rotate(Vector3.UnitZ, tarSpeed * 4 * Clock.Delta * 180 / MathF.PI);

    protected override void OnSwitch(bool on)
    {
        if (audioSource == null) return;
        if (on) audioSource.Play();
        else audioSource.Pause();
    }

    void ITriggerHooks.OnTriggerStay(Collider other)
    {
        if (other.GetAbove<Person>() is not { } blown || other != blown.col1) return;
        var way = (blown.rb!.Center - Transform.Position) with { Z = 0 };
        var alignment = MathF.Abs(Vector3.Dot(Vector3.Normalize(way), axis)) * 0.8f + 0.2f;
        blown.rb.AddForce(axis * (windForce * alignment * MathF.Abs(tarSpeed) * Math.Clamp(1 - way.LengthSquared() / mult, 0, 1)));
    }
}

/// <summary>Sprays water.</summary>
public sealed class Ele_Showerhead : Follower;

/// <summary>Tips over, and what was in it falls out.</summary>
public sealed class Ele_UCup : Follower
{
    private const float Heard = 35, Farthest = 170;

    private float turned;
    private bool playedSfx;

    protected override void OnFixedUpdate()
    {
        base.OnFixedUpdate();
        var speed = tarSpeed * 180 / MathF.PI;
        if (MathF.Abs(turned + speed * Clock.FixedStep) > Farthest) speed = 0;
        turned += speed * Clock.FixedStep;
        rb!.Spin = new(0, 0, speed);
        if (playedSfx || MathF.Abs(turned) < Heard) return;
        playedSfx = true;
        Sound("water_falldown", 3);
    }
}

/// <summary>Shoots balls.</summary>
public sealed class Ele_BallShooter : Follower
{
    private const float Recoil = 0.2f, Short = 0.52f;

    public float rotateSelfSpeed = 2;

    /// <summary>So far it must wind itself up for a shot.</summary>
    public float sumToShoot = 2;

    public Vector3 speed = new(9, 0, 0);

    /// <summary>So many balls fall short at first, and show what is going to happen. Once there is a roof over the friend, all fly as far as they can.</summary>
    public int warnings;

    /// <summary>Shot one after another, again and again.</summary>
    public List<Body> balls = [];

    public Transform? barrel;

    private float sum;
    private int next;

    protected override float Wanted => rotateSelfSpeed;

    private bool IsWarning => next <= warnings
        && World.Physics2D.Ray(GetAbove<SampleQuibLevel>()!.GetBelow<Ele_Hostage>()!.Transform.Position, Vector3.UnitY, mask: 1 << Layer.Bar) is null;

    protected override void OnFixedUpdate()
    {
        base.OnFixedUpdate();
        if ((sum += MathF.Abs(tarSpeed) * Clock.FixedStep) < sumToShoot || !IsRunning) return;
        sum = 0;
        var ball = balls[next++ % balls.Count];
        ball.Object.SetActive(true);
        ball.Transform.Position = Transform.Position + Vector3.Normalize(speed);
        ball.Velocity = speed * (IsWarning ? Short : 1);
        ball.Spin = default;
        barrel!.Punch(new(-Recoil, 0, 0), 0.3f);
        Sound("cannon", 1);
        Effect("muzzle", ball.Transform.Position, 0.6f);
    }
}
