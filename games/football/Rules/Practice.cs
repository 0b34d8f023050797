/*
 * Tries out running, chasing, a hopping ball, a drawn stroke, a tossed crate and walking. Runner
 * and chaser derive from Trainee, read each other's Position in OnUpdate and leave directions and
 * flags in BodyMovement, which moves them in its physics step while play time runs. Pieces that
 * follow a finger turn its place on the screen into a ray, and cut that with a level plane or ask
 * physics what it hits. TestNav, AIMove and AiMovement hand goals to a WalkAgent instead; the last
 * two differ in what a new order does to somebody already sent.
 */
namespace ZodeRivizaze;

// What the training ground is for: each piece of the game by itself, without a match round it.

/// <summary>Whoever stands on the ground, and turns and runs by his <see cref="BodyMovement"/>.</summary>
public abstract class Trainee : Component
{
    /// <summary>
    /// TestPlayer feels threatened within 1.1 times this, 2.2 at the default; TestCatchAI heeds his
    /// target within exactly this.
    /// </summary>
    public float threatenedRadius = 2;
    /// <summary>
    /// The runner stops below this distance from his goal, the chaser at or below it from the
    /// runner.
    /// </summary>
    public float catchRadius = 0.8f;

    public BodyMovement BodyMovement => field == null ? field = Object.GetOrAdd<BodyMovement>() : field;

    public Vector3 Position => Transform.Position.Flat();

    /// <param name="angle">The full width of the cone.</param>
    public bool IsPositionInDirection(Vector3 forward, Vector3 position, float angle) => Maths.Angle(forward, position - Position) <= angle / 2;

    /// <summary>
    /// BodyMovement reads the flags in its next physics step, so of several calls in one frame the
    /// last one counts. Stopping clears the velocity as well, since a body that is merely no longer
    /// steered could glide on.
    /// </summary>
    protected void Run(bool isOn)
    {
        BodyMovement.Track = isOn;
        BodyMovement.Steer = isOn;
        if (!isOn) BodyMovement.Reset();
    }
}

/// <summary>Runs to a place, and dodges those who chase him.</summary>
public sealed class TestPlayer : Trainee
{
    public Transform targetTran = null!;

    /// <summary>He only stands.</summary>
    public bool isPlay;

    public List<TestCatchAI> testCatchAis = [];

    /// <summary>
    /// Chooses the way for this frame: straight to the target without a threat, across the line to
    /// a chaser who is ahead, and unchanged if the threat comes from elsewhere. Each chaser is
    /// judged against the direction the one before him has left, so the order of the list matters.
    /// </summary>
    public void UpdateCheak()
    {
        var isThreatened = false;
        foreach (var chaser in testCatchAis)
        {
            if (chaser.Object.Tag != "Player" || chaser.Object == Object || !IsPositionThreatened(chaser.Position)) continue;
            isThreatened = true;
            // 75 degrees to each side. A dodge leads off at 90 degrees to the chaser, outside this
            // cone, so in the next frame the runner keeps to it instead of turning again.
            if (!IsPositionInDirection(BodyMovement.MovementDirection, chaser.Position, 150)) continue;
            var there = chaser.Position - Position;
            // The sign tells on which side of his way the chaser stands, and so which of the two
            // ways across he takes. Straight ahead is 0 and gives +X.
            var side = Maths.SignedAngle(BodyMovement.MovementDirection, there, Vector3.UnitY) > 0 ? -Vector3.UnitX : Vector3.UnitX;
            var aside = Vector3.Transform(side, Rotation.Towards(there));
            BodyMovement.SetMoveDirection(aside);
            BodyMovement.SetRotateFaceDirection(aside);
        }

        if (isThreatened) return;
        BodyMovement.SetMoveTarget(targetTran.Position);
        BodyMovement.SetRotateFacePosition(targetTran.Position);
    }

    /// <summary>
    /// Measured on the ground: a ball in the air is as near as the spot below it.
    /// </summary>
    public float DistanceTarget(Vector3 target) => Vector3.Distance(Position, target.Flat());

    public bool IsPositionThreatened(Vector3 position) => DistanceTarget(position) < threatenedRadius * 1.1f;

    protected override void OnUpdate()
    {
        if (isPlay) return;
        // Set again before each check, so that he runs on if the target has moved away since he
        // reached it.
        Run(true);
        UpdateCheak();
        if (DistanceTarget(targetTran.Position) >= catchRadius) return;
        Run(false);
        Log.Info("---->游戏胜利");
    }
}

/// <summary>Chases somebody who comes near, along one line until he has left it.</summary>
public sealed class TestCatchAI : Trainee
{
    public TestPlayer targetPlayer = null!;

    /// <summary>
    /// True while the direction taken at first sight holds. Once the target is more than 60 degrees
    /// off that line it turns false, and the next frame within the radius aims anew.
    /// </summary>
    private bool findTaget;

