/*
 * Shows or hides the tap hint through CanClick, whose setter also switches the guide line and
 * moves the hole onto the first ore; a tap then sends the claw out, takes one from HookCount,
 * hides the hint and closes the panel.
 */
namespace ZaviZaror;

/// <summary>The first throw: a hand shows when to tap.</summary>
public sealed class GuidePanel : UIPanelBehaviour
{
    public Button GuideBtn = null!;
    public SceneObject Step1Root = null!;

    private bool canClick;

    /// <summary>The claw points at the diamond.</summary>
    public bool CanClick
    {
        get => canClick;
        set
        {
            Log.Info($"value:{value}");
            canClick = value;
            GuideBtn.Object.SetActive(value);
            Step1Root.SetActive(value);
            MachineCtrl.instance!.guideLine.Object.SetActive(value);
            Log.Info($"GuideBtn.enabled:{GuideBtn.Object.IsActive}");
            // Without any ore the hole stays where it was.
            if (value && GameManager.Instance!.levelManager.oreList is [var diamond, ..]) CircleGuidance.instance!.MoveToTarget(diamond.view.rectTransform);
        }
    }

    /// <param name="param">The step; there is only the first.</param>
    public override void Init(object? param)
    {
        Step1Root.SetActive(false);
        GuideBtn.Object.SetActive(false);
        // Any other param leaves the button without this listener.
        if (param is 1) GuideBtn.Clicked.Add(OnClickBtnGuide);
        base.Init(param);
    }

    public void OnClickBtnGuide()
    {
        // While canClick is false nothing is thrown and no hook is spent, but the panel still
        // closes.
        if (canClick)
        {
            MachineCtrl.instance!.SetState<MachineState_Extend>();
            GI.Data.HookCount--;
        }

        CanClick = false;
        Close();
    }
}
