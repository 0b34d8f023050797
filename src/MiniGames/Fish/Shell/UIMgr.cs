using Quib;

namespace DiviveZeri.ZoraZav;

public enum UIType
{
    Money = 1001,
}

public interface IInitUI
{
    void Init();
}

/// <summary>A piece of the interface that shows something that changes.</summary>
public interface IUpdateUI
{
    void UpdateDisplay();
}

/// <summary>A piece of the interface.</summary>
public class BaseUI : QuibMono, IInitUI
{
    public UIType _uiType = UIType.Money;

    public UIType UIType => _uiType;

    public virtual void Init() { }

    public void StopCor() => StopRoutines();
}

/// <summary>All pieces of one kind.</summary>
[Stored]
public sealed class BaseUIGroup
{
    public List<BaseUI> uiList = [];

    /// <summary>How many were ever added.</summary>
    public int existCount;

    public UIType type;

    public int ExistCount => existCount;

    public UIType Type => type;

    public void AddUI(BaseUI ui, UIType type)
    {
        if (existCount == 0) this.type = type;
        uiList.Add(ui);
        existCount++;
    }

    public void StopCor()
    {
        foreach (var ui in uiList) ui.StopCor();
    }

    public BaseUI? GetUIByIndex(int index)
    {
        if (index >= 0 && index < uiList.Count && uiList[index] != null) return uiList[index];
        Log.Error($"Index{index} {type} not exist!");
        return null;
    }

    public BaseUI? GetUIByMatch(Predicate<BaseUI> predicate)
    {
        if (uiList.Find(predicate) is { } found) return found;
        Log.Error("Group element not has this match!");
        return null;
    }

    /// <param name="needDestroy">Otherwise they are only hidden.</param>
    public void RemoveAllMatchedUI(Predicate<BaseUI> predicate, bool needDestroy)
    {
        var matching = uiList.FindAll(predicate);
        if (matching.Count == 0) Log.Error($"{type} not matched UI!");
        foreach (var ui in matching)
        {
            uiList.Remove(ui);
            if (needDestroy) ui.Object.Destroy();
            else ui.Object.SetActive(false);
        }
    }

    /// <summary>Its object stays as it is.</summary>
    public void RemoveUIByItem(BaseUI ui, bool needDestroy)
    {
        if (!uiList.Remove(ui)) Log.Error($"{ui.Name}do not in group!");
    }
}

/// <summary>What is shown beside the reef: the level, how strong one is and has to be, and that the boss is coming.</summary>
public sealed class UIMgr : QuibInterface
{
    private const float BannerPause = 1;
    private const float BannerFade = 1;

    /// <summary>With the numbers over the fish.</summary>
    public Canvas? gameCanvas;

    public Rectangle? worldCanvasUI3DParent;
    public Rectangle? screenCanvasParent;
    public Text? level;
    public Image? Boss;
    public UDictionary<UIType, BaseUIGroup> uiDic = [];
    public PRTutPanel? PrTutPanel;
    public ZoraZavProgressBar? ProgressBar;

    [field: NotStored] public List<IUpdateUI> UpdateUis { get; private set; } = [];

    protected override bool UsesUiCamera(Canvas canvas) => true;

    public void Init()
    {
        if (gameCanvas != null && Root.uiCam != null)
        {
            gameCanvas.Space = CanvasSpace.Camera;
            gameCanvas.Camera = Root.uiCam;
        }

        UpdateUis = [.. Object.GetAllBelow<IUpdateUI>(true)];
        foreach (var ui in Object.GetAllBelow<BaseUI>(true))
        {
            ui.Init();
            Log.Info($" {ui.Object.Name}");
            AddUI(ui);
        }

        Root.GetOrMake<MessageCenter>().RegisterListener(UIMessageType.UpdateDisplay, UpdateUIs);
    }

    public void ShowLevel()
    {
        if (level == null) return;
        level.Content = $"{(Root.Any<QuibLocalizeMgr>() is { } texts ? texts.GetTranslate("Level") : "Level")} {Root.levelIndex}";
        level.Object.SetActive(true);
    }

    public void ShowProgress(int bossFight)
    {
        if (ProgressBar == null) return;
        ProgressBar.Feast = Root.Any<FishLevelMgr>()!.curLevel!.Feast;
        ProgressBar.SetBossFight(bossFight);
        ProgressBar.Object.SetActive(true);
    }

    public void UpdateProgress(int current)
    {
        if (ProgressBar != null) ProgressBar.UpdateFill(current);
    }

    public void UpdateUIs(Message msg)
    {
        foreach (var ui in UpdateUis) ui.UpdateDisplay();
    }

    /// <summary>A piece that is known already stays where it is.</summary>
    public void AddUI(BaseUI ui)
    {
        if (!uiDic.TryGetValue(ui.UIType, out var group)) uiDic[ui.UIType] = group = new();
        if (!group.uiList.Contains(ui)) group.AddUI(ui, ui.UIType);
    }

    public void HideUIs()
    {
        if (PrTutPanel != null) PrTutPanel.Object.SetActive(false);
        Show(false);
    }

    public void ShowUIs() => Show(true);

