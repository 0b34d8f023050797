/*
 * Wraps one Request, which the constructors with an address send at once, and offers its result as
 * bytes, text, headers, texture or bundle. The getters for content first ask WaitIfLocal, which
 * lets finished downloads through, blocks for file addresses and otherwise logs an error, so that
 * the getter gives null, an empty value or a placeholder. They check for a network failure
 * separately, since a finished download may have failed. LoadFromCacheOrDownload adds a path on
 * disk, where the bundle getter saves or deletes the copy.
 */
namespace Zuz.Base;

/// <summary>A download that routines can wait for, with its result in every form.</summary>
public class WWW : IOperation, IDisposable
{
    /// <summary>The usual limit in seconds.</summary>
    public const int TIME_OUT = 5;

    private const int PlaceholderSize = 2;
    private const float SmallestStep = 0.000001f;

    public static bool EnableWWW_Http;

    public Request? _uwr;
    public float lastProcess;
    public float lastProcessTime;

    /// <summary>Like the next one there once somebody has asked; patches may put others in their place.</summary>
    public Dictionary<string, string>? _responseHeaders;
    public Bundle? _assetBundle;
    private string? cachePath;
    private uint crc;

    /// <summary>Without a request; scripts may give it one.</summary>
    public WWW() { }

    public WWW(string url, int timeout) : this(url, timeout, null) { }

    internal WWW(string url, int timeout, long? most, bool limitsSilence = false)
    {
        lastProcessTime = Now;
        _uwr = new Request(url, World)
        {
            CertificateCheck = new AcceptAllCert(), TimeLimit = timeout, LimitsSilence = limitsSilence, MostBytes = most,
        }.Send();
    }

    /// <summary>A bundle from the cache or, the first time, from its address.</summary>
    /// <param name="crc">Its checksum; 0 trusts it.</param>
    public static WWW LoadFromCacheOrDownload(string url, CachedAssetBundle key, uint crc)
    {
        const int limit = 20;
        // Only the part of the name before its first dot counts: "hero.skin.bundle" with hash h
        // gives "hero/h/__data". The hash keeps versions apart.
        var path = BundlePath.Below(AssetBundleManager.PersistentCachingPath, $"{key.name.Split('.')[0]}/{key.hash}/__data");
        // The cache path is set in both cases, so that the bundle getter can tell by comparing it
        // with url whether the copy or the address was read.
        return new(File.Exists(path) ? path : url, limit) { cachePath = path, crc = crc };
    }

    public virtual bool keepWaiting => !isDone;

    public virtual Bundle? assetBundle
    {
        get
        {
            if (_assetBundle != null || !WaitIfLocal() || Uwr.HasNetworkError) return _assetBundle;
            if (!SafeAddress.Is(url))
            {
                Log.Error("No bundle is taken from where anybody could change it: " + url);
                return null;
            }

            _assetBundle = Bundle.FromBytes(World.Assets, Uwr.Bytes, crc, url);
            // Without a cache path the disk is left alone; only LoadFromCacheOrDownload sets one.
            if (cachePath is null) return _assetBundle;

            // A damaged copy must not be met again.
            if (url == cachePath && _assetBundle == null) File.Delete(cachePath);
            else if (url != cachePath && _assetBundle != null) StartupNote.Try(() => AssetBundleManager.SaveFile(cachePath, Uwr.Bytes, url));
            return _assetBundle;
        }
    }

    /// <summary>
    /// An HTTP error is no network failure: a 404 still gives its body here, while error says "404
    /// Not Found".
    /// </summary>
    public virtual byte[] bytes => WaitIfLocal() && !Uwr.HasNetworkError ? Uwr.Bytes : [];

    /// <summary>Null while it runs and when all went well.</summary>
    public virtual string? error => !isDone ? null
        : Uwr.HasNetworkError ? Uwr.Error
        : Uwr.Status < 400 ? null : $"{Uwr.Status} {GetStatusCodeName(Uwr.Status)}";

    public virtual bool isDone => Uwr.IsDone;

    /// <summary>The line has failed, and not the server.</summary>
    internal bool IsCut => Uwr.HasNetworkError;

    public virtual float progress => Math.Max(0, Uwr.Progress);

    public virtual string text => WaitIfLocal() && !Uwr.HasNetworkError ? Uwr.Text : "";

    public virtual string url => Uwr.Address;

    public float uploadProgress => Math.Max(0, Uwr.SentProgress);

    public int bytesDownloaded => (int)Uwr.BytesReceived;

    public ThreadPriority threadPriority { get; set; }

    public Dictionary<string, string> responseHeaders
    {
        get
        {
            // This empty result is not stored, so that asking too early does not fix it for good.
            if (!isDone) return [];
            if (_responseHeaders is not null) return _responseHeaders;
            _responseHeaders = new(StringComparer.OrdinalIgnoreCase);
            foreach (var (name, value) in Uwr.Headers ?? new Dictionary<string, string>()) _responseHeaders[name] = value;
            // Written last, so it replaces a header of the same name, whatever its case. Status
            // 404 gives "HTTP/1.1 404 Not Found"; without headers there is no such entry.
            if (Uwr.Headers is not null) _responseHeaders["STATUS"] = $"HTTP/1.1 {Uwr.Status} {GetStatusCodeName(Uwr.Status)}";
            return _responseHeaders;
        }
    }

