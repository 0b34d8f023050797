/*
 * Builds the scenes of ten questions, one static method for each, with the number, title and hint
 * held in its attribute. A method sets the backdrop, places toys, hangs jokes on them, adds the
 * rule that decides the question, and gives Won the acts of the last scene. Jokes refer to things
 * directly, so a thing must be placed before the first joke that names it. Go and Grow also read
 * its depth or scale while the scene is being built, so later changes to those do not reach the
 * act. Bites, Bitten and Cards do the longer work for single questions.
 */
using KeshPuzzlewick.Scripts;
using KeshPuzzlewick.Scripts.Level;

namespace Content.TeaserGame;

using static Puzzle;

/// <summary>The questions, in the order of play. Each wrong touch tells a little.</summary>
internal static partial class Questions
{
    /// <summary>Texts that stand on things.</summary>
    public static readonly (string Key, string Text)[] Sayings =
    [
        ("duck 1", "Quack!|嘎！"), ("duck 2", "Quack!|嘎！"), ("duck 3", "Blub.|咕噜。"),
        ("night 1", "Good night.|晚安。"), ("night 2", "Sleep well.|好梦。"), ("night 3", "One more page?|再看一页？"), ("night 4", "Me too?|我也要？"),
    ];

    [Question(1, "Open the door.|打开这扇门。", "Have you tried the door itself?|你推过门了吗？")]
    private static void Door(Puzzle p)
    {
        p.In("playroom");
        var door = p.Toy("door", 0, -1.6f, 5, 180);
        var padlock = p.Toy("padlock", 2.7f, -0.4f, 1.5f, 180);
        // The five keys hang at x -3, -1.5, 0, 1.5 and 3. ToArray matters: the keys are walked
        // twice, for their jokes and for Click, and a lazy sequence would place a new set each
        // time.
        var keys = Enumerable.Range(0, 5).Select(i => p.Toy("key", -3 + i * 1.5f, 2.2f, 0.9f, 180)).ToArray();
        // A key makes the padlock giggle first. The shift of 0.7 seconds lets that be seen before
        // it drops from -0.4 to -4.2, with its x unchanged.
        foreach (var key in keys)
            key.Answers(Hop(key, 0.3f), p.Hear("giggle"), Shiver(padlock), Say(padlock, "Hee hee! That tickles.|嘻嘻！好痒。"),
                After(0.7f, p.Hear("unlock"), Go(padlock, 2.7f, -4.2f)));
        padlock.Answers(Shiver(padlock), Say(padlock, "I only hang here.|我只是挂在这儿。"));
        p.Click(door, [.. keys, padlock]).Won(Spin(door, -60, 0, 1), p.Hear("creak"), After(0.6f, Say(padlock, "It was never locked.|它从来没锁过。")));
    }

    [Question(2, "The ice cream is melting. Save it!|冰淇淋要化了，快救救它！", "Where is an ice cream best off?|冰淇淋待在哪里最幸福？")]
    private static void IceCream(Puzzle p)
    {
        p.In("day");
        var sun = p.Toy("sun", 2.3f, 2.6f, 1.9f, 180);
        var umbrella = p.Toy("umbrella", -2.6f, -2.4f, 2.2f);
        var igloo = p.Toy("igloo", 2.5f, -1.1f, 1.9f, 190, 2);
        // Sits before the igloo, which is 2 further back, but lets fingers through, so the touch
        // reaches the igloo that reveals it.
        var penguin = p.Toy("penguin", 2.5f, -1.2f, 1.1f, 190).Untouchable().Hidden();
        umbrella.Answers(Peek(umbrella, 2, 1.6f, 1.2f), After(0.4f, Peek(sun, -1.2f, -0.6f, 1), Say(sun, "Peekaboo!|我在这儿！"), p.Hear("whistle")));
        igloo.Answers(Show(penguin), Hop(penguin), Say(penguin, "Zzz... do not disturb.|呼……请勿打扰。"), p.Hear("snore"));
        sun.Answers(Shiver(sun), Say(sun, "I cannot help it.|我也没办法。"));
        // Five bites make six pictures, the whole one and five eaten ones.
        Bites(p, 0, -2.4f, 3, ["portraits/ice cream"], 5, "bite");
        p.Root.With<EatLevelBehavior0>(level => level.Others = Clicks(sun, umbrella, igloo));
        p.Won(Say(umbrella, "Safe in the belly!|进肚子里最安全！"), p.Hear("burp"));
    }

