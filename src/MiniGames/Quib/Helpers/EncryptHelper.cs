using System.Security.Cryptography;
using System.Text;

namespace Quib;

/// <summary>Texts in and out of ciphers that other programs read. The formats are theirs: block by block, without a start value.</summary>
public static class EncryptHelper
{
    /// <summary>For calls without a key: 16, 24 or 32 bytes. Whoever has the program has it, so it hides a text only from a passing glance.</summary>
    public static string AESKey { get; set; } = "ducks-on-a-pond!";

    /// <summary>The same in 8 bytes.</summary>
    public static string DESKey { get; set; } = "ducklake";

    public static string AESEncrypt(string value, string? _aeskey = null) => Encrypt(Aes.Create(), value, _aeskey, AESKey);

    /// <summary>Empty when it cannot be read.</summary>
    public static string AESDecrypt(string value, string? _aeskey = null) => Decrypt(Aes.Create(), value, _aeskey, AESKey);

    public static string DESEncrypt(string value, string? _deskey = null) => Encrypt(DES.Create(), value, _deskey, DESKey);

    /// <inheritdoc cref="AESDecrypt"/>
    public static string DESDecrypt(string value, string? _deskey = null) => Decrypt(DES.Create(), value, _deskey, DESKey);

    public static string MD5(string value) => Convert.ToHexString(System.Security.Cryptography.MD5.HashData(Encoding.UTF8.GetBytes(value)));

    /// <summary>In spite of its name with SHA-1.</summary>
    public static string HMACMD5(string value, string hmacKey) =>
        Convert.ToHexString(HMACSHA1.HashData(Encoding.UTF8.GetBytes(hmacKey), Encoding.UTF8.GetBytes(value)));

    public static string Base64Encode(string value) => Convert.ToBase64String(Encoding.UTF8.GetBytes(value));

    public static string Base64Decode(string value) => Encoding.UTF8.GetString(Convert.FromBase64String(value));

    private static string Encrypt(SymmetricAlgorithm cipher, string value, string? key, string usual)
    {
        using (cipher)
        {
            cipher.Key = Encoding.UTF8.GetBytes(string.IsNullOrEmpty(key) ? usual : key);
            return Convert.ToBase64String(cipher.EncryptEcb(Encoding.UTF8.GetBytes(value), PaddingMode.PKCS7));
        }
    }

    private static string Decrypt(SymmetricAlgorithm cipher, string value, string? key, string usual)
    {
        using (cipher)
        {
            try
            {
                cipher.Key = Encoding.UTF8.GetBytes(string.IsNullOrEmpty(key) ? usual : key);
                return Encoding.UTF8.GetString(cipher.DecryptEcb(Convert.FromBase64String(value), PaddingMode.PKCS7));
            }
            catch (Exception error) when (error is CryptographicException or FormatException or ArgumentException)
            {
                return "";
            }
        }
    }
}
