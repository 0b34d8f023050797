/*
 * Decides for each operation what is called on the phone or on the publisher's classes, what is
 * logged and what becomes of a failure. Rows is keyed by the names of the methods, which hand only
 * their values to Do or Ask. The constants make up the names of the calls, and Missing builds rows
 * that call nothing. Names reads the table back as a list, adding the start, pause and resume of
 * Wrapper and the log methods of IKarskSDK, so a name changed in a row changes there too.
 */
namespace Karsk;

public partial class KarskSDK_Android
{
    /// <summary>
    /// Internal because KarskSDK.Instance needs it: before making a KarskSDK_Android it asks
    /// whether the phone knows this class. With a name that the phone doesn't know, Instance starts
    /// nothing and the services are left out.
    /// </summary>
    internal const string Wrapper = "com.karsk.support.KarskSDKWrapper";
    /// <summary>
    /// Joined with a dot and a method, as in
    /// com.karsk.sdk.KarskSdkOpenApi.queryGoogleProductInfoById. GetCurrentUser, ShareFacebook and
    /// GetExtParams build such names themselves, without a row, so a change here moves their calls
    /// as well.
    /// </summary>
    private const string Open = "com.karsk.sdk.KarskSdkOpenApi";
    /// <summary>
    /// Names puts this before each method of IKarskSDK whose name starts with "log". The comparison
    /// is ordinal and so minds capitals: Login and Logout are not taken. The method's own name
    /// becomes the end of the listed one, so renaming it in the interface changes the list.
    /// </summary>
    private const string Events = "com.karsk.sdk.FbEventsLogger";
    /// <summary>
    /// A text for the log, not the name of a call: the rows that use it have null as their Name.
    /// IdAuth with a name and number, and SessionValid, write it themselves and have no row.
    /// </summary>
    private const string Elsewhere = "overseas 不支持";

    /// <summary>What an operation does with its arguments. They go on in their order, as the types that they have here.</summary>
    /// <param name="Name">What it calls, on the phone or on a class of the publisher; nothing for what exists in other countries
    /// only.</param>
    /// <param name="Log">Written before the call.</param>
    /// <param name="Failure">Written when the call fails. Without this and the next, the failure reaches the caller.</param>
    /// <param name="Report">The event by which statistics hear of a failure.</param>
    private sealed record Row(string? Name, string? Log = null, string? Failure = null, string? Report = null);