    [Question(3, "Wake the owl.|叫醒猫头鹰。", "When does she get up?|她平时什么时候起床？")]
    private static void Owl(Puzzle p)
    {
        p.In("jungle");
        // Stands 3 behind and takes no touches, so the owl in front of it can be tapped.
        p.Toy("oak", 0, -0.5f, 5.6f, 180, 3).Untouchable();
        var owl = p.Toy("owl", 0.1f, 0.3f, 1.5f, 180).Feels(Mood.Sleepy);
        var sun = p.Toy("sun", -2.5f, 2.7f, 1.6f, 180);
        // Waits out of sight: the screen ends about 6.67 above the middle, and this is centred at
        // 8.5. Won brings it down to 2.6 while the sun sinks to -8, past the lower edge.
        var moon = p.Toy("moon", 2.5f, 8.5f, 1.6f, 180).Untouchable();
        // At 9 by 15 it covers the whole screen, which is 7.5 by about 13.3. The negative order
        // puts it at the back, and the opacity of 0.62 lets the backdrop show through.
        var night = p.Slab("Night", 0, 0, 9, 15, 0x241A60, -40, 0.62f).Untouchable().Hidden();
        var drum = p.Toy("drum", -2.5f, -3.9f, 1.5f);
        var chicken = p.Toy("chicken", 0, -4.1f, 1.4f);
        var bell = p.Toy("bell", 2.5f, -3.9f, 1.4f);
        drum.Answers(Squash(drum), p.Hear("drum roll"), After(0.3f, Hop(chicken, 0.9f), Hop(bell, 0.6f), Say(owl, "Five more minutes...|再睡五分钟……")));
        chicken.Answers(Hop(chicken), p.Hear("chicken"), After(0.4f, Say(owl, "It is day. Hush.|大白天的，嘘。")));
        bell.Answers(Shiver(bell), p.Hear("alarm clock"), After(0.4f, Spin(owl, 30), Say(owl, "Zzz|呼噜")));
        owl.Answers(Shiver(owl), Say(owl, "Not before dark.|天黑再说。"));
        p.Click(sun, drum, chicken, bell, owl)
            .Won(Go(sun, -2.5f, -8, 1), Go(moon, 2.5f, 2.6f, 1), After(0.4f, Show(night)),
            After(0.9f, Feel(owl, Mood.Grin), Say(owl, "Good morning!|早上好！"), p.Hear("owl")));
        // Has to follow Click, which adds the ClickBehavior to the sun. Before that, Get would
        // find none and this line would fail.
        sun.Object.Get<ClickBehavior>()!.CanBePushed = true;
    }

    [Question(4, "Switch on the fan.|打开电风扇。", "If the cord is too short, what else can move?|线不够长，还有什么能动？")]
    private static void Fan(Puzzle p)
    {
        p.In("playroom");
        var socket = p.Toy("socket", 2.6f, -2.5f, 1.3f, 180);
        var fan = p.Toy("fan", -2.2f, -1.6f, 3, 180);
        // A child of the fan, so it travels along when the fan is dragged. The position given here
        // is replaced by the next line.
        var plug = p.Toy("plug", -0.6f, -3.2f, 0.9f, 180, 0, fan.Place).Untouchable();
        // Counted from the fan. With the fan at its start the plug is at (-0.7, -2.5); with the
        // fan on the target spot (1, -1.6) it comes to (2.5, -2.5), right by the socket at (2.6,
        // -2.5). Fan, spot, socket and this offset must be changed together.
        plug.Transform.LocalPosition = new(1.5f, -0.9f, -0.5f);
        // The last point, (1.4, -0.95), ends beside the plug at (1.5, -0.9); move one and the
        // other has to follow.
        p.Line(fan.Place, "Cord", 0x2E2145, 0.1f, 4, (0.2f, -1.3f), (0.45f, -1.45f), (0.75f, -1.45f), (1.05f, -1.25f), (1.4f, -0.95f));
        var place = p.Spot("Place", 1, -1.6f);
        place.Untouchable();
        fan.With<TargetController>(drag => (drag.targetPoses, drag.moveSpeed) = ([place.Transform], 6));
        p.Root.With<DragLevelBehavior1>(level =>
        {
            level.bg_k = socket.Object;
            level.find = plug.Object;
            level.Least = 0.8f;
        });
        p.Won(p.Hear("plug in"), Spin(fan, 0, 0), After(0.2f, p.Hear("fan loop"), Shiver(fan, 1.5f), Say(fan, "Ahhh!|啊——真凉快！")));
    }

