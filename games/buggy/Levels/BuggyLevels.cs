/*
 * Builds the scene of a race level from its entry in BuggyTables.Courses. Build walks the
 * stretches in order with a running place and heading, lays road, ramps, canals, snow or bends
 * there, sets out the things listed for each stretch, and moves on to where the next one begins.
 * On the way it gathers points along the road and the rectangles of sunken zones. AddLand needs
 * both complete, so it comes after the finish: it cuts the soil around the zones and keeps scenery
 * off the road.
 */
using PartsRace;
using static Toys.Palette;

namespace Content.BuggyGame;

/// <summary>Courses of straights and bends, and all that lies on them. A vehicle is four units wide.</summary>
public static partial class BuggyLevels
{
    private const string Folder = "divivezeri/partsrace/prefab/";

    /// <summary>From the middle of the road to its edge.</summary>
    private const float Half = 8;

    /// <summary>Of the bends, as one drives them.</summary>
    private const float Bend = 30.56f;

    /// <summary>Pieces of road are about that long.</summary>
    private const float PieceLength = 30;

    /// <summary>
    /// How far the floor of a canal or snow field lies below the road. Slopes, walls, soil and the
    /// height of things in there all depend on it.
    /// </summary>
    private const float Bed = 2.4f;

    /// <summary>The plans are written for slower legs.</summary>
    private const float Stretched = 1.3f;

    private static readonly Color Asphalt = Color.Rgb(0x8C7CAE), Light = Color.Rgb(0xA394C4), Line = Color.Rgb(0xE6DCCB), Curb = Color.Rgb(0xCB4B45);

    /// <summary>
    /// The number in the path and the one handed to Build must agree; Build takes the course at
    /// number - 1, as the table counts from 0.
    /// </summary>
    [Scene(Folder + "levels/level1.prefab")] public static void Level1(Place root) => Build(root, 1);
    [Scene(Folder + "levels/level2.prefab")] public static void Level2(Place root) => Build(root, 2);
    [Scene(Folder + "levels/level3.prefab")] public static void Level3(Place root) => Build(root, 3);
    [Scene(Folder + "levels/level4.prefab")] public static void Level4(Place root) => Build(root, 4);
    [Scene(Folder + "levels/level5.prefab")] public static void Level5(Place root) => Build(root, 5);
    [Scene(Folder + "levels/level6.prefab")] public static void Level6(Place root) => Build(root, 6);
    [Scene(Folder + "levels/level7.prefab")] public static void Level7(Place root) => Build(root, 7);
    [Scene(Folder + "levels/level8.prefab")] public static void Level8(Place root) => Build(root, 8);
    [Scene(Folder + "levels/level9.prefab")] public static void Level9(Place root) => Build(root, 9);
    [Scene(Folder + "levels/level10.prefab")] public static void Level10(Place root) => Build(root, 10);

