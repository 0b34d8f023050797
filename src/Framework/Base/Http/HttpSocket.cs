/*
 * Supplies the step that WebRequest.Open runs between connecting the socket and the first bytes of
 * the request: either none, or a TLS handshake.
 */
using System.Net.Security;

namespace Zuz.Base;

/// <summary>A plain connection.</summary>
public class HttpSocket : WebRequest
{
    protected override System.Threading.Tasks.Task<Stream> Secure(Stream connection, Uri uri, CancellationToken limit) =>
        System.Threading.Tasks.Task.FromResult(connection);
}

/// <summary>An encrypted connection, to a server that can prove its name.</summary>
public class HttpsSocket : WebRequest
{
    protected override async System.Threading.Tasks.Task<Stream> Secure(Stream connection, Uri uri, CancellationToken limit)
    {
        var secure = new SslStream(connection);
        // The name in its ASCII form is checked against the certificate; a failed check throws.
        await secure.AuthenticateAsClientAsync(new SslClientAuthenticationOptions { TargetHost = uri.IdnHost }, limit)
            .ConfigureAwait(false);
        return secure;
    }
}
