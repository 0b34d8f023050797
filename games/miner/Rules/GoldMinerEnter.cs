using ZaviZaror;

/// <summary>A hook swings over a mine. One tap, and up comes whatever it meets first.</summary>
public sealed class GoldMinerEnter : GameEntry<GoldMinerEnter>
{
    private const string Screen = TemplateConfig.Folder + "gamepanel.prefab", Loading = TemplateConfig.Folder + "pploading.prefab";

    private static readonly PerGame<Store> Things = new(() => new());

    protected override bool LoadsMore => true;

    /// <summary>Gets whatever the game needs on its way. What has come once is there at once.</summary>
    public void resourceLoader(string path, Action<EngineObject?> done) => Things.Value.Get(path, done);

    protected override string[] AssetsOf(int level) => [TemplateConfig.Folder + "goldminerenter.prefab", Screen, Loading];

    /// <summary>Leads to another level without asking the host.</summary>
    public void GoTo(int level)
    {
        levelId = Math.Max(1, level);
        Reset();
    }

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        var root = world.Instantiate((SceneObject)assets[0]);
        // It must be at hand while others are awaited.
        Things.Value.Keep(Loading, assets[2]);
        GI.Data.Level = levelId;
        InitConfig();
        world.Instantiate((SceneObject)assets[1], root.Transform);
        GI.SceneCtrl.CurScene!.Init();
        new GameScene().Init();
        return root;
    }

    /// <summary>Covers the game as long as much of it is still on its way.</summary>
    public void ShowLoading() => resourceLoader(Loading, asset =>
    {
        if (asset is not SceneObject template || gameObj == null) return;
        var made = World.Current.Instantiate(template, gameObj.Transform);
        made.Get<PPLoadingPanel>()!.SetLodingEndDelegate(() => made.Destroy());
    });

    public void InitConfig()
    {
        SummaryLevelConfig.LoadSummaryConfig();
        OreConfig.LoadOreConfig();
    }

    private sealed class Store
    {
        private readonly Dictionary<string, EngineObject> there = [];
        private readonly Dictionary<string, Action<EngineObject?>> awaited = [];

        public void Keep(string path, EngineObject asset) => there[path] = asset;

        public void Get(string path, Action<EngineObject?> done)
        {
            if (there.TryGetValue(path, out var known)) done(known);
            else if (awaited.ContainsKey(path)) awaited[path] += done;
            else
            {
                awaited[path] = done;
                Instance.Session.Load(path, asset =>
                {
                    // What did not come may come when it is asked for again.
                    if (asset != null) there[path] = asset;
                    if (awaited.Remove(path, out var waiting)) waiting(asset);
                });
            }
        }
    }
}
