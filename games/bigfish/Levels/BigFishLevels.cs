/*
 * Builds the fish game in code. Entry sets up the reef, the signs, the tables of how fish grow, a
 * hidden template of each enemy and boss, the game manager and a hidden level for each plan. An
 * enemy's kind ties these together: it is the key of the skin, the groupid in the table, the
 * groupId of the fish and the id of its spawn. Level turns the signs of a plan into spawns,
 * bubbles and schools. With reaches a component that a place already has, so later steps add to
 * what earlier ones made.
 */
using DiviveZeri.ZoraZav;
using Quib;

namespace Content.BigfishGame;

/// <summary>A swim through a sea, from small to big.</summary>
public static class BigFishLevels
{
    /// <summary>
    /// Player sizes are 101 to 105. Enemies take 200, 210 and so on up to 260, bosses 900, 910 and
    /// on; the step of ten leaves room for the sizes, kind + 1 and kind + 2.
    /// </summary>
    private const int PlayerKind = 100;
    private const int EnemyKind = 200;
    private const int BossKind = 900;
    private const float Column = 2.7f;
    private const float Row = 2.35f;
    private const float Start = -62;

    /// <summary>So far others see, and so far they swim by themselves.</summary>
    private const float Sight = 2, Stroll = 5;

    /// <summary>How large a fish becomes that has eaten its fill, in hundredths.</summary>
    private const int Grown = 130;

    /// <summary>
    /// Free water on both sides of the boss: he waits this far behind the end of the rows, and the
    /// sea ends as far again behind him.
    /// </summary>
    private const float BossRoom = 10;

    /// <summary>Bosses are long: they are noticed before one touches them.</summary>
    private const float BossSight = 10.5f;

    private const float Floor = -10.2f;
    private const float View = 10;
    private const float Farthest = 13;

    /// <summary>How high and how low the player can swim.</summary>
    private const float Highest = 7.6f, Lowest = -7.7f;

    /// <summary>The player's sizes: up to which number, how long the fish is, and how high its forehead.</summary>
    private static readonly (string Toy, int Until, float Length, float Brow)[] Sizes =
        [("tiny snapper", 6, 3.1f, 0.9f), ("young snapper", 20, 3.7f, 0.92f), ("strong snapper", 60, 4.4f, 0.96f), ("mighty snapper", 160, 5.2f, 1.04f),
            ("great snapper", 0, 6.2f, 1.14f)];

    /// <summary>
    /// The position in this list is the digit in a plan, '1' for the parrotfish up to '7' for the
    /// great pike, so another order changes who swims in the levels. Number goes into the table as
    /// the grade.
    /// </summary>
    private static readonly (string Toy, int Number, float Length)[] Enemies =
    [
        ("parrotfish", 1, 1.8f), ("rose boxfish", 3, 2.1f), ("sunfish", 6, 2.2f), ("lionfish", 12, 2.8f), ("catfish", 25, 3.4f), ("piranha", 50, 3.7f),
        ("great pike", 100, 5),
    ];

