/*
 * Moves the penguin through a run and, with the orca, shows what becomes of him when he falls into
 * the water. ReSet parks him with his body off, and BeginRotate lets him go. From then on
 * OnFixedUpdate drives spin, gravity and trail, while the contact hooks tell it whether a road is
 * beneath him. OnUpdate reads the velocity and ground state left by the physics step, chooses the
 * picture and looks for water and finish. A loss goes through Die, a win through Dive, and both
 * first or last tell LevelEnter, whose BattleState then silences OnUpdate.
 */
namespace PenguinTrail;

/// <summary>The penguin. He gathers speed on what one draws, flies between two lines, and believes that he can do so for ever.</summary>
public sealed class Ball : Component, IContactHooks
{
    private const float FirstSpin = -200;
    private const float Turning = -100;

    /// <summary>A line that grows lets go of him for a moment; only after so many seconds he has left it.</summary>
    private const float Grip = 0.08f;

    /// <summary>After so many seconds in the air he spreads his wings.</summary>
    private const float Wings = 0.35f;

    /// <summary>Who gets no farther for so long, as in a dip that is too steep, hops out of it.</summary>
    private const float Patience = 1.5f, Farther = 0.3f;

    private static readonly Vector3 Start = new(0, 10, 0);
    private static readonly Vector3 Push = new(150, 2, 0), Hop = new(6, 9, 0);

    public float mMaxSpeed = 2000;
    public float mBoostIncrement = 3;
    public float mGravitySacleIncrement = 3;
    public float mMinGravityScale = 0.6f, mMaxGravityScale = 1.1f;
    public float mTrailAlphaStartSpeed = 8, mTrailAlphaCutoff = 8;
    public TrailRenderer trail = null!;

    /// <summary>How he looks while he rolls, and while he flies.</summary>
    public SceneObject rolling = null!, flying = null!;

    /// <summary>Louder the faster he is.</summary>
    public SoundSource hum = null!;

    private Body2D body = null!;
    private bool mIsGrounded, isLeaving;
    /// <summary>
    /// sinceTouch counts only while a contact is being lost, inAir counts frames' time without
    /// ground, and bored counts physics time without progress.
    /// </summary>
    private float mBoostValue, mGravityScale, inAir, sinceTouch, bored, farthest;
    private Vector3 mLastVelocity;
    private Color color;

    public bool IsFalling => body.Velocity.Y < 0;

    private static LevelEnter Level => LevelEnter.Instance!;

    /// <summary>
    /// Die has switched the object off, so it is switched on first. The body stays disabled, which
    /// also makes OnFixedUpdate return at once until BeginRotate.
    /// </summary>
    public void ReSet()
    {
        Object.SetActive(true);
        Transform.SetPose(Start, Quaternion.Identity);
        body.Velocity = default;
        body.Spin = default;
        body.Enabled = false;
        mIsGrounded = false;
        isLeaving = false;
        mBoostValue = 0;
        inAir = 0;
        bored = 0;
        farthest = 0;
        trail.Clear();
        hum.Stop();
        Show(isFlying: false);
        rolling.Feel(Mood.Grin);
    }

    public void BeginRotate()
    {
        body.Enabled = true;
        body.Spin = new(0, 0, FirstSpin);
        body.AddForce(Push, Engine.Push.Impulse);
        hum.Play();
    }

    /// <summary>
    /// Die switches off this object with its pictures, so a copy of the rolling one is hung beside
    /// it to stay visible. It is switched on by hand, since he may have been flying. From a height
    /// of 8 it moves by -13, thus to -5, and is destroyed after the fall of 1.3 seconds is over.
    /// </summary>
    public void HitObstacle(Vector3 place)
    {
        // What is left of a dream falls into the water.
        var fallen = World.Instantiate(rolling, Transform.Position, Transform.Rotation, Transform.Parent);
        fallen.SetActive(true);
        fallen.Feel(Mood.Sad);
        fallen.Transform.MoveBy(new(-1.5f, -Transform.Position.Y - 5, 0), 1.3f).Ease(Ease.BackIn);
        fallen.Destroy(2);
        Die();
    }