    private static void Build(Place root, int number)
    {
        var course = BuggyTables.Courses[number - 1];
        var roads = root.Group("Roads");
        var at = Vector3.Zero;
        var yaw = 0f;
        var places = new List<Vector3>();
        var zones = new List<(Vector3 Low, Vector3 High)>();
        // The run-up: 40 units around z = -20, so it ends at 0 where the first stretch begins. The
        // start at z = -8 stands on it.
        Straight(Piece(roads, new(0, 0, -20), 0), 40, 20);
        // Invariant of the loop: at is the middle of the road where the stretch begins, and yaw
        // its heading in degrees, a multiple of 90. Each case has to leave length set, or move
        // both itself as a corner does.
        foreach (var stretch in course.Way)
        {
            var way = root.Group(stretch.GetType().Name).Turned(yaw);
            way.Object.Transform.LocalPosition = at;
            var length = 0f;
            switch (stretch)
            {
                case Road(var long_, _):
                    length = long_ * Stretched;
                    Straights(roads, at, yaw, length);
                    break;
                case Ridge(var narrow, _):
                    length = narrow * Stretched;
                    Straights(roads, at, yaw, length, isOpen: true);
                    // Reaches from 18 to 10 below the road and 15 units past both ends, so that
                    // whoever drops off the unwalled ridge on a slant still meets it.
                    way.Group("Abyss").At(0, -14, length / 2).Zone(new(90, 8, length + 30))
                        .With<DeathTrigger>();
                    break;
                case Ramp(var jump, _):
                    length = jump;
                    Straights(roads, at, yaw, length);
                    AddRamp(way);
                    break;
                case Canal(var wet, _):
                    length = wet;
                    AddZone(roads, way, at, yaw, length, isWater: true);
                    break;
                case SnowField(var white, _):
                    length = white;
                    AddZone(roads, way, at, yaw, length, isWater: false);
                    break;
                case Corner(var side):
                    AddCorner(roads, way, at, yaw, side);
                    var turn = side == TurnAroundType.Left ? -1 : 1;
                    // Four points on the bend, at 0, 30, 60 and 90 degrees, so that scenery keeps
                    // clear of the curve and not only of its ends.
                    for (var i = 0; i <= 3; i++) places.Add(at + Vector3.Transform(Arc(i / 3f, turn, Bend), Rotation.FromEuler(0, yaw, 0)));
                    // Must come before yaw changes, as the arc is measured in the heading in which
                    // one enters. A right turn from heading 0 moves the place by (30.56, 0,
                    // 30.56).
                    at += Vector3.Transform(Arc(1, turn, Bend), Rotation.FromEuler(0, yaw, 0));
                    yaw += turn * 90;
                    // Skips the rest of the loop: a corner takes no things, and its place has been
                    // moved already.
                    continue;
            }

            // Each thing is written name:x@z, with x from the middle of the road and z from the
            // start of the stretch. An empty text gives none. With a rival, a part at x = 1 gets
            // its double at 5.5 and one at x = 5 at -5, both 7 units further on.
            foreach (var thing in stretch.Things.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                var parts = thing.Split(':', '@');
                var isSunk = stretch is Canal or SnowField;
                var x = float.Parse(parts[1]);
                // Roads and ridges are lengthened, so places on them grow by the same factor: 20
                // becomes 26. The other stretches keep their written length.
                var z = float.Parse(parts[2]) * (stretch is Road or Ridge ? Stretched : 1);
                // The last value is true while the road runs along the x axis, after an odd number
                // of quarter turns.
                Add(way, parts[0], x, isSunk ? -Bed : 0, z, MathF.Abs(yaw % 180) == 90);
                // What the rival takes is gone, so there is one for each.
                if (course.Rival is not null && IsPart(parts[0])) Add(way, parts[0], MathF.Abs(x) < 2 ? x + 4.5f : -x, 0, z + 7, false);
            }

            var ahead = Vector3.Transform(Vector3.UnitZ, Rotation.FromEuler(0, yaw, 0));
            if (stretch is Canal or SnowField)
            {
                var end = at + ahead * length;
                // Sideways to the road. This works as roads only run along x or z: a canal of 40
                // from the origin along z gives x from -10 to 10 and z from 0 to 40.
                var aside = new Vector3(MathF.Abs(ahead.Z), 0, MathF.Abs(ahead.X)) * (Half + 2);
                zones.Add((Vector3.Min(at, end) - aside, Vector3.Max(at, end) + aside));
            }

            // A point every 14 units, close enough for AddLand to test distances against points
            // instead of lines.
            for (var z = 0f; z < length; z += 14) places.Add(at + ahead * z);
            at += ahead * length;
        }

        AddFinish(root.Group("Finish").Turned(yaw), at, roads, yaw);
        for (var z = 0f; z < 60; z += 14) places.Add(at + Vector3.Transform(new(0, 0, z), Rotation.FromEuler(0, yaw, 0)));
        AddLand(root, course.Land, places, zones, number);
        // The places of player and rival are set side by side with the rival a little ahead;
        // IsAiLevel follows from whether the course names one.
        root.Sings(course.Land.Song).With<Level>(level =>
        {
            level.startTran = root.Group("Start").At(0, 0, -8).Object.Transform;
            level.IsAiLevel = course.Rival is not null;
            level.playPos = new(-1.5f, 0, -2);
            level.aiPos = new(4.2f, 0, 5);
        });
        root.Group("Signs").With<Kit.GameSigns>(signs =>
        {
            signs.Level = $"{number} · {course.Name}";
            signs.Goal = course.Thought;
            signs.Hint = number == 1 ? "Drag to steer" : "";
        });
    }

    /// <summary>On the way round a corner.</summary>
    private static Vector3 Arc(float share, int turn, float radius)
    {
        // A quarter circle that leaves the origin along z. Share 0 is the origin and share 1 is
        // (turn * radius, 0, radius); halfway round a right bend of 30.56 it is about (8.95, 0,
        // 21.61).
        var (sin, cos) = MathF.SinCos(share * MathF.PI / 2);
        return new(turn * radius * (1 - cos), 0, radius * sin);
    }

