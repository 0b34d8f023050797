/*
 * Describes ten catching levels as data and turns each into a scene. All pairs the records with
 * their numbers; Build then sets the stage, lays out the spots, makes hidden patterns of what
 * falls, and adds the girl with her basket and the row of pictures and hearts. Nothing moves here:
 * the objects carry script parts, and CatchPage searches for them by name, such as Toy, Shadow,
 * Caught 1 and Heart 1. Renaming one, or changing which child comes first, breaks that search at
 * run time only.
 */
namespace Content.CatchGame;

/// <summary>Who drops what, and from where. How it falls is in catch.lua.</summary>
public static class CatchLevels
{
    private const float Ground = -5.1f;
    private const float HeroSize = 0.8f;
    /// <summary>
    /// Counted up from Ground, so the rim lies at -5.1 + 2.3 = -2.8 in the world, the height
    /// CatchPage.PassBy keeps as its own constant. Change both together.
    /// </summary>
    private const float Rim = 2.3f;
    private const float BasketWidth = 1.5f;
    /// <summary>
    /// Sets the slots in the row. The goal texts, the Order lists and CatchPage, which looks for
    /// Caught 5, hold the same five on their own.
    /// </summary>
    private const int Wanted = 5;
    /// <summary>
    /// CatchPage counts Heart 1 to Heart 3 for the stars, so its range must follow this number.
    /// </summary>
    private const int Hearts = 3;
    /// <summary>
    /// A slot not yet filled must not be plain white, as CatchPage.IsBright takes exactly
    /// Color.White for caught.
    /// </summary>
    private static readonly Color Unseen = Color.Rgb(0x2E2145, 0.55f);

    /// <param name="Place">A light, and the pictures behind everything.</param>
    /// <param name="Spots">Where things fall from, each far from its neighbours.</param>
    private sealed record Level(
        string Name, string Light, string Place, string Song, string Goal, string Hint, Thing[] Things, (float X, float Y)[] Spots)
    {
        /// <summary>Stands at each spot, or by itself.</summary>
        public Action<Place, int>? Giver { get; init; }

        /// <summary>Stand in the background.</summary>
        public (string Toy, float X, float Y, float Size, float Turn)[] Scenery { get; init; } = [];

        /// <summary>Which of the things are wanted, one after the other. Otherwise all of them, and any counts.</summary>
        public int[] Order { get; init; } = [];
    }

    /// <param name="Toy">It turns about its middle, which lies so high.</param>
    private sealed record Thing(string Toy, float Size, float Middle, bool IsBomb = false, bool HasUmbrella = false);

    private static readonly Level Orchard = new(
        "Apple orchard", "day", "day", "lazy afternoon", "Catch 5 apples", "Slide under the apple", [new("apple", 1.15f, 0.4f)],
        [(-3.1f, 1.5f), (-1.2f, 1.1f), (1.2f, 1.2f), (3.1f, 1.6f)])
    {
        Scenery =
        [
            ("orchard tree", -3.6f, -1.3f, 0.5f, 150), ("orchard tree", -0.9f, -1.1f, 0.45f, 190), ("orchard tree", 1.2f, -1.2f, 0.48f, 160),
            ("orchard tree", 3.7f, -1.3f, 0.5f, 200), ("fence", -3.2f, -1.75f, 0.62f, 180), ("fence", -1.6f, -1.75f, 0.62f, 180),
            ("fence", 0, -1.75f, 0.62f, 180), ("fence", 1.6f, -1.75f, 0.62f, 180), ("fence", 3.2f, -1.75f, 0.62f, 180),
            ("orchard tree", -2.2f, -2.5f, 0.95f, 170), ("orchard tree", 2.2f, -2.5f, 0.95f, 195), ("beehive", 0.1f, -2.75f, 0.8f, 190),
            ("sheep", -3.6f, -3, 0.6f, 130),
        ],
    };

    private static readonly Level Henhouse = new(
        "Henhouse", "dawn", "dawn", "workshop", "Catch 5 eggs", "Three hens, one basket", [new("egg", 1.05f, 0.35f)],
        [(-2.9f, 1.9f), (0, 2.7f), (2.9f, 1.9f)])
    {
        Scenery =
        [
            ("barn", -2.6f, -1.9f, 0.95f, 160), ("windmill", 2.9f, -2.1f, 0.9f, 200), ("fence", 0.1f, -2, 0.62f, 180), ("fence", 1.7f, -2, 0.62f, 180),
            ("haystack", -0.6f, -2.5f, 0.8f, 160), ("sunflower", -3.7f, -2.9f, 0.8f, 170), ("sunflower", -3.1f, -3, 0.7f, 190),
            ("sunflower", 3.7f, -3, 0.75f, 190),
        ],
        Giver = (spot, i) =>
        {
            spot.Flat("skin/land/dawn", -10, 2, 0.75f).At(0, 0.15f, 0);
            spot.Put("toys/chicken").At(0, 0.5f, 0).Turned(i == 1 ? 180 : i == 0 ? 140 : 220).Sized(1.15f).Named("Giver").Plays("idle");
        },
    };

