/*
 * Reads one HTTP request from a stream and writes the answer to the same stream. Read collects the
 * head, takes the body through PrefixedStream and makes the Visit. The other forms of Send and
 * Fail lead to the one that takes a stream, which settles the range, lets Trouble change the head,
 * and hands over to SendBody. Trouble must therefore be set before anything is sent. Afterwards
 * KeepsConnection tells whether the connection may carry another request.
 */
using System.Globalization;
using System.Net;
using System.Text;
using System.Text.Json;

namespace Client.Service;

/// <summary>One request, and the way to answer it. Ranges and troubles are taken care of here.</summary>
public sealed class Visit
{
    private const int LongestHead = 16384;

    /// <summary>Any web page can post something.</summary>
    private const int LongestBody = 64 << 20;

    private readonly Stream connection;
    private readonly CancellationToken closing;

    private Visit(Stream connection, string method, string address, Dictionary<string, string> headers, byte[] body, CancellationToken closing)
    {
        this.connection = connection;
        this.closing = closing;
        Method = method;
        Headers = headers;
        Body = body;
        var mark = address.IndexOf('?');
        // Split first and unescaped afterwards, so an escaped question mark stays in the path:
        // "/a%3Fb?cut=3" gives the path "/a?b" and the query cut=3.
        Path = Uri.UnescapeDataString(mark < 0 ? address : address[..mark]);
        Query = mark < 0 ? new Dictionary<string, string>() : ReadQuery(address[(mark + 1)..]);
    }

    public string Method { get; }
    public string Path { get; }
    public IReadOnlyDictionary<string, string> Query { get; }
    public IReadOnlyDictionary<string, string> Headers { get; }
    public byte[] Body { get; }
    public string Text => Encoding.UTF8.GetString(Body);

    internal Trouble Trouble { get; set; } = Trouble.None;

    /// <summary>
    /// Settled by Send just before the head goes out. It stays false if an answer is made with
    /// SendRaw alone.
    /// </summary>
    internal bool KeepsConnection { get; private set; }

    /// <summary>
    /// Whether it came by a number, or by the one name that always means this machine. A web page can give its own name this address, and then
    /// read all that comes from here.
    /// </summary>
    internal bool IsForThisMachine => Headers.GetValueOrDefault("host", "localhost") is var host
        && (IPEndPoint.TryParse(host, out _) || host.Split(':')[0].Equals("localhost", StringComparison.OrdinalIgnoreCase));

    public Task Send(string text, string type = "text/plain; charset=utf-8") => Send(Encoding.UTF8.GetBytes(text), type);

    public Task SendJson(object value) => Send(JsonSerializer.SerializeToUtf8Bytes(value), "application/json");

    public Task Send(byte[] content, string type = "application/octet-stream") => Send(new MemoryStream(content), type);

    /// <summary>
    /// The body is the number itself, as "404". Since the status is not 200, Send ignores a range
    /// here; otherwise a refused range would lead back to this method without end.
    /// </summary>
    public Task Fail(int status) => Send(new MemoryStream(Encoding.UTF8.GetBytes($"{status}")), "text/plain", status);

    /// <summary>Sends what the stream holds, or the part of it that was asked for.</summary>
    public async Task Send(Stream content, string type = "application/octet-stream", int status = 200)
    {
        // The stream belongs to this method from here on and is disposed on failure, too. It must
        // know its length and be able to seek.
        await using var _ = content;
        // Nothing is written; only cancelling the token ends this, with an exception.
        if (Trouble.Wait) await Task.Delay(Timeout.Infinite, closing).ConfigureAwait(false);

        var first = 0L;
        var last = content.Length - 1;
        if (status == 200 && content.Length > 0 && !Trouble.Whole && Headers.GetValueOrDefault("range") is { } range)
        {
            (first, last) = ReadRange(range, content.Length);
            // Both nonsense, which comes as (0, -1), and a start behind the end arrive here:
            // "bytes=200-" of 100 bytes gives (200, 99).
            if (first > last || first < 0)
            {
                await Fail(416).ConfigureAwait(false);
                return;
            }

            status = 206;
        }

        // Comes after the range, so status=500 still sends only the part asked for, but without
        // Content-Range, which depends on the final status.
        if (Trouble.Status is { } wanted) status = wanted;
        var length = last - first + 1;
        var head = new StringBuilder($"HTTP/1.1 {status} {new HttpResponseMessage((HttpStatusCode)status).ReasonPhrase}\r\nContent-Type: {type}\r\n");
        // Chunks win over silent and length, because a body in chunks carries its own sizes.
        if (Trouble.Chunked) head.Append("Transfer-Encoding: chunked\r\n");
        else if (!Trouble.Silent) head.Append($"Content-Length: {Trouble.Length ?? length}\r\n");
        if (status == 206) head.Append($"Content-Range: bytes {first}-{last}/{content.Length}\r\n");
        if (Trouble.Location is { } location) head.Append($"Location: {location}\r\n");
        if (Trouble.Gzip) head.Append("Content-Encoding: gzip\r\n");
        // After a cut or a wrong length, the client could not tell where the next answer begins,
        // so any trouble ends the connection.
        KeepsConnection = Trouble == Trouble.None && !Headers.GetValueOrDefault("connection", "").Contains("close", StringComparison.OrdinalIgnoreCase);
        head.Append(KeepsConnection ? "\r\n" : "Connection: close\r\n\r\n");
        await SendRaw(Encoding.UTF8.GetBytes(head.ToString()), Trouble.Pieces).ConfigureAwait(false);
        // A cut does not change the announced length: of 1000 bytes with cut=300, the head says
        // 1000 and 300 follow, so the client can notice the loss.
        if (Method != "HEAD") await SendBody(content, first, Math.Min(length, Trouble.Cut ?? long.MaxValue)).ConfigureAwait(false);
    }

