namespace RazoRadidEnter;

// The parts of his body, how firmly each is held, and whether he stands.
public sealed partial class RagdollController
{
    /// <summary>At these strengths he is as firm as others.</summary>
    private const float UsualBalance = 5000, UsualLimb = 500;

    /// <summary>Slower than this he lies still.</summary>
    private const float LyingSpeed = 1;

    /// <summary>Springs of hips, trunk, limbs, and of arms that reach.</summary>
    public float balanceStrength = UsualBalance, coreStrength = 1500, limbStrength = UsualLimb, armReachStiffness = 2000;

    /// <summary>So far below the hips he finds the floor.</summary>
    public float balanceHeight = 2.5f;

    /// <summary>A bump that throws him over, and one that is heard: units a second.</summary>
    public float requiredForceToBeKO = 20, ImpactForce = 4;

    public bool canBeKnockoutByImpact = true;

    /// <summary>Sounds of a knock-out and of other bumps.</summary>
    public string[] Hits = ["hit hard"], Impacts = ["hit soft", "land"];

    /// <summary>He lies on the floor and stays there: told each frame.</summary>
    public Action? FallDown;

    private readonly Quaternion[] targets = new Quaternion[15];
    private readonly Transform[] shown = new Transform[15];
    private bool isLoose;

    /// <summary>Hips, trunk, head, right and left arm, right and left leg, feet, hands.</summary>
    public SceneObject[] BodyParts { get; private set; } = [];

    public SceneObject[] Parts => BodyParts;

    public SceneObject Root => BodyParts[0];
    public SceneObject Body => BodyParts[1];
    public SceneObject Head => BodyParts[2];
    public SceneObject UpperRightArm => BodyParts[3];
    public SceneObject LowerRightArm => BodyParts[4];
    public SceneObject UpperLeftArm => BodyParts[5];
    public SceneObject LowerLeftArm => BodyParts[6];
    public SceneObject UpperRightLeg => BodyParts[7];
    public SceneObject LowerRightLeg => BodyParts[8];
    public SceneObject UpperLeftLeg => BodyParts[9];
    public SceneObject LowerLeftLeg => BodyParts[10];
    public SceneObject RightFoot => BodyParts[11];
    public SceneObject LeftFoot => BodyParts[12];
    public Body RightHand => figure.RightHand.Body;
    public Body LeftHand => figure.LeftHand.Body;

    /// <summary>How each part is turned when nothing moves it.</summary>
    public Quaternion RootTarget => targets[0];

    public Quaternion BodyTarget => targets[1];
    public Quaternion HeadTarget => targets[2];
    public Quaternion UpperRightArmTarget => targets[3];
    public Quaternion LowerRightArmTarget => targets[4];
    public Quaternion UpperLeftArmTarget => targets[5];
    public Quaternion LowerLeftArmTarget => targets[6];
    public Quaternion UpperRightLegTarget => targets[7];
    public Quaternion LowerRightLegTarget => targets[8];
    public Quaternion UpperLeftLegTarget => targets[9];
    public Quaternion LowerLeftLegTarget => targets[10];
    public Quaternion RightFootTarget => targets[11];
    public Quaternion LeftFootTarget => targets[12];
    public Quaternion RightHandTarget => targets[13];
    public Quaternion LeftHandTarget => targets[14];

    public HandContact GrabRight { get; private set; } = null!;

    public HandContact GrabLeft { get; private set; } = null!;

    /// <summary>The drives of his joints, from standing firmly to hanging loose.</summary>
    public Spring BalanceOn => new(balanceStrength, 0);

    public Spring PoseOn => new(limbStrength, 0);
    public Spring CoreStiffness => new(coreStrength, 0);
    public Spring ReachStiffness => new(armReachStiffness, 0);
    public Spring DriveOff => new(25, 0);

    /// <summary>On his feet. Whoever loses his balance falls.</summary>
    public bool balanced
    {
        get => figure.State == FigureState.Standing;
        set
        {
            if (value) DeactivateRagdoll();
            else ActivateRagdoll();
        }
    }

    public bool isRagdoll => figure.State == FigureState.Limp;

