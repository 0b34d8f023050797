using System.Collections;

namespace Curbline;

using Curbline.Gourdle;

/// <summary>Looks down at the lot, and shows every level as large as it can.</summary>
[Order(-20)]
public sealed class CameraController : Component
{
    private static readonly PerGame<Camera> sharedMainCamera = new();

    private const float StartView = 45, View = 50;
    private const float SwingSeconds = 0.5f;
    private const float ZoomSeconds = 1.5f;

    /// <summary>Seen beside the lot, before and while it is played.</summary>
    private const float MenuMargin = 5, GameMargin = 1;

    private const float Straight = 0.9f;

    /// <summary>It stands so much to the left that cars leave beside the signs, and not below them.</summary>
    private const float Aside = 1.2f;

    /// <summary>So far beyond the middle of the lot it looks: whoever waits behind it is seen below the signs.</summary>
    private const float Beyond = 1.3f;

    private static CameraController instance => Only<CameraController>.Instance!;

    /// <summary>How far it stands aside while a level is played.</summary>
    public float gameYaw = -15;

    /// <summary>The horizontal angle for which levels are framed, in radians.</summary>
    private float hfov;

    public static Camera MainCamera
    {
        get => sharedMainCamera.Value;
        private set => sharedMainCamera.Value = value;
    }

    public static Vector3 Position => MainCamera.Transform.Position;

    public static void Init(Level level)
    {
        var euler = instance.Transform.Euler with { Y = 0 };
        instance.Transform.Position = PositionFor(level, euler, level.Size.x + MenuMargin);
        instance.Transform.Euler = euler;
    }

    public static void ChangeAngleToGamePosition(Level level) =>
        Swing(level, instance.gameYaw, WidthOf(level));

    public static void ChangeAngleToMenuPosition(Level level) => Swing(level, 0, level.Size.x + MenuMargin);

    /// <summary>To where a level fills the picture, without a turn.</summary>
    public static void Move(Level level) =>
        instance.Transform.DOMove(PositionFor(level, instance.Transform.Euler, WidthOf(level)), SwingSeconds).SetEasing(Ease.Type.SineInOut);

    /// <summary>From where something of a width fills the screen from side to side.</summary>
    /// <param name="forward">Where the camera looks.</param>
    public static Vector3 GetCameraPosition(Vector3 centerPoint, float width, Vector3 forward) =>
        centerPoint - forward * (width / (2 * MathF.Tan(instance.hfov / 2)));

    public static bool Sees(Bounds bounds)
    {
        var low = new Vector2(float.MaxValue);
        var high = new Vector2(float.MinValue);
        for (var corner = 0; corner < 8; corner++)
        {
            var seen = MainCamera.WorldToView(new(
                (corner & 1) == 0 ? bounds.Min.X : bounds.Max.X, (corner & 2) == 0 ? bounds.Min.Y : bounds.Max.Y, (corner & 4) == 0 ? bounds.Min.Z
                    : bounds.Max.Z));
            // What reaches behind the camera has left the picture as well.
            if (seen.Z <= 0) return false;
            low = Vector2.Min(low, new(seen.X, seen.Y));
            high = Vector2.Max(high, new(seen.X, seen.Y));
        }

        return high.X > 0 && low.X < 1 && high.Y > 0 && low.Y < 1;
    }

    protected override void OnStart()
    {
        (Only<CameraController>.Instance, MainCamera) = (this, Get<Camera>()!);
        hfov = 2 * MathF.Atan(MathF.Tan(MainCamera.FieldOfView * MathF.PI / 360) * MainCamera.Aspect);
        MainCamera.FieldOfView = StartView;
        Tween.NextFrame(() => Tween.DoFloat(StartView, View, ZoomSeconds, angle => MainCamera.FieldOfView = angle).SetEasing(Ease.Type.BackOut)
            .OnComplete(() => LevelController.Environment.ShowStartPanel()));
    }

    /// <summary>Room for the lot however it is turned; less if it is not.</summary>
    private static float WidthOf(Level level) => (instance.gameYaw == 0 ? Straight : 1) * (new Vector2(level.Size.x, level.Size.y).Length() + GameMargin);

    private static void Swing(Level level, float yaw, float width)
    {
        var euler = instance.Transform.Euler with { Y = yaw };
        instance.Transform.DOMove(PositionFor(level, euler, width), SwingSeconds).SetEasing(Ease.Type.SineInOut);
        instance.StartRoutine(instance.DoRotate(euler));
    }

    private static Vector3 PositionFor(Level level, Vector3 euler, float width) =>
        GetCameraPosition(new(level.Size.x / 2f - (instance.gameYaw == 0 ? 0 : Aside), 0, level.Size.y / 2f + Beyond), width,
            Vector3.Transform(Vector3.UnitZ, Rotation.FromEuler(euler)));

    /// <summary>The short way round.</summary>
    private IEnumerator DoRotate(Vector3 to)
    {
        var from = Transform.Euler;
        if (from.Y > 180) from.Y -= 360;
        for (var time = Clock.Delta; time < SwingSeconds; time += Clock.Delta)
        {
            Transform.Euler = Vector3.Lerp(from, to, Ease.Interpolate(time / SwingSeconds, Ease.Type.SineInOut));
            yield return null;
        }

        Transform.Euler = to;
    }
}
