/*
 * Fetches addresses with every kind of request and tests what is built around them: the RockHttp
 * runner, the executor of step-by-step tasks and the WWW class. Fetch is the common way: it fills
 * a record with kind, address and callback, hands it to CHttp and runs the stage until the
 * callback has reported. The answers come from a local service, whose constructor routes add a
 * text in Latin-1 and a packed one. Nothing moves on unless the stage runs its frames.
 */
using System.IO.Compression;
using System.Text;
using Client.Service;
using SkiaSharp;
using Zuz.Base;

namespace Tests.Requests;

/// <summary>Every way of fetching an address for a handler, and the runner that tries them all.</summary>
[Collection("client")]
public sealed class RequestFamilyTests : IDisposable
{
    private readonly LocalService service = new(0, new Samples());
    private readonly Stage stage = new();

    public RequestFamilyTests()
    {
        using (stage.World.Use()) MainThread.Initialise();
        // In Latin-1 this letter is the single byte E9, which is not valid UTF-8 on its own. Only
        // a reader that heeds the charset, quotes included, gets it right.
        service.On("/text", visit => visit.Send(Encoding.Latin1.GetBytes("é"), "text/plain; charset=\"ISO-8859-1\""));
        // The packer writes its last bytes when disposed, so it is closed before ToArray, and the
        // true keeps the stream open beyond that.
        var packed = new MemoryStream();
        using (var packer = new GZipStream(packed, CompressionMode.Compress, true)) packer.Write("é"u8);
        // Without a length the body ends with the connection. No type is named either, so the text
        // has to be read as UTF-8 by default.
        const string head = "HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Encoding: gzip\r\n\r\n";
        service.On("/packed", visit => visit.SendRaw((byte[])[.. Encoding.ASCII.GetBytes(head), .. packed.ToArray()]));
    }

    /// <summary>
    /// An answer cut off at 200000 bytes must fail both with a length and in chunks, even though
    /// most of it arrived.
    /// </summary>
    [Theory]
    [InlineData("sample/300000", true)]
    [InlineData("sample/300000?chunked", true)]
    [InlineData("sample/300000?silent", true)]
    [InlineData("sample/0", true)]
    [InlineData("sample/300000?slow=3000000", true)]
    [InlineData("sample/300000?cut=200000", false)]
    [InlineData("sample/300000?chunked&cut=200000", false)]
    [InlineData("nowhere", false)]
    public void EachKindDeliversTheWholeAnswerOrFails(string address, bool succeeds)
    {
        // Runs over the enum's values, so a kind added before EMHTTP_MAX is tested as well.
        for (var kind = EMHTTP_METHOD.EMHTTP_METHOD_WWW; kind < EMHTTP_METHOD.EMHTTP_MAX; kind++)
        {
            var (response, success) = Fetch(kind, service.At(address));
            // The kind stands on both sides only so that a failure names it.
            Assert.Equal((kind, succeeds), (kind, success));
            Assert.Equal(succeeds, response.error == "");
            // An empty answer may leave the data null.
            if (succeeds) Assert.Equal(Samples.Bytes(address == "sample/0" ? 0 : 300000), response.data ?? []);
        }
    }

    [Theory]
    [InlineData("text")]
    [InlineData("packed")]
    public void TextIsUnpackedAndReadInTheEncodingOfItsType(string address)
    {
        for (var kind = EMHTTP_METHOD.EMHTTP_METHOD_WWW; kind < EMHTTP_METHOD.EMHTTP_MAX; kind++)
            Assert.Equal("é", Fetch(kind, service.At(address)).Response.text);

        var request = Request.Get(service.At(address), world: stage.World);
        stage.Until(() => request.IsDone);
        Assert.Equal("é", request.Text);
    }

    /// <summary>A script that hears of pieces as they come waits for the one that gives the request up.</summary>
    [Fact]
    public void AScriptGivesUpARequestWhoseHandlerIsAScript()
    {
        var lua = new Engine.Lua.LuaRuntime(Zuz.Script.LuaEnvironment.Types);
        using var begun = new ManualResetEventSlim();
        var request = new CHTTPWebRequest();
        lua.Set("request", request);
        // Gives Lua free while waiting. Otherwise the script would hold it and a handler patched
        // in Lua could not run.
        lua.Set("begin", () => Engine.Lua.LuaLock.Free(begun.Wait));
        // The patch sits on the base class, so it is reached through the base call in Patient.
        lua.Run("patch(Zuz.Base.CCallbackResponse, 'OnDataStream', function() heard = true return true end)");
        var record = new Patient(begun);
        using (stage.World.Use()) request.Request(EMHTTP_METHOD.EMHTTP_METHOD_HTTPWEB, service.At("sample/9"), record, 20);
        var game = new Thread(() => lua.Run("begin() request:Release()")) { IsBackground = true };
        game.Start();
        // If Release held Lua while waiting for the handler, and the handler waited for Lua,
        // neither would end and this Join would return false.
        Assert.True(game.Join(10_000));
        lua.Dispose();
    }

