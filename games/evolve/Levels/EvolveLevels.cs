/*
 * Builds the nine levels in code from one table of plans. All() offers one prefab parcel for each
 * Plan, and Build fills its root: first the plan's numbers in LevelData, then signs and markers,
 * things to eat and bite, rivals, the player, the camera and the ground. Rivals, food, obstacles,
 * number labels and the lawn tile are made as templates under hidden groups and handed to
 * ArenaGameData, ItemManager and ItemPlaneManager. So a change to a template here changes what the
 * rules get to work with, while a change to a Plan touches one level only.
 */
using GrowArena;
using LevelPanel = GrowArena.LevelPanel;

namespace Content.EvolveGame;

/// <summary>A jungle clearing without end, a laid table on it, and somebody violet who thinks that it is his.</summary>
public static class EvolveLevels
{
    /// <summary>From the player to the camera, in the rules' units; grown ones are seen from farther away.</summary>
    private const float EyeHeight = 2.2f, EyeBack = -2.4f, Down = 33, View = 40;

    /// <summary>
    /// Youngest first. Index 0 is the shape that starts active and lit, and the other three stand
    /// for stages 1 to 3, which LevelData.StageAt gives for three thresholds. Portraits and player
    /// models are both made in this order, so they stay in step.
    /// </summary>
    private static readonly string[] Ages = ["saur chick", "saur cub", "saur hunter", "saur king"];

    /// <summary>
    /// A menu needs at least six names: Things lays the first six as the trail from the egg, and
    /// Box sets up to the first three on a crate.
    /// </summary>
    private static readonly string[] Fruit = ["feast apple", "feast strawberry", "feast pear", "feast banana", "pineapple", "feast cherries", "feast grapes",
        "melon", "corn"];

    private static readonly string[] Cakes = ["cupcake", "feast doughnut", "cake", "ice cream", "feast cookie", "lolly", "candy"];

    private static readonly string[] Picnic = ["burger", "pizza", "hot dog", "fries", "cheese", "melon", "soda", "carrot"];

    /// <param name="Food">What a bite gives, and what a toadstool takes.</param>
    /// <param name="Shapes">Where the next shapes begin.</param>
    /// <param name="Bites">What a bite does in each shape.</param>
    /// <param name="Rivals">"6:9" comes after six seconds, nine strong.</param>
    private sealed record Plan(string Name, string Hint, int Start, (int Gives, int Takes) Food, int[] Shapes, int[] Bites, string Rivals, int Tyrant)
    {
        /// <summary>
        /// Becomes obstacleHP in LevelData, one number for the whole level.
        /// </summary>
        public int Hardness { get; init; } = 3;

        /// <summary>More of what is hard has food in it.</summary>
        public bool HasBoxes { get; init; }

        /// <summary>Seconds of the duel.</summary>
        public float Duel { get; init; } = 6;

        /// <summary>How many toadstools stand among the food.</summary>
        public int Toadstools { get; init; } = 1;
    }

