namespace Kit;

/// <summary>One of the numbers of an arena that hold in all its levels.</summary>
public sealed class GlobalConfigStaticItem : LevelStaticItem
{
    public int m_param1;
    public string m_param2 = "";
    public string m_desc = "";

    public int Param1 => m_param1;

    /// <summary>Two numbers with # between them.</summary>
    public string Param2 => m_param2;

    public string Desc => m_desc;

    public (int From, int To) Range => ArenaTables.RangeOf(m_param2);
}

/// <summary>How a kind of rival thinks; its number is that of the kind.</summary>
public sealed class RobotStaticItem : LevelStaticItem
{
    public string m_type = "";
    public int m_speed;
    public string m_param1 = "", m_param2 = "", m_param3 = "";
    public int m_param4;
    public string m_param5 = "";
    public int m_param6, m_param7;

    public string Type => m_type;
    public int Speed => m_speed;

    /// <summary>In how many of a hundred cases it strolls, fetches something, or goes to the nearest rival.</summary>
    public string Param1 => m_param1;

    /// <summary>Seconds of a stroll.</summary>
    public string Param2 => m_param2;

    /// <summary>Seconds on the way to a rival.</summary>
    public string Param3 => m_param3;

    /// <summary>So near a rival is hunted.</summary>
    public int Param4 => m_param4;

    /// <summary>Seconds of a hunt.</summary>
    public string Param5 => m_param5;

    /// <summary>Seconds of rest after the player was hunted.</summary>
    public int Param6 => m_param6;

    /// <summary>In how many of a hundred cases it fetches the better one of two kinds of things.</summary>
    public int Param7 => m_param7;
}

/// <summary>The tables of an arena: levels, rivals, and what holds everywhere. Each game derives its own.</summary>
public abstract class ArenaTables<T> : StaticPool<T> where T : LevelStaticItem, new()
{
    public TextAsset globalConfigObj = null!, robotObj = null!;

    public static LevelStatic<GlobalConfigStaticItem> GlobalConfig => Get<LevelStatic<GlobalConfigStaticItem>>();
    public static LevelStatic<RobotStaticItem> Robots => Get<LevelStatic<RobotStaticItem>>();

    protected override void OnCreate()
    {
        base.OnCreate();
        Register(new LevelStatic<GlobalConfigStaticItem>(globalConfigObj.Bytes));
        Register(new LevelStatic<RobotStaticItem>(robotObj.Bytes));
    }
}

public static class ArenaTables
{
    /// <summary>"2#5" is 2 and 5.</summary>
    public static (int From, int To) RangeOf(string text)
    {
        var numbers = NumbersOf(text);
        return (numbers[0], numbers[^1]);
    }

    public static int[] NumbersOf(string text) => [.. text.Split('#').Select(int.Parse)];

    /// <summary>A table as it is read: two columns of notes, the names, three lines of notes, and the rows.</summary>
    public static TextAsset Write(string names, params IEnumerable<string> rows) =>
        new(string.Join('\n', [$"#,#,{names}", "", "", "", .. rows.Select(row => $",,{row}")]));
}
