/*
 * Builds the whole rope and fish game from code. Entry lays out backdrop, input, looks, strengths
 * and the hidden templates of player and enemy, then makes one hidden level from each entry of
 * RopeMazes.All. Level reads the rows of a maze sign by sign: Dig turns runs of open cells into
 * water, Put sets down what a sign calls for, and Tie strings the ropes. At turns cells into
 * places for all of them. Order matters: the manager takes finished templates, and the first drag
 * is read from a finished level.
 */
using System.Globalization;
using DiviveZeri.ZoraZav;
using DiviveZeri.ZoraZav.Bubble;
using DiviveZeri.ZoraZav.PullRope;

namespace Content.RopefishGame;

/// <summary>A maze of coral, with ropes across its ways.</summary>
public static class RopeFishLevels
{
    private const float Grid = 0.5f;
    /// <summary>
    /// An id joins three tables that must agree: the look in SkeletonAnimDic, the strength row of
    /// the fish table and the box in _detectBoxSizeDic. Common enemies are EnemyId plus their
    /// number, 2001 to 2009 for the nine in Enemies.
    /// </summary>
    private const int PlayerId = 1002;
    private const int EnemyId = 2000;
    private const int BossId = 7000;

    /// <summary>Half of the height that the camera shows. On its way there it becomes that of the usual screen.</summary>
    private const float View = 4.7f, ScreenShare = 0.8f;

    /// <summary>
    /// Half of a picture 1280 pixels high over half its height in units: 640 / 4.7, about 136
    /// pixels for one unit.
    /// </summary>
    private const float PixelsPerUnit = 640 / View;

    /// <summary>The rock round a maze, and how large both may be on the screen; small mazes are shown from nearer.</summary>
    private const float Rim = 0.6f, Widest = 5.1f, Highest = 7;

    /// <summary>The rock is another one for every four mazes: violet, blue, crimson.</summary>
    private static readonly Color[] Depths = [Color.White, new(0.5f, 0.95f, 0.9f), new(1.15f, 0.66f, 0.72f)];

    /// <summary>So long one sees where the fish would go: its rule takes some mazes to learn.</summary>
    private const int LastShown = 6;

    /// <summary>Of the first mazes.</summary>
    private static readonly string[] Hints = ["Drag an end of a rope", "It always swims the longest way", "Hold an end: bubbles show the way"];

    private static readonly string[] Corals = ["brain coral", "anemone", "reef rock", "tube coral", "fan coral", "coral"];

    /// <summary>
    /// The place in this list is the strength: index i gets id 2001 + i and strength i + 1, so the
    /// catfish at index 4 is 2005 with strength 5. Digits in a maze pick from it, so another order
    /// puts other fish into the mazes.
    /// </summary>
    private static readonly (string Toy, float Length)[] Enemies =
    [
        ("parrotfish", 0.70f), ("boxfish", 0.68f), ("sunfish", 0.75f), ("lionfish", 0.80f), ("catfish", 0.93f), ("piranha", 0.88f), ("young pike", 1.00f),
        ("pike", 1.05f), ("great pike", 1.12f),
    ];

