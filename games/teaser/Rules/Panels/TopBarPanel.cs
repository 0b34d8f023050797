/*
 * Keeps the counts of bulbs and money in a bar that slides in from above, and swaps a title's
 * picture in Chinese. InitComponents finds the images and joins the bus, so that MONEY_GET makes
 * the money image pulse. Show writes the counts, slides the panel and ends with TOPBAR_MOVE_END.
 */
using KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Utils;
using KeshPuzzlewick.Scripts.Common;
using Bus = KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager.EventManager;

namespace KeshPuzzlewick.Scripts.UI;

/// <summary>Bulbs and coins.</summary>
public sealed class TopBarPanel : TeaserPanel
{
    private const float InSeconds = 0.3f, Above = 120;

    public Image Img_Money { get; private set; } = null!;

    public Image Img_Bulb { get; private set; } = null!;

    public override void InitComponents()
    {
        Collect();
        Img_Money = GetUIComponent<Image>("Img_Money")!;
        Img_Bulb = GetUIComponent<Image>("Img_Bulb")!;
        Bus.Instance.AddListener(EventDefine.MONEY_GET, GetMoneyAni);
    }

    /// <summary>It comes in from above.</summary>
    public override void Show(object? info)
    {
        ReFresh();
        // Lifted by Above and then moved down by as much, it ends where it stood before.
        Transform.LocalPosition += new Vector3(0, Above, 0);
        Transform.MoveBy(new(0, -Above, 0), InSeconds).Ease(Ease.QuadOut).OnDone(MoveEnd);
    }

    public override void ReFresh()
    {
        // What still flies is left out of the count: 12 saved with 3 flying gives 9.
        Write("Txt_Bulb", "x" + KMBTUtil.FloatToKMBT(Saved.Bulb - Game.flyingBulbs));
        Write("Txt_Money", "x" + KMBTUtil.FloatToKMBT(Saved.Money - Game.flyingMoney));
    }

    /// <summary>It is where it stays: whoever lets something fly there can look now.</summary>
    public void MoveEnd() => Bus.Instance.TriggerEvent(EventDefine.TOPBAR_MOVE_END);

    public void GetMoneyAni()
    {
        // The bus may call after the image is gone.
        if (Img_Money.IsDestroyed) return;
        Img_Money.Transform.LocalScale = Vector3.One;
        // A pulse may still run from the call before; ended here, it does not pull against the new
        // one.
        Img_Money.Transform.KillTweens();
        Img_Money.Transform.PunchScale(new(0.25f), 0.25f, 3);
    }
}

/// <summary>In Chinese a title has a picture of its own.</summary>
public sealed class BgTitleScript : Component
{
    public Sprite? Sprite;

    protected override void OnStart()
    {
        // In other languages, or without an Image, the picture stays as it is.
        if (ResourceLoad.CurLang == LanguageType.zh_cn && Get<Image>() is { } image) image.Sprite = Sprite;
    }
}
