/*
 * Builds puzzles 61 to 75 of the teaser game, one static method each, tagged with number, question
 * and hint in English and Chinese. A method takes a Puzzle, picks the scene with In, places toys
 * and shapes, and attaches small reactions with Answers. It then sets up the way to solve the
 * puzzle, by Click, Choose, Input, Join or a behaviour added to the root, and hands the closing
 * acts to Won. Acts such as Go, Say and After are lists built beforehand for later play. A
 * behaviour looked up on the root needs the call that provides it to come first.
 */
using KeshPuzzlewick.Scripts;
using KeshPuzzlewick.Scripts.Level;

namespace Content.TeaserGame;

using static Puzzle;

internal static partial class Questions
{
    [Question(61, "Who is the tallest?|谁最高？", "What stands on something does not count.|垫着东西站高的可不算。")]
    private static void Tallest(Puzzle p)
    {
        p.In("day");
        // The crates are 1.3 apart but 1.4 in size, so they overlap a little and form a stack
        // without gaps. The rabbit at y 1.5 ends up highest in the scene although it is the
        // smallest of the three animals.
        foreach (var y in new[] { -2.5f, -1.2f, 0.1f }) p.Toy("crate", -2.2f, y, 1.4f, 180, 1).Untouchable();
        var rabbit = p.Toy("rabbit", -2.2f, 1.5f, 1.5f);
        var lion = p.Toy("lion", 2.3f, -2.1f, 2.2f);
        // One sees no more of it than the neck.
        var giraffe = p.Toy("giraffe", 0.1f, -2.75f, 5, 180, 1);
        // The barrel shares the giraffe's position but has the lower z, so it stands in front and
        // covers the middle of the animal, from about -3.7 to -1.8.
        p.Toy("barrel", 0.1f, -2.75f, 1.9f, 180, -2).Untouchable();
        // The slab's top edge lies at -5.7 + 4.6 / 2 = -3.4, which covers the part of the giraffe
        // that reaches below the barrel. Moving the giraffe or the barrel means checking this edge
        // again, or its legs give the answer away.
        p.Slab("Meadow", 0, -5.7f, 9, 4.6f, 0x86CC62, 4).Untouchable();
        rabbit.Answers(Hop(rabbit, 0.3f), Say(rabbit, "Me! Look up!|我！抬头看！"), After(0.8f, p.Hear("creak"), Shiver(rabbit)));
        lion.Answers(p.Hear("roar"), Squash(lion), Say(lion, "With my mane, yes.|算上鬃毛就是我。"));
        // Click takes the right thing first and the wrong ones after it. The giraffe has no
        // Answers because tapping it wins; it then rises from y -2.75 to 0.1 and shows its real
        // height.
        p.Click(giraffe, rabbit, lion)
            .Won(Go(giraffe, 0.1f, 0.1f, 1.2f), Feel(giraffe, Mood.Grin), p.Hear("slide"), After(1, Say(giraffe, "I only wanted a drink.|我只是下来喝口水。")));
    }

    [Question(62, "Make the sum right.|让算式成立。", "Numbers can stand on their heads.|数字也会倒立。")]
    private static void UpsideDown(Puzzle p)
    {
        p.In("space camp");
        var nine = p.Toy("nine", -2.8f, -0.5f, 1.7f, 180);
        var three = p.Toy("three", 0, -0.5f, 1.6f, 180).Named("first three");
        // Both threes come from the same toy, so Named is what tells the one to subtract from the
        // result.
        var result = p.Toy("three", 2.8f, -0.5f, 1.6f, 180)
            .Named("last three");
        p.Card("Ground", 0, -0.5f, 7.3f, 3, -1).Untouchable();
        p.Toy("minus", -1.4f, -0.5f, 0.8f, 180).Untouchable();
        // The two strokes lie 0.25 above and below y -0.5, the height of the digits, so they read
        // as an equals sign in the same row.
        foreach (var y in new[] { -0.25f, -0.75f }) p.Line(p.Root, "Equals", 0x7A58D1, 0.2f, 5, (1.1f, y), (1.7f, y));
        three.Answers(Shiver(three), Say(three, "Upside down I am a bird.|倒过来我像只鸟。"), p.Hear("bird"));
        result.Answers(Squash(result), Say(result, "I am the result. I stay.|我是得数，我不动。"));
        // As shown, 9 - 3 = 3 is false; tipping the nine by 180 degrees makes it 6 - 3 = 3. The
        // hops wait 0.8 seconds because the tipping takes 0.7.
        p.Click(nine, three, result).Won(Tip(nine, 180, 0.7f), p.Hear("whoosh 1"), After(0.8f, Hop(three, 0.4f), Hop(result, 0.4f), p.Hear("check mark")));
    }

