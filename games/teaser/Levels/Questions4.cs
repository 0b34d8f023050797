/*
 * Builds twenty picture riddles, numbers 41 to 60, with one static method for each, marked by a
 * Question attribute that gives number, question and hint. A method gets a Puzzle, picks the
 * backdrop with In, then places toys, drawn shapes and invisible spots. Answers attaches the
 * reaction to a particular thing, which is how the wrong choices get their jokes. The rule of play
 * comes from a helper such as Click, Choose or Weigh, or from a behaviour configured by hand, and
 * Won lists what plays on success. No state is kept in fields: things live in locals and are
 * handed to the rule, so they must exist before it is set up.
 */
using KeshPuzzlewick.Scripts;
using KeshPuzzlewick.Scripts.Level;

namespace Content.TeaserGame;

using static Puzzle;

internal static partial class Questions
{
    /// <summary>
    /// The rod is the right choice; carrot, rabbit and conveyor are the decoys and carry the
    /// replies. Display texts hold English and Chinese, split by a bar.
    /// </summary>
    [Question(41, "Why does the rabbit never get the carrot?|兔子为什么总追不上胡萝卜？", "Who is holding the rod?|杆子是谁带着的？")]
    private static void Rod(Puzzle p)
    {
        p.In("jungle");
        var belt = p.Toy("conveyor", 0, -3, 5, 180, 1);
        var rabbit = p.Toy("rabbit", -1.2f, -1.15f, 2.4f, 100);
        var carrot = p.Toy("carrot", 2, 0.3f, 1.2f);
        // A spot has no picture of its own, so stick and string are drawn as its children and
        // travel with it when it falls.
        var rod = p.Spot("rod", 0.6f, 1.4f, 2.4f, 0.8f);
        p.Line(rod.Place, "Stick", 0xB07A45, 0.14f, 8, (-1.7f, -1.4f), (1.4f, 0.1f)).Transform.LocalPosition = new(0, 0, -2);
        // Points are relative to the spot at (0.6, 1.4): the string ends at 0.6 + 1.4 = 2 and 1.4
        // - 0.7 = 0.7, just above the carrot at (2, 0.3). Moving the rod or the carrot alone tears
        // them apart.
        p.Line(rod.Place, "String", 0x75678C, 0.05f, 7, (1.4f, 0.1f), (1.4f, -0.7f)).Transform.LocalPosition = new(0, 0, -2);
        // The second hop starts 0.2 after the first and together with the carrot's dodge, so the
        // carrot stays out of reach.
        carrot.Answers(Hop(rabbit, 0.3f, 0.2f), After(0.2f, Hop(rabbit, 0.3f, 0.2f), Peek(carrot, 0.6f, 0, 0.5f)), p.Hear("step grass"),
            Say(rabbit, "Faster, faster!|快，再快！"));
        rabbit.Answers(Shiver(rabbit), Say(rabbit, "No time!|没空！"));
        belt.Answers(Shiver(belt), Say(rabbit, "On grass it's just the same!|在草地上也一样！"));
        // The tuple assignment lets an expression lambda fill both properties at once. The rod
        // gets its ClickBehavior right here, while Clicks supplies those of the decoys.
        p.Root.With<ClickLevelBehavior3>(level => (level.MainItem, level.OtherItems) = (rod.Add<ClickBehavior>(), Clicks(carrot, rabbit, belt)));
        // Go takes a destination, not a distance: the rod keeps its x of 0.6 and drops to y -8.
        // The carrot needs 0.4 to land at the rabbit, so hiding it at 1.1 makes it vanish only
        // after it has arrived.
        p.Won(Go(rod, 0.6f, -8, 0.8f), Go(carrot, 0.7f, -1.6f, 0.4f), p.Hear("wood break"), After(0.6f, Feel(rabbit, Mood.Surprised)),
            After(1.1f, Hide(carrot), Feel(rabbit, Mood.Grin), p.Hear("crunch")));
    }

    [Question(42, "Whose shadow is this?|这是谁的影子？", "Rabbits don't wear sleeves.|兔子可不穿袖子。")]
    private static void Shadow(Puzzle p)
    {
        p.In("playroom");
        p.Disc("light", -1.8f, -0.3f, 3.9f, 0xFFF3B0, -8).Untouchable();
        // Two fingers for ears, and below the fist a sleeve.
        p.Oval("ear", -2.2f, 1, 0.34f, 1.5f, 0x3A2A63, -5).Untouchable().Turned(8);
        p.Oval("ear", -1.6f, 1, 0.34f, 1.5f, 0x3A2A63, -5).Untouchable().Turned(-12);
        // Kept in a variable because the shadow speaks through its head, both in the first card's
        // joke and at the end.
        var shadow = p.Oval("head", -1.9f, -0.2f, 1.3f, 1.2f, 0x3A2A63, -5).Untouchable();
        p.Slab("sleeve", -1.8f, -1.3f, 0.9f, 1.3f, 0x3A2A63, -5).Untouchable();
        p.Oval("cuff", -1.8f, -0.85f, 1.2f, 0.3f, 0x5A4C90, -4).Untouchable();
        // The 2 is the zero-based index of the right card, the boxing glove, which is why only
        // cards 0, 1 and 3 get replies below. Reordering the names means changing this number and
        // those indexes as well.
        var cards = Cards(p, 2, "rabbit", "squirrel", "boxing glove", "fox");
        cards[0].Answers(Shiver(cards[0]), Say(shadow, "Woof!|汪！"), p.Hear("dog"));
        cards[1].Answers(Shiver(cards[1]), Say(cards[1], "My tail is not on it.|没有我的尾巴。"));
        cards[3].Answers(Shiver(cards[3]), Say(cards[3], "My ears are shorter.|我的耳朵短。"));
        p.Won(Say(shadow, "It was a hand all along.|原来一直是只手。"), p.Hear("magic"));
    }

