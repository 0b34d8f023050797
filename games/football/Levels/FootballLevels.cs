/*
 * Builds the whole football scene in code: goal, ball, zones round the pitch, three grounds,
 * pools, aiming aids, panels and set pieces. Game runs once from top to bottom and hands what one
 * helper returns to the components that need it, so the goal and ball come before the net and
 * GlobalObject, and the aim before LoadLevel. The goal line crosses the pitch at z = Line, with
 * the shooter on the smaller z and the netting on the larger. Posts, zones, seats and markings are
 * derived from the constants below, so changing one of those moves them together.
 */
using ZodeRivizaze;

namespace Content.FootballGame;

/// <summary>The ground with one goal, to which all set pieces are put.</summary>
public static class FootballLevels
{
    /// <summary>Toys are 2 high, footballers 1.6.</summary>
    private const float Size = 0.8f;

    /// <summary>Of the goal: where its line is, how much larger it is than its toy, and half of its opening.</summary>
    private const float Line = 11.9f * Size, GoalSize = 1.55f * Size, Half = 1.5f * GoalSize;

    /// <summary>
    /// Height of the crossbar: with GoalSize = 1.55 * 0.8 = 1.24 this gives 1.9 * 1.24 = 2.356. By
    /// the same scale Half is 1.86, and Line is 9.52.
    /// </summary>
    private const float Bar = 1.9f * GoalSize;

    [Scene("divivezeri/zoderivizaze/prefab/levelcomponents/minizoderivizazegame.prefab")]
    public static void Game(Place game)
    {
        var goal = Goal(game);
        var ball = Ball(game);
        game.With<GlobalObject>(all => (all.Football, all.Goal) = (ball, goal));
        // GoalNet sits deep under the goal's model, so it is looked up from the goal; it can only
        // get its ball here, once both have been built.
        goal.GetBelow<GoalNet>(true)!.Ball = ball.Get<Body3D>();
        Bounds(game);
        var places = Places(game);
        var people = game.Group("People");
        Pools(game);
        var aim = Aim(game);
        var pieces = game.Group("Match");
        game.With<LoadLevel>(levels =>
        {
            levels.InFieldPlayer = FootballPeople.Footballer(people);
            levels.PlayerGoalKeeper = FootballPeople.Keeper(people);
            levels.shootBallController = aim;
            levels.isReadPrefabs = true;
            var shelf = game.Group("Set pieces").Hidden().Object.Transform;
            // Make returns one object for each entry of Piece.All, in the same order, so i finds
            // the situation that belongs to the object. The same order goes into levels.prefabs.
            foreach (var (i, piece) in FootballSketches.Make(Line).Index())
            {
                piece.Transform.SetParent(shelf);
                // Situations are written with their goal at z = Far, while the real goal is at
                // Line, so the props are moved by the difference. For Far = 9 that is 9.52 - 9 =
                // 0.52, and a gate written at 7.2 ends up at 7.72. FootballSketches.Draw moves the
                // people by the same amount; change both or neither. The props hang under the
                // piece, and so go with it.
                Piece.All[i].Props?.Invoke(game.Of(piece).Group("Props").At(0, 0, Line - Piece.All[i].Far));
                levels.prefabs.Add(piece);
            }
        });
        var song = game.Song("stadium").Object.Get<SoundSource>();
        game.Group("Breath").With<Suspense>().With<HeldBreath>(breath => (breath.Pale, breath.Music) = ([places.Transform, goal.Transform], song));
        game.With<ZodeRivizazeLevelEnter>(enter =>
        {
            enter.userModels = places;
            // This group is still empty here: the set pieces themselves lie on the hidden shelf
            // above.
            enter.allGamesPrefabsTran = pieces.Object.Transform;
            enter.objectRoot = game.Object.Transform;
            enter.uiManager = FootballPanels.Make(game, Dance(game), Confetti(game));
        });
    }