    [Scene("divivezeri/zorazav/eatfish.prefab")]
    public static void Entry(Place game)
    {
        Reef.Begin(game, View, Farthest, Start, hasWater: false);
        game.Object.GetBelow<Camera>(true)!.Object.Add<SeaView>();
        var label = Reef.AddSigns(game, BigFishPlans.All[0].Ruler.Toy);
        game.Touch<EatFishInputMgr>();

        var templates = game.Group("Templates").Hidden();
        var looks = game.Group("Looks").Part<FishSuitCache>();
        var shelf = templates.Group("Looks");
        var tables = game.Group("Tables").Part<EatFishConfigMgr>();
        // Becomes one text table, joined line by line: a line of words, a line of column names,
        // then the sizes. Each row must keep the order of those names.
        List<string> rows = ["How each fish is at each of its sizes.", "groupid,id,grade,nextgrade,nextid,scale,speed,skeleAnimID"];

        // Each size names the next one by its id. The tiny snapper gives
        // 100,101,2,6,102,100,430,101; the last one has 0 for Until and so 0 for the next id,
        // which ends the chain.
        for (var i = 0; i < Sizes.Length; i++)
        {
            var id = PlayerKind + 1 + i;
            var look = looks.SkeletonAnimDic[id] = Reef.LongSkin(shelf, Sizes[i].Toy, Sizes[i].Length, "fine");
            var figure = game.Of(look.toy!.Transform.Find("figure")!.Object);
            figure.Group("Brow").At(0, Sizes[i].Brow, 0.22f).Turned(0, 10).Sized(1.35f).With<Brow>();
            rows.Add($"{PlayerKind},{id},2,{Sizes[i].Until},{(Sizes[i].Until > 0 ? id + 1 : 0)},100,430,{id}");
        }

        for (var i = 0; i < Enemies.Length; i++) AddKind(EnemyKind + 10 * i, Enemies[i].Toy, Enemies[i].Number, Enemies[i].Length, EFishType.NormalEnemy);
        foreach (var (i, plan) in BigFishPlans.All.Index())
            AddKind(BossKind + 10 * i, plan.Ruler.Toy, plan.Boss, plan.Ruler.Length, EFishType.Boss, plan.Ruler);
        tables.EatFishCfgTextRefer = new(new TextAsset(string.Join('\n', rows)), "fish");
        tables.EatFishLevelCfgTextRefer = new(new TextAsset(string.Join('\n',
            ["By how much the numbers are shown larger.", "index,levelIndex,MG", .. BigFishPlans.All.Select((plan, i) => $"{i + 1},{i + 1},{plan.Shown}")])),
                "levels");

        AddGame(game, templates, Hint(game));

        var levels = game.Group("Levels").With<EatFishLevelMgr>();
        // Plans count from 0, but the manager's levels, levelIndex and the table of levels count
        // from 1, so all three add 1 to the index.
        for (var i = 0; i < BigFishPlans.All.Length; i++)
        {
            var level = Level(levels.Group($"Template {i + 1}").Hidden(), i, BigFishPlans.All[i], label);
            levels.With<EatFishLevelMgr>(manager => manager.levels[i + 1] = level);
        }

        // Makes the skin, the rows and the hidden template of one enemy or boss. An enemy has two
        // rows: the parrotfish gives 200,201,1,4,202,100,30,200, where 4 is 2 * 1 + 2, and goes on
        // as 202 with scale 130. A ruler has a single row with no next size.
        void AddKind(int kind, string toy, int number, float length, EFishType type, BigFishBoss? ruler = null)
        {
            var look = looks.SkeletonAnimDic[kind] = Reef.LongSkin(shelf, toy, length, type == EFishType.Boss ? "fine" : "toys");
            // Who has eaten as much as he was worth at first is larger from then on.
            rows.Add(ruler != null ? $"{kind},{kind + 1},{number},0,0,100,30,{kind}" : $"{kind},{kind + 1},{number},{2 * number + 2},{kind + 2},100,30,{kind}");
            if (ruler == null) rows.Add($"{kind},{kind + 2},{number},0,0,{Grown},30,{kind}");
            var fish = Fish(templates.Group(toy).Hidden(), type, kind, label);
            AddSize(fish, kind + 1, toy, length, hasBody: false, hat: ruler != null);
            fish.With<CEatFishFish>(made =>
            {
                // AddSize has just put this entry into the list, so it must run first. The larger
                // size takes over its object and mouths; that it is larger stands only in the
                // table, as scale 130.
                var size = made.listLevel[0];
                made.listLevel.Add(new() { id = kind + 2, goLeve = size.goLeve, eatTrigger2D = size.eatTrigger2D, preEatTrigger2D = size.preEatTrigger2D,
                    top = size.top });
            });
            // One body serves both sizes, because they share one object. The player gets a body
            // for each size in AddSize instead.
            Body(fish, 0.85f * length, 0.55f * length);
            AddMind(fish, length);
            // The hat goes onto the figure of the skin and not onto the fish. Whoever has no ruler
            // gets Fright, which needs to know its fish.
            if (ruler != null) Crown(game.Of(look.toy!.Transform.Find("figure")!.Object), ruler);
            else fish.With<Fright>(fright => fright.fish = fish.Object.Get<CEatFishFish>());
            tables.FishList.Add(fish.Object.Get<CEatFishFish>()!);
        }
    }

