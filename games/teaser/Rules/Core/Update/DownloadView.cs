/*
 * Takes the player from the start to the running game, one step calling the next. StartGame may
 * first ask a server for addresses, then StartCheckExtract copies the shipped files once,
 * StartCheckUpdate looks for newer ones, and OnCheckEvent receives the answer. If the player
 * agrees to a download, OnUpdate watches it until DownloadEnd, and LaunchGame loads the game.
 * DownloadByStep enters at the update check and ends with a message instead of a launch. The steps
 * that report a failure show a tip whose button begins that step, or an earlier one, again.
 */
using System.Collections;
using System.Text.Json;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Manager;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Network;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Center;

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.Update;

/// <summary>
/// Decides what follows once the files are up to date: GameUpdate launches the game,
/// GameDownloadByStep only tells the player that it is done.
/// </summary>
public enum DownloadType
{
    GameUpdate = 0,
    GameDownloadByStep = 1,
}

/// <summary>Shows how the start goes on, and asks the player.</summary>
public interface IDownloadListener
{
    int GetLoadCount();

    /// <summary>False: again in the next frame.</summary>
    /// <param name="index">From 1 on.</param>
    bool DoLoad(int index);

    void OnLoadDone();

    void ShowUpdateView();

    void UpdateProgress(int nVal, string des);

    /// <summary>
    /// The errorStr holds details such as failed files and is null when there are none; sureCall
    /// runs the next step, so the start stands still until the view calls it.
    /// </summary>
    void ShowTipView(string tipStr, string btnStr, string? errorStr, Action? sureCall);

    void ShowConfirmView(string noticeStr, Action? sureCall);
}

/// <summary>Leads from the start to the game: it copies what was shipped, looks for something newer, and loads.</summary>
public sealed class DownloadView : Component
{
    private const int MostErrors = 31;

    /// <summary>Ask the game's server where updates are.</summary>
    public static bool EnableGM { get; set; }

    private readonly ResDownloader down = new();
    private DownloadType _downloadType;
    private IDownloadListener? _loadListener;
    /// <summary>
    /// True only while a confirmed download runs; OnUpdate does nothing without it.
    /// </summary>
    private bool IsVersionUpdate;

    /// <summary>Whoever was named, else another component of its object.</summary>
    private IDownloadListener Listener => _loadListener ??=
        Object.GetAll<IDownloadListener>().FirstOrDefault() ?? throw new InvalidOperationException($"Nobody listens to the start of '{Name}'.");

    public void SetDownloadListener(IDownloadListener listener) => _loadListener = listener;

    public void StartGame()
    {
        _downloadType = DownloadType.GameUpdate;
        Listener.ShowUpdateView();
        if (EnableGM) HttpServerAddress();
        else StartCheckExtract();
    }

    public void DownloadByStep()
    {
        ResourceLoad.UnloadAllResource();
        _downloadType = DownloadType.GameDownloadByStep;
        Listener.ShowUpdateView();
        StartCheckUpdate();
    }

    public void HttpServerAddress()
    {
        var asked = new HttpData($"{UrlManager.Instance.GetGameUrl()}/api/update") { method = EHttpMethod.Post, isEncrypt = false };
        asked.AddPostData("gamekey", UrlManager.Instance.GetGameKey());
        new HTTPRequest(asked, OnResponseEvent).Start();
        Progress(0, "request_account_server");
    }

    public void OnResponseEvent(HTTPResponse response)
    {
        string tip;
        if (response.TrustError is { Length: > 0 } failure) tip = Localization.GetByKey("connect_update_server_fail", failure);
        else if (string.IsNullOrEmpty(response.GetResponseText())) tip = "null";
        else
        {
            // Bad JSON, a missing property or a value of the wrong kind ends in the same retry as
            // a refused request. Only code 200 leaves by the return; all other ways reach Retry
            // with their tip.
            try
            {
                using var answer = JsonDocument.Parse(response.GetResponseText()!);
                var code = answer.RootElement.GetProperty("code").Deserialize<int>(ResourceLoad.Style);
                if (code == 200)
                {
                    UrlManager.Instance.ParseServerJson(answer.RootElement.GetProperty("data"));
                    StartCheckExtract();
                    return;
                }

                tip = Localization.GetByKey("server_error", code);
            }
            catch (Exception error) when (error is JsonException or KeyNotFoundException or InvalidOperationException or FormatException)
            {
                tip = Localization.GetByKey("connect_update_server_fail", error.Message);
            }
        }

        Retry(tip, HttpServerAddress);
    }

