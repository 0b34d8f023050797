using System.Security.Cryptography;
using System.Text;

namespace Zuz.Common;

/// <summary>AES over whole buffers, in chained blocks with padding. Key and vector are the UTF-8 bytes of texts.</summary>
public class Aes
{
    private const int BlockSize = 16;

    public static byte[] Encryptor(byte[] bs, string key, string iv)
    {
        using var cipher = Cipher(key);
        return cipher.EncryptCbc(bs, Encoding.UTF8.GetBytes(iv));
    }

    public static byte[] Decryptor(byte[] bs, string key, string iv)
    {
        using var cipher = Cipher(key);
        var vector = Encoding.UTF8.GetBytes(iv);
        var start = bs.Length - BlockSize;
        if (start < BlockSize) return cipher.DecryptCbc(bs, vector);

        // The last block tells the exact length, so that nothing large is copied.
        var end = cipher.DecryptCbc(bs.AsSpan(start), bs.AsSpan(start - BlockSize, BlockSize));
        var plain = GC.AllocateUninitializedArray<byte>(start + end.Length);
        cipher.DecryptCbc(bs.AsSpan(0, start), vector, plain, PaddingMode.None);
        end.CopyTo(plain, start);
        return plain;
    }

    private static System.Security.Cryptography.Aes Cipher(string key)
    {
        var cipher = System.Security.Cryptography.Aes.Create();
        cipher.Key = Encoding.UTF8.GetBytes(key);
        return cipher;
    }
}
