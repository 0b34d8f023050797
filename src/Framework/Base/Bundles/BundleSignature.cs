using System.Globalization;
using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Zuz.Base;

/// <summary>
/// Vouches for published lists, and through them for every bundle that is downloaded. The number of a list stands among its digests, where
/// clients that know nothing of it pass it on as it is.
/// </summary>
[NotForScripts]
public static class BundleSignature
{
    /// <summary>Where the number of a list stands among its digests: no file has this name.</summary>
    public const string Number = "/";

    /// <summary>
    /// What each trusted list says of its files. It does not stand in the lists themselves: scripts can change those, and put others in their
    /// place.
    /// </summary>
    private static readonly ConditionalWeakTable<hashCheck, Dictionary<string, string>> Trusted = [];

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

    /// <summary>0 for a list that has none.</summary>
    public static long NumberOf(hashCheck? list) => NumberAmong(list?.digests);

    /// <summary>Whether a published list may be used. Without a key to ask for, any may.</summary>
    public static bool Accepts(hashCheck list)
    {
        if (BundleSettings.PublicKey == "") return true;
        var content = Content(list);
        if (!IsValid(content, list.signature)) return Refuse("is not signed by its owner");

        // An older list would bring back older scripts, with faults that are known by now.
        return Trust(list, content) || Refuse("is older than one before");

        static bool Refuse(string reason)
        {
            Log.Error($"The published list of bundles {reason}");
            return false;
        }
    }

    /// <summary>
    /// From now on the list vouches for its files, and none with a lower number is accepted. False for one that is lower itself.
    /// </summary>
    /// <param name="content">The list as it was signed, or as it came with the program.</param>
    public static bool Trust(hashCheck list, byte[] content)
    {
        if (BundleSettings.PublicKey == "") return true;
        using var document = JsonDocument.Parse(content);
        var digests = document.RootElement.TryGetProperty(nameof(list.digests), out var all)
            ? all.Deserialize<Dictionary<string, string>>()! : [];
        Trusted.AddOrUpdate(list, digests);
        return MainThread.Instance.World.Device.Marks.Accept("bundles", NumberAmong(digests));
    }

    /// <summary>Whether a trusted list says this of a file.</summary>
    public static bool Vouches(hashCheck? list, string name, Stream file) => BundleSettings.PublicKey == ""
        || (list is not null && Trusted.TryGetValue(list, out var digests) && digests.GetValueOrDefault(name) == Digest(file));

    private static long NumberAmong(Dictionary<string, string>? digests) =>
        long.TryParse(digests?.GetValueOrDefault(Number), NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0;

    private static bool IsValid(byte[] content, string? signature)
    {
        using var key = ECDsa.Create();
        try
        {
            key.ImportSubjectPublicKeyInfo(Convert.FromBase64String(BundleSettings.PublicKey), out _);
        }
        catch (Exception error) when (error is FormatException or CryptographicException)
        {
            Log.Error($"BundleSettings.PublicKey is not the Base64 of a public key: {error.Message}");
            return false;
        }

        try
        {
            return signature is not null && key.VerifyData(content, Convert.FromBase64String(signature), HashAlgorithmName.SHA256);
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
