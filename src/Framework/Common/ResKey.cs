/*
 * Looks up settings by key in the asset "bconfig", whose values are UTF-8 bytes. Get decodes a
 * value once and keeps the text in configs, GetB and GetInt interpret that text, and GetBytes
 * gives the stored array itself.
 */
using System.Globalization;
using System.Text;

namespace Zuz.Common;

/// <summary>Small settings of the bundle layout, kept as bytes.</summary>
public class ResKey : Asset
{
    [Stored]
    public class KeyValuePair
    {
        public string key = "";
        public byte[] value = [];
    }

    private static ResKey? instance;

    public List<KeyValuePair> keys = [];

    /// <summary>What was looked up already.</summary>
    [NotStored] public Dictionary<string, string> configs = [];

    public static ResKey? Instance
    {
        get
        {
            // While the asset is missing, each access asks for it again.
            if (instance == null && World.Current.Assets.Has("bconfig")) instance = World.Current.Assets.Get<ResKey>("bconfig");
            return instance;
        }
    }

    public string? Get(string key)
    {
        if (configs.TryGetValue(key, out var value)) return value;
        // Later changes to keys do not reach a text that is already in configs.
        return GetBytes(key) is { } bytes ? configs[key] = Encoding.UTF8.GetString(bytes) : null;
    }

    public byte[]? GetBytes(string key) => keys.Find(pair => pair.key == key)?.value;

    public bool GetB(string key) => Get(key) == "1";

    /// <summary>
    /// A missing key and a text that is no number both give 0.
    /// </summary>
    public int GetInt(string key) => int.TryParse(Get(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : 0;

    /// <summary>Inverts every so many bytes; a second time brings them back.</summary>
    public static void CalContent(byte[] content, int len, int offset)
    {
        if (offset < 1 || len < 1) return;
        if (len > content.Length) throw new IndexOutOfRangeException($"{len} bytes of {content.Length}");
        // With len 10 and offset 4 it inverts bytes 0, 4 and 8. The long index cannot overflow
        // when a large offset is added.
        for (long i = 0; i < len; i += offset) content[i] = (byte)~content[i];
    }
}
