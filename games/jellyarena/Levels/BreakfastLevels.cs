/*
 * Builds the whole scene of the jelly arena in code. Game writes the rule tables from Plans, fills
 * the pool with hidden templates of players, rivals, cells, drops and maps, and then adds light,
 * cameras and screen. Soft things carry two flat sprites, one for height and one for colour, on
 * layers that the main camera leaves out and that two cameras above take in; Eye hands these
 * cameras and the skin to CameraFollow. A map comes from Map, which lays cloth, fence and crumbs
 * round its zones, and then gets its blocks, bridges and start from Maps.
 */
using JellyArena;

namespace Content.BreakfastGame;

/// <summary>A breakfast table, seen by somebody who is no larger than a strawberry.</summary>
public static class BreakfastLevels
{
    /// <summary>
    /// The fence stands 1.9 outside the radius of a zone, with about one toy for each 3.1 of its
    /// length.
    /// </summary>
    private const float Rim = 1.9f, RimStep = 3.1f, ThreadWidth = 0.26f;

    /// <summary>Of a jelly that is not soft.</summary>
    private static readonly string[] BodyParts = ["body", "glints"];

    private static readonly string[] Dinner = ["feast strawberry", "feast cookie", "feast grapes", "feast doughnut", "feast cherries", "feast apple",
        "feast cookie", "feast pear"];

    private const int Pink = 0xF79AA0, Sky = 0x8CC8EE, Mint = 0xA5D692, Honey = 0xFFC670;

    private static readonly Sprite SpotShape = new() { Area = new(0, 0, 200, 200) };

    private static readonly Material Unseen = new("lit") { IsInvisible = true, WritesDepth = false };
    private static readonly Material HeightSpot = Liquid.SpotLook(isColor: false), ColorSpot = Liquid.SpotLook(isColor: true);
    private static readonly Material HeightThread = Liquid.SpotLook(isColor: false, isThread: true);
    private static readonly Material ColorThread = Liquid.SpotLook(isColor: true, isThread: true);

    /// <param name="Rivals">Simple, normal and hard ones.</param>
    /// <param name="Food">Groups of sugar.</param>
    private sealed record Plan(string Name, string Hint, string Map, int Start, (int Simple, int Normal, int Hard) Rivals, int Food, int Seconds);

    /// <summary>
    /// The order counts: the place in this list plus one is the id in the level table, and names
    /// and hints reach the screen in the same order. The map of a plan must be spelled like one
    /// that Maps builds, since the pool key is made from that name.
    /// </summary>
    private static readonly Plan[] Plans =
    [
        new("Breakfast", "", "open cloth", 4, (5, 0, 0), 60, 45),
        new("Small ones", "Green numbers: eat them whole", "open cloth", 8, (7, 0, 0), 30, 50),
        new("The doughnut", "Chased? Run round the doughnut", "doughnut", 4, (4, 1, 0), 45, 60),
        new("From behind", "Bite the tails of smaller ones", "open cloth", 4, (2, 3, 0), 40, 60),
        new("Two plates", "Leave the empty plate", "two plates", 4, (4, 2, 0), 36, 60),
        new("Tea party", "Hide behind the cups", "tea party", 3, (2, 3, 2), 40, 70),
        new("Crumb", "Small is fast", "open cloth", 1, (3, 3, 1), 50, 70),
        new("Crowded plate", "Let them eat each other first", "small plate", 4, (3, 2, 3), 20, 50),
        new("Toast maze", "Look round each corner", "toast maze", 4, (2, 3, 3), 50, 75),
        new("The whole table", "Everything you know", "whole table", 2, (3, 4, 4), 50, 75),
    ];

