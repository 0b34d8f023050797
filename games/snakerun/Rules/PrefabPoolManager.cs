/*
 * Gives the game a pool type of its own, with its behaviour inherited from PrefabPool.
 */
namespace SnakeRunner;

public sealed class PrefabPoolManager : PrefabPool<PrefabPoolManager>;