    [Question(43, "Make the rabbit bigger than the house.|让兔子比房子还大。", "What do houses look like from a mountain?|从山上看，房子是什么样的？")]
    private static void BigRabbit(Puzzle p)
    {
        p.In("dawn", "dawn");
        // The patches shrink while they climb, from width 2.2 at y -3.6 to 0.45 at y 0.2, so that
        // the path seems to lead away to the far hill. Height follows width: 2.2 * 0.45 = 0.99.
        foreach (var (x, y, width) in new[] { (0.2f, -3.6f, 2.2f), (0.9f, -1.9f, 1.3f), (0.5f, -0.7f, 0.8f), (1.1f, 0.2f, 0.45f) })
            p.Oval("path", x, y, width, width * 0.45f, 0xF6E3C4, -6).Untouchable();
        var rabbit = p.Toy("rabbit", -1.9f, -3.3f, 1.9f);
        var house = p.Toy("cottage", 1.9f, -2.6f, 3, 195, 1);
        var far = p.Spot("far hill", 1.3f, 0.9f);
        // Blowing up the rabbit is the tempting wrong way, so it is undone after 0.7. Grow sets a
        // scale rather than multiplying the present one, hence 1 restores the normal size.
        rabbit.Answers(Grow(rabbit, 1.5f), p.Hear("inflate"), After(0.7f, Grow(rabbit, 1), p.Hear("shrink"), Say(rabbit, "Pfff. Too much air.|噗……漏气了。")));
        house.Answers(Say(house, "Put me far away.|把我放远点。"));
        // The cottage is the only piece and the far hill its only place: the riddle is solved by
        // distance, not by size.
        p.Pieces(1, (house, far));
        // On the hill the house goes down to 0.22 of its scale, about 3 * 0.22 = 0.66 across
        // against the rabbit's 1.9. The rabbit waits 0.5, the time the shrinking takes, before it
        // boasts.
        p.Murmur(rabbit).Won(Grow(house, 0.22f, 0.5f), After(0.5f, Feel(rabbit, Mood.Grin), Hop(rabbit), Say(rabbit, "I am a giant!|我是巨人！")));
    }

    [Question(44, "Stop the rain.|让雨停下来。", "help44")]
    private static void Picnic(Puzzle p)
    {
        p.In("day");
        p.Oval("blanket", 0, -3.4f, 6.6f, 2.6f, 0xFFAFC0, -6).Untouchable();
        // All drops hang under one group, so that a single Hide ends the rain. The group is raised
        // by 1, and the points below count from there.
        var rain = p.Root.Group("Rain").At(0, 1, 0);
        // A drop runs 0.12 to the left and 0.4 down from its start, for example from (0, 0) to
        // (-0.12, -0.4), which gives the rain its slant.
        foreach (var (x, y) in new[] { (-1.6f, 0), (-0.8f, -0.7f), (0, 0), (0.8f, -0.8f), (1.6f, -0.1f), (-1.2f, -1.5f), (0.4f, -1.6f), (1.3f, -1.7f) })
            p.Line(rain, "Drop", 0x4DB4F5, 0.1f, 9, (x, y), (x - 0.12f, y - 0.4f));
        var umbrella = p.Toy("umbrella", -2.6f, -2, 1.5f);
        umbrella.Answers(Peek(umbrella, 1.4f, 0.6f, 1), p.Hear("rain loop"), After(0.5f, Say(umbrella, "It goes round me!|雨会拐弯！")));
        foreach (var (toy, x, y) in new[] { ("cake", -0.8f, -3.1f), ("lemon", 0.9f, -3.7f) }) p.Toy(toy, x, y, 1.3f).Untouchable();
        var eraser = p.Toy("eraser", 2.4f, -3.3f, 1.5f, 195, -4);
        // The solution is to rub out the cloud with the eraser; the umbrella only has a joke to
        // offer.
        var cloud = p.Erase("portraits/rain cloud", 0, 2, 3.6f, eraser, 0.62f);
        p.Toy("crayon", 2.8f, -1.2f, 1.2f).Untouchable();
        // Hide wants a Thing, but the rain is a bare group, so it is wrapped in one whose second
        // part stays empty.
        p.Murmur(umbrella).Won(Hide(cloud), Hide(new(rain, default)), p.Hear("bird"), Say(umbrella, "It was only drawn.|原来是画的。"));
    }

    [Question(45, "One thing is wrong in this garden.|花园里有一处不对劲。", "Look at the ground.|看看地上。")]
    private static void OddGarden(Puzzle p)
    {
        p.In("jungle");
        // The sun's place at the left decides which shadow is wrong. Three fall away from it, such
        // as the penguin's at -2.3 + 0.9 = -1.4; the flower's falls towards it, at 1.7 - 0.9 =
        // 0.8. With the sun on the right the odd one would no longer be the flower.
        p.Toy("sun", -2.6f, 2.8f, 1.5f, 180).Untouchable();
        var penguin = p.Toy("penguin", -2.3f, -0.4f, 1.7f);
        var pig = p.Toy("pig", 1.4f, -0.2f, 1.6f);
        var fish = p.Toy("fish", -1.8f, -3.3f, 1.2f);
        var flower = p.Toy("sunflower", 1.7f, -3.4f, 2);
        p.Toy("watering can", -1.4f, -0.9f, 0.8f, 195, -1).Untouchable();
        p.Toy("trampoline", 1.4f, -1.2f, 1.8f, 180, 1).Untouchable();
        p.Toy("bucket", -1.8f, -3.9f, 1.3f, 180, -1).Untouchable();
        // The sun is on the left; one shadow does not know that.
        foreach (var (x, y, way) in new[] { (-2.3f, -1.3f, 1), (1.4f, -1.6f, 1), (-1.8f, -4.5f, 1), (1.7f, -4.4f, -1) })
            p.Oval("shadow", x + way * 0.9f, y, 2, 0.45f, 0x4A8F4A, -7).Untouchable();
        penguin.Answers(Hop(penguin, 0.3f), p.Hear("penguin"), Say(penguin, "Somebody must water them.|总得有人浇水。"));
        pig.Answers(Hop(pig, 1.1f, 0.8f), p.Hear("trampoline"), Say(pig, "Whee!|哟嗬！"));
        fish.Answers(p.Hear("page turn"), Shiver(fish), Say(fish, "My name is on the bucket.|桶上写着我的名字。"));
        // The first argument is the right answer and the rest are decoys, which is why the flower
        // alone has no Answers above.
        p.Click(flower, penguin, pig, fish).Won(Spin(flower, 360), p.Hear("magic"), Say(flower, "Oops. Wrong way.|哎呀，反了。"));
    }

