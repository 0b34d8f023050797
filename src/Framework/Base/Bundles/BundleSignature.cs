using System.Security.Cryptography;
using System.Text;

namespace Zuz.Base;

/// <summary>Vouches for published lists, and through them for the scripts that are downloaded.</summary>
[NotForScripts]
public static class BundleSignature
{
    public static string Digest(byte[] file) => Convert.ToHexStringLower(SHA256.HashData(file));

    /// <param name="pem">The private key.</param>
    public static void Sign(hashCheck list, string pem)
    {
        using var key = ECDsa.Create();
        key.ImportFromPem(pem);
        list.signature = Convert.ToBase64String(key.SignData(Content(list), HashAlgorithmName.SHA256));
    }

    /// <summary>Also when no signature is asked for.</summary>
    public static bool IsValid(hashCheck list)
    {
        if (BundleSettings.PublicKey == "") return true;
        if (list.signature is not { } signature) return false;
        using var key = ECDsa.Create();
        key.ImportSubjectPublicKeyInfo(Convert.FromBase64String(BundleSettings.PublicKey), out _);
        return key.VerifyData(Content(list), Convert.FromBase64String(signature), HashAlgorithmName.SHA256);
    }

    private static byte[] Content(hashCheck list)
    {
        var signature = list.signature;
        list.signature = null;
        var text = list.ToJson();
        list.signature = signature;
        return Encoding.UTF8.GetBytes(text);
    }
}
