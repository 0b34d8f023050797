/*
 * Connects the game with outside services for adverts, accounts, analysis, purchases, push
 * messages and sharing. Each service has a centre, one instance for each game, and a list of
 * adapters derived from ISDK. The game calls the centre, which writes parameters as text under
 * agreed names and then calls the default adapter, or all fitting ones for analysis and push.
 * Results come back through the CallDid methods, which run the callbacks the game has bound.
 * Adapters have to be added before the calls meant for them, since calls are not stored for later.
 */
using System.Diagnostics.CodeAnalysis;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Base;

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk
{
    /// <summary>What went wrong outside. Who hears of no error hears of a success.</summary>
    public sealed class Error(int domain, int code, string? description = null, int nativeCode = 0)
    {
        public int Domain { get; } = domain;

        public int Code { get; } = code;

        public int NativeCode { get; } = nativeCode;

        public string Description { get; } = description ?? "";

        /// <summary>
        /// An Error(-5000, -5002) gives "[Domain: -5000 NativeCode: 0 Code: -5002 Description: ]".
        /// </summary>
        public override string ToString() => $"[Domain: {Domain} NativeCode: {NativeCode} Code: {Code} Description: {Description}]";
    }

    public static class ErrorDomain
    {
        /// <summary>
        /// The domain says which list a code belongs to. A number such as -5000 occurs both here
        /// and among the codes, so compare Domain and Code separately.
        /// </summary>
        public const int Http = -1000, Unzip = -2000, Update = -3000, RPC = -4000, SDK = -5000, File = -6000, APK = -7000;
    }

    public static class ErrorHttpCode
    {
        public const int HttpBadUrl = -1000, HttpTimeout = -1001, HttpUnsupportURL = -1002, HttpCannotFindHost = -1003, HttpCannotConnectToHost = -1004,
            HttpNetworkConnectionLost = -1005, HttpDNSLookupFailed = -1006, HttpCannotParseResponse = -1017, HttpSecureConnectionFailed = -1200,
            HttpServerCertificateUntrusted = -1202, HttpOtherError = -1999, SDKAccountLoignFailed = -5000, SDKAccountBindingFailed = -5001,
            SDKPurchaseFailed = -5002, SDKGameAdFailed = -5003;
    }

    /// <summary>Connects a centre with a service outside.</summary>
    public abstract class ISDK
    {
        /// <summary>
        /// Belongs to the adapter alone; the centre's SetOtherInfo does not write here.
        /// </summary>
        public Dictionary<string, string> mOtherInfo = [];

        /// <summary>
        /// Managed by the centre: AddSDK sets it for the first adapter, and SetDefault moves it.
        /// </summary>
        public bool IsDefault { get; set; }

        /// <summary>
        /// The hooks are empty so that an adapter overrides only what its service needs.
        /// </summary>
        public virtual void Clear() { }

        public virtual void OnEnter() { }

        public virtual void OnApplicationPause(bool pause) { }

        public virtual void OnApplicationFocus(bool focus) { }

        public virtual void OnApplicationQuit() { }
    }
}

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Base
{
    using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Center;

    /// <summary>
    /// The play methods take no arguments. An adapter reads the advert's name and options from
    /// ADCenter with GetOtherInfo, under the names in ADConst.
    /// </summary>
    public class ADSDK : ISDK
    {
        /// <summary>
        /// An adapter that does not override this reports no advert, whereas a centre without any
        /// adapter answers true.
        /// </summary>
        public virtual bool IsRewardADLoaded(string adName) => false;

        public virtual void PlayRewardAD() { }

        public virtual bool IsInterstitialADLoaded(string adName) => false;

        public virtual void PlayInterstitialAD() { }

        public virtual bool IsBannerADLoaded(string adName) => false;

        public virtual void PlayBannerAD() { }

        public virtual void RemoveBannerAD() { }

        public virtual void OnCustomEvent(ADCenter.ECustomEvent customEvent) { }
    }

    /// <summary>
    /// Login and Logout return nothing. The game learns the outcome when the matching CallDid
    /// method of AccountCenter is called.
    /// </summary>
    public class AccountSDK : ISDK
    {
        public virtual void Login() { }

        public virtual void Logout() { }

        public virtual void OnCustomEvent(AccountCenter.ECustomEvent customEvent) { }
    }

    public class AnalysisSDK : ISDK
    {
        /// <summary>
        /// Only the kind of event is passed. Its values lie in AnalysisCenter under the names in
        /// AnalysisConst, and should be read during this call.
        /// </summary>
        public virtual void OnCustomEvent(AnalysisType analysisType) { }
    }

    public class PurchaseSDK : ISDK
    {
        /// <summary>
        /// The product to buy is found in PurchaseCenter under PRODUCT_ID.
        /// </summary>
        public virtual void StartPurchase() { }

        public virtual void OnCustomEvent(PurchaseCenter.ECustomEvent customEvent) { }
    }

    /// <summary>
    /// Unlike the other adapters, this one gets its values as arguments and not through the
    /// centre's parameters.
    /// </summary>
    public class PushSDK : ISDK
    {
        public virtual void CancelPush(string key) { }

        public virtual void LocalPush(string key, string content, string time, int pushType, int repeatUnit) { }
    }

    public class ShareSDK : ISDK;
}

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Center
{
    /// <summary>
    /// Has no type parameter, so centres of different kinds can be kept in one list and told of the
    /// same application events.
    /// </summary>
    public interface IBaseCenter
    {
        void OnEnter();

        void OnApplicationPause(bool pause);

        void OnApplicationFocus(bool focus);

        void OnApplicationQuit();
    }

    /// <summary>
    /// One kind of service outside, such as adverts. The game speaks only to the centre, and the centre to whatever adapters were added; without one
    /// all goes as if it had gone well. What an adapter needs to know it finds under the names of the parameters.
    /// </summary>
    public abstract class BaseCenter<T> : IBaseCenter where T : BaseCenter<T>, new()
    {
        /// <summary>
        /// Static members of a generic class exist once for each T, so every kind of centre has its
        /// own instance.
        /// </summary>
        private static readonly PerGame<T?> One = new();

        protected readonly List<ISDK> mSDKList = [];
        /// <summary>
        /// m_otherInfo holds what the game tells the adapters, m_sdkInfo what the service tells of
        /// itself. Clear empties only the first.
        /// </summary>
        private readonly Dictionary<string, string> m_otherInfo = [], m_sdkInfo = [];

        /// <summary>
        /// The getter makes a centre when there is none and so does not return null; the setter
        /// accepts null, which Destroy uses to drop the old one.
        /// </summary>
        [AllowNull]
        public static T Instance
        {
            get => One.Value ??= new();
            private set => One.Value = value;
        }

        public void AddSDK(ISDK sdk)
        {
            // Asked before the adapter is added, so the first one, which finds an empty list,
            // becomes the default.
            sdk.IsDefault = mSDKList.Count == 0;
            mSDKList.Add(sdk);
        }

        public void SetDefault(Type type)
        {
            // Compares the exact type, so an adapter of a derived class does not match. If none
            // matches, the default stays as it was.
            if (mSDKList.Find(sdk => sdk.GetType() == type) is not { } chosen) return;
            // Sets the flag on all of them, which leaves exactly one default.
            foreach (var sdk in mSDKList) sdk.IsDefault = sdk == chosen;
        }

        /// <summary>
        /// Null while no adapter has been added; the centres then fall back to their behaviour
        /// without a service.
        /// </summary>
        public ISDK? GetDefault() => mSDKList.Find(sdk => sdk.IsDefault);

        /// <summary>
        /// An unknown name gives an empty text, so an adapter cannot tell a missing value from an
        /// empty one.
        /// </summary>
        public virtual string GetOtherInfo(string key) => m_otherInfo.GetValueOrDefault(key, "");

        /// <summary>
        /// Overwrites what was there. Values stay until the next write or Clear, so a later call
        /// can still see those of an earlier one.
        /// </summary>
        public virtual void SetOtherInfo(string key, string value) => m_otherInfo[key] = value;

        public string GetSDKInfo(string key) => m_sdkInfo.GetValueOrDefault(key, "");

        /// <summary>What the service tells of itself. "null" takes back what was known.</summary>
        public void MergeDiffInfo(Dictionary<string, string> diffInfo)
        {
            // Keys that diffInfo does not name keep their value.
            foreach (var (key, value) in diffInfo)
                if (value != "null" || !m_sdkInfo.Remove(key)) m_sdkInfo[key] = value;
        }

        /// <summary>
        /// The adapters stay in the list and keep their default flag, and bound callbacks stay too.
        /// </summary>
        public virtual void Clear()
        {
            m_otherInfo.Clear();
            mSDKList.ForEach(sdk => sdk.Clear());
        }

        public virtual void Destroy()
        {
            Clear();
            // The next use of Instance makes a fresh centre, which has no adapters until they are
            // added again.
            Instance = null;
        }

        /// <summary>
        /// List.ForEach throws if the list changes while it runs, so an adapter must not call
        /// AddSDK from this or the other hooks.
        /// </summary>
        public virtual void OnEnter() => mSDKList.ForEach(sdk => sdk.OnEnter());

        public virtual void OnApplicationPause(bool pause) => mSDKList.ForEach(sdk => sdk.OnApplicationPause(pause));

        public virtual void OnApplicationFocus(bool focus) => mSDKList.ForEach(sdk => sdk.OnApplicationFocus(focus));

        public virtual void OnApplicationQuit() => mSDKList.ForEach(sdk => sdk.OnApplicationQuit());
    }

    public sealed class ADCenter : BaseCenter<ADCenter>
    {
        public enum ADEvent { LoadedSuccess, LoadedFail, PlayStart, PlayFail, PlayEnd, Click, Reward, CallFinish }

        public enum ADBannerDir { Top, Bottom }

        public enum ECustomEvent { Other }

        public static class ADConst
        {
            public const string ParamVideoOrientation = "ParamVideoOrientation", ParamUserID = "ParamUserID", ParamVideoName = "ParamVideoName",
                ParamVideoInit = "ParamVideoInit", ParamCustomData = "ParamCustomData", ParamBannerDir = "ParamBannerDir",
                ParamBannerDestroy = "ParamBannerDestroy", NativeParamBannerHeightDP = "NativeParamBannerHeightDP";
        }

        /// <summary>
        /// Different callers can wait at the same time. One finished advert calls them all and
        /// empties the list.
        /// </summary>
        private Action<Error?>? m_didGameRewardAdFinished, m_didGameInterstitialAdFinished;

        /// <summary>
        /// Null without a default adapter, and also when the default is not an ADSDK.
        /// </summary>
        private ADSDK? Adverts => GetDefault() as ADSDK;

        /// <summary>
        /// Uses the adapter's play method too; only ParamVideoInit set to "true" tells it to load
        /// without showing. Orientation and user keep the values of the last PlayRewardAD.
        /// </summary>
        public void PreloadRewardAD(string adName) => Prepare(adName, "true")?.PlayRewardAD();

        /// <summary>
        /// True without an adapter, because PlayRewardAD then finishes at once with success.
        /// </summary>
        public bool IsRewardADLoaded(string adName) => Adverts?.IsRewardADLoaded(adName) ?? true;

        /// <param name="didGameRewardAdFinish">Hears once that the player has seen it, or why not.</param>
        public void PlayRewardAD(string adName, bool isHorizontal = false, string userId = "", Action<Error?>? didGameRewardAdFinish = null)
        {
            // Removing first keeps a callback that is passed again from being called twice.
            // Removing an unknown or null callback does nothing.
            m_didGameRewardAdFinished -= didGameRewardAdFinish;
            m_didGameRewardAdFinished += didGameRewardAdFinish;
            // Must be written before the adapter is called, since the adapter reads them from
            // here.
            SetOtherInfo(ADConst.ParamVideoOrientation, isHorizontal ? "true" : "false");
            SetOtherInfo(ADConst.ParamUserID, userId);
            // Without an adapter the callback runs before this method returns, with no error, so
            // the player gets the reward. CallFinish is not among the events reported to analysis.
            if (Prepare(adName, "false") is { } adverts) adverts.PlayRewardAD();
            else CallDidGameRewardADEvent(ADEvent.CallFinish, null);
        }

        /// <summary>
        /// Same as for reward adverts: "true" in ParamVideoInit asks for loading only.
        /// </summary>
        public void PreloadInterstitialAD(string adName) => Prepare(adName, "true")?.PlayInterstitialAD();

        public bool IsInterstitialADLoaded(string adName) => Adverts?.IsInterstitialADLoaded(adName) ?? true;

        public void PlayInterstitialAD(string adName, Action<Error?>? didGameInterstitialAdFinish = null)
        {
            // Keeps each callback in the list just once, as in PlayRewardAD.
            m_didGameInterstitialAdFinished -= didGameInterstitialAdFinish;
            m_didGameInterstitialAdFinished += didGameInterstitialAdFinish;
            // Without an adapter the game goes on at once, as if the advert had been shown.
            if (Prepare(adName, "false") is { } adverts) adverts.PlayInterstitialAD();
            else CallDidGameInterstitialADEvent(ADEvent.CallFinish, null);
        }

        public bool IsBannerADLoaded(string adName) => Adverts?.IsBannerADLoaded(adName) ?? true;

        /// <summary>
        /// Banners have no callback, and without an adapter nothing happens.
        /// </summary>
        public void PlayBannerAD(string adName) => Prepare(adName, "false")?.PlayBannerAD();

        public void RemoveBannerAD(string adName, bool isDestroy = false)
        {
            SetOtherInfo(ADConst.ParamVideoName, adName);
            // Written as "True" or "False", while the other flags use lower case, so an adapter
            // that compares the text must mind the case.
            SetOtherInfo(ADConst.ParamBannerDestroy, isDestroy ? "True" : "False");
            Adverts?.RemoveBannerAD();
        }

        /// <summary>
        /// Tells analysis about loading, start, end and click, unless isReport is false. Only
        /// CallFinish reaches the waiting callers; events such as Reward or PlayFail do not, so a
        /// CallFinish has to follow for them to hear anything.
        /// </summary>
        public void CallDidGameRewardADEvent(ADEvent adEvent, Error? error, bool isReport = true)
        {
            var analysis = AnalysisCenter.Instance;
            if (isReport)
                Report(adEvent, analysis.OnRewardADLoaded, analysis.OnRewardADPlayStart, analysis.OnRewardADPlayEnd, analysis.OnRewardADClick);
            // The list is emptied before the callbacks run, so one of them may start the next
            // advert and its new callback is neither lost nor called too early.
            if (adEvent == ADEvent.CallFinish) Take(ref m_didGameRewardAdFinished)?.Invoke(error);
        }

        public void CallDidGameInterstitialADEvent(ADEvent adEvent, Error? error, bool isReport = true)
        {
            var analysis = AnalysisCenter.Instance;
            if (isReport)
                Report(adEvent, analysis.OnInterstitialADLoaded, analysis.OnInterstitialADPlayStart, analysis.OnInterstitialADPlayEnd,
                    analysis.OnInterstitialADClick);
            // Same order as for reward adverts: first emptied, then called.
            if (adEvent == ADEvent.CallFinish) Take(ref m_didGameInterstitialAdFinished)?.Invoke(error);
        }

        public void CallDidGameBannerADEvent(ADEvent adEvent, Error? error, bool isReport = true)
        {
            var analysis = AnalysisCenter.Instance;
            // There is no analysis event for the end of a banner, hence the null; Report then does
            // nothing.
            if (isReport) Report(adEvent, analysis.OnBannerLoaded, analysis.OnBannerPlayStart, null, analysis.OnBannerClick);
        }

        public void CallDidOtherFinished(ECustomEvent customEvent) { }

        /// <summary>Whoever is gone hears nothing more.</summary>
        public void ClearByTarget(object target)
        {
            // GetInvocationList returns an array of its own, so removing inside the loop is
            // allowed. A lambda that captures local variables has its closure as target, not the
            // object that made it, and is not found here.
            foreach (var call in m_didGameRewardAdFinished?.GetInvocationList() ?? [])
                if (call.Target == target) m_didGameRewardAdFinished -= (Action<Error?>)call;
            foreach (var call in m_didGameInterstitialAdFinished?.GetInvocationList() ?? [])
                if (call.Target == target) m_didGameInterstitialAdFinished -= (Action<Error?>)call;
        }

        /// <summary>
        /// Picks the action for the event and runs it. Events without one, such as PlayFail, Reward
        /// and CallFinish, fall to null and are not reported.
        /// </summary>
        private static void Report(ADEvent adEvent, Action loaded, Action started, Action? ended, Action clicked) => (adEvent switch
        {
            ADEvent.LoadedSuccess => loaded,
            ADEvent.PlayStart => started,
            ADEvent.PlayEnd => ended,
            ADEvent.Click => clicked,
            _ => null,
        })?.Invoke();

        /// <summary>
        /// Returns the callbacks and leaves null behind, so that each is called at most once for
        /// each time it was added.
        /// </summary>
        private static Action<Error?>? Take(ref Action<Error?>? calls)
        {
            var taken = calls;
            calls = null;
            return taken;
        }

        /// <summary>
        /// Writes the name and the load-only flag, then returns the adapter to call. The parameters
        /// are written even when there is none.
        /// </summary>
        private ADSDK? Prepare(string adName, string isOnlyLoaded)
        {
            SetOtherInfo(ADConst.ParamVideoName, adName);
            SetOtherInfo(ADConst.ParamVideoInit, isOnlyLoaded);
            return Adverts;
        }
    }

    public sealed class AccountCenter : BaseCenter<AccountCenter>
    {
        public enum ECustomEvent
        {
            SwitchAccount, GotoUserCenter, GotoBBS, GotoAPPCenter, ShowToolbar, ShowSDKExitWindow, BindingAccount, ShowDealView, GotoServiceCenter,
                GotoComment, Other,
        }

        public static class AccountConst
        {
            public const string NativeParamUserName = "NativeParamUserName", NativeParamOpenId = "NativeParamOpenId",
                NativeParamAuthToken = "NativeParamAuthToken",
                NativeParamHasUserCenter = "NativeParamHasUserCenter", NativeParamHasServiceCenter = "NativeParamHasServiceCenter",
                NativeParamHasExitWindow = "NativeParamHasExitWindow";
        }

        private const string Key = "account_udid";

        /// <summary>
        /// Unlike the advert callbacks, these stay bound after a call and hear of each further
        /// login or logout until they are unbound.
        /// </summary>
        private Action<Error?>? m_didLoginFinished;
        private Action? m_didLoginCancel;
        private Action<int>? m_didLogoutFinished;
        private Action<ECustomEvent>? m_didOtherFinished;

        /// <summary>
        /// Null without a fitting default adapter. Login and Logout then do nothing, and no
        /// callback runs.
        /// </summary>
        private AccountSDK? Accounts => GetDefault() as AccountSDK;

        public void Login() => Accounts?.Login();

        public void Logout() => Accounts?.Logout();

        /// <summary>Tells this installation from others; made when it is first asked for.</summary>
        public string GetAccountUDID()
        {
            var memory = World.Current.Device.Preferences;
            // An empty text counts as missing, so a new id is made then as well.
            if (memory.GetText(Key) is { Length: > 0 } known) return known;
            var made = Guid.NewGuid().ToString();
            // Stored and saved before analysis hears of it, so the next call finds the same id and
            // registers no second time.
            memory.Set(Key, made);
            memory.Save();
            // The new id serves both as guid and as openid.
            AnalysisCenter.Instance.OnRegisterSuccess(made, made, "auto");
            return made;
        }

        /// <summary>
        /// Only the text "1" counts. Before the service has told anything, the value is empty and
        /// the answer is false.
        /// </summary>
        public bool HasExitWindow() => GetSDKInfo(AccountConst.NativeParamHasExitWindow) == "1";

        public void ShowExitWindow() => Accounts?.OnCustomEvent(ECustomEvent.ShowSDKExitWindow);

        public void BindCallBack(Action<Error?>? didLoginFinished, Action? didLoginCancel, Action<int>? didLogoutFinished, Action<ECustomEvent>? didOtherFinished)
        {
            // Unbinding first means that binding the same callbacks again does not make them run
            // twice.
            UnBindCallBack(didLoginFinished, didLoginCancel, didLogoutFinished, didOtherFinished);
            m_didLoginFinished += didLoginFinished;
            m_didLoginCancel += didLoginCancel;
            m_didLogoutFinished += didLogoutFinished;
            m_didOtherFinished += didOtherFinished;
        }

        /// <summary>
        /// Any argument may be null, which leaves that list alone. The others must be the same
        /// methods on the same objects as were bound.
        /// </summary>
        public void UnBindCallBack(Action<Error?>? didLoginFinished, Action? didLoginCancel, Action<int>? didLogoutFinished, Action<ECustomEvent>? didOtherFinished)
        {
            m_didLoginFinished -= didLoginFinished;
            m_didLoginCancel -= didLoginCancel;
            m_didLogoutFinished -= didLogoutFinished;
            m_didOtherFinished -= didOtherFinished;
        }

        /// <summary>
        /// Drops the callbacks of all callers, not just of one.
        /// </summary>
        public void ClearCallBack() => (m_didLoginFinished, m_didLoginCancel, m_didLogoutFinished, m_didOtherFinished) = (null, null, null, null);

        /// <summary>
        /// A null error means that the login went well. Without listeners nothing happens.
        /// </summary>
        public void CallDidLoginFinished(Error? error) => m_didLoginFinished?.Invoke(error);

        public void CallDidLoginCancel() => m_didLoginCancel?.Invoke();

        public void CallDidLogoutFinished(int from) => m_didLogoutFinished?.Invoke(from);

        public void CallDidOtherFinished(ECustomEvent customEvent) => m_didOtherFinished?.Invoke(customEvent);
    }

    public enum AnalysisType
    {
        OpenLoading, OpenMain, CompletedRegistration, LoginSuccess, LevelStart, LevelRestart, LevelEnd, LevelTip, EndlessLevelStart, EndlessLevelEnd, LevelSkip,
        LevelGetReward, RewardADLoaded, RewardADPlayStart, RewardADClick, RewardADPlayEnd, InterstitialLoaded, InterstitialPlayStart, InterstitialClick,
        InterstitialPlayEnd, BannerLoaded, BannerPlayStart, BannerClick, CompletedTutorial, ActionEvent, Exit, Custom,
    }

    /// <summary>
    /// Names under which the values of an event are stored, with the texts used for some of them.
    /// Events share names such as ParamLevel, so each event overwrites the value of the one before.
    /// </summary>
    public static class AnalysisConst
    {
        public const string ParamCustom = "ParamType", ParamGUID = "ParamGUID", ParamOpenID = "ParamOpenID", ParamLevel = "ParamLevel",
            ParamIsMultiple = "ParamIsMultiple", ParamLevelTime = "ParamLevelTime", ParamRes = "ParamRes", ParamSex = "ParamSex", ParamScore = "ParamScore",
            ParamGold = "ParamGold", ParamCity = "ParamCity", ParamPhoneNum = "ParamPhoneNum", ParamADSDK = "ParamADSDK", ParamADPlacement = "ParamADPlacement",
            ParamRegisterMethod = "ParamRegisterMethod", ParamTutorialID = "ParamTutorialID", ParamTutorialRes = "ParamTutorialRes", ActionId = "ActionId",
            Param1 = "Param1", Param2 = "Param2", Param3 = "Param3", SexUnknown = "0", SexMale = "1", SexFemale = "2", YES = "1", NO = "0";
    }

    /// <summary>More names that games use.</summary>
    public static class GAOtherInfo
    {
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
        /// <summary>
        /// Goes to all analysis adapters in the order they were added, not just to the default one.
        /// Adapters of other kinds are skipped.
        /// </summary>
        public void OnCustomEvent(AnalysisType analysisType)
        {
            foreach (var sdk in mSDKList.OfType<AnalysisSDK>()) sdk.OnCustomEvent(analysisType);
        }

        public void OnFirstEnterLoading() => OnCustomEvent(AnalysisType.OpenLoading);

        public void OnFirstEnterMain() => OnCustomEvent(AnalysisType.OpenMain);

        /// <summary>
        /// GetAccountUDID calls this once it has made and saved a new id, with "auto" as the
        /// method.
        /// </summary>
        public void OnRegisterSuccess(string guid, string openid, string method) => Tell(AnalysisType.CompletedRegistration,
            (AnalysisConst.ParamGUID, guid), (AnalysisConst.ParamOpenID, openid), (AnalysisConst.ParamRegisterMethod, method));

        public void OnLoginSuccess(string guid, string openid, int level, int gold) => Tell(AnalysisType.LoginSuccess,
            (AnalysisConst.ParamGUID, guid), (AnalysisConst.ParamOpenID, openid), (AnalysisConst.ParamLevel, level), (AnalysisConst.ParamGold, gold));

        /// <summary>
        /// Numbers and texts end up in the same form: level 12 is stored as "12".
        /// </summary>
        public void OnLevelStart(int level) => OnLevelStart($"{level}");

        public void OnLevelStart(string level) => Tell(AnalysisType.LevelStart, (AnalysisConst.ParamLevel, level));

        public void OnLevelRestart(int level, int time) =>
            Tell(AnalysisType.LevelRestart, (AnalysisConst.ParamLevel, level), (AnalysisConst.ParamLevelTime, time));

        /// <summary>
        /// OnLevelEnd(3, true, 42) stores level "3", time "42" and result "1"; a lost level stores
        /// "0".
        /// </summary>
        public void OnLevelEnd(int level, bool isWin, int time) => Tell(AnalysisType.LevelEnd,
            (AnalysisConst.ParamLevel, level), (AnalysisConst.ParamLevelTime, time), (AnalysisConst.ParamRes, isWin ? 1 : 0));

        public void OnLevelTip(int level, int time) => Tell(AnalysisType.LevelTip, (AnalysisConst.ParamLevel, level), (AnalysisConst.ParamLevelTime, time));

        public void OnLevelSkip(int level, int time) => Tell(AnalysisType.LevelSkip, (AnalysisConst.ParamLevel, level), (AnalysisConst.ParamLevelTime, time));

        /// <summary>
        /// ParamIsMultiple is "1" when the reward came with an advert, and otherwise "0".
        /// </summary>
        public void OnLevelGetReward(int level, bool isADReward) => Tell(AnalysisType.LevelGetReward,
            (AnalysisConst.ParamLevel, level), (AnalysisConst.ParamIsMultiple, isADReward ? 1 : 0));

        public void OnCompletedTutorial(string tutorialID, bool isSuccess) => Tell(AnalysisType.CompletedTutorial,
            (AnalysisConst.ParamTutorialID, tutorialID), (AnalysisConst.ParamTutorialRes, isSuccess ? 1 : 0));

        /// <summary>
        /// The advert events carry no values of their own. ADCenter calls them from its CallDid
        /// methods when isReport is true.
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
        /// Parameters left out are sent as the text "-1", not as empty, so an adapter has to treat
        /// "-1" as not given.
        /// </summary>
        public void OnActionEvent(int action, int param1 = -1, int param2 = -1, int param3 = -1) =>
            OnActionEvent(action, $"{param1}", $"{param2}", $"{param3}");

        public void OnActionEvent(int action, string param1, string param2, string param3) => Tell(AnalysisType.ActionEvent,
            (AnalysisConst.ActionId, action), (AnalysisConst.Param1, param1), (AnalysisConst.Param2, param2), (AnalysisConst.Param3, param3));

        public override void OnApplicationQuit()
        {
            // The adapters first get their own quit hook and then the Exit event, so they must
            // still be able to take an event after that hook.
            base.OnApplicationQuit();
            OnCustomEvent(AnalysisType.Exit);
        }

        /// <summary>
        /// Shared way for all events with values. An adapter is given only the type, so the values
        /// must be in place before it is called.
        /// </summary>
        private void Tell(AnalysisType what, params ReadOnlySpan<(string Name, object Value)> parameters)
        {
            // Values become text by interpolation. Values of earlier events under other names are
            // not removed.
            foreach (var (name, value) in parameters) SetOtherInfo(name, $"{value}");
            OnCustomEvent(what);
        }
    }

    public static class PurchaseConst
    {
        public const string PRODUCT_ID = "PRODUCT_ID", PRODUCT_PRICE = "PRODUCT_PRICE", PURCHASE_TOKEN = "PURCHASE_TOKEN", SKU_TYPE = "SKU_TYPE",
            QUERY_RESULT = "QUERY_RESULT", RESULT_TRUE = "RESULT_TRUE", RESULT_FALSE = "RESULT_FALSE";
    }

    public static class SkuType
    {
        public const string INAPP = "inapp", SUBS = "subs";
    }

    public sealed class PurchaseCenter : BaseCenter<PurchaseCenter>
    {
        public enum ECustomEvent { RequestPrice, Other, QueryPurchases }

        /// <summary>
        /// These stay bound after a call, so a purchase that is reported later still reaches them.
        /// </summary>
        private Action<Error?>? m_didPurchaseFinished;
        private Action? m_didPurhcaseCancel;
        private Action<ECustomEvent>? m_didOtherFinished;

        /// <summary>Without a shop nothing is ever bought.</summary>
        public void StartPurchase(string id)
        {
            // Stored first, because StartPurchase of the adapter takes no argument and reads the
            // id from here.
            SetOtherInfo(PurchaseConst.PRODUCT_ID, id);
            (GetDefault() as PurchaseSDK)?.StartPurchase();
        }

        public void OnCustomEvent(ECustomEvent customEvent) { }

        /// <param name="didOtherFinished">Only heard together with a cancel.</param>
        public void BindCallBack(Action<Error?>? didPurchaseFinish, Action? didPurchaseCancel = null, Action<ECustomEvent>? didOtherFinished = null)
        {
            // Takes the same callbacks out first, so that binding them twice still gives one call.
            UnBindCallBack(didPurchaseFinish, didPurchaseCancel, didOtherFinished);
            m_didPurchaseFinished += didPurchaseFinish;
            if (didPurchaseCancel is null) return;
            m_didPurhcaseCancel += didPurchaseCancel;
            m_didOtherFinished += didOtherFinished;
        }

        public void UnBindCallBack(Action<Error?>? didPurchaseFinish, Action? didPurchaseCancel = null, Action<ECustomEvent>? didOtherFinished = null)
        {
            m_didPurchaseFinished -= didPurchaseFinish;
            // The same rule as for binding: didOtherFinished is only removed when the cancel
            // callback is passed along with it.
            if (didPurchaseCancel is null) return;
            m_didPurhcaseCancel -= didPurchaseCancel;
            m_didOtherFinished -= didOtherFinished;
        }

        /// <summary>
        /// Also removes what other callers have bound.
        /// </summary>
        public void ClearCallBack() => (m_didPurchaseFinished, m_didPurhcaseCancel, m_didOtherFinished) = (null, null, null);

        /// <summary>
        /// Null stands for a completed purchase. A cancel goes through
        /// CallDidPurchaseCancelCallback and does not reach these listeners.
        /// </summary>
        public void CallDidPurchaseFinishedCallback(Error? error) => m_didPurchaseFinished?.Invoke(error);

        public void CallDidPurchaseCancelCallback() => m_didPurhcaseCancel?.Invoke();

        public void CallDidOtherFinished(ECustomEvent customEvent) => m_didOtherFinished?.Invoke(customEvent);
    }

    public sealed class PushCenter : BaseCenter<PushCenter>
    {
        public void CancelPush(string key)
        {
            // All push adapters are asked, whichever is the default, since the centre does not
            // remember which of them took the message.
            foreach (var sdk in mSDKList.OfType<PushSDK>()) sdk.CancelPush(key);
        }

        public void LocalPush(string key, string content, string time, int pushType, int repeatUnit)
        {
            // Each push adapter gets the message with unchanged arguments. The centre checks
            // neither the time nor the numbers, and without an adapter nothing is planned.
            foreach (var sdk in mSDKList.OfType<PushSDK>()) sdk.LocalPush(key, content, time, pushType, repeatUnit);
        }
    }

    public sealed class ShareCenter : BaseCenter<ShareCenter>
    {
        public void CancelPush(string key)
        {
            // Reaches only adapters of type PushSDK that were added to this centre; those of
            // PushCenter are in a separate list.
            foreach (var sdk in mSDKList.OfType<PushSDK>()) sdk.CancelPush(key);
        }

        public void LocalPush(string key, string content, string time, int pushType, int repeatUnit)
        {
            foreach (var sdk in mSDKList.OfType<PushSDK>()) sdk.LocalPush(key, content, time, pushType, repeatUnit);
        }
    }
}
