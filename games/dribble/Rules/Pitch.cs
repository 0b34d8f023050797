namespace PitchDribble;

/// <summary>A piece of the pitch. Holes are cut into what one sees, and into what one rolls and walks on.</summary>
public sealed class GroundBehaviour : Component
{
    private MeshRenderer mMeshRenderer = null!;
    private MeshRenderer mNavMeshFilter = null!;

    /// <summary>What one sees, once it has its holes.</summary>
    [field: NotStored] public Mesh? mBooleanMesh { get; private set; }

    [field: NotStored] public Mesh mOriginMesh { get; private set; } = null!;

    [field: NotStored] public Material?[] mOriginMats { get; private set; } = [];

    public Bounds Bounds => mNavMeshFilter.Bounds;

    /// <param name="holes">Those whose middle lies over this piece count.</param>
    public void CheckAndAddHole(IEnumerable<HoleBehaviour> holes)
    {
        var bounds = mMeshRenderer.Bounds;
        var solids = new List<Solid>();
        foreach (var hole in holes)
        {
            var place = hole.Transform.Position;
            if (place.X < bounds.Min.X || place.X > bounds.Max.X || place.Z < bounds.Min.Z || place.Z > bounds.Max.Z) continue;
            solids.Add(new(hole.Get<MeshRenderer>()!.Mesh!, hole.Transform.Matrix));
        }

        mMeshRenderer.Mesh = mBooleanMesh = Solid.Dig(mOriginMesh, Transform.Matrix, solids);
        mNavMeshFilter.Mesh = Solid.Dig(mNavMeshFilter.Mesh!, mNavMeshFilter.Transform.Matrix, solids);
        Get<MeshCollider>()!.Mesh = Seams.Sew(mNavMeshFilter.Mesh);
    }

    protected override void OnCreate()
    {
        mMeshRenderer = Get<MeshRenderer>()!;
        mNavMeshFilter = Transform[0].Get<MeshRenderer>()!;
        mOriginMesh = mMeshRenderer.Mesh!;
        mOriginMats = [.. mMeshRenderer.Materials!];
    }
}

/// <summary>The shape of a hole. One does not see it, only what it takes away.</summary>
public sealed class HoleBehaviour : Component
{
    /// <summary>Whoever walks goes round that.</summary>
    public Vector2[] Outline()
    {
        const int corners = 10;
        var middle = Transform.Position;
        var size = Get<MeshRenderer>()!.Bounds.Size.X / 2;
        var outline = new Vector2[corners];
        for (var i = 0; i < corners; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / corners);
            outline[i] = new(middle.X + size * cos, middle.Z + size * sin);
        }

        return outline;
    }
}

/// <summary>Over a hole: the ground does not hold a ball there.</summary>
public sealed class HoleRangeTrigger : Component;

/// <summary>In the goal.</summary>
public sealed class GoalTrigger : Component;

/// <summary>Wherever a ball is lost.</summary>
public sealed class OutOfFieldTrigger : Component
{
    /// <summary>What is seen and heard of a ball that comes here.</summary>
    public string Effect = "splash";

    public string Sound = "splash";

    /// <summary>Where water begins, if there is any.</summary>
    public float WaterLevel = float.NegativeInfinity;

    public void Swallow(Vector3 place)
    {
        World.Effects.Play(Effect, place);
        World.Sounds.Play(Sound);
    }
}

/// <summary>Sets up copies of things.</summary>
public sealed class SceneObjectBuilder : Component
{
    public BuildParam[] mParams = [];

    [Stored]
    public sealed class BuildParam
    {
        public SceneObject origin = null!;
        public Vector3 localPos;
        public Vector3 localAngle;
    }

    protected override void OnCreate()
    {
        foreach (var param in mParams)
            World.Instantiate(param.origin, Transform.ToWorld(param.localPos), Transform.Rotation * Rotation.FromEuler(param.localAngle), Transform)
                .SetActive(true);
    }
}
