/*
 * Makes one scene for each quarter from the plans in All. Parcels pairs each plan with its path,
 * and Build turns the plan into light, song, clutter and a pattern of its roadblock. The clutter
 * comes from the plan's Fill method and the roadblock from Block; the Quarter component then gets
 * both, along with the places for roadblocks.
 */
using CarChase;

namespace Content.ChaseGame;

/// <summary>The places where one is chased: each has its light, its song, what stands there, and what police cars drive into.</summary>
internal static partial class ChaseQuarters
{
    /// <summary>
    /// Shared by day and night. A negative z points up from the ground, the way Thing lifts what it
    /// places.
    /// </summary>
    private static readonly Vector3 ToSun = new(-0.6f, 0.42f, -1);

    /// <summary>At the corners of the blocks, where a street is left first.</summary>
    private static readonly Vector2[] Corners = [new(5.6f, 5.6f), new(-5.6f, -5.6f), new(14.9f, -5.6f), new(-14.9f, 5.6f), new(5.6f, -14.9f), new(-5.6f, 14.9f),
        new(-14.9f, -14.9f), new(14.9f, 14.9f)];

    /// <summary>The third block.</summary>
    private static readonly Vector2[] Lakes = [new(-10.24f, -10.24f)];

    /// <summary>Round the tents: the first and the fourth block.</summary>
    private static readonly Vector2[] Rings =
        [.. from i in Enumerable.Range(0, 8) let turn = (i / 2 + 0.5f) * MathF.PI / 2 select (i % 2 == 0 ? new Vector2(-10.24f, 10.24f) : new(10.24f, -10.24f))
            + 7.4f * new Vector2(MathF.Sin(turn), MathF.Cos(turn))];

    /// <summary>Two at each street, with room for one car between them.</summary>
    private static readonly Vector2[] Gates =
        [new(3.3f, 10.24f), new(-3.3f, 10.24f), new(10.24f, 3.3f), new(10.24f, -3.3f), new(3.3f, -10.24f), new(-3.3f, -10.24f), new(-10.24f, 3.3f),
            new(-10.24f, -3.3f)];

    /// <summary>
    /// The order gives the number of the map, so a plan put in between shifts those after it, and
    /// Crews in ChasePage has to follow: the moon is eighth here as its tank is there. The last
    /// number is the width on the ground, from which Block works out radius and scale.
    /// </summary>
    private static readonly Plan[] All =
    [
        new("farm", "Sunday Drive", "Make the police crash", "chase", Day(0xB3B4EA, 0xC2B497), Farm, "haystack", 2.6f),
        new("fair", "Merry-go-round", "Go round the tents", "night market", Night(0xC0A0EC, 0xCC8FBC, 0xFFEBD8), Fair, "drum", 2.8f) { BlockPlaces = Rings },
        new("winter", "Thin Ice", "Lure them onto ice", "winter", Night(0x9FB4F0, 0xA9A6DC, 0xFFF4E6), Winter, "", 10.6f) { BlockPlaces = Lakes },
        new("market", "Market Day", "Use the market stalls", "rush hour", Day(0xC0B0E2, 0xCBAF9C), Market, "fruit stall", 5),
        new("harbour", "Loose Planks", "Dodge the heavy vans", "pirates", Day(0xA9B6EC, 0xB9B2B0), Harbour, "oil drum", 2.4f),
        new("desert", "Hot Sand", "Shake off ten vans", "desert", Day(0xC7A3C8, 0xD99C80), Desert, "boulder", 2.6f),
        new("playroom", "Roll the Dice", "Drive between the dice", "toy march", Day(0xC3A9DC, 0xCFA88C), Playroom, "dice", 2.7f) { BlockPlaces = Gates },
        new("moon", "Moon Tank", "Let your tank shoot", "hero", Night(0x93A9EC, 0x8C96D4, 0xF2F4FF), Moon, "boulder", 2.6f),
    ];