    [Question(5, "How many sheep are there?|一共有几只羊？", "Do clouds have feet?|云会长脚吗？")]
    private static void Sheep(Puzzle p)
    {
        p.In("dawn", "dawn");
        // Five sheep in plain view. The sixth is behind a cloud, which makes "6" the answer, at
        // index 2 of the buttons counted from zero.
        foreach (var (x, y) in new[] { (-2.3f, -1.2f), (0.1f, -0.9f), (2.4f, -1.3f), (-1.2f, -2.7f), (1.4f, -2.8f) })
            p.Toy("sheep", x, y, 1.5f, x > 0 ? 150 : 215).Untouchable().Feels(Mood.Sleepy);
        p.Toy("small cloud", -2.3f, 2.6f, 1.6f, 180).Untouchable();
        // Despite its name this is a sheep. The small cloud placed next is larger and stands 1
        // nearer, so it covers most of it until Won lowers the sheep to 1.4.
        var cloud = p.Toy("sheep", 0.3f, 3, 1.45f, 150).Untouchable().Feels(Mood.Sleepy);
        p.Toy("small cloud", 0.3f, 3.05f, 1.7f, 180, -1).Untouchable();
        p.Toy("small cloud", 2.6f, 2.4f, 1.6f, 180).Untouchable();
        p.Buttons(2, -4.7f, "4", "5", "6", "8");
        // Buttons must have run already, as it creates the level and fills this list. The acts are
        // made anew in each round, so no two buttons share one.
        foreach (var button in p.Root.Object.Get<ButtonsLevelBehavior0>()!.buttons)
            button.Object.Add<Joke>().Acts = [.. Say(cloud, "Baa?|咩？"), .. p.Hear("sheep"), .. Hop(cloud, 0.2f)];
        p.Won(Go(cloud, 0.3f, 1.4f), Feel(cloud, Mood.Grin), p.Hear("sheep"));
    }

    [Question(6, "Make strawberry milk.|做一杯草莓牛奶。", "And now stir, with what you hold in your hand.|用你手里的东西搅一搅。")]
    private static void Milk(Puzzle p)
    {
        p.In("kitchen table");
        var milk = p.Toy("milk", 0, -0.8f, 2.6f, 180).Untouchable();
        var cow = p.Toy("cow", 2.6f, 0.9f, 1.8f, 200, 2).Untouchable().Named("SleepingBaby").Feels(Mood.Sleepy);
        var strawberry = p.Toy("strawberry", -2.4f, -4, 1.1f);
        var carrot = p.Toy("carrot", 0, -4.2f, 1.2f);
        var fish = p.Toy("fish", 2.4f, -4, 1.2f);
        strawberry.Answers(Spin(strawberry, 0, 360), Say(strawberry, "And now? Shake me!|然后呢？摇一摇！"), p.Hear("bubbles"));
        carrot.Answers(Shiver(milk), Say(milk, "That is a salad.|那是沙拉。"));
        fish.Answers(Shiver(milk), Say(milk, "Phew!|好腥！"), p.Hear("fish"));
        // The spot lies over the milk, which takes no touches itself. It asks for 0.5 by 0.5, but
        // its box is widened to 0.75.
        p.Shake(p.Spot("Target", 0, -0.5f), 0, strawberry, carrot, fish);
        p.Won(Feel(cow, Mood.Grin), Hop(cow), Say(cow, "Bravo!|太棒了！"), p.Hear("applause"));
    }

    [Question(7, "One of these is not a toy.|这里有一样不是玩具。", "Who says that the hand is right?|谁说那只手一定对？")]
    private static void Hand(Puzzle p)
    {
        p.In("playroom");
        var toys = new[] { p.Toy("bear", -1.9f, 0.8f, 2.2f), p.Toy("drum", 1.9f, 0.8f, 2), p.Toy("duck", -1.9f, -3, 2), p.Toy("spinning top", 1.9f, -3, 2.1f) };
        var hand = p.Picture("skin/icon/hand", -1, -0.2f, 1.3f, 30);
        hand.Frame.Color = Color.White;
        // The hand, which is the answer, always moves on to the toy after the touched one, and the
        // remainder leads from the last back to the first. Touching the duck, number 2, picks the
        // spinning top at (1.9, -3) and sends the hand to (2.8, -3.9), below and to its right.
        foreach (var (number, toy) in toys.Index())
        {
            var next = toys[(number + 1) % 4].Transform.LocalPosition;
            toy.Answers(Hop(toy), p.Hear("laugh"), Say(toy, "Me? Of course I am!|我？我当然是！"), After(0.6f, Go(hand, next.X + 0.9f, next.Y - 0.9f)));
        }

        p.Click(hand, toys).Won(Spin(hand, 0, 360), Grow(hand, 1.3f), p.Hear("magic"));
    }

