using System.Text;
using System.Text.RegularExpressions;
using FluentFTP;

namespace Zuz.Base;

/// <summary>An FTP server gets neither all time and memory nor a way to other machines.</summary>
internal sealed partial class FtpConnection : FtpClient
{
    private const int LongestWait = 15_000, LongestCall = 60_000, LongestListing = 4 << 20;

    /// <summary>Bytes in a millisecond.</summary>
    private const int SlowestLine = 100;

    /// <summary>A server may go on for ever, a little at a time.</summary>
    private readonly Timer limit;

    private FtpConnection(Uri address, string user, string password)
        : base(address.Host, user, password, address.IsDefaultPort ? 0 : address.Port)
    {
        Config.ConnectTimeout = LongestWait;
        Config.ReadTimeout = LongestWait;
        Config.DataConnectionConnectTimeout = LongestWait;
        Config.DataConnectionReadTimeout = LongestWait;
        // Every server knows it, but some name its successor and then refuse it.
        Config.DataConnectionType = FtpDataConnectionType.PASV;
        // A percent sign belongs to a name: what stands for others has been read before.
        Config.SanitizeUrlEncoding = false;
        // A server that does not say which letters it knows would get question marks for all others.
        Encoding = Encoding.UTF8;
        limit = new(_ => Dispose(), null, LongestCall, Timeout.Infinite);
    }

    /// <summary>Blocks until the work is done.</summary>
    public static void Use(Uri address, string user, string password, Action<FtpConnection> work) => LuaLock.Free(() =>
    {
        using var connection = new FtpConnection(address, user, password);
        using var _ = connection.limit;
        connection.Connect();
        work(connection);
    });

    /// <summary>
    /// Where on its server something lies: below the folder of whoever logs in, unless the path begins with a separator of its own.
    /// Files may be called as they like; only in addresses of the web a # ends the path.
    /// </summary>
    public string PathOf(string address)
    {
        var path = Uri.UnescapeDataString(new Uri(address.Replace("#", "%23")).AbsolutePath);
        return Separators().Replace(path.StartsWith("//", StringComparison.Ordinal) ? path : GetWorkingDirectory() + path, "/");
    }

    public void Store(string path, Stream content)
    {
        limit.Change(LongestCall + content.Length / SlowestLine, Timeout.Infinite);
        if (UploadStream(content, path, FtpRemoteExists.NoCheck) != FtpStatus.Success)
            throw new IOException($"The server did not take {path}.");
    }

    /// <summary>The lines that a command sends about a folder. Asked from elsewhere, many servers put its path before each name.</summary>
    public string[] List(string command, string folder)
    {
        SetWorkingDirectory(folder);
        using var listing = new MemoryStream();
        using (var answer = OpenDataStream(command, 0))
        {
            var piece = new byte[1 << 16];
            while (answer.Read(piece, 0, piece.Length) is > 0 and var count)
            {
                listing.Write(piece, 0, count);
                if (listing.Length > LongestListing) throw new IOException("The listing does not end.");
            }
        }

        return Encoding.UTF8.GetString(listing.GetBuffer(), 0, (int)listing.Length).Split('\n', StringSplitOptions.RemoveEmptyEntries)
            .Select(line => line.TrimEnd('\r')).ToArray();
    }

    /// <summary>Files come from the server itself, whatever other address it names.</summary>
    protected override void Connect(FtpSocketStream stream, string host, int port, FtpIpVersion versions) =>
        base.Connect(stream, Host, port, versions);

    [GeneratedRegex("/+")]
    private static partial Regex Separators();
}
