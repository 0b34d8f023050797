namespace RazoRadidEnter;

public enum PunchType
{
    Left,
    Right,
}

/// <summary>
/// The muscles of a fighter. A <see cref="Figure"/> gives him a body and keeps it on its feet; this makes him walk, turn, punch, reach, fall and
/// get up, and gives his parts the names by which the game knows them.
/// </summary>
public sealed partial class RagdollController : Component
{
    private const float PunchTime = 0.32f, ReleaseTime = 0.2f;

    /// <summary>How fast a flung glove leaves, for a pull of length 1.</summary>
    private const float FlingSpeed = 42;

    /// <summary>Where a glove is held out, on the trunk: a little to its side, and higher for a higher punch.</summary>
    private const float HeldAside = 0.26f, HeldUp = 0.52f, HeldAhead = 0.78f, PlayerHeight = -0.65f, EnemyHeight = 0.04f, HeightShare = 0.3f;

    /// <summary>Degrees a second for each unit of <see cref="turnSpeed"/>.</summary>
    private const float TurnUnit = 117;

    public Action? punchStartCallBack, punchCompleteCallBack;

    /// <summary>How he stands, in wait for the next punch.</summary>
    public string Stance = "guard";

    /// <summary>With what he strikes.</summary>
    public string Strike = "punch";

    public float moveSpeed = 2, turnSpeed = 6;

    /// <summary>What one of his blows takes.</summary>
    public int Power = 10;

    /// <summary>Seconds between two of them.</summary>
    public float Pace = 1;

    /// <summary>Where he turns to.</summary>
    [NotStored]
    public Quaternion rotateAngle = Quaternion.Identity;

    private readonly Dictionary<string, Clip> motions = [];
    private readonly bool[] held = new bool[2], punching = new bool[2];
    private Figure figure = null!;
    private ClipPlayer player = null!;

    public Figure Figure => figure;

    public bool punchingRight => punching[1];

    public bool punchingLeft => punching[0];

    /// <summary>Walks along a direction of the arena, or against it; 0 stops.</summary>
    public void Move(int dir, Vector3 dirMove, float speed)
    {
        figure.Walk = dirMove with { Y = 0 } * dir * speed;
        WalkForward = dir > 0;
        WalkBackward = dir < 0;
    }

    public void Rotate(Vector3 dirMove)
    {
        if (dirMove.X != 0 || dirMove.Z != 0) rotateAngle = Rotation.Towards(dirMove with { Y = 0 });
    }

    /// <summary>Strikes once.</summary>
    public void Punch(PunchType type)
    {
        if (!balanced) return;
        Play(type == PunchType.Left ? "jab" : Strike);
        Begin(type, PunchTime);
    }

    /// <summary>Holds a glove out until <see cref="PunchDown"/>.</summary>
    /// <param name="heigh">0 is as high as the chest.</param>
    public void PunchNotDown(PunchType type, float heigh)
    {
        var side = type == PunchType.Right ? 1 : -1;
        held[(int)type] = true;
        figure.Reach(Hand(type), new(HeldAside * side, HeldUp + heigh * HeightShare, HeldAhead));
        punchStartCallBack.Tell();
    }

    public void PunchNotDown(PunchType type, bool isPlayer) => PunchNotDown(type, isPlayer ? PlayerHeight : EnemyHeight);

    public void PunchDown(PunchType type)
    {
        if (!held[(int)type] || !IsActive) return;
        held[(int)type] = false;
        // A punch that is under way brings the arm down by itself.
        if (!punching[(int)type]) StartRoutine(Release(type, ReleaseTime), rests: false);
    }

    /// <summary>Throws out the right glove; the body goes after it.</summary>
    public void Fling(Vector3 way) => figure.Fling(figure.RightHand, way * FlingSpeed);

    /// <summary>Physics have no hold on him any more.</summary>
    public void Lock() => figure.Lead(0);

    /// <summary>On his feet at another place, as he was made.</summary>
    public void Reset(Transform resetPoint)
    {
        Transform.SetPose(resetPoint.Position, resetPoint.Rotation);
        figure.Lead(0);
        ResetPlayerPose();
        DeactivateRagdoll();
        rotateAngle = resetPoint.Rotation;
        Move(0, default, 1);
        Play(Stance);
    }

    /// <summary>Plays a motion over his stance.</summary>
    public void Play(string motion) => player.Play(MotionOf(motion), 0.06f);

    protected override void OnCreate() => PlayerSetup();

    protected override void OnUpdate()
    {
        if (useControls)
        {
            if (!inAir)
            {
                PlayerMovement();
                if (canPunch) PlayerPunch();
            }

            PlayerReach();
        }

        StepPrediction();
        GroundCheck();
    }

    protected override void OnFixedUpdate()
    {
        PlayerRotate();
        Walking();
        UpdateJump();
        if (useControls) PlayerGetUpJumping();
    }

    protected override void OnLateUpdate()
    {
        if (COMP != null) COMP.Position = CenterOfMassPoint;
    }

    private void PlayerSetup()
    {
        figure = Object.GetOrAdd<Figure>();
        player = Object.GetOrAdd<ClipPlayer>();
        FindParts();
        player.Ended += _ =>
        {
            if (!punching[0] && !punching[1]) player.Play(MotionOf(Stance), 0.1f);
        };
    }

    private void PlayerRotate()
    {
        figure.TurnSpeed = turnSpeed * TurnUnit;
        var ahead = Vector3.Transform(Vector3.UnitZ, rotateAngle);
        figure.Facing = MathF.Atan2(ahead.X, ahead.Z) * 180 / MathF.PI;
    }

    private FigurePart Hand(PunchType type) => type == PunchType.Right ? figure.RightHand : figure.LeftHand;

    private void Begin(PunchType type, float seconds)
    {
        punching[(int)type] = true;
        punchStartCallBack.Tell();
        StartRoutine(Release(type, seconds), rests: false);
    }

    private System.Collections.IEnumerator Release(PunchType type, float seconds)
    {
        yield return Wait.Seconds(seconds);
        punching[(int)type] = false;
        if (held[(int)type]) yield break;
        figure.Reach(Hand(type), null);
        punchCompleteCallBack.Tell();
        if (!player.IsPlaying) Play(Stance);
    }

    private Clip MotionOf(string name)
    {
        if (!motions.TryGetValue(name, out var clip)) motions[name] = clip = World.Assets.Get<Clip>($"motions/{name}");
        return clip;
    }
}
