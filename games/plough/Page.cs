/*
 * Gives the plough game its texts, tile and level count, and drives it with a made-up finger in
 * three ways: to win, to idle and to lose. Loss texts are worked out from the running world when
 * they are read, through the shared Plough entry. The three ways differ in the lane they ask for;
 * Drive turns the gap between that lane and the plough into a finger position, which SimulaCar
 * reads back as an angle. FindLane plans the winning lane from the dangers that are in the world
 * at that moment.
 */
using VizezIdud;

namespace Client.Games;

internal sealed class PloughPage : GamePage
{
    public PloughPage() => Plough.lang_3006 = "Drag to steer";

    public override string Name => "plough";

    public override string About => "a great plough digs a village out of the snow, up to somebody who waits at the end";

    public override Tile Tile => new("Plough Party", "great plough", "blue", "Run");

    public override GameEntry Game => Plough;

    public override int Levels => 10;

    public override string[] Crew => ["penguin", Job?.Toy ?? "baker"];

    public override string Cheer => "The way is free!";

    public override LossText Loss => new("Stuck!", $"{MetersLeft} m before {Job?.Host ?? "the end"}.", Tip);

    /// <summary>One has seen them all cheer already.</summary>
    public override float Farewell => 0.6f;

    private static VizezIdudEnter Plough => VizezIdudEnter.Instance;

    private static Job? Job => Plough.World?.Find<LevelEnter>() is { } level ? level.Job : null;

    /// <summary>
    /// The first match wins, so the exact names come before the pattern for names that begin with
    /// "car". Without a plough, or with nothing hit yet, the name is empty and the last tip is
    /// given.
    /// </summary>
    private static string Tip => (Plough.World?.Find<SimulaCar>() is { } car ? car.crashedInto : "") switch
    {
        GameDefine.CARROT or GameDefine.STICK_NAME => "Carrots and icicles stand fast, too. Go round them.",
        GameDefine.SNOW_BALL => "Snowballs roll across the road. Go behind them.",
        ['c', 'a', 'r', ..] => "Cars come from the right. Cross on the left.",
        _ => "What wears a red sign stands fast. All else gives way.",
    };

    /// <summary>
    /// The goal is reckoned as the level's blocks plus two, so ten blocks put it at 12 *
    /// BLOCK_SIZE. Fractions are cut off and the result is held at 1 or more while there is a
    /// plough; without one it is 0.
    /// </summary>
    private static int MetersLeft => Plough.World?.Find<SimulaCar>() is { } car
        ? Math.Max(1, (int)((Plough._cfg!.getLevelCacheData(Plough.levelId - 1).Count + 2) * GameDefine.BLOCK_SIZE - car.Transform.Position.Z))
        : 0;

    public override Transform? FindHero(World game, bool isWon) => FindPlayed(game);

    public override Transform? FindPlayed(World game) => game.Find<SimulaCar>() is { } car ? car.passenger.Transform : null;

    /// <summary>Looks ahead, and goes where nothing stands fast.</summary>
    protected override void Win(GamePlayer player) => Drive(player, FindLane);

    /// <summary>The left lane is a good one.</summary>
    protected override void Lazy(GamePlayer player) => Drive(player, static _ => -Edge);

    /// <summary>Straight on.</summary>
    protected override void Lose(GamePlayer player) => Drive(player, static _ => 0);

    private const float Edge = 4.6f, BladeHalf = 2.9f;

    /// <summary>How far beside a snowman lies what he has thrown.</summary>
    private const float Throw = 0.6f;

    private void Drive(GamePlayer player, Func<SimulaCar, float> lane)
    {
        const float Middle = 360;
        var car = player.Find<SimulaCar>();
        var start = player.World.Clock.Time;
        player.Follow(() =>
        {
            // Where the finger comes down is straight on.
            var angle = player.World.Clock.Time > start + 0.1f ? Math.Clamp((lane(car) - car.Transform.Position.X) * 22, -car.maxAngle, car.maxAngle) : 0;
            // The inverse of SimulaCar.FindAngle: with the default 30 degrees and a range of 200,
            // one metre aside asks for 22 degrees, and the finger goes about 147 from the middle.
            return new(Middle + angle * car.dragRang / car.maxAngle, 900);
        },
            () => Game.State() != GAME_STATE.PLAYING || car.isBrake || car.isCrash, 120);
    }

    /// <summary>The best way through all that he sees stand fast, or come: metre by metre, from its end back to the plough.</summary>
    private static float FindLane(SimulaCar car)
    {
        const int Lanes = 21, Sight = 48, Soon = 3;
        const float Width = 2 * Edge / (Lanes - 1);
        var place = car.Transform.Position;
        // An icicle turns from kinematic to dynamic when it drops, so solid things are also picked
        // by name. Half the blade is added to half the danger, which lets the search treat the
        // plough as a point.
        var dangers = car.World.FindAll<Body3D>().Where(body => body.Object != car.Object && body.Transform.Position.Z - place.Z is > -3 and < Sight + 6
            && (body.Kind == BodyKind.Kinematic || body.Object.Name is GameDefine.STICK_NAME or GameDefine.SNOW_BALL or GameDefine.CARROT))
            .Select(static body => (Body: body, At: body.Transform.Position, Half: body.Get<Collider>()!.Bounds.Size.X / 2 + BladeHalf
            + (body.Get<SnowManAttack>() is null ? 0 : Throw))).ToArray();
        var costs = new float[Lanes];
        var next = new int[Sight, Lanes];
        // Going backwards, the costs of the metre beyond are known before a lane is chosen. A
        // change of lane costs 0.1, and a tie keeps the lane.
        for (var way = Sight - 1; way >= 0; way--)
        {
            var before = costs;
            costs = new float[Lanes];
            for (var lane = 0; lane < Lanes; lane++)
            {
                var best = lane;
                foreach (var other in new[] { lane - 1, lane + 1 })
                    if (other is >= 0 and < Lanes && before[other] + 0.1f < before[best]) best = other;
                next[way, lane] = best;
                costs[lane] = before[best] + (best == lane ? 0 : 0.1f);
            }

            foreach (var (body, at, half) in dangers)
            {
                // A standing danger 20 m off costs 0.3 in its lanes for metres 0 to 14, and 100
                // for metres 15 to 22. Moving ones are placed where they will be when the plough
                // gets there.
                var ahead = at.Z - place.Z - way;
                if (ahead is < -2 or > 25) continue;
                // Straight before it one would rather be elsewhere soon.
                var (x, cost) = ahead > 5 ? (PlaceAfter(body, at.X, (way + ahead - 4) / car.power), 0.3f) : (PlaceAfter(body, at.X, way / car.power), 100);
                for (var lane = 0; lane < Lanes; lane++)
                    if (MathF.Abs(lane * Width - Edge - x) < half) costs[lane] += cost;
            }
        }

        // From x = 0 this is lane 10 of 0 to 20. Three steps of the plan move the goal by three
        // lanes at most, 1.38 m.
        var goal = Math.Clamp((int)MathF.Round((place.X + Edge) / Width), 0, Lanes - 1);
        for (var way = 0; way < Soon; way++) goal = next[way, goal];
        return goal * Width - Edge;
    }

    private static float PlaceAfter(Body3D body, float x, float seconds) =>
        body.GetAbove<EmitSnowBall>() is { } ball ? ball.PlaceAfter(seconds) : body.Object.Name is "car4" or "car5" or "car6"
            ? x - GameDefine.EMIT_CAR_E_SPEED * seconds : x;
}
