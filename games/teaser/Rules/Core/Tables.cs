/*
 * Reads game tables from SQLite files and keeps the game's records in local JSON files. SQLite
 * shares one read-only connection for each path and holds one statement at a time;
 * SQLiteStaticReader builds its queries and walks through rows and columns. StaticPool and
 * DataPool create one object per class on first request and register it through Reading before it
 * loads, so that it can be asked for meanwhile. A DataPool record gets its defaults from Init,
 * then takes the stored values, and CheckSerialize writes it back once it is marked dirty.
 */
using System.Text.Json;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;
using SQLitePCL;

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.ExSQLite;

/// <summary>
/// A database that is only read, with one query at a time. All who read the same file share it. It opens itself again when it was closed meanwhile.
/// </summary>
public sealed class SQLite
{
    public const int SQLITE_OPEN_READONLY = raw.SQLITE_OPEN_READONLY;

    // What its calls answer.
    public const int SQLITE_OK = 0, SQLITE_ERROR = 1, SQLITE_INTERNAL = 2, SQLITE_PERM = 3, SQLITE_ABORT = 4, SQLITE_BUSY = 5, SQLITE_LOCKED = 6,
        SQLITE_NOMEM = 7, SQLITE_READONLY = 8, SQLITE_INTERRUPT = 9, SQLITE_IOERR = 10, SQLITE_CORRUPT = 11, SQLITE_NOTFOUND = 12, SQLITE_FULL = 13,
        SQLITE_CANTOPEN = 14, SQLITE_PROTOCOL = 15, SQLITE_EMPTY = 16, SQLITE_SCHEMA = 17, SQLITE_TOOBIG = 18, SQLITE_CONSTRAINT = 19,
        SQLITE_MISMATCH = 20, SQLITE_MISUSE = 21, SQLITE_NOLFS = 22, SQLITE_AUTH = 23, SQLITE_FORMAT = 24, SQLITE_RANGE = 25, SQLITE_NOTADB = 26,
        SQLITE_ROW = 100, SQLITE_DONE = 101;

    /// <summary>
    /// Keyed by the path just as the caller wrote it, so two spellings of one file give two
    /// connections.
    /// </summary>
    private static readonly PerGame<Dictionary<string, SQLite>> All = new(() => []);

    /// <summary>Would leave files elsewhere, or let a text stand in for a part of the library itself.</summary>
    private static readonly HashSet<string> Forbidden = new(StringComparer.OrdinalIgnoreCase) { "temp_store_directory", "fts3_tokenizer" };

    private readonly string m_pathOrName;

    /// <summary>What it holds, if it is no file.</summary>
    private byte[]? m_content;

    /// <summary>
    /// Null while closed or paused. The object itself stays usable, as Prepare opens it again
    /// unless it is paused.
    /// </summary>
    private sqlite3? m_sqlite;
    private sqlite3_stmt? m_stmt;
    private bool m_isPause;

    /// <summary>
    /// The native library must be set up before the first raw call, and a static constructor runs
    /// ahead of any use of the class.
    /// </summary>
    static SQLite() => Batteries_V2.Init();

    private SQLite(string pathOrName) => m_pathOrName = pathOrName;

    /// <summary>Null when it cannot be opened.</summary>
    public static SQLite? Create(string pathOrName)
    {
        // A known one is returned even if it is closed at the moment; its next Prepare opens it.
        if (All.Value.TryGetValue(pathOrName, out var known)) return known;
        var made = new SQLite(pathOrName);
        // Failures are not remembered, so the next call tries again.
        return made.Init() ? All.Value[pathOrName] = made : null;
    }

    /// <summary>For one that the disk does not take: it is read from memory.</summary>
    internal static void Offer(string pathOrName, byte[] content)
    {
        var made = new SQLite(pathOrName) { m_content = content };
        // Replaces any entry of the same name; those who hold the old object keep using that one.
        if (made.Init()) All.Value[pathOrName] = made;
    }