    [Scene(GameDefine.PREFAB_GAME)]
    public static void Game(Place game)
    {
        game.With<StaticPool>(tables =>
        {
            // The third plan becomes "3,4,4,1,0,45,doughnut,60". Commas part the cells, so a map
            // name must not contain one.
            tables.mLevelObj = ArenaTables.Write("id,init_point,simple_counts,normal_counts,hard_counts,colourless_counts,map,time", Plans.Select((plan, i) =>
                $"{i + 1},{plan.Start},{plan.Rivals.Simple},{plan.Rivals.Normal},{plan.Rivals.Hard},{plan.Food},{plan.Map},{plan.Seconds}"));
            // A comma parts cells and # parts the numbers within one cell; an empty cell keeps the
            // later ones in their columns.
            tables.globalConfigObj = ArenaTables.Write("id,param1,param2,desc", "1,4,,speed",
                "3,0,5#40,seconds between looks at the food and percent that call for more", "4,3,,room round new food",
                "5,0,2#3,pieces in a group", "6,0,1#7,cells with which rivals begin", "7,8,,room round each at the start", "8,1,,reach of a mouth",
                    "9,14,,most cells");
            // For both types the ranks join without a gap, 1 to 10, 11 to 30 and 31 to 200, so a
            // new bound has to be moved in two rows.
            tables.mRateObj = ArenaTables.Write("id,type,point_rank_min,point_rank_max,rate", "1,1,1,10,118", "2,1,11,30,140", "3,1,31,200,165", "4,2,1,10,95",
                "5,2,11,30,85", "6,2,31,200,72");
            // Strolls, fetches, goes to others; seconds of a stroll and of an approach; sight; seconds of a hunt; rest after the player.
            tables.robotObj = ArenaTables.Write("id,type,param1,param2,param3,param4,param5,param6",
                "1,simple,50#45#5,1#3,1#2,2,1#2,6", "2,normal,30#60#10,1#2,1#3,3,1#3,5", "3,hard,20#60#20,1#2,1#3,4,2#4,5");
        });
        game.Group("Sounds").With<SoundManager>(sounds =>
        {
            sounds.mVictory = game.SoundOf("crowd cheer");
            sounds.mFail = game.SoundOf("sad");
            sounds.mAttract = game.SoundOf("slurp");
            sounds.mOneShotSource = game.Group("Effects").Part<SoundSource>();
            sounds.mBGMSource = game.Group("Music").Part<SoundSource>();
            sounds.mMealSource = game.Sound("pop 1").Part<SoundSource>();
            sounds.mBGM = game.Art<Sound>("songs/lazy afternoon");
        });
        var lent = game.Group("Lent").Hidden();
        // The templates are made while this array is being filled, under the same hidden group
        // that is the pool's root. Maps runs lazily and is drawn out here by the spread; each map
        // gets its key from its object's name, so that name must be set by then. The player's
        // template alone gets the truce bubble.
        game.Group("Pool").With<PrefabPoolManager>(pool => (pool.RootTrans, pool.mPrefabArr) = (lent.Object.Transform,
        [
            Lend(GameDefine.PREFAB_KEY_PLAYER, InBubble(Head<PlayerBehaviour>(lent))),
            Lend(GameDefine.PREFAB_KEY_ENEMY, Head<EnemyBehaviour>(lent)),
            Lend(GameDefine.PREFAB_KEY_CELL, Cell(lent)),
            Lend(GameDefine.PREFAB_KEY_DROP, Drop(lent, "sugar drop", 0.36f, 12)),
            Lend(GameDefine.PREFAB_KEY_MORSEL, Morsel(lent)),
            Lend(GameDefine.PREFAB_KEY_FXATTRACT, Splash(lent)),
            .. Maps(lent).Select(map => Lend(string.Format(GameDefine.PREFAB_KEY_MAP, map.Object.Name), map)),
        ]));
        game.Light("kitchen table");
        var eye = Eye(game);
        Screen(game);
        game.With<WorldManager>(match => match.mCameraMgr = eye);
    }

    private static PrefabPool.PrefabItem Lend(string path, Place thing) => new() { assetPath = path, assetObj = thing.Object };

    private static void Screen(Place game)
    {
        game.Steering<JellyStick>(stick => stick.DeadZone = 0.06f);
        var hand = game.Picture("skin/hint/point", 330, 1040, 116, 96).With<GuideHand>(guide => (guide.Way, guide.Seconds) = (new(0, 150), 0.9f));
        // The hand is made first because the signs keep a reference to it.
        game.Signs("Be the biggest").With<GameSigns>(signs => signs.Hand = hand.Object);
        var tip = game.Sign("", 30, 880, 660, 60).Hidden();
        var eaten = game.Picture("skin/pill/dark", 584, 118, 118, 44).Sign("", 0, 9, 118, 20);
        var board = game.Group("Board").Part<ArenaBoard>();
        game.With<InGameUI>(screen =>
        {
            screen.board = board;
            screen.signs = game.Object.GetBelow<GameSigns>(true)!;
            screen.mEatTipTxt = tip.Object.Get<Text>()!;
            screen.mEatTxt = eaten.Object.Get<Text>()!;
            // Both lists follow Plans, so entry 0 belongs to the level with id 1.
            screen.names = [.. Plans.Select(plan => plan.Name)];
            screen.hints = [.. Plans.Select(plan => plan.Hint)];
        });
    }