    [Scene("divivezeri/zorazav/pullrope.prefab")]
    public static void Entry(Place game)
    {
        Reef.Begin(game, View * ScreenShare, View);
        // Deeper than the others: down here ropes and ways shine.
        foreach (var layer in game.Object.Transform.FindDeep("Backdrop")!.Object.GetAllBelow<SpriteRenderer>(true))
            layer.Sprite = game.SpriteOf($"skin/deep sea/{layer.Object.Name}");
        var label = Reef.AddSigns(game, "shark chief", hasGoal: false);
        var input = game.Touch<PRInputMgr>(made =>
            (made.defaultRope, made.errorRope) = (new() { Width = 0.1f, Color = Color.Rgb(0xFFF0C8) }, new() { Width = 0.1f, Color = Color.Rgb(0xFF5A48) }));
        input.Object.Transform.SetAsFirst();
        AddHints(game);

        var templates = game.Group("Templates").Hidden();
        var looks = game.Group("Looks").Part<FishSuitCache>();
        var shelf = templates.Group("Looks");
        looks.SkeletonAnimDic[PlayerId] = Reef.LongSkin(shelf, "fine brave fish", 0.9f);
        List<string> rows = ["How strong each fish is.", "note,ID,BasicFight", $"-,{PlayerId},2"];
        for (var i = 0; i < Enemies.Length; i++)
        {
            looks.SkeletonAnimDic[EnemyId + i + 1] = Reef.LongSkin(shelf, Enemies[i].Toy, Enemies[i].Length, "fine");
            rows.Add($"-,{EnemyId + i + 1},{i + 1}");
        }

        looks.SkeletonAnimDic[BossId] = Reef.LongSkin(shelf, "shark chief", 1.25f, "fine");
        // The boss has a single row, so all mazes with a boss share this strength, the highest
        // that one of them names.
        rows.Add($"-,{BossId},{RopeMazes.All.Max(maze => maze.Boss)}");

        game.Group("Tables").With<PRConfigMgr>(tables =>
        {
            tables.LevelCfgTextRefer = Reef.LevelTable(17, RopeMazes.All.Select(_ => 1f));
            tables.FishCfgTextRefer = new(new TextAsset(string.Join('\n', rows)), "fish");
        });

        // Player and enemy come from the same Fish. Only the player also gets a trigger for items
        // and a solid ball on a layer of its own.
        var player = Fish(templates.Group("Player").Hidden(), label).With<PRMoveFollowPath>();
        player.Group("Items").Hidden().With<BoxCollider2D>(box => box.IsTrigger = true).With<DetectItem>();
        player.Group("Solid").With<SphereCollider>(ball => ball.Radius = 0.22f).Object.Layer = ZoraZavString.FD_PullRope_Player;
        var enemy = Fish(templates.Group("Enemy").Hidden(), label);
        var hint = game.Picture("skin/hint/point", 0, 0, 116, 96).Hidden();
        var family = Family(game);
        var bubbles = game.Group("Way of the fish").At(0, 0, 0.2f).Part<WayBubbles>(way =>
            way.Bubble = game.Flat("skin/effect/bubble", 5).Sized(0.34f).Hidden().Part<SpriteRenderer>());
        game.Group("Game").With<PRGameMgr>(manager =>
        {
            manager.family = family;
            manager.way = bubbles;
            manager.TutGo = hint.Object;
            manager.ScaleOutSize = new(1.4f);
            manager.playerGo = player.Object.Get<PRBaseFish>();
            manager.enemyGo = enemy.Object.Get<PRBaseFish>();
        });

        var levels = game.Group("Levels").With<PRLevelMgr>();
        for (var i = 0; i < RopeMazes.All.Length; i++)
        {
            var level = Level(levels.Group($"Template {i + 1}").Hidden(), i + 1, RopeMazes.All[i]);
            // Keys begin at 1, like levelIndex, while RopeMazes.All is counted from 0.
            levels.With<PRLevelMgr>(manager => manager.levels[i + 1] = level);
        }

        // Only after the loop, since it reads solution, middle and closeUp of the first level.
        ShowFirstDrag(hint, levels.Object.GetBelow<PRLevel>(true)!);
    }

    /// <summary>They wait in the open water for whoever gets out.</summary>
    private static SceneObject Family(Place game)
    {
        var family = game.Group("Family").Hidden();
        // Those on the left are turned to 158 and those on the right to 202, each 22 off 180, so
        // the two sides mirror each other.
        foreach (var (x, y, size) in new[] { (-1.45f, -0.75f, 1.15f), (1.4f, -0.95f, 1.3f), (-1.25f, 1.2f, 0.95f), (1.35f, 1.05f, 1.05f) })
            family.Put("toys/fine small fry").At(x, y, 0).Turned(x < 0 ? 158 : 202).Sized(size).Plays("paddle").Feels(Mood.Grin);
        return family.Object;
    }

    private static void AddHints(Place game)
    {
        var pill = game.HintPill(130, 1125, 460).Hidden().With<CanvasGroup>();
        pill.Label("", 60, 4, 386, 52, 28).With<Text>(text => text.Color = Color.White);
        pill.With<PRTutPanel>(panel => panel.currentCanvasGroup = pill.Object.Get<CanvasGroup>());
        game.Object.GetBelow<UIMgr>(true)!.PrTutPanel = pill.Object.Get<PRTutPanel>();
    }

