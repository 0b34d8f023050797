/*
 * Builds puzzles 76 to 90 in the same pattern as the rest of the class: choose a scene, place
 * things, attach reactions, set up the way to solve it, and give Won the closing acts. Besides
 * tapping and choosing, these puzzles use stretching, finding, shaking, rubbing, seating and
 * buttons, partly through behaviours whose fields are filled right here. Many arrays are tied
 * together by index, and positions are often repeated as plain numbers, so a change in one place
 * usually needs its counterpart. Behaviours fetched from the root exist only after the Puzzle call
 * that provides them.
 */
using KeshPuzzlewick.SampleFrame02.Scripts.Activity._2D;
using KeshPuzzlewick.Scripts;
using KeshPuzzlewick.Scripts.Level;

namespace Content.TeaserGame;

using static Puzzle;

internal static partial class Questions
{
    [Question(76, "It is far too cold here.|这里太冷了。", "Who says how cold it is?|是谁说有多冷的？")]
    private static void TooCold(Puzzle p)
    {
        p.In("snow", "snow");
        var monkey = p.Toy("monkey", -2, -0.6f, 2.6f, 160).Untouchable().Feels(Mood.Scared);
        p.Always(1, 1.6f, Shiver(monkey, 0.7f));
        p.Card("Thermometer", 1.7f, 0.1f, 1.5f, 6.3f, 2).Untouchable();
        // Nine marks, 0.5 apart, from -1.3 to 2.7. Even ones reach to 2.35 and odd ones to 2.2, so
        // long and short strokes alternate as on a real scale.
        for (var line = 0; line < 9; line++)
            p.Line(p.Root, "Mark", 0x75678C, 0.06f, 5, (2, -1.3f + line * 0.5f), (line % 2 == 0 ? 2.35f : 2.2f, -1.3f + line * 0.5f));
        p.Disc("bulb", 1.6f, -2.2f, 0.95f, 0xE8473F, 6).Untouchable();
        var column = p.Slab("red line", 1.6f, -1.5f, 0.44f, 1, 0xE8473F, 7);
        // The column is only 0.44 wide, too thin for a finger, so its touch area is made larger
        // than the picture.
        column.Object.Get<BoxCollider2D>()!.Size = new(1.2f, 1.6f);
        // The red line is itself the thing to drag: pulling it along the scale is the solution,
        // and maxStrech limits how far it goes.
        column.With<DragToStrech>(stretch => stretch.maxStrech = 2.9f);
        var fire = p.Toy("campfire", -2.4f, -4.3f, 1.5f);
        var snowman = p.Toy("snowman", 1.9f, -4.4f, 1.8f);
        fire.Answers(p.Hear("sizzle"), Say(fire, "Wet wood. Sorry.|木头湿了，对不起。"));
        snowman.Answers(Hop(snowman, 0.2f), Say(snowman, "Cold? It is lovely!|冷？舒服得很！"));
        // Fire and snowman only chat, so they go to Murmur. On a win the monkey is content and the
        // snowman, who liked the cold, suffers.
        p.Murmur(fire, snowman).Won(Feel(monkey, Mood.Grin), Feel(snowman, Mood.Scared), Squash(snowman), Say(snowman, "Hey! Turn that down!|喂！快调回去！"),
            p.Hear("drain"));
    }

    [Question(77, "Tap all who jump higher than the house.|点出所有比房子跳得高的。", "How high does a house jump?|房子能跳多高？")]
    private static void Jumpers(Puzzle p)
    {
        p.In("dawn", "dawn");
        var house = p.Toy("house", 0, 0.7f, 4.2f, 195, 3);
        // Frog, elephant and turtle share their index with jumps below, which gives each its
        // height and words.
        var jumpers = new[] { p.Toy("frog", -2.5f, -3.7f, 2), p.Toy("elephant", 0.1f, -3.5f, 2.9f), p.Toy("turtle", 2.6f, -3.8f, 2.1f) };
        (float Height, string Words)[] jumps = [(2.4f, "Hop!|呱，跳！"), (0.25f, "Did you see that?|看见没？"), (0.12f, "Hup.|嘿。")];
        foreach (var (number, jumper) in jumpers.Index())
        {
            // Only the three right animals get this hidden child; the house has none.
            jumper.Place.Group("Done").Hidden();
            // In contrast to a Click puzzle, the right things have Answers too, because one tap is
            // not enough to win. The words come after 0.4 seconds, during the 0.7 second hop.
            jumper.Answers(Hop(jumper, jumps[number].Height, 0.7f), p.Hear(number == 1 ? "giant step" : "jump"), After(0.4f, Say(jumper, jumps[number].Words)));
        }

        house.Answers(Squash(house), p.Hear("creak"), Say(house, "I have never jumped in my life.|我这辈子没跳过。"));
        // All three animals are right, even the turtle with its hop of 0.12: a house does not jump
        // at all, so any jump is higher.
        p.Root.With<ClickLevelBehavior1>(level => (level.RightItem, level.ErrorItem) = (Clicks(jumpers), Clicks(house)));
        p.Won(p.Hear("crowd cheer"), Say(house, "Show-offs.|就会显摆。"));
    }