    private static CameraFollow Eye(Place game)
    {
        var rig = game.Group("Eye");
        var arm = rig.Group("Arm");
        // The mask takes in all layers but the two of the liquid. Without that the height and
        // colour sprites would show on the table as flat spots.
        var main = arm.Camera(0, 0, 0).Part<Camera>(camera =>
            (camera.FieldOfView, camera.LayerMask) = (34, ~(1 << Liquid.HeightLayer | 1 << Liquid.ColorLayer)));
        // After the table: most of the skin lies below it, where nobody sees it.
        var skin = game.Group("Skin").Turned(0, 90).With<MeshRenderer>(shown =>
            (shown.CastsShadow, shown.Material) = (false, new("jelly") { Queue = Material.Queues.Solid + 10 }));
        // Arm lies below the rig, so CameraFollow can tilt it apart from the rig, and the main
        // camera goes along with it.
        return rig.Part<CameraFollow>(eye =>
        {
            eye.mAngleTrans = arm.Object.Transform;
            eye.mMainCamera = main;
            eye.mLiquidTrans = skin.Object.Transform;
            eye.Lag = 0.06f;
            eye.mHeightCamera = Above("Heights", Liquid.HeightLayer);
            eye.mColorCamera = Above("Colors", Liquid.ColorLayer);
            eye.mAngleCurve = Curve.Flat((0, 0), (1, 1));
            eye.mDistance1Curve = Curve.Flat((0, 0), (1, 1));
            eye.mDistance2Curve = Curve.Flat((0, 0), (1, 1));
        });

        // Each of the two sees a single layer, without perspective, and clears to zero, so where
        // no spot lies neither height nor colour is left behind. They are turned like the spots
        // and the skin, which keeps all of them in one plane.
        Camera Above(string name, int layer) => game.Group(name).Turned(0, 90).Part<Camera>(camera =>
        {
            camera.IsMain = false;
            camera.IsFlat = true;
            camera.Depth = -1;
            camera.LayerMask = 1 << layer;
            camera.Clearing = Clearing.Color;
            camera.Background = default;
        });
    }

    /// <summary>What of a soft thing only the cameras above see.</summary>
    private static (SpriteRenderer Height, SpriteRenderer Color) Spots(Place thing, float radius)
    {
        // Both sprites have the same size and place, so what one says about height fits what the
        // other says about colour. The caller must hand them to its behaviour.
        return (Spot("Height", Liquid.HeightLayer, HeightSpot), Spot("Color", Liquid.ColorLayer, ColorSpot));

        SpriteRenderer Spot(string name, int layer, Material look)
        {
            // Wider than the body by Liquid.Reach, the same factor that Drop uses for its threads;
            // change it in one place only and the two no longer match.
            var spot = thing.Group(name).Turned(0, 90).Sized(radius * Liquid.Reach);
            spot.Object.Layer = layer;
            return spot.Part<SpriteRenderer>(shown => (shown.Sprite, shown.Material) = (SpotShape, look));
        }
    }

    /// <summary>Only its shadow is seen.</summary>
    private static void Shade(Place thing, float wide, float high, float y) =>
        thing.Sculpt("Shade", ball => ball.Ball(wide, high, wide).At(y: y).Plastic(0xFFFFFF), 0.8f).With<MeshRenderer>(shown => shown.Materials[0] = Unseen);

    /// <summary>
    /// Shared by the player and the rivals, with T as the only difference. Both faces hang below
    /// Head and turn with it, while shade and spots hang on the role itself and do not. The calm
    /// face is shown at first and the hungry one is hidden; the lids are kept in that same order.
    /// </summary>
    private static Place Head<T>(Place lent) where T : RoleBehaviour
    {
        var role = lent.Group(typeof(T).Name).With<BlobShadow>(spot => spot.Radius = 0.8f);
        var head = role.Group("Head");
        var calm = Face(head, "jelly head");
        var hungry = Face(head, "hungry jelly head").Hidden();
        MeshRenderer[] lids = [Lids(calm), Lids(hungry)];
        Shade(role, .74f, .68f, .46f);
        var (height, color) = Spots(role, .74f);
        return role.With<T>(jelly =>
        {
            jelly.mHeadTrans = head.Object.Transform;
            jelly.calm = calm.Object;
            jelly.hungry = hungry.Object;
            jelly.mHeightSprite = height;
            jelly.mColorSprite = color;
            jelly.mEyeBackRendererArr = lids;
        });
    }

