namespace Zuz.Base;

/// <summary>What a deployment of the client decides about its bundles.</summary>
[NotForScripts]
public static class BundleSettings
{
    /// <summary>The key of enciphered bundles is made from it; bundles made with another one cannot be read.</summary>
    public const string PassPhrase = "toy-camp-bundles-1";
}
