using Engine;
using Zuz.Base;

namespace Client.Start;

/// <summary>The client as it plays one of its fights. The home screen's own button leads there, too.</summary>
internal sealed class BattlePage : Page
{
    /// <summary>The scripts ask for it once.</summary>
    private const string Wish = "fight";

    public override string Name => "battle";

    public override string Group => "client";

    public override string About => "a card battle, six against six; --level tells which";

    public override IReadOnlyDictionary<string, Action<Stage>> Players => new Dictionary<string, Action<Stage>> { ["watch"] = Watch };

    public override void Build(World world, int level)
    {
        Config.SetConfig(Wish, level);
        Find("client")!.Build(world, 1);
    }

    /// <summary>Sees the whole fight.</summary>
    private static void Watch(Stage stage) => stage.Until(() => stage.World.Find("Battle result") != null, 600, "the end of the battle");
}
