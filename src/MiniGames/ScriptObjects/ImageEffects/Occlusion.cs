namespace DiviveZeri.lib_Ordwin.ImageEffects;

/// <summary>
/// Darkens corners and what lies close together, before what is clear is drawn. The camera must know its depth, see <see cref="SetCameraDepth"/>.
/// </summary>
[Requires(typeof(Camera))]
public class Occlusion : Component, IPictureHook
{
    /// <summary>0 to 3.</summary>
    public float Intensity = 1;

    /// <summary>0 to 3.</summary>
    public float BlurAmount = 1;

    /// <summary>0 to 1.</summary>
    public float Radius = 1;

    /// <summary>0 to 4.</summary>
    public float Area = 1;

    public bool FastMode;
    public Material? material;
    public Camera? cam;

    public PictureStage PictureStage => material == null ? PictureStage.None : Stage;

    protected virtual PictureStage Stage => PictureStage.Solids;

    public void OnPicture(RenderTexture source, RenderTexture destination)
    {
        var drawing = World.Drawing;
        var values = material!.Values;
        values.Set("_Intensity", Intensity);
        values.Set("_BlurAmount", BlurAmount);
        values.Set("_Radius", Radius * 0.5f);
        values.Set("_Area", Area + 0.1f);
        values.Set("_Lens", SetCameraDepth.LensOf(cam!));
        material.SetKeyword("FAST", FastMode);

        RenderTexture full = Borrow(1), half = Borrow(2), quarter = Borrow(4);
        Step(source, full, 0);
        Step(full, half, 1);
        Step(half, quarter, 1);
        values.Set("_BlurTex", quarter);
        Step(source, destination, 2);
        foreach (var picture in (RenderTexture[])[full, half, quarter]) drawing.GiveBack(picture);

        RenderTexture Borrow(int part) => drawing.Borrow(Math.Max(1, source.Width / part), Math.Max(1, source.Height / part));

        void Step(Texture from, RenderTexture to, int pass)
        {
            values.Set("_Pass", pass);
            drawing.Copy(from, to, material);
        }
    }

    protected override void OnCreate() => cam = Get<Camera>();
}

/// <summary>The same once everything is drawn.</summary>
public sealed class Occlusion_Transparent : Occlusion
{
    protected override PictureStage Stage => PictureStage.All;
}
