using DiviveZeri.ZoraZav;
using DiviveZeri.ZoraZav.QuibG;
using Quib;

namespace Content;

/// <summary>The reef of the three fish games: its managers, its water, and those who live there.</summary>
public static class Reef
{
    private const string Home = "divivezeri/zorazav";
    private const string Texts = """
        What the fish games say.
        key,CN,EN
        Level,关卡,Level
        click,点这里,Tap!
        prtut1,绳子不能穿过你！,Not through the fish!
        prtut2,这里不行！,Too far~ or taken!
        """;

    private static readonly (string Name, string Sound)[] Sounds =
    [
        ("Bubble_Boss", "boss comes"), ("Bubble_bubble", "bubble loop"), ("Bubble_FishGrow", "fish grow"), ("Bubble_EatFish", "gulp"),
        ("Bubble_Get_Score", "bubble pops"), ("magnetAttract", "magnet"), ("EatFish_Get_Score", "bubble shot"), ("PullRope_Get_Score", "bubble shot"),
        ("PullRope_Click", "magnet click"), ("PullRope_EatFish", "gulp"), ("fish dash", "fish dash"), ("burp", "burp"),
        ("hat off", "balloon pop"), ("hat on", "crown"), ("passer", "whale"),
    ];

    private static readonly (string Name, string Effect)[] Effects =
    [
        ("Vfx_Confetti", "confetti"), ("ZoraZav_Bubble_chiyu", "bubbles"), ("EF_ZoraZav_BubbleMagnent", "shine"),
        ("EF_ZoraZav_PullRope_defen", "stars"), ("Defen_EatFish", "stars"), ("EF_ZoraZav_EatFishEvolute", "magic"), ("EF_ZoraZav_EatFish_Magnet", "shine"),
        ("burp", "burp"),
    ];

    /// <summary>By how much the land lies lower than on other backgrounds.</summary>
    private const float Depth = 2.9f;

    /// <summary>How far each layer of the background stays behind the things in front of it.</summary>
    private static readonly (string Layer, float Share)[] Depths = [("sky", 1), ("clouds", 0.8f), ("far-hills", 0.6f), ("hills", 0.35f), ("ground", 0)];

    private static readonly (string Toy, float Size)[] Plants =
    [
        ("kelp", 1.5f), ("fan coral", 1.3f), ("sea grass", 1.5f), ("tube coral", 1.2f), ("kelp", 1.9f), ("brain coral", 1.2f), ("anemone", 1.2f),
        ("coral", 1.5f),
        ("sea grass", 1.2f), ("reef rock", 1.2f), ("kelp", 1.3f), ("urchin", 0.9f),
    ];

    /// <summary>The one entry: the number of the level says whose templates it brings to life.</summary>
    [Scene(Home + "/entry.prefab")]
    public static void Entry(Place game)
    {
        game.With<DiviveZeri.ZoraZav.QuibG.QuibGameEntryGenFromPrefab>(games =>
        {
            games.commonList = [Refer("common")];
            games.miniGameList = [.. new[] { "eatfish", "bubble", "pullrope" }.Select(part => new ZoraZavMiniPrefabList { list = [Refer(part)] })];
        }).Root<QuibGame>(Texts);
        game.Hears(Sounds);
        game.Object.GetBelow<QuibPoolMgr>(true)!.poolRefer = new()
        {
            list =
            [
                .. Effects.Select(part => new QuibReferObject(game.Art<SceneObject>($"effects/{part.Effect}"), part.Name)),
                new(Trail(game), "EF_ZoraZav_07youdongpaopao"),
            ],
        };

        static QuibReferObject Refer(string part) => new() { name = part + ".prefab", assetBundlePath = Home, notRealRefer = true };
    }

    /// <summary>Small bubbles that stay behind where a fish swims. One that rests leaves none.</summary>
    private static SceneObject Trail(Place game) => game.Group("Trail").Hidden().With<Emitter>(bubbles =>
    {
        bubbles.Pictures.Add(game.Art<Sprite>("skin/effect/bubble"));
        bubbles.Loops = true;
        bubbles.RatePerUnit = 1.7f;
        bubbles.Lifetime = (1.4f, 2.4f);
        bubbles.Size = (0.2f, 0.5f);
        bubbles.Speed = (0.1f, 0.4f);
        bubbles.Radius = 0.6f;
        bubbles.Order = -1;
        bubbles.Pull = 1.1f * Vector3.UnitY;
        bubbles.Drag = 1.2f;
        bubbles.Sway = 0.12f;
        bubbles.SizeOverLife = Curve.Smooth((0, 0.3f), (0.25f, 1), (1, 1.05f));
        bubbles.ColorOverLife = new((0, Color.White), (0.6f, Color.White), (1, Color.White.Fade(0)));
    }).Object;