    /// <summary>Sends bytes as they are, for answers that no server should give.</summary>
    public async Task SendRaw(ReadOnlyMemory<byte> bytes, int? pieces = null)
    {
        // Ten bytes with pieces=4 go out as 4, 4 and 2. The lower bound of 1 keeps pieces=0 from
        // looping forever.
        for (var size = Math.Max(1, pieces ?? bytes.Length); bytes.Length > 0; bytes = bytes[Math.Min(size, bytes.Length)..])
            await connection.WriteAsync(bytes[..Math.Min(size, bytes.Length)], closing).ConfigureAwait(false);
    }

    /// <summary>Waits for the next request of a connection; null when the other side has gone.</summary>
    internal static async Task<Visit?> Read(Stream connection, CancellationToken closing)
    {
        var buffer = new byte[LongestHead];
        var count = 0;
        var end = -1;
        while (end < 0)
        {
            // A full buffer without the end of a head is treated like a closed connection: the
            // result is null.
            var read = count < buffer.Length ? await connection.ReadAsync(buffer.AsMemory(count), closing).ConfigureAwait(false) : 0;
            if (read == 0) return null;
            count += read;
            // Searches everything read so far, since the empty line may be split between two
            // reads.
            end = buffer.AsSpan(0, count).IndexOf("\r\n\r\n"u8);
        }

        var lines = Encoding.UTF8.GetString(buffer, 0, end).Split("\r\n");
        var headers = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        // Only the first colon divides, so "Host: localhost:8080" keeps its port. A repeated
        // header keeps its last value.
        foreach (var line in lines.Skip(1))
            if (line.IndexOf(':') is > 0 and var colon) headers[line[..colon].Trim()] = line[(colon + 1)..].Trim();
        if (lines[0].Split(' ') is not [var method, var address, _]) return null;

        // Posts come with their length, or in chunks.
        var rest = new PrefixedStream(buffer.AsMemory(end + 4, count - end - 4), connection);
        // Without a length the body is empty and nothing more is awaited, as with a plain GET.
        var body = headers.GetValueOrDefault("transfer-encoding") == "chunked"
            ? await ReadChunks(rest, closing).ConfigureAwait(false)
            : await rest.Take(int.Parse(headers.GetValueOrDefault("content-length", "0"), CultureInfo.InvariantCulture), closing).ConfigureAwait(false);
        return new(connection, method, address, headers, body, closing);
    }

    private static async Task<byte[]> ReadChunks(PrefixedStream rest, CancellationToken closing)
    {
        var all = new MemoryStream();
        while (true)
        {
            // Sizes are hexadecimal: "1a" announces 26 bytes.
            var size = int.Parse(await rest.Line(closing).ConfigureAwait(false), NumberStyles.HexNumber, CultureInfo.InvariantCulture);
            all.Write(await rest.Take(size, closing).ConfigureAwait(false));
            // Takes the line break behind the data, or, after size 0, the empty line that ends the
            // body.
            await rest.Line(closing).ConfigureAwait(false);
            if (size == 0) return all.ToArray();
        }
    }

