/*
 * Routes the game's reward, interstitial and banner ad requests to the default ad adapter and
 * brings the results back. A request first writes its parameters with SetOtherInfo and then calls
 * an adapter method that takes no arguments, so the parameters must be set before the call. The
 * CallDidGame methods are the return path: they pass some events on to AnalysisCenter, and for
 * reward and interstitial ads CallFinish releases the waiting callbacks. With no ad adapter, a
 * play request for those two kinds finishes at once with a null error.
 */
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Base;

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Center;

public sealed class ADCenter : BaseCenter<ADCenter>
{
    /// <summary>
    /// LoadedSuccess, PlayStart, PlayEnd and Click can reach analytics, while CallFinish alone
    /// releases callbacks. PlayFail and LoadedFail do neither, so a failed ad still needs a
    /// CallFinish carrying the error before the caller hears of it.
    /// </summary>
    public enum ADEvent { LoadedSuccess, LoadedFail, PlayStart, PlayFail, PlayEnd, Click, Reward, CallFinish }

    public enum ADBannerDir { Top, Bottom }

    public enum ECustomEvent { Other }

    public static class ADConst
    {
        public const string ParamVideoOrientation = "ParamVideoOrientation", ParamUserID = "ParamUserID", ParamVideoName = "ParamVideoName",
            ParamVideoInit = "ParamVideoInit", ParamCustomData = "ParamCustomData", ParamBannerDir = "ParamBannerDir",
            ParamBannerDestroy = "ParamBannerDestroy", NativeParamBannerHeightDP = "NativeParamBannerHeightDP";
    }

    private Action<Error?>? m_didGameRewardAdFinished, m_didGameInterstitialAdFinished;

    /// <summary>
    /// Looked up again on each use, and null when the default adapter is missing or is not an
    /// ADSDK.
    /// </summary>
    private ADSDK? Adverts => GetDefault() as ADSDK;

    /// <summary>
    /// Preloading calls the same adapter method as playing; only the "true" under ParamVideoInit
    /// tells the two apart. No callback is registered here.
    /// </summary>
    public void PreloadRewardAD(string adName) => Prepare(adName, "true")?.PlayRewardAD();

    /// <summary>
    /// Answers true without an adapter, so a game that checks first still goes on to PlayRewardAD,
    /// which then finishes straight away.
    /// </summary>
    public bool IsRewardADLoaded(string adName) => Adverts?.IsRewardADLoaded(adName) ?? true;

    /// <param name="didGameRewardAdFinish">Hears once that the player has seen it, or why not.</param>
    public void PlayRewardAD(string adName, bool isHorizontal = false, string userId = "", Action<Error?>? didGameRewardAdFinish = null)
    {
        // Removing before adding keeps a repeated delegate from being called twice, and a null
        // callback changes nothing. Registration comes before the adapter call so that an ad
        // finishing inside that call still finds its callback.
        m_didGameRewardAdFinished -= didGameRewardAdFinish;
        m_didGameRewardAdFinished += didGameRewardAdFinish;
        SetOtherInfo(ADConst.ParamVideoOrientation, isHorizontal ? "true" : "false");
        SetOtherInfo(ADConst.ParamUserID, userId);
        if (Prepare(adName, "false") is { } adverts) adverts.PlayRewardAD();
        else CallDidGameRewardADEvent(ADEvent.CallFinish, null);
    }

    public void PreloadInterstitialAD(string adName) => Prepare(adName, "true")?.PlayInterstitialAD();

    public bool IsInterstitialADLoaded(string adName) => Adverts?.IsInterstitialADLoaded(adName) ?? true;

    public void PlayInterstitialAD(string adName, Action<Error?>? didGameInterstitialAdFinish = null)
    {
        m_didGameInterstitialAdFinished -= didGameInterstitialAdFinish;
        m_didGameInterstitialAdFinished += didGameInterstitialAdFinish;
        // The callback is already registered here, so the branch without an adapter can release it
        // through the normal finish path.
        if (Prepare(adName, "false") is { } adverts) adverts.PlayInterstitialAD();
        else CallDidGameInterstitialADEvent(ADEvent.CallFinish, null);
    }

