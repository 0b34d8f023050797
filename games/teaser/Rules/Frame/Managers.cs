using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager
{
    /// <summary>A manager that is no component: one for each opened game, made when it is first asked for.</summary>
    public abstract class BaseManager<T> where T : class, new()
    {
        private static readonly PerGame<T?> One = new();

        [AllowNull]
        public static T Instance
        {
            get => One.Value ??= new();
            set => One.Value = value;
        }

        /// <summary>For what must not bring it back to life at the end of a game.</summary>
        public static T? Existing => One.Value;
    }

    /// <summary>Carries events by their names. A name has listeners of one kind as long as it has any.</summary>
    public sealed class EventManager : BaseManager<EventManager>
    {
        private readonly StrictEvents<string> events = new(null);

        public void AddListener(string name, Action action) => events.Add(name, action);

        public void AddListener<T>(string name, Action<T> action) => events.Add(name, action);

        public void RemoveListener(string name, Action action) => events.Remove(name, action);

        public void RemoveListener<T>(string name, Action<T> action) => events.Remove(name, action);

        public void TriggerEvent(string name) => events.Tell<Action>(name, static listener => listener());

        /// <summary>For scripts, which name no types.</summary>
        public void TriggerEvent(string name, object? info) => events.TellValues(name, info);

        public void TriggerEvent<T>(string name, T info) => events.Tell<Action<T>>(name, listener => listener(info));

        public void Clear() => events.Clear();
    }

    /// <summary>Gives plain objects a call in each frame, and a place for their routines.</summary>
    public sealed class MonoMgr : BaseManager<MonoMgr>
    {
        private readonly MonoController controller = World.Current.Create<MonoController>("MonoManager");

        /// <summary>Whoever is there already moves to the end.</summary>
        public void AddUpdate(Action fun)
        {
            controller.RemoveUpdate(fun);
            controller.AddUpdate(fun);
        }

        public void RemoveUpdate(Action fun) => controller.RemoveUpdate(fun);

        public Routine StartRoutine(IEnumerator steps) => controller.StartRoutine(steps);

        public void OnDestroy()
        {
            controller.Object.DestroyNow();
            Instance = null;
        }
    }

    /// <summary>Asks the host for all that the game shows and plays, by short names.</summary>
    public sealed class ResMgr : BaseManager<ResMgr>
    {
        private const string Home = "divivezeri/puzzlewick/";

        private GameLoader? mLoader;

        public void SetLoadFun(GameLoader loader)
        {
            Log.Info("111111111111");
            mLoader = loader;
        }

        /// <param name="callBack">Hears null for what is not there or of another kind.</param>
        public void LoadAsync<T>(string path, Action<T?>? callBack, Action<float>? process = null) where T : EngineObject
        {
            var full = PathOf<T>(path);
            Log.Info(path);
            Log.Info(full);
            mLoader?.Invoke(full, asset => callBack?.Invoke(asset as T));
        }

        public static string PathOf<T>(string path) => (typeof(T) == typeof(TextAsset)
            ? $"{Home}runresource/release/db/{path}.csv"
            : $"{Home}res/{path}{(typeof(T) == typeof(Texture) ? ".png" : typeof(T) == typeof(Sound) ? ".mp3" : ".prefab")}").ToLowerInvariant();
    }

    public interface BaseResInPool;

    public sealed class ResInPool<T>(T res) : BaseResInPool
    {
        public T Res = res;
    }

    /// <summary>What is parked under one name, the oldest first.</summary>
    public sealed class PoolData(SceneObject parentObj)
    {
        private readonly List<SceneObject> onePool = [];

        /// <summary>An object that lies there already is not parked again, or two would get it.</summary>
        public void Push(SceneObject? obj)
        {
            if (obj == null || onePool.Contains(obj)) return;
            onePool.Add(obj);
            obj.Transform.SetParent(parentObj.Transform);
            obj.SetActive(false);
        }

        public SceneObject? Get(Transform? parent)
        {
            onePool.RemoveAll(parked => parked == null);
            if (onePool.Count == 0) return null;
            var oldest = onePool[0];
            onePool.RemoveAt(0);
            oldest.Transform.SetParent(parent);
            oldest.SetActive(true);
            return oldest;
        }
    }

    /// <summary>Keeps scene objects by name until they are wanted again, and what was loaded in advance.</summary>
    public sealed class Pool : BaseManager<Pool>
    {
        private readonly Dictionary<string, PoolData> _mainPool = [];
        private readonly Dictionary<string, BaseResInPool> _resPool = [];
        private SceneObject? PoolObj;

        public void Push(SceneObject? obj)
        {
            if (obj == null) return;
            var home = Home();
            if (!_mainPool.TryGetValue(obj.Name, out var place)) _mainPool[obj.Name] = place = new(home.World!.Create(obj.Name, home.Transform));
            place.Push(obj);
        }

        /// <param name="loadable">Whether one is made when none is parked.</param>
        public void Get(string path, string name, bool loadable, Transform? parent, Action<SceneObject?>? callBack)
        {
            if (Take(name, parent) is { } parked) callBack?.Invoke(parked);
            else if (!loadable) callBack?.Invoke(null);
            else ResMgr.Instance.LoadAsync<SceneObject>(path + name, template =>
            {
                if (template == null)
                {
                    Log.Error($"There is no '{path}{name}' to take.");
                    return;
                }

                var made = Make(name, template, parent);
                callBack?.Invoke(made);
            });
        }

        public SceneObject? Get(string path, string name, SceneObject? template, Transform? parent) =>
            Take(name, parent) ?? (template == null ? null : Make(name, template, parent));

        /// <param name="callback">Also hears of what is not there: whoever counts goes on.</param>
        public void LoadResAsync<T>(string path, string name, Action? callback, Action<float>? process = null) where T : EngineObject =>
            ResMgr.Instance.LoadAsync<T>(path + name, res =>
            {
                if (res != null)
                {
                    res.Name = name;
                    _resPool.TryAdd(name, new ResInPool<T>(res));
                }

                callback?.Invoke();
            }, process);

        /// <summary>One that was never asked for an object keeps what was loaded in advance.</summary>
        public void OnDestroy()
        {
            if (PoolObj == null && _mainPool.Count == 0) return;
            _mainPool.Clear();
            _resPool.Clear();
            if (PoolObj != null) PoolObj.DestroyNow();
            Instance = null;
        }

        private SceneObject? Take(string name, Transform? parent)
        {
            Home();
            return _mainPool.GetValueOrDefault(name)?.Get(parent);
        }

        private static SceneObject Make(string name, SceneObject template, Transform? parent)
        {
            var made = World.Current.Instantiate(template, parent);
            made.Name = name;
            return made;
        }

        /// <summary>When it went with a scene, so did all that was parked.</summary>
        private SceneObject Home()
        {
            if (PoolObj != null) return PoolObj;
            _mainPool.Clear();
            PoolObj = World.Current.Create("Pool");
            PoolObj.Layer = World.Current.Layers.Find("L12");
            return PoolObj;
        }
    }
}

namespace KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager
{
    /// <summary>Calls whoever asked for it in each frame.</summary>
    public sealed class MonoController : Component
    {
        private Action? UpdateAction;

        public void AddUpdate(Action fun) => UpdateAction += fun;

        public void RemoveUpdate(Action fun) => UpdateAction -= fun;

        /// <summary>Other scenes need it too.</summary>
        protected override void OnCreate()
        {
            World.Scenes.Keep(Object);
            Object.Layer = World.Layers.Find("L12");
        }

        protected override void OnUpdate() => UpdateAction.Tell();
    }
}
