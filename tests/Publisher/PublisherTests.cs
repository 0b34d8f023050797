/*
 * Tests KarskSDK_Android from both sides: which calls reach the phone with which values, and how
 * the publisher's answers come back to the game. The constructor registers recording handlers,
 * then creates the SDK and the KarskHelper object that delivers answers. A test makes a request,
 * takes the callback object out of the recorded values and answers it through Run on another
 * thread. The answer waits until a frame of the stage hands it to the game, so a frame has to pass
 * before the outcome is checked. The static KarskSDK.Instance is set for each test and cleared in
 * Dispose.
 */
using Karsk;
using Zuz.Base;

namespace Tests.Publisher;

[Collection("client")]
public sealed class PublisherTests : IDisposable
{
    /// <summary>
    /// Ends with the dot, so a method's name can be appended directly.
    /// </summary>
    private const string Wrapper = "com.karsk.support.KarskSDKWrapper.";

    private readonly Stage stage = new(new World(new Device()));
    private readonly LogProbe log = new();

    /// <summary>What the phone was asked, with the kinds of all values.</summary>
    private readonly List<string> calls = [];
    /// <summary>
    /// Has the same index as the matching entry in calls, but holds the real objects, from which
    /// tests fetch the callbacks to answer.
    /// </summary>
    private readonly List<object?[]> values = [];
    private readonly KarskSDK_Android sdk;

    public PublisherTests()
    {
        using var _ = stage.World.Use();
        MainThread.Initialise();
        var phone = stage.World.Device.Phone;
        // The code for a cancelled login is asked of the phone, not fixed in the SDK. This -7 is
        // what the login test sends to cancel.
        phone.On("com.karsk.sdk.callback.KarskCallBackCode.KARSK_LOGIN_CANCEL", _ => -7);
        // Only names registered here leave a trace, so a test of a further method must add it to
        // this list.
        foreach (var name in (string[])
        [
            "pay", "awPay", "userBind", "startTrack", "trackCreateRole", "userAdd", "userEvent", "trackEvent", "guestLogin", "getLatestSession",
            "aiHelpShowConversation", "levelUp", "initSDKCallback",
        ]) Hear(Wrapper + name);
        foreach (var name in (string[])["logRateEvent", "logAddToCartEvent", "logContactEvent"]) Hear("com.karsk.sdk.FbEventsLogger." + name);
        sdk = new();
        KarskSDK.Instance = sdk;
        KarskHelper.CreateObject();

        // Records the name after its last dot with its values, such as "userBind(2,
        // KarskBindingCallback)", and answers null as a method without a result does.
        void Hear(string name) => phone.On(name, given =>
        {
            calls.Add($"{name[(name.LastIndexOf('.') + 1)..]}({string.Join(", ", given.Select(Show))})");
            values.Add(given);
            return null;
        });
    }

    public void Dispose()
    {
        KarskSDK.Instance = null;
        stage.Dispose();
        log.Dispose();
    }

    /// <summary>
    /// These methods do not simply hand over their arguments. PayOrder drops the true and the 5 and
    /// fills in 'USD' and an empty text, AWPay puts the address behind the callback, and
    /// UserBind(3) asks the phone for 2. Role numbers go out as doubles, since Show writes 2d.
    /// </summary>
    [Fact]
    public void TheIrregularOnesPassWhatTheyShould()
    {
        using var _ = stage.World.Use();
        sdk.PayOrder(1, "u", "0.99", "hat", "n", "s", true, 5, Ignore, "r");
        sdk.AWPay(1, "u", "0.99", "hat", "n", "s", true, 5, Ignore, "r", "EUR", "https://x");
        sdk.UserBind(3, (_, _, _, _) => { });
        sdk.StartTrack(9, 2, "Bo", 4, 1, 7);
        sdk.StartTrackWithUniqueId(9, 2, "Bo", 4, 1, 7, "id");
        sdk.TrackCreateRole(1, "S", 2, "Bo", 4, 5, 6, 9, "u");
        sdk.UserAddSingle("coins", 5);
        sdk.UserEvent(1, 2, "Bo", 3, "u", "jump", null!);
        sdk.logRateEvent("toy", "data", "id", 5, 4.5);
        sdk.logAddToCartEvent("data", "id", "toy", 2);
        sdk.logContactEvent();
        sdk.AIHelpConversation(2);
        sdk.isEnableAIHelp = false;
        // With the help switched off nothing may reach the phone, so the list below ends with the
        // conversation 2.
        sdk.AIHelpConversation(3);
        Assert.Equal(
        [
            "pay(1, 'u', '0.99', 'hat', 'n', 's', 'r', 'USD', '', KarskSdkPayCallback)",
            "awPay(1, 'u', '0.99', 'hat', 'n', 's', 'r', 'EUR', KarskSdkPayCallback, 'https://x')",
            "userBind(2, KarskBindingCallback)",
            "startTrack(9, 2d, 'Bo', 4, 1, 7, '')",
            "startTrack(9, 2d, 'Bo', 4, 1, 7, 'id')",
            "trackCreateRole(1, 'S', 2d, 'Bo', 4, 5, 6, 9, 'u', '')",
            "userAdd('coins', 5L)",
            "userEvent(1, 2, 'Bo', 3, 'u', 'jump', null)",
            "logRateEvent('toy', 'data', 'id', 5, 4.5d)",
            "logAddToCartEvent('data', 'id', 'toy', 2d)",
            "logContactEvent()",
            "aiHelpShowConversation(2)",
        ], calls);
        // The log names the 9 last, although the phone gets it first.
        Assert.Contains("startTrack: 2 Bo 4 1 7 9", log.Texts);
        Assert.Contains("userEvent: 1 2 Bo 3 u jump msg is null", log.Texts);
    }