    public bool IsBannerADLoaded(string adName) => Adverts?.IsBannerADLoaded(adName) ?? true;

    public void PlayBannerAD(string adName) => Prepare(adName, "false")?.PlayBannerAD();

    public void RemoveBannerAD(string adName, bool isDestroy = false)
    {
        SetOtherInfo(ADConst.ParamVideoName, adName);
        SetOtherInfo(ADConst.ParamBannerDestroy, isDestroy ? "True" : "False");
        Adverts?.RemoveBannerAD();
    }

    public void CallDidGameRewardADEvent(ADEvent adEvent, Error? error, bool isReport = true)
    {
        var analysis = AnalysisCenter.Instance;
        if (isReport)
            Report(adEvent, analysis.OnRewardADLoaded, analysis.OnRewardADPlayStart, analysis.OnRewardADPlayEnd, analysis.OnRewardADClick);
        // The callbacks are detached before they run, so each registration hears one finish.
        if (adEvent == ADEvent.CallFinish) Take(ref m_didGameRewardAdFinished).Tell(error);
    }

    public void CallDidGameInterstitialADEvent(ADEvent adEvent, Error? error, bool isReport = true)
    {
        var analysis = AnalysisCenter.Instance;
        if (isReport)
            Report(adEvent, analysis.OnInterstitialADLoaded, analysis.OnInterstitialADPlayStart, analysis.OnInterstitialADPlayEnd,
                analysis.OnInterstitialADClick);
        if (adEvent == ADEvent.CallFinish) Take(ref m_didGameInterstitialAdFinished).Tell(error);
    }

    public void CallDidGameBannerADEvent(ADEvent adEvent, Error? error, bool isReport = true)
    {
        var analysis = AnalysisCenter.Instance;
        // Banners keep no callback, so this only reports, and the null means that PlayEnd sends
        // nothing.
        if (isReport) Report(adEvent, analysis.OnBannerLoaded, analysis.OnBannerPlayStart, null, analysis.OnBannerClick);
    }

    public void CallDidOtherFinished(ECustomEvent customEvent) { }

    /// <summary>Whoever is gone hears nothing more.</summary>
    public void ClearByTarget(object target)
    {
        // GetInvocationList returns a separate array, so removing from the field during the loop
        // is harmless. Targets are compared by reference.
        foreach (var call in m_didGameRewardAdFinished?.GetInvocationList() ?? [])
            if (call.Target == target) m_didGameRewardAdFinished -= (Action<Error?>)call;
        foreach (var call in m_didGameInterstitialAdFinished?.GetInvocationList() ?? [])
            if (call.Target == target) m_didGameInterstitialAdFinished -= (Action<Error?>)call;
    }

    private static void Report(ADEvent adEvent, Action loaded, Action started, Action? ended, Action clicked) => (adEvent switch
    {
        ADEvent.LoadedSuccess => loaded,
        ADEvent.PlayStart => started,
        ADEvent.PlayEnd => ended,
        ADEvent.Click => clicked,
        _ => null,
    })?.Invoke();

    /// <summary>
    /// Empties the field before the caller invokes the result. If a callback starts another ad, its
    /// new registration lands in the empty field and survives, instead of being wiped or called for
    /// the ad that just ended.
    /// </summary>
    private static Action<Error?>? Take(ref Action<Error?>? calls)
    {
        var taken = calls;
        calls = null;
        return taken;
    }

    private ADSDK? Prepare(string adName, string isOnlyLoaded)
    {
        SetOtherInfo(ADConst.ParamVideoName, adName);
        SetOtherInfo(ADConst.ParamVideoInit, isOnlyLoaded);
        return Adverts;
    }
}
