/*
 * Builds what turns and what hangs on it: gears, motors, drums, flywheels, rods, a fan and ropes.
 * Wheel makes the gears that stay in their place, while Gear makes one to be carried, by way of
 * Piece. A rotor is linked to a gear, or has a speed of its own in Flywheel. The order of calls
 * counts: Winch looks up the cage, Rope reads where its holder is and Belt where its driver is, so
 * these have to be there before.
 */
using DiviveZeri.JaroHostageRig;

namespace Content.RigGame;

// Whatever turns.
internal sealed partial class RigSite
{
    /// <summary>Of the toys' own size.</summary>
    private const float GearSize = Ele_Gear.ToothSize / 0.05f;

    /// <summary>Part of a level from the beginning.</summary>
    public Wheel FixedGear(string name, float x, float y, int teeth) => Wheel(name, x, y, teeth, ToyOf(teeth)).Object.Get<Ele_Gear>()!;

    /// <summary>
    /// Wheel has already attached the Ele_Gear and set its teeth; the With here goes on to make it
    /// turn by itself.
    /// </summary>
    public void Motor(float x, float y, int teeth, float speed) => Wheel("Motor", x, y, teeth, "toys/motor gear")
        .With<Ele_Gear>(gear =>
        {
            gear.rotateSelf = true;
            gear.rotateSelfSpeed = speed;
            gear.hasSfx = true;
        });

    /// <summary>A gear with a drum, whose rope lifts the cage.</summary>
    public void Winch(float x, float y, int teeth)
    {
        var gear = Wheel("Winch", x, y, teeth, ToyOf(teeth));
        // Cage has to be called before this, as the rope needs a load.
        var cage = level.Object.GetBelow<Ele_Cage>(true)!;
        var rotor = level.Group("Rotor").At(x, y, 0).With<Body2D>(body => body.Kind = BodyKind.Kinematic);
        rotor.With<Ele_Rotor>(made => made.gear = gear.Object.Get<Ele_Gear>());
        // The drum's socket lies in the middle of the gear, on the very spot given as the pulley,
        // so Rope puts no pulley toy there.
        Rope("Rope", cage, new(x, y), Socket(rotor, "Drum", 0, 0, EMagnet.Ball));
    }

    /// <summary>A motor with a drum, to which one can tie a rope. Turning to the left it winds it up.</summary>
    public void Drum(string name, float x, float y, float speed, EleMonoProgress? load)
    {
        var drum = Wheel(name, x, y, 12, "toys/motor gear")
            .With<Ele_Gear>(gear =>
            {
                gear.rotateSelf = true;
                gear.rotateSelfSpeed = speed;
                gear.triggerEle = load;
            });
        var rotor = level.Group("Rotor").At(x, y, 0).With<Body2D>(body => body.Kind = BodyKind.Kinematic)
            .With<Ele_Rotor>(made => made.gear = drum.Object.Get<Ele_Gear>());
        // Brings the socket's toy to a depth of -2.0, in front of the motor gear at -1.6; at the
        // usual -1.2 it would lie behind it. The name looked for is that of the toy which Socket
        // puts there for EMagnet.Ball.
        Socket(rotor, $"Drum of {name}", 0, 0, EMagnet.Ball).Transform.Find("ball socket")!.LocalPosition = new(0, 0, Carried + 0.4f);
    }

