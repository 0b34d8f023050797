/*
 * Plays the teaser's questions by touches, typing and shaking. Solutions holds a pair of actions
 * for each level, in the order of the levels: the one that solves it and a wrong first try. Solve
 * and Stumble pick the pair and run it on this object, whose moves turn names and places in the
 * world into points of the screen for the GamePlayer. The names in the table must match things in
 * that level, and the pauses between moves let the game go on before the next one.
 */
using KeshPuzzlewick.Scripts.Level;

namespace Client.Games;

/// <summary>Answers the questions as a person does who knows them, and as one who does not.</summary>
public sealed class TeaserPlayer(GamePlayer player)
{
    /// <summary>What solves each question, and what one tries first.</summary>
    public static readonly IReadOnlyList<(Action<TeaserPlayer> Right, Action<TeaserPlayer> Wrong)> Solutions =
    [
        (p => p.Tap("door"), p => p.Tap("key")),
        (p => p.Tap("ice cream", 6), p => p.Tap("umbrella")),
        (p => p.Tap("sun"), p => p.Tap("drum")),
        (p => p.Drag("fan", "Place"), p => p.Tap("socket")),
        (p => p.Tap("6"), p => p.Tap("5")),
        (p => p.DropAndShake("strawberry"), p => p.Drag("fish", "Target")),
        (p => p.Tap("hand"), p => p.Tap("bear")),
        (p => p.Turn(3), p => p.Turn(1)),
        (p => p.Pull("cat", 320), p => p.Tap("ladder")),
        (p => p.Tap("stop sign"), p => p.Tap("raft")),
        (p => p.Tap("big gift"), p => p.Tap("small gift")),
        (p => p.Write("2048"), p => p.Write("1111")),
        (p => p.DragAll(("left egg", "Left eye"), ("right egg", "Right eye"), ("banana", "Mouth")), p => p.Drag("left egg", 0, 0)),
        (p => p.Rub("sponge", 0, -1, 4.2f), p => p.Tap("small cloud")),
        (p => p.Tap("turtle"), p => p.Tap("rocket car")),
        (p => p.DragAll(("elephant", "Home 1"), ("ghost", "Left pan")), p => p.Drag("elephant", "Left pan")),
        (p => p.TapAll("left duck", "right duck", "little tail"), p => p.Tap("frog")),
        (p => p.Drag("curtain", "Aside"), p => p.Tap("switch")),
        (p => p.TapAll("Difference 1", "Difference 2", "Difference 3", "Difference 4", "Difference 5"), p => p.Tap("cottage")),
        (p => p.Drag("hay", "green spot"), p => p.Tap("cow")),
        (p => p.Tap("cave 2"), p => p.Tap("cave 1")),
        (p => p.Drag("air balloon", "Target"), p => p.Drag("pineapple", "Target")),
        (p => p.Pinch(150, 420), p => p.Drag("everybody", 0, -1.4f)),
        (p => p.DragAll(("small bee", "Hive"), ("worm", "Apple"), ("turtle", "Own shell")), p => p.Drag("turtle", "Hive")),
        (p => p.Tap("3"), p => p.Tap("9")),
        (p => p.Drag("sun", "gap"), p => p.Tap("left piece")),
        (p => p.Tap("chocolate", 7), p => p.Tap("hammer")),
        (p => p.TapAll("grass", "plank"), p => p.Tap("plank")),
        (p => p.JoinAll(("penguin", "tracks 1"), ("cat", "tracks 2"), ("butterfly", "tracks 3")), p => p.Drag("penguin", "tracks 3")),
        (p => p.Pinch(100, 680, 2), p => p.Tap("telescope")),
        (p => p.Tap("board"), p => p.Tap("barrel")),
        (p => p.TapAll("candle", "lantern", "light bulb", "moon"), p => p.Tap("owl")),
        (p => p.DropAndShake("bucket"), p => p.Drag("ladder", "Target")),
        (p => p.Tap("goldfish"), p => p.Tap("owl")),
        (p => p.Tap("string"), p => p.Tap("sponge")),
        (p => p.Write(""), p => p.Write("nothing")),
        (p => p.Cut(0), p => p.Cut(1)),
        (p => p.Drag("light", "cat place"), p => p.Drag("light", -2, -1)),
        (p => p.Launch(-1.4f), p => p.Launch(0.7f)),
        (p => p.DragAll(("rabbit", "seat 4"), ("carrot", "seat 1"), ("fox", "seat 2"), ("boulder", "seat 3")), p => p.Drag("rabbit", "seat 2")),
        (p => p.Tap("rod"), p => p.Tap("carrot")),
        (p => p.Turn(2), p => p.Turn(0)),
        (p => p.Drag("cottage", "far hill"), p => p.Tap("rabbit")),
        (p => p.Rub("eraser", 0, 2, 3.6f), p => p.Tap("umbrella")),
        (p => p.Tap("sunflower"), p => p.Tap("fish")),
        (p => p.Tap("4"), p => p.Tap("5")),
        (p => p.Drag("campfire", "Target"), p => p.Drag("iceberg", "Target")),
        (p => p.JoinAll(("chicken", "egg 1"), ("dragon", "egg 2"), ("chef", "egg 3")), p => p.Drag("chicken", "egg 3")),
        (p => p.Tap("stake 3"), p => p.Tap("stake 1")),
        (p => p.Drag("lantern", "hook"), p => p.Tap("ghost")),
        (p => p.Look("coin 1", "coin 2", "coin 3"), p => p.Drag("glass", -1, 0)),
        (p => p.TapAll("left plank", "shelf"), p => p.Tap("shelf")),
        (p => p.Write("4"), p => p.Write("7")),
        (p => p.Pull("tulip", 330), p => p.Tap("watering can")),
        (p => p.TapAll("Difference 1", "Difference 2", "Difference 3"), p => p.Tap("windmill")),
        (p => p.Tap("Paper"), p => p.Tap("door 2")),
        (p => p.DragAll(("12", "top"), ("3", "left"), ("6", "bottom"), ("9", "right")), p => p.Drag("3", "right")),
        (p => p.DragAll(("anvil", "Home 4"), ("small rock", "Left pan"), ("left balloon", "Left pan"), ("right balloon", "Left pan")),
            p => p.Drag("anvil", "Left pan")),
        (p => p.Tap("bat 3"), p => p.Tap("bat 1")),
        (p => p.Write("5"), p => p.Write("2")),
        (p => p.Tap("giraffe"), p => p.Tap("rabbit")),
        (p => p.Tap("nine"), p => p.Tap("last three")),
        (p => p.Drag("bush", -2.4f, 2), p => p.Tap("bone")),
        (p => p.Drag("party balloon", "Target"), p => p.Drag("bucket", "Target")),
        (p => p.Write("12"), p => p.Write("1")),
        (p => p.Tap("ball"), p => p.Tap("cup 2")),
        (p => p.Tap("crown"), p => p.Tap("chest")),
        (p => p.Tap("ice", 6), p => p.Tap("hammer")),
        (p => p.Drag("watering can", "Target"), p => p.Drag("ladder", "Target")),
        (p => p.JoinAll(("butterfly", "before 1"), ("chicken", "before 2"), ("frog", "before 3")), p => p.Drag("butterfly", "before 2")),
        (p => p.Write("8"), p => p.Write("2")),
        (p => p.Tap("match"), p => p.Tap("dynamite")),
        (p => p.DragAll(("tennis ball", "dog"), ("carrot", "rabbit"), ("bone", "dinosaur skull")), p => p.Drag("bone", "dog")),
        (p => p.Tap("chicken"), p => p.Tap("left basket")),
        (p => p.Write("87"), p => p.Write("78")),
        (p => p.Pull("red line", 330), p => p.Tap("campfire")),
        (p => p.TapAll("frog", "elephant", "turtle"), p => p.Tap("house")),
        (p => p.TapAll("Difference 1", "Difference 2", "Difference 3"), p => p.Tap("igloo")),
        (p => p.Drag("ticket", "Target"), p => p.Drag("trampoline", "Target")),
        (p => p.DropAndShake("snow heap"), p => p.Drag("ice cream", "Target")),
        (p => p.Tap("equals"), p => p.Tap("upper line")),
        (p => p.Rub("sponge", 0, -0.8f, 4), p => p.Tap("lucky clover")),
        (p => p.Tap("bucket 2"), p => p.Tap("bucket 1")),
        (p => p.DragAll(("elephant", "place 3"), ("bee", "place 1"), ("cat", "place 2")), p => p.Drag("elephant", "place 1")),
        (p => p.Drag("cat", "Target"), p => p.Drag("mallet", "Target")),
        (p => p.Write("14"), p => p.Write("9")),
        (p => p.Tap("bee"), p => p.Tap("pig")),
        (p => p.Tap("rabbit"), p => p.Tap("fox")),
        (p => p.Tap("1"), p => p.Tap("10")),
        (p => p.Tap("door", 3), p => p.Tap("padlock")),
    ];

