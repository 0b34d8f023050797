/*
 * Builds the scene of one chariot duel from a description: ground or pier, both chariots, cameras,
 * drawing sheet, signs and sounds. CartsArena.Build is the way in; it fills a GameManager as it
 * goes, and later steps read what earlier ones made, so their order matters. Both chariots are
 * described as if they looked to the right, and a side of 1 or -1 turns that into places along z.
 * Ours stands at positive z, which is the left of the picture, and gets only its loose parts,
 * while the rival also gets the beads that hold him together. Templates such as the ink bead lie
 * in a hidden group.
 */
using InkCarts;
using UI.UiExtendMini;

namespace Content.CartsGame;

/// <summary>Places count from the middle of a chariot, to the right and up from the ground; a soldier is 1 high.</summary>
/// <param name="Arms">What they are, and where.</param>
public sealed record Cart(string Rider, (float X, float Y) Seat, (float X, float Y)[] Wheels, (string Toy, float X, float Y)[] Arms)
{
    /// <summary>What holds it together. For ours: a good way to draw it.</summary>
    public (float X, float Y)[][] Lines { get; init; } = [];
}

/// <summary>
/// Describes one level; a property that is left out keeps the default of a plain fight on firm
/// ground. Ours needs at least one wheel, one arm and one line: View takes the smallest and largest
/// of the first two, and AddSheet reads the first line, so an empty list throws while the level is
/// built.
/// </summary>
public sealed record CartsDuel(Cart Ours, Cart Theirs)
{
    public string Place { get; init; } = "arena";

    public string Name { get; init; } = "";

    public string Hint { get; init; } = "";

    /// <summary>How far each stands from the middle.</summary>
    public float Apart { get; init; } = 1.7f;

    public int Ink { get; init; } = 450;

    public CartsTactic Tactic { get; init; }

    /// <summary>Half its length; water on both ends of it. 0 on firm ground.</summary>
    public float Pier { get; init; }

    /// <summary>Huge wheels soon roll in from both ends.</summary>
    public bool IsHurried { get; init; }

    /// <summary>Crates in the middle: balls pass over them, wheels do not.</summary>
    public bool IsBarred { get; init; }
}

/// <summary>A track along z, seen from the side, and all that stands on it.</summary>
public static class CartsArena
{
    /// <summary>
    /// Wheel and Bead are radii. Beads follow each other at BeadWay, which is less than their width
    /// of 0.25, so neighbours overlap and a line has no gaps. End is where the outer walls stand,
    /// and Track where the marks LB and RB do.
    /// </summary>
    private const float Wheel = 0.31f, Bead = 0.125f, BeadWay = 0.155f, End = 7, Track = 5.4f;

    /// <summary>Of toys that are as high as people usually are.</summary>
    private const float Half = 0.5f;

    /// <summary>
    /// They enter the AudioManager's list in this order and the song comes after them, at index 14,
    /// so inserting a sound shifts all that follow.
    /// </summary>
    private static readonly string[] Sounds =
        ["snap", "bubble pops", "click 1", "motor loop 1", "balloon pop", "hit hard", "splash", "fall", "loss short", "win short", "pencil loop", "gear loop",
            "gear break", "crash"];

    /// <summary>For each the toy, how far ahead and up its edge is, and how large.</summary>
    private static readonly Dictionary<string, (string Toy, float Ahead, float Up, float Size)> Arms = new()
    {
        ["fine flail"] = ("fine flail", 0.74f, 0, 0.28f), ["hammer arm"] = ("hammer arm", 0.72f, 0.34f, 0.26f), ["saw arm"] = ("saw arm", 0.52f, 0, 0.3f),
        ["ram arm"] = ("ram arm", 0.42f, 0, 0.28f), ["lance"] = ("lance", 1.2f, 0, 0.16f), ["plough"] = ("plough", 0, 0, 0),
        ["cannon arm"] = ("cannon arm", 0, 0, 0),
        ["loose flail"] = ("fine flail", 0.74f, 0, 0.28f),
    };

    /// <summary>Looks at the sheet, which is a little wider than a chariot. Weapons reach out on the right.</summary>
    private static readonly Vector3 Eye = new(-9.8f, 2.08f, -0.2f);

    /// <summary>Half of what is seen there from side to side.</summary>
    private const float HalfSeen = 1.64f;

