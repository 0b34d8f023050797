/*
 * Places the camera in two stages. BallPhysics calls LateUpdateByBall late in the frame; this
 * works out wanted values and their rates, Smooth moves the shown values towards them, and the
 * transform is built from the shown ones. Lift-off, peak and landing, also reported by the
 * physics, switch the flying view on and off. Swipes are read through the shown angles, so they
 * follow the picture and not the wanted view.
 */
namespace ZirezUdode;

/// <summary>
/// Trails the ball: behind where it heads, farther back the faster it is, from above while it flies. The camera itself lies below it and
/// only trembles. It also knows which way a swipe means.
/// </summary>
public sealed class FollowTarget : ComponentSingleton<FollowTarget>
{
    private const float FastestTurn = 5, AirBack = 1.5f, MostDrop = 5, Rise = 12, Slow = 0.2f, Sorry = 6, HomeTilt = 7, HomeBack = 8.5f, LookUp = 2;

    public Camera mCamera = null!;
    public float mCamDistance = 4;
    public float mCamAngleVertical = 20;

    /// <summary>Whether it goes softly to where it should be.</summary>
    public bool mIsLerpUpdate = true;

    /// <summary>Looks down as much on slopes as on flat ground.</summary>
    public bool lockVertical;

    private float rateTurn = 5, rateTilt = 5, rateDistance = 4, rateHeight = 6;
    /// <summary>
    /// Wanted values; their shown twins below lag behind them.
    /// </summary>
    private float turn, tilt = 25, distance = 50, height;
    private Vector3 shownPlace;
    private float shownTurn, shownTilt, shownDistance, shownHeight;
    private bool isInAir, isRising = true;
    private float shakeTime, shakeLength, shakeSize;

    public bool mIsShaking => shakeTime < shakeLength;

    public void LateUpdateByBall(BallPhysics ball)
    {
        // Returning here leaves the place and the wanted values as they were, and a running shake
        // waits too.
        if (ball.IsLost)
        {
            // It stays, and looks after him.
            Transform.Rotation = Rotation.Blend(Transform.Rotation, Rotation.Towards(ball.Seen - Transform.Position), Clock.Share(Sorry));
            return;
        }

        var velocity = ball.velocity;
        var speed = ball.velocityMagnitude;
        var heading = Vector3.Normalize(ball.heading);
        // Degrees above level, taken before Y is cleared below. Climbing at 30 makes the tilt 20 -
        // 30 = -10, and falling at 30 makes it 50.
        var slope = Math.Clamp(90 - Maths.Angle(Vector3.UnitY, heading), -60, 90);
        heading.Y = 0;
        turn = Maths.Angle(Vector3.UnitZ, heading);
        // The angle lies between 0 and 180 and can't tell left from right, so a heading along -X
        // becomes 270 instead of 90.
        if (heading.X < 0) turn = 360 - turn;
        tilt = lockVertical ? mCamAngleVertical : mCamAngleVertical - slope;
        var share = (speed + 4) * 0.02f;
        // At rest the share is 0.08 and its square adds 0.16, which the last term takes off again,
        // leaving mCamDistance. At speed 16 the distance is 7.84.
        distance = 25 * share * share + mCamDistance - 0.16f;
        // In a bend a swipe must go along the pipe, so it turns at once.
        rateTurn = Math.Clamp(velocity.X * velocity.X + velocity.Z * velocity.Z, ball.IsOnWay ? LookUp : 0, 5);
        rateTilt = Math.Clamp(speed + 0.1f, 0, 2);
        rateDistance = 4;
        if (speed < 0.01f && ball.initState) rateTurn = rateTilt = 5;
        // Order matters: flight overwrites the ground values, and being home overwrites both.
        if (isInAir) Fly(velocity.Y, speed, slope);
        // All of his family shall be seen.
        if (ball.IsHome)
        {
            tilt = HomeTilt;
            distance = HomeBack;
            rateTilt = 3;
            rateDistance = 3;
        }

        var place = ball.Seen;
        if (mIsLerpUpdate) Smooth(Clock.Delta);
        else UpdateCurrentValues();
        shownPlace = place;
        var rotation = Rotation.FromEuler(shownTilt, shownTurn, 0);
        // One up and shownDistance back are measured along the view; shownHeight is added straight
        // up in the world.
        Transform.Position = shownPlace + Vector3.Transform(new(0, 1, -shownDistance), rotation) + new Vector3(0, shownHeight, 0);
        Transform.Rotation = rotation;
        Tremble();
    }

    public void OnBallLiftOff(BallPhysics ball)
    {
        if (!isInAir) SwitchToAirView(ball);
    }

    public void SwitchToAirView(BallPhysics ball)
    {
        if (isInAir) return;
        // The faster it leaves upwards, the lower the camera sinks: a speed of 2 gives -3, and
        // from about 3.3 on it stays at -5.
        height = Math.Clamp(-18 * Math.Clamp(ball.velocity.Y, -Rise, Rise) / Rise, -MostDrop, 0);
        rateHeight = 1;
        isInAir = true;
        isRising = true;
    }

    /// <summary>
    /// Takes effect in the air alone; on the ground the flag keeps its value.
    /// </summary>
    public void OnBallInAirPeaked() => isRising &= !isInAir;

