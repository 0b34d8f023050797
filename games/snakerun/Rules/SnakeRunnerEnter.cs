namespace SnakeRunner;

/// <summary>Crawl along a road, get fat, and wind round as many pillars as you can pay for.</summary>
public sealed class SnakeRunnerEnter : RoundsEntry<SnakeRunnerEnter>
{
    protected override string[] AssetsOf(int level) => [GameDefine.PREFAB_GAME, string.Format(GameDefine.PREFAB_LEVEL_FORMAT, level)];

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        // Bodies lie on the ground and on each other; only heads feel them.
        world.Layers.SetTouch(GameDefine.LAYER_GROUND, GameDefine.LAYER_SNAKE, false);
        world.Layers.SetTouch(GameDefine.LAYER_SNAKE, GameDefine.LAYER_SNAKE, false);
        var root = base.Begin(world, assets);
        var manager = root.GetBelow<WorldManager>(true)!;
        world.Instantiate((SceneObject)assets[1], manager.Transform);
        manager.InitBattle(levelId);
        return root;
    }
}