    [Fact]
    public void EachAnswerReachesItsOwnAskerOnTheGameThread()
    {
        var heard = new List<string>();
        using (stage.World.Use())
        {
            sdk.PayOrder(1, "u", "1", "hat", "n", "s", true, 5,
                (paid, code, text) => heard.Add($"hat {paid} {code} {text} {Environment.CurrentManagedThreadId}"), "r");
            // This asker throws, and it is answered first, so the other two prove that one failure
            // does not stop those after it.
            sdk.PayOrder(1, "u", "1", "cap", "n", "s", true, 5, (paid, code, text) => throw new InvalidOperationException("broken"), "r");
            sdk.PayOrder(1, "u", "1", "bag", "n", "s", true, 5, (paid, code, text) => heard.Add($"bag {paid} {code} {text}"), "r");
        }

        // The callback is the last of pay's ten values.
        var askers = values.Select(given => (KarskSdkPayCallback)given[9]!).ToArray();
        Run(() => askers[1].onResponse(0, "late"), () => askers[2].onErrorResponse(3, null), () => askers[0].onResponse(0, "ok"));
        // Run has already ended, so the answers have been given but wait for the next frame.
        Assert.Empty(heard);
        stage.Frames();
        // The order is that of the answers, not of the orders, and the missing text arrives as an
        // empty one. The thread's number shows that the asker runs on the test's own thread.
        Assert.Equal(["bag False 3 ", $"hat True 0 ok {Environment.CurrentManagedThreadId}"], heard);
        Assert.Contains("Failed to invoke callback: broken", log.Texts);
    }

    [Fact]
    public void AnswersWaitForTheGameToListen()
    {
        var isPaid = false;
        // Without the helper object nobody delivers. The answer must outlast these frames and
        // arrive once a new helper exists.
        stage.World.Find("KarskHelper")!.DestroyNow();
        Run(() => new KarskSdkPayCallback { callback = (paid, _, _) => isPaid = paid }.onResponse(0, ""));
        stage.Frames(3);
        Assert.False(isPaid);
        using (stage.World.Use()) KarskHelper.CreateObject();
        stage.Frames(2);
        Assert.True(isPaid);
    }

    /// <summary>
    /// The game hears 0 for success, 1 for cancelled and 2 for failed. The phone's -7 is the cancel
    /// code set in the constructor, while any other error such as 5 becomes 2. A login without a
    /// session counts as failed too. In the last three rows session, user and info stay empty,
    /// hence the trailing spaces.
    /// </summary>
    [Theory]
    [InlineData("token", 0, "0  token 42 info")]
    [InlineData(null, 0, "2 Failed to get token   ")]
    [InlineData("token", -7, "1 no   ")]
    [InlineData("token", 5, "2 no   ")]
    public void ALoginEndsInOneOfThreeWays(string? token, int error, string expected)
    {
        var heard = "";
        var bound = "";
        using (stage.World.Use()) sdk.Login((code, message, session, user, info) => heard = $"{code} {message} {session} {user} {info}", "guestLogin");
        var asker = (KarskSDKLoginCallback)values[0][0]!;
        Run(() =>
        {
            if (error == 0) asker.onLogin(new User(token));
            else asker.onError(error, "no");
        });
        stage.Frames();
        Assert.Equal(expected, heard);

        using (stage.World.Use()) sdk.UserBind(3, (success, code, message, user) => bound = $"{success} {code} {message} {user}");
        Run(() => ((KarskBindingCallback)values[1][1]!).onSuccess(null));
        stage.Frames(2);
        // The binding answer carries the user number remembered from onLogin, even from the one
        // that lacked a token; after an error it is 0. The partner is the 3 the game asked with,
        // not the 2 the phone was given.
        Assert.Equal($$"""True 0  {"user":{{(error == 0 ? 42 : 0)}},"partner_id":3}""", bound);
    }

