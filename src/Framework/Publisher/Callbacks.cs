/*
 * Turns the publisher's answers to logins, bindings, payments, shares and other requests into
 * calls of the delegates that the asker has put in the public fields. Now runs a delegate at once
 * on the thread that brought the answer, while Later queues it with KarskHelper for the game
 * thread; both log what it throws. Some classes queue directly and leave exceptions to
 * KarskHelper.OnUpdate. Set the delegate before handing the object over, since an answer may come
 * at once.
 */
using System.Globalization;

namespace Karsk;

/// <summary>Who has logged in, as the publisher sees them.</summary>
public interface IKarskUser
{
    /// <summary>The token for the game server.</summary>
    string? getSession();

    int getUserId();
    string? getOpenInfo();
}

/// <summary>
/// Answers of the publisher come through objects like these, on threads of its own. Each call has one of its own, so that no answer
/// reaches the wrong asker.
/// </summary>
[NotPatchable]
public abstract class KarskCallback
{
    /// <summary>
    /// The failure text is a format whose {0} takes the exception's message. What the answer throws
    /// is caught here and doesn't get back into the publisher's code; with a report name,
    /// statistics hear of it as well.
    /// </summary>
    private protected static void Now(string failure, Action answer, string? report = null)
    {
        try
        {
            answer();
        }
        catch (Exception error)
        {
            Log.Error(string.Format(CultureInfo.InvariantCulture, failure, error.Message));
            if (report is not null) KarskSDK_Android.Report(report, error);
        }
    }

    /// <summary>
    /// Now is called inside the queued task, so its catch surrounds the answer when that runs, not
    /// just the queueing.
    /// </summary>
    private protected static void Later(string failure, Action answer, string? report = null) =>
        KarskHelper.RunOnGameThread(() => Now(failure, answer, report));
}

[NotPatchable]
public sealed class KarskSDKLoginCallback : KarskCallback
{
    public Action<bool, int, string?, IKarskUser?>? callback;
    public Action<string>? switchCallback;

    /// <summary>
    /// Stays on the publisher's thread: KarskSDK_Android.TakeLogin reads the user there and queues
    /// the rest itself.
    /// </summary>
    public void onLogin(IKarskUser info) => Now("KarskCallback onLogin: {0}", () => callback!(true, 0, null, info));

    public void onError(int errorCode, string msg) => Now("KarskCallback onError: {0}", () => callback!(false, errorCode, msg, null));

    /// <summary>The player has chosen another account.</summary>
    public void onSwitch(string msg) => Now("KarskCallback onSwitch: {0}", () => switchCallback!(msg));
}

[NotPatchable]
public sealed class KarskBindingCallback : KarskCallback
{
    public Action<bool, int, string?, IKarskUser?>? callback;

    public void onSuccess(IKarskUser? info) => Later("KarskCallback onLogin: {0}", () => callback!(true, 0, null, info));

    /// <summary>
    /// Code 0 without success is how UserBind tells this case from the -1 of onError: it turns the
    /// first into Cancel and the second into Error.
    /// </summary>
    public void hasBound() => Now("KarskCallback hasBound: {0}", () => callback!(false, 0, "", null));

    public void onError(string msg) => Later("KarskCallback onError: {0}", () => callback!(false, -1, msg, null));
}

[NotPatchable]
public sealed class KarskSdkPayCallback : KarskCallback
{
    public Action<bool, int, string>? callback;

    public void onResponse(int code, string text)
    {
        Log.Warn("KarskCallback onPay success");
        KarskHelper.RunOnGameThread(() => callback!(true, code, text));
    }

    public void onErrorResponse(int code, string? text)
    {
        Log.Warn("KarskCallback onPay error");
        KarskHelper.RunOnGameThread(() => callback!(false, code, text ?? ""));
    }
}

[NotPatchable]
public sealed class KarskSDKShareCallback : KarskCallback
{
    public Action<bool, int, string?>? callback;

    public void onSuccess() => Answer("success", "onSuccess", true, null);

    public void onFailed(string message) => Answer("failed", "onFailed", false, message);

    public void onCancel() => Answer("cancel", "onCancel", false, null);

    private void Answer(string result, string name, bool success, string? message)
    {
        Log.Warn($"KarskCallback facebook share {result}");
        // The doubled braces leave {0} in the text for Now to fill, as in "KarskCallback onCancel:
        // {0}". The callback may be null, because ShareFacebook can be called without one.
        Later($"KarskCallback {name}: {{0}}", () => callback?.Invoke(success, 0, message));
    }
}

[NotPatchable]
public sealed class KarskSdkLastSessionCallback : KarskCallback
{
    private const string Event = "last_session_valid";

    public Action<bool, int, string>? callback;

    public void success(string session)
    {
        Log.Warn("Session success");
        Later("KarskCallback getLatestSession: {0}", () => callback!(true, 0, session), Event);
    }

    public void failure(int id, string? msg)
    {
        Log.Warn("Session failure");
        // Event is reported only when the callback throws, not because the publisher has answered
        // with a failure.
        Later("KarskCallback getLatestSession Error: {0}", () => callback!(false, id, msg ?? ""), Event);
    }
}

[NotPatchable]
public sealed class QueryDetailCallback : KarskCallback
{
    public Action<bool, int, string>? callback;

    public void success(string result) => KarskHelper.RunOnGameThread(() => callback!(true, 0, result));

    public void failed(int code) => KarskHelper.RunOnGameThread(() => callback!(false, code, ""));
}

[NotPatchable]
public sealed class KarskSdkAIHelpInitCallBack : KarskCallback
{
    public Action? callback;

    public void onInitialized()
    {
        Log.Warn("KarskCallback KarskSdkAIHelpInitCallBack success");
        KarskHelper.RunOnGameThread(() => callback!());
    }
}

[NotPatchable]
public sealed class KarskSdkAIHelpUnReadMsgCallBack : KarskCallback
{
    public Action<int>? callback;

    public void onMessageCountArrived(int msgCount)
    {
        Log.Warn("KarskCallback KarskSdkAIHelpUnReadMsgCallBack success");
        KarskHelper.RunOnGameThread(() => callback!(msgCount));
    }
}
