/*
 * Presents the miner game on its page and plays it by itself in three manners. Win, Lazy and Lose
 * differ in the function that chooses an angle; Play does the rest, throw after throw, until the
 * level ends or a closing panel comes up. It looks at the mine afresh before it aims, waits for
 * the swinging claw to reach the angle and then taps. The state is read from the running game
 * through its static instances, so the members that use them need a game that has started.
 */
using ZaviZaror;

namespace Client.Games;

internal sealed class MinerPage : GamePage
{
    /// <summary>He taps at the best of the pictures that he sees: this much of the way between two of them, or less, it is off.</summary>
    private const float Exactness = 0.6f;

    /// <summary>Any place does to throw, but higher up a present may drift by.</summary>
    private static readonly Vector2 Ground = new(360, 600);

    public override string Name => "miner";

    public override string About => "a hook swings over a mine; a tap throws it";

    public override Tile Tile => new("Hook & Gold", "miner", "yellow", "Aim");

    public override GameEntry Game => GoldMinerEnter.Instance;

    public override int Levels => 32;

    public override string Cheer => "Rich!";

    public override string[] Crew => ["miner", "squirrel", "gem squirrel"];

    /// <summary>
    /// Two texts for two kinds of loss: nothing earned at all, or too little. The second one reads
    /// the missing sum at the moment it is asked for.
    /// </summary>
    public override LossText Loss => GI.Data.LevelMoney == 0
        ? new("Not a single coin!", "Nothing of worth has come up.", "Tap when it points at something that shines.")
        : new("Stones, stones, stones!", $"{Missing} more, and it would have done.", "One diamond is worth forty-five pebbles.");

    /// <summary>
    /// Counts throws, not seconds. With Least at 4, four throws give 3 stars, five give 2, and six
    /// or more give 1. A Least of 0 offers nothing to compare with and gives 2.
    /// </summary>
    public override int CountStars(float seconds) => Mine.Least == 0 ? 2 : Math.Clamp(3 - (Mine.Thrown - Mine.Least), 1, 3);

    public override Transform? FindHero(World game, bool isWon) => game.Find<MinerFigure>() is { IsDestroyed: false } miner ? miner.Transform : null;

    private static LevelGManager Mine => GameManager.Instance!.levelManager;

    private static MachineCtrl Claw => MachineCtrl.instance!;

    private static int Missing => Mine.Missing;

    /// <summary>Plans ahead.</summary>
    protected override void Win(GamePlayer player) => Play(player, mine => mine.Plan(Missing, GI.Data.HookCount)?.Angle);

    /// <summary>Always takes what is worth most.</summary>
    protected override void Lazy(GamePlayer player) => Play(player, mine => Best(mine, find => find.Value));

    /// <summary>Throws past everything or, where that can't be done, loves pebbles.</summary>
    protected override void Lose(GamePlayer player) => Play(player, mine => mine.Gap() ?? Best(mine, find => -find.Value), isPatient: false);

    /// <summary>
    /// Gives null if nothing can be reached. Room settles the choice between finds that are liked
    /// equally: two of value 50 with rooms of 30 and 10 score 50.3 and 50.1. Lose passes the value
    /// negated, so there the cheapest find wins.
    /// </summary>
    private static float? Best(Prospector mine, Func<Find, float> likes)
    {
        var chances = mine.Chances(mine.Everything);
        return chances.Count == 0 ? null : chances.MaxBy(one => likes(mine.Finds[one.Find]) + one.Room / 100).Angle;
    }

