using KeshPuzzlewick.Scripts;
using KeshPuzzlewick.Scripts.Level;

namespace Content.TeaserGame;

using static Puzzle;

internal static partial class Questions
{
    [Question(11, "Which present is empty?|哪份礼物是空的？", "Look at the water.|看看水面。")]
    private static void Presents(Puzzle p)
    {
        p.In("jungle");
        // The heavier, the deeper.
        var (small, middle, big) = (p.Toy("gift", -2.5f, -1.95f, 1.2f), p.Toy("gift", -0.6f, -1.6f, 1.6f), p.Toy("gift", 2, -0.75f, 2.2f));
        small.Named("small gift");
        middle.Named("middle gift");
        big.Named("big gift");
        p.Slab("Lake", 0, -5.4f, 9, 7, 0x5DB8FA, 12, 0.8f).Untouchable();
        var elephant = p.Toy("elephant", -2.5f, -1, 1.8f, 180, 1).Untouchable().Hidden();
        small.Answers(Hop(small, 0.3f), p.Hear("gift"), Show(elephant), Hop(elephant), After(0.3f, Say(elephant, "It was cosy in there.|里面很舒服。")),
            After(1.6f, Hide(elephant)));
        middle.Answers(Hop(middle, 0.2f), p.Hear("gift"), Say(middle, "An anvil. As wished.|一个铁砧，你要的。"));
        p.Click(big, small, middle).Won(Spin(big, 360), p.Hear("gift"), Burst(big, "stars"), Say(big, "Only air!|只有空气！"));
    }

    [Question(12, "What is the number?|密码是多少？", "How many shoes does each of them need?|它们各需要几只鞋？")]
    private static void NumberLock(Puzzle p)
    {
        p.In("castle yard");
        var lockpad = p.Toy("padlock", 0, -1.7f, 2.6f, 180).Untouchable();
        var row = new[] { p.Toy("duck", -2.7f, 1.6f, 1.5f), p.Toy("snake", -0.9f, 1.5f, 1.5f), p.Toy("cow", 0.95f, 1.6f, 1.6f),
            p.Toy("octopus", 2.8f, 1.6f, 1.6f) };
        p.Input(-4.1f, "2048");
        p.Root.Object.Get<InputLevelBehavior>()!.Btn_Submit.Object.Add<Joke>().Acts =
            [.. Hop(row[0], 0.3f), .. After(0.15f, Shiver(row[1]), Say(row[1], "I try, I try!|我在努力！")), .. After(0.3f, Hop(row[2], 0.3f)),
                .. After(0.45f, Hop(row[3], 0.3f))];
        p.Murmur(row);
        p.Won(p.Hear("unlock"), Hop(lockpad), Say(lockpad, "2, 0, 4 and 8 feet!|2、0、4、8只脚！"));
    }

    [Question(13, "Cheer up the plate.|逗盘子开心。", "What is it missing to be able to smile?|它要笑，还缺什么？")]
    private static void Plate(Puzzle p)
    {
        p.In("kitchen table");
        var plate = p.Disc("plate", 0, -0.2f, 5, 0xFFFFFF, -4).Untouchable();
        p.Disc("rim", 0, -0.2f, 4.6f, 0x6FC4FF, -3).Untouchable();
        p.Disc("inner", 0, -0.2f, 4.4f, 0xFFFFFF, -2).Untouchable();
        var left = p.Toy("fried egg", -2.2f, -4, 1.5f, 180);
        var right = p.Toy("fried egg", 0, -4, 1.5f, 180);
        var mouth = p.Toy("banana", 2.2f, -4, 2.2f, 180);
        left.Named("left egg");
        right.Named("right egg");
        foreach (var egg in new[] { left, right }) egg.Transform.Find("Toy")!.LocalEuler = new(-75, 180, 0);
        foreach (var food in new[] { left, right, mouth }) food.Answers(Shiver(plate), Say(plate, "Thank you. Sigh.|谢谢。唉。"), p.Hear("sad"));
        p.Pieces(0.75f, (left, p.Spot("Left eye", -0.9f, 0.6f)), (right, p.Spot("Right eye", 0.9f, 0.6f)), (mouth, p.Spot("Mouth", 0, -1.1f)));
        p.Won(p.Hear("laugh"), Shiver(plate, 1.2f), Say(plate, "Hahaha!|哈哈哈！"));
    }