    [Question(46, "The rabbit lives on floor 5. What does it press?|兔子住在五楼。它会按几？", "What is its longest part?|它身上哪里最长？")]
    private static void Lift(Puzzle p)
    {
        p.In("roofs");
        p.Border(p.Slab("cabin", 0, -0.8f, 5.6f, 8.4f, 0xD9CCF7, -12).Untouchable(), 0x7A58D1, 0.26f, -8);
        var rabbit = p.Toy("rabbit", -0.7f, -3.3f, 3.2f, 165).Untouchable();
        var canvas = p.Canvas();
        // MatchIndex counts from zero, so 3 means the button for floor 4, the highest one the
        // rabbit reaches with an ear. It is compared with what the buttons send, floor - 1.
        var level = p.Root.Part<ButtonsLevelBehavior0>(level => level.MatchIndex = 3);
        for (var floor = 1; floor <= 5; floor++)
        {
            var button = p.Root.Widgets.Button(canvas, $"{floor}", Tone.Plum, new(112, 96), 44);
            // Higher floors get a smaller y: 950 - 122 = 828 for floor 1 and 950 - 610 = 340 for
            // floor 5. The buttons thus stack upwards as in a real lift.
            button.Rectangle.At(474, 950 - floor * 122, 112, 96);
            button.Object.Name = $"{floor}";
            // The handler is bound by name with a fixed argument. Floor 1 sends 0 and floor 5
            // sends 4, computed now, so the shared loop variable cannot change it later.
            button.Clicked.Bound.Add(level, nameof(ButtonsLevelBehavior0.OnButtonClick), floor - 1);
            // Helpers such as Hop and Say yield sequences of acts, which the spreads join into one
            // list. Floor 5 gets its own joke about being out of reach.
            button.Object.Add<Joke>().Acts = floor == 5
                ? [.. Hop(rabbit, 0.6f, 0.3f), .. After(0.35f, Hop(rabbit, 0.6f, 0.3f)), .. After(0.7f, Say(rabbit, "Too high!|太高了！"))]
                : [.. Shiver(rabbit), .. Say(rabbit, "I can do better than that.|我还能够得更高。")];
            // Adding in floor order keeps the list position equal to floor - 1, the same counting
            // as MatchIndex.
            level.buttons.Add(button);
        }

        p.Won(Hop(rabbit, 0.2f), p.Hear("typewriter bell"), Say(rabbit, "With an ear! I walk the rest.|用耳朵！剩下的走上去。"));
    }

    [Question(47, "What can the dragon not set on fire?|哪一样是龙点不着的？", "You cannot open an open door.|开着的门没法再打开。")]
    private static void Dragon(Puzzle p)
    {
        p.In("castle yard");
        var dragon = p.Toy("dragon", -1.6f, 0.8f, 3.4f, 150).Untouchable();
        // The order matters twice: the first three line up with the sentences below, and the
        // campfire at index 3 is the answer named in Choose.
        var things = new[] { p.Toy("iceberg", -2.7f, -4, 1.4f, 195, -1), p.Toy("heavy stone", -0.9f, -4, 1.3f, 195, -1),
            p.Toy("fire engine", 0.95f, -4, 1.6f, 195, -1), p.Toy("campfire", 2.7f, -4, 1.3f, 195, -1) };
        var place = p.Spot("Target", 1.8f, -0.7f);
        // Index pairs a sentence with its position, so 0, 1 and 2 go to iceberg, stone and fire
        // engine. The campfire needs none, as it wins. A fourth sentence would land on it.
        foreach (var (number, words) in new[] { "A puddle can burn a little.|水洼也能烧一会儿。", "Lava is only warm stone.|岩浆就是热石头。",
            "Ironic, isn't it?|挺讽刺的吧？" }.Index())
            things[number].Answers(Squash(dragon), p.Hear("fire loop"), Burst(things[number], "fire"), Say(dragon, words));
        p.Choose(place, 3, things).Won(Feel(dragon, Mood.Surprised), p.Hear("sizzle"), Say(dragon, "It burns already! Mushroom?|它已经着了！来串蘑菇？"));
    }

    [Question(48, "Who brought which egg?|谁带来了哪个蛋？", "Not everybody lays eggs. Some cook them.|不是每个蛋都是下出来的。")]
    private static void Eggs(Puzzle p)
    {
        p.In("kitchen table");
        // Position decides the owner: 0 is the plain white egg, 1 the green one with spots and
        // steam, 2 the brown one. The numbers passed on are one higher.
        foreach (var (number, color) in new[] { 0xFFFFFF, 0xD6F2C9, 0x7A4A2E }.Index())
        {
            var egg = p.Root.Group("Egg");
            // The shell is made around (0, 0) and then parented with false, which keeps its local
            // position, so it follows the group wherever Pair puts it.
            p.Oval("shell", 0, 0, 1.3f, 1.65f, color, 5).Untouchable().Transform.SetParent(egg.Object.Transform, false);
            if (number == 1)
            {
                foreach (var (x, y) in new[] { (-0.3f, 0.3f), (0.25f, 0.05f), (-0.1f, -0.4f) })
                    p.Disc("spot", x, y, 0.3f, 0x2CC295, 6).Untouchable().Transform.SetParent(egg.Object.Transform, false);
                // Gives three plumes, at -0.3, 0 and 0.3. The float sums land exactly on these
                // values, so the last one passes the <= test.
                for (var x = -0.3f; x <= 0.3f; x += 0.3f)
                    p.Line(egg, "steam", 0xFFFFFF, 0.07f, 7, (x, 0.9f), (x + 0.1f, 1.05f), (x, 1.2f)).Transform.LocalPosition = new(0, -0.2f, -3);
            }

            // The eggs stand below each other on the left at y 2.5, -0.3 and -3.1. The id number +
            // 1 is what Join refers to.
            p.Pair(egg, $"egg {number + 1}", -2.2f, 2.5f - number * 2.8f, true, number + 1, 2.1f);
        }

        // The order of the friends must fit the eggs: chicken, dragon and chef answer to 1, 2 and
        // 3 in Join.
        p.Friends(("chicken", "May I have the recipe?|能给我菜谱吗？"), ("dragon", "Mine are warmer.|我的更热乎。"), ("chef", "I only cook.|我只管做菜。"));

        p.Join((1, 1), (2, 2), (3, 3)).Won(p.Hear("chicken"));
    }

