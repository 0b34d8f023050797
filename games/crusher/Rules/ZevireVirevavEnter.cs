namespace ZevireVirevav;

/// <summary>Steer a saw on a jointed arm through a building until no block is left standing, before the fuel runs out.</summary>
public sealed class ZevireVirevavEnter : Singleton<ZevireVirevavEnter>, IFTinyNet
{
    private const float LongestFrame = 1 / 3f;
    private const float UsualLongestFrame = 0.1f;

    /// <summary>The loudness of the music; the host may set it.</summary>
    public static float bgmVolume;

    private string prompt1 = "点击屏幕,移动破碎机左侧燃油耗尽前拆除全部建筑";
    private string prompt2 = "关卡";

    /// <summary>How to play. The host may replace it, but not by nothing.</summary>
    public string promptStr1
    {
        get => prompt1;
        set => prompt1 = value == "" ? prompt1 : value;
    }

    /// <summary>The word before the number of the level.</summary>
    public string promptStr2
    {
        get => prompt2;
        set => prompt2 = value == "" ? prompt2 : value;
    }

    /// <summary>Null until the host has given it out.</summary>
    public GameDataDemo? originData { get; private set; }

    /// <summary>What a level can ask for, by name.</summary>
    public Dictionary<string, Action>? btnLables { get; private set; }

    protected override string[] AssetsOf(int level) => [$"divivezeri/zevirevirevav/prefab/levelcomponents/level{level}.prefab"];

    public override void Open(int levelId, GameLoader loader, GameMessager messager)
    {
        GetData();
        SetData();
        base.Open(levelId, loader, messager);
    }

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        SetProjectSetting();
        var level = base.Begin(world, assets);
        btnLables = new(LevelActions()) { ["Success"] = Success };
        level.Get<LevelEnter>()!.Init(levelId, btnLables);
        return level;
    }

    /// <summary>Asks the host for the record, which may come later.</summary>
    public GameDataDemo? GetData()
    {
        if (NetGetter is not null) ReadRecord<GameDataDemo>(Take);
        return originData;

        void Take(GameDataDemo record)
        {
            originData = record;
            Log.Info($"level1={record.level1},level2={record.level2}");
        }
    }

    public void SetData()
    {
        if (originData is not null) WriteRecord(originData);
    }

    /// <summary>The arm reaches through the blocks; only its saw touches them.</summary>
    public void SetProjectSetting() => Use(LongestFrame, false);

    public void RecoverProjectSetting() => Use(UsualLongestFrame, true);

    /// <summary>In the game's own world, so that nothing of it is left when the game is closed.</summary>
    private void Use(float longestFrame, bool armTouches)
    {
        if (World is not { } world) return;
        world.Clock.LongestFrame = longestFrame;
        world.Layers.SetTouch(NameCode.LayerL13, NameCode.LayerL16, armTouches);
        world.Layers.SetTouch(NameCode.LayerL12, NameCode.LayerL16, armTouches);
    }
}

public abstract class Singleton<T> : GameEntry<T> where T : Singleton<T>, new();

/// <summary>What is remembered of a player: 1 for each of the first levels that was once played to an end.</summary>
public sealed class GameDataDemo
{
    public int level1;
    public int level2;
}
