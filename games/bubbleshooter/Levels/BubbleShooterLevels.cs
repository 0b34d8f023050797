/*
 * Builds what the bubble game loads by path: All pairs each path with a function that makes its
 * content. Field puts together the scene of play and at its end hands the finished parts to
 * mainscript and Tutorial. Catalogue fills a numbered table of item kinds, from which a Ball gets
 * its looks. The order of Powers counts in both of them: it gives the place of a button in Field
 * and the slot of a kind in Catalogue.
 */
using Toys;
using ZiredozEdarazEnter;
using static Toys.Palette;

namespace Content.BubbleshooterGame;

/// <summary>What the bubble shooter asks for: its texts, its kinds of bubbles, its sounds, and the field on which all levels are played.</summary>
public static class BubbleShooterLevels
{
    private const string Home = "divivezeri/ziredozedaraz/";
    private const float View = 7.02f, BallSize = 0.67f, CannonFoot = -4.9f;

    /// <summary>By their numbers in the level texts.</summary>
    private static readonly string[] Colors = ["royal", "pine", "cherry", "violet", "lemon", "rose"];

    /// <summary>
    /// The order is part of the data: FIRE, at 0, gets the button at 1030 and item slot 21, while
    /// TRIPLE, at 3, gets the button at 760 and slot 24. Slots 21 to 30 leave room for ten before
    /// the iced bubbles begin at 31.
    /// </summary>
    private static readonly (Powerups Power, string Toy, string Effect)[] Powers =
        [(Powerups.FIRE, "fuse bubble", "explosion"), (Powerups.GROW, "arrow bubble", "leaves"), (Powerups.WATER, "bolt bubble", "splash"),
            (Powerups.TRIPLE, "popper bubble", "burst")];

    /// <summary>
    /// All of these signs stand at one spot, so the lists of levels must not share a number.
    /// </summary>
    private static readonly (BoostType Type, string Toy, int[] Levels)[] Gifts =
        [(BoostType.AimBoost, "telescope", [10, 20]), (BoostType.ColorBallBoost, "rainbow bubble", [13, 24]),
            (BoostType.ExtraSwitchBallsBoost, "cherry bubble", [17, 29])];

    /// <summary>
    /// Field splits these pairs into two lists that Tutorial gets side by side, so a level and its
    /// words belong together by position only. Levels without a hint, such as 9, are simply left
    /// out.
    /// </summary>
    private static readonly (int Level, string Words)[] Hints =
    [
        (1, "Aim and let go"), (2, "Shoot off the wall"), (3, "Cut what holds them"), (4, "Tap the next one to swap"), (5, "Two threads hold one cub"),
        (6, "What hangs below falls too"),
        (7, "Swap to save a colour"), (8, "The nose, not the tail"), (11, "Hit the fuse: it blows up"), (15, "Look for the thin thread"),
        (17, "Bolts clear a whole row"), (26, "Stones fall, too"),
        (31, "Clear the whole top row"), (32, "Each shot turns the wheel"), (41, "Aim at what holds the others"),
    ];

    /// <summary>
    /// The position gives the number in the path: the first place becomes background1, the third
    /// background3. Insert a place in the middle and the later ones change their numbers.
    /// </summary>
    private static readonly (string Mood, Action<ToyBuilder> Border)[] Places = [("jungle", Branch), ("harbour", Crane), ("night garden", Lanterns)];