    [Question(49, "Let the balloon fly.|放飞热气球。", "Wait for the wind.|等风来。")]
    private static void FourRopes(Puzzle p)
    {
        p.In("dawn", "dawn");
        var balloon = p.Toy("air balloon", 0, 1.7f, 3, 180, 1).Untouchable();
        p.Toy("cloud", 0, -0.9f, 5.6f, 180, -2).Untouchable();
        var stakes = new List<Thing>();
        for (var i = 0; i < 4; i++)
        {
            // The stakes stand evenly at x -2.7, -0.9, 0.9 and 2.7.
            var stake = p.Spot($"stake {i + 1}", -2.7f + i * 1.8f, -4.3f, 1.2f, 1.4f);
            p.Line(stake.Place, "Stake", 0xB07A45, 0.24f, 6, (0, -0.5f), (0, 0.4f));
            // Behind the cloud one cannot see where they lead.
            var rope = p.Line(stake.Place, "Rope", 0xE2C69A, 0.1f, 5, (0, 0.3f), ((1.5f - i) * 0.5f, 3));
            // This is the only clue: the third rope and the balloon twitch together, with the same
            // duration of 0.9. The index must stay the one that Click gets as its first argument.
            if (i == 2) p.Always(1.5f, 2.4f, Peek(rope, 0.22f, 0, 0.9f), Peek(balloon, 0.45f, 0, 0.9f));
            stakes.Add(stake);
        }

        // Whale and captain wait beyond the left and right edges until their stake is clicked.
        var whale = p.Toy("whale", -8, -2.4f, 2.2f, 90, -3).Untouchable();
        var captain = p.Toy("captain", 5.5f, -3, 1.8f, 180, -3).Untouchable();
        // The crossing to x 8 takes 2, so the return at 2.2 starts only when the whale is out of
        // view. Back at -8 it is ready for another click.
        stakes[0].Answers(Go(whale, 8, -2.4f, 2), p.Hear("whale"), After(0.6f, Say(whale, "Thank you!|谢谢！")), After(2.2f, Go(whale, -8, -2.4f, 0.1f)));
        stakes[1].Answers(p.Hear("rope snap"), Say(stakes[1], "That held a kite.|那是拴风筝的。"));
        stakes[3].Answers(Peek(captain, -2.6f, 0, 2), After(0.6f, Say(captain, "My trousers!|我的裤子！")), p.Hear("zipper"));
        p.Click(stakes[2], stakes[0], stakes[1], stakes[3]).Won(Go(balloon, 0, 9, 2), p.Hear("rope free"));
    }

    [Question(50, "Bring the little ghost home.|送小幽灵回家。", "What are you afraid of at night?|晚上你怕什么？")]
    private static void LittleGhost(Puzzle p)
    {
        p.In("night", "night");
        p.Toy("house", 2.3f, 1, 2.6f, 205, 2).Untouchable();
        var ghost = p.Toy("ghost", -2.5f, -2.4f, 1.6f).Feels(Mood.Scared);
        var lantern = p.Toy("lantern", 1.8f, -4.3f, 1.3f, 195, -1);
        var hook = p.Spot("hook", 0, 0.3f).Untouchable();
        // The post ends at (0, 0.9), above the hook at (0, 0.3), so that the lantern seems to hang
        // from its arm.
        p.Line(p.Root, "post", 0x5A4C90, 0.16f, -2, (-0.5f, -2.2f), (-0.5f, 1.1f), (0, 1.1f), (0, 0.9f));
        foreach (var (x, y) in new[] { (-1.5f, -2.8f), (-0.3f, -2.1f), (0.9f, -1.3f), (1.9f, -0.6f) })
            p.Oval("path", x, y, 1.3f, 0.5f, 0x6F78CE, -8).Untouchable();
        ghost.Answers(Shiver(ghost), p.Hear("giggle"), Say(ghost, "You go right through me!|你穿过我啦！"));
        // Pairs the lantern with the hook as the place where it belongs; the level behaviour below
        // takes care of the ghost.
        Drags(lantern, hook);
        var door = p.Spot("door", 2.2f, 0).Untouchable();
        // What the behaviour calls blank is the ghost here: it is the thing to be moved to the
        // door, at speed 2.4. Won therefore contains no Go for the ghost.
        p.Root.With<DragLevelBehavior0>(level =>
        {
            level.blank = ghost.Transform;
            level.moveTargetOfBlank = door.Transform;
            level.Speed = 2.4f;
        });
        // The glow sits at the hook's position and is hidden from the start, since light may only
        // appear once the lantern hangs there.
        var glow = p.Picture("skin/effect/glow", 0, 0.3f, 6, 2).Untouchable().Hidden();
        glow.Frame.Color = Color.Rgb(0xFFE97A, 0.7f);
        p.Murmur(ghost).Won(Show(glow), Feel(ghost, Mood.Grin), Say(ghost, "Not so dark any more.|没那么黑了。"));
    }

