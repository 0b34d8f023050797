using DiviveZeri.ZoraZav;
using Kit;
using Quib;

namespace Content.Games;

/// <summary>A swim through the reef, from small to big.</summary>
public static class BigFishLevels
{
    private const int PlayerKind = 100;
    private const int EnemyKind = 200;
    private const int BossKind = 900;
    private const float Column = 2;
    private const float Row = 2.4f;
    private const float Start = -34;

    /// <summary>So far others see, and so far they swim by themselves.</summary>
    private const float Sight = 3, Stroll = 5;

    private const float BossRoom = 9;
    private const float Floor = -10.4f;
    private const float View = 10;
    private const float Farthest = 13;

    /// <summary>The player's sizes: from which number on, and how long the fish is.</summary>
    private static readonly (string Toy, int Until, float Length)[] Sizes =
        [("small fry", 6, 1.8f), ("brave fish", 20, 2.1f), ("strong fish", 60, 2.5f), ("mighty fish", 160, 2.9f), ("king fish", 0, 3.4f)];

    private static readonly (string Toy, int Number, float Length)[] Enemies =
    [
        ("parrotfish", 1, 1.5f), ("boxfish", 3, 1.6f), ("sunfish", 6, 1.85f), ("lionfish", 12, 2.15f), ("catfish", 25, 2.5f), ("piranha", 50, 2.8f), ("great pike", 100, 3.5f),
    ];

    [Scene("divivezeri/zorazav/eatfish.prefab")]
    public static void Entry(Place game)
    {
        Reef.Begin(game, View, Farthest, Start);
        var label = Reef.AddSigns(game, "shark chief");
        game.Room("Touch", 0, 0, 720, 1280).With<TouchArea>(area => area.Rectangle.Fill()).With<EatFishInputMgr>().Object.Transform.SetAsFirst();

        var templates = game.Group("Templates").Hidden();
        var looks = game.Group("Looks").With<FishSuitCache>().Object.Get<FishSuitCache>()!;
        var shelf = templates.Group("Looks");
        var tables = game.Group("Tables").With<EatFishConfigMgr>().Object.Get<EatFishConfigMgr>()!;
        List<string> rows = ["How each fish is at each of its sizes.", "groupid,id,grade,nextgrade,nextid,scale,speed,skeleAnimID"];

        for (var i = 0; i < Sizes.Length; i++)
        {
            var id = PlayerKind + 1 + i;
            looks.SkeletonAnimDic[id] = Reef.LongSkin(shelf, Sizes[i].Toy, Sizes[i].Length);
            rows.Add($"{PlayerKind},{id},2,{Sizes[i].Until},{(Sizes[i].Until > 0 ? id + 1 : 0)},100,380,{id}");
        }

        for (var i = 0; i < Enemies.Length; i++) AddKind(EnemyKind + 10 * i, Enemies[i].Toy, Enemies[i].Number, Enemies[i].Length, EFishType.NormalEnemy);
        for (var i = 0; i < BigFishPlans.All.Length; i++) AddKind(BossKind + 10 * i, "shark chief", BigFishPlans.All[i].Boss, 3.4f, EFishType.Boss);
        tables.EatFishCfgTextRefer = new(new TextAsset(string.Join('\n', rows)), "fish");
        tables.EatFishLevelCfgTextRefer = new(new TextAsset(string.Join('\n',
            ["By how much the numbers are shown larger.", "index,levelIndex,MG", .. BigFishPlans.All.Select((_, i) => $"{i + 1},{i + 1},1")])), "levels");

        var bubble = templates.Flat("portraits/pearl bubble", -40, 0.6f, 0.6f).Hidden();
        AddGame(game, bubble, Hint(game));

        var levels = game.Group("Levels").With<EatFishLevelMgr>();
        for (var i = 0; i < BigFishPlans.All.Length; i++)
        {
            var level = Level(levels.Group($"Template {i + 1}").Hidden(), i, BigFishPlans.All[i], label);
            levels.With<EatFishLevelMgr>(manager => manager.levels[i + 1] = level);
        }

        void AddKind(int kind, string toy, int number, float length, EFishType type)
        {
            looks.SkeletonAnimDic[kind] = Reef.LongSkin(shelf, toy, length);
            rows.Add($"{kind},{kind + 1},{number},0,0,100,30,{kind}");
            var fish = Fish(templates.Group(toy).Hidden(), type, kind, label);
            AddSize(fish, kind + 1, length, hasBody: false);
            Body(fish, 0.85f * length, 0.55f * length);
            AddMind(fish, length);
            tables.FishList.Add(fish.Object.Get<CEatFishFish>()!);
        }
    }