    [Question(14, "Find the white sheep.|找出白色的羊。", "What does one do after playing in the mud?|玩完泥巴要做什么？")]
    private static void WhiteSheep(Puzzle p)
    {
        p.In("dawn", "dawn");
        p.Oval("Puddle", 1.3f, -3.7f, 3.8f, 1.1f, 0x9A6B45, -2).Untouchable();
        p.Picture("portraits/sheep", 0, -1, 4.2f, 10).Untouchable();
        var cloud = p.Toy("small cloud", 2.3f, 2.7f, 1.7f, 180);
        cloud.Answers(Hop(cloud, 0.2f), Say(cloud, "I get that a lot.|总有人认错我。"));
        var sponge = p.Toy("sponge", -2.5f, -4.2f, 1.5f, 195, -4);
        p.Rub("portraits/brown sheep", 0, -1, 4.2f, sponge, 0.62f, 0.8f);
        p.Murmur(cloud).Won(p.Hear("sheep"), Say(cloud, "Oh. A real one!|哦，真的羊！"));
    }

    [Question(15, "Who reaches the finish first?|谁最先到终点？", "Look where their noses point.|看看它们的鼻子朝哪边。")]
    private static void Race(Puzzle p)
    {
        p.In("day");
        foreach (var y in new[] { -0.35f, -2.5f, -4.45f }) p.Slab("Lane", 0, y, 9, 0.7f, 0xF6E3C4, -30).Untouchable();
        p.Toy("finish arch", 2.7f, -1.2f, 3, 180, 3).Untouchable();
        // Only the turtle looks to the right.
        var (rocket, bike, turtle) =
            (p.Toy("rocket car", -0.6f, 0.1f, 2.2f, -90), p.Toy("motorcycle", -0.8f, -2, 1.9f, -90), p.Toy("turtle", -0.8f, -4, 1.6f, 90));
        rocket.Answers(p.Hear("rocket start"), Go(rocket, -8, 0.1f, 0.7f), After(1.2f, Say(turtle, "Other way...|方向反了……")),
            After(2.2f, Go(rocket, -0.6f, 0.1f)));
        bike.Answers(p.Hear("motor rev"), Go(bike, -8, -2, 0.9f), After(1.2f, Say(turtle, "And gone.|又走一个。")), After(2.2f, Go(bike, -0.8f, -2)));
        p.Click(turtle, rocket, bike).Won(Go(turtle, 2.7f, -4, 1.8f), After(1.6f, Feel(turtle, Mood.Grin), p.Hear("crowd cheer")));
    }

    [Question(16, "Balance the scales with one single toy.|只放一个玩具，让天平平衡。", "Who weighs nothing at all?|谁一点重量也没有？")]
    private static void OneToy(Puzzle p)
    {
        p.In("candy fair");
        var elephant = p.Toy("elephant", -2.4f, -4.3f, 1.7f);
        var bear = p.Toy("bear", 0, -4.3f, 1.5f);
        var ghost = p.Toy("ghost", 2.4f, -4.3f, 1.5f);
        elephant.Answers(p.Hear("crash"), Squash(elephant), Say(elephant, "Too much lunch.|中午吃多了。"));
        bear.Answers(Squash(bear), p.Hear("creak"), Say(bear, "It is the fur.|都是毛。"));
        p.Weigh((elephant, 9), (bear, 5), (ghost, 0)).Won(Feel(ghost, Mood.Grin), Say(ghost, "Boo-tiful!|飘～亮！"), p.Hear("magic"));
    }

