using DiviveZeri.JaroHostageRig;
using Kit;

namespace Content.Games;

/// <summary>Puts the things of a level where they belong. The prisoner comes first.</summary>
internal sealed class RigSite
{
    private const float Ground = -4.8f;
    private const float PersonSize = 0.8f;
    private const float Front = -1.5f;

    private static readonly Color Iron = Color.Rgb(0x5B6477), Rope = Color.Rgb(0x8A5A44), Steel = Color.Rgb(0x9AA6BD);
    private static readonly Vector2 CageSize = new(2.1f, 2 * Ele_Rotor.CageTop);

    private readonly Place level;
    private Ele_Hostage hostage = null!;
    private Ele_Cage cage = null!;

    public RigSite(Place level, string mood)
    {
        this.level = level;
        level.Land(mood, 0, Ground, 10, -10).Object.Layer = Layer.Wall;
        var frame = level.Group("Frame").With<EdgeCollider2D>(edge => (edge.Points, edge.Radius) = ([new(-4.3f, -7), new(-4.3f, 6.3f), new(4.3f, 6.3f), new(4.3f, -7)], 0.1f));
        frame.Object.Layer = Layer.Wall;
    }

    /// <summary>Shows the way of the first piece.</summary>
    public SceneObject? Guide { get; private set; }

    public void Show(params (float X, float Y)[] way)
    {
        var guide = level.Group("Guide");
        guide.Dots(9, way);
        Guide = guide.Object;
    }

    /// <param name="rings">Where they are on the roof. One that hangs on a chain has none, but a height.</param>
    public void Prisoner(string toy, float x, float mass, params float[] rings)
    {
        var person = level.Group("Hostage").At(x, Ground + 0.8f, 0).With<BoxCollider2D>(box => box.Size = new(0.9f, 1.6f)).With<Body2D>(body => body.Kind = BodyKind.Kinematic);
        person.Object.Layer = Layer.Person;
        var figure = person.Put($"toys/{toy}").At(0, -0.8f, 0).Turned(176, 8).Sized(PersonSize).Knows("scared", "cheer", "sad", "fall");

        var isHanging = rings is [> 0.8f];
        var box = level.Group("Cage").At(x, Ground + CageSize.Y / 2 + (isHanging ? rings[0] : 0.02f), 0).With<BoxCollider2D>(shape => shape.Size = CageSize);
        box.Object.Layer = Layer.Cage;
        box.With<Body2D>(body => (body.Mass, body.Drag, body.Frozen, body.Kind) = (mass, 3, Axes.MoveX | Axes.TurnZ, isHanging ? BodyKind.Kinematic : BodyKind.Dynamic));
        var (half, top) = (CageSize.X / 2, CageSize.Y / 2);
        for (var i = 0; i <= 5; i++)
        {
            var bar = -half + 0.1f + i * (CageSize.X - 0.2f) / 5;
            Line(box, 0.09f, Steel, 6, new(bar, -top, Front), new(bar, top, Front));
        }

        Line(box, 0.22f, Iron, 7, new(-half, top - 0.1f, Front), new(half, top - 0.1f, Front));
        Line(box, 0.2f, Iron, 7, new(-half, 0.1f - top, Front), new(half, 0.1f - top, Front));
        if (!isHanging)
            for (var i = 0; i < rings.Length; i++) Ring(box, $"Ring {i + 1}", rings[i], top + 0.15f, EMagnet.Ball);

        box.With<Ele_Cage>(made => (cage, made.hostage) = (made, person.Object.Get<Ele_Hostage>()));
        person.With<Ele_Hostage>(made => (hostage, made.ani, made.cage) = (made, figure.Object.Get<ClipPlayer>(), cage));
        cage.hostage = hostage;
    }

