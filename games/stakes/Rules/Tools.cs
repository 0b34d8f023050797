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
}

/// <summary>Measures over the ground, however high something is.</summary>
public static class CalculateTool
{
    public static float Distance2D(Vector3 a, Vector3 b) => Vector2.Distance(new(a.X, a.Z), new(b.X, b.Z));

    /// <summary>Null only if there is none.</summary>
    public static Transform? NearestObject2D(Transform one, IEnumerable<Transform> all) => all.MinBy(other => Distance2D(one.Position, other.Position));
}

/// <summary>Where one can walk: on the meadow, round all that stands there.</summary>
public sealed class LocalMeshBuilder : ComponentSingleton<LocalMeshBuilder>
{
    /// <summary>Two corners of the meadow.</summary>
    public Vector2 Low, High;

    public WalkArea Area { get; } = new();

    /// <summary>Something was put up or taken away.</summary>
    public void UpdateNavMesh()
    {
        Vector2[] field = [Low, new(High.X, Low.Y), High, new(Low.X, High.Y)];
        Area.Build([field], World.FindAll<Obstacle>().Where(thing => thing.StopsWalkers).Select(thing => thing.Outline), PreDataModel.AgentRadius);
    }
}

/// <summary>On the camera: every screen shows the whole width of a meadow, and a tall one more of what lies before and behind it.</summary>
public sealed class AreaSizeManager : Component
{
    private const float HalfWidth = 7.5f * 1080 / 1920;

    public void SetAreawSize()
    {
        var screen = World.Device.ScreenSize;
        Get<Camera>()!.HalfHeight = HalfWidth * screen.Y / screen.X;
    }

    protected override void OnStart() => SetAreawSize();
}