    [Question(17, "Find all three ducks.|找出三只鸭子。", "help17")]
    private static void Ducks(Puzzle p)
    {
        p.In("jungle");
        p.Oval("Pond", 0, -2.6f, 7.4f, 6.4f, 0x6FC4FF, -20).Untouchable();
        foreach (var (x, y) in new[] { (-2.4f, -3.2f), (2.6f, -2.7f), (0.3f, -2.2f) }) p.Toy("lily pad", x, y, 1.2f, 180, 2).Untouchable();
        var one = p.Toy("duck", -1.9f, -0.9f, 1.6f, 160);
        var two = p.Toy("duck", 1.9f, -1.2f, 1.5f, 215);
        var frog = p.Toy("frog", -0.9f, -4, 1.4f);
        one.Named("left duck");
        two.Named("right duck");
        // Only its tail looks out of the water.
        var tail = p.Spot("little tail", 1.3f, -3.5f, 0.9f, 0.8f);
        var diver = p.Toy("duck", 0, 0, 1.5f, 180, 0, tail.Place).Untouchable();
        diver.Transform.LocalPosition = new(0, -0.55f, 0);
        diver.Transform.LocalEuler = new(0, 0, 165);
        p.Oval("Water", 1.3f, -4.6f, 1.9f, 1.4f, 0x6FC4FF, 12).Untouchable();
        foreach (var (duck, number) in new[] { (one, 1), (two, 2), (tail, 3) })
        {
            duck.Place.Group("Done").Hidden();
            duck.Answers(Hop(duck, 0.3f), p.Hear(number == 3 ? "bubbles" : "duck"), Say(duck, Sayings[number - 1].Text));
        }

        var beak = p.Toy("cone", -0.9f, -3.95f, 0.45f, 180, -1).Untouchable();
        frog.Answers(p.Hear("frog"), Say(frog, "Quack?|嘎？"), Go(beak, -0.9f, -5.4f));
        p.Root.With<ClickLevelBehavior1>(level => (level.RightItem, level.ErrorItem) = (Clicks(one, two, tail), Clicks(frog)));
        p.Won(Go(diver, 0, 0.4f), Tip(diver, 0), Feel(one, Mood.Grin), Feel(two, Mood.Grin));
    }

    [Question(18, "Make it bright in here.|让房间亮起来。", "What glows at the edge?|边上发光的是什么？")]
    private static void DarkRoom(Puzzle p)
    {
        p.In("playroom");
        var window = p.Slab("Window", 0.6f, 0.5f, 3, 3.4f, 0xFFF3B0, 3).Untouchable();
        var gleam = p.Slab("Gleam", 0.6f, 0.5f, 3.06f, 3.74f, 0xFFE97A, 69).Untouchable();
        var room = p.Picture("portraits/sun", 0.6f, 0.6f, 2.4f, 4).Untouchable();
        var curtain = p.Slab("curtain", 0.6f, 0.5f, 2.96f, 3.64f, 0x8E3B6B, 70);
        for (var fold = -1; fold <= 1; fold++)
            p.Line(curtain.Place, "Fold", 0x74305A, 0.08f, 71, (fold * 0.7f, -1.6f), (fold * 0.7f, 1.6f)).Transform.LocalPosition = new(0, 0, -0.1f);
        var dark = p.Slab("Dark", 0, 0, 9, 15, 0x1A1440, 60, 0.72f).Untouchable();
        var button = p.Toy("switch", -2.6f, -2.4f, 1.1f, 180);
        var candle = p.Toy("candle", 2.6f, -3.6f, 1.3f);
        var cat = p.Toy("cat", -0.7f, -4, 1.4f).Feels(Mood.Sleepy);
        button.Answers(p.Hear("switch on"), Squash(button), After(0.3f, p.Hear("fan loop")), After(0.6f, Say(button, "That was the fan.|那是风扇的开关。")));
        candle.Answers(Shiver(candle), Say(candle, "Got a match?|有火柴吗？"));
        cat.Answers(Feel(cat, Mood.Surprised), p.Hear("cat"), Say(cat, "Do you mind?|还让不让猫睡了？"));
        var aside = p.Spot("Aside", -3.2f, 0.5f);
        Drags(curtain, aside);
        curtain.With<FindLevelTipBehavior>(edge => edge.tip = gleam.Object);
        p.Root.With<DragLevelBehavior3>(level =>
        {
            level.targetController = curtain.Object.Get<TargetController>()!;
            level.Off = dark.Object;
            level.Room = room.Frame;
        });
        p.Murmur(button, candle, cat).Won(Say(cat, "It was day all along!|原来一直是白天！"), p.Hear("bird"), Squash(window));
    }

