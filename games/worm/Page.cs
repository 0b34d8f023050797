/*
 * Describes the worm game to the collection and plays it by pressing its keys: to win, to lose,
 * and lazily. Win, Lose and Lazy choose letters for steps, and Crawl presses them one by one
 * through Press, waiting for the worm to rest after each. The letters are those of WormBoard.Way,
 * with B for a step back.
 */
using DiviveZeri.JaroGridWorm;

namespace Client.Games;

public sealed class WormPage : GamePage
{
    /// <summary>
    /// Crew compares the last word with the start of the skin's Name, so "brown dog" needs a skin
    /// called "dog". The sort keeps equals in this order: for the cat it gives ginger cat, worm,
    /// brown dog.
    /// </summary>
    private static readonly string[] Kinds = ["worm", "brown dog", "ginger cat"];

    public override string Name => "worm";

    public override string About => "crawl home over gaps, boxes and your own back";

    public override Tile Tile => new("Worm's Way", "worm", "violet", "Think");

    public override GameEntry Game => GridWormEnter.Instance;

    /// <summary>
    /// Must equal the number of boards in WormBoards.All.
    /// </summary>
    public override int Levels => 24;

    public override string Cheer => "Home, sweet home!";

    public override LossText Loss => new("Oh no!", "That was no place to crawl to.", "The plum button takes a step back, also from there.");

    public override Transform? FindPlayed(World game) => game.Find<Worm>()?.Transform;

    public override Dictionary<PictureRule, string> Excuses => new()
    {
        [PictureRule.LargeHero] = "Worm and way are made of the same tiles, and all of the way must be seen.",
    };

    /// <summary>Who has crawled home comes first.</summary>
    public override string[] Crew => [.. Kinds.OrderByDescending(kind => Crawler is var worm && worm != null && worm.so!.Name.StartsWith(kind.Split(' ')[^1]))];

    public override Transform? FindHero(World game, bool isWon) => isWon ? game.Find<WinPort>()?.Transform : null;

    /// <summary>The game itself waits until one has seen it.</summary>
    public override float Farewell => 0.5f;

    public override float QuickWin => 90;

    private Worm? Crawler => Game.World?.Find<Worm>();

    /// <summary>
    /// The lesson's keys go first, then the solution. If Left and Back are asked for, "LURDLD" is
    /// played as "LBLURDLD".
    /// </summary>
    protected override void Win(GamePlayer player) => Crawl(player, Lesson(player) + player.Find<GridWormQuibLevel>().solution);

    /// <summary>Here and there without a thought, until there is no ground left. Where nothing goes any more, some steps back.</summary>
    protected override void Lose(GamePlayer player)
    {
        // Seeded with the level, so the same level gets the same row of shuffles each time.
        var dice = new Random(Game.levelId);
        var worm = player.Find<Worm>();
        var flow = player.Find<ProgressMgr>();
        Crawl(player, Lesson(player));
        for (var steps = 0; steps < 120 && flow.state == "running"; steps++)
        {
            char[] ways = [.. "RDLU"];
            dice.Shuffle(ways);
            // Finds the first free way in shuffled order. If there is none, Find returns the zero
            // character, which is the default tested below.
            var free = Array.Find(ways, way => worm.CanMove(way switch { 'U' => Cell.Up, 'D' => Cell.Down, 'L' => Cell.Left, _ => Cell.Right }, out _));
            Crawl(player, free == default ? "BBB" : $"{free}");
        }
    }

    /// <summary>Always straight towards home.</summary>
    protected override void Lazy(GamePlayer player)
    {
        var home = player.Find<WinPort>().gridIndex;
        var worm = player.Find<Worm>();
        for (var steps = 0; player.Find<ProgressMgr>().state == "running"; steps++)
        {
            // Twenty steps are allowed; if the game still runs after them, this throws instead of
            // going on for ever.
            if (steps == 20) throw new InvalidOperationException("It goes to and fro.");
            var way = home - worm.head.gridIndex;
            var aside = way.X < 0 ? 'L' : 'R';
            var along = way.Y < 0 ? 'D' : 'U';
            // Sideways comes first, and only if it is free. With home 3 to the right and 2 below,
            // it presses R, or D when the right is blocked. Straight above or below home, X is 0
            // and only U or D is left.
            var canGoAside = way.X != 0 && worm.CanMove(way.X < 0 ? Cell.Left : Cell.Right, out _);
            Crawl(player, canGoAside ? $"{aside}" : $"{along}");
        }
    }

    /// <summary>The keys that are asked for at the beginning. They lead back to it.</summary>
    public static string Lesson(GamePlayer player) => string.Concat(player.Find<UIMgr>().keyList.Select(step => step.key.ToString()[0]));

    /// <summary>
    /// The names are those that WormLevels gives its buttons. R has no case of its own and falls to
    /// the last one.
    /// </summary>
    public static void Press(GamePlayer player, char step) =>
        player.Press(step switch { 'U' => "Up", 'D' => "Down", 'L' => "Left", 'B' => "Undo", _ => "Right" });

    private static void Crawl(GamePlayer player, string way)
    {
        // The first key of a lesson waits until one has seen it.
        player.Until(() => player.Find<ProgressMgr>().inGameTiemr > 0.5f, 5, "the beginning");
        foreach (var step in way)
        {
            Press(player, step);
            // Gives the key time to take effect before canInput is asked. The wait also ends when
            // the step has won or lost the game.
            player.Seconds(0.45f);
            player.Until(() => player.Find<Worm>().canInput || player.Find<ProgressMgr>().state != "running", 5, "the worm to come to rest");
        }
    }
}
