namespace RazoRadidEnter;

public enum PunchType
{
    Left,
    Right,
}

/// <summary>
/// The muscles of a fighter. A <see cref="Figure"/> keeps him on his feet; this makes him walk, turn, punch, fall and get up, and gives his
/// parts the names and places by which the game knows them.
/// </summary>
public sealed class RagdollController : Component
{
    private const float PunchTime = 0.32f, ReleaseTime = 0.2f;

    /// <summary>How fast a flung glove leaves, for a pull of length 1.</summary>
    private const float FlingSpeed = 42;

    private static readonly string[] LimbNames =
        ["right arm", "right forearm", "left arm", "left forearm", "right leg", "right shin", "left leg", "left shin"];

    public Action? punchStartCallBack, punchCompleteCallBack;

    /// <summary>Lies on the floor for good.</summary>
    public Action? FallDown;

    /// <summary>How he stands, in wait for the next punch.</summary>
    public string Stance = "guard";

    /// <summary>With what he strikes.</summary>
    public string Strike = "punch";

    public float moveSpeed = 2;

    /// <summary>What one of his blows takes.</summary>
    public int Power = 10;

    /// <summary>Seconds between two of them.</summary>
    public float Pace = 1;

    /// <summary>Faster contacts are heard.</summary>
    public float ImpactForce = 10;

    /// <summary>Arrows walk, Q and E strike, the space bar jumps.</summary>
    public bool useControls;

    /// <summary>Units a second, upwards.</summary>
    public float jumpForce = 5;

    private readonly Dictionary<string, Clip> motions = [];
    private readonly bool[] held = new bool[2];
    private Figure figure = null!;
    private ClipPlayer player = null!;

    /// <summary>Hips, trunk, head, right and left arm, right and left leg, feet, hands.</summary>
    public SceneObject[] BodyParts { get; private set; } = [];

    public Figure Figure => figure;

    public HandContact GrabRight { get; private set; } = null!;

    public HandContact GrabLeft { get; private set; } = null!;

    public Body RightHand => figure.RightHand.Body;

    public Body LeftHand => figure.LeftHand.Body;

    public bool balanced => figure.State == FigureState.Standing;

    public bool isRagdoll => figure.State == FigureState.Limp;

    /// <summary>A key makes him walk.</summary>
    public bool isKeyDown { get; private set; }

    public bool autoGetUpWhenPossible
    {
        get => figure.Rises;
        set => figure.Rises = value;
    }

    /// <summary>Walks along a direction of the arena; 0 stops.</summary>
    public void Move(int dir, Vector3 dirMove, float speed) => figure.Walk = dirMove with { Y = 0 } * dir * speed;

    public void Rotate(Vector3 dirMove)
    {
        if (dirMove.X != 0 || dirMove.Z != 0) figure.Facing = MathF.Atan2(dirMove.X, dirMove.Z) * 180 / MathF.PI;
    }

    /// <summary>Strikes once.</summary>
    public void Punch(PunchType type)
    {
        if (!balanced) return;
        Play(type == PunchType.Left ? "jab" : Strike);
        punchStartCallBack?.Invoke();
        StartRoutine(Release(type, PunchTime));
    }

    /// <summary>Keeps the arm up until <see cref="PunchDown"/>.</summary>
    /// <param name="pose">A motion that stays as it ends.</param>
    public void PunchNotDown(PunchType type, string pose = "")
    {
        held[(int)type] = true;
        if (pose != "") Play(pose);
        punchStartCallBack?.Invoke();
    }

    public void PunchDown(PunchType type)
    {
        if (!held[(int)type] || !IsActive) return;
        held[(int)type] = false;
        StartRoutine(Release(type, ReleaseTime));
    }

    /// <summary>Throws out the right glove; the body goes after it.</summary>
    public void Fling(Vector3 way) => figure.Fling(figure.RightHand, way * FlingSpeed);

    /// <summary>Only from the floor.</summary>
    public void Jump(float force) => figure.Jump(force);

    public void ActivateRagdoll() => figure.GoLimp();

    public void DeactivateRagdoll() => figure.Rise();

    /// <summary>Physics have no hold on him any more.</summary>
    public void Lock() => figure.Lead(0);

    /// <summary>On his feet at another place.</summary>
    public void Reset(Transform resetPoint)
    {
        Transform.SetPose(resetPoint.Position, resetPoint.Rotation);
        figure.Lead(0);
        figure.Stand();
        Move(0, default, 1);
        Play(Stance);
    }

    /// <summary>Plays a motion over his stance.</summary>
    public void Play(string motion) => player.Play(MotionOf(motion), 0.06f);

