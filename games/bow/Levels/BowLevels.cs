/*
 * Builds the prefabs of the bow game: one for the game itself, with camera, signs, fighters and
 * weapons, and one for each entry of Plans. All hands them out as parcels, each with the method
 * that fills it. Game makes the parts first and then ties them to the fields of
 * RurireziVodevezodLevelEnter, while Build puts up two towers, the two places to stand and
 * whatever is in the way. The two sides meet in the order of Roles: a level only names an index,
 * and the fighter with that index is made in Game.
 */
using RurireziVodevezod;

namespace Content.BowGame;

/// <summary>Two towers with a town between them.</summary>
public static class BowLevels
{
    private const string Home = "divivezeri/rurirezivodevezod/prefab/levelcomponents/";
    /// <summary>
    /// A tower's model is 10 high and is put that far below the place to stand. The balloon's model
    /// is 5.3 high, which Build divides by to get its size.
    /// </summary>
    private const float Top = 10, HalfTower = 2.3f, BalloonHeight = 5.3f;

    /// <summary>The rivals by their numbers, and then the player.</summary>
    private static readonly string[] Roles = ["bronze age warrior", "lancer", "corsair", "legionary", "boxing king", "archer"];

    /// <summary>By what they are for.</summary>
    private static readonly string[] Sounds =
    [
        "hit soft", "explosion 2", "throw", "arrow ground", "bow", "arrow hit", "click 1", "drum roll", "bullseye", "arrow ground", "javelin", "javelin hit",
        "win short", "loss short",
    ];

    /// <summary>What the moves of the game look like.</summary>
    private static readonly (int Number, string Motion)[] Motions =
    [
        (0, "idle"), (1, "sway"), (2, "idle"), (3, "wave"), (6, "fist pump"), (7, "throw"), (8, "draw bow"), (9, "salute"), (10, "stomp"),
        (11, "laugh"), (12, "applaud"), (13, "cheer"), (14, "dance"), (15, "throw"), (16, "let fly"), (17, "head over"), (18, "double up"),
        (19, "get up"), (20, "cower"), (21, "scared"), (22, "dizzy"), (23, "knees away"), (25, "blown up"), (27, "sad"), (28, "hop on one"),
        (29, "stumble"), (30, "fall"),
    ];

    /// <param name="Rival">His number.</param>
    /// <param name="Far">From tower to tower.</param>
    /// <param name="High">His tower, against ours.</param>
    private sealed record Plan(string Name, string Hint, int Rival, WeaponType Weapon, float Far, float High, params Thing[] Things);

    /// <summary>Something in the way: its middle, its size, where it goes.</summary>
    private sealed record Thing(string Kind, float X, float Y, float Width, float Height, float Rises = 0, float Seconds = 3);

    /// <summary>
    /// The order gives the level its number, from 1. All places are measured from the player's
    /// stand at 0, 0, and a Thing's X and Y are its middle: the two washing lines fill 1.6 to 3.2
    /// and 9.6 to 11.2, which leaves a gap from 3.2 to 9.6.
    /// </summary>
    private static readonly Plan[] Plans =
    [
        new("Neighbours", "Aim along the green dots", 1, WeaponType.Bow, 14, 0),
        new("Uphill", "Higher, farther", 1, WeaponType.Bow, 20, 3),
        new("The chimney", "High, over the chimney", 2, WeaponType.Javelin, 20, 0, new Thing("chimney", 10, -1.5f, 1.6f, 15)),
        new("Down there", "Near is enough", 2, WeaponType.Bomb, 24, -6),
        new("Washing day", "Between two lines", 3, WeaponType.Bow, 24, 2, new Thing("washing", 12, 2.4f, 3, 1.6f), new Thing("washing", 12, 10.4f, 3, 1.6f)),
        new("The balloon", "High over the balloon", 3, WeaponType.Javelin, 28, 5, new Thing("balloon", 14, 7.3f, 2.4f, 4.6f, 2.2f, 1.6f)),
        new("Sleepy guard", "Take your time", 4, WeaponType.Bomb, 36, 0),
        new("The sharp one", "The head, or nothing", 4, WeaponType.Javelin, 34, 0, new Thing("shield", 32.3f, 1, 0.3f, 2.2f)),
        new("No green", "Learn from your last shot", 5, WeaponType.Bow, 20, 0),
        new("The king", "Over the chimney, past the balloon", 5, WeaponType.Javelin, 30, 4, new Thing("chimney", 15, 0, 1.6f, 13),
            new Thing("balloon", 21, 6.8f, 2.4f, 4.6f, 4, 2)),
    ];

