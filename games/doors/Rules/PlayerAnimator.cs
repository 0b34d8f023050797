namespace ShapeRun;

/// <summary>How the runner moves. His clips tell when a motion is over, and when he leaves the ground and comes down.</summary>
public sealed class PlayerAnimator : Component
{
    /// <summary>The states of his animator have the same names.</summary>
    public enum AnimationType
    {
        Walk,

        /// <summary>Over a hurdle.</summary>
        Kualan,
        KualanFall,
        Run,
        Stop,
        Dance,
        RightTurn,
        Jump,
        JumpFall,
        Clamber,
        ClamberFall,
        SwingStart,
        Swing,
        SwingEnd,
        DanceFat,
        RunFat,
        SwingFail,
        CarefulWalk,
        CarefulFall,
        LogBridge,
    }

    private const float Blend = 0.2f;

    /// <summary>From one step to the next that one hears, in units.</summary>
    private const float StepLength = 0.85f;

    /// <summary>What he does, and how much of it is over. An animator that was hidden begins anew, and some of the track waits for an end.</summary>
    private string doing = "";
    private float done;

    private float stepped;
    private Vector3 before;

    public Animator animator = null!;

    /// <summary>Goes on whenever a motion is over.</summary>
    [field: NotStored] public AnimationType normalType { get; private set; }

    public event Action? OnAnimationEnd;
    public event Action? OnJumpStart;
    public event Action? OnJumpPasue;

    /// <summary>He gets ahead by himself, in units along the track.</summary>
    public event Action<float>? Strode;

    public void SetAnimatorSpeed(float speed) => animator.Speed = speed;

    public void PlayerAnimationOnce(AnimationType type, float time, float speed)
    {
        animator.Speed = speed;
        if (time == 0) animator.Play(type.ToString());
        else animator.CrossFade(type.ToString(), time);
    }

    public void PlayerAnimation(AnimationType type, float time, float speed)
    {
        PlayerAnimationOnce(type, time, speed);
        normalType = type;
    }

    // Called by the clips.

    public void ActionEnd()
    {
        PlayerAnimationOnce(normalType, Blend, 1);
        OnAnimationEnd.Tell();
    }

    public void ActionEndWithEnd() => OnAnimationEnd.Tell();

    public void JumpStart() => OnJumpStart.Tell();

    public void JumpOnFloor() => OnJumpPasue.Tell();

    public void Stride(float units) => Strode.Tell(units);

    protected override void OnEnable()
    {
        if (doing != "") animator.Play(doing, done);
    }

    protected override void OnLateUpdate() =>
        (doing, done) = animator.IsBlending ? (animator.NextStateName, 0) : (animator.StateName, animator.Progress);

    /// <summary>His feet are heard on the boards.</summary>
    protected override void OnUpdate()
    {
        var place = Transform.Position;
        stepped += Vector3.Distance(before, place);
        before = place;
        if (stepped < StepLength) return;
        stepped = 0;
        if (animator.StateName is nameof(AnimationType.Run) or nameof(AnimationType.RunFat) or nameof(AnimationType.Walk) or nameof(AnimationType.CarefulWalk))
            World.Sounds.Play("step wood", 0.45f);
    }

    internal void Forget()
    {
        OnAnimationEnd = null;
        OnJumpStart = null;
        OnJumpPasue = null;
        Strode = null;
    }
}
