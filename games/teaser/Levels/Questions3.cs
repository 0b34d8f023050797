using KeshPuzzlewick.Scripts;
using KeshPuzzlewick.Scripts.Level;

namespace Content.TeaserGame;

using static Puzzle;

internal static partial class Questions
{
    [Question(26, "Finish the jigsaw.|完成拼图。", "What is round?|什么是圆的？")]
    private static void Jigsaw(Puzzle p)
    {
        p.In("playroom");
        p.Border(p.Slab("Window", 1.9f, 2.2f, 2.6f, 2.6f, 0x9ADCFF, -12).Untouchable(), 0xFFF6E5, 0.22f, -8);
        var sun = p.Toy("sun", 1.9f, 2.2f, 1.5f, 180, -1);
        p.Border(p.Slab("Evening", -0.4f, -1.9f, 5, 3.4f, 0xFF9F7C, 1).Untouchable(), 0xB07A45, 0.2f, 6);
        p.Slab("Sea", -0.4f, -3, 5, 1.2f, 0x5A3B95, 2).Untouchable();
        for (var x = -1.9f; x < 2; x += 1) p.Line(p.Root, "Cut", 0xE07A60, 0.05f, 3, (x, -0.25f), (x, -3.55f)).Transform.LocalPosition = new(0, 0, -3.1f);
        var gap = p.Disc("gap", -1.2f, -1.6f, 1.5f, 0xFFF6E5, 4).Untouchable();
        var pieces = new[] { p.Toy("puzzle piece", -2.6f, -4.6f, 1, 180, -4), p.Toy("puzzle piece", 2.8f, -4.5f, 1, 180, -4) };
        pieces[0].Named("left piece");
        pieces[1].Named("right piece");
        foreach (var piece in pieces) piece.Answers(Hop(piece, 1.2f), p.Hear("boing"), Say(piece, "I have corners!|我有角！"));
        Drags(sun, gap);
        var night = p.Slab("Night", 1.9f, 2.2f, 2.6f, 2.6f, 0x241A60, -9).Untouchable().Hidden();
        p.Root.With<DragLevelBehavior1>(level =>
        {
            level.bg_k = pieces[0].Object;
            level.find = pieces[1].Object;
            level.Least = 0.8f;
        });
        p.Murmur(pieces).Won(Show(night), p.Hear("switch off"), After(0.5f, Say(night, "Hey! Who took the sun?|喂！谁把太阳拿走了？")));
    }

    [Question(27, "The way is blocked.|路被挡住了。", "Why do the bees like it so much?|蜜蜂为什么这么喜欢它？")]
    private static void BrownWall(Puzzle p)
    {
        p.In("jungle");
        var digger = p.Toy("bulldozer", -2.6f, -3.8f, 1.9f, 130);
        var hammer = p.Toy("hammer", 2.6f, -3.8f, 1.5f);
        foreach (var (x, y) in new[] { (-1.8f, 2), (1.9f, 1.6f) }) p.Toy("bee", x, y, 0.9f, 195, -4).Untouchable();
        hammer.Answers(Go(hammer, 0.6f, -1.4f, 0.3f), p.Hear("munch"), After(0.6f, Say(hammer, "Yummy!|真好吃！")), After(1.3f, Go(hammer, 2.6f, -3.8f)));
        digger.Answers(Shiver(digger), p.Hear("motor stop"), Say(digger, "My wheels stick!|轮子粘住了！"));
        Bites(p, 0, -0.4f, 4.6f, ["portraits/chocolate"], 6, "crunch");
        p.Root.With<EatLevelBehavior0>(level => level.Others = Clicks(digger, hammer));
        p.Won(Go(digger, 0, 0, 1.4f), p.Hear("burp"), Say(hammer, "Was that milk chocolate?|是牛奶巧克力吗？"));
    }

