/*
 * Holds the menus around the questions: home, top bar, levels, daily gifts, shop and settings.
 * SpokenPanel writes its texts when it is set up and again at each CHANGE_LANGUAGE, which
 * SettingPanel raises. Gifts and purchases both end in SignInPanel.FlyToBar, which books the bulbs
 * in Saved at once and counts them in Game.flyingBulbs until they land. TopBarPanel shows the
 * difference of the two, so every bulb that is sent off must also be landed.
 */
using System.Globalization;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.ExSQLite;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Center;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Utils;
using KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager;
using KeshPuzzlewick.SampleFrame02.Scripts.Componet;
using KeshPuzzlewick.SampleFrame02.Scripts.UI.UI;
using KeshPuzzlewick.Scripts.Common;
using KeshPuzzlewick.Scripts.CSharp.Data.Static;
using KeshPuzzlewick.Scripts.KESH;
using Bus = KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager.EventManager;

namespace KeshPuzzlewick.Scripts.UI;

/// <summary>A panel with texts that follow the language.</summary>
public abstract class SpokenPanel : TeaserPanel
{
    /// <summary>
    /// The panels here do not read the argument but ask Word, so the current language has to be set
    /// before this is called.
    /// </summary>
    public abstract void RefreshI18n(LanguageType language);

    /// <summary>
    /// The texts have to be collected before they can be written. They are written once here, since
    /// the event comes only with a later change.
    /// </summary>
    public override void InitComponents()
    {
        Collect();
        RefreshI18n(default);
        Bus.Instance.AddListener<LanguageType>(EventDefine.CHANGE_LANGUAGE, RefreshI18n);
    }

    /// <summary>
    /// Existing may be null when the bus has gone before the panel; then there is nothing to take
    /// off.
    /// </summary>
    protected override void OnDestroy() => Bus.Existing?.RemoveListener<LanguageType>(EventDefine.CHANGE_LANGUAGE, RefreshI18n);

    /// <summary>Texts of one name, each with its number.</summary>
    protected void WriteAll(string name, Func<int, string> text)
    {
        // Numbers start at 0 and are given after anything that is not a Text has dropped out, so
        // they have no gaps. An unknown name writes nothing.
        foreach (var (number, label) in (GetUIComponents<Text>(name) ?? []).OfType<Text>().Index()) label.Content = text(number);
    }

    /// <summary>Shows a panel that may not be there yet.</summary>
    protected static void GoTo<T>(string name) where T : BasePanel => Panels.OpenSafeImmediately<T>(name, UILayer.mid);
}

/// <summary>The home of the game.</summary>
public sealed class MainPanel : SpokenPanel
{
    /// <summary>The cheapest pack of bulbs for coins.</summary>
    private const int CheapestPack = 2;

    public override void RefreshI18n(LanguageType language)
    {
        Write("Text_Start", Word("Start"));
        Write("Text_Quiz", $"{Word("Quiz")} {Saved.LevelIndex}");
    }

    public override void Show(object? info)
    {
        Panels.OpenImmediately<TopBarPanel>(UIDefine.TopBarPanel, UILayer.top);
        Enter();
        // Needed at each showing because the number of the question can have changed while the
        // language has not.
        RefreshI18n(default);
        // CheckSignIn gives 0 when a gift is waiting.
        SetShown("Img_Red_Sign", SignInPanel.CheckSignIn() == 0);
        SetShown("Img_Red_Shop", StaticPool.Get<StoreStatic>().GetByKey(CheapestPack) is { } pack && Saved.Money >= pack.CostCount);
        SetShown("Btn_Ad", false);
        ShowBanner(GameDataMgr.AD_Banner01);
        Saved.SignTipFirstOpenEvent();
    }