    [Question(8, "The cactus would like a hug.|仙人掌想要一个拥抱。", "Who does not mind thorns?|谁不怕刺？")]
    private static void Cactus(Puzzle p)
    {
        p.In("desert", "desert");
        var cactus = p.Toy("cactus", -1.8f, -0.9f, 3.6f, 180).Untouchable();
        // The match is index 3, the knight, so only the first three cards get a joke for a wrong
        // answer.
        var cards = Cards(p, 3, "party balloon", "bear", "penguin", "knight");
        // The card is hidden as the balloon pops and must be shown again a second later, or it
        // would be missing from the stack.
        cards[0].Answers(Hide(cards[0]), p.Hear("balloon pop"), Say(cactus, "Oh. It is gone.|啊，没了。"), After(1, Show(cards[0])));
        cards[1].Answers(Shiver(cards[1]), p.Hear("hurt"), Say(cards[1], "Ouch. Thank you.|哎哟，谢谢。"));
        cards[2].Answers(Shiver(cards[2]), p.Hear("penguin"), Say(cards[2], "Too hot, too sharp!|又热又扎！"));
        var flower = p.Toy("daisy", -1.8f, 1.3f, 1.1f, 180, -1).Untouchable().Hidden();
        p.Won(Squash(cactus), Feel(cactus, Mood.Grin), After(0.5f, Show(flower), Squash(flower), p.Hear("tree bloom")));
    }

    [Question(9, "The cat cannot reach the fish.|猫咪够不着鱼。", "How long is a cat?|一只猫有多长？")]
    private static void Cat(Puzzle p)
    {
        p.In("kitchen table");
        p.Line(p.Root, "Shelf", 0xB07A45, 0.3f, -3, (-0.3f, 1.05f), (2.7f, 1.05f));
        var dish = p.Toy("fish dish", 1.2f, 1.75f, 1.6f).Untouchable();
        var ladder = p.Toy("ladder", -2.7f, -2.2f, 3.6f, 180);
        var snake = p.Toy("snake", -2.7f, -0.2f, 1.2f, 180, -1).Untouchable().Hidden();
        ladder.Answers(Show(snake), Hop(snake, 0.2f), p.Hear("snake"), Say(snake, "Taken.|有人了。"));
        var cat = p.Toy("cat", 1.2f, -3.4f, 2, 180);
        p.Murmur(ladder);
        // The rule sits on the cat itself here, not on the root.
        cat.With<DragToStrech>(stretch => stretch.maxStrech = 2.9f);
        p.Won(Feel(cat, Mood.Grin), p.Hear("cat"), After(0.3f, Hide(dish), p.Hear("munch")));
    }

    [Question(10, "Help the rabbit across the river.|帮兔子过河。", "How long is the post?|那根杆子有多长？")]
    private static void River(Puzzle p)
    {
        p.In("day");
        // The name matters: "Water" is among the names that get a strip of foam along the upper
        // edge. The river reaches from x -1.3 to 2.1.
        p.Slab("Water", 0.4f, -5, 3.4f, 8, 0x6FC4FF, -3).Untouchable();
        var post = p.Toy("stop sign", -1.9f, -0.4f, 3.4f, 180);
        // Both rabbits are children of the post, so their positions count from it: (-1, -1) from
        // the post at (-1.9, -0.4) is (-2.9, -1.4) on the screen.
        var still = p.Toy("rabbit", -2.9f, -1.4f, 1.6f, 150, 0, post.Place).Untouchable().Named("StaticRabbit");
        still.Transform.LocalPosition = new(-1, -1, 0);
        var walker = p.Toy("rabbit", 0, 0, 1.6f, 150, 0, post.Place).Untouchable().Named("MovingRabbit").Hidden();
        var raft = p.Toy("raft", 0.4f, -3.9f, 1.7f);
        var frog = p.Toy("frog", 0.4f, -3.2f, 0.9f).Untouchable().Hidden();
        var cannon = p.Toy("cannon", 2.8f, -0.4f, 1.5f);
        // The raft sinks from 0.5 to 1.7 seconds and is back in place by 2.7, so it can be touched
        // again. The frog stays.
        raft.Answers(Show(frog), p.Hear("drain"), Say(frog, "I needed that plug.|这个塞子归我了。"), After(0.5f, Go(raft, 0.4f, -6.6f, 1.2f)),
            After(2.2f, Go(raft, 0.4f, -3.9f)));
        cannon.Answers(Squash(cannon), p.Hear("cannon"), Burst(cannon, "confetti"), After(0.4f, Say(cannon, "Hem. Only confetti.|咳，只有彩带。")));
        // Set up by hand because Click fills in only the main and the other items, while this
        // level also needs RabbitPlace.
        p.Root.With<ClickLevelBehavior3>(level =>
        {
            level.MainItem = post.Add<ClickBehavior>();
            level.OtherItems = Clicks(raft, cannon);
            level.RabbitPlace = new(0.4f, -0.3f, -1);
        });
        // Laid flat and centred at x 0.4, the post of 3.4 spans the river of 3.4 exactly. Change
        // the width of one and the other must match.
        p.Won(Tip(post, -90), Go(post, 0.4f, -1.2f), p.Hear("wood break"), After(0.6f, Go(walker, 2.2f, 0.4f, 1), Feel(walker, Mood.Grin)));
    }

