namespace Toys;

/// <summary>From where a picture is taken.</summary>
/// <param name="Turned">Degrees that the toy is turned away from the camera, towards the sun.</param>
/// <param name="Above">Degrees that the camera looks down.</param>
public sealed record Viewpoint(float Turned = 30, float Above = 14)
{
    private const float Lens = 18;

    /// <summary>What has to be in the picture, in the toy's own space. Without it, the whole toy.</summary>
    public (Vector3 Low, Vector3 High)? Frame { get; init; }

    /// <summary>Head and shoulders of a person.</summary>
    public static readonly Viewpoint Bust = new(14, 5) { Frame = (new(-.72f, .5f, -.5f), new(.72f, 1.96f, .5f)) };

    internal Matrix4x4 Turntable => Matrix4x4.CreateRotationY((180 + Turned) * MathF.PI / 180);

    internal Camera CameraFor(ToyMesh turned)
    {
        var (sin, cos) = MathF.SinCos(Above * MathF.PI / 180);
        var points = Frame is { } frame ? Corners(frame.Low, frame.High) : turned.Vertices.Select(vertex => vertex.Position);
        return Camera.Around(points, new(0, -sin, cos), Lens);
    }

    private IEnumerable<Vector3> Corners(Vector3 low, Vector3 high) =>
        from x in new[] { low.X, high.X }
        from y in new[] { low.Y, high.Y }
        from z in new[] { low.Z, high.Z }
        select Vector3.Transform(new(x, y, z), Turntable);
}

/// <summary>Photographs toys on nothing: tiles, heads on cards, coins, pieces of flat games.</summary>
public static class Portrait
{
    /// <summary>A square picture of <see cref="Toy.Still"/>, clear around the toy.</summary>
    public static SKBitmap Draw(ToyMesh still, int size, Viewpoint view)
    {
        var turned = new ToyMesh();
        turned.Append(still, view.Turntable);

        // Small pictures can afford more samples and need them most.
        var samples = Math.Clamp(640 / size, 3, 8);
        var picture = new Studio(turned, view.CameraFor(turned), size * samples, samples * samples).Shoot(size, samples);
        var bitmap = new SKBitmap(size, size, SKColorType.RgbaF32, SKAlphaType.Premul);
        System.Runtime.InteropServices.MemoryMarshal.AsBytes(picture.AsSpan()).CopyTo(bitmap.GetPixelSpan());
        return bitmap.Copy(SKColorType.Rgba8888);
    }
}
