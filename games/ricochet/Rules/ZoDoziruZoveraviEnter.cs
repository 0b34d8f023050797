namespace ZoDoziruZoveravi;

/// <summary>One ray, many walls: whoever hides from the front is hit from behind.</summary>
public sealed class ZoDoziruZoveraviEnter : GameEntry<ZoDoziruZoveraviEnter>
{
    private const string Home = "divivezeri/zodoziruzoveravi/", Table = Home + "data/zodoziruzoveravidata.csv";

    /// <summary>Texts that the host may give before it opens a level, in place of those of the level: its name, its goal, a hint.</summary>
    public string s_levelInfo { get; private set; } = "";

    public string s_commInfo { get; private set; } = "";

    public string s_specialInfo { get; private set; } = "";

    public void InitInfo(string levelInfo, string commInfo, string specialInfo)
    {
        s_levelInfo = levelInfo;
        s_commInfo = commInfo;
        s_specialInfo = specialInfo;
    }

    protected override string[] AssetsOf(int level) =>
        [$"{Home}prefab/levelprefab/levelenter_{level}.prefab", .. CSVDataLoader.Instance.Missing(Table)];

    protected override bool CanDoWithout(string path) => path == Table;

    /// <summary>The table comes first: the level asks it how many rays there are.</summary>
    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        CSVDataLoader.Instance.Read(assets);
        world.Layers.SetTouch(12, 14, false);
        return base.Begin(world, assets);
    }
}