    [Question(28, "Bring the goldfish into the water.|把金鱼送进水里。", "Even the ground can be tapped.|连地面也可以点。")]
    private static void Goldfish(Puzzle p)
    {
        p.In("day");
        var lake = IsGoal(p.Slab("lake", 0, -5.6f, 9, 2.6f, 0x5DB8FA, 2));
        var fish = p.Ball("goldfish", 0.06f, 2.7f, 1);
        p.Bubble(fish.Place, 1.2f);
        var plank = p.Slab("plank", 0, 2, 2.2f, 0.3f, 0xB07A45, 3);
        // The middle is a little hill: nothing stays on it.
        var middle = p.Slab("grass", 0, -1.7f, 2.1f, 1.3f, 0x86CC62, 4);
        middle.With<CircleCollider2D>(hill => (hill.Radius, hill.Offset) = (1.05f, new(0, -0.15f, 0)));
        foreach (var side in new[] { -1, 1 })
        {
            p.Slab("meadow", side * 2.55f, -1.8f, 3, 1.3f, 0x6CBB58, 3).Turned(side * -5);
            var cactus = IsHazard(p.Toy("cactus", side * 3.2f, -0.5f, 1.5f, 180));
            cactus.Answers(p.Hear("pop 2"), Say(cactus, "Sorry.|对不起。"));
        }

        for (var x = -0.6f; x <= 0.6f; x += 0.6f) p.Disc("drop", x, -2.9f - MathF.Abs(x) * 0.5f, 0.2f, 0x5DB8FA, 4).Untouchable();
        p.Fall(fish, plank, middle).GoesBack("goldfish", 0.06f, 2.7f).Won(p.Hear("splash"), Burst(lake, "splash", 1.5f), Feel(fish, Mood.Grin));
    }

    [Question(29, "Who walked here?|谁从这里走过？", "Who leaves nothing behind?|谁什么也不会留下？")]
    private static void Tracks(Puzzle p)
    {
        p.In("snow", "snow");
        var tracks = new[] { 2.5f, -0.3f, -3.1f }.Select((y, number) =>
        {
            var snow = p.Root.Group("Snow");
            var ground = p.Border(p.Slab("strip", 0, 0, 2, 2, 0xFFFFFF, 2).Untouchable(), 0xA6B6EA, 0.08f, 3);
            ground.Transform.SetParent(snow.Object.Transform, false);
            if (number == 0)
                foreach (var x in new[] { -0.3f, 0.3f })
                    p.Line(snow, "ski", 0x86A6E0, 0.14f, 5, (x - 0.2f, -0.8f), (x + 0.2f, 0.8f)).Transform.LocalPosition = new(0, 0, -3.4f);
            for (var step = 0; number == 1 && step < 4; step++)
            {
                var paw = p.Picture("skin/icon/paw", step % 2 * 0.4f - 0.2f, -0.7f + step * 0.45f, 0.42f, 5).Untouchable();
                paw.Frame.Color = Color.Rgb(0x86A6E0);
                paw.Transform.SetParent(snow.Object.Transform, false);
            }

            return p.Pair(snow, $"tracks {number + 1}", -2.2f, y, true, number + 1, 2.1f);
        }).ToArray();
        p.Friends(("penguin", "I drag my foot for you.|我帮你拖一道。"), ("cat", "I came down a tree.|我从树上下来的。"), ("butterfly", "Me? On foot?|我？走路？"));

        var hand = p.Guide(1.1f, -4.7f, -1.1f, -4.7f);
        foreach (var friend in p.Root.Object.GetAllBelow<ConnectBehavior>(true)) friend.Object.Add<StopHandBehavior>().hand = hand;
        p.Join((1, 1), (2, 2), (3, 3)).Won(p.Hear("applause"));
    }

