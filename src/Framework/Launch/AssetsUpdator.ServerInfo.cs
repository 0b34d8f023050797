/*
 * Fills the ServerInfo singleton from a JSON answer, through iterators that yield while a request
 * or a pause runs. WaitUpdateServerInfo repeats UpdateServerInfo until ServerInfo is valid; that
 * one requests the table, decodes it in ReadServerInfo and passes the objects of server_list to
 * AddServer. If connect_test names both an IP and a domain, StartConnectTest hands them to a
 * ConnectTest in the scene. PrintDns stands apart and only logs what a host resolves to.
 */
using System.Collections;
using System.Net;
using System.Text;
using System.Text.Json;
using Zuz.Base;
using Zuz.Common;
using Zuz.GameUp;
using Zuz.Script;

/// <summary>Finds out which game servers there are, and helps to find out why one cannot be reached. Scripts call this.</summary>
public partial class AssetsUpdator
{
    /// <summary>
    /// Multiplied by URL_LENGTH: with 3 addresses one run makes up to 18 requests.
    /// </summary>
    private const int TriesForEachAddress = 6;
    private const float PauseBetweenLists = 1;

    /// <summary>Asks again and again until there is at least one server.</summary>
    public IEnumerator WaitUpdateServerInfo(string url)
    {
        // There is no limit on the rounds: a list that comes back empty or unreadable leads to
        // another one. The pause is taken only after a round that brought no valid list.
        Engine.Log.Warn("ServerInfo, wait end, start to load serverinfo");
        while (!ServerInfo.Instance.IsValid())
        {
            yield return UpdateServerInfo(url);
            if (!ServerInfo.Instance.IsValid()) yield return Wait.RealSeconds(PauseBetweenLists);
        }

        Engine.Log.Warn("ServerInfo, wait end, load serverinfo end");
    }

    public IEnumerator UpdateServerInfo(string url)
    {
        // Emptied before the address is checked, so even a call with an empty address leaves no
        // old servers behind.
        ServerInfo.Instance.Clear();
        if (string.IsNullOrEmpty(url))
        {
            LogHelpBase.LogError("UpdateServerInfo url is empty");
            yield break;
        }

        Dictionary<string, object?>? serverInfo = null;
        var tryCount = TriesForEachAddress * URL_LENGTH;
        // Only a failed request leads to another turn, at once and with the timeout that
        // GetTimeout gives for the new index. An answer that arrives ends the loop even if it
        // cannot be parsed.
        for (var i = 0; i < tryCount && serverInfo is null; i++)
        {
            CurrStatus = Status.UpdateServerInfo;
            LogHelpBase.LogMessage($"try get server_info remain:{tryCount},url:{url}!");
            Track("update_server_start", i);
            using var request = RequestFromServerPure(url, GetTimeout(i));
            yield return request.Send();
            if (request.Error is { } error)
            {
                LogHelpBase.LogError($"Get server_info remain:{tryCount},url:{url}!error:{error}");
                continue;
            }

            // Null for broken JSON. It is logged as 0 entries here and ends the run below, so a
            // new attempt is up to the caller.
            serverInfo = ReadServerInfo(request.Bytes);
            LogHelpBase.LogMessage($"Get server_info finish:{tryCount},url:{url}!");
            LogHelpBase.LogMessage($"serverInfo:{serverInfo?.Count ?? 0}");
            Track("update_server_finish", i);
            break;
        }

        if (serverInfo is null)
        {
            LogHelpBase.LogError($"Failed to parse server info [{url}]!");
            yield break;
        }

        // Another answer may have come meanwhile.
        ServerInfo.Instance.Clear();
        foreach (var server in Objects(serverInfo, "server_list")) AddServer(server);
        // An entry counts only with both keys. The first IP and the first domain are then looked
        // for separately, so they may stem from different entries; without either of them no test
        // starts.
        var tests = Objects(serverInfo, "connect_test").Where(test => test.ContainsKey("ip") && test.ContainsKey("domain")).ToArray();
        if (tests.SelectMany(test => test.Texts("ip") ?? []).FirstOrDefault() is { } direct
            && tests.SelectMany(test => test.Texts("domain") ?? []).FirstOrDefault() is { } named) StartConnectTest(direct, named);
        LogHelpBase.LogMessage("UpSerInfo-Finish");

        // Joins round and attempt in one number: loopTimes 2 and attempt 3 give 2003. The attempt
        // has to stay below 1000 for the two to remain distinguishable.
        void Track(string what, int attempt) =>
            TrackEvent(what, new() { ["url"] = url, ["times"] = loopTimes * 1000 + attempt }, JsonModule.Indented);
    }

