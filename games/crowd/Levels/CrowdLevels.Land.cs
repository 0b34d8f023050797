/*
 * Builds the surroundings of a crowd level: ground, things beside the way, floor, start platform
 * and light. PartsOf turns the bends of a track into straight parts seen from above; AddLand lays
 * the soil round them and checks every thing against them, so that nothing stands on the way.
 * Floor and StartPlatform call Pave for stretches of up to 4 units and hand the finished Paving to
 * the scene at the end. All dice have seeds taken from the track or land, which keeps the picture
 * the same in every game.
 */
namespace Content.CrowdGame;

public static partial class CrowdLevels
{
    /// <summary>Of the ground, round all parts of the way; its cells are as wide as <see cref="Cell"/>.</summary>
    private const float Margin = 90, Cell = 6;

    /// <summary>From one thing beside the way to the next.</summary>
    private const float Step = 5.5f;

    /// <summary>A straight part of the way, seen from above.</summary>
    private readonly record struct Part(Vector2 From, Vector2 Way, float Length, float Turn)
    {
        /// <summary>
        /// At a turn of 0 the way is (0, 1) and this is (1, 0), so a positive distance aside lies
        /// towards +X.
        /// </summary>
        public Vector2 Right => new(Way.Y, -Way.X);

        public float DistanceTo(Vector2 place)
        {
            // Needs a Way of length one. The clamp makes the ends count: with From (0, -22), Way
            // (0, 1) and Length 30, the place (5, 20) gives 42, cut to 30, and is 13 away from the
            // end at (0, 8).
            var along = Math.Clamp(Vector2.Dot(place - From, Way), 0, Length);
            return Vector2.Distance(place, From + Way * along);
        }
    }

    private static List<Part> PartsOf(CrowdTrack track)
    {
        var parts = new List<Part>();
        var at = new Vector2(0, -22);
        var turn = 0f;
        // Must agree with the start of at, 22 before the zero of the track. A bend of 90 degrees
        // at 40 then gives a part of length 62 that ends at (0, 40), and the next one leaves from
        // there along +X. Bends must come in rising order, or a length turns negative. The
        // appended bend of 0 degrees closes the last part.
        var from = -22f;
        foreach (var bend in track.Pieces.OfType<Bend>().Append(new(track.Length + Field + ToFort + 6, 0)))
        {
            var (sin, cos) = MathF.SinCos(turn * MathF.PI / 180);
            // Stored before the turn is added, since a bend takes effect only at the end of its
            // part.
            parts.Add(new(at, new(sin, cos), bend.At - from, turn));
            at += new Vector2(sin, cos) * (bend.At - from);
            turn += bend.Degrees;
            from = bend.At;
        }

        return parts;
    }

    /// <summary>All that one runs past. The same in every game.</summary>
    private static void AddLand(Place land, CrowdTrack track)
    {
        var look = track.Land;
        var parts = PartsOf(track);
        // Every call of Between uses up one number of these dice, so an extra call moves all that
        // is set after it.
        var dice = new Random(track.Last.Length * 31 + (int)track.Length);
        land.Shape(Soil(look, parts)).With<MeshRenderer>(soil => soil.CastsShadow = false);
        // The counters run on through all the parts, so the lists do not begin anew after a bend.
        var near = 0;
        var middle = 0;
        var far = 0;
        foreach (var part in parts)
        {
            // Runs 24 past the end to fill the outside of a corner; spots that fall on the next
            // part are refused by Set.
            for (var z = 2f; z < part.Length + 24; z += Step)
                foreach (var side in new[] { -1, 1 })
                {
                    // Set has already raised near when the next two lines test it. They count
                    // things tried, even refused ones: a far one follows at 7, 14, 21.
                    Set(look.Near, ref near, z, side * Between(8.4f, 9.8f), 1.6f);
                    if (near % 2 == 0) Set(look.Middle, ref middle, z + 2, side * Between(15, 22), 4);
                    if (near % 7 == 0) Set(look.Far, ref far, z + 6, side * Between(38, 52), 16);
                }

            // The last ones stand on the horizon.
            if (part == parts[^1])
                foreach (var aside in new[] { -34f, 30, -62, 64, 4 }) Set(look.Far, ref far, part.Length + 34 + MathF.Abs(aside) * 0.2f, aside, 12);

            // Along and aside are measured from the start of the part. A thing on the positive
            // side is turned by 180 plus 8 to 50 degrees and so looks back and in towards the way;
            // on the other side the angle is mirrored.
            void Set((string Toy, float Size)[] things, ref int number, float along, float aside, float room)
            {
                // Raised before the check for room, so a refused toy loses its turn instead of
                // being tried at the next spot.
                var (toy, size) = things[number++ % things.Length];
                var place = part.From + part.Way * along + part.Right * aside;
                if (parts.Exists(other => other.DistanceTo(place) < Half + room - 0.1f)) return;
                // They look at those who come.
                land.Put($"crowd/{toy}").At(place.X, -look.Depth, place.Y).Turned(part.Turn + 180 + MathF.Sign(aside) * Between(8, 50))
                    .Sized(size * Between(0.9f, 1.1f));
            }
        }

        float Between(float from, float to) => from + (to - from) * dice.NextSingle();
    }

