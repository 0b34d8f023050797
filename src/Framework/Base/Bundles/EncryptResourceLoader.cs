namespace Zuz.Base;

/// <summary>A bundle file that a worker reads, and deciphers if need be.</summary>
public class EncryptResourceLoader(string assetBundleName, string assetBundlePath, bool isEncry)
{
    /// <summary>Written last, so that whoever sees it sees the rest.</summary>
    public volatile bool isDone;

    public bool isEncry = isEncry;
    public volatile string? error;

    /// <summary>What was downloaded already, and then the plain content.</summary>
    public byte[]? bytes;

    /// <summary>Of the plain content; 0 trusts it.</summary>
    public uint crc;

    public string assetBundleName = assetBundleName;
    public string? assetBundlePath = assetBundlePath;

    public void Dispose()
    {
        isDone = false;
        assetBundlePath = null;
        error = null;
        bytes = null;
    }
}
