namespace RazoRadidEnter;

/// <summary>Which canvas a window lies on; later ones are above.</summary>
public enum WindowType
{
    Normal,
    Modal,
    Tips,
    System,
}

/// <summary>How it comes and goes.</summary>
public enum OpenAnimType
{
    None,
    Position,
    Scale,
    Alpha,
    ScaleAndAlpha,
    Custom,
}

/// <summary>On the template of a window: how it behaves.</summary>
public sealed class WindowInfo : Component
{
    public WindowType windowType;
    public OpenAnimType animType;

    /// <summary>For an animation by position: where it is while it is open, and where it waits.</summary>
    public Vector3 defaultPos, openPos;

    /// <summary>A tap beside its content closes it.</summary>
    public bool closeOnEmpty;

    /// <summary>Darkens what lies behind it.</summary>
    public bool mask;

    /// <summary>Of one group only one is open; 0 is no group.</summary>
    public int group;
}

/// <summary>The canvases of the windows.</summary>
public sealed class UIRootTwoD : ComponentSingleton<UIRootTwoD>
{
    public Canvas normalCanvas = null!, modalCanvas = null!, tipCanvas = null!, systemCanvas = null!;

    public void SortWindow(Transform window, WindowType type) => window.SetParent((type switch
    {
        WindowType.Modal => modalCanvas,
        WindowType.Tips => tipCanvas,
        WindowType.System => systemCanvas,
        _ => normalCanvas,
    }).Transform, keepPose: false);
}

/// <summary>Opens and closes windows by their classes. Each is made when it is first needed.</summary>
public sealed class WindowMgr : Singleton<WindowMgr>
{
    private readonly Dictionary<string, BaseWindow?> allList = [];
    private readonly List<string> openList = [];

    public IReadOnlyList<string> OpenList => openList;

    public void OpenWindow<T>() where T : BaseWindow
    {
        var name = typeof(T).Name;
        if (Ask(name) is not { } window || openList.Contains(name)) return;
        if (window.windowInfo.group != 0) CloseGroupWindow(window.windowInfo.group);
        openList.Add(name);
        window.Transform.SetAsLast();
        window.DoOpen();
    }

    public void CloseWindow<T>() where T : BaseWindow => CloseWindow(typeof(T).Name);

    public void CloseWindow(string winName)
    {
        if (Ask(winName) is { } window && openList.Remove(winName)) window.DoClose(true);
    }

    public void CloseGroupWindow(int group)
    {
        foreach (var name in openList.ToArray())
            if (allList[name] is { IsDestroyed: false } window && window.windowInfo.group == group) window.CloseWindow();
    }

    /// <summary>Made, but not opened. Null when there is no such window.</summary>
    public BaseWindow? GetWindow(string name)
    {
        if (allList.TryGetValue(name, out var known) && known is not { IsDestroyed: true }) return known;
        openList.Remove(name);
        return allList[name] = InstantiateWin(name);
    }

    public BaseWindow? InstantiateWin(string winName)
    {
        if (LocalAssetMgr.Instance.Load_UI(winName) is not { } template)
        {
            Log.Error($"无法获得窗口{winName}资源！");
            return null;
        }

        var made = World.Instantiate(template);
        made.SetActive(false);
        if (made.Get<BaseWindow>() is not { } window)
        {
            Log.Error($"预制上没有挂对应的脚本:{winName}");
            return null;
        }

        WinSetParent(window);
        return window;
    }

    /// <summary>Puts it on the canvas of its kind.</summary>
    public void WinSetParent(BaseWindow window) => UIRootTwoD.Instance!.SortWindow(window.Transform, window.windowInfo.windowType);

    public void Clear()
    {
        allList.Clear();
        openList.Clear();
    }

    private BaseWindow? Ask(string name)
    {
        if (GetWindow(name) is { } window) return window;
        Log.Error($"open window fail window is null {name}");
        return null;
    }
}
