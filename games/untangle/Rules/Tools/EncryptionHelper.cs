using System.Security.Cryptography;
using System.Text;

namespace ZedovaVuvavuMiniGame;

/// <summary>Locks texts with a password. What it makes holds salt and vector before the text, and a seal over everything behind it.</summary>
public static class EncryptionHelper
{
    private const int SaltSize = 16, VectorSize = 16, SealSize = 32, KeySize = 32, Rounds = 200_000;

    /// <param name="salt">Something that both sides know beside the password.</param>
    /// <returns>Null without a text or a password.</returns>
    public static byte[]? Encrypt(string dataToEncrypt, string password, string salt = "") => Try(() =>
    {
        var noise = RandomNumberGenerator.GetBytes(SaltSize);
        var vector = RandomNumberGenerator.GetBytes(VectorSize);
        var (lockKey, sealKey) = KeysOf(password, salt, noise);
        using var cipher = Aes.Create();
        cipher.Key = lockKey;
        byte[] locked = [.. noise, .. vector, .. cipher.EncryptCbc(Encoding.Unicode.GetBytes(dataToEncrypt), vector)];
        return (byte[])[.. locked, .. HMACSHA256.HashData(sealKey, locked)];
    });

    /// <summary>Null for a wrong password, and for what was changed or cut.</summary>
    public static string? Decrypt(byte[] dataToDecrypt, string password, string salt = "") => Try(() =>
    {
        if (dataToDecrypt is not { Length: >= SaltSize + VectorSize + SealSize }) throw new CryptographicException("It is too short.");
        var locked = dataToDecrypt.AsSpan(..^SealSize);
        var (lockKey, sealKey) = KeysOf(password, salt, locked[..SaltSize]);
        if (!CryptographicOperations.FixedTimeEquals(HMACSHA256.HashData(sealKey, locked), dataToDecrypt.AsSpan(^SealSize..)))
            throw new CryptographicException("The password is another one, or it was changed.");
        using var cipher = Aes.Create();
        cipher.Key = lockKey;
        return Encoding.Unicode.GetString(cipher.DecryptCbc(locked[(SaltSize + VectorSize)..], locked.Slice(SaltSize, VectorSize)));
    });

    private static T? Try<T>(Func<T> work) where T : class
    {
        try
        {
            return work();
        }
        catch (Exception error) when (error is CryptographicException or ArgumentException)
        {
            Log.Warn(error.Message);
            return null;
        }
    }

    private static (byte[] Lock, byte[] Seal) KeysOf(string password, string salt, ReadOnlySpan<byte> noise)
    {
        var keys = Rfc2898DeriveBytes.Pbkdf2(password, (byte[])[.. noise, .. Encoding.Unicode.GetBytes(salt)], Rounds, HashAlgorithmName.SHA256, 2 * KeySize);
        return (keys[..KeySize], keys[KeySize..]);
    }
}
