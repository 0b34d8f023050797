namespace RazoRadidEnter;

/// <summary>Hands out copies of the game's templates, and takes them back for their next use.</summary>
public sealed class ObjectPool : Singleton<ObjectPool>
{
    private readonly Dictionary<string, Queue<SceneObject>> poolDic = [];
    private readonly Dictionary<string, SceneObject> GODic = [];

    /// <summary>Above everything that was handed out.</summary>
    public Transform PoolTrans { get; private set; } = null!;

    public void Init(Transform parentTransform) => PoolTrans = World.Create("Arena", parentTransform).Transform;

    /// <summary>Null when there is no such template.</summary>
    /// <param name="path">Its folder.</param>
    public SceneObject? Get(string path, string template, Transform? parentTrans = null, bool isReset = false)
    {
        if (parentTrans == null) parentTrans = PoolTrans;
        var key = template + "(Clone)";
        SceneObject made;
        if (poolDic.TryGetValue(key, out var free) && free.Count > 0)
        {
            made = free.Dequeue();
            made.Transform.SetParent(parentTrans);
        }
        else
        {
            if (!GODic.TryGetValue(template, out var source))
            {
                if (LocalAssetMgr.Instance.Load_Prefab($"{path}/{template}") is not { } found) return null;
                GODic[template] = source = found;
            }

            made = World.Instantiate(source, parentTrans);
        }

        made.Name = key;
        if (isReset) made.Transform.SetLocalPose(default, Quaternion.Identity, made.Transform.LocalScale);
        made.SetActive(true);
        return made;
    }

    public SceneObject Recycle(SceneObject o, bool isResetParent = true)
    {
        if (!poolDic.TryGetValue(o.Name, out var free)) poolDic[o.Name] = free = new();
        free.Enqueue(o);
        if (isResetParent) o.Transform.SetParent(PoolTrans);
        o.SetActive(false);
        return o;
    }

    public void Clear()
    {
        poolDic.Clear();
        GODic.Clear();
        if (PoolTrans != null) PoolTrans.Object.DestroyNow();
    }
}

/// <summary>Finds the templates that the game's root carries.</summary>
public sealed class LocalAssetMgr : Singleton<LocalAssetMgr>
{
    public const string basic_ui = "UI/", basic_path = "Prefab/";

    /// <summary>A window by its class.</summary>
    public SceneObject? Load_UI(string name) => Find($"{basic_ui}Win_{name}", $"Failed UIPrb_Local from {name}");

    /// <summary>A fighter, a bullet, an arena.</summary>
    public SceneObject? Load_Prefab(string name) => Find(basic_path + name, $"Failed Load_Prefab from {name}");

    private static SceneObject? Find(string path, string complaint)
    {
        if (RazoRadidEnter.Instance.poolGO.Transform.Find(path) is { } found) return found.Object;
        Log.Error(complaint);
        return null;
    }
}
