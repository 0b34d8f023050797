using System.Buffers;
using System.IO.Pipelines;

namespace Engine;

/// <summary>The head of an answer.</summary>
internal sealed record Answer(int Status, string? Reason, long? Length, IReadOnlyDictionary<string, string> Headers);

/// <summary>The part of a request that happens on other threads.</summary>
internal sealed class Transfer(Request request, HttpContent? content, IReadOnlyList<KeyValuePair<string, string>> headers)
{
    private const int Ahead = 4 << 20;

    // A server may announce any length; memory beyond this is only taken for what really arrives.
    private const int MostAtOnce = 64 << 20, PieceSize = 1 << 16;

    private static readonly HttpClient Shared = Connect(null);

    // Holds what a receiver has not taken yet, and makes the server wait when that is much.
    private readonly Pipe? pipe = request.Receiver is null
        ? null
        : new(new PipeOptions(pauseWriterThreshold: Ahead, resumeWriterThreshold: Ahead / 2, minimumSegmentSize: 65536,
            useSynchronizationContext: false));

    private readonly CancellationTokenSource stop = new();
    private readonly AutoResetEvent news = new(false);
    private readonly CertificateCheck? check = request.CertificateCheck;
    private readonly long? most = request.MostBytes;
    private readonly (string Address, string Method, int TimeLimit, bool LimitsSilence) wanted =
        (request.Address, request.Method, request.TimeLimit, request.LimitsSilence);

    /// <summary>Small ones are cleaned up at once, however often a server sends too much.</summary>
    private readonly List<ArraySegment<byte>> body = [];
    private Action notify = () => { };
    private string? stopReason;
    private string? error;
    private long received;
    private int isNotified;
    private volatile Answer? answer;
    private volatile bool isOver;

    public Answer? Answer => answer;

    public string? Error => Volatile.Read(ref stopReason) ?? error;

    /// <summary>Nothing more will come.</summary>
    public bool IsOver => isOver;

    public bool IsStopped => Volatile.Read(ref stopReason) is not null;

    public long Received => Interlocked.Read(ref received);

    /// <param name="notify">Called on other threads when there is something to take, or nothing will come any more.</param>
    public void Start(Action notify)
    {
        this.notify = notify;
        LimitTime();
        _ = Task.Run(Run);
    }

    public void Stop(string reason)
    {
        Interlocked.CompareExchange(ref stopReason, reason, null);
        stop.Cancel();
    }

    public void WaitForNews() => news.WaitOne(50);

    /// <summary>Moves the next bytes into a buffer; 0 when there are none now.</summary>
    public int Take(byte[] buffer)
    {
        Volatile.Write(ref isNotified, 0);
        if (!pipe!.Reader.TryRead(out var result)) return 0;
        var count = (int)Math.Min(result.Buffer.Length, buffer.Length);
        var piece = result.Buffer.Slice(0, count);
        piece.CopyTo(buffer);
        pipe.Reader.AdvanceTo(piece.End);
        return count;
    }

    /// <summary>The whole answer, which then belongs to the caller.</summary>
    public byte[] TakeBody()
    {
        if (Error is not null) return [];
        if (body is [{ Offset: 0 } only] && only.Count == only.Array!.Length) return only.Array;
        var whole = new byte[body.Sum(piece => piece.Count)];
        var length = 0;
        foreach (var piece in body)
        {
            piece.CopyTo(whole, length);
            length += piece.Count;
        }

        return whole;
    }

    private static HttpClient Connect(CertificateCheck? check)
    {
        var handler = new SocketsHttpHandler
        {
            UseCookies = false, PooledConnectionLifetime = TimeSpan.FromMinutes(5), Proxy = Gateway.Proxy, ConnectCallback = Gateway.Open,
            // Many servers hang up after 5 seconds, and what is posted in that moment is lost.
            PooledConnectionIdleTimeout = TimeSpan.FromSeconds(3),
        };
        if (check is not null) handler.SslOptions.RemoteCertificateValidationCallback = (_, certificate, _, errors) =>
            check.Accepts(certificate, errors);
        return new(new Unpacking(handler)) { Timeout = Timeout.InfiniteTimeSpan };
    }

