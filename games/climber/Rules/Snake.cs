namespace VoduduvIdevar;

/// <summary>
/// A head that goes where the stick says, and a soft body behind it. It can only rise as long as enough of its body lies on something; with
/// less its strength fades, and without any hold it falls.
/// </summary>
public sealed partial class Snake : Component
{
    public const int HeadLayer = 12, BodyLayer = 13;

    private const float LeastPush = 0.1f, TurnRate = 6, TiredWeight = 1, StrongWeight = 0.3f, IdleWeight = 0.45f;

    private readonly SoftChain chain = new();

    public Body3D head = null!;

    /// <summary>The parts hang here, the neck first, after whatever else is the first child.</summary>
    public Transform root = null!;

    public SceneObject snakeBodyTemplate = null!, SnakeTailTemplate = null!;
    public Transform cameraPoint = null!;
    public SceneObject wingGO = null!;
    public SceneObject brokenSnakeTemplate = null!;
    public SoftTube bodyRenderer = null!;
    public Sound eatEffectClip = null!;
    public float speed = 5;

    /// <summary>What a meal does to speed.</summary>
    public float addSpeedMul = 1.2f;

    public int maxSnakeBodyCount = 30;
    public float bodyRadius = 0.9f;
    public float bodyRadiusEnlargeScale = 1.5f;

    /// <summary>Half the width of a meal on its way, in rings.</summary>
    public int growAroundBodyCount = 6;

    public Curve bodyRadiusCurve = Curve.Constant(1), growRadiusScaleCurve = Curve.Smooth((0, 0), (1, 1)), speedAddCurve = Curve.Constant(1);
    public float colliderMaxRadius = 0.9f, colliderMinRadius = 0.2f;
    public float bodyMaxMass = 5, bodyMaxDrag = 0.5f, bodyMaxAngularDrag = 1;
    public float triggerRadiusScale = 1.4f;

    /// <summary>How far it bends up and down from part to part, in degrees.</summary>
    public float twistMaxAngleX = 113.266f;

    /// <summary>From part to part, backwards.</summary>
    public float snakeSectionInterval = -0.4f;

    /// <summary>Support that it needs to rise.</summary>
    public int minContactGroundBodyCount = 3;

    public float deduceSpeed = 5;
    public int flyDuration = 5;
    public float swingRange = 0.5f, swingSpeed = 2.5f;

    /// <summary>How far the head may go aside, and how high it may fly: there one still sees it.</summary>
    public float reachAside = 7, reachUp = 20.5f;

    public List<SnakeBody> spineList = [];

    [NotStored] public Stick joystick = null!;
    [NotStored] public int flyNeedScore = 8;
    [NotStored] public bool isDead, isInWind;

    private SnakeHead snakeHead = null!;
    private float deduceSpeedMul = 1, flyTimer, nextPosX, flyScore;

    public int contactGroundBodyCount { get; private set; }

    public bool isFly { get; private set; }

    /// <summary>How strongly it can rise now, 0 to 1.</summary>
    public float Strength => deduceSpeedMul;

    public ChainNode HeadNode => snakeHead.Node;

    /// <summary>Eaten since it last flew. While it flies, a meal makes the flight longer.</summary>
    public float FlyScore
    {
        get => flyScore;
        set
        {
            flyScore = MathF.Min(value, flyNeedScore);
            if (isFly)
            {
                flyTimer = flyScore / flyNeedScore * flyDuration;
                return;
            }

            if (flyScore < flyNeedScore) return;
            isFly = true;
            flyTimer = flyDuration;
            Spread();
            Level.SwitchToFlyCamera(0.5f);
        }
    }

    private static LevelGameController Level => LevelGameController.Instance!;

    /// <summary>What a snake of so many parts needs to rise.</summary>
    public static int SupportFor(int parts) => parts > 7 ? (int)MathF.Round(0.52f * parts) : Math.Max(3, (int)MathF.Round(0.66f * parts));

    public void ChangeContactGroundCount(int x) => contactGroundBodyCount = Math.Max(0, contactGroundBodyCount + x);

    public void UpdateContactGroundCount() => contactGroundBodyCount = snakeHead.connectCount + spineList.Sum(static part => part.connectCount);

    /// <summary>What held it has vanished.</summary>
    public void ResetContactGroundCount()
    {
        snakeHead.Count();
        foreach (var part in spineList) part.Count();
        UpdateContactGroundCount();
    }

    /// <summary>It is over for it.</summary>
    public void Die(Loss why)
    {
        if (isDead) return;
        isDead = true;
        Level.Loss = why;
        ShowEnd(why);
        Level.EnterFailPanel();
    }

    /// <summary>In its last moments it only goes on by itself, and slowly.</summary>
    public void Calm(float left)
    {
        foreach (var node in chain.Nodes)
        {
            node.Drive = null;
            node.Drag = 5;
            node.Velocity *= left;
        }
    }

    /// <summary>After it has grown or was cut.</summary>
    public void SetSnake() => Shape(3.5f);

    protected override void OnCreate()
    {
        snakeHead = head.Get<SnakeHead>()!;
        snakeHead.snakeController = this;
        if (spineList.Count == 0)
            for (var i = 1; i < root.ChildCount; i++) spineList.Add(root[i].Object.Get<SnakeBody>()!);
    }

