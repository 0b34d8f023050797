/*
 * Checks what scripts and plugin classes get when they ask the phone for its region, system,
 * maker, notch, keyboard, place or log. A test registers handlers by name with Device.Phone.On,
 * which play the Android side, then calls the class under test and compares its answer. Most calls
 * run inside World.Use, which makes the stage's world the current one. Rom and NotchHelper keep
 * findings in static fields, so Forget clears them before and after each test. The "client"
 * collection keeps xUnit from running these tests beside others that share such state.
 */
using com.an.logcat;
using com.notch;
using Utility;
using VirtualKeyboardArea;
using Zuz.Base;
using ScriptUtility = Zuz.Script.Utility;

namespace Tests.Publisher;

/// <summary>What scripts hear of the phone.</summary>
[Collection("client")]
public sealed class PhoneTests : IDisposable
{
    private readonly Stage stage = new(new World(new Device()));

    public PhoneTests()
    {
        using (stage.World.Use()) MainThread.Initialise();
        Forget();
    }

    private Device Device => stage.World.Device;

    public void Dispose()
    {
        stage.Dispose();
        Forget();
    }

    /// <summary>
    /// DE and an empty code both end in region 1, so a phone that tells no country is still given a
    /// region.
    /// </summary>
    [Theory]
    [InlineData("US", 2)]
    [InlineData("VN", 3)]
    [InlineData("DE", 1)]
    [InlineData("", 1)]
    public void CountriesFallIntoRegions(string country, int expected)
    {
        using var _ = stage.World.Use();
        Device.Country = country;
        Assert.Equal(expected, ScriptUtility.GetRegion());
    }

    /// <summary>
    /// The level is the number right after "API-", and only in a text that names Android. Where
    /// either is missing, or no digit follows, the result is 0 and not an error.
    /// </summary>
    [Theory]
    [InlineData("Android OS 10 / API-29 (x)", 29)]
    [InlineData("Android OS", 0)]
    [InlineData("Linux API-29", 0)]
    [InlineData("Android API-x1", 0)]
    public void TheSystemTellsItsLevel(string text, int expected)
    {
        using var _ = stage.World.Use();
        Device.SystemText = text;
        Assert.Equal(expected, ScriptUtility.getSystemVersion());
    }

    [Theory]
    [InlineData("Call('tell', 1, 'a')")]
    [InlineData("Call('tell', {1, 'a'})")]
    public void ArgumentsMayComeAsOneList(string call)
    {
        using var _ = stage.World.Use();
        // Starts empty, so the test also fails if the phone is never called.
        object?[] told = [];
        Device.Phone.On("tell", values => told = values);
        // A Lua table as the only argument after the name is unpacked, so both rows must reach the
        // phone as the two values 1 and 'a'.
        Zuz.Script.LuaEnvironment.LuaEnv!.Run("Call = Zuz.Script.Utility.CallEngineFunc " + call);
        Assert.Equal([1, "a"], told);
    }

    /// <summary>
    /// The type of the default decides how a property is asked for. The whole number 3 goes to
    /// getInt, while 3.5 and 'x' come straight back. GetApplicationProperty returns a code and a
    /// value: 0 5 when found, 0 x when the number found does not fit a text default, and 2 1 when
    /// the phone knows no such information.
    /// </summary>
    [Theory]
    [InlineData("tools.CallSDKFunc('ask', 1, 'a')", "1|a")]
    [InlineData("tools.GetAppProperty('number', 3, '', 0)", "number 3")]
    [InlineData("tools.GetAppProperty('number', 3.5, '', 0)", "3.5")]
    [InlineData("tools.GetAppProperty('unknown', 'x', '', 0)", "x")]
    [InlineData("tools.GetApplicationProperty('id', 1, 'metaData', 128)", "0 5")]
    [InlineData("tools.GetApplicationProperty('id', 'x', 'metaData', 128)", "0 x")]
    [InlineData("tools.GetApplicationProperty('id', 1, 'nothing', 128)", "2 1")]
    [InlineData("tools.CopyTextToClipboard('hello') or tools.GetTextFromClipboard()", "hello")]
    public void ScriptsAskByName(string question, string expected)
    {
        using var _ = stage.World.Use();
        Device.Phone.On("com.karsk.sdk.KarskPlatformSDK.ask", values => string.Join('|', values));
        Device.Phone.On("com.karsk.common.util.MetaUtils.getInt", values => $"{values[0]} {values[1]}");
        // The phone gets the flag first and the field name second, the reverse of the script's
        // order. Any other request yields null.
        Device.Phone.On("getApplicationInfo", values => values is [128, "metaData"] ? new Dictionary<string, object?> { ["id"] = 5 } : null);
        var answers = Zuz.Script.LuaEnvironment.LuaEnv!.Run("tools = Zuz.Script.Utility return " + question);
        // Lua may return several values, so they are joined with spaces. The invariant format
        // keeps 3.5 from becoming 3,5 on some machines.
        Assert.Equal(expected, string.Join(' ', answers.Select(answer => FormattableString.Invariant($"{answer}"))));
    }