    protected override void OnCreate()
    {
        (figure, player) = (Object.GetOrAdd<Figure>(), Object.GetOrAdd<ClipPlayer>());
        foreach (var part in figure.Parts) part.Object.Tag = Sides.CanBeGrabbed;
        BodyParts =
        [
            figure.Trunk.Object, Transform.FindDeep("body")!.Object, figure.Head.Object, .. LimbNames.Select(name => Transform.FindDeep(name)!.Object),
            figure.RightFoot.Object, figure.LeftFoot.Object, figure.RightHand.Object, figure.LeftHand.Object,
        ];
        (GrabRight, GrabLeft) = (AddContact(figure.RightHand), AddContact(figure.LeftHand));
        figure.Touched += OnTouched;
        figure.Fell += OnFell;
        player.Ended += _ =>
        {
            if (!held[0] && !held[1]) player.Play(MotionOf(Stance), 0.1f);
        };
    }

    protected override void OnUpdate()
    {
        if (!useControls) return;
        PlayerMovement();
        var input = World.Input;
        if (input.DidKeyGoDown(Key.Q)) Punch(PunchType.Left);
        if (input.DidKeyGoDown(Key.E)) Punch(PunchType.Right);
        if (input.DidKeyGoDown(Key.Space)) Jump(jumpForce);
    }

    private void PlayerMovement()
    {
        var way = new Vector3(Axis(Key.Left, Key.Right), 0, Axis(Key.Down, Key.Up));
        var wasKeyDown = isKeyDown;
        isKeyDown = way != default;
        if (isKeyDown)
        {
            Rotate(way);
            Move(1, Vector3.Normalize(way), moveSpeed);
        }
        else if (wasKeyDown) Move(0, default, 0);

        float Axis(Key less, Key more) => (World.Input.IsKeyHeld(more) ? 1 : 0) - (World.Input.IsKeyHeld(less) ? 1 : 0);
    }

    private HandContact AddContact(FigurePart hand)
    {
        var contact = hand.Object.Add<HandContact>();
        (contact.Owner, contact.Left, contact.Enabled) = (this, hand == figure.LeftHand, false);
        return contact;
    }

    private Clip MotionOf(string name)
    {
        if (!motions.TryGetValue(name, out var clip)) motions[name] = clip = World.Assets.Get<Clip>($"motions/{name}");
        return clip;
    }

    private System.Collections.IEnumerator Release(PunchType type, float seconds)
    {
        yield return Wait.Seconds(seconds);
        if (held[(int)type]) yield break;
        punchCompleteCallBack?.Invoke();
        if (!held[0] && !held[1] && !player.IsPlaying) Play(Stance);
    }

    private void OnTouched(FigurePart part, Contact contact)
    {
        if (contact.Speed > ImpactForce) SoundMgr.Instance.PlaySound("hit soft", Math.Min(1, contact.Speed / 30));
    }

    private void OnFell()
    {
        if (!figure.Rises) FallDown?.Invoke();
    }
}

/// <summary>What a glove or a weapon has struck.</summary>
public readonly record struct Blow(Collider Other, Vector3 Point);

/// <summary>On a hand: finds what it strikes on its way, however fast it goes. It works while it is enabled.</summary>
public sealed class HandContact : Component
{
    /// <summary>Of a boxing glove.</summary>
    private const float Radius = 0.36f;

    public RagdollController Owner = null!;
    public bool Left;

    /// <summary>How large the glove is.</summary>
    public float Size = 1;

    /// <summary>Whom it can strike.</summary>
    public int Mask;

    public Action<Blow>? ColliderStay;

    private readonly List<Collider> found = [];
    private Vector3 before;

    protected override void OnEnable() => before = Transform.Position;

    protected override void OnFixedUpdate()
    {
        var (from, to) = (before, Transform.Position);
        before = to;
        var (way, radius) = (to - from, Radius * Size);
        var length = way.Length();
        var shape = length < 0.01f ? Probe.Ball(radius) : Probe.Capsule(radius, length + 2 * radius, Rotation.Between(Vector3.UnitY, way / length));
        World.Physics3D.OverlapAll(shape, (from + to) / 2, Mask, into: found);
        if (found.Count == 0) return;

        // What stands before somebody is struck in his place.
        var start = Owner.BodyParts[0].Transform.Position;
        var (nearest, point, least) = (found[0], default(Vector3), float.PositiveInfinity);
        foreach (var other in found)
        {
            var place = other.ClosestPoint(start);
            var distance = Vector3.DistanceSquared(place, start);
            if (distance < least) (nearest, point, least) = (other, place, distance);
        }

        ColliderStay?.Invoke(new(nearest, point));
    }
}
