using System.Globalization;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>How a letter behaves where lines may end.</summary>
[Flags]
internal enum LetterTraits : byte
{
    None = 0,
    IsSpace = 1,

    /// <summary>Lines may end before and after it, as between Chinese characters.</summary>
    IsWide = 2,
    NeverFirst = 4,
    NeverLast = 8,

    /// <summary>A space at which no line ends.</summary>
    IsFirm = 16,

    /// <summary>Arabic, Hebrew and their kin.</summary>
    RunsLeft = 32,
    IsKnown = 128,
}

/// <summary>A letter of a font: where it comes from, and how far the next one stands, as a share of the size.</summary>
internal readonly record struct Letter(float Advance, ushort Shape, byte Face, LetterTraits Traits);

/// <summary>How a letter is painted. All lengths are real pixels.</summary>
/// <param name="Thickness">Of the pen that runs round it.</param>
/// <param name="Frame">The thickness for which the picture leaves room, so that letter and outline have pictures of one size.</param>
/// <param name="Drop">How far an outline also reaches down; its letter leaves room for it.</param>
internal readonly record struct Brushwork(float Size, float Thickness, float Frame, float Drop, bool IsOutline, bool IsSlanted);

/// <summary>
/// The picture of a letter in the atlas, and where its lower left corner lies, seen from the pen on the line. All in pixels.
/// </summary>
internal readonly record struct Glyph(short X, short Y, short Width, short Height, short Left, short Bottom, bool IsPainted = true);

/// <summary>
/// Pictures of letters, painted when they are first needed at the size in which they are seen. They lie in one texture that grows;
/// places in it are pixels and stay as they are, until it is so large that all begins anew.
/// </summary>
public sealed class GlyphAtlas(Device? device = null)
{
    public const int Steps = 4;
    private const int Width = 1024;
    private const int FirstHeight = 256;
    private const int LargestHeight = 8192;

    /// <summary>Milliseconds. Who has walked through many sizes fills it in minutes, what is on show at once in no time.</summary>
    private const int SoonFull = 5000;

    private const int Measured = 1000;

    /// <summary>Has no width, and nothing is seen of it.</summary>
    private const int Joiner = 0x200D;

    /// <summary>Text whose size is at work has another look in each frame.</summary>
    private const int MostLooks = 4000;

    /// <summary>Letters have the colour of their text: of a picture only this is left.</summary>
    private static readonly SKColorFilter Brightness = SKColorFilter.CreateLumaColor();

    private sealed class Shelf
    {
        public int Y, Height, Used;
    }

    private readonly Dictionary<SKTypeface, LetterTable> tables = [];
    private readonly Dictionary<(int Face, Brushwork Look), GlyphSet> sets = [];
    private readonly List<SKTypeface> faces = [];
    private readonly List<SKFont> measures = [];
    private readonly List<Shelf> shelves = [];
    private Texture? before;
    private long begun = Environment.TickCount64;
    private SKBitmap sheet = new(new SKImageInfo(256, 256, SKColorType.Alpha8, SKAlphaType.Premul));

    /// <summary>Shown with the "text" shader. Another one after it has grown.</summary>
    public Texture Texture { get; private set; } = new(Width, FirstHeight, null, TextureFormat.Gray);

    /// <summary>Rises when all pictures were thrown away: what was laid out before has to be laid out again.</summary>
    public int Generation { get; private set; }

    /// <summary>
    /// There is more on show than it has room for: letters do without pictures for parts of a pixel, or all would begin anew in each frame.
    /// </summary>
    internal bool IsCrowded { get; private set; }

    /// <summary>
    /// For what was laid out in that generation: in the frame in which all begins anew, some texts still show the old pictures.
    /// </summary>
    internal Texture TextureOf(int generation) => generation == Generation - 1 && before is not null ? before : Texture;

    /// <summary>Of the fonts for other languages many have only some Chinese characters: a line would be a medley.</summary>
    private string Reader => device?.Language switch { "Japanese" => "ja", "ChineseTraditional" => "zh-TW", _ => "zh-CN" };

    internal LetterTable TableOf(SKTypeface font)
    {
        if (!tables.TryGetValue(font, out var table)) tables[font] = table = new(this, font);
        return table;
    }

    /// <summary>The letters of a face painted in one way; holds until the next <see cref="Generation"/>.</summary>
    internal GlyphSet SetOf(int face, in Brushwork look)
    {
        if (sets.TryGetValue((face, look), out var set)) return set;
        if (sets.Count == MostLooks) Forget();
        return sets[(face, look)] = new(this, face, look);
    }

    internal Letter Measure(SKTypeface font, int rune)
    {
        // The tone of a hand stands behind it, and would be a square here. So would what only tells how to set others: names come with such
        // marks from phones, long words with hyphens for the end of a line.
        if (rune is >= 0x1F3FB and <= 0x1F3FF || CharUnicodeInfo.GetUnicodeCategory(rune) == UnicodeCategory.Format) rune = Joiner;
        var number = NumberOf(font);
        if (!measures[number].ContainsGlyph(rune) && SKFontManager.Default.MatchCharacter(null, SKFontStyle.Normal, [Reader], rune) is { } other)
            number = NumberOf(other);
        var shape = measures[number].GetGlyph(rune);
        ReadOnlySpan<ushort> one = [shape];
        Span<float> widths = stackalloc float[1];
        measures[number].GetGlyphWidths(one, widths, []);
        return new(widths[0] / Measured, shape, (byte)number, LetterTraits.IsKnown);
    }

