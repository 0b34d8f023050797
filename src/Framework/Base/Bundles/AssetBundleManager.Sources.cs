using System.IO.Hashing;

namespace Zuz.Base;

/// <summary>Which copy of a bundle is current, and where it lies.</summary>
public partial class AssetBundleManager
{
    private const string Encrypted = ".zip";

    public static List<string> sAssetEncrptSets = ["luascript"];
    public static Dictionary<string, string> EncryNameDic = new(8000);
    private static readonly Dictionary<string, string> cachPathDic = new(8000);
    private static readonly Dictionary<string, bool> checkCachPathExistDic = new(8000);

    public static bool IsEncryptType(string fileName) => sAssetEncrptSets.Exists(ending => fileName.CEndsWith(ending));

    public static void SetEncryptSets() => sAssetEncrptSets = ["luascript"];

    /// <summary>The name under which a bundle is stored.</summary>
    public static string GetEncryAssetBundleName(string fileName) =>
        EncryNameDic.TryGetValue(fileName, out var stored) ? stored : EncryNameDic[fileName] = IsEncryptType(fileName)
            ? fileName + Encrypted : fileName;

    public static string GetEncryPath(string path, bool isManifest, string fileName) =>
        isManifest || path.EndsWith(Encrypted, StringComparison.Ordinal) || !IsEncryptType(fileName) ? path : path + Encrypted;

    /// <summary>The first list whose copy is the published one; null when no list has the bundle.</summary>
    public static hashCheck? GetHashCheck(string assetBundleName)
    {
        if (s_IsLocalReviewing) return hashShippedAssets;
        if (hashRemote is not { } remote) return null;
        var stored = GetEncryAssetBundleName(assetBundleName);
        var wanted = remote.GetCheckSum(stored);
        return wanted == 0 ? null : mCacheList.Find(list => list?.GetCheckSum(stored) == wanted);
    }

    public static bool IsLocalFile(string? abname)
    {
        if (string.IsNullOrEmpty(abname))
        {
            Log.Warn("IsLocalFile assetbundleName is Null");
            return false;
        }

        return hashRemote == hashShippedAssets || (GetHashCheck(abname) is { } list && list != hashRemote);
    }

    public static bool IsRemote(string abname) =>
        !isLocal && !s_IsLocalReviewing && hashRemote is { } remote && GetHashCheck(abname) == remote;

    /// <summary>Whether the published copy is another than the one that the program came with.</summary>
    public static bool IsNewer(string abname)
    {
        var stored = GetEncryAssetBundleName(abname);
        return !isLocal && !s_IsLocalReviewing && hashRemote?.GetCheckSum(stored) is { } wanted and not 0
            && hashShippedAssets?.GetCheckSum(stored) != wanted;
    }

    public static bool IsInRemote(string abname) => hashRemote?.Entry(GetEncryPath(abname, false, abname)) is not null;

    public static bool IsNewCaching(string abname)
    {
        var stored = GetEncryAssetBundleName(abname);
        return hashRemote?.GetCheckSum(stored) is { } wanted and not 0 && hashCaching?.GetCheckSum(stored) == wanted;
    }

    /// <summary>Whether the engine's cache holds the published file. Looked up once for each bundle.</summary>
    public static bool IsInCaching(string abname)
    {
        if (!cachPathDic.TryGetValue(abname, out var path))
        {
            if (hashRemote is not { } remote) return false;
            cachPathDic[abname] = path = BundlePath.Below(PersistentCachingPath, $"{abname.Split('.')[0]}/{remote[abname]}/__data") ?? "";
        }

        return checkCachPathExistDic.TryGetValue(path, out var exists) ? exists : checkCachPathExistDic[path] = File.Exists(path);
    }

    public static string LocalPath(string assetBundleName, bool isLoadingAssetBundleManifest)
    {
        if (GetHashCheck(assetBundleName)?.pathFunc is { } path) return path(assetBundleName) ?? "";
        Log.Warn("LocalPath pathFunc not found");
        return "";
    }

    public static string LocalPathNoVer(string assetBundleName, bool isLoadingAssetBundleManifest)
    {
        var persistent = GetEncryPath(BaseDownloadingPath + assetBundleName, isLoadingAssetBundleManifest, assetBundleName);
        return File.Exists(persistent) ? persistent
            : GetEncryPath(BaseInternalPath + assetBundleName, isLoadingAssetBundleManifest, assetBundleName);
    }

    /// <summary>Throws when these are not the published bytes of a bundle.</summary>
    [NotForScripts]
    internal static void CheckPublished(byte[] content, string name)
    {
        if (hashRemote is not { } remote) return;
        var stored = GetEncryPath(name, false, name);
        if (content.Length != remote.GetSize(stored) || Crc32.HashToUInt32(content) != remote.GetCheckSum(stored))
            throw new InvalidDataException($"{stored} is not the published file");
        if (!IsSigned(new MemoryStream(content, false), name)) throw new InvalidDataException($"{stored} has not the signed digest");
    }

    /// <summary>Whether the owner of the published list vouches for a file. Sums find damage; only this finds a forgery.</summary>
    [NotForScripts]
    internal static bool IsSigned(Stream file, string name) =>
        BundleSignature.Vouches(hashRemote, GetEncryPath(name, false, name), file);

    [NotForScripts]
    internal static bool IsTrusted(string path, string name) => MayBeForged(path) ? ReadSigned(path, name) is not null : File.MayRead(path);

    /// <summary>Opens a copy if it may be trusted.</summary>
    [NotForScripts]
    internal static Bundle? OpenTrusted(AssetStore store, string path, string name, uint crc, long offset = 0)
    {
        if (!MayBeForged(path)) return File.MayRead(path) ? Bundle.FromFile(store, path, crc, offset) : null;
        return ReadSigned(path, name) is { } content ? Bundle.FromBytes(store, content, crc, Path.GetFileName(path)) : null;
    }

    /// <summary>What came with the program is trusted as that is. Copies that were downloaded lie where others could change them.</summary>
    [NotForScripts]
    private static bool MayBeForged(string path) => BundleSettings.PublicKey != "" && File.MayWrite(path);

    /// <summary>The whole copy, so that nobody looks at the file again: it could be changed also while it is open.</summary>
    [NotForScripts]
    private static byte[]? ReadSigned(string path, string name)
    {
        using var file = File.Open(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        var content = new byte[file.Length];
        file.ReadExactly(content);
        if (IsSigned(new MemoryStream(content, false), name)) return content;
        Log.Error($"{name} has not the signed digest");
        return null;
    }

    /// <summary>Finds the name under which a shipped file is really stored.</summary>
    public static bool GetMixedRealABPath(string assetBundlePath, out string mixedABPath)
    {
        mixedABPath = assetBundlePath;
        var folder = m_shippedAssetsRootPath = BaseLoader.GetShippedAssetsPath();
        if (!assetBundlePath.StartsWith(folder, StringComparison.Ordinal)) return false;
        if (abpathInstance == null || abpathInstance.Get(assetBundlePath[folder.Length..]) is not { Length: > 0 } stored) return false;
        mixedABPath = folder + stored;
        return true;
    }

    /// <summary>Where a shipped bundle begins in its file.</summary>
    public static int GetABOffset(int baseOffset, int nameMod, string abName) => baseOffset + nameMod switch
    {
        -1 => 0,
        0 => abName.Length,
        _ => abName.Length % nameMod,
    };
}
