namespace Kit;

/// <summary>
/// Things that wait, switched off, for their next use: the core of every pool. What is brought twice waits once, so that nothing is lent to
/// two at the same time; what was destroyed meanwhile is passed over.
/// </summary>
/// <param name="isNewestFirst">Whether the one that has just come is taken first, or the one that has waited longest.</param>
public sealed class IdleThings(bool isNewestFirst = false)
{
    private readonly LinkedList<SceneObject> waiting = [];

    public int Count => waiting.Count;

    /// <summary>Null when none is there.</summary>
    public SceneObject? Take()
    {
        while ((isNewestFirst ? waiting.Last : waiting.First) is { Value: var thing } place)
        {
            waiting.Remove(place);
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
        waiting.AddLast(thing);
        return true;
    }

    public void Clear()
    {
        foreach (var thing in waiting) thing.Destroy();
        waiting.Clear();
    }
}
