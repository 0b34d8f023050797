using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Engine;

/// <summary>How requests get to other machines.</summary>
[NotForScripts]
public static class Gateway
{
    private const int LongestAnswer = 16384;

    /// <summary>So long the next address of a name waits for the one before it.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromMilliseconds(300);

    /// <summary>The proxy that the system names, but never for what lies on this machine: others would look for it on theirs.</summary>
    public static IWebProxy Proxy { get; } = new SystemProxy();

    /// <summary>Connects to whichever address of a host answers first: behind a name there are often several, and not all of them alive.</summary>
    public static async Task<Socket> Open(string host, int port, CancellationToken stop) =>
        await Open(await Dns.GetHostAddressesAsync(host, stop).ConfigureAwait(false), port, stop).ConfigureAwait(false);

    /// <inheritdoc cref="Open(string, int, CancellationToken)"/>
    public static async Task<Socket> Open(IPAddress[] addresses, int port, CancellationToken stop)
    {
        if (addresses.Length == 0) throw new SocketException((int)SocketError.HostNotFound);
        using var enough = CancellationTokenSource.CreateLinkedTokenSource(stop);
        var left = new Queue<IPAddress>(addresses);
        var tries = new List<Task<Socket>>();
        while (true)
        {
            if (left.TryDequeue(out var address)) tries.Add(Try(new(address, port), enough.Token));
            var pause = Task.Delay(left.Count > 0 ? Patience : Timeout.InfiniteTimeSpan, CancellationToken.None);
            if (await Task.WhenAny([.. tries, pause]).ConfigureAwait(false) is not Task<Socket> first) continue;
            tries.Remove(first);
            if (!first.IsCompletedSuccessfully && tries.Count + left.Count > 0) continue;
            await enough.CancelAsync().ConfigureAwait(false);
            foreach (var late in tries) _ = late.ContinueWith(static one => one.Result.Dispose(), TaskContinuationOptions.OnlyOnRanToCompletion);
            return await first.ConfigureAwait(false);
        }
    }

    /// <summary>Connects to the server of an address. A proxy on the way there hands on what is encrypted as it is.</summary>
    public static async Task<Socket> Open(Uri address, CancellationToken stop)
    {
        var proxy = address.Scheme == Uri.UriSchemeHttps ? Proxy.GetProxy(address) : null;
        if (proxy?.Scheme != Uri.UriSchemeHttp) return await Open(address.IdnHost, address.Port, stop).ConfigureAwait(false);
        var socket = await Open(proxy.IdnHost, proxy.Port, stop).ConfigureAwait(false);
        try
        {
            await PassProxy(socket, address, Proxy.Credentials?.GetCredential(proxy, "Basic"), stop).ConfigureAwait(false);
            return socket;
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }

    public static async ValueTask<Stream> Open(SocketsHttpConnectionContext context, CancellationToken stop) =>
        new NetworkStream(await Open(context.DnsEndPoint.Host, context.DnsEndPoint.Port, stop).ConfigureAwait(false), ownsSocket: true);

    private static async Task<Socket> Try(IPEndPoint address, CancellationToken enough)
    {
        var socket = new Socket(address.AddressFamily, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        try
        {
            await socket.ConnectAsync(address, enough).ConfigureAwait(false);
            return socket;
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }

    private static async Task PassProxy(Socket proxy, Uri address, NetworkCredential? login, CancellationToken stop)
    {
        var server = $"{(address.HostNameType == UriHostNameType.IPv6 ? address.Host : address.IdnHost)}:{address.Port}";
        var pass = login is null ? ""
            : $"Proxy-Authorization: Basic {Convert.ToBase64String(Encoding.UTF8.GetBytes($"{login.UserName}:{login.Password}"))}\r\n";
        await proxy.SendAsync(Encoding.ASCII.GetBytes($"CONNECT {server} HTTP/1.1\r\nHost: {server}\r\n{pass}\r\n"), stop).ConfigureAwait(false);
        var answer = "";
        // What follows the empty line is the server's.
        for (var next = new byte[1]; !answer.EndsWith("\r\n\r\n", StringComparison.Ordinal); answer += (char)next[0])
            if (answer.Length == LongestAnswer || await proxy.ReceiveAsync(next, stop).ConfigureAwait(false) == 0)
                throw new IOException("The proxy gives no answer.");
        if (answer.Split(' ') is not [_, "200", ..]) throw new IOException($"The proxy does not let this through: {answer.Split('\r')[0]}");
    }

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
