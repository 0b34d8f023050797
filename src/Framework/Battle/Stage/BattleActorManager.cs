/*
 * Keeps the table from places on the stage to nodes, and passes loading, death and revival on to
 * the nodes. OnCreate first keys each node by its index in nodeList; RemapNodePosition later
 * rebuilds the table from the descriptor's nodeMap and the places taken. Both write the key into
 * the node's Position, on which the lookup of friends and enemies relies. The stage's running
 * sorting order also lives here.
 */
using Zuz.UI;

namespace Zuz.Battle;

/// <summary>Knows which of the stage's nodes serves which place.</summary>
public class BattleActorManager : BattleComponent
{
    private const int Row = 3;

    [NotStored] public Dictionary<int, BattleActorNode> nodes = [];
    /// <summary>
    /// Top of the orders handed out so far. AssignRenderOrder adds first and returns the new value:
    /// from 0, windows of 10 and 5 give 10 and 15.
    /// </summary>
    [NotStored] public int renderOrderBase;

    /// <summary>The first six are our side, the others theirs.</summary>
    public List<BattleActorNode?> nodeList = [];

    public PrefabAssets? backgrounds;

    /// <summary>Where effects for all meet.</summary>
    public Transform? center;

    /// <summary>Round all windows.</summary>
    [NotStored] public Bounds sceneBounds;

    /// <summary>
    /// Cut from nodeList by index in OnCreate. RemapNodePosition does not touch them, so they keep
    /// the order of the list, not that of the places.
    /// </summary>
    [NotStored] public List<BattleActorNode?> upNodes = [];
    [NotStored] public List<BattleActorNode?> downNodes = [];
    [NotStored] public BattleLayoutDescriptor? descriptor;

    /// <summary>Hands out stretches of sorting orders.</summary>
    public int AssignRenderOrder(int window) => renderOrderBase += window;

    public BattleActorNode? GetBattleActionNode(int pos) => nodes.GetValueOrDefault(pos);

    /// <summary>Puts the nodes where somebody stands. In each row at most one moves.</summary>
    /// <param name="layout">Which places are taken.</param>
    public void RemapNodePosition(bool[] layout)
    {
        // OnCreate fetches the descriptor; without one the nodes keep the places of their list
        // index.
        if (descriptor == null) return;
        var table = new BattleActorNode?[BattleLayoutLoader.Places];
        for (var i = 0; i < table.Length; i++)
            if (descriptor.nodeMap[i] is var index && index >= 0 && index < table.Length) table[i] = nodeList[index];

        for (var start = 0; start < table.Length; start += Row)
        {
            var lacking = -1;
            var free = -1;
            for (var i = start; i < start + Row; i++)
            {
                if (layout[i] && table[i] == null) lacking = i;
                if (!layout[i] && table[i] != null) free = i;
            }

            // If places 0 and 2 are taken and nodes stand at 1 and 2, lacking is 0 and free is 1,
            // so the node of 1 serves 0. Of several candidates in a row, the last counts.
            if (lacking >= 0 && free >= 0)
            {
                table[lacking] = table[free];
                table[free] = null;
            }
        }

        // Emptied first, or a node that moved would still be found under its former place.
        nodes.Clear();
        for (var i = 0; i < table.Length; i++)
        {
            if (table[i] is not { IsDestroyed: false } node) continue;
            nodes[i] = node;
            node.Position = i;
        }
    }

    public SceneObject? GetBackground(string name) =>
        backgrounds == null ? null : name == "" ? backgrounds.GetPrefabByIndex(0) : backgrounds.GetPrefabByName(name);

    public List<BattleActorNode?>? GetFriendNodes(BattleActorNode node) => SideOf(node, BattlePlayer.FirstUpper);

    public List<BattleActorNode?>? GetEnemyNodes(BattleActorNode node) => SideOf(node, BattlePlayer.FirstUpper, isOther: true);

    /// <summary>Gives each card the orders of its node.</summary>
    public void ResolveCardSortingOrder()
    {
        foreach (var node in nodeList.OfType<BattleActorNode>().Where(node => node != null).OrderBy(node => node.order))
            node.AutoAssignRenderOrder();
    }

    /// <summary>The node at a point of the stage.</summary>
    public BattleActorNode? GetNodeAtPosition(Vector2 pos)
    {
        // Where windows overlap, the first in nodeList wins, whatever its order.
        foreach (var node in nodeList)
            if (node != null && node.Intersect(pos)) return node;
        return null;
    }

    public override void InitializeAfterLoad()
    {
        sceneBounds = new(Transform.Position, Transform.Position);
        foreach (var node in nodeList)
        {
            if (node == null) continue;
            sceneBounds = sceneBounds.With(node.gridBounds);
            if (node.Get<SoundSource>() is { } source) source.Group = BattleAudio.battle;
        }
    }

    public override void Clear()
    {
        foreach (var node in nodes.Values) node.Clear();
        renderOrderBase = 0;
    }

    public override void NotifyDead(Role role)
    {
        if (role.node != null) role.node.NotifyDead();
    }

    public override void NotifyRevive(Role role)
    {
        if (role.node != null) role.node.NotifyRevive();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        descriptor = Get<BattleLayoutDescriptor>();
        upNodes = [.. nodeList.Skip(BattlePlayer.FirstUpper).Take(BattlePlayer.FirstUpper)];
        downNodes = [.. nodeList.Take(BattlePlayer.FirstUpper)];
        for (var i = 0; i < nodeList.Count; i++)
        {
            if (nodeList[i] is not { IsDestroyed: false } node) continue;
            nodes[i] = node;
            node.Position = i;
        }
    }

    protected override void OnStart() => renderOrderBase = 0;

    /// <summary>
    /// The comparison binds before !=, so isOther flips the side: Position 7 gives upNodes, or
    /// downNodes with isOther. A node without a place, at -1, has no side and yields null.
    /// </summary>
    private List<BattleActorNode?>? SideOf(BattleActorNode node, int firstUpper, bool isOther = false) =>
        node.Position < 0 ? null : node.Position >= firstUpper != isOther ? upNodes : downNodes;
}