    private async Task SendBody(Stream content, long first, long length)
    {
        content.Position = first;
        // With slow, a twentieth goes out every 50 milliseconds: slow=1000 makes steps of 50
        // bytes. The inner bound of 1 is needed because Clamp throws if its upper limit is below
        // the lower one.
        var buffer = new byte[Math.Clamp(length, 1, Math.Max(1, Trouble.Slow / 20 ?? 262144))];
        while (length > 0)
        {
            var read = await content.ReadAsync(buffer.AsMemory(0, (int)Math.Min(length, buffer.Length)), closing).ConfigureAwait(false);
            if (read == 0) break;
            // The chunk is as large as what was really read, which may be less than the buffer
            // holds.
            if (Trouble.Chunked) await SendRaw(Encoding.ASCII.GetBytes($"{read:x}\r\n")).ConfigureAwait(false);
            await SendRaw(buffer.AsMemory(0, read), Trouble.Pieces).ConfigureAwait(false);
            if (Trouble.Chunked) await SendRaw("\r\n"u8.ToArray()).ConfigureAwait(false);
            if (Trouble.Slow is not null) await Task.Delay(50, closing).ConfigureAwait(false);
            length -= read;
        }

        // This mark tells the client that the body is complete, so it is left out when a cut was
        // asked for.
        if (Trouble.Chunked && Trouble.Cut is null) await SendRaw("0\r\n\r\n"u8.ToArray()).ConfigureAwait(false);
    }

    /// <summary>As "bytes=10-19", "bytes=10-" or, for the last ones, "bytes=-10". Nothing is left of a range without sense.</summary>
    private static (long First, long Last) ReadRange(string range, long length)
    {
        // Several ranges at once, as in "bytes=0-9,20-29", make more than two parts and are
        // refused.
        if (range.Replace("bytes=", "").Split('-') is not [var from, var to]) return (0, -1);
        var hasFirst = long.TryParse(from, NumberStyles.None, CultureInfo.InvariantCulture, out var first);
        var hasLast = long.TryParse(to, NumberStyles.None, CultureInfo.InvariantCulture, out var last);
        if ((from != "" && !hasFirst) || (to != "" && !hasLast) || !(hasFirst || hasLast)) return (0, -1);
        // Of 100 bytes, "10-19" gives (10, 19), "10-" gives (10, 99), "-10" gives (90, 99), and
        // "90-500" ends at 99.
        return !hasFirst ? (Math.Max(0, length - last), length - 1) : (first, hasLast ? Math.Min(last, length - 1) : length - 1);
    }

    private static Dictionary<string, string> ReadQuery(string query)
    {
        var values = new Dictionary<string, string>();
        foreach (var pair in query.Split('&', StringSplitOptions.RemoveEmptyEntries))
        {
            // Only the first equals sign divides, so a value may contain more of them. A repeated
            // key keeps its last value.
            var parts = pair.Split('=', 2);
            values[Uri.UnescapeDataString(parts[0])] = parts.Length > 1 ? Uri.UnescapeDataString(parts[1]) : "";
        }

        return values;
    }

    /// <summary>What came with the head, then the connection.</summary>
    private sealed class PrefixedStream(ReadOnlyMemory<byte> begun, Stream rest)
    {
        /// <summary>
        /// Counts down over the whole body, from 67108864. Chunks share it, together with their
        /// size lines, so many small ones cannot exceed it either.
        /// </summary>
        private int left = LongestBody;

        public async Task<byte[]> Take(int count, CancellationToken closing)
        {
            // As an unsigned number a negative count becomes huge and fails here as well, before
            // any memory is taken.
            if ((uint)count > left) throw new IOException($"Nobody needs more than {LongestBody} bytes here.");
            left -= count;
            var bytes = new byte[count];
            // With 5 bytes left from the head and 8 wanted, 5 come from there and 3 from the
            // connection. If that ends too early, ReadExactlyAsync throws.
            var ready = Math.Min(count, begun.Length);
            begun[..ready].CopyTo(bytes);
            begun = begun[ready..];
            await rest.ReadExactlyAsync(bytes.AsMemory(ready), closing).ConfigureAwait(false);
            return bytes;
        }

        /// <summary>
        /// Goes byte by byte so as to take nothing behind the line break; Trim removes the carriage
        /// return.
        /// </summary>
        public async Task<string> Line(CancellationToken closing)
        {
            var line = new StringBuilder();
            while (true)
            {
                var letter = (char)(await Take(1, closing).ConfigureAwait(false))[0];
                if (letter == '\n') return line.ToString().Trim();
                line.Append(letter);
            }
        }
    }
}