    [Parcels]
    public static IEnumerable<Parcel> All() =>
        [Parcel.Of(Home + "games.prefab", Game), .. Plans.Select((plan, i) => Parcel.Of($"{Home}level{i + 1}.prefab", level => Build(level, plan, i + 1)))];

    private static void Game(Place root)
    {
        // Far behind the duel, which takes place at a depth of 0.
        var town = root.Group("Town").At(0, 1.5f, 26).Sized(3.6f);
        town.Backdrop("castle yard");
        root.Group("Camera").At(0, 2, -14).With<Camera>(camera => camera.FieldOfView = 60).With<SoundListener>()
            .With<FixedFollowCamera>(camera => (camera.Town, camera.posYArea) = (town.Object.Transform, new(-6, 12)));
        root.Group("Light").Light("castle yard").With<SceneLight>(light =>
        {
            light.Surroundings.HasShadows = true;
            light.Surroundings.ShadowStrength = 0.6f;
            light.Surroundings.ShadowDistance = 40;
        });
        root.Song("hero");
        var voice = root.Group("Voice").Part<SoundSource>(source => source.PlaysWhenEnabled = false);
        // The clips keep the order of Sounds, with the one that occurs twice, so a new sound in
        // the middle would shift the indexes of all after it.
        root.With<SoundManager>(made => (made.clipCommonList, made.audioSource) = ([.. Sounds.Select(root.SoundOf)], voice));

        var touch = Aim(root);
        var rays = root.Flat("skin/effect/rays", 1).Named("Rays").Sized(5).Hidden();
        var hand = root.Flat("skin/hint/grab", 60).At(0.6f, 1.8f, -4).Hidden();
        var guest = root.Group("Guest").Hidden();
        guest.Put("toys/frog").Turned(140).Sized(5);
        // Reaches 200 beyond the left and the right of the 720 wide picture, so that no edge
        // shows.
        var mask = root.Picture("skin/pill/night", -200, -200, 1120, 1700).With<Image>(veil => veil.Color = Color.White.Fade(0.55f)).Hidden();
        // The two bars mirror each other on a width of 720: ours ends at 304, which is as far from
        // the left as 416 is from the right. The portraits do the same with 12 at either side.
        var ours = root.Bar("ours", 1, 84, 128, 220, 30);
        var theirs = root.Bar("theirs", 1, 416, 128, 220, 30);
        var mine = root.Picture("portraits/archer", 12, 104, 84, 84);
        var his = root.Picture("portraits/lancer", 624, 104, 84, 84);
        // Each sticks out 20 over its side of the screen: this one begins at -20, and the other
        // ends at 550 + 190 = 740.
        var far = Far(root, "playerDistance", -20);
        var near = Far(root, "enemyDistance", 550);
        var ourHealth = root.Sign("", 84, 131, 220, 20);
        var theirHealth = root.Sign("", 416, 131, 220, 20);
        var turn = root.Room("roleTips", 60, 205, 600, 60).Hidden();
        turn.Sign("", 0, 0, 600, 40);
        var headshot = root.Sign("", 60, 200, 600, 68).With<TextType>(text => text.type = TipType.HeadTip).Hidden();
        var last = root.Sign("", 60, 270, 600, 68).With<TextType>(text => text.type = TipType.LastTip).Hidden();
        var start = root.Room("startAnim", 0, 400, 720, 400).Hidden();
        // Both halves are alike but for the side of the portrait: 24 from the left here, and 526 +
        // 170 = 696, so 24 from the right, below.
        var (icon1, name1) = Introduce(start, "player", "skin/cloth/player", 0, 24);
        var (icon2, name2) = Introduce(start, "enemy", "skin/cloth/enemy", 188, 526);
        start.Sign("VS", 210, 140, 300, 84).Named("VS");
        start.Sign("", 60, -64, 600, 40).With<TextType>(text => text.type = TipType.BattleTip);
        var guide = Guide(root);
        // Comes last, because it ties together what was made above; the fighters and weapons are
        // made on the spot.
        root.With<RurireziVodevezodLevelEnter>(duel =>
        {
            duel.levelParent = root.Group("Level").Object.Transform;
            // The number is the index plus one, so the rivals have 1 to 5 and the player's archer,
            // the last, has 6.
            duel.rolePrefabList = [.. Roles.Select((toy, i) => Role(root, toy, i + 1))];
            // Three weapons, and as many entries in each of the two lists below. They have to stay
            // equally long.
            duel.weaponPrefabList = [Shot(root, "javelin", 1.6f), Shot(root, "arrow", 2), Shot(root, "bomb", 0.9f)];
            duel.weaponPosList = new Vector3[3];
            duel.weaponAngList = new float[3];
            duel.startAnim = start.Object.Transform;
            duel.startIcon1 = icon1;
            duel.startName1 = name1;
            duel.startIcon2 = icon2;
            duel.startName2 = name2;
            duel.lastMask = mask.Object.Transform;
            duel.lastTips = last.Object.Transform;
            duel.headTips = headshot.Object.Transform;
            duel.roleTips = turn.Object.Transform;
            duel.Rays = rays.Object.Transform;
            duel.fingerTip = hand.Object.Transform;
            duel.guidePanel = guide.Object.Transform;
            duel.failAnimtion = guest.Object.Transform;
            duel.winEffect = root.Art<SceneObject>("effects/confetti");
            duel.groundEffect = root.Art<SceneObject>("effects/dust");
            duel.playerDistance = far;
            duel.enemyDistance = near;
            duel.playerImg = mine.Object.Get<Image>()!;
            duel.enemyImg = his.Object.Get<Image>()!;
            duel.playerHpImg = ours.Object.Get<Bar>()!;
            duel.enemyHpImg = theirs.Object.Get<Bar>()!;
            duel.playerHpText = ourHealth.Object.Get<Text>()!;
            duel.enemyHpText = theirHealth.Object.Get<Text>()!;
            // Three colours in each list, as many as there are kinds of road given out by Build.
            duel.groundEffColor1 = [Color.Rgb(0x832912), Color.Rgb(0x064818), Color.Rgb(0x8C2137)];
            duel.groundEffColor2 = [Color.Rgb(0xDC5530), Color.Rgb(0x0FB2A1), Color.Rgb(0xA989B7)];
            duel.TownColors = [Color.Rgb(0xFFE4CC), Color.White, Color.Rgb(0xD6C8F4)];
        });
    }