    private static Place Piece(Place roads, Vector3 at, float yaw)
    {
        var piece = roads.Group("Piece").Turned(yaw);
        piece.Object.Transform.LocalPosition = at;
        piece.Object.Layer = LayerDefine.LAYER_TERRAIN;
        return piece;
    }

    private static void Straights(Place roads, Vector3 at, float yaw, float length, bool isOpen = false, float depth = 0)
    {
        // Divides the length evenly instead of leaving a short rest: 100 gives three pieces of
        // 33.3. Anything too short for one piece still gets one.
        var count = Math.Max(1, (int)MathF.Round(length / PieceLength));
        var each = length / count;
        for (var i = 0; i < count; i++)
            Straight(Piece(roads, at + Vector3.Transform(new(0, -depth, (i + 0.5f) * each), Rotation.FromEuler(0, yaw, 0)), yaw), each, each / 2, isOpen,
                depth > 0);
    }

    /// <param name="behind">From its middle back to where it begins.</param>
    private static void Straight(Place piece, float length, float behind, bool isOpen = false, bool isSunk = false)
    {
        // Where the middle of the stretch lies as seen from the piece. It is 0 when behind is half
        // the length, and then floor and paving reach equally far both ways.
        var middle = length / 2 - behind;
        // Two thick and centred at -1, so its top is at height 0, where vehicles drive. It is one
        // unit wider than the road on each side, for the curb.
        Solid(piece, "Floor", new(0, -1, middle), new(2 * Half + 2, 2, length));
        if (!isOpen)
            foreach (var (name, x) in new[] { ("Left Wall", -Half - 1.5f), ("Right Wall", Half + 1.5f) })
                Solid(piece, name, new(x, isSunk ? 3 : 1.5f, middle), new(1, isSunk ? 9 : 5, length));
        // A sunken piece gets no paving, since AddZone gives it a bed and a surface. Its walls are
        // higher, so that they still stand 5.1 above the road after being lowered by 2.4.
        if (isSunk) return;
        var paving = new Paving();
        var near = -behind;
        var far = length - behind;
        // The layers lie a few hundredths apart, line, asphalt, arrows, curb from low to high, so
        // that no two share a height and flicker. Of the line only the outer unit on each side
        // stays visible.
        paving.Area(-Half - 1, near, Half + 1, far, 0.05f, Line).Area(-Half, near, Half, far, 0.08f, Asphalt);
        for (var z = near; z < far - 0.5f; z += 4)
            foreach (var side in new[] { -Half - 0.5f, Half + 0.5f }) paving.Area(side - 0.5f, z, side + 0.5f, MathF.Min(z + 2, far), 0.12f, Curb);
        // An arrow is 3.6 long, and none begins within the last 4 units, so none sticks out over
        // the end of its piece.
        for (var z = near + 1; z < far - 4; z += 7.5f) Chevron(paving, 0, z);
        paving.On(piece.Group("Road"));
    }

    private static void Chevron(Paving paving, float x, float z)
    {
        // The two halves meet at x and name their corners in the same sense of rotation, so both
        // face the same way, up.
        paving.Fan(0.11f, Light, (x - 2, z), (x - 2, z + 1.6f), (x, z + 3.6f), (x, z + 2));
        paving.Fan(0.11f, Light, (x, z + 2), (x, z + 3.6f), (x + 2, z + 1.6f), (x + 2, z));
    }

    private static void Solid(Place piece, string name, Vector3 at, Vector3 size)
    {
        var solid = piece.Group(name).At(at.X, at.Y, at.Z).Box(size);
        solid.Object.Layer = LayerDefine.LAYER_TERRAIN;
    }

