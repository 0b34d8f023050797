namespace RingArena;

/// <summary>A band of archers that never stops, and grows with everybody it meets.</summary>
public sealed class RingArenaEnter : GameEntry<RingArenaEnter>
{
    private static readonly string[] Pieces = ["GameRoot", "UI", Const.O_Ally, Const.O_Crate, Const.O_Robot, Const.O_Buff_Speech, "map"];

    public static string PrefabFullPath(string name) => $"divivezeri/ringarena/prefab/{name.ToLowerInvariant()}.prefab";

    /// <summary>The match is won, and everybody has cheered.</summary>
    public void Finish() => Success();

    protected override void OnEnd(bool won)
    {
        if (!won && GameMgr.Instance is { IsDestroyed: false } game) game.OnGameBackEvent();
    }

    /// <summary>The same for all levels; a row of a table makes them differ.</summary>
    protected override string[] AssetsOf(int level) => [.. Pieces.Select(PrefabFullPath)];

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        var root = base.Begin(world, assets);
        var level = StaticPool.Levels.GetByKey(levelId) ?? throw new InvalidOperationException($"There is no level {levelId}.");
        var screen = world.Instantiate((SceneObject)assets[1], root.Transform);
        var map = world.Instantiate((SceneObject)assets[6], root.Transform);
        map.Get<MapBehaviour>()!.Show(level.Map);
        var game = root.Get<GameMgr>()!;
        game.Init(level, map.Transform, new(world, (SceneObject)assets[2], map.Transform), (SceneObject)assets[3], (SceneObject)assets[4],
            (SceneObject)assets[5]);
        screen.Get<UIPanel>()!.Init(level);
        return root;
    }
}

public static class Const
{
    /// <summary>Half of the field.</summary>
    public const float MapRadiusWalk = 99;

    public const string O_Ally = "Ally", O_Crate = "Crate", O_Robot = "Robot", O_Buff_Speech = "SpeedBuff", O_Arrow = "Arrow", PlayerName = "Player";

    public const int Arrow_Path_Num = 5;

    /// <summary>The player, simple rivals, and hunters.</summary>
    public const int LEVEL_0 = 0, LEVEL_1 = 1, LEVEL_2 = 2;

    /// <summary>Seconds for which a free archer keeps his way.</summary>
    public const float LEVEL_COMMON_MOVE_TIME = 3, LEVEL_COMMON_MOVE_TIME1 = 6;
}

public enum EGameState
{
    Ready,
    Battle,
    Over,
}

public enum AllyState
{
    /// <summary>Belongs to nobody.</summary>
    Default,

    /// <summary>One of a band.</summary>
    Organize,

    Die,
}

public enum EAIType
{
    Simple = 1,
    Normal,
}

public sealed class LevelStaticItem : Kit.LevelStaticItem
{
    public int m_normalCounts;
    public string m_normalRange = "";
    public int m_hardCounts;
    public string m_hardRange = "";
    public int m_whiteCounts, m_map, m_time;

    /// <summary>Simple bands, and how many archers each begins with.</summary>
    public int NormalCounts => m_normalCounts;

    /// <inheritdoc cref="NormalCounts"/>
    public string NormalRange => m_normalRange;

    /// <summary>Hunters, and how many archers each begins with.</summary>
    public int HardCounts => m_hardCounts;

    /// <inheritdoc cref="HardCounts"/>
    public string HardRange => m_hardRange;

    /// <summary>Free archers.</summary>
    public int WhiteCounts => m_whiteCounts;

    /// <summary>The look of the field, from 1 on.</summary>
    public int Map => m_map;

    public int Time => m_time;
}

public sealed class StaticPool : ArenaTables<LevelStaticItem>;

/// <summary>Numbers that hold in all levels.</summary>
public static class GlobalConfig
{
    public static float GetPlayerSpeed() => Of(1);

    public static float GetBuffTime() => Of(2);

    public static float GetBuffAppearTime() => Of(3);

    public static float GetAiSpeed() => Of(4);

    public static float GetBuffSpeed() => Of(5);

    private static float Of(int key) => StaticPool.GlobalConfig.GetByKey(key)!.Param1;
}
