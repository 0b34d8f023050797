using System.Collections;
using System.Text;
using System.Text.Json;
using Karsk;
using Zuz.Base;
using Zuz.Common;
using Zuz.GameUp;

/// <summary>Gathers what came with the program and what the publisher changes of it, and asks the update service for the rest.</summary>
public partial class AssetsUpdator
{
    private const int MostParameterTries = 50;
    private const float ParameterPause = 0.1f;
    private const int FetchTimeout = 20;

    /// <summary>Much more than any configuration.</summary>
    private const int LongestConfig = 1 << 20;

    /// <summary>After so many seconds without an answer the player is told.</summary>
    private const float LongestSilence = 4;

    private bool isGetExtParams;

    /// <summary>One pass. It ends when there is a configuration, or when the shipped files do not tell where to ask for it.</summary>
    public IEnumerator Load()
    {
        LogHelpBase.LogMessage("Updator:StartCheckLoad");
        var info = assetsUpdateInfo = [];
        yield return ReadShipped(PACKAGE_JSON, isGarblePackageJson, info, null);
        var failure = "";
        yield return ReadShipped(AssetBundleManager.UPDATE_CONFIG, isGarbleUpdateJson, info, error => failure = error);
        if (failure != "")
        {
            RaiseError(ErrCode.ELoadStreamAssetsVersion, failure);
            yield break;
        }

        Config.AddConfigs(info);
        if (KarskSDK.Instance is { } publisher) yield return AskForParameters(publisher);
        ApkUpdateConfig = info;
        Config.AddConfigs(info);
        local_config["GetShippedAssetsPath_filesVer"] = GetFileVer(info.Text("files_url"));
        local_config["wholepackage"] = info.GetValueOrDefault("wholepackage") ?? "false";
        LogHelpBase.LogMessage("Updator:streaming_update_json");

        ReadRecord(info);
        var address = GetUrlByPlatform(info.Text("update_url"), 0);
        if (string.IsNullOrEmpty(address))
        {
            RaiseError(ErrCode.ELoadStreamAssetsVersion, "There is no update_url.");
            yield break;
        }

        FetchJson(address, info.GetValueOrDefault("update_urls") as List<object?>);
        yield return WaitForAnswer(address);
    }

    /// <summary>Asks all addresses at once, again and again, until one gives a configuration.</summary>
    public static void FetchJson(string? serverConfigUrl, List<object?>? serverConfigUrls)
    {
        TrackEvent("update_config_start", [], JsonModule.Indented);
        if (string.IsNullOrEmpty(serverConfigUrl)) return;
        var isMasked = Config.IsTrue("p_encryptUpdateAndServerInfo", false);
        var addresses = OnlySafe(serverConfigUrls is { Count: > 0 } ? serverConfigUrls.Select(JsonTable.ToText) : [serverConfigUrl]);
        if (isMasked) addresses = [.. addresses.Select(address => address.Replace(".json", ".data"))];
        var fetcher =
            new RockHttp { timeout = FetchTimeout, mostBytes = LongestConfig,
            callback = http => http.finish = http.Cache.Values.Any(answer => Take(answer!, isMasked)) };
        fetcher.SetUrls(AssetBundleManager.UPDATE_CONFIG, addresses);
        fetcher.Start();
    }

    /// <summary>What these addresses give decides what runs here.</summary>
    private static string[] OnlySafe(IEnumerable<string> addresses)
    {
        var all = addresses.ToLookup(SafeAddress.Is);
        foreach (var unsafeOne in all[false]) LogHelpBase.LogError("Not asked, because anybody could answer: " + unsafeOne);
        return [.. all[true]];
    }

    /// <summary>Publishes what the service answered.</summary>
    public static void InitAfterGetConfig(Dictionary<string, object?> serverUpdateInfo, string url, string json)
    {
        var isZipped = serverUpdateInfo.IsTrue("use_file2_zip");
        foreach (var key in (string[])["files_url", "review_files_url"])
            if (serverUpdateInfo.Text(key) is { } address)
                serverUpdateInfo[key] = address.Replace("files.txt", isZipped ? "files2.bytes" : "files2.txt");
        if (serverUpdateInfo.Text("rf_url") is { Length: > 0 } other)
            serverUpdateInfo["files_url"] = isZipped ? other.Replace(".txt", ".bytes") : other;

        local_config["remote_filesVer"] = GetFileVer(serverUpdateInfo.Text("files_url"));
        local_config["use_inner_files"] = serverUpdateInfo.GetValueOrDefault("use_inner_files") ?? "false";
        AssetBundleManager.serverUpdateJson = json != "" ? json : AssetsSync.ToJson(serverUpdateInfo);
        var key2 = ApkUpdateConfig?.GetValueOrDefault("res_key");
        MainThread.Instance.Post(() => TrackEvent(
            "update_config_finish", new() { ["url"] = url, ["res_key"] = key2, [RolePreference] = LastRole() }, JsonModule.Indented));

        // Last, because the flow goes on as soon as it is there.
        UpdateConfig = serverUpdateInfo;
    }

