using Quib;

namespace DiviveZeri.JaroPinPuzzle;

/// <summary>Something flat that has a solid twin, so that rays of the camera find it.</summary>
public sealed class PhysicObject2D : QuibMono
{
    public Action? onDestro, onCamRayHit;

    /// <summary>Hears where the finger is.</summary>
    public Action<Vector3>? onCamRayDrag;

    internal PhysicObject3D? Twin { get; set; }

    /// <summary>The twin is hidden with it, and could not wake itself.</summary>
    protected override void OnEnable() => ShowTwin(true);

    protected override void OnDisable() => ShowTwin(false);

    protected override void OnDestroy()
    {
        onDestro.Tell();
        if (Twin != null && Twin.worldMgr != null) Twin.worldMgr.GiveBack(Twin);
        base.OnDestroy();
    }

    private void ShowTwin(bool isShown)
    {
        if (Twin != null) Twin.Object.SetActive(isShown);
    }
}

/// <summary>The solid twin of something flat: it follows in every step, and nothing of it is seen.</summary>
public sealed class PhysicObject3D : QuibMono
{
    public Collider? col;

    /// <summary>Where it is, seen from the other.</summary>
    public Vector3 offset;

    [NotStored] public PhysicObject2D? p2d;

    [NotStored] public Physic3DWorldMgr? worldMgr;

    protected override void OnEnable()
    {
        Object.Tag = Physic3DWorldMgr.Tag;
        if (col == null) col = Get<Collider3D>();
    }

    protected override void OnFixedUpdate()
    {
        if (p2d == null)
        {
            if (worldMgr != null) worldMgr.GiveBack(this);
            return;
        }

        var from = p2d.Transform;
        var above = p2d.Transform.Parent;
        Transform.SetPose(from.Position + offset, from.Rotation);
        Transform.LocalScale = (above == null ? Vector3.One : above.LocalScale) * from.LocalScale;
    }
}

/// <summary>Makes solid twins of flat things, and keeps one for each.</summary>
public sealed class Physic3DWorldMgr : QuibMonoSingleton<Physic3DWorldMgr>
{
    internal const string Tag = "Respawn";
    private const int FirstTwins = 2;

    /// <summary>By the id of what they follow.</summary>
    public Dictionary<int, PhysicObject3D> dict { get; } = [];

    private QuibPoolMgr Pools => Root.Pools!;

    /// <summary>Takes away all that is flat or seen, and adds a collider that waits for <see cref="OnBeginRun"/>.</summary>
    public static void InitP3d(PhysicObject3D proxy, Type colliderType)
    {
        if (!colliderType.IsAssignableTo(typeof(Collider3D))) throw new ArgumentException($"{colliderType.Name} is not solid.", nameof(colliderType));
        // Joints first: they need their bodies.
        Strip<Joint>(proxy);
        Strip<Collider2D>(proxy);
        Strip<Body2D>(proxy);
        Strip<Renderer>(proxy);
        proxy.col = (Collider)proxy.Object.Add(colliderType);
        proxy.col.Enabled = false;
    }

    public SceneObject CreateNew3DPhyObject(SceneObject template, PhysicObject2D p2d, Type colliderType, Vector3 offset, int layer, out PhysicObject3D p3d)
    {
        Remove(p2d);
        var made = World.Instantiate(template, Transform);
        p3d = made.Get<PhysicObject3D>()!;
        made.Name = $"{template.Name}-{p3d}";
        InitP3d(p3d, colliderType);
        return Follow(p3d, p2d, offset, layer);
    }

    /// <summary>The pool is made of the first one that asks for it.</summary>
    public SceneObject CreateNew3DPhyObject(string poolName, PhysicObject2D p2d, Type colliderType, Vector3 offset, int layer, out PhysicObject3D p3d)
    {
        if (!Pools.HasPool(poolName)) Pools.warmPool(poolName, TemplateOf(poolName, p2d, colliderType), FirstTwins);
        Remove(p2d);
        p3d = Pools.spawnObject(poolName, Transform)!.Get<PhysicObject3D>()!;
        return Follow(p3d, p2d, offset, layer);
    }

    /// <exception cref="ArgumentException">There is one for this id.</exception>
    public void AddP3D(int id, PhysicObject3D p3d)
    {
        dict.Add(id, p3d);
        p3d.worldMgr = this;
    }

    /// <summary>From now on rays find them.</summary>
    public void OnBeginRun()
    {
        foreach (var twin in dict.Values)
            if (twin != null && twin.col != null) twin.col.Enabled = true;
    }

    public void Remove(PhysicObject2D? p2d)
    {
        if (p2d != null && dict.TryGetValue(p2d.Id, out var twin)) GiveBack(twin);
    }

    internal void GiveBack(PhysicObject3D twin)
    {
        foreach (var (id, known) in dict)
        {
            if (!ReferenceEquals(known, twin)) continue;
            dict.Remove(id);
            break;
        }

        if (twin.p2d != null) twin.p2d.Twin = null;
        twin.p2d = null;
        if (twin == null || Root.Pools is var pools && pools == null) return;
        twin.Object.SetActive(false);
        pools.releaseObject(twin.Object);
    }

    private static void Strip<T>(PhysicObject3D proxy) where T : Component
    {
        foreach (var part in proxy.Object.GetAllBelow<T>(true).ToArray()) part.DestroyNow();
    }

    private SceneObject TemplateOf(string poolName, PhysicObject2D p2d, Type colliderType)
    {
        var template = World.Instantiate(p2d.Object, Pools.Transform);
        template.SetActive(false);
        template.Get<PhysicObject2D>()!.Enabled = false;
        template.Name = poolName;
        template.Tag = Tag;
        InitP3d(template.Add<PhysicObject3D>(), colliderType);
        return template;
    }

    private SceneObject Follow(PhysicObject3D twin, PhysicObject2D p2d, Vector3 offset, int layer)
    {
        twin.Object.Layer = layer;
        twin.Object.Tag = Tag;
        twin.offset = offset;
        // One that was lent before has begun already.
        if (twin.col != null) twin.col.Enabled = false;
        twin.p2d = p2d;
        p2d.Twin = twin;
        AddP3D(p2d.Id, twin);
        twin.Object.SetActive(p2d.Object.IsActive);
        return twin.Object;
    }
}
