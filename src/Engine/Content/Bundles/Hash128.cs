using System.Globalization;
using System.IO.Hashing;

namespace Engine;

/// <summary>The name of some bytes, written as 32 lower-case digits.</summary>
public readonly record struct Hash128(ulong High, ulong Low)
{
    public bool IsValid => High != 0 || Low != 0;

    public static Hash128 Of(ReadOnlySpan<byte> data)
    {
        var hash = XxHash128.HashToUInt128(data);
        return new((ulong)(hash >> 64), (ulong)hash);
    }

    /// <summary>All zeros for a text that is no such name.</summary>
    public static Hash128 Parse(string? text) =>
        text is { Length: 32 }
        && ulong.TryParse(text.AsSpan(0, 16), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var high)
        && ulong.TryParse(text.AsSpan(16), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var low)
            ? new(high, low)
            : default;

    public override string ToString() => $"{High:x16}{Low:x16}";
}
