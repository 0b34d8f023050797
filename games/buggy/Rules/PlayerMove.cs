/*
 * Turns input and the shape of the road into the rotation and the steps of a runner. Player calls
 * OnUpdate to read the finger and OnFixedUpdate to move; in between, corners, slopes and walls
 * change the wanted rotation. That is kept in eulerAngles, with the heading of the road apart in
 * forwardAngle, and tweens or direct writes bring the Transform there. Since several tweens write
 * the same rotation, a running one is ended before another way of turning takes over. During a
 * corner IsTurnAround shuts out finger, gravity and touches.
 */
namespace PartsRace;

public enum TurnAroundType
{
    Left,
    Right,
}

/// <summary>Carries a runner ahead, aside where a finger pulls, and round the corners of the road.</summary>
public sealed class PlayerMove : Component
{
    /// <summary>Without skis and tracks one falls more slowly, or no ramp would be long enough.</summary>
    private const float LandGravity = 1 / 40f;

    /// <summary>
    /// Degrees of tilt on a slope, seconds to reach it, and the reach of a finger when the runner
    /// gives 0.
    /// </summary>
    private const float Pitch = 15, PitchTime = 0.5f, UsualMouseDistance = 230;

    /// <summary>So far above its bed one rides on water and snow.</summary>
    private const float RideHeight = 3;

    /// <summary>Units a second in a corner.</summary>
    public float turnSpeed = 40;

    /// <summary>
    /// Times turnSpeed this is the length of the arc: 40 * 1.2 = 48 units for a quarter circle, a
    /// radius of about 30.6. Changing either one alone takes the runner off a corner of that size.
    /// </summary>
    public float turnTime = 1.2f;

    /// <summary>Degrees by which one sees less there.</summary>
    public float cameraTurnZoom = 10;

    public float cameraTurnZoomTime = 0.3f;

    private Walker _character = null!;
    /// <summary>
    /// isDrag says that the finger steers. isUpSlope is set only for a climb, not for a descent.
    /// </summary>
    private bool isDrag, isUpSlope;
    private Vector2 startMousePos;
    /// <summary>
    /// eulerAngles is the rotation wanted, forwardAngle the road's heading, which only a corner
    /// changes. velocity is the way for one fixed step, not for a second, and only its Y is carried
    /// over to the next.
    /// </summary>
    private Vector3 eulerAngles, forwardAngle, velocity;
    private Tween? turnForwardTweener, slopTween;

    /// <summary>Where the road leads.</summary>
    public Vector3 ForwardAngle => forwardAngle;

    [field: NotStored] public bool IsTurnAround { get; private set; }
    [field: NotStored] public bool IsColliderWall { get; set; }

    public void OnUpdate(Player runner)
    {
        if (!runner.IsReal) return;
        var input = World.Input;
        // A finger that still lies there after the start or a bend steers on, from where it lies.
        if (input.WentDown || input.IsHeld && !isDrag && !IsTurnAround)
        {
            OnMouseIn(true);
            Log.Info($"{startMousePos}startMousePos");
        }

        // When the finger is lifted the runner swings back to the road's heading. In a corner it
        // does not, because the corner's own turn is at work.
        if (!isDrag || input.IsHeld) return;
        isDrag = false;
        if (!IsTurnAround) OnTurnForward(runner, false);
    }