    [Question(78, "Find three things that are the same.|找出三处相同。", "Nails hold pictures, too.|画也要靠钉子挂着。")]
    private static void Alike(Puzzle p)
    {
        p.In("playroom");
        // Both pictures are built by the same code around their middle heights, 1.75 and -3.05.
        // What depends on isSecond differs between them.
        foreach (var (number, middle) in new[] { 1.75f, -3.05f }.Index())
        {
            var isSecond = number == 1;
            p.Border(p.Slab("Sky", 0, middle, 6.5f, 3.7f, isSecond ? 0x4A3F8F : 0xBFE6FF, -11).Untouchable(), isSecond ? 0x7A58D1 : 0xB07A45, 0.26f, -8);
            p.Slab("Ground", 0, middle - 1.25f, 6.5f, 1.2f, isSecond ? 0xE8EEFF : 0x93D05F, -10).Untouchable();
            p.Toy(isSecond ? "igloo" : "cottage", -0.8f, middle - 0.4f, 1.8f).Untouchable();
            p.Toy(isSecond ? "snowman" : "sunflower", 0.9f, middle - 0.6f, 1.3f).Untouchable();
            p.Toy("mushroom", 2.5f, middle - 1, 0.9f).Untouchable();
            p.Toy(isSecond ? "penguin" : "duck", -2.5f, middle - 0.9f, 1.1f).Untouchable();
            p.Toy(isSecond ? "moon" : "sun", 2.3f, middle + 0.9f, 1.1f, 180).Untouchable();
            // The kite is in both pictures and is only turned by 90 degrees in the second, so it
            // still counts as the same thing.
            p.Toy("kite", -2.3f, middle + 0.9f, 1).Untouchable().Turned(isSecond ? 90 : 0);
            p.Disc("Nail", 0, middle + 1.93f, 0.24f, 0x2E2145, 14).Untouchable();
        }

        // Each entry holds the place in the upper picture, the place in the lower one and a size.
        // They stand for mushroom, kite and nail, the three things present in both. The places are
        // repeated from the loop: the nail is at 1.75 + 1.93 = 3.68 and -3.05 + 1.93 = -1.12, so
        // moving a thing above means changing it here.
        p.Differ<FindLevelBehavior1>(((2.5f, 0.75f), (2.5f, -4.05f), 1.1f), ((-2.3f, 2.65f), (-2.3f, -2.15f), 1.1f), ((0, 3.68f), (0, -1.12f), 0.9f));
        p.Won(p.Hear("applause"));
    }

    [Question(79, "The penguin wants to fly.|企鹅想飞上天。", "How do you fly?|你自己是怎么飞的？")]
    private static void Flight(Puzzle p)
    {
        p.In("snow", "snow");
        var penguin = p.Toy("penguin", -1.2f, -1, 2.2f, 160).Untouchable();
        // The plane waits far to the left at x -9, outside the scene, until the win brings it in.
        var plane = p.Toy("plane", -9, 1.6f, 4, 90, 1).Untouchable();
        var things = new[] { p.Toy("party balloon", -2.7f, -4.2f, 1.5f, 195, -1), p.Toy("trampoline", -0.9f, -4.3f, 1.6f, 195, -1),
            p.Toy("slingshot", 0.95f, -4.2f, 1.5f, 195, -1), p.Toy("ticket", 2.7f, -4.2f, 1.4f, 195, -1) };
        // The penguin rises and sinks within one second; the pop at 0.6 falls into that movement
        // and the words follow when it is down again.
        things[0].Answers(Peek(penguin, 0, 1, 1), After(0.6f, p.Hear("balloon pop")), After(1, Say(penguin, "My beak is too sharp.|我的嘴太尖了。")));
        things[1].Answers(p.Hear("trampoline"), Peek(penguin, 0, 2.4f, 1.2f), After(1, Say(penguin, "That was jumping.|这叫跳，不叫飞。")));
        things[2].Answers(p.Hear("sling"), Shiver(penguin), Say(penguin, "I am not a bird! Oh, wait.|我又不是鸟！……等等。"));
        // Index 3 is the ticket. The plane needs one second to arrive, and only then is the
        // penguin hidden, as if it had boarded; half a second later the plane leaves to the right.
        p.Choose(p.Spot("Before the penguin", 1, -1.2f), 3, things).Won(
            p.Hear("motor start"), Feel(penguin, Mood.Grin), Go(plane, 0, 1.6f, 1), After(1, Hide(penguin), Say(plane, "Window seat, please!|请给我靠窗的座位！")),
                After(1.5f, Go(plane, 9, 4, 1)));
    }

