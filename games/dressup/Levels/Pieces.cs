/*
 * Makes the prefabs from which the tracks are laid: carpet, bends, things to take, people, the
 * larger obstacles and the finish. All pairs a name with a function that writes the piece, and
 * Piece turns the name into a path; Track.ToJson places pieces by the same names, so both must
 * change together. Most pieces share a few helpers: Box for solid shapes, Trigger for zones, Take
 * and Person for what she meets. Sizes have to agree with the spacing in Track, since a piece
 * doesn't know what is laid before or behind it.
 */
using ZaziZideZad;
using static Toys.Palette;

namespace Content.DressupGame;

/// <summary>What lies on the carpet and beside it.</summary>
public static class Pieces
{
    /// <summary>
    /// Half is half the width with the border, Cloth without it, and Rail is where the inner face
    /// of the fence stands: a box 0.4 wide, centred at 2.5 + 0.2. She is thus held just inside the
    /// edge of the cloth.
    /// </summary>
    private const float Half = 2.9f, Cloth = 2.65f, Rail = 2.5f, Bend = Track.Bend;

    /// <summary>So far a bend reaches below the pieces beside it.</summary>
    private const float Overlap = 0.1f;

    /// <summary>Before the camera; she herself is 11 away.</summary>
    private const float Behind = 9.5f;

    private static readonly Color Carpet = Color.Rgb(0xAE3F5E), Pattern = Color.Rgb(0xBD5070), Border = Color.Rgb(0xDDA94E);

    /// <summary>
    /// A name added here can be used in a track once Track.ToJson or Fill writes it. People must
    /// also be listed in Track.People, or they are not turned to face her on a straight stretch.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> All() =>
    [
        Piece("Carpet_Variant", Straight), Piece("Left_Variant", root => Corner(root, -1)), Piece("Right_Variant", root => Corner(root, 1)),
        Piece("Pattern", root =>
        {
            var paving = new Paving();
            // Two diamonds, from 0.1 to 1.9 and from 2.1 to 3.9. They fill the 4 units after which
            // Track lays the next pattern, with the same gap of 0.2 across the seam.
            for (var z = 1; z < 4; z += 2) paving.Fan(0.07f, Pattern, (-0.9f, z), (0, z + 0.9f), (0.9f, z), (0, z - 0.9f));
            paving.On(root);
        }),
        Piece("Soap", root => Take<Tuomaogao>(root, "soap", 0.8f, 0.45f, soap => soap.addHp = 4).Turned(150, -24)
            .With<Nod>(nod => (nod.Way, nod.Seconds) = (0.12f, 0.6f))),
        Piece("Brush", root => Take<Diandongdao>(root, "clothes brush", 0.85f, 0.5f, brush => brush.addHp = 10).Turned(35, -20)
            .With<Nod>(nod => (nod.Way, nod.Seconds) = (0.15f, 0.6f))),
        Piece("Burr", root => Take<Mao>(root, "burr", 0.7f, 0.2f, burr => burr.MinusHp = -4)),
        Piece("Puddle", root => Take<Mao>(root, "mud puddle", 0.62f, 0.28f, mud => (mud.MinusHp, mud.Effect) = (-5, "splash"))),
        Piece("Pig", root => Person(root, "pig", 0.9f, -10, "")),
        Piece("Farmer", root => Person(root, "farmer", 1, -10, "pitchfork")),
        Piece("Punk", root => Person(root, "punk", 1, -10, "bucket")),
        Piece("Grandmother", root => Person(root, "grandmother", 1, 10, "comb")),
        Piece("Gardener", root => Person(root, "gardener", 1, 10, "watering can")),
        Piece("Spring", Spring), Piece("Bath", Bath), Piece("Booth", Booth), Piece("Disc", Disc), Piece("Tower", Tower),
        Piece("Mats_Left", root => Mats(root, -1)), Piece("Mats_Right", root => Mats(root, 1)),
        Piece("Finish", End),
        .. Places.All(),
    ];