    public void OnFixedUpdate(Player runner)
    {
        var step = Clock.FixedStep;
        // In a corner the runner follows its own nose at a fixed pace, whatever its MoveSpeed,
        // while the tween from OnTurnAround turns it.
        if (IsTurnAround)
        {
            _character.Move(Transform.Forward with { Y = 0 } * (turnSpeed * step));
            return;
        }

        // Steering comes first, since it sets the direction that the next line reads.
        if (isDrag) OnMouseMove(runner);
        var way = Transform.Forward * (runner.MoveSpeed * step);
        velocity = new(way.X, velocity.Y, way.Z);
        var gravity = World.Physics3D.Gravity.Y * step;
        // Afloat, gravity counts in full, and any upward rest is dropped before a fall. On land a
        // grounded runner gets a fixed -0.1, so a fall starts from there and not from a speed
        // gathered earlier.
        if (runner.IsUpWater || runner.IsUpSnow)
        {
            // A little upwards, or the ground would hold it.
            if (IsGrounded(runner)) velocity.Y = 0.0001f;
            else velocity.Y = MathF.Min(0, velocity.Y) + gravity;
        }
        else velocity.Y = _character.IsGrounded ? -0.1f : velocity.Y + gravity * LandGravity;

        _character.Move(velocity);
        // Read after the move, so these are the touches of this step. Boxes are pushed by the
        // runner, ground and walls are handled here.
        foreach (var touch in _character.Touches)
        {
            runner.Touch(touch);
            Touch(runner, touch);
        }
    }

    /// <summary>
    /// Hides the component's hook instead of overriding it, so it runs just when Player calls it:
    /// for the player's own runner, during the race.
    /// </summary>
    public new void OnLateUpdate() => FollowCamera.Instance!.OnLateUpdate();

    public void OnMouseIn(bool canDrag)
    {
        isDrag = canDrag;
        InitStartMousePos();
    }

    public void InitStartMousePos() => startMousePos = World.Input.Position;

    public void OnTurnForward(Player runner, bool isImmediately)
    {
        // During a spin the rotation belongs to the spin.
        if (!runner.CanMove) return;
        turnForwardTweener?.Finish(callbacks: false);
        // Read after the running turn is ended, so it is the angle from which the new one starts.
        // A yaw of 330 counts as 30, which takes 0.3 * 30 / 30 = 0.3 seconds.
        var yaw = Transform.Euler.Y;
        eulerAngles.Y = forwardAngle.Y;
        if (isImmediately) Transform.Euler = eulerAngles;
        else turnForwardTweener = Transform.TurnTo(eulerAngles, runner.RotateBackTime * (yaw > 180 ? 360 - yaw : yaw) / runner.MAXRotate);
    }

    /// <summary>Round a corner by itself.</summary>
    public void OnTurnAround(Player runner, TurnAroundType type, Action? completion)
    {
        // A second trigger within the corner is ignored, or the heading would change by 180
        // degrees instead of 90.
        if (IsTurnAround) return;
        IsColliderWall = false;
        // Squares the runner up with the old heading at once, before forwardAngle changes, so that
        // the turn covers the whole 90 degrees.
        OnTurnForward(runner, true);
        var camera = FollowCamera.Instance!;
        if (runner.IsReal) camera.OnLateUpdate();
        forwardAngle.Y += type == TurnAroundType.Left ? -90 : 90;
        eulerAngles.Y = forwardAngle.Y;
        IsTurnAround = true;
        // A finger still held is taken up again by OnUpdate after the corner, from its place at
        // that time.
        isDrag = false;
        if (runner.IsReal)
        {
            camera.SetParent(Transform, false);
            camera.OnStartTurn(cameraTurnZoom, cameraTurnZoomTime);
        }

        // At an even pace, so that the way is a part of a circle, as the road is.
        Transform.TurnTo(forwardAngle, turnTime).Ease(Ease.Linear).OnDone(() =>
        {
            IsColliderWall = false;
            IsTurnAround = false;
            completion.Tell();
            if (!runner.IsReal) return;
            camera.SetParent(GameManager.Instance!.Transform, true);
            camera.OnEndTurn(cameraTurnZoom, cameraTurnZoomTime);
        });
    }

    public void OnTriggerSlope()
    {
        // Only a climb ends here. The tilt of a descent is taken back in Touch, on the first
        // terrain that is no slope.
        if (!isUpSlope) return;
        isUpSlope = false;
        eulerAngles.X = 0;
        slopTween?.Kill();
        slopTween = Transform.TurnTo(eulerAngles, PitchTime);
    }