    [Question(80, "Make it snow.|让天下雪。", "Have you never held such a ball?|这种玻璃球，你没玩过吗？")]
    private static void SnowGlobe(Puzzle p)
    {
        p.In("playroom");
        p.Slab("Foot", 0, -2.4f, 3.6f, 0.9f, 0xB07A45, 2).Untouchable();
        p.Toy("cottage", -0.5f, -0.8f, 2, 195, 1).Untouchable();
        var tree = p.Toy("pine", 1.1f, -0.7f, 1.7f, 195, 1).Untouchable();
        p.Disc("globe", 0, 0, 4.8f, 0xBFE6FF, 6, 0.35f).Untouchable();
        // The radius 2.4 is half the globe's size of 4.8, so the line runs along its edge. Its
        // order 8 puts it above the flakes, which have 7.
        p.Line(p.Root, "Glass", 0xFFFFFF, 0.13f, 8, Ring(2.4f)).Transform.LocalPosition = new(0, 0, -3.2f);
        p.Oval("gleam", -1.3f, 1.2f, 0.5f, 1, 0xFFFFFF, 7).Untouchable().Turned(-35).Frame.Color = Color.White.Fade(0.7f);
        var snow = p.Toy("snow heap", -2.5f, -4.4f, 1.5f);
        var cone = p.Toy("ice cream", 0, -4.4f, 1.4f);
        var cloud = p.Toy("storm cloud", 2.5f, -4.3f, 1.6f);
        snow.Answers(Say(snow, "And now? Shake me!|然后呢？摇一摇！"));
        cone.Answers(p.Hear("slurp"), Say(cone, "I only drip.|我只会滴。"));
        cloud.Answers(p.Hear("thunder"), Say(cloud, "I do rain. And noise.|我只管下雨和打雷。"));
        p.Shake(p.Spot("Target", 0.2f, 1), 0, snow, cone, cloud);
        // The flakes are made beforehand and hidden. Each is turned 2.4 radians from the last,
        // close to the golden angle, so they do not line up in rows. The remainder i % 3 gives
        // three sizes: 0.12, 0.17 and 0.22.
        var flakes = Enumerable.Range(0, 34).Select(i =>
        {
            // Round the middle, ever farther out.
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            // The square root spreads the flakes evenly over the area; without it they would crowd
            // in the middle. The first is at distance 0 and the last at about 2.07, inside the
            // glass of radius 2.4.
            var away = MathF.Sqrt(i / 34f) * 2.1f;
            return p.Disc("flake", cos * away, sin * away, 0.12f + i % 3 * 0.05f, 0xFFFFFF, 7).Untouchable().Hidden();
        }).ToArray();
        // SelectMany joins the acts of all 34 flakes into one list. Each flake sinks by 1.6 and
        // moves a tenth towards the middle, but Max stops it at -1.6: from y 0.5 it falls to -1.1,
        // from -1 only to -1.6. The positions are read now, while the flakes are still at their
        // starting points.
        p.Won([.. flakes.SelectMany(flake => Show(flake)
            .Concat(Go(flake, flake.Transform.LocalPosition.X * 0.9f, Math.Max(-1.6f, flake.Transform.LocalPosition.Y - 1.6f), 2.4f)))],
            Hide(snow), p.Hear("magic"), Say(tree, "Winter, at last!|冬天终于来了！"));
    }