    [Question(63, "The dog cannot reach the bone.|小狗够不着骨头。", "What is the leash tied to?|绳子拴在哪儿？")]
    private static void Leash(Puzzle p)
    {
        p.In("day");
        // The z of -2 puts the bush in front of the leash, which gets z 1 below. With the order
        // swapped the loose end would be visible from the start.
        var bush = p.Toy("bush", -2.4f, -1.2f, 2.4f, 180, -2);
        var dog = p.Toy("dog", 0.1f, -1.5f, 1.9f, 150).Feels(Mood.Sad);
        var bone = p.Toy("bone", 2.5f, -4, 1.3f);
        // It ends behind the bush.
        p.Line(dog.Place, "Leash", 0xE8473F, 0.09f, 3, (-0.3f, 0.2f), (-1, -0.4f), (-1.9f, -0.1f), (-2.65f, 0)).Transform.LocalPosition = new(0, 0, 1);
        // The ring has radius 0.22 and its centre at x -2.87, so its right edge is at -2.65, just
        // where the leash ends. The two lines join into one rope with an empty loop.
        p.Line(dog.Place, "Loop", 0xE8473F, 0.09f, 3, [.. Ring(0.22f).Select(point => (point.X - 2.87f, point.Y))]).Transform.LocalPosition = new(0, 0, 1);
        dog.Answers(Peek(dog, 0.3f, -0.2f, 0.5f), p.Hear("puppy"), Say(dog, "The leash is too short!|绳子太短了！"));
        bone.Answers(Hop(bone, 0.3f), Say(bone, "I am not coming.|我可不过去。"));
        // Anywhere else.
        var (x, y) = (bush.Size.X * 1.25f, bush.Size.Y * 1.4f);
        // Six spots surround the bush: above, below, right, left and the two corners on the right.
        // The offsets grow with the bush's size, but -2.4 and -1.2 repeat its position and must
        // change along with it.
        Drags(bush, [.. new[] { (0, y), (0, -y), (x, 0), (-x, 0), (x, y), (x, -y) }.Select(way => p.Spot("Aside", -2.4f + way.Item1, -1.2f + way.Item2))]);
        var place = p.Spot("Beside the bone", 1.7f, -3.5f).Untouchable();
        // The dog is what moves once the bush is out of the way. Its target is 0.8 left of the
        // bone and 0.5 above it, so it stops beside the bone and does not cover it.
        p.Root.With<DragLevelBehavior0>(level =>
        {
            level.blank = dog.Transform;
            level.moveTargetOfBlank = place.Transform;
            level.Speed = 2.6f;
        });
        // Dog and bone only talk, so they go to Murmur; the bush, whose dragging solves the
        // puzzle, is not among them.
        p.Murmur(dog, bone).Won(Feel(dog, Mood.Grin), p.Hear("crunch"), Say(dog, "Tied to nothing!|根本没拴住！"));
    }