    public static SceneObject EndWheel(Place lent)
    {
        var wheel = lent.Group("EndWheel");
        // It turns all that comes after its first two parts.
        wheel.Group("Hub");
        // A trigger, so it reports what it touches without pushing it.
        wheel.Group("Blades").With<SphereCollider>(edge => (edge.Radius, edge.IsTrigger) = (0.36f, true)).With<EndWeaponController>();
        wheel.Put("toys/crushing wheel").Sized(0.14f);
        return wheel.Object;
    }

    public static SceneObject Build(Place level, CartsDuel duel, int number)
    {
        AddGround(level, duel);
        var things = level.Group("objectRoot");
        // Holds templates that are only there to be copied; being hidden, they take no part in the
        // fight.
        var lent = level.Group("Lent").Hidden();
        var fight = level.Part<GameManager>();
        var ours = level.Group("Ours").At(0, 0, duel.Apart);
        var theirs = level.Group("Theirs").At(0, 0, -duel.Apart);
        AddParts(ours, duel.Ours, 1);
        AddParts(theirs, duel.Theirs, -1);
        // The rival's lines become beads at once, while ours only serve as an answer and a hint. A
        // point's x becomes z unchanged, which is what AddParts does for side -1.
        foreach (var line in duel.Theirs.Lines)
            foreach (var point in Strokes.Spread([.. line.Select(static point => new Vector3(0, point.Y, point.X))], BeadWay))
                AddBead(theirs, "red ink bead").At(0, point.Y, point.Z);
        // Layers are given once all parts and beads are in place, and the cores are moved to Steel
        // after that. The other way round, the cores would fall back into the layer of their
        // chariot.
        theirs.Object.SetLayer(GameManager.Enemies);
        ours.Object.SetLayer(GameManager.Ours);
        foreach (var part in level.Object.GetAllBelow<Collider>(true))
            if (part.Name == "Core") part.Object.Layer = GameManager.Steel;

        fight.itemParent = ours.Part<ItemParentBehaviour>();
        fight.enemyController = theirs.Part<EnemyController>();
        fight.ballPrefab = AddBead(lent, "ink bead").Object;
        // The template lies under Lent and not under our chariot, so it needs its layer set here.
        fight.ballPrefab.SetLayer(GameManager.Ours);
        fight.suiPrefab = AddChips(lent).Object;
        fight.AllprefabsParent = things.Object.Transform;
        // The marks stay within what stops or drops a chariot: 0.8 before the end of a pier, so a
        // Pier of 4 gives 3.2; 3.8 in the castle yard, whose walls are nearer; otherwise 5.4.
        var track = duel.Pier > 0 ? duel.Pier - 0.8f : duel.Place == "castle yard" ? 3.8f : Track;
        fight.LB = level.Group("LB").At(0, 0, track).Object.Transform;
        fight.RB = level.Group("RB").At(0, 0, -track).Object.Transform;
        fight.GameWInPar = Party(level).Object;
        var ring = level.Flat("skin/hint/touch").At(0, 0.03f, 0).Turned(0, 90).Hidden();
        ring.Flat("skin/hint/touch");
        fight.DieCircle = ring.Part<SpriteRenderer>();

        // Reads fight.itemParent and the rider below it, so it has to come after both chariots and
        // the assignment above.
        AddCameras(level, fight, duel);
        AddSheet(level, fight, duel, number);
        AddSigns(level, duel, number);
        level.Group("Sounds").With<AudioManager>(board =>
        {
            foreach (var sound in Sounds) board.audioSources.Add(level.Sound(sound).Part<SoundSource>());
            board.audioSources.Add(level.Song("circus").Part<SoundSource>());
        });
        return level.Object;
    }

