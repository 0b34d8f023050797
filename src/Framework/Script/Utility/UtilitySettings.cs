namespace Zuz.Script;

/// <summary>What a deployment of the client decides about the helpers of scripts.</summary>
[NotForScripts]
public static class UtilitySettings
{
    /// <summary>The key of <see cref="Utility.Encryptor"/> is made from it; what was written with another one cannot be read.</summary>
    public const string PassPhrase = "camp-scripts";

    /// <summary>16 letters.</summary>
    public const string Vector = "toycamp1toycamp1";

    /// <summary>Where players log in. Its address tells which servers are near.</summary>
    public static string LoginHost = "localhost";

    public static string[][] Areas =
    [
        ["127.0.0.1", "::1"],
        ["192.0.2.1", "192.0.2.2", "192.0.2.3", "192.0.2.4", "192.0.2.5", "192.0.2.6", "192.0.2.7"],
    ];
}
