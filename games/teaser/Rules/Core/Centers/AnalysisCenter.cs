/*
 * Turns game happenings into analytics events and sends each one to every AnalysisSDK adapter in
 * mSDKList, not just the default one. An event travels as a bare AnalysisType, so its details are
 * first written as text with SetOtherInfo under the AnalysisConst names, and only then is the
 * event sent. Methods with details go through the private Tell, while those without call
 * OnCustomEvent directly. ADCenter and AccountCenter report through the shared Instance.
 */
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Base;

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Center;

/// <summary>
/// EndlessLevelStart, EndlessLevelEnd and Custom have no method of their own in AnalysisCenter; a
/// game sends them through OnCustomEvent, after setting any details itself.
/// </summary>
public enum AnalysisType
{
    OpenLoading, OpenMain, CompletedRegistration, LoginSuccess, LevelStart, LevelRestart, LevelEnd, LevelTip, EndlessLevelStart, EndlessLevelEnd, LevelSkip,
    LevelGetReward, RewardADLoaded, RewardADPlayStart, RewardADClick, RewardADPlayEnd, InterstitialLoaded, InterstitialPlayStart, InterstitialClick,
    InterstitialPlayEnd, BannerLoaded, BannerPlayStart, BannerClick, CompletedTutorial, ActionEvent, Exit, Custom,
}

public static class AnalysisConst
{
    /// <summary>
    /// Refer to these by constant, not by spelled-out text: ParamCustom, for one, holds
    /// "ParamType". YES and NO have the same "1" and "0" that the flag parameters are written with.
    /// </summary>
    public const string ParamCustom = "ParamType", ParamGUID = "ParamGUID", ParamOpenID = "ParamOpenID", ParamLevel = "ParamLevel",
        ParamIsMultiple = "ParamIsMultiple", ParamLevelTime = "ParamLevelTime", ParamRes = "ParamRes", ParamSex = "ParamSex", ParamScore = "ParamScore",
        ParamGold = "ParamGold", ParamCity = "ParamCity", ParamPhoneNum = "ParamPhoneNum", ParamADSDK = "ParamADSDK", ParamADPlacement = "ParamADPlacement",
        ParamRegisterMethod = "ParamRegisterMethod", ParamTutorialID = "ParamTutorialID", ParamTutorialRes = "ParamTutorialRes", ActionId = "ActionId",
        Param1 = "Param1", Param2 = "Param2", Param3 = "Param3", SexUnknown = "0", SexMale = "1", SexFemale = "2", YES = "1", NO = "0";
}

/// <summary>More names that games use.</summary>
public static class GAOtherInfo
{
    /// <summary>
    /// Apart from AnalysisParamCommitType, the values differ from the constant names. Constants are
    /// copied into the code that uses them, so assemblies built against an older value need
    /// rebuilding after a change.
    /// </summary>
    public const string AnalysisEventName = "name", AnalysisParamCommitType = "AnalysisParamCommitType", AnalysisViewLoading = "analysis_view_loading",
        AnalysisViewIndex = "analysis_view_index", AnalysisLv = "analysis_lv", AnalysisLvBegin = "analysis_lv_begin", AnalysisLvEnd = "analysis_lv_end",
        AnalysisLvCancel = "analysis_lv_cancel", AnalysisLvTime = "analysis_lv_time", AnalysisLvTip = "analysis_lv_tip",
            AnalysisLvSkip = "analysis_lv_skip",
        AnalysisSign = "analysis_sign", AnalysisSignDay = "analysis_sign_day", AnalysisShop = "analysis_shop", AnalysisShopThing = "analysis_shop_thing",
        AnalysisResult = "analysis_result", AnalysisResultReward = "analysis_result_reward", AnalysisAdReward = "analysis_ad_reward",
        AnalysisAdRewardShow = "analysis_ad_reward_show", AnalysisAdInterstitial = "analysis_ad_interstitial", AnalysisExit = "analysis_exit";
}

/// <summary>Tells all adapters what happens in the game.</summary>
public sealed class AnalysisCenter : BaseCenter<AnalysisCenter>
{
    public void OnCustomEvent(AnalysisType analysisType)
    {
        // Adapters of other kinds in the list are skipped, and with no AnalysisSDK present the
        // event goes nowhere. An exception from one adapter stops the loop before the later ones
        // are told.
        foreach (var sdk in mSDKList.OfType<AnalysisSDK>()) sdk.OnCustomEvent(analysisType);
    }

    public void OnFirstEnterLoading() => OnCustomEvent(AnalysisType.OpenLoading);

    public void OnFirstEnterMain() => OnCustomEvent(AnalysisType.OpenMain);

    /// <summary>
    /// AccountCenter calls this when it makes a new identifier, with "auto" as the method.
    /// </summary>
    public void OnRegisterSuccess(string guid, string openid, string method) => Tell(AnalysisType.CompletedRegistration,
        (AnalysisConst.ParamGUID, guid), (AnalysisConst.ParamOpenID, openid), (AnalysisConst.ParamRegisterMethod, method));