    public bool Init()
    {
        var path = m_content is null ? FileUtils.Instance.FullPathForFilename(m_pathOrName) : ":memory:";
        // A file that is not found ends here without a warning, unlike one that fails to open.
        if (path == "") return false;
        var result = raw.sqlite3_open_v2(path, out var opened, SQLITE_OPEN_READONLY, null);
        if (result == SQLITE_OK && m_content is not null) result = Fill(opened, m_content);
        if (result == SQLITE_OK)
        {
            // Scripts write queries, too. Those could open any other file of the player, and write some.
            raw.sqlite3_set_authorizer(opened, (_, action, setting, function, _, _) =>
                action == raw.SQLITE_ATTACH || Forbidden.Contains(setting ?? "") || Forbidden.Contains(function ?? "") ? raw.SQLITE_DENY : SQLITE_OK, null);
            // Set last, so that no query reaches a connection before its authorizer is in place.
            m_sqlite = opened;
            return true;
        }

        // SQLite may hand out a handle even when opening fails, and that one has to be released as
        // well.
        opened?.Dispose();
        Log.Warn($"SQLite can not open {m_pathOrName}");
        return false;
    }

    /// <param name="values">For the question marks in the query.</param>
    public int Prepare(string szSQL, params ReadOnlySpan<string> values)
    {
        // Ends the query before, whoever began it. Two readers of the same file therefore cannot
        // walk through rows in turns.
        Finalized();
        // A closed database is opened here on demand, a paused one is not.
        if (m_sqlite is null && (m_isPause || !Init())) return raw.SQLITE_MISUSE;
        var result = raw.sqlite3_prepare_v2(m_sqlite, szSQL, out m_stmt);
        if (result != SQLITE_OK) m_stmt = null;
        // SQLite counts parameters from 1, so values[0] fills the first question mark. The first
        // failure ends the loop and becomes the result.
        for (var i = 0; i < values.Length && result == SQLITE_OK; i++) result = raw.sqlite3_bind_text(m_stmt, i + 1, values[i]);
        return Tell(result);
    }

    /// <summary>
    /// Answers SQLITE_ROW while there are rows and SQLITE_DONE after the last.
    /// </summary>
    public int Step() => m_stmt is null ? raw.SQLITE_MISUSE : Tell(raw.sqlite3_step(m_stmt));

    public int ColumnCount() => m_stmt is null ? 0 : raw.sqlite3_column_count(m_stmt);

    public int ColumnInt(int index) => m_stmt is null ? 0 : raw.sqlite3_column_int(m_stmt, index);

    public double ColumnDouble(int index) => m_stmt is null ? 0 : raw.sqlite3_column_double(m_stmt, index);

    public long ColumnLong(int index) => m_stmt is null ? 0 : raw.sqlite3_column_int64(m_stmt, index);

    public string? ColumnText(int index) => m_stmt is null ? null : raw.sqlite3_column_text(m_stmt, index).utf8_to_string();

    /// <summary>
    /// Unlike Prepare, this does not open a closed database.
    /// </summary>
    public int Excute(string szSQL) => m_sqlite is null ? raw.SQLITE_MISUSE : raw.sqlite3_exec(m_sqlite, szSQL);

    public void Finalized()
    {
        m_stmt?.Dispose();
        m_stmt = null;
    }

    public void Dispose()
    {
        // The statement belongs to the connection and goes first. The entry in All and any content
        // in memory stay, which is what makes opening again possible.
        Finalized();
        m_sqlite?.Dispose();
        m_sqlite = null;
    }

    public void Close()
    {
        Dispose();
        // Also forgets the name, so the next Create makes a new object.
        All.Value.Remove(m_pathOrName);
    }

    public void Pause()
    {
        Dispose();
        // Keeps Prepare from opening the file until Resume is called.
        m_isPause = true;
    }

    public void Resume()
    {
        // Only a paused one is opened; doing it to an open one would replace its living
        // connection.
        if (m_isPause) Init();
        m_isPause = false;
    }

    public static void PauseAll() => Each(database => database.Pause());

    public static void ResumAll() => Each(database => database.Resume());

    public static void CloseAll()
    {
        Each(database => database.Dispose());
        All.Value.Clear();
    }

    /// <summary>
    /// Only forgets the name. The connection stays open for those who hold it.
    /// </summary>
    public static void RemoveSingleDB(string db) => All.Value.Remove(db);

