namespace Kit;

/// <summary>A thing that bursts into pieces. They fall, lie for a while and are gone.</summary>
public sealed class Breakable : Component
{
    /// <summary>Crumbs and slivers are left out: nobody sees them, and they have no weight.</summary>
    private const float LeastVolume = 0.01f;

    private const float ShrinkSeconds = 0.5f;

    /// <summary>A little smaller than they look, pieces do not jam.</summary>
    private const float HullShare = 0.9f;

    /// <summary>How often it is cut: five times make up to 22 pieces.</summary>
    public int Cuts = 5;

    /// <summary>How long pieces lie.</summary>
    public float Seconds = 4;

    /// <summary>Pieces fly this fast for each unit that they are away from the blow.</summary>
    public float Push = 3;

    public float Lift = 6;

    public Color Inside = Color.White;

    public string PieceTag = "";

    /// <param name="point">Of the world: where it was hit.</param>
    public void Break(Vector3 point)
    {
        var origin = Transform.Position;
        var whole = new Mesh { Name = Name };
        var look = (Material?)null;
        foreach (var part in Object.GetAllBelow<MeshRenderer>())
        {
            if (part.Mesh == null) continue;
            whole.Append(part.Mesh, part.Transform.Matrix * Matrix4x4.CreateTranslation(-origin));
            look = part.Material;
        }

        foreach (var mesh in MeshCutter.Shatter(whole, point - origin, Cuts, World.Dice, Inside.Packed)) AddPiece(mesh, origin, look, point);
        Object.Destroy();
    }

    private void AddPiece(Mesh mesh, Vector3 origin, Material? look, Vector3 point)
    {
        var middle = (mesh.Bounds.Min + mesh.Bounds.Max) / 2;
        if (MathF.Abs(MeshCutter.Volume(mesh, middle)) < LeastVolume) return;
        for (var i = 0; i < mesh.Positions.Count; i++) mesh.Positions[i] -= middle;
        mesh.Apply();

        var piece = World.Create<MeshRenderer>("Piece");
        piece.Mesh = mesh;
        piece.Material = look;
        piece.Object.Tag = PieceTag;
        piece.Transform.Position = origin + middle;
        var hull = piece.Object.Add<ConvexCollider>();
        hull.Mesh = new() { Name = "Hull", Positions = [.. mesh.Positions.Select(place => place * HullShare)], Triangles = mesh.Triangles };
        piece.Object.Add<Body3D>().Velocity = (piece.Transform.Position - point) * Push + new Vector3(0, Lift, 0);
        // What has no size cannot lie on anything: it sinks into the ground.
        hull.Destroy(Seconds);
        piece.Transform.ScaleTo(0, ShrinkSeconds).Delay(Seconds + Clock.FixedStep);
        piece.Object.Destroy(Seconds + ShrinkSeconds);
    }
}
