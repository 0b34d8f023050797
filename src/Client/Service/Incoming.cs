using System.Net.Sockets;

namespace Client.Service;

/// <summary>
/// What comes to a server that keeps it. Every user of this machine can send something, and so can web pages: all of them together no more
/// than the memory bears.
/// </summary>
internal sealed class Incoming(Socket socket, Feature server) : NetworkStream(socket, ownsSocket: true)
{
    private const long Most = 64 << 20;

    public override async ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken = default)
    {
        var count = await base.ReadAsync(buffer, cancellationToken).ConfigureAwait(false);
        return Interlocked.Add(ref server.Received, count) <= Most ? count : throw new IOException("This server has got all that it can keep.");
    }
}