    [Question(30, "What does the sign say?|牌子上写着什么？", "How do you read small print on a phone?|手机上的小字你怎么看？")]
    private static void TinySign(Puzzle p)
    {
        p.In("day");
        var telescope = p.Toy("telescope", -2.4f, -4, 1.7f);
        var glass = p.Toy("magnifying glass", 2.4f, -4.1f, 1.4f);
        var professor = p.Toy("professor", -2.2f, -0.8f, 2.2f, 150);
        telescope.Answers(Hop(telescope, 0.2f), p.Hear("magic"), Say(telescope, "The moon waves back.|月亮在向你招手。"));
        glass.Answers(Shiver(glass), Say(glass, "Now it is a big pea.|现在是一颗大豌豆。"));
        professor.Answers(Say(professor, "Hm. Third hour...|嗯……第三个小时了……"));
        var sign = p.Spot("sign", 0.6f, 0.2f, 0.75f, 0.5f).Untouchable();
        var board = p.Card("board", 0, 0, 0.78f, 0.5f, 22).Untouchable();
        board.Transform.SetParent(sign.Transform, false);
        p.Write(sign.Place, "Hello!", 0, 0.08f, 0.12f, 0x2E2145, 24).Transform.LocalPosition = new(0, 0.07f, -4);
        p.Write(sign.Place, "你好！", 0, -0.1f, 0.12f, 0x2E2145, 24).Transform.LocalPosition = new(0, -0.1f, -4);
        sign.With<TouchToScale>(pinch => pinch.MaxScale = new(5.2f, 5.2f, 1));
        p.Root.With<ScaleLevelBehavior1>(level => level.Target = sign.Object.Get<TouchToScale>()!);
        p.Murmur(telescope, glass, professor).Won(p.Hear("hello"), Feel(professor, Mood.Grin), Say(professor, "Oh! Hello!|哦！你好！"));
    }

    [Question(31, "I hide right before your eyes. Tap me!|我就藏在你眼前。点我！", "What have you been looking at all the time?|你一直在看着什么？")]
    private static void HideAndSeek(Puzzle p)
    {
        p.In("jungle");
        var board = p.Card("board", 0, 2.4f, 6.6f, 1.7f, 22);
        p.Line(board.Place, "Leg", 0xB07A45, 0.2f, -2, (-1.5f, -0.4f), (-1.5f, -1.4f));
        p.Line(board.Place, "Leg", 0xB07A45, 0.2f, -2, (1.5f, -0.4f), (1.5f, -1.4f));
        p.Write(board.Place.Group("Text"), "", 0, 0, 0.27f, 0x2E2145, 24);
        var things = new[] { p.Toy("bush", -2, -1, 2.2f), p.Toy("barrel", 1.9f, -1, 2), p.Toy("haystack", -2, -3.9f, 2.1f),
            p.Toy("mystery bag", 1.9f, -3.9f, 1.9f) };
        var fox = p.Toy("fox", 1.9f, 0.2f, 1.3f, 180, 1).Untouchable().Hidden();
        things[0].Answers(Shiver(things[0]), p.Hear("leaves"), Say(things[0], "Only leaves.|只有叶子。"));
        things[1].Answers(Show(fox), Hop(fox), Say(fox, "Sh! My hiding place.|嘘！这儿有人了。"), After(1.6f, Hide(fox)));
        things[2].Answers(Shiver(things[2]), Say(things[2], "Have you seen my needle?|看见我的针了吗？"));
        things[3].Answers(Squash(things[3]), Say(things[3], "It is a mystery.|是个谜。"));
        p.Click(board, things).Won(Hop(board, 0.4f), After(0.4f, Go(board, 6, 2.5f, 1), p.Hear("giggle")));
        p.Root.Object.Get<ClickLevelBehavior0>()!.useTitle = true;
    }

