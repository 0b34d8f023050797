using Zuz.Base;
using Zuz.Battle;

namespace Client.Start;

/// <summary>The client as it plays one of its fights. The home screen's own button leads there, too.</summary>
internal sealed class BattlePage : Page
{
    /// <summary>The scripts ask for it once.</summary>
    private const string Wish = "fight";

    public override string Name => "battle";

    public override string Group => "client";

    public override string About => "a card battle, six against six; --level tells which";

    public override IReadOnlyDictionary<string, Action<Stage>> Players =>
        new Dictionary<string, Action<Stage>> { ["watch"] = Watch, ["pause"] = Pause, ["meet"] = Meet };

    public override void Build(World world, int level)
    {
        Config.SetConfig(Wish, level);
        Find("client")!.Build(world, 1);
    }

    /// <summary>Sees the whole fight, and taps on whenever somebody waits for it.</summary>
    private static void Watch(Stage stage)
    {
        const float tap = 0.7f, longest = 400;
        for (var left = longest; stage.World.Find("Battle result") == null; left -= tap)
        {
            if (left < 0) throw new TimeoutException("The battle does not end.");
            stage.Seconds(tap);
            // Some wait until somebody taps the hero whom they show.
            if (BattlePlayer.Instance is { IsDestroyed: false } player && player.GetPlayingEpisode() is EpisodeSuspendNew { suspend: true, node: { } node })
                Press(stage, node);
            else stage.Press(360, 640);
        }
    }

    private static void Press(Stage stage, BattleActorNode node)
    {
        var place = stage.World.Find<BattleComponentHub>()!.battleCamera!.WorldToScreen(node.Transform.Position);
        stage.Press(place.X, place.Y);
    }

    /// <summary>Taps a hero until he introduces himself: at first others talk.</summary>
    private static void Meet(Stage stage)
    {
        const int mostTaps = 40;
        stage.Until(() => stage.World.Find("Battle signs/pause") != null, 30, "the battle");
        for (var tap = 0; tap < mostTaps && stage.World.Find<BattleIntroductionBubble>() == null; tap++)
        {
            var hero = stage.World.FindAll<BattleActorNode>().FirstOrDefault(node => node.role is not null);
            if (hero != null) Press(stage, hero);
            stage.Frames(60);
        }
    }

    private static void Pause(Stage stage)
    {
        stage.Until(() => stage.World.Find("Battle signs/pause") != null, 30, "the battle");
        stage.Frames(120);
        stage.Press(664, 1223);
    }
}
