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

    /// <summary>A level that still runs only gets its cars back; one that is over, or has not begun yet, is opened anew.</summary>
    public override void Reset()
    {
        if (isEnd || state is not (GAME_STATE.PLAYING or GAME_STATE.PAUSE) || World is not { } world || world.Clock.Frame == 0)
        {
            base.Reset();
            return;
        }

        using (world.Use()) GameController.ReplayLevel();
        BeginAnew();
    }

    private void OnMessage(object[] args)
    {
        finishArgs = args;
        End(args is [true, ..]);
    }
}
