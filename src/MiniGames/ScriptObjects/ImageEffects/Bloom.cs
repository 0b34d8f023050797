/*
 * Adds a glow to a picture by shrinking it in steps and combining the steps again on the way back
 * up. OnPicture first lets SetValues fill the material, then draws into borrowed pictures with
 * four shader passes: 0 for the first half-size picture, 1 for each further step down, 2 for each
 * step up, and 3 to join the result with the source. Both chains of pictures go back once the
 * destination is drawn.
 */
namespace DiviveZeri.lib_Ordwin.ImageEffects;

/// <summary>Lets the light of bright things spill over, once everything is drawn.</summary>
public class Bloom : Component, IPictureHook
{
    private const int MostLevels = 9;

    public bool SetBloomIterations;

    /// <summary>2 to 9.</summary>
    public int BloomIterations = 5;

    /// <summary>0 to 1: how far the light spreads.</summary>
    public float BloomDiffusion = 1;

    public Color BloomColor = Color.White;
    public float BloomAmount = 1;

    /// <summary>How bright something must be.</summary>
    public float BloomThreshold = 1;

    /// <summary>0 to 1: what is a little darker glows a little.</summary>
    public float BloomSoftness;

    public Material? material;

    [NotStored] public float knee;

    /// <summary>Pictures hold no more than white here.</summary>
    [NotStored] public bool rgbm = true;

    [NotStored] public Vector4 bloomData;

    /// <summary>
    /// Weights of red, green and blue in the brightness of linear light. They add up to 1, so white
    /// has brightness 1.
    /// </summary>
    private static readonly Vector3 lm = new(0.2126f, 0.7152f, 0.0722f);

    private readonly RenderTexture?[] down = new RenderTexture?[MostLevels];
    private readonly RenderTexture?[] up = new RenderTexture?[MostLevels];

    /// <summary>
    /// Reports None without a material, which SetValues and Step take for granted.
    /// </summary>
    public virtual PictureStage PictureStage => material == null || (BloomDiffusion == 0 && BloomAmount == 0) ? PictureStage.None : Stage;

    protected virtual PictureStage Stage => PictureStage.All;

    public void OnPicture(RenderTexture source, RenderTexture destination)
    {
        var drawing = World.Drawing;
        SetValues();
        var levels = CountLevels(source.Width, source.Height);
        for (var i = 0; i < levels; i++)
        {
            // Each level has half the size of the one before, and at least one pixel: 1920 by 1080
            // starts at 960 by 540.
            var width = Math.Max(1, source.Width >> (i + 1));
            var height = Math.Max(1, source.Height >> (i + 1));
            down[i] = drawing.Borrow(width, height);
            up[i] = drawing.Borrow(width, height);
        }

        Step(source, down[0]!, 0);
        for (var i = 0; i < levels - 1; i++) Step(down[i]!, down[i + 1]!, 1);
        // The smallest picture starts the way up, and each later step takes the result of the one
        // below it. With a single level neither loop runs, and the last pass uses down[0] instead
        // of up[0].
        for (var i = levels - 2; i >= 0; i--) Step(down[i]!, up[i]!, 2, i == levels - 2 ? down[levels - 1] : up[i + 1]);
        Step(source, destination, 3, levels == 1 ? down[0] : up[0]);
        for (var i = 0; i < levels; i++)
        {
            drawing.GiveBack(down[i]!);
            drawing.GiveBack(up[i]!);
        }
    }

    /// <summary>How often the picture is halved.</summary>
    public int CountLevels(int width, int height) =>
        SetBloomIterations ? Math.Clamp(BloomIterations, 1, MostLevels) : Math.Clamp((int)(MathF.Log2(Math.Max(width / 2, height / 2)) - 1), 1, MostLevels);

    /// <summary>Gives the material what its shader needs.</summary>
    public void SetValues()
    {
        var color = new Vector3(Linear(BloomColor.R), Linear(BloomColor.G), Linear(BloomColor.B));
        var light = Vector3.Dot(color, lm);
        // Dividing by the brightness keeps the hue but not the darkness of the colour: pure red
        // has 0.2126, so its red becomes about 4.7. Black would divide by zero and counts as
        // white.
        var tint = light > 0 ? new Vector4(color, BloomColor.A) / light : Vector4.One;
        var threshold = Linear(BloomThreshold);
        knee = threshold * BloomSoftness;
        // With threshold 1 and softness 0.5 the knee is 0.5 and this holds 1, 0.5, 1 and about
        // 0.5. The small addend keeps the last value finite when the softness is 0.
        bloomData = new(threshold, threshold - knee, 2 * knee, 1 / (4 * knee + 0.0001f));
        material!.Values.Set("_BlurAmount", Maths.Blend(0.05f, 0.95f, BloomDiffusion));
        material.Values.Set("_BloomColor", tint * BloomAmount);
        material.Values.Set("_BloomData", bloomData);
        material.SetKeyword("_USE_RGBM", rgbm);
    }

    /// <summary>
    /// The sRGB curve, from shown to linear values: 0.5 becomes about 0.214. Near black it is a
    /// straight line.
    /// </summary>
    private static float Linear(float shown) => shown <= 0.04045f ? shown / 12.92f : MathF.Pow((shown + 0.055f) / 1.055f, 2.4f);

    private void Step(Texture from, RenderTexture to, int pass, Texture? with = null)
    {
        material!.Values.Set("_Pass", pass);
        // The values stay in the material between steps, so a step without a second picture leaves
        // the former one set.
        if (with != null) material.Values.Set("_BloomTex", with);
        World.Drawing.Copy(from, to, material);
    }
}

/// <summary>The same before what is clear is drawn.</summary>
public sealed class Bloom_Opaque : Bloom
{
    protected override PictureStage Stage => PictureStage.Solids;
}
