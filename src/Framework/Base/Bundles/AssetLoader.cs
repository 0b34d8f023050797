using System.Collections;

namespace Zuz.Base;

/// <summary>The way for everybody else to what bundles hold.</summary>
public class AssetLoader : BaseLoader
{
    private const float RetryPause = 1;

    public static AssetLoader? ms_Instance;

    /// <summary>Receives the name of an event and its JSON.</summary>
    public static Action<string, string>? trackEvent;

    public ThreadPriority m_BackgroundLoadingPriority = ThreadPriority.Normal;

    /// <summary>The manifest is there, so bundles can be asked for.</summary>
    public static bool IsReady { get; private set; }

    public static bool PrintAB => ms_Instance != null && ms_Instance.bPrintAB;

    /// <summary>The callback gets the first asset of the bundle, or null, in a later frame.</summary>
    /// <param name="assetName">Not used: a bundle has one asset that can be asked for so.</param>
    public static void LoadAssetAsync(string bundle, string assetName, Action<object?> callback) =>
        AssetBundleManager.LoadAssetAsync(bundle, assetName, typeof(EngineObject), callback);

    /// <summary>The callback gets an array of all assets, or null, in a later frame.</summary>
    public static void LoadAssetBundleLoadAllAssetsAsync(string bundle, Action<object?> callback) =>
        AssetBundleManager.LoadAssetBundleLoadAllAssetsAsync(bundle, callback);

    public static void LoadLevelAsync(string bundle, string? levelName, bool additive, Action? completeCallback)
    {
        if (ms_Instance == null) throw new InvalidOperationException("There is no asset loader yet.");
        ms_Instance.StartRoutine(Load(ms_Instance));

        IEnumerator Load(AssetLoader loader)
        {
            yield return loader.LoadLevel(bundle, levelName, additive);
            completeCallback?.Invoke();
        }
    }

    /// <summary>Gives back one request. What was loaded stays until memory is needed.</summary>
    public static void UnloadAssetBundle(string bundle, bool unloadAllLoadedObjects) =>
        AssetBundleManager.UnloadAssetBundle(bundle, unloadAllLoadedObjects);

    protected override void OnCreate()
    {
        IsReady = false;
        ms_Instance = this;
    }

    protected override void OnStart() => StartRoutine(Begin());

    protected override void OnDestroy()
    {
        ms_Instance = null;
        IsReady = false;
    }

    private IEnumerator Begin()
    {
        var start = Clock.Time;
        var tries = 0;
        while (!IsReady)
        {
            var reason = "No connection yet. Trying again ...";
            yield return Steps.Guard(Initialize(), error => reason = error.Message);
            tries++;
            IsReady = AssetBundleManager.m_AssetBundleManifest != null;
            if (IsReady) break;
            StartupNote.Show(reason);
            AssetBundleManager.NEXT_DNS();
            yield return Wait.Seconds(RetryPause);
        }

        StartupNote.Show("");
        trackEvent?.Invoke("abm_initialize_end", $$"""{"since_start_time":{{Clock.Time}},"consume":{{Clock.Time - start}},"loop_times":{{tries}}}""");
        Log.Warn($"cost time,manifest加载完成{Clock.RealTime}");
    }
}
