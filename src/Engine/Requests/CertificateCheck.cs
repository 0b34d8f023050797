using System.Net.Security;
using System.Security.Cryptography.X509Certificates;

namespace Engine;

/// <summary>Decides whether a request may talk to a server. Called on another thread.</summary>
public abstract class CertificateCheck
{
    /// <summary>The system's own verdict: a known root, a valid time, the right host name.</summary>
    protected bool IsTrusted { get; private set; }

    protected abstract bool ValidateCertificate(byte[] certificateData);

    internal bool Accepts(X509Certificate? certificate, SslPolicyErrors errors)
    {
        IsTrusted = errors == SslPolicyErrors.None;
        return certificate is not null && ValidateCertificate(certificate.GetRawCertData());
    }
}
