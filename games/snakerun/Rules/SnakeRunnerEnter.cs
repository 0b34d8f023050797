namespace SnakeRunner;

/// <summary>Crawl along a road, get fat, and wind round as many pillars as you can pay for.</summary>
public sealed class SnakeRunnerEnter : GameEntry<SnakeRunnerEnter>
{
    /// <summary>Who has won need not win again.</summary>
    public override void Reset()
    {
        if (!isEnd || !IsWon) base.Reset();
    }

    protected override string[] AssetsOf(int level) => [GameDefine.PREFAB_GAME, string.Format(GameDefine.PREFAB_LEVEL_FORMAT, level)];

    protected override bool Restart(World world)
    {
        WorldManager.Instance!.ResetBattle();
        return true;
    }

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

    protected override void OnEnd(bool won)
    {
        if (!won && WorldManager.Instance is { CurGameState: not GameDefine.EGameState.Over } manager) manager.StopBattle();
    }
}
