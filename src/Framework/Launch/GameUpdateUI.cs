/*
 * Shows the updater's events as text, bar and message boxes, and reports them to the publisher's
 * SDK if there is one. OnCreate reads game_config and subscribes to the static events of
 * AssetsUpdator, OnStart brings up the bar, and OnDestroy unsubscribes. In between, the updater
 * drives everything: status changes and progress rewrite the line, errors open a box or explain
 * themselves there, and completion loads scene 1. SetVersion and SetReboot only store values,
 * which later texts pick up.
 */
using System.Globalization;
using Karsk;

namespace Zuz.GameUp;

/// <summary>
/// Tells the player what the updater does, in a line and a bar, and opens the scripts' scene when it is done.
/// Phones get no bar while their store looks at the build.
/// </summary>
[NotPatchable]
[NotForContent]
public class GameUpdateUI : Component
{
    /// <summary>
    /// Shares of the canvas width: on a canvas 1000 wide the background gets about 978 and the bar
    /// about 951.
    /// </summary>
    private const float BackgroundWidth = 0.9777778f, BarWidth = 0.9513889f;
    /// <summary>
    /// Width divided by height. 1080 by 1920 is exactly 0.5625 and still a phone; 1536 by 2048 is
    /// 0.75 and counts as a tablet.
    /// </summary>
    private const float WidestPhone = 0.5625f;
    private const int Percent = 100;
    private const string Background = "StartupCanvas/Bg/Model/UILoginBg";

    /// <summary>Two channels show a picture of their own.</summary>
    private static readonly int[] PictureChannels = [2118002, 2118003];

    /// <summary>
    /// Nothing here assigns these objects. OnCreate already uses the bar, both backgrounds, the
    /// canvas, the tips and the download button without a null check, so they must be set before it
    /// runs.
    /// </summary>
    public Slider? progressBar;
    public Rectangle? progressBg;
    public Text? info;
    public SceneObject? reinstallMsgBox;
    public Button? btnDownload;
    public Text? tips;
    public SceneObject? content;
    public SceneObject? dynamicPic;
    public RawImage? rawImage;
    public SceneObject? forceUpdateAppStore;
    public Rectangle? TipsProgressBg;
    public Rectangle? startUpCanvas;

    /// <summary>
    /// Set in OnCreate; reports and the download button rely on it being there.
    /// </summary>
    private Dictionary<string, object?>? gameConfig;
    /// <summary>
    /// Becomes true with the first progress, so that the begin of the update is reported once.
    /// </summary>
    private bool startUpdate;
    private string newestVersion = "1.0.1";
    private bool needRebootApp;
    /// <summary>
    /// Time and byte count of the previous progress in bytes, from which the next call works out
    /// the speed.
    /// </summary>
    private double lastTime;
    private int lastBytes;
    private bool isDomestic;
    private int channelID;

    public bool IsIOS() => OperatingSystem.IsIOS();

    protected override void OnCreate()
    {
        Log.Info($"cost time,app start:{Clock.RealTime}");
        // Without the table this throws before any event is subscribed, and the screen stays
        // without news from the updater.
        gameConfig = JsonTable.Find("game_config") ?? throw new InvalidDataException("game_config is missing.");
        channelID = (int)gameConfig.Number("CHANNEL_ID", 0);
        isDomestic = gameConfig.IsTrue("KarskSDK_DOMESTIC");
        InitProgressUI(false);
        RegisterEvent();
        // Also hides the bar that InitProgressUI may just have shown; OnStart calls it again to
        // bring the bar back. On iOS the text stays hidden too, until OnSetReviewFinishNative
        // shows it.
        foreach (var hidden in (SceneObject?[])[reinstallMsgBox, tips!.Object, forceUpdateAppStore, progressBg!.Object,
            IsIOS() ? info!.Object : null])
            if (hidden != null) hidden!.SetActive(false);
        btnDownload!.Clicked.Add(downloadNewVersion);
        if (PictureChannels.Contains(channelID)) rawImage!.Enabled = true;
    }

    protected override void OnStart()
    {
        ModifyTabletBg();
        InitProgressUI(false);
    }

