namespace Engine;

/// <summary>
/// An asset or a template as bytes: tables of texts and types, the tree, then the fields of each object, each with its length,
/// so that damage to one leaves the others whole.
/// </summary>
public static class StoredForm
{
    /// <summary>What was stored in another one cannot be read.</summary>
    public const byte Version = 2;

    /// <param name="pathOf">The path of an asset that is stored by itself; null for what goes along with this one.</param>
    public static byte[] Write(EngineObject item, Func<EngineObject, string?>? pathOf = null)
    {
        var to = new StoreWriter(other => ReferenceEquals(other, item) ? null : pathOf?.Invoke(other));
        var tree = item as SceneObject;
        var objects = tree is null ? [] : TreeOrder.List(tree);
        foreach (var part in objects) to.AddInside(part);
        if (tree is null) to.Link(item);
        to.Cut(0);
        to.Number(tree is null ? 0 : objects.Count(part => part is SceneObject));
        if (tree is not null) WriteNode(to, tree, 0);
        var nodes = to.Data.ToArray();

        to.Cut(0);
        foreach (var component in objects.OfType<Component>())
            if (component.Shape.HasHooks) ((IStoredHooks)component).OnBeforeStore();
        foreach (var component in objects.OfType<Component>()) WriteFields(to, component);
        for (var i = 0; i < to.Embedded.Count; i++)
        {
            if (TypeShape.Of(to.Embedded[i].GetType()).HasHooks) ((IStoredHooks)to.Embedded[i]).OnBeforeStore();
            WriteFields(to, to.Embedded[i]);
        }

        var fields = to.Data.ToArray();
        to.Cut(0);
        to.Number(to.Embedded.Count);
        foreach (var asset in to.Embedded)
        {
            to.Type(asset.GetType());
            to.Text(asset.Name);
        }

        var assets = to.Data.ToArray();
        to.Cut(0);
        to.Raw(Version);
        to.Number(to.Texts.Count);
        foreach (var text in to.Texts) to.PlainText(text);
        to.Number(to.Types.Count);
        foreach (var type in to.Types)
        {
            to.PlainText(TypeNames.Of(type));
            to.PlainText(RecordLayout.Of(type).Schema);
        }

        to.Number(to.Outside.Count);
        foreach (var path in to.Outside) to.PlainText(path);
        return [.. to.Data, .. assets, .. nodes, .. fields];
    }

    /// <param name="load">Gives the assets that it links to.</param>
    /// <param name="name">For messages.</param>
    /// <exception cref="DamagedException">Nothing could be made of it. Lesser damage is logged, and the rest is there.</exception>
    public static EngineObject Read(byte[] stored, Func<string, EngineObject?>? load = null, string name = "asset") =>
        new StoredLoader(name, stored).Load(load ?? (_ => null));

    /// <summary>The paths of the assets that a stored one links to.</summary>
    public static IReadOnlyList<string> LinksOf(byte[] stored) => [.. new StoredLoader("", stored).Links];

    /// <summary>Lets what was stored under an old name find its type.</summary>
    public static void AddAlias(string oldName, Type type) => TypeNames.AddAlias(oldName, type);

    private static void WriteNode(StoreWriter to, SceneObject node, int back)
    {
        to.Number(back);
        to.Text(node.Name);
        var transform = node.Transform;
        var euler = transform.KnownEuler;
        var flags = (node.IsSelfActive ? NodeFlags.Active : 0)
            | (node.Tag.Length > 0 || node.Layer != 0 ? NodeFlags.Marks : 0)
            | (transform.LocalPosition != Vector3.Zero ? NodeFlags.Position : 0)
            | (!transform.LocalRotation.IsIdentity ? NodeFlags.Rotation : 0)
            | (euler is { } angles && angles != Vector3.Zero ? NodeFlags.Euler : 0)
            | (transform.LocalScale != Vector3.One ? NodeFlags.Scale : 0);
        to.Raw((byte)flags);
        if (flags.HasFlag(NodeFlags.Marks))
        {
            to.Text(node.Tag);
            to.Raw((byte)node.Layer);
        }

        if (flags.HasFlag(NodeFlags.Position)) to.Raw(transform.LocalPosition);
        if (flags.HasFlag(NodeFlags.Rotation)) to.Raw(transform.LocalRotation);
        if (flags.HasFlag(NodeFlags.Euler)) to.Raw(euler!.Value);
        if (flags.HasFlag(NodeFlags.Scale)) to.Raw(transform.LocalScale);
        to.Number(transform.ChildCount);
        to.Number(node.Components.Length);
        foreach (var component in node.Components)
        {
            to.Type(component.GetType());
            to.Raw(component.Enabled);
        }

        // Each node says how many nodes back its parent stands.
        var distance = 1;
        foreach (var child in transform)
        {
            WriteNode(to, child.Object, distance);
            distance += TreeOrder.CountNodes(child.Object);
        }
    }

    private static void WriteFields(StoreWriter to, EngineObject item)
    {
        var start = to.Length;
        var layout = RecordLayout.Of(item.GetType());
        if (layout.Fields.Length == 0) return;
        to.Raw(0);
        try
        {
            layout.Write(to, item);
        }
        catch (ArgumentException error)
        {
            throw new ArgumentException($"{TreeOrder.PathOf(item)}, {error.Message}", error);
        }

        BitConverter.TryWriteBytes(to.Data[start..], to.Length - start - sizeof(int));
    }
}

[Flags]
internal enum NodeFlags : byte
{
    Active = 1,
    Marks = 2,
    Position = 4,
    Rotation = 8,
    Euler = 16,
    Scale = 32,
}

/// <summary>The numbers by which files mean the objects and components of a tree.</summary>
internal static class TreeOrder
{
    public static List<EngineObject> List(SceneObject tree)
    {
        var list = new List<EngineObject>();
        Collect(tree, list);
        return list;
    }

    public static int CountNodes(SceneObject tree)
    {
        var count = 1;
        foreach (var child in tree.Transform) count += CountNodes(child.Object);
        return count;
    }

    /// <summary>"Root/Child" for parts of a tree, else the name: for messages.</summary>
    public static string PathOf(EngineObject item)
    {
        if ((item as SceneObject ?? (item as Component)?.Object) is not { } node) return item.Name;
        var path = node.Name;
        for (var above = node.Parent; above is not null; above = above.Parent) path = $"{above.Name}/{path}";
        return path;
    }

    private static void Collect(SceneObject node, List<EngineObject> list)
    {
        list.Add(node);
        foreach (var component in node.Components) list.Add(component);
        foreach (var child in node.Transform) Collect(child.Object, list);
    }
}
