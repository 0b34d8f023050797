namespace Engine.Lua.Binding;

/// <summary>
/// Stands in the slot of a destroyed object, or of a closed world. A script may keep its handle for ever, and the object may hold handlers
/// of that script: without this, neither collector could free them.
/// </summary>
internal sealed class Faded(object target) : WeakReference(target)
{
    private readonly Type type = target.GetType();
    private readonly string name = target is EngineObject named ? named.Name : "";
    private readonly int id = target is EngineObject numbered ? numbered.Id : 0;

    /// <summary>A component may have gone alone, and leads to its object as before.</summary>
    private readonly WeakReference? home = target is Component { Object.IsDestroyed: false } part ? new(part.Object) : null;

    public bool IsDestroyed => type != typeof(World);

    /// <summary>
    /// Another one of its class, name and number that is just as gone, for when the collector has taken it. Nobody can foresee that moment, and
    /// scripts that still speak to it must not fail from then on. Null where it takes more to make one.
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

        EngineObject whole, other;
        if (type.IsSubclassOf(typeof(Asset)) && type.GetConstructor([]) is not null)
        {
            whole = other = (Asset)TypeShape.Of(type).Create();
            other.Name = name;
        }
        else if (type == typeof(SceneObject) || type.IsSubclassOf(typeof(Component)))
        {
            // A script may just be going through all that the world has.
            var place = world is null ? new(name) : world.CreateApart(name);
            whole = place;
            other = type == typeof(SceneObject) ? place : place.Add(type);
        }
        else
        {
            return null;
        }

        whole.DestroyNow();
        other.StandFor(id, home?.Target as SceneObject);
        return other;
    }
}