    /// <summary>Dots that run where a shot will go, and the numbers above them.</summary>
    private static TouchControl Aim(Place root)
    {
        // One material for both lines. The texture repeats, so that a single dot becomes a row,
        // and it writes no depth, so that it hides nothing behind it.
        var look = new Material("sprite", texture: Dot()) { Queue = Material.Queues.Clear, Blending = Blending.Alpha, WritesDepth = false, IsTwoSided = true };
        // Both numbers hang below this one group and so are shown or hidden together.
        var numbers = root.Group("Numbers").Hidden();
        var curve = root.Group("Parabola").Part<Parabola>(made =>
        {
            made.line = Line("line");
            made.lastLine = Line("lastLine");
            made.angleText = Number(-0.95f);
            made.forceText = Number(0.95f);
        });
        return root.Part<TouchControl>(touch => touch._parabola = curve);

        // The same look for the current line and the last one. Each starts hidden and grows
        // thinner from 0.5 to 0.34; TextureOffset makes its dots run.
        LineRenderer Line(string name) => root.Group(name).Hidden().With<TextureOffset>(way => way.moveSpeed = 0.02f).Part<LineRenderer>(line =>
        {
            line.Material = look;
            line.Order = 6;
            line.Look.StartWidth = 0.5f;
            line.Look.EndWidth = 0.34f;
            line.Look.TextureLength = 0.42f;
            line.Look.IsRound = false;
        });

        // Order 60 draws it over the lines, which have 6.
        TextRenderer Number(float x) => numbers.Group("Number").At(x, 0, 0).Part<TextRenderer>(text =>
            (text.Settings, text.Order) = (text.Settings with { Size = 70, OutlineWidth = 8, OutlineColor = Look.Ink }, 60));
    }