    /// <summary>Runs from the top of something heavy over a pulley to its end, which is hooked in somewhere.</summary>
    public void Rope(string name, EleMonoProgress load, Vector2 pulley, Ele2_Magnet holder)
    {
        var at = holder.Transform.Position;
        // How far above the load's origin the rope is tied: 2.4 for a cage, whose box is 2.2 high,
        // and 1.45 for anything else, such as a stone.
        var top = load is Ele_Cage ? 2.4f : 1.45f;
        if (pulley != holder.Transform.Position.AsVector2()) level.Put("toys/pulley").At(pulley.X, pulley.Y + 0.41f, Hanging).Turned(90).Sized(0.6f);
        var end = Piece(name, at.X, at.Y, EMagnet.Ball, default, "toys/ball knob", 1).With<CircleCollider2D>(disc => disc.Radius = 0.25f);
        end.With<Body2D>(body => (body.Mass, body.Drag) = (0.3f, 3)).With<Quib2DRigidBody>(plane => plane.constraintsExtra1 = Axes.TurnZ);
        end.With<Ele2_Magnet>(magnet => (magnet.initMag, magnet.follow) = (holder, true));
        var line = level.Group("Line of " + name);
        end.With<Ele_EndBall>(made =>
        {
            made.endSetMove = load;
            made.tied = new(0, top, 0);
            made.pulley = new(pulley, Hanging);
            // Both lines begin without points. They are switched from the group's coordinates,
            // which Line sets, to the world's.
            made.rope = [Line(line, 0.17f, RopeDark, 3), Line(line, 0.09f, RopeLight, 4)];
            foreach (var part in made.rope) part.IsInWorld = true;
        });
    }

    public Ele2_Magnet Axle(string name, float x, float y) => Socket(level, name, x, y, EMagnet.Pin);

    /// <param name="axle">Where it sits, unless it lies on the floor.</param>
    public void Gear(string name, float x, int teeth, Ele2_Magnet? axle = null)
    {
        var radius = teeth * Ele_Gear.ToothSize;
        // On the floor the middle is one radius and 0.05 up, so that the collider starts just
        // clear of the ground. An axle gives only the height; x has to be passed to match it.
        var gear = Piece(name, x, axle == null ? Ground + radius + 0.05f : axle.Transform.Position.Y, EMagnet.Pin, default, ToyOf(teeth), GearSize)
            .With<CircleCollider2D>(disc => disc.Radius = radius);
        gear.With<Body2D>(body => (body.Mass, body.SpinDrag) = (1, 3)).With<Ele2_Magnet>(magnet => (magnet.follow, magnet.initMag) = (true, axle))
            .With<Ele_Gear>(made => made.teeth = teeth);
        gear.Object.Transform.Find("Look")!.Object.Transform.LocalPosition = default;
    }

    /// <summary>With a socket for the end of a rod.</summary>
    /// <param name="speed">0 for one that has no motor.</param>
    public Ele_Rotor Flywheel(string name, float x, float y, float speed)
    {
        const float Size = 0.8f;
        var wheel = level.Group(name).At(x, y, 0).With<Body2D>(body => body.Kind = BodyKind.Kinematic);
        wheel.Put("toys/flywheel").At(0, 0, Hanging + 0.4f).Turned(180).Sized(Size);
        wheel.With<Ele_Rotor>(made => (made.rotateSelf, made.rotateSelfSpeed) = (speed != 0, speed));
        var rotor = wheel.Object.Get<Ele_Rotor>()!;
        // The pin keeps to the scaled toy: 0.8 * 0.8 puts it 0.64 from the middle. As a child of
        // the wheel it goes round with it.
        Socket(wheel, $"Pin of {name}", 0.8f * Size, 0, EMagnet.Pin).Object.Add<Ele_RotarBar>().connectedTo = rotor;
        return rotor;
    }

    /// <summary>With a knob at each end.</summary>
    public void Rod(string name, float x, float length)
    {
        var rod = level.Group(name);
        var begin = End(" A", x);
        var end = End(" B", x + length);
        // Only the first end carries the joint, which names the other end's body, so both ends
        // have to exist by now.
        begin.With<DistanceJoint>(joint =>
        {
            joint.Other = end.Object.Get<Body2D>();
            joint.Length = length;
            joint.LetsThemTouch = true;
        });
        // Runs from 0 to 1 along x, whatever the length of the rod. Ele_Bar gets its transform
        // together with both ends.
        var center = rod.Group("Center").Zone2D(new(1, 0.3f), new(0.5f, 0, 0));
        center.Object.Layer = Layer.Piece;
        center.Put("toys/connecting bar").At(1, 0, Hanging - 0.8f).Turned(180).Object.Transform.LocalScale = new(1 / 1.5f, 1, 1);
        rod.With<Ele_Bar>(made =>
        {
            made.begin = begin.Object.Get<Ele2_Draggable>();
            made.end = end.Object.Get<Ele2_Draggable>();
            made.center = center.Object.Transform;
            made.beginMag = begin.Object.Get<Ele2_Magnet>();
            made.endMag = end.Object.Get<Ele2_Magnet>();
        });

        // The ends are pieces of the level and not of the rod's group. A rod called "Rod" has the
        // ends "Rod A" and "Rod B", and these are the names to give to Teach.
        Place End(string suffix, float x)
        {
            var end = Piece(name + suffix, x, Ground + 0.35f, EMagnet.Pin, default, "toys/pin knob", 1).With<CircleCollider2D>(disc => disc.Radius = 0.3f);
            end.With<Body2D>(body => (body.Mass, body.Drag) = (0.5f, 1)).With<Quib2DRigidBody>(plane => plane.constraintsExtra1 = Axes.TurnZ);
            return end.With<Ele2_Magnet>(magnet => magnet.follow = true);
        }
    }