    [Question(81, "Which line is longer?|哪条线更长？", "Cover the arrows with your fingers.|用手指把箭头遮住看看。")]
    private static void TwoLines(Puzzle p)
    {
        p.In("canyon");
        p.Card("Paper", 0, 0.6f, 6.8f, 5, 1).Untouchable();
        // The sign of Arrow sets the direction of the arrowheads. With 0.55 they end at 1.8 + 0.55
        // = 2.35 and spread outward; with -0.55 they end at 1.25 and fold back over the line.
        var lines = new[] { (Name: "upper line", Y: 1.9f, Arrow: 0.55f), (Name: "lower line", Y: -0.5f, Arrow: -0.55f) }.Select(line =>
        {
            var spot = p.Spot(line.Name, 0, line.Y, 5, 1.4f);
            foreach (var side in new[] { -1, 1 })
                p.Line(spot.Place, "Arrow", 0x2E2145, 0.14f, 6, (side * (1.8f + line.Arrow), 0.5f), (side * 1.8f, 0),
                    (side * (1.8f + line.Arrow), -0.5f)).Transform.LocalPosition = new(0, 0, -3.2f);
            // The same ends, -1.8 and 1.8, serve both figures, so the lines are equally long
            // whatever the arrowheads suggest.
            p.Line(spot.Place, "Line", 0xE8473F, 0.16f, 7, (-1.8f, 0), (1.8f, 0)).Transform.LocalPosition = new(0, 0, -3.2f);
            return spot;
        }).ToArray();
        // The equals sign is the right answer and both lines are wrong ones; its strokes lie 0.2
        // above and below the disc's centre.
        var equal = p.Disc("equals", 0, -3.6f, 1.5f, 0xFFB01F, 8);
        foreach (var y in new[] { -3.4f, -3.8f })
            p.Line(p.Root, "Stroke", 0x2E2145, 0.17f, 9, (-0.36f, y), (0.36f, y)).Transform.LocalPosition = new(0, 0, -3.4f);
        lines[0].Answers(Shiver(lines[0]), Say(lines[0], "I only stretch my arms.|我只是把手臂张开了。"));
        lines[1].Answers(Shiver(lines[1]), Say(lines[1], "I only pull them in.|我只是把手臂收起来了。"));
        // The lines move to 0.9 and 0.5, only 0.4 apart, so their ends can be compared directly
        // before the sign speaks at 0.8 seconds.
        p.Click(equal, lines).Won(Go(lines[0], 0, 0.9f, 0.7f), Go(lines[1], 0, 0.5f, 0.7f), p.Hear("check mark"), After(0.8f, Say(equal, "To a hair!|一点不差！")));
    }

    [Question(82, "Make a wish.|许个愿吧。", "Old things need a good rub.|老东西得好好擦一擦。")]
    private static void Genie(Puzzle p)
    {
        p.In("night", "night");
        var jug = p.Picture("portraits/amphora", 0, -0.8f, 4, 10).Untouchable();
        var star = p.Toy("star", -2.3f, 2.5f, 1.3f, 180);
        var clover = p.Toy("lucky clover", -2.5f, -4.2f, 1.4f);
        star.Answers(Go(star, 2.6f, 0.6f, 0.7f), p.Hear("star 3"), After(0.8f, Say(star, "Too slow!|太慢啦！")), After(1.6f, Go(star, -2.3f, 2.5f)));
        clover.Answers(Spin(clover), Say(clover, "I do luck, not wishes.|我管运气，不管愿望。"));
        var sponge = p.Toy("sponge", 2.5f, -4.2f, 1.4f, 195, -4);
        // The dust is the jug's own picture at the same place and size, so it covers the jug
        // exactly. Position and size must stay the same in both calls.
        var dust = p.Rub("portraits/amphora", 0, -0.8f, 4, sponge, 0.62f, 0.75f);
        // A dull brown over the same picture is what makes the jug look dirty until the sponge has
        // rubbed it off.
        dust.Transform.Find("Picture")!.Object.Get<SpriteRenderer>()!.Color = Color.Rgb(0x6A5A4C);
        // It lies askew on a wheel that a finger can turn, and stands up in the end.
        var wheel = p.Disc("Bg", 0, -0.8f, 5.4f, 0xEBCB9A, -6);
        // The grooves hang on the wheel and are scaled with it, so each radius is divided by that
        // scale and appears as 1.1, 1.8 or 2.5. The largest stays inside the wheel's own radius of
        // 2.7.
        foreach (var radius in new[] { 1.1f, 1.8f, 2.5f })
            p.Line(wheel.Place, "groove", 0xCBA06C, 0.06f, -5, Ring(radius / wheel.Transform.LocalScale.X)).Transform.LocalPosition = new(0, 0, -0.02f);
        // The group's origin is the jug's centre, so jug and dust turn around their own middle and
        // not around the middle of the scene.
        var lying = p.Root.Group("Lying").At(0, -0.8f, 0);
        // Both are hung in while the group is still upright, and the 35 degrees after that tilt
        // them as one. If only one were in the group, the dust would no longer match the jug.
        foreach (var part in new[] { jug, dust }) part.Transform.SetParent(lying.Object.Transform);
        lying.Object.Transform.LocalEuler = new(0, 0, 35);
        // The finger turns the wheel, and the wheel passes the turn on to the group with jug and
        // dust.
        wheel.With<DragToRotation>(turn => turn.target = lying.Object.Transform);
        // This behaviour has to be on the root already, so the line belongs after Rub. MainItem is
        // the whole group, because the jug alone is no longer what turns.
        p.Root.Object.Get<DrawLevelBehavior0>()!.MainItem = lying.Object.Transform;
        var genie = p.Toy("ghost", 1.2f, 1.9f, 2.4f, 180, -4).Untouchable().Hidden();
        p.Murmur(star, clover).Won(Show(genie), Hop(genie, 0.4f, 0.8f), p.Hear("vanish"), Feel(genie, Mood.Grin),
            Say(genie, "Two hundred years, and not one visitor!|两百年了，终于有人来了！"));
    }

