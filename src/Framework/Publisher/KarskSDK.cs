using System.Text.Json.Nodes;
using Zuz.Base;
using Zuz.GameUp;

namespace Karsk;

/// <summary>The door to the publisher's services. A phone without them has none, and all that asks for them is left out.</summary>
[NotPatchable]
public static class KarskSDK
{
    private static IKarskSDK? instance;

    /// <summary>Whose services were started here.</summary>
    private static PhoneCalls? phone;

    /// <summary>Whether the start of the services went well.</summary>
    public static bool init;

    public static bool debug;

    /// <summary>Started when it is first asked for; that must be on the game thread.</summary>
    public static IKarskSDK? Instance
    {
        get
        {
            var here = KarskSDK_Android.Phone;
            if (phone is not null && phone != here)
            {
                instance = null;
                phone = null;
            }

            if (instance is null && here.Knows(KarskSDK_Android.Wrapper))
            {
                phone = here;
                Start(new KarskSDK_Android());
            }

            return instance;
        }
        set => (instance, phone) = (value, null);
    }

    public static bool IsEnable() => true;

    private static void Start(KarskSDK_Android made)
    {
        MainThread.Initialise();
        instance = made;
        try
        {
            made.SetDebug(debug);
            init = made.Init();
            if (!init)
            {
                Log.Warn("KarskSDK initialization failed");
                return;
            }

            var config = JsonTable.Find("game_config")!;
            debug = config.IsTrue("ENABLE_KARSK_DEBUG_MODE");
            KarskHelper.CreateObject();
            made.UserSetOnce(new JsonObject
            {
                ["first_pid"] = config.Text("CHANNEL_ID").ToInt(),
                ["first_pid_name"] = "",
                ["first_radid"] = made.GetRadid(),
                ["first_rsid"] = made.GetRsid(),
            }.ToJsonString());
        }
        catch (Exception error)
        {
            Log.Info("Karsk Init Exception: " + error.Message);
        }
    }
}
