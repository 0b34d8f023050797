/*
 * Builds what the mining game loads: All lists the parcels of data, ores, sounds and icons, and
 * the methods marked Scene put together the screen, the squirrel and the effects. Screen is the
 * largest; it calls Miner, Cart, Claw, Walls, Purse and PropBar and then hands their parts to
 * GameCanvas. Three measures meet here: dots of a 720 x 1280 screen counted from the top left,
 * units of the world with the origin in the middle, and units of the mine, of which 1.5 make a
 * dot.
 */
using ZaviZaror;
using static Morvane.Utility.Serialization;
using static ZaviZaror.TemplateConfig;

namespace Content.MinerGame;

/// <summary>The mine and all that lies in it.</summary>
public static class MinerLevels
{
    private const string Config = "divivezeri/zavizaror/config/";

    /// <summary>Units of the mine in one of the world, and dots of the screen in it.</summary>
    private const float Units = 128, Dots = 1280 / 15f;

    /// <summary>In dots from the top: where the rope hangs, where the ground begins, and the middle of what lies in it.</summary>
    private const float Pulley = 390, Surface = 424, Middle = 800;

    /// <summary>
    /// Earth is both the name of the group and the picture under skin/mine, so the two can't be
    /// changed apart.
    /// </summary>
    private static readonly (string Earth, string Sky, string Light)[] Countries =
        [("clay", "canyon", "dawn"), ("ice", "peaks", "snow"), ("jungle", "jungle", "day"), ("moon", "space camp", "dusk")];

    /// <summary>
    /// The order is a rule: the place of a row is the index into Fields.Ores.OreDatas, from which
    /// All takes the radius. Fields.Letters follows the same order, so the row at 4, smallstone, is
    /// its letter s. A row moved here alone would get the size of another ore.
    /// </summary>
    private static readonly (string File, string Toy)[] Ores =
    [
        ("diamond", "diamond"), ("smallgold", "small nugget"), ("midgold", "middle nugget"), ("biggold", "big nugget"), ("smallstone", "small rock"),
        ("midstone", "middle rock"),
        ("bigstone", "big rock"), ("smallbone", "bone"), ("midbone", "crossed bones"), ("largebone", "dinosaur skull"), ("tnt", "tnt barrel"),
    ];

    /// <summary>
    /// Left is the file that the game asks for, right the sound it gets. The winch isn't among them
    /// because its path in All is put together without AudioRootFolder.
    /// </summary>
    private static readonly (string File, string Sound)[] Sounds =
        [(AudioConfig.Catch, "hook catch"), (AudioConfig.GetCoin, "coins pour"), (AudioConfig.FlyCoin, "coin"), (AudioConfig.Button, "click 1")];

    /// <summary>
    /// Fields.Count is 11 written levels + 1 + 20 seeds = 32, so the range gives 31 parcels, for
    /// levels 2 to 32. Level 1 has none here. The ore table comes from Fields.Ores, with the masses
    /// set there, and the prefabs take their radius from that same table, so that data and pictures
    /// agree. A new seed must be one for which Fields.Make doesn't answer null.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> All() =>
    [
        new(OreConfig.OreConfig_path, _ => [new TextAsset(Serialize_Json_ContentOnly(Fields.Ores))]),
        new(SummaryLevelConfig.SummaryConfig_path, _ => [new TextAsset(SummaryLevelConfig.GenerateSummaryConfig())]),
        .. Enumerable.Range(2, Fields.Count - 1)
        .Select(level => new Parcel($"{Config}levelconfig/{level}.json", _ => [new TextAsset(Serialize_Json_ContentOnly(Fields.Of(level)))])),
        .. Ores.Select((ore, kind) => Parcel.Of($"{TemplateConfig.Ores}{ore.File}.prefab", root => Ore(root, ore.Toy, Fields.Ores.OreDatas[kind].Radius))),
        .. Sounds.Select(sound => new Parcel(AudioConfig.AudioRootFolder + sound.File, art => [art.Get<Sound>("sounds/" + sound.Sound)])),
        new("divivezeri/zavizaror/audio/" + AudioConfig.Winch, art => [art.Get<Sound>("sounds/winch loop")]),
        new("divivezeri/zavizaror/atlas/Common", Icons),
        new(AudioConfig.AudioRootFolder + AudioConfig.BGM, art => [art.Get<Sound>("songs/pirates")]),
    ];