    /// <summary>
    /// Shapes holds three rising thresholds and Bites four values, one more, because StageAt
    /// returns 0 to 3. In the first plan, level 25 is below 40 but has reached 20, so the stage is
    /// 2 and a bite does 3. The place in the list gives the level its number, its menu and its
    /// guests, so moving a plan changes those too. EvolvePage.Levels has to be changed along with
    /// the count.
    /// </summary>
    private static readonly Plan[] Plans =
    [
        new("Out of the egg", "Slide to run", 5, (1, 1), [10, 20, 40], [1, 2, 3, 4], "0:3 6:6 16:9", 100) { Duel = 9 },
        new("Run first", "12 is too big. Eat on the run", 5, (1, 1), [10, 20, 40], [1, 2, 3, 4], "0:12 0:3 24:16", 110),
        new("Toadstools", "What bubbles makes you small", 8, (1, 6), [15, 30, 60], [1, 2, 3, 5], "0:6 8:10 20:18 30:26", 200) { Toadstools = 3 },
        new("Cake!", "Four for each cake", 5, (4, 4), [20, 60, 120], [2, 4, 6, 9], "0:10 5:30 12:60", 410),
        new("Hard nuts", "Bite boxes open", 10, (1, 2), [16, 40, 90], [2, 4, 7, 10], "0:8 10:22 22:36", 640) { HasBoxes = true, Hardness = 4 },
        new("Follow me", "He eats toadstools too", 10, (2, 12), [20, 45, 90], [2, 4, 6, 8], "0:30 10:40", 400) { Toadstools = 3 },
        new("Small, smaller", "Who comes first?", 5, (1, 2), [15, 35, 80], [2, 4, 6, 9], "0:3 0:5 0:9 1:18 7:36", 560),
        new("Short breath", "Four seconds to bite", 8, (1, 3), [15, 40, 90], [2, 4, 6, 10], "0:5 10:12 20:24 30:48", 440) { Duel = 4 },
        new("The tyrant", "Eat on before you call him", 5, (2, 8), [25, 70, 160], [2, 5, 9, 14], "0:9 8:18 18:36 30:72 44:140", 1100),
    ];

    /// <summary>What each dinner is laid on.</summary>
    private static readonly int[] Grounds = [0x9CE26D, 0x84F2D0, 0xD0B2FF];

    /// <summary>
    /// The number starts at 1 and has two digits, so the first plan becomes level01 and the last
    /// level09. Build gets the same number, not the index.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> All() =>
        Plans.Select((plan, i) => Parcel.Of($"divivezeri/growarena/prefab/scene/level{i + 1:00}.prefab", root => Build(root, plan, i + 1)));

    private static void Build(Place root, Plan plan, int number)
    {
        // "0:3 6:6 16:9" becomes the pairs [0, 3], [6, 6], [16, 9]. They must stand in order of
        // time: ArenaGameManager waits for one line before it looks at the next, so an early rival
        // written behind a late one would come late. Anything but whole numbers makes int.Parse
        // throw while the level is built.
        var rivals = plan.Rivals.Split(' ').Select(rival => rival.Split(':').Select(int.Parse).ToArray()).ToArray();
        root.With<LevelData>(data =>
        {
            data.spawnTime = [.. rivals.Select(rival => (float)rival[0])];
            data.spawnLevel = [.. rivals.Select(rival => rival[1])];
            data.bossLevel = plan.Tyrant;
            data.playerEvolveLevel = plan.Shapes;
            data.playerDamage = plan.Bites;
            data.playerStartLevel = plan.Start;
            data.foodLevel = plan.Food.Gives;
            data.reduceHP = plan.Food.Takes;
            data.obstacleHP = plan.Hardness;
            // Whole-number division: levels 1 and 2 give 1, levels 3 to 5 give 2, 6 to 8 give 3,
            // and level 9 gives 4.
            data.enemyDamage = 1 + number / 3;
        });
        var song = root.Song("hero");
        root.With<ArenaGameManager>(game =>
        {
            game.levelID = number;
            game.finalTime = plan.Duel;
            game.bgm = song.Object.Get<SoundSource>();
        });

        var ground = root.Ground("jungle").With<SceneLight>(light => (light.Surroundings.ShadowDistance, light.Surroundings.ShadowSoftness) = (44, 0.06f))
            .At(0, -0.06f, 0);
        // Taken out from under the ground and hung on the root, switched off, so that the camera
        // manager below can be given it as an object of its own. The search must find a child with
        // just this name, or the build stops here.
        var scenery = ground.Object.Transform.Find("scenery")!.Object;
        scenery.Transform.SetParent(root.Object.Transform, keepPose: false);
        scenery.SetActive(false);

        // ArenaGameManager looks below its own object for the Player and the PlayerInput when it
        // is created, so both have to be made somewhere under this root.
        Screen(root, plan, number);
        Things(root, plan, number);
        AddRivals(root, number);
        AddPlayer(root);

        // The eye is given in the rules' units, and Creature.Unit turns them into the world's: 2.2
        // becomes 7.04 up, and -2.4 becomes -7.68 back.
        root.Camera(EyeHeight * Creature.Unit, EyeBack * Creature.Unit, Down).With<Camera>(eye => eye.FieldOfView = View)
            .With<ArenaCameraManager>(eye => (eye.Lag, eye.scenery) = (0.03f, scenery));
        var tile = Tile(root.Group("Tile").Hidden());
        // Lies 0.01 above the ground and 0.05 below height 0, where the lawn of a tile is made.
        // Surfaces at the same height would flicker through one another.
        var distance = new Paving().Area(-240, -240, 240, 240, 0, Color.Rgb(0xDFDFDF)).On(root.Group("Distance").At(0, -0.05f, 0));
        // Nine plans over three colours give 3 for planeLevels. The division drops any rest, so a
        // tenth plan would still give 3.
        root.With<ArenaGameData>(data => (data.planeMats, data.planeLevels) =
            ([.. Grounds.Select(color => new Material("lit", Color.Rgb(color)))], Plans.Length / Grounds.Length));
        root.Group("Meadow").With<ItemPlaneManager>(meadow => (meadow.itemPlanePre, meadow.distance) = (tile.Object, distance.Object.Transform));
    }