    /// <summary>
    /// Paints a white disc on a clear ground. The distance from the middle is measured as a share
    /// of the width: up to about 0.32 the disc is solid, at 0.36 it is gone, so the edge fades over
    /// less than 3 of the 64 pixels. The clear rest makes the gaps when the texture repeats.
    /// </summary>
    private static Texture Dot()
    {
        const int Size = 64;
        var made = new Texture(Size, Size) { IsRepeated = true };
        for (var y = 0; y < Size; y++)
            for (var x = 0; x < Size; x++)
                made[x, y] = Color.White.Fade(Math.Clamp((0.36f - Vector2.Distance(new(x + 0.5f, y + 0.5f), new(Size / 2f)) / Size) * 24, 0, 1));
        return made;
    }

    private static (Image Icon, Text Name) Introduce(Place start, string name, string cloth, float y, float x)
    {
        var side = start.Room(name, 0, y, 720, 190);
        side.Picture(cloth, -40, 0, 800, 190);
        // With the portrait on the left, which ends at 194, the name begins at 210; with it on the
        // right, the name ends at 510, before the portrait at 526.
        return (side.Picture("portraits/lancer", x, 10, 170, 170).Object.Get<Image>()!, side.Sign("", x < 300 ? 210 : 60, 66, 450, 44).Object.Get<Text>()!);
    }

    private static Place Guide(Place root)
    {
        var guide = root.Panel("How to shoot", 90, 380, 540, 500).Hidden();
        guide.Picture("portraits/archer", 60, 70, 190, 190);
        foreach (var i in Enumerable.Range(0, 5))
            guide.Picture("skin/hint/dot", 236 + i * 50, 170 - i * 34 + i * i * 3, 40, 40).With<Image>(dot => dot.Color = Color.Rgb(0x35D69C));
        guide.Picture("skin/hint/grab", 70, 196, 96, 96);
        guide.Label("Pull back, and let go", 20, 300, 500, 40, 30);
        var button = guide.Button("OK", 120, 370, 300, 96);
        // The button brings its own text, which has to be looked up below it to get its type.
        guide.Of(button.Object.GetBelow<Text>(true)!.Object).With<TextType>(text => text.type = TipType.OkTip);
        return guide;
    }