    private static Place InBubble(Place role)
    {
        // The bubble is added to the given role and the same role is returned, so it can be
        // wrapped round the call that builds the head. The ball has a radius of 1.08 and is raised
        // by 0.5 to surround the head.
        var skin = role.Sculpt("Truce", bubble =>
        {
            bubble.Ball(1.08f).Bubble(0xBFF4FF);
            // Where the camera sees it at the upper left.
            bubble.Tube(.06f, (-.42f, .96f, .27f), (-.65f, .86f, .11f), (-.8f, .72f, -.11f)).Light(0xFFFFFF);
            bubble.Ball(.07f).At(-.85f, .56f, -.35f).Light(0xFFFFFF);
        }, 2).At(0, .5f, 0);
        // Otherwise the clear bubble would darken the table like a solid ball.
        skin.Object.Get<MeshRenderer>()!.CastsShadow = false;
        return role.With<TruceBubble>(truce => truce.skin = skin.Object);
    }

    /// <summary>Round the eyes of a face, so that they look out of the skin instead of lying on it.</summary>
    private static MeshRenderer Lids(Place face) => face.Of(face.Object.Transform.Find("head")!.Object)
        .Sculpt("Lids", lids => lids.Ball(0.21f, 0.235f, 0.1f).Turn(y: 20).At(0.222f, 0.12f, 0.4f).Glass(0xFFFFFF).Mirrored()).Part<MeshRenderer>();

    /// <summary>A toy without its body.</summary>
    private static Place Face(Place head, string toy)
    {
        var face = head.Toy(toy);
        // The toy must have children with these names, or the lookup fails while the scene is
        // being built. They are switched off, not removed; the skin of the liquid takes their
        // place.
        foreach (var name in BodyParts) face.Object.Transform.Find(name)!.Object.SetActive(false);
        return face;
    }

    /// <summary>
    /// A piece of a body without a face. Shade and spots share the radius of 0.48, so shadow and
    /// skin stay equally wide.
    /// </summary>
    private static Place Cell(Place lent)
    {
        var cell = lent.Group("Cell").With<BlobShadow>(spot => spot.Radius = 0.53f);
        Shade(cell, .48f, .4f, .3f);
        var (height, color) = Spots(cell, .48f);
        return cell.With<Cell>(made => (made.mHeightSprite, made.mColorSprite) = (height, color));
    }

    /// <param name="toy">What it is as long as it is hard.</param>
    /// <param name="radius">Of what it melts to.</param>
    private static Place Drop(Place lent, string toy, float radius, float speed)
    {
        var drop = lent.Group(toy);
        var body = drop.Group("Body");
        var hard = body.Toy(toy).Sized(1.15f).Turned(180);
        // Shade and spots lie in the hidden part, so a drop that is still hard leaves no mark in
        // the heights and colours. Both parts are below Body and move together.
        var soft = body.Group("Soft").Hidden();
        Shade(soft, radius, radius * 0.9f, radius * 0.6f);
        var (height, color) = Spots(soft, radius);
        return drop.With<Drop>(made =>
        {
            made.body = body.Object.Transform;
            made.hard = hard.Object;
            made.soft = soft.Object;
            made.mConnectSpeed = speed;
            // Larger drops stand higher in proportion: sugar with 0.36 gets 1.2 times that, about
            // 0.43, and a swallowed head with 0.92 gets 1.5 times, which is 1.38.
            made.height = (radius > 0.5f ? 1.5f : 1.2f) * radius;
            made.mHeightSprite = height;
            made.mColorSprite = color;
            made.mHeightLine = Thread(Liquid.HeightLayer, HeightThread);
            made.mColorLine = Thread(Liquid.ColorLayer, ColorThread);
            // This colour is no tint: it carries a height, which the camera for heights reads from
            // the line.
            made.mHeightLine.Look.Color = Liquid.HeightOf(0.1f, ThreadWidth);
        });

        LineRenderer Thread(int layer, Material look)
        {
            // Beside Body and not in it, so moving or scaling the body leaves the thread alone.
            var thread = drop.Group("Thread");
            thread.Object.Layer = layer;
            return thread.Part<LineRenderer>(line =>
            {
                line.Material = look;
                line.Look.IsRound = false;
                line.Look.Width = ThreadWidth * Liquid.Reach;
                // Thin in the middle, like anything that one draws out.
                line.Look.Widths = Curve.Flat((0, 1.4f), (0.5f, 1), (1, 1.2f));
            });
        }
    }