    public override void OnButtonClick(string name)
    {
        if (!Enabled) return;
        switch (name)
        {
            case "Btn_Return":
                PuzzlewickEnter.Instance.Close();
                return;
            case "Btn_Start":
                PaceAdverts();
                GameStart(null);
                break;
            case "Btn_Level":
                PaceAdverts();
                ShowLevel(null);
                break;
            case "Btn_SignIn":
                Panels.Hide(UIDefine.MainPanel);
                GoTo<SignInPanel>(UIDefine.SignInPanel);
                break;
            case "Btn_Shop":
                Panels.Hide(UIDefine.MainPanel);
                GoTo<ShopPanel>(UIDefine.ShopPanel);
                break;
            case "Btn_Setting":
                Panels.OpenSafe<SettingPanel>(UIDefine.SettingPanel, UILayer.top);
                break;
            case "Btn_Ad":
                // A second tap could start a second purchase. DidPurchaseCancel makes the button
                // usable again.
                SetUsable(name, false);
                PurchaseCenter.Instance.BindCallBack(null, DidPurchaseCancel);
                PurchaseCenter.Instance.StartPurchase(GamekeyU.getSubsProductId());
                break;
            case "SKL_Relax" or "SKL_Jiansheng":
                AniSet(name);
                break;
        }

        Click();
    }

    /// <summary>
    /// Has the form of an advert callback: null lets the game start, an error does nothing.
    /// </summary>
    public void GameStart(Error? error)
    {
        if (error is null) Bus.Instance.TriggerEvent(EventDefine.START_GAME);
    }

    public void ShowLevel(Error? error)
    {
        if (error is not null) return;
        Panels.Hide(UIDefine.MainPanel);
        GoTo<LevelPanel>(UIDefine.LevelPanel);
    }

    public void DidPurchaseFinish() => SetShown("Btn_Ad", false);

    public void DidPurchaseCancel() => SetUsable("Btn_Ad", true);

    /// <summary>Whoever is tapped hops.</summary>
    private void AniSet(string name)
    {
        if (Transform.FindDeep(name) is { } friend) friend.PunchScale(new(0.15f, -0.15f, 0), 0.5f, 5);
    }
}

/// <summary>Bulbs and coins.</summary>
public sealed class TopBarPanel : TeaserPanel
{
    public Image Img_Money { get; private set; } = null!;

    public Image Img_Bulb { get; private set; } = null!;

    public override void InitComponents()
    {
        Collect();
        (Img_Money, Img_Bulb) = (GetUIComponent<Image>("Img_Money")!, GetUIComponent<Image>("Img_Bulb")!);
        Bus.Instance.AddListener(EventDefine.MONEY_GET, GetMoneyAni);
    }

    public override void Show(object? info) => ReFresh();

    /// <summary>
    /// What is still in the air is owned but not yet shown: 7 bulbs with 3 flying read as 4. The
    /// same goes for coins.
    /// </summary>
    public override void ReFresh()
    {
        Write("Txt_Bulb", "x" + KMBTUtil.FloatToKMBT(Saved.Bulb - Game.flyingBulbs));
        Write("Txt_Money", "x" + KMBTUtil.FloatToKMBT(Saved.Money - Game.flyingMoney));
    }

    /// <summary>
    /// Runs for each coin that lands. The size is set back and the running tween ended, or punches
    /// in quick succession would build on each other.
    /// </summary>
    public void GetMoneyAni()
    {
        if (Img_Money.IsDestroyed) return;
        Img_Money.Transform.LocalScale = Vector3.One;
        Img_Money.Transform.KillTweens();
        Img_Money.Transform.PunchScale(new(0.25f), 0.25f, 3);
    }

    protected override void OnDestroy() => Bus.Existing?.RemoveListener(EventDefine.MONEY_GET, GetMoneyAni);
}

/// <summary>In Chinese a title has a picture of its own.</summary>
public sealed class BgTitleScript : Component
{
    public Sprite? Sprite;

    protected override void OnStart()
    {
        // Needs an Image on the same object; in other languages the picture that is already there
        // stays.
        if (ResourceLoad.CurLang == LanguageType.zh_cn && Get<Image>() is { } image) image.Sprite = Sprite;
    }
}

/// <summary>All questions. Those that were answered can be played again, the next one trembles, the others are locked.</summary>
public sealed class LevelPanel : SpokenPanel
{
    /// <summary>
    /// Also the index of the child shown in a tile and of the name in Pictures; a new order here
    /// needs the same order there.
    /// </summary>
    private enum State
    {
        Passed,
        Current,
        Locked,
    }

