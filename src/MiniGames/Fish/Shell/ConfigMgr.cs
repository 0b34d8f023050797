/*
 * Reads the level table once the root is ready, and keeps records as JSON files. OnStart fills
 * LevelConfigs through Read, then calls InitAllCustomCsv, where derived classes can load their own
 * tables with the same helpers. FishLevelMgr picks its row by position, so until this has run it
 * finds an empty array and falls back to a default row. SaveLoadUtil shares no state with the
 * tables.
 */
using System.Globalization;
using System.Text;
using System.Text.Json;
using Quib;

namespace DiviveZeri.ZoraZav;

/// <summary>The tables of the game. Derived classes add their own.</summary>
public class ConfigMgr : QuibConfig
{
    public QuibReferObject LevelCfgTextRefer = new();
    public GameSetting GameSetting = new();

    /// <summary>In the order of the host's numbers.</summary>
    [NotStored] public LevelConfig[] LevelConfigs = [];

    [NotStored] public Action? InitAction;

    public virtual void InitAllCustomCsv() { }

    public static QuibTable ConvertCSVtoDataTable(string text) => QuibTable.Parse(text);

    /// <summary>Reads each row of a table; one that cannot be read is a line in the log and is left out.</summary>
    protected static T[] Read<T>(QuibReferObject table, Func<string[], T> read)
    {
        var rows = new List<T>();
        // The callback fills rows, and the array returned below is a copy, so only rows added
        // before InitRefer returns are in it.
        table.InitRefer(asset =>
        {
            if (asset is not TextAsset text) return;
            foreach (var row in ConvertCSVtoDataTable(text.Text).Rows)
            {
                try
                {
                    rows.Add(read(row));
                }
                catch (Exception error) when (error is FormatException or OverflowException or IndexOutOfRangeException)
                {
                    Log.Error($"A row of '{table.name}' cannot be read: {string.Join(',', row)}");
                }
            }
        });
        return [.. rows];
    }

    protected static int Whole(string cell) => int.Parse(cell, CultureInfo.InvariantCulture);

    /// <summary>
    /// The invariant culture makes "1.5" the same number on every device; a comma counts as a
    /// thousands separator, so "1,5" gives 15.
    /// </summary>
    protected static float Decimal(string cell) => float.Parse(cell, CultureInfo.InvariantCulture);

    protected override void OnStart()
    {
        base.OnStart();
        Root.WhenReady(() =>
        {
            // Cell 0 is not read. Level n takes entry n - 1, so a row left out moves all later
            // ones up by one level.
            LevelConfigs = Read(LevelCfgTextRefer, row => new LevelConfig(Whole(row[1]), Decimal(row[2])));
            InitAllCustomCsv();
        });
    }
}

/// <summary>Records in files.</summary>
public static class SaveLoadUtil
{
    public static bool SaveDataToLocal<T>(string dataPath, T data)
    {
        // Outside the try: a type that cannot be serialized throws to the caller instead of
        // returning false.
        var text = JsonSerializer.Serialize(data, JsonStyle.Fields);
        try
        {
            File.Replace(dataPath, Encoding.UTF8.GetBytes(text + "\n"));
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"saving file writing fail :{error.Message}");
            return false;
        }
    }

    /// <summary>
    /// After false, data is the default; a file holding just "null" gives true with null data.
    /// </summary>
    public static bool LoadDataFromLocal<T>(string dataPath, out T? data)
    {
        data = default;
        if (!File.Exists(dataPath))
        {
            Log.Error("Load file not exist :");
            return false;
        }

        try
        {
            data = JsonSerializer.Deserialize<T>(File.ReadAllText(dataPath), JsonStyle.Fields);
            Log.Info("Load success");
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or JsonException)
        {
            Log.Error($"Load file reading fail :{error.Message}");
            return false;
        }
    }

    public static bool CheckSaveFileExist(string path) => File.Exists(path);
}
