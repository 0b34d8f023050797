using Zuz.Base;

namespace Karsk;

/// <summary>Addresses that have opened the game, in the order in which they came.</summary>
[NotPatchable]
public static class DeepLink
{
    private static readonly List<string> deeplinkSet = [];

    public static void AddDeepLink(string deeplink) => deeplinkSet.Add(deeplink);

    /// <summary>The list itself: later ones appear in it.</summary>
    public static List<string> GetDeepLink() => deeplinkSet;
}

/// <summary>Hears of them from the phone.</summary>
[NotPatchable]
public sealed class DeepLinkCallback
{
    public void OnUserActivity(string msg)
    {
        Log.Info("## KarskSDK_Android OnUserActivty ##" + msg);
        MainThread.Instance.Post(() => (KarskSDK.Instance as KarskSDK_Android)?.OnUserActivity(msg));
    }
}
