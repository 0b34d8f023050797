/*
 * Wraps another content and writes its bytes in pieces, counting each, so that Progress can be
 * read while the sending goes on.
 */
using System.Net;

namespace Engine;

/// <summary>What a request sends, with a count of what has left.</summary>
internal sealed class SentContent : HttpContent
{
    private const int PieceSize = 65536;

    private long sent;
    private long length;

    public SentContent(HttpContent inner)
    {
        Inner = inner;
        // The client sends the headers of this wrapper, so the content type must be copied from
        // the inner one.
        foreach (var (name, values) in inner.Headers) Headers.TryAddWithoutValidation(name, values);
    }

    public HttpContent Inner { get; }

    /// <summary>
    /// Stays 0 until writing begins, and for an empty body.
    /// </summary>
    public float Progress => length == 0 ? 0 : (float)((double)Interlocked.Read(ref sent) / length);

    protected override async Task SerializeToStreamAsync(Stream stream, TransportContext? context)
    {
        var bytes = await Inner.ReadAsByteArrayAsync().ConfigureAwait(false);
        length = bytes.Length;
        // A redirect can make the client write the body again.
        sent = 0;
        for (var start = 0; start < bytes.Length; start += PieceSize)
        {
            var count = Math.Min(PieceSize, bytes.Length - start);
            await stream.WriteAsync(bytes.AsMemory(start, count)).ConfigureAwait(false);
            Interlocked.Add(ref sent, count);
        }
    }

    /// <summary>
    /// Reading buffers the inner content, so the later writing gets the same bytes.
    /// </summary>
    protected override bool TryComputeLength(out long length)
    {
        length = Inner.ReadAsByteArrayAsync().GetAwaiter().GetResult().Length;
        return true;
    }

    protected override void Dispose(bool disposing)
    {
        if (disposing) Inner.Dispose();
        base.Dispose(disposing);
    }
}
