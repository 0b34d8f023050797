namespace DuZhuTa;

/// <summary>Surround a thief with officers before he reaches a way out of town.</summary>
public sealed class DuZhuTaEnter : GameEntry<DuZhuTaEnter>
{
    private string level = "Level: ";
    private string str = "Help the police catch the theif！";

    /// <summary>Before the number of the level. An empty text changes nothing.</summary>
    public string strLevel
    {
        get => level;
        set => level = value == "" ? level : value;
    }

    /// <summary>The title. An empty text changes nothing.</summary>
    public string strstr
    {
        get => str;
        set => str = value == "" ? str : value;
    }

    /// <summary>What a level can ask for, by name.</summary>
    public Dictionary<string, Action>? btnLable { get; private set; }

    protected override string[] AssetsOf(int level) => [$"divivezeri/duzhuta/prefab/levelcomponents/level{level}.prefab"];

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        var root = base.Begin(world, assets);
        btnLable = new(LevelActions()) { ["Success"] = Success };
        root.Get<LevelEnter>()!.Init(levelId, btnLable);
        return root;
    }
}
