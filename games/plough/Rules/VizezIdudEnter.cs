namespace VizezIdud;

/// <summary>A plough that drives by itself digs a way through a village in the snow, up to somebody who waits at its end.</summary>
public sealed class VizezIdudEnter : Singleton<VizezIdudEnter>, IFTinyNet
{
    private const string Folder = "divivezeri/vizezidud/";

    /// <summary>How to play; the host may say it.</summary>
    public string lang_3006 = "";

    /// <summary>Read once.</summary>
    public VizezIdudCfg? _cfg { get; private set; }

    private LevelEnter? _le => gameObj == null ? null : gameObj.Get<LevelEnter>();

    /// <summary>Whoever has paused or left has not lost.</summary>
    protected override bool CanEnd => state == GAME_STATE.PLAYING;

    protected override bool HidesWhenSuspended => true;

    protected override string[] AssetsOf(int level)
    {
        string[] templates = [$"{Folder}prefab/levelcomponents/minigame.prefab", $"{Folder}prefab/levelcomponents/vizezidudres.prefab"];
        return _cfg is null ? [$"{Folder}data/vizezidudcfg.json", .. templates] : templates;
    }

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        _cfg ??= new((TextAsset)assets[0]);
        var root = world.Instantiate((SceneObject)assets[^2]);
        var level = root.Get<LevelEnter>()!;
        level.Init(this, levelId, _cfg);
        level.initScene(world.Instantiate((SceneObject)assets[^1], root.Transform));
        level.onClickStart();
        return root;
    }

    /// <summary>With the level that comes next.</summary>
    protected override object[] ResultOf(bool won) => [won, _le == null ? levelId : _le.levelId];

    protected override void OnEnd(bool won)
    {
        if (!won && _le != null) _le.stopCar();
    }

    public override void Suspend()
    {
        base.Suspend();
        if (World is not null) Session.Tell("Suspend");
    }
}

public abstract class Singleton<T> : GameEntry<T> where T : Singleton<T>, new();

/// <summary>A road that somebody waits for to be cleared.</summary>
[Stored]
public sealed class Job
{
    public string Name = "";

    /// <summary>Who waits at its end.</summary>
    public string Host = "";

    /// <summary>How he looks.</summary>
    public string Toy = "";

    /// <summary>0 by day, 1 in the evening, 2 at night.</summary>
    public int Hour;
}

/// <summary>Begins a level, and tells how it ended when one has seen it.</summary>
public sealed class LevelEnter : Component
{
    /// <summary>What one sees of a level.</summary>
    public const int START_VIEW = 1, PLAY_VIEW = 2, FAIL_VIEW = 3, FINSH_VIEW = 4;

    /// <summary>It has been reported.</summary>
    private const int LostView = -1, WonView = -2;

    private const float WinSeconds = 5, LossSeconds = 2;

    public TweenAllAlpha guide = null!;
    public Kit.GameSigns signs = null!;

    /// <summary>One for each level.</summary>
    public Job[] jobs = [];

    /// <summary>Day, evening and night: they go with the jobs.</summary>
    public SceneObject[] lights = [];

    private VizezIdudEnter enter = null!;
    private VizezIdudCfg _cfg = null!;
    private float _finshTweenTime;

    /// <summary>One of the views; below 0 when the level is over and that was told.</summary>
    public int viewType { get; private set; }

    public int levelId { get; private set; }

    /// <summary>The road that is being cleared.</summary>
    public Job Job { get; private set; } = null!;

    public void Init(VizezIdudEnter enter, int levelId, VizezIdudCfg cfg)
    {
        this.enter = enter;
        this.levelId = levelId;
        _cfg = cfg;
        Job = jobs[(levelId - 1) % jobs.Length];
        signs.Level = $"{levelId} · {Job.Name}";
        signs.Goal = $"Dig to {Job.Host}";
        lights[Job.Hour].SetActive(true);
        EasyMuic.playMusic(true);
        showView(START_VIEW);
    }

    /// <summary>The hint is only seen in play.</summary>
    public void showView(int type)
    {
        viewType = type;
        if (type == PLAY_VIEW) guide.show(enter.lang_3006);
        else guide.Object.SetActive(false);
    }

    public void initScene(SceneObject dicRes)
    {
        Log.Info("初始化场景");
        SceneMgr.ins.initScene(Object, dicRes);
        SceneMgr.ins.showWaitScene(true);
    }

    public void onClickStart()
    {
        SceneMgr.ins.showLevel(levelId, _cfg.getLevelCacheData(levelId - 1));
        showView(PLAY_VIEW);
    }

    /// <summary>The same road once more, unless it was won.</summary>
    public void onClickRest()
    {
        if (viewType is LostView or PLAY_VIEW or FAIL_VIEW) enter.Reset();
    }

    /// <summary>The player leaves in the middle of it.</summary>
    public void onClickReturn()
    {
        if (viewType == PLAY_VIEW) enter.Suspend();
    }

    /// <summary>The plough has arrived.</summary>
    public void showWin() => End(FINSH_VIEW, WinSeconds);

    /// <summary>The plough is stuck.</summary>
    public void showFail()
    {
        End(FAIL_VIEW, LossSeconds);
        EasyMuic.playMusic(false);
        EasyMuic.playDrive("");
    }

    public void stopCar() => SceneMgr.ins.stopCar();

    protected override void OnUpdate()
    {
        if (viewType is FAIL_VIEW or FINSH_VIEW && (_finshTweenTime -= Clock.Delta) <= 0)
        {
            var won = viewType == FINSH_VIEW;
            viewType = won ? WonView : LostView;
            mssageResult(won);
        }

        SceneMgr.ins.update();
    }

    /// <summary>What comes after the first end changes nothing.</summary>
    private void End(int view, float seconds)
    {
        if (viewType != PLAY_VIEW) return;
        if (view == FINSH_VIEW) GameEntry.Of(World)?.IsWon = true;
        _finshTweenTime = seconds;
        showView(view);
    }

    private void mssageResult(bool win)
    {
        if (!win)
        {
            enter.Fail();
            return;
        }

        levelId = Math.Min(levelId + 1, _cfg.arCacheLevel.Count);
        enter.Success();
    }
}