    /// <summary>Small drops in the colour of whoever threw the thread.</summary>
    private static Place Splash(Place lent)
    {
        // White for the first 0.6 of a life leaves the given colour as it is; after that the drops
        // fade out.
        var splash = lent.Burst("splash").Sized(0.7f);
        foreach (var emitter in splash.Object.GetAllBelow<Emitter>(true))
            emitter.ColorOverLife = new((0, Color.White), (0.6f, Color.White), (1, Color.White.Fade(0)));
        return splash;
    }

    /// <summary>A head that is being swallowed.</summary>
    private static Place Morsel(Place lent)
    {
        // Starts as an ordinary drop with the toy of a head and is then changed: the toy loses its
        // body, and what is left of it is the face.
        var morsel = Drop(lent, "jelly head", 0.92f, 5);
        var drop = morsel.Object.Get<Drop>()!;
        foreach (var name in BodyParts) drop.hard.Transform.Find(name)!.Object.SetActive(false);
        // Its eyes stay on top of what melts.
        drop.hard.Transform.SetParent(drop.body);
        // This and the steps before it need the toy, so they must come before the next line, after
        // which hard means the soft part and the face can no longer be reached through it.
        drop.hard.Feel(Mood.Scared);
        // With both fields on the same object, a switch from hard to soft no longer takes the eyes
        // away.
        drop.hard = drop.soft;
        drop.isHead = true;
        return morsel;
    }

    /// <summary>
    /// Each map is handed out after its blocks, bridges and start are in place. Where Start is not
    /// called, as on the open cloth and the whole table, the start stays in the middle, so nothing
    /// may block that spot.
    /// </summary>
    private static IEnumerable<Place> Maps(Place lent)
    {
        var open = Map(lent, "open cloth", Pink, (0, 0, 20));
        // All of them must end within the radius of 20. The farthest is the doughnut at (3, 16):
        // 16.3 from the middle plus its own 1.8 makes 18.1.
        foreach (var (toy, x, z, radius) in new[]
        {
            ("feast cookie", 6.5f, 5.5f, 1.7f), ("feast strawberry", -6, 3.5f, 1.1f), ("feast cherries", 3.5f, -6.5f, 1.2f), ("feast doughnut", -8, -7, 2),
            ("feast grapes", 10.5f, -4, 1.3f), ("feast apple", -2, 11, 1.4f), ("feast cookie", -14, 7, 1.7f), ("feast strawberry", 13, 8, 1.1f),
            ("feast pear", 7, -13.5f, 1.3f), ("feast doughnut", 3, 16, 1.8f), ("feast cherries", -9, 13, 1.2f), ("feast cookie", -4, -15, 1.6f),
        }) Block(open, toy, x, z, radius);
        yield return open;

        var ring = Map(lent, "doughnut", Sky, (0, 0, 17));
        Block(ring, "feast doughnut", 0, 0, 7);
        // The doughnut ends at 7 and the zone at 17, so 12 is the middle of the way round.
        Start(ring, 0, -12);
        yield return ring;

        var plates = Map(lent, "two plates", Pink, (0, -11.5f, 10), (0, 11.5f, 10));
        // The plates end at -1.5 and 1.5 and leave a gap of 3. The bridge runs from middle to
        // middle and so overlaps both; the spoon, 8 long, is what one sees of it.
        plates.With<MapBehaviour>(map => map.bridges.Add(new() { From = new(0, -11.5f), To = new(0, 11.5f), Width = 5 }));
        plates.Sculpt("Spoon", spoon =>
        {
            spoon.Box(4.4f, .3f, 8, .14f).At(0, -.12f).Metal(0xDDE6F2);
            spoon.Ball(3, .16f, 3.4f).At(0, 0, 4.6f).Metal(0xE6EDF6);
        });
        Start(plates, 0, -12);
        yield return plates;

        var party = Map(lent, "tea party", Mint, (0, 0, 19));
        // Rows and columns at -8.4, 0 and 8.4. Each cup blocks 2.7 round its middle, which leaves
        // lanes 3 wide between neighbours.
        for (var i = 0; i < 9; i++) Cup(party, (i % 3 - 1) * 8.4f, (i / 3 - 1) * 8.4f, i);
        // The point between four cups, 5.9 from each middle and so 3.2 from what they block.
        Start(party, 4.2f, -4.2f);
        yield return party;

        var small = Map(lent, "small plate", Honey, (0, 0, 15));
        Start(small, 0, -11);
        yield return small;

        var maze = Map(lent, "toast maze", Sky, (0, 0, 19));
        // A grid of four by four at -12, -4, 4 and 12 without its corners, which would reach 19.8
        // from the middle and so out of the zone of 19. The slices are 4 wide, and so are the
        // lanes between them; the start lies where the middle lanes cross.
        for (var i = 0; i < 16; i++)
            if (i is not (0 or 3 or 12 or 15)) Toast(maze, (i % 4 - 1.5f) * 8, (i / 4 - 1.5f) * 8, i);
        Start(maze, 0, 0);
        yield return maze;

        // The zones overlap by 2, since 20 and 9 add up to more than the 27 between their middles,
        // and the bridge widens the passage.
        var table = Map(lent, "whole table", Honey, (0, 0, 20), (0, 27, 9));
        table.With<MapBehaviour>(map => map.bridges.Add(new() { From = Vector2.Zero, To = new(0, 27), Width = 6 }));
        Block(table, "feast doughnut", -8, 8, 4.5f);
        Block(table, "feast cookie", 9, -8, 3);
        foreach (var (i, place) in new[] { (8f, 6f), (-8f, -8f), (1f, -14f) }.Index()) Cup(table, place.Item1, place.Item2, i);
        yield return table;
    }

