using Engine;
using Kesh;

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

    protected override string[] AssetsOf(int level) =>
        [$"{Folder}data/vizezidudcfg.json", $"{Folder}prefab/levelcomponents/minigame.prefab", $"{Folder}prefab/levelcomponents/vizezidudres.prefab"];

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        _cfg ??= new((TextAsset)assets[0]);
        var root = world.Instantiate((SceneObject)assets[1]);
        var level = root.Get<LevelEnter>()!;
        level.Init(this, levelId, _cfg);
        level.initScene(world.Instantiate((SceneObject)assets[2], root.Transform));
        level.onClickStart();
        return root;
    }

    /// <summary>With the level that comes next.</summary>
    protected override object[] ResultOf(bool won) => [won, _le == null ? levelId : _le.levelId];

    public override void Fail()
    {
        if (state == GAME_STATE.PLAYING && _le != null) _le.stopCar();
        base.Fail();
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

    /// <summary>How it ended; what comes after that changes nothing.</summary>
    private bool? ended;

    public int levelId { get; private set; }

    /// <summary>The road that is being cleared.</summary>
    public Job Job { get; private set; } = null!;

    public void Init(VizezIdudEnter enter, int levelId, VizezIdudCfg cfg)
    {
        (this.enter, this.levelId, _cfg) = (enter, levelId, cfg);
        Job = jobs[(levelId - 1) % jobs.Length];
        (signs.Level, signs.Goal) = ($"{levelId} · {Job.Name}", $"Dig to {Job.Host}");
        lights[Job.Hour].SetActive(true);
        EasyMuic.playMusic(true);
    }

    public void initScene(SceneObject dicRes)
    {
        SceneMgr.ins.initScene(Object, dicRes);
        SceneMgr.ins.showWaitScene(true);
    }

    public void onClickStart()
    {
        SceneMgr.ins.showLevel(levelId, _cfg.getLevelCacheData(levelId - 1));
        guide.show(enter.lang_3006);
    }

    /// <summary>The plough has arrived.</summary>
    public void showWin() => End(true, WinSeconds);

    /// <summary>The plough is stuck.</summary>
    public void showFail()
    {
        End(false, LossSeconds);
        EasyMuic.playMusic(false);
        EasyMuic.playDrive("");
    }

    public void stopCar() => SceneMgr.ins.stopCar();

    protected override void OnUpdate()
    {
        if (ended is { } won && _finshTweenTime > 0)
        {
            _finshTweenTime -= Clock.Delta;
            if (_finshTweenTime <= 0) mssageResult(won);
        }

        SceneMgr.ins.update();
    }

    private void End(bool won, float seconds)
    {
        if (ended is not null) return;
        (ended, _finshTweenTime) = (won, seconds);
        guide.Object.SetActive(false);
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
