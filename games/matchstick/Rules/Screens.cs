/*
 * Shows the signs of a running level and the screens a script can put around it. Level hands its
 * seconds to MainUI.Light, and OnUpdate shortens the fuse from then on; it only shows the time,
 * while Level decides the end. The other screens share Leave, which clicks and switches them off.
 * FailedUI and SucceedUI set LevelIsOver as soon as they are enabled, which halts both the fuse
 * and the countdown.
 */
using BriskHuoChaiRen.Script.Manager.DataManager;
using BriskHuoChaiRen.Script.Manager.Main;

namespace BriskHuoChaiRen.Script.UI;

public sealed class MainUI : Component
{
    public Text CountDown = null!;
    public Text LevelDescription = null!;
    public Text LevelIndex = null!;

    /// <summary>Burns down until the level ends.</summary>
    public Rectangle Fuse = null!, Spark = null!;

    private const float FuseLeft = 240, FuseTop = 124, FuseLength = 240, FuseWidth = 18, SparkSize = 70;

    private float seconds, left;

    public void Light(float time)
    {
        // The full time stays as the divisor while left runs down. A time of zero never gets to
        // the division, as OnUpdate returns first.
        seconds = time;
        left = time;
        Fuse.Object.SetActive(true);
    }

    protected override void OnUpdate()
    {
        if (left <= 0) return;
        // The fuse stands still at its present length once the level is over, or while there is no
        // manager.
        if (MainManager.Instance is not { LevelIsOver: false }) return;
        left -= Clock.Delta;
        if (left <= 0) Fuse.Object.SetActive(false);
        // Never shorter than 36, twice its width. Of 5 seconds, 2.5 left give 240 * 2.5 / 5 = 120,
        // and below 0.75 seconds it stays at 36.
        var rest = MathF.Max(FuseLength * left / seconds, 2 * FuseWidth);
        Fuse.At(FuseLeft, FuseTop, rest, FuseWidth);
        // Half its size is taken off so that its middle sits on the burning end: a rest of 120
        // puts its corner at 85, -26.
        Spark.At(rest - SparkSize / 2, (FuseWidth - SparkSize) / 2, SparkSize, SparkSize);
        Spark.LocalScale = new(0.85f + 0.2f * MathF.Sin(left * 31));
    }

    public void BackToChooseUI()
    {
        MainManager.Instance!.PlayClickAudio();
        keshBriskHuoChaiRenEnter.Instance.Close();
    }

    public void Reset() => keshBriskHuoChaiRenEnter.Instance.Reset();
}

/// <summary>A screen that a click puts away.</summary>
public abstract class ClickedScreen : Component
{
    protected static MainManager Game => MainManager.Instance!;

    protected void Leave()
    {
        Game.PlayClickAudio();
        Object.SetActive(false);
    }
}

public sealed class StartUI : ClickedScreen
{
    public void StartGame()
    {
        Leave();
        Game.MainUI.Object.SetActive(true);
    }

    public void ChooseLevel() => Leave();
}

/// <summary>Shows the levels that there are. The host opens them.</summary>
public sealed class ChooseLevelUI : ClickedScreen
{
    public SceneObject? levelItem;
    public Transform levelRoot = null!;
    public Sprite? passed;
    public Sprite? now;
    public Sprite? locked;

    public void RefreshButton()
    {
        // OnEnable can come before a script has set the item, and then there is nothing to copy.
        if (levelItem == null) return;
        for (var i = 0; i < Game.Levels.LevelList.Count; i++)
        {
            // Buttons already in the row are used again, the item itself among them, and only
            // missing ones are made. The copies go beside the item, so it must lie in levelRoot
            // for the next opening to find them.
            var item = i < levelRoot.ChildCount ? levelRoot[i].Object : World.Instantiate(levelItem, levelItem.Transform.Parent);
            item.Transform[0].Get<Text>()!.Content = $"{i + 1}";
            var clicked = item.Get<Button>()!.Clicked;
            // Each opening runs through here again; without clearing, Leave would be added once
            // more every time.
            clicked.Clear();
            clicked.Add(Leave);
            item.Get<Image>()!.Sprite = passed;
            foreach (var mark in new[] { "duihao", "xin" })
                if (item.Transform.Find(mark) is var shown && shown != null) shown.Object.SetActive(false);
        }

        DataManager.Instance.SaveData();
    }

    public void BackToStart() => Leave();

    protected override void OnEnable() => RefreshButton();
}

public sealed class FailedUI : ClickedScreen
{
    public void TryAgain()
    {
        keshBriskHuoChaiRenEnter.Instance.Reset();
        Object.SetActive(false);
    }

    public void OpenChooseLevel()
    {
        Game.BackHome();
        Leave();
    }

    /// <summary>
    /// Level's next count sees this, cancels its calls and reports neither win nor loss.
    /// </summary>
    protected override void OnEnable() => Game.LevelIsOver = true;
}

public sealed class SucceedUI : ClickedScreen
{
    public void NextLevel()
    {
        Game.ResetFailedNum();
        Leave();
    }

    public void OpenChooseLevel()
    {
        Game.BackHome();
        Leave();
    }

    protected override void OnEnable() => Game.LevelIsOver = true;
}
