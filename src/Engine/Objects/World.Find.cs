namespace Engine;

// Searches of a whole world see only what is active; whoever wants hidden things starts from an object above them.
public sealed partial class World
{
    /// <summary>The first active object of a name at any depth, or of a path "Root/Child"; a leading "/" means a root.</summary>
    public SceneObject? Find(string path)
    {
        var isRoot = path.StartsWith('/');
        path = path.Trim('/');
        var slash = path.IndexOf('/');
        var (first, rest) = slash < 0 ? (path, "") : (path[..slash], path[(slash + 1)..]);
        foreach (var root in Roots)
            if (Search(root, first, rest, !isRoot && slash < 0) is { } found) return found;
        return null;
    }

    public SceneObject? FindTagged(string tag) => FindTaggedAll(tag).FirstOrDefault();

    public IEnumerable<SceneObject> FindTaggedAll(string tag) => Everything().Where(place => place.IsActive && place.Tag == tag);

    public T? Find<T>(bool inactive = false) where T : class
    {
        foreach (var root in Roots)
            if (root.GetBelow<T>(inactive) is { } found) return found;
        return null;
    }

    public T[] FindAll<T>(bool inactive = false) where T : class
    {
        var found = new List<T>();
        foreach (var root in Roots) root.CollectBelow(found, inactive);
        return [.. found];
    }

    /// <summary>For scripts.</summary>
    public Component[] FindAll(Type type, bool inactive = false) => Array.FindAll(FindAll<Component>(inactive), type.IsInstanceOfType);

    /// <inheritdoc cref="FindAll(Type, bool)"/>
    public Component? Find(Type type, bool inactive = false) => FindAll(type, inactive).FirstOrDefault();

    /// <summary>All objects, inactive ones too, parents before children.</summary>
    public IEnumerable<SceneObject> Everything() => Roots.ToArray().SelectMany(Tree);

    private static IEnumerable<SceneObject> Tree(SceneObject place)
    {
        yield return place;
        for (var i = 0; i < place.Transform.ChildCount; i++)
            foreach (var below in Tree(place.Transform[i].Object)) yield return below;
    }

    private static SceneObject? Search(SceneObject place, string name, string rest, bool deep)
    {
        if (!place.IsActive) return null;
        if (place.Name == name)
        {
            if (rest == "") return place;
            if (place.Transform.Find(rest)?.Object is { IsActive: true } found) return found;
        }

        if (!deep) return null;
        foreach (var child in place.Transform)
            if (Search(child.Object, name, rest, deep) is { } found) return found;
        return null;
    }
}
