using System.Net.Http.Headers;
using System.Text;

namespace Engine;

/// <summary>
/// Fetches something from the web or, by a <c>file://</c> address or a plain path, from this machine. Routines can wait for it.
/// It lives on the game thread, and ends with its world.
/// </summary>
public sealed class Request : IOperation, IDisposable
{
    /// <summary>Much more than any list or page, and little enough for the memory of a phone.</summary>
    public const long MostUnannounced = 64 << 20;

    internal const long MostAnnounced = 1 << 30;

    /// <summary>What a receiver takes of a gigabit line at 60 frames a second.</summary>
    private const int MostInAFrame = 2 << 20;

    private readonly World world;
    private readonly List<KeyValuePair<string, string>> headers = [];
    private Transfer? transfer;
    private HttpContent? content;
    private byte[]? bytes;
    private string? text;
    private bool isTold, isInterrupted;

    public Request(string address, World? world = null) => (Address, this.world) = (address, world ?? World.Current);

    public string Address { get; }

    public string Method { get; set; } = "GET";

    /// <summary>In whole seconds for all of it; 0 sets no limit.</summary>
    public int TimeLimit { get; set; }

    /// <summary>
    /// The time limit begins anew with each piece that arrives: slow lines may take as long as they need, silent ones may not.
    /// </summary>
    public bool LimitsSilence { get; set; }

    /// <summary>
    /// A longer answer ends with an error. Whoever knows how long it should be says so here. Else an answer that is kept in memory may be
    /// as long as announced, within reason, and without an announcement no longer than <see cref="MostUnannounced"/>.
    /// </summary>
    public long? MostBytes { get; set; }

    /// <summary>Takes the answer piece by piece. Without one it is kept as <see cref="Bytes"/>.</summary>
    public RequestReceiver? Receiver { get; set; }

    /// <summary>Decides about the server's certificate. Without one the system does.</summary>
    public CertificateCheck? CertificateCheck { get; set; }

    public bool IsSent => transfer is not null;

    public bool IsDone { get; private set; }

    /// <summary>There is no answer to rely on: no connection, time over, stopped, cut short.</summary>
    public bool HasNetworkError => IsDone && transfer?.Error is not null;

    /// <summary>The server answered with a failure; what it said about it can be read.</summary>
    public bool HasHttpError => IsDone && Status >= 400;

    public bool HasSucceeded => IsDone && !HasNetworkError && !HasHttpError;

    /// <summary>What went wrong, such as "404 Not Found"; null if nothing did.</summary>
    public string? Error => !IsDone ? null : transfer?.Error ?? (HasHttpError ? $"{Status} {Answer?.Reason}" : null);

    /// <summary>The number of the answer; 0 without one. Files have 200.</summary>
    public int Status => Answer?.Status ?? 0;

    /// <summary>By name in any letter case; null until there is an answer.</summary>
    public IReadOnlyDictionary<string, string>? Headers => Answer?.Headers;

    public long BytesReceived => transfer?.Received ?? 0;

    /// <summary>0 to 1; negative while the length is not known.</summary>
    public float Progress => HasSucceeded ? 1 : Answer?.Length is > 0 and var length ? (float)((double)BytesReceived / length) : -1;

    /// <summary>How much of what is sent has left, 0 to 1; negative when there is nothing to send.</summary>
    public float SentProgress => content is SentContent sent ? sent.Progress : -1;

    /// <summary>The whole answer; empty until it is there, or when a receiver took it.</summary>
    public byte[] Bytes => bytes ??= IsDone && transfer is not null ? transfer.TakeBody() : [];

    /// <summary>The answer as text.</summary>
    public string Text => text ??= ReadText(Bytes, Headers?.GetValueOrDefault("Content-Type"));

    private Answer? Answer => transfer?.Answer;

    public static Request Get(string address, int timeLimit = 0, World? world = null) =>
        new Request(address, world) { TimeLimit = timeLimit }.Send();

    public static Request Post(string address, byte[] body, string type = "application/octet-stream", World? world = null) =>
        new Request(address, world).SetBody(body, type).Send();

    /// <summary>The text of an answer, in the encoding that its type names; UTF-8 without one.</summary>
    public static string ReadText(byte[] bytes, string? type) => new StreamReader(new MemoryStream(bytes), EncodingOf(type ?? "")).ReadToEnd();

    public Request SetHeader(string name, string value)
    {
        headers.Add(new(name, value));
        return this;
    }