    [Scene(Folder + "goldminerenter.prefab")]
    public static void Enter(Place root) => root.Group("Loader").With<GameLoader>();

    /// <summary>
    /// The order of the calls matters. Purse gives the screen the name by which PropBar finds it,
    /// the machine has to stand before Claw ties the winch to it, and GameCanvas comes last because
    /// it is handed the parts of all the others.
    /// </summary>
    [Scene(Folder + "gamepanel.prefab")]
    public static void Screen(Place root)
    {
        root.FlatCamera().With<MineCamera>();
        var countries = root.Group("Countries").With<MineGround>();
        foreach (var (earth, sky, light) in Countries)
        {
            var country = countries.Group(earth).Light(light);
            country.Backdrop(sky).At(0, 2.4f, 0);
            // Dot 884 from the top becomes (640 - 884) / 85.33, about -2.86 in the world; 360 is
            // the middle across and becomes 0.
            var (x, y) = Spot(360, Surface + 460);
            country.Flat("skin/mine/" + earth, -20).At(x, y, 0).Sized(100 / Dots);
        }

        var burrows = root.Group("Burrows").Hidden();
        // Even lanes alone get a burrow. A lane's height is in units of the mine, so 1.5 turns it
        // into dots, taken from Middle because dots count downwards: a height of 150 is 100 dots,
        // which puts the burrow at dot 700.
        foreach (var lane in Squirrel.Lanes.Where(lane => lane % 2 == 0))
            burrows.Flat("skin/mine/burrow", -18).At(0, Spot(0, Middle - Squirrel.HeightOf(lane) / 1.5f).Y, 0).Sized(100 / Dots);

        var top = Spot(360, Surface + 12).Y;
        var machine = root.Put("toys/hook machine").At(0, top, 2).Turned(180, 8).Sized(1.3f);
        // The toy brings a hook of its own; the one that moves is built in Claw.
        machine.Object.Transform.Find("hook")!.Object.SetActive(false);
        var miner = Miner(root, top);
        var cart = Cart(root, top);

        // The scale of 1 / 128 lets everything below it be measured in units of the mine. 1080 x
        // 1920 of them are 720 x 1280 dots, the whole screen, and 15 units of the world in height.
        var field = root.Group(nameof(GameCanvas)).Sized(1 / Units).With<Rectangle>(area => area.Size = new(1080, 1920))
            .With<Canvas>(canvas => (canvas.Space, canvas.Order) = (CanvasSpace.World, -10)).With<CanvasRaycaster>();
        field.Touch<TouchArea>();
        Claw(root, field, machine);
        Walls(field);
        // 240 units are 160 dots, so the ores' origin lies at dot 640 + 160 = 800, which is
        // Middle. The area for new ores has the same origin, so a place means the same in both.
        var pool = Area(field, "Ores", 0, -240);
        var made = Area(field, "New ores", 0, -240);
        var (earned, bar, hooks) = Purse(root);
        PropBar(root);
        field.With<GameCanvas>(mine =>
        {
            mine.uiCanvas = field.Part<Canvas>();
            mine.OrePool = pool.Object.Transform;
            mine.tempPoolRoot = made.Object.Transform;
            mine.levelMoenyText = earned;
            mine.purse = bar;
            mine.hookCountText = hooks;
            mine.minerAnimator = miner;
            mine.effectRoot = root.Group("Effects").Object.Transform;
            mine.cart = cart.Object.Transform;
            mine.burrows = burrows.Object;
        });
    }

    [Scene(OreFolder + "squirrel.prefab")]
    public static void RunningSquirrel(Place root)
    {
        // The disc has a radius of 70 units, and both figures are set at -70, its lower edge.
        Catchable(root, 0.7f);
        var plain = Runner("toys/squirrel", 0.9f);
        var rich = Runner("toys/gem squirrel", 1.1f);
        root.With<SquirrelFigure>(figure => (figure.plain, figure.withDiamond) = (plain.Object.Transform, rich.Object.Transform));

        // Units makes up for the scale of the field: a size of 0.9 becomes 115.2 here and is 0.9
        // again in the world.
        Place Runner(string toy, float size) => root.Put(toy).At(0, -70, -Units).Sized(Units * size).Knows("run", "scared", "wave").Plays("run");
    }

