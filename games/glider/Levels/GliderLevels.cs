/*
 * Holds the levels as data and turns each into a parcel. Levels walks the table in order: it lays
 * sky and floor, lets the entry's Build put its things in place, adds signs and a guide, and has
 * Flight write start, facing and answer into a LevelBehaviour. An entry with a Back gets a second,
 * hidden set of things and a second LevelBehaviour, chained to the first through next.
 */
using PathGlider;

namespace Content.GliderGame;

/// <summary>From a straight drop to a great wheel. The line is where the hands are: legs hang three steps lower.</summary>
public static class GliderLevels
{
    /// <summary>
    /// Answer lists the points after Start, not Start itself: the guide puts that in front, and
    /// GliderPage draws the answer as its winning stroke.
    /// </summary>
    private sealed record Level(string Name, (float X, float Y) Start, (float X, float Y)[] Answer, Action<GliderSite> Build)
    {
        public string Mood { get; init; } = "candy fair";

        public string Hint { get; init; } = "";

        public bool LooksLeft { get; init; }

        /// <summary>A second flight, from the first cake to another one.</summary>
        public Level? Back { get; init; }
    }

    /// <summary>
    /// A level's number is its place here plus one. GliderPage gives the count and picks its texts
    /// by that number, so adding or moving an entry means changing it too. Of a Back only Start,
    /// Answer, Build and LooksLeft are read.
    /// </summary>
    private static readonly Level[] All =
    [
        new("First flight", (-2.5f, 3), [(-1, 3.2f), (1.2f, 2.2f), (2.3f, -0.3f)], site => site.Cake(2.3f, -5.6f)) { Hint = "Draw where to fly" },
        new("Long legs", (-2.5f, 3), [(-1.4f, 5), (1.6f, 5), (2.5f, 3.6f), (2.5f, -0.2f)], site =>
        {
            site.Cake(2.4f, -5.6f);
            site.Saw(-0.6f, -1.4f);
        }) { Hint = "His legs hang low" },
        new("Thank you, hammer", (-2.7f, 2.6f), [(-1.6f, 3.9f), (1.2f, 3.9f), (2.5f, 3), (2.5f, -0.2f)], site =>
        {
            site.Cake(2.5f, -5.6f);
            site.Wall(0.7f, -5.9f, 0.4f);
            site.Hammer(0.7f, 6.7f, 30, 0.8f);
        }) { Hint = "Let him swing" },
        new("Candy floss", (-2.7f, 4), [(-2.7f, 0.4f), (0, 0.2f), (0, 4.6f), (2.5f, 4.6f), (2.5f, -0.2f)], site =>
        {
            // This floss fills x -1.85 to -0.75 and y 1.3 to 5.9, the next one x 0.7 to 1.8 and y
            // -1.5 to 3.5. The line must dip below the first, climb at x 0 and cross above the
            // second.
            site.Cake(2.5f, -5.6f);
            site.Floss(-1.3f, 3.6f, 1.1f, 4.6f);
            site.Floss(1.25f, 1, 1.1f, 5);
        }) { Hint = "Nobody draws through floss" },
        new("Let go!", (-2.8f, 2.4f), [(-2.1f, 3.2f), (-0.8f, 4.8f)], site =>
        {
            site.Cake(2.5f, -5.6f);
            // Covers x -1.3 to 0 and y -3.1 to 7.5, between start and cake. The stroke has to end
            // there, and his speed carries him the rest of the way.
            site.Floss(-0.65f, 2.2f, 1.3f, 10.6f);
        }) { Hint = "He flies on by himself" },
        new("Hot hoop", (-2.8f, 3.6f), [(-1.4f, 2.5f), (0, 2.2f), (1.4f, 2.2f), (2.6f, -0.2f)], site =>
        {
            site.Cake(2.6f, -5.6f);
            // The flames sit at y 3.13 and -1.93. The answer crosses at 2.2, which leaves room for
            // a body that reaches about 3 lower, to -0.8.
            site.Hoop(0, 0.6f, 5.5f);
        }) { Hint = "Through it, legs too" },
        new("Bats over the harbour", (-2.8f, 4.6f), [(-2.4f, 5.6f), (1.6f, 5.6f), (2.5f, 4.6f), (2.5f, -0.2f)], site =>
        {
            site.Cake(2.5f, -5.6f);
            site.Bat(-2, 0.7f, 0.4f);
            site.Bat(0.7f, -2, -1.4f);
        })
        {
            // The way back starts at x 2.5, above the cake of the first flight, and leads left to
            // a cake of its own.
            Mood = "harbour", Hint = "Over the bats", Back = new("", (2.5f, 3), [(1.4f, 5), (-1.6f, 5), (-2.5f, 3.6f), (-2.5f, -0.2f)], site =>
            {
                site.Cake(-2.4f, -5.6f);
                site.Saw(0.4f, -1.4f);
            }) { LooksLeft = true },
        },
        new("Closing time", (2.8f, 3), [(1.4f, 2.7f), (-2.4f, 2.2f), (-2.5f, -0.2f)], site =>
        {
            site.Cake(-2.5f, -5.6f);
            site.Gate(0, 7.6f, -0.6f, 1);
        })
        {
            Mood = "harbour", Hint = "Short is quick", LooksLeft = true,
            Back = new("", (-2.8f, 3.6f), [(-1.4f, 2.5f), (0, 2.2f), (1.4f, 2.2f), (2.6f, -0.2f)], site =>
            {
                site.Cake(2.6f, -5.6f);
                site.Hoop(0, 0.6f, 5.5f);
            }),
        },
        new("Three soups", (-2.8f, 4), [(-1, 4), (0, 2.4f), (0, -0.1f)], site =>
        {
            site.Soup(-3.1f, 3.3f, -4.7f, EEnvironmentType.Water);
            site.Soup(0, 2.9f, -4.7f, EEnvironmentType.Magma);
            site.Soup(3.1f, 3.3f, -4.7f, EEnvironmentType.Venom);
            // The soups meet at x -1.45 and 1.45, and the rims cover these seams.
            site.Rims(-1.45f, 1.45f);
            site.Saw(-2, -1.2f, 1);
            GliderSite.Floats(site.Cake(0, -5.2f, 1.15f), -1.2f, 1.2f);
        }) { Mood = "roofs", Hint = "Aim where it will be" },
        new("The big wheel", (-2.8f, 4.4f), [(-1.4f, 5.1f), (1.6f, 5.1f), (2.75f, 3.6f), (2.75f, -0.2f)], site =>
        {
            site.Cake(2.75f, -5.6f, 1.1f);
            site.Wheel(-1, -1.9f, 1.3f, 6);
        })
        {
            Mood = "roofs", Hint = "High, then straight down",
            Back = new("", (2.7f, 4), [(2.7f, 0.4f), (0, 0.2f), (0, 4.6f), (-2.5f, 4.6f), (-2.5f, -0.2f)], site =>
            {
                site.Cake(-2.5f, -5.6f);
                site.Floss(1.3f, 3.6f, 1.1f, 4.6f);
                site.Floss(-1.25f, 1, 1.1f, 5);
            }) { LooksLeft = true },
        },
    ];

