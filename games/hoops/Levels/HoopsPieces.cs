/*
 * Builds the pieces that a race sets in its lanes, each as a parcel whose function fills an empty
 * root. All pairs a name with the method that writes the piece. Hoops come from Board and cups
 * from Basket; both use Hoop for the solid ring and its two sensors, so a change there reaches
 * both kinds. A piece's shapes and colliders are made first where its game part needs references
 * to them. Heights are measured from Race.Ring, except on the stacks of boxes, where hoop and cup
 * ride on what lies below.
 */
using DaroVova;
using static Toys.Palette;

namespace Content.HoopsGame;

/// <summary>What stands in the lanes: trampolines, hoops and baskets, and the podium at the end.</summary>
public static class HoopsPieces
{
    /// <summary>
    /// Size scales the hoop toy, its plate and the parts that Take cuts out. The ring follows with
    /// 0.42 * 1.8 = 0.756, but the glass lid and the sensors have fixed measures and must be fitted
    /// by hand.
    /// </summary>
    private const float Size = 1.8f, RingRadius = 0.42f * Size, BoardBehind = Race.Board;
    /// <summary>
    /// Layers: 12 for the bodies that ride on the boxes, 13 for solid parts. The boxes use 15 and
    /// the balls 14.
    /// </summary>
    private const int Following = 12, Part = 13;

    [Parcels]
    public static IEnumerable<Parcel> All() =>
    [
        Piece("Trampoline", Bouncer),
        Piece("StandingHoop", root => Stand<BackboardPart>(root)),
        Piece("BackboardUpDown", root => Stand<BackboardUpDown>(root, part => part.mDef = 1.2f)),
        Piece("BackboardFrontBack", root => Stand<BackboardFrontBack>(root, part => part.mTime = 3)),
        // As slow as a ball flies: whoever throws while it looks at him, hits.
        Piece("BackboardRotateLR", root => Stand<BackboardRotateLR>(root, board => board.mTime = 1.13f, BoardBehind)),
        Piece("Backboard_With_StackBox", Stack),
        Piece("Cup_With_StackBox", CupStack),
        Piece("StandingCup", StandingCup),
        Piece("Lift", root => Lift(root.With<GroupLifts>())),
        Piece("LiftCup", root => Slide(root.With<GroupLiftCup>())),
        Piece("Turntable", Carousel),
        Piece("Boss", Boss),
        Piece("Moon_End", End),
    ];

    /// <summary>
    /// The path is in small letters while the root keeps the name as written: Trampoline is found
    /// under trampoline.prefab.
    /// </summary>
    private static Parcel Piece(string name, Action<Place> write) =>
        Parcel.Of($"{HoopsLevels.Home}art/prefabs/common/{name.ToLowerInvariant()}.prefab", root => write(root.Named(name)));

    private static void Bouncer(Place root)
    {
        var looks = Both(root, "toys/moon mat", "toys/rival moon mat", 1.3f);
        var stop = root.Group("Collider").At(0, 1, 0).Zone(new(3, 1.4f, 3))
            .With<TrampolineStopColloder>();
        root.With<Trampoline>(made => (made.Stop, made.Mats) = (stop.Object, [.. looks.Select(look => look.Object.Transform.FindDeep("mat")!)]));
    }

    /// <param name="ahead">How far the ring is before the place about which the part turns.</param>
    private static void Stand<T>(Place root, Action<T>? change = null, float ahead = 0) where T : BackboardPart
    {
        if (ahead > 0) root = root.With<T>();
        // The plate is Race.Board behind the ring. With the same distance as ahead, as for
        // BackboardRotateLR, the plate comes to z = 0, so the board turns about its plate and the
        // ring swings round before it.
        var board = Board(root.Group("Backboard").At(0, Race.Ring, ahead));
        Posts(board, 9.5f);
        root.With<T>(part =>
        {
            part.Board = board.Object.Get<Backboard>()!;
            change?.Invoke(part);
        });
    }

    /// <summary>
    /// The posts stand at x = -0.55 and 0.55 and are 0.24 thick; one box of 1.34 covers both and
    /// the gap between them, so a ball bounces off there too. The top is 0.3 above the ring
    /// whatever the length.
    /// </summary>
    private static void Posts(Place board, float length) =>
        board.Sculpt("BezierCurve", posts => posts.Box(.24f, length, .24f, .06f).At(.55f, .3f - length / 2, -BoardBehind - .3f).Metal(Steel).Mirrored(), 1)
            .Box(new(1.34f, length, 0.24f), new(0, 0.3f - length / 2, -BoardBehind - 0.3f)).Object.Layer = Part;