    /// <summary>A hand goes where a finger should.</summary>
    private static void ShowFirstDrag(Place hint, PRLevel level)
    {
        var from = Seen(level.solution[0]);
        var to = Seen(level.solution[1]);
        ((Rectangle)hint.Object.Transform).At(from.X - 30, from.Y - 10, 116, 96);
        // Seen counts y downwards, so the difference is flipped back to point upwards for the
        // hand.
        hint.With<GuideHand>(hand => hand.Way = (to - from) * new Vector2(1, -1));

        // From a place in the maze to pixels from the upper left corner of a 720 by 1280 picture.
        // The middle of the level lands on (360, 640); at closeUp 1, a place one unit right of it
        // and one above lands near (496, 504).
        Vector2 Seen(Vector2 place) =>
            new Vector2(360, 640) + (place - level.middle!.Transform.Position.AsVector2()) * level.closeUp * new Vector2(PixelsPerUnit, -PixelsPerUnit);
    }

    private static Place Fish(Place fish, BubbleFightFollow label)
    {
        fish.Zone2D(new(0.4f, 0.3f));
        fish.Group("Notices").Hidden().With<BoxCollider2D>(box => box.IsTrigger = true).With<PRDetectFish>();
        return fish.With<PRBaseFish>(made =>
        {
            made.fightGo = label;
            foreach (var id in Enumerable.Range(EnemyId + 1, Enemies.Length).Append(PlayerId).Append(BossId))
                made._detectBoxSizeDic[id] = new(new(0.6f, 0.45f), Vector2.Zero);
        });
    }

