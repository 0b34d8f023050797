namespace LimbFight;

/// <summary>What the parts of a fight tell each other.</summary>
public enum EventName
{
    MainMenu,

    /// <summary>With its title.</summary>
    LevelLoaded,
    Restart,
    Replay,

    /// <summary>With the one who is to be hit.</summary>
    WaitForInput,

    /// <summary>With the limbs of the hero, and those of the other one.</summary>
    ShowUIInput,
    HideUIInput,

    /// <summary>With the one who hits and the one who is hit.</summary>
    HitCharacter,

    /// <summary>With the place.</summary>
    SpawnParticle,
    Failed,
    Completed,
    ShowTutorial,
    HideTutorial,
    SpawnHitSound,
    SpawnDeathSound,
}

/// <summary>Lives as long as the game is open, loads the level, and tells the game how the fight ends.</summary>
public sealed class LimbFightRoot : Component
{
    public const string LevelTable = "divivezeri/limbfight/data/levels.txt";

    public Camera sceneCamera = null!;

    /// <summary>None when the interface lies over the screen.</summary>
    public Camera? uiCamera;

    /// <summary>Copied for every hit, and for every last one.</summary>
    public SceneObject hitSound = null!, deathSound = null!;

    [NotStored] public IGameEnter? gameEnter;

    private int levelId, request;
    private SceneObject? levelNode;

    public static LimbFightRoot? myself => Only<LimbFightRoot>.Instance;

    public bool waitForInput { get; private set; }

    public bool failed { get; private set; }

    public bool completed { get; private set; }

    public IEventManager<EventName> eventManager { get; } = EventManagerBuilder.Build<EventName>();

    /// <summary>Its number, its title and the path of its template.</summary>
    public static string[]? FindLevel(EngineObject? table, int level)
    {
        var rows = table is TextAsset { Text: { } text } ? CSVReader.ParseCSV(text) : null;
        if (rows?.Find(row => row[0] == $"{level}") is { Count: >= 3 } found) return [.. found];
        Log.Error(rows is null ? "Could not load the levels.csv" : $"Could not find a level which id is {level}.");
        return null;
    }

    public void LoadLevel(int levelId, Action? onCompleted = null)
    {
        this.levelId = levelId;
        if (gameEnter is null)
        {
            Log.Error("Thie GameEnter is null.");
            return;
        }

        // Of two restarts in one breath only the second one builds a level.
        var mine = ++request;
        gameEnter.Load(LevelTable, table =>
        {
            if (mine != request) return;
            if (FindLevel(table, levelId) is not [_, var title, var path, ..]) gameEnter.OnFailed();
            else gameEnter.Load(path, template =>
            {
                if (mine != request || template == null) return;
                levelNode = Add((SceneObject)template);
                eventManager.DispatchEvent(EventName.LevelLoaded, title);
                onCompleted?.Invoke();
            });
        });
    }

    public void Reset() => eventManager.DispatchEvent(EventName.Restart);

    /// <summary>The film stops, and nobody acts in it any more.</summary>
    public void Pause()
    {
        if (levelNode != null && levelNode.Get<LevelController>() is { } level) level.Pause();
        failed = true;
    }

    protected override void OnCreate() => Only<LimbFightRoot>.Instance = this;

    protected override void OnStart()
    {
        if (sceneCamera == null)
        {
            Log.Error($"{Name} has no {nameof(sceneCamera)}.");
            Enabled = false;
            return;
        }

        eventManager.AddEventListener(EventName.Restart, OnRestart);
        eventManager.AddEventListener<Character>(EventName.WaitForInput, OnWaitForInput);
        eventManager.AddEventListener(EventName.HideUIInput, OnHideUIInput);
        eventManager.AddEventListener(EventName.Failed, OnFailed);
        eventManager.AddEventListener(EventName.Completed, OnCompleted);
        eventManager.AddEventListener(EventName.MainMenu, BackToMainMenu);
        eventManager.AddEventListener(EventName.SpawnHitSound, OnPlayHitSound);
        eventManager.AddEventListener(EventName.SpawnDeathSound, OnPlayDeathSound);
    }

    private void OnRestart()
    {
        if (completed) return;
        waitForInput = false;
        failed = false;
        if (levelNode != null) levelNode.Destroy();
        levelNode = null;
        if (levelId > 0) LoadLevel(levelId);
    }

    private void OnWaitForInput(Character target) => waitForInput = true;

    private void OnHideUIInput() => waitForInput = false;

    private void OnFailed()
    {
        failed = true;
        gameEnter?.OnFailed();
    }

    private void OnCompleted()
    {
        completed = true;
        gameEnter?.OnCompleted();
    }

    private void BackToMainMenu() => gameEnter?.BackToMainMenu();

    private void OnPlayHitSound() => Add(hitSound).SetActive(true);

    private void OnPlayDeathSound() => Add(deathSound).SetActive(true);

    /// <summary>Wherever the root is, it stands where its template does.</summary>
    private SceneObject Add(SceneObject template) => World.Instantiate(template, template.Transform.Position, parent: Transform);
}

/// <summary>What every part of the fight asks of the present one.</summary>
public static class Global
{
    public static IEventManager<EventName>? eventManager => LimbFightRoot.myself is var root && root != null ? root.eventManager : null;

    public static Camera? sceneCamera => LimbFightRoot.myself is var root && root != null ? root.sceneCamera : null;

    public static Camera? uiCamera => LimbFightRoot.myself is var root && root != null ? root.uiCamera : null;
}
