namespace RazoRadidEnter;

/// <summary>A boxer with a real body: each stroke of the finger flings his glove.</summary>
public sealed class RazoRadidEnter : GameEntry<RazoRadidEnter>
{
    /// <summary>How to play, shown in the first fight. The host may set it in its language.</summary>
    public string tipsStr = "Swipe: his glove flies there";

    /// <summary>How many fights there are.</summary>
    public int maxLevel = 10;

    /// <summary>Won, but not told yet: nothing can change that.</summary>
    public bool isGameOver { get; internal set; }

    /// <summary>The pace of the game whenever nothing slows it down.</summary>
    public float Timescale { get; private set; } = 1;

    /// <summary>What the game takes its templates from.</summary>
    public SceneObject poolGO => gameObj!.Transform.Find("Pool")!.Object;

    public override void Open(int levelId, GameLoader loader, GameMessager messager)
    {
        isGameOver = false;
        base.Open(levelId, loader, messager);
    }

    public override void Reset()
    {
        if (!isGameOver || isEnd) base.Reset();
    }

    public void Finish() => End(true);

    public override void Fail()
    {
        if (!isGameOver) End(false);
    }

    /// <summary>Its host hears of it once.</summary>
    public override void Close()
    {
        if (state == GAME_STATE.NONE) return;
        ClearData();
        base.Close();
    }

    /// <summary>All managers stop, and art that nobody else uses may go.</summary>
    public void ClearData()
    {
        if (World is not { IsClosed: false } game) return;
        using (game.Use())
            if (game.Find<Launch>() is { } launch) launch.Clear();
        game.Assets.DropUnused();
    }

    protected override string[] AssetsOf(int level) => ["divivezeri/razoradid/prefab/levelcomponents/minigame.prefab"];

    protected override object[] ResultOf(bool won) => won ? [true, true, 0] : [false, false, 51];

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        // Number 0 is the last fight.
        if (levelId < 0) throw new InvalidOperationException($"There is no fight {levelId}.");
        Timescale = world.Clock.Scale;
        var root = base.Begin(world, assets);
        var tipsText = root.GetBelow<GameSigns>()!;
        tipsText.Hint = levelId == 1 ? tipsStr : "";
        return root;
    }

    protected override void OnEnd(bool won)
    {
        // The last blow may have held the time, and nobody lets it go any more.
        World!.Clock.Scale = Timescale;
        BattleMgr.Instance.state = BattleState.GameOver;
    }
}
