namespace RurireziVodevezod;

/// <summary>From tower to tower: pull back, let go, and see whose hat it was.</summary>
public sealed class RurireziVodevezodEnter : GameEntry<RurireziVodevezodEnter>, IFTinyNet
{
    private const string Home = "divivezeri/rurirezivodevezod/prefab/levelcomponents/";

    /// <summary>What the signs of the game say; a client may write others.</summary>
    public static string LevelTitle = "关卡", HeadTip = "爆头", RoleTip = "玩家", MeterTip = "米", LastTip = "最后一击",
        OkTip = "好的", BattleTip = "决战", ForceTip = "力度", AngleTip = "角度";

    /// <summary>By the number of a role; these too.</summary>
    public static string[] RoleNameList = ["我叫好哇噻", "左手画条龙", "穷的只剩钱", "安全区扛把子", "骑猪去兜风"];

    public void Finish() => End(true);

    protected override string[] AssetsOf(int level) => [Home + "games.prefab", $"{Home}level{level}.prefab"];

    /// <summary>What all duels share holds the level.</summary>
    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        var game = world.Instantiate((SceneObject)assets[0]);
        var level = world.Instantiate((SceneObject)assets[1], game.Transform);
        game.Get<RurireziVodevezodLevelEnter>()!.Init(levelId, level);
        return game;
    }
}