    protected override void OnStart()
    {
        nextPosX = swingRange;
        flyTimer = flyDuration;
        wingGO.SetActive(false);
        chain.Distance = -snakeSectionInterval;
        chain.SharpestBend = twistMaxAngleX;
        Rebuild();
        Shape(2.5f);
        foreach (var part in Parts) part.Node.Place = part.Node.Last = part.Transform.Position;
        Feed();
    }

    protected override void OnFixedUpdate()
    {
        // Nothing moves before the first touch.
        if (!Level.isStartGame) return;
        Steer();
        chain.Step(World, Clock.FixedStep);
        Sway();
        foreach (var part in Parts) part.Get<Body3D>()!.MoveTo(part.Node.Place);
        if (HeadNode.Touched is { IsDestroyed: false } hot && hot.Object.Tag == Tags.deadlyGround) Die(Loss.Burnt);
    }

    protected override void OnUpdate()
    {
        cameraPoint.Position = Shown(HeadNode) with { X = 0 };
        deduceSpeedMul = Math.Clamp(deduceSpeedMul + (contactGroundBodyCount < minContactGroundBodyCount ? -1 : 1) * deduceSpeed * Clock.Delta, 0, 1);
        if (isFly) Fly();
    }

    protected override void OnLateUpdate()
    {
        Feed();
        ShowFeelings();
    }

    private IEnumerable<SnakePart> Parts => spineList.Prepend<SnakePart>(snakeHead);

    private void Steer()
    {
        var node = HeadNode;
        var push = Level.canControl && !Level.isGameOver && !isDead ? joystick.Value : default;
        var isFree = isFly || isInWind;
        var isPushed = push.Length() > LeastPush;
        chain.Strength = isFree ? 1 : deduceSpeedMul;
        var isRaised = true;
        foreach (var part in chain.Nodes)
        {
            isRaised &= part == node || part.Touched == null;
            // Thrown up, it would take long to come down, and holds nothing meanwhile.
            if (!isFree && part.Place.Y > node.Place.Y && part.Velocity.Y > 0) part.Velocity.Y = 0;
            part.Weight = isFree ? 0.25f : isRaised ? float.Lerp(TiredWeight, StrongWeight, deduceSpeedMul) : TiredWeight;
        }

        node.Drive = null;
        if (!isPushed)
        {
            node.Weight = isFly ? 0.1f : contactGroundBodyCount > 0 ? IdleWeight : 1;
            return;
        }

        if (!isFree && contactGroundBodyCount == 0) return;
        var up = push.Y * speed * (isFree || push.Y < 0 ? 1 : deduceSpeedMul);
        var aside = push.X * speed;
        if (node.Place.Z * push.X > reachAside * MathF.Abs(push.X)) aside = 0;
        if (node.Place.Y > reachUp) up = MathF.Min(up, 0);
        node.Drive = new(0, up, aside);
    }

    private void Fly()
    {
        flyTimer -= Clock.Delta;
        flyScore = flyTimer / flyDuration * flyNeedScore;
        if (flyTimer > 0) return;
        isFly = false;
        flyScore = 0;
        flyTimer = flyDuration;
        Fold();
        Level.SwitchToGameCamera(0.5f);
    }

    private void Rebuild()
    {
        chain.Nodes.Clear();
        foreach (var part in Parts) chain.Nodes.Add(part.Node);
    }

    /// <summary>Thick and heavy in front, thin at the end, with a tail that holds on.</summary>
    private void Shape(float tailTurns)
    {
        var count = spineList.Count;
        Set(snakeHead, 1, bodyMaxMass + newSnakeLength * MealMass, bodyMaxDrag, bodyMaxAngularDrag);
        for (var i = 0; i < count; i++)
        {
            spineList[i].snakeController = this;
            spineList[i].bodyIndex = i;
            var share = i / (float)count;
            var profile = bodyRadiusCurve.At(share);
            if (i == 0) Set(spineList[i], 1, bodyMaxMass, bodyMaxDrag, bodyMaxAngularDrag);
            else if (i < 0.6f * count)
                Set(spineList[i], profile, MathF.Max(bodyMaxMass * profile, 0.05f), MathF.Max(bodyMaxDrag * profile, 0.02f),
                    MathF.Max(bodyMaxAngularDrag * profile, 0.02f));
            else
            {
                var back = bodyRadiusCurve.At(1 - share);
                Set(spineList[i], profile, bodyMaxMass * back * 2.5f, bodyMaxDrag * back * 2.5f, bodyMaxAngularDrag * back * tailTurns);
            }
        }

        void Set(SnakePart part, float profile, float mass, float drag, float spinDrag)
        {
            var body = part.Get<Body3D>()!;
            body.Mass = mass;
            body.Drag = drag;
            body.SpinDrag = spinDrag;
            var radius = MathF.Max(colliderMaxRadius * profile, colliderMinRadius);
            part.Node.Radius = radius;
            part.Node.Mass = mass;
            part.Node.Drag = drag;
            foreach (var room in part.Object.GetAll<CapsuleCollider>()) room.Radius = radius * (room.IsTrigger ? triggerRadiusScale : 1);
        }
    }
}
