/*
 * Reads identifiers and settings from the phone, opens pages and shares links. Simple operations
 * hand their values to Ask or Do and leave the rest to their rows, while ShareFacebook,
 * GetExtParams and the second step of SetRegion call Phone directly, so no row logs or catches
 * their failures.
 */
namespace Karsk;

// The phone, web pages and sharing.
public partial class KarskSDK_Android
{
    public string GetUUID() => Ask([], "");

    public string GetImeiMD5() => Ask([], "");

    public string GetRadid() => Ask([], "");

    public string GetRsid() => Ask([], "");

    /// <summary>Whoever plays here has agreed before.</summary>
    public bool GetIsAgreePri() => true;

    public string GetPackageName() => Ask([], "");

    public bool CheckDevicePermission(string permissionStr) => Ask([permissionStr], false);

    /// <summary>
    /// KarskSDK.Start calls this before Init, so it has to work while the services are not started
    /// yet.
    /// </summary>
    public void SetDebug(bool on)
    {
        Do([on]);
        Log.Warn($"Karsk SDK set Logcat: {on}");
    }

    public void OpenUrl(string url) => Do([url]);

    public void OpenWeb(string url) => Do([url]);

    public void OpenUrlLoading(string url, bool closable, bool loadable) => Do([url, closable, loadable]);

    public void OpenWebLoading(string url, bool closable, bool loadable) => Do([url, closable, loadable]);

    public int GetLocalRegionID() => Ask([], 0);

    public void SaveLocalRegionID(int regionCode) => Do([regionCode]);

    public void SetRegion(int regionCode)
    {
        if (isMajia) return;
        Do([regionCode]);
        // Called directly and not through SaveLocalRegionID, whose row would log a failure; here
        // it reaches the caller. If setting the region throws, nothing is saved.
        Phone.Call("saveLocalRegionID", regionCode);
    }

    public void ShareFacebook(string url) => ShareFacebook(url, null);

    /// <param name="callback">Takes whether it was shared, 0 and a message.</param>
    public void ShareFacebook(string url, Action<bool, int, string?>? callback)
    {
        Log.Warn($"ShareFacebook: {url}");
        Phone.Call($"{Open}.facebookShareUrL", url, new KarskSDKShareCallback { callback = callback });
    }

    public void GetExtParams(Action<string> callback)
    {
        string? text = null;
        try
        {
            text = Phone.Call($"{Open}.getSPUtils", "extKeys") as string;
        }
        catch (Exception error)
        {
            Log.Warn("KarskSDK_Android_overseas GetExtParams Exception : " + error.Message);
        }

        // Stands outside the try, so what the callback throws isn't taken for a failure of the
        // phone. It runs once, before the method returns, and gets "not support" when the text is
        // null or empty or the call has failed.
        callback(string.IsNullOrEmpty(text) ? "not support" : text);
    }

    public void SetContext(string key, string value) => userContextData[key] = value;
}
