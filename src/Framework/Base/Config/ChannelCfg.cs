using Zuz.Base;
using Zuz.GameUp;

namespace AssetLoadCfg;

/// <summary>The configuration that came with the program.</summary>
[NotForContent]
public class ChannelCfg : Component
{
    public Dictionary<string, object?>? assetsUpdateInfo;
    public LoadState loadState;

    /// <summary>Calls back at once, also when the file is missing or damaged: the settings are empty then.</summary>
    public void LoadChannelCfg(Action<ChannelCfg>? action)
    {
        if (loadState != LoadState.LOADED) Load();
        try
        {
            action?.Invoke(this);
        }
        catch (Exception error)
        {
            Log.Error(error.ToString());
        }
    }

    public bool TryGetValue(string key, out object? value)
    {
        value = null;
        if (assetsUpdateInfo is { } values) return values.TryGetValue(key, out value);
        Log.Error("ChannelCfg, update.json 未加载");
        return false;
    }

    public bool TryGetValue<T>(string key, out T? value)
    {
        value = default;
        if (assetsUpdateInfo is not { } values)
        {
            Log.Error("ChannelCfg, map 为空");
            return false;
        }

        if (!values.TryGetValue(key, out var found)) return false;
        if (found is T fitting)
        {
            value = fitting;
            return true;
        }

        Log.Error($"将 {key} 属性转换为 {typeof(T)} 类型失败");
        return false;
    }

    private void Load()
    {
        assetsUpdateInfo = [];
        loadState = LoadState.LOADED;
        var path = BaseLoader.GetShippedAssetsPath() + AssetBundleManager.UPDATE_CONFIG;
        try
        {
            if (AssetBundleManager.ReadConfig(path) is not { } text) throw new FileNotFoundException($"There is no {path}");
            assetsUpdateInfo = JsonTable.Parse(text);
        }
        catch (Exception error)
        {
            Log.Error("error AssetsLoadCfg : " + error.Message);
        }
    }
}
