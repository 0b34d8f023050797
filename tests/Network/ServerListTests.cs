/*
 * Loads server lists through the Updater and checks what ServerInfo keeps of them, first with the
 * list of the service itself and then with a handwritten one full of damaged entries.
 * ServerInfo.Instance outlives the stage, so it is cleared before and after.
 */
using Client.Service;
using Zuz.Script;

namespace Tests.Network;

[Collection("client")]
public sealed class ServerListTests : UpdaterTrial
{
    [Fact]
    public void TheListHasEveryServerThatCanBeRead()
    {
        // A client that was open before has left its own.
        ServerInfo.Instance.Clear();
        // The first request fails, so WaitUpdateServerInfo has to ask again.
        Service.Spoil("/server_info.json", new Trouble { Status = 500 });
        var test = Stage.World.Create<ConnectTest>("ConnectTest");
        Run(Updater.WaitUpdateServerInfo(Service.At("/server_info.json")));
        var port = Service.Features.OfType<GameServer>().Single().Port;
        Assert.Equal(["Toy Camp", "Camp next door"], ServerInfo.Instance.GetTcpServerInfo().Select(server => server.servername));
        Assert.Equal([port], ServerInfo.Instance.GetTcpServerInfo()[0].realPortList!);
        Assert.Equal(2, ServerInfo.Instance.GetUdpServerInfo().Length);

        // The list also names two ways whose speed is compared.
        Stage.Until(() => test.GetDirectlyConnectComplete() && test.GetIndirectlyConnectComplete(), 60);
        Assert.All(test.GetDirectlyConnectTime(), time => Assert.True(time > 0));

        // The first server is dropped because 1e999 fits no integer. Of the seven addresses of the
        // second only h:1 counts: the others are empty, lack a host or a port, have a port that is
        // no number or one piece too many, or exceed 65535. The third has no real_ip or
        // udp_ip_port and is still listed for TCP.
        Service.On("/server_info.json", visit => visit.Send("""
            {"server_list":[{"server_id":1e999},{"server_id":2,"server_name":"b","is_new":true,"region_id":3,"is_repaired":true,
            "tcp_ip_port":["h:1","","h","h:x",":2","h:1:2","h:70000"],"real_ip":["r:5"],"udp_ip_port":[]},
            {"server_id":3,"server_name":"by TCP only","is_new":false,"region_id":3,"tcp_ip_port":["h:2"]}]}
            """));
        // Whoever asks twice gets each server once.
        var earlier = Updater.StartRoutine(Updater.UpdateServerInfo(Service.At("/server_info.json")));
        // Both updates overlap, so the later one must replace the servers of the earlier one, not
        // add to them.
        Run(Updater.UpdateServerInfo(Service.At("/server_info.json")));
        Stage.Until(() => earlier.IsDone);
        var servers = ServerInfo.Instance.GetTcpServerInfo();
        Assert.Equal(["b", "by TCP only"], servers.Select(server => server.servername));
        var first = servers[0];
        Assert.Equal((2, true, true, 3), (first.serverid, first.isnew, first.isrepaired, first.regionId));
        Assert.Equal(["h", "r"], [.. first.ipList, .. first.realIpList!]);
        Assert.Equal([1, 5], [.. first.portList, .. first.realPortList!]);
    }

    public override void Dispose()
    {
        ServerInfo.Instance.Clear();
        base.Dispose();
    }
}
