namespace DiviveZeri.lib_Ordwin.ImageEffects;

/// <summary>Lets effects know how far everything in the picture is.</summary>
[Requires(typeof(Camera))]
public class SetCameraDepth : Component
{
    public bool RenderDepth = true;

    /// <summary>What the camera tells when depth is not asked for.</summary>
    public DepthMode depthTextureMode;

    public void SetCameraDepthCore()
    {
        var camera = Get<Camera>()!;
        camera.DepthMode = RenderDepth ? camera.DepthMode | DepthMode.Depth : depthTextureMode;
    }

    /// <summary>How shaders read the depth: near, far, and 1 for a flat camera.</summary>
    internal static Vector4 LensOf(Camera camera) => new(camera.Near, camera.Far, camera.IsFlat ? 1 : 0, 0);

    protected override void OnEnable() => SetCameraDepthCore();
}
