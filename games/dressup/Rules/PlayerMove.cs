/*
 * Steers and drives the runner's body. Player calls OnUpdate once a frame to note when the finger
 * goes down or up, and OnFixedUpdate once a physics step to turn that into motion: isDrag is what
 * passes between the two. A step goes to RunAhead on a straight or to RunRound in a bend, which
 * OnTurnAround opens and OnTurnAroundOver closes. The object itself faces along the track, while
 * its child "model" shows the swerve. ReSet reads the object's angles, so Player puts her back in
 * place before it calls it.
 */
namespace ZaziZideZad;

public enum TurnAroundType
{
    Left,
    Right,
}

/// <summary>Takes the runner along the track and round its bends; a finger slides her from side to side.</summary>
public sealed class PlayerMove : Component
{
    private const float Dots = 500, Way = 3, Thin = 0.1f, BeforeWall = 0.7f;
    private const float ClimbSpeed = 1, Arrived = 0.05f, Footing = 0.2f;

    /// <summary>A body at rest lies a hair below its ground.</summary>
    private const float Sunk = 0.05f;

    public float JumpForce = 100;

    /// <summary>As long as she flies. Speeds count for a step of physics.</summary>
    public float JumpSpeed_X = 600;

    public bool isDrag { get; private set; }

    public bool isTurnAround { get; private set; }

    /// <summary>
    /// Filled by the overlap query in playMoveX and emptied there after use, so that one list
    /// serves every step.
    /// </summary>
    private readonly List<Collider> walls = [];
    private Vector2 startMousePos;
    private Vector2 lastMousePos;
    private Vector3 eulerAngles;
    /// <summary>
    /// Yaw of the track in world degrees: 0 after ReSet, and 90 more or less with each bend.
    /// </summary>
    private Vector3 forwardAngle;
    private Vector3 endForward;
    private Transform? TurnAround_Wandao;
    private TurnAroundType mTurnType;
    private Tween? turnForwardTweener;

    public Transform mModel => Transform.Find("model")!;

    private Body3D mRig => Get<Body3D>()!;

    public void ReSet()
    {
        turnForwardTweener?.Finish();
        isDrag = false;
        isTurnAround = false;
        eulerAngles = Transform.Euler;
        forwardAngle = default;
        mModel.Euler = default;
    }

    public void OnUpdate(Player player)
    {
        if (player.IsDead) return;
        if (World.Input.WentDown && !World.Pointers.IsOverInterface())
        {
            isDrag = true;
            // Both start at the same dot, so the first step of a drag moves her by nothing.
            startMousePos = lastMousePos = World.Input.Position;
        }

        if (World.Input.IsHeld || !isDrag) return;
        isDrag = false;
        if (isTurnAround) OnTurnForward_IsTurn(player, false);
        else OnTurnForward(player, false);
    }

    public void OnFixedUpdate(Player player)
    {
        if (player.IsDead)
        {
            dead();
            return;
        }

        if (player.IsHeld)
        {
            // The fall is stopped too, and again at each step, so gravity cannot gather while
            // something holds her.
            mRig.Velocity = default;
            return;
        }

        // Both directions have length 1, so a distance of 0.05 means that about 3 degrees of the
        // bend are left.
        if (!isTurnAround) RunAhead(player);
        else if (Vector3.Distance(Transform.Forward, endForward) > Arrived) RunRound(player);
        else OnTurnAroundOver(player);
    }

    public void OnTurnAround(Player player, TurnAroundType turnType, Transform wandao)
    {
        // A second trigger within the same bend would add another 90 degrees to forwardAngle.
        if (isTurnAround) return;
        var angle = turnType == TurnAroundType.Right ? 90 : -90;
        isTurnAround = true;
        mTurnType = turnType;
        TurnAround_Wandao = wandao;
        forwardAngle.Y += angle;
        eulerAngles.Y = forwardAngle.Y;
        endForward = Vector3.Transform(Transform.Forward, Rotation.FromEuler(0, angle, 0));
    }

    public void Jump(Player player)
    {
        if (player.IsSpring) return;
        player.IsSpring = true;
        Push(JumpForce);
    }

    public void TiziFly(Player player)
    {
        player.IsTiziFly = true;
        Push(1);
    }

    public void dead()
    {
        // OnFixedUpdate may call this at step after step; once the body is kinematic nothing is
        // left to do.
        if (mRig.Kind == BodyKind.Kinematic) return;
        mRig.Velocity = default;
        mRig.Kind = BodyKind.Kinematic;
    }

    /// <summary>Only grounds whose names tell it can be landed on.</summary>
    public bool IsGrounded() =>
        World.Physics3D.Ray(Transform.Position + Vector3.UnitY * Sunk, -Vector3.UnitY, Footing + Sunk, 1 << LayerDefine.LAYER_Default) is { } ground
            && ground.Object.Name.Contains("Variant");

    private void RunRound(Player player)
    {
        var beside = Transform.Position - TurnAround_Wandao!.Position;
        beside.Y = 0;
        // Square to the line from the centre, hence along the circle. In a right bend with her at
        // (-1, 0, 0) from the centre, the product is (0, 0, 1).
        Face(mTurnType == TurnAroundType.Right ? Vector3.Cross(Vector3.UnitY, beside) : Vector3.Cross(beside, Vector3.UnitY));
        var way = Transform.Forward;
        if (isDrag)
        {
            turnForwardTweener?.Finish();
            mModel.LocalEuler = new(eulerAngles.X, YawOf(player), eulerAngles.Z);
            way = mModel.Forward;
            playMoveX();
        }

        var speed = player.MoveSpeedZ * Clock.FixedStep;
        mRig.Velocity = new(way.X * speed, mRig.Velocity.Y, way.Z * speed);
    }