    /// <summary>
    /// The path is in lower case while the object keeps its name as written: "Carpet_Variant" is
    /// stored as carpet_variant.prefab.
    /// </summary>
    internal static Parcel Piece(string name, Action<Place> write) =>
        Parcel.Of($"divivezeri/zazizidezad/art/prefabs/common/{name.ToLowerInvariant()}.prefab", root => write(root.Named(name)));

    /// <summary>One unit long, to be stretched.</summary>
    private static void Straight(Place root)
    {
        // Border, cloth and stripes lie at 0.03, 0.05 and 0.07, so that no two surfaces share a
        // height and flicker. Corner uses the same heights, which lets the seams match.
        Lay(new Paving().Area(-Half, 0, Half, 1, 0.03f, Border).Area(-Cloth, 0, Cloth, 1, 0.05f, Carpet), root);
        // One unit thick and centred at -0.5, so its upper face is the ground at 0.
        Box(root, new(2 * Half + 1, 1, 1), new(0, -0.5f, 0.5f));
        foreach (var side in new[] { -1, 1 }) Fence(root.Group("Rail"), new(0.4f, 6, 1), new(side * (Rail + 0.2f), 2, 0.5f));

        static void Lay(Paving paving, Place root)
        {
            foreach (var side in new[] { -2.2f, 2.2f }) paving.Area(side - 0.06f, 0, side + 0.06f, 1, 0.07f, Border);
            paving.On(root);
        }
    }

    /// <summary>
    /// The side is -1 for left and 1 for right. Everything is reckoned along the middle line by On,
    /// so one body serves both bends.
    /// </summary>
    private static void Corner(Place root, int side)
    {
        var way = Arc(0);
        var paving = new Paving().Band(2 * Half, 0.03f, Border, way).Band(2 * Cloth, 0.05f, Carpet, way);
        foreach (var x in new[] { -2.2f, 2.2f }) paving.Band(0.12f, 0.07f, Border, Arc(x));
        // Five diamonds, centred at 10, 27.5, 45, 62.5 and 80 degrees. Each reaches 8.5 degrees
        // either way, which leaves half a degree between neighbours.
        for (var angle = 10f; angle < 90; angle += 17.5f)
        {
            var near = On(0, angle - 8.5f, side);
            var far = On(0, angle + 8.5f, side);
            paving.Fan(0.07f, Pattern, On(-0.9f, angle, side), far, On(0.9f, angle, side), near);
        }

        paving.On(root);
        // A single block lies under the whole square of the bend, 12.3 wide and 9.4 deep. It is
        // larger than the curved cloth, so the ground has no gaps along the curve.
        Box(root, new(Bend + 2 * Half + 1, 1, Bend + Half + 1), new(side * Bend / 2, -0.5f, (Bend + Half + 1) / 2));
        // Nine straight rails stand in for the curve, one for each 10 degrees. The outer ones lie
        // at radius 8.2, where 10 degrees are 1.43 long, the inner ones at 2.8, where they are
        // 0.49. Lengths of 1.7 and 0.6 let neighbours overlap, so she can't slip through between
        // them.
        for (var i = 0; i < 9; i++)
        {
            var angle = 5 + i * 10f;
            foreach (var (x, length) in new[] { (-side * (Rail + 0.2f), 1.7f), (side * (Rail + 0.2f), 0.6f) })
            {
                var at = On(x, angle, side);
                var along = root.Group("Rail");
                along.At(at.X, 0, at.Z).Turned(side * angle);
                Fence(along, new(0.4f, 6, length), new(0, 2, 0));
            }
        }

        // The point round which the bend turns, one radius to the side of its beginning.
        var middle = root.Group("Middle").At(side * Bend, 0, 0);
        // A thin zone across the full width just after the beginning, so it is met wherever she
        // runs.
        Trigger(root.Group("Bend").At(0, 1, 0.5f), new(2 * Half, 2, 0.2f)).With<TurnAroundTrigger>(bend =>
            (bend.turnTYpe, bend.root) = (side < 0 ? TurnAroundType.Left : TurnAroundType.Right, middle.Object.Transform));

        // It begins and ends straight, so that no crack is left beside the next piece.
        (float X, float Z)[] Arc(float x) =>
            [(x, -Overlap), .. Enumerable.Range(0, 25).Select(i => On(x, i * 3.75f, side)), (side * (Bend + Overlap), On(x, 90, side).Z)];
    }

