using KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager;

namespace KeshPuzzlewick.SampleFrame02.Scripts.UI.UI;

public enum UILayer
{
    bot,
    mid,
    top,
}

/// <summary>A screen of the game. It finds its controls by the names of their objects, and hears of pressed buttons by theirs.</summary>
public abstract class BasePanel : Component
{
    private readonly Dictionary<string, List<Component>> controllers = [];
    private bool _autoReFresh;

    public abstract void InitComponents();

    public virtual void ReFresh() { }

    public virtual void Open(object? info) => Show(null);

    public virtual void Close(object? info)
    {
        Hide(null);
        Object.Destroy();
    }

    public virtual void Show(object? info) { }

    public virtual void Hide(object? info) { }

    public virtual void OnButtonClick(string name) { }

    /// <summary>Whether it is refreshed in each frame.</summary>
    public void AutoReFresh(bool open) => _autoReFresh = open;

    /// <summary>Collects its controls of a kind. Buttons come first: what was found under a name before keeps a later button from being heard.</summary>
    public void FindComponent<T>() where T : Component => FindComponent<T>(Object);

    /// <inheritdoc cref="FindComponent{T}()"/>
    public void FindComponent<T>(SceneObject owner) where T : Component
    {
        foreach (var found in owner.GetAllBelow<T>(true))
        {
            var key = found.Name;
            if (!controllers.TryGetValue(key, out var known))
            {
                controllers[key] = known = [];
                if (found is Button button) button.Clicked.Add(() => OnButtonClick(key));
            }

            known.Add(found);
        }
    }

    public T? GetUIComponent<T>(string name) where T : Component => controllers.GetValueOrDefault(name)?.OfType<T>().LastOrDefault();

    /// <summary>One entry for each control of that name: empty for those of another kind. Null when there is none.</summary>
    public List<T?>? GetUIComponents<T>(string name) where T : Component =>
        controllers.TryGetValue(name, out var known) ? [.. known.Select(control => control as T)] : null;

    protected override void OnUpdate()
    {
        if (_autoReFresh) ReFresh();
    }

    protected void SetShown(string name, bool isShown)
    {
        if (controllers.TryGetValue(name, out var known)) known[^1].Object.SetActive(isShown);
        else if (Transform.FindDeep(name) is { } part) part.Object.SetActive(isShown);
    }

    protected void SetUsable(string name, bool isUsable)
    {
        if (GetUIComponent<Button>(name) is { } button) button.IsInteractive = isUsable;
    }

    protected void Write(string name, string text)
    {
        if (GetUIComponent<Text>(name) is { } label) label.Content = text;
    }
}

/// <summary>Opens the screens of the game by name, in three layers one above the other.</summary>
public sealed class UIManager : BaseManager<UIManager>
{
    private readonly Dictionary<string, BasePanel> panels = [];
    private readonly Transform?[] layers = new Transform?[3];
    private Action? waiting;
    private SceneObject? obj;

    /// <summary>The names that were asked for and have not come yet, and how they open then; null for those that are only brought.</summary>
    private readonly Dictionary<string, Action<BasePanel>?> coming = [];

    /// <summary>Of those, the ones that nobody wants to see any more.</summary>
    private readonly HashSet<string> late = [];

    public UIManager() => ResMgr.Instance.LoadAsync<SceneObject>("UI/MainUI", template =>
    {
        if (template == null)
        {
            GiveUp("MainUI");
            return;
        }

        obj = World.Current.Instantiate(template);
        obj.Name = "MainUI";
        World.Current.Scenes.Keep(obj);
        layers[0] = obj.Transform.Find("Bot");
        layers[1] = obj.Transform.Find("Mid");
        layers[2] = obj.Transform.Find("Top");
        ResMgr.Instance.LoadAsync<SceneObject>("UI/UICamera", eye =>
        {
            if (eye != null) UICamera = World.Current.Instantiate(eye, obj.Transform).Get<Camera>();
        });
        waiting.Tell();
        waiting = null;
    });

    /// <summary>Tells where points of the screen lie on the panels.</summary>
    public Camera? UICamera { get; private set; }

    public void Init() => EventManager.Instance.AddListener("ReFreshUI", ReFreshAll);

    /// <summary>Brings a panel without showing it.</summary>
    public void LoadAsync<T>(string name, UILayer layer, Action<T>? callback = null) where T : BasePanel => Load<T>(name, layer, panel =>
    {
        Prepare(panel);
        callback?.Invoke(panel);
    });

