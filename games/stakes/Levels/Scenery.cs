/*
 * Dresses a meadow with trees, a farm, flowers, river banks and flying things, none of which take
 * part in the rules of the game. StakesLevels.Build makes one for each level and calls Build once.
 * The steps share one dice seeded with the level number, so a level looks the same each time it is
 * built. Places come from the signs in rows, through StakesLevels.At and Rivers, and from half,
 * which marks the far and near edge.
 */
using DuziRuzIvadu;

namespace Content.StakesGame;

/// <param name="Bright">Patches of the lawn, and darker ones.</param>
/// <param name="Flowers">Low enough to stand anywhere.</param>
/// <param name="Beds">What grows in the garden.</param>
internal sealed record Season(string Ground, int Bright, int Dark, string[] Trees, string[] Flowers, string[] Beds);

/// <summary>What lives round a meadow: a wood behind it, where the wolves come from, a farm before it, and what flies and swims between.</summary>
internal sealed class Scenery(Place root, Season season, string[] rows, int number)
{
    /// <summary>
    /// Level 1 has the seed 12, level 2 has 19. A draw added or taken away anywhere shifts what
    /// comes after it.
    /// </summary>
    private readonly Dice dice = new((ulong)(number * 7 + 5));

    /// <summary>Half of the meadow's length.</summary>
    private readonly float half = rows.Length * 0.4f;

    /// <summary>
    /// Wood, Flowers and Flutter draw from the dice, so changing their order changes how each level
    /// looks.
    /// </summary>
    public void Build()
    {
        Wood();
        Farm();
        Flowers();
        River();
        for (var i = 0; i < 3; i++) Flutter("butterfly", 0.5f, 1.5f + i * 0.2f);
        if (number >= 5) Flutter("bee", 0.4f, 1.2f);
        // The owl takes over at level 8, where the dawn season starts, too.
        root.Sound(number < 8 ? "bird" : "owl").With<SoundSource>(voice => voice.Volume = 0.3f).With<Song>(song => song.Pause = number < 8 ? 3.5f : 8);
    }

    private Place Put(string toy, float x, float z, float size, float turn = 180) => root.Put($"toys/{toy}").At(x, 0, z).Turned(turn).Sized(size);

    private void Wood()
    {
        // Every other row is shifted by 0.7, about half a step, so its trees fill the gaps of the
        // row before.
        for (var row = 0; row < 3; row++)
            for (var x = -4.6f + row % 2 * 0.7f; x < 5; x += 1.45f)
            {
                // Drawn before the test below, so a tree left out still uses up one number.
                var z = half + 1.3f + row * 1.3f + dice.Range(-0.2f, 0.2f);
                // Paths and roads come through.
                var column = Math.Clamp((int)((x + 3.8f) / 0.8f), 0, rows[0].Length - 1);
                // The footpath near x 0.4 opens the first row only, a road in the farthest row of
                // signs opens all three. For x -1.7 the column is 2.1 / 0.8, cut down to 2. Trees
                // beyond the meadow count with its outermost column.
                if (MathF.Abs(x - 0.4f) < 0.85f && row == 0 || rows[0][column] == '=') continue;
                Put(season.Trees[dice.Range(0, season.Trees.Length)], x + dice.Range(-0.2f, 0.2f), z, dice.Range(0.85f, 1.15f));
            }
    }

    /// <summary>Low things only: whatever is high would hide the meadow.</summary>
    private void Farm()
    {
        var z = -half - 1.1f;
        // The posts at 0 and 0.9 are left out, which makes the gate where the footpath passes.
        for (var x = -4.5f; x < 5; x += 0.9f)
            if (MathF.Abs(x - 0.3f) > 0.9f) Put("fence", x, z, 0.42f);
        // With two kinds of beds the third row repeats the first.
        for (var row = 0; row < 3; row++)
            for (var x = -4.1f; x < -1.2f; x += 0.55f) Put(season.Beds[row % season.Beds.Length], x, z - 0.75f - row * 0.7f, 0.42f);
        Put("well", 2.1f, z - 1.1f, 0.62f);
        Put("beehive", 3.9f, z - 0.8f, 0.55f);
        for (var i = 0; i < 3; i++) Put("chicken", 0.9f + i * 0.85f, z - 1.9f - i % 2 * 0.5f, 0.42f, 150 + i * 40).Plays("peck");
        Put("sheep dog", -0.5f, z - 0.8f, 0.6f, 170).Plays("breathe");
    }