    [Question(19, "Find five differences.|找出五处不同。", "other")]
    private static void Frames(Puzzle p)
    {
        p.In("playroom");
        foreach (var (number, middle) in new[] { 1.75f, -3.05f }.Index())
        {
            p.Border(p.Slab("Sky", 0, middle, 6.5f, 3.7f, 0xBFE6FF, -11).Untouchable(), 0xB07A45, 0.26f, -8);
            p.Slab("Meadow", 0, middle - 1.25f, 6.5f, 1.2f, 0x93D05F, -10).Untouchable();
            var isSecond = number == 1;
            p.Toy("cottage", -0.9f, middle - 0.3f, 1.9f).Untouchable();
            p.Toy(isSecond ? "pine" : "apple tree", 1.1f, middle - 0.1f, 1.9f).Untouchable();
            p.Toy("dog", -2.5f, middle - 1, 1, isSecond ? 130 : 230).Untouchable();
            p.Toy(isSecond ? "lantern" : "mailbox", 2.5f, middle - 0.8f, 1).Untouchable();
            p.Toy("kite", -2.4f, middle + 0.9f, 1).Untouchable().Turned(isSecond ? 180 : 0);
            foreach (var x in isSecond ? new[] { -0.5f, 0.5f } : [0]) p.Disc("Nail", x, middle + 1.93f, 0.22f, 0x2E2145, 14).Untouchable();
        }

        p.Differ<FindLevelBehavior0>(
            ((1.1f, 1.65f), (1.1f, -3.15f), 1.5f), ((-2.5f, 0.75f), (-2.5f, -4.05f), 1.1f), ((2.5f, 0.95f), (2.5f, -3.85f), 1.1f),
            ((-2.4f, 2.65f), (-2.4f, -2.15f), 1.1f),
            ((0, 3.68f), (0, -1.12f), 0.9f));
        p.Won(p.Hear("applause"));
    }

    [Question(20, "The cow must leave the rails.|请奶牛离开铁轨。", "Don't push. Invite.|别推，要请。")]
    private static void Rails(Puzzle p)
    {
        p.In("dawn", "dawn");
        for (var x = -3.6f; x < 4; x += 0.8f) p.Line(p.Root, "Sleeper", 0x9A6B45, 0.26f, -5, (x + 0.15f, -1.75f), (x - 0.15f, -2.75f));
        foreach (var y in new[] { -1.95f, -2.55f }) p.Line(p.Root, "Rail", 0x75678C, 0.12f, -4, (-4, y), (4, y));
        var train = p.Toy("train engine", -2.5f, -1.3f, 2.4f, 90);
        var cow = p.Toy("cow", 1.2f, -1.4f, 1.8f);
        var hay = p.Toy("hay", -2, -4.4f, 1.4f, 195, -2);
        var green = p.Oval("green spot", 2.2f, -4.3f, 2, 1, 0x4FA34A, -3);
        cow.Answers(Squash(cow), p.Hear("cow"), Say(cow, "Moo. Comfortable here.|哞，这儿挺舒服。"));
        train.Answers(p.Hear("train whistle"), Shiver(train), After(0.6f, p.Hear("cow"), Say(cow, "Moo too.|哞，你也好。")));
        Drags(hay, green);
        var place = p.Spot("Beside the hay", 0.7f, -4).Untouchable();
        p.Root.With<DragLevelBehavior0>(level =>
        {
            level.blank = cow.Transform;
            level.moveTargetOfBlank = place.Transform;
            level.Speed = 2;
        });
        p.Murmur(cow, train).Won(p.Hear("munch"), Feel(cow, Mood.Grin), Go(train, 7, -1.3f, 1.6f), p.Hear("train whistle"));
    }

