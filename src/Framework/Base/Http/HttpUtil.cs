using System.Globalization;
using System.Text;

namespace Zuz.Base;

/// <summary>Writes the head of a request and reads that of an answer.</summary>
public static class HttpUtil
{
    private const NumberStyles Digits = NumberStyles.AllowLeadingWhite | NumberStyles.AllowTrailingWhite;

    /// <summary>Servers of the game expect exactly these lines, the host without its port included.</summary>
    public static byte[] BuildHeaders(Uri uri, Task task, StringBuilder? cookies)
    {
        var head = new StringBuilder(1024);
        head.Append("GET ").Append(uri.PathAndQuery).Append(" HTTP/1.1\r\n")
            .Append("Accept: text/html, application/xhtml+xml, */*\r\n")
            .Append("Referer: ").Append(uri.AbsoluteUri).Append("\r\n")
            .Append("Accept-Language: zh-CN\r\n")
            .Append("User-Agent: Mozilla/5.0 (compatible; MSIE 9.0; Windows NT 6.1; WOW64; Trident/5.0)\r\n")
            .Append("Accept-Encoding: identity\r\n")
            .Append("Host: ").Append(uri.Host).Append("\r\n")
            .Append("Connection: Keep-Alive\r\n")
            .Append("Cache-Control: no-cache\r\n")
            .Append(cookies)
            .Append(CultureInfo.InvariantCulture, $"Range:bytes={task.StartPos}-");
        if (task.StartPos <= task.EndPos) head.Append(task.EndPos);
        return Encoding.UTF8.GetBytes(head.Append("\r\n\r\n").ToString());
    }

    /// <summary>
    /// Reads the lines of a head as they arrive, however they are cut up. They stay in the buffer, so a head cannot be longer than that;
    /// once it is complete, the first of the body moves to the start.
    /// </summary>
    /// <param name="scanned">How many bytes were looked at before.</param>
    /// <param name="length">How many bytes there are.</param>
    /// <param name="lineEnds">Line ends in a row so far; starts at 0.</param>
    /// <returns>True when the head is complete.</returns>
    public static bool ReadHead(byte[] buffer, ref int scanned, ref int length, ref int lineEnds, HttpHeader httpHeader)
    {
        var line = buffer.AsSpan(0, scanned).LastIndexOf((byte)'\n') + 1;
        while (scanned < length)
        {
            var next = buffer[scanned++];
            if (next == '\r') continue;
            if (next != '\n')
            {
                lineEnds = 0;
                continue;
            }

            if (++lineEnds == 2)
            {
                length -= scanned;
                Buffer.BlockCopy(buffer, scanned, buffer, 0, length);
                scanned = 0;
                return true;
            }

            SetThisHeaders(Encoding.UTF8.GetString(buffer, line, scanned - line), httpHeader);
            line = scanned;
        }

        return false;
    }

    /// <summary>Understands one line of a head.</summary>
    public static void SetThisHeaders(string headText, HttpHeader httpHeader)
    {
        if (IsNullOrWhiteSpace(headText)) throw new ArgumentException("'WithHeadersText' cannot be empty.");

        if (Begins("HTTP"))
        {
            if (headText.Split(' ') is [_, var status, ..]) httpHeader.ResponseStatusCode = Number(status);
        }
        else if (Begins("Set-Cookie:")) (httpHeader.Cookies ??= new()).Append(headText);
        else if (Begins("Location:")) httpHeader.Location = Rest("Location:");
        else if (Begins("Content-Encoding:")) httpHeader.IsGzip |= Has(headText, "gzip");
        else if (Begins("Content-Type:")) SetType(Rest("Content-Type:"), httpHeader);
        else if (Begins("Content-Length:")) httpHeader.ContentLength = Number(Rest("Content-Length:"));
        else if (Begins("Transfer-Encoding:"))
            httpHeader.IsChunk |= headText.Trim().EndsWith("chunked", StringComparison.OrdinalIgnoreCase);

        bool Begins(string name) => headText.StartsWith(name, StringComparison.OrdinalIgnoreCase);
        string Rest(string name) => headText[name.Length..].Trim();
    }

    public static bool IsNullOrWhiteSpace(string? str) => string.IsNullOrWhiteSpace(str);

    private static void SetType(string value, HttpHeader httpHeader)
    {
        const string charset = "charset=";
        foreach (var piece in value.Split(';', StringSplitOptions.RemoveEmptyEntries))
        {
            if (Has(piece, charset)) httpHeader.Charset = piece.Trim()[charset.Length..];
            else if (piece.Contains('/')) httpHeader.ContentType = piece.Trim();
        }
    }

    private static bool Has(string text, string part) => text.Contains(part, StringComparison.OrdinalIgnoreCase);

    private static long Number(string text) => long.Parse(text, Digits, CultureInfo.InvariantCulture);
}
