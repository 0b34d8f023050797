namespace RazoRadidEnter;

// Keys lead him: arrows walk, Q and E strike, A and D reach out and hold on, W and S lift what is held, the space bar jumps.
public sealed partial class RagdollController
{
    private const float HighestArms = 1.2f, LowestBody = 0.9f, ReachAhead = 0.72f, ReachUp = 0.5f, BendDegrees = 25;

    /// <summary>A glove that is drawn back before the blow.</summary>
    private static readonly Vector3 WindUp = new(0.55f, 0.42f, -0.35f);

    /// <summary>Two keys for each name: down and up, or none and pressed.</summary>
    private static readonly Dictionary<string, (Key Less, Key More)> Keys = new()
    {
        ["Vertical"] = (Key.Down, Key.Up), ["Horizontal"] = (Key.Left, Key.Right), ["Mouse Y"] = (Key.S, Key.W), ["Jump"] = (Key.None, Key.Space),
        ["Fire1"] = (Key.None, Key.A), ["Fire2"] = (Key.None, Key.D), ["q"] = (Key.None, Key.Q), ["e"] = (Key.None, Key.E),
    };

    public bool useControls = true, canPunch = true;

    public string forwardBackward = "Vertical", leftRight = "Horizontal", jump = "Jump", reachLeft = "Fire1", reachRight = "Fire2", punchLeft = "q",
        punchRight = "e";

    /// <summary>He never holds on to his own side.</summary>
    public string thisPlayerLayer = Sides.Player;

    /// <summary>Up is away from the camera; otherwise it is where he looks, and the others turn him.</summary>
    public bool forwardIsCameraDirection = true;

    /// <summary>How slowly the arms rise, and how hard he strikes.</summary>
    public float reachSensitivity = 25, punchForce = 15;

    private readonly bool[] reaching = new bool[2], drawn = new bool[2];

    /// <summary>A key makes him walk.</summary>
    public bool isKeyDown { get; private set; }

    public bool moveAxisUsed => isKeyDown;

    public bool jumpAxisUsed { get; private set; }

    public bool reachLeftAxisUsed => reaching[0];

    public bool reachRightAxisUsed => reaching[1];

    /// <summary>How high the arms and the trunk are held while he reaches.</summary>
    public float MouseYAxisArms { get; private set; }

    /// <inheritdoc cref="MouseYAxisArms"/>
    public float MouseYAxisBody { get; private set; }

    /// <summary>Where keys make him go.</summary>
    public Vector3 Direction { get; private set; }

    private static Camera cam => CameraMgr.Instance.camera;

    /// <summary>Whether a hand reaches for something to hold.</summary>
    internal bool IsReaching(PunchType side) => reaching[(int)side];

    private void PlayerMovement()
    {
        var ahead = Axis(forwardBackward);
        var aside = Axis(leftRight);
        var wasKeyDown = isKeyDown;
        isKeyDown = forwardIsCameraDirection ? ahead != 0 || aside != 0 : ahead != 0;
        PlayerRotation(ahead, aside);
        if (isKeyDown) Move(1, Direction, moveSpeed);
        else if (wasKeyDown) Move(0, default, 0);
    }

    private void PlayerRotation(float ahead, float aside)
    {
        if (forwardIsCameraDirection)
        {
            if (!isKeyDown) return;
            Direction = Vector3.Normalize(Vector3.Transform(new(aside, 0, ahead), Rotation.FromEuler(0, cam.Transform.Euler.Y, 0)));
            Rotate(Direction);
            return;
        }

        rotateAngle = Quaternion.Normalize(Rotation.About(Vector3.UnitY, aside * turnSpeed * TurnUnit * Clock.Delta / 4) * rotateAngle);
        Direction = Vector3.Transform(Vector3.UnitZ, rotateAngle) * ahead;
    }

    /// <summary>A key that is held draws the glove back; let go, it strikes.</summary>
    private void PlayerPunch()
    {
        foreach (var (side, key) in new[] { (PunchType.Left, punchLeft), (PunchType.Right, punchRight) })
        {
            var wasDrawn = drawn[(int)side];
            drawn[(int)side] = Axis(key) > 0;
            if (drawn[(int)side] == wasDrawn || !balanced) continue;
            if (!wasDrawn)
            {
                figure.Reach(Hand(side), side == PunchType.Right ? WindUp : WindUp * new Vector3(-1, 1, 1));
                continue;
            }

            var way = Vector3.Transform(Vector3.UnitZ, rotateAngle);
            figure.Reach(Hand(side), null);
            Begin(side, PunchTime);
            figure.Fling(Hand(side), way * FlingSpeed);
            figure.Trunk.Body.AddForce(way * punchForce, Push.Impulse);
        }
    }

    private void PlayerReach()
    {
        var lift = Axis("Mouse Y") / reachSensitivity;
        foreach (var (side, key) in new[] { (PunchType.Left, reachLeft), (PunchType.Right, reachRight) })
        {
            var wasReaching = reaching[(int)side];
            var part = side == PunchType.Right ? 3 : 5;
            var hand = side == PunchType.Right ? GrabRight : GrabLeft;
            var reaches = Axis(key) > 0 && !punching[(int)side] && !drawn[(int)side];
            reaching[(int)side] = reaches;
            if (reaches != wasReaching)
            {
                hand.Enabled = reaches;
                Drive(part, reaches ? ReachStiffness : balanced ? PoseOn : DriveOff);
                Drive(1, reaches ? CoreStiffness : PoseOn);
                ResetPose = !reaches;
                if (!reaches) figure.Reach(Hand(side), null);
            }

            if (!reaches) continue;
            MouseYAxisArms = Math.Clamp(MouseYAxisArms + lift, -HighestArms, HighestArms);
            MouseYAxisBody = Math.Clamp(MouseYAxisBody - lift, -LowestBody, LowestBody);
            var (up, ahead) = MathF.SinCos(MouseYAxisArms);
            figure.Reach(Hand(side), new(side == PunchType.Right ? HeldAside : -HeldAside, ReachUp + up * ReachAhead, ahead * ReachAhead));
        }

        if (!reachLeftAxisUsed && !reachRightAxisUsed)
        {
            MouseYAxisArms = 0;
            MouseYAxisBody = 0;
        }

        figure.Bend = MouseYAxisBody * BendDegrees;
    }

    private void PlayerGetUpJumping()
    {
        if (Axis(jump) > 0) Jump(jumpForce);
        else jumpAxisUsed = jumping;
    }

    private float Axis(string name) =>
        Keys.TryGetValue(name, out var keys) ? (World.Input.IsKeyHeld(keys.More) ? 1 : 0) - (World.Input.IsKeyHeld(keys.Less) ? 1 : 0) : 0;
}
