namespace Kit;

/// <summary>
/// Things that wait, switched off, for their next use: the core of every pool. The one that has waited longest is taken first; what is
/// brought twice waits once, so that nothing is lent to two at the same time; what was destroyed meanwhile is passed over.
/// </summary>
public sealed class IdleThings
{
    private readonly Queue<SceneObject> waiting = new();

    public int Count => waiting.Count;

    /// <summary>Null when none is there.</summary>
    public SceneObject? Take()
    {
        while (waiting.TryDequeue(out var thing))
        {
            if (thing == null) continue;
            thing.SetActive(true);
            return thing;
        }

        return null;
    }

    /// <param name="leave">What its parts must do before they are switched off.</param>
    /// <returns>False when it waits already.</returns>
    public bool Keep(SceneObject thing, Action<SceneObject>? leave = null)
    {
        if (waiting.Contains(thing)) return false;
        leave?.Invoke(thing);
        thing.SetActive(false);
        waiting.Enqueue(thing);
        return true;
    }

    public void Clear()
    {
        while (waiting.TryDequeue(out var thing)) thing.Destroy();
    }
}
