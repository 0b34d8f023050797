namespace DiviveZeri.Doderezorar;

/// <summary>How a map is looked at, by a flat camera.</summary>
[Stored]
public sealed class CameraDescriptor
{
    public Vector3 Position;
    public Quaternion Rotation = Quaternion.Identity;
    public float NearPlane;
    public float FarPlane;

    /// <summary>Half of the height that is seen.</summary>
    public float OrthographicSize;

    public void Setup(Camera camera)
    {
        Position = camera.Transform.LocalPosition;
        Rotation = camera.Transform.LocalRotation;
        NearPlane = camera.Near;
        FarPlane = camera.Far;
        OrthographicSize = camera.HalfHeight;
    }

    public void Apply(Camera camera)
    {
        camera.Transform.LocalPosition = Position;
        camera.Transform.LocalRotation = Rotation;
        camera.Near = NearPlane;
        camera.Far = FarPlane;
        camera.IsFlat = true;
        camera.HalfHeight = OrthographicSize;
    }
}

/// <summary>A maze: where its walls and its tiles are, what they are made from, and how one looks at it.</summary>
[Stored]
public sealed class MapAsset
{
    /// <summary>Tiles lie so much deeper than in the editor.</summary>
    public const float Depth = 0.5f;

    /// <summary>A wall.</summary>
    public SceneObject Node = null!;

    public GroundNode GroundNode = null!;

    // For maps that bring a ball of their own.
    public Player? Player;
    public Color PlayerColor = Color.Rgb(0xFF0000);

    public CameraDescriptor CameraData = new();
    public List<Vector3> NodePositions = [];
    public List<Vector3> GroundPosition = [];
}