    /// <summary>
    /// Files count from 1, honeycombs from 0. When the levels outnumber the honeycombs, the
    /// remainder starts them again: with 30 honeycombs, 31.txt would hold the first one.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> All() =>
    [
        .. Enumerable.Range(0, ZiredozEdarazEnter.ZiredozEdarazEnter.levelcount)
            .Select(i => new Parcel($"{Home}csv/{i + 1}.txt", _ => [new TextAsset(Honeycombs.All[i % Honeycombs.All.Length].Text)])),
        Parcel.Of(Home + "prefabs/playfield.prefab", Field), Parcel.Of(Home + "prefabs/leveleditorbase.prefab", Catalogue),
        Parcel.Of(Home + "prefabs/canvasmenu.prefab", Menu), Parcel.Of(Home + "prefabs/music.prefab", music => music.Song("lazy afternoon")),
        Parcel.Of(Home + "prefabs/soundbase.prefab", Sounds),
        Parcel.Of(Home + "prefabs/targetstar.prefab", star => star.Put("toys/star").Turned(180).Sized(0.5f)),
        .. Places.Select((place, i) => Parcel.Of($"{Home}prefabs/background{i + 1}.prefab", root =>
        {
            root.Backdrop(place.Mood);
            root.Group("Light").Light(place.Mood);
            root.Group("TopBorder").Sculpt("Border", place.Border).At(0, 5.35f, 1);
        })),
    ];

    /// <summary>
    /// Parts come first and the components that refer to them last, because mainscript and Tutorial
    /// take objects that must already exist.
    /// </summary>
    private static void Field(Place root)
    {
        root.FlatCamera(View);
        root.Signs("");
        root.With<Background>();
        // One hand serves two: DrawLine moves it as its teacher, and Tutorial holds it as its
        // picture.
        var hand = root.Flat("skin/hint/grab", 60).At(3, -2.1f, -6);
        var meshes = root.Group("-Meshes");
        // The pattern for bubbles, which the creator gets as ball_hd. Its Ball component starts
        // switched off, because a bubble only needs updates in flight: StartBall switches it on
        // and StopBall off again.
        var ball = root.Group("Ball").Sized(BallSize).With<Ball>(made => made.Enabled = false).Hidden();
        root.Group("Creator").At(-3.515f, 4.95f, 0).With<creatorBall>(creator => (creator.Meshes, creator.ball_hd) = (meshes.Object.Transform, ball.Object));

        var cannon = root.Put("toys/bubble cannon").At(0, CannonFoot - 0.46f, -1).Turned(180).Sized(1.15f);
        // The model must have a part of this name; without it the next line fails on null.
        var barrel = cannon.Object.Transform.FindDeep("barrel")!;
        // This turn of 180 makes up for that of the cannon, so a bubble in the muzzle faces the
        // front again. The distance of 1.8 at the cannon's scale of 1.15 comes to 2.07, where
        // BubbleThinker starts its traces; change them together.
        var muzzle = root.Of(barrel.Object).Group("boxCatapult").At(0, 1.8f, 0.3f).Turned(180);
        var arrows = root.Group("Arrows").At(0, -2.4f, -3).Hidden();
        foreach (var side in new[] { -1, 1 }) arrows.Flat("skin/icon/next", 40).At(side * 1.5f, 0, 0).Turned(0, 0, side < 0 ? 150 : 30).Sized(2.4f);
        var next = root.Group("boxSecond").At(-1.8f, -4.65f, -3.2f);
        var last = root.Group("boxFirst").At(-2.5f, -5.1f, -3.4f);

        // BubbleshooterPage finds her by the name Bearnadette, and finds nobody if it is changed
        // here alone.
        var mother = root.Put("close/bearnadette").At(-2.95f, -5.75f, -2).Turned(165).Sized(1.3f).Knows("point", "cheer", "run").Feels(Engine.Mood.Smile)
            .With<Bearnadette>().Named("Bearnadette");
        mother.Object.Transform.FindDeep("right tool")!.Object.SetActive(false);

        var aim = root.Group("Aim");
        var pointer = aim.Flat("skin/hint/dot", 31).Sized(1.35f).Named("Pointer").Hidden();
        var ring = aim.Flat("skin/effect/ring", 31).Sized(0.5f).Named("Ring").Hidden();
        var cross = aim.Flat("skin/icon/cross", 32).Sized(1.6f).Named("Cross").Hidden();
        cross.Part<SpriteRenderer>().Color = Color.Rgb(0xE8473F);
        aim.With<DrawLine>(line =>
        {
            line.pointer = pointer.Object.Get<SpriteRenderer>()!;
            line.ring = ring.Object.Get<SpriteRenderer>()!;
            line.cross = cross.Object.Get<SpriteRenderer>()!;
            line.teacher = hand.Object.Transform;
            line.teachFrom = new(1.6f, -2.3f);
            line.teachTo = new(3.1f, -2.1f);
        });

        root.Picture("skin/pill/night", 200, 112, 320, 52);
        var cub = root.Picture("portraits/bear", 216, 110, 52, 52);
        var freed = root.Sign("0/0", 266, 121, 80, 29);
        // ToList matters: without it each pass over the sequence would place three new pictures,
        // and the ones dimmed below would not be those given to mainscript. The last star ends at
        // 456 + 38 = 494, as does the score bar under them.
        var stars = Enumerable.Range(0, 3).Select(i => root.Picture("portraits/star", 372 + i * 42, 115, 38, 38).Object.Get<Image>()!).ToList();
        foreach (var star in stars) star.Opacity = 0.3f;
        var score = root.Bar("energy", 0, 372, 150, 122, 10);
        var shots = root.Sign("0", 396, 1056, 120, 44);
        var cleared = root.Sign("All free!", 110, 560, 500, 72).Hidden();
        var over = root.Sign("Out of bubbles", 60, 560, 600, 60).Hidden();
        foreach (var (i, power) in Powers.Index()) Boost(root, i, power.Toy);
        foreach (var (type, toy, levels) in Gifts) Gift(root, type, toy, levels);

        root.With<mainscript>(game =>
        {
            game.boxCatapult = muzzle.Object.Transform;
            game.boxSecond = next.Object.Transform;
            game.boxFirst = last.Object.Transform;
            game.barrel = barrel;
            game.arrows = arrows.Object;
            game.freed = freed.Object.Get<Text>()!;
            game.shots = shots.Object.Get<Text>()!;
            game.starsObject = stars;
            game.scoreBar = score.Object.Get<Bar>()!;
            game.LevelCleared = cleared.Object;
            game.OutOfMoves = over.Object;
            game.flyingCub = Flyer(root).Object;
        });
        // Names are those of all honeycombs in their order, while levels and labels follow Hints
        // and match each other index by index.
        root.With<Tutorial>(tutorial =>
        {
            tutorial.names = [.. Honeycombs.All.Select(comb => comb.Name)];
            tutorial.levels = [.. Hints.Select(hint => hint.Level)];
            tutorial.labels = [.. Hints.Select(hint => hint.Words)];
            tutorial.picture = hand.Object;
            tutorial.cub = cub.Object;
        });
    }

