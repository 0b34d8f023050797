namespace RoruzizaDeduruz;

/// <summary>Shows the level, the time that is left and the result, and has the ways out.</summary>
public sealed class BattleView : Component
{
    private const float GrowTime = 0.5f;

    public Text Text_lv = null!;
    public Button Btn_Home = null!;
    public Button Btn_ReSet = null!;

    /// <summary>A picture that empties.</summary>
    public SceneObject DeadTime = null!;

    public Text Text_DeadTime = null!;
    public Image ImgWin = null!;
    public Image ImgFail = null!;

    /// <summary>The player leaves a running level, which counts as lost. The level may say more about how it ends.</summary>
    public Action? GiveUp;

    private GameEntry? Playing => GameEntry.Of(World) is { state: GAME_STATE.PLAYING } game ? game : null;

    /// <summary>Before the number of the level.</summary>
    public string LevelWord = "关卡 ";

    /// <summary>Of the levels, if they have names.</summary>
    public string[] Names = [];

    public void UpdateLv(int lv) => Text_lv.Content = LevelWord + LevelSigns.Title(lv, Names);

    public void ShowDeadTime() => DeadTime.SetActive(true);

    public void HideDeadTime() => DeadTime.SetActive(false);

    /// <param name="pro">Seconds that have passed.</param>
    public void UpdateDeadTime(float pro, float totoalTime)
    {
        DeadTime.Get<Image>()!.Fill = (totoalTime - pro) / totoalTime;
        Text_DeadTime.Content = $"{(int)MathF.Ceiling(totoalTime - pro)}";
    }

    public void onBackHome()
    {
        if (Playing is not { } game) return;
        if (GiveUp is null) game.Fail();
        else GiveUp();
    }

    public void onReSet() => Playing?.Reset();

    public void ShowResault(bool isWin)
    {
        var picture = isWin ? ImgWin : ImgFail;
        picture.Enabled = true;
        picture.Transform.ScaleTo(new Vector3(1, 1, 0), GrowTime);
    }

    public void HideResault() => ImgWin.Enabled = ImgFail.Enabled = false;

    protected override void OnCreate()
    {
        HideDeadTime();
        HideResault();
    }

    protected override void OnStart()
    {
        Btn_Home.Clicked.Add(onBackHome);
        Btn_ReSet.Clicked.Add(onReSet);
    }
}
