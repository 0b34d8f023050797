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
        const float tap = 0.7f, longest = 400, longestEpisode = 30;
        AwaitBattle(stage);
        Episode? last = null;
        var since = 0f;
        for (var passed = 0f; stage.World.Find("Battle result") == null; passed += tap)
        {
            var playing = BattlePlayer.Instance is { IsDestroyed: false } player ? player.GetPlayingEpisode() : null;
            if (playing != last) since = passed;
            last = playing;
            if (passed > longest || passed - since > longestEpisode) throw new TimeoutException("The battle does not end.");
            stage.Seconds(tap);
            // Some wait until somebody taps the hero whom they show.
            if (playing is EpisodeSuspendNew { suspend: true, node: { } node }) Press(stage, node);
            else stage.Press(360, 640);
        }
    }

    /// <summary>The client's start asks others, a fight nobody.</summary>
    private static void AwaitBattle(Stage stage)
    {
        const float longest = 30;
        bool Has(string path) => stage.World.Find(path) != null;
        stage.Until(() => Has("Battle on its way") || Has("Battle signs"), longest, "the way to the battle");
        stage.Until(() => Has("Battle signs/pause"), longest, "the battle", isAlone: true);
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
        AwaitBattle(stage);
        for (var tap = 0; tap < mostTaps && stage.World.Find<BattleIntroductionBubble>() == null; tap++)
        {
            var hero = stage.World.FindAll<BattleActorNode>().FirstOrDefault(node => node.role is not null);
            if (hero != null) Press(stage, hero);
            stage.Frames(60);
        }
    }

    private static void Pause(Stage stage)
    {
        AwaitBattle(stage);
        stage.Frames(120);
        stage.Press(664, 1223);
    }
}