    [Question(83, "Whose bucket fills first?|谁的桶先装满？", "Follow the water with a finger.|用手指跟着水走。")]
    private static void Pipes(Puzzle p)
    {
        p.In("day");
        const int pipe = 0x9D93B8, inside = 0xD6F2FF;
        (float X, float Y)[][] ways =
        [
            [(0, 3.3f), (0, 2), (-2.6f, 2), (-2.6f, -1.4f)],
            [(0, 2), (2.6f, 2), (2.6f, -1.4f)],
            [(2.6f, 0.3f), (0, 0.3f), (0, -1.4f)],
        ];
        // The wide pipe colour is drawn with order 3 and the narrower inside with order 4 above
        // all of it. So at a junction the inside of one pipe runs through the wall of the other
        // and the branch looks open. The wall left over is (0.62 - 0.4) / 2 = 0.11.
        foreach (var (width, color, order) in new[] { (0.62f, pipe, 3), (0.4f, inside, 4) })
            foreach (var way in ways) p.Line(p.Root, "Pipe", color, width, order, way).Transform.LocalPosition = new(0, 0, -1);
        // One is closed, and one ends beside its bucket.
        p.Line(p.Root, "Lid", pipe, 0.16f, 6, (-2.9f, 0.6f), (-2.3f, 0.6f)).Transform.LocalPosition = new(0, 0, -1.2f);
        // This lid crosses the right pipe at -0.5, below the branch at 0.3. The water therefore
        // turns off there and reaches the middle outlet at x 0; the lid above blocks the left
        // pipe.
        p.Line(p.Root, "Lid", pipe, 0.16f, 6, (2.3f, -0.5f), (2.9f, -0.5f)).Transform.LocalPosition = new(0, 0, -1.2f);
        var owners = new[] { ("pig", -2.6f), ("frog", 0), ("cow", 2.6f) }.Select(owner => p.Toy(owner.Item1, owner.Item2, -4.3f, 1.5f).Untouchable()).ToArray();
        // Buckets and owners share index and x position, so bucket 1 belongs to the pig, 2 to the
        // frog and 3 to the cow.
        var buckets = Enumerable.Range(0, 3).Select(i => p.Toy("catch cup", -2.6f + i * 2.6f, -2.4f, 1.5f, 180).Named($"bucket {i + 1}")).ToArray();
        buckets[0].Answers(p.Hear("water drop"), Shiver(buckets[0]), Say(owners[0], "Not a drop!|一滴都没有！"));
        buckets[2].Answers(p.Hear("water drop"), Shiver(buckets[2]), Say(owners[2], "Who put a lid in there?|谁在里面塞了盖子？"));
        // The middle bucket is the right one, so the two others are the wrong choices and carry
        // the Answers.
        p.Click(buckets[1], buckets[0], buckets[2])
            .Won(p.Hear("pour"), Squash(buckets[1]), Burst(buckets[1], "splash"), Feel(owners[1], Mood.Grin), Say(owners[1], "Bath time!|洗澡啦！"));
    }

    [Question(84, "Line them up by size, the smallest first.|从小到大排好队。", "Who stands far away?|谁站得远？")]
    private static void BySize(Puzzle p)
    {
        p.In("jungle");
        // The ovals get smaller and higher towards the right, so the path seems to lead into the
        // distance. That is the clue that the elephant is small only because it is far away.
        foreach (var (x, y, width) in new[] { (-1.2f, -2.2f, 2.6f), (-0.2f, -0.9f, 1.5f), (0.7f, 0, 0.9f), (1.6f, 0.6f, 0.5f) })
            p.Oval("path", x, y, width, width * 0.42f, 0xF6E3C4, -6).Untouchable();
        // The discs grow from 1.2 to 1.8 from left to right, which shows where the smallest and
        // the largest belong.
        var seats = Enumerable.Range(0, 3).Select(i =>
        {
            p.Disc("Place", -2.4f + i * 2.4f, -4.5f, 1.2f + i * 0.3f, 0xFFF6E5, -4).Untouchable();
            return p.Spot($"place {i + 1}", -2.4f + i * 2.4f, -4.3f);
        }).ToArray();
        // The nearer, the larger: a bee before one's nose, an elephant on the horizon. It must not get lost behind her.
        var (bee, cat, elephant) = (p.Toy("bee", -2, 0.4f, 2.6f), p.Toy("cat", 0.3f, -1.4f, 1.6f), p.Toy("elephant", 2.2f, 1.3f, 0.95f, z: -3));
        elephant.Answers(Shiver(elephant), p.Hear("oh"), Say(elephant, "I was only far away!|我刚才只是站得远！"));
        // Each animal is paired with its seat by real size: bee, cat, elephant. The drawn sizes,
        // 2.6, 1.6 and 0.95, run the opposite way.
        p.Seats(elephant, (bee, seats[0]), (cat, seats[1]), (elephant, seats[2]));
        // The pictures now take on the true order: the bee shrinks to 2.6 * 0.45 = 1.17, the cat
        // keeps 1.6 and the elephant grows to 0.95 * 2.3 = about 2.2.
        p.Won(Grow(bee, 0.45f), Grow(elephant, 2.3f), p.Hear("giant step"), Feel(elephant, Mood.Grin), Feel(cat, Mood.Surprised),
            After(0.5f, Say(cat, "Oh. That big.|哦……这么大。")));
    }

