using System.Globalization;

namespace Zuz.Script;

/// <summary>One game server and where it can be reached.</summary>
public struct IpPort
{
    public string[] ipList;
    public int[] portList;

    /// <summary>Like the next one only for TCP.</summary>
    public string[]? realIpList;

    public int[]? realPortList;
    public int serverid;
    public string servername;
    public bool isnew;
    public bool isrepaired;
    public int regionId;
}

/// <summary>The game servers that a player can choose from. The updater fills the list, and scripts read it.</summary>
public class ServerInfo
{
    public static ServerInfo? _instance;

    public List<IpPort> tcpServerInfo = [];
    public List<IpPort> udpServerInfo = [];

    public static ServerInfo Instance => _instance ??= new();

    /// <param name="ipPortList">Each a host, a colon and a port; what is none of that is left out.</param>
    public void AddTcpIpPort(List<string> ipPortList, List<string> realIpPortList, int serverid, string servername, bool isnew,
        bool isrepaired, int regionID)
    {
        var (hosts, ports) = Parse(ipPortList);
        var (realHosts, realPorts) = Parse(realIpPortList);
        tcpServerInfo.Add(new()
        {
            ipList = hosts, portList = ports, realIpList = realHosts, realPortList = realPorts,
            serverid = serverid, servername = servername, isnew = isnew, isrepaired = isrepaired, regionId = regionID,
        });
    }

    public void AddUdpIpPort(List<string> ipPortList, int serverid, string servername, bool isnew, bool isrepaired, int regionID)
    {
        var (hosts, ports) = Parse(ipPortList);
        udpServerInfo.Add(new()
        {
            ipList = hosts, portList = ports, serverid = serverid, servername = servername, isnew = isnew, isrepaired = isrepaired,
            regionId = regionID,
        });
    }

    public bool ParseIpPort(string? ipPort, out string? ip, out int port)
    {
        ip = null;
        port = 0;
        if (string.IsNullOrEmpty(ipPort)) return false;
        if (ipPort.Split(':') is [not "" and var host, var number]
            && int.TryParse(number, NumberStyles.None, CultureInfo.InvariantCulture, out port) && port <= ushort.MaxValue)
        {
            ip = host;
            return true;
        }

        Log.Info($"Invalid server address: {ipPort}");
        return false;
    }

    public void Clear()
    {
        udpServerInfo.Clear();
        tcpServerInfo.Clear();
    }

    public bool IsValid() => udpServerInfo.Count > 0 || tcpServerInfo.Count > 0;

    public IpPort[] GetTcpServerInfo() => [.. tcpServerInfo];

    public IpPort[] GetUdpServerInfo() => [.. udpServerInfo];

    private (string[] Hosts, int[] Ports) Parse(List<string> addresses)
    {
        var hosts = new List<string>();
        var ports = new List<int>();
        foreach (var address in addresses)
        {
            if (!ParseIpPort(address, out var host, out var port)) continue;
            hosts.Add(host!);
            ports.Add(port);
        }

        return ([.. hosts], [.. ports]);
    }
}