    /// <summary>
    /// Registering the same function twice counts as once, so the first call raises heard to 1. A
    /// single unregistering is then enough, and the second call leaves it at 1.
    /// </summary>
    [Fact]
    public void ScriptsHearOnceThatMemoryRunsLow()
    {
        using var _ = stage.World.Use();
        var lua = Zuz.Script.LuaEnvironment.LuaEnv!;
        lua.Run("""
            heard = 0
            function hear() heard = heard + 1 end
            UtilityManager.RegisterLowMemory(hear)
            UtilityManager.RegisterLowMemory(hear)
            Zuz.Script.Utility.CallLowMemory()
            UtilityManager.UnregisterLowMemory(hear)
            Zuz.Script.Utility.CallLowMemory()
            """);
        Assert.Equal(1, lua.Get<int>("heard"));
    }

    [Theory]
    [InlineData("ro.miui.ui.version.name", "MIUI")]
    [InlineData("ro.vivo.os.version", "VIVO")]
    [InlineData("; rm -rf", "")]
    public void AMakerIsKnownByItsSettings(string key, string expected)
    {
        using var _ = stage.World.Use();
        // Only the key of the row has a value. The last row's key belongs to no maker, so every
        // setting asked for comes back empty and so does the name.
        Device.Phone.On("getprop", values => values is [string name] && name == key ? "V12" : "");
        Assert.Equal((expected, expected == "MIUI"), (Rom.getName(), Rom.isMiui()));
        Assert.False(Rom.is360());
    }

    /// <summary>Upright phones keep what the system says; on lying ones the side with the notch is lost.</summary>
    [Theory]
    [InlineData(Posture.Upright, false, 0, 40, 2340, 1000)]
    [InlineData(Posture.TopLeft, false, 80, 0, 2260, 1080)]
    [InlineData(Posture.TopRight, false, 0, 0, 2260, 1080)]
    [InlineData(Posture.TopLeft, true, 0, 40, 2340, 1000)]
    public void ANotchTakesItsSide(Posture posture, bool isHidden, float x, float y, float width, float height)
    {
        using var _ = stage.World.Use();
        // The system's own area spares 40 at the top and bottom. Where the notch counts, the full
        // height of 1080 returns and 80 of the width go instead, leaving 2260: from the left in
        // TopLeft, from the right in TopRight.
        Device.ScreenSize = new(2340, 1080);
        Device.SafeArea = new(0, 40, 2340, 1000);
        Device.Posture = posture;
        Device.SystemText = "Android API-30";
        Device.Phone.On("getDisplayCutout", _ => 40);
        // A display height below the screen's 1080 means that the system already hides the notch.
        // Then none is reported and the system's area stays as it is.
        Device.Phone.On("getDisplayHeight", _ => isHidden ? 1000 : 1080);
        Assert.Equal(new Rect(x, y, width, height), NotchHelper.GetSafeArea());
        Assert.Equal(!isHidden, NotchHelper.hasNotchScreen());
    }

    [Fact]
    public void TheKeyboardIsMeasured()
    {
        using var _ = stage.World.Use();
        Device.ScreenSize = new(1080, 2400);
        Device.Phone.On("getWindowVisibleDisplayFrame", _ => 900);
        KeyboardInfo info = default;
        // Half the resolution gives a height of 2400 / 2 = 1200, of which 900 stay visible, so the
        // keyboard takes 300. The tuple is evaluated from left to right, so info is read after
        // GetHeight has filled it. A missing decor view is reported as an error, but the height is
        // still given.
        Assert.Equal((300, KeyboardError.NoDecor, 1200), (VirtualKeyboard.GetHeight(ref info, screenResolutionFactor: 2), info.error, info.screenHeight));
        // Only the name "b" yields a decor height. Its 50 are added to the 300.
        Device.Phone.On("getDecorView", values => values is ["b"] ? 50 : null);
        Assert.Equal((350, KeyboardError.OK), (VirtualKeyboard.GetHeight(ref info, screenResolutionFactor: 2), info.error));
    }

