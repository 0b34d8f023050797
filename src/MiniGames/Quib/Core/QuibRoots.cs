namespace Quib;

/// <summary>The roots of a world. All that the games call class-wide hangs on a root, so it ends with the world.</summary>
public sealed class QuibRoots : WorldSystem
{
    private static readonly PerGame<QuibRoots?> Meant = new();

    private readonly List<QuibRoot> all = [];

    /// <summary>The root that the class-wide names speak of.</summary>
    public static T? Find<T>() where T : QuibRoot => Meant.Value?.Current<T>();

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
        using (World.Use()) Meant.Value = this;
    }

    public void Remove(QuibRoot root) => all.Remove(root);
}