    private static PRLevel Level(Place place, int number, RopeMaze maze)
    {
        var level = place.Part<PRLevel>();
        level.levelIndex = number;
        // Later one has to know how it thinks.
        level.showsWay = number <= LastShown;
        level.enemyGroup = place.Group("Enemies").Object.Transform;
        level.PathFinder = place.With<PRPathFinder>().Object.Get<PRPathFinder>();
        level.solution = Drags(maze.Way);
        level.mistake = Drags(maze.Mistake);
        // Measured between the middles of the outer cells: 9 columns are 8 steps, or 4 units. The
        // first row speaks for all, and a shorter one would make row[column] throw when the
        // columns are dug.
        var width = (maze.Rows[0].Length - 1) * Grid;
        var height = (maze.Rows.Length - 1) * Grid;
        level.middle = place.Group("Middle").At(width / 2, -height / 2 + 0.25f, 0).Object;
        // The tighter of the two fits decides, kept between 1 and 1.45. A maze 3 by 3 units gives
        // 5.1 / 3.6 = 1.42 across and 7 / 3.6 = 1.94 down, so 1.42; one of 2 by 2 would give 1.96
        // and is held at 1.45.
        level.closeUp = Math.Clamp(MathF.Min(Widest / (width + Rim), Highest / (height + Rim)), 1, 1.45f);
        place.Group("Water").At(width / 2, -height / 2, 2).Box(new(20, 20, 0.1f)).Object.Layer = ZoraZavString.FD_PR_Wall_Layer;

        // Mazes 1 to 4 take the first colour, 5 to 8 the second, and from 9 on the last one stays.
        var tint = Depths[Math.Min((number - 1) / 4, Depths.Length - 1)];
        // Put fills this in when it meets '@', so the rows must be read before the Tide takes it.
        // Without that sign it stays null.
        Transform? gate = null;
        AddCliff(place, width, height, tint);
        for (var row = 0; row < maze.Rows.Length; row++) Dig(place, maze.Rows[row], column => At(column, row), tint);
        // Each column is strung together into a line of its own, so Dig can treat it like a row;
        // only the function from index to place differs.
        for (var column = 0; column < maze.Rows[0].Length; column++)
            Dig(place, string.Concat(maze.Rows.Select(row => row[column])), row => At(column, row), tint);

        for (var row = 0; row < maze.Rows.Length; row++)
            for (var column = 0; column < maze.Rows[row].Length; column++) Put(maze.Rows[row][column], column, row);
        // The sign stands in the middle of its rope, and the ends lie one cell to either side. For
        // '/' in column 3, row 2 they are cells (4, 1) and (2, 3), at (2, -0.5) and (1, -1.5). No
        // post is looked for there, so the maze has to have them.
        for (var row = 0; row < maze.Rows.Length; row++)
            for (var column = 0; column < maze.Rows[row].Length; column++)
                if (EndsOf(maze.Rows[row][column]) is { } ends) Tie(place, At(column + ends.X, row + ends.Y), At(column - ends.X, row - ends.Y));
        if (maze.Patrol is { } guard)
        {
            var fish = Fish(At(guard.FromX, guard.FromY), guard.Number, DiviveZeri.ZoraZav.Bubble.FishType.Patrol);
            foreach (var (type, x, y) in new[] { (PatrolPlaceType.Start, guard.FromX, guard.FromY), (PatrolPlaceType.End, guard.ToX, guard.ToY) })
            {
                var end = new SceneObject($"{type}");
                end.Transform.SetParent(fish.Transform, false);
                // Set after the parent, as a place in the world. Set before, it would be kept as a
                // local one and shifted by where the fish is.
                end.Transform.Position = new(At(x, y), 0);
                end.Add<PRPatrolPlace>().PatrolPlaceType = type;
            }
        }

        if (maze.Watcher is { } watcher)
        {
            var eye = Fish(At(watcher.FromX, watcher.FromY), watcher.Number, DiviveZeri.ZoraZav.Bubble.FishType.Hurting);
            var end = At(watcher.ToX, watcher.ToY);
            eye.detectEnd = place.Group("As far as he sees").At(end.X, end.Y, 0).Part<PRPlace>();
        }

        // Time to think, and some for each rope.
        var bar = place.Group("Time").Part<GoalBar>(made => made.Icon = "clock");
        place.With<Tide>(tide =>
        {
            tide.Bar = bar;
            tide.Gate = gate;
            // The solution holds two places for each drag, so a drag is worth 15 seconds: three
            // drags are six places, and 60 + 45 = 105.
            tide.Seconds = 60 + 7.5f * level.solution.Count;
        });
        place.With<GameSigns>(signs =>
        {
            signs.Goal = maze.Boss > 0 ? "Eat the shark" : "Lead the fish out";
            signs.Level = $"{number} · {maze.Name}";
            if (number <= Hints.Length) signs.Hint = Hints[number - 1];
        });
        return level;

        // One sign can do several things. Whatever is not a post, coral, '~' or 'B' gets a path
        // node, so digits, '+', 'a', 'b', '@' and the open ropes are also part of the way. '~' and
        // 'B' are dug as water but get no node.
        void Put(char sign, int column, int row)
        {
            var at = At(column, row);
            if (sign == 'o') level.nodesList.Add(Post(place.Group("Post").At(at.X, at.Y, 0)));
            else if (sign is '#' or '=' or '!') Coral(at, column, row);
            else if (sign is not ('~' or 'B')) place.Group("Way").At(at.X, at.Y, 0).With<PRPathNode>();
            if (sign == 'a') Mark(at, PlaceType.Start);
            if (sign == '@')
            {
                Mark(at, PlaceType.End);
                place.Flat("skin/effect/glow", 1).With<SpriteRenderer>(light => light.Color = Color.Rgb(0xFFE97A)).Sized(0.95f).At(at.X, at.Y, 0.6f);
                gate = place.Disc("shell gate", 0.46f, 2).At(at.X, at.Y, 0.5f).Object.Transform;
            }

            if (sign == 'b') Mark(at, PlaceType.Boss);
            if (sign is >= '1' and <= '9') Fish(at, sign - '0');
            if (sign == 'B') Fish(at, maze.Boss, DiviveZeri.ZoraZav.Bubble.FishType.Boss);
            if (sign == '+') PickUp(at);
        }

        // Within Level this hides the outer Fish, which builds the templates; here only a place
        // with id and type is noted for later. Number 3 becomes 2003, but for a boss the number is
        // left aside and the id is BossId.
        BubblePlaceHolder Fish(Vector2 at, int number, DiviveZeri.ZoraZav.Bubble.FishType type = DiviveZeri.ZoraZav.Bubble.FishType.Enemy)
        {
            var fish = place.Group("Fish").At(at.X, at.Y, 0)
                .Part<BubblePlaceHolder>(fish => (fish.id, fish.Type) = (type == DiviveZeri.ZoraZav.Bubble.FishType.Boss ? BossId : EnemyId + number, type));
            level.enemyPlaceList.Add(fish);
            return fish;
        }

        void PickUp(Vector2 at)
        {
            var item = Reef.PickUp(place, "plus bubble", 0.34f).At(at.X, at.Y, 0).With<CircleCollider2D>(disc => (disc.Radius, disc.IsTrigger) = (0.2f, true));
            Reef.AddNumber(item, 0.3f);
            item.Object.Tag = ZoraZavString.FS_Bubble_AddItem_Tag;
            item.With<BubbleAddItem>(made => (made.type, made.Count) = (AddItemType.Add, maze.Plus));
        }

        void Coral(Vector2 at, int column, int row)
        {
            // Only where there is room.
            if (column % 2 == 1 && row % 2 == 1) place.Disc(Corals[(column * 5 + row * 3) % Corals.Length], 0.36f, 3).At(at.X, at.Y, 1);
        }

        void Mark(Vector2 at, PlaceType type) => level.placesList.Add(place.Group($"{type}").At(at.X, at.Y, 0).Part<PRPlaces>(mark => mark.PlaceType = type));

        // Blank and '>' both just part the posts, so "1,2>3,2 3,4>5,4" becomes four places in one
        // flat list: those at even indices are where a drag begins, the next ones where it ends.
        static List<Vector2> Drags(string way) =>
            [.. way.Split([' ', '>'], StringSplitOptions.RemoveEmptyEntries).Select(post => post.Split(','))
                .Select(post => At(Number(post[0]), Number(post[1])))];

        static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
    }