    /// <summary>A place in a bend: so far to the right of its middle line, after so many degrees.</summary>
    private static (float X, float Z) On(float x, float angle, int side)
    {
        var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
        // The right of the middle line is the inner side of a right bend and the outer side of a
        // left one. With x = 0.9 a right bend has radius 4.6: it starts at (0.9, 0) and after 90
        // degrees is at (5.5, 4.6).
        var radius = Bend - side * x;
        return (side * (Bend - radius * cos), radius * sin);
    }

    private static void Box(Place root, Vector3 size, Vector3 offset) =>
        root.With<BoxCollider>(box =>
        {
            box.Size = size;
            box.Offset = offset;
            box.Surface = new(0, 0);
        });

    /// <summary>
    /// Solid like the floor, but on a layer of its own, by which the rails can be told from the
    /// ground.
    /// </summary>
    private static void Fence(Place rail, Vector3 size, Vector3 offset)
    {
        Box(rail, size, offset);
        rail.Object.Layer = LayerDefine.LAYER_COLLECTABLE;
    }

    /// <summary>
    /// Sets the layer on the object that carries the zone, then returns the place so that the
    /// component to be triggered can be added to it.
    /// </summary>
    private static Place Trigger(Place root, Vector3 size, Vector3 offset = default)
    {
        root.Object.Layer = LayerDefine.LAYER_Tigger;
        return root.Zone(size, offset);
    }

    /// <returns>What is seen of it.</returns>
    private static Place Take<T>(Place root, string toy, float size, float reach, Action<T> change) where T : Taken
    {
        // The reach counts from the middle, so the zone is twice as wide. It stands on the root
        // together with the component, while only the toy is returned: a nod or a turn given to
        // the result moves what is seen and leaves the zone where it is.
        Trigger(root, new(2 * reach, 1, 2 * reach), new(0, 0.5f, 0)).With(change);
        return root.Put($"toys/{toy}").At(0, 0.08f, 0).Sized(size);
    }

    /// <summary>
    /// The sign of the points also picks the mood: those who give points grin. An empty thing means
    /// free hands and a frolic instead of a wave, as with the pig.
    /// </summary>
    private static void Person(Place root, string toy, float size, int points, string thing)
    {
        root.Object.Layer = LayerDefine.LAYER_Tigger;
        root.With<CapsuleCollider>(shape =>
        {
            shape.Radius = 0.45f;
            shape.Height = 1.8f;
            shape.Offset = new(0, 0.9f, 0);
            shape.IsTrigger = true;
        });
        var greeting = thing == "" ? "frolic" : "wave";
        var look = root.Put($"toys/{toy}").Sized(size).Knows("idle", "walk", greeting).Feels(points > 0 ? Mood.Grin : Mood.Usual)
            .With<MakesWay>(person => person.Near = Behind);
        // The thing is hung on the hand itself and so follows the wave. A toy that is given
        // something must have a part called "left hand".
        if (thing != "") root.Of(look.Object.Transform.FindDeep("left hand")!.Object).Put($"toys/{thing}").At(0, -0.1f, 0.1f).Sized(0.5f);
        root.With<ManBuff>(man =>
        {
            man.mAni = look.Part<ClipPlayer>();
            man.ChangeHp = points;
            man.MoveSpeed = 1.6f;
            man.Greeting = greeting;
        });
    }

    private static void Spring(Place root)
    {
        var look = root.Put("toys/spring").Sized(1.15f);
        Trigger(root, new(1.2f, 1, 1.2f), new(0, 0.5f, 0)).With<SpringTrigger>(spring => spring.Top = look.Object.Transform.FindDeep("top"));
    }

