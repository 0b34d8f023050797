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

    /// <summary>For configurations and lists: they have a key of their own, which scripts may change.</summary>
    public static string DecipherText(byte[] content, string name) =>
        Encoding.Unicode.GetString(Aes.Decryptor(content, AssetBundleManager.UpdateConfigEncryptKey, Vector(name)));

    private static string Vector(string name) => AlgorithmUtils.HashUtf8MD5(name).Substring(VectorStart, VectorLength);
}