    [Question(51, "Find three lost coins.|找回三枚丢失的金币。", "Where did nobody look? Where it all began.|谁也没找过的地方：最开始的地方。")]
    private static void LostCoins(Puzzle p)
    {
        p.In("day");
        foreach (var (x, y) in new[] { (-2.8f, 0.6f), (-1, 1), (1, 0.4f), (2.8f, 0.9f), (-2.2f, -1.2f), (0.2f, -1), (2.4f, -1.4f), (-2.8f, -3), (-0.6f, -2.8f),
            (1.4f, -3.2f), (3, -3.4f), (-1.6f, -4.4f), (0.6f, -4.6f), (2.4f, -4.8f) })
            p.Toy("grass", x, y, 1.3f, 180 + x * 20, 1).Untouchable();
        var glass = p.Spot("glass", -0.4f, -1.5f, 2.9f, 2.9f);
        // Made as a child of the glass, so mask, shine and ring move along when the glass is
        // moved.
        var lens = p.Spot("lens", 0, 0.5f, 1.5f, 1.5f, glass.Place).Untouchable();
        // The mask is the hole through which coins can be seen. Its diameter of 1.7 has to agree
        // with the shine and with the ring, whose radius is 0.85.
        lens.Place.Group("Hole").At(0, 0, -2).With<SpriteMask>(hole => hole.Sprite = RoundOf(1.7f));
        var shine = p.Disc("shine", 0, 0, 1.7f, 0xE8F8FF, 18, 0.3f).Untouchable();
        shine.Transform.SetParent(lens.Transform, false);
        p.Line(lens.Place, "Ring", 0x7A58D1, 0.17f, 26, Ring(0.85f)).Transform.LocalPosition = new(0, 0, -4);
        // With the glass at (-0.4, -1.5) the handle reaches from (0.22, -1.65) to (0.95, -2.6),
        // right over the third coin at (0.85, -2.5). Its order of 25 covers the coin's 20. Moving
        // the glass's start uncovers that hiding place.
        p.Line(glass.Place, "Handle", 0xB07A45, 0.3f, 25, (0.62f, -0.15f), (1.35f, -1.1f)).Transform.LocalPosition = new(0, 0, -4);
        var coins = new List<Thing>();
        // The last one lies under the handle.
        foreach (var (number, (x, y)) in new[] { (-2.4f, 1.6f), (2.5f, -0.6f), (0.85f, -2.5f) }.Index())
        {
            // The pockets sit in a row at x -1.4, 0 and 1.4, and coin and pocket share a number.
            var pocket = p.Disc($"pocket {number + 1}", -1.4f + number * 1.4f, 3.3f, 1, 0xF6E3C4, -4).Untouchable();
            var coin = p.Picture("portraits/coin", x, y, 0.9f, 20).Untouchable();
            // The scale goes back to 1 and the next line brings the size into the sprite itself:
            // pixels per unit are texture width / 0.9, so a texture 180 wide gets 200 and measures
            // 0.9.
            coin.Place.Sized(1);
            coin.Frame.Sprite = new(coin.Frame.Sprite!.Texture!, null, null, coin.Frame.Sprite.Texture!.Width / 0.9f);
            // Outside the mask the coin is not drawn at all, so the search cannot be skipped by
            // looking closely.
            coin.Frame.Masking = Masking.VisibleInside;
            coin.With<MoveToTarget>(way =>
            {
                way.Target = pocket.Transform;
                way.Speed = 9;
                // The flight is prepared but switched off; if it were enabled here, the coin would
                // leave for its pocket at once.
                way.Enabled = false;
            });
            coins.Add(coin.Named($"coin {number + 1}"));
        }

        // Glass receives the lens and Find the whole glass with its handle. The coins go in as
        // frames, so this must come after the loop that fills the list.
        p.Root.With<SerachLevelBehavior0>(level =>
        {
            level.Glass = lens.Frame;
            level.Find = glass.Frame;
            level.Arms = [.. coins.Select(coin => coin.Frame)];
        });
        p.Won(p.Hear("coin rain"));
    }

    [Question(52, "Catch the apple.|接住苹果。", "What can you see in the bucket?|从桶里能看见什么？")]
    private static void FallingApple(Puzzle p)
    {
        p.In("jungle");
        var apple = p.Ball("apple", -0.2f, 3.2f, 0.8f);
        var shelf = p.Slab("shelf", -0.2f, 2.6f, 1.8f, 0.3f, 0xB07A45, 3);
        // The two planks tilt in opposite ways: this one leads down to the left, where bucket and
        // spikes wait, the lower one down to the right, towards the pig at x 2.4. Changing the
        // sign of an angle changes the solution.
        var left = p.Slab("left plank", -0.3f, 0.8f, 3.2f, 0.3f, 0xB07A45, 3).Turned(14);
        var right = p.Slab("right plank", 0.2f, -1, 3.4f, 0.3f, 0xB07A45, 3).Turned(-14);
        // The slab is what counts as the hazard. Spike strip and bucket in front of it are
        // untouchable scenery, so the apple can come to the spikes through the bucket.
        var spikes = IsHazard(p.Slab("spikes", -2.3f, -4.9f, 3, 0.3f, 0x75678C, 3));
        p.Toy("spike strip", -2.3f, -4.6f, 2.4f, 180).Untouchable();
        var bucket = p.Toy("bucket", -2.4f, -3.2f, 1.8f, 180, 1).Untouchable();
        p.Oval("bottom", -2.4f, -4.05f, 1, 0.3f, 0x93D05F, 4).Untouchable();
        var pig = IsGoal(p.Toy("pig", 2.4f, -4, 2.2f, 180)).Feels(Mood.Sleepy);
        foreach (var side in new[] { -1, 1 }) p.Slab("wall", side * 4.1f, 0, 0.6f, 14, 0x6CBB58, 1);
        var ground = IsHazard(p.Slab("ground", 0.3f, -5.5f, 9, 0.7f, 0x6CBB58, 2));
        // Hazards answer like clicked things do: the reply tells the player where the apple ended
        // up.
        ground.Answers(p.Hear("bounce 2"), Say(pig, "Zzz. Nearly.|呼……差一点。"));
        spikes.Answers(p.Hear("spikes"), Peek(bucket, -0.2f, 0, 0.6f), Say(bucket, "I never had a bottom.|我从来就没有底。"));
        // Only shelf and planks are handed over with the apple; walls, ground and spikes stay out
        // of the player's reach.
        p.Fall(apple, shelf, left, right).Won(Squash(pig), p.Hear("boing"), Say(pig, "Zzz. Thanks for lunch.|呼……谢谢午饭。"));
    }