    /// <summary>Who leads all three.</summary>
    [Scene(Home + "/common.prefab")]
    public static void Common(Place game)
    {
        game.Group("Flow").With<ProgressMgr>().With<MessageCenter>().With<DiviveZeri.ZoraZav.InputMgr>();
        game.Group("Following effects").With<VfxMgr>();
    }

    /// <summary>The eye of one of the games, and the water before it.</summary>
    /// <param name="view">Half of the height that the camera sees at first.</param>
    /// <param name="farthest">The same when the fish has grown as much as it can.</param>
    /// <param name="start">Where the camera is at first, from left to right.</param>
    /// <param name="height">Where the middle of the water is.</param>
    /// <param name="hasWater">Otherwise each level brings its own water, light and song.</param>
    internal static void Begin(Place game, float view, float farthest, float start = 0, float height = 0, bool hasWater = true)
    {
        var rig = game.Group("Rig").At(start, 0, 0).With<CameraFollower>();
        var camera = rig.FlatCamera(view).At(0, height, -20);
        game.Group("Cameras").With<CameraMgr>(cameras => (cameras.mainCam, cameras.follower) = (camera.Object.Get<Camera>(), rig.Object.Get<CameraFollower>()));

        if (!hasWater) return;
        game.Song("underwater");
        game.Group("Light").Light("reef");
        AddWater(game, "reef", Color.White, farthest, start, height);
    }

    /// <summary>What one sees behind the fish.</summary>
    /// <param name="place">The "reef", or the "deep sea".</param>
    /// <param name="tint">Of the light that falls into it.</param>
    internal static Place AddWater(Place game, string place, Color tint, float farthest, float start, float height)
    {
        var water = game.Backdrop(place).At(start, height, 0).Sized(farthest / 7.5f);
        foreach (var (layer, share) in Depths)
        {
            var strip = water.Object.Transform.Find(layer)!.Object;
            // More water than land.
            if (layer == "sky") strip.Transform.LocalScale *= new Vector3(1, 1.8f, 1);
            else if (layer != "clouds") strip.Transform.LocalPosition -= new Vector3(0, Depth, 0);
            var picture = strip.Get<SpriteRenderer>()!;
            picture.Style = SpriteStyle.Tiled;
            picture.Size = new(3 * picture.Sprite!.Size.X, picture.Sprite.Size.Y);
            picture.Color = tint;
            var scroll = strip.Add<ScrollBackground>();
            scroll.parallaxEffectMult = new(share, 1);
            scroll.effectY = false;
        }

        return water;
    }

    /// <summary>The numbers over the fish, how strong one has to become, and the face of the boss.</summary>
    /// <returns>The template of such a number.</returns>
    internal static BubbleFightFollow AddSigns(Place game, string boss, bool hasGoal = true)
    {
        var numbers = game.Room("Numbers", 0, 0, 720, 1280).With<Canvas>();
        ((Rectangle)numbers.Object.Transform).Fill();
        var label = numbers.Sign("", 0, 0, 150, 46).Hidden().With<BubbleFightFollow>();
        ((Rectangle)label.Object.Transform).Pin(0.5f, 0.5f).Put(0, 0, 150, 60);

        var face = game.Picture($"portraits/{boss}", 180, 420, 360, 360).Hidden();
        var signs = game.Group("Interface").With<UIMgr>(made => (made.gameCanvas, made.Boss) = (numbers.Object.Get<Canvas>(), face.Object.Get<Image>()));
        if (!hasGoal) return label.Object.Get<BubbleFightFollow>()!;

        var pill = game.Picture("skin/pill/dark", 180, 112, 360, 52).Hidden();
        var own = White(pill.Label("0", 2, 4, 84, 44, 25));
        var bar = pill.Bar("energy", 0, 88, 13, 150, 26);
        var other = White(pill.Label("", 238, 4, 72, 44, 25));
        pill.Picture("skin/pill/dark", 0, 56, 360, 44);
        var stars = Enumerable.Range(0, 3).Select(i => pill.Picture("portraits/star", 26 + i * 110, 60, 36, 36).Object.Get<Image>()!).ToArray();
        var wanted = stars.Select((_, i) => pill.Sign("", 60 + i * 110, 62, 74, 22).Object.Get<Text>()!).ToArray();
        pill.Picture($"portraits/{boss}", 308, 3, 46, 46);
        pill.With<ZoraZavProgressBar>(goal =>
        {
            goal.fill = bar.Object.Get<Bar>()!.Fill;
            goal.playerNum = own;
            goal.bossNum = other;
            goal.Stars = stars;
            goal.Wanted = wanted;
        });
        signs.With<UIMgr>(made => made.ProgressBar = pill.Object.Get<ZoraZavProgressBar>());
        return label.Object.Get<BubbleFightFollow>()!;

        static Text White(Place label)
        {
            var text = label.Object.Get<Text>()!;
            text.Color = Color.White;
            return text;
        }
    }