    /// <summary>
    /// Makes a hidden weapon to copy from, with a trail, a collider that fits its shape and a body
    /// that does not fall yet.
    /// </summary>
    private static SceneObject Shot(Place root, string toy, float size)
    {
        var made = root.Group(toy).Hidden();
        made.Put("toys/" + toy).Turned(toy == "bomb" ? 180 : 90).Sized(size);
        made.Group("trail").With<TrailRenderer>(trail =>
        {
            trail.Look.Width = 0.3f;
            trail.Look.Color = Color.White.Fade(0.5f);
            trail.Seconds = 0.25f;
        });
        // Round for the bomb, a thin shaft for the others. Both start switched off, so that a
        // weapon still in the hand hits nobody.
        if (toy == "bomb") made.With<CircleCollider2D>(ball => (ball.Radius, ball.Enabled) = (0.45f, false));
        else made.With<BoxCollider2D>(shaft => (shaft.Size, shaft.Enabled) = (new(1.9f, 0.12f), false));
        made.With<Body2D>(body =>
        {
            // A kinematic body is not drawn down by gravity; the share below takes effect only
            // once the kind is changed.
            body.Kind = BodyKind.Kinematic;
            body.GravityShare = 2;
            // Only the bomb may be spun by physics. Arrow and javelin are kept from turning by
            // themselves.
            body.Frozen = toy == "bomb" ? Axes.None : Axes.TurnZ;
        });
        made.Object.Layer = Weapon.Layer;
        return made.Object;
    }

    /// <summary>Somebody who can be the player as well as a rival.</summary>
    private static SceneObject Role(Place root, string toy, int number)
    {
        var role = root.Group(toy).Hidden();
        // Written with its namespace, because Role alone would mean this method here.
        role.Object.Layer = RurireziVodevezod.Role.Layer;
        // The box is 2 high with its middle at 1, so it stands on the fighter's feet at 0.
        role.Box2D(new(1.2f, 2), new(0, 1, 0))
            .With<Body2D>(body =>
            {
                // Static, so that a fighter stands firm until the kind is changed; mass, gravity
                // and the frozen turn are set for that time.
                body.Kind = BodyKind.Static;
                body.Mass = 5;
                body.GravityShare = 2;
                body.Frozen = Axes.TurnZ;
            })
            .With<RoleIcon>(icon => (icon.icon, icon.Number) = (root.SpriteOf("portraits/" + toy), number));
        var moves = role.Group("Armature");
        var figure = moves.Group("Figure").At(0, 0, -0.4f).Turned(124);
        figure.Put("close/" + toy).Sized(1.85f).Feels(Engine.Mood.Smile).Knows("idle");
        moves.With<Armature>(made =>
        {
            made.Figure = figure.Object.Transform;
            // Names and clips come from the same list in the same order, so each name finds its
            // clip by index. Move 7 becomes wanjia_07, and a move may share its clip with another,
            // as 0 and 2 do.
            made.Names = [.. Motions.Select(move => $"wanjia_{move.Number:00}")];
            made.Clips = [.. Motions.Select(move => root.MotionOf(move.Motion))];
        });
        // The three zones lie on top of each other without a gap: legs from 0 to 0.7, body from
        // 0.7 to 1.6, and the head's circle from 1.6 to 3.5. Moving one means moving its
        // neighbour.
        Hit("tou", RurireziVodevezod.Part.Head, "head")
            .With<CircleCollider2D>(head =>
            {
                head.Radius = 0.95f;
                head.Offset = new(0, 2.55f, 0);
                head.IsTrigger = true;
            });
        Hit("shenti", RurireziVodevezod.Part.Body, "body")
            .Zone2D(new(1.5f, 0.9f), new(0, 1.15f, 0));
        Hit("tui", RurireziVodevezod.Part.Legs, "figure")
            .Zone2D(new(1.3f, 0.7f), new(0, 0.35f, 0));
        var hand = moves.Group("Hand").At(0.7f, 1.75f, -1).Object.Transform;
        // What they usually carry stays at home.
        var tool = figure.Object.Transform.FindDeep("right tool")!;
        foreach (var own in tool.Object.GetAllBelow<MeshRenderer>(true)) own.Enabled = false;
        var bow = root.Put("toys/bow").Hidden();
        // Takes the pose of the tool instead of keeping its own place in the world, so that it
        // lies in the hand.
        bow.Object.Transform.SetParent(tool, keepPose: false);
        // Carries both parts, with the same hand and bow, because a figure is not tied to one
        // side.
        role.With<Player>(made => (made.initParent, made.Bow) = (hand, bow.Object)).With<Enemy>(made => (made.initParent, made.Bow) = (hand, bow.Object));
        return role.Object;

        // Makes a zone with its tag, by which a hit tells head, body and legs apart, and ties it
        // to a bone of the figure.
        Place Hit(string name, string tag, string bone)
        {
            var part = moves.Group(name).With<TriggerEnter>(made => made.Bone = figure.Object.Transform.FindDeep(bone));
            part.Object.Tag = tag;
            return part;
        }
    }

