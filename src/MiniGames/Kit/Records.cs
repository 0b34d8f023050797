namespace Kit;

/// <summary>
/// Remembers how something was before a game changed it. A game makes such records in <see cref="GameEntry.Begin"/>, where the current
/// world is its own: then they change nothing of the client's.
/// </summary>
public interface IRecord
{
    void Reset();
}

/// <summary>Sets something at once, until <see cref="Reset"/>.</summary>
public sealed class SettingItem<T> : IRecord
{
    private readonly T mOldVal;
    private readonly Action<T> mSetFunc;

    public SettingItem(Func<T> get, Action<T> set, T value)
    {
        mOldVal = get();
        mSetFunc = set;
        set(value);
    }

    public void Reset() => mSetFunc(mOldVal);
}

/// <summary>Lets two layers pass through each other, or not, until <see cref="Reset"/>.</summary>
public sealed class CollisionItem : IRecord
{
    private readonly Layers layers;
    private readonly int a;
    private readonly int b;
    private readonly bool oldVal;

    /// <param name="layers">By default those of the current world.</param>
    public CollisionItem(int a, int b, bool ignore, Layers? layers = null)
    {
        this.layers = layers ??= World.Current.Layers;
        this.a = a;
        this.b = b;
        oldVal = !layers.Touch(a, b);
        layers.SetTouch(a, b, !ignore);
    }

    public void Reset() => layers.SetTouch(a, b, !oldVal);
}

public static class Records
{
    /// <summary>Puts everything back and forgets it. The last change goes first, as a setting may have been changed twice.</summary>
    public static void Restore(this List<IRecord> records)
    {
        for (var i = records.Count - 1; i >= 0; i--) records[i].Reset();
        records.Clear();
    }
}
