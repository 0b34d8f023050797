namespace com.adjust.sdk;

public enum AdjustLogLevel
{
    Verbose = 1,
    Debug,
    Info,
    Warn,
    Error,
    Assert,
    Suppress,
}

public enum AdjustEnvironment
{
    Sandbox,
    Production,
}

/// <summary>How each shop's copies of the client tell where their players came from.</summary>
[Stored, NotPatchable]
public class AdjustCfg
{
    public List<AdjustChannelCfg> channelCfgLst = [];

    /// <param name="channelTag">The number of the shop, from 0.</param>
    public AdjustChannelCfg? GetAdjustChannelCfg(int channelTag)
    {
        if (channelCfgLst.Count == 0) Log.Error("未配置 Adjust token");
        else if (channelTag < 0 || channelTag >= channelCfgLst.Count) Log.Error($"AdjustCfg channelTag 配置错误:{channelTag}");
        else return channelCfgLst[channelTag];
        return null;
    }

    [Stored, NotPatchable]
    public class AdjustChannelCfg
    {
        public string channelTag = "";

        /// <summary>From the service that counts where players come from.</summary>
        public string appToken = "";

        /// <summary>Not before the client asks for it.</summary>
        public bool startManually = true;

        public bool eventBuffering;
        public bool sendInBackground = true;
        public bool launchDeferredDeeplink = true;
        public AdjustLogLevel logLevel = AdjustLogLevel.Verbose;
        public AdjustEnvironment environment = AdjustEnvironment.Sandbox;
    }
}

[NotPatchable]
public class AdjustChannelAsset : Asset
{
    public AdjustCfg adjustCfg = new();

    public AdjustCfg.AdjustChannelCfg? GetAdjustChannelCfg(int channelTag) => adjustCfg.GetAdjustChannelCfg(channelTag);
}

[NotPatchable]
public class AdjustCfgBehaviour : Component
{
    public AdjustChannelAsset? adjustChannelAsset;
    public int channelTag;

    public AdjustCfg.AdjustChannelCfg? AdjustConfig
    {
        get
        {
            if (adjustChannelAsset != null) return adjustChannelAsset.GetAdjustChannelCfg(channelTag);
            Log.Error("Adjust can not find config asset");
            return null;
        }
    }
}
