/*
 * Hands out places on the stage: pooled nodes for heroes who leave their cards, and two fixed
 * nodes for weapons. Both managers fill their lists in OnCreate, which the other methods rely on.
 */
namespace Zuz.Battle;

/// <summary>Places for heroes who jump out of their cards.</summary>
public class BattleJumpoutManager : BattleComponent
{
    /// <summary>Where they may go from above and from below the middle, in its own space.</summary>
    public Bounds upper;

    public Bounds lower;
    [NotStored] public List<SceneObject> jumpoutNodeCache = [];

    public Transform AllocJumpoutNode()
    {
        if (jumpoutNodeCache.Count == 0) return World.Create("JumpNode", Transform).Transform;
        // The node released last goes out first, still where its last user left it.
        var node = jumpoutNodeCache[^1];
        jumpoutNodeCache.RemoveAt(jumpoutNodeCache.Count - 1);
        return node.Transform;
    }

    /// <summary>
    /// Release a node once only; entered twice, it would be handed to two heroes.
    /// </summary>
    public void ReleaseJumpoutNode(Transform jumpoutNode) => jumpoutNodeCache.Add(jumpoutNode.Object);

    public Bounds GetJumpBounds(BattleActorNode node)
    {
        var box = node.Position >= BattlePlayer.FirstUpper ? upper : lower;
        return new(Transform.ToWorld(box.Min), Transform.ToWorld(box.Max));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Children already in the scene count as free nodes.
        foreach (var child in Transform) jumpoutNodeCache.Add(child.Object);
    }
}

/// <summary>The two places for weapons.</summary>
public class BattleWeaponManager : BattleComponent
{
    public BattleActorNode? leftWeapon;
    public BattleActorNode? rightWeapon;
    [NotStored] public List<BattleActorNode?> nodeList = [];

    /// <summary>
    /// Every position but FirstWeapon gets the right one.
    /// </summary>
    public BattleActorNode? GetBattleWeaponNode(uint pos) => pos == EpisodeAction.FirstWeapon ? leftWeapon : rightWeapon;

    public override void InitializeAfterLoad()
    {
        // Run this after BattleAudio.Initialize, or the sources get a null group.
        foreach (var node in nodeList)
            if (node != null && node.Get<SoundSource>() is { } source) source.Group = BattleAudio.battle;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        nodeList.AddRange([leftWeapon, rightWeapon]);
    }
}
