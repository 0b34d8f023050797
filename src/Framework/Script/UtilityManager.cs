using Utility;
using Zuz.Base;

/// <summary>
/// Looks after the client as a whole: measures frames, keeps the log file, rests while the program is in the background, and lets
/// scripts switch off costly components by their type.
/// </summary>
[NotForContent]
public class UtilityManager : Component
{
    private const int RestingFrameRate = 2, LeastFrameRate = 10, UsualFrameRate = 30;

    private static UtilityManager? instance;

    private readonly Dictionary<Type, ComponentSetInfo> componentSet = [];
    private IDisposable? listening;
    private uint preFPSCount;
    private int lastTargetFrameRate = 60;

    /// <summary>Called for each new measurement of frames.</summary>
    [NotStored]
    public Action? updateFPSChanged;

    [NotStored]
    public FPSUtility fpsUtility = new();

    public uint CurrentFps => fpsUtility.currentFps;

    public static UtilityManager? GetInstance() => instance;

    public static void RegisterLowMemory(Action handler)
    {
        UnregisterLowMemory(handler);
        World.Current.Device.MemoryRanLow += handler;
    }

    public static void UnregisterLowMemory(Action handler) => World.Current.Device.MemoryRanLow -= handler;

    public void RegisterFPSListener(Action action) => updateFPSChanged += action;

    public void UnRegisterFPSListener(Action action) => updateFPSChanged -= action;

    /// <summary>From now on the component is switched with its type.</summary>
    public void AddComponent(Component component)
    {
        var type = component.GetType();
        if (!componentSet.TryGetValue(type, out var set)) componentSet[type] = set = new();
        if (set.componentSet.TryGetValue(component, out var known)) known.SetComponent(component);
        else set.componentSet[component] = new(component);
    }

    public void RemoveComponent(Component component)
    {
        if (componentSet.TryGetValue(component.GetType(), out var set)) set.componentSet.Remove(component);
    }

    public void EnableComponentType(Type type, bool bEnabled)
    {
        if (!componentSet.TryGetValue(type, out var set)) return;
        set.bEnabled = bEnabled;
        foreach (var info in set.componentSet.Values.ToArray()) info.SetEnabled(bEnabled);
    }

    /// <summary>Whether a component may be switched on.</summary>
    public bool OnEnabledComponent(Component component, bool bEnabled) =>
        bEnabled && (!componentSet.TryGetValue(component.GetType(), out var set) || set.bEnabled);

    /// <summary>The log file gets its lines from elsewhere.</summary>
    internal void StopLogging() => listening?.Dispose();

    protected override void OnCreate()
    {
        if (instance != null)
        {
            Log.Error("已经存在UtilityManager组件，节点名:" + instance!.Object.Name);
            Destroy();
            return;
        }

        instance = this;
        World.Scenes.Keep(Object);
        LogDebug.Instance.DeleteOldLogFiles();
        listening = Log.Listen(LogDebug.Instance.HandleLog);
        World.Device.Paused += OnPaused;
        World.Device.FocusChanged += OnFocusChanged;
    }

    protected override void OnStart() => fpsUtility.Start();

    protected override void OnUpdate()
    {
        fpsUtility.Update();
        if (fpsUtility.GetFpsCount() == preFPSCount) return;
        preFPSCount = fpsUtility.GetFpsCount();
        updateFPSChanged.Tell();
    }

    /// <summary>Only the first one has a log to close.</summary>
    protected override void OnDestroy()
    {
        if (!ReferenceEquals(instance, this)) return;
        instance = null;
        World.Device.Paused -= OnPaused;
        World.Device.FocusChanged -= OnFocusChanged;
        listening?.Dispose();
        LogDebug.Instance.Destroy();
    }

    private void OnFocusChanged(bool hasFocus) => LogDebug.Instance.OnApplicationPause(!hasFocus);

    private void OnPaused(bool isPaused)
    {
        if (isPaused) lastTargetFrameRate = Clock.TargetFrameRate;
        Clock.TargetFrameRate = isPaused ? RestingFrameRate : lastTargetFrameRate > LeastFrameRate ? lastTargetFrameRate : UsualFrameRate;
        LogDebug.Instance.OnApplicationPause(isPaused);
    }

    /// <summary>Components of one type.</summary>
    [NotPatchable]
    public class ComponentSetInfo
    {
        public readonly Dictionary<Component, ComponentInfo> componentSet = [];
        public bool bEnabled = true;
    }

    [NotPatchable]
    public class ComponentInfo(Component component)
    {
        public Component component = component;

        public void SetComponent(Component component) => this.component = component;

        public void SetEnabled(bool bEnabled)
        {
            if (component != null && component.Enabled != bEnabled) component.Enabled = bEnabled;
        }
    }
}
