namespace Quib;

/// <summary>The root of a game: its managers, whether all of them are ready, and what the host sets and hears.</summary>
[Order(-1049)]
public abstract class QuibRoot : QuibMono
{
    /// <summary>A code of the game's table; chosen by the device's language if the host leaves it empty.</summary>
    public string? Language;

    public int levelIndex;

    /// <summary>The level is being played.</summary>
    public bool running;

    /// <summary>Tells of each manager that is registered.</summary>
    public bool debugMgr;

    /// <summary>For scripts: the game itself does not look at it.</summary>
    [field: NotStored] public bool asyncInited { get; set; }

    public QuibGamePath? QuibGamePath;

    public Action? onWin, onFail, onUpdate, onFixedUpdate;

    /// <summary>The level is there, and play begins.</summary>
    public Action? onLuaStatePlaying;

    /// <summary>The game only keeps these for its host.</summary>
    public Action? onClose, onPause, onReset, onResume, onPlay, onLuaStateNone, onLuaStateLoading, onLuaStatePause, onLuaStateFinish;

    private readonly Dictionary<string, QuibMono> managers = [];
    private readonly Dictionary<Type, QuibMonoSingleton> kinds = [];
    private readonly Dictionary<QuibMono, bool> awaited = [];
    private readonly Waiters waiters = new();
    private Camera? camera;

    public abstract QuibCopy Copy { get; }

    /// <summary>All managers are there and ready.</summary>
    public bool IsReady { get; private protected set; }

    /// <summary>Nobody waits for one that was destroyed.</summary>
    public bool AreAllReady => awaited.All(static one => one.Value || one.Key == null);

    public DelegateMgr? Bus => Any<DelegateMgr>();

    public QuibPoolMgr? Pools => Any<QuibPoolMgr>();

    public Camera? mainCam
    {
        get
        {
            if (camera == null) camera = World.MainCamera;
            return camera;
        }
        set => camera = value;
    }

    [field: NotStored] public Camera? uiCam { get; set; }

    /// <summary>The beginning of the keys under which the device remembers something of this game.</summary>
    public string SavePath => QuibGamePath is { savePath: not "" } path ? path.savePath : $"{Copy.Game}_save";

    public void SetAsInstance() => World.System<QuibRoots>().MakeCurrent(this);

    /// <summary>Enters a manager under the name of its class; the first one of a name stays.</summary>
    /// <param name="byHand">Somebody adds it, it was not just found: warns if there was one, and else its object is called after it.</param>
    public QuibMono Register(Type type, QuibMono manager, bool byHand = false) => Register(type.Name, type.FullName!, manager, byHand);

    /// <inheritdoc cref="Register(Type, QuibMono, bool)"/>
    public QuibMono Register(string name, QuibMono manager, bool byHand = false) => Register(name, name, manager, byHand);

    /// <summary>The one of this class, made below the root if there is none.</summary>
    public T GetOrMake<T>() where T : QuibMono, IQuibSingleton
    {
        if (Registered(typeof(T).Name) is { } known) return (T)known;
        var made = World.Create<T>("", Transform);
        Register(typeof(T), made, byHand: true);
        return made;
    }

    /// <summary>The one of this class. One that stands below the root, but was not registered yet, is registered.</summary>
    public T? Manager<T>() where T : QuibMono, IQuibSingleton
    {
        if (Registered(typeof(T).Name) is { } known) return (T)known;
        var found = Copy.SearchesWorld ? World.Find<T>(true) : Object.GetBelow<T>(true);
        if (found != null) return (T)Register(typeof(T), found);
        if (Copy.ReportsMissingManagers) Log.Error($"mgr not exist : {typeof(T).FullName}");
        return null;
    }

    public QuibMono? Registered(string name) => managers.GetValueOrDefault(name) is { } manager && manager != null ? manager : null;

    /// <summary>
    /// What scripts call by a name: that of its class, or the one that this game has for it. Once all are ready, those that are switched off count too.
    /// </summary>
    public QuibMono? Named(string name)
    {
        if (Registered(name) is { } known) return known;
        if (IsReady)
        {
            var kind = QuibNames.Find(GetType(), name);
            foreach (var manager in Object.GetAllBelow<QuibMonoSingleton>(true))
                if (manager.GetType().Name == name || manager.GetType() == kind) return Register(name, manager);
        }

        if (Copy.ReportsMissingManagers) Log.Error($"mgr not exist : {name}");
        return null;
    }

    /// <summary>The manager of a kind, whatever the game calls its class. Asking does not register it.</summary>
    public T? Any<T>() where T : QuibMonoSingleton
    {
        if (kinds.TryGetValue(typeof(T), out var known) && known != null) return (T)known;
        if (managers.Values.OfType<T>().FirstOrDefault(manager => manager != null) is { } found) return (T)(kinds[typeof(T)] = found);
        // Not remembered: the start may yet make the one that counts.
        return Object.GetBelow<T>(true);
    }

    public bool Remove(string name)
    {
        if (!managers.Remove(name, out var manager)) return false;
        awaited.Remove(manager);
        kinds.Clear();
        manager.Object.Destroy();
        return true;
    }

    public void Report(QuibMono manager, bool isReady)
    {
        if (awaited.ContainsKey(manager)) awaited[manager] = isReady;
    }

    public void FinishStart()
    {
        if (IsReady) return;
        IsReady = true;
        waiters.Run();
    }

    /// <summary>Runs something as soon as all managers are ready.</summary>
    public void WhenReady(Action? action)
    {
        if (IsReady) action?.Invoke();
        else waiters.Add(action);
    }

    /// <summary>Whether there is a bus; without one it writes a line.</summary>
    public bool TryGetDelegateMgr()
    {
        if (Bus != null) return true;
        Log.Warn("no delegate Mgr ,Tried");
        return false;
    }

    /// <summary>Tells all who listen inside the game.</summary>
    public void Tell(string key, EngineObject? target = null)
    {
        if (Bus is var bus && bus != null) bus.TellAction(key, target);
    }

    /// <summary>The player gives up.</summary>
    public void ForceLose()
    {
        if (Any<QuibFlow>() is { } flow) flow.FireForceFailRun();
    }

    protected override void OnCreate() => SetAsInstance();

    protected override void OnUpdate() => onUpdate.Tell();

    protected override void OnFixedUpdate() => onFixedUpdate.Tell();

    protected override void OnDestroy()
    {
        World.System<QuibRoots>().Remove(this);
        Log.Info("Quib Game Destroyed");
    }

    private QuibMono Register(string name, string shown, QuibMono manager, bool byHand)
    {
        if (Registered(name) is { } known)
        {
            if (byHand) Log.Warn($"mgr exist : {shown}");
            else if (debugMgr) Log.Info($"mgr exist : {shown}");
            return known;
        }

        if (debugMgr) Log.Info($"add mgr : {shown}");
        managers[name] = manager;
        if (byHand) manager.Object.Name = $"{managers.Count}:{name}";
        if (manager is IQuibSingleton { needAysncInit: true } and IQuibAsync late) awaited[manager] = late.isAsyncInited;
        return manager;
    }
}
