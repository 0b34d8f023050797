/*
 * Builds a level out of groups, colliders, toys and components below one Place. The constructor
 * works out the room from closeUp and walls it in; after that the public methods are called one by
 * one and lean on shared helpers: Person for people, Piece for what can be carried, Socket for
 * what holds it and Line for what is drawn. Later calls find earlier things by searching the
 * level, so the order counts: Hostage before Spy and StoneOnHostage, pieces and sockets before
 * Teach, and Show before Teach if the guide is to know the piece.
 */
using DiviveZeri.JaroHostageRig;

namespace Content.RigGame;

/// <summary>Puts the things of a level where they belong.</summary>
internal sealed partial class RigSite
{
    /// <summary>
    /// The upper face of the floor. It stays the same for every closeUp, while the ceiling and the
    /// sides move.
    /// </summary>
    public const float Ground = -4.8f;
    /// <summary>
    /// The room at a closeUp of 1: it goes from -4.8 up to 6.2, and 4.22 to either side.
    /// </summary>
    private const float Height = 11, Width = 8.44f;
    private const float PersonSize = 1.04f, HatHeight = 2.32f;

    // How near the eye things are.
    private const float Hanging = -1.2f, Carried = -2.4f, Marks = -3.5f;

    private static readonly Color Iron = Color.Rgb(0x5B6477), RopeDark = Color.Rgb(0x8A5A44), RopeLight = Color.Rgb(0xE2B26B), Night = Color.Rgb(0x3A2A63);

    /// <summary>
    /// Has to lie at the origin, unturned and unscaled: positions read from the world, such as a
    /// holder's, are handed back as positions inside it.
    /// </summary>
    private readonly Place level;
    private readonly float closeUp, Ceiling, Side;

    /// <param name="closeUp">Where there is little to see it is seen from nearer, in a smaller room.</param>
    public RigSite(Place level, float closeUp)
    {
        this.level = level;
        this.closeUp = closeUp;
        // Both shrink as closeUp grows: 1.25 gives a ceiling at 4 and sides at 3.376. It has to be
        // above 0, and both must be set before the walls are made from them.
        Ceiling = Ground + Height / closeUp;
        Side = Width / 2 / closeUp;
        var room = level.Group("Room");
        room.Object.Layer = Layer.Wall;
        // Thick enough for what is put into them by mistake to come out on this side.
        Wall("Floor", 0, Ground - 1, 2 * Side + 4, 2);
        // With its centre only 0.9 out and a thickness of 2, it stands 0.1 into the room, as the
        // sides do, while the floor ends exactly at Ground. The 4 of extra width cover the corners
        // above the side walls.
        Wall("Ceiling", 0, Ceiling + 0.9f, 2 * Side + 4, 2);
        foreach (var side in new[] { -1, 1 }) Wall("Side", side * (Side + 0.9f), (Ground + Ceiling) / 2, 2, Ceiling - Ground);

        void Wall(string name, float x, float y, float width, float height) =>
            room.Group(name).At(x, y, 0).Box2D(new(width, height)).Object.Layer = Layer.Wall;
    }

    /// <summary>Shows the way of the first piece.</summary>
    public SceneObject? Guide { get; private set; }

    /// <summary>The hint stays until a piece has come to its socket.</summary>
    public void Teach(string piece, string socket)
    {
        // Both names must already be in the level, each on an object with a magnet, because the
        // results are used without a check for null.
        var taught = level.Object.Transform.FindDeep(piece)!;
        taught.Object.Get<Ele2_Magnet>()!.tutTargetMag = level.Object.Transform.FindDeep(socket)!.Object.Get<Ele2_Magnet>();
        // Without a call of Show before this there is no guide, and only the magnet's target is
        // set.
        if (Guide is var guide && guide != null) guide.Add<GuideFromPiece>().piece = taught;
    }