    public Texture? texture => TextureFromDownload();

    public Texture? textureNonReadable => TextureFromDownload();

    /// <summary>
    /// Goes through the virtual keepWaiting and isDone, so a subclass that overrides either also
    /// changes when this operation counts as done.
    /// </summary>
    bool IOperation.IsDone => !keepWaiting;

    /// <summary>
    /// Throws for an object made without a request until _uwr is set. Dispose reads the field
    /// itself and so works without one.
    /// </summary>
    private Request Uwr => _uwr ?? throw new InvalidOperationException("This download has no request.");

    private static World World => World.CurrentOrNone ?? MainThread.Instance.World;

    private static float Now => (float)World.Clock.RealTime;

    public void LoadImageIntoTexture(Texture texture)
    {
        // Each failure from here on is logged and leaves the given texture as it was.
        if (!WaitIfLocal()) return;
        if (Uwr.HasNetworkError) Log.Error("Cannot load image: download failed");
        else if (ReadPicture() is { } picture) texture.Become(picture);
    }

    /// <summary>Notes when the progress last changed; for callers that give up on downloads that stand still.</summary>
    public void CheckTimeOut()
    {
        var now = progress;
        // A change must reach a millionth of the larger value: at 0.5 a step of 0.0000001 is
        // ignored, one of 0.01 counts. The tiny floor matters at zero, where 0 < 0 would be false
        // and a download still at 0 would seem to move.
        if (Math.Abs(now - lastProcess) < Math.Max(SmallestStep * Math.Max(Math.Abs(now), Math.Abs(lastProcess)), float.Epsilon * 8))
            return;
        lastProcess = now;
        lastProcessTime = Now;
    }

    public virtual void Dispose()
    {
        _uwr?.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>Header lines by name in capitals; the values of repeated ones joined by commas, the first line as "STATUS".</summary>
    public static Dictionary<string, string> ParseHeaderText(string? input)
    {
        if (input is null) throw new ArgumentException("header text missing");
        var headers = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        var reader = new StringReader(input);
        for (var isFirst = true; reader.ReadLine() is { } line; isFirst = false)
        {
            if (isFirst && line.StartsWith("HTTP", StringComparison.Ordinal))
            {
                headers["STATUS"] = line;
                continue;
            }

            // Cuts at the first colon with a blank after it, so "A: b: c" gives the value "b: c";
            // lines without one, such as an empty last line, are skipped.
            if (line.Split(": ", 2) is not [var name, var value]) continue;
            name = name.ToUpperInvariant();
            headers[name] = headers.TryGetValue(name, out var before) ? $"{before},{value}" : value;
        }

        return headers;
    }

    /// <summary>Whether there is a result. Files are waited for, since they never take long.</summary>
    protected virtual bool WaitIfLocal()
    {
        if (isDone) return true;
        if (url.StartsWith("file://", StringComparison.OrdinalIgnoreCase))
        {
            // Blocks the calling thread. True then means only that the download has ended, perhaps
            // with a failure, so callers check HasNetworkError next.
            Uwr.Wait();
            return true;
        }

        Log.Error("The download has not finished;\nwait until isDone is true.");
        return false;
    }

    private Texture? TextureFromDownload()
    {
        // An unfinished download gives the 2 by 2 placeholder, a network failure null, and bytes
        // that are no picture the placeholder again. Nothing is kept here, so each access reads
        // the picture anew.
        if (!WaitIfLocal()) return new(PlaceholderSize, PlaceholderSize);
        return Uwr.HasNetworkError ? null : ReadPicture() ?? new(PlaceholderSize, PlaceholderSize);
    }

    private Texture? ReadPicture()
    {
        var picture = PictureFile.Read(Uwr.Bytes);
        if (picture == null) Log.Error($"{url} is no picture that can be shown; PNG, JPEG, WebP, GIF and BMP are, unless they are huge.");
        return picture;
    }

    /// <summary>
    /// Codes that are not listed give an empty name, so error for 418 is "418 " with a blank at its
    /// end.
    /// </summary>
    private static string GetStatusCodeName(long statusCode) => statusCode switch
    {
        200 => "OK",
        201 => "Created",
        202 => "Accepted",
        203 => "Non-Authoritative Information",
        204 => "No Content",
        205 => "Reset Content",
        206 => "Partial Content",
        300 => "Multiple Choices",
        301 => "Moved Permanently",
        302 => "Found",
        303 => "See Other",
        304 => "Not Modified",
        305 => "Use Proxy",
        307 => "Temporary Redirect",
        400 => "Bad Request",
        401 => "Unauthorized",
        402 => "Payment Required",
        403 => "Forbidden",
        404 => "Not Found",
        405 => "Method Not Allowed",
        406 => "Not Acceptable",
        407 => "Proxy Authentication Required",
        408 => "Request Timeout",
        409 => "Conflict",
        410 => "Gone",
        411 => "Length Required",
        412 => "Precondition Failed",
        413 => "Request Entity Too Large",
        414 => "Request-URI Too Long",
        415 => "Unsupported Media Type",
        416 => "Requested Range Not Satisfiable",
        417 => "Expectation Failed",
        500 => "Internal Server Error",
        501 => "Not Implemented",
        502 => "Bad Gateway",
        503 => "Service Unavailable",
        504 => "Gateway Timeout",
        505 => "HTTP Version Not Supported",
        _ => "",
    };
}