    private static void Screen(Place root, Plan plan, int number)
    {
        var signs = root.Signs("Eat and grow", plan.Hint, $"{number} · {plan.Name}");
        root.Steering<PlayerInput>();
        var hand = root.Picture("skin/hint/point", 352, 1000, 116, 96).With<GuideHand>(guide => guide.Way = new(110, 70)).Object;
        signs.With<GameSigns>(made => made.Hand = hand);
        var shapes = root.Picture("skin/pill/dark", 220, 112, 280, 60);
        // Four portraits of 54 at steps of 66 start at 14, 80, 146 and 212. The last ends at 266,
        // which leaves the same 14 free at the right of the 280 wide pill. All but the first begin
        // as dark shadows.
        var pictures = Ages.Select((toy, i) => shapes.Picture($"portraits/{toy}", 14 + i * 66, 2, 54, 54)
            .With<Image>(picture => picture.Color = i == 0 ? Color.White : Color.Rgb(0x1B1236, 0.75f)).Object.Get<Image>()!).ToList();
        Markers(root, pictures);

        var duel = root.Room("Duel", 0, 0, 720, 1280);
        var bar = duel.Bar("energy", 1, 160, 182, 400, 30);
        // EvolvePage presses this button by its words, so the label here and the one there have to
        // change together.
        var button = duel.Button("Bite!", 170, 1010, 380, 130);
        // PageGame sits on a group of its own and only refers to the panel, so the panel can be
        // switched without touching the object that holds the script.
        root.Group("Duel").With<PageGame>(page =>
        {
            page.finalPanel = duel.Object;
            page.slider_Final = bar.Object.Get<Bar>()!;
            page.btn_Tap = button.Object.Get<Button>()!;
        });
    }

