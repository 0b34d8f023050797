namespace RediziVovi;

public enum EventName
{
    tipsopen,
    tipsclose,

    /// <summary>Somebody wants to fight and cannot get there.</summary>
    damp,

    /// <summary>The player is at work.</summary>
    wait,
}

/// <summary>The root of a level: knows its parts, whom the camera follows, and when a hint is due.</summary>
public sealed class GrassRaidMain : Component
{
    private const float Patience = 5, LeastLead = 0.5f;

    public Camera camera = null!;

    /// <summary>What lies at the bottom, what stands in the way, what stands above that, our soldiers and theirs.</summary>
    public Transform basicRoot = null!, blockRoot = null!, topBlockRoot = null!, sodiersRoot = null!, enemyRoot = null!;

    /// <summary>Whoever falls back so far behind the camera is lost; nobody below 1.</summary>
    public int ClearSodierDistance = -1;

    public bool openAudio = true;
    public DTACameraFollow cameraFollow = null!;
    public GrassGameController gameController = null!;

    private readonly Dictionary<EventName, Action?> mEvents = [];
    private readonly List<GrassSodier> behind = [];
    private float daojishi;

    public static GrassRaidMain? instance => Only<GrassRaidMain>.Instance;

    /// <summary>The first one stays.</summary>
    public void RegisterCallBack(EventName ev, Action callback) => mEvents.TryAdd(ev, callback);

    public void UnRegisterCallBack(EventName ev)
    {
        if (mEvents.ContainsKey(ev)) mEvents[ev] = null;
    }

    public void Dispatch(EventName ev)
    {
        if (mEvents.TryGetValue(ev, out var callback)) callback?.Invoke();
    }

    public void ShowTips()
    {
        if (daojishi <= 0) Dispatch(EventName.tipsopen);
    }

    public void CloseTips()
    {
        daojishi = Patience;
        Dispatch(EventName.tipsclose);
    }

    public void SetResultCallback(Action<bool> callback) => gameController.SetResultCallBack(callback);

    public void SetFirstSliderCallBack(Action callback) => gameController.SetFirstSliderCallBack(callback);

    public void SetTransOrder(Transform transform, int order) => (transform.Object.Get<Renderer>() ?? transform.Object.Add<SpriteRenderer>()).Order = order;

    /// <summary>One above the other, in the order of the tree.</summary>
    public void SortOrderTrans(Transform root)
    {
        var order = root.Object.Get<Renderer>()!.Order;
        foreach (var shown in root.Object.GetAllBelow<Renderer>()) shown.Order = ++order;
    }

    public void SortAllOrder()
    {
        foreach (var root in (ReadOnlySpan<Transform>)[basicRoot, blockRoot, topBlockRoot, sodiersRoot, enemyRoot]) SortOrderTrans(root);
    }

    /// <summary>Whoever has taken the lead.</summary>
    public void SetCameraFllower()
    {
        if (cameraFollow == null || gameController == null || gameController.GetFirstSodier() is var first && first == null) return;
        var target = cameraFollow.target;
        if (target == null || first.Transform.Position.Y - target.Position.Y > LeastLead) target = first.Transform;
        cameraFollow.SetTraget(target);
    }

    public void CheckClearSodier()
    {
        if (ClearSodierDistance < 1) return;
        var x = camera.Transform.Position.X;
        behind.Clear();
        foreach (var soldier in gameController.GetAllSodier())
            if (x - soldier.Transform.Position.X >= ClearSodierDistance) behind.Add(soldier);
        foreach (var soldier in behind)
        {
            gameController.RecreaceSodier(soldier);
            soldier.Object.Destroy();
        }
    }

    protected override void OnCreate()
    {
        Only<GrassRaidMain>.Instance = this;
        DTAAudioManager.GetSingleton().openMusic = openAudio;
        RegisterCallBack(EventName.damp, ShowTips);
        RegisterCallBack(EventName.wait, CloseTips);
    }

    protected override void OnStart()
    {
        if (camera != null) cameraFollow = camera.Object.GetOrAdd<DTACameraFollow>();
        SetCameraFllower();
        foreach (var (root, order) in (ReadOnlySpan<(Transform, int)>)[(basicRoot, 1), (blockRoot, 500), (topBlockRoot, 1700), (sodiersRoot, 2000),
            (enemyRoot, 2000)])
            SetTransOrder(root, order);
        SortAllOrder();
    }

    protected override void OnUpdate()
    {
        SetCameraFllower();
        CheckClearSodier();
        daojishi = daojishi > 0 ? daojishi - Clock.Delta : 0;
    }
}
