using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Zuz.Base;

/// <summary>
/// What is known of a set of bundle files. Each entry holds texts: version, hash, size, checksum, checksum of the bundle itself.
/// Names are those under which the files are stored.
/// </summary>
public class hashCheck
{
    private const string AllMarks = "allmarks";

    private static readonly JsonSerializerOptions Json = new()
    {
        IncludeFields = true,
        PropertyNameCaseInsensitive = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    public delegate void HashCheckLoadFunc(hashCheck list, string assetBundleName, LoadedAssetBundle la, bool isManifest, bool isEncry);

    private readonly Lock gate = new();

    static hashCheck() => BinaryFormat.Register(typeof(hashCheck));

    /// <summary>Has changed since it was read or saved.</summary>
    public bool isDirty;

    public Dictionary<string, string[]>? list;
    public Dictionary<string, string[]>? key2mark;
    public Dictionary<string, string[]>? mark2list;
    public Dictionary<string, string[]>? langkey2mark;
    public Dictionary<string, string[]>? langmark2list;
    public string[]? acc;

    /// <summary>SHA-256 of all files. Like the next one only in published lists; others can do without.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public Dictionary<string, string>? digests;

    /// <summary>Of the list's own compact form without this member.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public string? signature;

    /// <summary>Where a file of this list lies.</summary>
    [JsonIgnore]
    public Func<string, string?>? pathFunc;

    /// <summary>How to begin the load of a bundle that this list serves.</summary>
    [JsonIgnore]
    public HashCheckLoadFunc? loadFunc;

    /// <summary>The role of this list, for messages.</summary>
    [JsonIgnore]
    public string? name;

    /// <summary>Whether there is a list at all.</summary>
    public static bool op_Implicit(hashCheck? list) => list is not null;

    /// <summary>The hash of a file's content; empty when it is not listed.</summary>
    public string this[string key] => Element(key, 1) ?? "";

    public string GetVer(string? key) => Element(key, 0) ?? "current";

    public long GetCheckSum(string? key) => Number(GetCheckSumStr(key));

    public string GetCheckSumStr(string? key) => Element(key, 3) ?? "0";

    public long GetEngineCrc(string? key) => Number(Element(key, 4));

    public int GetSize(string? key) => Element(key, 2).ToInt();

    /// <summary>The texts of a file; null when it is not listed.</summary>
    public string[]? Entry(string? key)
    {
        lock (gate) return string.IsNullOrEmpty(key) ? null : list?.GetValueOrDefault(key);
    }

    public bool CheckSame(string key, string[]? hashR) =>
        hashR is not null && Entry(key) is { } entry && entry.Select(text => text ?? "").SequenceEqual(hashR.Select(text => text ?? ""));

    public bool Update(string? key, string[]? hashR)
    {
        if (hashR is null || string.IsNullOrEmpty(key)) return false;
        lock (gate)
        {
            (list ??= [])[key] = hashR;
            return isDirty = true;
        }
    }

    public bool Remove(string? abname)
    {
        if (string.IsNullOrEmpty(abname)) return false;
        lock (gate)
        {
            list?.Remove(abname);
            return isDirty = true;
        }
    }

    public string ToJson() => ToJson(null);

    public byte[] ToBytes()
    {
        lock (gate) return BinaryFormat.Serialize(this);
    }

    /// <param name="res_keys">
    /// Only files of the marks that belong to these keys stay in the list. Lists read with keys are those of the update service,
    /// which must be signed if the client knows a key for that.
    /// </param>
    public static hashCheck? Parse(string? s, string[]? res_keys = null) => Parse(s, res_keys, isPublished: res_keys is { Length: > 0 });

    internal static hashCheck? Parse(string? s, string[]? res_keys, bool isPublished)
    {
        if (string.IsNullOrEmpty(s)) return null;
        hashCheck? accepted = null;
        try
        {
            var read = JsonSerializer.Deserialize<hashCheck>(s, Json);
            if (read is null || (isPublished && !BundleSignature.Accepts(read))) return null;
            accepted = read;
            return ChooseMark(read, res_keys ?? []);
        }
        catch (Exception error)
        {
            Log.Warn($"{error.Message}|{error.StackTrace}");
            return accepted;
        }
    }

    public static hashCheck? Parse(byte[]? bytes, int index, int size) =>
        bytes is null ? null : BinaryFormat.Deserialize(bytes, index, size) as hashCheck;

    public static hashCheck ChooseMark(hashCheck list, string[] keys)
    {
        if (keys.Length < 2) return ChooseMark(list, keys is [var only] ? only : "");
        if (list.key2mark is null) return list;

        var main = Hook(list, Or(keys[0], AllMarks), Config.IsMGameName);
        var chosen = new List<string> { main };
        if (list.key2mark.Keys.FirstOrDefault(key => Config.IsChResName(key) && IsPreferred("ch_res_", key)) is { } channel)
        {
            list.PrintError("hook ch_res_key", Config.HookChResKey, "to", channel);
            Config.HookChResKey = channel;
            chosen.Add(channel);
        }

        return Keep(list, [.. chosen, .. keys.Skip(1).Where(key => !string.IsNullOrEmpty(key))]);
    }

    public static hashCheck ChooseMark(hashCheck list, string key) =>
        list.key2mark is null ? list : Keep(list, [Hook(list, Or(key, AllMarks), _ => true)]);

    internal string ToJson(JsonSerializerOptions? options)
    {
        lock (gate) return JsonSerializer.Serialize(this, options ?? Json);
    }

    /// <summary>A game that is set in the preferences replaces the main key.</summary>
    private static string Hook(hashCheck list, string main, Func<string, bool> isGame)
    {
        if (list.key2mark!.Keys.FirstOrDefault(key => isGame(key) && IsPreferred("mgame_", key)) is not { } game) return main;
        list.PrintError("hook res_key", main, "to", game);
        return Config.HookResKey = game;
    }

    private static hashCheck Keep(hashCheck list, string[] keys)
    {
        // A key without marks of its own is a mark.
        var wanted = keys.SelectMany(key => list.key2mark!.GetValueOrDefault(key) is { Length: > 0 } marks ? marks : [key]).ToHashSet();
        foreach (var mark in list.key2mark!.Values.SelectMany(marks => marks).Distinct().Where(mark => !wanted.Contains(mark)))
            foreach (var file in list.mark2list?.GetValueOrDefault(mark) ?? []) list.list?.Remove(file);
        return list;
    }

    private static bool IsPreferred(string prefix, string key) => MainThread.Instance.World.Device.Preferences.GetInt(prefix + key) == 1;

    private static string Or(string? text, string otherwise) => string.IsNullOrEmpty(text) ? otherwise : text;

    private static long Number(string? text) =>
        long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : 0;

    private string? Element(string? key, int index) => Entry(key) is { } entry && entry.Length > index ? entry[index] : null;
}