    public void OnBallLanded()
    {
        if (isInAir) EndAirView();
    }

    public void EndAirView()
    {
        isInAir = false;
        height = 0;
        // The ground view sets no height rate, so this one lasts until the next flight and lets
        // the height drift back to 0.
        rateHeight = 1;
    }

    /// <summary>Is there at once.</summary>
    public void UpdateCurrentValues()
    {
        // Call it after LateUpdateByBall has set the wanted values, as OnResurgence does; the
        // transform follows at the next late update.
        shownTurn = turn;
        shownTilt = tilt;
        shownDistance = distance;
        shownHeight = height;
    }

    public void Shake(float duration, float magnitude)
    {
        // A running shake is finished first, even if the new one is stronger.
        if (!mIsShaking)
        {
            shakeTime = 0;
            shakeLength = duration;
            shakeSize = magnitude;
        }
    }

    /// <summary>Which way in the world a swipe means: up is away from us.</summary>
    public Vector3 getDirectionForTouchOffset(Vector2 touchOffset, BallPhysics ball)
    {
        var size = World.Device.ScreenSize;
        var center = new Vector2((int)(size.X / 2), (int)(size.Y / 2));
        var ray = mCamera.ScreenToRay(center);
        var middle = ray.Origin + ray.Direction * mCamera.Far;
        // Normal of the plane on which the swipe is measured, tilted 20 less than the view.
        var up = Vector3.Transform(Vector3.UnitY, Rotation.FromEuler(shownTilt - 20, shownTurn, 0));
        var far = mCamera.ScreenToRay(center + touchOffset);
        // How far along the finger's ray that plane, laid through the middle, is met. The way runs
        // from the middle to that point.
        var along = Vector3.Dot(middle - far.Origin, up) / Vector3.Dot(far.Direction, up);
        var way = far.Origin + far.Direction * along - middle;
        // The plane was met behind the camera, where the way comes out reversed.
        if (along < 0)
        {
            Log.Info($"getDirectionForTouchOffset distanceOnRay < 0{touchOffset}");
            way = -way;
        }

        if (ball.velocityMagnitude >= Slow) return way;
        // A ball at rest is pushed ahead, whatever the finger does aside.
        var (ahead, share) = (Transform.Forward, Math.Clamp(ball.velocityMagnitude + 0.6f, 0, 1));
        // At a standstill the share is 0.6, so the push is 40% straight ahead and 60% swipe.
        // Height comes from the swipe alone.
        return new(ahead.X + share * (way.X - ahead.X), share * way.Y, ahead.Z + share * (way.Z - ahead.Z));
    }

    private void Fly(float up, float speed, float slope)
    {
        // Rates grow with the vertical speed up to 10, so the view nearly stands still around the
        // peak. Rising at 5 gives a distance rate of 3 and a height rate of 0.5.
        var share = MathF.Abs(Math.Clamp(up, -10, 10));
        distance = 0.08f * speed + AirBack * mCamDistance;
        if (isRising)
        {
            tilt = mCamAngleVertical;
            rateDistance = 0.6f * share;
            rateHeight = share / 10;
            return;
        }

        height = 0;
        tilt = mCamAngleVertical - 0.75f * slope;
        rateHeight = share / 20;
        rateDistance = 0.3f * share;
        rateTilt = Math.Clamp(0.7f * share, 0, 2);
    }

    private void Smooth(float seconds)
    {
        // Takes the short way round: from 350 to 10, the shown turn first becomes -10 and then
        // needs 20 degrees, not 340.
        if (MathF.Abs(shownTurn - turn) > 180) shownTurn += turn > shownTurn ? 360 : -360;
        var step = Maths.Blend(shownTurn, turn, seconds * rateTurn) - shownTurn;
        var rest = turn - shownTurn;
        // Turns at most 5 degrees an update. With a rate of 0 it still creeps round, by no more
        // than 30 degrees a second.
        if (rateTurn > 0) shownTurn += Math.Clamp(step, -FastestTurn, FastestTurn);
        else if (seconds * (MathF.Abs(rest) < 30 ? rest : 30 * MathF.Sign(rest)) is var slow && MathF.Abs(rest) > MathF.Abs(slow)) shownTurn += slow;
        shownTilt = Maths.Blend(shownTilt, tilt, seconds * rateTilt);
        shownDistance = Maths.Blend(shownDistance, distance, seconds * rateDistance);
        shownHeight = Maths.Blend(shownHeight, height, seconds * rateHeight);
    }

    /// <summary>With full strength, and then less in its last quarter.</summary>
    private void Tremble()
    {
        if (shakeLength == 0) return;
        shakeTime += Clock.Delta;
        // Full until three quarters of the time are over; at seven eighths it is half.
        var size = (1 - Math.Clamp(4 * shakeTime / shakeLength - 3, 0, 1)) * shakeSize;
        mCamera.Transform.LocalPosition = mIsShaking ? new((2 * World.Dice.Value - 1) * size, (2 * World.Dice.Value - 1) * size, 0) : default;
        // The line above has just put the camera back to its centre, so later calls can stop at
        // the first check, which also keeps the division from a zero length.
        if (!mIsShaking) shakeLength = 0;
    }
}
