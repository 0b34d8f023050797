/*
 * Tells which maker's Android is running by asking the phone for one version setting per maker and
 * taking the first that has a value. The checks go through check to getName, which probes once and
 * keeps the answer in sName and sVersion, so later calls only read a field.
 */
namespace Utility;

/// <summary>Which maker's kind of Android this is. Found out once, from settings that only they have.</summary>
public static class Rom
{
    public const string TAG = "Rom";
    public const string ROM_MIUI = "MIUI";
    public const string ROM_EMUI = "EMUI";
    public const string ROM_FLYME = "FLYME";
    public const string ROM_OPPO = "OPPO";
    public const string ROM_SMARTISAN = "SMARTISAN";
    public const string ROM_VIVO = "VIVO";
    public const string ROM_QIKU = "QIKU";
    public const string KEY_VERSION_MIUI = "ro.miui.ui.version.name";
    public const string KEY_VERSION_EMUI = "ro.build.version.emui";
    public const string KEY_VERSION_OPPO = "ro.build.version.opporom";
    public const string KEY_VERSION_SMARTISAN = "ro.smartisan.version";
    public const string KEY_VERSION_VIVO = "ro.vivo.os.version";

    /// <summary>
    /// Asked from top to bottom. The first key with a value wins, so the order decides when a phone
    /// has several of them.
    /// </summary>
    private static readonly (string Key, string Name)[] Makers =
    [
        (KEY_VERSION_MIUI, ROM_MIUI), (KEY_VERSION_EMUI, ROM_EMUI), (KEY_VERSION_OPPO, ROM_OPPO), (KEY_VERSION_VIVO, ROM_VIVO),
        (KEY_VERSION_SMARTISAN, ROM_SMARTISAN),
    ];

    /// <summary>Empty for any other.</summary>
    public static string? sName;

    /// <summary>
    /// Left by the last key that getName asked: the winner's version, or null or empty when no
    /// maker matched.
    /// </summary>
    public static string? sVersion;

    public static bool check(string rom) => getName() == rom;

    public static bool isMiui() => check(ROM_MIUI);

    public static bool isEmui() => check(ROM_EMUI);

    public static bool isVivo() => check(ROM_VIVO);

    public static bool isOppo() => check(ROM_OPPO);

    public static bool isSmartisan() => check(ROM_SMARTISAN);

    public static bool isFlyme() => check(ROM_FLYME);

    public static bool is360() => check(ROM_QIKU) || check("360");

    public static string getName()
    {
        if (sName is not null) return sName;
        foreach (var (key, name) in Makers)
        {
            sVersion = getProp(key);
            if (!string.IsNullOrEmpty(sVersion)) return sName = name;
        }

        // An empty name is an answer too: as it is not null, later calls don't ask for all the
        // keys again.
        return sName = "";
    }

    public static string? getVersion()
    {
        if (sVersion is null) getName();
        return sVersion;
    }

    /// <summary>A setting of the system.</summary>
    public static string? getProp(string name)
    {
        try
        {
            // A result that is not text becomes null, just as a failed call does, and getName then
            // goes on to the next key.
            return World.Current.Device.Phone.Call("getprop", name) as string;
        }
        catch (Exception error)
        {
            Log($"Unable to read prop {name}{error}");
            return null;
        }
    }

    /// <summary>For patches.</summary>
    public static void Log(string text) { }
}
