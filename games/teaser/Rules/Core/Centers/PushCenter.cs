/*
 * Passes push requests to each PushSDK in the list, not just to the default one; other adapters
 * are skipped, and without a PushSDK nothing happens.
 */
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Base;

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Center;

public sealed class PushCenter : BaseCenter<PushCenter>
{
    public void CancelPush(string key)
    {
        foreach (var sdk in mSDKList.OfType<PushSDK>()) sdk.CancelPush(key);
    }

    public void LocalPush(string key, string content, string time, int pushType, int repeatUnit)
    {
        foreach (var sdk in mSDKList.OfType<PushSDK>()) sdk.LocalPush(key, content, time, pushType, repeatUnit);
    }
}