    /// <summary>Above the meadow, below the signs.</summary>
    private static void Markers(Place root, List<Image> pictures)
    {
        var canvas = root.Group("Markers").With<Rectangle>().With<Canvas>(canvas => canvas.Order = 60).With<CanvasScaler>();
        var arrows = Area("Arrows");
        var panels = Area("Levels");
        var sliders = Area("Bars");
        var numbers = Area("Numbers");
        Middle(arrows).With<ArrowPanel>();
        canvas.With<UIGame>(screen =>
        {
            screen.levelPanelArea = panels.Object.Transform;
            screen.sliderArea = sliders.Object.Transform;
            screen.numberArea = numbers.Object.Transform;
            screen.ages = pictures;
        });

        // Patterns for the labels that follow creatures. They stay hidden here and are handed over
        // through ArenaGameData at the end of this method.
        var shelf = Area("Templates").Hidden();
        var panel = Middle(shelf.Picture("skin/pill/cream", 0, 0, 60, 48)).With<Image>(pill => pill.Color = Color.Rgb(0x2CA56F));
        var level = Over(panel.Sign("", 0, 0, 0, 34));
        // The room is what gets handed over as NumberText, while the sign inside it is the text
        // that changes.
        var number = Middle(shelf.Room("Number", 0, 0, 200, 52));
        var worth = number.Sign("", 0, 0, 0, 46);
        Middle(worth);
        var bar = Middle(shelf.Bar("theirs", 1, 0, 0, 120, 28)).With<CanvasGroup>();
        var left = Over(bar.Sign("", 0, 0, 0, 20));
        var arrow = Middle(shelf.Room("Arrow", 0, 0, 0, 0));
        // A layer of its own between the arrow and its pictures: Arrow gets it as "shown", so tip,
        // pill and face can be treated as one while the arrow's own object stays as it is.
        var shown = Middle(arrow.Room("Shown", 0, 0, 0, 0));
        var tip = Middle(shown.Picture("skin/icon/arrow-up", 0, 0, 56, 56));
        var pill = Middle(shown.Picture("skin/pill/cream", 0, 0, 124, 58)).With<Image>(image => image.Color = LevelPanel.Danger);
        var face = pill.Picture("portraits/rival cub", -16, -14, 76, 76);
        var count = pill.Sign("", 48, 10, 74, 28);
        var boss = pill.Sign("Tyrant", 0, 56, 124, 24);
        root.With<ArenaGameData>(data =>
        {
            data.levelPanelPre = panel.Part<LevelPanel>(made => (made.img_Bg, made.txt_Level) = (panel.Part<Image>(), level));
            data.numberTextPre = number.Part<NumberText>(made => made.txt_Num = worth.Part<Text>());
            data.hpSliderPre = bar.Part<HPSlider>(made =>
            {
                made.slider = bar.Part<Bar>();
                made.txt_HP = left;
                made.group = bar.Part<CanvasGroup>();
            });
            data.arrowPre = arrow.Part<Arrow>(made =>
            {
                made.shown = shown.Object;
                made.txt_Boss = boss.Object;
                made.img_Bg = pill.Part<Image>();
                made.face = face.Part<Image>();
                made.tip = tip.Part<Image>();
                made.txt_Level = count.Part<Text>();
            });
        });

        Place Area(string name)
        {
            // Made without size, then stretched over the canvas by Fill, so the four zeros are not
            // its final measure.
            var area = canvas.Room(name, 0, 0, 0, 0);
            ((Rectangle)area.Object.Transform).Fill();
            return area;
        }

        static Place Middle(Place place)
        {
            var area = (Rectangle)place.Object.Transform;
            // Read before Pin changes the anchors, so that Put can give the same width and height
            // back around the new middle.
            var size = area.Size;
            area.Pin(0.5f, 0.5f).Put(0, 0, size.X, size.Y);
            return place;
        }

        // Stretches the sign over its parent, so the text keeps to the pill or bar whatever width
        // was given when it was made.
        static Text Over(Place sign)
        {
            ((Rectangle)sign.Object.Transform).Fill();
            return sign.Part<Text>();
        }
    }

    private static void AddPlayer(Place root)
    {
        var player = root.Group("Player").Turned(172);
        // The models stand below one Player object, in the order of Ages, and levelGos takes them
        // in that order.
        var models = Ages.Select((toy, i) => Shape(player.Group(toy), toy, 0x2F86F0)).ToArray();
        foreach (var model in models[1..]) model.Object.SetActive(false);
        // The shell hangs below the first model, not beside it, so it moves and is switched
        // together with the chick. The lathe pairs are radius and height: it begins at (0, 0), is
        // widest with .74 at height .6, and closes at (0, 1.68).
        var egg = player.Of(models[0].Object).Sculpt("Egg", shell =>
        {
            shell.Lathe((0, 0), (.52f, .16f), (.74f, .6f), (.66f, 1.1f), (.36f, 1.52f), (0, 1.68f)).Plastic(0xFFF3DC);
            // Spots are a turn round the shell, a height, and a distance from its axis. That
            // distance has to follow the outline: near the belly at .5 it is .73, but near the tip
            // at 1.2 only .6. Otherwise a spot would float or sink in.
            foreach (var (turn, y, away) in new[] { (20f, .5f, .73f), (-50, .9f, .71f), (110, .7f, .74f), (200, 1, .7f), (-10, 1.2f, .6f) })
                shell.Add(spot => spot.Ball(.13f, .12f, .05f).At(z: away)).Turn(y: turn).At(y: y).Plastic(0xFCE24F);
        }).Sized(2.6f).With<EggAnimScript>();
        models[0].anim_Egg = egg.Object.Get<EggAnimScript>();
        player.With<Player>(made => made.levelGos = models);
    }

