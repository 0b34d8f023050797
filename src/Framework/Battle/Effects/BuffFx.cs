/*
 * Keeps count of the states given to each actor and shows the effect of one of them.
 * BattleFxManager holds a BuffFxController for each actor node, which holds a BuffFxStack for each
 * state id, with one BuffFxData for each level in use. Every AddBuff, and every RemoveBuff for a
 * known id, chooses anew, and SwitchFx changes the running effect only if the template differs.
 * Effects are borrowed from a pool and must go back through StopFx, which also undoes what PlayFx
 * did to the node and the dim plane.
 */
using Zuz.Base;

namespace Zuz.Battle;

/// <summary>One level of a state on an actor.</summary>
public class BuffFxData
{
    public int buffId;
    public int buffLevel;

    /// <summary>How often it was given.</summary>
    public int count;

    public SceneObject? effectTemplate;
    public int priority;
}

/// <summary>All levels of a state on an actor.</summary>
public class BuffFxStack
{
    /// <summary>Levels come from the game server, and each takes memory up to the highest.</summary>
    private const int MostLevels = 10_000;

    public int buffId;

    /// <summary>From level 1 on.</summary>
    public List<BuffFxData?> dataList = [];

    public void AddBuff(int level, SceneObject effectTemplate)
    {
        // Levels outside the range are ignored without a message. Level 3 on an empty list adds
        // three nulls, and its data goes to index 2.
        if (level is < 1 or > MostLevels) return;
        while (dataList.Count < level) dataList.Add(null);
        // Giving a known level again only counts; its first template and priority stay.
        if (dataList[level - 1] is { } known) known.count++;
        else
            dataList[level - 1] = new()
            {
                buffId = buffId, buffLevel = level, count = 1, effectTemplate = effectTemplate,
                priority = effectTemplate.GetOrAdd<ParticleBuff>().priority,
            };
    }

    public void RemoveBuff(int level)
    {
        if (level < 1 || level > dataList.Count || dataList[level - 1] is not { } known) return;
        // The place is emptied but not taken out, because the index stands for the level.
        if (--known.count <= 0) dataList[level - 1] = null;
    }

    /// <summary>
    /// Searches from the end, where the highest level is; null when no level is left.
    /// </summary>
    public BuffFxData? GetHighestLevelData() => dataList.FindLast(static data => data is not null);
}

/// <summary>Shows the most important one of an actor's states.</summary>
public class BuffFxController
{
    public Dictionary<int, BuffFxStack> stacks = [];
    public ParticleBuff? playingFx;
    public BuffFxData? playingData;
    public BattleActorNode? node;
    public DimPlaneRenderer? dimRenderer;
    public DimPlaneRenderer.DimRendererInfo? dimRendererInfo;

    /// <summary>In the order in which they were first given: among equals the earliest is shown.</summary>
    private readonly List<BuffFxStack> order = [];

    public void AddBuff(int id, int level, SceneObject prefab)
    {
        // The stack stays after its last level is removed, so a state that is given again keeps
        // its old place in the order.
        if (!stacks.TryGetValue(id, out var stack)) order.Add(stacks[id] = stack = new() { buffId = id });
        stack.AddBuff(level, prefab);
        RefreshBuffFx();
    }

    public void RemoveBuff(int id, int level)
    {
        if (!stacks.TryGetValue(id, out var stack)) return;
        stack.RemoveBuff(level);
        RefreshBuffFx();
    }

    public void RefreshBuffFx()
    {
        BuffFxData? chosen = null;
        // Each state competes only with its highest level, even if a lower one has more priority.
        // The comparison is strict: with priorities 5, 7 and 7, the second is shown.
        foreach (var stack in order)
            if (stack.GetHighestLevelData() is { } data && (chosen is null || data.priority > chosen.priority)) chosen = data;
        SwitchFx(chosen);
    }

    public void SwitchFx(BuffFxData? data)
    {
        // The same effect runs on without a restart when only the level or the state behind it
        // changes.
        if (data is not null && playingData is not null && data.effectTemplate == playingData.effectTemplate) return;
        // The old effect must end before the new one starts, because dimRendererInfo has room for
        // only one.
        if (playingData is not null) StopFx(playingFx);
        playingFx = null;
        playingData = null;
        if (data is null || data.effectTemplate == null) return;
        playingFx = PlayFx(data.effectTemplate);
        // Kept even when the pool gave nothing, so the same template is not tried again at each
        // refresh.
        playingData = data;
    }

