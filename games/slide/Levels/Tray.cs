using DiviveZeri.Dezi;
using Quib;

namespace Content.SlideGame;

/// <summary>A board like a toolbox tray: a floor with a real hole, walls all round, and whatever stands in the way.</summary>
internal sealed class Tray
{
    public const float Left = -2.3f, Right = 2.3f, Near = -4.2f, Far = 6.2f;
    private const float HoleRadius = 0.48f;
    private const float WallHeight = 0.55f;

    /// <summary>Walls go on below the floor, to be its edge.</summary>
    private const float Below = -0.3f;

    /// <summary>A ball can stand on it, but it is no part of the track.</summary>
    private const int GroundLayer = 12;

    private static readonly Surface Floor = new(0.05f) { FrictionMixing = Mixing.Least, BounceMixing = Mixing.Product };

    private readonly Place board;
    private readonly Place ground;
    private readonly DeziLevelCSV walls;

    /// <param name="isCourse">The track is inside of the tray, and the rest is lawn on which the ball is lost.</param>
    public Tray(Place board, DeziLevel_Wall block, Color color, (float X, float Z) start, (float X, float Z) hole, bool isCourse)
    {
        this.board = board;
        var ball = new Vector3(start.X, 0.26f, start.Z);
        var cup = new Vector3(hole.X, 0, hole.Z);
        ground = AddHole(cup);
        board.Shape(TrayShapes.Ring(0.34f, 0.46f, TrayShapes.Blue)).At(ball.X, 0, ball.Z);
        var flag = board.Put("toys/flag").At(cup.X, 0, cup.Z + HoleRadius + 0.3f).Turned(180).Sized(0.8f);
        var border = new Spline(Corners((Left, Near), (Left, Far), (Right, Far), (Right, Near)), SplineKind.Straight, true);
        walls = Walls(DeziLevelCSV.TrackLayer);
        Add(isCourse ? Walls(GroundLayer) : walls, border);
        board.With<DeziQuibLevelPart>(part => (part.posStart, part.flag) = (ball, flag.Object.Transform));

        DeziLevelCSV Walls(int layer) => board.Group("Walls").Part<DeziLevelCSV>(made =>
        {
            made.mat = board.Art<Material>("materials/lit");
            made.phyMat = Lively;
            made.color = color;
            made.meshTemplate = block;
            made.mesh = TrayShapes.Kerb(color);
            made.layer = layer;
        });
    }

    /// <summary>Balls bounce off it and slide along it.</summary>
    public static Surface Lively { get; } = new(0.05f, 0.85f) { FrictionMixing = Mixing.Least };

    public void Wall(params (float X, float Z)[] points) => Add(walls, new(Corners(points), SplineKind.Straight));

    /// <summary>A smooth one, along which the ball runs.</summary>
    public void Curve(params (float X, float Z)[] points) => Add(walls, new(Corners(points)));

    /// <summary>The same all round: outside of it there is only lawn.</summary>
    public void Loop(params (float X, float Z)[] points)
    {
        var ring = new Spline(Corners(points), isClosed: true);
        Add(walls, ring);
        ground.Shape(TrayShapes.Lawn(ring)).At(-ground.Object.Transform.LocalPosition.X, 0, -ground.Object.Transform.LocalPosition.Z).Named("PlaneBg");
    }

    /// <summary>Part of a circle. Degrees count from the far side to the right.</summary>
    public static (float X, float Z)[] Arc(float x, float z, float radius, float from, float to, int steps = 8) =>
        [.. Enumerable.Range(0, steps + 1).Select(i =>
    {
        var (sin, cos) = MathF.SinCos((from + (to - from) * i / steps) * MathF.PI / 180);
        return (x + radius * sin, z + radius * cos);
    })];

