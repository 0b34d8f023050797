namespace PitchDribble;

/// <summary>Tells the level what a finger on the screen wants: hold and drag to lead the ball, flick to kick it.</summary>
public sealed class Joystick : Component, IOneFinger, IPointerDown, IDrag, IPointerUp
{
    /// <summary>How far away from its start a flick must end to be the strongest, in dots of the screen.</summary>
    public float mRingRadius = 600;

    /// <summary>So far the ball gets faster; farther away the finger pulls the stick along.</summary>
    public float mMoveRadius = 300;

    public Rectangle? Ring, Knob;

    private readonly float mScreenRatio = 1;
    private Vector2 mTouchPos, mTouchDir;
    private float mStrength;

    private static LevelBehaviour Level => WorldManager.Instance!.Level;

    private bool mIsTouching => World.Pointers.On(this) is not null;

    void IPointerDown.OnPointerDown(PointerEvent pointer)
    {
        mTouchPos = pointer.Position;
        mTouchDir = default;
        mStrength = 0;
        Level.OnJoystickDown();
        Show(pointer.Position);
    }

    void IDrag.OnDrag(PointerEvent pointer)
    {
        if (!mIsTouching) return;
        var offset = pointer.Position - mTouchPos;
        if (offset.LengthSquared() < 1) return;
        offset /= mScreenRatio;
        mTouchDir = Vector2.Normalize(offset);
        mStrength = offset.Length() / mMoveRadius;
        if (mStrength > 1)
        {
            mStrength = 1;
            mTouchPos = pointer.Position - mTouchDir * mMoveRadius;
        }

        Show(pointer.Position);
    }

    void IPointerUp.OnPointerUp(PointerEvent pointer)
    {
        mStrength = Math.Clamp(((pointer.Position - mTouchPos) / mScreenRatio).Length() / mRingRadius, 0, 1);
        Level.OnJoystickUp(mTouchDir, mStrength);
        if (Ring != null) Ring.Object.SetActive(false);
    }

    protected override void OnUpdate()
    {
        if (mIsTouching) Level.OnJoystickDirChanged(mTouchDir, mStrength);
    }

    private void Show(Vector2 finger)
    {
        if (Ring == null || Knob == null) return;
        var area = (Rectangle)Transform;
        if (area.ScreenToLocal(mTouchPos, null) is not { } center || area.ScreenToLocal(finger, null) is not { } point) return;
        Ring.Object.SetActive(true);
        Ring.Position = area.ToWorld(new(center, 0));
        Knob.Position = area.ToWorld(new(point, 0));
    }
}
