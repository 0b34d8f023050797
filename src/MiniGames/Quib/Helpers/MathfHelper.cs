using System.Globalization;

namespace Quib;

/// <summary>Short texts for large numbers, and the like.</summary>
public static class MathfHelper
{
    private const float Thousand = 1e3f;
    private const float Million = 1e6f;

    /// <summary>2,34K: cut, not rounded.</summary>
    public static string KMFormart2(float value) => Shorten(value, 100, "");

    /// <summary>2,34 K.</summary>
    public static string KMFormart2Vriant(float value) => Shorten(value, 100, " ");

    /// <summary>2,3K.</summary>
    public static string KMFormart1(float value) => Shorten(value, 10, "");

    /// <summary>2K.</summary>
    public static string KMFormart0(float value) => Shorten(value, 1, "");

    /// <summary>Down to a multiple of a step.</summary>
    public static int NumFormat(float value, float mult, int Section) => Section * (int)MathF.Floor(value * mult / Section);

    /// <summary>A root that keeps the sign.</summary>
    public static float Root(float d, float intensity) => MathF.CopySign(MathF.Pow(MathF.Abs(d), 1 / intensity), d);

    private static string Shorten(float value, int parts, string gap)
    {
        var text = value > Million ? Cut(Million) + gap + "M" : value > Thousand ? Cut(Thousand) + gap + "K" : Plain(value);
        return text.Replace('.', ',');

        string Cut(float unit) => Plain(MathF.Floor(value / (unit / parts)) / parts);

        static string Plain(float number) => number.ToString("G7", CultureInfo.InvariantCulture);
    }
}
