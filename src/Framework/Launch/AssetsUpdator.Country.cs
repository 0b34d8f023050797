using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Text;
using Zuz.Base;
using Zuz.GameUp;

/// <summary>Addresses that differ from one distribution channel to the next, and the country that the player is in.</summary>
public partial class AssetsUpdator
{
    public static string? GetShippedAssetsPathUrl(string key) => TryGetValue<string>(key, out var address) ? address : null;

    public static bool TryGetValue<T>(string key, [MaybeNullWhen(false)] out T value) => TryGetValue(assetsReqUrlInfo, key, out value);

    /// <summary>A value of another kind than the wanted one is an error in the table.</summary>
    public static bool TryGetValue<T>(Dictionary<string, object?>? map, string key, [MaybeNullWhen(false)] out T value)
    {
        value = default;
        if (map is null) Engine.Log.Error("req_url, map 为空");
        if (map is null || !map.TryGetValue(key, out var found)) return false;
        value = (T)found!;
        return true;
    }

    /// <param name="action">Runs at the end, whatever happened.</param>
    public IEnumerator LoadShippedAssetsPathUrl(Action? action)
    {
        var table = assetsReqUrlInfo ??= [];
        var address = $"{BaseLoader.GetStreamAssetRelativePath()}/{DIFF_CHANNEL_CONFIG_JSON}";
        using var request = DownloadFromServer(address);
        yield return request;
        if (request.error is { } error) LogHelpBase.LogError($"Load:{address},error:{error}");
        else
        {
            var text = Encoding.UTF8.GetString(request.bytes);
            LogHelpBase.LogMessage("req_url json : " + text);
            MergeInto(table, address, () => text);
        }

        action?.Invoke();
    }

    public IEnumerator ReqISOCode()
    {
        var domain = GetUrlByPlatform(GetShippedAssetsPathUrl("ISOUrlKey"), 0);
        if (string.IsNullOrEmpty(domain))
        {
            LogHelpBase.LogError("ISOUrl url error,check ShippedAssets/diff_channel_config.json config");
            yield break;
        }

        LogHelpBase.LogMessage("isoCodeDomain = " + domain);
        // An address in numbers has no names below it.
        var isNumber = Uri.TryCreate("http://" + domain, UriKind.Absolute, out var address) && address.HostNameType != UriHostNameType.Dns;
        ISOUrl = $"http://{(isNumber ? "" : LaunchSettings.CountryService + ".")}{domain}/ip/api/ips/selfcountry";
        var begun = Clock.RealTime;
        LogHelpBase.LogMessage($"{begun} {ISOUrl}");
        using var request = RequestFromServerPure(ISOUrl, 0).Send();
        yield return request;
        if (!request.HasSucceeded)
        {
            LogHelpBase.LogError("ReqISOCode Error " + request.Error);
            yield break;
        }

        ISOReqStr = request.Text;
        LogHelpBase.LogMessage($"{ISOReqStr} {Clock.RealTime} {Clock.RealTime - begun}");
    }

    private static void MergeInto(Dictionary<string, object?> table, string address, Func<string> read)
    {
        try
        {
            table.Merge(JsonTable.Parse(read()));
        }
        catch (Exception error)
        {
            LogHelpBase.LogError($"Load:{address},error:{error.Message}");
        }
    }
}
