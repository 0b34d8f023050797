namespace ZizuVere;

/// <summary>Roll snow, build your way with it, and be first at the flag.</summary>
public sealed class ZizuVereEnter : GameEntry<ZizuVereEnter>
{
    /// <summary>Snow throws back so much more light than the ground of a scene is painted with.</summary>
    public const float factor = 3.1383364f;

    /// <summary>What begins again on a reset. Each level says its own number.</summary>
    public int currLevelID
    {
        get => levelId;
        set => levelId = value;
    }

    protected override string[] AssetsOf(int level) => [GetLevelPath.GetPathByID(level), GetABPath_CSV.GetCSVPath()];

    protected override bool CanDoWithout(string path) => path == GetABPath_CSV.GetCSVPath();

    public void Succeed() => End(true);

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        var table = CSVDataLoader.Instance;
        table.Read(assets);
        var level = base.Begin(world, assets);
        // It goes with the world of this opening.
        var light = world.Drawing.Surroundings;
        light.Shade = Brightened(light.Shade);
        light.Bounce = Brightened(light.Bounce);
        // Levels beyond the table keep the numbers of their racers.
        if (table.TryGet(levelId, out var row))
        {
            var race = GameManagerZizuVere.Instance!;
            race.SetPlayerAndEnemyCollectTime(row.PlayerMaxCollectNeedTime, row.RedEnemyMaxCollectNeedTime, row.GreenEnemyMaxCollectNeedTime,
                row.PurpleEnemyMaxCollectNeedTime);
            race.SetPlayerAndEnemyMoveSpeedAndSnowRotate(row.PlayerMoveSpeed, row.RedEnemyMoveSpeed, row.GreenEnemyMoveSpeed,
                row.PurpleEnemyMoveSpeed, row.AllCharacterSnowBallRotateSpeed);
        }

        return level;
    }

    private static Color Brightened(Color light) => new(light.R * factor, light.G * factor, light.B * factor);
}

public static class GetLevelPath
{
    public static string GetPathByID(int id)
    {
        var path = $"divivezeri/zizuvere/prefab/pfscenes/level{(id < 10 ? "0" : "")}{id}.prefab";
        Log.Info(path);
        return path;
    }
}

public static class GetABPath_CSV
{
    public static string GetCSVPath() => "divivezeri/zizuvere/data/levelinfomations.csv";
}
