namespace ZaviZaror;

/// <summary>Short words above everything else.</summary>
public interface IAlertManager
{
    /// <summary>It goes by itself.</summary>
    /// <param name="customPath">Of another template.</param>
    IUIPanelBehaviour? Show(string str, string? customPath = null);

    /// <summary>Waits until somebody has read it.</summary>
    void AlertOK(string message, Action? onOk);

    void AlertOkAndCancel(string message, Action? onOk, Action? onCancel);
}

/// <inheritdoc/>
public sealed class AlertManager : IAlertManager
{
    public const string Toast = "FrameworkPrefabs/Alert", Dialog = "FrameworkPrefabs/AlertOK";

    public static IAlertManager Instance { get; } = new AlertManager();

    public IUIPanelBehaviour? Show(string str, string? customPath = null) =>
        GI.UIMgr.Create(string.IsNullOrEmpty(customPath) ? Toast : customPath, str, PanelMaskMode.None, GI.UIMgr.AlertCanvas, null);

    public void AlertOK(string message, Action? onOk) => Ask(message, false, _ => onOk?.Invoke());

    public void AlertOkAndCancel(string message, Action? onOk, Action? onCancel) => Ask(message, true, result =>
    {
        if (result is UIResult.OK) onOk?.Invoke();
        else if (result is UIResult.Cancel) onCancel?.Invoke();
    });

    private static void Ask(string message, bool canCancel, Action<object?> closed) =>
        GI.UIMgr.Create(Dialog, (message, canCancel), PanelMaskMode.Block, GI.UIMgr.AlertCanvas, closed);
}

/// <summary>A few words on a strip that is as wide as they need.</summary>
public sealed class Alert : UIPanelBehaviour
{
    private const float Narrowest = 500, Widest = 0.9f, Edge = 60, StayTime = 2;

    public SceneObject bg = null!;
    public Text info = null!;

    public override void Init(object? param)
    {
        base.Init(param);
        info.Content = param as string ?? "";
        var wanted = ((ILayoutItem)info).AskedSize(0).Preferred + 2 * Edge;
        Morvane.Utility.Ui.SetWidth(bg, MathF.Max(Narrowest, MathF.Min(wanted, Widest * GI.UIMgr.AlertCanvas!.Rectangle.Width)));
    }

    protected override void OnStart() => StartOnceTimer(_ => Close(), StayTime);
}

/// <summary>A question with one answer or two.</summary>
public sealed class AlertOK : UIPanelBehaviour
{
    public Text messageText = null!;

    /// <summary>The only answer, and the two.</summary>
    public Button okBtn = null!, okBtn1 = null!, cancelBtn = null!;

    public override void Init(object? param)
    {
        base.Init(param);
        if (param is not (string message, bool canCancel)) return;
        messageText.Content = message;
        okBtn.Object.SetActive(!canCancel);
        okBtn1.Object.SetActive(canCancel);
        cancelBtn.Object.SetActive(canCancel);
    }

    protected override void OnCreate()
    {
        okBtn.Clicked.Add(() => Answer(UIResult.OK));
        okBtn1.Clicked.Add(() => Answer(UIResult.OK));
        cancelBtn.Clicked.Add(() => Answer(UIResult.Cancel));
    }

    private void Answer(UIResult answer)
    {
        Result = answer;
        Close();
    }
}