    private sealed class Patient(ManualResetEventSlim begun) : CCallbackResponse
    {
        public override bool OnDataStream(byte[]? pData, uint dwLen, float fProgress, string url)
        {
            // Wakes the script first and then sleeps, so that Release is very likely under way
            // before the base call asks for Lua.
            begun.Set();
            Thread.Sleep(100);
            return base.OnDataStream(pData, dwLen, fProgress, url);
        }
    }

    [Fact]
    public void WhoFailsWithAnAnswerStillHearsOfTheEnd()
    {
        // The exception of the handler must turn into a report of failure; without any report
        // Fetch would wait until its limit.
        for (var kind = EMHTTP_METHOD.EMHTTP_METHOD_WWW; kind < EMHTTP_METHOD.EMHTTP_MAX; kind++)
            Assert.False(Fetch(kind, service.At("sample/9"), record: new Clumsy()).Success);
    }

    private sealed class Clumsy : CCallbackResponse
    {
        public override bool OnDataStream(byte[]? pData, uint dwLen, float fProgress, string url) => throw new InvalidOperationException("on purpose");
    }

    [Fact]
    public void ARecordTakesOneAnswerAfterAnother()
    {
        // The same record goes through a failure, a text and nine bytes. Each start has to clear
        // what the last one left, or the old error or data would show up in the next answer.
        for (var kind = EMHTTP_METHOD.EMHTTP_METHOD_WWW; kind < EMHTTP_METHOD.EMHTTP_MAX; kind++)
        {
            var record = Fetch(kind, service.At("nowhere")).Response;
            Assert.Equal("é", Fetch(kind, service.At("text"), record: record).Response.text);
            Assert.True(Fetch(kind, service.At("sample/9"), record: record).Success);
            Assert.Equal(Samples.Bytes(9), record.data);
        }
    }

    [Fact]
    public void WhatCannotStartIsAFailure()
    {
        // The first failure arrives by the callback. The two below are refused by the return value
        // at once: EMHTTP_MAX is only the end mark of the kinds, and the other address is empty.
        Assert.False(Fetch(EMHTTP_METHOD.EMHTTP_METHOD_HTTPWEB, "ftp://127.0.0.1/a").Success);
        Assert.False(CHttp.Instance.Request(EMHTTP_METHOD.EMHTTP_MAX, "", new CCallbackResponse(), 1));
        Assert.False(CHttp.Instance.Request(EMHTTP_METHOD.EMHTTP_METHOD_WWW, "", new CCallbackResponse(), 1));
    }

    /// <summary>
    /// Zero seconds is a real limit, not "no limit". Each kind words the same end in its own way.
    /// </summary>
    [Theory]
    [InlineData(EMHTTP_METHOD.EHHTTP_METHOD_ENGINEWEB, "6|RequestTimeout:30000")]
    [InlineData(EMHTTP_METHOD.EHHTTP_METHOD_ENGINEWEB_TIMEOUT, "6|CEngineWebRequestReadTimout:0:0:")]
    public void ALimitOfNothingEndsARequestAtOnce(EMHTTP_METHOD kind, string error) =>
        Assert.Equal(error, Fetch(kind, service.At("sample/5?wait"), 0).Response.error);

    [Fact]
    public void TheRunnerTriesOnUntilEveryKeyHasAnAnswer()
    {
        // The first three visits fail, so the second key gets its answer only if the runner keeps
        // trying.
        service.Spoil("/sample/2", [.. Enumerable.Repeat(new Trouble { Status = 500 }, 3)]);
        using var _ = stage.World.Use();
        var calls = 0;
        var runner = new RockHttp { callback = _ => calls++ };
        // Nothing is expected to listen at the first address, so the answer has to come from the
        // next one. The key without addresses below must neither hold up the end nor appear in the
        // cache.
        runner.SetUrls("first", ["http://127.0.0.1:1/", service.At("sample/1")]);
        runner.SetUrls("second", [service.At("sample/2")]);
        runner.SetUrls("nothing", []);
        runner.Start();
        stage.Until(() => runner.finish, 60);
        // Runs on after the end to catch a callback that comes twice.
        stage.Seconds(3);

        Assert.Equal(1, calls);
        Assert.Equal(["first", "second"], runner.Cache.Keys.Order());
        Assert.Equal([1, 2], runner.Cache.OrderBy(entry => entry.Key).Select(entry => entry.Value!.data!.Length));
    }