    [Question(32, "Put out all the lights.|把灯都关掉。", "It is still bright. Why?|屋里还亮着，为什么？")]
    private static void Bedtime(Puzzle p)
    {
        p.In("playroom", "dusk");
        p.Slab("Evening", 0, 0, 9, 15, 0x241A60, -40, 0.5f).Untouchable();
        p.Border(p.Slab("Window", 0, 1.9f, 3, 2.8f, 0x2B2470, -12).Untouchable(), 0xFFF6E5, 0.22f, -8);
        var lights = new[] { p.Toy("candle", -2.6f, -1.6f, 1.7f), p.Toy("lantern", 0, -1.8f, 1.7f), p.Toy("light bulb", 2.6f, -1.6f, 1.6f),
            p.Toy("moon", 0, 1.9f, 1.7f, 180) };
        var cloud = p.Toy("small cloud", 3.4f, 1.3f, 1.9f, 180, -2).Untouchable().Hidden();
        foreach (var (number, light) in lights.Index())
        {
            var glow = p.Picture("skin/effect/glow", 0, 0, 2.8f, -3).Untouchable();
            glow.Transform.SetParent(light.Transform, false);
            glow.Frame.Color = Color.Rgb(0xFFE97A, 0.9f);
            light.Place.Group("Done").Hidden();
            light.Answers(Hide(glow), p.Hear("switch off"), Say(light, Sayings[3 + number].Text), number == 3 ? [.. Show(cloud), .. Go(cloud, 0.2f, 1.3f)]
                : Feel(light, Mood.Sleepy));
        }

        var owl = p.Toy("owl", 2.3f, -4.2f, 1.5f);
        owl.Answers(Say(owl, "One eye, then.|那就闭一只眼。"), Feel(owl, Mood.Sleepy), p.Hear("owl"));
        p.Root.With<ClickLevelBehavior1>(level => (level.RightItem, level.ErrorItem) = (Clicks(lights), Clicks(owl)));
        p.Won(p.Hear("snore"), Feel(owl, Mood.Sleepy));
    }

    [Question(33, "Get an apple.|摘一个苹果。", "How does the wind do it?|风是怎么做的？")]
    private static void HighApples(Puzzle p)
    {
        p.In("dawn", "dawn");
        var tree = p.Toy("apple tree", 0.4f, -0.1f, 5.6f, 180, 3).Untouchable().Named("Tree");
        var bird = p.Toy("chicken", 1.4f, 2.6f, 0.9f, 180).Untouchable().Named("SleepingBaby").Feels(Mood.Sleepy);
        var bucket = p.Toy("bucket", -2.6f, -4.2f, 1.3f, 195, -1);
        var ladder = p.Toy("ladder", 0.2f, -4.4f, 1.3f, 195, -1);
        var net = p.Toy("net", 2.7f, -4.2f, 1.4f, 195, -1);
        bucket.Answers(Say(bucket, "Still empty. Shake it!|还是空的。摇一摇！"));
        ladder.Answers(Squash(ladder), Say(ladder, "I have two rungs.|我只有两级。"));
        net.Answers(Shiver(net), Say(net, "I catch butterflies.|我是抓蝴蝶的。"));
        var apple = p.Toy("apple", 0.4f, 1.2f, 0.8f, 180, -2).Untouchable().Hidden();
        p.Shake(p.Spot("Target", 0.4f, -2.9f), 0, bucket, ladder, net);
        p.Won(Shiver(tree, 0.8f), p.Hear("leaves"), Show(apple), Go(apple, 0.4f, -2.6f),
            After(0.5f, p.Hear("bounce 2"), Feel(bird, Mood.Surprised), Say(bird, "I am moving out!|我要搬家！")));
    }

    [Question(34, "Who wins the staring match?|谁会赢得瞪眼比赛？", "Just watch them for a while.|先看一会儿。")]
    private static void Staring(Puzzle p)
    {
        p.In("canyon");
        var owl = p.Toy("owl", -2.3f, 0.2f, 2.3f, 180);
        var cat = p.Toy("cat", 2.3f, 0.2f, 2.3f, 180);
        var fish = p.Toy("goldfish", 0, -3, 1.5f, 110);
        p.Disc("bowl", 0, -3, 2.6f, 0x9ADCFF, -4).Untouchable();
        // Their eyes close now and then. A fish has no lids.
        foreach (var (toy, first) in new[] { (owl, 0.8f), (cat, 1.6f) })
            p.Always(first, 2.6f, Feel(toy, Mood.Sleepy), After(0.3f, Feel(toy, Mood.Usual)));

        owl.Answers(Feel(owl, Mood.Scared), Shiver(owl), After(0.5f, Feel(owl, Mood.Sleepy), Say(owl, "That was the wind.|是风吹的。"), p.Hear("owl")));
        cat.Answers(Feel(cat, Mood.Sleepy), Say(cat, "I won last year.|去年是我赢的。"), p.Hear("cat"));
        p.Click(fish, owl, cat).Won(p.Hear("bubbles"), Hop(fish, 0.3f), Say(fish, "Blub. What are lids?|咕噜。眼皮是什么？"));
    }