    private static void AddGame(Place game, Place templates, SceneObject hint)
    {
        var signs = game.Object.GetBelow<UIMgr>(true)!;
        var card = Reef.AddBossCard(game);

        var gain = game.Of(signs.gameCanvas!.Object).Sign("", 0, 0, 150, 40).Hidden();
        ((Rectangle)gain.Object.Transform).Pin(0.5f, 0.5f).Put(0, 0, 150, 56);
        gain.With<Text>(text => text.Color = Color.Rgb(0xFFE97A));

        var boat = templates.Group("Lifeboat").Hidden();
        boat.Put("fine/air bubble").Sized(2.7f).At(0, -1.6f, 0);
        boat.Put("fine/tiny snapper").Sized(0.72f).At(0, -0.88f, 1).Turned(142).Plays("tremble");

        game.Group("Game").With<EatFishGameMgr>(manager =>
        {
            manager.bubbleGo = templates.Flat("portraits/pearl bubble", -40, 0.6f, 0.6f).Hidden().Object;
            manager.TutGo = hint;
            manager.ScaleOutSize = new(1.3f);
            manager.lifeboat = boat.Object;
            manager.CheckDistance = BossSight;
            manager.card = card;
            manager.gain = gain.Object.Get<Text>();
            manager.bossSong = game.Art<Sound>("songs/boss");
        });
    }

    /// <summary>What he wears until somebody eats him.</summary>
    private static void Crown(Place figure, BigFishBoss ruler)
    {
        // One kind of hat is already part of the figure, as a child called crown, and is only
        // looked up; the other is art of its own, set where and as large as the ruler says. Both
        // get Hat.
        var hat = ruler.Hat == "" ? figure.Of(figure.Object.Transform.Find("crown")!.Object)
            : figure.Put($"fine/{ruler.Hat}").At(ruler.Brow.X, ruler.Brow.Y, ruler.Brow.Z).Turned(0, 8).Sized(ruler.HatSize);
        hat.With<Hat>();
    }

    private static SceneObject Hint(Place game)
    {
        var hint = game.Picture("skin/hint/touch", 0, 0, 120, 120).Hidden().With<TapHint>(follow => follow.targetOffset = Vector2.Zero);
        ((Rectangle)hint.Object.Transform).Pin(0.5f, 0.5f).Put(0, 0, 120, 120);
        hint.Picture("skin/hint/point", 66, 60, 110, 91);
        hint.Sign("", -14, 148, 200, 40);
        return hint.Object;
    }