    /// <summary>
    /// Puts the visible model and the solid parts side by side. The model is scaled by GoalSize,
    /// but posts, zone and points hang on the unscaled group, which is why Half and Bar already
    /// contain that scale.
    /// </summary>
    private static Goal Goal(Place game)
    {
        var goal = game.Group("Goal").At(0, 0, Line);
        var model = goal.Put("toys/open goal").Turned(180).Sized(GoalSize);
        // The net lives inside the scaled model, so the ball's seen radius is divided by that
        // scale: 0.29 / 1.24 = 0.234.
        model.Group("Net").At(0, 0, -1).Turned(0, 16).With<GoalNet>(net => net.BallRadius = 0.29f / GoalSize);
        foreach (var side in new[] { -1, 1 })
        {
            Wood("Post", side * Half, Bar / 2, 0, new(0.16f, Bar, 0.16f), 0.55f);
            // Side nets reach from 0.1 to 1.3 behind the line (0.7 with half of 1.2 to each side),
            // the roof from 0.1 to 0.9, so neither sticks out before the posts.
            Wood("Side net", side * Half, Bar / 2, 0.7f, new(0.06f, Bar, 1.2f), 0);
        }

        Wood("Bar", 0, Bar, 0, new(2 * Half + 0.16f, 0.16f, 0.16f), 0.55f);
        Wood("Roof", 0, Bar, 0.5f, new(2 * Half, 0.06f, 0.8f), 0);
        // The scoring zone begins only 0.5 behind the line (0.9 - 0.4) and ends at 1.3. It is 0.3
        // narrower than the opening and reaches up to about 2.21, below the bar at 2.356, so a
        // ball that merely touches the frame from the front is not in it.
        var area = goal.Group("Area").At(0, 0.279f, 0.9f)
            .Zone(new(2 * Half - 0.3f, Bar - 0.2f, 0.8f), new(0, 0.85f, 0))
            .With<GoalTrigger>().Part<GoalArea>();
        return goal.Part<Goal>(made =>
        {
            made.goalArea = area;
            made._shotTargetReferencePoint = Point("Middle", 0, Bar / 2);
            // The corners lie on the line itself and on the middle of posts and bar, so the mouth
            // they span is half a post wider on each side than the free opening.
            made._goalMouth = new()
            {
                _pointBottomLeft = Point("Bottom left", -Half, 0), _pointBottomRight = Point("Bottom right", Half, 0),
                _pointTopLeft = Point("Top left", -Half, Bar), _pointTopRight = Point("Top right", Half, Bar),
            };
        });

        Transform Point(string name, float x, float y) => goal.Group(name).At(x, y, 0).Object.Transform;

        // Centre and size are in the goal's own measure; a post is therefore put at half its
        // height to stand on the ground.
        void Wood(string name, float x, float y, float z, Vector3 size, float bounce) =>
            goal.Group(name).At(x, y, z).With<BoxCollider>(box => (box.Size, box.Surface) = (size, new(0.3f, bounce)));
    }

    private static Football Ball(Place game)
    {
        // The ball is shown larger than it is: 0.29 to the eye, but 0.2 for collisions. It starts
        // at height 0.2, so that its collider just touches the ground. The goal's net uses the
        // same 0.29, and the sketches lift their ball by the same 0.2.
        const float seen = 0.29f;
        var ball = game.Group("Ball").At(0, 0.2f, 0);
        var look = ball.Put("toys/match ball").Sized(seen / 0.3f).With<BlobShadow>(spot => spot.Radius = 0.4f);
        ball.With<SphereCollider>(round => (round.Radius, round.Surface) = (0.2f, new(0.5f, 0.62f) { BounceMixing = Mixing.Most }));
        ball.With<Body3D>(body =>
        {
            body.Mass = 0.43f;
            body.Drag = 0.06f;
            body.SpinDrag = 0.5f;
            // A hard shot can travel farther in one physics step than a post (0.16) or a net
            // (0.06) is thick; continuous detection keeps it from jumping through them.
            body.Detection = Detection.Continuous;
        });
        ball.With<TrailRenderer>(trail =>
        {
            trail.Seconds = 0.32f;
            trail.Look.StartWidth = 0.34f;
            trail.Look.StartColor = Color.White.Fade(0.55f);
            trail.Look.EndColor = Color.White.Fade(0);
        });
        return ball.Part<Football>(made =>
        {
            // Found on the ball itself, so the trail has to be added before this part.
            made.trailRenderer = ball.Object.Get<TrailRenderer>();
            made.Look = look.Object.Transform;
            made.LookSize = seen;
        });
    }

