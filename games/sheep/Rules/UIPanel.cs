namespace DuvevorIzozozOV;

/// <summary>The level, the posts that are left, the ways out, and how it has ended.</summary>
public sealed class UIPanel : Component
{
    public Button mBtnRefresh = null!;
    public Button mBtnHome = null!;
    public Text mTxtLv = null!;

    /// <summary>Of the levels.</summary>
    public string[] Names = [];

    public Text mTxtNum = null!;
    public Image mImageSuccess = null!;
    public Image mImageFail = null!;

    public void ReFreshClick()
    {
        if (!GameMgr.Instance.isOver) DuvevorIzozozOVEnter.Instance.Reset();
    }

    public void HomeClick()
    {
        if (!GameMgr.Instance.isOver) DuvevorIzozozOVEnter.Instance.Close();
    }

    /// <summary>With one post left it beats: what comes then can't be taken back.</summary>
    public void ShowLeft(int posts)
    {
        mTxtNum.Content = $"X {posts}";
        mTxtNum.Transform.KillTweens();
        mTxtNum.Transform.LocalScale = Vector3.One;
        if (posts == 1) mTxtNum.Transform.ScaleTo(1.3f, 0.32f).PingPong();
    }

    public void ShowResult(bool success)
    {
        foreach (var button in new[] { mBtnRefresh, mBtnHome }) button.Object.SetActive(false);
        var picture = success ? mImageSuccess : mImageFail;
        picture.Object.SetActive(true);
        picture.Transform.LocalScale = new(0.2f);
        picture.Transform.ScaleTo(1, 0.4f).Ease(Ease.BackOut);
    }

    protected override void OnStart()
    {
        mTxtLv.Content = LevelSigns.Title(LevelMgr.Instance.levelId, Names);
        mBtnRefresh.Clicked.Add(ReFreshClick);
        mBtnHome.Clicked.Add(HomeClick);
    }
}
