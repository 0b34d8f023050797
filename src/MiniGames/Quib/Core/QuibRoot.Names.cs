/*
 * Passes static calls on to whichever root of the game type TGame is current, so scripts need no
 * reference to it. Instance asks QuibRoots anew on each call, and nothing is cached here. Members
 * that go through Current throw when no root is open; those that test Instance do nothing or give
 * null or false. Bus calls also need a DelegateMgr that the root can find, and pool calls a
 * QuibPoolMgr.
 */
namespace Quib;

/// <summary>
/// Derive it for a game, as <c>QuibGame</c>. Scripts and the game's rules speak of the current root of their game by these class-wide
/// names; what belongs to a root itself uses <see cref="QuibMono.Root"/>.
/// </summary>
public abstract class QuibRoot<TGame> : QuibRoot where TGame : QuibRoot<TGame>
{
    public static TGame? Instance
    {
        get => QuibRoots.Find<TGame>();
        set
        {
            // MakeCurrent moves a root to the end of the list, where Find looks first. Null takes
            // only the current one off the list without destroying it, so with A and then B open,
            // the next Instance is A.
            if (value != null) value.SetAsInstance();
            else if (Instance is var game && game != null) game.World.System<QuibRoots>().Remove(game);
        }
    }

    /// <summary>Taken back, whoever comes now waits for the next <see cref="SetInited"/>.</summary>
    public static bool IsInited
    {
        get => Instance is { IsReady: true };
        // Only the flag changes. Actions kept by RegisterOnAsyncInited are run by SetInited, which
        // returns at once while the flag is true.
        set
        {
            if (Instance is var game && game != null) game.IsReady = value;
        }
    }

    public static bool Running => Instance is { running: true };

    /// <summary>A root that ends is not current any more.</summary>
    public static bool ApplicationIsQuitting => false;

    public static bool DebugMgr => Instance is { debugMgr: true };

    protected static TGame Current => Instance is var game && game != null ? game
        : throw new InvalidOperationException($"No {typeof(TGame).FullName} is open.");

    public static void AddMgr(Type t, IQuibSingleton obj) => Current.Register(t, (QuibMono)obj);

    public static T AddMgr<T>() where T : QuibMono, IQuibSingleton => Current.GetOrMake<T>();

    /// <summary>
    /// The first manager under a class name stays, so the result can be an older one than the
    /// argument; go on with the result.
    /// </summary>
    public static T AddMgr<T>(T manager) where T : QuibMono, IQuibSingleton => (T)Current.Register(typeof(T), manager, byHand: true);

    public static T? GetMgr<T>() where T : QuibMono, IQuibSingleton => Instance is var game && game != null ? game.Manager<T>() : null;

    public static Component? GetMgrByName(string name) => Instance is var game && game != null ? game.Named(name) : null;

    /// <summary>
    /// Destroys the manager's object too, and gives false if no manager has that name.
    /// </summary>
    public static bool RemoveMgr<T>() where T : QuibMono, IQuibSingleton => Current.Remove(typeof(T).Name);

    /// <summary>For scripts.</summary>
    public static bool RemoveMgr(Type t) => Current.Remove(t.Name);

    public static bool IsAllAysncInited() => Current.AreAllReady;

    /// <summary>
    /// Without effect for a manager that Register did not put among the awaited, which takes both
    /// needAysncInit and IQuibAsync.
    /// </summary>
    public static void SetInitBool(IQuibSingleton singleton, bool bo) => Current.Report((QuibMono)singleton, bo);

    public static void SetInited() => Current.FinishStart();

    public static void RegisterOnAsyncInited(Action? a) => Current.WhenReady(a);

    public static void SubAcion(EngineObject suber, Action action, string? key, EngineObject? targerId = null)
    {
        // The check warns and skips the call when there is no bus, which is why Bus can be taken
        // as not null after it.
        if (Current.TryGetDelegateMgr()) Current.Bus!.SubAcion(suber, action, key, targerId);
    }

    public static void UnSubAction(EngineObject suber, Action action, string? key, EngineObject? targerId = null)
    {
        if (Current.TryGetDelegateMgr()) Current.Bus!.UnSubAction(suber, action, key, targerId);
    }

    public static void FireAction(string? key, EngineObject? targerId = null)
    {
        if (Current.TryGetDelegateMgr()) Current.Bus!.FireAction(key, targerId);
    }

    public static void UnSubAll(EngineObject suber)
    {
        if (Current.TryGetDelegateMgr()) Current.Bus!.UnSubAll(suber);
    }

    public static void WarmPool(string poolName, EngineObject? prefab, int size)
    {
        if (Instance is { Pools: { } pools }) pools.warmPool(poolName, prefab, size);
    }

    public static SceneObject? PoolObject(string poolName, Transform? parent = null) => PoolObject(poolName, Vector3.Zero, Quaternion.Identity, parent);

    public static SceneObject? PoolObject(string poolName, Vector3 position, Quaternion rotation, Transform? parent = null) =>
        Instance is { Pools: { } pools } ? pools.spawnObject(poolName, position, rotation, parent) : null;

    public static void ReturnObject(SceneObject? clone, bool returnToPool = true)
    {
        if (clone != null && Instance is { Pools: { } pools }) pools.releaseObject(clone, returnToPool);
    }

    /// <summary>The same for what others may still hold: it is never destroyed.</summary>
    public static void ReturnObjectWithOutDestroy(SceneObject? clone, bool returnToPool = true)
    {
        if (clone != null && Instance is { Pools: { } pools }) pools.ReleaseObjectWithOutDestroy(clone, returnToPool);
    }

    public static void DestroyQuib(SceneObject obj) => obj.Destroy();
}
