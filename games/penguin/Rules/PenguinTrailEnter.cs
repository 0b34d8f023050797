namespace PenguinTrail;

/// <summary>A penguin rolls on whatever one draws, over cold water and between cactuses.</summary>
public sealed class PenguinTrailEnter : GameEntry<PenguinTrailEnter>
{
    protected override string[] AssetsOf(int level) => ["divivezeri/penguintrail/prefab/levelcomponents/lv1.prefab"];

    protected override SceneObject Begin(World world, EngineObject[] assets) =>
        levelId > 0 ? base.Begin(world, assets) : throw new InvalidOperationException($"There is no level {levelId}.");

    /// <summary>He goes back to the start, and the cactuses stay where they are.</summary>
    protected override bool Restart(World world)
    {
        if (LevelEnter.Instance is not { IsDestroyed: false } level) return false;
        level.Refresh();
        return true;
    }
}