    private void RunAhead(Player player)
    {
        if (isDrag)
        {
            OnMouseMove(player);
            playMoveX();
        }

        var velocity = new Vector3(0, mRig.Velocity.Y, 0);
        var speed = player.MoveSpeedZ * Clock.FixedStep;
        var front = mModel.Forward;
        var track = Transform.Forward;
        if (player.IsSpring || player.IsTiziFly)
        {
            // In the air she flies where the figure looks, sideways too; on the ground only the
            // axis of the track counts.
            velocity += front with { Y = 0 } * (JumpSpeed_X * Clock.FixedStep);
            // Once more than it pulls her anyway.
            if (player.IsTiziFly) velocity += World.Physics3D.Gravity * Clock.FixedStep;
            // Tested only while she sinks, or the ground she leaps from would end the leap at
            // once.
            if (velocity.Y < 0 && IsGrounded())
            {
                if (player.IsSpring) player.OnSpring_Over();
                if (player.IsTiziFly) player.OnTiziFlyOver();
            }
        }
        else if (MathF.Abs(track.Z) > MathF.Abs(track.X)) velocity.Z = front.Z * speed;
        else velocity.X = front.X * speed;
        // Comes last, so on a ladder it replaces both gravity and any leap.
        if (player.IsTizi) velocity.Y = ClimbSpeed;
        mRig.Velocity = velocity;
    }

    /// <summary>The figure looks where the finger pulls her.</summary>
    private void OnMouseMove(Player player)
    {
        turnForwardTweener?.Finish();
        eulerAngles.Y = forwardAngle.Y + YawOf(player);
        mModel.Euler = eulerAngles;
    }

    private float YawOf(Player player)
    {
        var most = player.MAXMouseDistance;
        // With the default values on a screen 720 dots wide, 80 dots give 80 / 160 * 35 = 17.5
        // degrees; beyond 160 it stays at 35.
        return Math.Clamp(World.Input.Position.X - startMousePos.X, -most, most) / most * player.MAXRotate;
    }

    private void playMoveX()
    {
        var pointer = World.Input.Position;
        var from = Transform.Position;
        // Counts from the last step, not from the start of the drag: 50 dots are 50 / 500 * 3 =
        // 0.3 units.
        var way = Transform.Right * ((pointer.X - lastMousePos.X) / Dots * Way);
        lastMousePos = pointer;
        if (way == default) return;
        GameSigns.HideHint(World);
        var target = from + way;
        // The capsule lies on its side along the whole way, so a thin wall between here and the
        // target is found as well.
        World.Physics3D.OverlapAll(Probe.Capsule(Thin, way.Length() + 2 * Thin, Quaternion.CreateFromAxisAngle(Transform.Forward, MathF.PI / 2)),
            from + way / 2,
            1 << LayerDefine.LAYER_COLLECTABLE, into: walls);
        if (walls.Count > 0)
        {
            var near = walls.Select(wall => wall.ClosestPoint(from)).MinBy(point => Vector3.DistanceSquared(point, from));
            // Stops at 0.7 of the way to the nearest wall point, at her own height.
            target = Vector3.Lerp(from, near, BeforeWall) with { Y = from.Y };
            walls.Clear();
        }

        mRig.MoveTo(target);
    }

    /// <summary>Nobody pulls her any more.</summary>
    private void OnTurnForward(Player player, bool immediately)
    {
        turnForwardTweener?.Finish();
        eulerAngles.Y = forwardAngle.Y;
        if (immediately) mModel.Euler = eulerAngles;
        else turnForwardTweener = mModel.TurnTo(eulerAngles, TimeBack(player, mModel.Euler.Y - forwardAngle.Y));
    }

    private void OnTurnForward_IsTurn(Player player, bool immediately)
    {
        turnForwardTweener?.Finish();
        // A local angle, because the object keeps turning in the bend and a world angle would soon
        // be out of date.
        var ahead = eulerAngles with { Y = 0 };
        if (immediately) mModel.LocalEuler = ahead;
        else turnForwardTweener = mModel.LocalTurnTo(ahead, TimeBack(player, mModel.LocalEuler.Y));
    }

    /// <summary>
    /// The remainder takes the short way round: 350 degrees count as 10, which at 35 degrees in
    /// 0.25 seconds takes about 0.07.
    /// </summary>
    private static float TimeBack(Player player, float angle) => MathF.Abs(MathF.IEEERemainder(angle, 360)) / player.MAXRotate * player.RotateBackTime;

    private void OnTurnAroundOver(Player player)
    {
        isTurnAround = false;
        // Exactly along the track again.
        Face(MathF.Abs(endForward.Z) > MathF.Abs(endForward.X) ? new(0, 0, endForward.Z) : new(endForward.X, 0, 0));
        if (!isDrag) OnTurnForward(player, true);
    }

    private void Face(Vector3 way) => Transform.Euler = new(0, MathF.Atan2(way.X, way.Z) * 180 / MathF.PI, 0);

    private void Push(float strength)
    {
        // Clears the climb or fall first, so the same push gives the same leap.
        mRig.Velocity = mRig.Velocity with { Y = 0 };
        mRig.AddForce(new(0, strength, 0), Engine.Push.Impulse);
    }
}
