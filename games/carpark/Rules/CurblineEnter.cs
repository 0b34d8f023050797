namespace Curbline;

/// <summary>The car park: drive every car off a crowded lot.</summary>
public sealed class CurblineEnter : GameEntry<CurblineEnter>
{
    /// <summary>How the last level ended: whether it was won, and the coins for it.</summary>
    public object[]? finishArgs { get; private set; }

    protected override bool HidesWhenSuspended => true;

    protected override string[] AssetsOf(int level) => ["divivezeri/curbline/prefab/parkinc.prefab"];

    protected override object[] ResultOf(bool won) => [won, won, won ? 100 : 0];

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        GameController.ActualLevelId = levelId - 1;
        var root = base.Begin(world, assets);
        root.GetBelow<GameController>(true)!.SetMessageAction(OnMessage);
        return root;
    }

    /// <summary>The cars come back, if there are any yet.</summary>
    protected override bool Restart(World world)
    {
        if (world.Clock.Frame == 0) return false;
        GameController.ReplayLevel();
        return true;
    }

    private void OnMessage(object[] args)
    {
        finishArgs = args;
        End(args is [true, ..]);
    }
}
