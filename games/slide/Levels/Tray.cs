using DiviveZeri.Dezi;

namespace Content.Games;

/// <summary>A board like a toolbox tray: a floor with a real hole, walls all round, and whatever stands in the way.</summary>
internal sealed class Tray
{
    public const float Left = -2.3f, Right = 2.3f, Near = -4.2f, Far = 6.2f;
    private const float HoleRadius = 0.48f;
    private const float WallHeight = 0.55f;

    /// <summary>Walls go on below the floor, to be its edge.</summary>
    private const float Below = -0.3f;

    private const uint Cloth = 2u << 24, Paint = 1u << 24;
    private static readonly Color Floor = Color.Rgb(0xFFE9C2), Dark = Color.Rgb(0x3A2A63), Green = Color.Rgb(0x2CC295), Blue = Color.Rgb(0x2F86F0);
    private static readonly Surface Smooth = new(0.05f) { FrictionMixing = Mixing.Least };

    private readonly Place board;
    private readonly DeziLevelCSV walls;

    public Tray(Place board, Color color, (float X, float Z) start, (float X, float Z) hole)
    {
        this.board = board;
        var (ball, cup) = (new Vector3(start.X, 0.26f, start.Z), new Vector3(hole.X, 0, hole.Z));
        var floor = FloorAround(cup);
        board.Shape(floor).With<MeshCollider>(solid => (solid.Mesh, solid.Surface) = (floor, Smooth));
        board.Shape(Ring(cup, HoleRadius, HoleRadius + 0.13f, Green));
        board.Shape(Ring(ball with { Y = 0 }, 0.34f, 0.46f, Blue));
        board.Group("Hole").At(cup.X, 0, cup.Z).With<DeziLevel_Hole>();
        var flag = board.Put("toys/flag").At(cup.X, 0, cup.Z + HoleRadius + 0.3f).Turned(180).Sized(0.6f);
        walls = board.Group("Walls").With<DeziLevelCSV>(made => (made.mat, made.phyMat, made.color) = (board.Art<Material>("materials/lit"), Smooth, color))
            .Object.Get<DeziLevelCSV>()!;
        Wall(true, (Left, Near), (Left, Far), (Right, Far), (Right, Near));
        board.With<DeziQuibLevelPart>(part => (part.posStart, part.posEnd, part.flag) = (ball, cup, flag.Object.Transform));
    }

    public void Wall(params (float X, float Z)[] points) => Wall(false, points);

    /// <summary>A smooth one, along which the ball runs.</summary>
    public void Curve(params (float X, float Z)[] points)
    {
        Wall(false, points);
        walls.scpList[^1].isCurved = true;
    }

    /// <summary>Over the whole width; the ball leaves it flying.</summary>
    public void Ramp(float near, float far, float height)
    {
        var (inner, half) = (Right - 0.12f, (far - near) / 2);
        Vector3[] corners = [new(-inner, 0, -half), new(inner, 0, -half), new(-inner, height, half), new(inner, height, half), new(-inner, 0, half), new(inner, 0, half)];
        var mesh = new Mesh { Name = "Ramp" };
        foreach (var face in new[] { new[] { 0, 2, 3, 1 }, [4, 5, 3, 2], [0, 1, 5, 4], [0, 4, 2, 2], [1, 3, 5, 5] })
        {
            var (first, normal) = (mesh.Positions.Count, Vector3.Normalize(Vector3.Cross(corners[face[1]] - corners[face[0]], corners[face[2]] - corners[face[0]])));
            foreach (var corner in face) Add(mesh, corners[corner], normal, Blue, Paint);
            mesh.Triangles.AddRange([first, first + 1, first + 2]);
            if (face[2] != face[3]) mesh.Triangles.AddRange([first, first + 2, first + 3]);
        }

        board.Shape(mesh).At(0, 0, near + half).With<ConvexCollider>(solid => (solid.Mesh, solid.Surface) = (mesh, Smooth))
            .With<DeziLevel_Up>(zone => zone.reach = new(inner, half + 0.3f));
    }

    /// <summary>Kicks the ball on.</summary>
    public Place Cushion(float x, float z, float turn = 0) => Block("bounce wall", WallType2.Bounce, x, z, turn, new(1.2f, 0.42f, 0.34f));

    /// <summary>Costs a heart.</summary>
    public Place Spikes(float x, float z, float turn = 0) => Block("spike wall", WallType2.Death, x, z, turn, new(1.2f, 0.42f, 0.36f));

