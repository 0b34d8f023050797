using static ZaviZaror.EventConfig;

namespace ZaviZaror;

/// <summary>Fills the mine for a level, and sends the squirrels in.</summary>
public sealed class LevelGManager
{
    private const string configRoot = "divivezeri/zavizaror/config/levelconfig/{0}.json";
    private const int LastLevel = 600, FirstRepeated = 300, FirstSquirrels = 9, FirstDiamonds = 26;
    private const float GuideDelay = 1, BuildDelay = 0.1f;

    /// <summary>In every third level a present drifts by.</summary>
    private const int FirstGift = 4, GiftLevels = 3;

    private const float GiftDelay = 4;

    /// <summary>What was started for a level goes with it.</summary>
    private Morvane.SceneObject round = new();

    private GuidePanel? panel;

    public List<OreCtrl> oreList { get; } = [];

    /// <summary>Kinds of those who wait to run in.</summary>
    public Queue<int> SquirrelQueue { get; } = new();

    public int TargetMoney { get; private set; }

    /// <summary>How many throws are enough; 0 where nobody knows.</summary>
    public int Least { get; private set; }

    public int Thrown { get; set; }

    /// <summary>One more throw was offered already.</summary>
    public bool IsSaved { get; set; }

    /// <summary>Money that has yet to come up.</summary>
    public int Missing => Math.Max(0, TargetMoney - GI.Data.LevelMoney);

    /// <summary>Whether a single throw could still win it.</summary>
    public bool IsClose => oreList.Exists(ore => ore.data.Value >= Missing);

    public void SetLevel(int level)
    {
        ClearLevel();
        GI.Data.CurState = CurState.Play;
        if (level == 1) Later(GuideDelay, BeginGuide);
        else if (level > LastLevel) LoadLevelConfig(World.Current.Dice.Range(FirstRepeated, LastLevel + 1), hasSquirrels: false);
        else LoadLevelConfig(level, hasSquirrels: true);
    }

    /// <summary>Nothing of it comes any more.</summary>
    public void ClearLevel()
    {
        round.Destroy();
        round = new();
        SquirrelQueue.Clear();
        if (panel != null) panel.Close();
        panel = null;
        ClearPool();
    }

    public void ClearPool()
    {
        foreach (var ore in oreList) ore.ClearSelf();
        oreList.Clear();
    }

    /// <summary>The claw of the first level waits over the diamond; whoever can't wait may throw before.</summary>
    public void SwingGuided()
    {
        // He who threw before has perhaps won already.
        var isShown = panel != null && Missing > 0;
        MachineCtrl.instance!.InitSequence(isShown ? 1 : -1, () =>
        {
            if (panel != null) panel.CanClick = true;
        });
    }

    /// <summary>What a level needs may come while other things are on their way.</summary>
    public static void Prepare(int level) =>
        GoldMinerEnter.Instance.resourceLoader(level == 1 ? TemplateConfig.GuidePanel_path : string.Format(configRoot, level), _ => { });

    /// <summary>Sends the next squirrel in, and the one after it a little later.</summary>
    public void CheckQueue()
    {
        if (!SquirrelQueue.TryDequeue(out var kind)) return;
        var dice = World.Current.Dice;
        oreList.Add(OreObjectFactory.CreateSquirrel(dice.Pick(Squirrel.Lanes), kind == OreKind.Squirrel_Diamond));
        Later(dice.Range(1, 3), CheckQueue);
    }

    private void LoadLevelConfig(int level, bool hasSquirrels)
    {
        Load(string.Format(configRoot, level), asset =>
        {
            // There is always a further level: without a file, or with one for a newer program, it is made on the spot.
            var ores = GI.Data.OreConfig;
            var config = ConfigFile.Read<LevelConfig>(asset);
            if (config?.IsKnown(ores) != true) config = LevelCreater.CreateConfigByLevel(level, new((ulong)level), ores, GI.Data.SummaryLevelConfig);
            Later(BuildDelay, () =>
            {
                CreateOrePool(config);
                if (level >= FirstGift && (level - FirstGift) % GiftLevels == 0) Later(GiftDelay, SendGift);
                if (hasSquirrels) CreateSquirrel(level, config.Squirrels);
                GameCanvas.Mine.ShowLevel(config.Name, SquirrelQueue.Count > 0);
                CheckQueue();
                MachineCtrl.instance!.SetState<MachineState_Normal>();
            });
        });
    }

