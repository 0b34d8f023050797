namespace ZiredozEdarazEnter;

/// <summary>Shoot bubbles round the corner, let what they hold fall, and catch the cubs that were stuck in between.</summary>
public sealed class ZiredozEdarazEnter : GameEntry<ZiredozEdarazEnter>
{
    public const string Home = "divivezeri/ziredozedaraz/";

    /// <summary>How many level texts there are.</summary>
    public const int levelcount = 105;

    private static readonly (string Path, string Name)[] Templates =
        [("leveleditorbase", "LevelEditorBase"), ("canvasmenu", "CanvasMenu"), ("music", "Music"), ("soundbase", "SoundBase")];

    /// <summary>All texts, from the first opening until the game is closed.</summary>
    private readonly Dictionary<int, string> levelStringDic = [];

    private GameState before;

    /// <summary>What is made during a level hangs below it.</summary>
    public SceneObject? tempInstanceObjects { get; private set; }

    protected override bool HidesWhenSuspended => true;

    protected override object[] ResultOf(bool won) => [0, won, 0];

    public string GetLevelMapText(int level) => levelStringDic[level];

    /// <summary>Makes an object part of what the level has made.</summary>
    public void InsertTempPool(SceneObject made)
    {
        if (tempInstanceObjects != null) made.Transform.SetParent(tempInstanceObjects.Transform);
    }

    /// <summary>Loads something more by its path.</summary>
    public void LoadRes(string path, Action<EngineObject?> done) => Session.Load(path, done);

    /// <param name="score">Only told to the log.</param>
    public void Finish(int score, bool bWin)
    {
        Log.Info($"Finish bWin:{bWin} score:{score}");
        End(bWin);
    }

    public override void Pause()
    {
        if (state == GAME_STATE.PLAYING && World is not null)
        {
            before = GameEvent.GameStatus;
            GameEvent.GameStatus = GameState.Pause;
        }

        base.Pause();
    }

    /// <summary>A shot that was on its way goes on.</summary>
    public override void Resume()
    {
        if (World is not null && GameEvent.GameStatus == GameState.WaitAfterClose) GameEvent.GameStatus = GameState.Playing;
        else if (state == GAME_STATE.PAUSE && World is not null && GameEvent.GameStatus == GameState.Pause) GameEvent.GameStatus = before;
        base.Resume();
    }

    public override void Close()
    {
        levelStringDic.Clear();
        base.Close();
        tempInstanceObjects = null;
    }

    protected override string[] AssetsOf(int level) =>
    [
        Home + "prefabs/playfield.prefab", .. Templates.Select(template => $"{Home}prefabs/{template.Path}.prefab"),
        .. levelStringDic.ContainsKey(level) ? [] : new[] { TextOf(level) },
    ];

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        if (assets.Length > 1 + Templates.Length) levelStringDic[levelId] = ((TextAsset)assets[^1]).Text;
        world.Device.Preferences.Set("OpenLevel", levelId);
        world.Create<GameEvent>("ziredozEdarazManangerObject");
        tempInstanceObjects = world.Create("tempInstanceObjects");
        foreach (var (i, template) in Templates.Index()) world.Instantiate((SceneObject)assets[i + 1]).Name = template.Name;
        // Nobody waits for the other levels.
        foreach (var number in Enumerable.Range(1, levelcount).Where(number => !levelStringDic.ContainsKey(number)))
        {
            LoadRes(TextOf(number), text =>
            {
                if (text is TextAsset found) levelStringDic[number] = found.Text;
            });
        }

        return world.Instantiate((SceneObject)assets[0]);
    }

    private static string TextOf(int level) => $"{Home}csv/{level}.txt";
}
