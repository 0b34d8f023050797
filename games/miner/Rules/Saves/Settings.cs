/*
 * Keeps the player's settings as text under string keys and hands them out as typed values. Set
 * changes memory only and notes the key; Save lays the noted keys over what the file holds by
 * then, so what another window has written to other keys survives. GameSetting puts the sound and
 * vibration switches behind one interface, and its Save ends in the same file.
 */
using System.Globalization;
using System.Text;
using Morvane;

namespace ZaviZaror;

/// <summary>What the player has switched on and off, by names. It lasts.</summary>
public static class SettingData
{
    private static readonly PerGame<Dictionary<string, string>> Table = new(() => SaveFile.Read(path, Parse) ?? []);

    /// <summary>Those that were set since the file was written last: all others may have changed in another window.</summary>
    private static readonly PerGame<HashSet<string>> changed = new(() => []);

    private static string path => Path.Combine(World.Current.Device.Folders.Persistent, "SettingData.json");

    private static Dictionary<string, string> dic => Table.Value;

    public static bool ContainsKey(string key) => Get(key) is not null;

    public static string? Get(string key)
    {
        ArgumentException.ThrowIfNullOrEmpty(key);
        return dic.GetValueOrDefault(key);
    }

    /// <summary>The usual value of its type where there is none.</summary>
    public static T? Get<T>(string key) where T : IParsable<T> => T.TryParse(Get(key), CultureInfo.InvariantCulture, out var value) ? value : default;

    public static void Set(string key, string value)
    {
        // An equal value isn't noted as changed by this call, so it gives Save no reason to
        // overwrite the file's value.
        if (Get(key) == value) return;
        dic[key] = value;
        changed.Value.Add(key);
    }

    /// <summary>
    /// Written the way Get&lt;T&gt; parses it, whatever the language of the device: 0.5 is kept as
    /// "0.5", not "0,5".
    /// </summary>
    public static void Set<T>(string key, T value) where T : IParsable<T> => Set(key, Convert.ToString(value, CultureInfo.InvariantCulture)!);

    public static void SetAndSave<T>(string key, T value) where T : IParsable<T>
    {
        var before = Get(key);
        Set(key, value);
        if (Get(key) != before) Save();
    }

    /// <summary>On a full disk they last until the end of the game.</summary>
    public static void Save()
    {
        var newest = dic;
        var isWritten = SaveFile.Write(path, Parse, present =>
        {
            // If the file holds a=1, b=2 and only b was set here, to 3, the outcome is a=1, b=3,
            // even where this table still has an older a. With nothing to build on, a copy of the
            // table serves, so that dic stays untouched until the write has succeeded.
            newest = present ?? new(dic);
            foreach (var key in changed.Value) newest[key] = dic[key];
            return [.. Encoding.UTF8.Preamble, .. Encoding.UTF8.GetBytes(Morvane.Utility.Serialization.Serialize_Json(newest))];
        });
        // The table and the noted keys stay as they are, so the next Save tries them again.
        if (!isWritten) return;
        Table.Value = newest;
        changed.Value.Clear();
    }

    private static Dictionary<string, string>? Parse(byte[] content) =>
        Morvane.Utility.Serialization.Deserialize_Json(Morvane.Utility.File.ReadTextRegular(content)) as Dictionary<string, string>;
}

public interface IGameSetting
{
    bool SwitchBGMAudio { get; set; }

    bool SwitchEffectAudio { get; set; }

    float VolumeBGM { get; set; }

    float VolumeEffect { get; set; }

    bool SwitchVibration { get; set; }

    void Save();
}

/// <summary>All that can be set, in one place.</summary>
public sealed class GameSetting : IGameSetting
{
    public static IGameSetting Instance { get; } = new GameSetting();

    public bool SwitchBGMAudio { get => GI.AudioMgr!.OpenBGMAudio; set => GI.AudioMgr!.OpenBGMAudio = value; }

    public bool SwitchEffectAudio { get => GI.AudioMgr!.OpenEffectAudio; set => GI.AudioMgr!.OpenEffectAudio = value; }

    public float VolumeBGM { get => GI.AudioMgr!.VolumeBGM; set => GI.AudioMgr!.VolumeBGM = value; }

    public float VolumeEffect { get => GI.AudioMgr!.VolumeEffect; set => GI.AudioMgr!.VolumeEffect = value; }

    /// <summary>
    /// The setter goes through SetAndSave, so a change is written without a call of Save.
    /// </summary>
    public bool SwitchVibration { get => Visrator.Instance.IsOn; set => Visrator.Instance.IsOn = value; }

    public void Save() => SettingData.Save();
}
