/*
 * Presents the game in the client and can play it in three ways. Win, Lazy and Lose each give Race
 * a rule that picks a letter for the ground ahead. Race drags the stroke that Points makes of that
 * letter, and goes on until the race is over or time is up. After a defeat, Loss reads the
 * player's car and the ground before it to choose its words.
 */
using ZozovevaReved;

namespace Client.Games;

internal sealed class WheelsPage : GamePage
{
    /// <summary>
    /// Same order as the drivers in WheelsParts. A level's aixuhao counts from zero here, so it
    /// must be from 0 to 4.
    /// </summary>
    private static readonly string[] Rivals = ["punk", "grandmother", "postman", "clown", "king"];

    public override string Name => "wheels";

    public override string About => "what you draw becomes all four wheels, and each ground wants another shape";

    public override Tile Tile => new("Chalk Wheels", "soapbox", "teal", "Draw");

    public override GameEntry Game => ZozovevaRevedEnter.Instance;

    public WheelsPage()
    {
        Say(310180, "Draw a circle");
        Say(310181, "Larger wheels are faster");
    }

    public override int Levels => 12;

    /// <summary>
    /// Worked out at each reading, so the rival is that of the current level.
    /// </summary>
    public override string[] Crew => ["pilot", Rivals[LevelData.Of(ZozovevaRevedEnter.Instance.levelId).aixuhao], "spectators"];

    public override string Cheer => "First, on chalk!";

    public override LossText Loss
    {
        get
        {
            // Without a world or a car there is no ground to speak of, so the tip stays empty.
            // Past this check the world is known to exist.
            var car = Game.World?.Find<TireCreate>();
            if (car == null) return new("Second!", "He was there before you.", "");
            return new("Second!", car.IsStuck ? "These wheels got nowhere here." : "He was there before you.",
                TipFor(Game.World!.Find<CJManager>()!.GroundAt(car.Z + GroundTip.Ahead).Kind));
        }
    }

    /// <summary>Whoever is first.</summary>
    public override Transform? FindHero(World game, bool isWon) =>
        !isWon && game.Find<AILogic>() is { } rival && rival.Car != null ? rival.mankongzhi.Transform : FindPlayed(game);

    /// <summary>
    /// FindHero gives the rival after a defeat if he has a car, so the one in view has usually won.
    /// </summary>
    public override bool IsHeroGlad(bool isWon) => true;

    /// <summary>
    /// Null as long as the car has not been built, even if its component is there.
    /// </summary>
    public override Transform? FindPlayed(World game) => game.Find<TireCreate>() is { } car && car.Car != null ? car.mankongzhi.Transform : null;

    /// <summary>Looks what comes, and draws what it wants.</summary>
    protected override void Win(GamePlayer player) => Race(player, static kind => kind switch
    {
        GroundKind.Stairs or GroundKind.Crates => 'c',
        GroundKind.Water or GroundKind.Wall or GroundKind.Fly or GroundKind.Ice => 'b',
        GroundKind.Trampoline => 's',
        _ => 'o',
    }, redraws: true);

    /// <summary>A circle, and that is that.</summary>
    protected override void Lazy(GamePlayer player) => Race(player, static _ => 'o');

    /// <summary>A dot. But nobody is beaten in his first race, so there he gives up.</summary>
    protected override void Lose(GamePlayer player)
    {
        // Fails at once, without a race. On other levels the dot makes wheels too small to win
        // with.
        if (Game is ZozovevaRevedEnter { levelId: 1 }) Game.Fail();
        else Race(player, static _ => '.');
    }

    /// <summary>
    /// Runs for at most 90 seconds of the world's clock. The blank in drawn is a letter that no
    /// rule returns, so the first round always draws.
    /// </summary>
    private void Race(GamePlayer player, Func<GroundKind, char> shape, bool redraws = false)
    {
        var car = player.Find<TireCreate>();
        var scene = player.Find<CJManager>();
        var drawn = ' ';
        var pieces = 0;
        var start = player.World.Clock.Time;
        while (player.World.Clock.Time < start + 90 && Game.State() == GAME_STATE.PLAYING && scene.gametype == 0)
        {
            // Looks 2.2 ahead of the car, so that the new wheels are there before the ground is.
            var wanted = shape(scene.GroundAt(car.Z + 2.2f).Kind);
            // Waits while the shape still fits. With redraws it also draws the same shape again
            // when pieces are missing or the car is stuck; without, only another letter leads to a
            // new stroke. The wait lets the clock run on.
            if (wanted == drawn && (!redraws || Pieces() == pieces && !car.IsStuck))
            {
                player.Seconds(0.1f);
                continue;
            }

            player.Drag(0.5f, Points(drawn = wanted));
            // Counted after the stroke, since later rounds compare with the new wheels. Of the
            // front and the back wheel the smaller count is taken.
            pieces = Pieces();
        }

        // Fire makes them fewer.
        int Pieces() => Math.Min(car.FR[0].ChildCount, car.BR[0].ChildCount);
    }

    /// <summary>
    /// Over gorges one must have jumped well, and been quick before and after it. Whoever is beaten on a road may have round wheels: then he was
    /// too slow elsewhere.
    /// </summary>
    private static string TipFor(GroundKind kind) => kind switch
    {
        GroundKind.Trampoline => "Small wheels jump, large ones race.",
        GroundKind.Flat or GroundKind.Belt => "Round wheels for the road, new ones for all else.",
        _ => GroundTip.TipFor(kind) + ".",
    };

    /// <summary>
    /// Rings have one point more than steps, so the last falls on the first. In 'c' the radius is
    /// 150 for two points and 105 for the next two, which gives seven teeth in 28 steps. 'b' is a
    /// nearly flat stroke, 580 wide.
    /// </summary>
    private static Vector2[] Points(char shape)
    {
        const float Turn = MathF.Tau;
        var middle = new Vector2(360, 302);
        return shape switch
        {
            'c' => [.. Enumerable.Range(0, 29).Select(i => middle + At(i * Turn / 28) * (i % 4 < 2 ? 150 : 105))],
            'b' => [middle - new Vector2(290, 20), middle - new Vector2(150, 5), middle, middle + new Vector2(150, 5), middle + new Vector2(290, 20)],
            's' => [.. Enumerable.Range(0, 15).Select(i => middle + At(i * Turn / 14) * 60)],
            '.' => [.. Enumerable.Range(0, 9).Select(i => middle + At(i * Turn / 8) * 9)],
            _ => [.. Enumerable.Range(0, 25).Select(i => middle + At(i * Turn / 24) * 150)],
        };

        static Vector2 At(float angle) => new(MathF.Sin(angle), MathF.Cos(angle));
    }
}
