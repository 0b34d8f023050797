/*
 * Checks Net as Lua scripts see it, with a GameServer on this machine at the other end. The
 * callbacks in Script append what they hear to the Lua table told, and Told joins that table with
 * bars, so a test can compare a whole history as one string. Connecting goes on without frames,
 * but reports and messages reach scripts only while the stage runs them, so a test can pile up
 * events first and then let frames deliver them. Receive hands a message straight to Net.OnReceive
 * under a chosen socket ID; the first connection has ID 1, the next one 2.
 */
using System.Text;
using Client.Service;
using Engine.Lua;
using Zuz.Script;

namespace Tests.Network;

/// <summary>The connection as scripts use it.</summary>
[Collection("client")]
public sealed class NetTests : IDisposable
{
    /// <summary>
    /// The handler records a message before it fails on 'bad', so a test sees both that the message
    /// came and that the error did not stop the ones after it.
    /// </summary>
    private const string Script = """
        told = {}
        function connected(code, reason) told[#told + 1] = 'connect ' .. code .. ' ' .. reason end
        function message(from, to, module, action, session, body)
          told[#told + 1] = table.concat({ from, to, module, action, session, body }, ' ')
          if body == 'bad' then error 'on purpose' end
        end
        """;

    private readonly GameServer server = new();
    private readonly LocalService service;
    private readonly Stage stage = new();
    private readonly LuaRuntime lua;
    private readonly Net net;

    public NetTests()
    {
        service = new(0, server);
        lua = new(LuaEnvironment.Types);
        lua.Run(Script);
        using var _ = stage.World.Use();
        net = stage.World.Create<Net>("Net");
        lua.Set("net", net);
    }

    public void Dispose()
    {
        // The stage goes first because the Net in its world still holds functions of the Lua
        // runtime; the server goes last, when nobody uses it any more.
        stage.Dispose();
        lua.Dispose();
        service.Dispose();
    }

    [Fact]
    public void ScriptsTalkToTheServerAndSurviveItsLoss()
    {
        lua.Run($"net:RegistMessageFunction(message) net:Connect('127.0.0.1', {server.Port}, 1, connected)");
        stage.Until(() => Told() == "connect 0 0", 60);
        Assert.True(net.isConnected);
        // Answers come back with the first two numbers swapped. Action 399 returns with session 1
        // and 400 with 0, as only actions below 400 carry one. 65535 and 4294967295 are the
        // largest module and action that 16 and 32 bits hold.
        lua.Run("net:SendMessage(1, 2, 3, 399, 'low\\0') net:SendMessage(255, 2, 3, 400, 'bad') net:SendMessage(1, 2, 65535, 4294967295, '')");
        stage.Until(() => lua.Get<LuaTable>("told")!.Length == 4, 60);
        Assert.Equal("connect 0 0|2 1 3 399 1 low\0|2 255 3 400 0 bad|2 1 65535 4294967295 0 ", Told());

        lua.Run("told = {}");
        server.CutOff();
        stage.Until(() => Told() == "connect 2 2", 60);
        Assert.False(net.isConnected);
        lua.Run($"told = {{}} net:Connect('127.0.0.1', {server.Port}, 1, connected)");
        stage.Until(() => Told() == "connect 0 0", 60);
        // The new connection has a new ID, by which late data of the old one can be told apart.
        Assert.Equal(2u, net.m_nCurSocketID);
        // The list has to empty while the second connection is up, so the current socket must not
        // keep an entry in it.
        stage.Until(() => net.m_SocketList.Count == 0, 60);
    }

    [Fact]
    public void MessagesFollowTheReportInPortions()
    {
        lua.Run($"net:RegistMessageFunction(message) net:Connect('127.0.0.1', {server.Port}, 1, connected)");
        // Spinning runs no frames, so the report is still untold when the 120 messages are queued
        // behind it.
        Assert.True(SpinWait.SpinUntil(() => net.m_ConnErrorCode == ConnectErrorCode.Success, 60_000));
        for (var i = 1; i <= 120; i++) Receive(net.m_nCurSocketID, $"{i}");

        var counts = new List<int>();
        for (var frame = 0; frame < 3; frame++)
        {
            stage.Frames();
            counts.Add(net.recvMessageCount);
            if (frame == 0) Assert.StartsWith("connect 0 0|1 2 3 500 0 1|", Told());
        }

        // One frame hands out at most 50 messages: 120 = 50 + 50 + 20.
        Assert.Equal([50, 50, 20], counts);
        Assert.EndsWith("|1 2 3 500 0 120", Told());
    }

    /// <summary>Else it fills the memory.</summary>
    [Fact]
    public void AServerThatSendsFasterThanScriptsReadHasToWait()
    {
        const int count = 3000;
        lua.Run($"heard = 0 net:RegistMessageFunction(function() heard = heard + 1 end) net:Connect('127.0.0.1', {server.Port}, 1, connected)");
        stage.Until(() => Told() == "connect 0 0", 60);
        var message = GameServer.Message(1, 2, 3, 500, 0, new byte[65536]);
        var most = 0;
        // OnReceive is expected to block while the queue is full, so it needs a thread of its own;
        // on this one it would stop the frames that empty the queue.
        var sending = new Thread(() =>
        {
            for (var i = 0; i < count; i++)
            {
                net.OnReceive(net.m_nCurSocketID, message, 0, message.Length);
                most = Math.Max(most, net.m_oRecieveQueue.Size());
            }
        });
        sending.Start();
        stage.Until(() => lua.Get<int>("heard") == count, 60);
        sending.Join();
        // Without the waiting, up to 3000 messages of 64 KiB, about 188 MiB, could pile up. The
        // value is read after Join, so it needs no lock.
        Assert.InRange(most, 1, 1100);
    }

