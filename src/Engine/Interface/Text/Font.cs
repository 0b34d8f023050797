using System.Collections.Concurrent;
using SkiaSharp;

namespace Engine;

/// <summary>
/// A family of letters: an installed one by name, or one from a file. Letters that it lacks come from other installed fonts.
/// </summary>
public sealed class Font : Asset
{
    /// <summary>Round letters first: most Linux desktops have the first family, Windows with an office the second, macOS the third.</summary>
    private static readonly string[] Usual = ["URW Gothic", "Century Gothic", "Avenir Next", "DejaVu Sans", "Segoe UI"];

    private static readonly ConcurrentDictionary<string, SKTypeface?> Installed = new();

    /// <summary>By their content. Letters are kept for good, and whoever opens a page again and again reads its font each time.</summary>
    private static readonly ConcurrentDictionary<Hash128, SKTypeface?> Files = new();

    private static readonly Lazy<SKTypeface> Default =
        new(() => Usual.Select(Find).FirstOrDefault(face => face is not null) ?? SKTypeface.Default);

    /// <summary>Empty for the client's usual letters.</summary>
    [Stored] private string family = "";
    [Stored] private byte[] file = [];
    private SKTypeface? face;

    /// <summary>For the loader.</summary>
    public Font() { }

    public Font(string family) => this.family = family;

    public Font(byte[] file) => this.file = file;

    public string Family => family;

    /// <summary>How far the next letter stands from this one, in the units of the size.</summary>
    public static float Advance(Font? font, int rune, float size) =>
        TextGenerator.AdvanceOf(World.Current.Device.Glyphs, FaceOf(font), rune, size);

    internal static SKTypeface FaceOf(Font? font) => font is null ? Default.Value : font.face ??= font.Load();

    private SKTypeface Load() =>
        (file.Length > 0 ? Files.GetOrAdd(Hash128.Of(file), static (_, file) => SKTypeface.FromData(SKData.CreateCopy(file)), file)
            : family.Length > 0 ? Find(family) : null) ?? Default.Value;

    private static SKTypeface? Find(string family) => Installed.GetOrAdd(family, static family =>
    {
        var style = new SKFontStyle(SKFontStyleWeight.SemiBold, SKFontStyleWidth.Normal, SKFontStyleSlant.Upright);
        var found = SKFontManager.Default.MatchFamily(family, style);
        return found?.FamilyName == family ? found : null;
    });
}