    [Question(64, "Blow out the candles.|把蜡烛吹灭。", "Who is full of breath?|谁肚子里全是气？")]
    private static void Birthday(Puzzle p)
    {
        p.In("kitchen table");
        p.Toy("burger", 0, -0.7f, 3.2f, 180).Untouchable();
        // The flames get a group of their own so that they can shake and vanish together, while
        // the candles hang on the root and stay.
        var flames = p.Root.Group("Flames");
        foreach (var x in new[] { -0.8f, 0, 0.8f })
        {
            p.Line(p.Root, "Candle", 0xFFFFFF, 0.2f, 4, (x, 0.3f), (x, 1.1f)).Transform.LocalPosition = new(0, 0, 1);
            p.Oval("flame", x, 1.45f, 0.3f, 0.55f, 0xFFB01F, 6).Untouchable().Transform.SetParent(flames.Object.Transform, false);
            // The pale heart is about half as wide as its flame and has order 7 against 6, so it
            // is drawn on top of it.
            p.Oval("heart", x, 1.38f, 0.14f, 0.28f, 0xFFF3B0, 7).Untouchable().Transform.SetParent(flames.Object.Transform, false);
        }

        // Shiver and Hide work on a Thing, so the group is wrapped in one; a single act then
        // reaches all six ovals.
        var flame = new Thing(flames, default);
        var pig = p.Toy("pig", -2.7f, 0.9f, 1.6f, 150).Untouchable();
        var things = new[] { p.Toy("bucket", -2.7f, -4.2f, 1.3f, 195, -1), p.Toy("horn", -0.9f, -4.2f, 1.4f, 195, -1),
            p.Toy("party balloon", 0.95f, -4.1f, 1.5f, 195, -1), p.Toy("fan", 2.7f, -4.2f, 1.4f, 195, -1) };
        things[0].Answers(p.Hear("splash"), Feel(pig, Mood.Scared), Say(pig, "Stop! Now it is a soup!|别！汉堡要变成汤了！"));
        things[1].Answers(p.Hear("stadium horn"), Shiver(flame), Say(pig, "They dance. Again!|火苗在跳舞，再来！"));
        things[3].Answers(Shiver(things[3]), Say(things[3], "Where is the socket?|插座在哪儿？"));
        // The 2 is the index of the party balloon in things, which is why only 0, 1 and 3 have
        // Answers. Reordering the array means changing this number and those indexes together. On
        // a win the flames go out after 0.3 seconds, while the balloon is still on its 0.5 second
        // flight past them.
        p.Choose(p.Spot("Before the candles", 2, 0.9f), 2, things)
            .Won(p.Hear("wind loop"), Go(things[2], -1.5f, 3, 0.5f), After(0.3f, Hide(flame)), After(0.5f, Go(things[2], 2.5f, -4, 0.6f)),
                After(0.8f, Feel(pig, Mood.Grin), Say(pig, "Happy birthday!|生日快乐！")));
    }

    [Question(65, "How many months have 28 days?|有几个月有28天？", "Which month has fewer?|哪个月连28天都没有？")]
    private static void Months(Puzzle p)
    {
        p.In("kitchen table");
        p.Card("calendar", 1, 0.5f, 4.9f, 4.6f, 2).Untouchable();
        p.Slab("Top", 1, 2.2f, 3.9f, 0.6f, 0xE8473F, 3).Untouchable();
        // The remainder gives the column and the whole-number division gives the row, so day / 7
        // has to be evaluated before the multiplication by 0.75. Day index 27 is column 6, row 3:
        // x = -0.68 + 6 * 0.56 = 2.68, y = 1.4 - 3 * 0.75 = -0.85. The last column is red.
        for (var day = 0; day < 28; day++)
            p.Write(p.Root.Group("Day").At(-0.68f + day % 7 * 0.56f, 1.4f - day / 7 * 0.75f, -3.2f), $"{day + 1}", 0, 0, 0.3f,
                day % 7 == 6 ? 0xE8473F : 0x2E2145, 6);
        var professor = p.Toy("professor", -2.4f, -1, 2.4f, 150).Untouchable();
        // Every month has at least 28 days, so 12 is right; the number word and the word for all
        // are accepted in several languages.
        p.Input(-3.9f, "12", "twelve", "十二", "doce", "doze", "all", "全部", "todos");
        // The submit button belongs to the behaviour that Input provides, so this must stay below
        // Input. Acts is one flat list, hence the spreading of the lists that Shiver, Hear and Say
        // return.
        p.Root.Object.Get<InputLevelBehavior>()!.Btn_Submit.Object.Add<Joke>().Acts =
            [.. Shiver(professor), .. p.Hear("page turn"), .. Say(professor, "And the others? Have they none?|其他月份就没有吗？")];
        p.Won(Feel(professor, Mood.Grin), Hop(professor, 0.3f), p.Hear("applause"), Say(professor, "Some even have more!|有的还不止呢！"));
    }

