namespace RazoRadidEnter;

/// <summary>
/// A window of the game. It is made once and keeps its place; while it is closed it hears nothing. Windows come and go at their own
/// pace, however slow the game is.
/// </summary>
public abstract class BaseWindow : Component
{
    private const float ANIMATION_TIME = 0.5f;

    /// <summary>From this size a window grows while it appears.</summary>
    private const float AlmostWhole = 0.8f;

    private readonly Hearing heard = new();
    private SceneObject? emptyClose, mask;
    private WindowInfo? m_windowInfo;
    private bool hasOpen;

    public WindowInfo windowInfo
    {
        get
        {
            if (m_windowInfo == null) m_windowInfo = Get<WindowInfo>()!;
            return m_windowInfo;
        }
    }

    private float SmallSize => windowInfo.animType == OpenAnimType.Scale ? 0 : AlmostWhole;

    public void DoOpen()
    {
        if (hasOpen) return;
        hasOpen = true;
        OnPreOpen();
        InitMsg();
        // One that is just closing turns back where it is.
        if (!Object.IsSelfActive) Shrink();
        Object.SetActive(true);
        PlayOpenAnim();
    }

    /// <param name="needPlay">Otherwise it is gone at once.</param>
    public void DoClose(bool needPlay)
    {
        if (!hasOpen) return;
        hasOpen = false;
        ClearMsg();
        OnPreClose();
        if (needPlay) PlayCloseAnim();
        else OnClose();
    }

    public void PlayOpenAnim()
    {
        OnOpen();
        // It may have closed itself.
        if (!hasOpen) return;
        if (windowInfo.animType == OpenAnimType.Position) Transform.LocalPosition = windowInfo.defaultPos;
        if (windowInfo.animType == OpenAnimType.Custom) Log.Error("未实现");
        if (Animate(1, 1, ANIMATION_TIME, Ease.BackOut) is { } last) last.OnDone(InitBtn);
        else InitBtn();
    }

    public void PlayCloseAnim()
    {
        if (windowInfo.animType == OpenAnimType.Custom) Log.Error("未实现");
        if (Animate(SmallSize, 0, ANIMATION_TIME, Ease.QuadIn) is { } last) last.OnDone(OnClose);
        else OnClose();
        if (windowInfo.animType == OpenAnimType.Position) Transform.LocalPosition = windowInfo.openPos;
    }

    public virtual void CloseWindow() => WindowMgr.Instance.CloseWindow(GetType().Name);

    /// <summary>The place to find its parts.</summary>
    protected virtual void InitCtrl() { }

    protected virtual void DestroyUI() { }

    protected virtual void OnPreOpen() { }

    protected virtual void OnOpen() { }

    protected virtual void OnPreClose() { }

    protected virtual void OnClose() => Object.SetActive(false);

    /// <summary>The place for <see cref="Hear"/>, and for what its buttons do.</summary>
    protected virtual void InitMsg() { }

    protected virtual void ClearMsg() => heard.Clear();

    /// <summary>It has come to rest.</summary>
    protected virtual void InitBtn() { }

    /// <summary>While it is open.</summary>
    protected void Hear(SendType type, BroadcastCallBack handler) => heard.Add(type, handler);

    protected sealed override void OnCreate()
    {
        AddClose();
        AddMask();
        InitCtrl();
    }

    protected sealed override void OnDestroy() => DestroyUI();

    private void AddClose()
    {
        if (!windowInfo.closeOnEmpty || emptyClose != null) return;
        emptyClose = AddBehind("WindowClose", "EmptyClose");
        emptyClose.Get<Button>()!.Clicked.Add(CloseWindow);
    }

    private void AddMask()
    {
        if (windowInfo.mask && mask == null) mask = AddBehind("WindowMask", "Mask");
    }

    private SceneObject AddBehind(string template, string name)
    {
        var made = World.Instantiate(LocalAssetMgr.Instance.Load_UIPrefab(template)!, Transform);
        made.Name = name;
        made.SetLayer(Object.Layer);
        made.Transform.SetAsFirst();
        return made;
    }

    private void Shrink()
    {
        if (windowInfo.animType is OpenAnimType.Scale or OpenAnimType.ScaleAndAlpha) Transform.LocalScale = new(SmallSize);
        if (windowInfo.animType is OpenAnimType.Alpha or OpenAnimType.ScaleAndAlpha) Get<CanvasGroup>()!.Opacity = 0;
    }

    /// <summary>Null where it neither grows nor fades.</summary>
    private Tween? Animate(float size, float opacity, float seconds, Ease ease)
    {
        Tween? last = null;
        if (windowInfo.animType is OpenAnimType.Alpha or OpenAnimType.ScaleAndAlpha)
        {
            var group = Get<CanvasGroup>()!;
            group.KillTweens();
            last = group.OpacityTo(opacity, seconds).RealTime();
        }

        if (windowInfo.animType is not (OpenAnimType.Scale or OpenAnimType.ScaleAndAlpha)) return last;
        Transform.KillTweens();
        return Transform.ScaleTo(size, seconds).Ease(ease).RealTime();
    }
}

/// <summary>A window that others find by its class.</summary>
public abstract class BaseWindowWrapper<T> : BaseWindow where T : BaseWindowWrapper<T>
{
    /// <summary>It is made if need be, but not opened.</summary>
    public static T Instance => (T)WindowMgr.Instance.GetWindow(typeof(T).Name)!;
}