    private static void AddCorner(Place roads, Place way, Vector3 at, float yaw, TurnAroundType side)
    {
        var turn = side == TurnAroundType.Left ? -1 : 1;
        // The piece sits at the middle of the arc, not at the start of the corner. Everything put
        // into it is therefore worked out from the start and then shifted by back.
        var piece = Piece(roads, at + Vector3.Transform(Arc(0.5f, turn, Bend), Rotation.FromEuler(0, yaw, 0)), yaw);
        var back = Arc(0.5f, turn, Bend);
        const float Wide = Bend + Half + 1;
        // A square from the outer edge of the road to the centre of the bend: for a right turn x
        // from -9 to 30.56 and z from 0 to 39.56, before the shift.
        Solid(piece, "Floor", new Vector3(turn * (Bend - Half - 1) / 2, -1, Wide / 2) - back, new(Wide, 2, Wide));
        const int Steps = 24;
        var paving = new Paving();
        for (var i = 0; i < Steps; i++)
        {
            Sector(i, -Half - 1, Half + 1, 0.05f, Line);
            Sector(i, -Half, Half, 0.08f, Asphalt);
            // Curbs only on even steps, which gives the same broken band as on straights.
            if (i % 2 != 0) continue;
            Sector(i, -Half - 1, -Half, 0.12f, Curb);
            Sector(i, Half, Half + 1, 0.12f, Curb);
        }

        paving.On(piece.Group("Road"));
        // One sees early where it goes.
        for (var i = 1; i < 5; i++)
        {
            // An arc with a larger radius also starts at the origin, so its centre lies further
            // out. Taking off the extra radius brings it back to the centre of the bend, and the
            // arrows stand 3.4 units outside the road's edge all the way round.
            var place = Arc(i / 5f, turn, Bend + Half + 3.4f) - new Vector3(turn * (Half + 3.4f), 0, 0) - back;
            // Seen from its back it points to the right.
            piece.Put("toys/turn arrow").At(place.X, 0, place.Z).Turned((turn < 0 ? 180 : 0) + turn * 18 * i).Sized(2.2f);
        }

        // Lies across the road right where the bend begins and passes on the side to turn to. The
        // brakes stay silent when the level is switched on.
        way.Group("Turn").At(0, 1.5f, 0).Zone(new(2 * Half + 4, 5, 0.4f))
            .With<TurnAroundTrigger>(trigger => trigger.turnTYpe = side)
            .With<SoundSource>(sound => (sound.Sound, sound.PlaysWhenEnabled) = (way.SoundOf("brakes"), false));

        void Sector(int step, float inner, float outer, float height, Color color)
        {
            var a = On(step, inner);
            var b = On(step + 1, inner);
            var c = On(step + 1, outer);
            var d = On(step, outer);
            // A left bend mirrors the points, which would turn the face over; the opposite order
            // keeps it facing up.
            if (turn < 0) paving.Fan(height, color, a, b, c, d);
            else paving.Fan(height, color, d, c, b, a);
        }

        (float X, float Z) On(int step, float beside)
        {
            var (sin, cos) = MathF.SinCos(step * MathF.PI / 2 / Steps);
            var radius = Bend + beside;
            // Beside counts from the middle of the road, away from the centre of the bend: -8 is
            // the inner edge and 8 the outer one.
            return (turn * (Bend - radius * cos) - back.X, radius * sin - back.Z);
        }
    }

    /// <summary>A bed with a slope at each end. Whoever has the gear for it rides above.</summary>
    private static void AddZone(Place roads, Place way, Vector3 at, float yaw, float length, bool isWater)
    {
        const float Slope = 6;
        Straights(roads, at, yaw, length, depth: Bed);
        // A drop of 2.4 over a run of 6 gives about 21.8 degrees and a board 6.46 long. The first
        // slope leads down and the second, with the opposite tilt, up again. A zone shorter than
        // 12 would have them overlap.
        var tilt = MathF.Atan2(Bed, Slope) * 180 / MathF.PI;
        var board = MathF.Sqrt(Bed * Bed + Slope * Slope);
        foreach (var (z, turn) in new[] { (Slope / 2, tilt), (length - Slope / 2, -tilt) })
        {
            var slope = way.Group("Slope").At(0, -Bed / 2, z).Turned(0, turn);
            slope.Sculpt("Board", ground => ground.Box(2 * Half + 2, 1, board, 0).At(y: -.5f).Cloth(isWater ? 0xE9CFA0 : 0xD6E4F6).Even(), 1);
            // Half the board's thickness is taken off, so that its upper face, not its middle,
            // joins road and bed.
            slope.Box(new(2 * Half + 2, 1, board), new(0, -0.5f, 0)).Object.Layer = LayerDefine.LAYER_TERRAIN;
        }

        way.Sculpt("Bed", ground =>
        {
            ground.Box(2 * Half + 3, 1, length, 0).At(y: -Bed - .5f, z: length / 2).Cloth(isWater ? 0x2E9CBC : 0xC4D6EE).Even();
            ground.Box(1.2f, Bed + .6f, length, .2f).At(Half + 1.4f, -Bed / 2 + .3f, length / 2).Cloth(isWater ? 0xF4E3BE : 0xF4F9FF).Even().Mirrored();
        }, 1);
        way.Sculpt("Surface", surface =>
        {
            // Its top is at -0.7, under the road and well above the bed. It gets no Box of its
            // own, unlike the slopes.
            var top = surface.Box(2 * Half + 2, .1f, length - 2, 0).At(y: -.75f, z: length / 2).Even();
            if (isWater) top.Glass(0x5FD0EE);
            else top.Cloth(0xF6FAFF);
            // The sine scatters the ripples up to 5 units to either side, the same way in each
            // run.
            for (var z = 4f; z < length - 3; z += 5)
                surface.Ribbon(.3f, .04f, (-1.6f, 0, 0), (-.8f, 0, .5f), (0, 0, 0), (.8f, 0, .5f), (1.6f, 0, 0)).At(MathF.Sin(z * 1.7f) * 5, -.66f, z)
                .Light(isWater ? 0xD8F8FF : 0xFFFFFF);
        }, 1).Object.Get<MeshRenderer>()!.CastsShadow = false;
        foreach (var (z, begins) in new[] { (-1f, true), (length + 1, false) })
        {
            // One line before the zone and one behind it. They span heights from -2.5 to 5.5 and
            // so meet those who come through the bed as well as those who ride above.
            var line = way.Group(begins ? "Begins" : "Ends").At(0, 1.5f, z)
                .Zone(new(2 * Half + 4, 8, 0.4f));
            // Water and snow share the same triggers, so the tag is what tells them apart.
            line.Object.Tag = isWater ? TagsDefine.TagWater : TagsDefine.TagSnow;
            if (begins) line.With<WaterSnowTrigger>();
            else line.With<EndWaterSnowTrigger>();
        }
    }

