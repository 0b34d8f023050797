namespace ZaviZaror;

/// <summary>What lies behind a panel.</summary>
public enum PanelMaskMode
{
    None,

    /// <summary>Nothing else can be touched.</summary>
    Block,

    /// <summary>A touch beside the panel closes it.</summary>
    ClickDisappear,
}

/// <summary>How somebody has answered.</summary>
public enum UIResult
{
    None,
    OK,
    Cancel,
    Yes,
    No,
}

/// <summary>Opens panels from their templates.</summary>
public interface IUIManager
{
    /// <summary>That of the game's screen.</summary>
    Canvas? MainCanvas { get; }

    Transform? MainCanvasTransform { get; }

    /// <summary>Above all others.</summary>
    Canvas? AlertCanvas { get; }

    Transform? AlertCanvasTransform { get; }

    /// <summary>To be called when there is a new screen.</summary>
    void InitCanvas();

    IUIPanelBehaviour? Create(string path);

    IUIPanelBehaviour? Create(string path, object? param, PanelMaskMode maskMode, Action<object?>? closedCallback);

    IUIPanelBehaviour? Create(string path, object? param, PanelMaskMode maskMode, Canvas? canvas, Action<object?>? closedCallback);

    /// <param name="path">Of its template.</param>
    /// <param name="param">For the panel, which knows what that is.</param>
    /// <param name="closedCallback">Gets its result.</param>
    /// <param name="openCallback">Called when it is there.</param>
    /// <returns>Null when the template has yet to come.</returns>
    IUIPanelBehaviour? Create(string path, object? param, PanelMaskMode maskMode, Canvas? canvas,
        Action<object?>? closedCallback, Action<object?>? openCallback);

    /// <summary>Opens a panel that is a node, unless it is open already.</summary>
    void CreateNode<T>(object? param, Canvas? canvas) where T : UIObject, new();

    /// <summary>Those that are nodes, by their templates.</summary>
    Dictionary<string, IUIObject> GetAllPanel();

    /// <summary>All that are open.</summary>
    List<IUIPanelBehaviour> GetAllPanelList();

    int GetPanelCount();

    /// <summary>A panel that is a node is being closed: it may be opened anew.</summary>
    void Release(string path);

    /// <summary>The last one, as soon as it is there.</summary>
    IUIPanelBehaviour? GetPanel();
}

/// <inheritdoc/>
public sealed class UIManager : IUIManager
{
    private static readonly PerGame<UIManager> One = new(() => new());

    private readonly Dictionary<string, IUIObject> dic = [];
    private readonly List<IUIPanelBehaviour> panels = [];
    private IUIPanelBehaviour? panel;

    public static IUIManager Instance => One.Value;

    public Canvas? MainCanvas { get; private set; }

    public Transform? MainCanvasTransform => MainCanvas == null ? null : MainCanvas.Transform;

    public Canvas? AlertCanvas { get; private set; }

    public Transform? AlertCanvasTransform => AlertCanvas == null ? null : AlertCanvas.Transform;

    public void InitCanvas()
    {
        if (AlertCanvas == null)
        {
            AlertCanvas = World.Current.Create<CanvasManager>(nameof(AlertCanvas)).Get<Canvas>()!;
            AlertCanvas.Space = CanvasSpace.Screen;
        }
        else AlertCanvas.Get<CanvasManager>()!.SetCamera(null);

        if (World.Current.Find("UICanvas") is { } screen) MainCanvas = screen.Get<Canvas>();
        else Log.Warn("this scene must contains 'UICanvas");
    }

    public IUIPanelBehaviour? Create(string path) => Create(path, null, PanelMaskMode.None, null);

    public IUIPanelBehaviour? Create(string path, object? param, PanelMaskMode maskMode, Action<object?>? closedCallback) =>
        Create(path, param, maskMode, MainCanvas, closedCallback);

    public IUIPanelBehaviour? Create(string path, object? param, PanelMaskMode maskMode, Canvas? canvas, Action<object?>? closedCallback) =>
        Create(path, param, maskMode, canvas, closedCallback, null);