    /// <summary>A hoop in the colours of both lanes.</summary>
    /// <param name="up">Where the middle of its ring is.</param>
    private static Place Board(Place board, float up = 0, float ahead = 0)
    {
        var root = board.Group("Frame").At(0, up, ahead);
        Both(root.Group("Look").At(0, 0, -BoardBehind), "toys/sliding hoop", "toys/rival sliding hoop", Size, "board");
        var plate = root.Group("Backboard").At(0, 0.4f * Size, -BoardBehind)
            .With<BoxCollider>(box => (box.Size, box.Surface) = (new(1.7f * Size, 1.1f * Size, 0.2f), new(0.3f, 0.4f)));
        plate.Object.Layer = Part;
        var hoop = Hoop(root, "Backboard");
        // The lid reaches from 0.12 to 0.28 above the ring and is wider than the ring's 1.51. A
        // ball lying on it touches the upper sensor, which reaches up to 0.5, but not the lower
        // one, which ends at -0.1.
        var lid = root.Group("GlassBarrier").At(0, 0.2f, 0).With<BoxCollider>(box => (box.Size, box.Surface) = (new(1.9f, 0.16f, 1.9f), new(0.2f, 0.5f)));
        lid.Object.Layer = Part;
        // The toy is put twice, once for each part, because Take destroys the rest of it.
        var glass = Take(lid, "toys/glass hoop", "glass");
        var crack = Take(lid, "toys/glass hoop", "cracks");
        lid.With<GlassBarrier>(made => (made.Glass, made.Crack) = (glass, crack));
        return board.With<Backboard>(made => (made.Hoop, made.Glass) = (hoop, lid.Object.Get<GlassBarrier>()!));
    }

    /// <summary>The ring, which balls bump into, and its two sensors.</summary>
    private static GoalTrigger Hoop(Place root, string name)
    {
        const int beads = 10;
        // Ten beads stand 36 degrees apart, 0.47 from middle to middle. Less their own 0.18 that
        // leaves gaps of 0.29, too narrow for a ball 0.66 thick, while the opening inside is 1.33
        // wide. Fewer beads or a larger ring widen the gaps.
        for (var i = 0; i < beads; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / beads);
            root.Group($"{name}_Ring").At(RingRadius * sin, 0, RingRadius * cos)
                .With<SphereCollider>(bead => (bead.Radius, bead.Surface) = (0.09f, new(0.2f, 0.5f))).Object.Layer = Part;
        }

        var hoop = root.Group("Hoop");
        return hoop.Part<GoalTrigger>(made => (made.top, made.bot) = (Sensor("Top", 0.1f), Sensor("Bottom", -0.5f)));

