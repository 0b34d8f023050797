/*
 * Describes how an answer is to be spoiled, as read from the query of its address. Visit looks at
 * these values while it writes the head and the body. As a record it is compared by value, so a
 * query without a known key equals None, and only then does Visit keep the connection open.
 */
using System.Globalization;

namespace Client.Service;

/// <summary>
/// How an answer goes wrong. Any address takes them as a query: <c>/sample/1000?cut=300&amp;slow=50</c>.
/// </summary>
public sealed record Trouble
{
    /// <summary>Each as written in a query, with what it does.</summary>
    public const string Help = """
        cut=BYTES       closes the connection after so much of the body
        length=BYTES    announces a wrong length
        silent=1        announces no length
        chunked=1       sends the body in chunks
        slow=BYTES      sends no more than that a second
        wait=1          never answers
        whole=1         sends everything although a part was asked for
        pieces=BYTES    sends everything in pieces of that size
        status=CODE     answers with that status
        location=URL    names another address
        gzip=1          claims that the body is packed
        """;

    public static readonly Trouble None = new();

    /// <summary>
    /// Null means that no cut was asked for, while 0 sends the head and nothing of the body.
    /// </summary>
    public long? Cut { get; init; }
    public long? Length { get; init; }
    public bool Silent { get; init; }
    public bool Chunked { get; init; }
    public int? Slow { get; init; }
    public bool Wait { get; init; }
    public bool Whole { get; init; }
    public int? Pieces { get; init; }
    public int? Status { get; init; }
    public string? Location { get; init; }
    public bool Gzip { get; init; }

    internal static Trouble Read(IReadOnlyDictionary<string, string> query)
    {
        if (query.Count == 0) return None;
        // Takes plain digits only: "300" gives 300, while "-1", "1.5", an empty value or a missing
        // key gives null, as if the trouble had not been asked for.
        long? Number(string name) => long.TryParse(query.GetValueOrDefault(name), NumberStyles.None, CultureInfo.InvariantCulture, out var value)
            ? value : null;
        // The switches count as soon as their key is there, whatever its value, so "silent=0"
        // turns silence on as well.
        return new()
        {
            Cut = Number("cut"),
            Length = Number("length"),
            Silent = query.ContainsKey("silent"),
            Chunked = query.ContainsKey("chunked"),
            Slow = (int?)Number("slow"),
            Wait = query.ContainsKey("wait"),
            Whole = query.ContainsKey("whole"),
            Pieces = (int?)Number("pieces"),
            Status = (int?)Number("status"),
            // Any web page can ask for this, and must not write the rest of the answer.
            Location = query.GetValueOrDefault("location")?.ReplaceLineEndings(""),
            Gzip = query.ContainsKey("gzip"),
        };
    }
}