    [Question(35, "There is a draught!|墙上漏风！", "What is flat and hangs in the wrong place?|什么东西又平又挂错了地方？")]
    private static void Draught(Puzzle p)
    {
        p.In("playroom");
        var hole = p.Disc("hole", 0, -0.9f, 1.3f, 0x2E2145, -6).Untouchable();
        var picture = p.Card("Paper", 0, 2.1f, 2.5f, 2, 10);
        p.Picture("portraits/cottage", 0, 0, 1.6f, 12).Untouchable().Transform.SetParent(picture.Transform, false);
        picture.Transform.Find("cottage")!.LocalPosition = new(0, 0, -0.2f);
        var cord = p.Spot("string", 0, 3.6f, 2, 0.9f);
        p.Line(cord.Place, "Cord", 0x75678C, 0.07f, 9, (-0.9f, -0.5f), (0, 0.3f), (0.9f, -0.5f));
        picture.With<MoveToTarget>(glide =>
        {
            glide.Target = hole.Transform;
            glide.Speed = 5;
            glide.Enabled = false;
        });
        picture.Answers(Shiver(picture), Say(picture, "I hang on that string.|我挂在那根绳子上。"));
        var sponge = p.Toy("sponge", -2.5f, -4, 1.3f);
        var captain = p.Toy("farmer", 2.2f, -2.9f, 2.4f);
        var hat = p.Toy("tin hat", 2.2f, -1.4f, 0.9f, 195, -1).Untouchable();
        sponge.Answers(Go(sponge, 0, -0.9f, 0.4f), p.Hear("wind loop"), After(0.5f, Go(sponge, -7, 3, 0.8f)), After(1.9f, Say(captain, "Bye, sponge.|再见，海绵。")),
            After(2.4f, Go(sponge, -2.5f, -4)));
        captain.Answers(Peek(hat, 1, 1.2f, 1), p.Hear("whoosh 2"), Say(captain, "My hat!|我的帽子！"));
        p.Root.With<ClickLevelBehavior2>(level => (level.MainItem, level.Others) = (cord.Add<ClickBehavior>(), Clicks(picture, sponge, captain)));
        p.Won(p.Hear("slide"), After(0.8f, Feel(captain, Mood.Grin), Say(captain, "Cosy!|暖和了！")));
    }

    [Question(36, "Write nothing.|什么也不写。", "Do exactly what it says.|照着做就行。")]
    private static void Nothing(Puzzle p)
    {
        p.In("kitchen table");
        p.Card("paper", 0, 0.6f, 5.4f, 3.4f, -4).Untouchable();
        for (var line = 0; line < 4; line++)
            p.Line(p.Root, "line", 0xC9DDF5, 0.05f, -3, (-2.3f, 1.5f - line * 0.6f), (2.3f, 1.5f - line * 0.6f)).Transform.LocalPosition = new(0, 0, 2.5f);
        var pencil = p.Toy("pencil", 1.4f, 0.9f, 2.2f, 180, -1).Untouchable();
        p.Input(-2.9f, "");
        p.Root.Object.Get<InputLevelBehavior>()!.Btn_Submit.Object.Add<Joke>().Acts =
            [.. Shiver(pencil), .. p.Hear("typewriter 1"), .. Say(pencil, "But that is something!|可这也是写了呀！")];
        p.Won(Hop(pencil), p.Hear("magic"), Say(pencil, "Beautifully written.|写得真漂亮。"));
    }

