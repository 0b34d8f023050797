namespace Zuz.Base;

/// <summary>Where scripts can turn addresses into ones that a network understands. By itself it changes none.</summary>
public static class IP
{
    public static string GetIpV6(string hostOrHostName) => hostOrHostName;

    public static string Url2IPv6(string url) => url;
}