    /// <summary>Rubber blocks from point to point, and back to the first: they kick the ball on.</summary>
    public void Rubber(params (float X, float Z)[] points) => walls.scpList.Add(new()
    {
        sc = new(points.Select(point => new Vector3(point.X, 0, point.Z)), SplineKind.Straight, true),
        scaler = new(0.26f, 0.45f, 1), wallCollideType = WallCollideType.Normal,
    });

    /// <summary>Over the whole width, or as wide as it is told; the ball leaves it flying.</summary>
    public void Ramp(float near, float far, float height, float x = 0, float width = Right - Left - 0.24f)
    {
        var half = (far - near) / 2;
        var mesh = TrayShapes.Wedge(width / 2, half, height);
        var ramp = board.Shape(mesh).At(x, 0, near + half).With<ConvexCollider>(solid => (solid.Mesh, solid.Surface) = (mesh, Floor));
        ramp.Object.Layer = GroundLayer;
        ramp.Shape(TrayShapes.Arrows(width / 2, half, height));
        var zone = ramp.Group("Zone").At(0, height, 0)
            .Zone(new(width, height * 2 + 0.6f, half * 2 + 0.3f));
        zone.With<QuibFunc_OnTriggerEnter>().With<QuibFunc_OnTriggerExit>();
        ramp.With<DeziLevel_Up>(up => (up.tri, up.tri2) = (zone.Object.Get<QuibFunc_OnTriggerEnter>(), zone.Object.Get<QuibFunc_OnTriggerExit>()));
    }

    /// <summary>Kicks the ball on.</summary>
    public Place Cushion(float x, float z, float turn = 0) => Block("bounce wall", WallType2.Bounce, x, z, turn, new(1.2f, 0.42f, 0.34f));

    /// <summary>Costs a heart.</summary>
    public Place Spikes(float x, float z, float turn = 0) => Block("spike wall", WallType2.Death, x, z, turn, new(1.2f, 0.42f, 0.36f));

    /// <summary>The same on its way to and fro, on a rail that shows how far it goes.</summary>
    public void Shuttle(Place block, float way, float seconds)
    {
        var from = block.Object.Transform.LocalPosition;
        var start = board.Group("From").At(from.X, from.Y, from.Z);
        var end = board.Group("To").At(from.X + way, from.Y, from.Z);
        board.Shape(TrayShapes.Box(new(MathF.Abs(way) + 0.4f, 0.01f, 0.12f), TrayShapes.Dark, TrayShapes.Dark)).At(from.X + way / 2, 0, from.Z);
        block.With<Body3D>(body => body.Kind = BodyKind.Kinematic).With<CObjectPingPong>(motion =>
        {
            motion.PositionOnOff = true;
            motion.startPos = start.Object;
            motion.endPos = end.Object;
            motion.time = seconds;
        });
    }

    /// <summary>Rises out of the floor and sinks back.</summary>
    public void Riser(float x, float z, float width, float seconds, float ahead = 0)
    {
        var size = new Vector3(width, 0.95f, 0.3f);
        var riser = board.Group("Riser").At(x, -0.4f, z).With<BoxCollider>(box =>
        {
            box.Size = size;
            box.Offset = new(0, size.Y / 2, 0);
            box.Surface = Lively;
        });
        riser.Shape(TrayShapes.Box(size, TrayShapes.Violet, TrayShapes.Lilac));
        riser.With<DeziLevel_Wall>().With<Body3D>(body => body.Kind = BodyKind.Kinematic);
        riser.With<CObjectPingPong>(motion =>
        {
            motion.ScaleOnOff = true;
            motion.YScaleOnOff = true;
            motion.time = seconds;
            motion.ScaleStartTime = ahead;
        });
        board.Shape(TrayShapes.Box(new(width + 0.1f, 0.01f, 0.4f), TrayShapes.Dark, TrayShapes.Dark)).At(x, 0, z);
    }