    protected override void OnUpdate()
    {
        var target = targetPlayer.Position;
        var d = Vector3.Distance(Position, target);
        if (d > threatenedRadius) return;
        if (!findTaget)
        {
            BodyMovement.SetRotateFacePosition(target);
            BodyMovement.SetMoveTarget(target);
            findTaget = true;
        }

        if (!IsPositionInDirection(BodyMovement.MovementDirection, target, 120)) findTaget = false;
        Run(d > catchRadius);
    }
}

/// <summary>A ball that hops to whoever is nearest to the finger.</summary>
public sealed class TestBall : Trainee
{
    private const float Farthest = 100, Jump = 1.2f, JumpTime = 0.5f;

    public List<TestPlayer> testPlayers = [];
    public Transform ball = null!;

    /// <summary>
    /// Set by a press and cleared by the release, so a release without a press seen here does
    /// nothing.
    /// </summary>
    private bool _isDown;

    public void Rotate(Body3D rigidBody, Vector3 direction)
    {
        if (direction.Length() < 0.01f) return;
        var place = rigidBody.Transform;
        place.Rotation = Rotation.Blend(place.Rotation, Rotation.Towards(direction), Clock.Share(20));
    }

    protected override void OnUpdate()
    {
        var input = World.Input;
        if (input.WentDown)
        {
            // Farthest from the ball first. The search on release accepts strictly smaller
            // distances, so of two equally near to the finger the one farther from the ball gets
            // it.
            testPlayers.Sort((one, other) => other.DistanceTarget(ball.Position).CompareTo(one.DistanceTarget(ball.Position)));
            _isDown = true;
        }

        if (!_isDown) return;
        var _ray = World.MainCamera!.ScreenToRay(input.Position);
        // The second point merely gives the ray its direction. The plane is level and goes through
        // the world's origin, so p is the spot at height 0 under the finger.
        var p = UtilTools.CalculateLineIntersectPanelPoint(_ray.Origin, _ray.Origin + _ray.Direction * 0.2f, Vector3.UnitY, Vector3.Zero, false);
        Rotate(ball.Get<Body3D>()!, p - ball.Position);
        if (!input.WentUp) return;
        _isDown = false;
        var nearest = default(TestPlayer);
        // With everybody 100 or more from the finger nobody is found, and the ball stays.
        var least = Farthest;
        foreach (var player in testPlayers)
            if (player.DistanceTarget(p) is var distance && distance < least)
            {
                nearest = player;
                least = distance;
            }

        if (nearest != null) ball.JumpTo(nearest.Transform.Position, Jump, JumpTime);
    }
}

/// <summary>Only the stroke of a shot.</summary>
public sealed class TestController : Component
{
    public DrawTrailLine drawTrailLine = null!;
    public Football? football;
    public Camera mainCamera = null!;
    public float raduis = 0.3f;

    /// <summary>
    /// Gives both the height of the drawing plane and the spot where a stroke must begin, within
    /// raduis of it.
    /// </summary>
    private readonly Vector3 _targetPos = Vector3.Zero;
    private bool _isDrawing;

    public void ShootBall(Vector3 dir)
    {
        if (football != null) football.ShootBall(dir);
    }

    protected override void OnUpdate()
    {
        var input = World.Input;
        var _ray = mainCamera.ScreenToRay(input.Position);
        var point = UtilTools.CalculateLineIntersectPanelPoint(_ray.Origin, _ray.Origin + _ray.Direction * 0.4f, Vector3.UnitY, _targetPos, false);
        if (input.WentDown && Vector3.Distance(point, _targetPos) < raduis)
        {
            _isDrawing = true;
            drawTrailLine.Show(point, Rotation.Towards(-Vector3.UnitY, Vector3.UnitZ));
        }

        if (!_isDrawing) return;
        drawTrailLine.UpdateDrawPos(point);
        if (!input.WentUp) return;
        _isDrawing = false;
        drawTrailLine.Hide();
    }
}

/// <summary>A crate that flies to where one taps.</summary>
public sealed class TestCube : Component
{
    private const float Speed = 0.2f * 2, Rise = 0.98f / 0.2f;

    /// <summary>Marks the place.</summary>
    public Transform point = null!;

    public Body3D Rigidbody => field == null ? field = Get<Body3D>()! : field;

    /// <summary>
    /// The climb grows with the distance while the pace over the ground stays 0.4, so a farther tap
    /// means longer in the air. A way of (3, 0, 4) has length 5 and direction (0.6, 0, 0.8), which
    /// gives a velocity of (0.24, 24.5, 0.32).
    /// </summary>
    public void Shoot(Vector3 targetPos, Vector3 startPos)
    {
        var way = (targetPos - startPos).Flat();
        var distance = way.Length();
        // At distance 0 the division would yield NaN; the default makes the velocity zero.
        var n = distance > 0 ? way / distance : default;
        Rigidbody.Velocity = new(n.X * Speed, distance * Rise, n.Z * Speed);
    }