    [Question(85, "The puppy sleeps. Silence the drum!|小狗在睡觉，让鼓安静下来！", "Who likes to lie on soft round things?|谁最爱趴在软软圆圆的东西上？")]
    private static void LoudDrum(Puzzle p)
    {
        p.In("playroom");
        var drum = p.Toy("drum", 0.6f, -0.9f, 3, 180).Untouchable();
        var puppy = p.Toy("puppy", -2.6f, -1.6f, 1.7f, 150).Untouchable().Feels(Mood.Sleepy);
        // Drum and puppy move together again and again, so the noise can be seen without any tap.
        p.Always(1, 2.2f, Squash(drum), Shiver(puppy, 0.3f));
        var things = new[] { p.Toy("mallet", -2.7f, -4.3f, 1.4f, 195, -4), p.Toy("bell", -0.9f, -4.3f, 1.3f, 195, -4),
            p.Toy("cat", 0.95f, -4.2f, 1.6f, 195, -4), p.Toy("megaphone", 2.7f, -4.3f, 1.4f, 250, -4) };
        things[0].Answers(p.Hear("gong"), Squash(drum), Feel(puppy, Mood.Surprised), Say(drum, "BOOM! More?|咚！再来？"));
        things[1].Answers(p.Hear("alarm clock"), Feel(puppy, Mood.Surprised), Say(puppy, "Is it morning?|天亮了？"));
        things[3].Answers(p.Hear("stadium horn"), Shiver(puppy), Say(things[3], "SILENCE!!!|安静！！！"));
        // Index 2 is the cat. The puppy is set to sleepy once more because mallet and bell leave
        // it surprised.
        p.Choose(p.Spot("On the drum", 0.6f, 0.9f), 2, things)
            .Won(Feel(things[2], Mood.Sleepy), Feel(puppy, Mood.Sleepy), p.Hear("snore"), Say(things[2], "Mine.|归我了。"));
    }

    [Question(86, "How many squares are there?|一共有几个正方形？", "Small ones, larger ones, and a very large one.|有小的、大一点的，还有一个最大的。")]
    private static void Squares(Puzzle p)
    {
        p.In("stadium");
        // Three panes of 1.5 make 4.5, and half of that is 2.25, so left centres the grid.
        // Changing side means changing left as well.
        const float side = 1.5f, left = -2.25f, top = 2.75f;
        // The added 0.5 gives the centre of a pane: row 0, column 0 is at x -1.5, y 2. An even sum
        // of row and column picks one colour and an odd sum the other, as on a chessboard.
        foreach (var (row, column) in from row in Enumerable.Range(0, 3) from column in Enumerable.Range(0, 3) select (row, column))
            p.Slab("pane", left + (column + 0.5f) * side, top - (row + 0.5f) * side, side, side, (row + column) % 2 == 0 ? 0xBFE6FF : 0xFFF3B0, 2)
                .Untouchable();
        // Three panes need four lines each way, hence the <= in the condition.
        for (var line = 0; line <= 3; line++)
        {
            p.Line(p.Root, "Line", 0x7A58D1, 0.14f, 5, (left, top - line * side), (left + 3 * side, top - line * side)).Transform.LocalPosition =
                new(0, 0, -3.2f);
            p.Line(p.Root, "Line", 0x7A58D1, 0.14f, 5, (left + line * side, top), (left + line * side, top - 3 * side)).Transform.LocalPosition =
                new(0, 0, -3.2f);
        }

        var spider = p.Toy("spider", 2.9f, -2.3f, 1.1f, 180).Untouchable();
        // Nine squares of one pane, four of two by two and one of three by three make 14.
        p.Input(-4, "14", "fourteen", "十四", "catorce", "catorze", "quatorze");
        p.Root.Object.Get<InputLevelBehavior>()!.Btn_Submit.Object.Add<Joke>().Acts =
            [.. Hop(spider, 0.4f), .. Say(spider, "I also live in the large ones.|大的我也住。")];
        p.Won(p.Hear("applause"), Feel(spider, Mood.Grin), Say(spider, "9 and 4 and 1!|9加4再加1！"));
    }