    /// <summary>Something that is eaten bite by bite.</summary>
    private static Thing Bites(Puzzle p, float x, float y, float width, string[] picture, int bites, string sound)
    {
        var food = p.Picture(picture[0], x, y, width);
        var whole = food.Frame.Sprite!;
        // The shares are bite / (bites + 1), so five bites take 1/6 to 5/6 and the last picture
        // still shows a sixth. The float in the divisor keeps this from being whole-number
        // division, which would give 0.
        food.With<ClickChange>(series =>
        {
            series.Sound = sound;
            series.TextureArray = [whole, .. Enumerable.Range(1, bites).Select(bite => Bitten(whole, bite / (bites + 1f)))];
        });
        return food;
    }

    /// <summary>A copy without what was eaten from above, with the marks of teeth.</summary>
    private static Sprite Bitten(Sprite whole, float share)
    {
        var from = whole.Texture!;
        // The pixels are copied because the loop below clears them, and the whole picture is still
        // needed for the first step and for later bites.
        var picture = new Texture(from.Width, from.Height, [.. from.Pixels]);
        var edge = from.Height * (1 - share);
        var bite = from.Width / 5f;
        for (var x = 0; x < from.Width; x++)
        {
            // Five arcs across the width, each up to 0.45 of a bite deep. For 500 by 600 pixels
            // and a share of 1/6, the edge is at 500 and a bite is 100 wide: at x 50 clearing
            // starts at 455, at x 100 at 500. The Max below keeps the first row from falling under
            // 0 when little is left.
            var tooth = MathF.Abs(MathF.Sin(x / bite * MathF.PI)) * bite * 0.45f;
            for (var y = (int)Math.Max(0, edge - tooth); y < from.Height; y++) picture[x, y] = Color.Clear;
        }

        // Same pivot and pixels per unit as the whole, so the food neither jumps nor changes size
        // when the pictures are swapped.
        return new(picture, null, whole.Pivot, whole.PixelsPerUnit);
    }

    /// <summary>A stack of cards and the button that asks.</summary>
    private static Thing[] Cards(Puzzle p, int right, params string[] toys)
    {
        var stack = p.Root;
        var cards = new List<Thing>();
        foreach (var toy in toys)
        {
            // All cards lie on the same spot and let touches through to the one box that the root
            // gets below, of the same size and place.
            var card = p.Card(toy, 1.9f, -0.6f, 2.3f, 3);
            card.Untouchable();
            // Picture sets it far in front by its order; the new position brings it to just before
            // its own card.
            p.Picture($"portraits/{toy}", 0, 0, 2, 1, card.Place).Untouchable().Transform.LocalPosition = new(0, 0, -0.15f);
            cards.Add(card);
        }

        var canvas = p.Canvas();
        var button = stack.Widgets.Button(canvas, "", Tone.Marigold, new(150, 104), 40, "heart");
        // In canvas units, from the left and the top. The middle is (542, 972), which is (542 -
        // 360) / 96 = 1.9 across and (640 - 972) / 96 = -3.5 up: centred under the stack.
        button.Rectangle.At(467, 920, 150, 104);
        button.Object.Name = "Ask";
        stack.Box2D(new(2.3f, 3), new(1.9f, -0.6f, 0)).With<MatchLevelBehavior0>(level =>
        {
            level.Cards = [.. cards.Select(card => card.Frame)];
            // Counts from zero in the order of the toys, the same order in which the cards are
            // returned.
            level.MatchIndex = right;
            button.Clicked.Bound.Add(level, nameof(MatchLevelBehavior0.Match));
        });
        return [.. cards];
    }
}