    /// <summary>
    /// The way is given in units of the level, from where the piece lies to where it goes. It needs
    /// at least one point, as the first is read at once.
    /// </summary>
    public void Show(params (float X, float Y)[] way)
    {
        const float Round = 2.4f;
        // Pixels for one unit of the level: 85.33 at a closeUp of 1.
        var unit = closeUp * 1280 / 15;
        // The height that is seen in the middle of the picture: 0 at a closeUp of 1, and -0.96 at
        // 1.25. The floor lies Ground / closeUp away from it, which times unit is 409.6 pixels
        // below the middle for any closeUp.
        var middle = Ground * (1 - 1 / closeUp);
        var guide = level.Group("Guide").At(0, 0, Marks);
        // The picture's y grows downwards, hence the minus. The 30 and 20 move the hand so that
        // the start of the way lies inside its picture and not at the corner.
        var hand = guide.Picture("skin/hint/grab", 360 + way[0].X * unit - 30, 640 - (way[0].Y - middle) * unit - 20, 84, 84);
        hand.With<GuideHand>(shown => shown.Way = new Vector2(way[^1].X - way[0].X, way[^1].Y - way[0].Y) * unit);
        hand.With<UI_TutRepeat>(repeat => (repeat.frame, repeat.count) = (Round * 60, 4));
        guide.Dots(9, way);
        foreach (var dot in guide.Object.GetAllBelow<SpriteRenderer>(true)) dot.Color = Night;
        Guide = guide.Object;
    }

    public void Hostage(string toy, float x, float y = Ground, bool hasHat = false)
    {
        var person = Person("Hostage", $"close/{toy}", x, y, 180, "scared", "lie", "fall", "tremble", "sad", "cheer", "dance");
        person.With<Ele_Hostage>(made =>
        {
            Dress(person, made);
            // Not before the level is won: a balloon may still burst.
            made.winWait = 1;
        });
        // Only now, because Hat looks up the Person component, which the With above has just
        // added.
        if (hasHat) Hat(person, "Hat");
    }

    /// <param name="seconds">Until he shoots.</param>
    /// <param name="hasRing">Something can lift him by his hat.</param>
    public void Spy(float x, float seconds, float y = Ground, string name = "Spy", bool hasRing = false)
    {
        // The hostage has to be there already. This one side decides how the spy, his gun and the
        // jet are turned, so that they all point to the hostage.
        var isLeft = level.Object.GetBelow<Ele_Hostage>(true)!.Transform.Position.X < x;
        var person = Person(name, "close/spy", x, y, isLeft ? 215 : 145, "guard", "fall", "shoot", "laugh", "tremble", "sad");
        var muzzle = person.Group("Muzzle").At(isLeft ? -0.62f : 0.62f, 0.7f, -0.8f);
        muzzle.Put("toys/water gun").Turned(isLeft ? -90 : 90, -8).Sized(0.95f);
        // The cord is 1.4 long and centred on him, but kept 0.3 from either side of the room. At a
        // closeUp of 1 and x = 4 it would begin at 3.3; it is held at 2.52 and ends at 3.92. With
        // a ring it hangs at 3 instead of 2.4, which leaves room above the hat's socket at 2.32.
        var fuse = Cord(level, 1.4f).At(Math.Clamp(x - 0.7f, 0.3f - Side, Side - 1.7f), y + (hasRing ? 3 : 2.4f), Marks);
        var jet = muzzle.Put("effects/jet").At(isLeft ? -0.5f : 0.5f, 0.15f, 0).Turned(0, 0, isLeft ? 84 : -84).Object.Get<Emitter>()!;
        jet.PlaysWhenEnabled = false;
        jet.Speed = (9, 10);
        jet.Lifetime = (0.3f, 0.45f);
        person.With<Ele_Spy>(made =>
        {
            Dress(person, made);
            made.spray = jet;
            made.shootTimer = seconds / 2;
            made.gunFirePoint = muzzle.Object.Transform;
            made.fuse = fuse.Object.Get<Fuse>();
        });
        if (hasRing) Hat(person, $"{name} Hat");
    }

    /// <param name="rings">Where they are on its roof.</param>
    public Ele_Cage Cage(float x, float mass, params float[] rings)
    {
        var cage = Cage("Cage", x, Ground, mass);
        // The names count from 1, so the first is "Ring 1". They sit a little above the cage's
        // box, which is 2.2 high.
        for (var i = 0; i < rings.Length; i++) Socket(cage, $"Ring {i + 1}", rings[i], 2.42f, EMagnet.Ball);
        Gauge(cage, x);
        return cage.Object.Get<Ele_Cage>()!;
    }