    public void StartCheckExtract()
    {
        Progress(0, "extract_res");
        // OnExtractRes sets isReleaseOk after the last file, so a copy that was broken off starts
        // over at the next launch.
        if (ResourceLoad.GetLocalAppInfo().isReleaseOk) StartCheckUpdate();
        else StartRoutine(OnExtractRes());
    }

    public void StartCheckUpdate()
    {
        // Stops OnUpdate from watching a download that is about to be cleared. The check answers
        // through OnCheckEvent, which OnCreate has registered.
        IsVersionUpdate = false;
        Progress(0, "check_update");
        down.Clear();
        down.CheckUpdateMode();
    }

    public void OnCheckEvent(ResDownloader.UpdateMode updateMode, string? errorMsg)
    {
        if (!string.IsNullOrEmpty(errorMsg))
        {
            Report("AnalysisTypeGameResCompareError", "AnalysisParamResCompareError", errorMsg);
            Retry(Localization.GetByKey("connect_update_server_fail", errorMsg), StartCheckUpdate);
            return;
        }

        switch (updateMode)
        {
            case ResDownloader.UpdateMode.UpdateRes:
                // They are packed once more on their way.
                var size = down.GetTotalUpdateSize() * 0.8f / (1 << 20);
                Listener.ShowConfirmView(Localization.GetByKey("update_content", down.GetUpdateNotice(),
                    FormattableString.Invariant($"{size:0.00}")), Once(() =>
                {
                    IsVersionUpdate = true;
                    down.StartUpdateRes();
                }));
                break;
            case ResDownloader.UpdateMode.UpdateApp:
                // Not wrapped in Once, so the player can come back and open the address again. No
                // further step follows from here, and the game is not launched.
                Listener.ShowConfirmView(Localization.GetByKey("download_app_tips"), OnDownloadAppEvent);
                break;
            default:
                Report("AnalysisTypeGameResCompareSuccess");
                StartRoutine(OnDownloadOkEvent());
                break;
        }
    }

    public void OnDownloadAppEvent() => World.Device.OpenAddress(UrlManager.Instance.GetForceUpdateUrl());

    public void DownloadEnd()
    {
        // Comes before the errors are asked for, so it runs after a failed download too, and
        // GetSaveError is read only afterwards.
        down.WriteToLocal();
        ResourceLoad.UnloadAllResource();
        Listener.ShowUpdateView();
        if (!down.IsDownloadError())
        {
            Progress(100, "enter_game");
            Report("AnalysisTypeGameResDownloadSuccess");
            StartRoutine(OnDownloadOkEvent());
            return;
        }

        Report("AnalysisTypeGameResDownloadError", "AnalysisParamResDownloadError", "download_file_error");
        // At most 31 of each kind, so 62 lines. They are joined into one string before Retry shows
        // them, since the retry clears the downloader.
        var errors = down.GetDownloadError().Take(MostErrors).Concat(down.GetSaveError().Take(MostErrors));
        Retry(Localization.GetByKey("download_file_error"), StartCheckUpdate, string.Concat(errors.Select(error => error + "\n")));
    }

    internal static void Report(string what, string? name = null, string value = "")
    {
        var centre = AnalysisCenter.Instance;
        // The values are set before OnCustomEvent, which takes none itself.
        if (name is not null) centre.SetOtherInfo(name, value);
        centre.SetOtherInfo(AnalysisConst.ParamCustom, what);
        centre.OnCustomEvent(AnalysisType.Custom);
    }

    protected override void OnCreate() => down.SetCheckHandler(OnCheckEvent);