    [Scene(GoldCoinBlast_path)]
    public static void Coins(Place root) =>
        root.With<CoinRain>(rain => rain.Coin = root.Flat("portraits/coin", 30).Sized(0.3f).Hidden().Part<SpriteRenderer>());

    [Scene(Boom11_path)]
    public static void Boom(Place root) => root.Put("effects/explosion").Sized(2.2f);

    [Scene(SmallExplosionFire_path)]
    public static void Sparks(Place root) => root.Put("effects/sparks").Sized(0.5f);

    [Scene(MoneyFlyTemplate_path)]
    public static void Money(Place root)
    {
        root.With<Rectangle>(area => area.Size = new(60, 60));
        var coin = root.Picture("portraits/coin", 5, 5, 50, 50);
        // The sign reaches from -60 to 120, so its middle is at 30, like that of the area 60 wide,
        // and there is room for longer sums on both sides.
        var worth = root.Sign("", -60, 0, 180, 58);
        root.With<MoneyFly>(fly => (fly.coin, fly.moneyText) = (coin.Object, worth.Part<Text>()));
    }

    /// <summary>The game finds them by these names.</summary>
    private static IReadOnlyList<EngineObject> Icons(AssetStore art)
    {
        (string Name, string Toy)[] icons =
        [
            ("prop1", "dynamite"), ("prop2", "mine claw"), ("prop3", "lucky clover"), ("prop4", "strong drink"),
            ("luck1", "dynamite"), ("luck2", "mine claw"), ("luck3", "lucky clover"), ("luck4", "strong drink"), ("luck5", "mystery bag"), ("luck6", "coin"),
            ("luck7", "money bag"),
        ];
        var sprites = icons.Select(icon =>
        {
            // Several portraits serve under two names, dynamite as prop1 and luck1. Each icon is a
            // copy, so giving it a name doesn't rename the sprite that others get from the store.
            var sprite = (Sprite)art.Get<Sprite>("portraits/" + icon.Toy).Copy();
            sprite.Name = icon.Name;
            return sprite;
        }).ToList();
        // The sprites are given twice, inside the atlas and on their own, so they can be found
        // either way.
        return [new SpriteAtlas { Name = "Common", Sprites = sprites }, .. sprites];
    }

    /// <summary>
    /// In this class the plain name Ores means the table above, which hides the path of that name
    /// from TemplateConfig. The constant keeps the path at hand for the Scene attribute, which
    /// takes only constants.
    /// </summary>
    private const string OreFolder = TemplateConfig.Ores;

    private static void Ore(Place root, string toy, float radius)
    {
        Catchable(root, radius);
        // With -12 against -10 the hollow lies behind the ore.
        root.Flat("skin/mine/hollow", -12).Named("hollow").At(0, -8, 0).Sized(radius * 128);
        root.Disc(toy, radius * 112, -10);
    }

    /// <summary>
    /// The square just holds the disc: a radius of 0.7 gives a side of 140 and a disc of 70.
    /// Fields.Prospect reckons with the same 100 units to a radius, so a change here alone would
    /// make its count of throws wrong. As a trigger the disc reports a touch without pushing the
    /// hook.
    /// </summary>
    private static void Catchable(Place root, float radius) =>
        root.With<Rectangle>(area => area.Size = new(200 * radius)).With<CircleCollider2D>(disc => (disc.Radius, disc.IsTrigger) = (100 * radius, true));

    /// <summary>A place on the screen, in dots of 720 x 1280.</summary>
    private static (float X, float Y) Spot(float x, float y) => ((x - 360) / Dots, (640 - y) / Dots);

    /// <summary>
    /// An area without size, pinned to the middle of the one above. Here x and y are in the measure
    /// of the parent, and y grows upwards, unlike in Spot.
    /// </summary>
    private static Place Area(Place above, string name, float x, float y)
    {
        var area = above.Room(name, 0, 0, 0, 0);
        ((Rectangle)area.Object.Transform).Pin(0.5f, 0.5f).Put(x, y, 0, 0);
        return area;
    }