    /// <summary>Waits to the right of the cannon, in levels that give some.</summary>
    private static void Boost(Place root, int index, string toy)
    {
        // Each button is 90 high, so steps of 90 stack them without a gap: 1030, 940, 850, 760.
        var button = Sign(root, toy, 1030 - index * 90);
        var count = button.Sign("0", 48, 48, 44, 26);
        var boost = button.Part<BoostButton>(made => (made.index, made.count) = (index, count.Object.Get<Text>()!));
        // The method is bound by its name as text, so renaming Use in BoostButton goes unnoticed
        // by the compiler.
        button.With<Button>(made => made.Clicked.Bound.Add(boost, "Use"));
    }

    private static void Gift(Place root, BoostType type, string toy, int[] levels)
    {
        // The same height as the boost button with index 0.
        var button = Sign(root, toy, 1030);
        var gift = button.Part<BoostGift>(made => (made.type, made.levels) = (type, levels));
        button.With<Button>(made => made.Clicked.Bound.Add(gift, "Use"));
    }

    private static Place Sign(Place root, string toy, float y)
    {
        var button = root.Room("Help: " + toy, 560, y, 90, 90).With<TouchArea>();
        button.Picture("skin/round-sign/cream", 5, 5, 80, 80);
        button.Picture("portraits/" + toy, 16, 12, 58, 58);
        return button;
    }