    /// <summary>Says who is coming, in place of a face alone.</summary>
    internal static BossCard AddBossCard(Place game)
    {
        var signs = game.Object.GetBelow<UIMgr>(true)!;
        signs.Boss!.Object.DestroyNow();
        var card = game.Picture("skin/cloth/enemy", 50, 232, 620, 112).Hidden().With<CanvasGroup>();
        signs.Boss = card.Object.Get<Image>();
        var title = card.Sign("", 200, 24, 400, 48);
        var face = card.Picture("portraits/orca", 0, -56, 210, 210);
        card.With<BossCard>(made => (made.title, made.faces) =
            (title.Object.Get<Text>(), [face.Object.Get<Image>()!, signs.ProgressBar!.Object.GetAllBelow<Image>(true)[^1]]));
        return card.Object.Get<BossCard>()!;
    }

    /// <summary>The table that leads from the host's numbers to the levels of a game.</summary>
    /// <param name="first">The number of its first level.</param>
    /// <param name="strengths">By how much all fish are stronger, for each level.</param>
    internal static QuibReferObject LevelTable(int first, params IEnumerable<float> strengths)
    {
        var rows = Enumerable.Repeat("-,0,1", first - 1).Concat(strengths.Select((strength, i) => FormattableString.Invariant($"-,{i + 1},{strength}")));
        return new(new TextAsset(string.Join('\n', ["The level of each number.", "note,LevelIndex,mg", .. rows])), "levels");
    }

    /// <summary>Made as long as it should be.</summary>
    /// <param name="shelf">"fine" for those who are seen from near.</param>
    internal static FishSkin LongSkin(Place looks, string toy, float length, string shelf = "toys")
    {
        var (low, high) = new Place(looks.Art<SceneObject>($"toys/{toy}"), null!).Extent();
        return Skin(looks, toy, length / (high.Z - low.Z), shelf);
    }

    /// <summary>How a fish looks: a toy whose middle lies on the middle of the fish.</summary>
    internal static FishSkin Skin(Place looks, string toy, float size, string shelf = "toys")
    {
        var skin = looks.Group(toy).Hidden();
        var figure = skin.Put($"{shelf}/{toy}").Sized(size).Knows("paddle", "gulp", "tremble", "hunt", "dash");
        var (low, high) = figure.Extent();
        figure.At(0, -(low.Y + high.Y) / 2 * size, 0).Turned(112);
        return skin.Part<FishSkin>(made => made.toy = figure.Object.Get<ClipPlayer>());
    }

    /// <summary>Plants along the ground, which sway.</summary>
    internal static void Plant(Place level, float from, float to, float floor, float gap = 2.6f)
    {
        var garden = level.Group("Garden");
        for (var (x, i) = (from, 0); x < to; x += gap, i++)
        {
            var (toy, size) = Plants[i % Plants.Length];
            var plant = garden.Put($"toys/{toy}").Sized(size).At(x + i * 7 % 5 * 0.3f, floor + i * 3 % 4 * 0.25f, 4 + i % 3).Turned(180 + i * 37 % 60 - 30);
            if (toy is "kelp" or "sea grass") plant.Plays("waft");
        }
    }

    /// <summary>A bubble that holds something, and says how much.</summary>
    internal static Place PickUp(Place level, string toy, float size)
    {
        var bubble = level.Group(toy);
        bubble.Put($"toys/{toy}").Turned(180).Sized(size).At(0, -0.6f * size, 0).With<Nod>(nod => (nod.Way, nod.Seconds) = (0.18f, 1.3f));
        return bubble;
    }

    /// <summary>The number on it.</summary>
    internal static void AddNumber(Place bubble, float height)
    {
        var label = bubble.Group("Number").At(0, 0, -3).With<TextRenderer>(text =>
        {
            text.UnitsPerMeter = 100 / height;
            text.Color = Color.White;
            text.Order = 5;
            text.Settings.OutlineWidth = 12;
            text.Settings.OutlineColor = Look.Ink;
        });
        bubble.With<BubbleAddItem>(item => item.label = label.Object.Get<TextRenderer>());
    }
}
