/*
 * Describes the game servers to clients, as JSON or, through Tell, straight into a ServerInfo.
 * Both named servers lead to the same addresses, those of the GameServer features in the service.
 */
using Zuz.Script;

namespace Client.Service;

/// <summary>Which game servers there are.</summary>
public sealed class ServerList : Feature
{
    private static readonly (int Id, string Name, bool IsNew)[] Servers = [(1, "Toy Camp", false), (2, "Camp next door", true)];

    /// <summary>
    /// Set by Open, which must run before Tell.
    /// </summary>
    private LocalService service = null!;

    /// <summary>
    /// Looked up at each use, since features open one after another and a game server may come
    /// after this one.
    /// </summary>
    private List<string> Games => [.. service.Features.OfType<GameServer>().Select(game => $"127.0.0.1:{game.Port}")];

    private List<string> Datagrams => [.. service.Features.OfType<DatagramServer>().Select(game => $"127.0.0.1:{game.Port}")];

    public override void Open(LocalService service)
    {
        this.service = service;
        service.On("/server_info.json", visit => visit.SendJson(Describe()), "the game servers");
    }

    /// <summary>For who has not read them from the service.</summary>
    public void Tell(ServerInfo list)
    {
        foreach (var (id, name, isNew) in Servers) list.AddTcpIpPort(Games, Games, id, name, isNew, false, 1);
    }

    /// <summary>
    /// The connection test names the same one-byte sample twice, by number and as localhost.
    /// </summary>
    private object Describe() => new
    {
        server_list = Servers.Select(server => new
        {
            server_id = server.Id, server_name = server.Name, is_new = server.IsNew, region_id = 1, tcp_ip_port = Games, udp_ip_port = Datagrams,
        }),
        connect_test = new[] { new { ip = new[] { service.At("/sample/1") }, domain = new[] { service.At("/sample/1").Replace("127.0.0.1", "localhost") } } },
    };
}
