/*
 * Looks up text values by key in a list that comes from a key file or, failing that, from the
 * asset "garbleABPath". Instance loads it on first use: NameKeyFile derives the file's name from
 * the application id, and FileEd fills a new object through Add. Get and GetInt then answer from
 * that object.
 */
using System.Globalization;
using Zuz.Base;

namespace Zuz.Common;

/// <summary>Tells under which name a bundle is stored.</summary>
public class ABPathKey : Asset
{
    [Stored]
    public class KeyValuePair
    {
        public string key = "";
        public string value = "";
    }

    private static ABPathKey? instance;
    private static bool bInited;
    private static string? garbledABPathLogName;

    public List<KeyValuePair> keys = [];

    /// <summary>What was looked up already.</summary>
    [NotStored] public Dictionary<string, string> configs = [];

    /// <summary>Looked for once; nothing if there is none.</summary>
    public static ABPathKey? Instance
    {
        get
        {
            // A failed search sets bInited too, so it is not repeated; an instance set beforehand
            // skips the search.
            if (bInited || instance != null) return instance;
            instance = FileEd.GetABPathKey(BaseLoader.GetStreamAssetRelativePath() + GarbleABPathLogName);
            if (instance == null && World.Current.Assets.Has("garbleABPath"))
                instance = World.Current.Assets.Get<ABPathKey>("garbleABPath");
            if (instance == null) Log.Warn("ABPathKey Init failed!");
            bInited = true;
            return instance;
        }
        internal set => instance = value;
    }

    public static string GarbleABPathLogName => garbledABPathLogName ??= NameKeyFile(World.Current.Device.ApplicationId);

    public string? Get(string key)
    {
        if (configs.TryGetValue(key, out var value)) return value;
        // The first pair with the key wins and is remembered in configs; a miss is not, so it
        // scans the list again.
        return keys.Find(pair => pair.key == key) is { } found ? configs[key] = found.value : null;
    }

    public int GetInt(string key) => int.TryParse(Get(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : 0;

    /// <summary>Throws when the key is there already.</summary>
    internal void Add(string key, string value)
    {
        // The dictionary goes first: it throws on a duplicate before the list has changed.
        configs.Add(key, value);
        keys.Add(new() { key = key, value = value });
    }

    /// <summary>
    /// Drops the first part of the id and numbers the rest from 1: "com.abc.game" ends the name
    /// with "1objabc2objgame".
    /// </summary>
    internal static string NameKeyFile(string applicationId) =>
        "/garbledABPathLog_.ccmm" + string.Concat(applicationId.Split('.').Skip(1).Select((part, i) => $"{i + 1}obj{part}"));
}