    /// <summary>A damaged database would look like an empty one.</summary>
    private int Tell(int result)
    {
        if (result is not (SQLITE_OK or SQLITE_ROW or SQLITE_DONE))
            Log.Warn($"SQLite can not read {m_pathOrName}: {raw.sqlite3_errmsg(m_sqlite).utf8_to_string()}");
        return result;
    }

    private static int Fill(sqlite3 opened, byte[] content)
    {
        const int flags = raw.SQLITE_DESERIALIZE_FREEONCLOSE | raw.SQLITE_DESERIALIZE_READONLY;
        // The flags let SQLite free this memory itself, so it has to come from SQLite's own
        // allocator and must not be freed here.
        var copy = raw.sqlite3_malloc(content.Length);
        System.Runtime.InteropServices.Marshal.Copy(content, 0, copy, content.Length);
        return raw.sqlite3_deserialize(opened, "main", copy, content.Length, content.Length, flags);
    }

    private static void Each(Action<SQLite> action)
    {
        foreach (var database in All.Value.Values.ToArray()) action(database);
    }
}

/// <summary>Reads the rows of a table one after another, and the columns of a row.</summary>
public sealed class SQLiteStaticReader
{
    private readonly Dictionary<string, string> m_comboKey = [];
    private SQLite? m_sqlite;
    /// <summary>
    /// The next column to read and the number of columns. When both are equal, the row is used up
    /// or there is none.
    /// </summary>
    private int m_columnIndex, m_columnCount;
    private string m_curTableName = "";

    public static SQLiteStaticReader? Create(string pathOrName)
    {
        var made = new SQLiteStaticReader();
        return made.Init(pathOrName) ? made : null;
    }

    public bool Init(string pathOrName) => (m_sqlite = SQLite.Create(pathOrName)) is not null;

    public void Close()
    {
        // Closes the shared connection, so other readers of the same file lose their running
        // query, too.
        m_sqlite?.Close();
        m_sqlite = null;
    }

    /// <summary>
    /// Only remembers the name for GetTableRowCount; whether the table exists shows when it is
    /// queried.
    /// </summary>
    public bool OpenTable(string tableName)
    {
        if (m_sqlite is null) return false;
        m_sqlite.Finalized();
        m_columnCount = 0;
        m_curTableName = tableName;
        return true;
    }

    public int GetTableRowCount() => Prepare($"select count(*) from {Name(m_curTableName)};") && ReadNextRow() ? m_sqlite!.ColumnInt(0) : 0;

    /// <param name="index">From 0 on.</param>
    public bool ReadAtIndex(string tableName, int index) => Prepare($"select rowid, * from {Name(tableName)} where rowid = ?;", $"{index + 1}")
        && ReadNextRow();

    /// <summary>Some rows from a place on, to be read one by one.</summary>
    public bool PreReadAtIndex(string tableName, int index, int num) =>
        Prepare($"select rowid, * from {Name(tableName)} where rowid >= ? and rowid <= ?;", $"{index + 1}", $"{index + 1 + num}");

    /// <summary>
    /// Already stands on the first match when it answers true. The value is bound as text, which
    /// SQLite converts where the column has a numeric affinity.
    /// </summary>
    public bool ReadByKey(string tableName, string keyName, string keyValue) =>
        Prepare($"select rowid, * from {Name(tableName)} where {Name(keyName)} = ?;", keyValue) && ReadNextRow();

    /// <summary>All rows with these values, to be read one by one.</summary>
    public bool ReadByComboKey(string tableName, Dictionary<string, string> keyValueTable) => keyValueTable.Count > 0 && Prepare(
        $"select rowid, * from {Name(tableName)} where {string.Join(" and ", keyValueTable.Keys.Select(key => $"{Name(key)} = ?"))};",
            [.. keyValueTable.Values]);

    public void AddComboKey(string key, string value) => m_comboKey[key] = value;

    public void ClearComboKey() => m_comboKey.Clear();

