namespace Kit;

/// <summary>What a game knows of a level; each game adds members named like the columns of its table.</summary>
public abstract class LevelStaticItem
{
    public int m_selfIndex;
    public int m_id;

    /// <summary>Its place in the table, from 0.</summary>
    public int SelfIndex
    {
        get => m_selfIndex;
        set => m_selfIndex = value;
    }

    public int Id => m_id;
}

/// <summary>A table with a line for each level: names, three lines of notes, then data; its first two columns are notes as well.</summary>
public sealed class LevelStatic<T> where T : LevelStaticItem, new()
{
    private readonly List<T> rows;
    private readonly Dictionary<int, T> byId = [];

    public LevelStatic(byte[] table)
    {
        rows = CsvUtil.LoadObjects<T>(table, CsvUtil.CreateConfig(true, 0, 4, 2));
        foreach (var (place, row) in rows.Index())
        {
            row.SelfIndex = place;
            byId.Add(row.Id, row);
        }
    }

    public int Count => rows.Count;

    /// <summary>By its place; null where there is none.</summary>
    public T? Get(int index) => rows.ElementAtOrDefault(index);

    public T? GetByKey(int id) => byId.GetValueOrDefault(id);
}

/// <summary>Holds the table of a game as long as the game lives. Each game derives its own, to be put on its root.</summary>
public abstract class StaticPool<T> : ComponentSingleton<StaticPool<T>> where T : LevelStaticItem, new()
{
    public TextAsset mLevelObj = null!;

    public static LevelStatic<T> Levels => Instance!.levels;

    private LevelStatic<T> levels = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        levels = new(mLevelObj.Bytes);
    }
}
