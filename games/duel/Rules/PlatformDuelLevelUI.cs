using Quib;

namespace DiviveZeri.JaroPlatformDuel;

/// <summary>The number of the level, a sign for each of its bouts, and what one is told.</summary>
public sealed class PlatformDuelLevelUI : QuibMono
{
    /// <summary>As many as a level can have bouts.</summary>
    public List<PlatformDuelLevelUIItem> listItem = [];

    public Text? levelText1, textWin, textFail, textTutorial;
    public SceneObject? toturial;

    /// <summary>Those of the present level.</summary>
    public List<PlatformDuelLevelUIItem> listCurItem { get; } = [];

    public void Show() => Object.SetActive(true);

    public void Close() => Object.SetActive(false);

    public void SyncLevelList(int count)
    {
        listCurItem.Clear();
        if (listItem.Count < count)
        {
            Log.Error("关卡片段超出上限");
            return;
        }

        for (var i = 0; i < listItem.Count; i++) listItem[i].Object.SetActive(i >= listItem.Count - count);
        listCurItem.AddRange(listItem.Where(item => item.Object.IsSelfActive));
        foreach (var item in listCurItem) item.Mark(false);
    }

    public void SyncCurLevelText(int curLevelIndex) => levelText1!.Content = $"Level {curLevelIndex}";

    /// <param name="index">Of the bout that is fought, from 0.</param>
    public void SyncCurLevelImage(int index)
    {
        if (index < listCurItem.Count) listCurItem[index].Mark(true);
    }

    public void ShowGameWin() => ShowResult(textWin!, textFail!);

    public void ShowGameFail() => ShowResult(textFail!, textWin!);

    public void InitGameResult()
    {
        foreach (var (text, key) in new[] { (textWin!, "Win"), (textFail!, "Fail") })
        {
            text.Object.SetActive(false);
            QuibLocalizer.Say(text, key);
        }
    }

    public void InitTutorial()
    {
        CloseTutorial();
        QuibLocalizer.Say(textTutorial!, "Tutorial");
    }

    public void ShowTutorial() => toturial!.SetActive(true);

    public void CloseTutorial() => toturial!.SetActive(false);

    private static void ShowResult(Text shown, Text hidden)
    {
        hidden.Object.SetActive(false);
        shown.Object.SetActive(true);
        shown.Transform.LocalScale = new(0.4f);
        shown.Transform.ScaleTo(1, 0.35f).Ease(Ease.BackOut).RealTime();
    }
}

/// <summary>Stands for a bout.</summary>
public sealed class PlatformDuelLevelUIItem : QuibMono
{
    /// <summary>Shown for the present bout, and for all others.</summary>
    public SceneObject? red, blue;

    /// <summary>Who waits there.</summary>
    public Image? face;

    public void Mark(bool isCurrent)
    {
        red!.SetActive(isCurrent);
        blue!.SetActive(!isCurrent);
        if (isCurrent) Transform.PunchScale(new(0.4f), 0.4f);
    }
}
