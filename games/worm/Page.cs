using DiviveZeri.JaroGridWorm;

namespace Client.Games;

public sealed class WormPage : GamePage
{
    public override string Name => "worm";

    public override string About => "crawl home over gaps, boxes and your own back";

    public override Tile Tile => new("Worm's Way", "worm", "green", "Puzzle");

    public override GameEntry Game => GridWormEnter.Instance;

    public override int Levels => 24;

    public override LossText Loss => new("Oh no!", "That was no place to crawl to.", "The plum button takes a step back, also from there.");

    public override string[] Crew => ["worm", "dog", "cat"];

    public override float QuickWin => 90;

    protected override void Win(GamePlayer player) => Crawl(player, Lesson(player) + player.Find<GridWormQuibLevel>().solution);

    /// <summary>Off the edge.</summary>
    protected override void Lose(GamePlayer player) => Crawl(player, "DRDR");

    /// <summary>The keys that are asked for at the beginning. They lead back to it.</summary>
    public static string Lesson(GamePlayer player) => string.Concat(player.Find<UIMgr>().keyList.Select(step => step.key.ToString()[0]));

    public static void Press(GamePlayer player, char step) =>
        player.Press(step switch { 'U' => "Up", 'D' => "Down", 'L' => "Left", 'B' => "Undo", _ => "Right" });

    private static void Crawl(GamePlayer player, string way)
    {
        foreach (var step in way)
        {
            Press(player, step);
            player.Seconds(0.45f);
            player.Until(() => player.Find<Worm>().canInput || player.Find<ProgressMgr>().state != "running", 5, "the worm to come to rest");
        }
    }
}
