namespace Zuz.Base;

/// <summary>Somebody who waits for a bundle, and for what of it.</summary>
public readonly record struct LoadConfig(Action<object?>? callback, int loadType)
{
    /// <summary>An array of all assets.</summary>
    public const int ALL = 0;

    /// <summary>The first asset.</summary>
    public const int SINGLE = 1;

    /// <summary>Nothing of it: the bundle brings a scene.</summary>
    public const int LEVEL = 2;

    /// <summary>What those get who wait for a scene.</summary>
    public static readonly object LEVEL_OBJ = new();

    public Loading<EngineObject[]> Load(Bundle bundle)
    {
        var isAll = loadType == ALL;
        var isSingle = loadType == SINGLE;
        return Loading<EngineObject[]>.Start(World.Current,
            () => isAll ? bundle.All() : isSingle && bundle.First<EngineObject>() is { } only ? [only] : []);
    }

    public void Call(object? value) => callback?.Invoke(value);

    public object? GetAsset(Loading<EngineObject[]>? request) =>
        loadType == LEVEL ? LEVEL_OBJ : request is not { IsDone: true, Result: { Length: > 0 } found } ? null : loadType == ALL ? found
            : found[0];
}

/// <summary>A callback that is due, with what it gets.</summary>
public readonly record struct CallBackConfig(Action<object?>? callback, object? obj);
