/*
 * Presents the bow duel as a playable page and can also play it by itself, to win, to lose or
 * lazily. Each of these ways hands Duel a function that returns the launch speed of the next shot.
 * Duel waits for the turn, presses away the guide panel if it is up, turns the speed into a finger
 * drag and repeats until the game ends. The drag arrives as touch input, so TouchControl's limits
 * on a pull hold here too.
 */
using RurireziVodevezod;

namespace Client.Games;

internal sealed class BowPage : GamePage
{
    /// <summary>Dots of the screen for a unit of pull.</summary>
    private const float Dots = 79;

    private static readonly Vector2 Middle = new(360, 640);

    /// <summary>By their numbers.</summary>
    private static readonly string[] Rivals = ["bronze age warrior", "lancer", "corsair", "legionary", "boxing king"];

    static BowPage()
    {
        RurireziVodevezodEnter.RoleNameList = ["Bronzo", "Sir Lance", "Captain Patch", "Maximus", "King Knock", "Pip"];
        RurireziVodevezodEnter.LevelTitle = "Level";
        RurireziVodevezodEnter.HeadTip = "Headshot!";
        RurireziVodevezodEnter.RoleTip = "Player ";
        RurireziVodevezodEnter.MeterTip = " m";
        RurireziVodevezodEnter.LastTip = "Last strike";
        RurireziVodevezodEnter.OkTip = "All right";
        RurireziVodevezodEnter.BattleTip = "The duel";
        RurireziVodevezodEnter.ForceTip = "Force";
        RurireziVodevezodEnter.AngleTip = "Angle";
    }

    public override string Name => "bow";

    public override string About => "a duel from tower to tower, shot by shot";

    public override Tile Tile => new("Tower Archers", "archer", "ice", "Aim");

    public override GameEntry Game => RurireziVodevezodEnter.Instance;

    public override int Levels => 10;

    public override string Cheer => "Hats off!";

    /// <summary>
    /// Rival numbers start at 1, hence the minus one; while no rival is there, the first name
    /// stands in.
    /// </summary>
    public override string[] Crew => ["archer", "girl", Rivals[(Game.World?.Find<Enemy>()?.Get<RoleIcon>()?.Number ?? 1) - 1]];

    public override float QuickWin => 26;

    /// <summary>
    /// From level 3 on the hint rests on GameData.headMul: with an attack of 30, a bow hit takes
    /// 33.75 at the head and 22.5 elsewhere.
    /// </summary>
    public override LossText Loss => new("Gulp!", "He hit you first. Then came the frog.",
        Game.levelId < 3 ? "Lay your white dots on the green ones." : "The head counts one and a half.");

    public override Transform? FindPlayed(World game) =>
        game.Find<Player>() is { IsDestroyed: false } archer ? archer.Object.GetBelow<Armature>()!.Figure : null;

    public override Dictionary<PictureRule, string> Excuses => new() { [PictureRule.InSight] = "The first look is at the rival." };

    /// <summary>After a loss, who has come for him.</summary>
    public override Transform? FindHero(World game, bool isWon) => isWon ? FindPlayed(game) : game.Find<RurireziVodevezodLevelEnter>()!.failAnimtion;

    public override bool IsHeroGlad(bool isWon) => true;

    /// <summary>Tries in his head, and takes the first shot that nothing is in the way of.</summary>
    protected override void Win(GamePlayer player) => Duel(player, (duel, touch) =>
    {
        var from = duel.player.Hand;
        var rival = duel.enemy.Feet;
        var guide = touch.ExactShot();
        // TouchControl cuts longer pulls: to the shown shot's length in guided levels, else by
        // default to 3 units, a speed of 45. A faster shot would fall short, so 44 stays just
        // below.
        var most = duel.levelId <= TouchControl.GuidedLevels ? guide.Length() : 44;
        // Tries the higher point with all arcs, flattest first, before the lower one.
        foreach (var height in new[] { 2.5f, 1.2f })
            for (var above = 0.5f; above < 14; above += 0.25f)
            {
                var speed = touch.Flight.Exact(from, rival + new Vector2(0, height), above);
                if (speed.Length() <= most && duel.IsFree(touch.Flight, from, speed, rival.X)) return speed;
            }

        // No arc was both slow enough and free, so the shown shot goes even if something blocks
        // it.
        return guide;
    });

    /// <summary>Full pull along the green dots; without them as it was in the level before.</summary>
    protected override void Lazy(GamePlayer player) => Duel(player, (duel, touch) => duel.levelId <= TouchControl.GuidedLevels ? touch.ExactShot()
        : touch.Flight.Exact(duel.player.Hand, new(duel.levelId == 9 ? 34 : 20, 1.3f), touch.YThanTarget));

    /// <summary>Shoots backwards.</summary>
    protected override void Lose(GamePlayer player) => Duel(player, (_, _) => new(-20, 10));

    private void Duel(GamePlayer player, Func<RurireziVodevezodLevelEnter, TouchControl, Vector2> aim)
    {
        // Ends a duel that never finishes; closing the panel uses up a round too.
        for (var shots = 0; shots < 60; shots++)
        {
            player.Until(() => Game.isEnd || CanShoot() || Reads(), 20, "our turn");
            if (Game.isEnd) return;
            if (Reads())
            {
                player.Press("How to shoot/OK");
                player.Seconds(0.3f);
                continue;
            }

            // In guided levels a full pull is exactly what the green dots need; more can't be had.
            var pull = aim(RurireziVodevezodLevelEnter.Ins, player.World.Find<TouchControl>()!) / 15 * Dots;
            // Reverses TouchControl.OnDrag: a speed of (30, 15) needs a pull of (158, 79), so the
            // finger goes from (360, 640) to (202, 561), away from the target.
            player.Drag(0.4f, Middle, Middle - pull, Middle - pull);
            player.Seconds(0.3f);
        }

        // The same conditions under which TouchControl lets a pull begin.
        static bool CanShoot() => RurireziVodevezodLevelEnter.Ins is { state: STATE.PLAYER, Eye.IsThere: true };
        static bool Reads() => RurireziVodevezodLevelEnter.Ins is { guidePanel.Object.IsActive: true };
    }
}
