using System.Diagnostics;
using System.Diagnostics.CodeAnalysis;
using System.Text;
using Zuz.Common;
using Zuz.GameUp;

namespace Zuz.Base;

public static class UtilityTool
{
    private const int DeepestPath = 20000;

    public static readonly DateTime startTime = DateTime.UtcNow;
    private static readonly Stopwatch Running = Stopwatch.StartNew();

    public static Dictionary<string, object?>? assetsReqUrlInfo;

    /// <summary>Text by its number in the language tables; set by the scripts.</summary>
    public static Func<int, string>? GetLanguage;

    /// <summary>Set by the scripts.</summary>
    public static Func<bool>? HasNotchScreen;

    /// <summary>What differs between two texts, without their common head and end.</summary>
    /// <returns>Where the difference begins; -1 when there is none that can be cut out.</returns>
    public static int GetDiffStr(string first, string second, out string firstPart, out string secondPart)
    {
        List<string> texts = [first, second];
        var head = CommonHead(texts);
        var tail = CommonTail(texts);
        var isFound = first != second && tail > 0;
        (firstPart, secondPart) = isFound ? (Middle(first, head, tail), Middle(second, head, tail)) : ("", "");
        Log.Info($"GetDiffStr:{first},{second},{firstPart},{secondPart},{head}");
        return isFound ? head : -1;
    }

    /// <summary>The same for any number of texts. Without a common end that can be cut off they stay whole.</summary>
    public static void GetDiffStrs(List<string> l2, out List<string> ol2)
    {
        var head = CommonHead(l2);
        var tail = CommonTail(l2);
        ol2 = tail == 0 ? [.. l2] : l2.ConvertAll(text => Middle(text, head, tail));
    }

    /// <summary>The names from an ancestor, or the top, down to an object.</summary>
    public static string CopyPathTo(Transform sel, Transform? root)
    {
        var names = new List<string>();
        for (var place = sel; place != null && names.Count < DeepestPath; place = place.Parent)
        {
            names.Add(place.Object.Name);
            if (place == root) break;
        }

        names.Reverse();
        return string.Join('/', names).TrimEnd('/');
    }

    /// <summary>Whoever puts the clock back, or forward, changes nothing about it.</summary>
    internal static TimeSpan SinceStart => Running.Elapsed;

    /// <summary>Whole milliseconds since the first use; they wrap around every 49 days.</summary>
    public static int GetTickCount() => unchecked((int)Running.ElapsedMilliseconds);

    /// <summary>An address from the file of addresses that came with the program.</summary>
    public static string? GetShippedAssetsPathUrl(string key)
    {
        if (assetsReqUrlInfo is null)
        {
            assetsReqUrlInfo = [];
            var bytes = FileEd.LoadBytes(Path.Combine(BaseLoader.GetStreamAssetRelativePath(), AssetBundleManager.REQ_URL_CONFIG));
            if (bytes is null or [])
            {
                Log.Info(bytes is null ? "assetUrl No Null" : "assetUrl bytes.Length zero");
                return null;
            }

            var text = Encoding.UTF8.GetString(bytes);
            Log.Info("req_url json : " + text);
            assetsReqUrlInfo = JsonTable.Parse(text);
        }

        return TryGetValue<string>(key, out var address) ? address : null;
    }

    public static bool TryGetValue<T>(string key, [MaybeNullWhen(false)] out T value) => TryGetValue(assetsReqUrlInfo, key, out value);

    public static bool TryGetValue<T>(Dictionary<string, object?>? map, string key, [MaybeNullWhen(false)] out T value)
    {
        value = default;
        if (map is null)
        {
            Log.Error("req_url, map 为空");
            return false;
        }

        if (!map.TryGetValue(key, out var found) || found is not (null or T)) return false;
        value = (T?)found!;
        return true;
    }

    /// <summary>How many characters all begin with; 0 when that is all of the shortest.</summary>
    private static int CommonHead(List<string> texts) =>
        Common(texts, (text, i) => text[i]) is var count && count < Shortest(texts) ? count : 0;

    /// <summary>Counts from 1 at the end to the first character that differs; 0 when none does.</summary>
    private static int CommonTail(List<string> texts) =>
        Common(texts, (text, i) => text[^(i + 1)]) is var count && count < Shortest(texts) ? count + 1 : 0;

    private static string Middle(string text, int head, int tail) => text.Substring(head, Math.Max(0, text.Length + 1 - head - tail));

    private static int Shortest(List<string> texts) => texts.Count == 0 ? 0 : texts.Min(text => text.Length);

    private static int Common(List<string> texts, Func<string, int, char> at)
    {
        var count = 0;
        for (var most = Shortest(texts); count < most && texts.TrueForAll(text => at(text, count) == at(texts[0], count));) count++;
        return count;
    }
}