    /// <summary>Tied to a weight on the ground.</summary>
    public void Balloon(string name, float x)
    {
        var weight = level.Group("Weight").At(x, Ground, 0);
        weight.Put("toys/weight").Turned(180).Sized(0.6f);
        Balloon(name, Socket(weight, $"Post of {name}", 0, 0.55f, EMagnet.Ball));
    }

    /// <summary>
    /// The balloon begins at its holder. Its origin is the knob at the lower end, so the grip and
    /// the collider are moved up by 1.15 and 1.2.
    /// </summary>
    public void Balloon(string name, Ele2_Magnet holder)
    {
        var at = holder.Transform.Position;
        var balloon = Piece(name, at.X, at.Y, EMagnet.Ball, new(0, 1.15f, 0), "toys/lift balloon", 0.9f);
        balloon.With<CircleCollider2D>(disc => (disc.Radius, disc.Offset) = (0.56f, new(0, 1.2f, 0)));
        balloon.With<Body2D>(body =>
        {
            // The share of gravity below is negative, so that the balloon is drawn upwards with
            // eight times its own weight. The high drag holds back its speed.
            body.Mass = 0.4f;
            body.Drag = 5;
            body.SpinDrag = 2;
            body.GravityShare = -8;
        });
        balloon.With<Ele2_Magnet>(magnet => magnet.initMag = holder).With<Ele_Balloon>();
    }

    /// <summary>Hangs above somebody, on the rope whose end is hooked in elsewhere.</summary>
    public void Stone(string rope, float x, float y, float endX, float endY)
    {
        var stone = Stone(x, y, 7);
        // The pulley hangs straight above the stone, so that the rope pulls it up without a swing.
        // The hook is made within the call, as Rope reads its position.
        Rope(rope, stone, new(x, Ceiling - 0.6f), Socket(level, $"Hook of {rope}", endX, endY, EMagnet.Ball));
    }

    /// <summary>The same with a cage, to catch somebody.</summary>
    public void Trap(string rope, float x, float y, float endX, float endY)
    {
        var cage = Cage("Trap", x, y, 3);
        // Replaces the drag of 3 that every cage gets from the helper, so that this one falls
        // faster.
        cage.Object.Get<Body2D>()!.Drag = 0.8f;
        Rope(rope, cage.Object.Get<Ele_Cage>()!, new(x, Ceiling - 0.6f), Socket(level, $"Hook of {rope}", endX, endY, EMagnet.Ball));
    }

    /// <summary>Burns whoever falls into it, and goes out.</summary>
    public void Campfire(float x)
    {
        var fire = level.Group("Campfire").At(x, Ground, 0)
            .Zone2D(new(1.1f, 0.6f), new(0, 0.35f, 0));
        fire.Object.Layer = Layer.Zone;
        var flame = fire.Put("toys/campfire").Turned(180).Object.Transform.Find("flame")!;
        // Put below the flame itself, so that the effect moves, shrinks and disappears together
        // with it.
        fire.Of(flame.Object).Put("effects/fire");
        fire.With<Ele_Fire2>(made => made.particle = flame);
    }

    /// <summary>Lies on the hostage.</summary>
    public void StoneOnHostage(float mass)
    {
        // Needs the hostage to be there. His origin is at his feet and the stone's at its
        // underside, so the stone begins 0.5 above the ground he lies on, a little to his left.
        var victim = level.Object.GetBelow<Ele_Hostage>(true)!.Transform.Position;
        var stone = Stone(victim.X - 0.12f, victim.Y + 0.5f, mass);
        stone.pinsAtStart = true;
        Socket(level.Of(stone.Object), "Ring of Stone", 0, 1.5f, EMagnet.Ball);
    }

    /// <summary>A row of blocks to stand on.</summary>
    public void Ledge(float x, float top, int blocks, float size = 1)
    {
        // x is the middle of the row and top its upper face, from which the box goes down by one
        // size.
        var ledge = level.Group("Ledge").At(x, top, 0).Box2D(new(blocks * size, size), new(0, -size / 2, 0));
        ledge.Object.Layer = Layer.Wall;
        ledge.With<Ele_Cube>(cube =>
        {
            for (var i = 0; i < blocks; i++)
            {
                // Centres the row: four blocks of size 1 come to -1.5, -0.5, 0.5 and 1.5. Dividing
                // by 2f matters, since whole division would move an even row half a block to the
                // right, away from its collider.
                var block = ledge.Put("toys/work block").At((i - (blocks - 1) / 2f) * size, -size, 0.6f).Turned(180).Sized(size);
                cube.meshRenderer.Add(block.Object.Get<MeshRenderer>()!);
                cube.meshRendererFront.AddRange(block.Object.Transform.Find("front")!.Object.GetAllBelow<MeshRenderer>(true));
            }
        });
    }