    private async Task Run()
    {
        try
        {
            if (LocalPath(wanted.Address) is { } path) await ReadFile(path).ConfigureAwait(false);
            else await Ask().ConfigureAwait(false);
        }
        catch (Exception failure)
        {
            body.Clear();
            error = stop.IsCancellationRequested
                ? $"{(wanted.LimitsSilence ? "Nothing came for" : "Not done within")} {wanted.TimeLimit} seconds."
                : (failure.InnerException ?? failure).Message;
        }

        if (pipe is not null) await pipe.Writer.CompleteAsync().ConfigureAwait(false);
        isOver = true;
        Volatile.Write(ref isNotified, 0);
        Notify();
    }

    private async Task ReadFile(string path)
    {
        if (content is not null) throw new NotSupportedException("Nothing can be sent to a file.");
        // Scripts choose addresses too.
        await using var file =
            new FileStream(OwnFile.Read(path), FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete, 0, useAsync: true);
        answer = new(200, "OK", file.Length, new Dictionary<string, string>());
        await Receive(file).ConfigureAwait(false);
    }

    private async Task Ask()
    {
        using var message = new HttpRequestMessage(new(wanted.Method), wanted.Address) { Content = content };
        foreach (var (name, value) in headers)
            if (!message.Headers.TryAddWithoutValidation(name, value)) content?.Headers.TryAddWithoutValidation(name, value);

        // Connections that one check has let through are never used for another.
        using var own = check is not null && message.RequestUri!.Scheme == Uri.UriSchemeHttps ? Connect(check) : null;
        using var response = await (own ?? Shared).SendAsync(message, HttpCompletionOption.ResponseHeadersRead, stop.Token)
            .ConfigureAwait(false);
        answer = new(
            (int)response.StatusCode,
            response.ReasonPhrase,
            response.Content.Headers.ContentLength,
            response.Headers.Concat(response.Content.Headers)
                .ToDictionary(header => header.Key, header => string.Join(",", header.Value), StringComparer.OrdinalIgnoreCase));
        // Others have been followed. What comes with these is no more than a note that the thing lies elsewhere.
        if (answer.Status is 301 or 302 or 303 or 307 or 308)
            throw new HttpRequestException($"{answer.Status} leads to no place that may be asked.");
        await using var stream = await response.Content.ReadAsStreamAsync(stop.Token).ConfigureAwait(false);
        await Receive(stream).ConfigureAwait(false);
    }

    private async Task Receive(Stream stream)
    {
        var limit = most ?? (pipe is not null ? long.MaxValue : answer!.Length is null ? Request.MostUnannounced : Request.MostAnnounced);
        if (answer!.Length > limit) throw TooLong();
        if (pipe is null)
        {
            var piece = new byte[Math.Clamp(answer!.Length ?? 0, PieceSize, MostAtOnce)];
            var filled = 0;
            while (await stream.ReadAsync(piece.AsMemory(filled), stop.Token).ConfigureAwait(false) is > 0 and var count)
            {
                Count(count);
                filled += count;
                if (filled < piece.Length) continue;
                body.Add(piece);
                piece = new byte[PieceSize];
                filled = 0;
            }

            if (filled > 0) body.Add(new(piece, 0, filled));
            return;
        }

        Notify();
        while (await stream.ReadAsync(pipe.Writer.GetMemory(65536), stop.Token).ConfigureAwait(false) is > 0 and var count)
        {
            pipe.Writer.Advance(count);
            Count(count);
            var flush = pipe.Writer.FlushAsync(stop.Token);
            Notify();
            await flush.ConfigureAwait(false);
        }

        void Count(int count)
        {
            if (Interlocked.Add(ref received, count) > limit) throw TooLong();
            if (wanted.LimitsSilence) LimitTime();
        }

        InvalidDataException TooLong() => new($"The answer is longer than {limit} bytes.");
    }

    private void LimitTime()
    {
        // No clock takes more than some weeks.
        if (wanted.TimeLimit > 0) stop.CancelAfter(TimeSpan.FromSeconds(Math.Min(wanted.TimeLimit, int.MaxValue / 1000)));
    }

    private void Notify()
    {
        news.Set();
        if (Interlocked.Exchange(ref isNotified, 1) == 0) notify();
    }

    /// <summary>Where the file is; null for an address of the web. The client builds these addresses without escaping anything.</summary>
    private static string? LocalPath(string address)
    {
        const string scheme = "file://";
        if (!address.Contains("://")) return address;
        if (!address.StartsWith(scheme, StringComparison.OrdinalIgnoreCase)) return null;
        var plain = address[scheme.Length..];
        return OwnFile.Exists(plain) ? plain : new Uri(address).LocalPath;
    }
}