    private static void AddGround(Place level, CartsDuel duel)
    {
        var ground = level.Ground(duel.Place).Turned(90).Sized(Half);
        ground.With<BoxCollider>(floor => floor.Surface = new(0.1f));
        // Draws the ground behind the sheet of paper, which has the order -30.
        foreach (var part in ground.Object.GetAllBelow<Renderer>(true)) part.Order = -60;
        // The walls are 1 thick, so their inner faces lie half a unit nearer: at 6.5, or at 4.7 in
        // the castle yard.
        foreach (var side in new[] { -1, 1 })
            level.Group("End").At(0, 3, side * (duel.Place == "castle yard" ? 5.2f : End)).Box(new(4, 8, 1));
        if (duel.IsBarred)
        {
            var crates = level.Group("Crates").At(0, 0.3f, 0).Box(new(3, 0.6f, 1.2f));
            // Two crates of 0.6 side by side fill the box of 1.2, and -0.3 sets them on the
            // ground, as the box is counted from its middle.
            foreach (var side in new[] { -1, 1 }) crates.Put("toys/crate").At(0, -0.3f, side * 0.3f).Turned(90).Sized(0.6f);
        }

        // On firm ground the floor itself carries the Ground tag. With a pier it sinks by 2 and
        // stays untagged, and the planks take the tag instead.
        if (duel.Pier == 0)
        {
            ground.Object.Tag = RoleController.Ground;
            return;
        }

        ground.At(0, -2, 0);
        var pier = level.Group("Pier")
            .With<BoxCollider>(floor =>
            {
                floor.Size = new(6, 0.6f, 2 * duel.Pier);
                // Half the height downwards puts the upper side at 0, where the chariots stand.
                floor.Offset = new(0, -0.3f, 0);
                floor.Surface = new(0.1f);
            });
        pier.Object.Tag = RoleController.Ground;
        // Three decks cover the length of 2 * Pier, each a third of it. With a Pier of 3 their
        // middles lie at -2, 0 and 2.
        for (var i = 0; i < 3; i++)
        {
            var deck = pier.Put("toys/pier deck").At(0, 0, (i - 1) * duel.Pier * 2 / 3);
            deck.Object.Transform.LocalScale = new(Half, Half, duel.Pier / 9);
        }

        // The zone reaches from -1.8 to -0.6, so its upper edge meets the underside of the pier
        // and nobody on the planks touches it.
        var water = level.Group("Water").At(0, -1.2f, 0).Zone(new(20, 1.2f, 60));
        water.Object.Tag = RoleController.Water;
        // The sea reaches up to the planks, over whatever else lies in the harbour.
        level.Pool("ripples", 16, 60, Color.Rgb(0x57CFE6)).At(-8, -1.55f, 0).With<WaterBehaviour>();
    }

    /// <param name="side">1 looks to the right.</param>
    private static void AddParts(Place chariot, Cart cart, int side)
    {
        AddRider(chariot, cart, side);
        foreach (var (x, y) in cart.Wheels)
        {
            // -side * x mirrors the description: a wheel at x = 0.5 goes to z = -0.5 for ours and
            // 0.5 for the rival, towards the opponent in both cases.
            var wheel = chariot.Group("Wheel").At(0, y, -side * x).With<SphereCollider>(tyre => (tyre.Radius, tyre.Surface) = (Wheel, new(0.05f)));
            wheel.Put(side > 0 ? "toys/fine wooden wheel" : "toys/fine steel wheel").Sized(2 * Wheel);
            wheel.With<WheelController>(node => node.mass = 60);
            Pale(wheel, side);
        }

        foreach (var (toy, x, y) in cart.Arms)
        {
            AddArm(chariot, toy, x, y, side);
        }
    }

