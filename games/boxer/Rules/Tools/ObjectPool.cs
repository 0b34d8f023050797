namespace RazoRadidEnter;

/// <summary>Hands out copies of the game's templates, and takes them back for their next use.</summary>
public sealed class ObjectPool : Singleton<ObjectPool>
{
    private readonly Dictionary<string, IdleThings> poolDic = [];
    private readonly Dictionary<string, SceneObject> GODic = [];
    private Transform poolTrans = null!;

    /// <summary>Above everything that was handed out.</summary>
    public Transform PoolTrans => poolTrans;

    public void Init(Transform parentTransform) => poolTrans = World.Create("Arena", parentTransform).Transform;

    public Transform GetTrans() => poolTrans;

    /// <summary>Null when there is no such template.</summary>
    /// <param name="path">Its folder.</param>
    /// <param name="template">Its name, or a value that is called like it.</param>
    public SceneObject? Get(string path, object template, Transform? parentTrans = null, bool isReset = false) =>
        GetObj(path, template.ToString()!, parentTrans == null ? poolTrans : parentTrans, isReset);

    /// <inheritdoc cref="Get(string, object, Transform, bool)"/>
    public SceneObject? Get(string path, object template, bool isReset) => Get(path, template, null, isReset);

    public SceneObject Recycle(SceneObject o, bool isResetParent = true)
    {
        if (!poolDic.TryGetValue(o.Name, out var free)) poolDic[o.Name] = free = new();
        if (isResetParent) o.Transform.SetParent(poolTrans);
        free.Keep(o);
        return o;
    }

    public void Clear()
    {
        poolDic.Clear();
        GODic.Clear();
        if (poolTrans != null) poolTrans.Object.Destroy();
    }

    private SceneObject? GetObj(string path, string template, Transform parentTrans, bool isReset)
    {
        var key = template + "(Clone)";
        if (poolDic.TryGetValue(key, out var free) && free.Take() is { } made)
        {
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
            made.SetActive(true);
        }

        made.Name = key;
        if (isReset) made.Transform.SetLocalPose(default, Quaternion.Identity, made.Transform.LocalScale);
        return made;
    }
}