    private static readonly string[] Pictures = ["Tex_Blue", "Tex_Yellow", "Tex_Gray"];

    public GridLayout? content;

    private bool updateScb;

    public override void InitComponents()
    {
        if (content == null)
        {
            Log.Error("not bind content");
            return;
        }

        FindComponent<Scrollbar>();
        ResMgr.Instance.LoadAsync<SceneObject>("UI/LevelItem", template =>
        {
            if (template == null) return;
            for (var number = 1; number <= LevelMgr.Instance.MaxLevel; number++)
            {
                var tile = World.Instantiate(template, content.Transform);
                // The name is what OnButtonClick receives and parses, so it must stay a plain
                // number counted from 1.
                tile.Name = number.ToString(CultureInfo.InvariantCulture);
                var parts = tile.Add<ComponentMgr>();
                parts.AddComponent(new ShakedComp(parts, true) { Enable = false, strength = 4 });
            }

            // Waits for the tiles, because their texts and buttons are to be collected with the
            // rest.
            base.InitComponents();
        });
    }

    public override void RefreshI18n(LanguageType language)
    {
        Write("Txt_Title", Word("Quiz"));
        WriteAll("Txt_Index", number => $"{number + 1}");
    }

    public override void Show(object? info)
    {
        Panels.Hide(UIDefine.TopBarPanel);
        Enter();
        updateScb = false;
        ReFresh();
        ShowBanner(GameDataMgr.AD_Banner02);
    }

    /// <summary>
    /// The index counts from 0, PassedIndex is the number of levels done: with 5, tile 5 is level 6
    /// and the current one.
    /// </summary>
    public override void ReFresh()
    {
        if (content == null) return;
        for (var i = 0; i < content.Transform.ChildCount; i++)
            ChangeState(i, i.CompareTo(Saved.PassedIndex) switch { < 0 => State.Passed, 0 => State.Current, _ => State.Locked });
    }

    public override void OnButtonClick(string name)
    {
        if (name == "Btn_Return")
        {
            PaceAdverts();
            Panels.Hide(UIDefine.LevelPanel);
            Panels.OpenImmediately<MainPanel>(UIDefine.MainPanel, UILayer.mid);
            Saved.SignTipEvent();
        }
        else if (int.TryParse(name, out var level))
        {
            LevelMgr.Instance.Open(level);
            Panels.Hide(UIDefine.LevelPanel);
            Panels.OpenSafe<GamePanel>(UIDefine.GamePanel, UILayer.mid);
        }

        Click();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (updateScb) return;
        updateScb = true;
        // 1 is the start of the list and the value falls with progress: 30 of 120 levels give
        // 0.75. The cast keeps the fraction.
        if (GetUIComponent<Scrollbar>("Scrollbar Vertical") is { } bar) bar.Value = 1 - Saved.PassedIndex / (float)LevelMgr.Instance.MaxLevel;
    }

    private void ChangeState(int index, State state)
    {
        var tile = content!.Transform[index];
        for (var i = 0; i < 3; i++) tile[i].Object.SetActive(i == (int)state);
        tile.Object.Get<Button>()!.IsInteractive = state != State.Locked;
        var shake = tile.Object.Get<ComponentMgr>()!.GetComponentInCM<ShakedComp>()!;
        shake.Enable = state == State.Current;
        if (shake.Enable) shake.Shaked();
        else shake.Stop();
        ResMgr.Instance.LoadAsync<Texture>("Texture/" + Pictures[(int)state], picture =>
        {
            // Loading may outlast the tile.
            if (picture != null && !tile.IsDestroyed) tile.Object.Get<Image>()!.Sprite = new(picture);
        });
    }
}

/// <summary>A gift of bulbs for each day.</summary>
public sealed class SignInPanel : SpokenPanel
{
    private const int Week = 7, Day = 86400;
    private const float FlySpeed = 900;

    private readonly List<Transform> Items = [];
    /// <summary>
    /// Off from the tap on the way back until the next Show, so nothing can be taken while the
    /// panel moves out.
    /// </summary>
    private bool isClickable = true;

