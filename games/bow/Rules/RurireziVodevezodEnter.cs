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

    /// <summary>What the buttons of a duel can ask for, by name.</summary>
    public Dictionary<string, Action> btnLables { get; private set; } = [];

    public void Finish() => End(true);

    protected override bool LeavingWins => true;

    protected override string[] AssetsOf(int level) => [Home + "games.prefab", $"{Home}level{level}.prefab"];

    /// <summary>What all duels share holds the level.</summary>
    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        // Shots don't meet each other, and fly through whoever throws them.
        foreach (var other in new[] { Weapon.Layer, Role.Layer, Role.FloorLayer }) world.Layers.SetTouch(Weapon.Layer, other, false);
        var game = world.Instantiate((SceneObject)assets[0]);
        btnLables = LevelActions();
        btnLables["Finish"] = Finish;
        game.Get<RurireziVodevezodLevelEnter>()!.Init(levelId, btnLables, (SceneObject)assets[1]);
        return game;
    }
}