    public bool ReadByComboKeyEnd(string tableName)
    {
        // True means that the query is ready, not that a row exists; ReadNextRow tells that. With
        // a=1 and b=2 the condition is "a" = ? and "b" = ?, filled in the same order. The keys are
        // used up either way, and without keys nothing is asked.
        var found = ReadByComboKey(tableName, m_comboKey);
        m_comboKey.Clear();
        return found;
    }

    public bool ReadNextRow()
    {
        var isThere = m_sqlite?.Step() == SQLite.SQLITE_ROW;
        // After the last row the index is put at the end, so the column methods answer their
        // defaults.
        m_columnIndex = isThere ? 0 : m_columnCount;
        return isThere;
    }

    /// <summary>The number of the row, before any of its columns was read; -1 where there is none.</summary>
    public int GetRow() => m_columnIndex == 0 && Next() is { } place ? m_sqlite!.ColumnInt(place) : -1;

    /// <summary>
    /// The row queries select rowid first. Call GetRow before the columns to step over it, or the
    /// first value read is the number of the row.
    /// </summary>
    public int NextIntColumn() => Next() is { } place ? m_sqlite!.ColumnInt(place) : 0;

    public double NextDoubleColumn() => Next() is { } place ? m_sqlite!.ColumnDouble(place) : 0;

    public long NextLongColumn() => Next() is { } place ? m_sqlite!.ColumnLong(place) : 0;

    public string NextTextColumn() => (Next() is { } place ? m_sqlite!.ColumnText(place) : null) ?? "";

    public int ColumnCount() => m_sqlite?.ColumnCount() ?? 0;

    /// <summary>
    /// Moves on by one at each call, so columns have to be read in the order of the table, and each
    /// just once.
    /// </summary>
    private int? Next() => m_sqlite is null || m_columnIndex >= m_columnCount ? null : m_columnIndex++;

    private bool Prepare(string query, params ReadOnlySpan<string> values)
    {
        if (m_sqlite is null || m_sqlite.Prepare(query, values) != SQLite.SQLITE_OK) return false;
        m_columnCount = m_sqlite.ColumnCount();
        return true;
    }

    /// <summary>
    /// Makes an identifier that SQLite takes literally: a"b becomes "a""b". Names cannot be bound
    /// like values, hence the quoting.
    /// </summary>
    private static string Name(string name) => $"\"{name.Replace("\"", "\"\"")}\"";
}

/// <summary>A table that is read once.</summary>
public interface IStatic
{
    /// <summary>
    /// Runs when the object is already registered, so tables that refer to each other find one
    /// another.
    /// </summary>
    void Parse();
}

/// <summary>The tables of the game, by their classes.</summary>
public sealed class StaticPool
{
    private static readonly PerGame<StaticPool?> One = new();

    private readonly Dictionary<Type, IStatic> m_mapInstance = [];

    public static StaticPool GetInstance() => One.Value ??= new();

    public static T Get<T>() where T : IStatic, new()
    {
        var all = GetInstance().m_mapInstance;
        if (all.TryGetValue(typeof(T), out var known)) return (T)known;
        var made = new T();
        all.Read(made, made.Parse);
        return made;
    }

    /// <summary>
    /// Drops all parsed tables; the next Get parses them anew.
    /// </summary>
    public void destory() => One.Value = null;
}

internal static class Reading
{
    /// <summary>What is read may ask for itself. One that fails is read again by the next who asks.</summary>
    public static void Read<T>(this Dictionary<Type, T> all, T made, Action read) where T : notnull
    {
        // Registered before reading: if A asks for B while it is read and B asks for A, B gets the
        // unfinished A instead of an endless recursion.
        all[made.GetType()] = made;
        try
        {
            read();
        }
        catch
        {
            all.Remove(made.GetType());
            throw;
        }
    }
}

public interface IData
{
    /// <summary>
    /// Sets the defaults. For a stored record this runs before its file is read, so the file wins.
    /// </summary>
    void Init();
}

/// <summary>A record that is kept in a file of its own, and written again whenever it has changed.</summary>
public abstract class ISerializableData : IData
{
    /// <summary>What a record works out from its fields is not kept.</summary>
    private static readonly JsonSerializerOptions Style = new(ResourceLoad.Style) { IgnoreReadOnlyProperties = true };