    /// <summary>Two tones of one colour in large patches.</summary>
    private static Mesh Soil(CrowdLand look, List<Part> parts)
    {
        // Parts are straight, so their ends alone give the outermost places.
        var ends = parts.SelectMany(part => new[] { part.From, part.From + part.Way * part.Length }).ToArray();
        var low = ends.Aggregate(Vector2.Min) - new Vector2(Margin);
        var high = ends.Aggregate(Vector2.Max) + new Vector2(Margin);
        // The cast cuts off and the 1 makes up for it: 200 units give 33 + 1 cells, which reach
        // 204.
        var columns = (int)((high.X - low.X) / Cell) + 1;
        var rows = (int)((high.Y - low.Y) / Cell) + 1;
        var mesh = new Mesh { Name = "Soil" };
        for (var row = 0; row <= rows; row++)
            for (var column = 0; column <= columns; column++)
            {
                var x = low.X + column * Cell;
                var z = low.Y + row * Cell;
                // Lies between -2 and 2. Above 0.625 the clamp below gives pure Near, under -0.625
                // pure Far, which makes patches with soft edges.
                var wave = MathF.Sin(x * 0.21f + MathF.Sin(z * 0.13f) * 1.6f) + MathF.Sin(z * 0.17f - MathF.Sin(x * 0.11f));
                mesh.Positions.Add(new(x, -look.Depth, z));
                mesh.Normals.Add(Vector3.UnitY);
                // Keeps the three lower bytes of the packed colour and puts 2 in place of the top
                // one.
                mesh.Colors.Add(Color.Lerp(Color.Rgb(look.Ground.Far), Color.Rgb(look.Ground.Near),
                    Math.Clamp(wave * 0.8f + 0.5f, 0, 1)).Packed & 0xFFFFFF | 2u << 24);
                // The first row and column have no neighbours to close a cell with. With 34
                // columns, row 1 and column 1 give corner 36 and below 1, hence the triangles 0,
                // 35, 36 and 0, 36, 1.
                if (row == 0 || column == 0) continue;
                var corner = row * (columns + 1) + column;
                var below = corner - columns - 1;
                mesh.Triangles.AddRange([below - 1, corner - 1, corner, below - 1, corner, below]);
            }

        return mesh;
    }

    /// <param name="bend">Where a corner leads to at its end, in degrees.</param>
    /// <param name="gaps">The middles of bridges.</param>
    private static void Floor(Place way, CrowdLand land, float from, float to, int bend, IEnumerable<float> gaps)
    {
        var floor = new Paving();
        for (var z = from; z < to; z += 4)
        {
            // Judged by where a stretch starts. The 0.1 leaves out one that starts right at the
            // near edge of a gap and keeps one at the far edge, whatever the rounding.
            if (gaps.Any(gap => z > gap - Span - 0.1f && z < gap + Span - 0.1f)) continue;
            Pave(floor, land, z, MathF.Min(z + 4, to), 0);
            // Corners are open to the side where the track goes on.
            var isCorner = bend != 0 && z + 2 > to - 2 * Half;
            // With a bend of 90 the last stretches keep the kerb at -1 and lose the one at +1,
            // where the track goes on.
            foreach (var side in new[] { -1, 1 })
                if (!isCorner || side * bend < 0) way.Put($"crowd/{land.Kerb}").At(side * Half, 0, z + 2).Turned(side < 0 ? 180 : 0);
        }

        floor.On(way.Group("Floor"));
        if (bend == 0) return;
        // Three kerbs, at -4, 0 and 4, shut the end of a corner straight ahead.
        for (var i = 0; i < 3; i++) way.Put($"crowd/{land.Kerb}").At(i * 4 - 4, 0, to).Turned(-90);
    }