    /// <summary>A row of spikes that point up, or down from a ceiling.</summary>
    public void Spikes(float x, float y, float width, bool down = false)
    {
        // The turn takes the zone and the toy along: the zone lies from 0.05 to 0.45 above y, or
        // as far below it when down is set.
        var spikes = level.Group("Spikes").At(x, y, 0).Turned(0, 0, down ? 180 : 0);
        spikes.Zone2D(new(width, 0.4f), new(0, 0.25f, 0)).With<Ele_Dici>();
        spikes.Object.Layer = Layer.Zone;
        spikes.Put("toys/spike strip").Turned(180).Object.Transform.LocalScale = new(width / 2, 1, 1);
    }

    /// <summary>On the wall.</summary>
    public Ele2_Magnet Hook(string name, float x, float y) => Socket(level, name, x, y, EMagnet.Ball);

    /// <summary>Holds what snaps to it at its own angle.</summary>
    public void Clamp(string name, float x, float y, float turn = 0)
    {
        var clamp = Socket(level, name, x, y, EMagnet.Claw);
        // Set on this socket alone; the turn below it is the angle to be held.
        clamp.effectRota = true;
        clamp.Transform.LocalEuler = new(0, 0, turn);
    }

    /// <summary>A roof to be clamped where one needs it.</summary>
    public void Board(string name, float x)
    {
        const float Half = 1.6f;
        var board = Piece(name, x, Ground + 0.25f, EMagnet.Claw, default, "toys/claw knob", 1)
            .With<BoxCollider2D>(box => (box.Size, box.Surface) = (new(2 * Half, 0.34f), new Surface(0.4f, 0.6f) { BounceMixing = Mixing.Most }));
        // Has to come after Piece, which puts everything it makes on Layer.Piece.
        board.Object.Layer = Layer.Bar;
        board.With<Body2D>(body => body.Mass = 1).With<Quib2DRigidBody>(plane => plane.constraintsExtra1 = Axes.TurnZ)
            .With<Ele2_Magnet>(magnet => magnet.follow = true);
        // Goes below Look, which Piece gives to the draggable as its renderParent, so that the bar
        // stays with the picture of the knob.
        board.Of(board.Object.Transform.Find("Look")!.Object).Put("toys/long hole bar").At(1.5f, 0, Carried + 0.3f).Turned(180);
    }

    /// <summary>Carries two balloons, and hangs on one ring.</summary>
    public void Yoke(string name, float x)
    {
        const float Half = 0.85f;
        // Begins 0.55 above the ground, the same height as the post that holds it from the start.
        var yoke = Piece(name, x, Ground + 0.55f, EMagnet.Ball, default, "toys/ball knob", 1)
            .Box2D(new(2 * Half + 0.4f, 0.3f), new(0, 0.4f, 0));
        yoke.With<CircleCollider2D>(disc => disc.Radius = 0.22f);
        yoke.With<Body2D>(body => (body.Mass, body.Drag) = (0.4f, 3)).With<Quib2DRigidBody>(plane => plane.constraintsExtra1 = Axes.TurnZ);
        var look = yoke.Of(yoke.Object.Transform.Find("Look")!.Object);
        look.Put("toys/hole bar").At(1, 0.42f, Carried + 0.3f).Turned(180);
        var weight = level.Group("Weight").At(x, Ground, 0);
        weight.Put("toys/weight").Turned(180).Sized(0.6f);
        yoke.With<Ele2_Magnet>(magnet => magnet.initMag = Socket(weight, $"Post of {name}", 0, 0.55f, EMagnet.Ball));
        // Children of the yoke, so that they are carried along with whatever is tied to them.
        Socket(yoke, "Left", -Half, 0.45f, EMagnet.Ball);
        Socket(yoke, "Right", Half, 0.45f, EMagnet.Ball);
    }