    private static Distance Far(Place root, string name, float x)
    {
        var far = root.Room(name, x, 600, 190, 92).Hidden();
        far.Picture("skin/pill/night", 0, 0, 190, 92);
        // The left sign begins at -20, so 24 brings the portrait to 4 on the screen; the right one
        // is inside the screen at its start and needs only 4.
        var face = far.Picture("portraits/lancer", x < 0 ? 24 : 4, 4, 84, 84);
        var meters = far.Sign("", x < 0 ? 98 : 78, 26, 90, 26);
        return far.Part<Distance>(made => (made.icon, made.Label) = (face.Object.Get<Image>()!, meters.Object.Get<Text>()!));
    }

    /// <summary>
    /// Puts up one level from its plan. The player's tower stands at 0, 0 and the rival's at Far
    /// and High; both sides get the same weapon.
    /// </summary>
    private static void Build(Place level, Plan plan, int number)
    {
        level.Signs("Win the duel", plan.Hint, $"{number} · {plan.Name}");
        // Rivals 1 and 3 get cyan, 2 orange, and 4 and 5 purple.
        level.With<SceneType>(hour => hour.type = plan.Rival switch { 1 or 3 => RoadType.Cyan, 2 => RoadType.Orange, _ => RoadType.Purple });
        Tower(level, "duel tower", 0, 0);
        Tower(level, "rival tower", plan.Far, plan.High);
        Stand(level, RoleType.Player, Roles.Length - 1, plan.Weapon, 0, 0);
        // Rivals count from 1 and Roles from 0. The player above has the last index.
        Stand(level, RoleType.Enemy, plan.Rival - 1, plan.Weapon, plan.Far, plan.High);
        // Evenings belong to the bats.
        if (plan.Rival > 3)
            level.Group("Bat").At(plan.Far / 2, 4.6f, 7).With<Move>(bat => (bat.speed, bat.moveArea) = (0.08f, new(-4, plan.Far + 4)))
                .Put("toys/bat").Sized(1.6f).Plays("fly");
        foreach (var thing in plan.Things)
        {
            // The zone that ends a shot has the size from the plan; the drawing is then fitted
            // into it.
            var wall = Stop(level, thing.X, thing.Y, thing.Width, thing.Height, thing.Kind);
            // A Thing with no rise stays where it is and gets no Lift.
            if (thing.Rises != 0) wall.With<Lift>(lift => (lift.Height, lift.Seconds) = (thing.Rises, thing.Seconds));
            switch (thing.Kind)
            {
                case "chimney":
                    wall.Sculpt("Chimney", chimney =>
                    {
                        chimney.Box(thing.Width, thing.Height, thing.Width, 0.12f).Cloth(0xC9705A);
                        // The rim is 0.6 high and sits 0.3 below the top, so it ends level with
                        // the zone and the chimney looks as high as it is.
                        chimney.Box(thing.Width + 0.4f, 0.6f, thing.Width + 0.4f, 0.12f).At(y: thing.Height / 2 - 0.3f).Cloth(0xE8D3B4);
                        // Nine bricks on the front, left and right by turns. The lowest is 1.4 + 8
                        // * 1.1 = 10.2 below the top, which still fits the lower chimney of 13.
                        for (var i = 0; i < 9; i++)
                            chimney.Box(0.7f, 0.3f, 0.1f, 0.05f).At(i % 2 * 0.7f - 0.35f, thing.Height / 2 - 1.4f - i * 1.1f, -thing.Width / 2).Cloth(0xB45E4B);
                    }, 1);
                    break;
                case "washing":
                    wall.Sculpt("Washing", line =>
                    {
                        // The line is longer than the zone, which is 3 wide, so a shot that
                        // crosses only its bare ends flies on.
                        line.Tube(0.05f, (-3.4f, thing.Height / 2, 0), (0, thing.Height / 2 - 0.15f, 0), (3.4f, thing.Height / 2, 0)).Cloth(0x6B5B48);
                        foreach (var (i, color) in new[] { 0xE8473F, 0xFFFFFF, 0x2F86F0 }.Index())
                            line.Box(0.9f, thing.Height - 0.2f, 0.1f, 0.05f).At(i - 1, -0.1f).Cloth(color);
                    }, 1);
                    break;
                case "shield":
                    // It covers -0.1 to 2.1 before a rival whose head reaches from 1.6 to 3.5, so
                    // only a high shot can get past it.
                    wall.Sculpt("Shield", shield =>
                    {
                        shield.Box(thing.Width, thing.Height, 1.8f, 0.1f).Cloth(0x9C6B3F);
                        shield.Box(thing.Width + 0.1f, thing.Height - 0.5f, 0.3f, 0.05f).Cloth(0xF2C14E);
                    }, 1);
                    break;
                default:
                    // Whatever has no case of its own becomes a balloon. At a height of 4.6 it is
                    // sized by 4.6 / 5.3, about 0.87, and lowered by half its height, because the
                    // zone is placed by its middle.
                    wall.Put("toys/air balloon").At(0, -thing.Height / 2, 0).Turned(180).Sized(thing.Height / BalloonHeight);
                    break;
            }
        }
    }

