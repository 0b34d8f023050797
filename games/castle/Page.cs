/*
 * Presents the castle game as a page with its texts, and plays it by itself in three manners: to
 * win, to lose and lazily. Winning and lazy play both go through Mow, which drags from point to
 * point and waits for the camera between the drags. The row of Ways is picked by levelId, which
 * counts from 1. The running storm is reached through GrassRaidMain.instance, so the playing
 * methods need a level that has been built.
 */
using RediziVovi;

namespace Client.Games;

public sealed class CastlePage : GamePage
{
    /// <summary>Where a good way goes, from the army to the castle.</summary>
    private static readonly Vector2[][] Ways =
    [
        [new(370, 220), new(200, 470), new(200, 540), new(520, 840), new(520, 910), new(360, 1320)],
        [new(360, 210), new(330, 490), new(330, 560), new(170, 870), new(170, 940), new(550, 1240), new(550, 1310), new(360, 1700)],
        [new(360, 210), new(150, 400), new(150, 470), new(570, 730), new(570, 800), new(360, 1130), new(150, 1450), new(150, 1520), new(360, 1900)],
        [new(360, 210), new(570, 490), new(570, 560), new(150, 1080), new(150, 1160), new(360, 1760)],
        [
            new(360, 210), new(585, 400), new(585, 720), new(170, 980), new(170, 1060), new(585, 1320), new(585, 1600), new(170, 1850), new(170, 1930),
            new(360, 2300),
        ],
        [
            new(360, 200), new(540, 350), new(540, 430), new(180, 660), new(180, 750), new(360, 980), new(360, 1050), new(550, 1290), new(550, 1370),
            new(170, 1640), new(170, 1760), new(360, 2080),
        ],
        [new(410, 210), new(290, 380), new(140, 650), new(140, 720), new(430, 1030), new(580, 1330), new(580, 1400), new(360, 1780)],
        [
            new(360, 210), new(130, 410), new(130, 480), new(360, 760), new(360, 1090), new(590, 1370), new(590, 1440), new(360, 1760), new(360, 2230),
        ],
        [new(360, 220), new(150, 370), new(150, 670), new(570, 1040), new(570, 1360), new(360, 1760)],
        [
            new(360, 210), new(570, 400), new(560, 850), new(360, 1050), new(360, 1330), new(150, 1550), new(150, 1610), new(360, 1900), new(360, 2380),
            new(180, 2750), new(180, 2890), new(570, 3150), new(570, 3220), new(360, 3620),
        ],
    ];

    public override string Name => "castle";

    public override string About => "an army storms up through the grass that you mow";

    public override Tile Tile => new("Grass Raid", "blue guard", "yellow", "Aim");

    public override GameEntry Game => RediziVoviEnter.Instance;

    /// <summary>
    /// One row of Ways is one level, so a level without a row cannot be reached, and each row has
    /// to fit the gates and thorns of its meadow.
    /// </summary>
    public override int Levels => Ways.Length;

    public override string[] Crew => ["blue guard", "blue guard", "blue guard"];

    public override string Cheer => "The castle is ours!";

    /// <summary>One wants to see them march in.</summary>
    public override float Farewell => 2.4f;

    public override LossText Loss
    {
        get
        {
            // Also covers a storm that is already destroyed, whose numbers can no longer be asked
            // for.
            if (GrassRaidMain.instance is not { IsDestroyed: false, gameController: var storm })
                return new("Oof!", "The castle stands.", "Mow a way up to it.");
            // Comes before the thorns: as long as somebody of ours is left, the army was not
            // beaten but stood still.
            if (storm.GetAllSodier().Count > 0) return new("Zzz!", "Yours fell asleep.", "Mow a way up for them.");
            // Thorns get the blame when they took at least half as many as there are foes left.
            // With 6 foes, 3 pricked are enough; with 2 the text about the sums comes instead.
            if (2 * storm.Pricked >= storm.Enemies.Count)
                return new("Ouch!", $"Thorns pricked {storm.Pricked} of yours.", "Leave some grass between the thorns and your path.");
            return new("Oof!", storm.Enemies.Count == 1 ? "One more, and the castle was yours." : $"{storm.Enemies.Count} of them still stand.",
                "Do the sum first: which gates pay?");
        }
    }

    /// <summary>
    /// The castle is the hero whether the storm is won or lost; without a show there is none.
    /// </summary>
    public override Transform? FindHero(World game, bool isWon) => game.Find<CastleShow>()?.Keep;

    public override Transform? FindPlayed(World game) => game.Find<GrassRaidMain>()?.sodiersRoot;

    public override Dictionary<PictureRule, string> Excuses =>
        new() { [PictureRule.InSight] = "High meadows are first seen from above, where the castle stands." };

    protected override void Win(GamePlayer player) => Mow(player, Ways[RediziVoviEnter.Instance.levelId - 1]);

    /// <summary>Falls asleep.</summary>
    protected override void Lose(GamePlayer player) => player.Until(() => GrassRaidMain.instance!.gameController.IsGameOver, 60);

    /// <summary>Straight up.</summary>
    protected override void Lazy(GamePlayer player)
    {
        // Takes only the two ends of the good way and cuts the line between them into 10 equal
        // steps, ignoring the bends. In the first level each step goes 110 up and 1 to the left.
        var way = Ways[RediziVoviEnter.Instance.levelId - 1];
        Mow(player, [.. Enumerable.Range(0, 11).Select(i => Vector2.Lerp(way[0], way[^1], i / 10f))]);
    }

    public static void Mow(GamePlayer player, Vector2[] way)
    {
        var controller = GrassRaidMain.instance!.gameController;
        // Kept outside IsStill so that it lasts from one look to the next.
        var height = 0f;
        // CastleShow switches the follower off while it shows the way, and mowing is locked for
        // just as long; a drag made earlier would be lost.
        player.Until(() => player.World.Find<DTACameraFollow>()!.Enabled, 5);
        // Starts at 1 because each drag goes from the point before to this one. The end of the
        // game stops it at once.
        for (var i = 1; i < way.Length && !controller.IsGameOver; i++)
        {
            // The picture goes up with the army. Who mows meanwhile does not go where he means to.
            player.Until(() => controller.IsGameOver || IsStill() && Seen(i).Y > 130, 20, "a look at the next part of the way");
            // Asked again, since the wait also ends when the game does. Both points are worked out
            // anew because the camera has moved since the last drag.
            if (!controller.IsGameOver) player.Drag(0.35f, Seen(i - 1), Seen(i));
        }

        player.Until(() => controller.IsGameOver, 30, "the end of the storm");

        // Compares with the height at the last call and stores the new one, so it must be asked
        // repeatedly. The first call compares with 0 and so says no while the camera stands higher
        // than that.
        bool IsStill()
        {
            var before = height;
            height = player.World.MainCamera!.Transform.Position.Y;
            return MathF.Abs(height - before) < 2;
        }

        // Ways counts x from the left edge but the world from the middle; the 360 must equal
        // Middle in Meadow.
        Vector2 Seen(int point) => player.PointOf(new Vector3(way[point].X - 360, way[point].Y, 0));
    }
}