    private static void Bath(Place root)
    {
        var gate = root.Put("toys/foam gate").Turned(180).Sized(0.88f).With<MakesWay>(gate => gate.Near = Behind);
        var turning = new Clip("brushes", 1.2f, isLoop: true);
        // The brushes turn against each other, one full turn in 1.2, the length of the clip. As 0
        // and 360 look the same, the loop shows no jump.
        foreach (var (brush, way) in new[] { ("left brush", 360), ("right brush", -360) }) turning.Add(brush, "Turn", null, Curve.Linear((0, 0), (1.2f, way)));
        gate.With<ClipPlayer>(player => player.Clip = turning);
        root.Group("StartPos");
        Trigger(root.Group("collider"), new(2, 2, 0.4f), new(0, 1, -0.6f));
        root.With<Body3D>(body => body.Kind = BodyKind.Kinematic).With<FoamDoor>(door => door.addHp = 15);
    }

    private static void Booth(Place root)
    {
        var booth = root.Put("toys/changing booth").Turned(180).Sized(0.88f).With<MakesWay>(booth => booth.Near = Behind);
        // The first clip holds the curtains open at 0.35. The second draws them shut, lets them
        // tremble three times at full width and ends at 0.35 again, so that it passes into the
        // first without a jump.
        Clip open = new("New State", 0.3f), shake = new("Take001", 1.1f);
        foreach (var side in new[] { "left curtain", "right curtain" })
        {
            open.Add(side, "Scale", Curve.Constant(0.35f));
            shake.Add(side, "Scale", Curve.Flat((0, 0.35f), (0.2f, 1), (0.35f, 0.9f), (0.5f, 1), (0.65f, 0.9f), (0.85f, 1), (1.1f, 0.35f)));
        }

        var player = booth.Part<ClipPlayer>(motion => (motion.Clips, motion.PlaysOnStart) = ([open, shake], false));
        // Made before the trigger, because HuanYi keeps a reference to it; its text is filled in
        // afterwards.
        var question = root.Group("Question").At(0, 3.5f, 0);
        Trigger(root, new(2, 2, 0.4f), new(0, 1, -1)).With<HuanYi>(room =>
        {
            // The two rates add up to 100; keep that sum when changing the odds.
            room.addRate = 60;
            room.minusRate = 40;
            room.addHp = 20;
            room.minusHp = -10;
            room.Curtain = player;
            room.Question = question.Object;
        });
        question.Part<TextRenderer>(text => (text.Text, text.Settings) = ("?", text.Settings with { Size = 110, OutlineWidth = 10, OutlineColor = Look.Ink }));
        question.With<Nod>(nod => nod.Way = 0.15f).With<MakesWay>(sign => sign.Near = Behind);
    }

    private static void Disc(Place root)
    {
        const float radius = 2.3f, away = 1.55f;
        root.Sculpt("Edge", edge => edge.Ring(radius + .05f, .08f).At(y: .06f).Metal(Marigold), 2);
        // Whatever hangs on this group turns with it, soap and burrs included, while the edge
        // stays still on the root.
        var disc = root.Group("Load");
        disc.Sculpt("Disc", plate =>
        {
            plate.Can(radius, .12f, .03f).At(y: .07f).Plastic(0x8E6AD8);
            plate.Ball(.16f, .04f, .16f).At(y: .13f, z: radius - .35f).Light(LampLight).Around(12);
            plate.Plate(Toys.Outline.Star(.7f), .05f, .02f).Turn(x: -90).At(y: .13f).Plastic(Lemon);
        }, 2);
        // A quarter turn apart: soap at the front and the back, burrs at the right and the left,
        // 1.55 from the middle.
        for (var i = 0; i < 4; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 2);
            var place = disc.Group(i % 2 == 0 ? "Soap" : "Burr").At(away * sin, 0.12f, away * cos);
            if (i % 2 == 0) Take<Tuomaogao>(place, "soap", 0.8f, 0.45f, soap => soap.addHp = 4);
            else Take<Mao>(place, "burr", 0.7f, 0.2f, burr => burr.MinusHp = -4);
        }

