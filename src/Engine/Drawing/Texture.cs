namespace Engine;

public enum TextureFormat
{
    /// <summary>Red, green, blue, opacity; colours already weighted with their opacity.</summary>
    Color,

    /// <summary>One byte a pixel.</summary>
    Gray,
}

/// <summary>A picture in memory, first row at the bottom. Whoever shows it uploads the rows that have changed.</summary>
public class Texture : Asset, IStoredHooks
{
    private const string ApartMark = " pixels";

    /// <summary>No card shows wider or higher ones.</summary>
    internal const int Largest = 16384;

    [Stored] private int width;
    [Stored] private int height;
    [Stored] private byte[] pixels = [];
    [Stored] private TextureFormat format;
    private Func<byte[]>? source;

    /// <summary>For the loader.</summary>
    public Texture() { }

    public Texture(int width, int height, byte[]? pixels = null, TextureFormat format = TextureFormat.Color)
    {
        this.width = width;
        this.height = height;
        this.format = format;
        this.pixels = pixels ?? new byte[Size];
        if (this.pixels.Length != Size)
            throw new ArgumentException($"{width} x {height} pixels take {Size} bytes, not {this.pixels.Length}.", nameof(pixels));
    }

    /// <summary>Has pixels only when somebody asks for them, and they are clear.</summary>
    private protected Texture(int width, int height)
    {
        this.width = width;
        this.height = height;
        source = () => [];
    }

    public int Width => width;
    public int Height => height;
    public TextureFormat Format => format;
    public int BytesPerPixel => format == TextureFormat.Color ? 4 : 1;

    /// <summary>In bytes. 32768 pixels each way would seem to take none, and there are cards for such pictures.</summary>
    private int Size => checked(width * height * BytesPerPixel);

    /// <summary>Write into them, then call <see cref="Apply()"/>.</summary>
    public byte[] Pixels
    {
        get
        {
            if (pixels.Length > 0 || source is null) return pixels;
            return pixels = source() is var found && found.Length == Size ? found : new byte[Size];
        }
    }

    /// <summary>A pixel from the lower left, without the weight of its opacity. Call <see cref="Apply()"/> after setting some.</summary>
    public Color this[int x, int y]
    {
        get
        {
            var place = (y * width + x) * BytesPerPixel;
            if (format == TextureFormat.Gray) return Color.White.Fade(Pixels[place] / 255f);
            var color = Color.Unpack(BitConverter.ToUInt32(Pixels, place));
            return color.A is 0 or 1 ? color : new(color.R / color.A, color.G / color.A, color.B / color.A, color.A);
        }
        set
        {
            var place = (y * width + x) * BytesPerPixel;
            if (format == TextureFormat.Gray) Pixels[place] = (byte)(value.Packed >> 24);
            else BitConverter.TryWriteBytes(Pixels.AsSpan(place),
                new Color(value.R * value.A, value.G * value.A, value.B * value.A, value.A).Packed);
        }
    }

    public bool IsSmooth = true;
    public bool IsRepeated;
    public bool HasMipmaps;

    /// <summary>For whoever shows it: what stands for it there.</summary>
    public object? Shown { get; set; }

    /// <summary>Rises with each <see cref="Apply()"/>.</summary>
    public int Version { get; private set; } = 1;

    /// <summary>The rows that changed since whoever shows the picture last took them.</summary>
    public (int First, int Count) ChangedRows { get; private set; }

    public void Apply() => Apply(0, height);

    /// <summary>Shows what was written into some rows.</summary>
    public void Apply(int firstRow, int rows)
    {
        var (from, end) = ChangedRows.Count == 0
            ? (firstRow, (long)firstRow + rows)
            : (Math.Min(firstRow, ChangedRows.First), Math.Max((long)firstRow + rows, ChangedRows.First + ChangedRows.Count));
        // Whoever shows it trusts that there are such rows.
        var first = Math.Clamp(from, 0, height);
        ChangedRows = (first, (int)Math.Clamp(end, first, height) - first);
        Version++;
    }

    /// <summary>Its place on the graphics card is free at once: the collector knows nothing of that memory, and may come much later.</summary>
    public override void DestroyNow()
    {
        LeaveCard();
        base.DestroyNow();
    }

    /// <summary>Takes over size and pixels of another, which is not to be used any more.</summary>
    public void Become(Texture other)
    {
        (width, height, pixels, format, source) = (other.width, other.height, other.Pixels, other.format, null);
        Shown = null;
        Apply();
    }

    /// <summary>For whoever shows it and has a copy: lets go of the pixels if they can be read again from where they came.</summary>
    public void Relieve()
    {
        if (source is not null && Version == 1) pixels = [];
    }

    /// <summary>Whoever shows it once more makes room for it again.</summary>
    internal void LeaveCard()
    {
        (Shown as IDisposable)?.Dispose();
        Shown = null;
    }

    /// <summary>Tells where its pixels can be had once more.</summary>
    internal void ComeFrom(Func<byte[]> place) => source = place;

    /// <summary>
    /// Leaves its pixels to an asset of their own, which is only read when somebody looks at them. The name of both is its path.
    /// </summary>
    /// <param name="path">Of whatever shows the texture.</param>
    [NotForScripts]
    public TextAsset PartFromPixels(string path)
    {
        Name = path + ApartMark;
        var apart = new TextAsset(pixels) { Name = Name };
        pixels = [];
        return apart;
    }

    /// <summary>The path of the asset with its pixels; null when it has them itself.</summary>
    internal string? Apart => pixels is [] && Name.EndsWith(ApartMark, StringComparison.Ordinal) ? Name : null;

    void IStoredHooks.OnBeforeStore() => _ = Pixels;

    /// <summary>Whoever shows it trusts its size.</summary>
    void IStoredHooks.OnAfterLoad()
    {
        if (Apart is not null && width is > 0 and <= Largest && height is > 0 and <= Largest)
        {
            // Clear, unless somebody has told where they are.
            source ??= () => [];
            return;
        }

        if (width > 0 && height > 0 && pixels is not null && (long)width * height * BytesPerPixel == pixels.Length) return;
        width = 1;
        height = 1;
        pixels = new byte[BytesPerPixel];
    }

    public void TakeChanges() => ChangedRows = default;
}

/// <summary>A texture that a camera draws into; its pixels live on the graphics card.</summary>
public sealed class RenderTexture : Texture
{
    public RenderTexture(int width, int height) : base(width, height) { }

    /// <summary>Its values have no steps that one could see and may be above 1: for pictures that say how high or how much.</summary>
    public bool IsFine { get; init; }
}

public sealed partial class Device
{
    /// <summary>
    /// A picture of all worlds on show; 1 makes it as large as the screen is in its units. Without a window it stays clear.
    /// </summary>
    public Func<float, Texture> Photograph { get => field ??= size => new((int)(ScreenSize.X * size), (int)(ScreenSize.Y * size)); set; }
}