    private static void AddGame(Place game, Place bubble, SceneObject hint) => game.Group("Game").With<EatFishGameMgr>(manager =>
        (manager.bubbleGo, manager.TutGo, manager.ScaleOutSize) = (bubble.Object, hint, new(1.3f)));

    private static SceneObject Hint(Place game)
    {
        var hint = game.Picture("skin/hint/touch", 0, 0, 120, 120).Hidden().With<ZoraZavUIFollow>(follow => follow.targetOffset = Vector2.Zero);
        ((Rectangle)hint.Object.Transform).Pin(0.5f, 0.5f).Put(0, 0, 120, 120);
        hint.Sign("", -40, 112, 200, 40);
        return hint.Object;
    }

    private static EatFishQuibLevel Level(Place place, int index, BigFishPlan plan, BubbleFightFollow label)
    {
        var length = plan.Rows.Max(row => row.Length) * Column;
        var player = Fish(place.Group("Player").At(Start, 0, 0), EFishType.Player, PlayerKind, label);
        for (var i = 0; i < Sizes.Length; i++) AddSize(player, PlayerKind + 1 + i, Sizes[i].Length, hasBody: true);

        // From left to right, so that the first lesson goes that way too.
        for (var column = 0; column < plan.Rows.Max(row => row.Length); column++)
            for (var row = 0; row < plan.Rows.Length; row++)
                if (column < plan.Rows[row].Length) Put(plan.Rows[row][column], Start + (column - 1) * Column, (plan.Rows.Length / 2 - row) * Row);
        ShowWay(place, Spawn(BossKind + 10 * index, Start + length + BossRoom, 0));
        Reef.Plant(place, Start - 8, Start + length + 2 * BossRoom, Floor);
        place.With<GameSigns>(signs =>
        {
            (signs.Goal, signs.Level) = ("Eat, grow, beat the boss", $"{index + 1} · {plan.Name}");
            if (index == 0) signs.Hint = "Tap where to swim";
        });
        return place.With<EatFishQuibLevel>(level => level.levelIndex = index + 1).Object.Get<EatFishQuibLevel>()!;

        void Put(char sign, float x, float y)
        {
            switch (sign)
            {
                case >= '1' and <= '7':
                    Spawn(EnemyKind + 10 * (sign - '1'), x, y);
                    break;
                case 'o':
                    Grade("pearl bubble", 0.55f, EGradeType.LittleFish, 1).At(x, y, 0);
                    break;
                case '+':
                    Reef.AddNumber(Grade("plus bubble", 0.9f, EGradeType.GradeJia, plan.Plus).At(x, y, 0), 0.75f);
                    break;
                case 'x':
                    Reef.AddNumber(Grade("times bubble", 0.9f, EGradeType.GradeChen, 2).At(x, y, 0), 0.75f);
                    break;
                case 'm':
                    Touchable(Reef.PickUp(place, "magnet bubble", 0.9f), 0.6f).At(x, y, 0).With<CMagnet>(magnet => magnet.skillRange = 5.5f);
                    break;
            }
        }

        Place Grade(string toy, float size, EGradeType type, int value) =>
            Touchable(Reef.PickUp(place, toy, size), 0.6f * size).With<CEatFishGrade>(grade => (grade.gradeType, grade.gradeValue) = (type, value));

        Place Spawn(int kind, float x, float y) => place.Group("Spawn").At(x, y, 0).Turned(180).With<CSpawnEnemy>(spawn => spawn.id = kind);
    }