    /// <summary>As high as all who are full grown.</summary>
    private static LevelModel Shape(Place place, string toy, int color)
    {
        var figure = Grown(place, toy);
        // With a Height of 4.16 this is about 2.16 up and 1.5 forward. Whatever is swallowed is
        // hung on this point and shrinks towards it, so it must lie at the snout of the scaled
        // figure.
        var mouth = place.Group("Mouth").At(0, Creature.Height * 0.52f, Creature.Height * 0.36f);
        return place.Part<LevelModel>(model =>
        {
            model.anim = figure.Object.Get<ClipPlayer>()!;
            model.mouthTrans = mouth.Object.Transform;
            model.levelPanelPos = Crown(place);
            model.desColor = Color.Rgb(color);
        });
    }

    /// <summary>
    /// Hangs below the creature and so grows with it. It uses the same share as Creature.Crown,
    /// which keeps the anchor and the computed point at the same height.
    /// </summary>
    private static Transform Crown(Place creature) => creature.Group("Crown").At(0, Creature.Height * Creature.CrownShare, 0).Object.Transform;

    private static Place Grown(Place place, string toy)
    {
        // The rules start clips by these names, for example "punch" when a bite begins, so a new
        // clip has to be listed here as well.
        var figure = place.Toy(toy).Knows("idle", "walk", "run", "punch", "hit", "cheer", "evolve");
        // Measured before scaling. A toy 2 units high gets 4.16 / 2 = 2.08, and a toy 5 high gets
        // 0.832, so both end up 4.16 high. Size in play can then come from the level alone, not
        // from how the toy was built.
        var (low, high) = figure.Extent();
        return figure.Sized(Creature.Height / (high.Y - low.Y)).With<BlobShadow>(spot => spot.Radius = 1.1f);
    }

    private static void AddRivals(Place root, int number)
    {
        var shelf = root.Group("Rivals").Hidden();
        // From the weakest to the strongest; other dinners bring other guests.
        string[] toys = number < 4 ? ["rival cub", "rival cub", "rival hunter", "saur tyrant"] : number < 7
            ? ["rival hunter", "rival cub", "rival hunter", "saur tyrant"] : ["rival cub", "rival hunter", "rival hunter", "saur tyrant"];
        // The list keeps the order of toys, with the tyrant last. A toy may occur twice, and then
        // two separate templates are made.
        var kinds = toys.Select(toy =>
        {
            var rival = shelf.Group(toy);
            var figure = Grown(rival, toy);
            var mouth = rival.Group("Mouth").At(0, Creature.Height * 0.52f, Creature.Height * 0.36f);
            return rival.With<Enemy>(enemy =>
            {
                enemy.anim = figure.Object.Get<ClipPlayer>()!;
                enemy.mouthTrans = mouth.Object.Transform;
                enemy.portrait = toy;
                enemy.levelPanelPos = Crown(rival);
                enemy.desColor = Color.Rgb(toy == "saur tyrant" ? 0x8E4FC6 : toy == "rival cub" ? 0xF5A92E : 0xE0402F);
            }).Object;
        }).ToList();
        root.With<ArenaGameData>(data => data.enemyPres = kinds);
    }

