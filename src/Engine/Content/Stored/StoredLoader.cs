/*
 * Rebuilds an asset or a tree from the bytes that StoredForm.Write makes. The constructor reads
 * only the tables, which is enough for Links; Load then makes the objects, fills their fields part
 * by part and runs the hooks last. Objects come before fields because a field may link to one that
 * stands later. The lists objects and types run side by side, and a place in objects is the number
 * that links use, so what cannot be made still takes its place as null. Damage to the tables or
 * the tree throws, while damage within the fields of one object is logged.
 */
namespace Engine;

/// <summary>Brings one stored asset back. What is damaged or no longer known is reported and left out; the rest is there.</summary>
internal sealed class StoredLoader
{
    /// <summary>Trees deeper than this are no content; walking them would end the program.</summary>
    private const int DeepestNode = 500;

    private readonly string name;
    private readonly StoreReader from;
    private byte[]? buffer;
    private readonly List<EngineObject?> objects = [];
    /// <summary>
    /// A SceneObject has null here, as its values lie in the tree and not among the fields.
    /// </summary>
    private readonly List<StoredType?> types = [];
    private string[] outside = [];
    private bool isCurrent = true;

    /// <param name="name">The asset's path, with the file where it lies: for messages.</param>
    /// <exception cref="DamagedException">Nothing can be made of it.</exception>
    public StoredLoader(string name, ArraySegment<byte> data)
    {
        this.name = name;
        buffer = data.Array!;
        from = new(data.Array!, data.Offset, data.Count);
        Guard(ReadTables);
    }

    /// <summary>The paths of the assets that this one refers to.</summary>
    public IEnumerable<string> Links => outside.Select(path => path.Split('#')[0]).Distinct();

    /// <param name="load">Gives the assets that this one refers to.</param>
    /// <param name="started">
    /// Gets the asset and all that lies inside it while their fields are still empty, for others that refer back to it.
    /// </param>
    /// <exception cref="DamagedException">Nothing could be made of it.</exception>
    public EngineObject Load(Func<string, EngineObject?> load, Action<EngineObject?[]>? started = null)
    {
        var nodes = 0;
        Guard(() =>
        {
            var assets = ReadAssets();
            // Assets come before the nodes in the bytes but after them in the numbering. So their
            // types are set aside and appended later: if the tree has 3 objects, the first asset
            // is number 3.
            var assetTypes = types.ToArray();
            types.Clear();
            ReadNodes();
            nodes = objects.Count;
            objects.AddRange(assets);
            types.AddRange(assetTypes);
        });

        from.Inside = [.. objects];
        // A number beyond the table fails the part that holds the link, not the whole load.
        from.Outside = place => place < outside.Length ? load(outside[place]) : throw new DamagedException("a link to nowhere");
        // Place 0 is the root of the tree, or the asset itself where there is no tree.
        if (from.Inside.Length == 0 || from.Inside[0] is not { } result) throw new DamagedException("nothing that is known");
        started?.Invoke(from.Inside);
        // Keeps to the order of writing, since a part carries its length but not the number of its
        // object.
        for (var i = 0; i < objects.Count; i++)
            if (objects[i] is not SceneObject) ReadPart(objects[i], types[i]);

        // Assets first, so that components find them whole.
        RunHooks(nodes, objects.Count);
        RunHooks(0, nodes);
        return result;
    }

    /// <summary>Gives back a buffer of a bundle. Nothing can be loaded after that.</summary>
    public void Free()
    {
        if (buffer is not null) Bundle.Buffers.Return(buffer);
        // Makes a second call do nothing, so that the same array is not given back twice.
        buffer = null;
    }

    private static void Guard(Action read)
    {
        try
        {
            read();
        }
        catch (Exception error) when (error is not (DamagedException or OutOfMemoryException))
        {
            // Damaged bytes can fail in many ways, such as an index out of range, and callers get
            // one kind of exception for them. Lack of memory says nothing about the bytes and
            // passes through.
            throw new DamagedException(Describe(error));
        }
    }

    private void ReadTables()
    {
        if (from.Raw<byte>() != StoredForm.Version) throw new DamagedException("another version of this format");
        var texts = new string?[from.Count()];
        for (var i = 0; i < texts.Length; i++) texts[i] = from.PlainText();
        from.Texts = texts;
        var types = new StoredType[from.Count(2)];
        for (var i = 0; i < types.Length; i++) types[i] = new(from.PlainText(), from.PlainText());
        from.Types = types;
        outside = new string[from.Count()];
        for (var i = 0; i < outside.Length; i++) outside[i] = from.PlainText();

        // A record may lie in any field, so one that has changed makes all of them be read by their names.
        isCurrent = Array.TrueForAll(types, type => type.IsCurrent || typeof(EngineObject).IsAssignableFrom(type.Type));
    }

    private List<EngineObject?> ReadAssets()
    {
        var assets = new List<EngineObject?>();
        for (var count = from.Count(2); count > 0; count--)
        {
            var stored = from.Type();
            var asset = Make<Asset>(stored);
            var title = from.Text();
            // Added even if no asset was made, since its fields still lie in the bytes and have to
            // be stepped over.
            types.Add(stored);
            if (asset is not null) asset.Name = title ?? "";
            assets.Add(asset);
        }

        return assets;
    }

