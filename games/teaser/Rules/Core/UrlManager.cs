/*
 * Holds the build's own settings and the server addresses that arrive later as JSON. OnInitUrl
 * reads the config file and takes the channel numbers from the game key, so it must run before the
 * settings are asked for. ParseServerJson fills a separate table, from which GetUpdateUrl and
 * GetForceUpdateUrl read.
 */
using System.Text.Json;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.Manager;

/// <summary>What a build knows of its servers.</summary>
public sealed class ServerConfig
{
    public string gameUrl = "";
    public string source = "0";
    public string gameKey = "1-200-1-1-1";
    /// <summary>
    /// False unless the config says otherwise, so a build without a config file never asks for
    /// updates.
    /// </summary>
    public bool checkUpdate;
}

/// <summary>The addresses of servers, and who this build was made for.</summary>
public sealed class UrlManager : BaseManager<UrlManager>
{
    public enum EChannel
    {
        h5 = 0, wx = 1, qq = 2, tt = 3, vivo = 5, oppo = 6, nosdk_ios = 100, ios = 101, appstore = 199, nosdk_android = 200, android = 201, channel202 = 202,
        a3839 = 203, channel204 = 204, yyb = 205, gp = 299, pangle = 301, a233 = 302, sample = 303, taptap = 304, huawei = 305, xiaomi = 306,
    }

    private readonly Dictionary<string, string> m_serverUrlDic = [];
    private ServerConfig m_serverConfig = new();
    private int[] channelInfos = new int[5];

    public void OnInitUrl()
    {
        m_serverConfig = ResourceLoad.Read<ServerConfig>(FileUtils.Instance.GetDataFromFile(PathConst.GAME_CONFIG_FILE_NAME)) ?? new();
        var numbers = m_serverConfig.gameKey.Split('-').Select(part => int.TryParse(part, out var number) ? number : -1).ToArray();
        // One bad part spoils the whole key: "1-x-1-1-1" or a key of four parts gives the
        // fallback, whose channel is 100, nosdk_ios. "1-200-1-1-1" gives channel 200,
        // nosdk_android.
        channelInfos = numbers.Length == 5 && !numbers.Contains(-1) ? numbers : [0, 100, 100, 1, 1];
    }

    /// <summary>Later addresses take the place of earlier ones.</summary>
    public void ParseServerJson(JsonElement jsonData)
    {
        // Throws when jsonData is not an object. Strings are stored without quotes.
        foreach (var member in jsonData.EnumerateObject()) m_serverUrlDic[member.Name] = member.Value.ToString();
    }

    /// <summary>
    /// Empty, not null, for an unknown key.
    /// </summary>
    public string GetServerData(string key) => m_serverUrlDic.GetValueOrDefault(key, "");

    public string GetUpdateUrl(bool bSecondUrl) => GetServerData(bSecondUrl ? "update_url2" : "update_url");

    public string GetForceUpdateUrl() => GetServerData("force_update_url");

    public string GetGameUrl() => m_serverConfig.gameUrl;

    public string GetAccountUrl() => m_serverConfig.gameUrl;

    public string GetGameKey() => m_serverConfig.gameKey;

    public string GetSource() => m_serverConfig.source;

    public bool IsCheckUpdate() => m_serverConfig.checkUpdate;

    /// <summary>
    /// The second number of the key is the channel.
    /// </summary>
    public bool IsNosdk() => (EChannel)channelInfos[1] is EChannel.nosdk_ios or EChannel.nosdk_android;

    public bool IsVivo() => (EChannel)channelInfos[1] == EChannel.vivo;

    public bool GetIsShowUpdateView() => true;

    public void OpenOLPrivacy() { }
}