    private static void Things(Place root, Plan plan, int number)
    {
        var shelf = root.Group("Things").Hidden();
        // Levels 1 to 3 serve fruit, 4 to 6 cakes, 7 to 9 the picnic. The guests in AddRivals
        // change at the same numbers.
        var menu = number < 4 ? Fruit : number < 7 ? Cakes : Picnic;
        var food = menu.Select(toy => Eatable(shelf, toy).Object).ToList();
        // One in many runs away.
        food.Add(Eatable(shelf, "chicken", 0.9f).Knows("idle", "run").With<Food>(chicken => chicken.isDynamic = true).Object);
        // Eatable has already set a radius and a colour; this second step keeps the radius and
        // replaces the colour. The template is the one entry of list_Poison, and with Toadstools =
        // 3 it also goes into the food list twice: 2 of 12 entries when the menu is fruit.
        var poison = Eatable(shelf, "mushroom", 1.15f).With<Food>(bad => (bad.isPoison, bad.desColor) = (true, Color.Rgb(0xA967E0)));
        // Tints the renderers through their own values, so the shared material of other mushrooms
        // need not change.
        foreach (var part in poison.Object.GetAllBelow<MeshRenderer>(true)) part.Values.Set("_Color", Color.Rgb(0xB07BFF));

        // Toadstools take the place of some food.
        for (var i = 1; i < plan.Toadstools; i++) food.Add(poison.Object);
        // Crates with one, two and three pieces of food, in that order: the indexes 0, 1 and 2
        // become the small, medium and large lists below.
        var boxes = new[] { 1, 2, 3 }.Select(count => Box(shelf, menu, count)).ToArray();
        var hard = new (string Toy, float Size, int Color)[]
        {
            ("boulder", 1.5f, 0xA9A4BE), ("stump", 1.5f, 0xA66F45), ("barrel", 1.5f, 0xC98A4B), ("palm", 1.2f, 0x5FA856),
        }.Select(thing => Hard(shelf, thing.Toy, thing.Size, thing.Color).Object).ToList();
        // Six of the seven entries are then crates and one is the boulder. The right side is read
        // before the assignment, so hard[0] is still the old list's first.
        if (plan.HasBoxes) hard = [.. boxes, .. boxes, hard[0]];
        // Grass stands twice in two sizes, so it fills two of the seven places once the fern is
        // added.
        var soft = new (string Toy, float Size, int Color)[]
        {
            ("daisy", 1.2f, 0xFFFFFF), ("tulip", 1.2f, 0xE0402F), ("bluebell", 1.2f, 0xA967E0), ("grass", 1.3f, 0x6CC070), ("grass", 1.6f, 0x6CC070),
            ("bush", 0.9f, 0x5FA856),
        }.Select(thing => shelf.Toy(thing.Toy).Sized(thing.Size)
            .Part<Obstacle>(plant =>
            {
                plant.type = ObstacleType.Destroy;
                plant.Radius = 0.4f;
                plant.desColor = Color.Rgb(thing.Color);
            }).Object).ToList();
        soft.Add(Fern(shelf));

        // A trail leads away from the egg.
        for (var i = 0; i < 6; i++) Eatable(root, menu[i]).At(1.5f + i * 0.75f, 0, 1.2f + i * 1.9f).Turned(i * 50);
        var enemies = root.Group("Enemies");
        root.With<ItemManager>(items =>
        {
            items.list_Food = food;
            items.list_Poison = [poison.Object];
            items.list_Attack = hard;
            items.list_Destroy = soft;
            items.area_Enemy = enemies.Object.Transform;
            items.list_Obs_S = [boxes[0]];
            items.list_Obs_M = [boxes[1]];
            items.list_Obs_L = [boxes[2]];
        });
    }

    private static Place Eatable(Place place, string toy, float size = 1.05f) =>
        place.Toy(toy).Sized(size).With<Food>(food => (food.Radius, food.desColor) = (0.5f, Color.Rgb(0xFFE97A)));

