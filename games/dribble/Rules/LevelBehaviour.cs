/*
 * Ties together one level of the game: ball, defenders, goal, camera and walkable ground. OnCreate
 * finds the parts below this object, OnStart digs the holes and builds the walk area, and Init
 * hands camera and area out, so it relies on OnCreate. During play the joystick's calls become
 * pushes for the ball. A goal or a lost ball goes to defenders and camera first and then to
 * WorldManager, which ends the try.
 */
namespace PitchDribble;

/// <summary>A pitch: the ball, who wants it, the goal, and the ground with its holes.</summary>
public sealed class LevelBehaviour : Component
{
    private const float LongestFlick = 0.2f, WeakestFlick = 0.4f;

    /// <summary>How much of a flick must go up the screen to lift the ball.</summary>
    private const float Lifts = 0.8f;

    /// <summary>After a goal the camera goes there slowly, above the hats of whoever stands there.</summary>
    private const float GoalView = 8, ViewDistance = 25, ViewHeight = 10;

    /// <summary>How wide those are who walk here.</summary>
    private const float Walker = 0.9f;

    /// <summary>
    /// One shared instance: Init gives it to the defenders, and Build in OnStart fills that same
    /// object, so it must not be replaced.
    /// </summary>
    private readonly WalkArea area = new();
    private CameraFollow mCameraFollow = null!;
    private DefenderBehaviour[] mDefenderList = [];
    private Vector3 mBallInitPos;
    private float mTouchTime;

    [field: NotStored] public BallBehaviour Ball { get; private set; } = null!;

    [field: NotStored] public Transform GoalTrans { get; private set; } = null!;

    public IReadOnlyList<DefenderBehaviour> Defenders => mDefenderList;

    public void Init(CameraFollow camera)
    {
        mCameraFollow = camera;
        mCameraFollow.SwitchFollowMode(Ball.Transform, GoalTrans);
        foreach (var defender in mDefenderList)
        {
            defender.NavAgent.Area = area;
            defender.Init();
        }
    }

    public void ResetLevel()
    {
        Ball.ResetBall(mBallInitPos);
        mCameraFollow.SwitchFollowMode(Ball.Transform, GoalTrans);
        foreach (var defender in mDefenderList) defender.ResetDefender();
    }

    public void StartBattleMode() => Ball.StartBattleMode();

    public void OnBallGoalComplete()
    {
        // Turns the view at random about the goal, in degrees: a Value of 0.75 gives (0.75 - 0.5)
        // * 20 = 5.
        var aside = Rotation.About(Vector3.UnitY, (World.Dice.Value - 0.5f) * 20);
        var view = GoalTrans.Position + Vector3.Transform(GoalTrans.Forward * -ViewDistance, aside);
        mCameraFollow.SwitchLookAtMode(view with { Y = GoalTrans.Position.Y + ViewHeight }, GoalView, Ball.Transform);
        foreach (var defender in mDefenderList) defender.OnPlayerWin();
        WorldManager.Instance!.PlayFx(GameDefine.PREFAB_KEY_GOAL_FX, GoalTrans.Position, 3);
        WorldManager.Instance.OnSuccess();
    }

    public void OnBallOutOfField()
    {
        foreach (var defender in mDefenderList) defender.OnPlayerFail();
        mCameraFollow.SwitchNone();
        WorldManager.Instance!.OnFail();
    }

    public void OnJoystickDown()
    {
        Ball.StartMoving();
        mTouchTime = Clock.Time;
    }

    public void OnJoystickDirChanged(Vector2 dir, float strength)
    {
        // The joystick repeats its last direction each frame while held, so a ball that lands is
        // led on without a new touch.
        if (Ball.IsOnGround) Ball.UpdateMovingDir(ConvertJoystickDir2BallDir(dir), strength);
    }

    public void OnJoystickUp(Vector2 dir, float strength)
    {
        Ball.StopMoving();
        if (!CanShootBall(Clock.Time - mTouchTime, strength)) return;
        var way = ConvertJoystickDir2BallDir(dir);
        // The direction is 1 long, so more than 0.8 upwards means within about 37 degrees of
        // straight up; (0.6, 0.8) still rolls.
        if (dir.Y > Lifts) Ball.ShootBall(way, strength);
        else Ball.MoveBall(way, strength);
    }

    /// <summary>Up on the screen is away from the camera.</summary>
    public Vector3 ConvertJoystickDir2BallDir(Vector2 dir)
    {
        // Up (0, 1) gives -90 + 90 = 0 degrees, the camera's own way; right (1, 0) gives 90 and
        // down 180.
        var yaw = MathF.Atan2(-dir.Y, dir.X) + MathF.PI / 2;
        return Vector3.Transform(mCameraFollow.Transform.Forward.Flat().Unit(), Rotation.About(Vector3.UnitY, yaw * 180 / MathF.PI));
    }

    public bool CanShootBall(float diffTime, float strength) => diffTime < LongestFlick && strength > WeakestFlick && Ball.IsOnGround;

    protected override void OnCreate()
    {
        Ball = GetBelow<BallBehaviour>()!;
        // Taken before play moves the ball, as each reset returns it here.
        mBallInitPos = Ball.Transform.Position;
        mDefenderList = Transform.Find("Enemies")!.Object.GetAllBelow<DefenderBehaviour>(true);
        GoalTrans = Transform.Find("Goal")!;
    }

    protected override void OnStart()
    {
        var holes = Object.GetAllBelow<HoleBehaviour>();
        var grounds = Object.GetAllBelow<GroundBehaviour>();
        foreach (var ground in grounds) ground.CheckAndAddHole(holes);
        var things = Transform.Find("Obstacles") is { } group ? group.Object.GetAllBelow<Collider3D>() : [];
        // Holes and obstacles block walkers by their outline from above, whatever their height; a
        // turned obstacle blocks its whole bounding box.
        area.Build(grounds.Select(ground => Outline(ground.Bounds)),
            [.. holes.Select(hole => hole.Outline()), .. things.Select(thing => Outline(thing.Bounds))], Walker);
    }

    private static Vector2[] Outline(Bounds bounds) =>
        [new(bounds.Min.X, bounds.Min.Z), new(bounds.Max.X, bounds.Min.Z), new(bounds.Max.X, bounds.Max.Z), new(bounds.Min.X, bounds.Max.Z)];
}