    /// <summary>
    /// The events are static and outlive this component, so a handler left behind would go on
    /// working on destroyed objects.
    /// </summary>
    protected override void OnDestroy() => UnregisterEvent();

    public void RegisterEvent()
    {
        // Must mirror UnregisterEvent line by line. A second call without unregistering would run
        // the handlers twice for one event.
        AssetsUpdator.OnCompleted += OnUpdateComplete;
        AssetsUpdator.OnError += OnUpdateError;
        AssetsUpdator.OnProgress += OnUpdateProgress;
        AssetsUpdator.OnStatusChanged += OnUpdatorStatusChanged;
        AssetsUpdator.IsUpdateDll += SetReboot;
        AssetsUpdator.onSetReviewFinishNative += OnSetReviewFinishNative;
        AssetsUpdator.StartDownloadApk += SetVersion;
        AssetsUpdator.OnDownload += OnDownloadApkProgress;
    }

    public void UnregisterEvent()
    {
        AssetsUpdator.OnCompleted -= OnUpdateComplete;
        AssetsUpdator.OnError -= OnUpdateError;
        AssetsUpdator.OnProgress -= OnUpdateProgress;
        AssetsUpdator.OnStatusChanged -= OnUpdatorStatusChanged;
        AssetsUpdator.IsUpdateDll -= SetReboot;
        AssetsUpdator.onSetReviewFinishNative -= OnSetReviewFinishNative;
        AssetsUpdator.StartDownloadApk -= SetVersion;
        AssetsUpdator.OnDownload -= OnDownloadApkProgress;
    }

    public void InitProgressUI(bool isInitTipsUI)
    {
        // Sizes are set in any case, but only the chosen background is switched on, and the other
        // one is not switched off.
        var width = startUpCanvas!.Width;
        progressBg!.SetLength(0, width * BackgroundWidth);
        ((Rectangle)progressBar!.Transform).SetLength(0, width * BarWidth);
        TipsProgressBg!.SetLength(0, width * BackgroundWidth);
        TipsProgressBg.SetLength(1, progressBg.Height);
        // On iOS nothing is shown until the review state is known and says that this build is not
        // under review.
        if (IsIOS() && (!AssetsUpdator.isSetReview || AssetsUpdator.s_IsReviewing)) return;
        (isInitTipsUI ? TipsProgressBg : progressBg).Object.SetActive(true);
    }

    public void OnSetReviewFinishNative()
    {
        // Makes up for what InitProgressUI held back on iOS, now that the review state is known.
        if (!IsIOS()) return;
        progressBg!.Object.SetActive(!AssetsUpdator.s_IsReviewing);
        if (!AssetsUpdator.s_IsReviewing) info!.Object.SetActive(true);
    }

    public void OnUpdatorStatusChanged(AssetsUpdator.Status status)
    {
        // A status not listed, such as DownloadingPatch, gives an empty key and leaves the line as
        // it is; OnUpdateProgress writes the text of a download. The reboot note is added only
        // where canReboot is true.
        var (key, canReboot) = status switch
        {
            AssetsUpdator.Status.LoadingLocalVersionInfo => ("load_local_version", false),
            AssetsUpdator.Status.RequestingRemoteVersionInfo => ("req_remote_ver", false),
            AssetsUpdator.Status.RequestingPatchInfo => ("req_patch_info", true),
            AssetsUpdator.Status.WaitingForExtraction => ("wait_extraction", true),
            AssetsUpdator.Status.UpdateServerInfo => ("update_server_info", false),
            _ => ("", false),
        };
        if (key != "") info!.Content = I18NManager.GetText(key) + (canReboot && needRebootApp ? I18NManager.GetText("will_reboot") : "");
    }

