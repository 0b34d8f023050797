using Zuz.Base;

namespace FtpTest1;

/// <summary>Files of one folder on a server. Each call blocks until the server has answered; failures are logged.</summary>
[NotPatchable]
public class FtpWeb
{
    /// <summary>Of the server's listing; the last one is the name.</summary>
    private const int Columns = 9;

    private readonly string ftpServerIP;
    private readonly string ftpUserID;
    private readonly string ftpPassword;
    private string ftpRemotePath;

    public FtpWeb(string FtpServerIP, string FtpRemotePath, string FtpUserID, string FtpPassword) =>
        (ftpServerIP, ftpRemotePath, ftpUserID, ftpPassword) = (FtpServerIP, FtpRemotePath, FtpUserID, FtpPassword);

    public string ftpURI => $"ftp://{ftpServerIP}/{ftpRemotePath}/";

    public void Upload(string filename)
    {
        using var file = OwnFile.OpenRead(filename);
        Try("Upload", client => client.Store(PathOf(client, Path.GetFileName(filename)), file));
    }

    public void Upload(string filename, byte[] buff) => Try("Upload", client => client.Store(PathOf(client, filename), new MemoryStream(buff)));

    /// <param name="filePath">The local folder.</param>
    public void Download(string filePath, string fileName) => Try("Download", client =>
    {
        var path = Path.Combine(filePath, fileName);
        // Scripts fetch what the server lists, and that could name a player's settings.
        if (Path.GetRelativePath(filePath, path).StartsWith("..", StringComparison.Ordinal))
            throw new IOException($"{fileName} lies outside of {filePath}.");
        OwnFile.Replace(path, file =>
        {
            if (!client.DownloadStream(file, PathOf(client, fileName))) throw new IOException($"{fileName} did not come.");
        });
    });

    public void Delete(string fileName) => Try("Delete", client => client.DeleteFile(PathOf(client, fileName)), "  文件名:" + fileName);

    /// <summary>The lines of the listing; null after a failure.</summary>
    public string[]? GetFilesDetailList() => Read("GetFilesDetailList", client =>
    {
        // Some servers begin with a sum, or with the folder itself and the one above it.
        var lines = client.List("LIST", PathOf(client, ""))
            .Where(line => NameIn(line) is not ("." or "..") && !line.StartsWith("total ", StringComparison.Ordinal)).ToArray();
        return lines.Length > 0 ? lines : throw new IOException("The listing is empty.");
    });

    /// <param name="mask">The beginning of the names and a star; "*.*" or nothing takes all.</param>
    public string[]? GetFileList(string mask) => Read("GetFileList", client =>
    {
        mask = mask.Trim();
        var start = mask is "" or "*.*" ? "" : mask[..mask.IndexOf('*')];
        return client.List("NLST", PathOf(client, "")).Where(name => name.StartsWith(start, StringComparison.Ordinal)).ToArray();
    });

    public string[]? GetDirectoryList() => GetFilesDetailList()?.Select(FolderIn).OfType<string>().ToArray();

    public bool DirectoryExist(string RemoteDirectoryName) => GetDirectoryList()?.Contains(RemoteDirectoryName.Trim()) ?? false;

    public bool FileExist(string RemoteFileName) => GetFileList("*.*")?.Any(name => name.Trim() == RemoteFileName.Trim()) ?? false;

    public void MakeDir(string dirName) => Try("MakeDir", client => client.CreateDirectory(PathOf(client, dirName), false));

    /// <summary>0 when there is no such file.</summary>
    public long GetFileSize(string filename)
    {
        var size = 0L;
        Try("GetFileSize", client => size = Math.Max(0, client.GetFileSize(PathOf(client, filename), 0)));
        return size;
    }

    public void ReName(string currentFilename, string newFilename) =>
        Try("ReName", client => client.Rename(PathOf(client, currentFilename), PathOf(client, newFilename)));

    public void MovieFile(string currentFilename, string newDirectory) => ReName(currentFilename, newDirectory);

    /// <param name="IsRoot">The name is a whole path instead of a folder below the present one.</param>
    public void GotoDirectory(string DirectoryName, bool IsRoot) =>
        ftpRemotePath = IsRoot || string.IsNullOrEmpty(ftpRemotePath) ? DirectoryName : $"{ftpRemotePath}/{DirectoryName}/";

    /// <summary>Without a folder it is that of the login.</summary>
    private string PathOf(FtpConnection client, string name) =>
        client.PathOf(string.IsNullOrEmpty(ftpRemotePath) ? $"ftp://{ftpServerIP}/{name}" : ftpURI + name);

    private static string? NameIn(string line) =>
        line.Split(' ', Columns, StringSplitOptions.RemoveEmptyEntries) is { Length: Columns } columns ? columns[^1].Trim() : null;

    /// <summary>Null for a file. Servers on Windows begin with the date.</summary>
    internal static string? FolderIn(string line)
    {
        const string mark = "<DIR>";
        if (line.TrimStart() is ['d' or 'D', ..]) return NameIn(line);
        return line is [>= '0' and <= '9', ..] && line.IndexOf(mark, StringComparison.Ordinal) is > 0 and var place
            ? line[(place + mark.Length)..].Trim() : null;
    }

    private string[]? Read(string what, Func<FtpConnection, string[]> read)
    {
        string[]? lines = null;
        Try(what, client => lines = read(client));
        return lines;
    }

    private void Try(string what, Action<FtpConnection> work, string about = "")
    {
        try
        {
            FtpConnection.Use(new(ftpURI), ftpUserID, ftpPassword, work);
        }
        catch (Exception error)
        {
            Log.Error($"FtpWeb {what} Error --> {(error.InnerException ?? error).Message}{about}");
        }
    }
}