    private void CreateOrePool(LevelConfig config)
    {
        CreateOreObject(config.OreDataBases);
        UpdatePos(config);
        Begin(config.GetTotalValue() / 2, config.Hooks, config.Least);
    }

    private void CreateOreObject(OreDataBase[] found)
    {
        foreach (var one in found) oreList.Add(OreObjectFactory.Create(one.Clone()));
    }

    private void UpdatePos(LevelConfig config)
    {
        foreach (var (place, found) in config.OreDataBases.Index())
        {
            var ore = oreList[place];
            ore.data.X = found.X;
            ore.data.Y = found.Y;
            ore.view.rectTransform.AnchoredPosition = new(found.X, found.Y);
        }
    }

    /// <summary>It is lost for whoever doesn't catch it in time.</summary>
    private void SendGift() => Load(TemplateConfig.FlyGiftTemplate_path, template =>
    {
        if (template is SceneObject gift) World.Current.Instantiate(gift, GI.UIMgr.MainCanvasTransform);
    });

    private void Begin(int target, int hooks, int least)
    {
        GI.Data.LevelMoney = 0;
        GI.Data.TargetMoney = target;
        GI.Data.HookCount = hooks;
        TargetMoney = target;
        Least = least;
        Thrown = 0;
        IsSaved = false;
        Log.Warn($"数量为{oreList.Count}");
        GI.EventCtrl.Tell(new RefreshLevelEvent());
    }

    /// <summary>One diamond in the middle, and a hand that shows when to tap.</summary>
    private void BeginGuide()
    {
        CreateGuidePool();
        GameCanvas.Mine.ShowLevel("Beginner's luck", false);
        Load(TemplateConfig.GuidePanel_path, _ =>
            GI.UIMgr.Create(TemplateConfig.GuidePanel_path, 1, PanelMaskMode.None, GI.UIMgr.AlertCanvas, _ => Log.Info("====close==="), _ =>
            {
                Log.Info("====open===");
                panel = GI.UIMgr.GetPanel() as GuidePanel;
                MachineCtrl.instance!.SetState<MachineState_Normal>();
            }));
    }

    private void CreateGuidePool()
    {
        var diamond = OreObjectFactory.Create(OreKind.Diamond);
        diamond.view.Transform.SetParent(GameCanvas.Mine.OrePool, keepPose: false);
        diamond.view.Transform.SetLocalPose(default, Quaternion.Identity, Vector3.One);
        oreList.Add(diamond);
        Begin(diamond.data.Value / 2, oreList.Count + 4, 1);
    }

    private void CreateSquirrel(int level, int[]? sure)
    {
        if (sure is not null)
        {
            foreach (var kind in sure) SquirrelQueue.Enqueue(kind);
            return;
        }

        if (level >= FirstSquirrels) Draw(OreKind.Squirrel);
        if (level >= FirstDiamonds) Draw(OreKind.Squirrel_Diamond);

        void Draw(int kind)
        {
            var drawn = World.Current.Dice.Range(0, 100);
            if (drawn >= 51) SquirrelQueue.Enqueue(kind);
            if (drawn >= 76) SquirrelQueue.Enqueue(kind);
        }
    }

    private void Later(float seconds, Action action) => round.StartOnceTimer(_ => action(), seconds);

    /// <summary>What comes after the next level was asked for stays out of it.</summary>
    private void Load(string path, Action<EngineObject?> done)
    {
        var asked = round;
        GoldMinerEnter.Instance.resourceLoader(path, asset =>
        {
            if (!asked.IsDestroyed) done(asset);
        });
    }
}