    protected override void OnUpdate()
    {
        if (!IsVersionUpdate) return;
        if (down.IsDownloadComplete())
        {
            // Cleared first, or DownloadEnd would run again in the next frame.
            IsVersionUpdate = false;
            DownloadEnd();
        }
        else Listener.UpdateProgress(down.GetProgress(), "");
    }

    protected override void OnDestroy() => down.Dispose();

    private IEnumerator OnExtractRes()
    {
        var home = ResourceLoad.GetUpdateResPath();
        FileUtils.Instance.ClearFolder(Path.Combine(home, "db"));
        var files = AssetBundleManager.GetLocalAssetInfo().needReleaseAsset;
        // Carries a failure out of the try block, as an iterator cannot yield inside a try that
        // has a catch.
        var error = "";
        foreach (var (number, file) in files.Index())
        {
            // Three files show 0, 33 and 66. With no files the loop is skipped, so nothing is
            // divided by zero.
            Progress(number * 100 / files.Count, "extract_res");
            try
            {
                var data = ApkReader.Instance.ReadAll(Path.Combine(ResourceLoad.GetPackageResPath(), file.bundleName));
                // A name for which Below gives null throws here, and the catch below turns that
                // into the error shown to the player.
                if (data is null) error = "dbPath is error";
                else ResourceLoad.SaveFile(data, ZipHelper.Below(home, file.bundleName) ?? throw new IOException($"{file.bundleName} lies outside."));
            }
            catch (Exception damage) when (damage is IOException or UnauthorizedAccessException)
            {
                error = damage.ToString();
            }

            if (error != "") break;
            // One file a frame, so that the progress can be drawn in between.
            yield return null;
        }

        if (error != "")
        {
            Retry(Localization.GetByKey("extract_error", error), StartCheckExtract);
            yield break;
        }

        var local = ResourceLoad.GetLocalAppInfo();
        local.isReleaseOk = true;
        // What cannot be noted down is copied again the next time, which must not keep anybody from playing now.
        var isKnown = ResourceLoad.SaveLocalAppInfo(local);
        yield return null;
        // After a failed save, StartCheckExtract could find isReleaseOk still false and copy
        // everything again without end, so that way goes straight to the update check.
        if (isKnown) StartCheckExtract();
        else StartCheckUpdate();
    }

    private IEnumerator OnDownloadOkEvent()
    {
        Progress(0, "enter_game");
        yield return null;
        if (_downloadType == DownloadType.GameUpdate) yield return StartRoutine(LaunchGame());
        else Listener.ShowTipView(Localization.GetByKey("download_success_tips"), Localization.GetByKey("sure"), null, () => { });
    }

    private IEnumerator LaunchGame()
    {
        LuaManager.Instance.InitStart();
        GameManager.Instance.InitLuaCall();
        yield return null;
        var steps = Listener.GetLoadCount();
        // One try a frame; done grows only when DoLoad returns true, so a step that is not ready
        // is asked again with the same index. Of 4 steps the first shows 24 and the last 99, which
        // leaves 100 for the end. A count of 0 goes straight to OnLoadDone.
        for (var done = 0; done < steps;)
        {
            if (Listener.DoLoad(done + 1)) done++;
            Listener.UpdateProgress(done * 99 / steps, "");
            yield return null;
        }

        Listener.UpdateProgress(100, "");
        Listener.OnLoadDone();
    }

    private void Progress(int value, string key) => Listener.UpdateProgress(value, Localization.GetByKey(key));

    private void Retry(string tip, Action again, string? errors = null) => Listener.ShowTipView(tip, Localization.GetByKey("retry"), errors, Once(again));

    /// <summary>Who taps twice would begin the same work beside itself, and neither would come to its end.</summary>
    private static Action Once(Action answer)
    {
        // Each call of Once has its own flag, so a tip shown again after another failure can be
        // answered again. The flag is set before answer runs, so a tap during it is ignored too.
        var isGiven = false;
        return () =>
        {
            if (isGiven) return;
            isGiven = true;
            answer();
        };
    }
}