    private static void AddArm(Place chariot, string toy, float x, float y, int side)
    {
        // Ahead is an arm's own z. Ours is turned round, because its opponent stands towards
        // negative z.
        var turn = side > 0 ? 180 : 0;
        var arm = chariot.Group(toy).At(0, y, -side * x).Turned(turn).With<SphereCollider>(mount => mount.Radius = 0.14f)
            .With<ArmController>(node => node.mass = 10);
        // A weapon that is missing from the table throws here, so a new one needs its row first.
        var (picture, ahead, up, size) = Arms[toy];
        // Made of two parts: a hub that is tied on like other arms, and a ball beside it with a
        // body of its own. The mount connects the two.
        if (toy == "loose flail")
        {
            arm.Put("toys/fine wooden wheel").Sized(0.3f);
            var ball = chariot.Group("Ball").At(0, y, -side * x).Turned(turn, 90)
                .With<SphereCollider>(shape => (shape.Radius, shape.Offset) = (0.16f, new(0, 0, ahead)));
            ball.Put("toys/fine flail").Sized(0.58f);
            ball.With<Body3D>(body =>
            {
                body.Kind = BodyKind.Kinematic;
                body.Mass = 6;
                // Leaves the ball its turn about x and movement within the track's plane, so it
                // swings in the picture and never out of it.
                body.Frozen = Axes.MoveX | Axes.TurnY | Axes.TurnZ;
                body.CanSleep = false;
                body.SpinDrag = 0.3f;
            });
            ball.With<ArmController>(swing =>
            {
                swing.IsFree = false;
                swing.mount = arm.Part<ArmController>();
                swing.mass = 6;
            });
            AddEdge(ball, ahead, up, size);
            // Only the hub's renderers are gathered; the ball is not below the arm.
            Pale(arm, side);
            return;
        }

        var shown = arm.Put($"toys/{picture}").Sized(0.58f);
        if (toy == "lance")
        {
            shown.Turned(0, 90).Sized(0.85f);
            // It can be tied on anywhere behind its guard.
            arm.With<SphereCollider>(grip => (grip.Radius, grip.Offset) = (0.2f, new(0, 0, -0.17f)));
        }

        if (toy == "cannon arm")
        {
            // The ball hangs under the chariot, so it is there when Build gives the chariot its
            // layer.
            arm.Group("Muzzle").At(0, 0, 0.4f).With<CannonController>(cannon => cannon.ballNode = AddCannonball(chariot).Object);
        }
        else if (toy == "plough")
        {
            // The plough has a solid box and no edge, so it shoves but carries no
            // WeaponController. Its row in the table is all zeros, and View therefore counts no
            // reach for it.
            arm.Box(new(0.5f, 0.55f, 0.2f), new(0, 0, 0.3f));
        }
        else
        {
            AddEdge(arm, ahead, up, size);
        }

        Pale(arm, side);
    }

    /// <summary>Beads stop its core, so that whoever sits behind them is safe until they break.</summary>
    private static void AddEdge(Place arm, float ahead, float up, float size)
    {
        // Edge and Core share one middle. The core has 0.6 of the radius, 0.168 within 0.28 for
        // the flail, so the blade touches things before the core is stopped by them. Build finds
        // the core by its name.
        arm.Group("Edge").At(0, up, ahead).With<SphereCollider>(blade => (blade.Radius, blade.IsTrigger) = (size, true)).With<WeaponController>();
        arm.Group("Core").At(0, up, ahead).With<SphereCollider>(core => (core.Radius, core.Surface) = (size * 0.6f, new(0.1f, 0.3f)));
    }

    private static Place AddCannonball(Place lent)
    {
        var ball = lent.Group("Cannonball").Hidden().With<SphereCollider>(shape => shape.Radius = 0.14f);
        ball.With<Body3D>(body =>
        {
            body.Mass = 1.5f;
            // A quarter of the usual gravity gives a flat flight, and continuous detection keeps a
            // quick ball from passing through thin things between two steps.
            body.GravityShare = 0.25f;
            body.Detection = Detection.Continuous;
            body.Frozen = Axes.MoveX;
        }).With<BallController>();
        ball.Put("toys/cannonball").At(0, -0.14f, 0).Sized(0.5f);
        return ball;
    }

    private static void AddRider(Place chariot, Cart cart, int side)
    {
        var rider = chariot.Group(side > 0 ? "Player" : "Rival").At(0, cart.Seat.Y, -side * cart.Seat.X);
        rider.Object.Transform.SetAsFirst();
        // Each looks at the opponent, at 180 or 0 degrees, but is turned 40 degrees from that
        // towards the camera, so that the face can be seen.
        var turn = side > 0 ? 220 : -40;
        rider.Put("toys/seat").Named(RoleController.Seat).Turned(turn).Sized(Half * 1.2f);
        rider.Put($"close/{cart.Rider}").At(0, 0.12f, 0).Turned(turn).Sized(Half * 1.1f).Knows("sit", "drive", "cheer", "scared", "dizzy")
            .Feels(side > 0 ? Mood.Smile : Mood.Grim);
        var emoji = rider.Group("Emoji").With<EmojiBehaviour>().Hidden();
        emoji.Flat("skin/icon/skull", 60);
        emoji.Flat("skin/icon/heart", 60);
        rider.With<SphereCollider>(seat => seat.Radius = 0.2f)
            .Box(new(0.4f, 0.85f, 0.36f), new(0, 0.68f, 0));
        rider.With<RoleController>(role =>
        {
            role.emoji = emoji.Object.Transform;
            role.isEnemy = side < 0;
            role.mass = 50;
        });
    }

