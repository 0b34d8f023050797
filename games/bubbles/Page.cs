/*
 * Presents the bubble game to its host and can play it by itself. Win, Lazy and Lose are three
 * ways of swimming that differ in the height they want. They hand it as a function to Steer, which
 * turns it into a thumb on the stick until the boss scene begins or the game is finished. Swim
 * finds its height by weighing what lies ahead.
 */
using DiviveZeri.ZoraZav;
using DiviveZeri.ZoraZav.Bubble;

namespace Client.Games;

public sealed class BubblesPage : GamePage
{
    private const float Sight = 13;
    /// <summary>
    /// Units up or down for each one forward, as the planning assumes: what lies 4 ahead can be met
    /// within 3.4 of the present height.
    /// </summary>
    private const float ClimbPerWay = 0.85f;

    private static readonly Vector2 Thumb = new(360, 420);

    public override string Name => "bubbles";

    public override string About => "a fish that grows on bubbles and on the weaker";

    public override Tile Tile => new("Bubble Belly", "puffer", "green", "Grow");

    public override GameEntry Game => BubblesEnter.Instance;

    public override int Levels => 8;

    public override int CountStars(float seconds) => Game.World?.Find<BubbleGameMgr>() is { IsDestroyed: false } manager ? manager.Stars : 1;

    /// <summary>One has seen and heard enough of the boss by then.</summary>
    public override float Farewell => 0.5f;

    public override string[] Crew => ["belly fish", "seahorse", "small fry"];

    public override string Cheer => "Burp!";

    public override LossText Loss =>
        new("Swallowed!", "Somebody had the bigger number.", "Red numbers eat you. Clouds of bubbles and white numbers make you grow.");

    public override Transform? FindHero(World game, bool isWon) => game.Find<BubbleGameMgr>() is { IsDestroyed: false } manager
        && (isWon ? manager.player : manager.boss) is { IsDestroyed: false } fish ? fish.Transform : null;

    public override bool IsHeroGlad(bool isWon) => true;

    protected override void Win(GamePlayer player) => Swim(player);

    /// <summary>Always to the nearest cloud, whoever is in the way.</summary>
    protected override void Lazy(GamePlayer player) => Steer(player, own =>
    {
        var place = own.Transform.Position;
        // Clouds less than 1 ahead are left out, because the fish keeps swimming to the right and
        // cannot turn back for them.
        var clouds = player.World.FindAll<BubbleGenBubble>().Select(cloud => cloud.Transform.Position).Where(cloud => cloud.X > place.X + 1).ToArray();
        return clouds.Length == 0 ? place.Y : clouds.MinBy(cloud => Vector3.Distance(cloud, place)).Y;
    });

    /// <summary>Along the ground, past everything that it could eat.</summary>
    protected override void Lose(GamePlayer player) => Steer(player, _ => -20);

    /// <summary>Always to the height where most can be had and nobody is stronger.</summary>
    public static void Swim(GamePlayer player) => Steer(player, own =>
    {
        var place = own.Transform.Position;
        // An equal counts as stronger, just as in CompareFightNum. A times bubble is worth the
        // fish's own number, which is what doubling adds.
        var things = player.World.FindAll<BaseFish>().Where(fish => fish != own && fish.FishType != FishType.Boss && fish.isAlive)
            .Select(fish => (fish.Transform.Position, Worth: fish.Strength < own.Strength ? fish.Strength : -1000f, Reach: fish.Strength < own.Strength ? 1f
            : 2.2f, Speed: 4f))
            .Concat(player.World.FindAll<BubbleGenBubble>()
            .Select(field => (field.Transform.Position, Worth: (float)field.genDataList.Count, Reach: 1.8f, Speed: 3f)))
            .Concat(player.World.FindAll<BubbleAddItem>()
            .Select(item => (item.Transform.Position, Worth: (float)(item.type == AddItemType.Add ? item.Count : own.Strength), Reach: 1f, Speed: 3f)))
            .Concat(player.World.FindAll<BaseItem>().Where(item => item.Object.Tag == ZoraZavString.FS_Bubble_Magnet_Tag)
            .Select(item => (item.Transform.Position, Worth: 60f, Reach: 1f, Speed: 3f)))
            .Where(thing => thing.Position.X > place.X - 1 && thing.Position.X < place.X + Sight).ToArray();
        // Tries 24 heights from -1.5 down to -19.44. The small charge for distance settles a draw:
        // with nothing in view, a fish at -10 picks -10.08, the nearest.
        return Enumerable.Range(0, 24).Select(i => -1.5f - i * 0.78f)
            .MaxBy(height => things.Sum(thing => Value(thing, height)) - MathF.Abs(height - place.Y) * 0.05f);

        float Value((Vector3 Position, float Worth, float Reach, float Speed) thing, float height)
        {
            var ahead = MathF.Max(thing.Position.X - place.X, 0);
            if (thing.Worth < 0)
            {
                // Neither there nor on the way there.
                var crossing = Math.Clamp(height, place.Y - ahead * ClimbPerWay, place.Y + ahead * ClimbPerWay);
                // From -10, with danger 4 ahead, a wish for -18 gets the fish to -13.4 by then. A
                // stronger one at -12.5 is 0.9 away, within its reach of 2.2, and costs 1000 / 5 =
                // 200.
                return MathF.Abs(thing.Position.Y - crossing) < thing.Reach && ahead < 9 ? thing.Worth / (ahead + 1) : 0;
            }

            // No bite is worth a stronger neighbour.
            if (Array.Exists(things, other => other.Worth < 0 && Vector3.Distance(other.Position, thing.Position) < 3)) return 0;
            // Adding 4 keeps the nearest things from outweighing all else: 28 bubbles 5 ahead
            // count 28 / 9, about 3.1.
            return MathF.Abs(thing.Position.Y - height) < thing.Reach && MathF.Abs(thing.Position.Y - place.Y) < ahead * ClimbPerWay + 1
                ? thing.Worth / (ahead + 4) : 0;
        }
    });

    private static void Steer(GamePlayer player, Func<BaseFish, float> height)
    {
        var game = player.Find<BubbleGameMgr>();
        var frame = 0;
        var goal = 0f;
        player.Follow(() =>
        {
            if (game.player is not { isAlive: true } own) return Thumb;
            // A new goal every sixth frame; the first one sets it at once, so the 0 is never
            // steered to.
            if (frame++ % 6 == 0) goal = height(own);
            // The thumb rests for two frames before it pulls. The pull is full from 100 / 60 on,
            // about 1.67 units off the goal.
            return frame < 3 ? Thumb : Thumb + new Vector2(0, Math.Clamp((goal - own.Transform.Position.Y) * 60, -100, 100));
        }, () => game.isEnterBoss || game.isProgressFinish, 90);
    }
}