    [Question(21, "The bear is out fishing. Which cave is his?|熊去钓鱼了。哪个洞是他的家？", "Which way do the toes point?|脚趾朝着哪边？")]
    private static void Caves(Puzzle p)
    {
        p.In("snow", "snow");
        p.Slab("Cliff", 0, 0.9f, 8.4f, 3.6f, 0xA6A0C8, -20).Untouchable();
        // Snow lies on the cliff, and large stones frame each way in.
        for (var i = 0; i < 7; i++) p.Oval("Snow", -3.6f + i * 1.2f, 2.75f, 1.9f, 0.8f + i % 2 * 0.3f, 0xF4F8FF, -19).Untouchable();
        var caves = new[] { -2.4f, 0, 2.4f }.Select((x, number) => p.Oval($"cave {number + 1}", x, 0.25f, 1.9f, 2.2f, 0x2E2145, -6)).ToArray();
        foreach (var x in new[] { -2.4f, 0, 2.4f })
            for (var i = 0; i < 7; i++)
            {
                var (up, aside) = MathF.SinCos(i * MathF.PI / 6);
                p.Toy("boulder", x + aside * 1.02f, 0.1f + up * 1.3f, 0.62f + i % 3 * 0.1f, i * 70, 2).Untouchable();
            }
        // Into the first only; into the second and out again.
        foreach (var (x, way) in new[] { (-2.4f, 1), (-0.4f, 1), (0.45f, -1) })
            for (var step = 0; step < 4; step++)
            {
                var paw = p.Picture("skin/icon/paw", x + (step % 2 == 0 ? 0.14f : -0.14f), -1.3f - step * 0.75f, 0.42f, -2).Untouchable();
                paw.Frame.Color = Color.Rgb(0x6F78CE);
                paw.Turned(way > 0 ? 0 : 180);
            }

        var sleeper = p.Toy("wolf", -2.4f, 0.2f, 1.2f, 180).Untouchable().Hidden();
        var snowman = p.Toy("snowman", 2.4f, 0.3f, 1.3f, 180).Untouchable().Hidden();
        caves[0].Answers(Show(sleeper), p.Hear("wolf"), Say(sleeper, "Sh! People sleep here.|嘘！有人在睡觉。"), After(1.6f, Hide(sleeper)));
        caves[2].Answers(Show(snowman), Hop(snowman), Say(snowman, "I am on holiday.|我在度假。"), After(1.6f, Hide(snowman)));
        var bear = p.Toy("bear", 0, -8, 1.6f, 180).Untouchable();
        p.Click(caves[1], caves[0], caves[2]).Won(Go(bear, 0, 0.3f, 1), After(0.9f, Feel(bear, Mood.Grin), Say(bear, "Home!|到家了！")));
    }

    [Question(22, "The raft is sinking. Put one more thing on it!|木筏在下沉，再放一样东西上去！", "What weighs less than nothing?|什么东西比没有还轻？")]
    private static void Raft(Puzzle p)
    {
        p.In("harbour");
        var raft = p.Toy("raft", 0, 0, 2.6f, 180).Untouchable();
        var captain = p.Toy("captain", 0.2f, 0.5f, 1.5f, 180, -1).Untouchable().Feels(Mood.Scared);
        p.Slab("Sea", 0, -4.7f, 9, 8.2f, 0x3E9BE0, 14, 0.8f).Untouchable();
        var things = new[] { p.Toy("anvil", -2.7f, -4, 1.3f, 195, -4), p.Toy("pineapple", -0.9f, -4, 1.3f, 195, -4),
            p.Toy("air balloon", 0.95f, -3.9f, 1.7f, 195, -4), p.Toy("bucket", 2.7f, -4, 1.2f, 195, -4) };
        things[0].Answers(p.Hear("splash"), Peek(captain, 0, -1.6f, 1.4f), Peek(raft, 0, -1.6f, 1.4f), After(0.6f, Say(captain, "Blub!|咕噜！")));
        things[1].Answers(Peek(captain, 0, -0.4f, 1), Peek(raft, 0, -0.4f, 1), Say(captain, "Not so light either.|也不轻啊。"));
        things[3].Answers(p.Hear("pour"), Say(captain, "It is full of water!|里面全是水！"));
        p.Choose(p.Spot("Deck", -0.9f, 0.9f), 2, things)
            .Won(Go(raft, 0, 1.4f, 1.4f), Go(captain, 0.2f, 1.9f, 1.4f), Go(things[2], -0.9f, 3, 1.4f), Feel(captain, Mood.Grin));
    }

