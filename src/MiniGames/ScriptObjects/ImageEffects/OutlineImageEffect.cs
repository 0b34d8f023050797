/*
 * Draws outlines by copying the picture through a material that is told the camera's lens and the
 * thresholds for depth and normals. UpdateShader writes the settings into the material, at the
 * start and whenever it is called; OnPicture only renews the lens, so a changed field has no
 * effect until UpdateShader runs.
 */
namespace DiviveZeri.lib_Ordwin.ImageEffects;

/// <summary>Draws a line round everything. The camera must know its depth, see <see cref="SetCameraDepth"/>.</summary>
[Requires(typeof(Camera))]
public class OutlineImageEffect : Component, IPictureHook
{
    /// <summary>Lines are as thick as told on a screen of this height.</summary>
    private const float UsualHeight = 1280;

    public Color edgeColor = Color.White;
    public Color edgeNormalColor = Color.White;
    public bool iScaleWithResolusion = true;

    /// <summary>0 to 5.</summary>
    public float thickness = 1;

    [NotStored] public float thickness2 = 1;

    public bool useDepth = true;
    public bool useNormals;
    public float minDepthThreshold;
    public float maxDepthThreshold = 0.25f;
    public float minNormalsThreshold;
    public float maxNormalsThreshold = 0.25f;
    public Material? material;
    public Camera? _camera;

    public PictureStage PictureStage => material == null ? PictureStage.None : PictureStage.Solids;

    public void OnPicture(RenderTexture source, RenderTexture destination)
    {
        // Looks for the camera here too, in case none is set when a picture comes.
        if (_camera == null) _camera = Get<Camera>();
        material!.Values.Set("_Lens", SetCameraDepth.LensOf(_camera!));
        World.Drawing.Copy(source, destination, material);
    }

    /// <summary>To be called after its values were changed.</summary>
    public void UpdateShader()
    {
        if (material == null) return;
        // Follows the screen height at the time of the call, but never goes below 1: thickness 1
        // gives 2 at height 2560 and stays 1 at 640. Without iScaleWithResolusion the plain
        // thickness is used, without that lower bound.
        thickness2 = MathF.Max(1, thickness * World.Device.ScreenSize.Y / UsualHeight);
        material.SetKeyword("OUTLINE_USE_DEPTH", useDepth);
        material.SetKeyword("OUTLINE_USE_NORMALS", useNormals);
        material.Values.Set("_EdgeColor", edgeColor);
        material.Values.Set("_EdgeNormalColor", edgeNormalColor);
        material.Values.Set("_Thickness", iScaleWithResolusion ? thickness2 : thickness);
        // Depth thresholds are given in thousandths, so 0.25 reaches the shader as 0.00025; those
        // for normals go unscaled.
        material.Values.Set("_DepthThresholds", new Vector4(minDepthThreshold, maxDepthThreshold, 0, 0) * 0.001f);
        material.Values.Set("_NormalsThresholds", new Vector4(minNormalsThreshold, maxNormalsThreshold, 0, 0));
    }

    protected override void OnStart()
    {
        _camera = Get<Camera>();
        UpdateShader();
    }
}