    /// <summary>Blows to the left.</summary>
    public void Fan(float x, float y, Wheel driver)
    {
        // With its middle at -2.5 the zone reaches from the fan 5 to the left. This offset, the
        // place and turn of the wind and the axis below belong together: whoever changes the
        // direction has to change them all.
        var fan = level.Group("Fan").At(x, y, 0).Zone2D(new(5, 2.2f), new(-2.5f, 0, 0));
        fan.Object.Layer = Layer.Zone;
        var toy = fan.Put("toys/blower").At(0, 0, Hanging).Turned(180).Sized(1.1f);
        var wind = fan.Group("Wind").At(-1, 0.4f, Hanging).With<Emitter>(air =>
        {
            air.Loops = true;
            air.Rate = 16;
            air.Speed = (5, 7);
            air.Lifetime = (0.4f, 0.7f);
            air.Size = (0.08f, 0.14f);
            air.Source = EmitterSource.Box;
            air.Extent = new(1, 0.1f, 0.1f);
            air.SourceTurn = new(0, 0, 90);
            air.Stretch = 0.12f;
            air.FollowsWay = true;
            air.Color = Color.White.Fade(0.8f);
        });
        Belt(driver, x, y);
        // Comes before Ele_Fan, which looks this source up on the same object.
        fan.With<SoundSource>(blow =>
        {
            blow.Sound = fan.SoundOf("fan loop");
            blow.Loops = true;
            blow.PlaysWhenEnabled = false;
            blow.Volume = 0.4f;
        });
        fan.With<Ele_Fan>(made =>
        {
            made.audioSource = fan.Object.Get<SoundSource>();
            made.otherFollowed = driver;
            made.axis = -Vector3.UnitX;
            made.blades = toy.Object.Transform.Find("rotor");
            made.parList = [wind.Object.Get<Emitter>()!];
        });
    }

    /// <summary>Shows what a wheel drives.</summary>
    private void Belt(Wheel driver, float x, float y)
    {
        // The driver's place in the world is used as a point inside the level, which agrees as
        // long as the level lies at the origin. The wide dark line has the lower order, so that it
        // shows as a border around the narrow one.
        var start = driver.Transform.Position with { Z = 1.5f };
        var belt = level.Group("Belt");
        Line(belt, 0.24f, Night, -3, start, new(x, y, 1.5f));
        Line(belt, 0.12f, Iron, -2, start, new(x, y, 1.5f));
    }

    /// <summary>
    /// Neither weight nor a push moves a kinematic body, so the wheel keeps its spot.
    /// </summary>
    private Place Wheel(string name, float x, float y, int teeth, string toy)
    {
        var wheel = level.Group(name).At(x, y, 0).With<Body2D>(body => body.Kind = BodyKind.Kinematic).With<Ele_Gear>(gear => gear.teeth = teeth);
        wheel.Put(toy).At(0, 0, Hanging - 0.4f).Turned(180).Sized(GearSize);
        return wheel;
    }

    /// <summary>
    /// Every count but 8 and 12 gets the look of the big gear, while Gear still reckons the radius
    /// from the count itself.
    /// </summary>
    private static string ToyOf(int teeth) => teeth switch { 8 => "toys/small gear", 12 => "toys/gear", _ => "toys/big gear" };
}
