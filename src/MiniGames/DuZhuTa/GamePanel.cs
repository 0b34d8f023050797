using Engine;

namespace DuZhuTa;

/// <summary>What stands over the board: the level and what to do, restart and back, and a picture for each end.</summary>
public sealed class GamePanel : Component
{
    public Button btnRestart = null!;
    public Button btnBack = null!;
    public Text txtLevel = null!;
    public Image imgSuccess = null!;
    public Image imgFail = null!;

    private static DuZhuTaEnter Game => DuZhuTaEnter.Instance;

    public void Init(int levelId)
    {
        txtLevel.Content = Game.strLevel + levelId;
        Transform.FindDeep("txtTitle")!.Object.Get<Text>()!.Content = Game.strstr;
        btnRestart.Clicked.Add(Game.Reset);
        btnBack.Clicked.Add(Game.Close);
        GameManager.Instance!.failCallBack += () => End(false);
        GameManager.Instance.successCallBack += () => End(true);
    }

    private void End(bool isSuccess)
    {
        if (isSuccess) Game.Success();
        else Game.Fail();
        SetHide();
        ShowEndImg(isSuccess);
    }

    /// <summary>Nothing can be touched any more.</summary>
    private void SetHide()
    {
        GetAbove<CanvasRaycaster>()!.Enabled = false;
        btnRestart.Object.SetActive(false);
        btnBack.Object.SetActive(false);
    }

    private void ShowEndImg(bool isSuccess)
    {
        var picture = isSuccess ? imgSuccess : imgFail;
        picture.Object.SetActive(true);
        picture.Opacity = 0;
        picture.OpacityTo(1, 1).Delay(0.5f);
    }
}
