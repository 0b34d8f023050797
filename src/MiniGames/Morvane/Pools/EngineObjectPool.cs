/*
 * Lends copies of a template and takes them back for reuse, with a manager that keeps such pools
 * by name. Acquire prefers a waiting copy and otherwise makes one; Release lets the copy wait or
 * destroys it when enough are waiting. Copies on loan aren't tracked, so clearing a pool leaves
 * them alone, and the borrower has to return or destroy them.
 */
using ZaviZaror;

namespace ZaviZaror
{
    /// <summary>Lends copies of a template.</summary>
    public interface IEngineObjectPool
    {
        Engine.SceneObject Acquire();

        /// <summary>The place only counts for a new copy: one that was lent before stays where it was.</summary>
        Engine.SceneObject Acquire(Transform? parent, bool instantiateInWorldSpace);

        void Release(Engine.SceneObject e);

        /// <summary>Destroys those that wait.</summary>
        void Clear();
    }

    /// <summary>The pools of a game by their names.</summary>
    public interface IEngineObjectPoolManager
    {
        IEngineObjectPool? this[string poolName] { get; }

        IEngineObjectPool CreatePool(string poolName, Engine.SceneObject @object, int maxCacheSize);

        IEngineObjectPool CreatePool(string poolName, Engine.SceneObject @object, Transform? parent, bool instantiateInWorldSpace,
            int maxCacheSize);

        IEngineObjectPool? GetPool(string poolName);

        void DestroyPool(string poolName);

        void DestroyPool(IEngineObjectPool pool);

        void DestroyAllPool();
    }
}

namespace Morvane
{
    /// <inheritdoc/>
    /// <param name="maxCacheSize">More than these never wait.</param>
    public sealed class EngineObjectPool(Engine.SceneObject pref, Transform? prefParent, bool instantiateInWorldSpace, int maxCacheSize)
        : IEngineObjectPool
    {
        private readonly IdleThings _pool = new(isNewestFirst: true);

        public EngineObjectPool(Engine.SceneObject pref, int maxCacheSize) : this(pref, null, false, maxCacheSize) { }

        public Engine.SceneObject Acquire() => Acquire(prefParent, instantiateInWorldSpace);

        public Engine.SceneObject Acquire(Transform? parent, bool instantiateInWorldSpace)
        {
            // A waiting copy is handed out just as it was kept: neither its parent nor its state
            // is reset here, so the borrower sets what it needs.
            if (_pool.Take() is { } idle) return idle;
            if (!instantiateInWorldSpace) return World.Current.Instantiate(pref, parent);
            // Instantiate isn't told of the parent here: the copy first exists on its own and is
            // attached in a second step, whereas the line above gives the parent at once.
            var made = World.Current.Instantiate(pref);
            made.Transform.SetParent(parent);
            return made;
        }

        public void Release(Engine.SceneObject e)
        {
            // The limit counts those that wait, not those on loan. With a limit of 2 and an empty
            // pool, five copies returned in a row leave two waiting and three destroyed; with 0
            // each one is destroyed.
            if (_pool.Count >= maxCacheSize) e.Destroy();
            else _pool.Keep(e);
        }

        public void Clear() => _pool.Clear();
    }

    /// <inheritdoc/>
    public sealed class EngineObjectPoolManager : IEngineObjectPoolManager
    {
        private static readonly PerGame<EngineObjectPoolManager> One = new(() => new());

        private readonly Dictionary<string, IEngineObjectPool> dic = [];

        public static IEngineObjectPoolManager Instance => One.Value;

        public IEngineObjectPool? this[string poolName] => GetPool(poolName);

        public IEngineObjectPool CreatePool(string poolName, Engine.SceneObject @object, int maxCacheSize) =>
            AddPool(poolName, new(@object, maxCacheSize));

        public IEngineObjectPool CreatePool(string poolName, Engine.SceneObject @object, Transform? parent, bool instantiateInWorldSpace,
            int maxCacheSize) => AddPool(poolName, new(@object, parent, instantiateInWorldSpace, maxCacheSize));

        public IEngineObjectPool? GetPool(string poolName) => dic.GetValueOrDefault(poolName);

        public void DestroyPool(string poolName)
        {
            // An unknown name does nothing. A known one is free for CreatePool again afterwards.
            if (dic.Remove(poolName, out var pool)) pool.Clear();
        }

        /// <summary>Does nothing for one that isn't here.</summary>
        public void DestroyPool(IEngineObjectPool pool)
        {
            // A pool doesn't know its name, so the entries are searched for it. When none matches,
            // FirstOrDefault gives an empty pair whose key is null, and the pattern fails.
            if (dic.FirstOrDefault(entry => entry.Value == pool).Key is { } name) DestroyPool(name);
        }

        public void DestroyAllPool()
        {
            // Emptied before they are forgotten, as dic is the manager's only way to them. No pool
            // may be created during this walk, since adding to a dictionary makes its enumeration
            // throw.
            foreach (var pool in dic.Values) pool.Clear();
            dic.Clear();
        }

        private EngineObjectPool AddPool(string poolName, EngineObjectPool pool)
        {
            // Add throws for a name already in use, so an earlier pool can't be replaced while its
            // copies still wait. Callers who aren't sure ask GetPool first.
            dic.Add(poolName, pool);
            return pool;
        }
    }
}