    private static void Pave(Paving floor, CrowdLand land, float from, float to, float height)
    {
        var (one, other, (across, length)) = (Color.Rgb(land.Floor.One), Color.Rgb(land.Floor.Other), land.Stones);
        var width = 2 * Half / across;
        // The 0.01 stops a sliver of stone when steps such as 0.8 add up to slightly less than the
        // end.
        for (var z = from; z < to - 0.01f; z += length)
            for (var i = 0; i < across; i++)
            {
                // Counted from z itself, so the tones carry on from one stretch to the next. An
                // odd row below zero gives -1, which is still not 0.
                var row = (int)MathF.Round(z / length);
                floor.Area(-Half + i * width, z, -Half + (i + 1) * width, MathF.Min(z + length, to), height, (row + i) % 2 == 0 ? one : other);
            }

        // Worn places: one sees by them how fast one runs.
        var dice = new Random((int)(from * 7) + land.Floor.One);
        for (var i = 0; i < 5; i++)
        {
            var x = dice.NextSingle() * 11 - 5.5f;
            var z = from + dice.NextSingle() * (to - from);
            var size = 0.1f + dice.NextSingle() * 0.22f;
            var dark = dice.Next(2) == 0;
            var tone = dark ? Color.Lerp(other, Color.Rgb(land.Light.Shade), 0.28f) : Color.Lerp(one, Color.White, 0.5f);
            // Seven points of an oval, half as wide again as it is long. It lies just above the
            // floor, since two faces at one height would flicker; the line below lies higher
            // still.
            floor.Fan(height + 0.012f, tone,
                [.. Enumerable.Range(0, 7).Select(k => (x + size * 1.5f * MathF.Sin(k * MathF.Tau / 7), z + size * MathF.Cos(k * MathF.Tau / 7)))]);
        }

        if (land.Line is { } line) floor.Area(-0.16f, from + 0.8f, 0.16f, from + 2.8f, height + 0.015f, Color.Rgb(line));
    }

    /// <summary>It is put one unit below the track.</summary>
    private static SceneObject StartPlatform(Place templates, CrowdLand land)
    {
        const float Track = 11.77f;
        var platform = templates.Group("Start");
        var floor = new Paving();
        // Four stretches, from -8.23 to 7.77 in the platform's own measure. They lie at height 1,
        // which makes up for the unit by which the platform is lowered.
        for (var z = -20f; z < -4; z += 4)
        {
            Pave(floor, land, z + Track, z + Track + 4, 1);
            foreach (var side in new[] { -1, 1 }) platform.Put($"crowd/{land.Kerb}").At(side * Half, 1, z + Track + 2).Turned(side < 0 ? 180 : 0);
        }

        floor.On(platform);
        return platform.Object;
    }

    private static SceneObject Light(Place templates, CrowdLand land) => templates.Group("Light").With<SceneLight>(light =>
    {
        var air = light.Surroundings;
        air.SkyTop = Color.Rgb(land.Sky.Top);
        air.SkyLow = Color.Rgb(land.Sky.Low);
        air.Shade = Color.Rgb(land.Light.Shade);
        air.Bounce = Color.Rgb(land.Light.Bounce);
        air.Fog = FogKind.Linear;
        // The fog has the colour of the low sky, so distant ground melts into the horizon. SkyLow
        // must be set before it is read here.
        air.FogColor = air.SkyLow;
        air.FogStart = 38;
        air.FogEnd = 130;
        air.ShadowDistance = 50;
        if (land.Sun is { } sun) air.Sun = sun;
    }).Object;
}
