/*
 * Opens TCP connections, straight to a server or through the proxy that the system names. The
 * overload for a Uri chooses the way and, where a proxy is used, asks it for a tunnel before
 * handing out the socket. All ways end in the overload for several addresses, which lets staggered
 * attempts race. Whoever receives a socket owns it; attempts that fail or come too late are
 * disposed here.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Engine;

/// <summary>How requests get to other machines.</summary>
[NotForScripts]
public static class Gateway
{
    private const int LongestAnswer = 16384, SocksPort = 1080;

    /// <summary>So long the next address of a name waits for the one before it.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromMilliseconds(300);

    /// <summary>The proxy that the system names, but never for what lies on this machine: others would look for it on theirs.</summary>
    internal static IWebProxy Proxy { get; } = new SystemProxy();

    /// <summary>Connects to whichever address of a host answers first: behind a name there are often several, and not all of them alive.</summary>
    public static async Task<Socket> Open(string host, int port, CancellationToken stop) =>
        await Open(await Dns.GetHostAddressesAsync(host, stop).ConfigureAwait(false), port, stop).ConfigureAwait(false);

    /// <inheritdoc cref="Open(string, int, CancellationToken)"/>
    public static async Task<Socket> Open(IPAddress[] addresses, int port, CancellationToken stop)
    {
        // Without an address there would be no attempt to wait for, and the endless pause below
        // would never return.
        if (addresses.Length == 0) throw new SocketException((int)SocketError.HostNotFound);
        // Cancelled by the caller or by the first success, so that attempts still running give up.
        using var enough = CancellationTokenSource.CreateLinkedTokenSource(stop);
        var left = new Queue<IPAddress>(addresses);
        var tries = new List<Task<Socket>>();
        while (true)
        {
            if (left.TryDequeue(out var address)) tries.Add(Try(new(address, port), enough.Token));
            // Three silent addresses are tried at 0, 300 and 600 ms; after the last one only an
            // attempt can end the wait. The pause needs no cancellation of its own, since stop
            // ends the attempts, and later ones fail at once.
            var pause = Task.Delay(left.Count > 0 ? Patience : Timeout.InfiniteTimeSpan, CancellationToken.None);
            // The pause is no Task<Socket>, so when it ends first the loop just starts the next
            // address.
            if (await Task.WhenAny([.. tries, pause]).ConfigureAwait(false) is not Task<Socket> first) continue;
            tries.Remove(first);
            // A failure is final only when nothing else runs or waits. Otherwise the next address
            // starts at once, without the rest of the pause.
            if (!first.IsCompletedSuccessfully && tries.Count + left.Count > 0) continue;
            await enough.CancelAsync().ConfigureAwait(false);
            // An attempt may have connected before the cancellation reached it, and nobody else
            // would close its socket.
            foreach (var late in tries) _ = late.ContinueWith(static one => one.Result.Dispose(), TaskContinuationOptions.OnlyOnRanToCompletion);
            // Throws the last failure if no address could be reached.
            return await first.ConfigureAwait(false);
        }
    }

    /// <summary>Connects to the server of an address. A proxy on the way there hands on what is encrypted as it is.</summary>
    public static async Task<Socket> Open(Uri address, CancellationToken stop)
    {
        var proxy = address.Scheme == Uri.UriSchemeHttps ? Proxy.GetProxy(address) : null;
        // A proxy of any other scheme is passed over, and the connection goes straight to the
        // server.
        if (proxy is null || (proxy.Scheme != Uri.UriSchemeHttp && !IsSocks(proxy)))
            return await Open(address.IdnHost, address.Port, stop).ConfigureAwait(false);
        var socket = await Open(proxy.IdnHost, PortOf(proxy), stop).ConfigureAwait(false);
        try
        {
            if (IsSocks(proxy)) await PassSocks(socket, proxy, address.IdnHost, address.Port, stop).ConfigureAwait(false);
            else await PassProxy(socket, address, LoginAt(proxy), stop).ConfigureAwait(false);
            return socket;
        }
        catch
        {
            // When the proxy refuses, the caller never sees the socket, so it has to be closed
            // here.
            socket.Dispose();
            throw;
        }
    }

    /// <summary>
    /// For the HTTP handler, which names the proxy as the end point where it uses one and talks to
    /// it itself. Disposing the stream closes the socket.
    /// </summary>
    public static async ValueTask<Stream> Open(SocketsHttpConnectionContext context, CancellationToken stop) =>
        new NetworkStream(await Open(context.DnsEndPoint.Host, context.DnsEndPoint.Port, stop).ConfigureAwait(false), ownsSocket: true);

    /// <summary>The proxy for what is no request to the web; null when there is none on the way.</summary>
    public static Uri? FindSocks(string host, int port) =>
        Proxy.GetProxy(new UriBuilder(Uri.UriSchemeHttps, host, port).Uri) is { } proxy && IsSocks(proxy) ? proxy : null;

    /// <summary>
    /// Uri has no default port for SOCKS schemes and gives -1 when none is named.
    /// </summary>
    public static int PortOf(Uri proxy) => proxy.Port > 0 ? proxy.Port : SocksPort;

    /// <summary>Asks such a proxy, to which the socket is connected, for the way to a server. It looks for its name, too.</summary>
    public static async Task PassSocks(Socket socket, Uri proxy, string host, int port, CancellationToken stop)
    {
        const byte version = 5, connect = 1, noLogin = 0, byPassword = 2, ipV4 = 1, name = 3, ipV6 = 4;
        // This stream does not own the socket, which stays open for the caller.
        await using var line = new NetworkStream(socket);
        var login = LoginAt(proxy);
        // The greeting holds the version, the number of login methods and the methods; a password
        // is offered only when there is one.
        await line.WriteAsync((byte[])(login is null ? [version, 1, noLogin] : [version, 2, noLogin, byPassword]), stop).ConfigureAwait(false);
        var method = (await Read(2).ConfigureAwait(false))[1];
        if (method == byPassword && login is not null)
        {
            await line.WriteAsync((byte[])[1, .. Text(login.UserName), .. Text(login.Password)], stop).ConfigureAwait(false);
            method = (await Read(2).ConfigureAwait(false))[1];
        }

        // 0 means both that no login is needed and that the password was accepted, so one check
        // serves both paths.
        if (method != 0) throw new IOException("The proxy does not know who asks.");
        byte[] place = !IPAddress.TryParse(host, out var ip) ? [name, .. Text(host)]
            : [ip.AddressFamily == AddressFamily.InterNetwork ? ipV4 : ipV6, .. ip.GetAddressBytes()];
        // The port goes high byte first: 443 becomes 1, 187.
        await line.WriteAsync((byte[])[version, connect, 0, .. place, (byte)(port >> 8), (byte)port], stop).ConfigureAwait(false);
        // Version, result, a reserved byte and the kind of address that follows. That address must
        // be read too, or its bytes would pass for the server's first ones.
        var answer = await Read(4).ConfigureAwait(false);
        if (answer[1] != 0) throw new IOException($"The proxy does not let this through: {answer[1]}");
        // Its own address and port.
        await Read(sizeof(ushort) + (answer[3] == ipV4 ? 4 : answer[3] == ipV6 ? 16 : (await Read(1).ConfigureAwait(false))[0])).ConfigureAwait(false);

        // One byte holds the length, hence the limit of 255 bytes: "ab" becomes 2, 97, 98.
        static byte[] Text(string text) => Encoding.UTF8.GetBytes(text) is { Length: <= byte.MaxValue } bytes ? [(byte)bytes.Length, .. bytes]
            : throw new IOException("Too long for a proxy.");

        // One read may bring less than asked. This waits for all of it, and throws if the proxy
        // hangs up before.
        async Task<byte[]> Read(int count)
        {
            var bytes = new byte[count];
            await line.ReadExactlyAsync(bytes, stop).ConfigureAwait(false);
            return bytes;
        }
    }

    private static bool IsSocks(Uri proxy) => proxy.Scheme is "socks5" or "socks5h";

    private static NetworkCredential? LoginAt(Uri proxy) => Proxy.Credentials?.GetCredential(proxy, "Basic");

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
        // Host keeps the brackets of an IPv6 address, which set its colons apart from the port's;
        // IdnHost drops them.
        var server = $"{(address.HostNameType == UriHostNameType.IPv6 ? address.Host : address.IdnHost)}:{address.Port}";
        var pass = login is null ? ""
            : $"Proxy-Authorization: Basic {Convert.ToBase64String(Encoding.UTF8.GetBytes($"{login.UserName}:{login.Password}"))}\r\n";
        // A login line brings its own line end, so without one the empty line still comes right
        // after Host.
        await proxy.SendAsync(Encoding.ASCII.GetBytes($"CONNECT {server} HTTP/1.1\r\nHost: {server}\r\n{pass}\r\n"), stop).ConfigureAwait(false);
        // Read byte by byte, so that nothing behind the head is taken from the socket.
        var answer = "";
        // What follows the empty line is the server's.
        for (var next = new byte[1]; !answer.EndsWith("\r\n\r\n", StringComparison.Ordinal); answer += (char)next[0])
            if (answer.Length == LongestAnswer || await proxy.ReceiveAsync(next, stop).ConfigureAwait(false) == 0)
                throw new IOException("The proxy gives no answer.");
        // "HTTP/1.1 200 OK" passes; with "HTTP/1.1 407 Denied" that first line goes into the
        // error.
        if (answer.Split(' ') is not [_, "200", ..]) throw new IOException($"The proxy does not let this through: {answer.Split('\r')[0]}");
    }

    private sealed class SystemProxy : IWebProxy
    {
        public ICredentials? Credentials
        {
            get => HttpClient.DefaultProxy.Credentials;
            set => throw new NotSupportedException();
        }

        /// <summary>
        /// Null means a direct connection.
        /// </summary>
        public Uri? GetProxy(Uri destination) => IsBypassed(destination) ? null : HttpClient.DefaultProxy.GetProxy(destination);

        public bool IsBypassed(Uri host) => host.IsLoopback || HttpClient.DefaultProxy.IsBypassed(host);
    }
}
