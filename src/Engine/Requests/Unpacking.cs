using System.IO.Compression;
using System.IO.Pipelines;

namespace Engine;

/// <summary>
/// Nobody asks for packed answers: their lengths and parts would be those of something else. Yet some hosts keep their files packed, and what
/// comes from these is unpacked here.
/// </summary>
[NotForScripts]
public sealed class Unpacking(HttpMessageHandler line) : DelegatingHandler(line)
{
    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage message, CancellationToken stop)
    {
        var answer = await base.SendAsync(message, stop).ConfigureAwait(false);
        var packed = answer.Content;
        var kind = packed.Headers.ContentEncoding.LastOrDefault()?.ToLowerInvariant();
        // A part cannot be unpacked by itself: whoever asks for parts puts them together first.
        var isPart = packed.Headers.ContentRange is { } range && (range.From != 0 || range.To + 1 != range.Length);
        if (isPart || kind is not ("gzip" or "x-gzip" or "deflate" or "br")) return answer;
        var stream = await packed.ReadAsStreamAsync(stop).ConfigureAwait(false);
        answer.Content = new StreamContent(kind switch
        {
            "br" => new BrotliStream(stream, CompressionMode.Decompress),
            "deflate" => await Inflate(stream, stop).ConfigureAwait(false),
            _ => new GZipStream(stream, CompressionMode.Decompress),
        });
        foreach (var (name, values) in packed.Headers)
            if (name is not ("Content-Encoding" or "Content-Length")) answer.Content.Headers.TryAddWithoutValidation(name, values);
        return answer;
    }

    /// <summary>Some leave out the head that belongs before it.</summary>
    private static async Task<Stream> Inflate(Stream packed, CancellationToken stop)
    {
        const int method = 15, deflate = 8;
        var reader = PipeReader.Create(packed);
        var start = (await reader.ReadAsync(stop).ConfigureAwait(false)).Buffer;
        var hasHead = !start.IsEmpty && (start.FirstSpan[0] & method) == deflate;
        reader.AdvanceTo(start.Start);
        return hasHead ? new ZLibStream(reader.AsStream(), CompressionMode.Decompress)
            : new DeflateStream(reader.AsStream(), CompressionMode.Decompress);
    }
}