    /// <param name="aim">Where to throw.</param>
    /// <param name="isPatient">Waits for the hand of the first level.</param>
    private void Play(GamePlayer player, Func<Prospector, float?> aim, bool isPatient = true)
    {
        while (!Game.isEnd)
        {
            // Waits for whichever comes first: the end, a closing panel, or a claw that hangs
            // ready while the game is in play. The checks below then find out which one it was.
            player.Until(() => Game.isEnd || player.World.Find<SuccessPanel>() != null || Claw.CurState is MachineState_Normal
                && GI.Data.CurState == CurState.Play || player.World.Find<FailPanel>() != null, 20, "the claw");
            if (Game.isEnd) return;
            if (player.World.Find<FailPanel>() is { } offer)
            {
                player.Seconds(0.5f);
                // This is the button that reads "Give up"; the offer of one more throw is turned
                // down, and the level ends.
                player.Press(offer.TryAnginBtn.Transform);
                return;
            }

            if (player.World.Find<SuccessPanel>() is { } pay)
            {
                TakePay(player, pay);
                return;
            }

            // The first level may show a guiding hand. A patient player taps when the hand allows
            // it, without an aim of his own; Lose ignores the hand and aims as usual.
            var hand = GI.Data.Level == 1 ? GI.UIMgr.GetPanel() as GuidePanel : null;
            if (hand != null && isPatient) player.Until(() => hand.CanClick, 10, "the hand");
            else
            {
                // The plan is made anew for each throw, since the last one may have changed the
                // mine. Without any aim he throws at angle 0.
                var angle = aim(Look()) ?? 0;
                // How far the claw swings in one frame. With a step of 2, angles within 1.2 on
                // either side are accepted; that window of 2.4 is wider than the step, so the claw
                // can't skip it.
                var step = player.FrameTime * MachineCtrl.Widest / MachineCtrl.SwingTime;
                player.Until(() => MathF.Abs(Claw.Angle - angle) < Exactness * step && IsFree(angle), 30, "the right moment");
            }

            player.Press(Ground);
        }
    }

    /// <summary>Now and then he turns the wheel, and looks into the shop.</summary>
    private void TakePay(GamePlayer player, SuccessPanel pay)
    {
        player.Seconds(0.4f);
        // The best field of the bonus, if he is quick.
        player.Until(() => pay.pointerRotateMono.GeCurrentMultiple() == 10, 5, "the best field");
        player.Press(pay.stopBtn.Transform);
        player.Seconds(0.4f);
        // On levels 5, 10, 15 and so on; on others he goes straight to the pay.
        if (Game.levelId % 5 == 0)
        {
            player.Press(pay.spinBtn.Transform);
            player.Seconds(0.4f);
            player.Press(player.Find<LucklySpinPanel>().spin1.Transform);
            player.Seconds(3.6f);
            // The bag doesn't come with each turn of the wheel, so it may be missing; the reward
            // is expected in both cases.
            if (player.World.Find<MysteryPanel>() is { } bag) player.Press(bag.continueBtn.Transform);
            player.Seconds(0.4f);
            player.Press(player.Find<RewardPanel>().continueBtn.Transform);
            // The shop button lies on the pay panel below, so the wheel has to be gone before it
            // is pressed.
            player.Until(() => player.World.Find<LucklySpinPanel>() == null, what: "the end of the wheel");
            player.Press(pay.shopBtn.Transform);
            player.Seconds(0.4f);
            var shop = player.Find<BuyPropPanel>();
            // The fourth good, the strong drink; the order is set in MinerPanels.Good.
            player.Press(shop.choice.toggles[3].Transform);
            player.Press(shop.moneyGetBtn.Transform);
            player.Press(shop.closeBtn.Transform);
            player.Seconds(0.4f);
        }

        player.Press(pay.freeReceiveBtn.Transform);
    }

    /// <summary>What one sees; squirrels don't stay where they are.</summary>
    private static Prospector Look() =>
        new([.. Mine.oreList.Where(ore => ore is not Squirrel).Select(ore => new Find(ore.data.Type, ore.Place, 100 * ore.data.Radius, ore.data.Value))]);

    /// <summary>No squirrel will run into the hook.</summary>
    private static bool IsFree(float angle)
    {
        const float hookSpeed = 1400, near = 130;
        foreach (var runner in Mine.oreList.OfType<Squirrel>())
        {
            // How long the rope is when the hook comes to the squirrel's height. If that is 400
            // below the pulley and the direction drops 0.8 per unit, the way is 500.
            var way = (Prospector.Pulley.Y - runner.Place.Y) / -Prospector.Way(angle).Y;
            // Where the squirrel will be by then. The hook starts at Prospector.Start, so just the
            // rest takes time: 700 units take half a second, in which a runner of speed 100 gets
            // 50 farther.
            var then = runner.Place.X + runner.Speed * (way - Prospector.Start) / hookSpeed;
            if (MathF.Abs(then - Prospector.Way(angle).X * way) < near) return false;
        }

        return true;
    }
}
