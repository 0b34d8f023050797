using DiviveZeri.JaroGridWorm;

namespace Client.Games;

internal sealed class WormPage : GamePage
{
    public override string Name => "worm";

    public override string About => "crawl home over gaps, boxes and your own back";

    public override Tile Tile => new("Worm's Way", "worm", "green", "Puzzle");

    public override GameEntry Game => GridWormEnter.Instance;

    public override int Levels => 24;

    public override LossText Loss => new("Oh, worm!", "That was no place for a worm.", "The plum button takes a step back, also from there.");

    public override string[] Crew => ["worm", "frog", "bee"];

    public override float QuickWin => 90;

    protected override void Win(GamePlayer player) => Crawl(player, player.Find<GridWormQuibLevel>().solution);

    /// <summary>Off the edge.</summary>
    protected override void Lose(GamePlayer player) => Crawl(player, "DRDR");

    private static void Crawl(GamePlayer player, string way)
    {
        foreach (var step in way)
        {
            player.Press(step switch { 'U' => "Up", 'D' => "Down", 'L' => "Left", _ => "Right" });
            player.Seconds(0.4f);
            player.Until(() => player.Find<Worm>().canInput || player.Find<ProgressMgr>().state != "running", 5, "the worm to come to rest");
        }
    }
}
