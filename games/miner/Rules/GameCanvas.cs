using static ZaviZaror.EventConfig;

namespace ZaviZaror;

/// <summary>The mine, as far as one can touch it: a finger anywhere throws the hook. Around it the numbers of the level.</summary>
public sealed class GameCanvas : BaseBehaviour, IPointerDown
{
    private const string Earn = "Earn ", FirstHint = "Tap to throw the hook";

    public Canvas uiCanvas = null!;

    /// <summary>Where things are made, and where they lie in the end.</summary>
    public Transform tempPoolRoot = null!, OrePool = null!;

    public Text hookCountText = null!, levelMoenyText = null!;

    /// <summary>How much of what the level asks for is there.</summary>
    public Bar purse = null!;

    public Animator minerAnimator = null!;

    public Transform effectRoot = null!, cart = null!;

    /// <summary>Where squirrels run.</summary>
    public SceneObject burrows = null!;

    /// <summary>That of the game on show.</summary>
    public static GameCanvas Mine => GameManager.Instance!.gameCanvas;

    public void OnPointerDown(PointerEvent pointer)
    {
        GameSigns.HideHint(World);
        MachineCtrl.instance!.CurState?.OnPointerClick(pointer);
    }

    /// <summary>All is in its place.</summary>
    public void ShowLevel(string name, bool hasSquirrels)
    {
        var level = GI.Data.Level;
        burrows.SetActive(hasSquirrels);
        purse.Transform.Parent!.Object.SetActive(level > 1);
        if (World.Find<GameSigns>() != null) return;
        var signs = World.Create<GameSigns>("Signs");
        signs.Goal = level == 1 ? "Catch the diamond" : Earn + GI.Data.TargetMoney;
        signs.Hint = level == 2 ? FirstHint : "";
        if (name != "") signs.Level = $"{level} · {name}";
    }

    protected override void OnStart()
    {
        AddEvent(typeof(RefreshLevelEvent), _ => ShowMoney());
        AddEvent(typeof(RefreshHookCountEvent), _ => ShowHooks());
        ShowMoney();
        ShowHooks();
    }

    private void ShowMoney()
    {
        var earned = GI.Data.LevelMoney;
        var asked = GI.Data.TargetMoney;
        levelMoenyText.Content = $"{earned}";
        purse.Show(asked == 0 ? 0 : Math.Min(1, earned / (float)asked));
        if (earned > 0) purse.Transform.PunchScale(new(0.08f), 0.25f);
    }

    private void ShowHooks() => hookCountText.Content = $" {GI.Data.HookCount}";
}