    /// <summary>A hook on a spring.</summary>
    /// <param name="strength">A strong one lifts anything; a weak one lets go of what is too heavy.</param>
    public void Spring(string name, float x, float top, float rest, float strength = 18, float hold = 500)
    {
        const int Coils = 3;
        var holder = level.Group("Holder").At(x, top, Hanging);
        // Begins exactly rest below the top, so that the spring is not yet stretched.
        var hook = Piece(name, x, top - rest, EMagnet.Ball, default, "toys/ball knob", 1.2f).With<CircleCollider2D>(disc => disc.Radius = 0.28f);
        hook.With<Body2D>(body => (body.Mass, body.Drag) = (0.5f, 4)).With<Quib2DRigidBody>(plane => plane.constraintsExtra1 = Axes.TurnZ);
        hook.With<SpringJoint>(spring =>
        {
            // No other body is named, so this is a point of the world and not of the holder.
            spring.OtherAnchor = new(x, top, 0);
            spring.Longest = rest;
            spring.Strength = strength;
            spring.Damping = 2;
        });
        hook.With<Ele2_Magnet>(magnet => magnet.breakForce3 = hold).With<Ele_Hook>().With<Ele_SpringDrag>(made => made.endMag = hook.Object.Get<Ele2_Magnet>());
        holder.With<QuibSpring>(spring =>
        {
            spring.from = holder.Object.Transform;
            spring.to = hook.Object.Transform;
            for (var i = 0; i < Coils; i++)
            {
                // Each round takes a whole toy apart for its coil and squeezes that to its share
                // of the length. With a rest of 1.5 the coils begin at 0, -0.5 and -1, each scaled
                // to 0.5.
                var toy = holder.Put("toys/hanging spring").Turned(180);
                toy.Object.Transform.Find("end")!.Object.DestroyNow();
                var coil = toy.Object.Transform.Find("coil")!;
                coil.SetParent(holder.Object.Transform, false);
                coil.SetLocalPose(new(0, -rest * i / Coils, 0), Quaternion.Identity, new(1, rest / Coils, 1));
                spring.partList.Add(coil.Object.Add<QuibSpringPart>());
                // Only the first toy stays. The coil was moved to the holder before this, or it
                // would be destroyed with its toy.
                if (i > 0) toy.Object.DestroyNow();
            }

            // Comes last, when both ends and every coil are in place.
            spring.Remember();
        });
    }

    /// <summary>Explodes when its fuse has burnt down.</summary>
    public void Keg(float x, float seconds)
    {
        var keg = level.Group("Keg").At(x, Ground, 0).Box2D(new(0.9f, 0.85f), new(0, 0.43f, 0));
        keg.Object.Layer = Layer.Bar;
        keg.With<Body2D>(body => body.Mass = 2);
        keg.Put("toys/powder box").Turned(180).Sized(0.95f);
        // Worked out in the room's coordinates and then made relative to the keg by taking off x.
        // At a closeUp of 1 and x = 4 the cord is held at 2.77 instead of 3.4, which gives -1.23.
        // Being a child of the keg, it moves with it.
        var fuse = Cord(keg, 1.2f).At(Math.Clamp(x - 0.6f, 0.3f - Side, Side - 1.45f) - x, 1.5f, Marks);
        keg.With<Ele_Tnt>(made =>
        {
            made.reach = 4.5f;
            made.burnTime = seconds;
            made.fuse = fuse.Object.Get<Fuse>();
        });
    }

    /// <summary>To be carried to somebody. It explodes as soon as it touches him.</summary>
    public void Powder(string name, float x)
    {
        var box = Piece(name, x, Ground, EMagnet.None, new(0, 0.45f, 0), "toys/powder box", 0.85f)
            .Box2D(new(0.8f, 0.75f), new(0, 0.38f, 0));
        box.Object.Layer = Layer.Stone;
        // Unlike the keg's, this Ele_Tnt gets no fuse and no burnTime.
        box.With<Body2D>(body => body.Mass = 1).With<Quib2DRigidBody>(plane => plane.constraintsExtra1 = Axes.TurnZ).With<Ele_Tnt>();
    }