    /// <summary>In tufts, and none where somebody stands.</summary>
    private void Flowers()
    {
        for (var y = 0; y < rows.Length; y++)
            for (var x = 0; x < rows[y].Length; x++)
            {
                // The dice are rolled for '.' alone, so a changed sign in the rows shifts all
                // flowers after it.
                if (rows[y][x] != '.' || !dice.Chance(0.3f)) continue;
                var at = StakesLevels.At(rows, x, y);
                var kind = dice.Chance(0.35f) ? "grass" : season.Flowers[dice.Range(0, season.Flowers.Length)];
                // The upper end is not reached, as in the index above, so a tuft has one to three
                // plants.
                for (var i = dice.Range(1, 4); i > 0; i--)
                    Put(kind, at.X + dice.Range(-0.36f, 0.36f), at.Y + dice.Range(-0.36f, 0.36f), dice.Range(0.26f, 0.36f));
            }
    }

    private void River()
    {
        foreach (var (first, last) in StakesLevels.Rivers(rows))
        {
            // The first row lies farthest away, so top has the greater Z. A river of one row at Z
            // 1 gets banks at 1.5 and 0.5 and its middle at 1.
            var top = StakesLevels.At(rows, 0, first).Y + 0.5f;
            var bottom = StakesLevels.At(rows, 0, last).Y - 0.5f;
            var middle = (top + bottom) / 2;
            Put("reeds", -3.9f, top, 0.75f);
            Put("reeds", 3.9f, bottom, 0.75f);
            Put("stones", 3.3f, top, 0.6f);
            Put("stones", -2.9f, bottom, 0.6f);
            Put("lily pad", -3.1f, middle + 0.1f, 0.5f);
            Put("lily pad", 3, middle - 0.15f, 0.6f);
            var duck = Put("duck", 0, middle, 0.42f);
            duck.With<SplineFollower>(swims =>
            {
                // The loop stays within 0.25 of the river's middle, so the duck keeps to the water
                // even if the river is one row wide.
                Vector3[] way = [new(1.8f, 0.05f, middle - 0.2f), new(3.2f, 0.05f, middle - 0.25f), new(4.3f, 0.05f, middle), new(3.2f, 0.05f, middle + 0.25f)];
                swims.Path = new(way, isClosed: true);
                swims.Speed = 0.5f;
                swims.IsLoop = true;
            });
            root.Sound("stream loop").With<SoundSource>(water =>
            {
                water.Loops = true;
                water.PlaysWhenEnabled = true;
                water.Volume = 0.15f;
            });
        }
    }

    /// <summary>Round and round over the flowers.</summary>
    private void Flutter(string toy, float size, float height)
    {
        var x = dice.Range(-2.4f, 2.4f);
        var z = dice.Range(-half, half);
        var far = dice.Range(0.9f, 1.8f);
        // Wings are seen from above.
        var flight = root.Group(toy);
        flight.Put($"toys/{toy}").Turned(0, toy == "butterfly" ? 70 : 0).Sized(size).Plays("fly");
        flight.With<SplineFollower>(flies =>
        {
            flies.Path = new(Enumerable.Range(0, 9).Select(i =>
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 9);
                // Nine points on a ring, 40 degrees apart. Heights climb through 0, 0.3 and 0.6
                // over and over, and odd points have half the depth, so that the flight wavers.
                return new Vector3(x + sin * far, height + i % 3 * 0.3f, z + cos * far * (i % 2 == 0 ? 1 : 0.5f));
            }), isClosed: true);
            flies.Speed = dice.Range(1f, 1.6f);
            flies.IsLoop = true;
            flies.StaysUpright = true;
        });
    }
}