    /// <summary>
    /// Written with the record and compared before any stored value is taken.
    /// </summary>
    public int _dataVersion;

    private string? _filePath;

    [System.Text.Json.Serialization.JsonIgnore]
    public bool IsDataDirty { get; set; }

    /// <summary>
    /// Worked out once and kept, so GetFileMark must give its final answer before the path is first
    /// used.
    /// </summary>
    public string filePath => _filePath ??= $"{ResourceLoad.GetLocalDataPath()}/{GetType().Namespace}/{GetType().Name}_{GetFileMark()}.local";

    public abstract void Init();

    /// <summary>
    /// A file with any other number is ignored and the values from Init stay. Change it when stored
    /// fields can no longer be read as before.
    /// </summary>
    public virtual int GetDataVersion() => 20210715;

    public virtual string GetFileMark() => "";

    public virtual void Serialize()
    {
        _dataVersion = GetDataVersion();
        var isSaved = Try(() => ResourceLoad.SaveFile(JsonSerializer.SerializeToUtf8Bytes(this, GetType(), Style), filePath));
        // After a failed write the record stays dirty, so the next CheckSerialize tries again.
        if (isSaved) IsDataDirty = false;
        OnSerializeResult(isSaved);
    }

    public virtual void OnSerializeResult(bool isSuccess) { }

    /// <summary>Takes the values of the file, if it is of this version.</summary>
    public virtual void Deserialize()
    {
        var isRead = false;
        Try(() =>
        {
            // No file yet, as on a first start, is no error: nothing is logged, and the result is
            // reported as not read.
            if (!File.Exists(filePath)) return;
            using var stored = JsonDocument.Parse(File.ReadAllBytes(filePath), JsonStyle.Document);
            if (!stored.RootElement.TryGetProperty(nameof(_dataVersion), out var version) || version.GetInt32() != GetDataVersion()) return;
            // All values are converted before the first is set. If one fails, the record keeps its
            // defaults whole instead of a mixture.
            List<(System.Reflection.FieldInfo Field, object? Value)> read = [];
            // A field that the file does not have keeps the value from Init.
            foreach (var field in GetType().GetFields())
                if (stored.RootElement.TryGetProperty(field.Name, out var value)) read.Add((field, value.Deserialize(field.FieldType, Style)));
            foreach (var (field, value) in read) field.SetValue(this, value);
            isRead = true;
        });
        OnDeserializeResult(isRead);
    }

    public virtual void OnDeserializeResult(bool isSuccess) { }

    private bool Try(Action action)
    {
        try
        {
            action();
            return true;
        }
        catch (Exception error)
        {
            Log.Warn($"Serialize fail:{filePath} exception:{error.Message}");
            return false;
        }
    }
}

/// <summary>The records of the game, by their classes.</summary>
public sealed class DataPool
{
    private static readonly PerGame<DataPool> One = new(() => new());

    private readonly Dictionary<Type, IData> m_mapInstance = [];
    private readonly List<ISerializableData> m_serializables = [];

    public static DataPool Instance => One.Value;

    public static T Get<T>() where T : IData, new()
    {
        if (Instance.m_mapInstance.TryGetValue(typeof(T), out var known)) return (T)known;
        var made = new T();
        // If Init throws, the record enters neither collection and the next Get starts over.
        Instance.m_mapInstance.Read(made, made.Init);
        if (made is ISerializableData stored)
        {
            Instance.m_serializables.Add(stored);
            stored.Deserialize();
        }

        return made;
    }

    /// <summary>Writes what has changed.</summary>
    public static void CheckSerialize()
    {
        // One that hears of its end may ask for another.
        var all = Instance.m_serializables;
        // The count is read anew in each round, so records added during the loop are visited,
        // where a foreach would throw.
        for (var i = 0; i < all.Count; i++)
            if (all[i].IsDataDirty) all[i].Serialize();
    }

    /// <summary>
    /// Writes nothing. Changes that should last need a CheckSerialize before.
    /// </summary>
    public static void Clear()
    {
        Instance.m_mapInstance.Clear();
        Instance.m_serializables.Clear();
    }
}
