namespace com.notch;

/// <summary>
/// Whether a notch cuts into the screen, and what is left of it. Phones were made before Android knew of notches, so each maker is asked
/// in its own way.
/// </summary>
public class NotchHelper : Component
{
    public const int VIVO_NOTCH = 32;
    public const int VIVO_FILLET = 8;
    public const int FLAG_FULLSCREEN = 1024;
    public const int LAYOUT_IN_DISPLAY_CUTOUT_MODE_SHORT_EDGES = 1;
    public const string WINDOW_SERVICE = "window";
    private const int FirstWithCutouts = 28;
    private const string Huawei = "com.huawei.android.util.HwNotchSizeUtil.";

    /// <summary>How much a notch takes off at the side of a phone that lies.</summary>
    public static int OFFSET = 80;

    public static bool isNotch;
    public static bool? hasNotch;
    public static Rect safeArea;

    private static readonly Func<bool>[] Makers = [hasNotchAtXiaomi, hasNotchAtHuawei, hasNotchAtOPPO, hasNotchAtVivo];
    private static PhoneCalls? activity;

    private static Device Device => World.Current.Device;

    public static void Init() => activity = Device.Phone;

    public static Rect GetSafeArea()
    {
        Init();
        safeArea = Device.SafeArea;
        isNotch = hasNotchScreen();
        SetOffset(OFFSET);
        return safeArea;
    }

    public static void SetOffset(int offset)
    {
        var width = Device.ScreenSize.X;
        var height = Device.ScreenSize.Y;
        if (!isNotch) safeArea = Device.SafeArea;
        else if (Device.Posture == Posture.TopRight) safeArea = new(0, 0, width - offset, height);
        else if (Device.Posture == Posture.TopLeft) safeArea = new(offset, 0, width - offset, height);
    }

    /// <summary>Asked once. Some phones can hide their notch: then there is none.</summary>
    public static bool hasNotchScreen()
    {
        if (hasNotch is { } known) return known;
        var isThere = isAndroidP() is not null || Array.Exists(Makers, ask => ask());
        if (isThere) ForceFullScreen();
        return (hasNotch = isThere && !IsNotchSwitchOpen()).Value;
    }

    /// <summary>The notch as Android tells it, or nothing.</summary>
    public static object? isAndroidP() => Try<object?>(null, "", () =>
    {
        if (getSystemVersion() < FirstWithCutouts || activity!.Call("getDisplayCutout") is not int top) return null;
        ForceAndroidPFullScreen();
        SetOffset(top);
        return top;
    });

    public static int getSystemVersion() => Try(0, "", Zuz.Script.Utility.getSystemVersion);

    /// <summary>A setting of phones by Xiaomi; 0 on others.</summary>
    public static int getInt(string key) =>
        isXiaomi() ? Try(0, "", () => (int)activity!.Call("android.os.SystemProperties.getInt", key, 0)!) : 0;

    public static bool hasNotchAtHuawei() => AskMaker("hasNotchAtHuawei ClassNotFoundException ", Huawei + "hasNotchInScreen");

    public static bool hasNotchAtOPPO() => AskMaker("", "hasSystemFeature", "com.oppo.feature.screen.heteromorphism");

    public static bool hasNotchAtVivo() =>
        AskMaker("hasNotchAtVivo ClassNotFoundException:", "android.util.FtFeature.isFeatureSupport", VIVO_NOTCH);

    public static bool isXiaomi() => Utility.Rom.isMiui();

    public static void ForceFullScreen() => Try(0, "", () => activity!.Call("setFlags", FLAG_FULLSCREEN, FLAG_FULLSCREEN));

    public static void ForceAndroidPFullScreen() =>
        Try(0, "", () => activity!.Call("layoutInDisplayCutoutMode", LAYOUT_IN_DISPLAY_CUTOUT_MODE_SHORT_EDGES));

    public static bool IsNotchSwitchOpen() =>
        (GetDisplayHeight(), GetScreenHeight()) is var (shown, whole) && shown != 0 && whole != 0 && shown != whole;

    internal static int[] getNotchSize_huawei() =>
        Try([(int)Device.ScreenSize.X, (int)Device.ScreenSize.Y], "error getNotchSize ClassNotFoundException ",
            () => (int[])activity!.Call(Huawei + "getNotchSize")!);

    public static int GetScreenHeight() => Measure("getScreenHeight");

    public static int GetScreenWidth() => Measure("getScreenWidth");

    public static int GetDisplayHeight() => Measure("getDisplayHeight");

    public static int GetDisplayWidth() => Measure("getDisplayWidth");

    public static int GetStatusbarHeight() => Measure("getStatusbarHeight");

    public static int GetKeyboardHeight() => Measure("GetKeyboardHeight");

    public static int GetWindowVisibleBottom() => Measure("GetWindowVisibleBottom");

    /// <summary>For patches.</summary>
    public static void Log(string text) { }

    private static bool hasNotchAtXiaomi() => getInt("ro.miui.notch") == 1;

    private static bool AskMaker(string failure, string name, params object?[] values)
    {
        var isThere = Try(false, failure, () => (bool)activity!.Call(name, values)!);
        if (isThere) SetOffset(OFFSET);
        return isThere;
    }

    private static int Measure(string name)
    {
        try
        {
            return (int)Device.Phone.Call(name)!;
        }
        catch (Exception error)
        {
            global::Engine.Log.Error(error.ToString());
            return 0;
        }
    }

    private static T Try<T>(T otherwise, string failure, Func<T> ask)
    {
        try
        {
            return ask();
        }
        catch (Exception error)
        {
            Log(failure + error);
            return otherwise;
        }
    }
}
