namespace Zuz.Base;

/// <summary>Accepts every certificate that the system trusts, and no other.</summary>
[NotPatchable]
public class AcceptAllCert : CertificateCheck
{
    protected override bool ValidateCertificate(byte[] certificateData) => IsTrusted;
}