    /// <summary>Beside and behind the pitch, and over the goal.</summary>
    private static void Bounds(Place game)
    {
        Out("Left", -9.6f, 3, 0, new(2, 12, 60));
        Out("Right", 9.6f, 3, 0, new(2, 12, 60));
        Out("Back", 0, 3, -14, new(24, 12, 2));
        // Together with the zone over the goal these two frame the mouth. Each is 8 wide round
        // 6.16, so it begins at x = 2.16, just 0.3 outside the middle of the post, and at 0.6
        // behind the line.
        Out("Beside", -Half - 4.3f, 3, Line + 1.6f, new(8, 8, 2));
        Out("Beside", Half + 4.3f, 3, Line + 1.6f, new(8, 8, 2));
        // Its lower edge is 0.4 above the bar (4.4 less half of 8), at 2.756. It reaches to x =
        // 2.26 on both sides and so overlaps the side zones by 0.1, which leaves no gap at the
        // corners.
        Out("Over", 0, Bar + 4.4f, Line + 1.4f, new(2 * Half + 0.8f, 8, 2));
        Out("Behind", 0, 3, Line + 3.6f, new(24, 14, 1.4f));

        void Out(string name, float x, float y, float z, Vector3 size) =>
            game.Group($"Out {name}").At(x, y, z).Zone(size).With<OutOfBounds>();
    }

    /// <summary>
    /// Makes the grounds in a fixed order that the rest relies on: the first one, the stadium,
    /// alone gets stands and seats, and LastLevels gives bounds for all but the final ground.
    /// </summary>
    private static UserModels Places(Place game)
    {
        var all = game.Group("Places");
        var places = new[] { "stadium", "castle yard", "peaks" }.Select(name =>
        {
            var place = all.Group(name);
            // Between the snow heaps one can also shoot from the side.
            place.Ground(name).Sized(name == "peaks" ? 1.3f : Size);
            Lines(place, name);
            return place;
        }).ToArray();
        for (var i = 0; i < 5; i++) places[0].Put("toys/full stand").At((i - 2) * 6 * Size, 0.1f, 15.1f * Size).Turned(180).Sized(1.2f * Size);
        var seats = places[0].Group("Seats");
        seats.With<PointArray>(points =>
        {
            // Ten seats, as many as the spectator pool holds. Even i goes left and odd i right,
            // and each pair sits 0.95 farther out, every second pair 0.2 farther back. So i = 3
            // gives side 1 and away 1: x = 1.86 + 1 + 0.95 = 3.81, z = 9.52 + 0.55 + 0.2 = 10.27.
            for (var i = 0; i < 10; i++)
            {
                var side = i % 2 * 2 - 1;
                var away = i / 2;
                points.points.Add(seats.Group("Seat").At(side * (Half + 1 + away * 0.95f), 0, Line + 0.55f + away % 2 * 0.2f)
                    .Turned(180 + side * 8).Object.Transform);
            }
        });
        return all.Part<UserModels>(models => (models.senceBgs, models.LastLevels) = ([.. places.Select(place => place.Object)], [4, 7]));
    }