    private static readonly Level Snowfall = new(
        "Special delivery", "snow", "peaks", "winter", "Catch 5 presents", "The wind turns", [new("gift", 0.78f, 0.5f, HasUmbrella: true)],
        [(-1.9f, 4.6f), (0, 4.1f), (1.9f, 4.9f)])
    {
        Scenery = [("pine", -3.2f, -2.1f, 1.5f, 180), ("pine", -1.9f, -1.7f, 1, 180), ("snowman", 3, -2.8f, 1, 200), ("pine", 2, -1.6f, 0.9f, 180)],
    };

    private static readonly Level Jungle = new(
        "Banana bandits", "jungle", "jungle", "circus", "Catch 5 bananas", "Watch the shadow", [new("banana", 1.1f, 0.4f)],
        [(-3.2f, 2.1f), (3.2f, 2.9f)])
    {
        Giver = (spot, i) =>
        {
            spot.Flat("skin/land/day", -10, 2.4f, 0.75f).At(i == 0 ? -0.4f : 0.4f, -0.6f, 0);
            spot.Put("toys/monkey").At(0, -0.25f, 0).Turned(i == 0 ? 130 : 230).Sized(1.1f).Named("Giver").Knows("idle", "throw");
        },
    };

    private static readonly Level Harbour = new(
        "Stormy harbour", "day", "harbour", "pirates", "Catch 5, no bombs", "Let the bombs fall",
        [new("melon", 1.05f, 0.42f), new("angry bomb", 0.52f, 0, IsBomb: true)],
        [(-3.4f, 3), (-1.15f, 3.4f), (1.15f, 3.4f), (3.4f, 3)])
    {
        Scenery = [("palm", -3, -2.3f, 1.4f, 180), ("chest", 2.9f, -2.7f, 0.9f, 200), ("flag", 1.8f, -2.2f, 1, 180)],
        Giver = (spot, i) => spot.Flat("skin/storm/cloud", 5).At(0, 0.35f, 0).Sized(0.62f).Named("Giver"),
    };

    /// <summary>
    /// Three treats are wanted in any order. With Order left empty, Tally shows the first, the
    /// doughnut, in all five slots, and CatchPage reads a row of one kind as having no order.
    /// </summary>
    private static readonly Level Fair = new(
        "Clowns' treat", "candy fair", "candy fair", "toy march", "Catch 5, no bombs", "Now all at once",
        [new("doughnut", 1.1f, 0.35f), new("cupcake", 1, 0.45f), new("ice cream", 0.95f, 0.5f), new("angry bomb", 0.52f, 0, IsBomb: true)],
        [(-3.2f, 2.9f), (0, 4.4f), (3.2f, 2.9f)])
    {
        Giver = (spot, i) =>
        {
            // Nobody stands at the middle spot, yet the spot exists: Build makes its group before
            // calling this.
            if (i == 1) return;
            spot.Flat("skin/land/dusk", -10, 2.4f, 0.75f).At(i == 0 ? -0.4f : 0.4f, -0.6f, 0);
            spot.Put("toys/clown").At(0, -0.25f, 0).Turned(i == 0 ? 140 : 220).Sized(0.8f).Named("Giver").Knows("idle", "throw");
        },
    };

    private static readonly Level Nursery = new(
        "Bouncy room", "playroom", "playroom", "wobble", "Catch 5 balls", "Let them bounce first", [new("beach ball", 1.1f, 0.5f)],
        [(-3, 4.2f), (-1, 4.6f), (1, 4.6f), (3, 4.2f)])
    {
        Scenery = [("bear", -3.1f, -2.7f, 1.1f, 160), ("drum", 3, -2.7f, 0.9f, 200)],
    };

    private static readonly Level Kitchen = new(
        "Shopping list", "kitchen table", "kitchen table", "quiz", "Catch them in order", "Only what comes next",
        [new("strawberry", 1.1f, 0.4f), new("cheese", 0.95f, 0.35f), new("carrot", 1, 0.45f)],
        [(-3, 3.6f), (-1, 4.1f), (1, 4.1f), (3, 3.6f)])
    {
        Order = [0, 1, 2, 1, 0],
    };

