namespace Zuz.Script;

/// <summary>What a deployment of the client decides about the helpers of scripts.</summary>
[NotForScripts]
public static class UtilitySettings
{
    /// <summary>The key of <see cref="Utility.Encryptor"/> is made from it; what was written with another one cannot be read.</summary>
    public const string PassPhrase = "camp-scripts";

    /// <summary>16 letters.</summary>
    public const string Vector = "toycamp1toycamp1";
}
