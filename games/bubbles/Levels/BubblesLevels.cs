/*
 * Builds the whole scene of the bubble game: waters, tables, fish templates, stick, cards and
 * levels. Entry is the way in, and its order matters: Add first fills skins, sizes and table rows,
 * then Fish copies the sizes into both fish templates, and the manager gets those templates
 * afterwards. Level turns a text plan from BubblePlans into clouds, fish marks, pick-ups and a
 * boss, one character per cell. The numbers of the fish tie it together: skin, collider sizes,
 * table row and mark must use the same ID.
 */
using DiviveZeri.ZoraZav;
using DiviveZeri.ZoraZav.Bubble;

namespace Content.BubblesGame;

/// <summary>Clouds of bubbles, and those who want them too.</summary>
public static class BubblesLevels
{
    /// <summary>
    /// The ranges tell the fish apart as well: Add dresses whatever is below BossId from another
    /// set of skins, and Fish gives whatever is below EnemyId a larger mouth. The stages take 1001
    /// to 1005, the others 2001 to 2007 and the bosses 7001 onwards, so no range may grow into the
    /// next.
    /// </summary>
    private const int PlayerId = 1001;
    private const int EnemyId = 2000;
    private const int BossId = 7000;
    private const float Column = 2.5f;
    /// <summary>
    /// Row 0 lies at -2.4 and row 6 at -18.6, so seven rows stay within the -20 to -2 between which
    /// a fish swims.
    /// </summary>
    private const float Row = 2.7f;
    private const float Top = -2.4f;
    private const float Middle = -10;
    private const float Floor = -19.4f;
    private const float Start = -45;
    private const float First = 5;
    private const float BossRoom = 8.5f, Shore = 40;

    /// <summary>Nobody wants to wait for him any longer, once he has been seen.</summary>
    private const float BossSight = 11;

    private const float View = 7.6f;
    private const float Farthest = 11.6f;

    /// <summary>One and the same puffer, who gets fatter: up to which number, and how long he is.</summary>
    private static readonly (int Until, float Length, float Suction)[] Stages = [(30, 1.9f, 3), (90, 2.3f, 3.4f), (220, 2.7f, 3.8f), (450, 3.1f, 4.2f),
        (999999, 3.5f, 4.6f)];

    private static readonly string[] Passers = ["turtle", "angelfish", "octopus", "whale", "goldfish", "starfish", "puffer"];

    /// <summary>From the second level on; the first is the lagoon by day.</summary>
    private static readonly (string Place, int Tint)[] Waters = [("reef", 0xF0B4FF), ("deep sea", 0xFFFFFF), ("reef", 0xB8FFC0), ("deep sea", 0xFFB0E0)];

    /// <summary>
    /// Ascending by number, because each takes the number of the next as its threshold. A plan
    /// names them by digit, 1 to 7, so order and count are bound to the plans and to the digits
    /// that Put accepts.
    /// </summary>
    private static readonly (string Toy, int Number, float Length)[] Enemies =
    [
        ("parrotfish", 4, 1.8f), ("boxfish", 12, 1.9f), ("sunfish", 30, 2.2f), ("lionfish", 60, 2.45f), ("catfish", 110, 2.8f), ("piranha", 190, 3),
        ("great pike", 320, 3.6f),
    ];

