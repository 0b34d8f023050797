namespace Zuz.Base;

/// <summary>Where bundles are fetched from; after a failure from the next address.</summary>
public partial class AssetBundleManager
{
    private const string Version = "$file_ver";

    public static string? resource_url;
    public static string[]? resource_urls;
    public static int URL_LENGTH = 2;
    public static int DNS_IND;
    public static List<object>? DNS_LIST;
    public static int[] time_list = [5, 10, 15, 20];
    public static int CONST_MAX_TIME_OUT = 40;
    public static Dictionary<string, int> cacheRetryTimesDic = [];

    /// <summary>
    /// Makes the addresses of all mirrors out of one. What differs between the first two update addresses tells how mirrors are named.
    /// </summary>
    public static void InitResUrls(string res_url, string[]? args)
    {
        resource_url = res_url;
        resource_urls = [res_url];
        if (args is not [var first, var second, ..]) return;

        URL_LENGTH = args.Length;
        var at = UtilityTool.GetDiffStr(Folder(first), Folder(second), out var firstPart, out var secondPart);
        if (firstPart == "" || secondPart == "" || at == -1 || res_url is null || res_url.Length < at) return;

        var head = res_url[..at];
        var rest = res_url[at..];
        resource_urls = [Mirror(firstPart, secondPart), Mirror(secondPart, firstPart)];
        resource_url = resource_urls[DNS_IND % 2];
        LogHelpBase.LogMessage("resource_urls:" + ToJson(resource_urls));

        string Mirror(string own, string other) =>
            rest.StartsWith(other, StringComparison.Ordinal) ? head + own + rest[other.Length..] : res_url;

        static string Folder(string address) => address[..Math.Max(0, address.LastIndexOf('/'))];
    }

    public static void NEXT_DNS()
    {
        if (DNS_LIST is not { } all) return;
        DNS_IND++;
        if (all.Count > 0) DNS_IND %= all.Count;
        if (DNS_IND < resource_urls?.Length) resource_url = resource_urls[DNS_IND];
        LogHelpBase.LogMessage($"NEXT_DNS:{DNS_IND},resource_url:{resource_url}");
    }

    /// <summary>In seconds, longer with each try.</summary>
    public static int GetTimeout(int i)
    {
        var timeout = time_list[i % time_list.Length];
        Log.Warn($"GetTimeout:{i} time_list.Length:{time_list.Length} timeout:{timeout}");
        return timeout;
    }

    public static string? GetResUrl(string assetbundleName) =>
        hashRemote is { } remote && remote.Entry(assetbundleName) is null ? null : Address(resource_url, assetbundleName);

    /// <summary>The address for the next try.</summary>
    public static string? GetResUrlOffset(string assetbundleName)
    {
        if (hashRemote is { } remote && remote.Entry(assetbundleName) is null) return null;
        if (resource_urls is null or []) return GetResUrl(assetbundleName);
        var tries = DNS_IND + cacheRetryTimesDic.GetValueOrDefault(assetbundleName);
        return Address(resource_urls[tries % resource_urls.Length], assetbundleName);
    }

    public static void RetryTimes(string assetbundleName) =>
        cacheRetryTimesDic[assetbundleName] = cacheRetryTimesDic.GetValueOrDefault(assetbundleName) + 1;

    public static WWW makeWWW(string url, int timeout) => Ask(nameof(makeWWW), url, timeout);

    public static WWW makeWWWPure(string url, int timeout) => Ask(nameof(makeWWWPure), url, timeout);

    private static WWW Ask(string how, string url, int timeout)
    {
        LogHelpBase.LogMessage($"{how}:{url}");
        // Lists and scripts may be long, and lines slow.
        if (SafeAddress.Is(url)) return new(url, timeout, null, limitsSilence: true);
        Log.Error("No safe address: " + url);
        return new("", timeout);
    }

    /// <summary>Signs that have a meaning of their own in an address would cut the name short.</summary>
    private static string Address(string? place, string name) =>
        place?.Replace(Version, hashRemote?.GetVer(name) ?? "current") + name.Replace("%", "%25").Replace("#", "%23").Replace("?", "%3F");
}