    /// <summary>
    /// Sets a tower so that its top is at the given place, where somebody can stand.
    /// </summary>
    private static void Tower(Place level, string toy, float x, float y)
    {
        level.Put("toys/" + toy).At(x, y - Top, 0).Turned(180);
        // The middle is 7 below the top and the height is 14, so the zone ends level with the top
        // and goes 4 deeper than the model, for shots that come in low.
        Stop(level, x, y - Top / 2 - 2, 2 * HalfTower, Top + 4);
        // Who is pushed back stays up there.
        Stand(0, -0.5f, 2 * HalfTower, 1);
        Stand(-HalfTower, 1, 0.6f, 2);
        Stand(HalfTower, 1, 0.6f, 2);

        // Inside Tower, Stand means this one, not the method that places a fighter. These boxes
        // carry fighters and lie on the layer of the floor, apart from the zone that stops shots.
        void Stand(float aside, float up, float width, float height) => level.Group("Floor").At(x + aside, y + up, 0)
            .Box2D(new(width, height)).Object.Layer = RurireziVodevezod.Role.FloorLayer;
    }

    /// <summary>Shots end here.</summary>
    private static Place Stop(Place level, float x, float y, float width, float height, string name = "Stone")
    {
        var stop = level.Group(name).At(x, y, 0).Zone2D(new(width, height)).With<TriggerEnter>();
        // Towers and obstacles share this tag, so a shot into a chimney counts like one into a
        // tower.
        stop.Object.Tag = RurireziVodevezod.Part.Ground;
        return stop;
    }

    /// <summary>
    /// Leaves only a mark with side, index and weapon; the fighter himself is not part of the
    /// level. The index counts from 0 in the order of Roles.
    /// </summary>
    private static void Stand(Place level, RoleType type, int index, WeaponType weapon, float x, float y) =>
        level.Group(type.ToString()).At(x, y, 0).With<InitRole>(role =>
        {
            role.RoleType = type;
            role.RoleIndex = index;
            role.weaponType = weapon;
        });
}
