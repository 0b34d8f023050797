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

/// <summary>A table that a <see cref="StaticPool{T}"/> can hold.</summary>
public interface IStatic
{
    /// <summary>Makes its records ready to be looked up.</summary>
    void Parse();
}

/// <summary>A table with a line for each level: names, three lines of notes, then data; its first two columns are notes as well.</summary>
public sealed class LevelStatic<T>(byte[] table) : IStatic where T : LevelStaticItem, new()
{
    private readonly List<T> m_datas = CsvUtil.LoadObjects<T>(table, CsvUtil.CreateConfig(true, 0, 4, 2));
    private readonly Dictionary<int, T> m_mapItem = [];

    /// <summary>0 until it is parsed.</summary>
    public int Count { get; private set; }

    public void Parse()
    {
        Count = m_datas.Count;
        foreach (var (place, row) in m_datas.Index())
        {
            row.SelfIndex = place;
            m_mapItem.Add(row.Id, row);
        }
    }

    /// <summary>By its place; null where there is none.</summary>
    public T? Get(int index) => index >= 0 && index < Count ? m_datas[index] : null;

    public T? GetByKey(int key) => m_mapItem.GetValueOrDefault(key);
}

/// <summary>Holds the tables of a game as long as the game lives. Each game derives its own, to be put on its root.</summary>
public abstract class StaticPool<T> : ComponentSingleton<StaticPool<T>> where T : LevelStaticItem, new()
{
    public TextAsset mLevelObj = null!;

    private readonly Dictionary<Type, IStatic> m_mapInstance = [];

    public static LevelStatic<T> Levels => Get<LevelStatic<T>>();

    /// <summary>A table that was registered before.</summary>
    public static new TTable Get<TTable>() where TTable : IStatic => (TTable)Instance!.m_mapInstance[typeof(TTable)];

    public void Register<TTable>(TTable instance) where TTable : IStatic
    {
        instance.Parse();
        m_mapInstance.Add(typeof(TTable), instance);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Register(new LevelStatic<T>(mLevelObj.Bytes));
    }
}