    [Question(53, "How many friends sit in the dark?|黑暗里坐着几个朋友？", "Watch the one that is alone.|盯着落单的那只。")]
    private static void Eyes(Puzzle p)
    {
        p.In("night", "night");
        p.Slab("Dark", 0, 0, 9, 15, 0x0F0B2A, -20, 0.9f).Untouchable();
        // Draws one eye and returns it, so that the lone ones can be shown and hidden. The pupil
        // is a child of the white and thus vanishes with it.
        Thing Eye(float x, float y, float size, int color)
        {
            var eye = p.Oval("eye", x, y, size, size * 1.3f, color, 5).Untouchable();
            p.Oval("pupil", 0, 0, size * 0.42f, size * 0.55f, 0x0F0B2A, 6).Untouchable().Transform.SetParent(eye.Transform, false);
            // Puts the pupil slightly in front of its eye. Find goes by the name given above, so
            // the two strings must stay equal.
            eye.Transform.Find("pupil")!.LocalPosition = new(0, 0, -0.1f);
            return eye;
        }

        foreach (var (x, y, size, color) in new[] { (-1.9f, 2.2f, 0.5f, 0xFFE97A), (1.7f, 1, 0.36f, 0x6BFF8E), (-1.6f, -1.3f, 0.62f, 0xFFB0A0) })
        {
            // The eyes of a pair stand 0.7 of their size to either side of the centre: for x -1.9
            // and size 0.5 at -2.25 and -1.55.
            Eye(x - size * 0.7f, y, size, color);
            Eye(x + size * 0.7f, y, size, color);
        }

        // The seventh eye closes, and another one opens beside it.
        var (one, other) = (Eye(1.3f, -1.9f, 0.5f, 0x9ADCFF), Eye(2, -1.9f, 0.5f, 0x9ADCFF).Hidden());
        // Exactly one of the two is open at a time, so seven eyes show although eight exist. They
        // belong to two friends who wink in turn: three pairs and these two make four.
        p.Always(2.5f, 4, Hide(one), Show(other), After(0.7f, Show(one), Hide(other)));
        p.Input(-3.9f, "4", "four", "四", "cuatro", "quatro");
        // The submit button exists only after Input has built the level, so this has to follow it.
        p.Root.Object.Get<InputLevelBehavior>()!.Btn_Submit.Object.Add<Joke>().Acts =
            [.. Shiver(one), .. p.Hear("giggle"), .. Say(one, "Count me properly.|把我数对呀。")];
        p.Won(Show(one), Show(other), p.Hear("owl"), Say(one, "I only winked.|我只是眨了眨眼。"));
    }

    [Question(54, "The tulip wants to see the sun.|郁金香想看太阳。", "Flowers get there by themselves, if one helps a bit.|花会自己长高，你帮它一把。")]
    private static void Tulip(Puzzle p)
    {
        p.In("dawn", "dawn");
        var sun = p.Toy("sun", 1.9f, 2.7f, 1.7f, 180).Untouchable();
        var flower = p.Toy("tulip", -0.2f, -3.2f, 1.9f, 180, 1);
        // Seven boards from -2.2 to 2.3. They stand at depth -2, in front of the tulip at 1, and
        // hide it until it has grown.
        for (var x = -2.2f; x <= 2.3f; x += 0.75f) p.Line(p.Root, "fence", 0xFFF6E5, 0.5f, 4, (x, -4.2f), (x, -1.4f)).Transform.LocalPosition = new(0, 0, -2);
        p.Line(p.Root, "rail", 0xE2C69A, 0.24f, 3, (-2.6f, -2), (2.6f, -2)).Transform.LocalPosition = new(0, 0, -1.8f);
        var can = p.Toy("watering can", -2.7f, -5, 1.2f, 195, -4);
        var saw = p.Toy("saw", 2.7f, -5, 1.2f, 195, -4);
        can.Answers(Squash(can), p.Hear("pour"), Say(flower, "My feet are wet!|脚都湿了！"));
        saw.Answers(Shiver(saw), Say(saw, "I am afraid of splinters.|我怕木刺。"));
        // The flower itself is the tool: dragging stretches it, up to 3. Can and saw are decoys
        // with a reply.
        flower.With<DragToStrech>(stretch => stretch.maxStrech = 3);
        p.Murmur(can, saw).Won(Feel(sun, Mood.Grin), Say(sun, "There you are!|你来啦！"), p.Hear("tree bloom"));
    }

    [Question(55, "Nothing is different. Or is it?|完全一样……真的吗？", "Take your time. They take theirs.|别急，慢慢看。")]
    private static void SamePictures(Puzzle p)
    {
        p.In("playroom");
        // One delay for both the movements and the places to click. Before it has passed the
        // pictures really are the same, so nothing may be found yet.
        const float wait = 3;
        // Builds the same picture twice, around y 1.75 and y -3.05; number decides in which way
        // the copy behaves.
        foreach (var (number, middle) in new[] { 1.75f, -3.05f }.Index())
        {
            p.Border(p.Slab("Sky", 0, middle, 6.5f, 3.7f, 0xBFE6FF, -11).Untouchable(), 0xB07A45, 0.26f, -8);
            p.Slab("Meadow", 0, middle - 1.25f, 6.5f, 1.2f, 0x93D05F, -10).Untouchable();
            var mill = p.Toy("windmill", -2.1f, middle - 0.3f, 2.2f, 180).Untouchable();
            var sails = mill.Transform.FindDeep("sails")!.Object.Add<Turning>();
            // The sails turn at equal speed in opposite directions, so only the motion tells them
            // apart.
            sails.Speed = new(0, 0, number == 0 ? -70 : 70);
            sails.After = wait;
            var clock = p.Clock(0.2f, middle, 1.6f, 10.3f).Untouchable();
            // Only the upper clock gets a running minute hand; the lower one stands still.
            if (number == 0)
            {
                var hand = clock.Transform.Find("minute")!.Object.Add<Turning>();
                hand.Speed = new(0, 0, -60);
                hand.After = wait;
            }

            p.Toy("campfire", 2.3f, middle - 0.8f, 1.2f, 180).Untouchable();
            // Smoke that rises here falls there.
            for (var puff = 0; puff < 3; puff++)
            {
                var smoke = p.Disc("smoke", 2.3f, middle + 0.2f + puff * 0.5f, 0.32f, 0x9D93B8, 7).Untouchable();
                p.Always(wait, 1.2f, Peek(smoke, 0, number == 0 ? 0.35f : -0.35f, 1.1f));
            }
        }

        // The lower spot of a pair lies 4.8 under the upper one, the distance between the middles:
        // 1.75 + 3.05. Moving a picture means moving these spots too. The pairs mark sails, clock
        // and smoke.
        p.Differ<FindLevelBehavior1>(((-2.1f, 2.2f), (-2.1f, -2.6f), 1.5f), ((0.2f, 1.75f), (0.2f, -3.05f), 1.5f), ((2.3f, 2), (2.3f, -2.8f), 1.3f));
        var places = p.Root.Object.Transform.Find("Target")!;
        // Differ has just created these places, so they can be switched off here until the
        // differences have begun.
        foreach (var place in places) place.Object.SetActive(false);
        // Plays as soon as the group is shown and turns the places on again after the wait. Child
        // objects are wrapped as Things because Show expects those.
        p.Root.Group("Later").With<Joke>(joke => (joke.PlaysWhenShown, joke.Acts) =
            (true, [.. Enumerable.Range(0, places.ChildCount).SelectMany(i => After(wait, Show(new(p.Root.Of(places[i].Object), default))))]));
        p.Won(p.Hear("alarm clock"));
    }