    public ParticleBuff? PlayFx(SceneObject? template)
    {
        if (template == null) return null;
        var made = GameObjectPool.GetPrefabPoolGameObject(template, PoolType.BuffFx, node!.Transform, false);
        if (made == null) return null;
        made.SetActive(true);
        // An object from the pool may still have the pose of its last use, so it is put at the
        // node's origin with the template's rotation and scale.
        made.Transform.SetLocalPose(default, template.Transform.LocalRotation, template.Transform.LocalScale);
        var fx = made.Get<ParticleBuff>();
        if (fx != null)
        {
            fx.Apply(node);
            fx.Play();
        }

        if (node.role is { } role && dimRenderer != null)
        {
            dimRendererInfo =
                new() { rootObj = made, roleId = role.id, dimSortingLayerName = DimPlaneRenderer.LitLayer, dimPlaneRenderer = dimRenderer };
            dimRenderer.AddDimObject(dimRendererInfo);
        }

        return fx;
    }

    public void StopFx(ParticleBuff? fx)
    {
        // Taken off the dim plane before it goes back to the pool, where another actor may get the
        // same object.
        if (dimRenderer != null && dimRendererInfo is not null) dimRenderer.RemoveDimObject(dimRendererInfo.rootObj);
        dimRendererInfo = null;
        if (fx == null) return;
        if (node != null) fx.Revert(node);
        GameObjectPool.ReleasePrefabPoolGameObject(PoolType.BuffFx, fx.Object);
    }

    public void Clear()
    {
        StopFx(playingFx);
        stacks.Clear();
        order.Clear();
        playingFx = null;
        playingData = null;
        // Only after StopFx, which needs it to take the effect off the plane. The controller can
        // be used again: AddBuffFx hands it the plane anew.
        dimRenderer = null;
    }
}

/// <summary>The states of all actors.</summary>
public class BattleFxManager : BattleComponent
{
    public Dictionary<BattleActorNode, BuffFxController> buffFx = [];
    [NotStored] public DimPlaneRenderer? dimPlaneRenderer;

    public void InitializeDimPlane()
    {
        // Does nothing once the plane is found, so it may be called repeatedly, also when the hub
        // or player was not there the first time.
        if (dimPlaneRenderer != null || hub == null || hub.player == null) return;
        if (hub.player.Transform.Find("DimPlane") is not { } plane)
        {
            Log.Error("BattleFxManager 在子节点中未找到 DimPlane 节点，请手动创建", this);
            return;
        }

        // Hidden before its renderer is looked for, so it is hidden even when that is missing.
        plane.Object.SetActive(false);
        dimPlaneRenderer = plane.Get<DimPlaneRenderer>();
        if (dimPlaneRenderer == null) Log.Error("子节点 DimPlane 未找到 DimPlaneRenderer 组件", this);
    }

    public void AddBuffFx(BattleActorNode node, int id, int level, SceneObject effectTemplate)
    {
        if (!buffFx.TryGetValue(node, out var controller)) buffFx[node] = controller = new() { node = node };
        // Tried at each new state, since the controller may be older than the plane or may have
        // been cleared. It must come before AddBuff, which may start an effect that has to be
        // entered there.
        if (controller.dimRenderer == null) controller.dimRenderer = dimPlaneRenderer;
        controller.AddBuff(id, level, effectTemplate);
    }

    public void RemoveBuffFx(BattleActorNode node, int id, int level)
    {
        if (buffFx.TryGetValue(node, out var controller)) controller.RemoveBuff(id, level);
    }

    public void ClearBuffFx(BattleActorNode node)
    {
        if (buffFx.TryGetValue(node, out var controller)) controller.Clear();
    }

    public override void Clear()
    {
        // The controllers stay in the dictionary, emptied, and serve the same nodes again.
        foreach (var controller in buffFx.Values) controller.Clear();
    }

    public override void Reset() => Clear();

    public override void NotifyDead(Role role)
    {
        if (role.node != null) ClearBuffFx(role.node);
    }

    protected override void OnStart() => InitializeDimPlane();
}