    /// <summary>The rock fills the picture from a little above the maze down to its end, and much grows on it.</summary>
    private static void AddCliff(Place level, float width, float height, Color tint)
    {
        const float Wide = 10.4f, Foot = 12, Edge = 0.62f;
        // The picture is placed by its middle, so half its height is taken off the upper edge. For
        // a maze 6 high it is 18.62 tall and reaches from 0.62 down to -18.
        level.Flat("skin/cliff/rock", -12, Wide, Edge + height + Foot).At(width / 2, Edge - (Edge + height + Foot) / 2, 1.5f)
            .With<SpriteRenderer>(rock => rock.Color = tint);
        // Counts the rows of lumps below the maze. Odd rows start 0.55 further right, half of the
        // 1.1 between lumps, so the rows are staggered.
        var count = 0;
        var middle = width / 2;
        foreach (var (toy, x, size) in new[]
                 {
                     ("tube coral", -2.35f, 0.44f), ("kelp", -1.8f, 0.62f), ("anemone", -1.2f, 0.3f), ("fan coral", -0.55f, 0.48f), ("starfish", 0.1f, 0.2f),
                     ("brain coral", 0.65f, 0.3f),
                     ("kelp", 1.3f, 0.7f), ("coral", 1.85f, 0.44f), ("anemone", 2.4f, 0.32f),
                 })
            level.Disc(toy, size, -13).At(middle + x, Edge - 0.12f + size * 0.72f, 1.6f);
        // Below the maze, where nobody swims.
        for (var y = -height - 0.75f; y > -height - 5; y -= 0.72f, count++)
            for (var x = count % 2 * 0.55f - 2.9f; x < 3; x += 1.1f)
            {
                // Sizes run from 0.8 to 1.16 in four steps, worked out from row and x, so the rock
                // looks the same each time. The 20 keeps the number above zero where x is
                // negative; a negative remainder would make lumps smaller than meant.
                level.Flat("skin/cliff/lump", -11).Sized(0.8f + (count * 3 + (int)(x * 5 + 20)) % 4 * 0.12f).At(middle + x, y, 1.4f)
                    .With<SpriteRenderer>(rock => rock.Color = tint);
                if ((count + (int)(x * 3 + 20)) % 3 == 0)
                    level.Disc(Corals[(count * 2 + (int)(x + 5)) % Corals.Length], 0.3f, -10).At(middle + x, y + 0.16f, 1.3f);
            }
    }