    /// <summary>Two arms that turn.</summary>
    /// <param name="speed">Degrees a second.</param>
    public void Mill(float x, float z, float length, float speed)
    {
        var mill = board.Group("Mill").At(x, 0, z).With<DeziLevel_Wall>().With<Body3D>(body => body.Kind = BodyKind.Kinematic);
        var arm = new Vector3(length, 0.42f, 0.26f);
        mill.With<BoxCollider>(box =>
        {
            box.Size = arm;
            box.Offset = new(0, arm.Y / 2 + 0.03f, 0);
            box.Surface = Lively;
        });
        mill.Shape(TrayShapes.Box(arm, TrayShapes.Red, TrayShapes.Rose)).At(0, 0.03f, 0);
        mill.Shape(TrayShapes.Drum(0.3f, 0.6f, TrayShapes.Cream));
        mill.With<CObjectRotate>(motion => motion.m_fYRotateSpeed = speed);
    }

    public void Kicker(float x, float z)
    {
        var kicker = board.Put("toys/kicker").At(x, 0, z).Sized(0.62f);
        kicker.With<CapsuleCollider>(round =>
        {
            round.Radius = 0.66f;
            round.Height = 3;
            round.Offset = new(0, 0.4f, 0);
            round.Surface = Lively;
        });
        kicker.With<DeziLevel_Wall>(wall => wall.wallType = WallType2.Bounce);
    }

    private static IEnumerable<Vector3> Corners(params (float X, float Z)[] points) => points.Select(point => new Vector3(point.X, Below, point.Z));

    private Place Block(string toy, WallType2 type, float x, float z, float turn, Vector3 size)
    {
        const float Scale = 0.6f;
        var block = board.Put($"toys/{toy}").At(x, 0, z).Turned(turn).Sized(Scale);
        block.With<BoxCollider>(box =>
        {
            box.Size = size / Scale;
            box.Offset = new(0, size.Y / 2 / Scale, 0);
            box.Surface = Lively;
        });
        return block.With<DeziLevel_Wall>(wall => wall.wallType = type);
    }

    /// <summary>Smooth ones are a little higher, so that they can run into others.</summary>
    private static void Add(DeziLevelCSV to, Spline way) =>
        to.scpList.Add(new() { sc = way, scaler = new(0.24f, WallHeight - Below + (way.Kind == SplineKind.Smooth ? 0.05f : 0), 0.5f) });

    private Place AddHole(Vector3 cup)
    {
        var hole = board.Shape(TrayShapes.Felt(cup, HoleRadius)).At(cup.X, 0, cup.Z).Named("DeziGround");
        hole.With<MeshCollider>(solid => (solid.Mesh, solid.Surface) = (TrayShapes.FloorAround(cup, HoleRadius), Floor)).Object.Layer = GroundLayer;
        hole.Shape(TrayShapes.Disc(HoleRadius, TrayShapes.Deep)).At(0, Below + 0.01f, 0);
        var edge = hole.Shape(TrayShapes.Tube(HoleRadius, 0.7f)).Named("HoleEdge");
        edge.With<MeshCollider>(solid => (solid.Mesh, solid.Surface) = (edge.Object.Get<MeshRenderer>()!.Mesh, Floor)).Object.Layer = GroundLayer;
        hole.Shape(TrayShapes.Ring(HoleRadius, HoleRadius + 0.13f, TrayShapes.Green));
        var area = hole.Group("Area").With<SphereCollider>(round => (round.Radius, round.IsTrigger) = (0.52f, true)).With<QuibFunc_OnTriggerEnter>();
        var fall = hole.Group("Fall").At(0, -0.8f, 0).Zone(new(1, 0.2f, 1))
            .With<QuibFunc_OnTriggerEnter>();
        return hole.With<DeziLevel_Hole>(made =>
            (made.holeAreaTrigger, made.holeFallTrigger) = (area.Object.Get<QuibFunc_OnTriggerEnter>(), fall.Object.Get<QuibFunc_OnTriggerEnter>()));
    }
}