    [Question(37, "Share the cheese fairly.|公平地分奶酪。", "Friends don't weigh each other.|朋友之间不看体重。")]
    private static void Cheese(Puzzle p)
    {
        p.In("kitchen table");
        var elephant = p.Toy("elephant", -2.2f, 2.4f, 2.2f, 160).Untouchable();
        var rabbit = p.Toy("rabbit", 2.4f, 2.1f, 1.4f, 205).Untouchable();
        p.Oval("big plate", -2, 0.6f, 2.8f, 0.7f, 0xFFFFFF, -3).Untouchable();
        p.Oval("small plate", 2.4f, 0.9f, 0.9f, 0.3f, 0xFFFFFF, -3).Untouchable();
        var cheese = p.Toy("cheese", 0, -2.4f, 3.4f, 180, 1).Named("MainItem");
        cheese.Answers(Feel(elephant, Mood.Scared), Say(elephant, "Too much for me!|给我太多了！"));
        var halves = p.Root.Group("DividedItem").Hidden();
        foreach (var side in new[] { -1, 1 }) p.Toy("cheese", side * 1.5f, -2.4f, 1.8f, 180, 0, halves).Untouchable();
        var line = p.Root.Group("Cut line").Hidden().At(0, 0, -3).With<SpriteRenderer>(stroke =>
        {
            stroke.Sprite = p.Root.SpriteOf("skin/effect/soft-dot");
            stroke.Style = SpriteStyle.Sliced;
            stroke.Size = new(0.16f, LineControll.Length);
            stroke.Color = Color.Rgb(0xE8473F);
            stroke.Order = 30;
        });
        var knife = p.Toy("knife", 0, 0, 1.3f, 180, -4).Untouchable().Hidden();
        var left = p.Words("", -1.6f, -4.6f, 0.6f).Hidden();
        var right = p.Words("", 1.6f, -4.6f, 0.6f).Hidden();
        p.Root.Box2D(new(7.5f, 8), new(0, -2.2f, 0));
        p.Root.With<DivideLevelBehavior0>(level =>
        {
            level.line = line.Object;
            level.mainItem = cheese.Object;
            level.cut = knife.Object;
            level.hand = p.Guide(1.9f, -0.4f, 1.9f, -4.6f);
            level.textLeft = left.Object.Get<TextRenderer>()!;
            level.textRight = right.Object.Get<TextRenderer>()!;
        });
        p.Won(Feel(elephant, Mood.Grin), Feel(rabbit, Mood.Grin), Hop(elephant, 0.3f), Hop(rabbit), p.Hear("munch"));
    }

    [Question(38, "Find the black cat in the dark.|在黑暗里找到黑猫。", "The others have found it already.|别人早就看见它了。")]
    private static void BlackCat(Puzzle p)
    {
        p.In("night", "night");
        var goal = p.Spot("cat place", 1.7f, -2.6f).Untouchable();
        // All of them look at it.
        foreach (var (toy, x, y) in new[] { ("dog", -2.4f, 2.2f), ("frog", 2.3f, 1.6f), ("owl", -2.5f, -1.3f), ("bee", -0.2f, -4.6f) })
        {
            var way = new Vector2(goal.Transform.LocalPosition.X - x, 0);
            p.Toy(toy, x, y, 1.5f, 180 - Math.Clamp(way.X * 26, -70, 70)).Untouchable();
        }

        p.Toy("thief", -0.2f, 0.4f, 1.7f, 180).Untouchable();
        var dark = p.Slab("Dark", 0, 0, 9, 15, 0x0F0B2A, 60).Untouchable();
        dark.Frame.Masking = Masking.VisibleOutside;
        var light = p.Spot("light", 0, 3, 2, 2);
        light.Object.Get<SpriteRenderer>()!.Destroy();
        light.With<SpriteMask>(window => window.Sprite = RoundOf(2));
        p.Line(light.Place, "Ring", 0xFFE97A, 0.08f, 61, Ring(1)).Transform.LocalPosition = new(0, 0, -4);
        var eyes = p.Root.Group("eyes").At(1.7f, -2.4f, -4.6f).Hidden();
        foreach (var side in new[] { -1, 1 })
            p.Oval("eye", side * 0.3f, 0, 0.3f, 0.42f, 0x6BFF8E, 63).Untouchable().Transform.SetParent(eyes.Object.Transform, false);
        p.Root.With<SearchLevelBehavior1>(level =>
        {
            level.Mask = light.Object.Get<SpriteMask>()!;
            level.Target = goal.Transform;
            level.limit = 0.45f;
        });
        var cat = new Thing(eyes, new(1));
        p.Won(Show(cat), p.Hear("cat"), Say(cat, "Switch that off.|把灯关掉。"));
    }