    /// <summary>The same on its way to and fro.</summary>
    public void Shuttle(Place block, float way, float seconds)
    {
        var from = block.Object.Transform.LocalPosition;
        block.With<Body3D>(body => body.Kind = BodyKind.Kinematic).With<CObjectPingPong>(motion =>
            (motion.startPos, motion.endPos, motion.time) = (from, from + new Vector3(way, 0, 0), seconds));
    }

    public void Kicker(float x, float z)
    {
        var kicker = board.Put("toys/kicker").At(x, 0, z).Sized(0.62f);
        kicker.With<CapsuleCollider>(round => (round.Radius, round.Height, round.Offset, round.Surface) = (0.66f, 3, new(0, 0.4f, 0), Smooth));
        kicker.With<DeziLevel_Wall>(wall => wall.wallType = WallType2.Bounce);
    }

    private Place Block(string toy, WallType2 type, float x, float z, float turn, Vector3 size)
    {
        const float Scale = 0.6f;
        var block = board.Put($"toys/{toy}").At(x, 0, z).Turned(turn).Sized(Scale);
        block.With<BoxCollider>(box => (box.Size, box.Offset, box.Surface) = (size / Scale, new(0, size.Y / 2 / Scale, 0), Smooth));
        return block.With<DeziLevel_Wall>(wall => wall.wallType = type);
    }

    private void Wall(bool isClosed, params (float X, float Z)[] points) => walls.scpList.Add(new()
    {
        points = [.. points.Select(point => new Vector3(point.X, Below, point.Z))], isClosed = isClosed, scaler = new(0.24f, WallHeight - Below),
    });

    private static Mesh FloorAround(Vector3 hole)
    {
        var mesh = new Mesh { Name = "DeziGround" };
        (float X, float Z)[] corners = [(Left, Near), (Left, Far), (Right, Far), (Right, Near)];
        var turns = Enumerable.Range(0, 40).Select(i => i * MathF.PI / 20 - MathF.PI)
            .Concat(corners.Select(corner => MathF.Atan2(corner.X - hole.X, corner.Z - hole.Z))).Order().ToArray();
        for (var i = 0; i < turns.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(turns[i]);
            var way = new Vector3(sin, 0, cos);
            var reach = MathF.Min(Reach(sin, hole.X, Left, Right), Reach(cos, hole.Z, Near, Far));
            Add(mesh, hole + way * HoleRadius, Vector3.UnitY, Floor, Cloth);
            Add(mesh, hole + way * reach, Vector3.UnitY, Floor, Cloth);
            Add(mesh, hole + way * HoleRadius, -way, Dark, Cloth);
            Add(mesh, hole + way * HoleRadius - new Vector3(0, 0.7f, 0), -way, Dark, Cloth);
            var (here, next) = (i * 4, (i + 1) % turns.Length * 4);
            mesh.Triangles.AddRange([here, here + 1, next + 1, here, next + 1, next, here + 2, next + 2, here + 3, next + 2, next + 3, here + 3]);
        }

        return mesh;

        static float Reach(float way, float from, float low, float high) => way > 1e-6f ? (high - from) / way : way < -1e-6f ? (low - from) / way : float.PositiveInfinity;
    }

    /// <summary>Painted on the floor.</summary>
    private static Mesh Ring(Vector3 middle, float inner, float outer, Color color)
    {
        const int Steps = 32;
        var mesh = new Mesh { Name = "Ring" };
        for (var i = 0; i < Steps; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2 * MathF.PI / Steps);
            var way = new Vector3(sin, 0, cos);
            Add(mesh, middle + way * inner + new Vector3(0, 0.012f, 0), Vector3.UnitY, color, Paint);
            Add(mesh, middle + way * outer + new Vector3(0, 0.012f, 0), Vector3.UnitY, color, Paint);
            var (here, next) = (i * 2, (i + 1) % Steps * 2);
            mesh.Triangles.AddRange([here, here + 1, next + 1, here, next + 1, next]);
        }

        return mesh;
    }

    private static void Add(Mesh mesh, Vector3 position, Vector3 normal, Color color, uint finish)
    {
        mesh.Positions.Add(position);
        mesh.Normals.Add(normal);
        mesh.Colors.Add(color.Packed & 0xFFFFFF | finish);
    }
}