    [Fact]
    public void WhatHasItsAnswerIsNotAskedForAgain()
    {
        // Six failures keep the second key open for longer, which gives the runner the chance to
        // ask for the first one again.
        service.Spoil("/sample/2", [.. Enumerable.Repeat(new Trouble { Status = 500 }, 6)]);
        using var _ = stage.World.Use();
        var runner = new RockHttp();
        runner.SetUrls("first", [service.At("sample/1")]);
        runner.SetUrls("second", [service.At("sample/2")]);
        runner.Start();
        stage.Until(() => runner.finish, 60);
        // One visit for each method is allowed, as all of them are tried on an address; any more
        // would mean that an answered key was asked for again.
        Assert.Equal(RockHttp.methodList.Length, service.Visits.Count(visit => visit.Path == "/sample/1"));
    }

    [Fact]
    public void AnErrorInOneTaskLeavesTheOthersRunning()
    {
        using var _ = stage.World.Use();
        var steps = new int[150];
        // Added first, so an exception that ended the round would keep every task behind it from
        // its step.
        RunableTaskExecutor.instance.AddTask(new Steps(() => throw new InvalidOperationException("on purpose")));
        for (var i = 0; i < steps.Length; i++)
        {
            // A copy for each task; the loop variable is shared and would be 150 by the time the
            // steps run.
            var number = i;
            RunableTaskExecutor.instance.AddTask(new Steps(() => steps[number]++));
        }

        stage.Frames();
        // Both sums are 98, so no task behind the first 98 has had a step yet. After the next call
        // each of the 150 has had one, which shows that the rest is not passed over for good.
        Assert.Equal((98, 98), (steps.Sum(), steps.Take(98).Sum()));
        stage.Frames();
        Assert.Equal(150, steps.Count(count => count > 0));
    }

    [Fact]
    public void ADownloadHasItsResultInEveryForm()
    {
        using var _ = stage.World.Use();
        using var drawn = new SKBitmap(1, 2);
        drawn.SetPixel(0, 0, SKColors.Red);
        drawn.SetPixel(0, 1, SKColors.Blue);
        var picture = drawn.Encode(SKEncodedImageFormat.Png, 100).ToArray();
        service.On("/picture", visit => visit.Send(picture, "image/png"));
        var file = Path.Combine(Directory.CreateDirectory(stage.World.Device.Folders.Cache).FullName, Guid.NewGuid() + ".txt");
        File.WriteAllText(file, "here");
        // A file address is read at once; its text is there without any frame having run.
        Assert.Equal("here", new WWW("file://" + file, 5).text);
        File.Delete(file);

        var download = new WWW(service.At("picture"), 5);
        Assert.Empty(download.responseHeaders);
        // Before the answer arrives the texture is not null but a picture two wide. The real one
        // is one wide, so the check below can tell them apart.
        Assert.Equal(2, download.texture!.Width);
        stage.Until(() => !download.keepWaiting);
        Assert.Null(download.error);
        Assert.Equal("HTTP/1.1 200 OK", download.responseHeaders["STATUS"]);
        Assert.Equal((1, 2), (download.texture!.Width, download.texture.Height));
        // Rows are stored from the bottom up: the blue pixel of y = 1 comes first, then the red
        // one of y = 0, four bytes each.
        Assert.Equal([0, 0, 255, 255, 255, 0, 0, 255], download.texture.Pixels);

        var missing = new WWW(service.At("nowhere"), 5);
        stage.Until(() => missing.isDone);
        // The body of a failed answer can still be read beside the error.
        Assert.Equal(("404 Not Found", "404"), (missing.error, missing.text));
    }

    [Fact]
    public void RepeatedHeaderLinesAreJoined()
    {
        // Names are matched without regard to case and listed in capitals, and a lone line feed
        // ends a line too. The X has no colon and is dropped, which leaves two entries with the
        // status.
        var headers = WWW.ParseHeaderText("HTTP/1.1 404 Not Found\r\nSet-Cookie: a=1\nset-cookie: b=2\nX");
        Assert.Equal(("HTTP/1.1 404 Not Found", "a=1,b=2", 2), (headers["STATUS"], headers["SET-COOKIE"], headers.Count));
    }

    public void Dispose()
    {
        stage.Dispose();
        service.Dispose();
    }

    private (CCallbackResponse Response, bool Success) Fetch(EMHTTP_METHOD kind, string address, int timeout = 20, CCallbackResponse? record = null)
    {
        using var _ = stage.World.Use();
        // Null until the callback has come, as false is a result too.
        bool? success = null;
        record ??= new();
        (record.cMethod, record.url, record.callback) = (kind, address, (_, result) => success = result);
        // The returned value is not looked at, because a start that fails here is expected to
        // reach the callback as well.
        CHttp.Instance.Request(kind, address, record, timeout);
        stage.Until(() => success is not null, 60);
        return (record, success!.Value);
    }

    private sealed class Steps(Action step) : IRunnableTask
    {
        public System.Collections.IEnumerator OnExcute()
        {
            // Never ends by itself: each turn does one step and then hands back control.
            while (true)
            {
                step();
                yield return null;
            }
        }
    }
}
