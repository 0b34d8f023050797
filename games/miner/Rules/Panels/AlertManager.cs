/*
 * Opens toasts and dialogs on the alert canvas through GI.UIMgr.Create, whose param carries what
 * the panel shall show. A toast gets its text, fits the strip to it and closes on a timer. A
 * dialog gets a delegate instead, which AlertOK.Init calls with the dialog itself, so its words
 * are set even when the template comes after Create has returned. A button stores its answer as
 * Result and closes the panel; the closed callback turns that result into onOk or onCancel.
 */
namespace ZaviZaror;

/// <summary>Short words above everything else.</summary>
public interface IAlertManager
{
    /// <summary>It goes by itself.</summary>
    /// <param name="customPath">Of another template.</param>
    IUIPanelBehaviour? Show(string str, string? customPath = null);

    /// <summary>Waits until somebody has read it.</summary>
    /// <returns>Null when its template has yet to come.</returns>
    AlertOK? AlertOK(string message, Action? onOk);

    /// <inheritdoc cref="AlertOK"/>
    AlertOK? AlertOkAndCancel(string message, Action? onOk, Action? onCancel);
}

/// <inheritdoc/>
public sealed class AlertManager : IAlertManager
{
    public const string Toast = "FrameworkPrefabs/Alert", Dialog = "FrameworkPrefabs/AlertOK";

    public static IAlertManager Instance { get; } = new AlertManager();

    /// <summary>
    /// An empty customPath counts as none. The text travels as the param, so another template needs
    /// a panel whose Init takes a string.
    /// </summary>
    public IUIPanelBehaviour? Show(string str, string? customPath = null) =>
        GI.UIMgr.Create(string.IsNullOrEmpty(customPath) ? Toast : customPath, str, PanelMaskMode.None, GI.UIMgr.AlertCanvas, null);

    /// <summary>
    /// The result is not looked at, so onOk also runs when UIManager reports null because the
    /// template or the canvas is missing.
    /// </summary>
    public AlertOK? AlertOK(string message, Action? onOk) => Ask(dialog =>
    {
        dialog.IsShowTitle(false);
        dialog.ShowAlertOK(message);
    }, _ => onOk?.Invoke());

    public AlertOK? AlertOkAndCancel(string message, Action? onOk, Action? onCancel) => Ask(dialog => dialog.ShowAlertAndCancel(message), result =>
    {
        // Null, as for a missing template, matches neither text, so neither callback runs. The
        // full name is needed because AlertOK alone means the method here.
        if (result is ZaviZaror.AlertOK.Ok) onOk?.Invoke();
        else if (result is ZaviZaror.AlertOK.Cancel) onCancel?.Invoke();
    });

    /// <param name="show">Fills it, also when it comes later.</param>
    private static AlertOK? Ask(Action<AlertOK> show, Action<object?> closed) =>
        GI.UIMgr.Create(Dialog, show, PanelMaskMode.Block, GI.UIMgr.AlertCanvas, closed) as AlertOK;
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
        // Measured after the content is set, which decides it. On a canvas 1080 wide a text of 300
        // wants 420 and gets 500, one of 700 gets 820, one of 1000 wants 1120 and gets 972.
        var wanted = ((ILayoutItem)info).AskedSize(0).Preferred + 2 * Edge;
        Morvane.Utility.Ui.SetWidth(bg, MathF.Max(Narrowest, MathF.Min(wanted, Widest * GI.UIMgr.AlertCanvas!.Rectangle.Width)));
    }

    protected override void OnStart() => StartOnceTimer(_ => Close(), StayTime);
}

/// <summary>A question with one answer or two. Its result is a text.</summary>
public sealed class AlertOK : UIPanelBehaviour
{
    public const string Ok = "OK", Cancel = "Cancel";

    public SceneObject titleBG = null!;
    public Text titleText = null!, messageText = null!, okBtnText = null!, ok1BtnText = null!, cancelBtnText = null!;

    /// <summary>The only answer, and the two.</summary>
    public Button okBtn = null!, okBtn1 = null!, cancelBtn = null!;

    public override void Init(object? param)
    {
        base.Init(param);
        (param as Action<AlertOK>)?.Invoke(this);
    }

    public void ShowAlertOK(string message) => Show(message, canCancel: false);

    public void ShowAlertAndCancel(string message) => Show(message, canCancel: true);

    public void IsShowTitle(bool show) => titleBG.SetActive(show);

    public void SetTitleText(string text) => titleText.Content = text;

    /// <summary>Of both forms.</summary>
    public void SetOKBtnTitle(string text) => ok1BtnText.Content = okBtnText.Content = text;

    public void SetCancelBtnTitle(string text) => cancelBtnText.Content = text;

    protected override void OnCreate()
    {
        okBtn.Clicked.Add(() => Answer(Ok));
        okBtn1.Clicked.Add(() => Answer(Ok));
        cancelBtn.Clicked.Add(() => Answer(Cancel));
    }

    private void Show(string message, bool canCancel)
    {
        messageText.Content = message;
        okBtn.Object.SetActive(!canCancel);
        okBtn1.Object.SetActive(canCancel);
        cancelBtn.Object.SetActive(canCancel);
    }

    private void Answer(string answer)
    {
        // Set before Close, so that the closed callback finds the answer.
        Result = answer;
        Close();
    }
}