    /// <summary>Ours waits for a line.</summary>
    private static void Pale(Place part, int side)
    {
        // Gathers the renderers that are there at the time of the call, so it must come after the
        // part's pictures have been put in.
        if (side > 0) part.With<BaseItem>(item => item.HighLightNode.AddRange(part.Object.GetAllBelow<MeshRenderer>(true)));
    }

    private static Place AddBead(Place at, string toy)
    {
        var bead = at.Group("Bead").With<SphereCollider>(ball => (ball.Radius, ball.Surface) = (Bead, new(0.4f))).With<ItemBehaviour>();
        // Lowered by the radius, so that a picture which stands on its foot sits in the middle of
        // the ball.
        bead.Put($"toys/{toy}").At(0, -Bead, 0).Sized(Half);
        return bead;
    }

    private static Place AddChips(Place lent)
    {
        var chips = lent.Group("Chips");
        for (var i = 0; i < 5; i++)
        {
            // The chips have a radius of 0.05 after scaling and stand 0.04 apart, so they overlap
            // at first and the physics drives them asunder.
            var chip = chips.Group("Chip").At(0, 0, (i - 2) * 0.04f).Sized(0.2f).With<SphereCollider>(ball => ball.Radius = 0.25f)
                .With<Body3D>(body => body.Mass = 0.1f);
            chip.Put("toys/ink bead");
        }

        chips.Object.SetLayer(GameManager.Chips);
        return chips;
    }

    private static Place Party(Place level)
    {
        var party = level.Group("Party");
        foreach (var side in new[] { -1, 1 }) party.Burst("confetti").At(-1, 2, side * 1.4f);
        return party;
    }

    private static void AddCameras(Place level, GameManager fight, CartsDuel duel)
    {
        var rider = fight.itemParent.Object.GetBelow<RoleController>(true)!.Transform;
        var (middle, size) = View(duel.Ours);
        // Moves back and up by the same factor by which the view is wider, so the angle onto the
        // sheet stays the same. The middle is subtracted because right is negative z.
        var eye = level.Group("Camera").At(Eye.X * size, Eye.Y * size, duel.Apart - middle).Turned(90).With<SoundListener>();
        // Sees every layer but that of the rival, whom the second camera alone draws.
        fight.gameCamera = eye.Part<Camera>(camera => camera.LayerMask = ~(1 << GameManager.Enemies));
        // The distance is taken from where the camera stands now, so following begins without a
        // jump.
        fight.cameraController = eye.Part<CameraController>(follow => (follow.target1, follow.offset) =
            (rider, eye.Object.Transform.Position - rider.Position));
        // The rival as he is, over the upper edge of the sheet.
        const float hat = 1.2f, away = 7.84f, eyes = -9;
        // Half the height from the ground to the top of the rival's hat; the camera is set level
        // with it. The angle below then just fits that height at the distance 7.84: a seat at 0.8
        // gives half = 1 and about 14.5 degrees.
        var half = (duel.Theirs.Seat.Y + hat) / 2;
        level.Group("RawImageCamera").At(eyes, half, -duel.Apart - 0.1f).Turned(90).With<Camera>(camera =>
        {
            camera.IsMain = false;
            // Clears only the depth and draws after the main camera, so the rival appears on top
            // of the picture that is already there.
            camera.Clearing = Clearing.Depth;
            camera.Depth = 1;
            camera.LayerMask = 1 << GameManager.Enemies;
            camera.FieldOfView = 2 * MathF.Atan(half / away) * 180 / MathF.PI;
            camera.Area = new(0.2f, 0.607f, 0.8f, 0.265f);
        });
    }

    /// <summary>The middle of the picture, and how much larger than usual it is, to show the end of each weapon.</summary>
    private static (float Middle, float Size) View(Cart cart)
    {
        // From the outer edge of the last wheel to the tip of the farthest weapon. Wheels from
        // -0.5 and a fine flail at 0.9 give -0.81 and 1.92; half of that is below 1.64, so the
        // size stays 1, and the middle is 1.92 - 1.64 = 0.28. A longer chariot makes the size grow
        // above 1.
        var left = cart.Wheels.Min(static wheel => wheel.X) - Wheel;
        var right = cart.Arms.Max(static arm => arm.X + Arms[arm.Toy].Ahead + Arms[arm.Toy].Size);
        var half = MathF.Max(HalfSeen, (right - left) / 2);
        return (MathF.Max(-Eye.Z, right - half), half / HalfSeen);
    }