    [Question(87, "Who is out of the maze first?|谁最先走出迷宫？", "A maze has walls, but what has it not?|迷宫有墙，可是缺了什么？")]
    private static void NoRoof(Puzzle p)
    {
        p.In("dawn", "dawn");
        p.Slab("Sand", 0, -0.9f, 7, 6.6f, 0xF6E3C4, -12).Untouchable();
        // Each entry is one unbroken wall. The outer wall is open between x -2.7 and -1.6 at the
        // top, but the room below that gap is closed by the walls at x -1.1 and y -1. No animal
        // can walk to the exit.
        foreach (var wall in new (float X, float Y)[][]
                 {
                     // The way out leads from a room without a door.
                     [(-2.7f, 2.2f), (-3.3f, 2.2f), (-3.3f, -4), (3.3f, -4), (3.3f, 2.2f), (-1.6f, 2.2f)], [(-1.1f, 2.2f), (-1.1f, -2.6f)],
                     [(1.1f, -4), (1.1f, 0.8f)],
                     [(-3.3f, -1), (-1.1f, -1)], [(-1.1f, 0.4f), (0, 0.4f)], [(1.1f, -1.2f), (0, -1.2f)], [(3.3f, 0.6f), (2.2f, 0.6f)],
                     [(1.1f, -2.6f), (2.2f, -2.6f)],
                 })
            p.Line(p.Root, "Hedge", 0x4FA34A, 0.3f, -6, wall).Transform.LocalPosition = new(0, 0, 2);
        var pig = p.Toy("pig", -2.2f, -2.5f, 1.4f);
        var fox = p.Toy("fox", 0.1f, -2.8f, 1.4f);
        var bee = p.Toy("bee", 2.2f, -1, 1.3f);
        // The pig walks 0.6 up to the wall and returns after two seconds. The end point repeats
        // its starting point, so a further tap finds it where it began.
        pig.Answers(Go(pig, -2.2f, -1.9f, 0.8f), After(0.9f, Shiver(pig), Say(pig, "A wall. I like walls.|墙。我喜欢墙。")), After(2, Go(pig, -2.2f, -2.5f)));
        fox.Answers(Go(fox, 0.1f, -1.8f, 0.6f), After(0.7f, Say(fox, "I have a plan. It is wrong.|我有计划，可惜是错的。")), After(2, Go(fox, 0.1f, -2.8f)));
        // The bee flies straight up to y 5, over the hedges, because the maze has no roof. Pig and
        // fox notice it half a second later.
        p.Click(bee, pig, fox).Won(Go(bee, 2.4f, 5, 1.2f), p.Hear("bee loop"),
            After(0.5f, Feel(fox, Mood.Surprised), Feel(pig, Mood.Surprised), Say(fox, "There is no roof?|原来没有屋顶？")));
    }

    [Question(88, "Only one of them tells the truth. Who?|只有一个说了真话。是谁？", "If the fox were right, the owl would be right, too.|要是狐狸说得对，猫头鹰也得对。")]
    private static void Liars(Puzzle p)
    {
        p.In("dusk", "dusk");
        var owl = p.Toy("owl", -2.4f, 0.6f, 1.9f);
        var rabbit = p.Toy("rabbit", 2.4f, -0.9f, 1.9f);
        var fox = p.Toy("fox", -1.6f, -3.3f, 2);
        // The three claims are 2.2 seconds apart, and the round repeats after 3 * 2.2 = 6.6, so
        // the pause between fox and owl is as long as the others. A further speaker would need a
        // longer round.
        p.Always(0.6f, 6.6f, Say(owl, "The rabbit lies!|兔子在撒谎！"), After(2.2f, Say(rabbit, "The fox lies!|狐狸在撒谎！")),
            After(4.4f, Say(fox, "Both of them lie!|它们俩都在撒谎！")));
        owl.Answers(Feel(owl, Mood.Surprised), Shiver(owl), p.Hear("owl"), Say(owl, "I never said that.|我可没那么说过。"));
        fox.Answers(Feel(fox, Mood.Grin), p.Hear("whistle"), Say(fox, "Foxes never lie. Ha!|狐狸从不撒谎。哈！"));
        // If the rabbit is right, the fox lies, the owl is wrong about the rabbit, and the fox is
        // wrong about both. If the owl were right, the rabbit would lie and the fox would tell the
        // truth as well, which makes two.
        p.Click(rabbit, owl, fox).Won(Feel(rabbit, Mood.Grin), Hop(rabbit), p.Hear("check mark"), Feel(fox, Mood.Sad));
    }

