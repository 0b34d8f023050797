using System.Net.Sockets;

namespace Client.Service;

/// <summary>
/// One thing that the service offers. A class derived from this one, without constructor arguments, is offered by itself:
/// it names its paths in <see cref="Open"/>, or opens a port of its own there.
/// </summary>
[NotForScripts]
public abstract class Feature
{
    /// <summary>So many bytes have come to it.</summary>
    internal long Received;

    public abstract void Open(LocalService service);

    public virtual void Close() { }

    /// <summary>Serves everybody who comes to a port, until that is closed.</summary>
    protected static async Task Listen(TcpListener listener, Func<TcpClient, Task> serve)
    {
        while (true)
        {
            try
            {
                _ = serve(await listener.AcceptTcpClientAsync().ConfigureAwait(false));
            }
            catch (SocketException error) when (error.SocketErrorCode != SocketError.OperationAborted)
            {
                // Such as too many open connections: some will end.
                Log.Warn($"The service takes no visitor: {error.Message}");
                await Task.Delay(100).ConfigureAwait(false);
            }
            catch (Exception error) when (error is SocketException or InvalidOperationException)
            {
                // Closed on purpose.
                return;
            }
        }
    }

    internal static Feature[] MakeAll() =>
    [
        .. typeof(Feature).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(Feature)) && !type.IsAbstract && type.GetConstructor([]) != null)
            .OrderBy(type => type.Name, StringComparer.Ordinal)
            .Select(type => (Feature)Activator.CreateInstance(type)!),
    ];
}