    [Question(66, "Where is the ball?|球在哪里？", "Why does the clown grin like that?|小丑为什么笑成那样？")]
    private static void ThreeCups(Puzzle p)
    {
        p.In("candy fair");
        var clown = p.Toy("clown", 0, 0.9f, 4.2f, 180, 2).Untouchable().Feels(Mood.Grin);
        // This disc is the clown's nose in the picture and the searched ball in the puzzle. It is
        // the right answer given to Click.
        var nose = p.Disc("ball", 0, 0.78f, 0.66f, 0xE8473F, 8);
        // The highlight lies on top of the nose and is untouchable, so a tap on it still counts
        // for the nose.
        p.Disc("shine", -0.1f, 0.9f, 0.16f, 0xFFB0A0, 9).Untouchable();
        p.Slab("Table", 0, -4.6f, 9, 2.6f, 0xB07A45, -4).Untouchable();
        // These stand at z 1 and are less than half as large as the cups, so the cups hide them.
        // They share their index with words and with the cups.
        var below = new[] { p.Toy("frog", -2.4f, -2.7f, 0.8f, 180, 1), p.Toy("spider", 0, -2.7f, 0.8f, 180, 1), p.Toy("egg", 2.4f, -2.7f, 0.7f, 180, 1) };
        string[] words = ["Taken!|有人！", "Do knock, please.|请先敲门。", "Not that round, am I?|我可没那么圆。"];
        // ToArray runs the selector at once and only once, so exactly three cups are placed in the
        // scene.
        var cups = Enumerable.Range(0, 3).Select(i =>
        {
            below[i].Untouchable();
            var cup = p.Toy("bucket", -2.4f + i * 2.4f, -3, 1.7f, 180).Named($"cup {i + 1}");
            cup.Transform.Find("Toy")!.LocalEuler = new(0, 0, 180);
            // The half turn makes a cup of the bucket. The shift of 0.85 is half of its size 1.7,
            // so the two numbers belong together.
            cup.Transform.Find("Toy")!.LocalPosition = new(0, 0.85f, 0);
            // The cup lifts by 1.3 and comes back within 1.4 seconds; the creature speaks after
            // 0.4, when it can be seen.
            return cup.Answers(Peek(cup, 0, 1.3f, 1.4f), After(0.4f, Say(below[i], words[i])));
        }).ToArray();
        p.Click(nose, cups).Won(p.Hear("car horn"), Grow(nose, 1.5f), After(0.4f, Say(clown, "Honk! Found it.|叭叭！被你找到了。")), p.Hear("laugh"));
    }

    [Question(67, "The king cannot find his crown.|国王找不到王冠了。", "Where do people look last?|人最后才会找哪儿？")]
    private static void Crown(Puzzle p)
    {
        p.In("castle yard");
        var king = p.Toy("king", 0, -0.6f, 4.6f, 180, 1).Feels(Mood.Sad);
        // The crown is already part of the king's picture, so a plain touch area stands in for it.
        // It reaches from 0.6 to 1.7, and 1.7 is also the king's top edge, -0.6 + 4.6 / 2. If the
        // king moves or grows, this area must follow.
        var crown = p.Spot("crown", 0.35f, 1.15f, 2.2f, 1.1f);
        var chest = p.Toy("chest", -2.6f, -4.3f, 1.6f);
        var barrel = p.Toy("barrel", 0, -4.4f, 1.5f);
        var bush = p.Toy("bush", 2.6f, -4.3f, 1.7f);
        var thief = p.Toy("thief", 2.6f, -3.5f, 1.3f, 180, 1).Untouchable().Hidden();
        king.Answers(Shiver(king), Say(king, "Don't stare at me. Search!|别看我，快找！"));
        chest.Answers(p.Hear("chest open"), Squash(chest), Say(chest, "Only socks.|只有袜子。"));
        barrel.Answers(p.Hear("slurp"), Shiver(barrel), Say(barrel, "Pickles. All gone.|腌黄瓜，吃光了。"));
        // The thief is hidden again after 1.7 seconds, so the next tap on the bush can surprise
        // once more.
        bush.Answers(Show(thief), Hop(thief, 0.3f), Say(thief, "For once it was not me!|这次真不是我！"), After(1.7f, Hide(thief)));
        p.Click(crown, king, chest, barrel, bush)
            .Won(p.Hear("crown"), Burst(crown, "shine", 1.5f), Feel(king, Mood.Surprised),
            After(0.8f, Feel(king, Mood.Grin), Hop(king, 0.3f), Say(king, "So that is why my head is heavy!|难怪头这么沉！")));
    }