    private static void Catalogue(Place root)
    {
        // The group is hidden, not the kinds in it: they are patterns, and Ball.itemKind makes a
        // copy under the bubble.
        var kinds = root.Group("Kinds").Hidden();
        // Slots run from 0 to 36, since the last iced bubble lands on 5 + 31. Slots that nothing
        // below fills, such as 0, 9 and 10, keep a blank kind, so that the numbers of the others
        // hold.
        var items = Enumerable.Range(0, 37).Select(_ => new ItemKind()).ToList();
        for (var i = 0; i < Colors.Length; i++)
        {
            // Colours count from 1, because BubbleThinker reads 0 as an empty cell. Cherry, at i =
            // 2, is colour 3 and takes slots 3, 13 and 33.
            var color = (ItemColor)(i + 1);
            items[i + 1] = new(Kind(Colors[i] + " bubble"), color, ItemTypes.Simple);
            items[i + 11] = new(Kind(Colors[i] + " cub", 1.37f), color, ItemTypes.Cub);
            var coated = kinds.Group(Colors[i] + " in ice");
            coated.Put($"toys/{Colors[i]} bubble").Turned(180).Sized(0.86f);
            coated.Put("toys/ice coat").At(0, 0, -0.1f).Turned(180);
            // The number is the slot of the plain bubble of the same colour. It must be above 0,
            // or Ball.destroy would burst the iced one at once instead of opening it.
            items[i + 31] = new(coated.Object, color, ItemTypes.Breakable) { appearBallAfterDestroyNum = i + 1 };
        }

        items[20] = new(Kind("huge gear", 0.42f), ItemColor.Unbreakable, ItemTypes.Rotation);
        items[7] = new(Kind("rainbow bubble"), ItemColor.random, ItemTypes.Simple);
        // Being Unbreakable keeps it out of every match: Ball.IsColored is false for it, and
        // Ball.destroy leaves it alone unless a power asks.
        items[8] = new(Kind("stone bubble"), ItemColor.Unbreakable, ItemTypes.Simple);
        // As Extra they have no colour to match. Ball.destroy plays the effect named here and then
        // lets the power act.
        foreach (var (i, power) in Powers.Index())
            items[21 + i] = new(Kind(power.Toy), 0, ItemTypes.Extra) { powerUp = power.Power, onDestroyEffect = power.Effect };
        root.With<LevelEditorBase>(editor => editor.items = items);

        // The toy is turned and sized inside a plain group. Ball moves and punches the group's
        // copy, so the toy's own turn and size stay untouched.
        SceneObject Kind(string toy, float size = 1)
        {
            var kind = kinds.Group(toy);
            kind.Put("toys/" + toy).Turned(180).Sized(size);
            return kind.Object;
        }
    }

    private static void Menu(Place root) => root.With<Canvas>().With<CanvasScaler>();

    private static void Sounds(Place root) => root.With<SoundSource>().With<SoundBase>(sounds =>
    {
        // Finds the source that was added just before, so SoundSource has to come first.
        sounds.audioSource = root.Object.Get<SoundSource>()!;
        // A shot is a dozen sounds.
        sounds.audioSource.Volume = 0.55f;
        sounds.combo = [.. Enumerable.Range(1, 8).Select(i => root.SoundOf($"combo {i}"))];
        // Ball.destroy picks one of the three at random for each bubble.
        sounds.pop = [.. Enumerable.Range(1, 3).Select(i => root.SoundOf($"pop {i}"))];
        // Ball.StartBall plays index 0, so the shot must stay first.
        sounds.swish = [root.SoundOf("bubble shot"), root.SoundOf("swipe")];
        sounds.hit = root.SoundOf("hit soft");
        sounds.winSound = root.SoundOf("win short");
        sounds.aplauds = root.SoundOf("applause");
        sounds.OutOfMoves = root.SoundOf("oh");
        sounds.Boom = root.SoundOf("explosion 2");
        sounds.bubble_cannon = root.SoundOf("bubble shot");
        sounds.leaf = root.SoundOf("leaves");
        sounds.wave = root.SoundOf("splash");
        sounds.baby = root.SoundOf("puppy");
        sounds.kreakWheel = root.SoundOf("creak");
    });

