/*
 * Keeps a colour as four floats and turns it into other forms: packed vertex bytes, hex digits, a
 * Vector4, or hue, saturation and value. The operators work on all four parts, opacity included,
 * and clamp nothing, so sums and blends may leave 0 to 1. Parts are brought back into that range
 * on the way to bytes, in Packed and Byte, which round alike. TryParse goes the other way, from
 * hex digits through Rgb or from a name in Names.
 */
using System.Globalization;
using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>Red, green, blue and opacity, usually 0 to 1, as the screen shows them.</summary>
public record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    /// <summary>
    /// Equal to default(Color), since the opacity of 1 above counts only where the constructor is
    /// called.
    /// </summary>
    public static readonly Color Clear = new(0, 0, 0, 0);

    /// <summary>From 0xRRGGBB.</summary>
    public static Color Rgb(int value, float opacity = 1) =>
        new((value >> 16 & 255) / 255f, (value >> 8 & 255) / 255f, (value & 255) / 255f, opacity);

    /// <summary>Red in the lowest byte, as vertices carry it.</summary>
    public readonly uint Packed
    {
        get
        {
            // All four parts at once: sprites ask for it many thousand times a frame.
            var parts = Vector128.Min(Vector128.Max(Vector128.Create(R, G, B, A), Vector128<float>.Zero), Vector128<float>.One);
            // The added half makes the cut to whole numbers round to the nearest: 0.5 becomes
            // 127.5 + 0.5 = 128. No part exceeds 255 after the clamp, so narrowing to 16 and then
            // 8 bits loses nothing.
            var whole = Vector128.ConvertToInt32(parts * 255 + Vector128.Create(0.5f)).AsUInt32();
            var halves = Vector128.Narrow(whole, whole);
            return Vector128.Narrow(halves, halves).AsUInt32().ToScalar();
        }
    }

    public static Color Unpack(uint value) =>
        new((value & 255) / 255f, (value >> 8 & 255) / 255f, (value >> 16 & 255) / 255f, (value >> 24) / 255f);

    public readonly Color Fade(float opacity) => this with { A = opacity };

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    /// <summary>
    /// Scales opacity too: White * 0.5f is a grey at half opacity. Fade changes opacity alone.
    /// </summary>
    public static Color operator *(Color a, float b) => new(a.R * b, a.G * b, a.B * b, a.A * b);

    public static Color operator +(Color a, Color b) => new(a.R + b.R, a.G + b.G, a.B + b.B, a.A + b.A);

    public static Color operator -(Color a, Color b) => new(a.R - b.R, a.G - b.G, a.B - b.B, a.A - b.A);

    public static implicit operator Vector4(Color color) => new(color.R, color.G, color.B, color.A);

    /// <summary>
    /// Animated reaches both conversions through Expression.Convert, which looks them up at run
    /// time, so removing one still builds but fails there.
    /// </summary>
    public static implicit operator Color(Vector4 value) => new(value.X, value.Y, value.Z, value.W);

    /// <summary>The share may lie outside 0 to 1.</summary>
    public static Color Lerp(Color from, Color to, float share) => from + (to - from) * share;

    /// <summary>All three from 0 to 1.</summary>
    public static Color FromHsv(float hue, float saturation, float value)
    {
        float Part(float n)
        {
            // Hue in sixths, shifted for each part. Pure green, hue 1/3, gives k = 1 for red and 3
            // for blue, which both lose the full saturation, and 5 for green, which loses nothing.
            var k = (n + hue * 6) % 6;
            return value - value * saturation * Math.Clamp(MathF.Min(k, 4 - k), 0, 1);
        }

        return new(Part(5), Part(3), Part(1));
    }

    public readonly (float Hue, float Saturation, float Value) ToHsv()
    {
        var most = MathF.Max(R, MathF.Max(G, B));
        var least = MathF.Min(R, MathF.Min(G, B));
        var range = most - least;
        if (range == 0) return (0, 0, most);
        // Counted in sixths from red at 0, green at 2 and blue at 4. Red with some blue comes out
        // negative, as -0.5 for (1, 0, 0.5), which Repeat wraps to about 0.917.
        var hue = most == R ? (G - B) / range : most == G ? 2 + (B - R) / range : 4 + (R - G) / range;
        return (Maths.Repeat(hue / 6, 1), range / most, most);
    }

    /// <summary>Reads "#RGB", "#RRGGBB", "#RRGGBBAA" and the common colour names.</summary>
    public static bool TryParse(string? text, out Color color)
    {
        color = White;
        if (string.IsNullOrEmpty(text)) return false;
        if (text[0] != '#') return Names.TryGetValue(text.ToLowerInvariant(), out color);
        var digits = text[1..];
        // Short forms double each digit: "F80" becomes "FF8800". A fourth digit is opacity.
        if (digits.Length is 3 or 4) digits = string.Concat(digits.Select(digit => $"{digit}{digit}"));
        if (digits.Length == 6) digits += "FF";
        if (digits.Length != 8 || !uint.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value))
            return false;
        // The lowest byte is opacity; the shift drops it and leaves 0xRRGGBB for Rgb.
        color = Rgb((int)(value >> 8), (value & 255) / 255f);
        return true;
    }

    /// <summary>"RRGGBB", or "RRGGBBAA" with opacity.</summary>
    public readonly string ToHtml(bool withOpacity = false) =>
        $"{Byte(R):X2}{Byte(G):X2}{Byte(B):X2}{(withOpacity ? Byte(A).ToString("X2", CultureInfo.InvariantCulture) : "")}";

    /// <summary>
    /// Must stay below White and Black, because static fields are set in the order they are
    /// written. Keys are lower case, as TryParse looks them up.
    /// </summary>
    private static readonly Dictionary<string, Color> Names = new()
    {
        ["white"] = White, ["black"] = Black, ["red"] = Rgb(0xFF0000), ["green"] = Rgb(0x008000), ["blue"] = Rgb(0x0000FF),
        ["yellow"] = Rgb(0xFFFF00), ["orange"] = Rgb(0xFFA500), ["purple"] = Rgb(0x800080), ["grey"] = Rgb(0x808080),
        ["gray"] = Rgb(0x808080), ["cyan"] = Rgb(0x00FFFF), ["aqua"] = Rgb(0x00FFFF), ["magenta"] = Rgb(0xFF00FF),
        ["fuchsia"] = Rgb(0xFF00FF), ["lime"] = Rgb(0x00FF00), ["brown"] = Rgb(0xA52A2A), ["silver"] = Rgb(0xC0C0C0),
        ["maroon"] = Rgb(0x800000), ["navy"] = Rgb(0x000080), ["olive"] = Rgb(0x808000), ["teal"] = Rgb(0x008080),
        ["darkblue"] = Rgb(0x0000A0), ["lightblue"] = Rgb(0xADD8E6),
    };

    private static uint Byte(float part) => (uint)(Math.Clamp(part, 0, 1) * 255 + 0.5f);
}