    [Question(68, "Get the key out of the ice.|把钥匙从冰里取出来。", "What is warm and always with you?|什么东西暖暖的，你一直带着？")]
    private static void FrozenKey(Puzzle p)
    {
        p.In("snow", "snow");
        var key = p.Toy("key", 0, -0.3f, 1.7f, 180, 1).Untouchable();
        var ice = p.Slab("ice", 0, -0.3f, 3.4f, 3.4f, 0x9ADCFF, 5, 0.62f);
        // Six pictures with shares 0, 1/6 up to 5/6 make the ice shrink tap by tap. The division
        // needs the float 6f, since whole numbers would give 0 for each step and the ice would not
        // change.
        ice.With<ClickChange>(series => (series.Sound, series.TextureArray) = ("water drop", [.. Enumerable.Range(0, 6).Select(step => Melted(step / 6f))]));
        var fire = p.Toy("campfire", -2.5f, -4.2f, 1.5f);
        var hammer = p.Toy("hammer", 0, -4.3f, 1.5f);
        var husky = p.Toy("husky", 2.5f, -4.1f, 1.7f);
        fire.Answers(p.Hear("sizzle"), Burst(fire, "smoke"), Say(fire, "Pfff. Now I am wet.|噗……我湿了。"));
        hammer.Answers(p.Hear("ice crack"), Shiver(hammer), Say(hammer, "Brr! I stick to it!|冻住了！我粘上了！"));
        husky.Answers(p.Hear("slurp"), Say(husky, "Oow. My tongue!|啊呜，我的舌头！"));
        // The three tools go into Others because they do not solve the puzzle; the ice itself,
        // which the finger melts, is left out.
        p.Root.With<EatLevelBehavior0>(level => level.Others = Clicks(fire, hammer, husky));
        p.Won(Spin(key, 360), p.Hear("unlock"), Say(key, "What a warm finger!|手指真暖和！"));
    }

    /// <summary>A white square that has become smaller from all sides, with round corners.</summary>
    private static Sprite Melted(float share)
    {
        const int size = 64;
        var picture = new Texture(size, size);
        // Half the side of the square: 32 pixels at share 0, and 32 * (1 - 0.667) = about 10.7 at
        // share 5/6, the smallest one used here.
        var half = size / 2f * (1 - share * 0.8f);
        // The corner radius takes a growing part of that half, from a quarter (8 pixels) at share
        // 0 to about 0.83 at 5/6, so the block gets rounder as it melts. It must not exceed half,
        // or the inner box below would have a negative size.
        var corner = half * (0.25f + share * 0.7f);
        for (var x = 0; x < size; x++)
            for (var y = 0; y < size; y++)
            {
                // Measures how far the pixel's centre is from an inner box that is smaller by the
                // corner radius. Abs folds the four quarters into one and Max sets the distance to
                // zero inside the box. At share 0 the box reaches 24 from the middle, so pixel
                // (63, 63) is 7.5 off on both axes, 10.6 in all.
                var away = Vector2.Max(Vector2.Abs(new Vector2(x + 0.5f, y + 0.5f) - new Vector2(size / 2f)) - new Vector2(half - corner), default).Length();
                // Opacity is the radius minus that distance, cut to 0 to 1, which gives a soft rim
                // one pixel wide. With radius 8, a distance of 7.5 is half opaque and 10.6 is
                // clear.
                picture[x, y] = Color.White.Fade(Math.Clamp(corner - away, 0, 1));
            }

        return new(picture);
    }

    [Question(69, "Get the ball out of the hole.|把球从洞里弄出来。", "What do balls do in a bath?|球在浴缸里会怎样？")]
    private static void DeepHole(Puzzle p)
    {
        p.In("jungle");
        // Earth, grass, hole and water have orders -12 to -9, so each one is painted over the one
        // before.
        p.Slab("Earth", 0, -1.2f, 9, 4.2f, 0x9A6B45, -12).Untouchable();
        p.Slab("Grass", 0, 1, 9, 0.4f, 0x6CBB58, -11).Untouchable();
        p.Slab("Hole", 0, -0.9f, 1.7f, 4.2f, 0x5A3B24, -10).Untouchable();
        // The surface will be at -1.2 + 3.4 / 2 = 0.5, inside the hole, whose top is at 1.2. On a
        // win the ball rises to 0.9 and so floats on it.
        var water = p.Slab("Water", 0, -1.2f, 1.7f, 3.4f, 0x6FC4FF, -9, 0.85f).Untouchable().Hidden();
        var ball = p.Toy("beach ball", 0, -2.3f, 1.3f, 180).Untouchable();
        var boy = p.Toy("boy", 2.2f, 2.1f, 1.9f, 205).Untouchable().Feels(Mood.Sad);
        var things = new[] { p.Toy("ladder", -2.7f, -4.6f, 1.5f, 195, -1), p.Toy("shovel", -0.9f, -4.6f, 1.4f, 195, -1),
            p.Toy("watering can", 0.95f, -4.6f, 1.4f, 195, -1), p.Toy("magnet", 2.7f, -4.6f, 1.3f, 195, -1) };
        things[0].Answers(p.Hear("wood break"), Say(boy, "Balls cannot climb.|球又不会爬梯子。"));
        things[1].Answers(p.Hear("dig"), Peek(ball, 0, -0.3f, 1), Say(boy, "Now it is even deeper!|洞更深了！"));
        things[3].Answers(p.Hear("magnet"), Say(boy, "It pulls my braces!|它吸住我的牙套了！"));
        p.Choose(p.Spot("Over the hole", 0, 1.7f), 2, things)
            .Won(p.Hear("pour"), Show(water), Go(ball, 0, 0.9f, 1.2f), After(1.2f, Feel(boy, Mood.Grin), Say(boy, "It swims!|浮上来了！")));
    }

