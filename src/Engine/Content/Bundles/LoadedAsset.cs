namespace Engine;

/// <summary>An asset that was read, with all that lies inside it in the order of its numbers.</summary>
internal sealed class LoadedAsset(EngineObject?[] objects)
{
    private readonly WeakReference<EngineObject?[]> known = new(objects);
    private EngineObject?[]? held = objects;

    /// <summary>Null when nobody had a use for it any more, or somebody has destroyed it: then it is read anew.</summary>
    public EngineObject?[]? Find()
    {
        held ??= known.TryGetTarget(out var objects) ? objects : null;
        return held is [{ IsDestroyed: true }, ..] ? null : held;
    }

    /// <summary>From now on it lasts as long as someone uses a part of it, or until it is asked for again.</summary>
    public void Release() => held = null;
}