    public void Open<T>(string name, UILayer layer, object? info = null) where T : BasePanel
    {
        Close(name);
        Load<T>(name, layer, Prepare, panel => panel.Open(info));
    }

    public void OpenImmediately<T>(string name, UILayer layer, object? info = null) where T : BasePanel
    {
        Close(name);
        Load<T>(name, layer, static panel => panel.InitComponents(), panel => panel.Open(info));
    }

    public void OpenSafe<T>(string name, UILayer layer, object? info = null) where T : BasePanel
    {
        if (!Show(name)) Open<T>(name, layer, info);
    }

    public void OpenSafeImmediately<T>(string name, UILayer layer, object? info = null) where T : BasePanel
    {
        if (!Show(name)) OpenImmediately<T>(name, layer, info);
    }

    public bool Show(string name)
    {
        if (!panels.TryGetValue(name, out var panel)) return false;
        panel.Object.SetActive(true);
        panel.Show(null);
        return true;
    }

    public void Hide(string name)
    {
        if (!panels.TryGetValue(name, out var panel))
        {
            if (coming.ContainsKey(name)) late.Add(name);
            return;
        }

        panel.Object.SetActive(false);
        panel.Hide(null);
    }

    public void Close(string name, object? info = null)
    {
        if (!panels.TryGetValue(name, out var panel)) return;
        panel.Close(info);
        panels.Remove(name);
    }

    public void Close(string[] names)
    {
        foreach (var name in names) Close(name);
    }

    public bool ReFresh(string name)
    {
        if (!panels.TryGetValue(name, out var panel)) return false;
        panel.ReFresh();
        return true;
    }

    public bool AutoFresh(string name, bool auto)
    {
        if (!panels.TryGetValue(name, out var panel)) return false;
        panel.AutoReFresh(auto);
        return true;
    }

    public void ReFreshAll()
    {
        foreach (var panel in panels.Values.ToArray()) new Action(panel.ReFresh).Tell();
    }

    public T? GetPanel<T>(string name) where T : BasePanel => panels.TryGetValue(name, out var panel) ? (T)panel : null;

    public Transform? GetLayer(UILayer layer) => (uint)layer < layers.Length ? layers[(int)layer] : null;

    /// <summary>Something on a layer that is no panel.</summary>
    public void Create(string name, UILayer layer, Action<SceneObject?> callBack)
    {
        if ((uint)layer < layers.Length) WhenThere(() => Pool.Instance.Get("UI/", name, true, GetLayer(layer), callBack));
    }

    public void Destory(SceneObject? uiObject) => Pool.Instance.Push(uiObject);

    public void OnDestroy()
    {
        EventManager.Instance.RemoveListener("ReFreshUI", ReFreshAll);
        panels.Clear();
        if (obj != null) obj.DestroyNow();
        Instance = null;
    }

    /// <summary>Each panel leads to the next one: without it the game would never begin, and the host would wait for ever.</summary>
    private static void GiveUp(string name)
    {
        Log.Error($"There is no panel '{name}'.");
        if (GameEntry.Of(World.Current) is { state: GAME_STATE.LOADING } game) game.Close();
    }

    private static void Prepare(BasePanel panel)
    {
        panel.Object.SetActive(false);
        panel.InitComponents();
        panel.ReFresh();
    }

    /// <summary>A panel that is asked for twice before it has come, comes once. It opens if anybody wants that.</summary>
    private void Load<T>(string name, UILayer layer, Action<T> prepare, Action<BasePanel>? open = null) where T : BasePanel
    {
        late.Remove(name);
        var isComing = coming.TryGetValue(name, out var known);
        coming[name] = known ?? open;
        if (!isComing) WhenThere(() => ResMgr.Instance.LoadAsync<SceneObject>("UI/" + name, template =>
        {
            coming.Remove(name, out var open);
            if (template == null)
            {
                GiveUp(name);
                return;
            }

            var made = World.Current.Instantiate(template, GetLayer(layer));
            made.Name = name;
            made.Transform.LocalScale = Vector3.One;
            if (made.Transform is Rectangle room)
            {
                room.OffsetMin = default;
                room.OffsetMax = default;
            }

            var panel = made.Get<T>() ?? throw new InvalidOperationException($"'{name}' is no {typeof(T).Name}.");
            panels[name] = panel;
            prepare(panel);
            if (open is not null)
            {
                panel.Object.SetActive(true);
                open(panel);
            }

            if (late.Remove(name)) Hide(name);
        }));
    }

    /// <summary>Waits for what all panels lie on.</summary>
    internal void WhenThere(Action action)
    {
        if (obj != null) action();
        else waiting += action;
    }
}
