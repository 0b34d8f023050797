/*
 * Helps with strings: prints values to the log, parses and joins them without failing on null, and
 * guesses the encoding of bytes. The print methods share Join for the values and differ in the
 * time before them: print takes the clock of the world, PrintError and PrintThread take the
 * seconds since tN, which the first of their lines sets.
 */
using System.Globalization;
using System.Text;

namespace Zuz.Base;

/// <summary>Prints values in one line, separated by tabs, and tells text encodings apart.</summary>
public static class StringEx
{
    /// <summary>
    /// Lets several threads print a first line at once and still agree on one start.
    /// </summary>
    private static readonly Lock StartGate = new();

    /// <summary>The frame and the time at which a request was made; whoever sends one sets them.</summary>
    public static int frameCount;
    public static float realtimeSinceStartup;

    /// <summary>When the first timed line was printed.</summary>
    public static DateTime? tN;

    /// <summary>
    /// A null format or null args gives the format back unchanged. With no arguments at all the
    /// array is empty, not null, and braces are still read as placeholders.
    /// </summary>
    public static string? Format(string? format, params object?[]? args) =>
        format is null || args is null ? format : string.Format(CultureInfo.InvariantCulture, format, args);

    public static bool IsNullOrWhiteSpace(string? str) => string.IsNullOrWhiteSpace(str);

    /// <summary>
    /// Gives 0 for null, for other text and for numbers out of range: " 42 " is 42, "4.2" is 0.
    /// </summary>
    public static int ToInt(this string? str) =>
        int.TryParse(str, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : 0;

    public static string Append(this string? first, string? second) => first + second;

    public static string Append(this string? first, string? second, string? third) => first + second + third;

    /// <summary>
    /// Only args are printed, not the object it is called on. The time is 0 while there is no
    /// world.
    /// </summary>
    public static void print(this object? ob, params object?[]? args) =>
        Log.Info($"{World.CurrentOrNone?.Clock.Time ?? 0}:{Join(args)}");

    /// <summary>The same from a worker thread.</summary>
    public static void printA(this object? ob, params object?[]? args) => MainThread.Instance.Post(() => print(ob, args));

    public static void PrintError(this object? ob, params object?[]? args) => Log.Error(Timed(args));

    public static void PrintThread(this object? ob, params object?[]? args) => Log.Info(Timed(args));

    /// <summary>For the authoring tools; the client itself stays silent.</summary>
    public static void PrintEditor(this object? ob, params object?[]? args) { }

    /// <summary>
    /// An empty ending gives false here, while string.EndsWith would say true.
    /// </summary>
    public static bool CEndsWith(this string? str, string? value) =>
        !string.IsNullOrEmpty(str) && !string.IsNullOrEmpty(value) && str.EndsWith(value, StringComparison.Ordinal);

    public static bool IsUTFBOM(byte[] ss) => ss is [0xEF, 0xBB, 0xBF, ..];

    public static bool IsUTF8Bytes(byte[] data)
    {
        const int longestSequence = 6;
        // Counts the bytes of the current character that are still to come, plus one; 1 means that
        // a new character may begin.
        var left = 1;
        foreach (var value in data)
        {
            var isInner = (value & 0xC0) == 0x80;
            if (left > 1)
            {
                if (!isInner) return false;
                left--;
            }
            else if (value >= 0x80)
            {
                // Counts the leading ones of the first byte: 0xE4 inverted is 0x1B, with 27
                // leading zeros in 32 bits, and 27 - 24 = 3 bytes in all. 0xFE gives 7 and 0xFF
                // gives 8, both too long.
                left = BitOperations.LeadingZeroCount((uint)(byte)~value) - 24;
                if (isInner || left > longestSequence) return false;
            }
        }

        // Data that stop within a character throw instead of giving false, and GetEncode passes
        // that on. Empty data and plain ASCII are true.
        return left <= 1 ? true : throw new InvalidDataException("非预期的byte格式");
    }

    /// <summary>
    /// The content is tested before the marks. 0xFF and 0xFE cannot occur in UTF-8, so data with
    /// those marks get to the patterns, which also compare the third byte: FF FE 42 gives null.
    /// </summary>
    public static Encoding? GetEncode(byte[] ss) => IsUTF8Bytes(ss) ? Encoding.UTF8 : ss switch
    {
        [0xFF, 0xFE, 0x41, ..] => Encoding.Unicode,
        [0xFE, 0xFF, 0x00, ..] => Encoding.BigEndianUnicode,
        [0xEF, 0xBB, 0xBF, ..] => Encoding.UTF8,
        _ => null,
    };

    private static string Timed(object?[]? args)
    {
        DateTime start;
        lock (StartGate) start = tN ??= DateTime.UtcNow;
        return $"{(DateTime.UtcNow - start).TotalSeconds}:{Join(args)}";
    }

    /// <summary>
    /// Null args print nothing, a null among them prints as "null".
    /// </summary>
    private static string Join(object?[]? args) => string.Join('\t', (args ?? []).Select(value => value ?? "null"));
}
