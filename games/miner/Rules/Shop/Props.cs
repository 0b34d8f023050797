using static ZaviZaror.EventConfig;

namespace ZaviZaror;

/// <summary>What one can buy or win, and what it is good for.</summary>
/// <param name="Says">For the shop.</param>
/// <param name="Told">When it is used.</param>
/// <param name="IsAtWork">Another one would be wasted. Without it there are never too many.</param>
public sealed record Prop(string Name, int Price, string Says, string Told, Action Use, Func<bool>? IsAtWork = null)
{
    /// <summary>Before that one has enough to learn.</summary>
    public const int FirstLevel = 4;

    private const float Quick = 25;

    /// <summary>By their numbers, from 1 on.</summary>
    private static readonly Prop[] All =
    [
        new("Dynamite", 200, "Clears the next thing away. That throw is free.", "The next thing goes up in smoke!", () => GI.Data.IsArmed = true,
            () => GI.Data.IsArmed),
        new("Spare claw", 400, "One more throw.", "One more throw!", () => GI.Data.HookCount++),
        new("Lucky clover", 400, "The next catch pays double.", "The next catch pays double!", () =>
        {
            GI.Data.Multiple = 2;
            MachineCtrl.instance!.ChangeHook(false);
        }, () => GI.Data.Multiple > 1),
        new("Strong drink", 200, "The rope winds back much faster.", "Now he is strong!", () => GI.Data.defaultSpeed = Quick,
            () => GI.Data.defaultSpeed >= Quick),
    ];

    public static int Count => All.Length;

    public static Prop Of(int number) => All[number - 1];

    /// <summary>In the middle of a level, if there is one left.</summary>
    public static void TryUse(int number)
    {
        var prop = Of(number);
        if (GI.Data.CurState != CurState.Play || GI.Data.GetProp(number) == 0) return;
        if (prop.IsAtWork?.Invoke() != true)
        {
            GI.Data.SetProp(number, GI.Data.GetProp(number) - 1);
            prop.Use();
        }

        GI.AlertMgr.Show(prop.Told);
    }
}

/// <summary>The bar below the mine: what one owns, ready to be used.</summary>
public sealed class GameUICanvas : BaseBehaviour
{
    private const int Fortune = 10000;

    public UIContainerMono bar = null!;
    public Button settingBtn = null!;

    /// <summary>For testers: the level before and after, a fresh start, plenty of money, and the same again.</summary>
    public Button lastDebugBtn = null!, nextDebugBtn = null!, deleteDeBugBtn = null!, moneyDebugBtn = null!, testDebugBtn = null!;

    public static GameUICanvas? Instance => Only<GameUICanvas>.Instance;

    public void ShowDebug() => lastDebugBtn.Transform.Parent!.Object.SetActive(true);

    protected override void OnCreate() => Only<GameUICanvas>.Instance = this;

    protected override void OnStart()
    {
        var game = GoldMinerEnter.Instance;
        lastDebugBtn.Clicked.Add(() => game.GoTo(GI.Data.Level - 1));
        nextDebugBtn.Clicked.Add(() => game.GoTo(GI.Data.Level + 1));
        deleteDeBugBtn.Clicked.Add(GI.Data.StartAnew);
        moneyDebugBtn.Clicked.Add(() => GI.Data.Money += Fortune);
        testDebugBtn.Clicked.Add(game.Reset);
        settingBtn.Clicked.Add(() => GI.UIMgr.Create(TemplateConfig.SettingPanel_path, null, PanelMaskMode.ClickDisappear, null));
        bar.Init();
        AddEvent(typeof(RefreshPropEvent), _ => Refresh());
        Refresh();
    }

    private void Refresh()
    {
        bar.Clear();
        if (GI.Data.Level < Prop.FirstLevel) return;
        for (var number = 1; number <= Prop.Count; number++)
            if (GI.Data.GetProp(number) > 0) bar.AddOneTemplate<PropButton>().Show(number);
    }
}

public sealed class PropButton : BaseBehaviour
{
    public Image icon = null!;
    public Text count = null!;

    private int number;

    public void Show(int number)
    {
        this.number = number;
        icon.Sprite = GI.SpriteMgr.GetSprite($"prop{number}");
        count.Content = $"{GI.Data.GetProp(number)}";
    }

    protected override void OnCreate() => Get<Button>()!.Clicked.Add(() => Prop.TryUse(number));
}
