using System.Text;

namespace Zuz.Base;

/// <summary>What the head of an answer says.</summary>
public class HttpHeader
{
    private long contentLength;

    public long ResponseStatusCode { get; set; }
    public string? Location { get; set; }
    public bool IsGzip { get; set; }
    public string? ContentType { get; set; }
    public string? Charset { get; set; }
    public bool IsChunk { get; set; }
    public StringBuilder? Cookies { get; set; }

    public long ContentLength
    {
        get => contentLength;
        set => (contentLength, HasLength) = (value, true);
    }

    /// <summary>Without an announced length the body goes on until the server closes the connection.</summary>
    public bool HasLength { get; private set; }

    /// <summary>Whether a body may follow that can be stored as it comes. If so, the task learns what is coming.</summary>
    internal WEB_REQ_CODE Accept(Task task)
    {
        if (ResponseStatusCode is not (200 or 206)) return WEB_REQ_CODE.HttpError;
        if (IsGzip) return WEB_REQ_CODE.NotSupportGzip;
        if (IsChunk) return WEB_REQ_CODE.NotSupportChunk;
        if (!HttpUtil.IsNullOrWhiteSpace(Location)) return WEB_REQ_CODE.NotSupportRedirection;
        if (ResponseStatusCode == 200) task.StartPos = 0;
        task.Size = ContentLength;
        return WEB_REQ_CODE.Success;
    }

    internal bool IsWhole(Task task) => HasLength && task.Length >= task.Size;

    /// <summary>How many of the arrived bytes belong to the body.</summary>
    internal int Belonging(Task task, int arrived) => HasLength ? (int)Math.Min(arrived, task.Size - task.Length) : arrived;

    /// <summary>The server has closed the connection: right only where no length was announced.</summary>
    internal bool MayEnd(Task task)
    {
        if (!HasLength) task.Size = task.Length;
        return !HasLength;
    }

    internal static string CutShort(Task task) => $"The connection ended after {task.Length} of {task.Size} bytes.";
}
