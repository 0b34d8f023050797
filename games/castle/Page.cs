using RediziVovi;

namespace Client.Games;

internal sealed class CastlePage : GamePage
{
    /// <summary>Where a good way goes, from the army to the castle.</summary>
    private static readonly Vector2[][] Ways =
    [
        [new(370, 220), new(200, 470), new(200, 540), new(360, 820)],
        [new(360, 210), new(330, 490), new(330, 560), new(360, 820)],
        [new(360, 210), new(150, 370), new(150, 430), new(570, 610), new(570, 670), new(360, 850)],
        [new(360, 210), new(570, 490), new(570, 550), new(360, 850)],
        [new(360, 210), new(585, 400), new(585, 720), new(170, 980), new(170, 1050), new(360, 1340)],
        [new(360, 200), new(540, 350), new(540, 430), new(180, 610), new(180, 720), new(360, 860)],
        [new(410, 210), new(290, 380), new(140, 650), new(140, 710), new(360, 870)],
        [new(360, 210), new(130, 410), new(130, 470), new(360, 720), new(360, 1340)],
        [new(360, 220), new(150, 370), new(150, 640), new(360, 870)],
        [new(360, 210), new(570, 400), new(560, 850), new(360, 1050), new(360, 1330), new(150, 1550), new(150, 1610), new(360, 1900), new(360, 2380)],
    ];

    public override string Name => "castle";

    public override string About => "an army storms up through the grass that you mow";

    public override Tile Tile => new("Grass Raid", "blue guard", "yellow", "Aim");

    public override GameEntry Game => RediziVoviEnter.Instance;

    public override int Levels => Ways.Length;

    public override string[] Crew => ["blue guard", "blue guard", "blue guard"];

    public override string Cheer => "The castle is ours!";

    /// <summary>One wants to see them march in.</summary>
    public override float Farewell => 2.4f;

    public override LossText Loss => new("Oof!", "One more, and the castle was yours.", "Do the sum first: which gates pay?");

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
        var way = Ways[RediziVoviEnter.Instance.levelId - 1];
        Mow(player, [way[0], way[^1]]);
    }

    private static void Mow(GamePlayer player, Vector2[] way)
    {
        var controller = GrassRaidMain.instance!.gameController;
        player.Until(() => player.World.Find<DTACameraFollow>()!.Enabled, 5);
        for (var i = 1; i < way.Length && !controller.IsGameOver; i++)
        {
            // The picture goes up with the army.
            player.Until(() => controller.IsGameOver || Seen(i).Y > 130, 20, "a look at the next part of the way");
            if (!controller.IsGameOver) player.Drag(0.35f, Seen(i - 1), Seen(i));
        }

        player.Until(() => controller.IsGameOver, 30, "the end of the storm");

        Vector2 Seen(int point) => player.PointOf(new Vector3(way[point].X - 360, way[point].Y, 0));
    }
}
