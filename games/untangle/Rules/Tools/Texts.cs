/*
 * Turns numbers into short or grouped text, marks text with colour tags and takes the accents off
 * Vietnamese letters. FormatOf picks the short format by size, and NumberAutoKMBFormatVN chooses
 * between that and grouped digits. Both Color methods end in Mark, which builds the tag.
 */
using System.Globalization;

namespace ZedovaVuvavuMiniGame;

/// <summary>Large numbers in few letters.</summary>
public static class NumbersFormat
{
    /// <summary>A point between thousands, and a comma before what is broken.</summary>
    private static readonly NumberFormatInfo Pointed = new() { NumberGroupSeparator = ".", NumberDecimalSeparator = "," };

    public static string ToKMB(this decimal num, IFormatProvider? culture = null) =>
        num.ToString(FormatOf((double)num), culture ?? CultureInfo.InvariantCulture);

    public static string ToKMB(this double num, IFormatProvider? culture = null) =>
        num.ToString(FormatOf(num), culture ?? CultureInfo.InvariantCulture);

    /// <summary>
    /// Below 10 the format 0,0 would pad 5 to 05, so such numbers, negative ones included, are
    /// written as they are. From 10 on decimals are rounded off: 1234.6 gives 1.235.
    /// </summary>
    public static string NumberFormatVN(this decimal num) => num < 10 ? $"{num}" : num.ToString("0,0", Pointed);

    public static string NumberFormatVN(this double num) => num < 10 ? $"{num}" : num.ToString("0,0", Pointed);

    /// <summary>The short form for what is longer than that.</summary>
    public static string NumberAutoKMBFormatVN(this decimal num, int length) => $"{num}".Length > length ? num.ToKMB(Pointed) : num.NumberFormatVN();

    /// <summary>
    /// The length counts a sign and a decimal separator too. For 1234567, length 7 gives 1.234.567
    /// and length 6 gives 1,23M.
    /// </summary>
    public static string NumberAutoKMBFormatVN(this double num, int length) => $"{num}".Length > length ? num.ToKMB(Pointed) : num.NumberFormatVN();

    /// <summary>
    /// Each comma before the point divides by a thousand, so 1500 gives 1.5K; null leaves numbers
    /// up to 999 unshortened.
    /// </summary>
    private static string? FormatOf(double num) => Math.Abs(num) switch
    {
        > 999999999 => "0,,,.###B",
        > 999999 => "0,,.##M",
        > 999 => "0,.#K",
        _ => null,
    };
}

/// <summary>Marks texts with a colour.</summary>
public static class StringColor
{
    public static string Color(string stringInput, Color colour) =>
        Mark(stringInput, RoundToInt(colour.R * 255), RoundToInt(colour.G * 255), RoundToInt(colour.B * 255), RoundToInt(colour.A * 255));

    /// <param name="colour">Red in the lowest byte.</param>
    public static string Color(string stringInput, uint colour) =>
        Mark(stringInput, (int)(colour & 255), (int)(colour >> 8 & 255), (int)(colour >> 16 & 255), (int)(colour >> 24));

    /// <summary>Two digits before what there is.</summary>
    public static string ToHex(int value, string result) => InsertBefore(result, value.ToString("x2", CultureInfo.InvariantCulture));

    public static string GetHexString(int value, bool doubleZero) => value == 0 && doubleZero ? "00" : value.ToString("x", CultureInfo.InvariantCulture);

    public static int RoundToInt(float value) => (int)MathF.Round(value);

    public static int ToInt(byte value) => value;

    public static string InsertBefore(string str, string insertor) => insertor + str;

    /// <summary>
    /// Parts come as red, green, blue, alpha with two digits each: the number 0x800040FF gives
    /// ff400080. A part above 255 would take three digits and shift those behind it.
    /// </summary>
    private static string Mark(string text, params int[] parts) => $"<color=#{string.Concat(parts.Select(part => ToHex(part, "")))}>{text}</color>";
}

public static class StripVietnameseAccentExtensions
{
    /// <summary>First the plain letters, then all that stand for each.</summary>
    private static readonly string[] Letters =
    [
        "aAeEoOuUiIdDyY",
        "áàạảãâấầậẩẫăắằặẳẵ", "ÁÀẠẢÃÂẤẦẬẨẪĂẮẰẶẲẴ", "éèẹẻẽêếềệểễ", "ÉÈẸẺẼÊẾỀỆỂỄ", "óòọỏõôốồộổỗơớờợởỡ", "ÓÒỌỎÕÔỐỒỘỔỖƠỚỜỢỞỠ",
        "úùụủũưứừựửữ", "ÚÙỤỦŨƯỨỪỰỬỮ", "íìịỉĩ", "ÍÌỊỈĨ", "đ", "Đ", "ýỳỵỷỹ", "ÝỲỴỶỸ",
    ];

    public static string StripVietnameseAccent(this string text) => string.Create(text.Length, text, static (made, from) =>
    {
        for (var i = 0; i < made.Length; i++)
        {
            // The search starts at 1 because row 0 holds the plain letters. Row n belongs to
            // letter n - 1 there, so both must keep one order: đ is in row 11, and letter 10 is d.
            var group = Array.FindIndex(Letters, 1, letters => letters.Contains(from[i]));
            made[i] = group < 0 ? from[i] : Letters[0][group - 1];
        }
    });
}
