/*
 * Shared names and numbers that other classes pass to the managers: events for EventManager, panel
 * and effect names, advert settings and screen sizes. A sender and its listeners meet through the
 * same constant, as LevelMgr does with START_LEVEL and I18nImgSwitch with CHANGE_LANGUAGE. AdU
 * answers advert calls without doing anything, while GamekeyU compares the game key from
 * UrlManager with known keys whenever it is asked.
 */
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Manager;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk;

namespace KeshPuzzlewick.Scripts.Common;

/// <summary>What the parts of the game tell each other.</summary>
public static class EventDefine
{
    /// <summary>
    /// Listeners must also fit the arguments of an event: START_LEVEL and LEVELLOAD are triggered
    /// with none, while CHANGE_LANGUAGE is heard with a LanguageType.
    /// </summary>
    public const string RES_LOADED = "RES_LOADED", START_GAME = "START_GAME", START_LEVEL = "START_LEVEL", LEVELLOAD = "LEVELLOAD",
        LEVEL_PASSED = "LEVEL_PASSED",
        CANCEL_LEVEL = "CANCEL_LEVEL", START_NEXT_LEVEL = "START_NEXT_LEVEL", OPEN_RESULT_PANEL = "OPEN_RESULT_PANEL", UPDATE_TITLE = "UPDATE_TITLE",
        ONTARGET = "ONTARGET", RESTART_TARGET_MOVE = "RESTART_TARGET_MOVE", STARTCONNECT = "STARTCONNECT", ONCONNECT = "ONCONNECT", ENDCONNECT = "ENDCONNECT",
        OVERCONNECT = "OVERCONNECT", EAT_MAINITEM_END = "EAT_MAINITEM_END", SHOW_HINT = "SHOW_HINT", SHOW_TITLE = "SHOW_TITLE", HIDE_TITLE = "HIDE_TITLE",
        CHANGE_MUSIC = "CHANGE_MUSIC", CHANGE_SOUND = "CHANGE_SOUND", CHANGE_SHAKE = "CHANGE_SHAKE", CHANGE_LANGUAGE = "CHANGE_LANGUAGE",
            MONEY_GET = "MONEY_GET",
        TOPBAR_MOVE_END = "TOPBAR_MOVE_END", HIDE_Hint = "HIDE_Hint";
}

/// <summary>The panels, which are called like their templates.</summary>
public static class UIDefine
{
    public const string GamePanel = "GamePanel", ResultPanel = "ResultPanel", MainPanel = "MainPanel", HintPanel = "HintPanel", TopBarPanel = "TopBarPanel",
        SignInPanel = "SignInPanel", LevelPanel = "LevelPanel", LoadingPanel = "LoadingPanel", SettingPanel = "SettingPanel", AdLoadingPanel = "AdLoadingPanel",
        AdMaskPanel = "AdMaskPanel", ShopPanel = "ShopPanel";
}

public static class ParticleDefine
{
    /// <summary>
    /// The value counts, not the name of the constant: PS_BaoZa stands for "PS_BaoZa02".
    /// ParticleMgr looks for the value below its Directory.
    /// </summary>
    public const string CaiDai = "PS_CaiDai", PS_BaoZa = "PS_BaoZa02";
}

public static class ADNameConst
{
    public const string RewardAd = "reward", InterstitialAd = "interstitial", Banner = "banner";
}

public static class AdConfig
{
    /// <summary>
    /// Ascending, in steps of three up to 15 and of two from there to 29.
    /// </summary>
    public static readonly int[] AD_INTERSTITIAL = [6, 9, 12, 15, 17, 19, 21, 23, 25, 27, 29];

    /// <summary>Where a network places each advert. This build has none.</summary>
    public static readonly Dictionary<string, string> AD_ID_DICT = [];
}

/// <summary>Adverts round the panels. Without a network there are none.</summary>
public static class AdU
{
    /// <summary>
    /// Returns at once and reports no outcome, so nothing that waits for a reward is woken from
    /// here.
    /// </summary>
    public static void PlayRewardAd(string code, bool isHorizontal, string userId, bool init) { }

    public static void PlayInterstitialAd(string code, bool init) { }

    public static void OnInterstitialComplete(Error? error) { }

    public static void PlayBannerAd(string code, int nWidth, int nHeight, bool init) { }

    public static string? GetAdKey(string adId) => null;
}

/// <summary>What differs from shop to shop.</summary>
public static class GamekeyU
{
    /// <summary>
    /// Keys are compared whole, because parts of them repeat: Bang and AndroidBang differ in the
    /// second group alone (201 and 299), Blast and AndroidBang in the third (102 and 101).
    /// </summary>
    private const string Bang = "11-201-101-1", Blast = "11-299-102-1", AndroidBang = "11-299-101-1";

    public static string getSubsProductId() => "ad_free_month";

    /// <summary>
    /// Nothing is remembered between calls, so the answer follows the current game key.
    /// </summary>
    public static bool ShowSubscription() => IsiOSBang();

    public static bool IsiOSBang() => UrlManager.Instance.GetGameKey() == Bang;

    public static bool IsAndroidBlast() => UrlManager.Instance.GetGameKey() == Blast;

    public static bool IsAndroidBang() => UrlManager.Instance.GetGameKey() == AndroidBang;
}

public static class GameConst
{
    public const string GameName = "Musewit2";
    public const int GameFrameRate = 60, designWidth = 1080, designHeight = 1920;
}