    /// <summary>Seconds until the next gift; 0 when there is one now.</summary>
    public static int CheckSignIn()
    {
        // On the day of the last gift the rest of the day is left: at 22:00 that is 86400 - 79200
        // = 7200. It is at least 1 until midnight, so 0 can only mean that a gift is ready.
        var (now, last) = (DateTime.Now, Saved.dateTime);
        return now.Date == last.Date ? Day - (int)now.TimeOfDay.TotalSeconds : 0;
    }

    public override void InitComponents()
    {
        base.InitComponents();
        for (var day = 1; day <= Week; day++)
        {
            var tile = Transform.FindDeep($"Img_Item{day}")!;
            // Day 1 lands at index 0; Take and ReFreshItem count on this order.
            Items.Add(tile);
            tile.FindDeep("Txt_Count")!.Object.Get<Text>()!.Content = $"x{GiftOf(day)}";
        }
    }

    public override void RefreshI18n(LanguageType language)
    {
        WriteAll("Txt_Day", number => $"{Word("Day")}{number + 1}");
        Write("Txt_Get", Word("Get Reward"));
        Write("Txt_DGet", Word("Reward"));
        Write("Txt_NextDay", Word("NextDay"));
    }

    public override void Show(object? info)
    {
        isClickable = true;
        SetShown("Img_Ad_Load", false);
        // Called by name and repeated each second, which lets Hide cancel this one call by the
        // same name.
        CallLater(nameof(ReFresh), 0, 1);
        Enter();
        ReFreshItem(CheckSignIn());
        ShowBanner(GameDataMgr.AD_Banner03);
    }

    public override void Hide(object? info)
    {
        CancelCalls(nameof(ReFresh));
        Game.RecoverFly();
    }

    /// <summary>Each second.</summary>
    public override void ReFresh()
    {
        var left = CheckSignIn();
        // A full week begins again only when the next gift is due, so on the seventh day all marks
        // stay to be seen.
        if (Saved.SignCount == Week && left == 0) Saved.SignCount = 0;
        // 7265 seconds read as 02:01:05.
        if (left > 0) Write("Txt_Time", $"{left / 3600:00}:{left / 60 % 60:00}:{left % 60:00}");
    }

    /// <summary>
    /// With SignCount 2 the first two days are masked and checked, and the third one pulses if its
    /// gift is ready. Old tweens are ended and the size set back first, or a tile that was pulsing
    /// would go on.
    /// </summary>
    public void ReFreshItem(int timeDiff)
    {
        foreach (var (number, tile) in Items.Index())
        {
            tile.Find("Img_Mask")!.Object.SetActive(number < Saved.SignCount);
            tile.Find("Img_check")!.Object.SetActive(number < Saved.SignCount);
            tile.KillTweens();
            tile.LocalScale = Vector3.One;
            if (timeDiff == 0 && number == Saved.SignCount) tile.ScaleTo(1.06f, 0.5f).Ease(Ease.SineInOut).PingPong();
        }

        SetShown("Btn_Get", timeDiff == 0);
        SetShown("Btn_GetDouble", timeDiff == 0);
        SetShown("Img_Time", timeDiff != 0);
    }

    public override void OnButtonClick(string name)
    {
        if (!isClickable) return;
        switch (name)
        {
            case "Btn_Return":
                PaceAdverts();
                isClickable = false;
                Exit(ExitCallBack);
                break;
            case "Btn_Get":
                Take(1);
                break;
            case "Btn_GetDouble":
                WatchAdvert(name, GetDouble);
                break;
        }

        Click();
        // A gift taken just now changes marks and buttons. On the way out the tiles are left as
        // they are.
        if (name != "Btn_Return") ReFreshItem(CheckSignIn());
    }

    public void ReachBack(int index) => Land();

    public void GetDouble(Error? error)
    {
        if (error is null) Take(2);
    }

    public void ExitCallBack()
    {
        Panels.Hide(UIDefine.SignInPanel);
        // Show tells whether the panel was there to be shown; if not, it is opened.
        if (!Panels.Show(UIDefine.MainPanel)) Panels.OpenImmediately<MainPanel>(UIDefine.MainPanel, UILayer.mid);
    }

