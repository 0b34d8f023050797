namespace Kit;

/// <summary>
/// A net between two posts that gives way to a ball, throws it back a little and trembles after it. It hangs in the x and y of its object,
/// from the middle of its lower edge; a ball comes from ahead.
/// </summary>
public sealed class GoalNet : Component
{
    /// <summary>Of the strands, as accelerations for each unit and each unit a second.</summary>
    private const float Stiffness = 240, Calm = 11;

    /// <summary>Of the whole net against a ball.</summary>
    private const float Hold = 46, Brake = 3.2f;

    /// <summary>How far round a ball the net is drawn along, in sizes of the ball.</summary>
    private const float Drawn = 2.4f;

    private const uint Cord = 0xFFFFFF | 2u << 24;

    public Vector2 Size = new(3, 1.84f);
    public int Columns = 13;
    public int Rows = 8;
    public float Thickness = 0.028f;
    public Body3D? Ball;
    public float BallRadius = 0.3f;

    private readonly Mesh mesh = new() { Name = "Net" };
    private float[] bulge = [], speed = [];
    private bool isAtRest;

    /// <summary>How deep the ball lies in it.</summary>
    public float Depth { get; private set; }

    protected override void OnChanged()
    {
        mesh.Clear();
        bulge = new float[(Columns + 1) * (Rows + 1)];
        speed = new float[(Columns + 1) * (Rows + 1)];
        for (var column = 0; column <= Columns; column++) Strand(Rows, row => Knot(column, row), new(Thickness / 2, 0, 0));
        for (var row = 0; row <= Rows; row++) Strand(Columns, column => Knot(column, row), new(0, Thickness / 2, 0));
        mesh.Apply();
        var shown = Object.GetOrAdd<MeshRenderer>();
        shown.Mesh = mesh;
        shown.Material = World.Assets.Get<Material>("materials/lit");
        shown.CastsShadow = false;
    }

    protected override void OnFixedUpdate()
    {
        var ball = Press();
        // With other strands it is made anew before the next picture.
        if ((Depth <= 0 && isAtRest) || bulge.Length != (Columns + 1) * (Rows + 1)) return;
        isAtRest = true;
        var i = 0;
        var reach = Drawn * BallRadius;
        for (var row = 0; row <= Rows; row++)
            for (var column = 0; column <= Columns; column++, i++)
            {
                // It is tied to the posts and the bar.
                if (column == 0 || column == Columns || row == Rows) continue;
                var far = (Knot(column, row) - ball).AsVector2().LengthSquared() / (reach * reach);
                var wanted = Depth > 0 ? -Depth * MathF.Exp(-far) : 0;
                speed[i] += ((wanted - bulge[i]) * Stiffness - speed[i] * Calm) * Clock.FixedStep;
                bulge[i] += speed[i] * Clock.FixedStep;
                isAtRest &= MathF.Abs(bulge[i]) < 0.002f && MathF.Abs(speed[i]) < 0.02f;
            }

        Show();
    }

    /// <summary>Holds the ball back as far as it is in the net.</summary>
    /// <returns>Where it is, as seen from here.</returns>
    private Vector3 Press()
    {
        Depth = 0;
        if (Ball == null || !Ball.IsActive) return default;
        var place = Transform.ToLocal(Ball.Transform.Position);
        var depth = BallRadius - place.Z;
        if (depth is <= 0 or > 1.4f || MathF.Abs(place.X) > Size.X / 2 || place.Y < -BallRadius || place.Y > Size.Y) return place;
        Depth = depth;
        if (Ball.Kind != BodyKind.Dynamic) return place;
        var ahead = Transform.Forward;
        Ball.AddForce(ahead * (depth * Transform.WorldScale.Z * Hold) - Ball.Velocity * Brake, Push.Acceleration);
        return place;
    }

    private Vector3 Knot(int column, int row) => new((column / (float)Columns - 0.5f) * Size.X, row / (float)Rows * Size.Y, 0);

    private void Strand(int count, Func<int, Vector3> knot, Vector3 aside)
    {
        for (var i = 0; i <= count; i++)
        {
            var first = mesh.Positions.Count;
            mesh.Positions.AddRange([knot(i) - aside, knot(i) + aside]);
            mesh.Normals.AddRange([Vector3.UnitZ, Vector3.UnitZ]);
            mesh.Colors.AddRange([Cord, Cord]);
            // It is seen from both sides.
            if (i > 0) mesh.AddTriangles(first - 2, first - 1, first, first, first - 1, first + 1, first, first - 1, first - 2, first + 1, first - 1,
                first);
        }
    }

    private void Show()
    {
        var corner = 0;
        for (var column = 0; column <= Columns; column++)
            for (var row = 0; row <= Rows; row++) Put(column, row);
        for (var row = 0; row <= Rows; row++)
            for (var column = 0; column <= Columns; column++) Put(column, row);
        mesh.Apply();

        void Put(int column, int row)
        {
            var depth = bulge[row * (Columns + 1) + column];
            for (var side = 0; side < 2; side++, corner++) mesh.Positions[corner] = mesh.Positions[corner] with { Z = depth };
        }
    }
}