    /// <summary>Whoever crawls on a round place looks up to a fence of fruit and cake.</summary>
    private static Place Map(Place lent, string name, int color, params (float X, float Z, float Radius)[] zones)
    {
        // The name ends up on the object and is read again for the pool key. Of the kitchen
        // table's look only the light is kept: its scenery and its own surface are switched off,
        // and Cloth paints a new one.
        var map = lent.Group(name).Put("grounds/kitchen table").Named(name);
        map.With<SceneLight>(light => (light.Surroundings.ShadowDistance, light.Surroundings.ShadowSoftness) = (34, 0.06f));
        map.Object.Transform.Find("scenery")!.Object.SetActive(false);
        map.Object.Get<MeshRenderer>()!.Enabled = false;
        Cloth(map, color);
        var starts = map.Group("Starts");
        map.With<MapBehaviour>(made =>
        {
            made.mEmptyZoneArr = [.. zones.Select(zone => new EmptyZone { pos = new(zone.X, 0, zone.Z), radius = zone.Radius })];
            made.mPlayerBornTrans = starts.Object.Transform;
        });
        // There has to be a first child, because Start moves it instead of making one. Left alone,
        // it stays at the middle of the map.
        starts.Group("Start");
        // Zones of 15 and more lie on the bare cloth. Both zones of the two plates, with 10, get
        // one; on the whole table only the small zone with 9 does.
        var isPlate = zones.Length > 1 || zones[0].Radius < 15;
        var next = 0;
        var plates = new Paving();
        foreach (var (x, z, radius) in zones)
        {
            if (isPlate && radius < 15) AddPlate(plates, x, z, radius);
            // Rounded down, so the toys never stand closer than planned: a radius of 20 gives
            // 137.6 / 3.1, which is 44 toys.
            var count = (int)(MathF.Tau * (radius + Rim) / RimStep);
            for (var i = 0; i < count; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / count);
                var place = new Vector2(x + cos * (radius + Rim), z + sin * (radius + Rim));
                // Leaves out toys that would stand in or close to a zone, and those in the
                // corridor 8.8 wide between two zones. A toy is 1.9 from its own zone, more than
                // the 1.4 asked for, so its own zone never rules it out. The corridor only works
                // for zones that lie along z, the first with the smaller z.
                var isInTheWay = zones.Any(zone => Vector2.Distance(new(zone.X, zone.Z), place) < zone.Radius + 1.4f) || zones.Length > 1
                    && MathF.Abs(place.X) < 4.4f && place.Y > zones[0].Z && place.Y < zones[1].Z;
                // Steps of 5 through eight toys visit all of them before one comes again: 0, 5, 2,
                // 7, 4, 1, 6, 3. The count moves on only for toys that are placed, also across
                // zones, so gaps do not break the order.
                if (!isInTheWay) map.Toy(Dinner[next++ * 5 % Dinner.Length]).At(place.X, 0, place.Y).Turned(i * 47).Sized(1.6f + i % 3 * 0.25f);
            }
        }

