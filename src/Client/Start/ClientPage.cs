using System.Net;
using System.Net.Sockets;
using Client.Phone;
using Client.Service;
using Zuz.GameUp;

namespace Client.Start;

/// <summary>The client itself: brings itself up to date, loads the scripts, and leaves the rest to them.</summary>
internal sealed class ClientPage : Page
{
    private const string PortPreference = "service/port";

    private static LocalService? service;

    public override string Name => "client";

    public override string Group => "client";

    public override string About => "the client from its start on, as without --open";

    public override IReadOnlyDictionary<string, Action<Stage>> Players => new Dictionary<string, Action<Stage>> { ["news"] = ReadNews };

    public override void Build(World world, int level) => Begin(world);

    /// <summary>Opens the notice board and likes what is at its top, after a letter has come.</summary>
    private static void ReadNews(Stage stage)
    {
        stage.Until(() => stage.World.Find("Home/bell") != null && !stage.World.HasPendingWork, 60, "the home screen");
        stage.World.Device.Phone.Call("sendTrialMessage");
        stage.Frames(40);
        stage.Press("Home/bell");
        stage.Until(() => stage.World.Find("News/Panel/List/Content") is { } list && list.Transform.ChildCount > 3, 60, "the notices");
        stage.Seconds(0.5f);
        stage.Press("News/Panel/List/Content/Lost: one duck/Like");
        stage.Until(() => stage.World.FindAll<Text>().Any(text => text.Content == "13"), 60, "another heart");
    }

    /// <returns>The service that was started for it; none if the client has another one.</returns>
    public static LocalService? Begin(World world)
    {
        var own = LaunchSettings.Service == "" ? StartService(world.Device.Preferences) : null;
        if (own is not null) LaunchSettings.Service = own.Address.Authority;
        SamplePublisher.Install(world.Device);
        ClientScenes.Add(world);
        world.Scenes.Load(0);
        return own;
    }

    /// <summary>At the same address as the last time, so that the client knows its lists again.</summary>
    private static LocalService StartService(Preferences memory)
    {
        try
        {
            service = new(memory.GetInt(PortPreference) is > 0 and <= IPEndPoint.MaxPort and var port ? port : 0);
        }
        catch (SocketException)
        {
            // Another program has it now.
            service = new();
        }

        memory.Set(PortPreference, service.Address.Port);
        return service;
    }
}