    /// <summary>
    /// Levels a climb at once, without a tween, so that the spin after a knock starts from a
    /// settled rotation.
    /// </summary>
    public void OnEndSlopeTween()
    {
        slopTween?.Finish();
        if (isUpSlope)
        {
            isUpSlope = false;
            eulerAngles.X = 0;
        }

        Transform.Euler = eulerAngles;
    }

    /// <summary>For who rides on water or snow.</summary>
    public bool IsGrounded()
    {
        var runner = Get<Player>()!;
        return IsGrounded(runner);
    }

    protected override void OnCreate()
    {
        _character = Get<Walker>()!;
        eulerAngles = Transform.Euler;
    }

    protected override void OnDestroy() => Transform.KillTweens();

    /// <summary>
    /// Looks RideHeight straight down for terrain. It does more than answer: over water it also
    /// asks for the water effect at each call.
    /// </summary>
    private bool IsGrounded(Player runner)
    {
        if (World.Physics3D.Ray(Transform.Position, -Vector3.UnitY, RideHeight, LayerDefine.LAYERMASK_TERRAIN, triggers: false) is not { } bed) return false;
        if (bed.Object.Tag == TagsDefine.TagWater) runner.OnWaterEffect();
        return true;
    }

    private void OnMouseMove(Player runner)
    {
        turnForwardTweener?.Finish(callbacks: false);
        var way = World.Input.Position.X - startMousePos.X;
        // At a wall a pull towards it is ignored, and anything else releases it. The side is read
        // from the wall's name, which has to contain "left wall" or "right wall" in any case of
        // letters.
        if (IsColliderWall && runner.WallTran is var wall && wall != null)
        {
            var name = wall.Name.ToLowerInvariant();
            if (way < 0 && name.Contains("left wall") || way > 0 && name.Contains("right wall")) return;
            IsColliderWall = false;
        }

        // With a limit of 200 and 30 degrees at most, a pull of 100 dots turns by 15 and one of
        // 500 by the full 30. The usual distance also keeps the division from meeting 0.
        var limit = runner.MAXMouseDistance is var most && most == 0 ? UsualMouseDistance : most;
        // A tilt still under way would go on writing the rotation that is set below.
        slopTween?.Finish();
        eulerAngles.Y = forwardAngle.Y + Math.Clamp(way, -limit, limit) / limit * runner.MAXRotate;
        Transform.Euler = eulerAngles;
    }

    private void Touch(Player runner, in WalkerTouch touch)
    {
        var met = touch.Collider.Object;
        if (met.Layer != LayerDefine.LAYER_TERRAIN) return;
        if (met.Tag == TagsDefine.TagSlope)
        {
            // On level heading a climb of 20 degrees makes an angle of 110 and a rise of 20; a
            // descent of 20 gives -20. Up to 10 either way counts as flat, and a runner already
            // tilted is left as it is.
            var rise = Maths.Angle(touch.Normal, Transform.Forward) - 90;
            if (eulerAngles.X != 0 || MathF.Abs(rise) <= 10) return;
            isUpSlope = rise > 0;
            Log.Info(isUpSlope ? "上坡中..." : "下坡中...");
            eulerAngles.X = forwardAngle.X + (isUpSlope ? -Pitch : Pitch);
            slopTween?.Finish();
            if (isUpSlope && runner.IsInNos) Transform.Euler = eulerAngles;
            else slopTween = Transform.TurnTo(eulerAngles, PitchTime);
            return;
        }

        // Back on even terrain, so the tilt of a climb or a descent is taken back.
        if (eulerAngles.X != 0)
        {
            isUpSlope = false;
            eulerAngles.X = 0;
            slopTween?.Finish();
            slopTween = Transform.TurnTo(eulerAngles, PitchTime);
        }

        if (met.Tag != TagsDefine.TagWall) return;
        OnTurnForward(runner, false);
        InitStartMousePos();
    }
}