    [Scene("divivezeri/zorazav/bubble.prefab")]
    public static void Entry(Place game)
    {
        // The signs lie over the uppermost water.
        Reef.Begin(game, View, Farthest, Start, Middle + 1.1f);
        game.Object.GetBelow<Camera>(true)!.Object.Add<BubbleView>();
        var waters = Waters.Select(water => Reef.AddWater(game, water.Place, Color.Rgb(water.Tint), Farthest, Start, Middle + 1.1f).Hidden().Object)
            .Prepend(game.Object.Transform.Find("Backdrop")!.Object).ToList();
        var label = Reef.AddSigns(game, "orca");
        var templates = game.Group("Templates").Hidden();
        var looks = game.Group("Looks").Part<FishSuitCache>();
        var shelf = templates.Group("Looks");
        var sizes = new Dictionary<int, float>();
        List<string> rows = ["How strong each fish is, and what it becomes.", "note,ID,BasicFight,evoluteNum,NextID,Scale,adsorpteRadiation,adsorpteOffset"];

        // The 5 counts at birth, since SetData keeps the number when a fish grows. At 30 the
        // player turns from 1001 into 1002; the last stage has 0 as its next and grows no further.
        for (var i = 0; i < Stages.Length; i++)
            Add(PlayerId + i, i + 1 < Stages.Length ? "belly fish" : "royal belly fish", Stages[i].Length, 5, Stages[i].Until, i + 1 < Stages.Length ? PlayerId
                + i + 1 : 0, Stages[i].Suction);
        // Who has sucked in enough becomes the next of them.
        for (var i = 0; i < Enemies.Length; i++)
            Add(EnemyId + i + 1, Enemies[i].Toy, Enemies[i].Length, Enemies[i].Number, i + 1 < Enemies.Length ? Enemies[i + 1].Number : 999999,
                i + 1 < Enemies.Length ? EnemyId + i + 2 : 0, 1.2f);
        // With 0 as the next and 999999 as the threshold, a boss stays what he is. His ID follows
        // his place in BubblePlans.All, and Level marks him by the same sum.
        for (var i = 0; i < BubblePlans.All.Length; i++)
            Add(BossId + i + 1, BubblePlans.All[i].Ruler.Toy, BubblePlans.All[i].Ruler.Length, BubblePlans.All[i].Boss, 999999, 0, 1);
        game.Group("Tables").With<BubbleConfigMgr>(tables =>
        {
            tables.LevelCfgTextRefer = Reef.LevelTable(1, BubblePlans.All.Select(plan => plan.Strength));
            tables.FishCfgTextRefer = new(new TextAsset(string.Join('\n', rows)), "fish");
            tables.BubbleGameSetting.defaultZoomSize = View - 0.3f;
            tables.BubbleGameSetting.followOffset = new(2.6f, 0);
        });

        // Needs the finished sizes, because a fish looks up its colliders by ID when it reaches a
        // new stage.
        var enemy = Fish(templates.Group("Enemy").Hidden(), label, sizes, showsStream: false);
        var player = Fish(templates.Group("Player").Hidden(), label, sizes, showsStream: true);
        // Just the player's template gets a DetectItem, and BaseFish listens for item messages
        // where it finds one. So the other fish do not react to pick-ups.
        player.Group("Items").Hidden().With<BoxCollider2D>(box => box.IsTrigger = true).With<DetectItem>();

        var bubble = templates.Flat("portraits/pearl bubble", -40, 1, 1).Hidden().With<CircleCollider2D>(disc => (disc.Radius, disc.IsTrigger) = (0.4f, true));
        bubble.Object.Layer = ZoraZavString.FD_Bubble_Bubble;
        bubble.Object.Tag = ZoraZavString.FS_Bubble_Bubble_Tag;

        var stick = Stick(game);
        var hint = Hint(game);
        var card = Reef.AddBossCard(game);
        game.Group("Game").With<BubbleGameMgr>(manager =>
        {
            manager.playerGo = player.Object.Get<BaseFish>();
            manager.enemyGo = enemy.Object.Get<BaseFish>();
            manager.bubbleGo = bubble.Object;
            manager.JoyStick = stick;
            manager.TutGo = hint;
            manager.ScaleOutSize = new(1.25f);
            manager.waters = waters;
            manager.card = card;
            manager.CheckDistance = BossSight;
        });

        var levels = game.Group("Levels").With<BubbleLevelMgr>();
        for (var i = 0; i < BubblePlans.All.Length; i++)
        {
            var level = Level(levels.Group($"Template {i + 1}").Hidden(), i + 1, BubblePlans.All[i]);
            levels.With<BubbleLevelMgr>(manager => manager.levels[i + 1] = level);
        }

        void Add(int id, string toy, float length, int number, int until, int next, float suction)
        {
            looks.SkeletonAnimDic[id] = Reef.LongSkin(shelf, toy, length, id < BossId ? "toys" : "fine");
            sizes[id] = length;
            // Invariant, because a comma as decimal sign would split a value into two columns. The
            // first stage gives "-,1001,5,30,1002,1,3,1.2": number, threshold, next, scale, width
            // of the suction and how far ahead it lies.
            rows.Add(FormattableString.Invariant($"-,{id},{number},{until},{next},1,{suction},{suction * 0.4f}"));
        }
    }

