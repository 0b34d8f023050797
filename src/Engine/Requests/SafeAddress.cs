using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>
/// Whoever can change an answer on its way can change what runs here. So everything that decides about that, lists, settings and bundles,
/// comes by an encrypted connection from a server that can prove its name, or from this machine.
/// </summary>
[NotForScripts]
public static class SafeAddress
{
    public static bool Is([NotNullWhen(true)] string? address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && (uri.Scheme == Uri.UriSchemeHttps || uri.IsLoopback);
}
