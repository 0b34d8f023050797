namespace BriskJuJiJuRen.BriskJuJiJuRen;

/// <summary>From a rooftop, stop the giants before they reach the townspeople.</summary>
public sealed class BriskJuJiJuRenEnter : GameEntry<BriskJuJiJuRenEnter>, IFTinyNet
{
    protected override string[] AssetsOf(int level) => [$"divivezeri/briskjujijuren/prefabs/levels/level{level}.prefab"];

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        var root = base.Begin(world, assets);
        root.Get<LevelEnter>()!.Init(levelId);
        return root;
    }

    /// <summary>Every giant is down.</summary>
    public void Finish() => End(true);
}
