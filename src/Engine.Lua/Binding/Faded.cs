namespace Engine.Lua.Binding;

/// <summary>
/// Stands in the slot of a destroyed object, or of a closed world. A script may keep its handle for ever, and the object may hold handlers
/// of that script: without this, neither collector could free them.
/// </summary>
internal sealed class Faded(object target) : WeakReference(target)
{
    private readonly Type type = target.GetType();
    private readonly string name = target is EngineObject known ? known.Name : "";

    public bool IsDestroyed => type != typeof(World);

    /// <summary>
    /// Another one of its class and name that is just as gone, for when the collector has taken it. Nobody can foresee that moment, and scripts that
    /// still speak to it must not fail from then on. Null where it takes more to make one.
    /// </summary>
    public object? MakeOther()
    {
        var world = World.CurrentOrNone;
        if (type == typeof(World) && world is not null)
        {
            var closed = new World(world.Device);
            closed.Close();
            return closed;
        }

        if (type.IsSubclassOf(typeof(Asset)) && type.GetConstructor([]) is not null)
        {
            var asset = (Asset)TypeShape.Of(type).Create();
            asset.Name = name;
            asset.DestroyNow();
            return asset;
        }

        if (type != typeof(SceneObject) && !type.IsSubclassOf(typeof(Component))) return null;
        var place = world is { IsClosed: false } ? world.Create(name) : new(name);
        // So nothing of its life begins.
        place.SetActive(false);
        EngineObject other = type == typeof(SceneObject) ? place : place.Add(type);
        place.DestroyNow();
        return other;
    }
}