    /// <summary>
    /// Lays a plan out from left to right, as long as its longest row. With 40 signs that is 108:
    /// the player starts at -62, the boss waits at 56 and the sea ends at 66.
    /// </summary>
    private static EatFishQuibLevel Level(Place place, int index, BigFishPlan plan, BubbleFightFollow label)
    {
        var length = plan.Rows.Max(row => row.Length) * Column;
        var player = Fish(place.Group("Player").At(Start, 0, 0), EFishType.Player, PlayerKind, label);
        // These ids must be the ones in the table that Entry writes; both count from PlayerKind +
        // 1 through the same list.
        for (var i = 0; i < Sizes.Length; i++) AddSize(player, PlayerKind + 1 + i, Sizes[i].Toy, Sizes[i].Length, hasBody: true);

        // From left to right, so that the first lesson goes that way too.
        for (var column = 0; column < plan.Rows.Max(row => row.Length); column++)
            for (var row = 0; row < plan.Rows.Length; row++)
                if (column < plan.Rows[row].Length) Put(plan.Rows[row][column], Start + (column - 0.4f) * Column, (plan.Rows.Length / 2 - row) * Row);
        ShowWay(place, Spawn(BossKind + 10 * index, Start + length + BossRoom, 0), plan.Ruler.Toy);
        BigFishSeas.Add(place, plan.Sea, Start, Start + length + 2 * BossRoom, Floor);
        place.With<GameSigns>(signs =>
        {
            signs.Goal = $"Outgrow {plan.Ruler.Title}";
            signs.Level = $"{index + 1} · {plan.Name}";
            if (index < 2) signs.Hint = index == 0 ? "Tap where to swim" : "Stars want you bigger still";
        });
        var next = Passer(place, plan.Sea.Haze, index + 1 < BigFishPlans.All.Length ? BigFishPlans.All[index + 1].Ruler.Toy : null);
        return place.Part<EatFishQuibLevel>(level =>
        {
            level.levelIndex = index + 1;
            level.Lowest = Lowest;
            level.Highest = Highest;
            level.Passer = next;
            level.Feast = plan.Feast;
            level.Face = place.SpriteOf($"portraits/{plan.Ruler.Toy}");
            level.Title = plan.Ruler.Name;
        });

        // Column 0 lies at -63.08, a little left of the player. With seven rows the whole-number
        // half is 3, so heights run from 7.05 down to -7.05, which the player can reach. A sign
        // without a case leaves its place empty.
        void Put(char sign, float x, float y)
        {
            switch (sign)
            {
                case >= '1' and <= '7':
                    Spawn(EnemyKind + 10 * (sign - '1'), x, y);
                    break;
                case 's':
                    School(x, y);
                    break;
                case 'o':
                    Spring(x, y);
                    break;
                case '+':
                    Reef.AddNumber(Grade("plus bubble", 1.2f, EGradeType.GradeJia, plan.Plus).At(x, y, 0), 1);
                    break;
                case 'x':
                    Reef.AddNumber(Grade("times bubble", 1.2f, EGradeType.GradeChen, 2).At(x, y, 0), 1);
                    break;
                case 'm':
                    Touchable(Reef.PickUp(place, "magnet bubble", 1.2f), 0.8f).At(x, y, 0).With<CMagnet>(magnet => magnet.skillRange = 6.5f);
                    break;
            }
        }

        Place Grade(string toy, float size, EGradeType type, int value) =>
            Touchable(Reef.PickUp(place, toy, size), 0.6f * size).With<CEatFishGrade>(grade => (grade.gradeType, grade.gradeValue) = (type, value));

        Place Spawn(int kind, float x, float y) => place.Group("Spawn").At(x, y, 0).Turned(180).With<CSpawnEnemy>(spawn => spawn.id = kind);

        // Only to look at.
        void Spring(float x, float y) => place.Group("Bubbles").At(x, y, 1).With<BubbleGenBubble>(field =>
        {
            // Follows from the place alone, so a spring has the same seed at each start: at -63.08
            // and 7.05 it is 465.
            field.rndSeed = (int)(x * 7 + y + 900);
            field.genCount = 16;
            field.minDistance = 0.6f;
            field.points.AddRange([new(-0.5f, -1.8f, 0), new(0.6f, -1.7f, 0), new(1, 1.4f, 0), new(-0.8f, 1.8f, 0)]);
        });

        void School(float x, float y)
        {
            var school = place.Group("School").At(x, y, 0).With<Shoal>();
            // Six small fry, each with a disc of its own and a grade of 1, so they are touched one
            // by one and the whole school is worth 6.
            foreach (var (right, up) in new[] { (-0.9f, 0.1f), (-0.2f, 0.75f), (-0.1f, -0.55f), (0.65f, 0.2f), (1.35f, 0.7f), (1.3f, -0.4f) })
            {
                var fish = Touchable(school.Group("Small fry"), 0.35f).At(right, up, 0)
                    .With<CEatFishGrade>(grade => (grade.gradeType, grade.gradeValue) = (EGradeType.LittleFish, 1));
                fish.Put("crowd/minnow").Turned(-68).Sized(1.7f).At(0, -0.24f, 0);
            }
        }
    }

    /// <summary>After each boss the shadow of the next one. After the last comes somebody's mother.</summary>
    private static Passer Passer(Place level, int haze, string? toy)
    {
        var passer = level.Group("Passer").Turned(180).Hidden();
        var path = $"fine/{toy ?? "mother snapper"}";
        // The art is wrapped in a Place only to be measured. Its length lies along Z, so art that
        // is 2 long is enlarged 8.5 times to reach 17. The middle between low.Y and high.Y,
        // enlarged as much, is then taken off, so that the figure is centred on the height of its
        // group.
        var (low, high) = new Place(level.Art<SceneObject>(path), null!).Extent();
        var length = toy == null ? 8.5f : 17;
        var size = length / (high.Z - low.Z);
        var figure = passer.Put(path).Sized(size).At(0, -(low.Y + high.Y) / 2 * size, 0).Turned(68).Plays("paddle");
        if (toy != null)
        {
            // The body is black and glows in the haze of this sea; the eyes are white and do not
            // glow. The name may stand on the part itself or on its parent, so both are asked.
            foreach (var part in figure.Object.GetAllBelow<MeshRenderer>(true))
            {
                part.Order = -97;
                // Only the white of his eyes comes through.
                var isEye = part.Transform.Name == "eyes" || part.Transform.Parent!.Name == "eyes";
                part.Values.Set("_Color", isEye ? Color.White : Color.Black);
                part.Values.Set("_EmissionColor", isEye ? Color.Clear : Color.Rgb(haze));
            }
        }

        passer.With<Passer>(made => (made.IsFriend, made.Length) = (toy == null, length));
        return passer.Object.Get<Passer>()!;
    }