    [Question(23, "Get everybody into the picture.|让大家都拍进照片里。", "The giraffe is just right. What is too small?|长颈鹿刚刚好。是什么太小了？")]
    private static void Photo(Puzzle p)
    {
        p.In("day");
        var group = p.Spot("everybody", 0, -1, 4.6f, 4.4f);
        foreach (var (toy, x, size) in new[] { ("penguin", -1.5f, 1.6f), ("pig", 0, 1.6f), ("giraffe", 1.4f, 4.2f) })
        {
            var friend = p.Toy(toy, 0, 0, size, 180, 0, group.Place).Untouchable();
            friend.Transform.LocalPosition = new(x, -2.2f + size / 2, 0);
        }

        group.With<DragBehavior>();
        var frame = p.Spot("frame", 0, -1.3f, 4.1f, 3.3f).Untouchable();
        p.Line(frame.Place, "Border", 0xFFFFFF, 0.2f, 25, (-2.05f, -1.65f), (-2.05f, 1.65f), (2.05f, 1.65f), (2.05f, -1.65f),
            (-2.05f, -1.65f)).Transform.LocalPosition = new(0, 0, -4);
        frame.With<TouchToScale>(pinch => (pinch.MinScale, pinch.MaxScale) = (new(0.7f), new(1.85f)));
        p.Toy("camera", 0, -4.6f, 1.3f, 0).Untouchable();
        p.Root.With<ScaleLevelBehavior>(level => (level.Target, level.Container) = (group.Object.Get<DragBehavior>()!, frame.Object.Get<TouchToScale>()!));
        p.Won(p.Hear("snap"), Burst(group, "shine", 2), Feel(group, Mood.Grin));
    }

    [Question(24, "Bring everybody home.|送大家回家。", "Who always carries the house along?|谁总是背着自己的家？")]
    private static void Homes(Puzzle p)
    {
        p.In("dusk", "dusk");
        var hive = p.Toy("beehive", -2, 1.4f, 2.2f, 180);
        var apple = p.Toy("apple home", 2, 1.3f, 2.1f, 180);
        var bee = p.Toy("bee", -2.4f, -3.6f, 1.2f, 195, -2).Named("small bee");
        var worm = p.Toy("worm", 0, -3.6f, 1.3f, 195, -2);
        var turtle = p.Toy("turtle", 2.4f, -3.6f, 1.5f, 195, -2);
        hive.Untouchable();
        apple.Untouchable();
        bee.Answers(Shiver(bee), p.Hear("bee loop"), Say(bee, "Bzz, no, thanks.|嗡，不用了。"));
        worm.Answers(Shiver(worm), Say(worm, "Too sticky.|太黏了。"));
        turtle.Answers(Hop(turtle), p.Hear("bee loop"), Say(turtle, "A beard! I like it.|有胡子了！挺喜欢。"));
        var own = p.Spot("Own shell", 2.4f, -3.4f, 0.4f, 0.4f).Untouchable();
        var places = new[] { p.Spot("Hive", -2, 1.3f), p.Spot("Apple", 2, 1.2f), p.Spot("Shell", 2.4f, -3.6f) };
        foreach (var place in places) place.Untouchable();
        p.Root.With<MatchLevelBehavior1>(level =>
        {
            level.Items = [bee.Frame, worm.Frame, turtle.Frame];
            level.Targets = [hive.Frame, apple.Frame, own.Frame];
            level.ItemPoses = [.. places.Select(place => place.Transform)];
            level.ItemSpeed = 7;
        });
        p.Won(Squash(turtle), Feel(bee, Mood.Grin), Feel(worm, Mood.Grin), Say(turtle, "Home is where I am.|我在哪儿，家就在哪儿。"));
    }

    [Question(25, "What time is it?|现在几点？", "Where is the real clock?|真正的钟在哪里？")]
    private static void Mirror(Puzzle p)
    {
        p.In("playroom");
        p.Border(p.Slab("Glass", 0, 0.8f, 6, 4.2f, 0xD6F2FF, 2).Untouchable(), 0xFFB01F, 0.34f, 3);
        p.Clock(-1.2f, 1.1f, 2.6f, 9, false).Untouchable();
        var image = p.Toy("duck", 1.8f, -0.2f, 1.3f, 180, -4).Untouchable();
        p.Toy("flag", 2.6f, 0.2f, 0.9f, 180, -4).Untouchable();
        var duck = p.Toy("duck", 1.5f, -2.8f, 1.8f, 0, -4).Untouchable();
        p.Toy("flag", 0.5f, -2.3f, 1.1f, 180, -4).Untouchable();
        p.Buttons(0, -4.7f, "3", "6", "9", "12");
        foreach (var button in p.Root.Object.Get<ButtonsLevelBehavior0>()!.buttons)
            button.Object.Add<Joke>().Acts = [.. Peek(duck, -0.4f, 0, 0.6f), .. Peek(image, 0.4f, 0, 0.6f), .. p.Hear("duck"),
                .. Say(duck, "Turn round!|转过来看！")];
        p.Won(Spin(duck, 180), p.Hear("gong"));
    }
}
