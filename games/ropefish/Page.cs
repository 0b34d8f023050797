/*
 * Ties the rope game to the page that hosts it, and plays it by script. Win, Lose and Lazy hand
 * Pull a flat list of points from the level, two to a drag, and Pull waits on the state of the
 * game before each drag. After a loss, EaterIn tells a fish that was caught from a gate that
 * closed, and the text and the hero follow from that.
 */
using DiviveZeri.ZoraZav.PullRope;

namespace Client.Games;

public sealed class RopeFishPage : GamePage
{
    public override string Name => "ropefish";

    public override string About => "move the ropes so that the fish finds its way out";

    public override Tile Tile => new("Rope Reef", "buoy", "rose", "Think");

    public override GameEntry Game => RopeFishEnter.Instance;

    /// <summary>
    /// Matches the fifteen mazes in RopeMazes.All, so a maze added there has to be counted here.
    /// </summary>
    public override int Levels => 15;

    public override string[] Crew => ["fine brave fish", "fine small fry", "fine small fry"];

    public override string Cheer => "Out to sea!";

    /// <summary>
    /// Without a live manager this falls to the second text, as if somebody had eaten the fish.
    /// </summary>
    public override LossText Loss => Manager is { IsDestroyed: false } && EaterIn(Manager) == null
        ? new("High tide!", "The gate has closed.", "Look at the gate first: which way leads there?")
        : new("Snap!", "That was somebody's mouth.", "The fish always swims the longest way that is free. Close the wrong one first.");

    public override Transform? FindPlayed(World game) => game.Find<PRGameMgr>()!.player!.Transform;

    public override Dictionary<PictureRule, string> Excuses => new() { [PictureRule.LargeHero] = "One must see all ways that the fish could take." };

    public override Transform? FindHero(World game, bool isWon) =>
        isWon ? null : (EaterIn(game.Find<PRGameMgr>()!) ?? game.Find<PRGameMgr>()!.player!).Transform;

    public override bool IsHeroGlad(bool isWon) => isWon || EaterIn(Manager!) != null;

    private PRGameMgr? Manager => Game.World?.Find<PRGameMgr>();

    /// <summary>The game itself waits until one has seen it.</summary>
    public override float Farewell => 0.6f;

    protected override void Win(GamePlayer player) => Pull(player, player.Find<PRLevel>().solution);

    protected override void Lose(GamePlayer player) => Pull(player, player.Find<PRLevel>().mistake, isRash: true);

    /// <summary>Sees only the way out: the last rope first, whoever waits behind the others.</summary>
    protected override void Lazy(GamePlayer player)
    {
        var way = player.Find<PRLevel>().solution;
        // Two points make a drag, so the last two are the last drag: A>B C>D E>F is played as E>F
        // A>B C>D.
        Pull(player, [way[^2], way[^1], .. way.Take(way.Count - 2)], isRash: true);
        player.Seconds(8);
    }

    private static PRBaseFish? EaterIn(PRGameMgr game) => game.enemyList.Find(fish => fish.currentToEatFish != null);

    /// <summary>Drags ends of ropes from post to post, each when the fish has come to rest.</summary>
    /// <param name="isRash">Just when somebody comes by; otherwise when he is far away.</param>
    public static void Pull(GamePlayer player, IReadOnlyList<Vector2> drags, bool isRash = false)
    {
        var game = player.Find<PRGameMgr>();
        for (var i = 0; i < drags.Count; i += 2)
        {
            // A finished game ends the wait at once, whatever the collider and the player are
            // doing.
            player.Until(() => game.isProgressFinish || game.nodeList[0].Get<Collider3D>()!.Enabled && !game.player!.isProgressEat, 20, "the fish to rest");
            player.Seconds(0.4f);
            // In "Behind his back" the ends lie 2 units apart, each 1 from the middle: above 0.97
            // is almost at a turning point, below 0.3 is midway.
            if (player.World.Find<PRPatrol>() is { } guard)
                player.Until(() => Vector2.Distance(guard.Transform.Position.AsVector2(), (guard.startPos + guard.endPos) / 2) is var away
                    && (isRash ? away < 0.3f : away > 0.97f), 20, "the right moment");
            player.Drag(0.5f, player.PointOf(new Vector3(drags[i], 0)), player.PointOf(new Vector3(drags[i + 1], 0)));
            player.Seconds(0.5f);
        }
    }
}