        GoalTriggerPart Sensor(string part, float y) =>
            hoop.Group(part).At(0, y, 0).With<SphereCollider>(ball => (ball.Radius, ball.IsTrigger) = (0.4f, true)).Part<GoalTriggerPart>();
    }

    /// <param name="up">From its own place to the ring.</param>
    private static Cup Basket(Place root, float up = 0)
    {
        var body = root.Group("Body").At(0, up, 0);
        // The profile begins and ends at radius 0.46 instead of 0, so the basket has no floor and
        // a ball of radius 0.33 falls through, past both sensors. The sculpture gets no box: balls
        // bump into the beads of Hoop.
        body.Sculpt("Basket", basket =>
        {
            basket.Lathe((.46f, -.95f), (.62f, -.95f), (.8f, .02f), (.74f, .04f), (.56f, -.85f), (.46f, -.85f)).Plastic(Lemon);
            basket.Ring(.78f, .08f).Metal(Toys.Palette.Orange);
            basket.Ring(.7f, .05f).At(y: -.5f).Plastic(White);
        }, 2);
        var hoop = Hoop(body, "Cup");
        return root.Part<Cup>(made => made.Hoop = hoop);
    }

    private static void StandingCup(Place root)
    {
        Basket(root.With<GroupCup>().Group("Cup").At(0, Race.Ring, 0));
        Pole(root);
    }

    /// <summary>
    /// The middle is chosen so that the ends come out simply: the top is 1.4 below the ring, under
    /// the basket's lower edge at 0.95, and the foot is at -2.4 whatever Race.Ring is.
    /// </summary>
    private static void Pole(Place root) =>
        root.Sculpt("BezierCurve", pole => pole.Can(.2f, Race.Ring + 1, .05f).At(y: (Race.Ring - 1) / 2 - 1.4f).Metal(Steel), 1)
            .Box(new(0.4f, Race.Ring + 1, 0.4f), new(0, (Race.Ring - 1) / 2 - 1.4f, 0)).Object.Layer = Part;

    private static void Lift(Place root)
    {
        // The car itself is at the height of the ring because MinY and MaxY are heights of the
        // car. The pole hangs on the root and stays while the cup goes up and down.
        var car = root.Group("Lifting_02").At(0, Race.Ring, 0);
        var cup = Basket(car.Group("Cup"));
        Pole(root);
        root.With<Lifting>(lift =>
        {
            lift.moveObj = car.Object.Transform;
            lift.Basket = cup;
            lift.MinY = Race.Ring - 0.9f;
            lift.MaxY = Race.Ring + 1;
        });
    }

    private static void Slide(Place root)
    {
        var car = root.Group("Lifting_01");
        var cup = Basket(car.Group("Cup").At(0, Race.Ring, 0));
        // Here the pole hangs on the car, so that it travels with the cup; the car stays at height
        // 0 and the cup has the height of the ring.
        Pole(car);
        root.With<LiftofCup>(lift => (lift.moveObj, lift.Basket) = (car.Object.Transform, cup));
    }

    private static void Carousel(Place root)
    {
        const float radius = Race.Carousel;
        var disc = root.With<Turntable>();
        disc.Sculpt("Disc", table =>
        {
            // The disc's top is 0.98 below the rings, just under the baskets, which end at 0.95.
            // The cups are children of the same place, so they turn with it.
            table.Can(1.5f, .24f, .06f).At(y: Race.Ring - 1.1f).Plastic(Plum);
            table.Ring(1.5f, .1f).At(y: Race.Ring - 1).Plastic(Marigold);
            table.Can(.3f, Race.Ring + 1, .05f).At(y: (Race.Ring - 1) / 2 - 1.6f).Metal(Steel);
        }, 2);
        for (var i = 0; i < 3; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 3);
            Basket(disc.Group("Cup").At(radius * sin, Race.Ring, radius * cos));
        }
    }

    private static void Stack(Place root)
    {
        // Balls that are thrown too low for the hoop come down on the boxes behind it.
        var (stack, follow) = Boxes(root, -2, 1);
        // On all three boxes it is a little higher than one can throw.
        const float Up = 3.35f;
        var board = Board(root.Group("Backboard"), Up, -1.5f);
        // The mast has the same offset as the board, so its posts fit behind the plate. They end
        // 0.85 below the followed place, which leaves 0.15 above the top box.
        Posts(board.Group("Mast").At(0, Up, -1.5f), 4.5f);
        root.With<BackboardWithStackBox>(part =>
        {
            part.Board = board.Object.Get<Backboard>()!;
            part.Boxes = stack;
            part.Follow = follow;
        });
    }

    private static void CupStack(Place root)
    {
        // Even without a single box the cup is high enough for a throw.
        const float height = Race.Plinth;
        // Half its height down, so that its top is at 0, where the stack begins.
        var plinth = root.Group("Plinth").At(0, -height / 2, 0).Box(new(1.3f, height, 1.3f));
        plinth.Sculpt("Stone", stone =>
        {
            stone.Box(1.3f, height, 1.3f, .12f).Cloth(Violet);
            stone.Box(1.5f, .3f, 1.5f, .1f).At(y: height / 2 - .15f).Plastic(Marigold);
        }, 1.5f);
        var (stack, follow) = Boxes(root, 0, 0.5f);
        var cup = Basket(root.Group("Cup"), 1);
        root.With<CupWithStackBox>(part =>
        {
            part.Basket = cup;
            part.Boxes = stack;
            part.Follow = follow;
        });
    }

    /// <param name="up">From the top of the boxes to the place that is followed.</param>
    private static (BoxCtrl Boxes, Transform Follow) Boxes(Place root, float z, float up)
    {
        var kinds = root.Group("Kinds").Hidden();
        var stack = root.Group("BoxCtrl").At(0, 0, z).Part<BoxCtrl>(boxes =>
        {
            boxes.Ori_NorMal_Long = Box("StackBox_Long", 2, Royal);
            boxes.Ori_NorMal_Short = Box("StackBox_Short", 1, Good);
            boxes.Ori_NorMal_TNT = Box("StackBox_TNT", 1, Cherry);
        });
        // This body lies on the stack and tells how high it is. Its box ends exactly up below its
        // own place: with up = 1 it reaches from -1 to -0.8. It can move just up and down, and it
        // may not sleep, or it could stay in the air when a box under it goes.
        var follow = root.Group("Follow").Box(new(1, 0.2f, 1), new(0, 0.1f - up, z))
            .With<Body3D>(body => (body.Frozen, body.CanSleep) = (Axes.Turn | Axes.MoveX | Axes.MoveZ, false));
        follow.Object.Layer = Following;
        return (stack, follow.Object.Transform);

        StackBox Box(string name, float height, Toys.ToyColor color)
        {
            // The name decides more than the label: StackBox_TNT also gets the letters and the
            // StackBoxTNT part. Renaming it here or above alone would make it a plain box.
            var box = kinds.Sculpt(name, shape =>
            {
                shape.Box(1.2f, height - .04f, 1.2f, .12f).Plastic(color);
                shape.Box(.92f, height - .34f, 1.23f, .05f).Plastic(color.Lighter(.3f)).Around(2);
                if (name == "StackBox_TNT") shape.Text("TNT", .4f, .1f, .06f).At(z: .62f).Plastic(White);
            }, 1.5f);
            box.Box(new(1.2f, height - 0.02f, 1.2f)).Object.Layer = 15;
            // Boxes can neither turn nor move sideways, so a hit does not topple the stack, and
            // those above a missing box drop straight down.
            box.With<Body3D>(body => (body.Mass, body.Frozen) = (2, Axes.Turn | Axes.MoveX | Axes.MoveZ));
            return name == "StackBox_TNT" ? box.Part<StackBoxTNT>() : box.Part<StackBox>();
        }
    }

    /// <summary>Three arms round one pole, each higher than the one before it.</summary>
    private static void Boss(Place root)
    {
        var stand = root.With<BossHoopStand>(made => made.isBossHoopStand = true);
        (float Z, float Y, BossHoopStandPartState Side)[] arms =
            [(1.2f, -0.8f, BossHoopStandPartState.Right), (0, 0, BossHoopStandPartState.Left), (-1.2f, 0, BossHoopStandPartState.Right)];
        // The front arm, at z = 1.2, hangs 0.8 lower than the other two. Each arm has a pole of
        // its own at x = 0, and its cup is one lane's distance to the side, so turning the arm by
        // half carries the cup to the other lane.
        foreach (var (z, y, side) in arms)
        {
            var arm = stand.Group("Arm").At(0, Race.Ring + y, z);
            arm.Sculpt("BezierCurve", shape =>
            {
                shape.Tube(.12f, (0, -.4f, 0), (-Race.Lane + .7f, -.4f, 0)).Metal(Steel);
                shape.Can(.26f, Race.Ring + 3, .05f).At(y: -(Race.Ring + 3) / 2).Plastic(Plum);
                shape.Ball(.34f).Plastic(Marigold);
            }, 1.5f).Box(new(0.5f, Race.Ring + 3, 0.5f), new(0, -(Race.Ring + 3) / 2, 0)).Object.Layer = Part;
            var cup = Basket(arm.Group("Cup").At(-Race.Lane, 0, 0));
            arm.With<BossHoopStandPart>(part =>
            {
                part.mState = side;
                part.Hoop = cup.Hoop;
                part.Basket = cup;
            });
        }
    }

    private static void End(Place root)
    {
        root.With<PartEnd>();
        root.Put("toys/space rocket").At(0, 0, -9).Sized(4);
        var podium = root.Group("podium");
        // The size is set on the toy, not on the group, so the places below are in plain units.
        // They are empty groups that mark positions: Second is 0.7 lower than First, and the
        // second camera place is 6.5 nearer than the first.
        podium.Put("toys/podium").Sized(2);
        podium.Group("First").At(0, 2.2f, 0);
        podium.Group("Second").At(2.2f, 1.5f, 0);
        podium.Group("CamearaPos1").At(0, 8, 24).Turned(180, 12);
        podium.Group("CamearaPos2").At(1.2f, 6.2f, 17.5f).Turned(180, 10);
    }

    /// <summary>A toy for each lane, of which only one is seen.</summary>
    private static Place[] Both(Place root, string ours, string theirs, float size, string? part = null)
    {
        // The order matters: ours comes first, and Sided and the callers rely on it. Without a
        // part the whole toy is put; with one, just that part is kept.
        Place[] looks = [.. new[] { ours, theirs }.Select(toy => part == null ? root.Put(toy).Sized(size) : root.Of(Take(root, toy, part)).Sized(size))];
        if (part != null) foreach (var look in looks) look.At(0, 0, 0);
        root.With<Sided>(side => (side.Ours, side.Theirs) = (looks[0].Object, looks[1].Object));
        return looks;
    }

    private static SceneObject Take(Place root, string toy, string part)
    {
        var whole = root.Put(toy);
        var found = whole.Object.Transform.FindDeep(part)!;
        // The part must leave the toy before the toy is destroyed, or it would go with it. Its
        // pose is not kept, so place and scale are set anew. A toy without a part of that name
        // fails here.
        found.SetParent(root.Object.Transform, keepPose: false);
        found.LocalPosition = default;
        found.LocalScale = new(Size);
        whole.Object.DestroyNow();
        return found.Object;
    }
}