    [Question(70, "What were they before?|它们以前是什么？", "Think of fairy tales, too.|也想想童话。")]
    private static void Before(Puzzle p)
    {
        p.In("dusk", "dusk");
        // Left column, at heights 2.5, -0.3 and -3.1. The order of the names matters: number + 1
        // is the key that ties each one to its partner in the second loop.
        foreach (var (number, toy) in new[] { "worm", "egg", "king" }.Index())
        {
            var old = p.Root.Group("Old");
            p.Toy(toy, 0, 0, toy == "egg" ? 1.3f : 1.8f).Untouchable().Transform.SetParent(old.Object.Transform, false);
            p.Pair(old, $"before {number + 1}", -2.2f, 2.5f - number * 2.8f, true, number + 1, 2.1f);
        }

        foreach (var (number, toy) in new[] { "butterfly", "chicken", "frog" }.Index())
        {
            var friend = p.Root.Group("Friend");
            var shown = p.Toy(toy, 0, 0, 1.8f).Untouchable();
            shown.Transform.SetParent(friend.Object.Transform, false);
            // The heights are mixed so that no pair shares a row: the butterfly is level with the
            // egg, the chicken with the king and the frog with the worm. Only the last number, not
            // the height, decides who belongs together.
            var place = p.Pair(friend, toy, 2.2f, new[] { -0.3f, -3.1f, 2.5f }[number], false, number + 1, 2.1f);
            place.Answers(Shiver(shown),
                Say(shown, number == 0 ? "I crawled a lot.|我以前老是爬。" : number == 1 ? "It was narrow in there.|里面可挤了。" : "Kiss me, and you will see.|亲我一下就知道了。"));
        }

        p.Join((1, 1), (2, 2), (3, 3)).Won(p.Hear("magic"));
    }

    [Question(71, "How many holes has the shirt?|这件衣服有几个洞？", "How does one get into it? And the moth went right through.|人怎么穿进去？虫子可是咬穿了的。")]
    private static void Shirt(Puzzle p)
    {
        p.In("roofs");
        const int cloth = 0x2CC295, wall = 0xFFF6E5;
        p.Card("Wall", 0, 0.1f, 7.2f, 6.2f, 1).Untouchable();
        // The factor -1 or 1 mirrors both position and tilt, so one line makes the left and the
        // right sleeve.
        foreach (var side in new[] { -1, 1 }) p.Slab("sleeve", side * 1.85f, 1.15f, 1.9f, 1.35f, cloth, 4).Turned(side * -32).Untouchable();
        p.Slab("body", 0, -0.4f, 3, 4.2f, cloth, 4).Untouchable();
        p.Oval("neck", 0, 1.65f, 1.3f, 0.75f, wall, 6).Untouchable();
        // Each hole is two ovals: a darker edge, 0.14 wider, and over it one in the wall's colour.
        // That makes it look as if one saw the wall through the cloth, so the moth has bitten
        // through front and back.
        foreach (var (x, y, width) in new[] { (-0.6f, -0.1f, 0.85f), (0.55f, -1.3f, 0.7f) })
        {
            p.Oval("edge", x, y, width + 0.14f, width + 0.06f, 0x1F8F6D, 6).Untouchable();
            p.Oval("hole", x, y, width, width * 0.9f, wall, 7).Untouchable();
        }

        var moth = p.Toy("butterfly", 2.4f, -1.9f, 1.2f, 195, -4).Untouchable();
        // Four openings for arms, head and belly, plus two holes that each go through two layers
        // of cloth, make 4 + 2 * 2 = 8.
        p.Input(-4.1f, "8", "eight", "八", "ocho", "oito");
        p.Root.Object.Get<InputLevelBehavior>()!.Btn_Submit.Object.Add<Joke>().Acts =
            [.. Hop(moth, 0.3f), .. p.Hear("munch"), .. Say(moth, "Front and back. I was hungry.|前面后面都咬穿了，我饿嘛。")];
        p.Won(p.Hear("zipper"), Feel(moth, Mood.Grin), Say(moth, "Two arms, head, belly, four bites!|两袖、领口、下摆，加四口！"));
    }