    [Fact]
    public void DataOfAnOldConnectionIsDropped()
    {
        lua.Run("net:RegistMessageFunction(message) net:Connect('127.0.0.1', 1, 1, connected)");
        Receive(1, "queued before");
        // Another attempt before anybody heard of this one, which must not succeed meanwhile.
        lua.Run($"net:Connect('127.0.0.1', {server.Port}, 1, connected)");
        Receive(1, "late");
        // Closing socket 1 must leave the second attempt alone, which already has ID 2.
        net.OnClose(1);
        Receive(2, "new");
        stage.Until(() => Told().Contains("new") && Told().Contains("connect"), 60);
        // Sorted, because the message fed in by hand may be told before or after the report. Two
        // entries also mean that the first attempt was not reported.
        Assert.Equal(["1 2 3 500 0 new", "connect 0 0"], Told().Split('|').Order());
    }

    /// <summary>
    /// Code 2 with reason 0 is for arguments that are refused outright, code 1 for an attempt that
    /// failed. Names under .invalid are reserved and never resolve.
    /// </summary>
    [Theory]
    [InlineData("'127.0.0.1', 7, 0", "connect 2 0")]
    [InlineData("'127.0.0.1', 0, 1", "connect 2 0")]
    [InlineData("'127.0.0.1', 1, 1", "connect 1 1")]
    [InlineData("'nowhere.invalid', 7, 1", "connect 1 1")]
    public void WhatCannotConnectIsToldOnce(string address, string expected)
    {
        lua.Run($"net:Connect({address}, connected)");
        stage.Until(() => Told() != "", 60);
        // A second report would show up in these further frames.
        stage.Frames(3);
        Assert.Equal(expected, Told());
    }

    /// <summary>Busy servers accept, and hang up at once.</summary>
    [Fact]
    public void ALossWhileTheConnectionIsReportedIsToldNext()
    {
        // Net logs this text while it reports the success, so the loss strikes in the middle of
        // the report and has to wait its turn.
        using var _ = Log.Listen(entry =>
        {
            if (entry.Text.Contains("error:Success", StringComparison.Ordinal)) net.OnClose(net.m_nCurSocketID);
        });
        lua.Run($"net:Connect('127.0.0.1', {server.Port}, 1, connected)");
        stage.Until(() => Told() == "connect 0 0|connect 2 2", 60);
        Assert.False(net.isConnected);
    }

    /// <summary>Servers answer at once, and scripts take their time to say that they try again, or go on elsewhere as they are told.</summary>
    [Theory]
    [InlineData("1", "connect 1 1|connect 0 0|1 2 3 500 0 hello")]
    [InlineData("{0}", "connect 0 0|1 2 3 500 0 go|connect 0 0|1 2 3 500 0 hello")]
    [InlineData("{0}", "connect 0 0|connect 2 2|connect 0 0|1 2 3 500 0 hello", true)]
    public void AGreetingFollowsTheReportOfItsConnection(string port, string expected, bool hangsUp = false)
    {
        // Holds the script inside its own callback until the new connection stands and has a
        // message queued, so the greeting is there before the report.
        lua.Set("greet", () =>
        {
            Assert.True(SpinWait.SpinUntil(() => net.m_ConnErrorCode == ConnectErrorCode.Success, 60_000));
            Receive(net.m_nCurSocketID, "hello");
        });
        // Code 1 makes the script try again, code 2 or the message 'go' makes it leave and
        // reconnect. The second attempt reports to connected, not to first, so this cannot go
        // round in circles.
        lua.Run($"""
            function again() net:Connect('127.0.0.1', {server.Port}, 1, connected) greet() end
            function leave() net:Disconnect() again() end
            function first(code, reason) connected(code, reason) if code == 1 then again() elseif code == 2 then leave() end end
            net:RegistMessageFunction(function(...) message(...) if select(6, ...) == 'go' then leave() end end)
            net:Connect('127.0.0.1', {string.Format(port, server.Port)}, 1, first)
            """);
        stage.Until(() => Told() != "", 60);
        Receive(1, "go");
        Receive(1, "too late");
        // The loss is told before the queued 'go', and leaving then drops both waiting messages,
        // so neither appears in the third row.
        if (hangsUp) net.OnClose(1);
        stage.Until(() => Told().Length >= expected.Length, 60);
        Assert.Equal(expected, Told());
    }

    [Fact]
    public void AfterGoodbyeNothingIsTold()
    {
        lua.Run($"net:RegistMessageFunction(message) net:Connect('127.0.0.1', {server.Port}, 1, connected)");
        // No frame has run yet, so report and message are both still waiting when the script
        // disconnects.
        Assert.True(SpinWait.SpinUntil(() => net.m_ConnErrorCode == ConnectErrorCode.Success, 60_000));
        Receive(1, "late");
        lua.Run("net:Disconnect() net:SendMessage(1, 2, 3, 4, 'to nobody')");
        stage.Until(() => net.m_SocketList.Count == 0, 60);
        Assert.Equal(("", false), (Told(), net.isConnected));
    }

    private void Receive(uint socket, string body)
    {
        var message = GameServer.Message(1, 2, 3, 500, 0, Encoding.UTF8.GetBytes(body));
        net.OnReceive(socket, message, 0, message.Length);
    }

    private string Told() => (string)lua.Run("return table.concat(told, '|')")[0]!;
}
