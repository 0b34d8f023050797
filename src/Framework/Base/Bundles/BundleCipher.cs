using System.Text;
using Zuz.Common;

namespace Zuz.Base;

/// <summary>How bundles with scripts are stored: the key comes from the pass phrase, the vector from their name.</summary>
[NotForScripts]
public static class BundleCipher
{
    private const int VectorStart = 8, VectorLength = 16;

    public static readonly string Key = AlgorithmUtils.HashUtf8MD5(BundleSettings.PassPhrase);

    public static byte[] Encipher(byte[] content, string name) => Aes.Encryptor(content, Key, Vector(name));

    public static byte[] Decipher(byte[] content, string name) => Aes.Decryptor(content, Key, Vector(name));

    /// <summary>
    /// For configurations and lists: they have a key of their own, which scripts may change. One of the lists is trusted as it came with the
    /// program, so nothing helps here that scripts could replace.
    /// </summary>
    public static string DecipherText(byte[] content, string name)
    {
        using var cipher = System.Security.Cryptography.Aes.Create();
        cipher.Key = Encoding.UTF8.GetBytes(AssetBundleManager.UpdateConfigEncryptKey);
        return Encoding.Unicode.GetString(cipher.DecryptCbc(content, Encoding.UTF8.GetBytes(Vector(name))));
    }

    private static string Vector(string name) =>
        Convert.ToHexStringLower(System.Security.Cryptography.MD5.HashData(Encoding.UTF8.GetBytes(name))).Substring(VectorStart, VectorLength);
}
