namespace Kit;

/// <summary>Lets its camera see as much to the sides on narrow screens as on one of 720 x 1280. Each game derives its own.</summary>
public abstract class JumpCameraAdapter : Component
{
    protected virtual Camera Eye => Get<Camera>()!;

    protected override void OnCreate()
    {
        var screen = World.Device.ScreenSize;
        var height = MathF.Max(1280, MathF.Round(720 / screen.X * screen.Y));
        Eye.FieldOfView *= height / 1280;
        Eye.HalfHeight *= height / 1280;
    }
}