    /// <param name="total">100 for a share in percent, else bytes.</param>
    public void OnUpdateProgress(int current, int total)
    {
        var share = Share(current, total);
        var what = newestVersion;
        if (total != Percent)
        {
            var now = Clock.RealTime;
            var before = lastTime;
            // KB per second since the previous call: 524288 more bytes in half a second give 1024.
            // Max keeps the speed from going negative when the count starts over, and the
            // comparison of times avoids a division by zero.
            var speed = now > before ? Math.Max(current - lastBytes, 0) / (now - before) / 1024 : 0;
            lastTime = now;
            lastBytes = current;
            what += string.Create(CultureInfo.InvariantCulture, $"({(float)(total / 1048576):F2}M {speed:F1}KB/s)");
        }

        progressBar!.Value = share;
        info!.Content = Format("download_patch", what, share * 100) + (needRebootApp ? "\n" + I18NManager.GetText("will_reboot") : "");
        // Reaching the total counts as the end, in percent as well as in bytes.
        Report(current == total);
    }

    public void OnDownloadApkProgress(int current, int total)
    {
        // Unlike OnUpdateProgress this sends no begin or end report.
        progressBar!.Value = Share(current, total);
        info!.Content = Format("download_apk", newestVersion, progressBar.Value * 100);
    }

    public void OnUpdateComplete()
    {
        InitProgressUI(true);
        // On iOS the tips wait for a known review state; under review they stay hidden everywhere.
        tips!.Object.SetActive(!AssetsUpdator.s_IsReviewing && (AssetsUpdator.isSetReview || !IsIOS()));
        if (!AssetsUpdator.s_IsReviewing) tips.Content = I18NManager.GetText("load_configuration");
        World.Scenes.Load(1);
    }

    public void OnUpdateError(AssetsUpdator.ErrCode code, string message)
    {
        // The two codes with a box of their own are logged as warnings. The others replace the
        // progress line and are also passed to AdjustLoginFailed.
        switch (code)
        {
            case AssetsUpdator.ErrCode.EShowAppStoreUI:
                forceUpdateAppStore!.SetActive(true);
                // The skip button is touched only if the configuration names skip_install_version
                // and the button exists; the comparison with the program's version then shows or
                // hides it.
                if (AssetsUpdator.UpdateConfig?.Text("skip_install_version") is { } least
                    && forceUpdateAppStore.Transform.Find("btns/skip") is { } skip)
                    skip.Object.SetActive(Zuz.Script.Utility.VersionIsHigher(World.Device.ApplicationVersion, least));
                Log.Warn($"The force version has expired : {code} - {message}");
                break;
            case AssetsUpdator.ErrCode.EReinstall:
                reinstallMsgBox!.SetActive(true);
                Log.Warn($"The version has expired : {code} - {message}");
                break;
            default:
                info!.Content = Explain(code);
                Log.Error($"OnUpdateError {code} - {message}");
                AdjustLoginFailed(code, info.Content);
                break;
        }

        // Reached for all codes, but without a publisher nothing is reported.
        if (KarskSDK.Instance is not { } publisher) return;
        publisher.StartEvent("updateError", "error=" + code);
        ReportUpdateEvent("update_error");
        if (isDomestic) publisher.TrackUpdateError($"OnUpdateError {code} - {message}");
    }

    /// <summary>Tells the service that counts where players come from why one did not arrive.</summary>
    public static void AdjustLoginFailed(AssetsUpdator.ErrCode code, string msg)
    {
        const string service = "com.adjust.sdk.Adjust", token = "qzvtrk";
        var phone = World.Current.Device.Phone;
        // Where the phone does not have this class there is nobody to tell.
        if (!phone.Knows(service)) return;
        // The key is the code without its first letter: EDownloadPatch becomes DownloadPatch. For
        // the two codes left out the event goes off with no parameters.
        var parameters = new Dictionary<string, string>();
        // What is left out has a screen of its own.
        if (code is not (AssetsUpdator.ErrCode.EReinstall or AssetsUpdator.ErrCode.EShowAppStoreUI)) parameters[$"{code}"[1..]] = msg;
        phone.Call(service + ".trackEvent", token, parameters);
    }

    public void ReportUpdateEvent(string eventName)
    {
        if (KarskSDK.Instance is not { } publisher) return;
        publisher.TrackEvent(eventName, AssetsSync.ToJson(new Dictionary<string, object?>
        {
            ["pid"] = gameConfig!.GetValueOrDefault("CHANNEL_ID"),
            ["uuid"] = publisher.GetUUID(),
            ["imei_idfa"] = publisher.GetImeiMD5(),
            ["radid"] = publisher.GetRadid(),
            ["rsid"] = publisher.GetRsid(),
        }));
    }