    private static Animator Miner(Place root, float top)
    {
        var miner = root.Put("close/miner").At(-2.75f, top, 2).Turned(160, 8).Sized(1.15f);
        var soot = miner.Flat("skin/effect/smoke-2", 40).At(0.15f, 1.5f, 1).Sized(0.9f).Hidden();
        soot.Part<SpriteRenderer>().Color = Look.Ink.Fade(0.75f);
        miner.With<MinerFigure>(figure => figure.soot = soot.Object);
        var life = new AnimatorController { Name = "Miner" };
        // State and trigger share one name, so setting the trigger work blends into the motion
        // pull within 0.12 s from whatever is playing.
        foreach (var (name, motion) in new[] { ("stand", "idle"), ("work", "pull") })
        {
            life.States.Add(new(name, root.MotionOf(motion)));
            life.Parameters.Add(new(name, ParameterKind.Trigger));
            life.FromAnywhere.Add(new(name, new Condition(name)) { Seconds = 0.12f });
        }

        // Cheer has no trigger, so it must be started by its name; it then goes back to stand
        // without being told.
        life.States.Add(new("cheer", root.MotionOf("cheer"), new AnimatorTransition("stand") { After = 1, Seconds = 0.15f }));
        return miner.Part<Animator>(animator => animator.Controller = life);
    }

    private static void Claw(Place root, Place field, Place machine)
    {
        // The pulley is 250 dots above the middle of the screen, 375 units. Line hangs on the
        // pivot, and the claw, the catch and the tip hang on the line: turning the pivot swings
        // them all, and moving the line lowers them together.
        var pivot = Area(field, "Claw", 0, (640 - Pulley) * 1.5f);
        var line = Area(pivot, "Line", 0, -MachineCtrl.Rest);
        var claw = line.Put("toys/mine claw").At(0, 95, -Units).Sized(0.85f * Units);
        var holds = Area(line, "Catch", 0, -20);
        Area(line, "Tip", 0, -Prospector.TipBelow).With<HookMono>();
        var dots = Area(pivot, "Way", 0, 0);
        // Twelve dots, the first 50 units beyond Prospector.Start and the last 578. They hang on
        // the pivot, not on the line, so they turn with the hook but stay when it goes down.
        for (var i = 0; i < 12; i++) dots.Flat("skin/hint/dot", 20).At(0, -Prospector.Start - 50 - i * 48, 0).Sized(Units);
        pivot.With<MachineCtrl>(ctrl =>
        {
            ctrl.lineRoot = pivot.Object.Transform;
            ctrl.line = (Rectangle)line.Object.Transform;
            ctrl.oreHookRoot = holds.Object.Transform;
            ctrl.guideLine = dots.Hidden().Object.Transform;
            ctrl.leftHook = PartOf("left finger");
            ctrl.rightHook = PartOf("right finger");
            ctrl.centerHook = PartOf("body");
        });

        // The rope is outside the field and its scale, so its width is in units of the world: 0.11
        // is about 9 dots.
        var rope = root.Group("Rope").With<LineRenderer>(rope =>
        {
            rope.Look.Color = Color.Rgb(0xB9743F);
            rope.Look.Width = 0.11f;
            rope.Order = 5;
        });
        // The names belong to the parts of the toy "mine claw". Whoever renames a finger there
        // must do so here and for the winch below.
        Renderer PartOf(string name) => claw.Object.Transform.FindDeep(name)!.Object.Get<Renderer>()!;
        var sound = root.Sound("winch loop");
        root.Group("Winch").With<Winch>(winch =>
        {
            winch.rope = rope.Part<LineRenderer>();
            winch.pulley = pivot.Object.Transform;
            winch.ring = claw.Object.Transform;
            winch.loop = sound.Part<SoundSource>();
            winch.machine = machine.Object.Transform;
            winch.drum = machine.Object.Transform.FindDeep("drum")!;
            winch.leftFinger = claw.Object.Transform.FindDeep("left finger")!;
            winch.rightFinger = claw.Object.Transform.FindDeep("right finger")!;
        });
    }

    private static Place Cart(Place root, float top)
    {
        var cart = root.Put("toys/ore cart").At(3.1f, top, 2).Turned(200, 8).Sized(1.05f);
        // Heap and piece hang on the root, not on the cart, so its turn and size don't bend the
        // rows of three.
        var heap = root.Group("Heap").At(2.55f, top + 1.05f, 0).With<TransformGrid>(grid => (grid.lineNum, grid.spacing) = (3, new(0.48f, 0.2f)));
        var piece = root.Flat("portraits/small nugget", -1).Sized(0.32f).Hidden();
        return cart.With<OreCart>(ores => (ores.heap, ores.piece) = (heap.Part<TransformGrid>(), piece.Part<SpriteRenderer>()));
    }

