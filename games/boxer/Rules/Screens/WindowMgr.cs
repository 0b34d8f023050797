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
        if (GetWindow(name) is not { } window)
        {
            Log.Error($"open window fail window is null {name}");
            return;
        }

        if (openList.Contains(name)) return;
        if (window.windowInfo.group != 0) CloseGroupWindow(window.windowInfo.group);
        openList.Add(name);
        window.Transform.SetAsLast();
        window.DoOpen();
    }

    public void CloseWindow<T>() where T : BaseWindow => CloseWindow(typeof(T).Name);

    public void CloseWindow(string winName)
    {
        if (openList.Remove(winName)) allList[winName]!.DoClose();
    }

    public void CloseGroupWindow(int group)
    {
        foreach (var name in openList.ToArray())
            if (allList[name] is { IsDestroyed: false } window && window.windowInfo.group == group) window.CloseWindow();
    }

    public BaseWindow? GetWindow(string name)
    {
        if (!allList.TryGetValue(name, out var known)) allList[name] = known = InstantiateWin(name);
        return known;
    }

    public void Clear()
    {
        allList.Clear();
        openList.Clear();
    }

    private static BaseWindow? InstantiateWin(string winName)
    {
        if (LocalAssetMgr.Instance.Load_UI(winName) is not { } template) return null;
        var made = World.Instantiate(template);
        made.SetActive(false);
        if (made.Get<BaseWindow>() is not { } window)
        {
            Log.Error($"预制上没有挂对应的脚本:{winName}");
            return null;
        }

        UIRootTwoD.Instance!.SortWindow(made.Transform, window.windowInfo.windowType);
        window.AddClose();
        window.AddMask();
        return window;
    }
}

public abstract class BaseWindow : Component
{
    /// <summary>Windows keep their pace while the game is slow.</summary>
    private const float ANIMATION_TIME = 0.28f;

    private readonly List<(SendType Type, BroadcastCallBack Handler)> heard = [];
    private bool hasOpen;

    public WindowInfo windowInfo => Get<WindowInfo>()!;

    public void DoOpen()
    {
        if (hasOpen) return;
        hasOpen = true;
        OnPreOpen();
        InitMsg();
        Object.SetActive(true);
        switch (windowInfo.animType)
        {
            case OpenAnimType.Position:
                Transform.LocalPosition = windowInfo.defaultPos;
                break;
            case OpenAnimType.Scale or OpenAnimType.ScaleAndAlpha:
                Transform.LocalScale = new(0.8f);
                Transform.ScaleTo(1, ANIMATION_TIME).Ease(Ease.BackOut).RealTime();
                break;
        }

        if (!FadeTo(1)) OnOpen();
    }

    public void DoClose()
    {
        if (!hasOpen) return;
        hasOpen = false;
        foreach (var (type, handler) in heard) Send.UnregisterMsg(type, handler);
        heard.Clear();
        if (windowInfo.animType == OpenAnimType.Position) Transform.LocalPosition = windowInfo.openPos;
        if (!FadeTo(0)) OnClose();
    }

    internal void AddClose()
    {
        if (windowInfo.closeOnEmpty) AddBehind<TouchArea>("EmptyClose").Add<Button>().Clicked.Add(() => CloseWindow());
    }

    internal void AddMask()
    {
        if (windowInfo.mask) AddBehind<Image>("Mask").Get<Image>()!.Color = Color.Black.Fade(0.5f);
    }

    public virtual void CloseWindow() => WindowMgr.Instance.CloseWindow(GetType().Name);

    protected virtual void OnPreOpen() { }

    /// <summary>It is there, and can be used.</summary>
    protected virtual void OnOpen() { }

    protected virtual void OnClose() => Object.SetActive(false);

    /// <summary>The place for <see cref="Hear"/>.</summary>
    protected virtual void InitMsg() { }

    /// <summary>While it is open.</summary>
    protected void Hear(SendType type, BroadcastCallBack handler)
    {
        heard.Add((type, handler));
        Send.RegisterMsg(type, handler);
    }

    protected T Child<T>(string path) where T : class => Transform.Find(path)!.Object.Get<T>()!;

    private SceneObject AddBehind<T>(string name) where T : Graphic
    {
        var made = World.Create(name, Transform, typeof(T));
        ((Rectangle)made.Transform).Fill();
        made.Transform.SetAsFirst();
        return made;
    }

    /// <summary>False when it does not fade.</summary>
    private bool FadeTo(float opacity)
    {
        if (windowInfo.animType is not (OpenAnimType.Alpha or OpenAnimType.ScaleAndAlpha) || Get<CanvasGroup>() is not { } group) return false;
        group.KillTweens();
        if (opacity == 1) group.Opacity = 0;
        group.OpacityTo(opacity, ANIMATION_TIME).RealTime().OnDone(() =>
        {
            if (opacity == 1 && hasOpen) OnOpen();
            else if (!hasOpen) OnClose();
        });
        return true;
    }
}
