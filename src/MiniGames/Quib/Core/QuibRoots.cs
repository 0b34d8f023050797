namespace Quib;

/// <summary>The roots of a world. All that the games call class-wide hangs on a root, so it ends with the world.</summary>
public sealed class QuibRoots : WorldSystem
{
    private readonly List<QuibRoot> all = [];

    /// <summary>
    /// The root that the class-wide names speak of: that of the world at work; for a host's script, which runs in the client's world,
    /// that of the topmost game.
    /// </summary>
    public static T? Find<T>() where T : QuibRoot
    {
        if (World.CurrentOrNone is not { } world) return null;
        if (world.System<QuibRoots>().Current<T>() is { } own) return own;
        var worlds = world.Device.Worlds;
        for (var i = worlds.Count - 1; i >= 0; i--)
            if (!worlds[i].IsClosed && worlds[i].System<QuibRoots>().Current<T>() is { } other) return other;
        return null;
    }

    /// <summary>The youngest, unless an older one was made current.</summary>
    public T? Current<T>() where T : QuibRoot
    {
        for (var i = all.Count - 1; i >= 0; i--)
            if (all[i] is T found && found != null) return found;
        return null;
    }

    public void MakeCurrent(QuibRoot root)
    {
        all.Remove(root);
        all.Add(root);
    }

    public void Remove(QuibRoot root) => all.Remove(root);
}
