namespace ZirezUdode;

// What a finger does to it.
public sealed partial class BallPhysics
{
    /// <summary>No swipe makes it faster than this.</summary>
    private const float Fastest = 23.187023f;

    private const float SlowAtAll = 0.2f, TinySwipe = 4;

    /// <summary>Swipes aside and up count so much.</summary>
    public float mScreenTouchHorzontail = 1, mScreenTouchVertical = 1;

    public float mForcePower = 3.5f;
    public float mForcePowerAir = 0.4f, mTorquePowerAir = 0.3f;
    public float mForcePowerSlippery = 0.25f, mTorquePowerSlippery = 1.5f;

    // How many frames there are in a second, told anew now and then.
    private const float fpsUpdateInterval = 0.5f;

    private float fpsTimeleft = fpsUpdateInterval;
    private int fpsFrames;
    private float mScreenTouchLimit = Utils.screenTouchLimit;
    private Vector2 mCurTouchPosition, mPrevTouchPosition;
    private Vector3 braked;
    private bool mIsProcessTouch, isBegan, mHaveCurrentValues, mHavePrevValues;

    public void OneTouchBegin(Vector2 position)
    {
        if (!mIsProcessTouch || IsOverGUI(position)) return;
        initState = false;
        braked = default;
        mCurTouchPosition = position;
        mPrevTouchPosition = position;
        isBegan = true;
        mHaveCurrentValues = true;
        mHavePrevValues = false;
    }

    public void OneTouchMove(Vector2 position)
    {
        if (IsOverGUI(position))
        {
            isBegan = false;
            mHaveCurrentValues = false;
        }

        if (!isBegan) return;
        mHavePrevValues = mIsProcessTouch;
        mCurTouchPosition = position;
        mHaveCurrentValues = true;
        isBegan = mIsProcessTouch;
    }

    public void OneTouchEnd(Vector2 position)
    {
        if (!isBegan) return;
        mCurTouchPosition = position;
        mHaveCurrentValues = true;
        isBegan = false;
    }

    private bool IsOverGUI(Vector2 position) => World.Pointers.IsOverInterface(position);

    private void ReadTouch()
    {
        var input = World.Input;
        if (input.WentDown) OneTouchBegin(input.Position);
        else if (input.IsHeld) OneTouchMove(input.Position);
        else if (input.WentUp) OneTouchEnd(input.Position);
    }

    /// <summary>Where there are few frames, a swipe is longer in each.</summary>
    private void UpdateFPS()
    {
        fpsTimeleft -= Clock.UnscaledDelta;
        fpsFrames++;
        if (fpsTimeleft > 0) return;
        mScreenTouchLimit = Utils.GetScreenTouchLimit(World, fpsFrames / (fpsUpdateInterval - fpsTimeleft));
        fpsTimeleft = fpsUpdateInterval;
        fpsFrames = 0;
    }

    /// <summary>At most once in a step.</summary>
    private void HandleTouch(bool isGrounded)
    {
        if (!mHaveCurrentValues) return;
        var scale = Utils.GetScreenTouchMultiplier(World);
        var delta = (mCurTouchPosition - mPrevTouchPosition) * new Vector2(mScreenTouchHorzontail, mScreenTouchVertical) * scale;
        mPrevTouchPosition = mCurTouchPosition;
        mHaveCurrentValues = false;
        if (!mHavePrevValues || delta == default) return;
        var strength = Math.Min(delta.Length(), mScreenTouchLimit);
        var way = Eye.getDirectionForTouchOffset(delta, this) with { Y = 0 };
        if (way.LengthSquared() < 1e-8f) return;
        way = Vector3.Normalize(way) * strength;
        GameSigns.HideHint(World);

        if (isAirborne) Roll(way, mForcePowerAir, mTorquePowerAir);
        else if (isGrounded && IsOnSlippery()) Roll(way, mForcePowerSlippery, mTorquePowerSlippery);
        else if (isGrounded) mRigidbody.AddForce(Brake(Limit(way * mForcePower, delta.Length(), scale)));
    }

    private void Roll(Vector3 way, float force, float torque)
    {
        mRigidbody.AddForce(way * force);
        mRigidbody.AddTorque(Vector3.Cross(Vector3.UnitY, way * torque));
    }

    /// <summary>Whoever brakes comes to rest: only another swipe rolls him back.</summary>
    private Vector3 Brake(Vector3 force)
    {
        if (braked == default && velocityMagnitude > SlowAtAll && Vector3.Dot(force, velocity) < 0) braked = velocity / velocityMagnitude;
        var excess = -Vector3.Dot(force, braked) - Math.Max(Vector3.Dot(velocity, braked), 0) * mRigidbody.Mass / Clock.FixedStep;
        return excess > 0 ? force + braked * excess : force;
    }

    /// <summary>What pushes it on grows weaker the faster it is; brakes and turns keep their strength.</summary>
    private Vector3 Limit(Vector3 force, float swipe, float scale)
    {
        if (velocityMagnitude > 1e-3f)
        {
            var ahead = velocity / velocityMagnitude;
            if (Vector3.Dot(force, ahead) is > 0 and var along) force -= ahead * along * MathF.Tan(Math.Min(velocityMagnitude, Fastest) / 15) / 40;
        }

        return velocityMagnitude < SlowAtAll && swipe < TinySwipe * scale ? force * (velocityMagnitude + 0.02f) : force;
    }
}

/// <summary>Makes a thumb do the same on any screen.</summary>
public static class Utils
{
    /// <summary>The longest swipe of one step, where nothing is known of the screen.</summary>
    public const float screenTouchLimit = 1000;

    private const float UsualHeight = 1334, UsualDots = 326, UsualInches = 2.3006134f, LeastLimit = 75;

    /// <summary>Whether the device tells how fine its screen is.</summary>
    public static bool isDPIAvailable(World world) => world.Device.DotsPerInch is > 100 and < 1500;

    public static float GetScreenTouchMultiplier(World world) =>
        isDPIAvailable(world) ? UsualDots / world.Device.DotsPerInch : UsualHeight / world.Device.ScreenSize.Y;

    public static bool IsInLayerMask(SceneObject obj, int layerMask) => (layerMask & (1 << obj.Layer)) != 0;

    /// <param name="fps">Frames in a second.</param>
    public static float GetScreenTouchLimit(World world, float fps)
    {
        if (!isDPIAvailable(world)) return screenTouchLimit;
        var size = world.Device.ScreenSize.Y / world.Device.DotsPerInch / UsualInches;
        return Math.Max(LeastLimit, 60 / fps * 150 / ((size - 1) * 0.66f + 1));
    }
}
