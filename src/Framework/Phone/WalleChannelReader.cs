namespace walle;

/// <summary>Through which shop this copy of the client came, as its package says.</summary>
[NotPatchable]
public static class WalleChannelReader
{
    public static string getChannel()
    {
        try
        {
            return World.Current.Device.Phone.Call("com.meituan.android.walle.WalleChannelReader.getChannel") as string ?? "";
        }
        catch (Exception error)
        {
            Log.Warn("WalleChannelReader: " + error.Message);
            return "";
        }
    }
}
