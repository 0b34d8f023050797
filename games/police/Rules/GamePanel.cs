namespace DuZhuTa;

/// <summary>Says what to do and how it ended.</summary>
public sealed class GamePanel : Component
{
    public GameSigns signs = null!;
    public Image imgSuccess = null!;
    public Image imgFail = null!;

    /// <summary>For levels that let the player choose whether the device may shake.</summary>
    public Button? btnVirbrator;

    /// <summary>Shows whether it may.</summary>
    public Image? btnImg;

    public Sprite? vibratorOnSprite;
    public Sprite? vibratorOffSprite;

    private static DuZhuTaEnter Game => DuZhuTaEnter.Instance;

    public void Init(int levelId, Dictionary<string, Action> btnNames)
    {
        signs.Level = Game.strLevel + levelId;
        signs.Goal = Game.strstr;
        GameManager.Instance!.failCallBack += () => End("Fail", false);
        GameManager.Instance.successCallBack += () => End("Success", true);

        void End(string how, bool isSuccess)
        {
            btnNames[how]();
            SetHide();
            ShowEndImg(isSuccess);
        }
    }

    /// <summary>The board and the panel take no more touches.</summary>
    public void SetHide()
    {
        GetAbove<CanvasRaycaster>()!.Enabled = false;
        // The camera may come nearer now, and the figures must stay in their town.
        GetAbove<Canvas>()!.Space = CanvasSpace.World;
        signs.ShowButtons(false);
    }

    public void ShowEndImg(bool isSuccess)
    {
        var picture = isSuccess ? imgSuccess : imgFail;
        picture.Object.SetActive(true);
        picture.Opacity = 0;
        picture.OpacityTo(1, 1).Delay(0.5f);
    }

    public void UpdateInfo(bool isVibratorEnable)
    {
        if (btnImg != null) btnImg.Sprite = isVibratorEnable ? vibratorOnSprite : vibratorOffSprite;
    }
}
