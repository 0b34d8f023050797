/*
 * Runs the wheel of fortune and the panels that hand over its prizes. Spin uses up a turn, draws
 * the field and only then lets the wheel roll to it; Win opens a RewardPanel, or for a bag a
 * MysteryPanel, which draws its own prize and opens the RewardPanel itself. The prize is credited
 * when the RewardPanel opens. Meanwhile the wheel waits until it is the last panel in the list
 * again, and then rests for another turn or closes.
 */
using System.Collections;

namespace ZaviZaror;

/// <summary>A field of the wheel, and what it brings.</summary>
/// <param name="Category">1 is money, 2 a prop, 3 a mystery bag.</param>
/// <param name="Subcategory">The number of the prop, or how large the pile is.</param>
public sealed record Prize(int Category, int Subcategory, int Amount)
{
    public const int Money = 1, Props = 2, Bag = 3;

    public string Icon => Category switch { Props => $"luck{Subcategory}", Bag => "luck5", _ => Subcategory < 3 ? "luck6" : "luck7" };

    public string Text => Category == Money ? $"{Amount}" : $"x{Amount}";

    /// <summary>
    /// A bag brings nothing here; its content is a Prize of its own, drawn by MysteryPanel.
    /// </summary>
    public void Take()
    {
        if (Category == Money) GI.Data.Money += Amount;
        else if (Category == Props) GI.Data.SetProp(Subcategory, GI.Data.GetProp(Subcategory) + Amount);
    }
}

/// <summary>The wheel of fortune. Now and then it is the one with the mystery bags. It goes when no turn is left.</summary>
public sealed class LucklySpinPanel : UIPanelBehaviour
{
    private const float Turn = 360, SpinTime = 3, BackSwing = 14;

    /// <summary>Before it comes to the field.</summary>
    private const float defaultRotateAngle = 5 * Turn;

    /// <summary>The fields lie 45 degrees apart.</summary>
    private static readonly Prize[][] curLucklyItems =
    [
        [new(1, 1, 100), new(1, 2, 200), new(2, 3, 2), new(2, 4, 2), new(2, 1, 2), new(2, 2, 2), new(1, 3, 500), new(1, 3, 1000)],
        [new(3, 1, 1), new(3, 2, 1), new(2, 1, 2), new(2, 3, 2), new(3, 1, 1), new(3, 2, 1), new(1, 3, 500), new(1, 4, 1000)],
    ];

    /// <summary>Holds both wheels.</summary>
    public Transform turnTable = null!;

    public Transform pointer = null!;

    /// <summary>The second one is the wheel itself.</summary>
    public Button closeBtn = null!, spin1 = null!, spin2 = null!;

    public Text countText = null!;

    private Transform curTurntable = null!;
    private Prize[] prizes = null!;
    /// <summary>
    /// Goes index for index with prizes: the field drawn from these weights is the prize that is
    /// won.
    /// </summary>
    private int[] curBranchWeight = null!;
    private bool isRotating;
    /// <summary>
    /// The count of pegs at the angle shown last; a different count means a click.
    /// </summary>
    private int passed;

    /// <param name="param">Whether there are bags to win.</param>
    public override void Init(object? param)
    {
        base.Init(param);
        var number = param is true ? 1 : 0;
        // Hidden wheels must be found as well, or the index would no longer tell the two apart: 0
        // is the plain one, 1 the one with the bags.
        var trans = Utils.FindChildrenComponent<Image>(turnTable, includeInactive: true);
        for (var i = 0; i < trans.Length; i++) trans[i].Object.SetActive(i == number);
        curTurntable = trans[number];
        prizes = curLucklyItems[number];
        curBranchWeight = number == 0 ? GI.Data.branch1 : GI.Data.branch2;
        closeBtn.Clicked.Add(Close);
        spin1.Clicked.Add(Spin);
        spin2.Clicked.Add(Spin);
        var fields = UINode.Bind<UIContainer>(curTurntable, null);
        foreach (var (place, prize) in prizes.Index()) fields.AddOneTemplate<WheelField>().Show(place, prize);
        GI.AudioMgr!.PlayEffect(AudioConfig.Button);
        Rest();
    }

    private void Rest()
    {
        isRotating = false;
        spin1.IsInteractive = true;
        closeBtn.Object.SetActive(true);
        countText.Content = GI.Data.lucklySpinCount > 1 ? $"{GI.Data.lucklySpinCount} turns" : "";
    }

    private void Spin()
    {
        // Only spin1 is switched off during a turn. The wheel itself, spin2, still takes clicks,
        // and this check holds them back.
        if (isRotating || GI.Data.lucklySpinCount == 0) return;
        isRotating = true;
        GI.Data.lucklySpinCount--;
        spin1.IsInteractive = false;
        closeBtn.Object.SetActive(false);
        var field = Utils.RandomIndex(curBranchWeight);
        var prize = prizes[field];
        Log.Warn($"大分类：{prize.Category}，小分类：{prize.Subcategory}，数量：{prize.Amount}");
        var from = curTurntable.LocalEuler.Z;
        // Counts afresh from where the wheel rests, so that the first frame doesn't click by
        // itself.
        passed = PegsAt(from);
        // The goal is an absolute angle: field 3 gives 360 + 1800 + 135 = 2295, which looks like
        // 135 and brings the field laid out at -135 to the top. The extra turn makes up for the
        // starting angle, so from anywhere below 360 it still rolls more than five times.
        SetTweenAutoDestory(this.Animate(() => from, Show, Turn + defaultRotateAngle + field * Turn / prizes.Length, SpinTime)
            .Ease(Ease.CubicOut).OnDone(() => StartRoutine(Win(prize))));
    }