    [Parcels]
    public static IEnumerable<Parcel> Levels() => All.Select((level, i) => Parcel.Of(string.Format(GameDefine.PREFAB_LEVEL, i + 1), place =>
    {
        GliderSite.Around(place, level.Mood);
        var things = place.Group("There");
        level.Build(new(things));
        var signs = place.Group("Signs").Part<GameSigns>(signs => (signs.Level, signs.Hint) = ($"{i + 1} · {level.Name}", level.Hint));
        var guide = place.Group("Guide").Hidden();
        // Only the first level gets dots and a pointing hand. The others keep an empty guide, so
        // that mGuideObj is set for them as well.
        if (i == 0)
        {
            guide.Dots(15, Color.Rgb(0x7A58D1), [level.Start, .. level.Answer]);
            signs.Hand = guide.Picture("skin/hint/point", 130, 375, 116, 96)
                .With<GuideHand>(hand => (hand.Seconds, hand.Sides) = (1.6f, [new(130, 15), new(185, -85), new(95, -215)])).Object;
        }

        var flight = Flight(place, level, things);
        flight.mGuideObj = guide.Object;
        if (level.Back is not { } back) return;
        // Hidden from the start, or both sets of things would stand there at once. This one group
        // is both root and things of the second flight, while the first has its LevelBehaviour on
        // the level itself.
        var later = place.Group("Back").Hidden();
        back.Build(new(later));
        flight.next = Flight(later, back, later);
    }));

    private static LevelBehaviour Flight(Place root, Level level, Place things) => root.Part<LevelBehaviour>(flight =>
    {
        flight.mStartPos = new(level.Start.X, level.Start.Y, 0);
        flight.mFaceType = level.LooksLeft ? EFaceType.Left : EFaceType.Right;
        flight.things = things.Object;
        flight.answer = [.. level.Answer.Select(point => new Vector2(point.X, point.Y))];
    });
}