    /// <summary>Somebody big is near.</summary>
    public void DoBossUI()
    {
        if (Boss == null) return;
        Boss.Object.SetActive(true);
        Boss.KillTweens();
        Boss.Transform.KillTweens();
        Boss.Color = Color.White;
        Boss.Transform.LocalScale = new(0.6f);
        Boss.Transform.ScaleTo(1, 0.5f).Ease(Ease.BackOut);
        Boss.OpacityTo(0, BannerFade).Delay(BannerPause).OnDone(() => Boss.Object.SetActive(false));
    }

    public void ShowBossUI(bool isShow) { }

    private void Show(bool on)
    {
        if (gameCanvas != null) gameCanvas.Object.SetActive(on);
        if (screenCanvas != null) screenCanvas.Object.SetActive(on);
    }
}

/// <summary>Says who is coming: his face and his name on cloth that fades by itself.</summary>
public sealed class BossCard : Component
{
    /// <summary>Wherever his face is shown.</summary>
    public List<Image> faces = [];

    public Text? title;

    public void Announce(Sprite? face, string name)
    {
        foreach (var image in faces) image.Sprite = face;
        if (title != null) title.Content = name;
    }

    protected override void OnUpdate() => Get<CanvasGroup>()!.Opacity = Get<Image>()!.Opacity;
}

/// <summary>How strong the player is, and how strong the boss; and from which number on a win is worth two stars, and three.</summary>
public sealed class ZoraZavProgressBar : Component
{
    /// <summary>How many times as strong as the boss for two stars.</summary>
    private const float TwoStars = 1.1f;

    private const float Seconds = 1;

    public Image? fill;
    public Text? playerNum;
    public Text? bossNum;

    /// <summary>Three. The next one says from which number on it is there.</summary>
    public Image[] Stars = [];

    /// <inheritdoc cref="Stars"/>
    public Text[] Wanted = [];

    /// <summary>How many times as strong as the boss for three stars.</summary>
    [NotStored] public float Feast;

    private StarMark[] marks = [];
    private bool isDecided;
    private Tween? t;
    private int strength;
    private int shown;
    private int goal;

    /// <summary>For a win at this moment. Whom one eats in the end does not count.</summary>
    public int Earned { get; private set; } = 1;

    public void SetBossFight(int fight)
    {
        goal = fight;
        isDecided = false;
        bossNum!.Content = $"{fight}";
        marks = [.. Stars.Select((star, i) => new StarMark(star, Need(i), isEarned: true))];
        foreach (var (i, wanted) in Wanted.Index()) wanted.Content = $"{Need(i)}";
        ShowStars();
    }

    /// <summary>The boss is here.</summary>
    public void Decide() => isDecided = true;

    /// <summary>Counts on from what is shown at this moment.</summary>
    public void UpdateFill(int current)
    {
        strength = current;
        if (!isDecided) ShowStars();
        if (t != null) t.Kill();
        if (current == 0) Show(0);
        else t = this.Count(shown, current, Seconds, number => Show((int)MathF.Round(number)));
    }

    private int Need(int star) => star == 0 ? goal + 1 : (int)MathF.Ceiling(goal * (star == 1 ? TwoStars : Feast));

    private void ShowStars()
    {
        var earned = Enumerable.Range(0, marks.Length).Count(i => strength >= Need(i));
        for (var i = 0; i < marks.Length; i++)
        {
            marks[i].Show(strength);
            // The first one wants what the bar says, and the last one can wait.
            Wanted[i].Object.SetActive(i == earned && i > 0);
        }

        Earned = Math.Max(1, earned);
    }

    private void Show(int number)
    {
        if (fill != null) fill.Fill = goal > 0 ? Math.Clamp(number / (float)goal, 0, 1) : 0;
        if (number == shown && playerNum!.Content != "") return;
        shown = number;
        playerNum!.Content = $"{number}";
    }
}

/// <summary>Says why a rope cannot be put somewhere, and fades.</summary>
public sealed class PRTutPanel : QuibMono
{
    private const float Opacity = 0.8f;
    private const float Pause = 1;
    private const float Fade = 0.3f;

    public CanvasGroup? currentCanvasGroup;

    private bool isProgress;

    /// <summary>The rope would go through the player.</summary>
    public void DoCrossPlayer() => Show(1);

    /// <summary>There is one already, or it is too far away.</summary>
    public void DoOverlapRope() => Show(2);

    public static void ReplaceStr(ref string text) => text = text.Replace("##", "\r").Replace('~', ',');

    private void Show(int index)
    {
        if (isProgress || currentCanvasGroup == null) return;
        isProgress = true;
        var text = Root.Any<QuibLocalizeMgr>()!.GetTranslate($"prtut{index}");
        ReplaceStr(ref text);
        Object.SetActive(true);
        currentCanvasGroup.Opacity = Opacity;
        currentCanvasGroup.GetBelow<Text>(true)!.Content = text;
        currentCanvasGroup.OpacityTo(0, Fade).Delay(Pause).OnDone(() =>
        {
            isProgress = false;
            Object.SetActive(false);
        });
    }
}