    /// <summary>His face at the edge of the screen tells where the boss waits.</summary>
    private static void ShowWay(Place level, Place boss)
    {
        const float size = 104, inset = 22;
        var sign = level.Room("Way to the boss", 0, 0, size, size);
        ((Rectangle)sign.Object.Transform).Pin(0.5f, 0.5f).Put(0, 0, size, size);
        var arrow = sign.Picture("skin/hint/arrow", 0, 0, size, size).With<Image>(tip => tip.Color = Color.Rgb(0xE8473F, 0.85f));
        ((Rectangle)arrow.Object.Transform).Pin(0.5f, 0.5f).Put(0, 0, size, size);
        sign.Picture("portraits/shark chief", inset, inset, size - 2 * inset, size - 2 * inset);
        sign.With<CScreenArrow>(way =>
        {
            (way.target, way.canvas) = (boss.Object.Transform, sign.Object.GetAbove<Canvas>(true));
            (way.TipTrans, way.arrow) = ((Rectangle)sign.Object.Transform, (Rectangle)arrow.Object.Transform);
        });
    }

    private static Place Touchable(Place thing, float radius) => thing.With<CircleCollider2D>(disc => (disc.Radius, disc.IsTrigger) = (radius, true));

    private static Place Fish(Place place, EFishType type, int kind, BubbleFightFollow label) =>
        place.With<CEatFishFish>(fish => (fish.FishType, fish.groupId, fish.fightGo) = (type, kind, label));

    /// <summary>Its mouth, and what lies before it.</summary>
    private static void AddSize(Place fish, int id, float length, bool hasBody)
    {
        var size = fish.Group($"Size {id}").Hidden();
        // The player need not aim so well, and may pass others closely.
        if (hasBody) Body(size.Group("Body"), 0.46f * length, 0.28f * length);
        var eats = hasBody ? Mouth(0.4f, 0.42f) : Mouth(0.34f, 0.2f);
        var notices = Mouth(0.7f, 0.8f);
        fish.With<CEatFishFish>(made => made.listLevel.Add(new() { id = id, goLeve = size.Object, eatTrigger2D = eats, preEatTrigger2D = notices }));

        // Others cannot bite into it.
        QuibFunc_OnTriggerEnter2D Mouth(float ahead, float radius) =>
            Touchable(size.Group("moutht1").At(ahead * length, 0, 0), radius * length).With<QuibFunc_OnTriggerEnter2D>().Object.Get<QuibFunc_OnTriggerEnter2D>()!;
    }

    private static void Body(Place fish, float length, float height) =>
        fish.With<BoxCollider2D>(box => (box.Size, box.IsTrigger) = (new(length, height), true));

    /// <summary>It looks out for the player, and warns before it shoots.</summary>
    private static void AddMind(Place fish, float length)
    {
        var search = Touchable(fish.Group("SearchRange").At(1.2f, 0, 0), Sight).With<QuibFunc_OnTriggerEnter2D>().With<QuibFunc_OnTriggerExit2D>();
        var sign = fish.Flat("skin/icon/warning", 20).At(0, length * 0.4f + 0.8f, -3).Sized(3.2f).Hidden().With<SpriteRenderer>(picture => picture.Color = Color.Rgb(0xFF5A48));
        fish.With<CEatFishAI>(mind =>
        {
            (mind.fish, mind.distance, mind.gantanhao) = (fish.Object.Get<CEatFishFish>(), Stroll, sign.Object.Get<SpriteRenderer>());
            (mind.serachTriggerEnter2D, mind.serachTriggerExit2D) = (search.Object.Get<QuibFunc_OnTriggerEnter2D>(), search.Object.Get<QuibFunc_OnTriggerExit2D>());
        });
    }
}
