/*
 * Keeps one sign per actor and state and counts how often the state was added. AddBuff takes a
 * sign from GameObjectPool on the first call and only raises the count after that; RemoveBuff
 * lowers it and gives the sign back with the last one. Both keep buffs in step with the signs on
 * screen and write the number through UpdateBuffGo.
 */
using Zuz.Base;

namespace Zuz.Battle;

// The signs of states.
public partial class BattleHud
{
    public void AddBuff(Role role, int buffID, string? icon)
    {
        if (!buffs.TryGetValue(role.id, out var own)) buffs[role.id] = own = [];
        if (own.TryGetValue(buffID, out var known))
        {
            own[buffID] = known with { Count = known.Count + 1 };
            // A null icon leaves the picture as it is, and only the number changes.
            UpdateBuffGo(known.Icon, null, known.Count + 1);
            return;
        }

        // Leaving here records nothing, so a later RemoveBuff for this state finds no entry and
        // does nothing.
        if (Style is not { IsDestroyed: false } style || style.buffIcons == null || style.buffTemplate == null) return;
        // A place that the manager has for the actor's position comes first; buffList serves the
        // others.
        var parent = role.position >= 0 && manager!.buffListDict?.GetValueOrDefault((uint)role.position) is { } place ? place.Transform
            : buffList;
        var made = GameObjectPool.GetPrefabPoolGameObject(style.buffTemplate, PoolType.BuffIcon, parent, false);
        if (made == null) return;
        // The pool leaves it where it was in the world, on bars that rocked.
        made.Transform.SetLocalPose(default, Quaternion.Identity, Vector3.One);
        made.SetActive(true);
        UpdateBuffGo(made, icon, 1);
        own[buffID] = (made, 1);
    }

    public void RemoveBuff(uint roleID, int buffID)
    {
        if (!buffs.TryGetValue(roleID, out var own) || !own.TryGetValue(buffID, out var known)) return;
        // Added three times, a state shows 3; two removals bring it to 1 without a number, and the
        // third releases the sign.
        if (known.Count > 1)
        {
            own[buffID] = known with { Count = known.Count - 1 };
            UpdateBuffGo(known.Icon, null, known.Count - 1);
            return;
        }

        own.Remove(buffID);
        GameObjectPool.ReleasePrefabPoolGameObject(PoolType.BuffIcon, known.Icon);
    }

    public void ClearAllBuff()
    {
        // Each sign goes back once, however high its count.
        foreach (var own in buffs.Values)
            foreach (var (icon, _) in own.Values) GameObjectPool.ReleasePrefabPoolGameObject(PoolType.BuffIcon, icon);
        buffs.Clear();
    }

    public void UpdateBuffGo(SceneObject buff, string? icon, int count)
    {
        if (icon is not null && Style is { IsDestroyed: false } style && style.buffIcons != null
            && buff.GetBelow<Image>(true) is { IsDestroyed: false } image)
        {
            image.Sprite = style.buffIcons.GetSpriteByName(icon);
            if (image.Sprite == null) Log.Error($"The bars have no picture '{icon}' for a state.");
        }

        if (buff.GetBelow<Text>(true) is not { } text) return;
        // A single state shows no number; the text is switched on from 2 upwards.
        text.Enabled = count > 1;
        if (count > 1) text.Content = count.ToString();
    }
}