    /// <summary>
    /// Draws the box before the goal on every ground; lawn, stripes and outer lines are added only
    /// where the ground is not the stadium. The layers lie at 0.012, 0.018 and 0.025, because
    /// surfaces at one height would flicker through each other.
    /// </summary>
    private static void Lines(Place place, string name)
    {
        const float out_ = 5 * Size, deep = 5.3f * Size, height = 0.025f, width = 0.11f;
        var lines = new Paving();
        var side = 8.9f * Size;
        if (name != "stadium")
        {
            var (lawn, stripe) = name == "peaks" ? (Color.Rgb(0xA9DEB0), Color.Rgb(0x97D3A4)) : (Color.Rgb(0x9AD873), Color.Rgb(0x88CB66));
            lines.Area(-side - 0.6f, -22, side + 0.6f, Line + 0.5f, 0.012f, lawn);
            // Stripes are 2.4 deep with equal gaps. Stopping at Line - 2 keeps the last one on the
            // lawn: a stripe begins before 7.52 and so ends before 9.92, while the lawn ends at
            // 10.02. Here the last runs from 6.8 to 9.2.
            for (var z = -22f; z < Line - 2; z += 4.8f) lines.Area(-side - 0.6f, z, side + 0.6f, z + 2.4f, 0.018f, stripe);
            lines.Band(width, height, Color.White, (-side, Line), (side, Line)).Band(width, height, Color.White, (-side, -22), (-side, Line))
                .Band(width, height, Color.White, (side, -22), (side, Line));
        }

        lines.Band(width, height, Color.White, (-out_, Line), (-out_, Line - deep)).Band(width, height, Color.White, (out_, Line), (out_, Line - deep))
            .Band(width, height, Color.White, (-out_, Line - deep), (out_, Line - deep));
        lines.On(place.Group("Lines"));
    }

    private static void Pools(Place game)
    {
        var shelf = game.Group("Pools");
        // The templates hang in a hidden group so that they are not seen themselves; the pools'
        // parent is the visible shelf instead.
        var templates = game.Group("Lent").Hidden();
        shelf.With<PoolMananger>(pools =>
        {
            pools.parent = shelf.Object.Transform;
            pools.pools =
            [
                new() { tag = "FootballSpectator", size = 10, prefab = FootballPeople.Fan(templates).Object },
                new() { tag = "Confetti", size = 5, prefab = templates.Burst("confetti").Object },
                new() { tag = "Angry", size = 3, prefab = FootballPeople.Face(templates, "rage", "enemy") },
                new() { tag = "Teary", size = 3, prefab = FootballPeople.Face(templates, "frown", "player") },
                new() { tag = "Shocked", size = 3, prefab = FootballPeople.Face(templates, "smile", "marigold") },
            ];
        });
        game.Group("Sounds").With<MusicManager>(sounds =>
            sounds.clips = [.. new[] { "tap 2", "ball kick", "ball pass", "oh", "whistle end" }.Select(game.SoundOf)]);
    }