    [Question(89, "How often can you take one apple from ten?|十个苹果里拿走一个，能这样拿几次？", "How many are there the second time?|第二次的时候还有几个？")]
    private static void TenApples(Puzzle p)
    {
        p.In("kitchen table");
        // Rows of four, four and two, taken from i / 4 and i % 4. The second row is shifted by
        // 0.1, and the last two apples by one whole step so that they sit in the middle: apple 9
        // is at x = -2.4 + 1.6 + 1.6 = 0.8, y = 2.2 - 2 * 1.7 = -1.2.
        var apples = Enumerable.Range(0, 10)
            .Select(i => p.Toy("apple", -2.4f + i % 4 * 1.6f + (i < 4 || i > 7 ? 0 : 0.1f) + (i > 7 ? 1.6f : 0), 2.2f - i / 4 * 1.7f, 1.2f, 195 + i * 17)
            .Untouchable()).ToArray();
        var worm = p.Toy("worm", -2.5f, -2.8f, 1.4f, 160).Untouchable();
        p.Buttons(0, -4.7f, "1", "5", "9", "10");
        // Each button gets its own copy of the same joke, the right one included. The last apple
        // only moves away and comes back here; the win hides it.
        foreach (var button in p.Root.Object.Get<ButtonsLevelBehavior0>()!.buttons)
            button.Object.Add<Joke>().Acts =
                [.. Peek(apples[9], 0.9f, -1.4f, 1.4f), .. p.Hear("bite"), .. After(0.3f, Say(worm, "And now they are nine.|这下只剩九个了。"))];
        // The right answer is 1: after the first time there are nine apples left, so it is no
        // longer one from ten.
        p.Won(Hide(apples[9]), p.Hear("munch"), Feel(worm, Mood.Grin), Say(worm, "After that it is one from nine.|之后就是从九个里拿了。"));
    }

    [Question(90, "Open the door. Once more.|再开一次这扇门。", "Somebody is at home. What does one do?|家里有人。该怎么做？")]
    private static void LastDoor(Puzzle p)
    {
        const int knocks = 3;
        p.In("playroom");
        // The touch area is the door of the puzzle, and the picture hangs inside it as an
        // untouchable toy. The zero local position below puts it in the middle of the area.
        var door = p.Spot("door", 0, -1.6f, 3.5f, 5);
        var shown = p.Toy("door", 0, 0, 5, 180, 0, door.Place).Untouchable();
        shown.Transform.LocalPosition = default;
        door.With<ClickChange>(series =>
        {
            series.Sound = "block";
            series.offset = 1;
            // The same picture is repeated four times, so tapping steps through the series while
            // the door looks unchanged and only the knocking is heard. Four entries leave three
            // steps between them, one for each knock.
            series.TextureArray = [.. Enumerable.Repeat(door.Frame.Sprite!, knocks + 1)];
        });
        var padlock = p.Toy("padlock", 2.7f, -0.4f, 1.5f, 180);
        var keys = Enumerable.Range(0, 5).Select(i => p.Toy("key", -3 + i * 1.5f, 2.2f, 0.9f, 180)).ToArray();
        foreach (var key in keys) key.Answers(Hop(key, 0.3f), p.Hear("giggle"), Say(key, "We don't fit. We never did.|我们打不开，从来都打不开。"));
        padlock.Answers(Shiver(padlock), Say(padlock, "Today they bolted it from inside.|今天是从里面闩上的。"));
        // Keys and padlock go into Others, because knocking on the door is what solves the puzzle.
        p.Root.With<EatLevelBehavior0>(level => level.Others = Clicks([.. keys, padlock]));
        var friends = new[] { ("owl", -2.6f, -3.9f), ("elephant", -0.9f, -3.6f), ("penguin", 0.8f, -3.9f), ("fox", 2.5f, -3.9f) }
            .Select(friend => p.Toy(friend.Item1, friend.Item2, friend.Item3, 1.8f, 180, -2).Untouchable().Hidden()).ToArray();
        // The picture turns open while the touch area stays. The friends appear after 0.6 seconds,
        // shortly before the 0.8 second turn is over, and their acts are joined into one list so
        // that all four show up together.
        p.Won(Spin(shown, -70, 0, 0.8f), p.Hear("creak"),
            After(0.6f, [.. friends.SelectMany(friend => Show(friend).Concat(Feel(friend, Mood.Grin)).Concat(Hop(friend, 0.6f)))],
                Burst(door, "confetti", 1.5f), p.Hear("crowd cheer"), Say(friends[1], "Surprise! You know them all!|惊喜！你全都答对了！")));
    }
}
