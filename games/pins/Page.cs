/*
 * Presents the pin game with its texts, its entry and its number of levels, and can play it by
 * itself. Win and Lose hand the level's own list of steps to Pull, while Lazy needs no list and
 * tries the pins from below.
 */
using System.Globalization;
using DiviveZeri.JaroPinPuzzle;
using DiviveZeri.JaroPinPuzzle.Level;

namespace Client.Games;

public sealed class PinsPage : GamePage
{
    public override string Name => "pins";

    public override string About => "pull the pins so that the coins pour into the piggy bank";

    public override Tile Tile => new("Pin Money", "angry bomb", "violet", "Think");

    public override GameEntry Game => PinPuzzleEnter.Instance;

    public override int Levels => 12;

    public override string Cheer => "Oink, oink!";

    /// <summary>Some still pour into the pig when all is over, or none ever did.</summary>
    public override LossText Loss => new("Still hungry!", "Too few coins found the pig.", "Look where everything will fall before you pull.");

    public override Dictionary<PictureRule, string> Excuses => new()
    {
        [PictureRule.InSight] = "The pig sits at the bottom, where everything falls to, or below the picture until the coins come.",
    };

    /// <summary>The pig that got most, unless a bomb has thrown it away.</summary>
    public override Transform? FindHero(World game, bool isWon) => game.Find<YuanbaoQuibLevel>() is { IsDestroyed: false } level
        ? level.collectors.Where(cup => !cup.isBombed).MaxBy(cup => cup.percent)?.pig!.Transform
        : null;

    public override string[] Crew => ["full piggy", "girl", "postman"];

    public override string Loser => "piggy jar";

    public override float QuickWin => 15;

    /// <summary>
    /// The steps are kept with each level, so a level whose pins change needs its solution and
    /// mistake changed too.
    /// </summary>
    protected override void Win(GamePlayer player) => Pull(player, player.Find<YuanbaoQuibLevel>().solution);

    protected override void Lose(GamePlayer player) => Pull(player, player.Find<YuanbaoQuibLevel>().mistake);

    /// <summary>Always the lowest pin that can be pulled.</summary>
    protected override void Lazy(GamePlayer player)
    {
        // The loop has no body, as Any does the work: it presses pins from the lowest up until one
        // gives way. Then the rest are sorted anew. It ends when the level is decided or no pin
        // moves.
        var level = player.Find<YuanbaoQuibLevel>();
        player.Seconds(1.5f);
        while (!level.isWin && !level.isLose && level.singlePins.Where(pin => !pin.isFuncDone).OrderBy(pin => player.PointOf(pin.Transform).Y)
            .Any(IsPulled)) { }

        // A pin that is blocked is still not done after the wait, and the next one gets its turn.
        bool IsPulled(YuanbaoLevel_SinglePin pin)
        {
            player.Press($"{pin.Object.Name}-ui3d");
            player.Seconds(2.5f);
            return pin.isFuncDone;
        }
    }

    /// <param name="steps">Each is a pin, and how many seconds to wait after it.</param>
    public static void Pull(GamePlayer player, IReadOnlyList<string> steps)
    {
        player.Seconds(1.5f);
        foreach (var step in steps)
        {
            // Split at the last space, so names may have spaces: "left pin 2.5" is "left pin" and
            // 2.5 seconds. A step without a space throws.
            var name = step[..step.LastIndexOf(' ')];
            var wait = step[(step.LastIndexOf(' ') + 1)..];
            // Looked up anew at each step, since earlier ones may have moved things. A sliding pin
            // is dragged its whole way, any other is pressed.
            var handle = player.PointOf(player.Find($"{name}-ui3d"));
            if (player.Find(name).Get<YuanbaoLevel_MovablePin>() is { } slide)
                player.Drag(0.8f, handle, player.PointOf(slide.Transform.Position + new Vector3(slide.offset, 0)));
            else player.Press(handle);
            // Read the same in all countries, also where a comma marks the decimals.
            player.Seconds(float.Parse(wait, CultureInfo.InvariantCulture));
        }
    }
}