    [Question(72, "You have one match. What do you light first?|只有一根火柴。先点哪一个？", "With what do you light them?|你拿什么去点？")]
    private static void OneMatch(Puzzle p)
    {
        p.In("night", "night");
        var dynamite = p.Toy("dynamite", -2.3f, 0.6f, 2);
        var lantern = p.Toy("lantern", 0.1f, 0.5f, 2);
        var fire = p.Toy("logs", 2.5f, 0.1f, 1.9f);
        // The match is a touch area, with stick and head drawn on top. The stick's points count
        // from the area's centre, but the head and flame below have scene positions: the stick
        // ends at 0 + 1.2, and the head sits at 1.35.
        var match = p.Spot("match", 0, -3.2f, 3.4f, 0.9f);
        p.Line(match.Place, "Stick", 0xE2C69A, 0.2f, 6, (-1.4f, -0.1f), (1.2f, 0.1f)).Transform.LocalPosition = new(0, 0, -2);
        var head = p.Oval("head", 1.35f, -3.08f, 0.5f, 0.38f, 0xE8473F, 8).Untouchable();
        var flame = p.Oval("flame", 1.5f, -2.6f, 0.6f, 1.1f, 0xFFB01F, 9).Untouchable().Hidden();
        var light = p.Picture("skin/effect/glow", 0.6f, -1.4f, 8, 3).Untouchable().Hidden();
        light.Frame.Color = Color.Rgb(0xFFE97A, 0.5f);
        dynamite.Answers(Shiver(dynamite), Say(dynamite, "Not me. Really not.|别点我，真的别。"));
        lantern.Answers(Squash(lantern), p.Hear("creak"), Say(lantern, "I am ready. You are not.|我准备好了，你还没。"));
        fire.Answers(Shiver(fire), Say(fire, "Cold hands light nothing.|冷手可点不着火。"));
        p.Click(match, dynamite, lantern, fire).Won(p.Hear("fire loop"), Show(flame), Show(light), After(0.6f, Say(head, "Now the others!|现在去点别的吧！")));
    }

    [Question(73, "Give everybody what is theirs.|把东西还给它们的主人。", "Whose bone is that?|那是谁的骨头？")]
    private static void Owners(Puzzle p)
    {
        p.In("dawn", "dawn");
        var skull = p.Toy("dinosaur skull", -2.3f, 1.2f, 2.3f, 160);
        var dog = p.Toy("dog", 0.1f, -0.9f, 1.9f, 180);
        var rabbit = p.Toy("rabbit", 2.5f, 1.2f, 1.9f, 200);
        foreach (var owner in new[] { skull, dog, rabbit }) owner.Untouchable();
        var ball = p.Toy("tennis ball", -2.4f, -4.2f, 1.4f, 195, -2);
        var carrot = p.Toy("carrot", 0, -4.2f, 1.8f, 195, -2);
        var bone = p.Toy("bone", 2.4f, -4.2f, 1.8f, 195, -2);
        ball.Answers(Hop(ball, 0.5f), p.Hear("bounce 1"), Say(ball, "Whoever fetches me!|谁来捡我，我就是谁的！"));
        carrot.Answers(Shiver(carrot), Say(carrot, "I am good for long ears.|长耳朵才爱吃我。"));
        bone.Answers(Feel(dog, Mood.Sad), p.Hear("puppy"), Say(dog, "Nice, but it is not mine.|挺好，可不是我的。"));
        // The order is dog, rabbit, skull, unlike the order in which the owners were placed. It
        // has to match the lists below.
        var places = new[] { p.Spot("Before the dog", 0.1f, -2), p.Spot("Before the rabbit", 2.5f, 0), p.Spot("Below the skull", -2.3f, -0.2f) };
        foreach (var place in places) place.Untouchable();
        // The three lists are read side by side: ball, dog and the spot before the dog; carrot and
        // rabbit; bone and skull. The dog turns the bone down in its answer, so the tempting pair
        // is not a match.
        p.Root.With<MatchLevelBehavior1>(level =>
        {
            level.Items = [ball.Frame, carrot.Frame, bone.Frame];
            level.Targets = [dog.Frame, rabbit.Frame, skull.Frame];
            level.ItemPoses = [.. places.Select(place => place.Transform)];
            level.ItemSpeed = 7;
        });
        p.Won(Feel(dog, Mood.Grin), Feel(rabbit, Mood.Grin), Hop(dog), Say(skull, "My left toe! At last.|我的左脚趾！终于找到了。"));
    }

