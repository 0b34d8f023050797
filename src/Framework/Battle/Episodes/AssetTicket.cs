using Zuz.Base;

namespace Zuz.Battle;

/// <summary>
/// The load that somebody waits for just now. What an earlier one still brings goes straight back, whoever the object that asked
/// works for by then. An answer always counts as loaded, also an empty one: a battle without one picture is better than none.
/// </summary>
[NotPatchable]
public sealed class AssetTicket
{
    private int number;
    private Action? giveBack;

    public LoadingState State { get; private set; }

    public bool IsLoaded => State == LoadingState.Loaded;

    /// <summary>The first asset of a bundle. The reference is held until <see cref="Cancel"/>.</summary>
    public void Asset<T>(string bundle, Action<T?> take) where T : EngineObject => Ask(
        bundle, answer => AssetLoader.LoadAssetAsync(bundle, "", answer), found => AssetLoader.UnloadAssetBundle(bundle, false), take);

    /// <summary>A copy of a template out of the pool.</summary>
    public void Copy(string bundle, Action<SceneObject?> take) =>
        Ask(bundle, answer => GameObjectPool.GetAsync(bundle, null, answer), found => GameObjectPool.Release((EngineObject)found), take);

    /// <summary>The same from the figures that wait for their next battle.</summary>
    public void Figure(string bundle, Action<SceneObject?> take) => Ask(
        bundle,
        answer => GameObjectPool.GetAsyncWithCache(CachedGameObjectPool.Cached_Type_Character, bundle, "", answer),
        found => GameObjectPool.ReleaseWithCache(CachedGameObjectPool.Cached_Type_Character, (EngineObject)found),
        take);

    /// <summary>A template that stays in the pool's memory for later episodes, which also holds its bundle.</summary>
    public void Template(string bundle, Action<SceneObject?> take)
    {
        Cancel();
        var mine = number;
        var known = GameObjectPool.GetAssetPrefab(bundle);
        if (known != null)
        {
            State = LoadingState.Loaded;
            take(known);
            return;
        }

        State = LoadingState.Loading;
        AssetLoader.LoadAssetAsync(bundle, "", found =>
        {
            var template = GameObjectPool.GetAssetPrefab(bundle);
            if (template == null && found is SceneObject loaded) GameObjectPool.AddAssetPrefab(bundle, template = loaded);
            else if (found is not null) AssetLoader.UnloadAssetBundle(bundle, false);
            if (mine != number) return;
            State = LoadingState.Loaded;
            if (template == null) Log.Error($"'{bundle}' holds no effect for the battle.");
            take(template);
        });
    }

    /// <summary>There is nothing to load, and nobody waits for it.</summary>
    public void Skip()
    {
        Cancel();
        State = LoadingState.Loaded;
    }

    /// <summary>Gives back what is held, and whatever is still to come.</summary>
    public void Cancel()
    {
        number++;
        State = LoadingState.Unloaded;
        var held = giveBack;
        giveBack = null;
        held?.Invoke();
    }

    private void Ask<T>(string bundle, Action<Action<object?>> ask, Action<object> release, Action<T?> take) where T : EngineObject
    {
        Cancel();
        State = LoadingState.Loading;
        var mine = number;
        ask(found =>
        {
            if (mine != number)
            {
                if (found is not null) release(found);
                return;
            }

            State = LoadingState.Loaded;
            if (found is T wanted && wanted != null)
            {
                giveBack = () => release(found);
                take(wanted);
                return;
            }

            Log.Error($"'{bundle}' holds no {typeof(T).Name} for the battle.");
            if (found is not null) release(found);
            take(null);
        });
    }
}
