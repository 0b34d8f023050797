using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Client.Service;

/// <summary>
/// Takes and gives files by FTP on a port of its own, and keeps them in memory. The password is <see cref="LocalService.Secret"/>, with any name.
/// </summary>
public sealed class FtpServer : Feature
{
    /// <summary>What is answered to everybody, whatever else the line says.</summary>
    private static readonly Dictionary<string, string> Phrases = new()
    {
        ["USER"] = "331 Password, please",
        ["FEAT"] = "211-These\r\n EPSV\r\n SIZE\r\n211 End",
        ["SYST"] = "215 UNIX",
        ["TYPE"] = "200 Fine",
        ["NOOP"] = "200 Fine",
        ["OPTS"] = "200 Fine",
        ["QUIT"] = "221 Bye",
    };

    private readonly TcpListener listener = new(IPAddress.Loopback, 0);

    /// <summary>The file that gets a new name next.</summary>
    private string renamed = "";

    /// <summary>Where the last client has gone to.</summary>
    private string here = "/";

    private string secret = "";

    public ConcurrentDictionary<string, byte[]> Files { get; } = new();

    public ConcurrentDictionary<string, bool> Folders { get; } = new();

    /// <summary>The folder in which clients begin.</summary>
    public string Home { get; init; } = "/";

    public string Address => $"ftp://{listener.LocalEndpoint}/";

    public override void Open(LocalService service)
    {
        secret = service.Secret;
        listener.Start();
        service.On("/ftp", visit => visit.Send(Address), "says where files can be sent by FTP");
        _ = Listen(listener, Serve);
    }

    public override void Close() => listener.Stop();

    private async Task Serve(TcpClient client)
    {
        using var _ = client;
        using var data = new TcpListener(IPAddress.Loopback, 0);
        using var reader = new StreamReader(new Incoming(client.Client, this));
        await using var writer = new StreamWriter(client.GetStream()) { AutoFlush = true, NewLine = "\r\n" };
        try
        {
            await writer.WriteLineAsync("220 Welcome").ConfigureAwait(false);
            var isKnown = false;
            while (await reader.ReadLineAsync().ConfigureAwait(false) is { } line)
            {
                if (line.StartsWith("PASS ", StringComparison.OrdinalIgnoreCase)) isKnown = line[5..] == secret;
                await writer.WriteLineAsync(await Answer(line, isKnown, data, writer).ConfigureAwait(false)).ConfigureAwait(false);
            }
        }
        catch (Exception error) when (error is IOException or SocketException)
        {
            // The other side has gone.
        }
    }

    private async Task<string> Answer(string line, bool isKnown, TcpListener data, StreamWriter writer)
    {
        var (command, argument) = line.Split(' ', 2) is [var name, var rest] ? (name.ToUpperInvariant(), rest) : (line.ToUpperInvariant(), "");
        if (Phrases.TryGetValue(command, out var phrase)) return phrase;
        if (!isKnown) return "530 Who are you?";
        if (Copy(command, argument) is not { } copy) return Change(command, argument, data);
        await writer.WriteLineAsync("150 Go").ConfigureAwait(false);
        using var client = await data.AcceptTcpClientAsync().ConfigureAwait(false);
        await copy(client.GetStream()).ConfigureAwait(false);
        data.Stop();
        return "226 Done";
    }

    /// <summary>What goes over a connection of its own; null for what needs none.</summary>
    private Func<NetworkStream, Task>? Copy(string command, string argument) => command switch
    {
        "LIST" or "NLST" => stream => stream.WriteAsync(Encoding.UTF8.GetBytes(List(argument, command == "LIST"))).AsTask(),
        "RETR" when Files.TryGetValue(argument, out var wanted) => stream => stream.WriteAsync(wanted).AsTask(),
        "STOR" => async stream =>
        {
            var file = new MemoryStream();
            await stream.CopyToAsync(file).ConfigureAwait(false);
            Files[argument] = file.ToArray();
        },
        _ => null,
    };

    private string Change(string command, string argument, TcpListener data)
    {
        const string missing = "550 Not there";
        switch (command)
        {
            case "PASS": return "230 Fine";
            case "PWD": return $"257 \"{Home}\"";
            case "SIZE" when Files.TryGetValue(argument, out var known): return $"213 {known.Length}";
            case "DELE" when Files.TryRemove(argument, out _): return "250 Gone";
            case "CWD":
                here = argument;
                return "250 Fine";
            case "MKD":
                Folders[argument] = true;
                return $"257 \"{argument}\"";
            case "RNFR":
                renamed = argument;
                return Files.ContainsKey(argument) ? "350 To what?" : missing;
            case "RNTO" when Files.TryRemove(renamed, out var moved):
                Files[argument] = moved;
                return "250 Done";
            case "EPSV": return "550 Not allowed";
            case "PASV":
                data.Start();
                var port = ((IPEndPoint)data.LocalEndpoint).Port;
                return $"227 Here (127,0,0,1,{port / 256},{port % 256})";
            default: return command is "SIZE" or "DELE" or "RNTO" or "RETR" ? missing : "502 Unknown";
        }
    }

    /// <summary>What lies in a folder, as most servers tell it: after the usual columns, or names alone. Asked from elsewhere, these are whole paths.</summary>
    private string List(string path, bool isLong)
    {
        var folder = (path == "" ? here : path).TrimEnd('/') + "/";
        var names = Folders.Keys.Select(name => (Path: name, Mark: 'd', Length: 0)).Concat(Files.Select(file => (Path: file.Key, Mark: '-', file.Value.Length)))
            .Where(entry => entry.Path.StartsWith(folder, StringComparison.Ordinal) && !entry.Path[folder.Length..].Contains('/'))
            .Select(entry => (Name: entry.Path[folder.Length..], entry.Mark, entry.Length));
        return string.Concat(names.Select(entry => isLong
            ? $"{entry.Mark}rwxr-xr-x    1 105      107      {entry.Length,12} Jan 01 12:00 {entry.Name}\r\n"
            : (path == "" ? "" : folder) + entry.Name + "\r\n"));
    }
}
