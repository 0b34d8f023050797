/*
 * Tests the reading of an answer's head, the building of a request's head and the texts of result
 * codes, without a connection. ReadHead works on a buffer and three counters that the caller keeps
 * and passes by reference, so a head may arrive in pieces over several calls. Once it returns
 * true, the buffer starts with the first bytes of the body and the length counts only those.
 */
using System.Text;
using Zuz.Base;

namespace Tests.Requests;

public class HttpHeadTests
{
    private const string Head = "HTTP/1.1 206 Partial\r\ncontent-length: 5\r\nContent-Type: text/plain; charset=utf-8\r\nSet-Cookie: a=1\r\n\r\n";

    [Theory]
    [InlineData("\r\n")]
    [InlineData("\n")]
    public void AHeadIsReadAlikeWhereverItIsCut(string lineEnd)
    {
        var bytes = Encoding.UTF8.GetBytes(Head.Replace("\r\n", lineEnd) + "hello");
        // The index just behind the blank line, as "hello" has five bytes. A cut from here on
        // already holds the complete head.
        var end = bytes.Length - 5;
        for (var cut = 1; cut < bytes.Length; cut++)
        {
            var header = new HttpHeader();
            var buffer = new byte[1024];
            var scanned = 0;
            var length = cut;
            var lineEnds = 0;
            bytes.AsSpan(0, cut).CopyTo(buffer);
            var isComplete = HttpUtil.ReadHead(buffer, ref scanned, ref length, ref lineEnds, header);
            Assert.Equal(cut >= end, isComplete);
            // The rest goes behind what ReadHead left, not behind the cut. With a cut two bytes
            // into the body, the buffer then holds "he" and the length is 2, so "llo" is put at
            // index 2.
            bytes.AsSpan(cut).CopyTo(buffer.AsSpan(length));
            length += bytes.Length - cut;
            if (!isComplete) Assert.True(HttpUtil.ReadHead(buffer, ref scanned, ref length, ref lineEnds, header));

            Assert.Equal("hello", Encoding.UTF8.GetString(buffer, 0, length));
            Assert.Equal((206, 5, "text/plain", "utf-8"), (header.ResponseStatusCode, header.ContentLength, header.ContentType, header.Charset));
            // A cookie line is kept whole, with the line end it came with.
            Assert.Equal("Set-Cookie: a=1" + lineEnd, header.Cookies!.ToString());
        }
    }

    /// <summary>One that never ends would fill the memory.</summary>
    [Fact]
    public void AHeadIsNoLongerThanItsBuffer()
    {
        // The buffer is exactly full and has no blank line. False together with a length equal to
        // the buffer's tells the caller that no room is left to read on.
        var buffer = Encoding.UTF8.GetBytes("HTTP/1.1 200 OK\r\nSet-Cookie: a=1\r\n");
        var scanned = 0;
        var length = buffer.Length;
        var lineEnds = 0;
        Assert.False(HttpUtil.ReadHead(buffer, ref scanned, ref length, ref lineEnds, new()));
        Assert.Equal(buffer.Length, length);
    }

    /// <summary>
    /// The refusals are an empty line before the status, a status that is no number, and two bad
    /// lengths. The -5 is a number all the same, so being readable is not enough.
    /// </summary>
    [Theory]
    [InlineData("\r\nHTTP/1.1 200 OK\r\n\r\n")]
    [InlineData("HTTP/1.1 fine OK\r\n\r\n")]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: many\r\n\r\n")]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: -5\r\n\r\n")]
    public void ADamagedHeadIsRefused(string head)
    {
        var bytes = Encoding.UTF8.GetBytes(head);
        var scanned = 0;
        var length = bytes.Length;
        var lineEnds = 0;
        Assert.ThrowsAny<Exception>(() => HttpUtil.ReadHead(bytes, ref scanned, ref length, ref lineEnds, new()));
    }

    [Theory]
    [InlineData(100, -1, "100-")]
    [InlineData(0, 0, "0-0")]
    [InlineData(0, 99, "0-99")]
    public void TheRequestNamesTheWantedRange(long start, long end, string range)
    {
        // An end of -1 leaves the range open, while 0 to 0 asks for a single byte, so 0 must not
        // be taken for "no end".
        var uri = new Uri("http://host.test:81/a/b?c=d");
        var text = Encoding.UTF8.GetString(HttpUtil.BuildHeaders(uri, new(uri.AbsoluteUri, "", new Sink(), 1, start, end), new("Cookie: x\r\n")));
        Assert.StartsWith("GET /a/b?c=d HTTP/1.1\r\n", text);
        Assert.Contains("\r\nReferer: http://host.test:81/a/b?c=d\r\n", text);
        Assert.Contains("\r\nHost: host.test\r\n", text);
        // The extra lines bring their own line end. The range comes right after them and the blank
        // line closes the head.
        Assert.EndsWith($"\r\nCookie: x\r\nRange:bytes={range}\r\n\r\n", text);
    }

    /// <summary>
    /// Codes outside the table, here -11 and 111, give an empty text instead of an exception.
    /// </summary>
    [Theory]
    [InlineData(-11, "")]
    [InlineData(-10, "不支持跳转")]
    [InlineData(-6, "任务取消")]
    [InlineData(0, "操作成功")]
    [InlineData(111, "")]
    public void EachCodeHasItsText(int code, string text) => Assert.Equal(text, WEB_REQ_CODE_DESC.GetCodeDesc(code));
}