    private static void AddRamp(Place way)
    {
        const float Long = 11, High = 3;
        // Rises 3 over 11 units, about 15.3 degrees on a board 11.4 long, from z = 10 to z = 21.
        // The stretch must be longer than that. At 11 wide it leaves 2.5 units of road free on
        // each side.
        var tilt = MathF.Atan2(High, Long) * 180 / MathF.PI;
        var board = MathF.Sqrt(High * High + Long * Long);
        var ramp = way.Group("Ramp").At(0, High / 2, 10 + Long / 2).Turned(0, -tilt)
            .Box(new(11, 1, board), new(0, -0.5f, 0));
        ramp.Object.Layer = LayerDefine.LAYER_TERRAIN;
        ramp.Object.Tag = TagsDefine.TagSlope;
        ramp.Sculpt("Board", wood =>
        {
            for (var i = 0; i < 6; i++)
                wood.Box(11, .5f, board / 6 - .1f, .1f).At(y: -.25f, z: (i - 2.5f) * board / 6).Wood(i % 2 == 0 ? 0xE0A860 : 0xF6F0E6).Even();
            wood.Box(.7f, 1, board, .15f).At(5.4f, .1f).Paint(Cherry).Even().Mirrored();
        }, 1);
        // Hangs over the upper end, from 2.5 to 6.5 high, so it is met by what comes up the ramp
        // and not by what drives past below.
        way.Group("Top").At(0, High + 1.5f, 10 + Long).Zone(new(12, 4, 0.4f)).With<SlopeTrigger>();
    }

    private static void AddFinish(Place finish, Vector3 at, Place roads, float yaw)
    {
        finish.Object.Transform.LocalPosition = at;
        Straights(roads, at, yaw, 60);
        // The gate's ribbon is hidden from the start. The model must have a child of that name, or
        // building the level fails.
        finish.Put("toys/grand finish").At(0, 0, 12).Turned(180).Sized(1.7f).Object.Transform.Find("ribbon")!.Object.SetActive(false);
        finish.Group("Line").At(0, 2, 12).Zone(new(2 * Half + 4, 8, 0.5f)).With<EndTrigger>();
        // One sees her come.
        finish.Group("View").At(0, 2, -10).Zone(new(2 * Half + 4, 8, 0.5f)).With<FinishView>();
        var cheers = finish.Group("Cheers").At(0, 2, 9);
        cheers.Group("Trigger").Zone(new(2 * Half + 4, 8, 0.5f)).With<GateParticleTrigger>();
        foreach (var x in new[] { -7f, 7f }) cheers.Burst("confetti").At(x, 1, 3).Sized(2);
        foreach (var x in new[] { -13f, 13f })
            for (var i = 0; i < 3; i++) finish.Put("crowd/spectators").At(x, 0, 2 + i * 9).Turned(x > 0 ? -90 : 90).Sized(2.2f).With<StandsPeopleComponent>();
    }