    private int NumberOf(SKTypeface face)
    {
        for (var i = 0; i < faces.Count; i++)
            if (ReferenceEquals(faces[i], face) || faces[i].Handle == face.Handle) return i;
        if (faces.Count == byte.MaxValue) return 0;
        faces.Add(face);
        measures.Add(new(face, Measured) { Hinting = SKFontHinting.None, Subpixel = true, LinearMetrics = true });
        return faces.Count - 1;
    }

    internal Glyph Paint(int face, ushort shape, int step, in Brushwork look)
    {
        using var font = new SKFont(faces[face], look.Size) { Hinting = SKFontHinting.None, Subpixel = true };
        if (look.IsSlanted) font.SkewX = -0.2f;
        using var path = font.GetGlyphPath(shape);
        // Most emoji are pictures.
        var isPicture = path is null || path.IsEmpty;
        var box = isPicture ? BoxOf(font, shape) : path!.TightBounds;
        if (box.IsEmpty) return new(0, 0, 0, 0, 0, 0);

        var reach = look.Frame / 2 + 0.5f;
        var shift = step / (float)Steps;
        var left = (int)MathF.Floor(box.Left + shift - reach);
        var right = (int)MathF.Ceiling(box.Right + shift + reach);
        var top = (int)MathF.Floor(box.Top - reach);
        var bottom = (int)MathF.Ceiling(box.Bottom + reach + look.Drop);
        var width = Math.Min(right - left, Width - 2);
        var height = Math.Min(bottom - top, LargestHeight - 8);
        // An outline beyond all numbers would take the room of other letters.
        if (width <= 0 || height <= 0) return new(0, 0, 0, 0, 0, 0);

        if (sheet.Width < width || sheet.Height < height)
        {
            var size = new SKImageInfo(Math.Max(width, sheet.Width), Math.Max(height, sheet.Height), SKColorType.Alpha8,
                SKAlphaType.Premul);
            sheet.Dispose();
            sheet = new(size);
        }

        using var canvas = new SKCanvas(sheet);
        using var pen = new SKPaint
        {
            IsAntialias = true, Color = SKColors.White, StrokeWidth = look.Thickness, StrokeJoin = SKStrokeJoin.Round,
            Style = look.Thickness > 0 && !isPicture ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill,
            ColorFilter = isPicture && !look.IsOutline ? Brightness : null,
        };
        using var picture = isPicture ? SKTextBlob.Create(MemoryMarshal.AsBytes(new ReadOnlySpan<ushort>(in shape)), SKTextEncoding.GlyphId, font) : null;
        canvas.Clear();
        canvas.Translate(shift - left, -top);
        Draw();
        if (look is { IsOutline: true, Drop: > 0 })
        {
            canvas.Translate(0, look.Drop);
            Draw();
        }

        var (x, y) = Room(width, height);
        var pixels = sheet.GetPixelSpan();
        for (var row = 0; row < height; row++)
            pixels.Slice(row * sheet.RowBytes, width).CopyTo(Texture.Pixels.AsSpan((y + height - 1 - row) * Width + x));
        Texture.Apply(y, height);
        return new((short)x, (short)y, (short)width, (short)height, (short)left, (short)-bottom);

        void Draw()
        {
            if (picture is null) canvas.DrawPath(path, pen);
            else canvas.DrawText(picture, 0, 0, pen);
        }
    }

    private static SKRect BoxOf(SKFont font, ushort shape)
    {
        Span<SKRect> boxes = stackalloc SKRect[1];
        font.GetGlyphWidths([shape], [], boxes);
        return boxes[0];
    }

    /// <summary>Finds a free place, with an empty pixel to the right and above.</summary>
    private (int X, int Y) Room(int width, int height)
    {
        // Heights in steps, so that letters of one text share shelves.
        var needed = (height + 1 + 3) / 4 * 4;
        var top = 1;
        foreach (var shelf in shelves)
        {
            top = shelf.Y + shelf.Height;
            if (shelf.Height != needed || shelf.Used + width + 1 > Width) continue;
            var x = shelf.Used;
            shelf.Used += width + 1;
            return (x, shelf.Y);
        }

        if (top + needed > Texture.Height && !Grow(top + needed))
        {
            Forget();
            return Room(width, height);
        }

        shelves.Add(new() { Y = top, Height = needed, Used = width + 2 });
        return (1, top);
    }

    private bool Grow(int needed)
    {
        var height = Texture.Height;
        while (height < needed) height *= 2;
        if (height > LargestHeight) return false;
        var pixels = new byte[Width * height];
        Texture.Pixels.CopyTo(pixels, 0);
        Texture = new(Width, height, pixels, TextureFormat.Gray);
        return true;
    }

    private void Forget()
    {
        var now = Environment.TickCount64;
        IsCrowded = now - begun < SoonFull;
        begun = now;
        sets.Clear();
        shelves.Clear();
        before = Texture;
        Texture = new(Width, FirstHeight, null, TextureFormat.Gray);
        Generation++;
    }
}

public sealed partial class Device
{
    private GlyphAtlas? glyphs;

    /// <summary>The letters that all worlds show.</summary>
    public GlyphAtlas Glyphs => glyphs ?? LazyInitializer.EnsureInitialized(ref glyphs, () => new(this));
}
