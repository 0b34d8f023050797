namespace Zuz.Base;

/// <summary>What a deployment of the client decides about its bundles.</summary>
[NotForScripts]
public static class BundleSettings
{
    /// <summary>The key of enciphered bundles is made from it; bundles made with another one cannot be read.</summary>
    public const string PassPhrase = "toy-camp-bundles-1";

    /// <summary>
    /// Base64 of the public half of the key that signs published lists. With one, lists without a valid signature are refused, and so
    /// are downloaded scripts that they do not vouch for.
    /// </summary>
    public static string PublicKey = "";
}