    /// <summary>The publisher tells of it through whichever listener it likes.</summary>
    [Fact]
    public void AnotherAccountIsHeardOfThroughAllListeners()
    {
        var heard = new List<string>();
        using (stage.World.Use())
        {
            sdk.Login((code, _, _, user, _) => heard.Add($"login {code} {user}"), "guestLogin");
            sdk.ChannelInitCallback(account => heard.Add($"switch {account}"));
        }

        var login = (KarskSDKLoginCallback)values[0][0]!;
        // ChannelInitCallback was the second request, so its listener is the first value of the
        // second call.
        var start = (KarskSDKLoginCallback)values[1][0]!;
        // A switch told to the login listener reaches the switch handler, and a login told to the
        // start listener reaches whoever asked to log in.
        Run(() => login.onSwitch("first"), () => start.onSwitch("second"), () => start.onLogin(new User("token")));
        stage.Frames();
        Assert.Equal(["switch first", "switch second", "login 0 42"], heard);
    }

    /// <summary>The first may come before any script runs.</summary>
    [Fact]
    public void AddressesThatOpenTheGameWaitForTheScripts()
    {
        DeepLinkCallback phone = null!;
        using var _ = stage.World.Use();
        stage.World.Device.Phone.On("RegisterDeepLink", given => phone = (DeepLinkCallback)given[0]!);
        sdk.RegisterAndroidDeepLink();
        // The list of links is static and may hold some from earlier tests, so the test counts
        // from here and the script reads only the last two.
        var known = DeepLink.GetDeepLink().Count;
        Run(() => phone.OnUserActivity("toycamp://first"));
        stage.Frames();
        var lua = Zuz.Script.LuaEnvironment.LuaEnv!;
        lua.Run("""
            heard = ''
            Karsk.KarskSDK.Instance:RegisterOnUserActivity(function()
              local links = Karsk.DeepLink.GetDeepLink()
              heard = heard .. links[links.Count - 2] .. ' ' .. links[links.Count - 1]
            end)
            """);
        // The script registers after the first address has arrived. It hears nothing until the
        // next frame, then runs once and finds both addresses in the list.
        Run(() => phone.OnUserActivity("toycamp://second"));
        Assert.Equal("", lua.Get<string>("heard"));
        stage.Frames();
        Assert.Equal(("toycamp://first toycamp://second", known + 2), (lua.Get<string>("heard"), DeepLink.GetDeepLink().Count));
    }

    /// <summary>Names come from scripts: only what the phone offers can be called.</summary>
    [Fact]
    public void OnlyOfferedNamesCanBeCalled()
    {
        using var _ = stage.World.Use();
        sdk.CallStatic("System.IO.File", "Delete", [], ["x"]);
        Assert.Contains("CallStatic javaClass is null, name:System.IO.File", log.Texts);
        // The kind "I" makes a whole number of the value, so 3.6 becomes 4. The other two values
        // pass unchanged, and the log notes a kind that is not supported.
        sdk.CallStatic("com.karsk.support.KarskSDKWrapper", "levelUp", ["I", "", "Q"], [3.6, "x", 7]);
        Assert.Equal(["levelUp(4, 'x', 7)"], calls);
        Assert.Contains("不支持的格式", log.Texts);
        // Two kinds but one value: the mismatch is logged under the method's name and not thrown
        // at the caller.
        sdk.CallStatic("com.karsk.support.KarskSDKWrapper", "levelUp", ["I", "I"], [1]);
        Assert.Contains(log.Texts, text => text.StartsWith("levelUp exception:"));

        // A failure may hold any text.
        stage.World.Device.Phone.On(Wrapper + "pay", _ => throw new InvalidOperationException("a \"quoted\" one"));
        sdk.PayOrder(1, "u", "1", "hat", "n", "s", true, 5, Ignore, "r");
        // The failure does not reach the caller but goes out as an event of its own. Its text is
        // escaped as JSON, so the quotes in it cannot end the string early.
        Assert.Equal("""trackEvent('pay_str_call_catch_e', '{"message":"a \u0022quoted\u0022 one"}')""", calls[^1]);
    }

    private static void Ignore(bool success, int code, string text) { }

    /// <summary>
    /// The endings keep number types apart: 5 is an int, 5L a long and 2d a double, which the phone
    /// would treat as different signatures. Other objects appear by type name only.
    /// </summary>
    private static string Show(object? value) => value switch
    {
        null => "null",
        string text => $"'{text}'",
        int number => $"{number}",
        long number => $"{number}L",
        double number => $"{number}d",
        bool flag => flag ? "true" : "false",
        _ => value.GetType().Name,
    };

    /// <summary>As the publisher does: on a thread of its own.</summary>
    private static void Run(params Action[] answers)
    {
        var thread = new Thread(() => Array.ForEach(answers, answer => answer()));
        thread.Start();
        // Waits for the thread, so that the answers have been handed in before the test goes on to
        // count frames.
        thread.Join();
    }

    /// <summary>
    /// Only the token varies, and null stands for a login without a session. The 42 is the number
    /// that the expected texts look for.
    /// </summary>
    private sealed class User(string? token) : IKarskUser
    {
        public string? getSession() => token;

        public int getUserId() => 42;

        public string getOpenInfo() => "info";
    }
}
