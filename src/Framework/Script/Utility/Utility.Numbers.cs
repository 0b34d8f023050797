/*
 * Turns texts into hashes and encrypted Base64, and gives scripts random numbers, GUIDs, the time
 * and the bits of a number. Encryptor and Decryptor share pwd_key, hashed once from the pass
 * phrase, so a text comes back only with the iv it was encrypted with. SetSeed and GenerateNum
 * share nNext: each draw moves it on for all callers, so a repeatable row needs the seed set first
 * and no other draws between.
 */
using System.Security.Cryptography;
using System.Text;
using Zuz.Common;
using Aes = Zuz.Common.Aes;

namespace Zuz.Script;

/// <summary>Sums, ciphers, names, dice and the time.</summary>
public partial class Utility
{
    private const int HashFactor = 131, HashPrime = 32749;
    private const int Bits = 32;

    public static readonly DateTime baseTime = DateTime.UnixEpoch;
    public static readonly string pwd_key = AlgorithmUtils.HashUtf8MD5(UtilitySettings.PassPhrase);
    public static ulong nNext = 1;

    /// <summary>A small number that spreads texts over buckets.</summary>
    public static uint BKDRHash(string strToHash)
    {
        var hash = 0u;
        // The remainder at each step keeps the product far below the limit of uint. "ab" gives 97
        // * 131 + 98 = 12805; an empty text gives 0.
        foreach (var letter in strToHash) hash = (hash * HashFactor + letter) % HashPrime;
        return hash;
    }

    public static string Md5(string val) => AlgorithmUtils.HashUtf8MD5(val);

    public static string SHA1(string content) => SHA1(content, Encoding.UTF8);

    [NotForScripts]
    public static string SHA1(string content, Encoding encode)
    {
        try
        {
            return Convert.ToHexString(System.Security.Cryptography.SHA1.HashData(encode.GetBytes(content)));
        }
        catch (Exception error)
        {
            throw new CryptographicException("SHA1加密出错：" + error.Message, error);
        }
    }

    /// <param name="iv">16 letters.</param>
    public static string Encryptor(string plain, string iv = UtilitySettings.Vector) =>
        Convert.ToBase64String(Aes.Encryptor(Encoding.UTF8.GetBytes(plain), pwd_key, iv));

    public static string Decryptor(string encrypted, string iv = UtilitySettings.Vector) =>
        Encoding.UTF8.GetString(Aes.Decryptor(Convert.FromBase64String(encrypted), pwd_key, iv));

    public static string NewGUID() => Guid.NewGuid().ToString();

    /// <summary>Whole milliseconds since 1970.</summary>
    public static double GetNowMiliseconds() => (DateTime.UtcNow - baseTime).Ticks / TimeSpan.TicksPerMillisecond;

    public static void SetSeed(ulong seed) => nNext = seed;

    /// <summary>0 to 32767; the same seed gives the same row on every machine.</summary>
    public static double GenerateNum()
    {
        // The state wraps at 64 bits, but only bits 16 to 30 are handed out. Seed 1 becomes
        // 2745024, which gives 41.
        nNext = unchecked(nNext * 214013 + 2531011);
        return nNext >> 16 & 0x7FFF;
    }

    /// <summary>The lower 32 bits, the lowest at key 0.</summary>
    public static LuaTable IntToBiteArray(long num)
    {
        var bits = LuaEnvironment.LuaEnv!.NewTable();
        // 5 gives 1 at keys 0 and 2 and 0 at the others; -1 gives 1 at all 32.
        for (var i = 0; i < Bits; i++) bits[i] = (int)(num >> i & 1);
        return bits;
    }
}