    /// <summary>A cub on its way down.</summary>
    private static Place Flyer(Place root)
    {
        var flyer = root.Group("Flyer").With<CubFlight>().Hidden();
        flyer.Sculpt("Cub", Animals.Bear, 3, Toys.Mood.Grin).At(0, -0.9f, 0).Turned(170).Sized(0.85f);
        flyer.Sculpt("Shade", shade =>
        {
            shade.Slice(8, (0, .52f), (.3f, .46f), (.62f, .24f), (.78f, 0)).Paint(Cherry).Around(4);
            // The same four panels once more, turned by 45 degrees into the gaps of the first
            // four, so that the two colours alternate.
            shade.Slice(8, (0, .52f), (.3f, .46f), (.62f, .24f), (.78f, 0)).Turn(y: 45).Paint(White).Around(4);
            shade.Tube(.035f, (0, .6f, 0), (0, -.9f, 0)).Wood(Wood);
        }).At(0, 0.75f, 0).Turned(0, -14);
        return flyer;
    }

    /// <summary>
    /// Places wants an action with the border alone, which the longer overload doesn't fit.
    /// </summary>
    private static void Branch(ToyBuilder border) => Branch(border, 0x9A6238, 0x8CD05A, 0x5FB04E, 0x3F9A58);

    /// <summary>
    /// Needs at least three leaf colours, since i % 3 picks among the first three; with fewer the
    /// index runs out of the array.
    /// </summary>
    private static void Branch(ToyBuilder border, ToyColor wood, params ToyColor[] leaves)
    {
        border.Tube(.34f, .24f, (-4.6f, .5f, 0), (-2, .2f, 0), (1, .3f, 0), (4.6f, .05f, 0)).Wood(wood);
        var dice = new Dice(3);
        for (var i = 0; i < 62; i++)
        {
            var x = dice.Range(-4.5f, 4.5f);
            var y = dice.Range(.1f, .85f);
            var turn = dice.Range(-70f, 70);
            border.Ball(.42f, .2f, .1f).Turn(z: turn).At(x, y, dice.Range(-.3f, .2f)).Cloth(leaves[i % 3]);
        }
    }

    /// <summary>The beam of a harbour crane.</summary>
    private static void Crane(ToyBuilder border)
    {
        border.Box(9.4f, .16f, .4f, .05f).At(y: .02f).Metal(Marigold);
        border.Box(9.4f, .14f, .4f, .05f).At(y: .72f).Metal(Marigold);
        // Each strut starts where the last one ended: i = -6 climbs from (-4.5, .05) to (-3.75,
        // .7), and i = -5 comes down again. For odd negative numbers the remainder is -1, which
        // also counts as not 0.
        for (var i = -6; i < 6; i++)
            border.Tube(.05f, (i * .75f, i % 2 == 0 ? .05f : .7f, 0), (i * .75f + .75f, i % 2 == 0 ? .7f : .05f, 0)).Metal(Palette.Orange);
    }

    private static void Lanterns(ToyBuilder border)
    {
        Branch(border, 0x5D4A78, 0x3F8C86, 0x2F7474, 0x4D9C92);
        // Six lights from -3.6 to 3.65, hung a little below the branch.
        for (var i = 0; i < 6; i++) border.Ball(.15f, .19f, .15f).At(-3.6f + i * 1.45f, -.2f, -.45f).Light(0xFFE08A);
    }
}
