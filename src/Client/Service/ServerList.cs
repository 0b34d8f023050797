namespace Client.Service;

/// <summary>Which game servers there are, and what is new on them.</summary>
public sealed class ServerList : Feature
{
    public override void Open(LocalService service)
    {
        service.On("/server_info.json", visit => visit.SendJson(Describe(service)), "the game servers");
        service.On("/notices.json", visit => visit.SendJson(Notices), "what is new");
    }

    private static readonly object[] Notices =
    [
        new { title = "Welcome to the camp", text = "The toys have put up their tents. Come and play with them." },
        new { title = "A new radio", text = "You can now talk to the camp next door." },
    ];

    private static object Describe(LocalService service)
    {
        string[] games = [.. service.Features.OfType<GameServer>().Select(game => $"127.0.0.1:{game.Port}")];
        string[] datagrams = [.. service.Features.OfType<DatagramServer>().Select(game => $"127.0.0.1:{game.Port}")];
        return new
        {
            server_list = new[]
            {
                new { server_id = 1, server_name = "Toy Camp", is_new = false, region_id = 1, tcp_ip_port = games, udp_ip_port = datagrams },
                new { server_id = 2, server_name = "Camp next door", is_new = true, region_id = 1, tcp_ip_port = games, udp_ip_port = datagrams },
            },
            connect_test = new[] { new { ip = new[] { service.At("/sample/1") }, domain = new[] { service.At("/sample/1").Replace("127.0.0.1", "localhost") } } },
        };
    }
}