    public void Spy(float x, float seconds)
    {
        const float Length = 1.4f;
        var spy = level.Group("Spy").At(x, Ground + 0.8f, 0).With<BoxCollider2D>(box => box.Size = new(0.8f, 1.6f)).With<Body2D>(body => body.Kind = BodyKind.Kinematic);
        spy.Object.Layer = Layer.Person;
        var figure = spy.Put("toys/corsair").At(0, -0.8f, 0).Turned(x > hostage.Transform.Position.X ? 215 : 145).Sized(PersonSize).Knows("idle", "swing", "fall");
        var sign = spy.Group("Fuse").At(MathF.Min(-0.7f, 2.4f - x), 1.35f, Front);
        Line(sign, 0.2f, Color.Rgb(0x3D3550), 5, default, new(Length, 0, 0));
        var fuse = sign.Group("Cord");
        Line(fuse, 0.13f, Color.Rgb(0xFFD166), 6, default, new(Length, 0, 0));
        var spark = sign.Group("Spark").At(Length, 0, -0.1f);
        Line(spark, 0.34f, Color.Rgb(0xFF6B4A), 7, new(-0.01f, 0, 0), new(0.01f, 0, 0));
        spy.With<Ele_Spy>(made =>
        {
            (made.hostage, made.ani, made.fuse, made.spark) = (hostage, figure.Object.Get<ClipPlayer>(), fuse.Object.Transform, spark.Object.Transform);
            (made.shootTime, made.fuseLength) = (seconds, Length);
        });
    }

    /// <summary>Tied to the ground.</summary>
    public void Balloon(string name, string color, float x) => Balloon(name, color, x, Ring(level, $"Post of {name}", x, Ground + 0.35f, EMagnet.Ball));

    /// <summary>Only a balloon keeps it in the air.</summary>
    public void Stone(string balloon, string color, float x, float y)
    {
        const float Radius = 0.6f;
        var stone = level.Group("Stone").At(x, y, 0).With<CircleCollider2D>(disc => disc.Radius = Radius).With<Body2D>(body => (body.Mass, body.Kind) = (4, BodyKind.Kinematic));
        stone.Object.Layer = Layer.Stone;
        stone.Disc("boulder", Radius, 4);
        var ring = Ring(stone, $"Ring of {balloon}", 0, Radius + 0.1f, EMagnet.Ball);
        stone.With<Ele_Stone>(made => made.ring = ring);
        Balloon(balloon, color, x, ring);
    }

    /// <summary>A hook on a spring under the ceiling.</summary>
    public void Spring(string name, float x, float top)
    {
        const float Rest = 2.4f;
        var hook = Piece(name, x, top - Rest, EMagnet.Ball, default).With<CircleCollider2D>(disc => disc.Radius = 0.25f);
        hook.With<Body2D>(body => (body.Mass, body.Drag, body.Frozen) = (0.5f, 4, Axes.TurnZ));
        hook.With<SpringJoint>(spring => (spring.OtherAnchor, spring.Longest, spring.Strength, spring.Damping) = (new(x, top, 0), Rest, 16, 2));
        hook.With<Ele_Spring>(made => (made.top, made.coil) = (new(x, top, 0), Line(hook, 0.12f, Iron, 8)));
    }

    public void Motor(float x, float y, float radius, float speed)
    {
        var motor = Wheel(level.Group("Motor").At(x, y, 0), radius).With<Ele_Gear>(gear => (gear.rotateSelf, gear.rotateSelfSpeed) = (true, speed));
        Circle(motor, radius * 0.35f, 0.16f, Color.Rgb(0xFF6B4A));
    }

    public void Winch(float x, float y, float radius)
    {
        var winch = Wheel(level.Group("Winch").At(x, y, 0), radius);
        Circle(winch, radius * 0.35f, 0.16f, Color.Rgb(0x4FB477));
        var chain = Line(winch, 0.1f, Iron, 3);
        winch.With<Ele_Rotor>(made => (made.gear, made.cage, made.chain) = (winch.Object.Get<Ele_Gear>(), cage, chain));
    }

    public void Axle(string name, float x, float y) => Ring(level, name, x, y, EMagnet.Pin);

