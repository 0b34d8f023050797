namespace RescueLine;

public sealed class LevelStaticItem : Kit.LevelStaticItem
{
    public string m_description = "";
    public string m_levelName = "";
    public int m_time;

    public string Description => m_description;

    /// <summary>The name of its template.</summary>
    public string LevelName => m_levelName;

    /// <summary>Seconds from the finished line to the end.</summary>
    public int Time => m_time;
}

/// <summary>Holds the tables of the game while it is open.</summary>
public sealed class StaticPool
{
    private static StaticPool? s_instance;

    private readonly Dictionary<Type, IStatic> mMapInstance = [];

    public StaticPool() => s_instance = this;

    /// <summary>A table that is read again takes the place of the old one.</summary>
    public static void Register<T>(T instance) where T : IStatic
    {
        instance.Parse();
        (s_instance ?? new()).mMapInstance[typeof(T)] = instance;
    }

    public static T Get<T>() where T : IStatic => (T)(s_instance ?? new()).mMapInstance[typeof(T)];

    public static void Clear() => s_instance = null;
}