    private static Place Fish(Place fish, BubbleFightFollow label, Dictionary<int, float> sizes, bool showsStream)
    {
        fish.Object.Layer = ZoraZavString.FD_Bubble_Fish;
        fish.With<CapsuleCollider2D>(body => body.IsTrigger = true);
        // The mouth starts hidden. BaseFish switches it on while the fish is awake and off while
        // it is busy, so one that is swallowing does not bite again.
        fish.Group("Mouth").Hidden().With<BoxCollider2D>(box => box.IsTrigger = true).With<DetectFish>();
        var suction = fish.Group("Suction").With<AdsorptionBubble>();
        if (showsStream) AddStream(suction);
        return fish.With<BaseFish>(made =>
        {
            made.fightGo = label;
            foreach (var (id, length) in sizes)
            {
                // The player eats whom she touches; whoever is stronger can be passed closely.
                var (mouth, bite, ahead) = id < EnemyId ? (0.8f, 0.75f, 0.15f) : (0.5f, 0.34f, 0.3f);
                // At length 1.9 the body measures 1.178 by 0.684, while the player's mouth covers
                // 1.52 by 1.425, centred 0.285 ahead. A parrotfish of 1.8 bites within 0.9 by
                // 0.612, centred 0.54 ahead.
                made._ColliderSizeDic[id] = new(new(length * 0.62f, length * 0.36f), Vector2.Zero);
                made._detectBoxSizeDic[id] = new(new(length * mouth, length * bite), new(length * ahead, 0));
            }
        });
    }

    /// <summary>Water that runs together in its mouth.</summary>
    private static void AddStream(Place mouth)
    {
        // The width serves as radius and as slope: atan(0.42) opens the cone by about 22.8
        // degrees. Dividing the speed by the seconds keeps the way of a drop at 0.95, whatever its
        // lifetime.
        const float width = 0.42f, seconds = 0.5f;
        var stream = mouth.Group("Stream").With<Emitter>(water =>
        {
            water.Loops = true;
            water.Rate = 26;
            water.Lifetime = seconds;
            water.Speed = -0.95f / seconds;
            water.Size = (0.028f, 0.05f);
            water.IsLocal = true;
            // A cone that opens away from the fish, backwards.
            (water.Source, water.SourceTurn, water.Radius, water.Angle) = (EmitterSource.Cone, new(0, 0, -90), width, MathF.Atan(width) * 180 / MathF.PI);
            water.FollowsWay = true;
            water.Stretch = 0.06f;
            water.Color = Color.White.Fade(0.75f);
        });
        stream.Flat("skin/effect/suction", -30).At(-0.5f, 0, 0).Sized(1 / 2.56f).With<Nod>(nod => (nod.Way, nod.Seconds) = (0.03f, 0.16f));
        mouth.With<AdsorptionBubble>(water => water.effect = stream.Object.Get<Emitter>());
    }

    private static BubbleJoyStick Stick(Place game)
    {
        var stick = game.Room("Stick", 0, 0, 720, 1280).With<BubbleJoyStick>();
        var ring = Part("skin/stick/ring", 230, 0.7f);
        var knob = Part("skin/stick/knob", 110, 0.95f);
        return stick.Part<BubbleJoyStick>(made => (made.circle, made.dot) = (ring, knob));

        SceneObject Part(string picture, float size, float opacity)
        {
            var part = stick.Picture(picture, 0, 0, size, size).Hidden().With<Image>(image => image.Color = Color.White with { A = opacity });
            ((Rectangle)part.Object.Transform).Pin(0.5f, 0.5f).Put(0, 0, size, size);
            return part.Object;
        }
    }

    /// <summary>A hand goes up and down.</summary>
    private static SceneObject Hint(Place game)
    {
        var hint = game.Picture("skin/hint/point", 330, 760, 116, 96).Hidden();
        return hint.With<GuideHand>(hand => hand.Way = new(0, 240)).Object;
    }

    /// <summary>Others live here as well. They are far away, and nobody's lunch.</summary>
    private static void AddPassers(Place level, int number, float end)
    {
        var x = Start + 2;
        // The step reads i after it was raised, so the gaps run from 7 to 10. Level 1 puts an
        // angelfish at -43, at height -12, and then an octopus at -34. Nothing is random: the
        // level's number sets the first i, and the rest follows from it.
        for (var i = number; x < end; i++, x += 7 + i * 5 % 4)
            level.Flat($"portraits/{Passers[i % Passers.Length]}", -92).At(x, Middle + 5 - i * 7 % 11, 0).Sized(0.8f + i % 3 * 0.2f)
                .With<SpriteRenderer>(far => far.Color = Color.White.Fade(0.32f)).With<Nod>(nod => (nod.Way, nod.Seconds) = (0.35f, 3 + i % 3));
    }

