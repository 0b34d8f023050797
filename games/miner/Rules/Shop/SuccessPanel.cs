using static ZaviZaror.EventConfig;

namespace ZaviZaror;

/// <summary>Pay day: what the level has brought, a bonus for a steady hand, the wheel, and the shop.</summary>
public sealed class SuccessPanel : UIPanelBehaviour
{
    /// <summary>Every so many levels the wheel has bags.</summary>
    private const int BagLevels = 5;

    public Button freeReceiveBtn = null!, spinBtn = null!, shopBtn = null!, stopBtn = null!;
    public Text baseMoneyText = null!, spinText = null!;

    /// <summary>Swings over the fields of the bonus until somebody stops it.</summary>
    public Animator pointAnimator = null!;

    public PointerRotateMono pointerRotateMono = null!;

    public override void Init(object? param)
    {
        base.Init(param);
        GI.Data.CurState = CurState.End;
        baseMoneyText.Content = $"{GameManager.Instance!.levelManager.TargetMoney}";
        freeReceiveBtn.Clicked.Add(OnClickBtnFreeReceive);
        stopBtn.Clicked.Add(StopPointer);
        spinBtn.Clicked.Add(() => GI.UIMgr.Create(TemplateConfig.LucklySpinPanel_path, GI.Data.Level % BagLevels == 0, PanelMaskMode.Block, null));
        shopBtn.Clicked.Add(() => GI.UIMgr.Create(TemplateConfig.BuyPropPanel_path, 1, PanelMaskMode.Block, null));
        AddEvent(typeof(RefreshLucklySpinCountEvent), _ => ShowSpins());
        ShowSpins();
    }

    private void ShowSpins()
    {
        var left = GI.Data.lucklySpinCount;
        spinBtn.IsInteractive = left > 0;
        spinText.Content = left > 1 ? $"Wheel x{left}" : "Wheel";
    }

    private void StopPointer()
    {
        stopBtn.IsInteractive = false;
        pointAnimator.Speed = 0;
        GI.Data.Money += pointerRotateMono.Bonus;
        pointerRotateMono.multioleText.Transform.PunchScale(new(0.5f), 0.4f);
        World.Sounds.Play("coins pour");
    }

    private void OnClickBtnFreeReceive()
    {
        freeReceiveBtn.IsInteractive = false;
        GI.Data.Money += GameManager.Instance!.levelManager.TargetMoney;
        World.Sounds.Play("coins pour");
        Close();
    }
}

/// <summary>On a pointer that swings over five fields: its motion says over which one it is, and each multiplies the bonus.</summary>
public sealed class PointerRotateMono : Component
{
    private const int baseMoney = 120;

    /// <summary>Of the fields, from left to right.</summary>
    public static readonly int[] multipleArray = [2, 5, 10, 5, 2];

    public Text multioleText = null!;

    private int multiple = multipleArray[0];

    public int Bonus => multiple * baseMoney;

    public int GeCurrentMultiple() => multiple;

    /// <param name="index">Of the field; after the last one comes the first.</param>
    public void RefreshTextHandler(int index)
    {
        multiple = multipleArray[index % multipleArray.Length];
        multioleText.Content = $"{Bonus}";
    }
}

/// <summary>Turns for ever, behind what one shall look at.</summary>
public sealed class TurningLight : Component
{
    private const float TurnTime = 8;

    protected override void OnStart() => Transform.SpinBy(new(0, 0, 360), TurnTime).Ease(Ease.Linear).Loop();
}