    private static readonly Level Treasury = new(
        "Heavy crowns", "castle yard", "castle yard", "hero", "Catch 5 crowns", "Each one makes you slower", [new("crown", 1.05f, 0.35f)],
        [(-3.3f, 3.4f), (-1.6f, 4), (1.6f, 4), (3.3f, 3.4f)])
    {
        Scenery = [("chest", -3, -2.7f, 0.9f, 160), ("chest", 3, -2.7f, 0.9f, 200)],
    };

    /// <summary>
    /// Order holds indexes into Things and leaves out 3, the bomb; the five slots read ice cream,
    /// melon, doughnut, ice cream, doughnut. New things go behind the present ones, or these
    /// indexes shift.
    /// </summary>
    private static readonly Level NightMarket = new(
        "Night market", "night garden", "night garden", "night market", "In order, no bombs", "Look at the row above",
        [new("ice cream", 0.95f, 0.5f), new("doughnut", 1.1f, 0.35f), new("melon", 1, 0.42f), new("angry bomb", 0.52f, 0, IsBomb: true)],
        [(-3.2f, 2.3f), (3.2f, 2.9f)])
    {
        Order = [0, 2, 1, 0, 1],
        Giver = (spot, i) =>
        {
            spot.Flat("skin/land/night", -10, 2.4f, 0.75f).At(i == 0 ? -0.4f : 0.4f, -0.6f, 0);
            spot.Put("toys/monkey").At(0, -0.25f, 0).Turned(i == 0 ? 130 : 230).Sized(1.1f).Named("Giver").Knows("idle", "throw");
        },
    };

    /// <summary>
    /// The place in this list gives a level its number. Static fields are set from top to bottom,
    /// so the list must stay below the levels, or it would be filled with nulls. CatchPage.Levels
    /// repeats the count.
    /// </summary>
    private static readonly Level[] Levels = [Orchard, Henhouse, Snowfall, Jungle, Harbour, Fair, Nursery, Kitchen, Treasury, NightMarket];

    [Parcels]
    public static IEnumerable<Parcel> All() => Levels.Select((level, i) => Parcel.Of($"catch/level {i + 1}", scene => Build(scene, level, i + 1)));

    private static void Build(Place scene, Level level, int number)
    {
        scene.FlatCamera();
        scene.Light(level.Light);
        scene.Backdrop(level.Place);
        scene.Song(level.Song);
        var signs = scene.Signs(level.Goal, level.Hint, $"{number} · {level.Name}");
        foreach (var (toy, x, y, size, turn) in level.Scenery) scene.Onlooker($"toys/{toy}", x, y, size, turn);
        // Only the first level shows a hand. It must be made before signs takes hold of its
        // object.
        if (level == Orchard)
        {
            var hand = scene.Picture("skin/hint/grab", 330, 1050, 84, 84).With<GuideHand>(guide => guide.Way = new(170, 0));
            signs.With<GameSigns>(shown => shown.Hand = hand.Object);
        }

        var spots = scene.Group("Spots");
        // The ?. skips its arguments too when there is no Giver, so this loop then makes no group
        // and the lines below add bare spots. With a Giver, the group already stands in place when
        // the Giver fills it, and i is the index in Spots.
        for (var i = 0; i < level.Spots.Length; i++) level.Giver?.Invoke(spots.Group("Spot").At(level.Spots[i].X, level.Spots[i].Y, 0), i);
        if (level.Giver is null)
            foreach (var (x, y) in level.Spots) spots.Group("Spot").At(x, y, 0);

        // Patterns, kept out of sight: CatchPage looks for their copies, named Thing(Clone) and
        // Bomb(Clone). They stand in the order of level.Things, the one that Order's indexes mean.
        var things = scene.Group("Things").Hidden();
        foreach (var thing in level.Things) Fall(things, thing);
        Catcher(scene);
        Tally(scene, level);
    }

