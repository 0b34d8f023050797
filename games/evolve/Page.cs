/*
 * Presents the game to the program around it and plays it without a person. The properties give
 * names, texts and the number of levels, and the Find methods locate the player's model in a
 * running world. Win and Lazy both go through Play, which moves the stick where a steering
 * function points and presses the bite button in the duel; Lose just waits for the end. Nearest
 * and Round do the steering sums on the ground, from the enemies and things that ItemManager
 * holds.
 */
using GrowArena;

namespace Client.Games;

internal sealed class EvolvePage : GamePage
{
    /// <summary>
    /// How far the thumb is held from its resting point. Play normalises the direction, so only the
    /// angle of a wish counts, not its length.
    /// </summary>
    private const float Pull = 80;

    private static readonly Vector2 Thumb = new(360, 230);

    public override string Name => "evolve";

    public override string About => "hatch, eat, grow through four shapes, and bite the tyrant down to size";

    public override Tile Tile => new("Little Big Saur", "saur chick", "green", "Grow");

    public override GameEntry Game => GrowArenaEnter.Instance;

    /// <summary>
    /// Has to equal the number of plans in EvolveLevels.
    /// </summary>
    public override int Levels => 9;

    public override string Cheer => "The tyrant was delicious!";

    public override string[] Crew => ["saur king", "saur cub", "saur hunter"];

    public override string Loser => "saur chick";

    /// <summary>
    /// Grows with the level: 68 for the first, 132 for the ninth.
    /// </summary>
    public override float QuickWin => 60 + 8 * Game.levelId;

    /// <summary>
    /// The order matters: somebody shrunk to 0 gets the toadstool text first, whatever else is
    /// true. Without a hero neither pattern fits, and the last text is used.
    /// </summary>
    public override LossText Loss => Hero switch
    {
        { level: < 1 } => new("Hic!", "Toadstools make you small.", "What bubbles is not for you. Let others eat it."),
        { isFinalOver: true } => new("So close!", "A few more bites, and he was yours.", "Eat on before you call him: large ones bite harder."),
        _ => new("Gulp!", "Somebody was bigger than you.", "A red number is too big. You are faster: run, and eat on the way."),
    };

    /// <summary>
    /// Looks for inactive players too, so the text for a loss can still be chosen when the player
    /// has been switched off.
    /// </summary>
    private Player? Hero => Game.World is { IsClosed: false } world ? world.Find<Player>(inactive: true) : null;

    public override Transform? FindPlayed(World game) => game.Find<Player>() is { model: { IsDestroyed: false } model } ? model.Transform : null;

    public override Transform? FindHero(World game, bool isWon) => FindPlayed(game);

    /// <summary>Eats what is near and good, keeps away from whoever is larger, and calls the tyrant late.</summary>
    protected override void Win(GamePlayer player) => Play(player, 0.1f, (me, items) =>
    {
        var place = me.Transform.Position;
        var away = Vector3.Zero;
        Enemy? prey = null;
        foreach (var enemy in items.enemyList)
        {
            var way = place - enemy.Transform.Position;
            var distance = way.Length();
            // The push grows as a larger rival comes near: 1 at a distance of 8, 6 at a distance
            // of 3, nothing from 9 on. Pushes from several rivals add up. The boss does not push.
            if (enemy.level > me.level && !enemy.isBoss && distance < 9) away += way / distance * (9 - distance);
            else if (enemy.level <= me.level && (prey == null || distance < Vector3.Distance(place, prey.Transform.Position))) prey = enemy;
        }

        // Asks about the level with the prey's added to it, not the present one.
        var isReady = prey == null || CanBeat(me.level + prey.level);
        var isLast = items.isFinalEnemy && items.enemyList.Count == 1;
        // The last one waits until it is time for the boss.
        if (prey != null && isLast && !isReady && !prey.isBoss && Vector3.Distance(place, prey.Transform.Position) < 7)
            away += (place - prey.Transform.Position) * 0.6f;
        else if (prey != null && !prey.isBoss && Vector3.Distance(place, prey.Transform.Position) < 10)
            return Round(items, place, prey.Transform.Position - place);
        // Reached when no prey is within 10, or when the last rival is being spared; the push away
        // from it then also sways the choice of food.
        var food = Nearest(items, place, away);
        var wanted = (food == Vector3.Zero ? Vector3.UnitZ : Vector3.Normalize(food)) + away * 0.7f;
        return Round(items, place, wanted);
    });