    /// <summary>Only web addresses get out of here, whatever the configuration says.</summary>
    public void downloadNewVersion()
    {
        var config = AssetsUpdator.UpdateConfig;
        if (config is null) Log.Error("解析update.json失败");
        // A missing VERSION_TYPE reads as 0 and so picks the second key. The store page is used
        // only if there is no configuration at all; a configuration without the key gives an empty
        // address.
        var key = gameConfig!.Number("VERSION_TYPE", 0) != 0 ? "downdload_url" : "downdload_url_china";
        World.Device.OpenAddress(config is null ? LaunchSettings.StorePage : config.Text(key) ?? "");
    }

    public void ModifyTabletBg()
    {
        if (!IsAdaptiveTablet()) return;
        var place = World.Find(Background);
        // If the tablet picture is missing, the method leaves before the phone picture is hidden,
        // so the background is never empty through this.
        if (place == null || place!.Transform.Find("imgLoginBgTablet") is not { } tablet)
        {
            Log.Info("Tablet, can not find imgLoginBgTablet");
            return;
        }

        tablet.Object.SetActive(true);
        if (place.Transform.Find("imgLoginBg") is { } phone) phone.Object.SetActive(false);
    }

    public bool IsAdaptiveTablet() => IsIOSTablet() || World.Device.ScreenSize.X / World.Device.ScreenSize.Y > WidestPhone;

    public bool IsIOSTablet() => IsIOS() && World.Device.Model.Contains("ipad", StringComparison.OrdinalIgnoreCase);

    /// <summary>Tablets are at least so many inches from corner to corner. They keep the picture of phones.</summary>
    public bool IsAndroidTablet()
    {
        const float leastDiagonal = 7;
        // Diagonal in pixels divided by dots per inch: 1600 by 2560 at 320 is about 9.4 inches, a
        // tablet; 1080 by 2400 at 400 is about 6.6, none.
        var inches = World.Device.ScreenSize.Length() / World.Device.DotsPerInch;
        Log.Info($"Tablet, physicScreen:{inches}");
        return inches >= leastDiagonal;
    }

    /// <summary>
    /// From 0 to 1: 1 of 4 gives 0.25 and 150 of 100 gives 1. A total of zero or less gives 0
    /// instead of a division by zero.
    /// </summary>
    private static float Share(int current, int total) => total > 0 ? Math.Clamp((float)current / total, 0, 1) : 0;

    private static string Format(string key, params object?[] values)
    {
        // The translated text is the format string, so its placeholders must fit the values
        // passed: one too many throws a FormatException.
        var text = I18NManager.GetText(key);
        return string.Format(CultureInfo.InvariantCulture, text, values);
    }

    /// <summary>Some errors have words of their own.</summary>
    private static string Explain(AssetsUpdator.ErrCode code)
    {
        var key = $"update_error_{code}";
        // A text equal to its key is taken as not translated; the general sentence with the code
        // in it then stands in.
        return I18NManager.GetText(key) is var own && own != key ? own : Format("update_error", code);
    }

    private void SetReboot(bool isNeeded) => needRebootApp = isNeeded;

    private void SetVersion(string version) => newestVersion = version;

    private void Report(bool isComplete)
    {
        var isFirst = !startUpdate;
        // Set before the publisher is checked, so the begin belongs to the first progress only and
        // is not made up for later. If that first progress is already complete, begin and end both
        // go out, in this order.
        startUpdate = true;
        if (KarskSDK.Instance is not { } publisher) return;
        if (isFirst)
        {
            publisher.StartEvent("updateBegin", "ver=" + AssetsUpdator.Now());
            if (isDomestic) publisher.TrackUpdateBegin();
            ReportUpdateEvent("update_begin");
        }

        if (!isComplete) return;
        publisher.StartEvent("updateEnd", $"ver={AssetsUpdator.Now()}update = 100%");
        ReportUpdateEvent("update_end");
        if (isDomestic) publisher.TrackUpdateEnd();
    }
}
