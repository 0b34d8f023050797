using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Security.Authentication;
using System.Security.Cryptography;

namespace Client.Service;

/// <summary>
/// Stands in for everything the client talks to. It listens on this machine only. What it offers is made of <see cref="Feature"/>s;
/// any answer can be made to go wrong, see <see cref="Trouble"/>.
/// </summary>
[NotForScripts]
public sealed class LocalService : IDisposable
{
    private const int KeptVisits = 1000;

    /// <summary>Of what they brought. Any web page can send something.</summary>
    private const long KeptBytes = 64 << 20;

    private static readonly Lazy<LocalService> SharedOne = new(() => new());

    private readonly Socket listener = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
    private readonly CancellationTokenSource closing = new();
    private readonly ConcurrentDictionary<string, ConcurrentQueue<Trouble>> troubles = new();
    private readonly List<Route> routes = [];
    private readonly List<Feature> features = [];

    /// <param name="port">0 takes any free one.</param>
    /// <param name="features">Without any, all there are.</param>
    public LocalService(int port = 0, params Feature[] features)
    {
        listener.Bind(new IPEndPoint(IPAddress.Loopback, port));
        listener.Listen(512);
        Address = new($"http://127.0.0.1:{((IPEndPoint)listener.LocalEndPoint!).Port}/");
        foreach (var feature in features.Length > 0 ? features : Feature.MakeAll()) Add(feature);
        _ = Listen();
    }

    /// <summary>The one of this program, started when first asked for.</summary>
    public static LocalService Shared => SharedOne.Value;

    public Uri Address { get; }

    /// <summary>Opens what players have sent. Other users of the machine reach all ports, too.</summary>
    public string Secret { get; } = RandomNumberGenerator.GetHexString(24);

    public IReadOnlyList<Feature> Features => features;

    public IReadOnlyList<Route> Routes => routes;

    /// <summary>The last requests.</summary>
    public ConcurrentQueue<Visit> Visits { get; } = new();

    public string At(string path) => new Uri(Address, path).AbsoluteUri;

    /// <summary>The same by an encrypted connection. No system trusts the certificate behind it.</summary>
    public string SecureAt(string path) => At(path).Replace("http://", "https://");

    /// <summary>Answers a path, or with a star at its end everything below it.</summary>
    public LocalService On(string path, Func<Visit, Task> answer, string about = "")
    {
        lock (routes) routes.Insert(0, new(path, answer, about));
        return this;
    }

    /// <summary>Makes the next answers at a path go wrong, one after another.</summary>
    public void Spoil(string path, params Trouble[] next)
    {
        var queue = troubles.GetOrAdd(path, _ => new());
        foreach (var trouble in next) queue.Enqueue(trouble);
    }

    public void Dispose()
    {
        closing.Cancel();
        listener.Dispose();
        foreach (var feature in features) feature.Close();
    }

    private void Add(Feature feature)
    {
        features.Add(feature);
        feature.Open(this);
    }

    private async Task Listen()
    {
        while (!closing.IsCancellationRequested)
        {
            try
            {
                _ = Serve(await listener.AcceptAsync(closing.Token).ConfigureAwait(false));
            }
            catch (SocketException error) when (!closing.IsCancellationRequested)
            {
                // Such as too many open connections: some will end.
                Log.Warn($"The service takes no visitor: {error.Message}");
                await Task.Delay(100).ConfigureAwait(false);
            }
            catch (Exception) when (closing.IsCancellationRequested)
            {
                // Closed on purpose.
            }
        }
    }

    private async Task Serve(Socket socket)
    {
        using var plain = new NetworkStream(socket, ownsSocket: true);
        socket.NoDelay = true;
        try
        {
            await using var stream = await Certificate.Secure(socket, plain, closing.Token).ConfigureAwait(false);
            while (await Visit.Read(stream, closing.Token).ConfigureAwait(false) is { } visit)
            {
                Visits.Enqueue(visit);
                while (Visits.Count > KeptVisits || Visits.Sum(one => (long)one.Body.Length) > KeptBytes) Visits.TryDequeue(out _);
                visit.Trouble = troubles.TryGetValue(visit.Path, out var queue) && queue.TryDequeue(out var trouble)
                    ? trouble
                    : Trouble.Read(visit.Query);
                await (visit.IsForThisMachine ? Answer(visit) : visit.Fail(421)).ConfigureAwait(false);
                if (!visit.KeepsConnection) break;
            }
        }
        catch (Exception error) when (error
            is IOException or SocketException or AuthenticationException or OperationCanceledException or ObjectDisposedException)
        {
            // The other side has gone, or the answer was meant to end like this.
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }

    private Task Answer(Visit visit)
    {
        Route? route;
        lock (routes) route = routes.Find(route => route.Fits(visit.Path));
        return route is null ? visit.Fail(404) : route.Answer(visit);
    }
}

/// <summary>A path, or with a star at its end all below it, and who answers there.</summary>
public sealed record Route(string Path, Func<Visit, Task> Answer, string About)
{
    public bool Fits(string path) =>
        Path.EndsWith('*') ? path.StartsWith(Path.AsSpan(0, Path.Length - 1), StringComparison.Ordinal) : path == Path;
}
