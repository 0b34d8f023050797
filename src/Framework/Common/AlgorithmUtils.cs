/*
 * Hashes texts and bytes with MD5 into lowercase hex, and XORs byte arrays with a single byte.
 */
using System.Security.Cryptography;
using System.Text;

namespace Zuz.Common;

public class AlgorithmUtils
{
    public static string HashUtf8MD5(string text) => HashTextMD5(text, Encoding.UTF8);

    public static string HashTextMD5(string text, Encoding encoder) => HashMD5(encoder.GetBytes(text));

    public static string HashMD5(byte[] bs) => Convert.ToHexStringLower(MD5.HashData(bs));

    /// <summary>
    /// Fills a new array and leaves the input as it was; a second pass with the same xor restores
    /// the bytes.
    /// </summary>
    public static byte[]? XorEncrypt(byte[]? bytes, byte xor)
    {
        if (bytes is null) return null;
        var result = new byte[bytes.Length];
        for (var i = 0; i < bytes.Length; i++) result[i] = (byte)(bytes[i] ^ xor);
        return result;
    }
}
