using System.Text;
using Zuz.Base;
using Zuz.GameUp;

/// <summary>Reads and fetches the files that steer an update.</summary>
public partial class AssetsUpdator
{
    private static string PersistentFolder => BaseLoader.GetBasePersistentUrl().Replace("file://", "");

    public static string IsGarble(string fileName)
    {
        var (name, isGarbled) = FindGarbled(fileName);
        LogHelpBase.LogMessage($"AssetsUpdator {(isGarbled ? "find" : "not find")} {name} garble key");
        return name;
    }

    public static string Decryptor(byte[] bytes, string fileName)
    {
        var text = BundleCipher.DecipherText(bytes, fileName);
        LogHelpBase.LogMessage($"AssetsUpdator decryptor {fileName} done: {text.Length} characters");
        return text;
    }

    /// <summary>The update record of an earlier run; null when there is none that can be read.</summary>
    public Dictionary<string, object?>? ReadLocalUpdateInfo(string basePersistentPath)
    {
        var path = basePersistentPath + AssetBundleManager.UPDATE_CONFIG;
        if (!File.Exists(path)) return null;
        try
        {
            return JsonTable.Parse(Decode(File.ReadAllBytes(path), AssetBundleManager.UPDATE_CONFIG, isGarbleUpdateJson));
        }
        catch (Exception error)
        {
            LogHelpBase.LogErrorFormat("Read [{0}] failed! error: {1}", path, error.Message);
            return null;
        }
    }

    public string? ReadLocalFile(string path)
    {
        try
        {
            return File.Exists(path) ? File.ReadAllText(path) : null;
        }
        catch (Exception error)
        {
            LogHelpBase.LogErrorFormat("Read [{0}] failed! error: {1}", path, error.Message);
            return null;
        }
    }

    public WWW DownloadFromServer(string path) => new(UrlStr(path), WWW.TIME_OUT, null, limitsSilence: true);

    /// <summary>Not sent yet.</summary>
    public Request RequestFromServerPure(string path, int timeout) =>
        new(UrlStr(path), World) { TimeLimit = timeout, CertificateCheck = new AcceptAllCert() };

    public string UrlStr(string path) => IP.Url2IPv6(path);

    public string ReadMark(byte[] bytes) => Encoding.ASCII.GetString(bytes);

    /// <summary>Plain ones are read as UTF-8, which holds everything that ASCII does.</summary>
    private static string Decode(byte[] bytes, string name, bool isGarbled) =>
        isGarbled ? Decryptor(bytes, name) : new StreamReader(new MemoryStream(bytes)).ReadToEnd();
}
