namespace DuziRuzIvadu;

/// <summary>Finds parts of a level by their names, those next to the top first.</summary>
public static class FindSceneObject
{
    public static Transform? FindChild(Transform parent, string name)
    {
        var found = parent.Find(name);
        for (var i = 0; found == null && i < parent.ChildCount; i++) found = FindChild(parent[i], name);
        return found;
    }

    /// <summary>The whole level that something belongs to.</summary>
    public static Transform FindUpParent(Transform node) => node.Root;

    /// <summary>Anywhere in the same level.</summary>
    public static Transform? FindTarget(Transform node, string name) => FindChild(FindUpParent(node), name);

    /// <summary>The first other one in the same level that carries a tag.</summary>
    public static Transform? FindChildWithTag(Transform node, string tag) =>
        FindUpParent(node).Object.GetAllBelow<Transform>(inactive: true).FirstOrDefault(other => other != node && other.Object.Tag == tag);
}

/// <summary>Measures over the ground, however high something is.</summary>
public static class CalculateTool
{
    public static float Distance2D(Vector3 a, Vector3 b) => Vector2.Distance(new(a.X, a.Z), new(b.X, b.Z));

    /// <summary>Null only if there is none.</summary>
    public static Transform? NearestObject2D(Transform one, IEnumerable<Transform> all) => all.MinBy(other => Distance2D(one.Position, other.Position));
}

/// <summary>Where one can walk: on the meadow, round all that stands there, as far as a box round a place reaches.</summary>
public sealed class LocalMeshBuilder : ComponentSingleton<LocalMeshBuilder>
{
    /// <summary>The box moves in such shares of its size.</summary>
    private const float Steps = 0.1f;

    /// <summary>Two corners of the meadow.</summary>
    public Vector2 Low, High;

    /// <summary>The middle of the box; itself when there is none.</summary>
    public Transform? m_Tracked;

    public Vector3 m_Size = new(80, 20, 80);

    public WalkArea Area { get; } = new();

    public static Vector3 Quantize(Vector3 v, Vector3 quant) =>
        new(MathF.Floor(v.X / quant.X) * quant.X, MathF.Floor(v.Y / quant.Y) * quant.Y, MathF.Floor(v.Z / quant.Z) * quant.Z);

    public Bounds QuantizedBounds()
    {
        var middle = Quantize((m_Tracked == null ? Transform : m_Tracked).Position, m_Size * Steps);
        return new(middle - m_Size / 2, middle + m_Size / 2);
    }

    /// <summary>Something was put up or taken away.</summary>
    public void UpdateNavMesh()
    {
        var box = QuantizedBounds();
        var low = Vector2.Max(Low, new(box.Min.X, box.Min.Z));
        var high = Vector2.Min(High, new(box.Max.X, box.Max.Z));
        Vector2[] field = [low, new(high.X, low.Y), high, new(low.X, high.Y)];
        Area.Build([field], World.FindAll<Obstacle>().Where(thing => thing.StopsWalkers).Select(thing => thing.Outline), PreDataModel.AgentRadius);
    }
}

/// <summary>On the camera: every screen shows the whole width of a meadow, and a tall one more of what lies before and behind it.</summary>
public sealed class AreaSizeManager : Component
{
    private const float HalfHeight = 7.5f, Width = 1080, Height = 1920;

    public void SetAreawSize()
    {
        var eye = Get<Camera>()!;
        var screen = World.Device.ScreenSize;
        eye.HalfHeight = HalfHeight * (Width / Height) / (screen.X / screen.Y);
        // Seen aslant, more of the ground fits on the screen.
        var along = 2 * eye.HalfHeight / MathF.Sin(Transform.LocalEuler.X * MathF.PI / 180);
        LocalMeshBuilder.Instance!.m_Size = new(eye.HalfHeight * screen.X / screen.Y * 2, 4, along);
    }

    protected override void OnStart() => SetAreawSize();
}

/// <summary>Tips a head back after a motion has moved it: from above one would see no face.</summary>
public sealed class FaceUp : Component
{
    public Transform head = null!;
    public float tip = -26;

    protected override void OnLateUpdate() => head.LocalEuler = head.LocalEuler with { X = tip };
}

/// <summary>Something sings now and then, each time a little higher or lower.</summary>
public sealed class Song : Component
{
    public float Pause = 5;

    protected override void OnStart() => CallLater(Sing, World.Dice.Range(0.5f, Pause), Pause);

    private void Sing()
    {
        var voice = Get<SoundSource>()!;
        voice.Pitch = World.Dice.Range(0.9f, 1.25f);
        voice.PlayOnce(voice.Sound);
    }
}
