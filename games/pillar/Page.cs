/*
 * Presents the tower race to its host: texts, stars, whom to look at, and three ways to play it
 * without a person. Win, Lazy and Lose each give Climb a rule for when the finger is down, and
 * Climb follows it until the game is no longer being played. The words for a loss are worked out
 * from the running world when they are asked for.
 */
using PillarRace;

namespace Client.Games;

internal sealed class PillarPage : GamePage
{
    public PillarPage() => (Race.promptStr1, Race.promptStr2) = ("Hold to throw knives", "First one up wins");

    public override string Name => "pillar";

    public override string About => "two round racers climb a tower on the knives that are thrown into it";

    public override Tile Tile => new("Knife Climbers", "blue hopper", "plum", "Run");

    public override GameEntry Game => Race;

    /// <summary>
    /// Written by hand, so it has to change together with the rows of PillarTables.Climbs.
    /// </summary>
    public override int Levels => 12;

    public override string[] Crew => ["blue hopper", "red hopper"];

    public override string Cheer => "Ding dong!";

    public override LossText Loss => IsCaught
        ? new("Nailed!", "A knife pinned him to the tower once too often.", "Let go before he lands.")
        : new("Ding dong!", $"He rang it {(StepsLeft == 1 ? "one step" : $"{StepsLeft} steps")} before you.", "Throw late, and he jumps higher.");

    /// <summary>One sees who rings the bell.</summary>
    public override float Farewell => 2.6f;

    private static PillarRaceEnter Race => PillarRaceEnter.Instance;

    private bool IsCaught => Race.World?.Find<BallNumber>() is { IsOut: true };

    private int StepsLeft => Race.World?.Find<ChaDao>() is { } thrower ? thrower.SlotCount - thrower.chanum : 0;

    /// <summary>Whoever rings the bell.</summary>
    public override Transform? FindHero(World game, bool isWon) => !isWon && !IsCaught ? game.Find<AIBallScr>()?.ball.Look.Transform : FindPlayed(game);

    public override Transform? FindPlayed(World game) => game.Find<PlayerBallScr>()?.ball.Look.Transform;

    /// <summary>
    /// Without an EventClick in the world it is one star, however fast. Both limits count in: 20
    /// seconds still give three, 20.5 give two.
    /// </summary>
    public override int CountStars(float seconds) => Game.World!.Find<EventClick>() is null ? 1 : seconds <= 20 ? 3 : seconds <= 30 ? 2 : 1;

    /// <summary>Throws while he flies, and lets go right before he lands. Waits where it is red.</summary>
    protected override void Win(GamePlayer player) => Climb(player, thrower =>
        thrower.Ball.Transform.Position.Y - HeightOf(thrower) > 0.75f && !player.World.Find<Manager>()!.cicontrol.Getistui(HeightOf(thrower)));

    /// <summary>For a while after each jump, whatever is up there.</summary>
    protected override void Lazy(GamePlayer player)
    {
        // Renewed in each frame in which the ball rests, so it ends up as the moment of the last
        // jump.
        var jump = player.World.Clock.Time;
        Climb(player, thrower =>
        {
            if (thrower.Ball.istan) jump = player.World.Clock.Time;
            return player.World.Clock.Time - jump is > 0.1f and < 0.7f;
        });
    }

    /// <summary>Never lets go.</summary>
    protected override void Lose(GamePlayer player) => Climb(player, static _ => true);

    /// <summary>
    /// The middle of the slot, 0.25 above its foot, where Guard puts its plates too; slot 12 is at
    /// 6.25.
    /// </summary>
    private static float HeightOf(Thrower thrower) => thrower.chanum * PillarRace.Thrower.SlotHeight + 0.25f;

    /// <param name="holds">Asked in each frame.</param>
    private void Climb(GamePlayer player, Func<ChaDao, bool> holds)
    {
        player.Until(() => MyGameManager.Getinstance.iskaishi);
        var thrower = player.Find<ChaDao>();
        while (IsOn())
        {
            // Follow asks the rule again, so the finger lifts as soon as it fails. The short wait
            // otherwise lets time pass; without it the loop would ask the same moment for ever.
            if (holds(thrower)) player.Follow(static () => new(360, 800), () => !IsOn() || !holds(thrower), 60);
            else player.Seconds(1 / 60f);
        }

        bool IsOn() => Game.State() == GAME_STATE.PLAYING;
    }
}