    private static ShootBallController Aim(Place game)
    {
        var aim = game.Group("Aim");
        var finger = aim.Group("Finger").With<TrailRenderer>(trail =>
        {
            trail.Seconds = 2;
            trail.IsFlat = true;
            trail.Step = 0.2f;
            trail.Look.Width = 0.2f;
            trail.Look.Color = Color.Rgb(0xFFE97A, 0.4f);
            trail.Look.IsRound = true;
        }).Part<DrawTrailLine>();
        var flight = aim.Group("Flight").Hidden();
        // The order of this list matters twice: lines[0] to lines[2] are handed to FlightLine by
        // position below, and the place in the list sets the drawing order, shadow first and white
        // core last. Each line gets wider towards its end.
        var lines = new[] { ("Shadow", 0.2f, 0.3f, Color.Rgb(0x3B2A63, 0.28f)), ("Shine", 0.36f, 0.66f, Color.Rgb(0xFFE97A, 0.45f)),
            ("Core", 0.17f, 0.32f, Color.White) }.Select((line, i) =>
            flight.Group(line.Item1).Part<LineRenderer>(shown =>
            {
                shown.Look.StartWidth = line.Item2;
                shown.Look.EndWidth = line.Item3;
                shown.Look.Color = line.Item4;
                shown.Order = i + 1;
            })).ToArray();
        var line = flight.Part<FlightLine>(made =>
        {
            made.Shadow = lines[0];
            made.Shine = lines[1];
            made.Core = lines[2];
        });

        var fan = aim.Group("Fan").Hidden();
        var dots = fan.Group("Dots");
        for (var i = 0; i < 4; i++) dots.Flat("skin/hint/dot").At(0, -1.1f - i * 0.4f, 0).Sized(0.9f);
        fan.With<MeshRenderer>(area =>
        {
            var look = new Material("fan") { Queue = Material.Queues.Clear, Blending = Blending.Alpha, WritesDepth = false, IsTwoSided = true,
                Color = Color.Rgb(0xE8473F) };
            // 120 degrees is the full width of the fan, the 60 to each side of his look that Piece
            // allows the shooter. Change the two together.
            foreach (var (name, value) in new[] { ("_Alpha", 0.1f), ("_DeltaAngle", 120f), ("_RaderLengthRate", 0.98f), ("_RaderInsideLengthRate", 0.12f) })
                look.Values.Set(name, value);
            area.Mesh = Square(3.2f);
            area.Material = look;
            area.CastsShadow = false;
        });
        return aim.Part<ShootBallController>(made =>
        {
            made.drawTrailLine = finger;
            made.flight = line;
            // ScanAnim goes on the same object as the fan's renderer, which must already have its
            // mesh and material.
            made.scanAnim = fan.Part<ScanAnim>();
            made.raduis = 1.6f;
        });
    }

    /// <summary>
    /// A flat square in x and y, 2 * half wide: 6.4 for the fan. Corners of -1 and 1 become texture
    /// coordinates 0 and 1 through (x + 1) / 2, so the middle of the square is (0.5, 0.5).
    /// </summary>
    private static Mesh Square(float half)
    {
        var square = new Mesh { Name = "Fan" };
        foreach (var (x, y) in new[] { (-1, -1), (-1, 1), (1, 1), (1, -1) })
        {
            square.Positions.Add(new(x * half, y * half, 0));
            square.Normals.Add(-Vector3.UnitZ);
            square.Colors.Add(uint.MaxValue);
            square.Uvs.Add(new((x + 1) / 2f, (y + 1) / 2f));
        }

        // Both triangles share the diagonal from corner 0 to corner 2, so the corners above must
        // stay in their order round the square.
        square.Triangles.AddRange([0, 1, 2, 0, 2, 3]);
        return square;
    }

    private static DancePoints Dance(Place game)
    {
        var dance = game.Group("Dance");
        var eye = dance.Group("View").At(0, 3.6f * Size, -5.8f * Size).Turned(0, 11).Object.Transform;
        var rain = dance.Put("effects/confetti").At(0, 4.2f, 4).Hidden();
        (float X, float Z, float Turn)[] places = [(0.1f, 1.1f, 186), (2, 4.6f, 205), (-2, 5, 160), (3, 7, 200)];
        dance.With<PointArray>(points =>
            points.points.AddRange(places.Select(place => dance.Group("Place").At(place.X * Size, 0, place.Z * Size).Turned(place.Turn).Object.Transform)));
        return dance.Part<DancePoints>(made => (made.cameraTran, made.confettShowerRain) = (eye, rain.Object));
    }

    private static Coinfetti Confetti(Place game)
    {
        var bursts = game.Group("Bursts");
        return bursts.Part<Coinfetti>(made =>
        {
            // The middle comes first, then the outer pair, then the inner one; the list keeps this
            // order.
            foreach (var x in new[] { 0, -2.4f, 2.4f, -1.3f, 1.3f }) made.points.Add(bursts.Group("Burst").At(x, 1.8f, 3.4f).Object.Transform);
        });
    }
}
