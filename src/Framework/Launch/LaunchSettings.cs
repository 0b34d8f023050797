namespace Zuz.GameUp;

/// <summary>What a deployment of the client decides about its update service.</summary>
[NotForScripts]
public static class LaunchSettings
{
    /// <summary>Hides update files from a casual look; the service must use the same.</summary>
    public const byte Mask = 0x5A;

    /// <summary>Stands before the domain that answers from which country one asks.</summary>
    public const string CountryService = "region";

    /// <summary>The program's page in the application store.</summary>
    public const string StorePage = "https://store.example.com/toy-camp";

    /// <summary>Replaces "$service" in shipped addresses, for a service that is only known once the program runs.</summary>
    public static string Service { get; set; } = "";

    /// <summary>Only a service on this machine is asked without encryption.</summary>
    public static string ServiceAddress => (SafeAddress.Is("http://" + Service) ? "http://" : "https://") + Service;
}