    /// <summary>What one owns, and a way to the settings.</summary>
    private static void PropBar(Place root)
    {
        // This name exists only after Purse has run.
        var screen = root.Of(root.Object.Transform.Find("UICanvas")!.Object);
        var gear = screen.Of(screen.Widgets.SignButton(screen.Object.Transform, "gear", 64).Object);
        ((Rectangle)gear.Object.Transform).At(28, 114, 64, 64);
        var bar = screen.Room("Props", 20, 1192, 360, 80).With<UIContainerMono>().With<RowLayout>(row => row.Spacing = 10);
        var template = screen.Of(bar.Widgets.SignButton(bar.Object.Transform, "gift", 76).Object).Named("Template")
            .With<LayoutItem>(item => item.Preferred = new(76, 76));
        var face = template.Object.Get<SlabButton>()!.Face!.Transform;
        // The button comes with a gift on its face; it is switched off so that the icon of the
        // prop takes its place.
        foreach (var sign in face.Object.GetAllBelow<Image>(true)) sign.Object.SetActive(false);
        var icon = template.Picture("portraits/dynamite", 8, 4, 60, 60);
        var count = template.Sign("1", 38, 34, 40, 30);
        template.With<PropButton>(button => (button.icon, button.count) = (icon.Part<Image>(), count.Part<Text>()));
        var testers = screen.Room("Testers", 0, 1100, 720, 80);
        // The order of the names decides which tool is which further down: the first goes to
        // lastDebugBtn, the last to testDebugBtn. Steps of 138 leave 10 between buttons of 128,
        // and the fifth ends at 700, with 20 to spare on both sides.
        var tools = new[] { "-1", "+1", "New", "Money", "Again" }
            .Select((name, place) => (Button)testers.Button(name, 20 + place * 138, 0, 128, 64, Tone.Night).Part<SlabButton>()).ToArray();
        testers.Hidden();
        screen.With<GameUICanvas>(mine =>
        {
            mine.bar = bar.Part<UIContainerMono>();
            mine.settingBtn = gear.Part<SlabButton>();
            mine.lastDebugBtn = tools[0];
            mine.nextDebugBtn = tools[1];
            mine.deleteDeBugBtn = tools[2];
            mine.moneyDebugBtn = tools[3];
            mine.testDebugBtn = tools[4];
        });
    }

    /// <summary>The hook never leaves the screen.</summary>
    private static void Walls(Place field)
    {
        // Left, right and below; the top stays open. The side walls begin at 530, 10 units within
        // the edge of the field, and Fields.Widest keeps the ores inside them. The lower one
        // begins at -825, which is dot 1190, just above the bar of props at 1192.
        foreach (var (x, y, width, height) in new[] { (-580f, 0f, 100f, 2400f), (580, 0, 100, 2400), (0, -875, 1300, 100) })
            Area(field, "Wall", x, y).Zone2D(new(width, height));
    }

    /// <summary>What has been earned, and how many throws are left.</summary>
    private static (Text Earned, Bar Bar, Text Hooks) Purse(Place root)
    {
        var purse = root.Room("Purse", 0, 0, 720, 1280);
        // PropBar looks for the screen under its new name, so the renaming must come before it.
        root.Object.Transform.Find("Screen")!.Object.Name = "UICanvas";
        purse.Hidden();
        purse.Picture("skin/pill/dark", 210, 118, 300, 38);
        var bar = purse.Bar("energy", 0, 250, 125, 250, 24);
        purse.Picture("portraits/coin", 200, 112, 50, 50);
        // Has the place and width of the bar, so the sum stands on it.
        var earned = purse.Sign("0", 250, 120, 250, 22);
        purse.Picture("skin/pill/dark", 590, 118, 110, 38);
        purse.Picture("portraits/mine claw", 588, 110, 54, 54);
        return (earned.Part<Text>(), bar.Part<Bar>(), purse.Sign("", 640, 120, 50, 24).Part<Text>());
    }
}