    /// <summary>He dives into the snow behind the flag, belly first.</summary>
    public void Dive(Vector3 goal)
    {
        // With the body off neither gravity nor OnFixedUpdate disturbs the jump to the goal.
        body.Enabled = false;
        hum.Stop();
        Show(isFlying: true);
        // Head up, and then head first.
        flying.Transform.Rotation = Rotation.FromEuler(0, 0, 30);
        flying.Transform.TurnTo(new Vector3(0, 0, -50), 1.1f).Ease(Ease.SineInOut);
        World.Sounds.Play("penguin");
        Transform.JumpTo(goal, 3.5f, 1.1f).OnDone(() =>
        {
            World.Effects.Play("dust", goal with { Z = -3 }, 3);
            World.Sounds.Play("snow hit");
        });
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (contact.OtherObject.Tag != LinePainter.Road) return;
        // Must come before mIsGrounded is set, or no landing would be noticed. Short hops up to
        // Wings make no dust or sound.
        if (!mIsGrounded && inAir > Wings)
        {
            World.Effects.Play("dust", contact.Point with { Z = -3 }, 1.5f);
            World.Sounds.Play("snow crunch");
            rolling.Transform.PunchScale(new(0.15f, -0.22f, 0), 0.3f);
        }

        mIsGrounded = true;
        isLeaving = false;
        sinceTouch = 0;
    }

    void IContactHooks.OnContactExit(Contact contact)
    {
        // Only marks the loss. OnFixedUpdate takes the ground away later, and a new contact before
        // that cancels it.
        if (contact.OtherObject.Tag == LinePainter.Road) isLeaving = true;
    }

    /// <summary>
    /// The trail's first colour is kept as the base, because OnFixedUpdate overwrites StartColor at
    /// each step.
    /// </summary>
    protected override void OnCreate() => (body, color) = (Get<Body2D>()!, trail.Look.StartColor);

    protected override void OnFixedUpdate()
    {
        if (!body.Enabled) return;
        var time = Clock.FixedStep;
        // The time is added only while isLeaving holds, as && skips its right side otherwise.
        // OnContactEnter sets it back to 0.
        if (isLeaving && (sinceTouch += time) > Grip)
        {
            isLeaving = false;
            mIsGrounded = false;
            mBoostValue = 0;
        }

        if (mIsGrounded)
        {
            // The boost grows by 3 a second, so the full torque of -100 is reached after a third
            // of a second on the ground, and half of it after a sixth.
            mBoostValue = MathF.Min(1, mBoostValue + time * mBoostIncrement);
            body.AddTorque(new(0, 0, Turning * mBoostValue));
            body.Spin = new(0, 0, Math.Clamp(body.Spin.Z, -mMaxSpeed, mMaxSpeed));
        }
        else
        {
            mGravityScale = IsFalling ? MathF.Min(0, mGravityScale + time * mGravitySacleIncrement)
                : MathF.Max(1, mGravityScale - time * mGravitySacleIncrement);
            body.GravityShare = mMinGravityScale + mGravityScale * (mMaxGravityScale - mMinGravityScale);
            mBoostValue = MathF.Max(0, mBoostValue - mBoostIncrement * time * 2);
        }

        // Kept for OnUpdate, which tilts him by it, and for Die, which gives its direction to the
        // effect.
        mLastVelocity = body.Velocity with { Z = 0 };
        var speed = mLastVelocity.Length();
        var x = Transform.Position.X;
        // farthest only grows within a run. From 10 a step to 10.2 leaves the clock running, and
        // one to 10.4 sets it back. Rolling backwards counts as no progress.
        if (x > farthest + Farther)
        {
            farthest = x;
            bored = 0;
        }
        else bored += time;
        if (bored > Patience)
        {
            // Replaces his velocity instead of adding to it, so that the hop is the same however
            // he was moving.
            body.Velocity = Hop;
            bored = 0;
            World.Sounds.Play("boing");
        }

        // The factor is 0 up to a speed of 8, 0.35 at 12, and stays at 0.7 from 16 on.
        trail.Look.StartColor = color.Fade(Math.Clamp((speed - mTrailAlphaStartSpeed) / mTrailAlphaCutoff, 0, 1) * 0.7f);
        hum.Volume = Math.Clamp(speed / 11, 0.1f, 1);
    }