    private static void AddSheet(Place level, GameManager fight, CartsDuel duel, int number)
    {
        // Turned by 90 degrees, the board has its own x pointing right in the picture, so points
        // of a chariot can be used on it without mirroring.
        var (board, (middle, size)) = (level.Group("Board").At(0, 0, duel.Apart).Turned(90), View(duel.Ours));
        // 0.4 lies behind the chariot as seen from the camera, while the pencils at -0.7 are in
        // front of it. Place and size grow with the view, so the paper still fills it.
        fight.Wall = board.Flat("skin/paper/grid", -30).At(middle, 1.25f * size, 0.4f).Turned(0, 0, -1.2f).Sized(0.54f * size).Object;
        var pencil = board.Put("toys/pencil").Turned(0, 0, -32).Sized(0.62f).At(0, -9, -0.7f);
        board.With<Pen>(pen =>
        {
            pen.Pencil = pencil.Object.Transform;
            pen.Width = 0.2f;
            pen.LeastStep = 0.06f;
        });
        board.With<DrawLineManager>(draw => draw.inkNum = duel.Ink);
        board.InkLine(0.2f).With<LineController>();
        var answer = duel.Ours.Lines[0];
        board.With<CartsAnswer>(way => (way.tactic, way.lines) =
            (duel.Tactic, [.. duel.Ours.Lines.Select(static line => line.Select(static point => new Vector2(point.X, point.Y)).ToList())]));
        // What follows is the lesson, which only the first level has.
        if (number != 1) return;
        var dots = board.Group("Dots").Sized(Half);
        // The group is scaled by Half, so points are divided by it first: 0.9 becomes 1.8 and is
        // shown at 0.9 again.
        dots.Dots(15, Color.Rgb(0x2F86F0), [.. answer.Select(static point => (point.X / Half, point.Y / Half))]);
        var hand = board.Put("toys/pencil").Turned(0, 0, -32).Sized(0.62f).At(0, 0, -0.7f);
        board.With<Level1Guide>(guide =>
        {
            guide.hand = hand.Object.Transform;
            guide.guideLine = dots.Object;
            guide.targetArr = [.. answer.Select(point => board.Group("Point").At(point.X, point.Y, -0.7f).Object.Transform)];
        });
    }

    private static void AddSigns(Place level, CartsDuel duel, int number)
    {
        var sign = level.LevelSign("Build a chariot", out var name, "");
        level.Group("Signs").With<GameSigns>(signs => (signs.Level, signs.Hint) = ($"{number} · {duel.Name}", duel.Hint));
        // Two lists that belong together: the name at an index is the key for the object at the
        // same index.
        level.With<ScrollRectItem>(item => (item.names, item.monos) = (["levelName"], [name]));
        level.With<LevelEnter>(enter =>
        {
            enter.itemList = level.Part<ScrollRectItem>();
            if (duel.IsHurried)
            {
                enter.Patience = 6;
                enter.WayTime = 9;
            }

            if (duel.Place == "castle yard")
            {
                // Just inside the yard's walls, whose faces lie at 4.7.
                enter.Farthest = 4.6f;
                enter.Fall = 7;
            }
        });
        var ink = level.Group("Ink").Part<GoalBar>();
        var ring = level.Picture("skin/hint/touch", 285, 1090, 150, 150).Hidden();
        var button = level.Button("Fight!", 210, 1115, 300, 100).Named("Fight!").Hidden();
        // Below what is written on the button.
        var hand = level.Picture("skin/hint/grab", 330, 1182, 116, 96).Hidden();
        var steer = level.Sign("Swipe to drive", 160, 1060, 400, 34).Hidden();
        // The button, hand, ring and steering hint are made hidden above and handed over here, so
        // showing them is up to the UIManager.
        level.With<UIManager>(shown =>
        {
            shown.startButton = button.Object.Get<Button>()!;
            shown.inkImg = ink;
            // Found by its words, so they must stay the same as those given to LevelSign above, or
            // First throws.
            shown.goal = sign.Object.GetAllBelow<Text>(true).First(static text => text.Content == "Build a chariot");
            shown.GuideF = hand.Object.Get<Graphic>()!;
            shown.GuideC = ring.Object.Get<Graphic>()!;
            shown.GuideT = steer.Object;
            // Found by name among the level's children, so AddCameras must have run before and
            // must keep this name.
            shown.EnemyImg = level.Object.Transform.Find("RawImageCamera")!.Object;
        });
    }
}
