/*
 * Uploads files by FTP while the caller waits, and byte arrays as a form part in a routine of the
 * main thread. The routine sends the request, yields it, and goes on to the callback once it has
 * finished.
 */
using System.Collections;

namespace Zuz.Base;

/// <summary>Sends files to a log server.</summary>
public partial class LogDebug
{
    private const int UploadLimit = 10;

    /// <summary>Blocks until the file is there; throws when it does not get there.</summary>
    public static void SendFileToFtp(string filePath, string url, string ftpUserName, string ftpPassworld)
    {
        // Read whole before connecting, so a file that cannot be read throws before the server is
        // bothered.
        var file = ReadBytes(filePath, FileAccess.Read, FileShare.ReadWrite);
        FtpConnection.Use(new(url), ftpUserName, ftpPassworld, server => server.Store(server.PathOf(url), new MemoryStream(file)));
    }

    /// <param name="callback">Receives the finished request, however it went.</param>
    public static void EngineWebReqPostBytes(string uri, string fileName, byte[] data, int size, Action<Request> callback) =>
        EngineWebReqPostBytesWithFiled(uri, fileName, data, size, callback, "file");

    /// <summary>
    /// Without a main thread nothing is sent and the callback is not called.
    /// </summary>
    public static void EngineWebReqPostBytesWithFiled(string uri, string fileName, byte[] data, int size, Action<Request> callback,
        string filedName) =>
        MainThread.InstanceOrNone?.StartRoutine(EngineWebReqAsy(uri, fileName, data, callback, filedName));

    private static IEnumerator EngineWebReqAsy(string uri, string fileName, byte[] data, Action<Request> callback, string filedName)
    {
        var request = new Request(uri, MainThread.Instance.World) { TimeLimit = UploadLimit }.AddPart(filedName, data, fileName).Send();
        yield return request;
        callback(request);
        // The request lives only as long as the callback runs, which must take what it needs from
        // it before returning.
        request.Dispose();
    }
}
