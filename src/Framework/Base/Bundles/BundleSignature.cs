using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Zuz.Base;

/// <summary>
/// Vouches for published lists, and through them for every bundle that is downloaded. The number of a list stands among its digests, where
/// clients that know nothing of it pass it on as it is.
/// </summary>
[NotForScripts]
public static class BundleSignature
{
    /// <summary>No file has this name.</summary>
    private const string Number = "/";

    public static string Digest(byte[] file) => Convert.ToHexStringLower(SHA256.HashData(file));

    public static string Digest(Stream file)
    {
        file.Position = 0;
        return Convert.ToHexStringLower(SHA256.HashData(file));
    }

    /// <param name="pem">The private key.</param>
    /// <param name="number">Clients refuse lists with a lower one than they have seen; without one it is the time.</param>
    public static void Sign(hashCheck list, string pem, long? number = null)
    {
        (list.digests ??= [])[Number] = (number ?? DateTimeOffset.UtcNow.ToUnixTimeSeconds()).ToString(CultureInfo.InvariantCulture);
        using var key = ECDsa.Create();
        key.ImportFromPem(pem);
        list.signature = Convert.ToBase64String(key.SignData(Content(list), HashAlgorithmName.SHA256));
    }

    /// <summary>Whether a published list may be used. Without a key to ask for, any may.</summary>
    public static bool Accepts(hashCheck list)
    {
        if (BundleSettings.PublicKey == "") return true;
        if (!IsValid(list)) return Refuse("is not signed by its owner");

        // An older list would bring back older scripts, with faults that are known by now.
        return Remember(list) || Refuse("is older than one before");

        static bool Refuse(string reason)
        {
            Log.Error($"The published list of bundles {reason}");
            return false;
        }
    }

    /// <summary>From now on no list with a lower number is accepted. False for one that is lower itself.</summary>
    public static bool Remember(hashCheck list) => BundleSettings.PublicKey == "" || MainThread.Instance.World.Device.Marks.Accept(
        "bundles", long.TryParse(list.digests?.GetValueOrDefault(Number), NumberStyles.None, CultureInfo.InvariantCulture, out var number)
            ? number : 0);

    private static bool IsValid(hashCheck list)
    {
        try
        {
            using var key = ECDsa.Create();
            key.ImportSubjectPublicKeyInfo(Convert.FromBase64String(BundleSettings.PublicKey), out _);
            return list.signature is { } signature
                && key.VerifyData(Content(list), Convert.FromBase64String(signature), HashAlgorithmName.SHA256);
        }
        catch (FormatException)
        {
            return false;
        }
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