    public IUIPanelBehaviour? Create(string path, object? param, PanelMaskMode maskMode, Canvas? canvas,
        Action<object?>? closedCallback, Action<object?>? openCallback)
    {
        panel = null;
        GoldMinerEnter.Instance.resourceLoader(path, asset =>
        {
            if (asset is not SceneObject template || canvas == null)
            {
                // Whoever waits for its end shall go on.
                closedCallback?.Invoke(null);
                return;
            }

            var mask = maskMode == PanelMaskMode.None ? null : UIMask.Make(canvas.Transform);
            var made = World.Current.Instantiate(template, canvas.Transform);
            panel = made.Get<IUIPanelBehaviour>() ?? made.Add<UIPanelBehaviour>();
            if (mask != null) panel.InitMask(mask, maskMode == PanelMaskMode.ClickDisappear);
            panel.InitOpenCallback(openCallback);
            panel.InitClosedCallback(closedCallback);
            if (!panels.Contains(panel)) panels.Add(panel);
            panel.Init(param);
        });
        return panel;
    }

    public void CreateNode<T>(object? param, Canvas? canvas) where T : UIObject, new()
    {
        var path = UIObject.TemplateOf(typeof(T));
        GoldMinerEnter.Instance.resourceLoader(path, asset =>
        {
            if (asset is SceneObject template && canvas != null && dic.GetValueOrDefault(path) as UIObject == null)
                dic[path] = UINode.Bind<T>(World.Current.Instantiate(template, canvas.Transform).Transform, param);
        });
    }

    public Dictionary<string, IUIObject> GetAllPanel() => dic;

    public void Release(string path) => dic.Remove(path);

    public List<IUIPanelBehaviour> GetAllPanelList() => panels;

    public int GetPanelCount() => dic.Count;

    public IUIPanelBehaviour? GetPanel() => panel;
}

/// <summary>Makes a canvas of its object, laid out for tall phones, and keeps it through all changes of the scene.</summary>
[Requires(typeof(Canvas), typeof(CanvasScaler), typeof(CanvasRaycaster))]
public sealed class CanvasManager : Component
{
    private const int InterfaceLayer = 5, AboveAll = 99, Usual = 9;

    private static readonly Vector2 Reference = new(1080, 2340);

    /// <param name="camera">Without one the main camera.</param>
    public void SetCamera(Camera? camera) => Get<Canvas>()!.Camera = camera == null ? World.MainCamera : camera;

    protected override void OnCreate()
    {
        Object.SetLayer(InterfaceLayer);
        var canvas = Get<Canvas>()!;
        var scaler = Get<CanvasScaler>()!;
        canvas.Order = Object.Name switch { nameof(UIManager.AlertCanvas) => AboveAll, nameof(UIManager.MainCanvas) => Usual, _ => canvas.Order };
        scaler.ReferenceSize = Reference;
        scaler.Match = 1;
        World.Scenes.Keep(Object);
    }
}

/// <summary>Darkens what lies behind a panel.</summary>
public sealed class UIMask : Component
{
    private static readonly Color Dark = Look.Ink.Fade(0.55f);

    public void FadeIn(float seconds)
    {
        Group.Opacity = 0;
        Fade(1, seconds);
    }

    public void FadeOut(float seconds) => Fade(0, seconds);

    /// <summary>All over a canvas, and in the way of every touch.</summary>
    internal static SceneObject Make(Transform canvas)
    {
        var made = new SceneObject("Mask", typeof(Image), typeof(UIMask));
        made.Transform.SetParent(canvas, keepPose: false);
        ((Rectangle)made.Transform).Fill();
        made.Get<Image>()!.Color = Dark;
        return made;
    }

    private CanvasGroup Group => Object.GetOrAdd<CanvasGroup>();

    private void Fade(float opacity, float seconds)
    {
        Group.KillTweens();
        Group.OpacityTo(opacity, seconds);
    }
}

/// <summary>Says how far in front something is drawn.</summary>
public sealed class UIDepth : Component
{
    public int order = 100;

    /// <summary>It lies on a canvas.</summary>
    public bool isUI;

    protected override void OnStart()
    {
        if (isUI) Morvane.Utility.Ui.SetOrder(Object, order);
        else
            foreach (var part in Object.GetAllBelow<Renderer>()) part.Order = order;
    }
}
