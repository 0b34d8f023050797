using Engine;

namespace Client.Start;

/// <summary>The home screen at once, without the start before it.</summary>
internal sealed class HomePage : Page
{
    public override string Name => "home";

    public override string Group => "client";

    public override string About => "the home screen, without the start before it";

    public override void Build(World world, int level)
    {
        ClientScenes.Add(world);
        world.Scenes.Load(ClientScenes.Scripts);
    }
}