    private static void AddLand(Place root, BuggyLand land, List<Vector3> places, List<(Vector3 Low, Vector3 High)> zones, int seed)
    {
        // Shade, bounce and sun come from the ground's own light; sky and fog come from the land.
        // The fog has the colour of the low sky, so the road fades into it.
        var air = root.Art<SceneObject>($"grounds/{land.Ground}").Get<SceneLight>()!.Surroundings;
        root.Group("Light").With<SceneLight>(light => light.Surroundings = new()
        {
            SkyTop = Color.Rgb(land.SkyTop), SkyLow = Color.Rgb(land.Sky), Shade = air.Shade, Bounce = air.Bounce, Sun = air.Sun, Fog = FogKind.Linear,
                FogColor = Color.Rgb(land.Sky), FogStart = 70, FogEnd = 240, ShadowDistance = 80,
        });
        // The land reaches 200 units past the outermost points. There is at least one point, as
        // the finish adds some, so Aggregate has something to start from.
        var low = places.Aggregate(Vector3.Min) - new Vector3(200);
        var high = places.Aggregate(Vector3.Max) + new Vector3(200);
        var soil = new Paving();
        // Seeded with the level's number, so a level looks the same each time. One more draw
        // anywhere would shift all that follow.
        var dice = new Random(seed);
        // Round each zone, which lies deeper.
        List<(float Left, float Near, float Right, float Far)> fields = [(low.X, low.Z, high.X, high.Z)];
        // Cuts each field into the parts before, behind, left and right of the zone and drops the
        // empty ones. A field of 0 to 100 both ways and a zone of x 40 to 60, z 20 to 50 leave two
        // full-width strips, z 0 to 20 and 50 to 100, and two side pieces between them. Uncut, the
        // soil at -0.35 would cover the sunken bed.
        foreach (var (from, to) in zones)
            fields = [.. fields.SelectMany(field => new[]
            {
                (field.Left, field.Near, field.Right, MathF.Min(field.Far, from.Z)), (field.Left, MathF.Max(field.Near, to.Z), field.Right, field.Far),
                (field.Left, MathF.Max(field.Near, from.Z), MathF.Min(field.Right, from.X), MathF.Min(field.Far, to.Z)),
                (MathF.Max(field.Left, to.X), MathF.Max(field.Near, from.Z), field.Right, MathF.Min(field.Far, to.Z)),
            }).Where(static field => field.Item3 > field.Item1 && field.Item4 > field.Item2)];
        foreach (var field in fields) soil.Area(field.Left, field.Near, field.Right, field.Far, -0.35f, Color.Rgb(land.Soil));
        soil.On(root.Group("Soil"));
        // Starting at the level's number, each level begins at another toy of the list; the
        // remainder then goes round it. Neither list may be empty.
        var near = seed;
        var far = seed;
        for (var i = 0; i < places.Count; i++)
            foreach (var side in new[] { -1, 1 })
            {
                // The heading at a point is taken from its neighbours, or from the point itself at
                // either end. The tiny addition keeps two equal points from giving a zero vector,
                // which cannot be normalized.
                var way = Vector3.Normalize(places[Math.Min(i + 1, places.Count - 1)] - places[Math.Max(i - 1, 0)] + new Vector3(0, 0, 1e-4f));
                var right = new Vector3(way.Z, 0, -way.X) * side;
                // Stands 14 to 19 units from the middle of the road, the far things 44 to 70 and
                // only at each fourth point.
                Set(land.Near[near++ % land.Near.Length], places[i] + right * (14 + 5 * dice.NextSingle()), 13);
                if (i % 4 == 0) Set(land.Far[far++ % land.Far.Length], places[i] + right * (44 + 26 * dice.NextSingle()), 34);
            }

        void Set((string Toy, float Size) thing, Vector3 at, float room)
        {
            // Tested against all points, not just the nearest, since the inside of a bend or a
            // later stretch may come close. What does not fit is left out, though its turn in the
            // list is used up.
            if (places.Exists(place => Vector3.Distance(place, at) < room)) return;
            root.Put($"crowd/{thing.Toy}").At(at.X, -0.35f, at.Z).Turned(360 * dice.NextSingle()).Sized(thing.Size * (0.85f + 0.3f * dice.NextSingle()));
        }
    }
}