    public bool GettingUp => figure.State == FigureState.Rising;

    public bool autoGetUpWhenPossible
    {
        get => figure.Rises;
        set => figure.Rises = value;
    }

    /// <summary>Lets himself fall. An arm that reaches for something goes on reaching.</summary>
    public void ActivateRagdoll()
    {
        SetLimbs(DriveOff);
        figure.GoLimp();
    }

    /// <summary>On his feet again, at once if he was only led.</summary>
    public void DeactivateRagdoll()
    {
        Drive(0, BalanceOn);
        SetLimbs(PoseOn);
        if (figure.State == FigureState.Led) figure.Stand();
        else figure.Rise();
        ResetPose = true;
    }

    private bool IsReaching(int part) => part is 3 or 4 ? reachRightAxisUsed : part is 5 or 6 && reachLeftAxisUsed;

    private void SetLimbs(Spring drive)
    {
        isLoose = drive == DriveOff;
        for (var part = 2; part <= 12; part++)
            if (!IsReaching(part)) Drive(part, drive);
    }

    /// <summary>Changes how firmly a part is held.</summary>
    private void Drive(int part, Spring drive)
    {
        if (part == 0) figure.Strength = drive.Strength / UsualBalance;
        else PartAt(part).Firmness = drive.Strength / UsualLimb;
    }

    private FigurePart PartAt(int part) => part switch
    {
        0 or 1 => figure.Trunk,
        2 => figure.Head,
        3 or 4 or 13 => figure.RightHand,
        5 or 6 or 14 => figure.LeftHand,
        7 or 8 or 11 => figure.RightFoot,
        _ => figure.LeftFoot,
    };

    private void FindParts()
    {
        foreach (var part in figure.Parts) part.Object.Tag = Sides.CanBeGrabbed;
        var names = new[]
        {
            "figure", "body", "head", "right arm", "right forearm", "left arm", "left forearm", "right leg", "right shin", "left leg", "left shin",
            "right shin", "left shin", "right hand", "left hand",
        };
        for (var i = 0; i < names.Length; i++) targets[i] = (shown[i] = Transform.FindDeep(names[i])!).LocalRotation;

        // Where the body has no part of its own, the toy has one.
        BodyParts =
        [
            figure.Trunk.Object, shown[1].Object, figure.Head.Object, figure.RightArm.Object, shown[4].Object, figure.LeftArm.Object, shown[6].Object,
            figure.RightLeg.Object, shown[8].Object, figure.LeftLeg.Object, shown[10].Object, figure.RightFoot.Object, figure.LeftFoot.Object,
            figure.RightHand.Object, figure.LeftHand.Object,
        ];
        GrabRight = AddHand(figure.RightHand);
        GrabLeft = AddHand(figure.LeftHand);
        Object.Add<FeetContact>().Owner = this;
        foreach (var part in new[] { figure.Trunk, figure.Head }) part.Object.Add<ImpactContact>().Owner = this;

        HandContact AddHand(FigurePart hand)
        {
            var contact = hand.Object.Add<HandContact>();
            contact.Owner = this;
            contact.Left = hand == figure.LeftHand;
            contact.Enabled = false;
            return contact;
        }
    }

    /// <summary>Nothing of an earlier pose remains.</summary>
    private void ResetPlayerPose()
    {
        ResetPose = false;
        for (var i = 0; i < shown.Length; i++) shown[i].LocalRotation = targets[i];
        foreach (var hand in new[] { PunchType.Left, PunchType.Right }) figure.Reach(Hand(hand), null);
        MouseYAxisArms = 0;
    }

    private void GroundCheck()
    {
        // Whoever was thrown over gets up by himself.
        if (isLoose && !isRagdoll) SetLimbs(PoseOn);
        if (!isRagdoll || autoGetUpWhenPossible || figure.Trunk.Body.Velocity.Length() >= LyingSpeed) return;
        var floor = World.Layers.Mask(Sides.Floor);
        if (World.Physics3D.Ray(Root.Transform.Position, -Vector3.UnitY, balanceHeight, floor) is not null) FallDown?.Invoke();
    }
}
