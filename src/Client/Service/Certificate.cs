using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;

namespace Client.Service;

/// <summary>Lets one port speak plainly and encrypted, whichever the other side begins with.</summary>
internal static class Certificate
{
    private const byte Handshake = 0x16;

    private static readonly Lazy<X509Certificate2> Own = new(Make);

    public static async Task<Stream> Secure(Socket socket, Stream plain, CancellationToken closing)
    {
        var first = new byte[1];
        await socket.ReceiveAsync(first, SocketFlags.Peek, closing).ConfigureAwait(false);
        if (first[0] != Handshake) return plain;
        var secure = new SslStream(plain);
        await secure.AuthenticateAsServerAsync(new SslServerAuthenticationOptions { ServerCertificate = Own.Value }, closing).ConfigureAwait(false);
        return secure;
    }

    private static X509Certificate2 Make()
    {
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        var request = new CertificateRequest("CN=localhost", key, HashAlgorithmName.SHA256);
        using var made = request.CreateSelfSigned(DateTimeOffset.UtcNow.AddDays(-1), DateTimeOffset.UtcNow.AddYears(1));

        // Some systems only take a key that came from a file.
        return X509CertificateLoader.LoadPkcs12(made.Export(X509ContentType.Pkcs12), null);
    }
}
