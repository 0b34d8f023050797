namespace Zuz.Base;

/// <summary>Something on its way that routines can wait for.</summary>
public abstract class AssetBundleLoadOperation : IOperation
{
    public virtual float progress => 0;

    bool IOperation.IsDone => IsDone();

    /// <summary>False when it needs no more calls.</summary>
    public abstract bool Update();

    public abstract bool IsDone();
}

/// <summary>Is done at once.</summary>
public class AssetBundleLoadLevelSimulationOperation : AssetBundleLoadOperation
{
    public override float progress => 1;

    public override bool Update() => false;

    public override bool IsDone() => true;
}

/// <summary>Puts a tree that a bundle holds into the client's world as a scene.</summary>
/// <param name="m_LevelName">The file name of one of the bundle's assets, or any other for the first; empty takes that one's own.</param>
public class AssetBundleLoadLevelOperation(string m_AssetBundleName, string? m_LevelName, bool m_IsAdditive) : AssetBundleLoadOperation
{
    /// <summary>What each scene was made of last; a newer bundle can bring another one.</summary>
    private static readonly Dictionary<string, SceneObject> Trees = [];

    private readonly bool comesAlone = !m_IsAdditive;
    private string? m_DownloadingError;
    private Loading<SceneObject>? m_Request;
    private bool isLoaded;

    public override float progress => m_Request is null ? 0 : IsDone() ? 1 : 0.5f;

    private bool IsReading => m_Request is { IsDone: false };

    public override bool Update()
    {
        if (m_Request is not null) return IsReading;
        if (AssetBundleManager.GetLoadedAssetBundle(m_AssetBundleName, out m_DownloadingError, true) is not { m_AssetBundle: { } bundle })
        {
            if (AssetBundleManager.IsHopeless(m_AssetBundleName)) m_DownloadingError ??= $"{m_AssetBundleName} will never come";
            return m_DownloadingError is null;
        }

        if (MustWait()) return true;
        var world = World.Current;
        var path = bundle.AssetNames.FirstOrDefault(asset => Path.GetFileNameWithoutExtension(asset) == m_LevelName)
            ?? bundle.AssetNames.FirstOrDefault("");
        m_Request = Loading<SceneObject>.Start(world, () => bundle.Find<SceneObject>(path), tree =>
        {
            if (tree == null)
            {
                m_DownloadingError = $"There is no scene in {m_AssetBundleName}";
                return;
            }

            var name = string.IsNullOrEmpty(m_LevelName) ? Path.GetFileNameWithoutExtension(path) : m_LevelName;
            Trees[name] = tree;
            var scene = world.Scenes.All.FirstOrDefault(known => known.Name == name)
                ?? world.Scenes.Add(name, world => Unpack(world, Trees[name]));
            world.Scenes.Load(scene, beside: !comesAlone);
            world.Post(() => isLoaded = true);
        });
        return true;
    }

    public override bool IsDone()
    {
        if (m_DownloadingError is not { } error) return isLoaded;
        Log.Error(error);
        return true;
    }

    /// <summary>
    /// One that comes alone must not sweep away those that were to come beside it. It does not wait itself for what may never arrive.
    /// </summary>
    private bool MustWait()
    {
        var isYounger = false;
        foreach (var operation in AssetBundleManager.Operations)
        {
            if (operation is not AssetBundleLoadLevelOperation other) continue;
            if (other == this) isYounger = true;
            else if (other.IsReading || (!comesAlone && !isYounger && other.comesAlone)) return true;
        }

        return false;
    }

    /// <summary>What lies below the tree's root becomes the scene's own roots.</summary>
    private static void Unpack(World world, SceneObject tree)
    {
        var root = world.Instantiate(tree);
        while (root.Transform.ChildCount > 0) root.Transform[0].SetParent(null);
        root.DestroyNow();
    }
}
