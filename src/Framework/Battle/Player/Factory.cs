/*
 * Hands out pooled roles and episodes before making new ones, sets their player on the way out and
 * drops it on return; episodes are pooled by their exact type.
 */
namespace Zuz.Battle;

/// <summary>Keeps episodes and roles for the next battle. Whoever gives one back has cleared it.</summary>
public class Factory
{
    public Stack<Role> rolePool = new();
    public Dictionary<Type, Stack<Episode>> pools = [];

    public Role CreateRole(BattlePlayer player)
    {
        // Only a new role runs the constructor, which turns off EnableInterruptSkillBySelf on the
        // player.
        if (!rolePool.TryPop(out var role)) return new(player);
        role.player = player;
        return role;
    }

    public void Destroy(Role role)
    {
        role.player = null;
        rolePool.Push(role);
    }

    public Stack<Episode> GetPool(Type type) => pools.TryGetValue(type, out var pool) ? pool : pools[type] = new();

    [NotPatchable]
    public T CreateEpisode<T>(BattlePlayer player) where T : Episode, new()
    {
        var episode = GetPool(typeof(T)).TryPop(out var known) ? (T)known : new();
        episode.player = player;
        return episode;
    }

    public void DestroyEpisode(Episode episode)
    {
        episode.player = null;
        // Filed under the runtime type, so that the cast in CreateEpisode holds.
        GetPool(episode.GetType()).Push(episode);
    }
}