    [Question(56, "The answer is behind the question.|答案就在问题后面。", "Read it once more, word for word.|再逐字读一遍。")]
    private static void BehindTheQuestion(Puzzle p)
    {
        p.In("playroom");
        var rabbit = p.Toy("rabbit", 0, 2, 1.7f, 180, 1).Untouchable();
        var medal = p.Toy("medal", 1, 1.8f, 0.8f, 180).Untouchable();
        // The paper covers rabbit and medal, which are already standing behind it, and is itself
        // the thing to click.
        var sheet = p.Card("Paper", 0, 2.2f, 7, 2.5f, 22);
        p.Write(sheet.Place.Group("Text"), "", 0, 0, 0.28f, 0x2E2145, 24);
        var away = p.Spot("Away", -9, 2.2f).Untouchable();
        // Off until the riddle is solved; then the sheet glides out to the left, to x -9.
        sheet.With<MoveToTarget>(glide =>
        {
            glide.Target = away.Transform;
            glide.Speed = 9;
            glide.Enabled = false;
        });
        var doors = Enumerable.Range(0, 3).Select(i => p.Toy("door", -2.3f + i * 2.3f, -2.3f, 3, 180).Named($"door {i + 1}")).ToArray();
        var ghost = p.Toy("ghost", 0, -2.4f, 1.6f, 180, -2).Untouchable().Hidden();
        doors[0].Answers(p.Hear("door"), Spin(doors[0], 25), Say(doors[0], "A wall.|一堵墙。"), After(0.9f, Spin(doors[0], 0)));
        doors[1].Answers(p.Hear("door"), Show(ghost), Say(ghost, "I brush my teeth!|我在刷牙！"), After(1.5f, Hide(ghost)));
        doors[2].Answers(p.Hear("door"), Say(doors[2], "The first door again.|又是第一扇门。"));
        // The doors are all decoys. Sheet and doors must have been made before this point, as the
        // behaviour takes their click parts.
        p.Root.With<ClickLevelBehavior2>(level =>
        {
            level.MainItem = sheet.Add<ClickBehavior>();
            level.useTitle = true;
            level.Others = Clicks(doors);
        });
        p.Won(p.Hear("paper flip"), After(0.6f, Feel(rabbit, Mood.Grin), Hop(rabbit), Grow(medal, 1.5f), Say(rabbit, "For you!|给你！")));
    }

    [Question(57, "Put the numbers back on the clock.|把数字放回钟面。", "Which way do the hands run?|指针往哪边走？")]
    private static void MirrorClock(Puzzle p)
    {
        p.In("castle yard");
        p.Border(p.Slab("Glass", 0, 0.6f, 6.8f, 6, 0xD6F2FF, -6).Untouchable(), 0xFFB01F, 0.34f, -4);
        var clock = p.Clock(0, 0.6f, 5, 12, false).Untouchable();
        // Positive speeds turn the hands counter-clockwise, the clue that the dial is mirrored.
        clock.Transform.Find("minute")!.Object.Add<Turning>().Speed = new(0, 0, 40);
        clock.Transform.Find("hour")!.Object.Add<Turning>().Speed = new(0, 0, 4);
        var cat = p.Toy("cat", 2.7f, -1.5f, 1.1f, 195, -4).Untouchable();
        var places = new[] { ("top", 0f, 2.3f), ("left", -1.7f, 0.6f), ("bottom", 0, -1.1f), ("right", 1.7f, 0.6f) }.ToDictionary(place => place.Item1,
            place => p.Spot(place.Item1, place.Item2, place.Item3, 0.6f, 0.6f));
        Thing Number(string text, float x)
        {
            var number = p.Disc(text, x, -4.2f, 1.1f, 0x7A58D1, 14);
            // A sliced sprite gets its size from Size and not from the scale, so the scale is set
            // to 1 first. The collider needs the same 1.1, or the area to grab would differ from
            // the disc.
            number.Place.Sized(1);
            number.Frame.Style = SpriteStyle.Sliced;
            number.Frame.Size = new(1.1f);
            number.Object.Get<BoxCollider2D>()!.Size = new(1.1f);
            p.Write(number.Place, text, 0, 0, 0.55f, 0xFFFFFF, 15);
            return number;
        }

        cat.Answers(p.Hear("gear break"), Say(cat, "The hands stumbled!|指针绊倒了！"));
        // Mirrored seats: 3 belongs on the left and 9 on the right, while 12 and 6 keep their
        // places.
        p.Seats(cat, (Number("12", -2.6f), places["top"]), (Number("3", -0.9f), places["left"]), (Number("6", 0.9f), places["bottom"]),
            (Number("9", 2.6f), places["right"]));
        p.Won(p.Hear("gong"), Feel(cat, Mood.Grin), Say(cat, "Meow backwards: woem.|喵倒过来念：嗷喵。"));
    }