    /// <param name="url1">Directly by number.</param>
    /// <param name="url2">By name.</param>
    public void StartConnectTest(string url1, string url2)
    {
        // Does nothing when the scene has no such object or the object carries no ConnectTest.
        var place = World.Find("/ConnectTest");
        if (place == null || place!.Get<ConnectTest>() is not { } test) return;
        World.Scenes.Keep(place);
        test.SendRequest(url1, url2);
    }

    /// <summary>Writes down which machines stand behind an address.</summary>
    public static void PrintDns(string url)
    {
        const string mark = "//";
        var from = url.IndexOf(mark, StringComparison.Ordinal) + mark.Length;
        var to = from < mark.Length ? -1 : url.IndexOf('/', from);
        if (to < 0)
        {
            LogHelpBase.LogError($"There is no host in {url}");
            return;
        }

        var host = url[from..to];
        LogHelpBase.LogMessage(host);
        // Not awaited, so the caller goes on at once. Look catches its own lookup errors, as
        // nobody would see them otherwise.
        _ = Look();

        async System.Threading.Tasks.Task Look()
        {
            string[] lines;
            try
            {
                var answer = await Dns.GetHostEntryAsync(host).ConfigureAwait(false);
                lines = [$"dns:{url}|{answer.HostName}", .. answer.AddressList.Select(address => $"dns:{answer.HostName}|{address}")];
            }
            catch (Exception error)
            {
                lines = [$"dns:{url}|{error.Message}"];
            }

            // After the await this may run on a pool thread, so the logging is posted to the main
            // thread.
            MainThread.Instance.Post(() => Array.ForEach(lines, LogHelpBase.LogMessage));
        }
    }

    private static Dictionary<string, object?>? ReadServerInfo(byte[] bytes)
    {
        // XOR with the same mask undoes itself, so the encrypting method also decodes. Without the
        // setting the bytes are taken as plain UTF-8.
        if (Config.IsTrue("p_encryptUpdateAndServerInfo", false)) bytes = AlgorithmUtils.XorEncrypt(bytes, LaunchSettings.Mask)!;
        try
        {
            return JsonTable.Parse(Encoding.UTF8.GetString(bytes));
        }
        catch (JsonException error)
        {
            LogHelpBase.LogError(error.Message);
            return null;
        }
    }

    /// <summary>
    /// A missing key or a value that is no list gives an empty sequence, and elements that are not
    /// objects are skipped.
    /// </summary>
    private static IEnumerable<Dictionary<string, object?>> Objects(Dictionary<string, object?> table, string key) =>
        (table.GetValueOrDefault(key) as List<object?> ?? []).OfType<Dictionary<string, object?>>();

    /// <summary>One that cannot be read must not hide the others.</summary>
    private static void AddServer(Dictionary<string, object?> server)
    {
        try
        {
            // The fields that both calls need are read before anything is added, so a gap among
            // them adds nothing of this server. real_ip is optional and falls back to the TCP
            // addresses.
            var tcp = Addresses("tcp_ip_port");
            var id = Number("server_id");
            var name = server.Text("server_name") ?? throw Missing("server_name");
            var region = Number("region_id");
            var isNew = server.ContainsKey("is_new") ? server.IsTrue("is_new") : throw Missing("is_new");
            var isRepaired = server.IsTrue("is_repaired");
            ServerInfo.Instance.AddTcpIpPort(tcp, server.ContainsKey("real_ip") ? Addresses("real_ip") : tcp, id, name, isNew,
                isRepaired, region);
            // The UDP addresses are read only now, so a server without them is logged but keeps
            // its TCP entry.
            ServerInfo.Instance.AddUdpIpPort(Addresses("udp_ip_port"), id, name, isNew, isRepaired, region);
        }
        catch (Exception error) when (error is InvalidDataException or FormatException or InvalidCastException or OverflowException)
        {
            LogHelpBase.LogError(error.Message);
        }

        List<string> Addresses(string key) => [.. server.Texts(key) ?? throw Missing(key)];
        // Checked, so that 3000000000 throws an OverflowException, which is caught above, and does
        // not wrap round to a wrong id.
        int Number(string key) => server.ContainsKey(key) ? checked((int)server.Number(key, 0)) : throw Missing(key);
        InvalidDataException Missing(string key) => new($"A game server of the list has no {key}: {JsonTable.ToText(server)}");
    }
}
