namespace PillarRace;

/// <summary>Two round racers climb a tower on the knives that are thrown into it.</summary>
public sealed class PillarRaceEnter : Singleton<PillarRaceEnter>, IFTinyNet
{
    private const string Folder = "divivezeri/pillarrace/prefab/levelcomponents/";

    /// <summary>The hint of the first level. The host may replace it, but not by nothing.</summary>
    public string promptStr1
    {
        get;
        set => field = value == "" ? field : value;
    } = "长按投掷匕首，插满楼层后胜利。";

    /// <summary>That of the next two.</summary>
    public string promptStr2
    {
        get;
        set => field = value == "" ? field : value;
    } = "比对手先到达顶峰才算胜利！";

    /// <summary>What a level can ask for, by name.</summary>
    public Dictionary<string, Action> btnLables { get; private set; } = [];

    protected override bool LeavingWins => true;

    protected override string[] AssetsOf(int level) =>
        [$"{Folder}minigame.prefab", $"{Folder}objectroot.prefab", $"{Folder}scene{LevelData.Of(level).Scene}.prefab", $"{Folder}cj{level}.prefab"];

    /// <summary>Only a loss is finished: so its hosts know it.</summary>
    protected override void End(bool won)
    {
        base.End(won);
        if (won && state == GAME_STATE.FINISH) state = GAME_STATE.SUSPEND;
    }

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        var registry = MyGameManager.Getinstance;
        registry.leveNum = levelId;
        var game = base.Begin(world, assets);
        registry.changj = Make(assets[2], Make(assets[1], game));
        Log.Info($"当前加载的场景11是：{registry.Level.changjing}");
        Log.Info($"当前加载的场景22是：{registry.GetSceneid()}");
        Make(assets[3], game);
        btnLables = new(LevelActions()) { ["Finish"] = Success };
        game.Get<PillarRaceLevelEnter>()!.Init(levelId, btnLables);
        return game;

        SceneObject Make(EngineObject asset, SceneObject parent) => world.Instantiate((SceneObject)asset, parent.Transform);
    }
}

public abstract class Singleton<T> : GameEntry<T> where T : Singleton<T>, new();

/// <summary>Tells the host how it ended.</summary>
public sealed class PillarRaceLevelEnter : PillarPart
{
    private Dictionary<string, Action> zidian = [];

    public void Init(int levelId, Dictionary<string, Action> btnNames)
    {
        Game.uicontolr = this;
        zidian = btnNames;
        Log.Info($"Pillar race, level {levelId}");
    }

    public void Winover()
    {
        Log.Info("游戏胜利：");
        zidian["Finish"]();
    }

    public void Failover()
    {
        Log.Info("游戏失败：");
        zidian["Fail"]();
    }
}
