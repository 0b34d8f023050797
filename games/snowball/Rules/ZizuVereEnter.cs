namespace ZizuVere;

/// <summary>Roll snow, build your way with it, and be first at the flag.</summary>
public sealed class ZizuVereEnter : GameEntry<ZizuVereEnter>
{
    protected override string[] AssetsOf(int level) => [GetLevelPath.GetPathByID(level), GetABPath_CSV.GetCSVPath()];

    public void Succeed() => End(true);

    /// <summary>The racers' numbers are there before they start.</summary>
    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        if (CSVDataLoader.Instance.CSVDataList.Count == 0) CSVDataLoader.Instance.LoadCSVData((TextAsset)assets[1]);
        return base.Begin(world, assets);
    }
}

public static class GetLevelPath
{
    public static string GetPathByID(int id) => $"divivezeri/zizuvere/prefab/pfscenes/level{(id < 10 ? "0" : "")}{id}.prefab";
}

public static class GetABPath_CSV
{
    public static string GetCSVPath() => "divivezeri/zizuvere/data/levelinfomations.csv";
}