    [Question(39, "Fly to the moon.|飞向月亮。", "Where will it be in a second?|一秒后它会在哪里？")]
    private static void Rocket(Puzzle p)
    {
        p.In("night", "night");
        var saucer = p.Toy("saucer", -2.2f, 3.5f, 1.3f, 180, 1).Untouchable();
        var edge = p.Root.Group("Sky").At(0, 5.2f, 0).Zone2D(new(9, 0.6f));
        var moon = p.Toy("moon", -2.6f, 1.9f, 1.9f, 180);
        moon.With<Body2D>(body => body.Kind = BodyKind.Kinematic)
            .With<MoveBothPoint>(way => (way.Poses, way.Speed) = ([new(-2.6f, 1.9f, 0), new(2.6f, 1.9f, 0)], 2));
        var rocket = p.Toy("space rocket", 0, -3.7f, 1.9f, 180);
        rocket.With<Body2D>(body => (body.GravityShare, body.Frozen) = (0, Axes.TurnZ));
        rocket.Place.Group("Target").At(0, 12, 0);
        rocket.With<MoveBothPoint>(way =>
        {
            way.Poses = [new(0, -3.7f, 0), new(0, -3.7f, 0)];
            way.Speed = 1;
            way.IsListenClick = true;
            way.toLeft = true;
            way.ToLeftSpeed = 6;
        });
        var finger = p.Picture("skin/hint/point", 0.7f, -4.3f, 1.1f, 30).Untouchable().Hidden();
        rocket.With<FindLevelTipBehavior0>(blinks => blinks.tip = finger.Object);
        var landing = moon.Place.Group("Landing").At(0.2f, -0.5f, 0);
        p.Root.With<ItemMoveLevelBehavior>(level =>
        {
            level.Item1 = rocket.Object.Get<MoveBothPoint>()!;
            level.Item2 = moon.Object.Get<MoveBothPoint>()!;
            level.Threshold = 0.8f;
            level.CompletePos1 = landing.Object.Transform;
        });
        p.Won(p.Hear("win short"), Feel(moon, Mood.Grin), Burst(moon, "stars", 1.4f), Say(saucer, "Two coffees, please!|来两杯咖啡！"));
    }

    [Question(40, "All four must still be here tomorrow.|明天，四个都要还在。", "Who can sit beside everybody?|谁坐在谁旁边都没关系？")]
    private static void FourSeats(Puzzle p)
    {
        p.In("day");
        var seats = Enumerable.Range(0, 4).Select(i => p.Spot($"seat {i + 1}", -2.7f + i * 1.8f, 0.6f)).ToArray();
        foreach (var seat in seats.Skip(1)) p.Toy("stump", seat.Transform.LocalPosition.X, -0.5f, 1.6f, 180, 1).Untouchable();
        var pot = p.Toy("bucket", -2.7f, -0.3f, 1.6f, 180, 1).Untouchable();
        var carrot = p.Toy("carrot", 0.9f, -4, 1.6f);
        var fox = p.Toy("fox", -0.9f, -4, 1.9f);
        var boulder = p.Toy("boulder", 2.7f, -4, 1.7f);
        var rabbit = p.Toy("rabbit", -2.7f, -4, 1.9f);
        pot.Answers(p.Hear("crunch"), After(0.5f, Say(rabbit, "It was like that before.|早上起来就这样了。"), p.Hear("whistle")));
        p.Seats(pot, (carrot, seats[0]), (fox, seats[1]), (boulder, seats[2]), (rabbit, seats[3]));
        p.Won(Feel(fox, Mood.Grin), Feel(rabbit, Mood.Grin), p.Hear("bird"));
    }
}