    [Question(58, "Both pans must weigh nothing, and something must lie on them.|两边都等于零，但盘子上要有东西。", "What pulls upwards?|什么东西往上拉？")]
    private static void Weightless(Puzzle p)
    {
        p.In("harbour");
        var rock = p.Toy("small rock", -2.7f, -4.3f, 1);
        var one = p.Toy("party balloon", -0.9f, -4.1f, 1.3f);
        var two = p.Toy("party balloon", 0.9f, -4.1f, 1.3f);
        var anvil = p.Toy("anvil", 2.7f, -4.4f, 1.2f);
        // Both balloons come from the same toy, so they get names of their own to tell them apart.
        one.Named("left balloon");
        two.Named("right balloon");
        var penguin = p.Toy("penguin", 1.9f, -1.9f, 1, 180, 1).Untouchable();
        anvil.Answers(p.Hear("crash"), Peek(penguin, -0.5f, 4.5f, 1.4f), Say(penguin, "Wheee! Again!|哟嗬！再来一次！"));
        rock.Answers(Squash(rock), Say(rock, "I weigh two balloons.|我有两个气球那么重。"));
        // The only load that comes to zero is the rock with both balloons: 2 - 1 - 1 = 0. The
        // other pan stays empty, and the anvil's 9 cannot be balanced by anything here. Changing a
        // weight may add or remove solutions.
        p.Weigh((rock, 2), (one, -1), (two, -1), (anvil, 9)).Won(p.Hear("magic"), Hop(rock), Say(rock, "I float!|我飘起来了！"));
    }

    [Question(59, "Who is hanging upside down?|谁倒挂着？", "Where is the sky?|天空在哪里？")]
    private static void Bats(Puzzle p)
    {
        p.In("day");
        // The whole picture stands on its head.
        var picture = p.Root.Object.Transform.Find("Backdrop")!;
        // Backdrop, plants, cloud and sun are all turned by 180, so the sky is at the bottom. A
        // bat that looks upright on the screen is therefore the one hanging upside down.
        picture.LocalEuler = new(0, 0, 180);
        picture.LocalPosition = new(0, -0.8f, 0);
        p.Toy("sunflower", -2.5f, 2.6f, 1.6f, 180).Turned(180).Untouchable();
        p.Toy("tulip", 2.5f, 2.8f, 1.2f, 180).Turned(180).Untouchable();
        p.Toy("small cloud", -2.2f, -4, 1.8f, 180).Turned(180).Untouchable();
        p.Toy("sun", 2.3f, -3.9f, 1.7f, 180).Turned(180).Untouchable();
        p.Line(p.Root, "branch", 0x8A5A36, 0.28f, -3, (-3.9f, -0.9f), (3.9f, -0.9f));
        // Index 2 alone keeps angle 0 and is the answer; the other three are turned along with the
        // scene.
        var bats = Enumerable.Range(0, 4).Select(i => p.Toy("bat", -2.7f + i * 1.8f, i == 2 ? 0 : 0, 2, 180).Named($"bat {i + 1}").Turned(i == 2 ? 0 : 180))
            .ToArray();
        // The right bat is skipped, since its acts are in Won. For the others the second spin
        // waits until 1.4, well after the first one of 0.6 has ended, and takes them back.
        foreach (var (number, bat) in bats.Index())
            if (number != 2) bat.Answers(Spin(bat, 0, 180, 0.6f), p.Hear("whoosh 1"), After(0.7f, Say(bat, "I stand quite normally.|我站得好好的。")),
                After(1.4f, Spin(bat, 0, 0, 0.4f)));
        p.Click(bats[2], bats[0], bats[1], bats[3]).Won(Feel(bats[2], Mood.Grin), Hop(bats[2], 0.3f), p.Hear("giggle"), Say(bats[2], "Got me!|被你发现了！"));
    }

    [Question(60, "What does the frog see?|青蛙看见几点？", "Add what is above and what the puddle shows.|把上面的和水里的加起来。")]
    private static void Dice(Puzzle p)
    {
        p.In("jungle");
        Die(-1.6f, 1.2f, 1.7f, 2);
        p.Line(p.Root, "pane", 0x9ADCFF, 0.16f, 4, (-3.2f, 0.2f), (0, 0.2f)).Transform.LocalPosition = new(0, 0, -2);
        var frog = p.Toy("frog", -1.6f, -1.4f, 1.7f, 180).Untouchable();
        // A die and its image in the puddle: above and below.
        foreach (var (x, above, below) in new[] { (1.2f, 1, 6), (2.7f, 3, 4) })
        {
            // Die and reflection add up to seven, 1 + 6 and 3 + 4. The frog's die shows 2 on top,
            // so from below it sees 7 - 2 = 5, the answer expected by Input.
            Die(x, 1.1f, 1.1f, above);
            p.Oval("puddle", x, -0.9f, 1.45f, 1.5f, 0x9ADCFF, -4).Untouchable();
            Die(x, -0.9f, 0.9f, below, 0xD6F2FF);
        }

        p.Input(-3.9f, "5", "five", "五", "cinco");
        p.Root.Object.Get<InputLevelBehavior>()!.Btn_Submit.Object.Add<Joke>().Acts =
            [.. Spin(frog, 30), .. p.Hear("frog"), .. Say(frog, "No, no. I look from below.|不对，我是从下面看的。")];
        p.Won(Feel(frog, Mood.Grin), Hop(frog), p.Hear("frog"), Say(frog, "Always seven together!|加起来总是七！"));

        // Draws a die face from a slab and loose dots. The patterns cover 1 to 4, and any other
        // number falls through to the six dots, so a five would need its own case.
        void Die(float x, float y, float size, int dots, int color = 0xFFFFFF)
        {
            p.Border(p.Slab("die", x, y, size * 0.86f, size * 0.86f, color, 5).Untouchable(), color, size * 0.14f, 5);
            var near = 0;
            // Distance of the outer dots from the centre, in proportion to the die: 0.442 for size
            // 1.7, so the pattern fits large and small dice alike.
            var far = size * 0.26f;
            (float X, float Y)[] places = dots switch
            {
                1 => [(near, near)],
                2 => [(-far, far), (far, -far)],
                3 => [(-far, far), (near, near), (far, -far)],
                4 => [(-far, far), (far, far), (-far, -far), (far, -far)],
                _ => [(-far, far), (far, far), (-far, near), (far, near), (-far, -far), (far, -far)],
            };
            foreach (var place in places) p.Disc("dot", x + place.X, y + place.Y, size * 0.17f, dots == 1 ? 0xE8473F : 0x2E2145, 7).Untouchable();
        }
    }
}