    /// <summary>One more can be seen in the bar.</summary>
    internal static void Land()
    {
        // Takes back one of the bulbs that FlyToBar held back, and stops at 0.
        Game.flyingBulbs = Math.Max(0, Game.flyingBulbs - 1);
        Panels.ReFresh(UIDefine.TopBarPanel);
    }

    private static int GiftOf(int day) => StaticPool.Get<SignStatic>().GetByKey(day)?.Count ?? 0;

    private void Take(int factor)
    {
        // Guards both the plain and the doubled gift: once one is taken the date is today's,
        // CheckSignIn is above 0, and the other does nothing.
        if (CheckSignIn() != 0 || Saved.SignCount >= Week) return;
        Saved.SignCount++;
        Saved.dateTime = DateTime.Now;
        Saved.SaveDateTime();
        // SignCount has already been raised: from 2 it is now 3, which is the day for GiftOf,
        // while its tile stands at index 2.
        var gift = Items[Saved.SignCount - 1].Find("Img_Bulb")!;
        FlyToBar(gift, GiftOf(Saved.SignCount) * factor, FlySpeed, ReachBack);
    }

    /// <summary>Gives bulbs to the player, and lets them fly to where they are counted.</summary>
    internal static void FlyToBar(Transform from, int count, float speed, Action<int> arrived)
    {
        // Booked before the flight, so the bulbs do not depend on the animation. arrived has to
        // take one off flyingBulbs for each bulb, as Land does.
        Saved.Bulb += count;
        Game.flyingBulbs += count;
        if (Panels.GetPanel<TopBarPanel>(UIDefine.TopBarPanel) is not { } bar)
        {
            // Without a bar nothing can fly, so all arrivals are reported at once and flyingBulbs
            // returns to its old value.
            for (var i = 0; i < count; i++) arrived(i);
            return;
        }

        var target = bar.Img_Bulb.Transform;
        Game.PlayFlyAni(from.Object, target.LocalPosition, count, speed, arrived, from.Parent!, target.Parent!);
    }
}

/// <summary>Sells bulbs, for coins or for looking at an advert.</summary>
public sealed class ShopPanel : TeaserPanel
{
    private const int Packs = 5;
    private const float FlySpeed = 900;

    private static readonly Color TooMuch = new(0.9686275f, 0.3882353f, 0.4313726f), Affordable = Color.White;

    public override void InitComponents() => Collect();

    public override void Show(object? info)
    {
        ReFresh();
        Enter();
        SetShown("Img_Ad_Load", false);
    }

    public override void Hide(object? info) => Game.RecoverFly();

    public override void ReFresh()
    {
        InitView();
        Panels.ReFresh(UIDefine.TopBarPanel);
    }

    public void InitView()
    {
        for (var pack = 1; pack <= Packs; pack++)
        {
            // A pack without a row or without a box is passed over, and the others are still
            // filled in.
            if (PackOf(pack) is not { } row || Transform.FindDeep($"box{pack}") is not { } box) continue;
            box.FindDeep("lab_Bulb")!.Object.Get<Text>()!.Content = $"x {KMBTUtil.FloatToKMBT(row.GoodsCount)}";
            var price = box.FindDeep("lab_text")!.Object.Get<Text>()!;
            // Cost tells how a pack is paid, CostCount how much. Money equal to the price still
            // counts as affordable.
            if (row.Cost == StoreStaticItem.Advert) price.Content = Word("Free");
            else (price.Content, price.Color) = (KMBTUtil.FloatToKMBT(row.CostCount), Saved.Money < row.CostCount ? TooMuch : Affordable);
        }
    }

    /// <summary>
    /// The last character of a button's name is the number of the pack, so one digit is the limit.
    /// Names that end in anything else buy nothing.
    /// </summary>
    public override void OnButtonClick(string name)
    {
        if (name == "Btn_Close") Exit(ExitCallBack);
        else if (name == "Btn_GetByAd") GetByAd();
        else if (int.TryParse(name.AsSpan(name.Length - 1), out var pack)) GetByMoney(pack);
        Click();
    }

