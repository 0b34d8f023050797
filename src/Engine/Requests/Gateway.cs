using System.Net;

namespace Engine;

/// <summary>How requests get to other machines.</summary>
[NotForScripts]
public static class Gateway
{
    /// <summary>The proxy that the system names, but never for what lies on this machine: others would look for it on theirs.</summary>
    public static IWebProxy Proxy { get; } = new SystemProxy();

    private sealed class SystemProxy : IWebProxy
    {
        public ICredentials? Credentials
        {
            get => HttpClient.DefaultProxy.Credentials;
            set => throw new NotSupportedException();
        }

        public Uri? GetProxy(Uri destination) => IsBypassed(destination) ? null : HttpClient.DefaultProxy.GetProxy(destination);

        public bool IsBypassed(Uri host) => host.IsLoopback || HttpClient.DefaultProxy.IsBypassed(host);
    }
}