    public Request SetBody(byte[] body, string type) =>
        SetContent(new ByteArrayContent(body) { Headers = { ContentType = MediaTypeHeaderValue.Parse(type) } });

    public Request SetBody(string body, string type = "text/plain; charset=utf-8") => SetBody(Encoding.UTF8.GetBytes(body), type);

    /// <summary>Fields as a web form sends them.</summary>
    public Request SetForm(IEnumerable<KeyValuePair<string, string>> fields) => SetContent(new FormUrlEncodedContent(fields));

    /// <summary>Adds a field to a form of several parts; with a file name it is sent as that file.</summary>
    public Request AddPart(string name, byte[] value, string? fileName = null, string type = "application/octet-stream")
    {
        var form = (content as SentContent)?.Inner as MultipartContent;
        if (form is null) SetContent(form = new("form-data") { HeaderEncodingSelector = static (_, _) => Encoding.UTF8 });
        var part = new ByteArrayContent(value) { Headers = { ContentType = MediaTypeHeaderValue.Parse(type) } };
        // As browsers write it: many servers know no other way to tell letters beyond English.
        var head = $"form-data; name={Quoted(name)}{(fileName is null ? "" : $"; filename={Quoted(fileName)}")}";
        part.Headers.TryAddWithoutValidation("Content-Disposition", head);
        form.Add(part);
        return this;

        static string Quoted(string text) => $"\"{text.Replace("\"", "%22").Replace("\r", "%0D").Replace("\n", "%0A")}\"";
    }

    public Request Send()
    {
        if (IsSent) throw new InvalidOperationException($"{Address} has been asked for already.");
        transfer = new(this, content, headers);
        world.BeginWork();
        world.System<RequestList>().Add(this);
        transfer.Start(() => world.Post(Deliver));
        return this;
    }

    /// <summary>Stops it. It ends with an error, and its receiver hears no more.</summary>
    public void Abort()
    {
        if (!IsDone) transfer?.Stop("The request was stopped.");
    }

    /// <summary>Blocks until it is done; for files, which never take long.</summary>
    public void Wait()
    {
        while (!IsDone && transfer is not null)
        {
            if (!isInterrupted) transfer.WaitForNews();
            GoOn();
        }
    }

    public void Dispose()
    {
        Receiver = null;
        Abort();
        content?.Dispose();
    }

    /// <summary>Takes over what has arrived since the last time.</summary>
    private void Deliver()
    {
        if (IsDone || isInterrupted) return;
        var isOver = transfer!.IsOver;
        try
        {
            isInterrupted = !Feed();
        }
        catch (Exception error)
        {
            Log.Exception(error);
            transfer.Stop($"The receiver failed: {error.Message}");
        }

        if (isInterrupted) world.Post(GoOn);
        if (isInterrupted || !isOver) return;

        IsDone = true;
        world.System<RequestList>().Remove(this);
        world.EndWork();
        if (!HasNetworkError) Receiver?.CallComplete();
    }

    private void GoOn()
    {
        isInterrupted = false;
        Deliver();
    }

    /// <returns>False when there is more, for the next frame: where the line is faster than the disk, the game would stand still.</returns>
    private bool Feed()
    {
        if (Receiver is null || Answer is null || transfer!.IsStopped) return true;
        if (!isTold)
        {
            isTold = true;
            if (Answer.Length is { } length) Receiver.CallLength(length);
        }

        // The receiver may stop or end the request.
        var left = MostInAFrame;
        while (left > 0 && Receiver is { } receiver && !transfer.IsStopped && transfer.Take(receiver.Buffer) is > 0 and var count)
        {
            if (!receiver.CallData(count)) transfer.Stop("The receiver wanted no more.");
            left -= count;
        }

        return left > 0;
    }

    private Request SetContent(HttpContent made)
    {
        content = new SentContent(made);
        if (Method == "GET") Method = "POST";
        return this;
    }

    private static Encoding EncodingOf(string type)
    {
        var at = type.IndexOf("charset", StringComparison.OrdinalIgnoreCase);
        if (at >= 0) at = type.IndexOf('=', at);
        if (at < 0) return Encoding.UTF8;

        var name = type[(at + 1)..].Split(';')[0].Trim(' ', '\'', '"');
        try
        {
            return CodePagesEncodingProvider.Instance.GetEncoding(name) ?? Encoding.GetEncoding(name);
        }
        catch (Exception error) when (error is ArgumentException or NotSupportedException)
        {
            Log.Warn($"Unsupported encoding '{name}': {error.Message}");
            return Encoding.UTF8;
        }
    }
}
