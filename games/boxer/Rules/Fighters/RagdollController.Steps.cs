namespace RazoRadidEnter;

// His feet: which one steps, when he jumps, and when he has landed.
public sealed partial class RagdollController
{
    /// <summary>As high as a foot goes in a step, for a <see cref="StepHeight"/> of 1.</summary>
    private const float StepUnit = 0.0765f, UsualMount = 25;

    /// <summary>So long he leaves the floor.</summary>
    private const float TakeOff = 0.05f;

    /// <summary>Seconds that his feet look ahead.</summary>
    private const float Foresight = 0.16f;

    /// <summary>Units a second, upwards.</summary>
    public float jumpForce = 5;

    /// <summary>Of one step, and how firmly the feet hold the floor.</summary>
    public float StepDuration = 0.2f, StepHeight = 1.7f, FeetMountForce = UsualMount;

    /// <summary>His feet step to where the hips will be, not to where they are.</summary>
    public bool useStepPrediction = true;

    /// <summary>Goes with the middle of his weight, also when he lies.</summary>
    public Transform? COMP;

    private float timer;

    public bool WalkForward { get; private set; }

    public bool WalkBackward { get; private set; }

    public bool StepRight { get; private set; }

    public bool StepLeft { get; private set; }

    /// <summary>It is this foot's turn to step next.</summary>
    public bool Alert_Leg_Right { get; private set; }

    /// <inheritdoc cref="Alert_Leg_Right"/>
    public bool Alert_Leg_Left { get; private set; }

    /// <summary>Seconds since a foot has left the floor.</summary>
    public float Step_R_timer { get; private set; }

    /// <inheritdoc cref="Step_R_timer"/>
    public float Step_L_timer { get; private set; }

    public bool jumping { get; private set; }

    public bool isJumping { get; private set; }

    public bool inAir { get; private set; }

    /// <summary>He must come back to his stance.</summary>
    public bool ResetPose { get; private set; }

    public Vector3 CenterOfMassPoint => figure.CenterOfMass;

    /// <summary>Only from the floor. Whoever lies there gets up instead.</summary>
    public void Jump(float force)
    {
        jumpForce = force;
        if (jumpAxisUsed) return;
        jumpAxisUsed = true;
        if (!balanced) DeactivateRagdoll();
        else if (!inAir) jumping = true;
    }

    internal void PlayerLanded()
    {
        if (!inAir || jumping || isJumping) return;
        inAir = false;
        ResetPose = true;
        ParticleMgr.Instance.CreateParticle(ParticleType.Smoke, Transform.Position, 0.6f);
        SoundMgr.Instance.PlaySound("land", 0.6f);
    }

    private void StepPrediction() => figure.StepsAhead = useStepPrediction ? Foresight : 0;

    private void Walking()
    {
        if (inAir) return;
        figure.StepTime = StepDuration;
        figure.StepHeight = StepHeight * StepUnit;
        figure.RightFoot.Firmness = figure.LeftFoot.Firmness = (isLoose ? DriveOff : PoseOn).Strength / UsualLimb * FeetMountForce / UsualMount;
        StepRight = figure.IsStepping(figure.RightFoot);
        StepLeft = figure.IsStepping(figure.LeftFoot);
        if (StepRight || StepLeft)
        {
            Alert_Leg_Right = StepLeft && !StepRight;
            Alert_Leg_Left = StepRight && !StepLeft;
        }

        Step_R_timer = StepRight ? Step_R_timer + Clock.FixedStep : 0;
        Step_L_timer = StepLeft ? Step_L_timer + Clock.FixedStep : 0;
    }

    private void UpdateJump()
    {
        if (!jumping) return;
        if (!isJumping) figure.Jump(jumpForce);
        isJumping = true;
        timer += Clock.FixedStep;
        if (timer <= TakeOff) return;
        timer = 0;
        jumping = false;
        isJumping = false;
        inAir = true;
        jumpAxisUsed = false;
    }
}
