/*
 * Gives a game its long-lived services and starts them in a fixed order. BaseManager hands out one
 * component per manager type, made on first use on the shared "GameManager" object.
 * GameManager.Init stores the settings, prepares the resources, wakes other managers and then
 * enters the centers. From then on the device's news of pause, focus and quitting passes through
 * GameManager to the databases and the centers. DebugManager measures the frame rate, LuaManager
 * does nothing, and RecycleManager returns objects to their pool, at once or, through
 * DelayedDestroy, after a wait.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Const;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.ExSQLite;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Extension;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Center;

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.Const
{
    public static class FrameworkConst
    {
        public const string FrameworkVersion = "210826", UiKitVersion = "3.4.0", YES = "1", NO = "0", NULL = "null";
    }
}

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.Manager
{
    /// <summary>A manager that is a component of the object "GameManager", which comes with the first of them and outlives all scenes.</summary>
    public abstract class BaseManager<T> : Component where T : BaseManager<T>
    {
        /// <summary>
        /// A static field of a generic type exists once per T, so GameManager and DebugManager, for
        /// example, do not overwrite each other's entry.
        /// </summary>
        private static readonly PerGame<T?> One = new();

        [AllowNull]
        public static T Instance
        {
            get
            {
                // A destroyed component counts as missing, so the next read goes on to find or
                // make another instead of handing out a dead one.
                if (One.Value is { IsDestroyed: false } known) return known;
                var world = World.Current;
                var home = world.Find("GameManager");
                if (home == null)
                {
                    home = world.Create("GameManager");
                    home.Layer = world.Layers.Find("L12");
                    world.Scenes.Keep(home);
                }

                return One.Value = home.GetOrAdd<T>();
            }
            set => One.Value = value;
        }

        /// <summary>For what must not make one: work that ends after the game.</summary>
        public static T? Existing => One.Value is { IsDestroyed: false } known ? known : null;
    }

    /// <summary>Starts the services of a game in their order, and tells them when the program pauses or ends.</summary>
    public sealed class GameManager : BaseManager<GameManager>
    {
        /// <summary>
        /// Readable before Init, with the defaults of Settings. Init swaps the whole object instead
        /// of changing its fields.
        /// </summary>
        private static readonly PerGame<Settings> Own = new(() => new());

        /// <summary>
        /// Empty until Init fills it, so a pause, a change of focus or a quit that comes earlier
        /// loops over nothing.
        /// </summary>
        private Sdk.Center.IBaseCenter[] centers = [];

        public static string GameName => Own.Value.Name;

        public static int GameFrameRate => Own.Value.FrameRate;

        public static int designWidth => Own.Value.Width;

        public static int designHeight => Own.Value.Height;

        public void Init(string gameName, int frameRate, int designWidth, int designHeight, Action? initCall = null, bool checkQuality = true)
        {
            Own.Value = new() { Name = gameName, FrameRate = frameRate, Width = designWidth, Height = designHeight };
            Clock.TargetFrameRate = frameRate;
            Log.Info($"{gameName}Framework version is {FrameworkConst.FrameworkVersion}");
            ResourceLoad.EnableAssetBundle = false;
            // Sets up the search folders and the language, so that what follows here, initCall
            // included, can already find files.
            ResourceLoad.InitResourceLoad();
            // Reading Instance is what creates these components, from left to right. The tuple
            // itself is thrown away.
            _ = (Runloop.Instance, LoomManager.Instance, LuaManager.Instance, DebugManager.Instance);
            UrlManager.Instance.OnInitUrl();
            if (checkQuality && World.Device.Preferences.Has("game_quality")) OnGameQualityChanged();
            initCall?.Invoke();
            // The array is filled before the first OnEnter, so all six centers exist by then, and
            // initCall has finished.
            centers = [AccountCenter.Instance, ADCenter.Instance, AnalysisCenter.Instance, PurchaseCenter.Instance, PushCenter.Instance, ShareCenter.Instance];
            foreach (var center in centers) center.OnEnter();
        }

        public void InitLuaCall() { }

        public void OnGameQualityChanged() { }

        public void OnLowMemory() { }

        protected override void OnEnable()
        {
            var device = World.Device;
            device.MemoryRanLow += OnLowMemory;
            device.Paused += OnPaused;
            device.FocusChanged += OnFocus;
            device.Quitting += OnQuit;
        }

        /// <summary>
        /// Mirrors OnEnable. A handler left on the device would still be called for a disabled
        /// component, and enabling it again would add a second one.
        /// </summary>
        protected override void OnDisable()
        {
            var device = World.Device;
            device.MemoryRanLow -= OnLowMemory;
            device.Paused -= OnPaused;
            device.FocusChanged -= OnFocus;
            device.Quitting -= OnQuit;
        }

        protected override void OnLateUpdate() => DataPool.CheckSerialize();

        protected override void OnDestroy() => SQLite.CloseAll();

        /// <summary>
        /// On a pause the databases rest before the centers hear of it. On the way back they work
        /// again first, so that a center can use them in its resume call. The broadcast comes last
        /// both times.
        /// </summary>
        private void OnPaused(bool pause)
        {
            if (pause) SQLite.PauseAll();
            else SQLite.ResumAll();
            foreach (var center in centers) center.OnApplicationPause(pause);
            EventManager.Instance.Broadcast(EventConst.APPLICATION_PAUSE, pause);
        }

        private void OnFocus(bool focus)
        {
            foreach (var center in centers) center.OnApplicationFocus(focus);
        }

        private void OnQuit()
        {
            // The centers hear of the end first, while the databases are still open for a last
            // write.
            foreach (var center in centers) center.OnApplicationQuit();
            SQLite.CloseAll();
        }

        private sealed class Settings
        {
            public string Name = "INIT";
            public int FrameRate = 60, Width = 1080, Height = 1920;
        }
    }

    /// <summary>Counts the frames of each half second.</summary>
    public sealed class DebugManager : BaseManager<DebugManager>
    {
        public float updateInterval = 0.5f;
        private float lastInterval;
        private int frames;

        public float fps { get; private set; }

        /// <summary>
        /// Counts frames until updateInterval has passed on the unscaled clock, then divides by the
        /// time that really went by: 31 frames in 0.52 seconds give about 59.6. Between two results
        /// fps keeps the last one.
        /// </summary>
        protected override void OnUpdate()
        {
            frames++;
            var timeNow = Clock.UnscaledTime;
            if (timeNow - lastInterval < updateInterval) return;
            fps = frames / (timeNow - lastInterval);
            frames = 0;
            lastInterval = timeNow;
        }
    }

    /// <summary>Where scripts would be hosted. This game has none.</summary>
    public sealed class LuaManager : BaseManager<LuaManager>
    {
        public const bool isDebugLua = false;

        public void InitStart() { }

        public void StartLooper() { }

        public void OpenCJson() { }

        public void OpenLuaSocket() { }

        public void StartMain() { }

        public void OpenLibs() { }

        public void InitLuaPath() { }

        public void InitLuaBundle() { }

        public void LuaGC() { }

        public void Close() { }

        public void DoFile(string filename) { }

        public object[]? CallFunction(string funcName, params object[] args) => null;
    }

    /// <summary>Gives its object back to its pool after some time.</summary>
    public sealed class DelayedDestroy : Component
    {
        public bool bWhenStart;
        public float destroyDelay = 2.5f;

        /// <summary>It ends when its object is given back before: the next one to have that begins without it.</summary>
        private Routine? _delayEnumerator;

        /// <summary>One that is under way keeps its time.</summary>
        public void DelayDestroy(float delayTime)
        {
            // With 2.5 seconds under way, a call for 1 second changes nothing, not even
            // destroyDelay.
            if (_delayEnumerator is { IsRunning: true }) return;
            // Stored before the routine starts, because Recycle takes its time from the field.
            destroyDelay = delayTime;
            _delayEnumerator = StartRoutine(Recycle(), rests: false);
        }

        public void StopDestroy() => _delayEnumerator?.Stop();

        protected override void OnStart()
        {
            if (bWhenStart) DelayDestroy(destroyDelay);
        }

        private IEnumerator Recycle()
        {
            yield return Wait.Seconds(destroyDelay);
            Object.Recycle();
        }
    }

    public sealed class RecycleManager : BaseManager<RecycleManager>
    {
        public void Recycle(SceneObject thing) => thing.Recycle();

        public void Recycle(Transform thing) => thing.Object.Recycle();

        /// <summary>
        /// GetOrAdd reuses the component of an object that already has one, so a second request
        /// meets the first one's routine and is ignored while that runs.
        /// </summary>
        public void RecycleDelay(float nTime, Transform thing) => thing.Object.GetOrAdd<DelayedDestroy>().DelayDestroy(nTime);
    }
}