    /// <summary>Always to the nearest food, blind for numbers and toadstools, and slow with its thumb.</summary>
    protected override void Lazy(GamePlayer player) => Play(player, 0.23f, (me, items) => Nearest(items, me.Transform.Position, Vector3.Zero, isBlind: true));

    /// <summary>Looks at the flowers until somebody comes who is larger, or the boss does.</summary>
    protected override void Lose(GamePlayer player) => player.Until(() => Game.isEnd, 200, "the end of somebody who stands still");

    /// <summary>With four bites a second.</summary>
    private static bool CanBeat(int level)
    {
        var game = ArenaGameManager.Instance!;
        // In the last plan, at level 160 or more, the right side is 2 * 14 * 4 * 6 = 672, so the
        // tyrant with 1100 is called from level 428 on.
        return game.data.bossLevel - level <= 2 * game.data.playerDamage[game.data.StageAt(level)] * 4 * game.finalTime;
    }

    /// <summary>
    /// Returns the way to the food, not its position, and zero if there is none.
    /// </summary>
    private static Vector3 Nearest(ItemManager items, Vector3 place, Vector3 away, bool isBlind = false)
    {
        var best = float.MaxValue;
        var found = Vector3.Zero;
        foreach (var thing in items.things)
        {
            if (thing is not Food { isBased: false, isDead: false } food || food.isPoison && !isBlind) continue;
            var way = food.Transform.Position - place;
            // Food in the direction of escape counts as nearer. With a push of 5 along Z, food 4
            // ahead counts as 4 - 6 = -2 and food 4 behind as 10. Without a push it is the plain
            // distance.
            var distance = way.Length() - Vector3.Dot(way, away) * 0.3f;
            if (distance < best)
            {
                best = distance;
                found = way;
            }
        }

        return found;
    }

    /// <summary>Makes way for toadstools and rocks.</summary>
    private static Vector3 Round(ItemManager items, Vector3 place, Vector3 wanted)
    {
        // The tiny step along X gives a wish of zero a direction, since normalising a zero vector
        // yields NaN.
        wanted = Vector3.Normalize(wanted with { Y = 0 } + new Vector3(0.0001f, 0, 0));
        foreach (var thing in items.things)
        {
            if (thing is not (Food { isPoison: true } or Obstacle { IsFirm: true })) continue;
            var way = thing.Transform.Position - place;
            var distance = way.Length();
            // Only what lies ahead and within 3.4 matters; the next test narrows this to a lane
            // 1.9 wide on either side.
            if (distance > 3.4f || Vector3.Dot(way, wanted) < 0) continue;
            var aside = way - wanted * Vector3.Dot(way, wanted);
            if (aside.Length() > 1.9f) continue;
            var side = new Vector3(wanted.Z, 0, -wanted.X);
            // Turns to the side where the thing is not, harder the nearer it is: walking along Z
            // with a rock at (0.5, 0, 2), about 2.06 away, the push is about 1.0 towards -X. The
            // result is no longer of length 1, which Play evens out.
            wanted += side * (Vector3.Dot(side, way) > 0 ? -1.3f : 1.3f) * (3.6f - distance) / 2;
        }

        return wanted;
    }

    private void Play(GamePlayer player, float pause, Func<Player, ItemManager, Vector3> steer)
    {
        var me = player.Find<Player>();
        var held = 0;
        // The first three calls return the resting point, so the stick is set down before it is
        // pulled. Steering ends with the duel's beginning, a death or the end of the game.
        player.Follow(() =>
        {
            // The stick comes to where the thumb goes down.
            var way = held++ > 2 && !me.isDead ? steer(me, ItemManager.Instance!) : Vector3.Zero;
            return way == Vector3.Zero ? Thumb : Thumb + Vector2.Normalize(new(way.X, way.Z)) * Pull;
        }, () => Game.isEnd || me.isDead || me.isFinalFight, 400);
        // Goes on past the start of the duel until it is over, because that is when the button is
        // needed. The pause also limits how fast it is pressed: 0.1 seconds for Win, 0.23 for
        // Lazy.
        while (!Game.isEnd && !me.isDead && !me.isFinalOver)
        {
            if (PageGame.Instance is { isFinal: true }) player.Press("Bite!");
            player.Seconds(pause);
        }
    }
}