    /// <summary>His face at the edge of the screen tells where the boss waits.</summary>
    private static void ShowWay(Place level, Place boss, string toy)
    {
        const float size = 104, inset = 22;
        var sign = level.Room("Way to the boss", 0, 0, size, size);
        ((Rectangle)sign.Object.Transform).Pin(0.5f, 0.5f).Put(0, 0, size, size);
        var arrow = sign.Picture("skin/hint/arrow", 0, 0, size, size).With<Image>(tip => tip.Color = Color.Rgb(0xE8473F, 0.85f));
        ((Rectangle)arrow.Object.Transform).Pin(0.5f, 0.5f).Put(0, 0, size, size);
        sign.Picture($"portraits/{toy}", inset, inset, size - 2 * inset, size - 2 * inset);
        sign.With<CScreenArrow>(way =>
        {
            way.target = boss.Object.Transform;
            way.canvas = sign.Object.GetAbove<Canvas>(true);
            way.TipTrans = (Rectangle)sign.Object.Transform;
            way.arrow = (Rectangle)arrow.Object.Transform;
        });
    }

    private static Place Touchable(Place thing, float radius) => thing.With<CircleCollider2D>(disc => (disc.Radius, disc.IsTrigger) = (radius, true));

    private static Place Fish(Place place, EFishType type, int kind, BubbleFightFollow label) =>
        place.With<CEatFishFish>(fish =>
        {
            fish.FishType = type;
            fish.groupId = kind;
            fish.fightGo = label;
        });

    /// <summary>Its mouth, and what lies before it.</summary>
    private static void AddSize(Place fish, int id, string toy, float length, bool hasBody, bool hat = false)
    {
        // The height follows from the shape of the art: 1 high and 2 long, at a length of 3.1,
        // gives 1.55, and top is half of that plus 0.3, or plus 1.5 under a hat. It is measured in
        // toys, so the player's sizes and the bosses need art there besides their fine one.
        var (low, high) = new Place(fish.Art<SceneObject>($"toys/{toy}"), null!).Extent();
        var height = length * (high.Y - low.Y) / (high.Z - low.Z);
        var size = fish.Group($"Size {id}").Hidden();
        // The player need not aim so well, and may pass others closely.
        if (hasBody) Body(size.Group("Body"), 0.42f * length, 0.26f * length);
        // For the parrotfish, 1.8 long, the biting disc reaches 1.26 ahead and the noticing one
        // 1.76, so prey is noticed before it can be bitten. The player bites a little farther for
        // its length.
        var eats = hasBody ? Mouth(0.37f, 0.38f) : Mouth(0.36f, 0.34f);
        var notices = Mouth(0.52f, 0.46f);
        fish.With<CEatFishFish>(made =>
            made.listLevel.Add(new() { id = id, goLeve = size.Object, eatTrigger2D = eats, preEatTrigger2D = notices,
                top = height / 2 + (hat ? 1.5f : 0.3f) }));

        // Others cannot bite into it.
        QuibFunc_OnTriggerEnter2D Mouth(float ahead, float radius) =>
            Touchable(size.Group("moutht1").At(ahead * length, 0, 0), radius * length).Part<QuibFunc_OnTriggerEnter2D>();
    }

    private static void Body(Place fish, float length, float height) =>
        fish.Zone2D(new(length, height));

    /// <summary>It looks out for the player, and warns before it shoots.</summary>
    private static void AddMind(Place fish, float length)
    {
        // The disc lies 1 ahead of the middle, so with a Sight of 2 it reaches 3 to the front and
        // only 1 to the back. Both enter and exit are needed, for the mind is given one of each.
        var search = Touchable(fish.Group("SearchRange").At(1, 0, 0), Sight).With<QuibFunc_OnTriggerEnter2D>().With<QuibFunc_OnTriggerExit2D>();
        var sign = fish.Flat("skin/icon/warning", 20).At(0, length * 0.4f + 0.8f, -3).Sized(3.2f).Hidden()
            .With<SpriteRenderer>(picture => picture.Color = Color.Rgb(0xFF5A48));
        fish.With<CEatFishAI>(mind =>
        {
            mind.fish = fish.Object.Get<CEatFishFish>();
            mind.distance = Stroll;
            mind.gantanhao = sign.Object.Get<SpriteRenderer>();
            mind.serachTriggerEnter2D = search.Object.Get<QuibFunc_OnTriggerEnter2D>();
            mind.serachTriggerExit2D = search.Object.Get<QuibFunc_OnTriggerExit2D>();
        });
    }
}