    protected override void OnUpdate()
    {
        if (Level.BattleState != EBattleState.Battling) return;
        inAir = mIsGrounded ? 0 : inAir + Clock.Delta;
        Show(isFlying: inAir > Wings);
        // Four degrees for each unit of vertical speed, so the limit of 40 is reached at 10 up or
        // down.
        if (flying.IsSelfActive) flying.Transform.Rotation = Rotation.FromEuler(0, 0, Math.Clamp(mLastVelocity.Y * 4, -40, 40));
        InGameUI.Instance!.UpdateDistance(Transform.Position.X);
        if (Transform.Position.Y < 0)
        {
            World.Effects.Play("splash", Transform.Position with { Z = -3 }, 3);
            World.Sounds.Play("splash");
            World.Find<Orca>()!.Eat(Transform.Position.X);
            Die();
        }

        // Die may have ended the run a few lines above, so the state is asked again, lest one
        // frame both lose and win.
        if (Level.BattleState != EBattleState.Battling || !Level.CheckIsFinish(Transform.LocalPosition.X)) return;
        // Before the dive, since it sets the state to Over, and OnUpdate then no longer touches
        // the picture and its rotation.
        Level.WinGame();
        Dive(Level.mFinishTrans.Position + new Vector3(4.5f, 2.9f, 0));
    }

    private void Die()
    {
        SoundManager.Instance!.PlayDeath();
        ParticleManager.Instance!.PlayDieFx(Transform.Position, mLastVelocity.AsVector2());
        Object.SetActive(false);
        Level.LoseGame();
    }

    /// <summary>
    /// Called each frame, so it does nothing unless the picture changes. The state of flying alone
    /// decides that.
    /// </summary>
    private void Show(bool isFlying)
    {
        if (flying.IsSelfActive == isFlying) return;
        flying.SetActive(isFlying);
        rolling.SetActive(!isFlying);
    }
}

/// <summary>Swims along below, with time and appetite. That is why a penguin must not fall into the water.</summary>
public sealed class Orca : Component
{
    private const float Ahead = 4.6f, Haste = 1.6f;

    /// <summary>It cannot swim on where the ice of his family begins.</summary>
    private const float Shore = 5;

    private Vector3 home;
    /// <summary>
    /// Null while it swims. Only whether it is set matters to OnLateUpdate, which then leaves the
    /// jump alone until the level is Ready again.
    /// </summary>
    private float? meal;

    public void Eat(float x)
    {
        meal = x;
        Transform.JumpTo(new(x, home.Y, home.Z), 4, 0.9f).OnDone(() => World.Sounds.Play("burp"));
    }

    protected override void OnStart() => home = Transform.Position;

    protected override void OnLateUpdate()
    {
        var level = LevelEnter.Instance!;
        if (level.BattleState == EBattleState.Ready) meal = null;
        if (meal != null) return;
        // Keeps ahead of the camera but stops short of the flag: with the flag at 300 it gets no
        // farther than 295.
        var x = MathF.Min(World.MainCamera!.Transform.Position.X + Ahead, level.mFinishTrans.Position.X - Shore);
        var goal = home with { X = x, Y = home.Y + MathF.Sin(Clock.Time * 1.7f) * 0.3f };
        // When the camera leaps, as on a restart, it is put at its place at once instead of
        // gliding the whole way.
        Transform.Position = Vector3.Distance(goal, Transform.Position) > 15 ? goal
            : Maths.Blend(Transform.Position, goal, Clock.Share(4 * Haste));
    }
}
