/*
 * Describes a failure as unchanging numbers plus a text, and names the numbers used for domains
 * and codes. Callbacks such as those of PurchaseCenter carry an Error or null.
 */
namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk;

/// <summary>What went wrong outside. Who hears of no error hears of a success.</summary>
public sealed class Error(int domain, int code, string? description = null, int nativeCode = 0)
{
    public int Domain { get; } = domain;

    public int Code { get; } = code;

    public int NativeCode { get; } = nativeCode;

    /// <summary>
    /// A missing description becomes an empty text, so readers need no null check.
    /// </summary>
    public string Description { get; } = description ?? "";

    public override string ToString() => $"[Domain: {Domain} NativeCode: {NativeCode} Code: {Code} Description: {Description}]";
}

public static class ErrorDomain
{
    /// <summary>
    /// Read a number by the property it stands in: -1000 is Http as a domain but HttpBadUrl as a
    /// code.
    /// </summary>
    public const int Http = -1000, Unzip = -2000, Update = -3000, RPC = -4000, SDK = -5000, File = -6000, APK = -7000;
}

public static class ErrorHttpCode
{
    public const int HttpBadUrl = -1000, HttpTimeout = -1001, HttpUnsupportURL = -1002, HttpCannotFindHost = -1003, HttpCannotConnectToHost = -1004,
        HttpNetworkConnectionLost = -1005, HttpDNSLookupFailed = -1006, HttpCannotParseResponse = -1017, HttpSecureConnectionFailed = -1200,
        HttpServerCertificateUntrusted = -1202, HttpOtherError = -1999, SDKAccountLoignFailed = -5000, SDKAccountBindingFailed = -5001,
        SDKPurchaseFailed = -5002, SDKGameAdFailed = -5003;
}
