/*
 * Puts snakes together from code and prepares the pool from which the game borrows them. Add
 * builds one complete snake, with body, head, badge and all coats, and wires its parts into
 * SnakeBehaviour; SnakeTrack uses it for rivals. Lend calls it once more for the player's snake,
 * then registers that and the bursts as templates under their prefab keys. What is changed in Add
 * therefore changes both player and rivals, while Lend is the place for what belongs to the player
 * alone.
 */
namespace Content.SnakeGame;

using Kit;
using SnakeRunner;
using static SnakeRunner.GameDefine;

/// <summary>Snakes, and the bursts that go with them.</summary>
internal static class SnakeToys
{
    /// <summary>From the neck to the tail: a little thicker in the middle, and a thin end.</summary>
    private static readonly Curve Body = Curve.Smooth((0, 1.7f), (0.12f, 2.1f), (0.6f, 1.95f), (0.88f, 1.2f), (1, 0.25f));

    /// <summary>
    /// Where both names are the same, as for green and red, one model serves as closed and open
    /// head; only yellow gets a second one.
    /// </summary>
    private static readonly (ESnakeColor Color, int Back, int Patch, int Belly, string Head, string Open)[] Coats =
    [
        (ESnakeColor.Yellow, 0xFFCB45, 0xF5812A, 0xFFF1C4, "road snake head", "hungry road snake head"),
        (ESnakeColor.Green, 0x57D077, 0x2CA85A, 0xD6F58C, "small snake head", "small snake head"),
        (ESnakeColor.Red, 0xE8553F, 0xA62834, 0xFFC9A8, "rival snake head", "rival snake head"),
    ];

    public static Place Add(Place place)
    {
        var snake = place.Group("Snake").With<MeshRenderer>(body => body.Material = place.Art<Material>("materials/lit"));
        var clear = place.Art<Material>("materials/clear");
        snake.With<MatsSwitch>(mats => mats.mMatsList.AddRange(Coats.Select(coat =>
            new MatsSwitch.MatsItem { color = coat.Color, normalMats = [place.Art<Material>("materials/lit")], blinkMats = [clear] })));
        var head = snake.Group("Head");
        head.Group("Mouth").Zone(new(0.7f, 0.6f, 0.6f), new(0, 0.3f, 0.3f))
            .With<SnakeHeadCollider>();
        // Reaches from 0.15 to 0.85 ahead and the mouth only from 0 to 0.6, so the nose meets
        // things 0.25 earlier.
        head.Group("Nose").Zone(new(0.55f, 0.4f, 0.7f), new(0, 0.3f, 0.5f))
            .With<SnakeBounusChecker>();
        // Runs only when AddRange goes through it further down, and each pass puts new head models
        // below the head. Go through it just once, or a second, unused set appears.
        var coats = Coats.Select(coat =>
        {
            var closed = head.Put("toys/" + coat.Head).Sized(0.8f).Hidden().Object;
            return new SnakeCoat
            {
                Color = coat.Color, Back = Color.Rgb(coat.Back), Patch = Color.Rgb(coat.Patch), Belly = Color.Rgb(coat.Belly), Head = closed,
                Open = coat.Open == coat.Head ? closed : head.Put("toys/" + coat.Open).Sized(0.8f).Hidden().Object,
            };
        });

        var badge = snake.Group("Badge");
        var ground = badge.Flat("skin/pill/cream", 20, 0.95f, 0.62f);
        // Slightly nearer and with order 21 against the pill's 20, so that the number is drawn
        // over its ground.
        var points = badge.Group("Points").At(0, 0, -0.02f).With<TextRenderer>(text => (text.Color, text.Order) = (Color.White, 21));
        var letters = points.Object.Get<TextRenderer>()!;
        letters.Settings = letters.Settings with { Size = 44 };
        return snake.With<SnakeBehaviour>(made =>
        {
            made.coats.AddRange(coats);
            made.mHeadTrans = head.Object.Transform;
            made.mUICanvas = badge.Object;
            made.mScoreTxt = letters;
            made.mScoreBg = ground.Object.Get<SpriteRenderer>()!;
            made.mModel.mBodyRadiusCurve = Body;
        });
    }

    /// <summary>That of the player, and all bursts, ready to be lent.</summary>
    public static void Lend(Place game)
    {
        var templates = game.Group("Templates").Hidden();
        // Set after Add, so this bow is the player's alone; rivals come from Add directly and keep
        // the default.
        var own = Add(templates).With<FoodChecker>().With<SnakeBehaviour>(snake => snake.mModel.bow = 1.15f);
        (string Key, string Effect)[] bursts =
        [
            (PREFAB_KEY_FXADDONE, "sparks"), (PREFAB_KEY_FXEATBALL, "splash"), (PREFAB_KEY_FXEATSNAKE, "burst"), (PREFAB_KEY_FXHIT, "hit"),
            (PREFAB_KEY_FXNEGATIVEDOOR, "smoke"), (PREFAB_KEY_FXPOSITIVEDOOR, "heal"), (PREFAB_KEY_FXPASSGATE, "shine"),
        ];
        game.Group("Pool").With<PrefabPoolManager>(pool =>
        {
            pool.RootTrans = game.Group("Returned").Hidden().Object.Transform;
            pool.mPrefabArr = [new() { assetPath = PREFAB_KEY_SNAKE, assetObj = own.Object },
                .. bursts.Select(burst => new PrefabPool.PrefabItem { assetPath = burst.Key, assetObj = templates.Burst(burst.Effect).Object })];
        });
    }
}