    /// <summary>
    /// Top is a child of the scaled toy, so its height is divided by the size first: 2.4 / 1.5 =
    /// 1.6, and scaled by 1.5 that is 2.4 again. Small and large things thus carry it at the same
    /// height.
    /// </summary>
    private static Place Hard(Place place, string toy, float size, int color) =>
        place.Toy(toy).Sized(size).With<Obstacle>(thing =>
        {
            thing.type = ObstacleType.Attack;
            thing.Radius = 0.75f;
            thing.desColor = Color.Rgb(color);
            thing.topTrans = place.Of(thing.Object).Group("Top").At(0, 2.4f / size, 0).Object.Transform;
        });

    private static SceneObject Fern(Place place) =>
        place.Sculpt("Fern", fern => fern.Tube(.2f, .03f, (0, 0, 0), (0, .7f, .5f), (0, .8f, 1.1f), (0, .5f, 1.6f)).Cloth(0x4FAE62).Around(6))
            .With<Obstacle>(plant =>
            {
                plant.type = ObstacleType.Destroy;
                plant.Radius = 0.8f;
                plant.desColor = Color.Rgb(0x4FAE62);
            }).Object;

    /// <summary>What lies on it is for whoever breaks it.</summary>
    private static SceneObject Box(Place place, string[] menu, int count)
    {
        var box = Hard(place, "crate", 1.35f, 0xC98A4B);
        // Taken before any food is put on, so it is the height of the crate alone.
        var (_, high) = box.Extent();
        // Centres the row: one piece lies at 0, two at -0.225 and 0.225, three at -0.45, 0 and
        // 0.45. Only with three is the middle one lifted by 0.35, as if it lay on the others.
        for (var i = 0; i < count; i++) Eatable(box, menu[i], 0.8f).At((i - (count - 1) / 2f) * 0.45f, high.Y + (i == 1 && count == 3 ? 0.35f : 0), 0);
        return box.With<MixedOF>().Object;
    }

    /// <summary>Light and dark; its borders look alike, so that any two fit.</summary>
    private static Place Tile(Place tile)
    {
        const float half = ItemPlaneManager.TileSize / 2;
        var lawn = new Paving().Area(-half, -half, half, half, 0, Color.Rgb(0xE6E6E6));
        var dice = new Dice(5);
        // Sixteen spots on a loose grid of four by four, with centres at -11.4, -3.8, 3.8 and
        // 11.4, each moved by up to 1. The farthest edge is 11.4 + 1 + 3.2 * 1.12, just under 16.
        // Larger spots or steps could cross the border, and neighbouring tiles would no longer
        // match.
        for (var i = 0; i < 16; i++)
        {
            var x = (i % 4 - 1.5f) * 7.6f + dice.Range(-1f, 1);
            var z = (i / 4 - 1.5f) * 7.6f + dice.Range(-1f, 1);
            var wide = dice.Range(1.8f, 3.2f);
            var deep = dice.Range(1.3f, 2.4f);
            var turn = dice.Range(0, MathF.PI);
            // Raised by 0.012 so that it does not flicker in the lawn. Spots 0, 3, 6 and so on are
            // lighter than the lawn, the others darker.
            lawn.Fan(0.012f, Color.Rgb(i % 3 == 0 ? 0xF6F6F6 : 0xD6D6D6), [.. Enumerable.Range(0, 28).Select(k =>
            {
                var (sin, cos) = MathF.SinCos(-k * MathF.Tau / 28);
                // The wave goes round three times and changes the width by up to 12 percent, so
                // the ellipse looks grown and not drawn.
                var a = cos * wide * (1 + 0.12f * MathF.Sin(k * MathF.Tau / 28 * 3));
                var b = sin * deep;
                // Turned about its own middle first and moved to its place after that; the other
                // way round it would swing about the middle of the tile.
                return (x + a * MathF.Cos(turn) - b * MathF.Sin(turn), z + a * MathF.Sin(turn) + b * MathF.Cos(turn));
            })]);
        }

        return lawn.On(tile.Group("Lawn")).Of(tile.Object).With<ItemPlane>();
    }
}