    public void GetByAd() => WatchAdvert("Btn_GetByAd", GetBulb);

    /// <summary>
    /// The advert pays for pack 1. The view is refreshed after an error too.
    /// </summary>
    public void GetBulb(Error? error)
    {
        if (error is null) ReachFly(1);
        ReFresh();
    }

    /// <summary>
    /// Nothing happens for an unknown pack or too little money; with exactly the price, 0 is left.
    /// ReFresh comes last, so the colours of the prices follow what remains.
    /// </summary>
    public void GetByMoney(int key)
    {
        if (PackOf(key) is not { } row || Saved.Money < row.CostCount) return;
        Saved.Money -= row.CostCount;
        ReachFly(key);
        ReFresh();
    }

    public void ReachBackByAd(int index) => ReachBackByMoney(index);

    public void ReachBackByMoney(int index) => SignInPanel.Land();

    public void ExitCallBack()
    {
        Panels.Hide(UIDefine.ShopPanel);
        if (!Panels.Show(UIDefine.MainPanel)) Panels.OpenImmediately<MainPanel>(UIDefine.MainPanel, UILayer.mid);
    }

    private static StoreStaticItem? PackOf(int key) => StaticPool.Get<StoreStatic>().GetByKey(key);

    /// <summary>
    /// The row and the box of this key must exist. GetByMoney has checked the row before it comes
    /// here.
    /// </summary>
    private void ReachFly(int key) =>
        SignInPanel.FlyToBar(Transform.FindDeep($"box{key}")!.FindDeep("img_Bulb")!, PackOf(key)!.GoodsCount, FlySpeed, ReachBackByMoney);
}

/// <summary>Music, sounds, effects and the language.</summary>
public sealed class SettingPanel : TeaserPanel
{
    private static readonly (string Button, LanguageType Language)[] Languages =
        [("Btn_English", LanguageType.en_us), ("Btn_Spanish", LanguageType.es_es), ("Btn_Portuguese", LanguageType.pt_pt)];

    public override void InitComponents() => Collect();

    public override void Show(object? info)
    {
        ReFresh();
        Enter();
    }

    public override void ReFresh()
    {
        foreach (var (button, language) in Languages) Mark(button, ResourceLoad.CurLang == language);
        // The mark is shown for any value but 0, and OnButtonClick passes the same test on to
        // Game.
        Mark("Btn_Music", Saved.MuteMusic != 0);
        Mark("Btn_Sound", Saved.MuteSound != 0);
        Mark("Btn_Shake", Saved.Shake != 0);
    }

    public override void OnButtonClick(string name)
    {
        switch (name)
        {
            case "Btn_Music":
                Game.StopMusic(Saved.MuteMusic != 0);
                Bus.Instance.TriggerEvent(EventDefine.CHANGE_MUSIC);
                break;
            case "Btn_Sound":
                Game.MuteSound(Saved.MuteSound != 0);
                Bus.Instance.TriggerEvent(EventDefine.CHANGE_SOUND);
                break;
            case "Btn_Shake":
                // Turns 0 into 1 and 1 into 0; it relies on there being no other values.
                Saved.Shake = 1 - Saved.Shake;
                Bus.Instance.TriggerEvent(EventDefine.CHANGE_SHAKE);
                break;
            case "Btn_Close":
                Panels.Hide(UIDefine.SettingPanel);
                break;
            default:
                // When no button matches, Find gives an empty tuple whose Button is null, and the
                // pattern turns that away. Unknown buttons thus change nothing.
                if (Array.Find(Languages, known => known.Button == name) is not { Button: not null } chosen) break;
                // Set before the event goes out, because the listeners fetch their words without
                // looking at the language they are handed.
                ResourceLoad.CurLang = chosen.Language;
                Saved.Language = chosen.Language;
                Bus.Instance.TriggerEvent(EventDefine.CHANGE_LANGUAGE, chosen.Language);
                break;
        }

        // After the switch, so the marks show the new values.
        ReFresh();
        Click();
    }

    private void Mark(string button, bool isOn) => Transform.FindDeep(button)!.Find("Img_Done")!.Object.SetActive(isOn);
}
