namespace Engine;

public enum FogKind
{
    None,

    /// <summary>Grows evenly between two distances.</summary>
    Linear,

    /// <summary>Thickens by density.</summary>
    Exponential,
}

/// <summary>The light, sky and air of a world; at first those of a warm afternoon.</summary>
[Stored]
public sealed class Surroundings
{
    public Color SkyTop = Color.Rgb(0x4DB4F5);

    /// <summary>At the horizon. Fog looks best in the same colour.</summary>
    public Color SkyLow = Color.Rgb(0xD6F2FF);

    /// <summary>What the sky adds where the sun does not shine.</summary>
    public Color Shade = Color.Rgb(0xA9A9E4);

    /// <summary>What the ground throws back from below.</summary>
    public Color Bounce = Color.Rgb(0xB7A58C);

    public Color Sun = new(1.13f, 1.08f, 1);

    /// <summary>From the things towards the sun.</summary>
    public Vector3 ToSun = new(-0.55f, 0.85f, -0.8f);

    public bool HasShadows = true;

    /// <summary>0 to 1.</summary>
    public float ShadowStrength = 1;

    /// <summary>How wide the edge of a shadow is.</summary>
    public float ShadowSoftness = 0.1f;

    /// <summary>How far from the camera there are shadows.</summary>
    public float ShadowDistance = 60;

    public FogKind Fog;
    public Color FogColor = Color.Rgb(0xD6F2FF);
    public float FogStart = 20;
    public float FogEnd = 80;
    public float FogDensity = 0.01f;

    /// <summary>Takes the place of the sky's two colours.</summary>
    public Material? Sky;

    /// <summary>One colour for all light that does not come from the sun; parts may exceed 1.</summary>
    public Color Ambient
    {
        get => Color.Lerp(Shade, Bounce, 0.5f);
        set => Shade = Bounce = value;
    }
}
