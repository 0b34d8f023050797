/*
 * Sells props for the player's money, one at a time. A click on the select bar leads to Show,
 * which remembers the number and redraws everything; Buy pays for that number, saves, and calls
 * Show again for the new count. Props are numbered from 1, places in the bar from 0.
 */
namespace ZaviZaror;

/// <summary>The shop: choose one of four, and pay.</summary>
public sealed class BuyPropPanel : UIPanelBehaviour
{
    public Button closeBtn = null!, moneyGetBtn = null!;
    public Image propShowImg = null!;
    public Text nameText = null!, saysText = null!, priceText = null!, ownText = null!;
    public MorvaneSelectBar choice = null!;

    private int m_propIndex;

    /// <param name="param">The number of the first one on show.</param>
    public override void Init(object? param)
    {
        base.Init(param);
        closeBtn.Clicked.Add(Close);
        moneyGetBtn.Clicked.Add(Buy);
        choice.OnClickEvent += toggle => Show((int)((MorvaneToggle)toggle).Inf! + 1);
        choice.Init();
        Show(param as int? ?? 1);
        GI.AudioMgr!.PlayEffect(AudioConfig.Button);
    }

    private void Show(int number)
    {
        m_propIndex = number;
        foreach (var (place, good) in choice.toggles.Index()) good.SetSelect(place == number - 1);
        var prop = Prop.Of(number);
        propShowImg.Sprite = GI.SpriteMgr.GetSprite($"prop{number}");
        propShowImg.Transform.PunchScale(new(0.1f), 0.25f);
        nameText.Content = prop.Name;
        saysText.Content = prop.Says;
        priceText.Content = $"{prop.Price}";
        ownText.Content = $"You have {GI.Data.GetProp(number)}";
    }

    private void Buy()
    {
        // Brings in what another window has earned or spent, so that the price is held against the
        // present sum.
        ArchiveLocalRWTool.Refresh();
        var data = GI.Data;
        var prop = Prop.Of(m_propIndex);
        // This check must come first: the Money setter ignores a negative value, so the prop would
        // be handed over for nothing.
        if (data.Money < prop.Price)
        {
            GI.AlertMgr.Show("not enough money");
            World.Sounds.Play("error");
            return;
        }

        data.Money -= prop.Price;
        data.SetProp(m_propIndex, data.GetProp(m_propIndex) + 1);
        ArchiveLocalRWTool.AsyncSaveArchive();
        World.Sounds.Play("purchase");
        Show(m_propIndex);
    }
}