        // After the loop, so that the plates of all zones become one piece.
        plates.On(map.Group("Plates"));
        AddCrumbs(map, zones);
        return map;
    }

    /// <summary>With a blue rim, and flowers round its middle.</summary>
    private static void AddPlate(Paving plates, float x, float z, float radius)
    {
        // Each smaller circle lies a little higher than the one round it, from 0.01 up to 0.035,
        // with the flowers above that. All of it must stay above the cloth, whose highest squares
        // lie at 0.006.
        plates.Fan(0.01f, Color.Rgb(0xC9D8F2), Circle(x, z, radius + 1.2f)).Fan(0.02f, Color.White, Circle(x, z, radius + 1))
            .Fan(0.025f, Color.Rgb(0x8FC2F2), Circle(x, z, radius - 0.2f)).Fan(0.03f, Color.Rgb(0xE4ECF8), Circle(x, z, radius - 0.9f))
            .Fan(0.035f, Color.Rgb(0xF7FAFF), Circle(x, z, radius - 1.05f));
        const int Flowers = 7, Petals = 5;
        for (var i = 0; i < Flowers; i++)
        {
            // The flowers stand in a ring at 0.55 of the radius, so on a plate of 10 they are 5.5
            // from its middle. Their petals keep their size on any plate.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Flowers);
            var left = x + sin * radius * 0.55f;
            var ahead = z + cos * radius * 0.55f;
            for (var k = 0; k < Petals; k++)
            {
                var (aside, up) = MathF.SinCos(k * MathF.Tau / Petals);
                plates.Fan(0.04f, Color.Rgb(i % 2 == 0 ? 0xF9C6D4 : 0xC3DCF7), Circle(left + aside * 0.55f, ahead + up * 0.55f, 0.42f));
            }

            plates.Fan(0.045f, Color.Rgb(0xFFE39A), Circle(left, ahead, 0.32f));
        }
    }

    /// <summary>And sprinkles. One crawls over them.</summary>
    private static void AddCrumbs(Place map, (float X, float Z, float Radius)[] zones)
    {
        int[] colors = [0xD9975A, 0xC27B42, 0xE8B070, 0xFF7FA8, 0x6FD0F2, 0xFFD75E];
        // The start value is the number of zones, so it does not change from one run to the next.
        var dice = new Dice((ulong)zones.Length);
        map.Sculpt("Crumbs", crumbs =>
        {
            // The number grows with the square of the radius, which keeps the crumbs equally
            // dense: 200 for a radius of 20, 41 for one of 9.
            foreach (var (x, z, radius) in zones)
                for (var i = 0; i < radius * radius / 2; i++)
                {
                    var place = dice.InCircle() * radius;
                    var color = colors[i % colors.Length];
                    // The first three colours make flat crumbs, the other three make thin rods
                    // laid on their side. A new colour has to go on the right side of that 3.
                    var crumb = i % colors.Length < 3 ? crumbs.Ball(dice.Range(.08f, .2f), .08f, dice.Range(.08f, .16f))
                        : crumbs.Can(.05f, .3f, .04f).Turn(x: 90);
                    crumb.At(x + place.X, .05f, z + place.Y).Plastic(color);
                }
        }, 1).Object.Get<MeshRenderer>()!.CastsShadow = false;
    }

    /// <summary>Stripes of one colour both ways, darker where they cross.</summary>
    private static void Cloth(Place map, int color)
    {
        const float Side = 52, Stripe = 2;
        var thin = Color.Lerp(Color.Rgb(color), Color.Rgb(0xFFF8F0), 0.45f);
        var full = Color.Rgb(color);
        var cloth = new Paving();
        // From the top: what is covered is never painted.
        for (var a = -Side; a < Side; a += 2 * Stripe)
            for (var b = -Side; b < Side; b += 2 * Stripe) cloth.Area(a, b, a + Stripe, b + Stripe, 0.006f, full);
        // Stripes both ways share one height and one colour, so it does not matter which lies on
        // top where they cross; the darker squares at 0.006 cover those places anyway.
        for (var a = -Side; a < Side; a += 2 * Stripe)
            cloth.Area(a, -Side, a + Stripe, Side, 0.003f, thin).Area(-Side, a, Side, a + Stripe, 0.003f, thin);
        cloth.Area(-Side, -Side, Side, Side, 0, Color.Rgb(0xFFF8F0));
        cloth.On(map.Group("Cloth"));
    }

    /// <summary>
    /// Only after Map, which sets up the starts. It moves the first start and adds none.
    /// </summary>
    private static void Start(Place map, float x, float z) => map.Object.Get<MapBehaviour>()!.mPlayerBornTrans[0].LocalPosition = new(x, 0, z);

    /// <summary>
    /// A block is a rectangle grown by Round on all sides. Half of zero makes a circle, as for cups
    /// and cakes; a toast with 3.2 and 0.4 reaches 1.6 + 0.4 = 2 each way, just the half of its 4.
    /// </summary>
    private static void Stand(Place map, float x, float z, float width, float length, float round) =>
        map.Object.Get<MapBehaviour>()!.blocks.Add(new() { Middle = new(x, z), Half = new(width / 2, length / 2), Round = round });

    private static void Block(Place map, string toy, float x, float z, float radius)
    {
        var thing = map.Toy(toy);
        // Measured before the toy is turned and sized, for the scale comes from its own width: a
        // toy 2 wide that should have a radius of 1.7 is sized by 3.4 / 2 = 1.7. Only the width
        // along x counts, so a toy that is much longer along z would stick out of its round block.
        var (low, high) = thing.Extent();
        thing.At(x, 0, z).Turned(20).Sized(2 * radius / (high.X - low.X));
        Stand(map, x, z, 0, 0, radius);
    }

    private static void Cup(Place map, float x, float z, int number)
    {
        uint[] colors = [0x6FB7F0, 0xF58AA8, 0x8FD08A, 0xFFC04D];
        map.Sculpt("Cup", cup =>
        {
            var color = (int)colors[number % colors.Length];
            cup.Can(2.9f, .22f, .1f).At(y: .11f).Plastic(0xFFFFFF);
            cup.Lathe((0, .2f), (1.2f, .2f), (1.9f, .9f), (2.1f, 2.2f), (1.9f, 2.2f), (1.75f, 1.9f)).Plastic(color);
            cup.Can(1.85f, .1f, .03f).At(y: 1.9f).Glass(0xB5652E);
            cup.Ring(.62f, .2f).Turn(x: 90).At(2.3f, 1.3f).Plastic(color);
        }).At(x, 0, z).Turned(number * 70);
        // The blocked circle of 2.7 lies between the wall of the cup at 2.1 and the rim of its
        // saucer at 2.9, so one can get a little way onto the saucer.
        Stand(map, x, z, 0, 0, 2.7f);
    }

    private static void Toast(Place map, float x, float z, int number)
    {
        map.Sculpt("Toast", toast =>
        {
            toast.Box(4, .9f, 4, .4f).At(y: .45f).Cloth(0xC98442);
            toast.Box(3.5f, .2f, 3.5f, .3f).At(y: .9f).Cloth(0xFFE3AE);
            // The number picks one of three toppings by its remainder: 0 the square piece, 1 and 2
            // a flat ball in one of two colours.
            if (number % 3 == 0) toast.Box(1.5f, .3f, 1.5f, .12f).At(.2f, 1.1f, -.1f).Plastic(0xFFE36B);
            else toast.Ball(1.2f, .16f, 1).At(y: 1).Glass(number % 3 == 1 ? 0xE0364A : 0xF58A1F);
        }).At(x, 0, z);
        Stand(map, x, z, 3.2f, 3.2f, 0.4f);
    }

    /// <summary>
    /// Sixty points, one every 6 degrees, beginning at the largest z and going on towards larger x.
    /// The sine belongs to x here and the cosine to z.
    /// </summary>
    private static (float X, float Z)[] Circle(float x, float z, float radius) =>
        [.. Enumerable.Range(0, 60).Select(i => MathF.SinCos(i * MathF.Tau / 60)).Select(way => (x + radius * way.Sin, z + radius * way.Cos))];
}
