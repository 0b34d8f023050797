namespace ZevireVirevav;

/// <summary>On the canvas of a level. Tells the game how the level ended, and remembers who has seen the first hints.</summary>
public sealed class GamePanel : Component
{
    /// <summary>The share of the fuel that must be left for so many stars.</summary>
    public const float TwoStars = 0.2f, ThreeStars = 0.4f;

    public Text levelNumText = null!;

    /// <summary>For levels that let the player choose whether the device may shake.</summary>
    public Button? btnVirbrator;

    /// <summary>Shows whether it may.</summary>
    public Image? btnImg;

    public Sprite? vibratorOnSprite;
    public Sprite? vibratorOffSprite;

    /// <summary>What shows a new player how to begin.</summary>
    public SceneObject? tips;

    public Text? tips1;

    public List<Emitter> parts { get; } = [];

    private static ZevireVirevavEnter Game => ZevireVirevavEnter.Instance;

    public void Init(int levelID, Dictionary<string, Action> btnNames)
    {
        levelNumText.Content = levelID.ToString();
        if (tips1 != null) tips1.Content = Game.promptStr1;
        Transform.Find("Level")!.GetBelow<Text>()!.Content = Game.promptStr2;
        Object.CollectBelow(parts);

        var level = BreakerManager.Instance!;
        level.GameSuccess += () => End("Success");
        level.GameFail += () => End("Fail");
        GetData(levelID);

        void End(string how)
        {
            btnNames[how]();
            SetData(levelID);
        }
    }

    /// <summary>Hides the hints from whoever knows them.</summary>
    public void GetData(int levelID)
    {
        if (levelID is 1 or 2)
        {
            if (Game.originData is not { } record) return;
            if ((levelID == 1 ? record.level1 : record.level2) == 1) Hide();
            Game.SetData();
        }
        else
        {
            Hide();
        }

        void Hide()
        {
            if (tips != null) tips.SetActive(false);
        }
    }

    public void SetData(int levelID)
    {
        if (Game.originData is not { } record) return;
        if (levelID == 1) record.level1 = 1;
        else if (levelID == 2) record.level2 = 1;
        else return;
        Game.SetData();
    }

    /// <summary>The panel takes no more touches.</summary>
    public void SetHide(bool isPlayPart)
    {
        if (isPlayPart)
            foreach (var part in parts) part.Play();
        if (Get<CanvasRaycaster>() is { } raycaster) raycaster.Enabled = false;
    }

    public void UpdateInfo(bool isVibratorEnable)
    {
        if (btnImg != null) btnImg.Sprite = isVibratorEnable ? vibratorOnSprite : vibratorOffSprite;
    }
}
