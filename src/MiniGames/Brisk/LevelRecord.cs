namespace Brisk;

/// <summary>Keeps the record of a game on the device. Games share a file name: what another one wrote there counts as nothing.</summary>
public abstract class LevelRecord<T, TRecord> : LevelManager<T> where T : LevelRecord<T, TRecord> where TRecord : class, new()
{
    private const string FileName = "SaveData";

    public TRecord GameData { get; private set; } = new();

    private string Place => Path.Combine(World.Device.Folders.Persistent, FileName);

    public sealed override void Initialize() => RefreshData();

    /// <summary>Tells whether there was one.</summary>
    public bool RefreshData()
    {
        if (RecordFile.Read<TRecord>(Place) is { } stored)
        {
            GameData = stored;
            return true;
        }

        SaveData(new());
        return false;
    }

    public void SaveData() => RecordFile.Write(Place, GameData);

    public void SaveData(TRecord record)
    {
        GameData = record;
        SaveData();
    }

    public TRecord GetData() => GameData;
}