    /// <summary>The ways through the rock, straight from end to end.</summary>
    private static void Dig(Place level, string line, Func<int, Vector2> place, Color tint)
    {
        // Posts, rock and the ropes '=' and '!' end a run; the ropes '-' and '|' do not, so water
        // goes on beneath them.
        for (var from = 0; from < line.Length; from++)
        {
            var to = from;
            while (to < line.Length && line[to] is not ('o' or '#' or '=' or '!')) to++;
            // A single open cell is no line in this direction. It shows only if the pass in the
            // other direction finds a neighbour for it.
            if (to - from > 1)
            {
                // From wide and low to narrow and high, so each stroke leaves a rim of the one
                // before. All ways share these orders: where two cross, the water of one covers
                // the edge of the other and they open into each other. Only the two edges take the
                // tint of the rock.
                Draw(0.92f, Edge(0x8D7FEC), -7);
                Draw(0.84f, Edge(0x34368E), -6);
                Draw(0.74f, Color.Rgb(0x3AAAE8), -5);
                Draw(0.66f, Color.Rgb(0x4DBDF1), -4);
                Draw(0.54f, Color.Rgb(0x5FCBF8), -3);
                Draw(0.38f, Color.Rgb(0x70D6FD), -2);
            }

            // Goes on at the sign that ended the run, after the loop's own step. At such a sign to
            // equals from, and without Max the loop would step back and meet it again forever.
            from = Math.Max(from, to - 1);

            // Lines end in dots: large round ends need more corners than a line has.
            Color Edge(int color) => Color.Rgb(color) * tint;

            void Draw(float width, Color color, int order)
            {
                var first = new Vector3(place(from), 0.9f);
                var last = new Vector3(place(to - 1), 0.9f);
                level.Group("Way").With<LineRenderer>(way =>
                {
                    way.Points = [first, last];
                    way.Look = new() { Width = width, Color = color };
                    way.Order = order;
                });
                foreach (var end in new[] { first, last })
                    level.Flat("skin/cliff/dot", order).Sized(width).With<SpriteRenderer>(dot => dot.Color = color).At(end.X, end.Y, end.Z);
            }
        }
    }

    /// <summary>
    /// Rows count downwards while y grows upwards, hence the minus: column 4, row 3 is at (2,
    /// -1.5).
    /// </summary>
    private static Vector2 At(int column, int row) => new(column * Grid, -row * Grid);

    /// <summary>From the sign of a rope to one of its posts; the other is opposite.</summary>
    private static (int X, int Y)? EndsOf(char sign) => sign switch
    {
        '-' or '=' => (1, 0),
        '|' or '!' => (0, 1),
        '/' => (1, -1),
        '\\' => (1, 1),
        _ => null,
    };

    private static PRSingleNode Post(Place post)
    {
        post.Object.Layer = ZoraZavString.FD_PR_Node_Layer;
        var picture = post.Disc("mooring", 0.19f, 6).Object.Get<SpriteRenderer>();
        var glow = post.Flat("skin/effect/glow", 5).With<SpriteRenderer>(light => light.Color = Color.Rgb(0xFFE97A)).Sized(0.55f).Hidden().Object;
        // The box to hit is much larger than the picture. The two posts of a level or upright rope
        // are 1 apart, so boxes 0.7 wide leave a gap between them.
        return post.Box(new(0.7f, 0.7f, 0.2f)).Part<PRSingleNode>(node => (node._spriteRenderer, node.glow) = (picture, glow));
    }

    private static void Tie(Place level, Vector2 from, Vector2 to)
    {
        var rope = level.Group("Rope").With<LineRenderer>(line => (line.Look, line.Order) = (new() { Width = 0.1f, Color = Color.Rgb(0xFFF0C8) }, 8));
        var one = End(from);
        var other = End(to);
        // Both ends must exist before they can be told of each other, and the rope then follows
        // their two transforms.
        one.otherHandle = other;
        other.otherHandle = one;
        rope.With<PRsimulateRope>(made => (made.startPos, made.EndPos) = (one.Transform, other.Transform));

        PRSingleHandle End(Vector2 at)
        {
            var end = rope.Group("End").At(at.X, at.Y, 0.3f).With<SphereCollider>(ball => ball.Radius = 0.12f);
            end.Object.Layer = ZoraZavString.AS_Enemy_Layer;
            end.Disc("buoy", 0.2f, 9);
            return end.Part<PRSingleHandle>(handle => handle.linkedRope = rope.Object.Get<LineRenderer>());
        }
    }
}