    /// <summary>Turns for ever, and pricks balloons.</summary>
    public void Saw(float x, float y)
    {
        const float Radius = 0.8f;
        // As a trigger it notices what touches it without pushing it away.
        var saw = level.Group("Saw").At(x, y, 0).With<Body2D>(body => body.Kind = BodyKind.Kinematic)
            .With<CircleCollider2D>(disc => (disc.Radius, disc.IsTrigger) = (Radius, true));
        saw.Object.Layer = Layer.Zone;
        saw.Put("toys/saw head").At(0, 0, Hanging).Turned(180);
        // Ele_Dici is the component that the spikes carry too; the turning is set on RescueTest.
        saw.With<Ele_SawTooth>().With<Ele_Dici>().With<RescueTest>(spinner => spinner.angularV = 5);
    }

    /// <summary>
    /// The origin is at the foot, as the box begins 0.025 above it. Returns the component and not
    /// the Place, because Rope takes it as a load.
    /// </summary>
    private Ele_Stone Stone(float x, float y, float mass)
    {
        var stone = level.Group("Stone").At(x, y, 0).Box2D(new(1.25f, 1.15f), new(0, 0.6f, 0));
        stone.Object.Layer = Layer.Stone;
        stone.With<Body2D>(body => (body.Mass, body.Drag) = (mass, 0.2f)).With<Quib2DRigidBody>(plane => plane.constraintsExtra1 = Axes.TurnZ);
        stone.Put("toys/heavy stone").Turned(180);
        return stone.Part<Ele_Stone>();
    }

    /// <summary>A rail behind a cage that shows how far it still has to go.</summary>
    private void Gauge(Place cage, float x)
    {
        // The rail belongs to the level, so it stays where it is while the cage rises. It stands
        // 0.15 above the ground, and max leaves that much out of the way: 1.75.
        const float Way = 1.9f, Foot = 0.15f, Aside = -1.17f;
        var rail = level.Group("Rail").At(x, Ground + Foot, 1.4f)
            .Zone2D(new(0.2f, 8), new(0, 4, 0));
        rail.Object.Layer = Layer.Zone;
        Line(rail, 0.3f, Color.White.Fade(0.55f), -6, new(Aside, 0, 0), new(Aside, Way, 0));
        var column = rail.Group("Column").At(Aside, 0, 0);
        Line(column, 0.18f, Color.Rgb(0x2CC295), -5, default, new(0, Way, 0));
        var done = rail.Flat("skin/effect/star", -4).At(Aside, Way, 0).Sized(0.7f).Hidden();
        rail.With<Ele3_Trigger>(gauge =>
        {
            gauge.max = Way - Foot;
            gauge.column = column.Object.Transform;
            gauge.done = done.Object;
        });
        cage.With<Ele3_Enter>();
    }

    /// <summary>
    /// Works on what the method Person has built and finds the head by the name colHead, which has
    /// to stay the same in both.
    /// </summary>
    private static void Dress(Place person, Person made)
    {
        made.ani = person.Object.GetBelow<ClipPlayer>(true);
        made.col1 = person.Object.Get<BoxCollider2D>();
        made.colHead = person.Object.Transform.Find("colHead")!.Object.Get<CircleCollider2D>();
    }

    /// <summary>
    /// The origin lies between the feet: the box covers 0 to 1.45, and the head's circle goes from
    /// 0.92 to 1.68. The component for the role is added by the caller.
    /// </summary>
    private Place Person(string name, string toy, float x, float y, float turn, params string[] motions)
    {
        var person = level.Group(name).At(x, y, 0).Box2D(new(0.8f, 1.45f), new(0, 0.725f, 0));
        person.With<Body2D>(body => (body.Mass, body.Drag) = (1.5f, 2)).With<Quib2DRigidBody>(plane => plane.constraintsExtra1 = Axes.TurnZ);
        person.Object.Layer = Layer.Person;
        person.Group("colHead").At(0, 1.3f, 0).With<CircleCollider2D>(disc => disc.Radius = 0.38f).Object.Layer = Layer.Person;
        person.Put(toy).Turned(turn, 6).Sized(PersonSize).Knows(motions);
        return person;
    }

