using Zuz.Base;
using Zuz.Common;

namespace AssetLoadCfg;

/// <summary>Settings that came with this copy of the client; what its file leaves out comes from the key asset.</summary>
public static class LoadChannelCfg
{
    public static ChannelCfg? channelCfg;

    public static void LoadConfig(Action<ChannelCfg>? action)
    {
        if (channelCfg == null) channelCfg = MainThread.Instance.World.Create<ChannelCfg>("LoadChannelGo");
        channelCfg!.LoadChannelCfg(action);
    }

    public static int TryGetResKeyInt(string key)
    {
        if (channelCfg!.TryGetValue<long>(key, out var value)) return unchecked((int)value);
        return ResKey.Instance is var keys && keys != null ? keys.GetInt(key) : 0;
    }

    /// <summary>Opens a bundle that came with the program.</summary>
    public static Bundle? LoadBundle(string path) =>
        FileEd.LoadBytes(path) is { } bytes ? Bundle.FromBytes(World.Current.Assets, bytes, name: Path.GetFileName(path)) : null;
}