    /// <summary>
    /// Levels count from 1 and the list from 0, so level 1 takes the first pair. A level below 1 or
    /// above the number of pairs throws. Putting a pair in the middle of the list shifts the
    /// answers of the levels after it.
    /// </summary>
    public void Solve(int level) => Solutions[level - 1].Right(this);

    public void Stumble(int level) => Solutions[level - 1].Wrong(this);

    /// <summary>Some things take their time to appear.</summary>
    public void Tap(string name, int times = 1)
    {
        player.Until(() => player.World.Find(name) != null, 8, name);
        // The point is taken once, before the first press. With several presses, as in Tap("ice",
        // 6), a thing that moves meanwhile is still pressed where it stood.
        var place = player.PointOf(player.Find(name));
        for (var i = 0; i < times; i++)
        {
            player.Press(place);
            player.Seconds(0.1f);
        }
    }

    /// <summary>
    /// Unlike Tap, this does not wait for the thing or its goal to appear, so both must be there
    /// already. The goal's position is read once, before the drag begins.
    /// </summary>
    public void Drag(string name, string to, float seconds = 0.5f) => player.Drag(player.Find(name), player.Find(to).Position, seconds);

    /// <summary>
    /// Here x and y are a place in the world at depth 0, not dots of the screen as in Pull.
    /// </summary>
    public void Drag(string name, float x, float y, float seconds = 0.5f) => player.Drag(player.Find(name), new Vector3(x, y, 0), seconds);

