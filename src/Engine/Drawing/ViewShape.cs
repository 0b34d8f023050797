namespace Engine;

/// <summary>Tells what a camera can see, and finds the smallest area round everything whose shadow it can see.</summary>
internal sealed class ViewShape
{
    private readonly Plane[] sides = new Plane[6];
    private Matrix4x4 toLight;
    private Vector3 viewMin, viewMax, casterMin, casterMax;
    private bool hasSides;

    public bool HasShadows { get; private set; }

    public void Start(Camera? camera)
    {
        hasSides = camera is not null;
        HasShadows = camera is { World.Drawing.Surroundings: { HasShadows: true, ShadowStrength: > 0 } };
        casterMin = new(float.MaxValue);
        casterMax = new(float.MinValue);
        if (camera is null) return;
        var m = camera.ViewMatrix * camera.ProjectionMatrix;
        var x = Column(m.M11, m.M21, m.M31, m.M41);
        var y = Column(m.M12, m.M22, m.M32, m.M42);
        var z = Column(m.M13, m.M23, m.M33, m.M43);
        var w = Column(m.M14, m.M24, m.M34, m.M44);
        Span<Vector4> all = [w + x, w - x, w + y, w - y, w + z, w - z];
        for (var i = 0; i < sides.Length; i++) sides[i] = Plane.Normalize(new(all[i]));
        if (HasShadows) StartShadows(camera, camera.World.Drawing.Surroundings);
    }

    /// <summary>Unseen alone means that nothing of it shows.</summary>
    public DrawTraits Look(in Bounds bounds, in Matrix4x4 matrix, bool castsShadow)
    {
        if (!hasSides || bounds.IsEmpty) return DrawTraits.None;
        var center = Vector3.Transform(bounds.Center, matrix);
        var scale = MathF.Max(
            matrix.M11 * matrix.M11 + matrix.M12 * matrix.M12 + matrix.M13 * matrix.M13,
            MathF.Max(
                matrix.M21 * matrix.M21 + matrix.M22 * matrix.M22 + matrix.M23 * matrix.M23,
                matrix.M31 * matrix.M31 + matrix.M32 * matrix.M32 + matrix.M33 * matrix.M33));
        var radius = MathF.Sqrt(scale * bounds.Size.LengthSquared()) / 2;
        var traits = castsShadow && HasShadows && MayShade(center, radius) ? DrawTraits.CastsShadow : DrawTraits.None;
        foreach (ref readonly var side in sides.AsSpan())
            if (Plane.DotCoordinate(side, center) < -radius) return traits | DrawTraits.Unseen;
        return traits;
    }

    /// <summary>From the world into the shadow map: -1 to 1 each way. Null when nothing casts a shadow into the view.</summary>
    /// <param name="texels">Width of the map.</param>
    public Matrix4x4? ShadowMatrix(int texels)
    {
        var min = Vector3.Max(viewMin, casterMin);
        var max = Vector3.Min(viewMax, casterMax);
        if (!HasShadows || min.X >= max.X || min.Y >= max.Y) return null;
        // Sizes in steps and places in whole texels: else shadows would crawl whenever anything moves.
        var size = MathF.Pow(1.2f, MathF.Ceiling(MathF.Log(MathF.Max(max.X - min.X, max.Y - min.Y) * 1.04f, 1.2f)));
        var texel = size / texels;
        var center = new Vector2(MathF.Round((min.X + max.X) / 2 / texel), MathF.Round((min.Y + max.Y) / 2 / texel)) * texel;
        // What is lit lies behind what casts.
        return toLight
            * Matrix4x4.CreateTranslation(-center.X, -center.Y, -casterMin.Z)
            * Matrix4x4.CreateScale(2 / size, 2 / size, 2 / MathF.Max(viewMax.Z - casterMin.Z, 0.01f))
            * Matrix4x4.CreateTranslation(0, 0, -1);
    }

    private static Vector4 Column(float a, float b, float c, float d) => new(a, b, c, d);

    private void StartShadows(Camera camera, Surroundings look)
    {
        Matrix4x4.Invert(Matrix4x4.CreateFromQuaternion(Rotation.Towards(-look.ToSun)), out toLight);
        viewMin = new(float.MaxValue);
        viewMax = new(float.MinValue);
        var far = MathF.Min(camera.Far, look.ShadowDistance);
        for (var corner = 0; corner < 8; corner++)
        {
            var place = Vector3.Transform(camera.ViewToWorld(new(corner & 1, corner >> 1 & 1, corner < 4 ? camera.Near : far)), toLight);
            viewMin = Vector3.Min(viewMin, place);
            viewMax = Vector3.Max(viewMax, place);
        }
    }

    /// <summary>Widens the area by one thing, if its shadow can fall into the view.</summary>
    private bool MayShade(Vector3 center, float radius)
    {
        var place = Vector3.Transform(center, toLight);
        var min = place - new Vector3(radius);
        var max = place + new Vector3(radius);
        if (max.X < viewMin.X || max.Y < viewMin.Y || min.X > viewMax.X || min.Y > viewMax.Y || min.Z > viewMax.Z) return false;
        casterMin = Vector3.Min(casterMin, min);
        casterMax = Vector3.Max(casterMax, max);
        return true;
    }
}
