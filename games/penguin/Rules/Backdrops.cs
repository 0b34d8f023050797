namespace PenguinTrail;

/// <summary>On the root of layers that belong together: they repeat as often as it is wide.</summary>
public sealed class ParallaxParentLayer : Component
{
    [field: NotStored] public Bounds InitBounds { get; private set; }

    protected override void OnCreate()
    {
        foreach (var sprite in Object.GetAllBelow<SpriteRenderer>())
        {
            var bounds = sprite.Bounds;
            InitBounds = InitBounds.With(bounds.Min).With(bounds.Max);
        }
    }
}

/// <summary>A layer without an end. It goes with the camera or against it, and makes copies of itself when one sees too much of it.</summary>
[Order(600)]
public sealed class ParallaxLayer : Component
{
    private const float Full = 0.8f;

    /// <summary>0 stands still in the world, -0.5 follows the camera half as fast.</summary>
    public float mScrollSpeed = 1;

    private int mSpaceScale = 1;
    private float mCameraStartX, mStartX;
    private ParallaxParentLayer mParentParallax = null!;

    private Camera mCamera => World.MainCamera!;

    private float Period => (mParentParallax.InitBounds.Max.X - mParentParallax.InitBounds.Min.X) * mSpaceScale;

    public float GetCameraHalfWidth() => mCamera.HalfHeight * mCamera.Aspect;

    /// <summary>Half of its width.</summary>
    public float GetWidth() => Get<SpriteRenderer>()!.Bounds.Size.X / 2;

    /// <summary>How far its group reaches to the left, and at least half of what the camera sees.</summary>
    public float GetMinBound() => MathF.Min(mParentParallax.InitBounds.Min.X, -GetCameraHalfWidth());

    /// <summary>The same to the right.</summary>
    public float GetMaxBound() => MathF.Max(mParentParallax.InitBounds.Max.X, GetCameraHalfWidth());

    public void RecalcStarts() => (mCameraStartX, mStartX) = (mCamera.Transform.Position.X, Transform.Position.X);

    protected override void OnStart()
    {
        mParentParallax = GetAbove<ParallaxParentLayer>()!;
        RecalcStarts();
    }

    protected override void OnLateUpdate()
    {
        var half = GetCameraHalfWidth();
        var eye = mCamera.Transform.Position.X;
        var period = Period;
        var anchor = mStartX - (eye - mCameraStartX) * mScrollSpeed;
        var left = MathF.Floor((eye - anchor - half) / period);
        var right = MathF.Floor((eye - anchor + half) / period);
        var place = anchor + period * right;
        if (left == right && MathF.Abs(eye - place - period) < MathF.Abs(eye - place)) place += period;
        Transform.Position = Transform.Position with { X = place };
        CheckAddLayer(2 * half > (period - 2 * GetWidth()) * Full);
    }

    private void CheckAddLayer(bool add)
    {
        if (!add) return;
        var copy = World.Instantiate(Object, Transform.Parent);
        copy.Transform.Position = Transform.Position + new Vector3(Period, 0, 0);
        mSpaceScale *= 2;
        copy.Get<ParallaxLayer>()!.mSpaceScale = mSpaceScale;
        RecalcStarts();
    }
}

/// <summary>Stretches sky and sea below the camera, however much it sees.</summary>
[Order(600)]
public sealed class BgManager : Component
{
    private const float Spare = 10, Dots = 2048;

    public Transform mBGTrans1 = null!, mBGTrans2 = null!, mFloorTrans = null!;

    private float mScreenRatio;

    [field: NotStored] public float Left { get; set; }

    [field: NotStored] public float Right { get; set; }

    [field: NotStored] public float Top { get; set; }

    [field: NotStored] public float Bottom { get; set; }

    public void UpdateBounds()
    {
        var eye = World.MainCamera!.Transform.Position;
        var height = World.MainCamera.HalfHeight;
        Left = eye.X - height * mScreenRatio;
        Right = eye.X + height * mScreenRatio;
        Top = eye.Y + height;
        Bottom = eye.Y - height;
    }

    protected override void OnStart() => mScreenRatio = World.Device.ScreenSize.X / World.Device.ScreenSize.Y;

    protected override void OnLateUpdate()
    {
        UpdateBounds();
        Stretch(mBGTrans1);
        Stretch(mBGTrans2);
        Stretch(mFloorTrans);
    }

    private void Stretch(Transform strip)
    {
        strip.LocalScale = strip.LocalScale with { X = (Right - Left + Spare) * Dots };
        strip.Position = strip.Position with { X = (Left + Right) / 2 };
    }
}

/// <summary>Fills the picture wherever the camera goes.</summary>
[Order(600)]
public sealed class WithCamera : Component
{
    private Vector3 size;
    private float view;

    protected override void OnStart() => (size, view) = (Transform.LocalScale, World.MainCamera!.HalfHeight);

    protected override void OnLateUpdate()
    {
        var eye = World.MainCamera!;
        Transform.Position = new(eye.Transform.Position.X, eye.Transform.Position.Y, Transform.Position.Z);
        Transform.LocalScale = size * (eye.HalfHeight / view * 1.03f);
    }
}
