using System.Text;

namespace Zuz.Common;

/// <summary>AES over whole buffers, in chained blocks with padding. Key and vector are the UTF-8 bytes of texts.</summary>
public class Aes
{
    public static byte[] Encryptor(byte[] bs, string key, string iv)
    {
        using var cipher = Cipher(key);
        return cipher.EncryptCbc(bs, Encoding.UTF8.GetBytes(iv));
    }

    public static byte[] Decryptor(byte[] bs, string key, string iv)
    {
        using var cipher = Cipher(key);
        return cipher.DecryptCbc(bs, Encoding.UTF8.GetBytes(iv));
    }

    private static System.Security.Cryptography.Aes Cipher(string key)
    {
        var cipher = System.Security.Cryptography.Aes.Create();
        cipher.Key = Encoding.UTF8.GetBytes(key);
        return cipher;
    }
}
