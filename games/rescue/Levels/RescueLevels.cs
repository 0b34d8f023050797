/*
 * Describes the levels of the rescue game and builds them. The list All gives each its texts,
 * time, danger, two model lines and a building method; Table turns it into the text table the game
 * reads, and Levels into one parcel per level that runs the method and then adds signs and a
 * LevelBehaviour. The building methods share one pattern: a RescueSite with a backdrop, then
 * ground, dangers and the tourist. Heights given for land are those of its upper side, and its x
 * is the middle.
 */
using RescueLine;

namespace Content.RescueGame;

/// <summary>Each asks for a line of another kind: a bell, a hammock, a weight, a wedge, a wall.</summary>
public static class RescueLevels
{
    /// <summary>
    /// The floor of the levels that reach down to the lower edge; others give their own height, and
    /// then their model lines fit that height.
    /// </summary>
    private const float Ground = -4.9f;

    /// <summary>
    /// Name is also the key of the parcel and the template in the table, so it must be unique.
    /// Answer and Other are points of two lines in world units; moving anything in Build means
    /// checking both again.
    /// </summary>
    internal sealed record Level(string Name, string Task, int Seconds, string Danger, (float X, float Y)[] Answer, (float X, float Y)[] Other,
        Action<Place> Build)
    {
        public string Hint { get; init; } = "";
    }

    /// <summary>
    /// The order is the order of play: the table numbers the levels by their place here, from 1,
    /// and the tips on the screen use the same order. A level put in the middle shifts all that
    /// follow.
    /// </summary>
    internal static readonly Level[] All =
    [
        new("bees", "Save the tourist", 3, "bee",
            [(-2.5f, -4.6f), (-2.6f, -3.3f), (-2.25f, -1.75f), (-1.3f, -0.7f), (0, -0.35f), (1.3f, -0.7f), (2.25f, -1.75f), (2.6f, -3.3f), (2.5f, -4.6f)],
            [(-2, -4.6f), (-2, -0.4f), (2, -0.4f), (2, -4.6f)], Bees) { Hint = "Draw something round her" },
        new("help", "Help!!", 4, "fish", [(-3, -1.3f), (3, -1.3f)], [(-3.4f, -1), (0, -1.6f), (3.4f, -1)], Help) { Hint = "Catch her" },
        new("seesaw", "Lend her a hand", 4, "cactus",
            [(1.6f, -0.6f), (3.4f, -0.6f), (3.4f, 0), (1.6f, 0), (1.6f, 0.6f), (3.4f, 0.6f), (3.4f, 1.2f), (1.6f, 1.2f)],
            [(2.2f, -1.5f), (2.2f, 3), (2.5f, 3), (2.5f, -1.5f)], Seesaw) { Hint = "A long line is heavy" },
        new("slope", "Keep her feet cool", 5, "boulder", [(-0.2f, -2.8f), (0.8f, -2.8f), (0.8f, 0.2f)], [(0, -2.8f), (0.7f, -0.2f), (0.9f, -2.8f)], Slope),
        new("slow shot", "Bullet time!", 4, "cannonball", [(-1, -4), (0.6f, -4), (0.6f, 1)], [(-0.9f, -4), (0.7f, -0.2f), (3.9f, -0.2f)], SlowShot),
        new("two shots", "From both sides", 4, "cannonball", [(-1.6f, -4.3f), (-1.5f, -1.1f), (1.5f, -1.1f), (1.6f, -4.3f)],
            [(-2, -4.3f), (-0.4f, -0.9f), (0.4f, -0.9f), (2, -4.3f)], TwoShots),
        new("wind", "A stiff breeze", 5, "propeller", [(0.5f, -1.9f), (0.5f, 0.8f)], [(-3.8f, 2.5f), (-2, 2.7f)], Wind),
        new("volcano", "It rains stones", 5, "volcano", [(-1.6f, -4.1f), (-1.5f, -0.5f), (1.5f, -0.5f), (1.6f, -4.1f)],
            [(-2.2f, -4.1f), (-1, -0.5f), (1, -0.5f), (2.2f, -4.1f)], Volcano),
        new("monkey", "Catch the monkey", 3, "monkey", [(-2.8f, -1.5f), (-2.7f, 1.5f), (-0.1f, 1.5f), (0, -1.5f)],
            [(-3.2f, -1.5f), (-3.1f, 0.9f), (0.3f, 0.9f), (0.4f, -1.5f)], Monkey),
        new("fuse", "Only far away is safe", 4, "angry bomb", [(-2.4f, 2.4f), (-2.4f, 0.7f), (-1.6f, 0.7f)], [(-2.5f, 0.7f), (-2, 2.2f), (-1.5f, 0.7f)], Fuse),
        new("cake", "Bring the picnic", 5, "doughnut", [(-2.9f, 0.5f), (-0.9f, -1.4f), (1, -3.2f)], [(-2.9f, 0.5f), (0, -2.4f), (1, -3.2f)], Cake),
        new("tiger", "Bowl the tiger over", 5, "fine tiger", [(-0.7f, 0.5f), (-0.7f, 3)], [(-1, 0.6f), (-0.4f, 0.6f), (-0.7f, 3)],
            Tiger) { Hint = "Tip the plank" },
        new("all", "Everything at once", 4, "bee", [(-1, -4.1f), (-0.9f, 0.1f), (3.8f, 0.1f), (3.95f, -4.1f)],
            [(-1.1f, -4.1f), (0.4f, 0.2f), (3.4f, 0.2f), (3.95f, -4.1f)], AllAtOnce),
    ];