    /// <summary>
    /// Keys come from nameof, so overloads would share one row, and a repeated key silently
    /// replaces the earlier row, as entries are set through the indexer. Names with a class go to
    /// the publisher, bare ones such as getPackageName to the phone. Operations may share a call
    /// and differ in their values: UserSet and UserSetSingle both call userSet. Numbers in Log are
    /// positions among the values, not places in the text: startTrack writes value 1 first and
    /// value 0 last, so reordering a method's values changes its log.
    /// </summary>
    private static readonly Dictionary<string, Row> Rows = new()
    {
        // Accounts
        [nameof(OneKeyLogin)] = Missing(nameof(OneKeyLogin)),
        [nameof(CheckRetrieveAccount)] = Missing(nameof(CheckRetrieveAccount)),
        [nameof(CheckRetrieveCaptcha)] = Missing(nameof(CheckRetrieveCaptcha)),
        [nameof(RetrievePwd)] = Missing(nameof(RetrievePwd)),
        [nameof(RequestRegisterCaptcha)] = Missing(nameof(RequestRegisterCaptcha)),
        [nameof(CheckRegisterCaptcha)] = Missing(nameof(CheckRegisterCaptcha)),
        [nameof(RegisterByPhone)] = Missing(nameof(RegisterByPhone)),
        [nameof(CheckUsernameExists)] = Missing(nameof(CheckUsernameExists)),
        [nameof(RegisterByUsername)] = Missing(nameof(RegisterByUsername)),
        [nameof(SessionLogin)] = Missing(nameof(SessionLogin)),
        [nameof(LoginWithBind)] = Missing(nameof(LoginWithBind)),
        [nameof(BindPhone)] = Missing(nameof(BindPhone)),
        [nameof(BindPhoneConfirm)] = Missing(nameof(BindPhoneConfirm)),
        [nameof(PrepareBind)] = Missing(nameof(PrepareBind)),
        [nameof(BindCheck)] = Missing(nameof(BindCheck)),
        [nameof(BindConfirm)] = Missing(nameof(BindConfirm)),
        [nameof(GetIdAuth)] = new(null, "nothing to do"),
        [nameof(Logout)] = new($"{Wrapper}.logout"),
        [nameof(ClearPlatformAccountCache)] = new($"{Wrapper}.clearCache"),
        [nameof(Visitor)] = new($"{Wrapper}.visitor"),
        [nameof(getLatestSession)] = new($"{Wrapper}.getLatestSession", Report: "getLatestSession"),
        [nameof(UserBind)] = new($"{Wrapper}.userBind"),
        [nameof(GetThirdUserInfo)] = new($"{Wrapper}.getThirdUserInfo", Failure: "GetThirdUserInfo: {0}"),
        [nameof(ChannelInitCallback)] = new($"{Wrapper}.initSDKCallback", Failure: "ChannelInitCallback error: {0}"),
        [nameof(ChannelSwitchAccount)] = new($"{Wrapper}.channelSwitchAccount", Failure: "ChannelSwitchAccount: {0}"),
        [nameof(SetIsChannel)] = new($"{Wrapper}.isChannel", Failure: "isChannel: {0}"),

        // Payment
        [nameof(CommonPay)] = new($"{Wrapper}.pay", Report: "pay_str_call_catch_e"),
        [nameof(AWPay)] = new($"{Wrapper}.awPay", Report: "pay_str_call_catch_e"),
        [nameof(Pay)] = Missing(nameof(Pay)),
        [nameof(ReportPayment)] = new($"{Wrapper}.reportPayment"),
        [nameof(QueryGoogleProductInfoById)] = new($"{Open}.queryGoogleProductInfoById"),
        [nameof(QuerySkuDetailsAsync)] = new($"{Wrapper}.querySkuDetailsAsync", Failure: "querySkuDetailsAsync error: {0}"),

        // Statistics
        [nameof(InitThinkingDate)] = new($"{Wrapper}.initThinkingDate", "initThinkingDate: {0} {1}"),
        [nameof(TrackCreateRole)] = new($"{Wrapper}.trackCreateRole", "trackCreateRole: {0} {1} {2} {3} {4} {5} {6} {7} {8}"),
        [nameof(TrackCreateRoleWithUniqueId)] =
            new($"{Wrapper}.trackCreateRole", "TrackCreateRoleWithUniqueId: {0} {1} {2} {3} {4} {5} {6} {7} {8} {9}"),
        [nameof(StartTrack)] = new($"{Wrapper}.startTrack", "startTrack: {1} {2} {3} {4} {5} {0}"),
        [nameof(StartTrackWithUniqueId)] = new($"{Wrapper}.startTrack", "StartTrackWithUniqueId: {1} {2} {3} {4} {5} {0} {6}"),
        [nameof(EndTrack)] = new($"{Wrapper}.endTrack", "endTrack"),
        [nameof(EndTrackWithoutEvent)] = new($"{Wrapper}.endTrackWithoutEvent", "endTrackWithoutEvent"),
        [nameof(TrackUpdateTotalRevenue)] = new($"{Wrapper}.trackUpdateTotalRevenue", "trackUpdateTotalRevenue: {0}"),
        [nameof(TrackUpdateName)] = new($"{Wrapper}.trackUpdateName", "trackUpdateName: {0}"),
        [nameof(TrackLevelUp)] = new($"{Wrapper}.trackLevelUp", "trackLevelUp: {0}"),
        [nameof(TrackVipLevelUp)] = new($"{Wrapper}.trackVipLevelUp", "trackVipLevelUp: {0}"),
        [nameof(LevelUp)] = new($"{Wrapper}.levelUp", "LevelUp: {0}  {1}  {2}  {3}  {4}"),
        [nameof(TrackEvent)] = new($"{Wrapper}.trackEvent"),
        [nameof(UserSetOnce)] = new($"{Wrapper}.userSetOnce", "UserSetOnce: {0}"),
        [nameof(UserSetOnceSingle)] = new($"{Wrapper}.userSetOnce", "UserSetOnceSingle: {0} {1}"),
        [nameof(SetSuperProperties)] = new($"{Wrapper}.setSuperProperties", "setSuperProperties: {0}"),
        [nameof(UserSet)] = new($"{Wrapper}.userSet", "userSet: {0}"),
        [nameof(UserSetSingle)] = new($"{Wrapper}.userSet", "userSet: {0} {1}"),
        [nameof(UserAdd)] = new($"{Wrapper}.userAdd", "userAdd: {0}"),
        [nameof(UserAddSingle)] = new($"{Wrapper}.userAdd", "userAdd: {0} {1}"),
        [nameof(UserEvent)] = new($"{Wrapper}.userEvent"),
        [nameof(StartEvent)] = new($"{Wrapper}.startEvent"),
        [nameof(RoleCreate)] = new($"{Wrapper}.roleCreate"),
        [nameof(RoleLogin)] = new($"{Wrapper}.roleLogin"),
        [nameof(ThirdAdReport)] = new($"{Wrapper}.thirdAdReport", Failure: "ThirdAdReport: {0}"),
        [nameof(ThirdGameReport)] = new($"{Wrapper}.thirdGameReport", Failure: "ThirdGameReport: {0}"),
        [nameof(PlatformEventReport)] = new($"{Wrapper}.platformEventReport", Failure: "PlatformEventReport: {0}"),
        [nameof(ChannelSDKReport)] = new("channelSDKReport", Failure: "ChannelSDKReport error: {0}"),
        [nameof(ChannelFirebaseReport)] = new("channelFirebaseReport", Failure: "ChannelFirebaseReport error: {0}"),
        [nameof(ChannelAppsflyerReport)] = new("channelAppsflyerReport", Failure: "ChannelAppsflyerReport error: {0}"),
        [nameof(TrackUserLoginSession)] = new(null, Elsewhere),
        [nameof(TrackUserLoginSessionError)] = new(null, Elsewhere),
        [nameof(TrackUpdateBegin)] = new(null, Elsewhere),
        [nameof(TrackUpdateEnd)] = new(null, Elsewhere),
        [nameof(TrackUpdateError)] = new(null, Elsewhere),
        [nameof(TrackSelectServer)] = new(null, Elsewhere),

        // Customer service
        [nameof(AIHelpInit)] = new($"{Wrapper}.aiHelpInit", Failure: "AIHelp Init: {0}"),
        [nameof(AIHelpUnReadMsgListen)] = new($"{Wrapper}.aiHelpInitializedCallback"),
        [nameof(AIHelpShowConversation)] = new($"{Wrapper}.aiHelpShowConversation", Failure: "AIHelp ShowConversation: {0}"),
        [nameof(AIHelpConversation)] = new($"{Wrapper}.aiHelpShowConversation", Failure: "AIHelp aiHelpShowConversation: {0}"),
        [nameof(AIHelpUpdateUserInfo)] = new($"{Wrapper}.aiHelpUpdateUserInfo", Failure: "AIHelp aiHelpUpdateUserInfo: {0}"),
        [nameof(AIHelpUserInfo)] = new($"{Wrapper}.aiHelpUserInfo", Failure: "AIHelp aiHelpUserInfo: {0}"),
        [nameof(AIHelpCreateRole)] = new($"{Wrapper}.aiHelpCreateRole", Failure: "AIHelp aiHelpCreateRole: {0}"),
        [nameof(AIHelpLogin)] = new($"{Wrapper}.aiHelpLogin", Failure: "AIHelp aiHelpLogin: {0}"),
        [nameof(AIHelpHelpEnableDebug)] = new($"{Wrapper}.aiHelpEnableDebug", Failure: "AIHelp aiHelpEnableDebug: {0}"),
        [nameof(AIHelpUpdateLanguage)] = new($"{Wrapper}.aiHelpUpdateLanguage", Failure: "AIHelp aiHelpUpdateLanguage: {0}"),

        // The phone
        [nameof(GetUUID)] = new($"{Wrapper}.uuid"),
        [nameof(GetImeiMD5)] = new($"{Wrapper}.imeiMD5"),
        [nameof(GetRadid)] = new($"{Wrapper}.radid"),
        [nameof(GetRsid)] = new($"{Wrapper}.rsid"),
        [nameof(GetPackageName)] = new("getPackageName", Failure: "GetPackageName error: {0}"),
        [nameof(CheckDevicePermission)] = new("checkDevicePermission"),
        [nameof(SetDebug)] = new($"{Wrapper}.setLogcat"),
        [nameof(OpenUrl)] = new($"{Wrapper}.openUrl"),
        [nameof(OpenWeb)] = new($"{Wrapper}.openUrl"),
        [nameof(OpenUrlLoading)] = new($"{Wrapper}.openUrlAddLoading"),
        [nameof(OpenWebLoading)] = new($"{Wrapper}.openUrlAddLoading"),
        [nameof(GetLocalRegionID)] = new("getSaveRegionID", Failure: "GetLocalRegionID: {0}"),
        [nameof(SaveLocalRegionID)] = new("saveLocalRegionID", Failure: "saveLocalRegionID: {0}"),
        [nameof(SetRegion)] = new($"{Wrapper}.setRegion", "setRegion: {0}"),
    };

    /// <summary>All that is ever called, for whoever stands in for the publisher.</summary>
    [NotForScripts]
    public static IEnumerable<string> Names =>
    [
        $"{Wrapper}.init", $"{Wrapper}.onPause", $"{Wrapper}.onResume",
        .. Rows.Values.Select(row => row.Name).OfType<string>(),
        .. typeof(IKarskSDK).GetMethods().Where(method => method.Name.StartsWith("log", StringComparison.Ordinal))
            .Select(method => $"{Events}.{method.Name}"),
    ];

    /// <summary>
    /// Only the text is left of such a row: for Pay it is "overseas 不支持 Pay". Names skips it, since
    /// OfType drops the null. This runs while Rows is being filled, so it can build on constants,
    /// but not on static fields that are set later.
    /// </summary>
    private static Row Missing(string name) => new(null, $"{Elsewhere} {name}");
}
