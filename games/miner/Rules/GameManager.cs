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
        CallLater(won ? PayOut : GoldMinerEnter.Instance.Fail, Farewell);
    }

    /// <summary>Before the game ends, the player may spend what he has earned.</summary>
    private void PayOut()
    {
        GameSigns.HideAll(World);
        GI.UIMgr.Create(TemplateConfig.SuccessPanel_path, null, PanelMaskMode.Block, _ => GoldMinerEnter.Instance.Success());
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

    private void Save(bool isAway)
    {
        using (World.Use()) ArchiveLocalRWTool.AsyncSaveArchive();
    }

    private void SaveNow()
    {
        using (World.Use())
        {
            ArchiveLocalRWTool.AsyncSaveArchive();
            ArchiveLocalRWTool.Finish();
        }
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
    public void Init()
    {
        GameManager.Instance!.gameCanvas = World.Current.Find(nameof(GameCanvas))!.Get<GameCanvas>()!;
        GI.RoutineMgr!.StartRoutine(InitSceneAsset());
    }

    public IEnumerator InitSceneAsset()
    {
        TemplateConfig.InitOrefabs();
        LevelGManager.Prepare(GI.Data.Level);
        GI.SpriteMgr.LoadAtlas(ABConfig.Atlas, "Common");
        // They shall be there at once when they are wanted.
        foreach (var panel in TemplateConfig.Panels) GoldMinerEnter.Instance.resourceLoader(panel, _ => { });
        yield return Wait.Until(() => SummaryLevelConfig.HasLoaded && OreConfig.HasLoaded && TemplateConfig.HasLoaded);
        OnLoaded();
    }

    private void OnLoaded()
    {
        GI.AudioMgr!.PlayBGM(AudioConfig.BGM, true);
        GameManager.Instance!.levelManager.SetLevel(GI.Data.Level);
        GoldMinerEnter.Instance.SetStatePlaying();
    }
}
