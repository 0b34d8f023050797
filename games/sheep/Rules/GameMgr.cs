namespace DuvevorIzozozOV;

/// <summary>Counts the posts, sends the wolves off after the last one, and says how it ends.</summary>
public sealed class GameMgr : Kesh.MiniGameBase.Singleton<GameMgr>
{
    private readonly Dictionary<int, SceneObject> mObjDict = [];
    private UIPanel mUIPanel = null!;
    private SceneObject? mTmpToolObj;
    private Seeker[]? mSeekers;
    private FigureAnimation[] mFigures = [];
    private Vector3[] endPoints = [];
    private int mObstacle;
    private int mResultNum;
    private int mSuccessNum;

    /// <summary>Nodes on which no post can stand.</summary>
    public List<int> mIndexList { get; } = [];

    public bool isOver { get; private set; }

    /// <summary>The wolves are on their way.</summary>
    public bool HasBegun => mSeekers is not null;

    /// <summary>Where the player's posts stand.</summary>
    public IReadOnlyCollection<int> Posts => mObjDict.Keys;

    private static int Allowed => LevelMgr.Instance.GetLevelInfo()!.Obstacle;

    private static SceneObject Level => DuvevorIzozozOVEnter.Instance.mLvGameObj!;

    private static QuiltHill Hill => QuiltHill.Instance!;

    public void Init()
    {
        CleanData();
        mUIPanel = DuvevorIzozozOVEnter.Instance.mLvUIObj!.GetBelow<UIPanel>()!;
        UpdateUI();
        mTmpToolObj = BundleLoader.LoadTemplate(Const.O_Wood, true, Level.Transform);
        // Out of sight, and far from all nodes.
        mTmpToolObj!.Transform.Position = new(0, -2000, 0);
    }

    public void CleanData()
    {
        mObstacle = 0;
        mResultNum = 0;
        mSuccessNum = 0;
        isOver = false;
        mSeekers = null;
        mFigures = [];
        endPoints = [];
        mObjDict.Clear();
        mIndexList.Clear();
    }

    public void CleanGameObj()
    {
        CleanData();
        if (mTmpToolObj != null) mTmpToolObj.DestroyNow();
    }

    public void UpdateUI() => mUIPanel.ShowLeft(Allowed - mObstacle);

    /// <summary>Puts a post on the node that was tapped, or takes it back.</summary>
    public void AddFence(Vector3 place)
    {
        Log.Info($"木桩用了：{mObstacle}------------还剩:{Allowed - mObstacle}");
        if (mObstacle >= Allowed || Hill.Grid.GetNearest(place) is not { } node) return;
        Log.Info($"NodeIndex:{node.Index}------node.Walkable:{Hill.Grid.IsWalkable(node.Index)}");
        if (MathF.Abs(place.X - node.Position.X) >= Const.NodeR || MathF.Abs(place.Y - node.Position.Y) >= Const.NodeR) return;
        if (mIndexList.Contains(node.Index))
        {
            Hill.Refuse(node.Position);
            return;
        }

        // A post that has just been put there does not bar the way yet.
        if (mObjDict.Remove(node.Index, out var post))
        {
            mObstacle--;
            post.DestroyNow();
            Hill.Grid.SetWalkable(node.Index, true);
            Hill.Free(node.Index);
            SoundMgr.Instance!.PlayWoodUp();
        }
        else if (Hill.Grid.IsWalkable(node.Index))
        {
            mObstacle++;
            mObjDict[node.Index] = Hill.World.Instantiate(mTmpToolObj!, place, parent: Level.Transform);
            SoundMgr.Instance!.PlayWoodDown();
        }
        else
        {
            Hill.Refuse(node.Position);
            return;
        }

        GameSigns.HideHint(Hill.World);
        UpdateUI();
    }

    /// <summary>Once all posts stand, every wolf looks for a way to the sheep.</summary>
    public void StartCheckGameResult()
    {
        if (mObstacle < Allowed || HasBegun) return;
        CalPos();
        Log.Info("木桩用完了");
        Hill.HoldBreath();
        foreach (var seeker in mSeekers!) seeker.StartMultiTargetPath(endPoints, OnPathComplete);
    }

    /// <summary>Scripts may take wolves away: the others decide.</summary>
    public void CheckWolves()
    {
        if (!isOver && Array.TrueForAll(mSeekers!, static wolf => wolf == null || wolf.HasWay == false)) Win();
    }

    public void CalPos()
    {
        var pack = Level.Transform.Find("AI")!.Object;
        // Whoever is just hidden hunts as soon as he is back.
        mSeekers ??= pack.GetAllBelow<Seeker>(inactive: true);
        mFigures = pack.GetAllBelow<FigureAnimation>(inactive: true);
        var target = Level.Transform.Find("Target")!;
        endPoints = [.. Enumerable.Range(0, target.ChildCount).Select(i => target[i].Position)];
    }

    public void OnPathComplete(MultiTargetPath path)
    {
        if (isOver) return;
        var figure = Array.Find(mFigures, figure => figure.Object == path.seeker.Object);
        if (path.error) Log.Info($"path search failed: {path.errorLog}");
        else if (figure != null) figure.PlayFigureAnimation("walk");
        Hill.Decide(path.seeker, !path.error);
        DealWithResult(path.error ? 1 : 0);
    }

    /// <param name="flag">0 for a wolf who has found a way, 1 for one who has not.</param>
    public void DealWithResult(int flag)
    {
        if (mSeekers is not { Length: > 0 })
        {
            Log.Error("there is no wolf");
            return;
        }

        mResultNum++;
        if (flag == 0) mSuccessNum++;
        if (mResultNum == mSeekers.Length && mSuccessNum == 0) Win();
    }

    private void Win()
    {
        UpdateUIResult(true);
        Hill.Sunrise();
        GameEntry.Of(Hill.World)?.IsWon = true;
        SoundMgr.Instance!.PlayGameSuccessEvent(DuvevorIzozozOVEnter.Instance.Finish);
        Log.Info("恭喜通关");
    }

    public void UpdateUIResult(bool success)
    {
        isOver = true;
        mUIPanel.ShowResult(success);
    }

    /// <summary>A wolf has reached a sheep.</summary>
    public void GameOver(ObstacleInit wolf, ObstacleInit prey)
    {
        if (isOver) return;
        UpdateUIResult(false);
        foreach (var seeker in mSeekers ?? []) seeker.canMove = false;
        foreach (var figure in mFigures) figure.PlayFigureAnimation("idle");
        Hill.Catch(wolf, prey);
        SoundMgr.Instance!.PlayGameFailEvent(DuvevorIzozozOVEnter.Instance.Fail);
    }
}