    /// <summary>
    /// Rounds to the nearest field, so the count changes halfway between two of them: 22 degrees
    /// gives 0, 22.5 gives 1. The cast rounds like this only for angles that aren't negative.
    /// </summary>
    private int PegsAt(float angle) => (int)(angle / Turn * prizes.Length + 0.5f);

    /// <summary>Over each peg the pointer clicks.</summary>
    private void Show(float angle)
    {
        curTurntable.LocalEuler = new(0, 0, angle);
        // However many pegs one frame has passed, there is one click.
        if (PegsAt(angle) == passed) return;
        passed = PegsAt(angle);
        World.Sounds.Play("wheel tick");
        pointer.LocalEuler = new(0, 0, -BackSwing);
        pointer.LocalTurnTo(Vector3.Zero, 0.12f);
    }

    private IEnumerator Win(Prize prize)
    {
        if (prize.Category == Prize.Bag) GI.UIMgr.Create(TemplateConfig.MysteryPanel_path, prize.Subcategory, PanelMaskMode.Block, null);
        else GI.UIMgr.Create(TemplateConfig.RewardPanel_path, prize, PanelMaskMode.Block, null);
        // Close takes a panel off the list at once, so the wheel goes on while the reward's
        // closing effects may still play.
        yield return Wait.Until(() => GI.UIMgr.GetAllPanelList()[^1] == (IUIPanelBehaviour)this);
        if (GI.Data.lucklySpinCount > 0) Rest();
        else Close();
    }

    private sealed class WheelField : UINode
    {
        public void Show(int place, Prize prize)
        {
            // Laid out against the direction of the roll: place 2 sits at -90, and a wheel turned
            // by 90 brings it upright.
            transform.LocalEuler = new(0, 0, -place * Turn / 8);
            transform.Find("Icon")!.Object.Get<Image>()!.Sprite = GI.SpriteMgr.GetSprite(prize.Icon);
            transform.Find("Text")!.Object.Get<Text>()!.Content = prize.Text;
        }
    }
}

/// <summary>Shows what was won; it belongs to the player already.</summary>
public sealed class RewardPanel : UIPanelBehaviour
{
    public Image icon = null!;
    public Text numText = null!;
    public Button continueBtn = null!;

    public override void Init(object? param)
    {
        base.Init(param);
        continueBtn.Clicked.Add(Close);
        if (param is not Prize prize) return;
        icon.Sprite = GI.SpriteMgr.GetSprite(prize.Icon);
        numText.Content = $"x{prize.Amount}";
        // Credited on opening, so it doesn't depend on how the panel is closed.
        prize.Take();
        World.Sounds.Play("win short");
    }
}

/// <summary>A bag: nobody knows what is in it.</summary>
public sealed class MysteryPanel : UIPanelBehaviour
{
    private const int Plenty = 9;

    public Button continueBtn = null!;
    public Transform rewardIcon = null!;

    private static readonly Prize[] Small = [new(1, 1, 150), new(2, 1, 1), new(2, 3, 1), new(2, 4, 1), new(1, 2, 300)],
        Large = [new(1, 3, 800), new(2, 2, 3), new(2, 3, 3), new(2, 1, 5), new(1, 4, 1500)];

    /// <param name="param">2 for a large one.</param>
    public override void Init(object? param)
    {
        base.Init(param);
        rewardIcon.Shake(new(10, 4, 0), 1.2f);
        var inside = new GroupFilter<Prize>();
        inside.AddFilter(new Wanted());
        // The spread makes a new list, so shuffling can't disturb the shared arrays. Anything but
        // the number 2 means a small bag.
        var wanted = inside.Get([.. param is 2 ? Large : Small]);
        Utils.GetDisorderList(wanted);
        // Both bags hold money, which the filter lets through, so there is something to take even
        // when the player has plenty of each prop.
        var prize = wanted[0];
        continueBtn.Clicked.Add(() =>
        {
            // The bag leaves the list and the reward opens within the same click, because the
            // wheel behind them goes on as soon as it is last in the list.
            Close();
            World.Sounds.Play("chest open");
            GI.UIMgr.Create(TemplateConfig.RewardPanel_path, prize, PanelMaskMode.Block, null);
        });
    }

    /// <summary>Nobody is glad of a tenth clover.</summary>
    private sealed class Wanted : IFilter<Prize>
    {
        /// <summary>
        /// Looks at what is owned before the prize: with 8 a prop may still come, and five of them
        /// make 13; with 9 it is left out.
        /// </summary>
        public bool Accept(Prize item) => item.Category != Prize.Props || GI.Data.GetProp(item.Subcategory) < Plenty;
    }
}
