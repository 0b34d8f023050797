namespace ZaviZaror;

/// <summary>Pay day: what the level has brought, a turn of the wheel, and the shop.</summary>
public sealed class SuccessPanel : UIPanelBehaviour
{
    /// <summary>Every so many levels the wheel has bags.</summary>
    private const int BagLevels = 5;

    public Button freeReceiveBtn = null!, spinBtn = null!, shopBtn = null!;
    public Text baseMoneyText = null!;

    public override void Init(object? param)
    {
        base.Init(param);
        baseMoneyText.Content = $"+{GameManager.Instance!.levelManager.TargetMoney}";
        freeReceiveBtn.Clicked.Add(OnClickBtnFreeReceive);
        spinBtn.Clicked.Add(() =>
        {
            // One turn for each win.
            spinBtn.IsInteractive = false;
            GI.UIMgr.Create(TemplateConfig.LucklySpinPanel_path, GI.Data.Level % BagLevels == 0, PanelMaskMode.Block, null);
        });
        shopBtn.Clicked.Add(() => GI.UIMgr.Create(TemplateConfig.BuyPropPanel_path, 1, PanelMaskMode.Block, null));
    }

    private void OnClickBtnFreeReceive()
    {
        freeReceiveBtn.IsInteractive = false;
        GI.Data.Money += GameManager.Instance!.levelManager.TargetMoney;
        World.Sounds.Play("coins pour");
        Close();
    }
}

/// <summary>Turns for ever, behind what one shall look at.</summary>
public sealed class TurningLight : Component
{
    private const float TurnTime = 8;

    protected override void OnStart() => Transform.SpinBy(new(0, 0, 360), TurnTime).Ease(Ease.Linear).Loop();
}
