using System.Globalization;
using System.Text;

namespace Zuz.Script;

/// <summary>Characters are counted as scripts see them: from 1, in code units of UTF-16.</summary>
public partial class Utility
{
    /// <summary>Compares numbers between dots. The longer version wins when all else is equal: 1.2.0 is higher than 1.2.</summary>
    public static bool VersionIsHigher(string left, string right)
    {
        var first = Numbers(left);
        var second = Numbers(right);
        for (var i = 0; i < Math.Min(first.Length, second.Length); i++)
        {
            var a = ToNumber(first[i]);
            var b = ToNumber(second[i]);
            if (a != b) return a > b;
        }

        return first.Length > second.Length;

        static string[] Numbers(string version) => version.Split('.', StringSplitOptions.RemoveEmptyEntries);
        static int ToNumber(string part) => int.Parse(part, CultureInfo.InvariantCulture);
    }

    /// <summary>As much of the text as fits into so many bytes.</summary>
    public static string LimitString(int maxLength, string str)
    {
        var bytes = 0;
        var length = 0;
        while (length < str.Length)
        {
            // Both halves of a pair stay together.
            var units = char.IsSurrogatePair(str, length) ? 2 : 1;
            bytes += Encoding.UTF8.GetByteCount(str.AsSpan(length, units));
            if (bytes > maxLength) break;
            length += units;
        }

        return str[..length];
    }

    public static int GetStringByteLen(string str) => Encoding.UTF8.GetByteCount(str);

    public static string? GetCharInString(string str, int index) => index > str.Length ? null : str[index - 1].ToString();

    public static string? GetSubString(string str, int index, int count) =>
        str.Length < index + count - 1 ? null : str.Substring(index - 1, count);

    public static string[] GetCharArray(string str) => [.. str.Select(letter => letter.ToString())];

    /// <param name="hex">Two digits each for red, green, blue and opacity.</param>
    public static Color HexToColor(string hex)
    {
        return new(Share(0), Share(2), Share(4), Share(6));

        float Share(int start) => byte.Parse(hex.AsSpan(start, 2), NumberStyles.HexNumber, CultureInfo.InvariantCulture) / 255f;
    }
}