    protected override void OnUpdate()
    {
        if (!World.Input.WentDown) return;
        var _ray = World.MainCamera!.ScreenToRay(World.Input.Position);
        if (World.Physics3D.Ray(_ray.Origin, _ray.Direction) is not { } hit) return;
        point.Position = hit.Point;
        Shoot(hit.Point, Transform.Position);
    }
}

/// <summary>Follows something over the walkable ground.</summary>
public sealed class TestNav : Component
{
    public Transform targetTran = null!;

    private WalkAgent _navMeshAgent = null!;
    private Vector3 destination;

    protected override void OnCreate()
    {
        _navMeshAgent = Get<WalkAgent>()!;
        // The agent's goal is flat: its X and Y are X and Z of the world.
        destination = _navMeshAgent.Goal is { } goal ? new(goal.X, 0, goal.Y) : Vector3.Zero;
    }

    protected override void OnUpdate()
    {
        if (Vector3.Distance(Transform.Position, destination) > 0.2f) _navMeshAgent.GoTo(new(targetTran.Position.X, targetTran.Position.Z));
    }
}

/// <summary>Walks to where one taps.</summary>
public sealed class AIMove : Component
{
    private const float Near = 0.17f;

    public WalkAgent _agent = null!;
    public Transform targetPoint = null!;

    private float remainingDistance;
    private Vector3 curr_destination;
    /// <summary>
    /// Null until the first order, so it equals no place.
    /// </summary>
    private Vector3? last_destination;

    /// <summary>
    /// Disabled or without a goal, he stands. Otherwise he moves while his goal lies farther than
    /// Reach from the place last asked for, or the agent has not arrived, or it still has some
    /// speed. The distance is between those two places, not from him to either.
    /// </summary>
    public bool IsMoving
    {
        get
        {
            if (_agent is not { Enabled: true, Goal: { } goal }) return false;
            remainingDistance = Vector3.Distance(curr_destination.Flat(), new(goal.X, 0, goal.Y));
            return remainingDistance > _agent.Reach || !_agent.HasArrived || _agent.Velocity != Vector2.Zero;
        }
    }

    public bool IsMoveEnd => !IsMoving;

    public void MovePoint(Vector3 destination, float stoppingDistance)
    {
        // Must come before the test below, because IsMoving compares the agent's goal with it.
        curr_destination = destination;
        // An order repeated while he walks is dropped, so the agent is not sent anew by each call.
        // Reach is compared to two decimals: 0.17 and 0.171 count as one, 0.17 and 0.18 do not.
        if (_agent.Enabled && curr_destination == last_destination && IsMoving && MathF.Round(stoppingDistance, 2) == MathF.Round(_agent.Reach, 2)) return;
        (_agent.Enabled, _agent.Reach, last_destination) = (true, stoppingDistance, destination);
        _agent.GoTo(new(destination.X, destination.Z));
    }

    /// <summary>
    /// Disabling makes IsMoving false, so the same place can be ordered again.
    /// </summary>
    public void StopMove()
    {
        if (!_agent.Enabled) return;
        _agent.Stop();
        _agent.Enabled = false;
    }

    protected override void OnStart() => _agent.Enabled = true;

    protected override void OnUpdate()
    {
        if (!World.Input.WentDown) return;
        var _ray = World.MainCamera!.ScreenToRay(World.Input.Position);
        if (World.Physics3D.Ray(_ray.Origin, _ray.Direction) is not { } hit) return;
        targetPoint.Position = hit.Point;
        MovePoint(hit.Point, Near);
    }
}

/// <summary>The same for others to call: who is on his way already only remembers where he was sent since.</summary>
public sealed class AiMovement : Component
{
    private Vector3 _currDestination;
    private float _remainingDistance = 0.2f;

    public WalkAgent NavMeshAgent => field == null ? field = Get<WalkAgent>()! : field;

    public bool IsMoving
    {
        get
        {
            if (NavMeshAgent is not { Enabled: true, Goal: { } goal }) return false;
            _remainingDistance = Vector3.Distance(_currDestination.Flat(), new(goal.X, 0, goal.Y));
            return _remainingDistance > NavMeshAgent.Reach || !NavMeshAgent.HasArrived || NavMeshAgent.Velocity != Vector2.Zero;
        }
    }

    /// <summary>
    /// An enabled agent keeps its goal and Reach even after arriving; a new walk needs StopMove
    /// first. The new place is remembered all the same, so IsMoving stays true while it lies
    /// farther than Reach from the old goal.
    /// </summary>
    public void MovePoint(Vector3 destination, float stoppingDistance)
    {
        _currDestination = destination;
        if (NavMeshAgent.Enabled) return;
        (NavMeshAgent.Enabled, NavMeshAgent.Reach) = (true, stoppingDistance);
        NavMeshAgent.GoTo(new(destination.X, destination.Z));
    }

    public void StopMove()
    {
        NavMeshAgent.Stop();
        NavMeshAgent.Enabled = false;
    }
}