    public void DragAll(params (string Name, string To)[] ways)
    {
        // The order of the pairs is the order of the moves. Names are looked up only when their
        // turn comes, so a later drag finds things where the earlier ones left them.
        foreach (var (name, to) in ways)
        {
            Drag(name, to);
            // Longer than the pause in JoinAll, as things are moved here and not just joined by
            // lines.
            player.Seconds(1.2f);
        }
    }

    public void TapAll(params string[] names)
    {
        foreach (var name in names)
        {
            // Tap waits for its thing, so a later name may be one that appears only after an
            // earlier tap. The level with "grass" and "plank" taps them in that order.
            Tap(name);
            player.Seconds(0.3f);
        }
    }

    public void Write(string answer)
    {
        // The field has to be tapped before typing, so that the text has somewhere to go, and OK
        // comes last to hand it in.
        Tap("Answer");
        player.World.Device.Worlds.Type(answer);
        player.Seconds(0.1f);
        Tap("OK");
    }

    /// <summary>Lines from one to the other.</summary>
    public void JoinAll(params (string From, string To)[] pairs)
    {
        foreach (var (from, to) in pairs)
        {
            Drag(from, to);
            player.Seconds(0.3f);
        }
    }

    /// <summary>Straight down through the cheese, or beside its middle.</summary>
    public void Cut(float aside) => player.Drag(0.5f, player.PointOf(new Vector3(aside, 0.4f, 0)), player.PointOf(new Vector3(aside, -5.2f, 0)));

    /// <summary>Holds the lens over each of them, and lets it go there.</summary>
    public void Look(params string[] names)
    {
        foreach (var name in names)
        {
            // Its middle is lower than the lens.
            Drag("glass", player.Find(name).Position.X, player.Find(name).Position.Y - 0.5f);
            player.Seconds(0.3f);
        }
    }

