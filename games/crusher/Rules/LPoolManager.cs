/*
 * Keeps one Pool per template name and hands out its copies through the static Release methods,
 * which need OnCreate to have filled dic. A Pool holds its copies in a single queue, including
 * those in use, and moves each one it hands out to the back. No call gives a copy back: users
 * switch it off, and its active state decides whether it can be taken again.
 */
namespace ZevireVirevav;

/// <summary>Hands out copies of templates by name, and takes those again that are no longer used.</summary>
public sealed class LPoolManager : ComponentSingleton<LPoolManager>
{
    public Pool[] pools = [];

    private readonly Dictionary<string, Pool> dic = [];

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var pool in pools)
        {
            // Names must differ between templates, as Add throws on a duplicate key.
            dic.Add(pool.Template.Name, pool);
            pool.Initialize(World.Create("Pool" + pool.Template.Name, Transform).Transform);
        }
    }

    public static SceneObject Release(string key) => Find(key).PreparedObject();

    public static SceneObject Release(string key, Vector3 pos) => Find(key).PreparedObject(pos);

    public static SceneObject Release(string key, Vector3 pos, Quaternion rotation) => Find(key).PreparedObject(pos, rotation);

    public static SceneObject Release(string key, Vector3 pos, Quaternion rotation, Vector3 localScale) =>
        Find(key).PreparedObject(pos, rotation, localScale);

    public static void DestroyAll()
    {
        foreach (var pool in Instance!.dic.Values) pool.DesAll();
    }

    /// <summary>
    /// Throws for a name that has no pool.
    /// </summary>
    private static Pool Find(string key) => Instance!.dic[key];
}

/// <summary>What a pool holds. Nothing in the game asks for it.</summary>
public enum PoolType
{
    Obj,
    UI,
    ScreenUI,
}

[Stored]
public sealed class Pool
{
    /// <summary>How many copies are there from the start.</summary>
    public int size = 1;

    public PoolType poolType;
    public SceneObject template = null!;
    public Transform? parent;

    /// <summary>Whether it takes those that were switched off; else the oldest that is still on.</summary>
    public bool repeat;

    private Queue<SceneObject> queue = new();

    public SceneObject Template => template;

    public int runTimeSize => queue.Count;

    public void Initialize(Transform? parent)
    {
        queue = new();
        // Copy needs a parent, so this comes before the loop; null keeps the one already set.
        if (parent != null) this.parent = parent;
        for (var i = 0; i < size; i++) queue.Enqueue(Copy());
    }

    public SceneObject PreparedObject(Vector3? pos = null, Quaternion? rotation = null, Vector3? localScale = null)
    {
        var taken = AvailableObject();
        taken.SetActive(true);
        // A value that is not given stays as the last use of the copy left it.
        if (pos is { } place) taken.Transform.Position = place;
        if (rotation is { } turn) taken.Transform.Rotation = turn;
        if (localScale is { } scale) taken.Transform.LocalScale = scale;
        return taken;
    }

    public void DesAll()
    {
        // The copies are only switched off and stay in the queue.
        foreach (var copy in queue) copy.SetActive(false);
    }

    private SceneObject AvailableObject()
    {
        // Only the front is looked at. With repeat set, it is taken if it is off; if it is still
        // on, a new copy is made and the queue grows by one, even if others further back are off.
        var taken = queue.TryPeek(out var oldest) && oldest.IsSelfActive != repeat ? queue.Dequeue() : Copy();
        queue.Enqueue(taken);
        return taken;
    }

    private SceneObject Copy()
    {
        var copy = parent!.Object.World!.Instantiate(template, parent);
        copy.SetActive(false);
        return copy;
    }
}