    [Question(74, "A rooster lays an egg on the roof. Where does it roll?|公鸡在屋顶下了个蛋，会滚到哪边？", "Ask him.|问问他本人。")]
    private static void Rooster(Puzzle p)
    {
        p.In("day");
        p.Toy("cottage", 0, -1.4f, 4.4f, 180, 2).Untouchable();
        var rooster = p.Toy("chicken", 0, 1.2f, 1.6f, 180);
        var left = p.Toy("basket", -2.7f, -3.9f, 1.7f).Named("left basket");
        var right = p.Toy("basket", 2.7f, -3.9f, 1.7f).Named("right basket");
        left.Answers(Shiver(left), Say(left, "I have been waiting for years.|我等了好多年了。"));
        right.Answers(Squash(right), Say(right, "Ask again tomorrow.|明天再来问吧。"));
        // Both baskets are wrong, since a rooster lays no eggs; the rooster himself is the right
        // thing to tap.
        p.Click(rooster, left, right).Won(p.Hear("chicken"), Hop(rooster), Feel(rooster, Mood.Surprised), Say(rooster, "An egg? Me? I am a boy!|我？下蛋？我是公的！"));
    }

    [Question(75, "On which number does the car stand?|车停在几号车位？", "How did the driver see the numbers?|司机看到的数字是什么样的？")]
    private static void Parking(Puzzle p)
    {
        p.In("day");
        p.Slab("Asphalt", 0, -0.2f, 9, 5.6f, 0x5A5570, -12).Untouchable();
        string[] numbers = ["16", "06", "68", "88", "", "98"];
        // Seven lines bound six bays of width 1.1, from -3.3 to 3.3. The numbers start half a bay
        // further in, at -2.75.
        for (var i = 0; i <= 6; i++)
            p.Line(p.Root, "Line", 0xFFFFFF, 0.1f, -8, (-3.3f + i * 1.1f, -1.9f), (-3.3f + i * 1.1f, 1)).Transform.LocalPosition = new(0, 0, 2);
        p.Line(p.Root, "Kerb", 0xFFFFFF, 0.1f, -8, (-3.3f, -1.9f), (3.3f, -1.9f)).Transform.LocalPosition = new(0, 0, 2);
        foreach (var (i, number) in numbers.Index()) p.Write(p.Root.Group("Number").At(-2.75f + i * 1.1f, -1.2f, 1.5f), number, 0, 0, 0.62f, 0xFFFFFF, -7);
        // Its x is -2.75 + 4 * 1.1 = 1.65, the fifth bay. The kerb closes the bays at the bottom,
        // so the car came from the top and its driver saw the numbers upside down.
        var car = p.Picture("above/taxi", 1.65f, -0.6f, 2.3f, 4).Untouchable().Turned(180);
        // Turned round and read from right to left, 98, the car, 88, 68, 06 and 16 become 86, 87,
        // 88, 89, 90 and 91.
        p.Input(-3.9f, "87");
        p.Root.Object.Get<InputLevelBehavior>()!.Btn_Submit.Object.Add<Joke>().Acts =
            [.. Peek(car, 0, 0.5f, 0.8f), .. p.Hear("car horn"), .. Say(car, "I came from up there!|我是从上面开进来的！")];
        p.Won(Go(car, 1.65f, 3, 1), p.Hear("motor start"), Say(car, "86, 87, 88!|86、87、88！"));
    }
}