    /// <summary>
    /// Four head rows come first, then one row per level with two empty columns in front, such as
    /// ",,1,Save the tourist,bees,3". Nothing is quoted, so neither a task nor a name may contain a
    /// comma.
    /// </summary>
    [Scene(GameDefine.DATA_LEVEL)]
    public static TextAsset Table() => new(string.Join('\n',
    [
        ",,id,description,level_name,time", ",,number,what it is about,template,seconds", ",,int,string,string,int", ",,,,,",
        .. All.Select((level, i) => $",,{i + 1},{level.Task},{level.Name},{level.Seconds}"), "",
    ]));

    /// <summary>
    /// The key comes from the same name the table lists as level_name. Nothing is built until a
    /// parcel's function is called.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> Levels() => All.Select(level => Parcel.Of(string.Format(GameDefine.PREFAB_LEVEL_FORMAT, level.Name), place =>
    {
        level.Build(place);
        place.Group("Signs").With<GameSigns>(signs => signs.Hint = level.Hint);
        place.With<LevelBehaviour>(root =>
        {
            root.Answer = Points(level.Answer);
            root.OtherAnswer = Points(level.Other);
            root.danger = place.SpriteOf($"portraits/{level.Danger}");
            // Leaves room for clumsy drawing: 1.6 times the longer model line. For "help" these
            // are 6 and about 6.9, so the limit is about 11.05.
            root.longest = 1.6f * MathF.Max(Length(level.Answer), Length(level.Other));
        });
    }));

    private static List<Vector2> Points((float X, float Y)[] way) => [.. way.Select(point => new Vector2(point.X, point.Y))];

    /// <summary>
    /// Pairs each point with the one before it and adds the distances; a single point gives 0.
    /// </summary>
    private static float Length((float X, float Y)[] way) => way.Skip(1).Zip(way, (to, from) => Vector2.Distance(new(to.X, to.Y), new(from.X, from.Y))).Sum();

    private static void Bees(Place level)
    {
        var site = new RescueSite(level, "jungle");
        site.Land(0, Ground, 10);
        level.Put("toys/fine beehive").At(2.8f, 2.9f, 2).Turned(190).Sized(1.75f);
        var her = site.Tourist(0, Ground, 1.75f);
        // The fourth value grows from 0.2 to 2.2 in steps of 0.5, and the last goes round 1.45,
        // 1.33, 1.21, so no two bees are given the same pair.
        foreach (var (i, (x, y)) in new[] { (1.75f, 2f), (-1.6f, 3f), (3.3f, -1.6f), (-3.3f, -1.2f), (0.2f, 3.4f) }.Index())
            site.Bee(her, x, y, 0.2f + i * 0.5f, 1.45f - i % 3 * 0.12f);
    }

    private static void Help(Place level)
    {
        var site = new RescueSite(level, "jungle");
        // The two banks leave a gap from -2.2 to 2.2 over the water. A line from -3 to 3 drawn
        // above them comes to rest on both and catches her.
        site.Land(-3.3f, -2, 2.2f);
        site.Land(3.3f, -2, 2.2f);
        site.Pool("water", -5);
        site.Tourist(0, 1, 1.25f);
        site.Rope(0, 3.2f, 3);
        level.Put("toys/jungle branch").At(0, 4.6f, 1).Turned(180);
    }

    /// <summary>Whoever is heavier stays below, and below her grow thorns.</summary>
    private static void Seesaw(Place level)
    {
        var site = new RescueSite(level, "jungle");
        site.Land(0, Ground, 10);
        // Reaches from -3.5 to 3.5. She sits on the left half, so a line must fall on the right
        // one and outweigh her; the model line folds to and fro there to get its weight.
        var plank = Plank(site, level, 0, -2.7f, 7, -22, 22);
        // What lies there stays there.
        foreach (var x in new[] { 1.1f, 3.4f })
            plank.Group("Rim").At(x, 0.35f, 0).Box2D(new(0.2f, 0.5f)).Flat("skin/bar/energy", 2, 0.26f, 0.6f);
        level.Put("toys/crate").At(0, Ground, 0.6f).Turned(180).Sized(1.95f);
        site.Tourist(-2.4f, -2.5f, 1.5f, 2.4f);
        site.Thorns(-3.4f, Ground, 1.2f);
        site.Thorns(-2.2f, Ground, 1.15f);
    }

    /// <summary>Where nothing rolls, no roof is needed.</summary>
    private static void Slope(Place level)
    {
        var site = new RescueSite(level, "canyon");
        // The slope ends at -0.6 and her ground begins at -0.4, so the boulder rolls straight on
        // to her. The model line stands at 0.8, between its arrival and her place at 2.5.
        site.Slope(-4.8f, 2.2f, -0.6f, -1.2f);
        site.Land(1.8f, -3.1f, 4.4f);
        site.Pool("lava", -5.2f);
        site.Stone("boulder", -3.3f, 2.4f, 0.8f, 2);
        site.Tourist(2.5f, -3.1f, 1.5f);
    }

    /// <summary>The ball creeps while one draws. What has no foot falls over.</summary>
    private static void SlowShot(Place level)
    {
        var site = new RescueSite(level, "canyon");
        site.Land(0, -4.3f, 10);
        // The cannon stands on a ledge well above the floor, so the wall has to be high: the model
        // line reaches from -4 up to 1, past the height of the ledge at -0.4.
        site.Land(-3.4f, -0.4f, 2.6f);
        site.Cannon(-3.4f, -0.4f, 4, 0.12f, 4.6f, 1.2f);
        site.Tourist(2.2f, -4.3f, 1.6f);
    }

    /// <summary>From both sides at once.</summary>
    private static void TwoShots(Place level)
    {
        var site = new RescueSite(level, "canyon");
        site.Land(0, -4.6f, 10);
        // Minus side turns each cannon inwards: the left one gets 1, the right one -1. The left
        // ledge lies two units higher than the right one, so a shelter has to be closed on both
        // sides up to its roof.
        foreach (var side in new[] { -1, 1 })
        {
            site.Land(side * 3.7f, side < 0 ? 0.6f : -1.4f, 1.9f);
            site.Cannon(side * 3.8f, side < 0 ? 0.6f : -1.4f, -side, 0.05f, 3.5f);
        }

        site.Tourist(0, -4.6f, 1.4f);
    }

    /// <summary>A post stands at the brink: a line that leans on it holds her. Or one stops the wind where it comes from.</summary>
    private static void Wind(Place level)
    {
        var site = new RescueSite(level, "canyon");
        // The force pushes to the right, across the whole zone of 9 by 9, towards the brink and
        // the thorns behind it.
        var wind = level.Group("Wind").At(0, 0, 0).Zone2D(new(9, 9))
            .With<WindBehaviour>(wind => wind.mWindForce = new(16, 0, 0));
        wind.Group("Air").At(0, 1, 0).Blows(9, 6, 5);
        site.Propeller(wind, -2.9f, 2.6f);
        site.Land(0, Ground, 10);
        // Ends at 1.3, just behind the post at 1. The model line stands at 0.5, so the wind leans
        // it against the post and it holds her.
        site.Land(-1.2f, -2.2f, 5);
        site.Post(1, -2.2f, 1.2f);
        foreach (var x in new[] { 2.1f, 3, 3.8f }) site.Thorns(x, Ground, 1.1f);
        site.Tourist(-1.8f, -2.2f, 1.5f);
    }

    /// <summary>Smoke hangs low: there is no room for a high roof.</summary>
    private static void Volcano(Place level)
    {
        var site = new RescueSite(level, "cave");
        site.Land(0, -4.4f, 10);
        level.Onlooker("toys/volcano", -2.4f, -4.4f, 2.6f);
        // Both model lines keep their roofs down at -0.5 to stay out of the smoke.
        site.Smoke(0, 2.4f, 9, 4.4f);
        site.Tourist(0, -4.4f, 1.6f);
        site.Rain("boulder", 3.4f, 5.6f);
    }

    /// <summary>He has her camera, and hops to and fro until something lies over him. What only leans on her does not reach over his rock.</summary>
    private static void Monkey(Place level)
    {
        var site = new RescueSite(level, "cave");
        site.Land(0, -4.4f, 10);
        // The rock reaches from -3 to 0.2. The first model line has its feet at -2.8 and 0, so it
        // stands on the rock; the second, from -3.2 to 0.4, passes it on both sides.
        site.Land(-1.4f, -1.8f, 3.2f);
        var monkey = level.Group("Monkey").At(-1.4f, -1.8f, 0).With<Hopper>(hopper => hopper.way = 1);
        monkey.Put("close/fine monkey").Turned(180).Sized(1.5f).Plays("idle").Feels(Mood.Grin);
        // Hangs below the monkey, so the place that has to be covered hops along with him.
        monkey.Group("Middle").At(0, 1, 0).With<CatchDragonRule>();
        // A cage that is wider than his rock hangs on his head.
        level.Group("Head").At(-1.4f, -0.7f, 0).Box2D(new(1.2f, 2.2f)).Object.Layer = RescueSite.Hers;
        site.Tourist(3.1f, -4.4f, 1.4f);
    }

    /// <summary>The blast goes through any line, but not far. Once the bomb has fallen down it is too near.</summary>
    private static void Fuse(Place level)
    {
        var site = new RescueSite(level, "cave");
        site.Land(0, -4.4f, 10);
        // The ledge ends at -1.4 and the bomb is pushed to the right. The model line stands at
        // -2.4 with its foot towards the brink, and so keeps the bomb up there.
        site.Land(-3, 0.4f, 3.2f);
        site.Push(Bomb(site, level, -3.5f, 1.2f), 3);
        site.Tourist(2.2f, -4.4f, 1.6f);
    }

    /// <summary>Both must reach the blanket.</summary>
    private static void Cake(Place level)
    {
        var site = new RescueSite(level, "night garden");
        site.Land(-3.3f, 0, 2.2f);
        // Between this ground, which begins at -0.3, and the ledge, which ends at -2.2, lies open
        // water. The line has to make a ramp across it down to the blanket.
        site.Land(2, -3.6f, 4.6f);
        site.Pool("water", -5.2f);
        site.Treat("doughnut", -3, 0.52f, 1.8f);
        site.Treat("melon", -3.9f, 0.52f, 1.8f);
        level.Flat("skin/bar/energy", 1, 1.7f, 0.16f).At(0.9f, -3.5f, 0);
        // The zone reaches from 0.1 to 1.7 across and from -3.45 to -2.55 in height; the strip
        // above is only its picture.
        level.Group("Blanket").At(0.9f, -3, 0).Zone2D(new(1.6f, 0.9f)).With<JudgmentTrigger>();
        site.Tourist(2.9f, -3.6f, 1.5f);
    }

    /// <summary>He would leap over any wall. Above him lies a boulder on a plank, which tips where a line falls on it.</summary>
    private static void Tiger(Place level)
    {
        var site = new RescueSite(level, "night garden");
        site.Land(0, -4.4f, 10);
        // A small prop below the middle of the plank.
        site.Land(-2.1f, -1.05f, 0.5f);
        // The limits let it tip one way only, its right end down by up to 28 degrees. The boulder
        // lies left of the middle and holds it level until a line falls on the right end, near
        // -0.7.
        Plank(site, level, -2.1f, -0.7f, 3.4f, -28, 0);
        site.Stone("boulder", -2.4f, 0.2f, 0.7f, 1);
        // It shall not roll on to her.
        site.Land(1.75f, -2.9f, 0.5f);
        // She is made first, because the tiger is given her as his aim.
        site.Tiger(site.Tourist(3.2f, -4.4f, 1.5f), 0.2f, -4.4f, 1.5f);
    }

    private static Place Bomb(RescueSite site, Place level, float x, float y)
    {
        // A stone like any other, with a Bomb added, so it rolls and can be pushed. The sparks
        // hang below it and move along.
        var bomb = site.Stone("angry bomb", x, y, 0.8f, 1.2f);
        return bomb.With<Bomb>(made => (made.spark, made.portrait) =
            (bomb.Burst("sparks").At(0.5f, 0.8f, -2).Object.GetBelow<Emitter>(true)!, level.SpriteOf("portraits/angry bomb")));
    }

    /// <summary>Turns about its middle, from one angle to another, once the line is finished.</summary>
    private static Place Plank(RescueSite site, Place level, float x, float y, float length, float from, float to)
    {
        // One size serves the collider and the picture, so what is seen is also what is touched.
        var size = new Vector2(length, 0.35f);
        var plank = level.Group("Plank").At(x, y, 0).With<BoxCollider2D>(box => (box.Size, box.Surface) = (size, new(0.9f)));
        // The limits count from the level position in which the plank is built.
        plank.With<Body2D>(body => body.Mass = 1).With<HingeJoint>(hinge => hinge.Limits = new(from, to));
        plank.Flat("skin/bar/energy", 2, size.X, size.Y);
        // Returns the plank itself, so a caller can hang more on it, as Seesaw does with its rims.
        return site.Waits(plank);
    }

    /// <summary>One line with two uses: a wall far away, and a roof.</summary>
    private static void AllAtOnce(Place level)
    {
        var site = new RescueSite(level, "night garden");
        site.Land(0, -4.4f, 10);
        // The bomb lies on this slope and needs no push to come down towards her. The left leg of
        // the model line, near -1, stops it just past the lower end at -1.6.
        site.Slope(-5, 1.6f, -1.6f, -4);
        Bomb(site, level, -3.6f, 1.2f);
        var her = site.Tourist(2.4f, -4.4f, 1.5f);
        // Three bees, with a fourth value of 0.3, 1.1 and 1.9. Against them the same line needs
        // its roof and a right leg, beyond her place at 2.4.
        foreach (var (i, (x, y)) in new[] { (1.2f, 3.2f), (3.4f, 2.4f), (-0.4f, 2.2f) }.Index()) site.Bee(her, x, y, 0.3f + i * 0.8f, 1.4f);
    }
}