    public void Gear(string name, float x, float radius)
    {
        var gear = Piece(name, x, Ground + radius + 0.05f, EMagnet.Pin, default).With<CircleCollider2D>(disc => disc.Radius = radius);
        gear.With<Body2D>(body => (body.Mass, body.Frozen) = (1, Axes.TurnZ));
        gear.With<Ele2_Magnet>(magnet => magnet.follow = true);
        Wheel(gear, radius);
    }

    public void Clamp(string name, float x, float y, float turn) => Ring(level, name, x, y, EMagnet.Claw).Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, turn * MathF.PI / 180);

    public void Bar(string name, float x)
    {
        const float Half = 1.7f;
        var bar = Piece(name, x, Ground + 0.2f, EMagnet.Claw, default).With<BoxCollider2D>(box => box.Size = new(2 * Half, 0.3f)).With<Body2D>(body => (body.Mass, body.Frozen) = (1, Axes.TurnZ));
        bar.With<Ele2_Magnet>(magnet => magnet.follow = true);
        bar.Object.Layer = Layer.Bar;
        Line(bar, 0.34f, Rope, 8, new(-Half, 0, Front), new(Half, 0, Front));
        Line(bar, 0.2f, Color.Rgb(0xD9A066), 9, new(-Half, 0, Front), new(Half, 0, Front));
    }

    private void Balloon(string name, string color, float x, Ele2_Magnet holder)
    {
        const float Middle = 1.25f;
        var balloon = Piece(name, x, holder.Transform.Position.Y, EMagnet.Ball, new(0, Middle, 0));
        balloon.With<CircleCollider2D>(disc => (disc.Radius, disc.Offset) = (0.5f, new(0, Middle, 0)));
        balloon.With<Body2D>(body => (body.Mass, body.Drag, body.GravityShare, body.Frozen) = (0.4f, 5, -8, Axes.TurnZ));
        balloon.With<Ele2_Magnet>(magnet => magnet.initMag = holder);
        balloon.Put($"toys/{color} balloon").At(0, 0, -0.5f).Turned(180).Sized(1.5f);
    }

    private Place Piece(string name, float x, float y, EMagnet kind, Vector3 grip)
    {
        var piece = level.Group(name).At(x, y, 0).With<Ele2_Magnet>(magnet => magnet.magnetType = kind).With<Ele2_Draggable>(made => made.grip = grip);
        piece.Object.Layer = Layer.Piece;
        Circle(piece, 0.1f, 0.14f, ColorOf(kind));
        return piece;
    }

    private static Ele2_Magnet Ring(Place place, string name, float x, float y, EMagnet kind)
    {
        var ring = place.Group(name).At(x, y, 0).With<Ele2_Magnet>(magnet => (magnet.magnetType, magnet.isMagnetStatic) = (kind, true));
        Circle(ring, 0.22f, 0.1f, ColorOf(kind));
        return ring.Object.Get<Ele2_Magnet>()!;
    }

    private static Place Wheel(Place place, float radius)
    {
        var wheel = place.Put("toys/huge gear").Sized(radius / 1.3f);
        return place.With<Ele_Gear>(gear => (gear.radius, gear.wheel) = (radius, wheel.Object.Transform));
    }

    /// <summary>What fits together has the same colour.</summary>
    private static Color ColorOf(EMagnet kind) => kind switch { EMagnet.Ball => Color.Rgb(0xF2557A), EMagnet.Pin => Color.Rgb(0xFFC53D), _ => Color.Rgb(0x3FA7F5) };

    private static void Circle(Place place, float radius, float width, Color color) =>
        Line(place, width, color, 9, [.. Enumerable.Range(0, 21).Select(i => new Vector3(radius * MathF.Cos(i * MathF.Tau / 20), radius * MathF.Sin(i * MathF.Tau / 20), Front - 0.2f))]);

    private static LineRenderer Line(Place place, float width, Color color, int order, params Vector3[] points) => place.Group("Line").With<LineRenderer>(line =>
    {
        line.Points.AddRange(points);
        (line.IsInWorld, line.Order, line.Look.Color, line.Look.Width) = (false, order, color, width);
    }).Object.Get<LineRenderer>()!;
}
