namespace VoduduvIdevar;

/// <summary>A soft snake climbs to the cake, as high as what lies behind it can hold.</summary>
public sealed class VoduduvIdevarEnter : GameEntry<VoduduvIdevarEnter>, IFTinyNet
{
    private const string Home = "divivezeri/voduduvidevar/", Table = Home + "data/voduduvidevardata.csv";

    private string str1 = "帮助小蛇到达终点", str2 = "吃到足够的食物小蛇可以飞行", str3 = "滑动手指开始移动";

    /// <summary>Kept for hosts, which set it for all their games. This one plays its song as it is.</summary>
    public static float bgmVolume = 1;

    public string promptStr1 { get => str1; set => Take(ref str1, value); }

    public string promptStr2 { get => str2; set => Take(ref str2, value); }

    public string promptStr3 { get => str3; set => Take(ref str3, value); }

    /// <summary>The host has words of its own for the first lesson.</summary>
    public bool HasPrompts { get; private set; }

    public void Finish() => End(true);

    protected override string[] AssetsOf(int level) =>
        [$"{Home}prefab/levelprefabs/levelenter_{level}.prefab", .. CSVDataLoader.Instance.Missing(Table)];

    protected override bool CanDoWithout(string path) => path == Table;

    /// <summary>The table comes first: the snake asks it how much it has to eat.</summary>
    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        CSVDataLoader.Instance.Read(assets);
        // The parts of a snake pass through each other.
        world.Layers.SetTouch(Snake.HeadLayer, Snake.BodyLayer, false);
        world.Layers.SetTouch(Snake.BodyLayer, Snake.BodyLayer, false);
        return base.Begin(world, assets);
    }

    private void Take(ref string text, string value)
    {
        if (value == "") return;
        text = value;
        HasPrompts = true;
    }
}