        root.With<YuanPan>(plate => (plate.speed, plate.rotateObj) = (70, disc.Object.Transform));
    }

    /// <summary>Over the left half of the carpet, with a ladder before it.</summary>
    private static void Tower(Place root)
    {
        // The block is 1.9 wide round x = -1.55, so it reaches from the left rail at -2.5 to -0.6.
        // It ends at 8.4, within the 9 units that Track keeps free for it.
        const float x = -1.55f, height = 1.8f, near = 1, far = 8.4f;
        var floor = root.Group("Floor_Variant").At(x, height / 2, (near + far) / 2);
        Box(floor, new(1.9f, height, far - near), default);
        // Measured from the middle of the block, so height / 2 is its upper face. For the same
        // reason half the length is taken off Near: 9.5 - 3.7 = 5.8.
        floor.Sculpt("Stage", stage =>
        {
            stage.Box(2, .22f, far - near, .08f).At(y: height / 2 - .11f).Wood(0xC98F5E);
            stage.Box(1.7f, .04f, far - near - .3f, .02f).At(y: height / 2).Cloth(0xF7C7D6);
            stage.Box(.2f, height, .2f, .06f).At(.8f, -.1f, (far - near) / 2 - .3f).Wood(0x9C6A42).Mirrored();
            stage.Box(.2f, height, .2f, .06f).At(.8f, -.1f, -(far - near) / 2 + .3f).Wood(0x9C6A42).Mirrored();
            stage.Box(.14f, height, .14f, .04f).At(.8f, -.1f).Wood(0x9C6A42).Mirrored();
        }, 1.5f).With<MakesWay>(stage => stage.Near = Behind - (far - near) / 2);
        foreach (var side in new[] { -0.42f, 0.42f }) root.Put("toys/ladder").At(x + side, 0, near - 0.2f).Turned(180, 6).Sized(1.05f);
        // The zone at the foot lies before the ladder and the one at the top stands on the stage,
        // 1 further on. They carry the same component, and only isEnd tells them apart.
        var foot = Trigger(root.Group("Foot"), new(2.1f, height, 0.5f), new(x, height / 2, near - 0.3f)).Part<TiziTrigger>();
        var top = Trigger(root.Group("Top"), new(2.2f, 1.4f, 0.4f), new(x, height + 0.7f, near + 0.7f)).Part<TiziTrigger>(end => end.isEnd = true);
        // Whoever slides off the ladder comes down beside the stage, and runs on there.
        const float free = x + 1.1f;
        // Runs from -0.45 to the right edge at 2.9 and from the ground to twice the height of the
        // stage, so it is met both by those falling and by those already down.
        Trigger(root.Group("Beside"), new(Half - free, 2 * height, 0.4f), new((Half + free) / 2, height, near + 0.35f))
            .Part<TiziTrigger>(end => end.isEnd = true);
        // Just beyond the end of the stage, so it is reached only on stepping off.
        var edge = Trigger(root.Group("Edge"), new(2.2f, 1.4f, 0.3f), new(x, height + 0.7f, far + 0.2f)).Part<GaoTaiTrigger>();
        root.With<GaoTai>(tower =>
        {
            tower.tizi1 = foot;
            tower.tizi2 = top;
            tower.gaotai = edge;
        });
    }

    /// <param name="good">On which side she gets clean.</param>
    private static void Mats(Place root, int good)
    {
        // Just one of the two comparisons holds, so there is one good mat and one bad: with good =
        // -1 it is the left one.
        var left = Mat(root, -1, good < 0);
        var right = Mat(root, 1, good > 0);
        root.With<JiaoBu>(mats => (mats.jiaoBuPart1, mats.jiaoBuPart2) = (left, right));
    }

    private static JiaoBuPart Mat(Place root, int side, bool isGood)
    {
        const float wide = 2.2f, near = 0.6f, far = 7.4f;
        // At 1.28 from the middle and 2.2 wide, a mat spans 0.18 to 2.38. That leaves a gap
        // between the two and stays inside the rails.
        var mat = root.Group(isGood ? "Bristles" : "Leaves").At(side * 1.28f, 0, 0);
        mat.Sculpt("Mat", shape =>
        {
            shape.Box(wide, .14f, far - near, .06f).At(y: .08f, z: (near + far) / 2).Cloth(isGood ? 0x5CC8F2 : 0x8A6A3C);
            shape.Box(wide - .3f, .08f, far - near - .3f, .03f).At(y: .14f, z: (near + far) / 2).Cloth(isGood ? 0xF4FAFF : 0xA88450);
            if (!isGood) return;
            for (var row = 0; row < 13; row++)
                shape.Ball(.1f, .13f, .1f).At(-.8f, .2f, near + .4f + row * .5f).Cloth(row % 2 == 0 ? 0xFFFFFF : 0xBFE6FA).Row(7, x: .266f);
        }, 1);
        var things = mat.Group("Things").At(0, 0.2f, 0);
        for (var i = 0; i < 16; i++)
        {
            // Sixteen things from 1.1 to 6.8 along the mat. Across it, i * 5 % 8 runs through 0,
            // 5, 2, 7, 4, 1, 6, 3, so all eight places are used before one comes again and
            // neighbours lie apart.
            var at = near + 0.5f + i * 0.38f;
            var turn = i * 137;
            var paint = i % 3 == 0 ? (Toys.ToyColor)0xE08A3C : i % 3 == 1 ? 0x7FA83C : 0xC85A3C;
            things.Sculpt("Thing", thing =>
            {
                if (isGood) thing.Ball(.22f, .06f, .17f).Plastic(0x8F6242);
                else thing.Ball(.17f, .05f, .32f).Turn(x: -14).At(y: .05f).Cloth(paint);
            }, 1.2f).At(-0.7f + i * 5 % 8 * 0.2f, 0, at).Turned(turn);
        }

        mat.Group("StartPos").At(0, 0, near + 0.3f);
        mat.Group("EndPos").At(0, 0, far - 0.3f);
        // At 8.4, behind the mat but still within the 9 units that Track adds after placing it.
        mat.Group("LeavePos").At(0, 0, far + 1);
        Trigger(mat, new(wide, 1, 0.3f), new(0, 0.5f, near));
        return mat.Part<JiaoBuPart>(part =>
        {
            part.changeHp = isGood ? 12 : -12;
            part.mMode = isGood ? JiaoBuPartMode.Add : JiaoBuPartMode.Minus;
            part.maoRoot = things.Object.Transform;
            // Called last, when the mode, the points and the root of the things are set and the
            // three marked places exist.
            part.onFormat();
        });
    }

    private static void End(Place root)
    {
        const float ball = 8;
        Trigger(root, new(2 * Half, 3, 0.3f), new(0, 1.5f, 0));
        var end = root.Group("EndPos").At(0, 0, ball);
        string[] names = ["king", "queen amberline", "knight", "petronel", "captain", "grandmother", "wizard", "clown"];
        // Four pairs, left and right in turn. i / 2 is a whole number and counts the pairs, so
        // both of a pair stand equally far, at 11.4, 13.8, 16.2 and 18.6, each pair a little wider
        // apart than the one before, to keep those behind in sight.
        ClipPlayer[] guests =
        [
            .. names.Select((name, i) => root.Put($"toys/{name}").At((i % 2 * 2 - 1) * (2 + i / 2 * 0.15f), 0, ball + 3.4f + i / 2 * 2.4f)
            .Turned(180 + (i % 2 * 2 - 1) * 12)
                .Knows("idle", "cheer", "cower").Object.Get<ClipPlayer>()!),
        ];
        // Balloons round the gate say where the party is.
        for (var i = 0; i <= 12; i++)
        {
            // Half a circle in steps of 15 degrees, from the right foot at (1.75, 1) over the top
            // at (0, 3.5) to the left foot. At 24.8 it is still over the carpet, which goes on for
            // 26 behind the finish.
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 12);
            root.Put("toys/party balloon").At(cos * 1.75f, 1 + sin * 2.5f, ball + 16.8f).Turned(180).Sized(0.8f);
        }

        Emitter[] near = [.. new[] { -1.6f, 1.6f }.SelectMany(x => Burst("confetti", x, 0.6f, ball + 0.4f))];
        Emitter[] far = [.. new[] { -2.7f, 2.7f }.SelectMany(x => Burst("fireworks", x, 7.6f, ball + 16))];
        root.With<Finish>(finish =>
        {
            finish.endObj = end.Object.Transform;
            finish.fxComp1 = near;
            finish.fxComp2 = far;
            finish.Guests = guests;
        });

        Emitter[] Burst(string effect, float x, float y, float z) => [.. root.Burst(effect).At(x, y, z).Object.GetAllBelow<Emitter>(true)];
    }
}