    private static void Hat(Place person, string name)
    {
        var socket = Socket(person, name, 0, HatHeight, EMagnet.Ball);
        socket.Object.Add<Ele_Hat>().wearer = person.Object.Get<Person>();
    }

    private Place Cage(string name, float x, float y, float mass)
    {
        var cage = level.Group(name).At(x, y, 0).Box2D(new(1.94f, 2.2f), new(0, 1.1f, 0));
        cage.Object.Layer = Layer.Cage;
        // Free to go up and down only, so that a slanting pull cannot move it sideways or tip it
        // over.
        cage.With<Body2D>(body => (body.Mass, body.Drag) = (mass, 3)).With<Quib2DRigidBody>(plane => plane.constraintsExtra1 = Axes.MoveX | Axes.TurnZ);
        cage.Put("toys/drop cage").Turned(180);
        cage.Group("Inside").At(0, 0.3f, 0).Zone2D(new(1.2f, 0.5f)).Object.Layer = Layer.Zone;
        return cage.With<Ele_Cage>();
    }

    /// <summary>Something to carry: its knob is its origin.</summary>
    private Place Piece(string name, float x, float y, EMagnet kind, Vector3 grip, string toy, float size)
    {
        // Callers go on to set up this same magnet, for instance with what holds it at the start.
        var piece = level.Group(name).At(x, y, 0).With<Ele2_Magnet>(magnet => magnet.magnetType = kind);
        piece.Object.Layer = Layer.Piece;
        var look = piece.Group("Look");
        look.Put(toy).At(0, 0, Carried).Turned(180).Sized(size);
        return piece.With<Ele2_Draggable>(made => (made.grip, made.renderParent) = (grip, look.Object.Transform));
    }

    private static Ele2_Magnet Socket(Place place, string name, float x, float y, EMagnet kind)
    {
        var socket = place.Group(name).At(x, y, 0).With<CircleCollider2D>(disc => (disc.Radius, disc.IsTrigger) = (0.15f, true));
        socket.Object.Layer = Layer.Socket;
        // On something that has a body, such as a cage or a wheel, the socket moves with that.
        // Only one without gets a body of its own, which stands still.
        if (place.Object.GetAbove<Body>(true) == null) socket.With<Body2D>(body => body.Kind = BodyKind.Static);
        // EMagnet.Pin becomes "toys/pin socket", so each kind that is passed needs a toy of that
        // name with a child called glow.
        var toy = socket.Put($"toys/{kind.ToString().ToLowerInvariant()} socket").At(0, 0, Hanging).Turned(180).Sized(0.9f);
        return socket.Part<Ele2_Magnet>(magnet =>
        {
            magnet.magnetType = kind;
            magnet.isMagnetStatic = true;
            magnet.glow = toy.Object.Transform.Find("glow")!.Object;
        });
    }

    /// <summary>
    /// The orders 5 to 8 stack the border, the cord, the spark and its twinkle. The spark begins at
    /// the far end, and Fuse gets the length along with both transforms to work from there.
    /// </summary>
    private static Place Cord(Place place, float length)
    {
        var sign = place.Group("Fuse");
        Line(sign, 0.26f, Night, 5, default, new(length, 0, 0));
        var cord = sign.Group("Cord");
        Line(cord, 0.13f, Color.Rgb(0xFFD166), 6, default, new(length, 0, 0));
        var spark = sign.Group("Spark").At(length, 0, -0.1f);
        Line(spark, 0.34f, Color.Rgb(0xFF6B4A), 7, new(-0.01f, 0, 0), new(0.01f, 0, 0));
        spark.Flat("skin/effect/twinkle", 8).Sized(0.5f);
        return sign.With<Fuse>(fuse =>
        {
            fuse.cord = cord.Object.Transform;
            fuse.spark = spark.Object.Transform;
            fuse.length = length;
        });
    }

    /// <summary>
    /// The points count from the group the line is put in, so it follows that group when it moves.
    /// Without points nothing is drawn until somebody adds them, as with a rope.
    /// </summary>
    private static LineRenderer Line(Place place, float width, Color color, int order, params Vector3[] points) =>
        place.Group("Line").Part<LineRenderer>(line =>
    {
        line.Points.AddRange(points);
        line.IsInWorld = false;
        line.Order = order;
        line.Look.Color = color;
        line.Look.Width = width;
    });
}