    /// <summary>Its behaviour tells the script which of its parts is which.</summary>
    private static void Catcher(Place scene)
    {
        var catcher = scene.Group("Catcher").At(0, Ground, 0);
        catcher.Flat("skin/effect/shadow", -1).At(0, 0, 0).Sized(1.4f);
        var toy = catcher.Put("toys/girl").Turned(180, 6).Sized(HeroSize).Named("Toy").Knows("carry", "carry run", "cheer", "hit", "sad");
        // Scaled with the girl, so that it stays at the same place on her body: 1.92 * 0.8 = 1.536
        // above the ground.
        var basket = catcher.Put("toys/basket").At(0, 1.92f * HeroSize, 0).Turned(180, 14).Named("Basket");
        // Centred a little under the rim, at 2.3 - 0.15 = 2.15 above the girl's feet, or -2.95 in
        // the world.
        catcher.Zone2D(new(BasketWidth, 0.4f), new(0, Rim - 0.15f, 0));
        catcher.With<GameLuaBehaviour>(part =>
        {
            part.isStaticType = false;
            part.isUpdate = true;
            part.TransformObj = [new() { name = "toy", value = toy.Object.Transform }, new() { name = "basket", value = basket.Object.Transform }];
        });
    }

    private static void Fall(Place things, Thing thing)
    {
        var made = things.Group(thing.IsBomb ? "Bomb" : "Thing");
        var shadow = thing.IsBomb ? made.Flat("skin/effect/soft-dot", -1, 1.7f, 0.64f) : made.Flat("skin/effect/shadow", -1);
        shadow.Named("Shadow");
        var toy = made.Group("Toy");
        if (thing.IsBomb)
        {
            toy.Flat("skin/effect/glow", -2).Sized(2).With<SpriteRenderer>(glow => glow.Color = Color.Rgb(0xFF5B45, 0.9f));
            made.Flat("skin/stage/alert", 9).At(0.62f, 0.5f, -2).Sized(0.8f).Named("Sign");
            shadow.With<SpriteRenderer>(spot => spot.Color = Color.Rgb(0xE8473F, 0.85f));
        }

        // Lowered by its scaled middle, so that the toy turns about its centre and not its foot:
        // the apple goes down by 0.4 * 1.15 = 0.46. On a Thing this must be Toy's first child, as
        // CatchPage.IsGood reads the name of child 0; on a bomb the glow comes first, but the name
        // Bomb is refused before that.
        var look = toy.Put($"toys/{thing.Toy}").At(0, -thing.Middle * thing.Size, 0).Turned(thing.IsBomb ? 180 : 160, 8).Sized(thing.Size);
        if (thing.IsBomb) look.Object.Transform.Find("calm face")!.Object.DestroyNow();
        // Added after the toy, which thereby stays child 0.
        if (thing.HasUmbrella) toy.Put("toys/umbrella").At(0, 0.55f, 0.1f).Turned(0, -12).Sized(0.8f).Named("Umbrella");
        made.With<CircleCollider2D>(disc => (disc.IsTrigger, disc.Radius) = (true, thing.IsBomb ? 0.42f : 0.34f));
        made.With<GameLuaBehaviour>(part =>
        {
            part.isStaticType = false;
            // CatchPage.FallingIn passes over parts with this off.
            part.isUpdate = true;
            part.longObj = [new() { name = "bomb", value = thing.IsBomb ? 1 : 0 }];
            part.TransformObj = [new() { name = "toy", value = toy.Object.Transform }, new() { name = "shadow", value = made.Object.Transform.Find("Shadow") }];
        });
    }

    /// <summary>What was caught, and the hearts that are left.</summary>
    private static void Tally(Place scene, Level level)
    {
        const float step = 40;
        // Eight steps and the margins: 8 * 40 + 56 = 376, which puts the row's left edge at (720 -
        // 376) / 2 = 172.
        const float width = (Wanted + Hearts) * step + 56;
        var tally = scene.Room("Tally", (720 - width) / 2, 116, width, 52);
        tally.Picture("skin/pill/dark", 0, 0, width, 52);
        for (var i = 0; i < Wanted; i++)
        {
            var isOrdered = level.Order.Length > 0;
            // An empty Order yields 0 for each slot, so the first thing must be a wanted one and
            // no bomb. In the kitchen, i = 3 gives Order[3] = 1, the cheese.
            var toy = level.Things[level.Order.ElementAtOrDefault(i)].Toy;
            var slot = tally.Picture($"portraits/{toy}", 14 + i * step, 5, 42, 42).Named($"Caught {i + 1}");
            // One must see what it is before it is caught.
            slot.With<Image>(picture => picture.Color = isOrdered ? Color.White.Fade(0.45f) : Unseen);
            // An empty child that only carries the toy's name. CatchPage.IsWanted reads child 0 of
            // each slot to tell whether the row is mixed and what comes next, and compares that
            // with the name of the falling toy.
            slot.Group(toy);
        }

        for (var i = 0; i < Hearts; i++) tally.Picture("skin/effect/heart", 40 + (Wanted + i) * step, 9, 34, 34).Named($"Heart {i + 1}");
    }
}
