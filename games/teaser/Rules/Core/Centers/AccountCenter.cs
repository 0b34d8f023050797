/*
 * Passes login, logout and exit-window requests to the default account adapter, and hands the
 * adapter's results to whoever subscribed through BindCallBack. Subscribers stay bound after being
 * called, until UnBindCallBack or ClearCallBack removes them. It also keeps the installation's
 * identifier in the device preferences and reports a registration to AnalysisCenter when that
 * identifier is made.
 */
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Base;

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Center;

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

    private Action<Error?>? m_didLoginFinished;
    private Action? m_didLoginCancel;
    private Action<int>? m_didLogoutFinished;
    private Action<ECustomEvent>? m_didOtherFinished;

    /// <summary>
    /// Null when the default adapter is missing or is not an AccountSDK; Login, Logout and
    /// ShowExitWindow then do nothing, and no callback is raised.
    /// </summary>
    private AccountSDK? Accounts => GetDefault() as AccountSDK;

    public void Login() => Accounts?.Login();

    public void Logout() => Accounts?.Logout();

    /// <summary>Tells this installation from others; made when it is first asked for.</summary>
    public string GetAccountUDID()
    {
        var memory = World.Current.Device.Preferences;
        // An empty stored text counts as missing, so a new identifier replaces it.
        if (memory.GetText(Key) is { Length: > 0 } known) return known;
        var made = Guid.NewGuid().ToString();
        // Stored before the registration is reported, so later calls return at the check above and
        // do not report again. The same value serves as both guid and openid.
        memory.Set(Key, made);
        memory.SaveSoon();
        AnalysisCenter.Instance.OnRegisterSuccess(made, made, "auto");
        return made;
    }

    /// <summary>
    /// Only the exact text "1" counts as yes; a missing or different value gives false.
    /// </summary>
    public bool HasExitWindow() => GetSDKInfo(AccountConst.NativeParamHasExitWindow) == "1";

    public void ShowExitWindow() => Accounts?.OnCustomEvent(ECustomEvent.ShowSDKExitWindow);

    public void BindCallBack(Action<Error?>? didLoginFinished, Action? didLoginCancel, Action<int>? didLogoutFinished, Action<ECustomEvent>? didOtherFinished)
    {
        // Unbinding first means that binding the same delegates twice still leaves one copy of
        // each, so one login result is not delivered twice.
        UnBindCallBack(didLoginFinished, didLoginCancel, didLogoutFinished, didOtherFinished);
        m_didLoginFinished += didLoginFinished;
        m_didLoginCancel += didLoginCancel;
        m_didLogoutFinished += didLogoutFinished;
        m_didOtherFinished += didOtherFinished;
    }

    /// <summary>
    /// Pass delegates equal to those that were bound. A null argument leaves its list as it is, so
    /// one kind can be unbound alone.
    /// </summary>
    public void UnBindCallBack(Action<Error?>? didLoginFinished, Action? didLoginCancel, Action<int>? didLogoutFinished, Action<ECustomEvent>? didOtherFinished)
    {
        m_didLoginFinished -= didLoginFinished;
        m_didLoginCancel -= didLoginCancel;
        m_didLogoutFinished -= didLogoutFinished;
        m_didOtherFinished -= didOtherFinished;
    }

    /// <summary>
    /// Drops the subscriptions of all callers, not just those of the one calling.
    /// </summary>
    public void ClearCallBack()
    {
        m_didLoginFinished = null;
        m_didLoginCancel = null;
        m_didLogoutFinished = null;
        m_didOtherFinished = null;
    }

    public void CallDidLoginFinished(Error? error) => m_didLoginFinished.Tell(error);

    public void CallDidLoginCancel() => m_didLoginCancel.Tell();

    public void CallDidLogoutFinished(int from) => m_didLogoutFinished.Tell(from);

    public void CallDidOtherFinished(ECustomEvent customEvent) => m_didOtherFinished.Tell(customEvent);
}
