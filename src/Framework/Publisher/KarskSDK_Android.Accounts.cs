/*
 * Logs players in, binds their accounts and brings the publisher's answers to the scripts on the
 * game thread. Login puts a closure into the shared listener and starts the way it was given; the
 * answer comes back through KarskSDKLoginCallback to TakeLogin, which queues the script's callback
 * with KarskHelper. TakeLogin also keeps the user's id in userIDStr, from which UserBind later
 * builds its text, so a login has to come before a binding.
 */
using Zuz.Script;

namespace Karsk;

/// <summary>What a login answers besides 0.</summary>
public enum LoginErrorCode
{
    Cancel = 1,
    Error = 2,
}

// Accounts.
public partial class KarskSDK_Android
{
    /// <summary>
    /// Login passes these on as the name of the call, and TakeLogin compares with them to decide
    /// whether to keep the user's id.
    /// </summary>
    private const string GuestWay = "guestLogin", OtherWay = "awLogin", PlatformWay = "thridLogin";

    /// <summary>One for all: the publisher also tells of another account after a login, and of logins that nobody has asked for.</summary>
    private readonly KarskSDKLoginCallback listener = new();

    public void Login(LoginAction callback, string ways)
    {
        // Each login replaces the closure in the one listener, so an answer goes to the latest
        // asker, with the ways of that login. It is set before the call, as the answer may come
        // during it.
        listener.callback = (success, code, msg, user) => TakeLogin(callback, ways, success, code, msg, user);
        PluginInstCallStatic(ways, [listener]);
    }

    public void AWLogin(LoginAction callback) => Login(callback, OtherWay);

    public void ThirdLogin(LoginAction callback) => Login(callback, PlatformWay);

    public void Logout() => Do([]);

    public void ClearPlatformAccountCache() => Do([]);

    public bool Visitor() => Ask([], false);

    public string GetCurrentUser()
    {
        try
        {
            // A null user makes getOpenInfo throw, and the catch below turns that into an empty
            // text as well.
            return ((IKarskUser)Phone.Call($"{Open}.currentUser")!).getOpenInfo() ?? "";
        }
        catch (Exception error)
        {
            Log.Warn("currentUser:" + error.Message);
            return "";
        }
    }

    public void getLatestSession(Action<bool, int, string> callback) => Do([new KarskSdkLastSessionCallback { callback = callback }]);

    public void UserBind(int platform, BindAction callback)
    {
        // The publisher counts platforms from 0.
        Do([platform - 1, new KarskBindingCallback { callback = Take }]);

        void Take(bool success, int code, string? msg, IKarskUser? user)
        {
            Log.Info($"Karsk Login: {success} - {code}");
            // The text keeps the caller's number, not the one sent: for platform 1 the publisher
            // gets 0, while with user id 42 this reads {"user":42,"partner_id":1}.
            var text = $$"""{"user":{{userIDStr}},"partner_id":{{platform}}}""";
            // hasBound comes on the publisher's thread and needs this. onSuccess and onError are
            // on the game thread already, so for them it puts the script's callback off to the
            // next frame.
            KarskHelper.RunOnGameThread(() =>
            {
                if (success) callback(true, 0, "", text);
                else callback(false, (int)(code == 0 ? LoginErrorCode.Cancel : LoginErrorCode.Error), null!, null!);
            });
        }
    }

    public string GetThirdUserInfo() => Ask([], "");

    /// <param name="_switchCallback">Hears when the player has chosen another account.</param>
    public void ChannelInitCallback(Action<string> _switchCallback)
    {
        // onSwitch runs this on the publisher's thread, hence the queueing. The listener is the
        // one that Login uses, but a login sets only its other delegate and leaves this one in
        // place.
        listener.switchCallback = msg => KarskHelper.RunOnGameThread(() => _switchCallback(msg));
        Do([listener]);
    }

    public void ChannelSwitchAccount() => Do([]);

    public void SetIsChannel(bool value) => Do([value]);

    /// <summary>
    /// The row made by Missing has no name to call and the callback isn't handed on, so the caller
    /// gets no answer, only a line in the log.
    /// </summary>
    public void OneKeyLogin(string username, string pwd, LoginAction callback) => Do([]);

    public void CheckRetrieveAccount(string account, Action<int> callback) => Do([]);

    public void CheckRetrieveCaptcha(string account, string captcha, Action<bool, string> callback) => Do([]);

    public void RetrievePwd(string account, string captcha, string newPwd, Action<bool, string> callback) => Do([]);

    public void RequestRegisterCaptcha(string phone, Action<bool, string> callback) => Do([]);

    public void CheckRegisterCaptcha(string phone, string captcha, int isBind, Action<bool, string> callback) => Do([]);

    public void RegisterByPhone(string phone, string captcha, string pwd, int isBind, Action<bool, string> callback) => Do([]);

    public void CheckUsernameExists(string account, Action<bool, string> callback) => Do([]);

    public void RegisterByUsername(string account, string pwd, int isBind, Action<bool, string> callback) => Do([]);

    public void IdAuth(string name, string idNumber, Action<bool, string> callback) => Log.Warn($"{Elsewhere} IdAuth");

    public void IdAuth(bool closeable, Action<bool> callback) => Log.Warn("nothing to do");

    public int GetIdAuth() => Ask([], 0);

    public bool SessionValid()
    {
        Log.Error($"{Elsewhere} SessionValid");
        return false;
    }

    public void SessionLogin(LoginAction callback) => Do([]);

    public void LoginWithBind(string account, string pwd, int isBind, LoginAction callback) => Do([]);

    public void BindPhone(string phone, Action<bool, string> callback) => Do([]);

    public void BindPhoneConfirm(string phone, string captcha, Action<bool, string> callback) => Do([]);

    public void PrepareBind(string account, Action<bool, int, int, string> callback) => Do([]);

    public void BindCheck(string account, string captcha, Action<bool, string> callback) => Do([]);

    public void BindConfirm(string account, string captcha, string pw, Action<bool, string> callback) => Do([]);

    /// <summary>Comes on a thread of the publisher: all that scripts hear is passed on.</summary>
    private void TakeLogin(LoginAction callback, string ways, bool success, int code, string? msg, IKarskUser? user)
    {
        Log.Info($"Karsk Login: {success} - {code}");
        if (!success)
        {
            // A code equal to loginCancelled becomes 1 and any other becomes 2, so scripts needn't
            // know the publisher's codes.
            var error = (int)(code == loginCancelled ? LoginErrorCode.Cancel : LoginErrorCode.Error);
            KarskHelper.RunOnGameThread(() => callback(error, msg!, null!, null!, null!));
            return;
        }

        var token = user!.getSession();
        var id = $"{user.getUserId()}";
        var info = user.getOpenInfo();
        // Set before the callback is queued, so a UserBind called from that callback already finds
        // the new id.
        if (ways is GuestWay or OtherWay or PlatformWay) userIDStr = id;
        KarskHelper.RunOnGameThread(() =>
        {
            if (token is null) callback((int)LoginErrorCode.Error, "Failed to get token", null!, null!, null!);
            else callback(0, null!, token, id, info!);
        });
    }
}