    private void ReadNodes()
    {
        var nodes = new (SceneObject Node, int Depth)[from.Count(6)];
        var childrenLeft = nodes.Length;
        for (var i = 0; i < nodes.Length; i++)
        {
            var back = from.Number();
            // Parents stand before their children, so back is 0 for the root and from 1 to i for
            // the others. A root with a child A, which has one child itself, and then a child B
            // gives 0, 1, 1, 3.
            if (back > i || back == 0 != (i == 0)) throw new DamagedException("a tree without sense");
            var title = from.Text() ?? "";
            var flags = (NodeFlags)from.Raw<byte>();
            var (tag, layer) = flags.HasFlag(NodeFlags.Marks) ? (from.Text() ?? "", from.Raw<byte>() & 31) : ("", 0);
            var position = flags.HasFlag(NodeFlags.Position) ? from.Raw<Vector3>() : Vector3.Zero;
            var rotation = flags.HasFlag(NodeFlags.Rotation) ? from.Raw<Quaternion>() : Quaternion.Identity;
            // A rotation stored without angles leaves them unknown, as null; with neither stored
            // they are zero.
            Vector3? euler = flags.HasFlag(NodeFlags.Euler) ? from.Raw<Vector3>() : flags.HasFlag(NodeFlags.Rotation) ? null : Vector3.Zero;
            var scale = flags.HasFlag(NodeFlags.Scale) ? from.Raw<Vector3>() : Vector3.One;
            // The counts of all nodes share one allowance, so a damaged one stays small: in a tree
            // of 3 nodes, 1000 for the root becomes 3. Who hangs where comes from back alone.
            var children = Math.Min(from.Number(), childrenLeft);
            childrenLeft -= children;

            // The components follow the node's own values in the bytes, so these wait in locals
            // until there is a Transform to take them.
            var node = ReadComponents(title);
            node.SetFlags(flags.HasFlag(NodeFlags.Active), tag, layer);
            node.Transform.SetStored(position, rotation, scale, euler);
            var depth = i == 0 ? 0 : nodes[i - back].Depth + 1;
            // The root has depth 0, so a node at 500 passes and one at 501 ends the load.
            if (depth > DeepestNode) throw new DamagedException("a tree without end");
            node.Transform.Hang(i == 0 ? null : nodes[i - back].Node.Transform, children);
            nodes[i] = (node, depth);
        }
    }

    private SceneObject ReadComponents(string title)
    {
        const int usually = 8;
        var count = from.Count(2);
        var node = new SceneObject(title, Math.Clamp(count, 1, usually));
        // The node, its components, then its children: the order of TreeOrder.Collect, on which
        // the numbers in links rest.
        objects.Add(node);
        types.Add(null);
        for (var i = 0; i < count; i++)
        {
            var stored = from.Type();
            var component = Make<Component>(stored);
            var enabled = from.Raw<byte>() != 0;
            if (component is Transform != (i == 0))
            {
                // No node can do without a Transform, so a plain one steps in if the first
                // component is unknown or something else. A second Transform ends the load.
                if (i == 0) component = new Transform();
                else throw new DamagedException("an object with two places");
            }

            objects.Add(component);
            types.Add(stored);
            if (component is null) continue;
            component.Object = node;
            if (!enabled) component.Enabled = false;
            node.Append(component);
            if (component is Transform transform) node.Transform = transform;
        }

        if (count == 0) throw new DamagedException("an object without a place");
        return node;
    }

    private T? Make<T>(StoredType? stored) where T : EngineObject
    {
        if (stored is { CanBeMade: true, Layout: { } layout } && typeof(EngineObject).IsAssignableFrom(stored.Type)
            && layout.Shape.Create() is T made)
        {
            if (made is Component component) component.CachedShape = layout.Shape;
            return made;
        }

        Log.Warn($"{name}: there is no {typeof(T).Name.ToLowerInvariant()} '{stored?.Name}' any more; it is left out.");
        return null;
    }

    private void ReadPart(EngineObject? item, StoredType? stored)
    {
        // The writer puts down nothing for a type without fields, not even a length.
        if (stored is not { HasFields: true }) return;
        // The length bounds the reader to this part, and Widen goes on behind it however far
        // reading came, so damage does not shift the next part.
        var outer = from.Narrow(from.Raw<int>());
        try
        {
            if (item is not null) ReadFields(item, stored);
        }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            Log.Error($"{name}: '{TreeOrder.PathOf(item!)}' is damaged at {from.Field}: {Describe(error)}. What follows there keeps its first values.", item);
        }

        from.StopTracing();
        from.Widen(outer);
    }

    private void ReadFields(EngineObject item, StoredType stored)
    {
        // Reading straight into the layout of now needs all record types unchanged. Otherwise the
        // stored schema leads, and values are matched by name: a field that is gone is dropped
        // with a warning, a new one keeps its first value.
        if (!isCurrent || !stored.IsCurrent)
        {
            StoredConversion.Fill(item, StoredKind.ReadFields(from, stored),
                dropped => Log.Warn($"{name}: '{TreeOrder.PathOf(item)}' has lost {dropped}.", item));
            return;
        }

        var layout = stored.Layout!;
        var start = from.Position;
        try
        {
            layout.Read(from, item);
        }
        catch (Exception)
        {
            // Reads the part again from its start, this time tracing, so that from.Field can name
            // the spot when the failure comes back and goes on to ReadPart. Parts that read well
            // never pay for tracing.
            from.TraceFrom(start);
            layout.Read(from, item);
        }
    }

    private void RunHooks(int first, int end)
    {
        for (var i = first; i < end; i++)
        {
            if (types[i] is not { Layout.Shape.HasHooks: true } || objects[i] is not { } item) continue;
            try
            {
                ((IStoredHooks)item).OnAfterLoad();
            }
            catch (Exception error)
            {
                // A failing hook ends only itself; the objects after it still get theirs.
                Log.Exception(error, item);
            }
        }
    }

    private static string Describe(Exception error) =>
        error is DamagedException ? error.Message : $"{error.GetType().Name}, {error.Message}";
}