    private static bool Take(CCallbackResponse answer, bool isMasked)
    {
        var text = isMasked ? Encoding.UTF8.GetString(AlgorithmUtils.XorEncrypt(answer.data, LaunchSettings.Mask) ?? []) : answer.text;
        remoteUpJsonStr = text;
        try
        {
            var config = JsonTable.Parse(text);
            if (config.Count == 0) return false;
            InitAfterGetConfig(config, answer.url, text);
            return true;
        }
        catch (Exception error) when (error is JsonException or FormatException or OverflowException)
        {
            LogHelpBase.LogErrorFormat("update.json Read failed! error: [{0}]", error.Message);
            return false;
        }
    }

    private IEnumerator ReadShipped(string name, bool isGarbled, Dictionary<string, object?> into, Action<string>? failed)
    {
        var address = BaseLoader.GetShippedAssetsPath() + name;
        LogHelpBase.LogMessage("load " + name);
        using var request = DownloadFromServer(address);
        if (failed is not null) CurrStatus = Status.LoadingLocalVersionInfo;
        yield return request;
        if (request.error is not { } error)
        {
            MergeInto(into, address, () => Decode(request.bytes, name, isGarbled));
            yield break;
        }

        LogHelpBase.LogError($"Load:{address},error:{error}");
        failed?.Invoke(error);
    }

    /// <summary>The record of an earlier run may be newer than the shipped one.</summary>
    private void ReadRecord(Dictionary<string, object?> info)
    {
        var record = ReadLocalUpdateInfo(PersistentFolder);
        assetsVersion = Math.Max(info.Number("version", 0), record?.Number("version", 0) ?? 0);
        localUpJsonStr = AssetsSync.ToJson(record ?? info);
        LogHelpBase.LogMessage("Updator:basePersistentPath_update_json");
        StartupNote.Try(() => Directory.CreateDirectory(PersistentFolder));
    }

    private IEnumerator WaitForAnswer(string address)
    {
        var asked = Clock.RealTime;
        var isTold = false;
        while (UpdateConfig is null)
        {
            if (!isTold && Clock.RealTime - asked > LongestSilence)
            {
                isTold = true;
                RaiseError(ErrCode.ERequestRemoteAssetVersion, "No answer yet from " + address);
            }

            yield return null;
        }

        // The last status takes the place of the complaint.
        if (isTold) CurrStatus = currStatus;
    }

    /// <summary>Goes on without them after a while, unless the program was made to need them.</summary>
    private IEnumerator AskForParameters(IKarskSDK publisher)
    {
        isGetExtParams = false;
        var isNeeded = Config.IsTrue("p_getExtParamsLoop", false);
        for (var i = 0; i < MostParameterTries || isNeeded; i++)
        {
            publisher.GetExtParams(TakeParameters);
            if (isGetExtParams) break;
            // A publisher that has answered has nothing to add a moment later.
            if (isNeeded || ExtParams is null) yield return Wait.RealSeconds(ParameterPause);
        }

        TrackEvent("GetExtParams", new() { ["isUseLocal"] = false, ["domainIsNull"] = !isGetExtParams }, JsonModule.Indented);
    }

    private void TakeParameters(string text)
    {
        if (text == "") return;
        if (text == "not support")
        {
            ExtParams = [];
            isGetExtParams = true;
            return;
        }

        try
        {
            OnUpdateDriverNodeUrl.Tell(text);
            var given = JsonTable.Parse(text);
            var parameters = ExtParams ??= [];
            foreach (var (key, value) in given) parameters[key] = JsonTable.ToText(value);
            World.Device.Preferences.Set("getExtParamsBySdk", text);
            parameters["jsonStr"] = text;
            if (given.GetValueOrDefault("extConfig") is not List<object?> { Count: > 0 } rows) return;
            isGetExtParams = true;
            foreach (var row in rows.Cast<Dictionary<string, object?>>())
            {
                var key = row.Text("Key") ?? "";
                var value = row.GetValueOrDefault("Value");
                parameters[key] = value;
                // Often there is the place for changes, but none in it.
                if (key == "update" && JsonTable.ToText(value) is { Length: > 0 } changes) Override(JsonTable.Parse(changes));
            }
        }
        catch (Exception error)
        {
            LogHelpBase.LogErrorFormat(" 扩展参数异常： {0} ", error);
        }
    }

    /// <summary>The publisher changes the shipped description, except for what it protects.</summary>
    private void Override(Dictionary<string, object?> changes)
    {
        var info = assetsUpdateInfo!;
        var isProtecting = info.TryGetValue("use_specific_updatejson", out var use) && (bool)use!;
        string[] kept = isProtecting ? (info.Text("specific_updatejson") ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries) : [];
        foreach (var (key, value) in changes)
            if (!kept.Contains(key)) info[key] = value;
    }
}
