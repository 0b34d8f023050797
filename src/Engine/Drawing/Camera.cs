namespace Engine;

public enum Clearing
{
    /// <summary>With the world's sky.</summary>
    Sky,
    Color,

    /// <summary>Only the depth: draws over what earlier cameras drew.</summary>
    Depth,
    Nothing,
}

/// <summary>
/// An eye that looks along its z axis. Points on the screen count from the lower left in units of the portrait screen;
/// their z is the distance in front of the camera, negative behind it.
/// </summary>
public sealed class Camera : Component
{
    public bool IsFlat;

    /// <summary>Vertical angle in degrees.</summary>
    public float FieldOfView = 35;

    /// <summary>Half the height that a flat camera sees.</summary>
    public float HalfHeight = 5;

    public float Near = 0.1f;
    public float Far = 500;
    public Clearing Clearing;
    public Color Background = Color.Rgb(0x3A2A63);

    /// <summary>Which layers it sees.</summary>
    public int LayerMask = -1;

    /// <summary>Cameras with a lower depth draw first.</summary>
    public float Depth;

    /// <summary>The first enabled one of these is <see cref="World.MainCamera"/>.</summary>
    public bool IsMain = true;

    /// <summary>The part of the screen or target that it fills, as shares from the lower left.</summary>
    public Rect Area = new(0, 0, 1, 1);

    /// <summary>Draws into this instead of the screen.</summary>
    public RenderTexture? Target;

    /// <summary>Each changes the picture as a whole once all solid things are drawn; it finds it as "_MainTex".</summary>
    public List<Material> SolidEffects = [];

    /// <summary>The same once everything is drawn.</summary>
    public List<Material> Effects = [];

    /// <summary>What its effects need to know beside the picture.</summary>
    public DepthMode DepthMode;

    /// <summary>Width by height; 0 takes that of the screen or target.</summary>
    public float AspectOverride;

    /// <summary>Of the screen or its target.</summary>
    public Vector2 PixelSize => Target is null ? World.Device.ScreenSize : new(Target.Width, Target.Height);

    /// <summary>Of the part that it fills.</summary>
    public Vector2 ViewSize => PixelSize * Area.Size;

    public float Aspect => AspectOverride > 0 ? AspectOverride : ViewSize.X / ViewSize.Y;

    public Matrix4x4 ViewMatrix
    {
        get
        {
            Matrix4x4.Invert(Matrix4x4.CreateFromQuaternion(Transform.Rotation) * Matrix4x4.CreateTranslation(Transform.Position),
                out var view);
            return view;
        }
    }

    /// <summary>Depth comes out as -1 to 1. Whatever a script or a motion that overshoots has set, there is one.</summary>
    public Matrix4x4 ProjectionMatrix
    {
        get
        {
            var angle = float.MinNumber(float.MaxNumber(FieldOfView, 0.01f), 179);
            var near = float.MaxNumber(Near, 0.0001f);
            var projection = IsFlat
                ? Matrix4x4.CreateOrthographicLeftHanded(HalfHeight * 2 * Aspect, HalfHeight * 2, Near, Far)
                : Matrix4x4.CreatePerspectiveFieldOfViewLeftHanded(angle * MathF.PI / 180, Aspect, near, float.MaxNumber(Far, near * 2));
            return projection * new Matrix4x4(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 2, 0, 0, 0, -1, 1);
        }
    }

    /// <summary>0 to 1 across the picture.</summary>
    public Vector3 WorldToView(Vector3 point)
    {
        var view = Vector3.Transform(point, ViewMatrix);
        var (halfWidth, halfHeight) = HalfSizeAt(view.Z);
        return new(view.X / halfWidth / 2 + 0.5f, view.Y / halfHeight / 2 + 0.5f, view.Z);
    }

    /// <summary>Too far away to be drawn.</summary>
    internal bool IsBeyondSight(Vector3 point) => Vector3.Dot(point - Transform.Position, Transform.Forward) > Far;

    public Vector3 ViewToWorld(Vector3 place)
    {
        var (halfWidth, halfHeight) = HalfSizeAt(place.Z);
        var view = new Vector3((place.X - 0.5f) * 2 * halfWidth, (place.Y - 0.5f) * 2 * halfHeight, place.Z);
        return Vector3.Transform(view, Transform.Rotation) + Transform.Position;
    }

    public Vector3 WorldToScreen(Vector3 point)
    {
        var seen = WorldToView(point);
        return new((Area.Min + new Vector2(seen.X, seen.Y) * Area.Size) * PixelSize, seen.Z);
    }

    public Vector3 ScreenToWorld(Vector3 place) =>
        ViewToWorld(new((new Vector2(place.X, place.Y) / PixelSize - Area.Min) / Area.Size, place.Z));

    public Ray ScreenToRay(Vector2 place)
    {
        var near = ScreenToWorld(new(place, Near));
        return new(near, IsFlat ? Transform.Forward : Vector3.Normalize(ScreenToWorld(new(place, Near + 1)) - near));
    }

    /// <summary>Draws one picture into its target with the next frame, although it is switched off.</summary>
    public void TakePicture() => World.Drawing.OrderPicture(this);

    protected override void OnEnable() => World.Drawing.Add(this);

    protected override void OnDisable() => World.Drawing.Remove(this);

    private (float Width, float Height) HalfSizeAt(float distance)
    {
        var height = IsFlat ? HalfHeight : distance * MathF.Tan(FieldOfView * MathF.PI / 360);
        return (height * Aspect, height);
    }
}