    /// <summary>
    /// The sign of the seconds picks the outcome: -1 fails after one second, 2 succeeds after two.
    /// Nine seconds are longer than the asker waits, and without permission the delay does not
    /// matter.
    /// </summary>
    [Theory]
    [InlineData(false, 0, GPS_STATE.NOT_ENABLE_BY_USER)]
    [InlineData(true, 2, GPS_STATE.SUC)]
    [InlineData(true, 9, GPS_STATE.TIMEOUT)]
    [InlineData(true, -1, GPS_STATE.FAIL)]
    public void ThePlaceIsFoundOrNot(bool isAllowed, int seconds, GPS_STATE expected)
    {
        var finder = Device.PlaceFinder;
        finder.IsAllowed = isAllowed;
        // The second GPS object is never asked to search; it serves only to run a delayed call in
        // this world. A failed search is given the place too, which proves below that coordinates
        // are told on success only.
        finder.Search = (_, _) =>
            stage.World.Create<GPS>("Later")
            .CallLater(() => (finder.State, finder.Place) = (seconds < 0 ? PlaceFinderState.Failed : PlaceFinderState.Running, new(52, 13)), Math.Abs(seconds));
        var asker = stage.World.Create<GPS>("GPS");
        stage.Frames(2);
        // Two frames without StartGPS leave the state at NONE, so a search begins only when it is
        // asked for.
        Assert.Equal(GPS_STATE.NONE, asker.m_state);
        asker.StartGPS();
        using (stage.World.Use()) asker.Start();
        stage.Until(asker.IsFinished);
        Assert.Equal((expected, expected == GPS_STATE.SUC ? 52 : 0), (asker.m_state, asker.GetLatLng().X));
    }

    [Fact]
    public void ThePlaceIsFoundThoughThePageWasHiddenMeanwhile()
    {
        Device.PlaceFinder.IsAllowed = true;
        // The search does nothing by itself, so the finder's state changes only where the test
        // sets it, after the object was switched off and on. Waiting must survive that switch.
        Device.PlaceFinder.Search = (_, _) => { };
        var asker = stage.World.Create<GPS>("GPS");
        asker.StartGPS();
        stage.Frames(2);
        asker.Object.SetActive(false);
        asker.Object.SetActive(true);
        Device.PlaceFinder.State = PlaceFinderState.Running;
        stage.Seconds(2);
        Assert.True(asker.IsSuc());
    }

    [Fact]
    public void ThePhonesLogIsPassedOnByPatterns()
    {
        using var _ = stage.World.Use();
        LogcatCallback? phone = null;
        Assert.False(LogcatManager.Instance.isEnable());
        // The log counts as available once the phone offers this start method. The handler keeps
        // the callback so that the test can send lines as the phone would.
        Device.Phone.On("com.karsk.sample.logcat.LogcatManager.start", values => phone = (LogcatCallback)values[0]!);
        Assert.True(LogcatManager.Instance.isEnable());
        var heard = new List<string>();
        LogcatManager.Instance.logMessageReceivedThreaded = heard.Add;
        LogcatManager.Instance.Start();
        phone!.onReceiveLog("first");
        LogcatManager.Instance.AddPattern("12");
        LogcatManager.Instance.AddPattern("3");
        // Without patterns "first" went through. Now a line needs to contain at least one of the
        // two, so "other" is dropped, and "12 3" is passed on once although it matches both.
        foreach (var line in (string[])["12 3", "other", "3"]) phone.onReceiveLog(line);
        LogcatManager.Instance.ClearPattern();
        // With no listener a line must vanish quietly, even though the cleared patterns would let
        // it through.
        LogcatManager.Instance.logMessageReceivedThreaded = null;
        phone.onReceiveLog("nobody hears");
        Assert.Equal(["first", "12 3", "3"], heard);
    }

    [Theory]
    [InlineData(AssetsUpdator.ErrCode.EDownloadPatch, "DownloadPatch: no room")]
    [InlineData(AssetsUpdator.ErrCode.EReinstall, "")]
    public void WhyAPlayerDidNotArriveIsTold(AssetsUpdator.ErrCode code, string expected)
    {
        using var _ = stage.World.Use();
        // No phone handler exists yet, so this call must pass without an error and leave no trace
        // in what is told later.
        Zuz.GameUp.GameUpdateUI.AdjustLoginFailed(code, "nobody hears");
        object?[] told = [];
        Device.Phone.On("com.adjust.sdk.Adjust.trackEvent", values => told = values);
        Zuz.GameUp.GameUpdateUI.AdjustLoginFailed(code, "no room");
        // The name loses its leading E and becomes the key of the reason. For EReinstall an event
        // is still sent, since told[1] exists, but its dictionary is empty.
        Assert.Equal(expected, string.Concat(((Dictionary<string, string>)told[1]!).Select(pair => $"{pair.Key}: {pair.Value}")));
    }

    /// <summary>
    /// Null means not yet looked up. Without this, one row's maker or notch would be the answer in
    /// the next.
    /// </summary>
    private static void Forget()
    {
        Rom.sName = null;
        Rom.sVersion = null;
        NotchHelper.hasNotch = null;
        NotchHelper.isNotch = false;
    }
}