    /// <summary>Sends the rocket off when the moon passes a place on its way to the right.</summary>
    public void Launch(float place)
    {
        var moon = player.Find("moon");
        // Starts far to the right, so that the first reading is not taken for a move to the right.
        var before = 9f;
        player.Until(() =>
        {
            var now = moon.Position.X;
            var last = before;
            before = now;
            // The moon must have moved right since the last check and be within 0.15 of the place.
            // For -1.4 that is between -1.55 and -1.25. On its way back to the left it passes the
            // same places, but there now is smaller than last.
            return now > last && MathF.Abs(now - place) < 0.15f;
        }, 20, "the moon");
        Tap("space rocket");
    }

    /// <summary>To and fro over a square.</summary>
    public void Rub(string name, float x, float y, float width)
    {
        // Counts the gaps, not the lines: row runs from 0 to 9, which makes ten lines.
        const int rows = 9;
        // The path begins on the thing itself, so that the drag takes hold of it before it goes to
        // the square.
        var way = new List<Vector2> { player.PointOf(player.Find(name)) };
        for (var row = 0; row <= rows; row++)
            foreach (var side in row % 2 == 0 ? new[] { -1, 1 } : [1, -1])
                way.Add(player.PointOf(new Vector3(x + side * width / 2, y + width * (row / (float)rows - 0.5f), 0)));
        // The whole way of 21 points takes 8.1 seconds, whatever the width.
        player.Drag(rows * 0.9f, [.. way]);
    }

    /// <summary>Upwards, in dots of the screen.</summary>
    public void Pull(string name, float dots)
    {
        var from = player.PointOf(player.Find(name));
        // Adding to Y goes up on the screen. Only the end is worked out from the start, so the
        // sideways place stays the same.
        player.Drag(0.6f, from, from + new Vector2(0, dots));
    }

    /// <summary>
    /// Puts the thing on "Target", lets it settle there and then shakes the device sideways for 0.3
    /// seconds.
    /// </summary>
    public void DropAndShake(string name)
    {
        Drag(name, "Target");
        player.Seconds(1.2f);
        player.World.Input.Acceleration = new(2.2f, -1, 0);
        player.Seconds(0.3f);
        // Back to a plain downward pull, or the device would go on being shaken. The two seconds
        // after it leave time for what the shake sets off.
        player.World.Input.Acceleration = new(0, -1, 0);
        player.Seconds(2);
    }

    /// <summary>Turns the cards until that one is on top, and asks.</summary>
    public void Turn(int card)
    {
        // A fixed place in the world, so the stack is pressed there whichever card is on top.
        var stack = player.PointOf(new Vector3(1.9f, -0.6f, 0));
        // Looks before each press, so nothing is pressed if the card is already on top. The card
        // must be an index that comes up in the stack, since nothing else ends the loop.
        while (player.Find<MatchLevelBehavior0>().TopIndex != card)
        {
            player.Press(stack);
            player.Seconds(0.6f);
        }

        Tap("Ask");
    }

    /// <summary>Two fingers, from near each other to far apart or the other way.</summary>
    public void Pinch(float from, float to, int times = 1)
    {
        // Does all rounds but the last, which follows below. With times 2 it calls itself once and
        // then goes on, which makes two pinches.
        for (; times > 1; times--) Pinch(from, to);
        var screen = player.World.Device.Worlds;
        var middle = player.World.Device.ScreenSize / 2;
        // Both distances are between the fingers, so each finger stands half of it from the
        // middle. A pinch from 150 to 420 starts at 75 and ends at 210 on either side.
        screen.PointerDown(middle - new Vector2(from / 2, 0));
        screen.PointerDown(middle + new Vector2(from / 2, 0), 1);
        player.Seconds(0.05f);
        // Begins at 1, as the fingers were put down where step 0 would be. Thirty steps of a
        // sixtieth make half a second, and step 30 reaches the full distance, where the fingers
        // are then lifted.
        for (var step = 1; step <= 30; step++)
        {
            var half = new Vector2(float.Lerp(from, to, step / 30f) / 2, 0);
            screen.PointerMove(middle - half);
            screen.PointerMove(middle + half, 1);
            player.Seconds(1 / 60f);
        }

        screen.PointerUp(middle - new Vector2(to / 2, 0));
        screen.PointerUp(middle + new Vector2(to / 2, 0), 1);
        player.Seconds(0.05f);
    }
}
