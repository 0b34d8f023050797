/*
 * Fills in the signs for a level and waits for the game manager to report success or failure. End
 * then tells the game, blocks further input and fades in the matching picture. Init adds handlers
 * on each call, so call it once.
 */
namespace DuZhuTa;

/// <summary>Says what to do and how it ended.</summary>
public sealed class GamePanel : Component
{
    public GameSigns signs = null!;
    public Image imgSuccess = null!;
    public Image imgFail = null!;

    private static DuZhuTaEnter Game => DuZhuTaEnter.Instance;

    public void Init(int levelId)
    {
        (signs.Level, signs.Goal) = (Game.strLevel + levelId, Game.strstr);
        GameManager.Instance!.failCallBack += () => End(false);
        GameManager.Instance.successCallBack += () => End(true);
    }

    private void End(bool isSuccess)
    {
        if (isSuccess) Game.Success();
        else Game.Fail();
        GetAbove<CanvasRaycaster>()!.Enabled = false;
        signs.HideButtons();
        ShowEndImg(isSuccess ? imgSuccess : imgFail);
    }

    private static void ShowEndImg(Image picture)
    {
        picture.Object.SetActive(true);
        // Clear from the start, or the picture would show during the half second of delay.
        picture.Opacity = 0;
        picture.OpacityTo(1, 1).Delay(0.5f);
    }
}
