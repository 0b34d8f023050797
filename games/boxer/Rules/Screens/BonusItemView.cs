/*
 * Runs one card through its states: SetData offers it, a click makes it Use, and HideChoose makes
 * it NotUse. Show is the one place where the state changes, together with the icon, price,
 * background and button that depend on it. The choice itself only goes out as a BeforeBattleBonus
 * message; nothing is paid here.
 */
namespace RazoRadidEnter;

public enum BonusState
{
    None,
    Use,

    /// <summary>Another one was chosen.</summary>
    NotUse,
}

/// <summary>A card with a help for the coming fight, and its price.</summary>
public sealed class BonusItemView
{
    private readonly Button btnAD;
    private readonly SceneObject activeGO, adGO;
    private readonly Image imgBG;

    public BonusItemView(SceneObject card, BonusType type)
    {
        ItemGO = card;
        CurBonusType = type;
        btnAD = Util.GetChildControl<Button>(card, "btn")!;
        imgBG = Util.GetChildControl<Image>(card, "btn")!;
        activeGO = Trans.Find("iconActive")!.Object;
        adGO = Trans.Find("txt")!.Object;
        btnAD.Clicked.Add(OnBtnADClick);
    }

    public SceneObject ItemGO { get; }

    public Transform Trans => ItemGO.Transform;

    public BonusType CurBonusType { get; set; }

    public BonusState State { get; set; }

    /// <summary>Offers it again.</summary>
    public void SetData()
    {
        // Read once per offer: a balance that changes later does not alter the price shown until
        // SetData runs again.
        var isForCoins = CurrencyMgr.Instance.CanPayHelp;
        ToolMgr.Instance.SetSprite(Util.GetChildControl<Image>(adGO, "imgPrice"), isForCoins ? "coin" : "star", "UI");
        Util.SetText(Util.GetChildControl<Text>(adGO, "txtPrice"), isForCoins ? CurrencyMgr.HelpPrice : 1);
        ItemGO.SetActive(true);
        Show(BonusState.None);
    }

    public void ClearData() => ItemGO.SetActive(false);

    public void HideChoose()
    {
        // A chosen card keeps its state, so this may be called on it as well as on the others.
        if (State == BonusState.None) Show(BonusState.NotUse);
    }

    public void OnBtnADClick() => ShowReward();

    public void ShowReward()
    {
        // The button stays interactive in Use, so without this a second click would send the
        // message again.
        if (State != BonusState.None) return;
        Show(BonusState.Use);
        Trans.PunchScale(new(0.12f), 0.3f);
        SoundMgr.Instance.PlaySound("power up");
        Send.SendMsg(SendType.BeforeBattleBonus, CurBonusType);
    }

    private void Show(BonusState state)
    {
        State = state;
        activeGO.SetActive(state == BonusState.Use);
        adGO.SetActive(state == BonusState.None);
        ToolMgr.Instance.SetSprite(imgBG, state == BonusState.Use ? "bgChoose" : "bgUnChoose", "UI");
        btnAD.IsInteractive = state != BonusState.NotUse;
    }
}