    /// <summary>
    /// The name goes into the path of the prefab and of the ground picture, so both have to exist
    /// under a new name too.
    /// </summary>
    private sealed record Plan(string Name, string Title, string Goal, string Song, Surroundings Light, Action<Place> Fill, string Block, float BlockWidth)
    {
        /// <summary>
        /// Measured from the middle of the map, not of a block. Build copies the places, so a
        /// quarter does not hold the shared array.
        /// </summary>
        public Vector2[] BlockPlaces { get; init; } = Corners;

        /// <summary>
        /// Goes by name and not by light, so it must be kept in step with the plans that use Night,
        /// which are these three.
        /// </summary>
        public bool IsDark => Name is "fair" or "winter" or "moon";
    }

    /// <summary>By map, from 1 on.</summary>
    public static IEnumerable<string> Paths => All.Select(plan => $"divivezeri/carchase/prefab/quarters/{plan.Name}.prefab");

    /// <summary>A scene each, so that a level loads no more than its own.</summary>
    [Parcels]
    public static IEnumerable<Parcel> Parcels() => All.Zip(Paths, (plan, path) => Parcel.Of(path, made => Build(made, plan)));

    private static void Build(Place made, Plan plan)
    {
        // Day and Night give only colours; direction and shadow are filled in here. Each plan has
        // Surroundings of its own, so this does not touch another plan.
        plan.Light.ToSun = ToSun;
        plan.Light.ShadowDistance = 90;
        made.With<SceneLight>(light => light.Surroundings = plan.Light);
        made.Song(plan.Song);
        var templates = made.Group("Templates").Hidden();
        // Clutter must be attached before Fill runs, because Puddle looks it up on the parent of
        // the block.
        var clutter = templates.Group("Clutter").With<Clutter>();
        plan.Fill(clutter);
        made.With<Quarter>(place =>
        {
            place.goal = plan.Goal;
            place.title = plan.Title;
            place.isDark = plan.IsDark;
            place.clutter = clutter.Object.Get<Clutter>()!;
            place.ground = made.SpriteOf($"skin/chase/{plan.Name}");
            place.block = Block(templates, plan.Block, plan.BlockWidth);
            place.blockPlaces = [.. plan.BlockPlaces];
        });
    }

    private static Surroundings Day(int shade, int bounce) => new() { Shade = Color.Rgb(shade), Bounce = Color.Rgb(bounce), Sun = new(1.05f, 1.02f, 0.96f) };

    private static Surroundings Night(int shade, int bounce, int sun) => new() { Shade = Color.Rgb(shade), Bounce = Color.Rgb(bounce), Sun = Color.Rgb(sun) };

    private static Roadblock Block(Place made, string toy, float width)
    {
        // Slightly less than half the width, so the circle stays just inside the thing: a width of
        // 2.6 gives 1.196 instead of 1.3.
        var block = made.Group("Block").With<CircleCollider2D>(round => (round.Radius, round.IsTrigger) = (width * 0.46f, true));
        // Without a toy the roadblock is ice: it gets no thing, but a crack that stays hidden at
        // first.
        if (toy == "")
        {
            var hole = made.Flat("skin/chase/crack", -18).At(0, 0, -0.03f).Sized(2.6f).Hidden();
            return block.Part<Roadblock>(ice =>
            {
                ice.isIce = true;
                ice.hole = hole.Object;
                ice.reach = 6.5f;
                ice.effect = "splash";
                ice.sound = "ice crack";
            });
        }

        // The toy is put here once at its own size just to be measured, under the hidden
        // templates. A toy 1.3 wide that should be 2.6 wide gets the factor 2.
        var (low, high) = made.Group("Measure").Put($"toys/{toy}").Extent();
        var thing = block.Thing(toy, 0, 0, width / (high.X - low.X));
        return block.Part<Roadblock>(stands => stands.thing = thing.Object.Get<Loose>());
    }
}
