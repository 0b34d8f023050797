/*
 * Turns text into values and back: bracketed vectors, split lists, comma-separated lines,
 * percentages, timestamps and numbers. Decimal, Double and Float pass their text to the one
 * generic Read, which logs a failure before it throws. The helpers here keep nothing between
 * calls.
 */
using System.Globalization;

namespace Morvane;

/// <summary>Small helpers of all kinds.</summary>
public static partial class Utility
{
    /// <summary>"[1|2|3]".</summary>
    public static string BuildVector(int[] arr) => $"[{string.Join('|', arr)}]";

    /// <summary>Reads what <see cref="BuildVector"/> has written; but nothing can be read from "[]".</summary>
    public static int[] ParseVector(string str)
    {
        str = str.Trim();
        // The shortest text that passes is one sign between brackets, as in "[7]". A part that is
        // no whole number, as in "[1||2]", gets past this check and fails in int.Parse instead.
        if (str.Length < 3 || str[0] != '[' || str[^1] != ']') throw new System.Exception("ParseVector Error");
        return [.. str[1..^1].Split('|').Select(int.Parse)];
    }

    /// <summary>Parts without room around them; null when none is left.</summary>
    public static string[]? Split_Trim(string str, char splitChar) =>
        str.Split(splitChar, StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries) is { Length: > 0 } parts
            ? parts : null;

    /// <summary>What stands between two signs; everything when nothing does.</summary>
    public static string[] SplitSubStringsAround(char left, char right, string content)
    {
        var pieces = new List<string>();
        var start = -1;
        for (var i = 0; i < content.Length; i++)
        {
            if (content[i] == left)
            {
                // Only the first left sign opens a piece, and others before the right sign are
                // part of its text: with round brackets, "((a)" gives "(a".
                if (start < 0) start = i + 1;
            }
            else if (content[i] == right && start >= 0)
            {
                pieces.Add(content[start..i]);
                start = -1;
            }
        }

        // A piece still open at the end is dropped, so "a(b" counts as having none and comes back
        // whole.
        return pieces.Count == 0 ? [content] : [.. pieces];
    }

    /// <summary>The fields of one line. Commas between quotes belong to a field.</summary>
    public static string[] SplitOfCsv(string content)
    {
        var fields = new List<string>();
        var start = 0;
        var quotes = 0;
        // Goes one step past the last character, so that the end of the line closes a field as a
        // comma does: "a,b," gives "a", "b" and an empty third, and an empty line gives one empty
        // field.
        for (var i = 0; i <= content.Length; i++)
        {
            if (i < content.Length && content[i] == '"') quotes++;
            // A comma ends a field only after an even number of quotes since the field began. In
            // a,"b,c" the second comma follows one quote and stays inside.
            if (i < content.Length && (content[i] != ',' || quotes % 2 != 0)) continue;
            fields.Add(quotes > 0 ? content[start..i].Trim('"') : content[start..i]);
            start = i + 1;
            quotes = 0;
        }

        return [.. fields];
    }

    /// <summary>"12.5%" is 0.125.</summary>
    public static float ConvertPercent(string pct)
    {
        pct = pct.Trim();
        // Whatever follows the last percent sign is ignored. Text without one throws, because the
        // end of the range is then -1.
        return pct == "" ? 0 : float.Parse(pct[..pct.LastIndexOf('%')]) / 100;
    }

    public static class Date
    {
        /// <param name="timestamp">Milliseconds.</param>
        public static DateTime GetDateTimeByTimestamp(string timestamp) =>
            DateTime.UnixEpoch.AddMilliseconds(double.Parse(timestamp)).ToLocalTime();

        /// <summary>Milliseconds since 1970.</summary>
        public static string GetTimeStamp() => GetTimeStamp(DateTime.UtcNow);

        /// <summary>
        /// Subtracting dates ignores whether they are local or UTC, so the time must be given in
        /// UTC, or the result is off by the local offset.
        /// </summary>
        public static string GetTimeStamp(DateTime time) => $"{Convert.ToInt64((time - DateTime.UnixEpoch).TotalMilliseconds)}";

        /// <summary>In days of the calendar.</summary>
        public static int DateDiff(DateTime dateStart, DateTime dateEnd) => (dateEnd.Date - dateStart.Date).Days;
    }

    public static class Decimal
    {
        public static decimal Parse(string? s) => Read<decimal>(s, nameof(Decimal));
    }

    public static class Double
    {
        public static double Parse(string? s) => Read<double>(s, nameof(Double));
    }

    public static class Float
    {
        public static float Parse(string? s) => Read<float>(s, nameof(Float));
    }

    /// <summary>
    /// Inside Utility this name hides the framework's class, which is why the code here writes
    /// System.Exception in full.
    /// </summary>
    public static class Exception
    {
        /// <summary>Writes down what began it.</summary>
        public static void Print(System.Exception e)
        {
            var cause = e.GetBaseException();
            MorvaneFrameworkLog.Error($"{cause.Message}\n{cause.StackTrace}");
        }
    }

    public static class String
    {
        /// <inheritdoc cref="MorvaneUtility.String.Format"/>
        public static string Format(string format, params object?[] args) => MorvaneUtility.String.Format(format, args);
    }

    public static class Native
    {
        /// <summary>There is no shop to show.</summary>
        public static void GotoComment(string appId) { }
    }

    /// <summary>Nothing is 0; anything but a number is an error.</summary>
    private static T Read<T>(string? text, string kind) where T : struct, IParsable<T>
    {
        // The default is zero for the number types that come here. Text made only of spaces isn't
        // empty and fails in Parse.
        if (string.IsNullOrEmpty(text)) return default;
        try
        {
            // The invariant culture makes "1.5" one and a half on every machine. Too large a
            // decimal overflows and is caught below, while a double or float becomes infinity
            // without an error.
            return T.Parse(text, CultureInfo.InvariantCulture);
        }
        catch (System.Exception error) when (error is FormatException or OverflowException)
        {
            MorvaneFrameworkLog.Error(error.Message + error.StackTrace);
            MorvaneFrameworkLog.Error($"{kind}.Parse异常, {kind}Text:{text}");
            throw new MorvaneFrameworkException($"{kind}.Parse异常", error);
        }
    }
}