    /// <summary>
    /// AccountCenter's login callback does not report this, so the game has to call it once it
    /// knows the level and gold.
    /// </summary>
    public void OnLoginSuccess(string guid, string openid, int level, int gold) => Tell(AnalysisType.LoginSuccess,
        (AnalysisConst.ParamGUID, guid), (AnalysisConst.ParamOpenID, openid), (AnalysisConst.ParamLevel, level), (AnalysisConst.ParamGold, gold));

    /// <summary>
    /// Converts to text and uses the string overload, so levels known by name and by number share
    /// one parameter.
    /// </summary>
    public void OnLevelStart(int level) => OnLevelStart($"{level}");

    public void OnLevelStart(string level) => Tell(AnalysisType.LevelStart, (AnalysisConst.ParamLevel, level));

    public void OnLevelRestart(int level, int time) =>
        Tell(AnalysisType.LevelRestart, (AnalysisConst.ParamLevel, level), (AnalysisConst.ParamLevelTime, time));

    /// <summary>
    /// For example, level 7 won with a time of 42 writes "7", "42" and "1", then sends LevelEnd; a
    /// loss writes "0" as the result.
    /// </summary>
    public void OnLevelEnd(int level, bool isWin, int time) => Tell(AnalysisType.LevelEnd,
        (AnalysisConst.ParamLevel, level), (AnalysisConst.ParamLevelTime, time), (AnalysisConst.ParamRes, isWin ? 1 : 0));

    public void OnLevelTip(int level, int time) => Tell(AnalysisType.LevelTip, (AnalysisConst.ParamLevel, level), (AnalysisConst.ParamLevelTime, time));

    public void OnLevelSkip(int level, int time) => Tell(AnalysisType.LevelSkip, (AnalysisConst.ParamLevel, level), (AnalysisConst.ParamLevelTime, time));

    /// <summary>
    /// The isADReward flag is written under ParamIsMultiple, as "1" or "0".
    /// </summary>
    public void OnLevelGetReward(int level, bool isADReward) => Tell(AnalysisType.LevelGetReward,
        (AnalysisConst.ParamLevel, level), (AnalysisConst.ParamIsMultiple, isADReward ? 1 : 0));

    public void OnCompletedTutorial(string tutorialID, bool isSuccess) => Tell(AnalysisType.CompletedTutorial,
        (AnalysisConst.ParamTutorialID, tutorialID), (AnalysisConst.ParamTutorialRes, isSuccess ? 1 : 0));

    /// <summary>
    /// The ad methods from here to OnBannerClick carry no parameters. ADCenter passes them as
    /// delegates to its Report method, so their signatures must stay free of arguments.
    /// </summary>
    public void OnRewardADLoaded() => OnCustomEvent(AnalysisType.RewardADLoaded);

    public void OnRewardADPlayStart() => OnCustomEvent(AnalysisType.RewardADPlayStart);

    public void OnRewardADClick() => OnCustomEvent(AnalysisType.RewardADClick);

    public void OnRewardADPlayEnd() => OnCustomEvent(AnalysisType.RewardADPlayEnd);

    public void OnInterstitialADLoaded() => OnCustomEvent(AnalysisType.InterstitialLoaded);

    public void OnInterstitialADPlayStart() => OnCustomEvent(AnalysisType.InterstitialPlayStart);

    public void OnInterstitialADClick() => OnCustomEvent(AnalysisType.InterstitialClick);

    public void OnInterstitialADPlayEnd() => OnCustomEvent(AnalysisType.InterstitialPlayEnd);

    public void OnBannerLoaded() => OnCustomEvent(AnalysisType.BannerLoaded);

    public void OnBannerPlayStart() => OnCustomEvent(AnalysisType.BannerPlayStart);

    public void OnBannerClick() => OnCustomEvent(AnalysisType.BannerClick);

    /// <summary>
    /// Omitted values are still sent, as "-1": action 5 with param1 3 writes "5", "3", "-1" and
    /// "-1". A real -1 therefore looks the same as an omitted one.
    /// </summary>
    public void OnActionEvent(int action, int param1 = -1, int param2 = -1, int param3 = -1) =>
        OnActionEvent(action, $"{param1}", $"{param2}", $"{param3}");

    public void OnActionEvent(int action, string param1, string param2, string param3) => Tell(AnalysisType.ActionEvent,
        (AnalysisConst.ActionId, action), (AnalysisConst.Param1, param1), (AnalysisConst.Param2, param2), (AnalysisConst.Param3, param3));

    public override void OnApplicationQuit()
    {
        // The base runs first, so the Exit event reaches only adapters still in mSDKList after it
        // returns.
        base.OnApplicationQuit();
        OnCustomEvent(AnalysisType.Exit);
    }

    private void Tell(AnalysisType what, params ReadOnlySpan<(string Name, object Value)> parameters)
    {
        // All details must be in place before the event goes out, because adapters receive only
        // its type. Values become text here, and a null becomes an empty string.
        foreach (var (name, value) in parameters) SetOtherInfo(name, $"{value}");
        OnCustomEvent(what);
    }
}