    private static BubbleLevel Level(Place place, int number, BubblePlan plan)
    {
        var level = place.Part<BubbleLevel>();
        // The longest row counts, so shorter ones may end early and the boss still waits behind
        // everything.
        var length = plan.Rows.Max(row => row.Length) * Column;
        level.levelIndex = number;
        level.Feast = plan.Feast;
        level.Face = place.SpriteOf($"portraits/{plan.Ruler.Toy}");
        level.Title = plan.Ruler.Name;
        level.Trick = plan.Ruler.Trick;
        level.enemyGroup = place.Group("Enemies").Object.Transform;
        level.PlayerStartPos = place.Group("Start").At(Start, Middle, 0).Object.Transform;
        var shelf = place.Group("Fields").Hidden();
        // Column 3 in row 2 lands at -32.5, -7.8 and gets the seed 32. No two cells share a seed
        // as long as there are fewer than ten rows, and a cell keeps its seed at each start.
        for (var row = 0; row < plan.Rows.Length; row++)
            for (var column = 0; column < plan.Rows[row].Length; column++)
                Put(plan.Rows[row][column], Start + First + column * Column, Top - row * Row, column * 10 + row);
        Mark(FishType.Boss, BossId + number, Start + First + length + BossRoom, Middle);
        Reef.Plant(place, Start - 8, Start + length + Shore, Floor);
        AddPassers(place, number, Start + length + Shore);
        place.With<GameSigns>(signs =>
        {
            signs.Goal = "Eat the bubbles";
            signs.Level = $"{number} · {plan.Name}";
            if (number < 3) signs.Hint = number == 1 ? "Hold, then up or down" : "Stars want you bigger still";
        });
        return level;

        // A sign without a case leaves its cell empty.
        void Put(char sign, float x, float y, int seed)
        {
            switch (sign)
            {
                case 'b':
                    Cloud(x, y, 2, 1.5f, 14, seed);
                    break;
                case 'c':
                    Cloud(x, y, 3.4f, 2, 30, seed);
                    break;
                // '3' becomes 2003, the sunfish, whose 30 is multiplied by the manager's fightMg
                // when it is born.
                case >= '1' and <= '7':
                    Mark(FishType.Enemy, EnemyId + sign - '0', x, y);
                    break;
                case '+':
                    PickUp("plus bubble", AddItemType.Add, plan.Plus).At(x, y, 0);
                    break;
                case 'x':
                    PickUp("times bubble", AddItemType.Multiply, 2).At(x, y, 0);
                    break;
                case 'm':
                    // The magnet carries no number and is a plain BaseItem, so its tag is what
                    // tells it apart; BubblesPage.Swim looks for that tag.
                    var magnet = Touchable(Reef.PickUp(place, "magnet bubble", 1.1f)).At(x, y, 0).With<BaseItem>();
                    magnet.Object.Tag = ZoraZavString.FS_Bubble_Magnet_Tag;
                    break;
            }
        }

        Place PickUp(string toy, AddItemType type, int count)
        {
            var item = Touchable(Reef.PickUp(place, toy, 1.1f));
            Reef.AddNumber(item, 0.9f);
            item.Object.Tag = ZoraZavString.FS_Bubble_AddItem_Tag;
            return item.With<BubbleAddItem>(made => (made.type, made.Count) = (type, count));
        }

        void Mark(FishType type, int id, float x, float y) =>
            level.enemyPlaceList.Add(place.Group("Fish").At(x, y, 0).Part<BubblePlaceHolder>(mark => (mark.Type, mark.id) = (type, id)));

        // Half as many come out as the field has.
        void Cloud(float x, float y, float width, float height, int count, int seed) =>
            level.genBubbleList.Add(shelf.Group("Field").At(x, y, 0).Part<BubbleGenBubble>(field =>
        {
            field.rndSeed = seed;
            field.genCount = 2 * count;
            // An octagon around the middle, with width and height as half axes: 2 and 1.5 give (2,
            // 0) as the first point and (0, 1.5) as the third.
            for (var i = 0; i < 8; i++) field.points.Add(new(width * MathF.Cos(i * MathF.PI / 4), height * MathF.Sin(i * MathF.PI / 4), 0));
        }));
    }

    private static Place Touchable(Place thing) => thing.With<CircleCollider2D>(disc => (disc.Radius, disc.IsTrigger) = (0.8f, true));
}
