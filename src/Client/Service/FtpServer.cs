using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Client.Service;

/// <summary>Takes and gives files by FTP on a port of its own, and keeps them in memory. Any name and password will do but "wrong".</summary>
public sealed class FtpServer : Feature
{
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);

    /// <summary>The file that gets a new name next.</summary>
    private string renamed = "";

    public ConcurrentDictionary<string, byte[]> Files { get; } = new();

    public ConcurrentDictionary<string, bool> Folders { get; } = new();

    public string Address => $"ftp://{listener.LocalEndpoint}/";

    public override void Open(LocalService service)
    {
        listener.Start();
        service.On("/ftp", visit => visit.Send(Address), "says where files can be sent by FTP");
        _ = Listen(listener, Serve);
    }

    public override void Close() => listener.Stop();

    private async Task Serve(TcpClient client)
    {
        using var _ = client;
        using var data = new TcpListener(IPAddress.Loopback, 0);
        using var reader = new StreamReader(client.GetStream());
        await using var writer = new StreamWriter(client.GetStream()) { AutoFlush = true, NewLine = "\r\n" };
        try
        {
            await writer.WriteLineAsync("220 Welcome").ConfigureAwait(false);
            while (await reader.ReadLineAsync().ConfigureAwait(false) is { } line)
                await writer.WriteLineAsync(await Answer(line, data, writer).ConfigureAwait(false)).ConfigureAwait(false);
        }
        catch (Exception error) when (error is IOException or SocketException)
        {
            // The other side has gone.
        }
    }

    private async Task<string> Answer(string line, TcpListener data, StreamWriter writer)
    {
        var (command, argument) = line.Split(' ', 2) is [var name, var rest] ? (name.ToUpperInvariant(), rest) : (line.ToUpperInvariant(), "");
        switch (command)
        {
            case "USER": return "331 Password, please";
            case "PASS": return argument == "wrong" ? "530 No" : "230 Fine";
            case "PWD": return "257 \"/\"";
            case "FEAT": return "211-These\r\n SIZE\r\n211 End";
            case "SYST": return "215 UNIX";
            case "TYPE" or "CWD" or "NOOP" or "OPTS": return "200 Fine";
            case "SIZE": return Files.TryGetValue(argument, out var known) ? $"213 {known.Length}" : "550 Not there";
            case "DELE": return Files.TryRemove(argument, out _) ? "250 Gone" : "550 Not there";
            case "MKD":
                Folders[argument] = true;
                return $"257 \"{argument}\"";
            case "RNFR":
                renamed = argument;
                return Files.ContainsKey(argument) ? "350 To what?" : "550 Not there";
            case "RNTO":
                if (!Files.TryRemove(renamed, out var moved)) return "550 Not there";
                Files[argument] = moved;
                return "250 Done";
            case "LIST" or "NLST":
                await Transfer(data, writer, stream => stream.WriteAsync(Encoding.UTF8.GetBytes(List(argument, command == "LIST"))).AsTask())
                    .ConfigureAwait(false);
                return "226 Done";
            case "QUIT": return "221 Bye";
            case "EPSV":
                data.Start();
                return $"229 Here (|||{((IPEndPoint)data.LocalEndpoint).Port}|)";
            case "PASV":
                data.Start();
                var port = ((IPEndPoint)data.LocalEndpoint).Port;
                return $"227 Here (127,0,0,1,{port / 256},{port % 256})";
            case "STOR":
                await Transfer(data, writer, async stream =>
                {
                    var file = new MemoryStream();
                    await stream.CopyToAsync(file).ConfigureAwait(false);
                    Files[argument] = file.ToArray();
                }).ConfigureAwait(false);
                return "226 Done";
            case "RETR" when Files.TryGetValue(argument, out var wanted):
                await Transfer(data, writer, stream => stream.WriteAsync(wanted).AsTask()).ConfigureAwait(false);
                return "226 Done";
            case "RETR": return "550 Not there";
            default: return "502 Unknown";
        }
    }

    /// <summary>What lies in a folder: names alone, or after the usual columns.</summary>
    private string List(string folder, bool isLong)
    {
        folder = folder.TrimEnd('/') + "/";
        var names = Folders.Keys.Select(path => (Path: path, Mark: 'd', Length: 0)).Concat(Files.Select(file => (Path: file.Key, Mark: '-', file.Value.Length)))
            .Where(entry => entry.Path.StartsWith(folder, StringComparison.Ordinal) && !entry.Path[folder.Length..].Contains('/'))
            .Select(entry => (Name: entry.Path[folder.Length..], entry.Mark, entry.Length));
        if (isLong) names = names.Prepend(("..", 'd', 0)).Prepend((".", 'd', 0));
        return string.Concat(names.Select(entry => isLong
            ? $"{entry.Mark}rwxr-xr-x   1 camp     camp     {entry.Length,8} Jan 01 12:00 {entry.Name}\r\n"
            : entry.Name + "\r\n"));
    }

    private static async Task Transfer(TcpListener data, StreamWriter writer, Func<NetworkStream, Task> copy)
    {
        await writer.WriteLineAsync("150 Go").ConfigureAwait(false);
        using var client = await data.AcceptTcpClientAsync().ConfigureAwait(false);
        await copy(client.GetStream()).ConfigureAwait(false);
        data.Stop();
    }
}
