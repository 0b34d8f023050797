using System.Globalization;
using System.Text.Json;

namespace Engine;

/// <summary>Small values that last from one start to the next, one store for the client and all games.</summary>
public sealed class Preferences
{
    private readonly Lock gate = new();
    private readonly string? file;
    private readonly Dictionary<string, string> values;
    private bool isChanged;

    /// <param name="file">Where they are kept; without one they end with the program.</param>
    [NotForScripts]
    public Preferences(string? file = null)
    {
        this.file = file;
        values = Read(file) ?? Read(file + ".old") ?? [];
    }

    public int GetInt(string key, int otherwise = 0) =>
        int.TryParse(Get(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    public float GetFloat(string key, float otherwise = 0) =>
        float.TryParse(Get(key), NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    public string GetText(string key, string otherwise = "") => Get(key) ?? otherwise;

    public void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    public void Set(string key, float value) => Set(key, value.ToString("R", CultureInfo.InvariantCulture));

    public void Set(string key, string value)
    {
        lock (gate)
        {
            if (values.TryGetValue(key, out var old) && old == value) return;
            values[key] = value;
            isChanged = true;
        }
    }

    public bool Has(string key) => Get(key) != null;

    public void Delete(string key)
    {
        lock (gate) isChanged |= values.Remove(key);
    }

    public void DeleteAll()
    {
        lock (gate)
        {
            values.Clear();
            isChanged = true;
        }
    }

    /// <summary>Writes them now. The old file stays until the new one is whole.</summary>
    public void Save()
    {
        lock (gate)
        {
            if (!isChanged || file == null) return;
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
            File.WriteAllText(file + ".new", JsonSerializer.Serialize(values));
            if (File.Exists(file)) File.Replace(file + ".new", file, file + ".old");
            else File.Move(file + ".new", file);
            isChanged = false;
        }
    }

    private static Dictionary<string, string>? Read(string? file)
    {
        if (!File.Exists(file)) return null;
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(file));
        }
        catch (Exception error) when (error is JsonException or IOException)
        {
            Log.Warn($"{file} cannot be read: {error.Message}");
            return null;
        }
    }

    private string? Get(string key)
    {
        lock (gate) return values.GetValueOrDefault(key);
    }
}
