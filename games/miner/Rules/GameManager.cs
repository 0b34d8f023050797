using System.Collections;
using Morvane;
using Log = Engine.Log;

namespace ZaviZaror;

/// <summary>Lives as long as the game: steps its scene, and keeps what the player owns.</summary>
public sealed class GameManager : Component
{
    /// <summary>So long one sees what the last pull has brought.</summary>
    private const float Farewell = 0.5f;

    private LevelGManager? m_levelManager;

    public static GameManager? Instance => Only<GameManager>.Instance;

    [field: NotStored]
    public GameCanvas gameCanvas { get; set; } = null!;

    public LevelGManager levelManager => m_levelManager ??= new();

    /// <summary>From now on nobody throws any more.</summary>
    public void EndLevel(bool won)
    {
        GI.Data.CurState = CurState.End;
        GoldMinerEnter.Instance.IsWon = won;
        GI.EventCtrl.Tell(won ? new EventConfig.GameWinEvent() : new EventConfig.DieEvent(levelManager.Missing));
        CallLater(won ? PayOut : GiveUp, Farewell);
    }

    /// <summary>Whoever was very close, and has a claw to spare or the money for one, may go on.</summary>
    private void GiveUp()
    {
        if (levelManager.IsSaved || !levelManager.IsClose || !FailPanel.CanHelp) GoldMinerEnter.Instance.Fail();
        else GI.UIMgr.Create(TemplateConfig.FailPanel_path, levelManager.Missing, PanelMaskMode.Block, result =>
        {
            if (result is not UIResult.Yes) GoldMinerEnter.Instance.Fail();
        });
    }

    /// <summary>Before the game ends, the player may spend what he has earned.</summary>
    private void PayOut()
    {
        GI.Data.lucklySpinCount++;
        GI.UIMgr.Create(TemplateConfig.SuccessPanel_path, null, PanelMaskMode.Block, _ =>
        {
            // The host counts the level as won from now on, whatever ends the program.
            ArchiveLocalRWTool.AsyncSaveArchive();
            GoldMinerEnter.Instance.Success();
        });
    }

    protected override void OnCreate()
    {
        Only<GameManager>.Instance = this;
        World.Scenes.Keep(Object);
        ArchiveLocalRWTool.TryReadArchive();
        World.Device.Paused += Save;
        World.Device.Quitting += SaveNow;
    }

    protected override void OnUpdate() => GI.SceneCtrl.CurScene!.Update();

    protected override void OnDestroy()
    {
        World.Device.Paused -= Save;
        World.Device.Quitting -= SaveNow;
        ArchiveLocalRWTool.AsyncSaveArchive();
    }

    private void Save(bool isAway) => ArchiveLocalRWTool.AsyncSaveArchive();

    private void SaveNow()
    {
        ArchiveLocalRWTool.AsyncSaveArchive();
        ArchiveLocalRWTool.Finish();
    }
}

/// <summary>The first thing of the game: it makes all that others need, and goes.</summary>
public sealed class GameLoader : Component
{
    protected override void OnCreate()
    {
        Log.Info("[Scene] GameLoader : " + World.Scenes.Current?.Name);
        MorvaneFrameworkLog.SetLogHelper(new DefaultLogHelper());
        SceneController.Usual = typeof(UniformScene);
        GI.SceneCtrl.AttachScene(World.Scenes.Current is { } scene && SceneController.Find(scene.Name) is { } type ? type : typeof(UniformScene));
        GI.SceneCtrl.CurScene!.SceneRoutine = World.Create<SceneRoutineRunner>("SceneCoroutine");
        World.Create<GameManager>(nameof(GameManager));
        World.Create<AudioManager>(nameof(AudioManager));
        Object.Destroy();
    }
}

/// <summary>Waits until everything has come, then lets the level begin.</summary>
public sealed class GameScene
{
    /// <summary>Nobody needs to be told of less.</summary>
    private const float Patience = 0.5f;

    private static bool IsThere => SummaryLevelConfig.HasLoaded && OreConfig.HasLoaded && TemplateConfig.HasLoaded;

    public void Init()
    {
        GameManager.Instance!.gameCanvas = World.Current.Find(nameof(GameCanvas))!.Get<GameCanvas>()!;
        new ProcedureController().Excute(InitSceneAsset());
    }

    public IEnumerator InitSceneAsset()
    {
        TemplateConfig.InitOrefabs();
        TemplateConfig.InitEffectTemplates();
        LevelGManager.Prepare(GI.Data.Level);
        GI.SpriteMgr.LoadAtlas(ABConfig.Atlas, "Common");
        // They shall be there at once when they are wanted.
        foreach (var panel in TemplateConfig.Panels) GoldMinerEnter.Instance.resourceLoader(panel, _ => { });
        var late = GI.TimerMgr.StartOnceTimer(_ => GoldMinerEnter.Instance.ShowLoading(), Patience);
        yield return Wait.Until(() => IsThere);
        late.Kill();
        OnLoaded();
    }

    private void OnLoaded()
    {
        GI.AudioMgr!.PlayBGM(AudioConfig.BGM, true);
        GameManager.Instance!.levelManager.SetLevel(GI.Data.Level);
        GoldMinerEnter.Instance.SetStatePlaying();
    }
}
