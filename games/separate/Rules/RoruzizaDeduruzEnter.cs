namespace RoruzizaDeduruz;

/// <summary>The names of the layers.</summary>
public static class GameLayer
{
    public const string Attack = "L12";
    public const string Defense = "L13";
    public const string Obstacle = "L14";
    public const string DrawHit = "L15";
    public const string Line = "L16";
}

/// <summary>Draw one line: it becomes a rope between the wild ones and the tame ones.</summary>
public sealed class RoruzizaDeduruzEnter : GameEntry<RoruzizaDeduruzEnter>
{
    /// <summary>The level that is played.</summary>
    public LevelEnter? curLevelEnter { get; private set; }

    protected override object[] ResultOf(bool won) => [won, won ? 100 : 51];

    protected override string[] AssetsOf(int level) => ["divivezeri/roruzizadeduruz/prefab/levelcomponents/levelbase.prefab"];

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        // The rope passes through itself, and drawing disturbs nobody.
        foreach (var (a, b) in new[] { (GameLayer.Line, GameLayer.Line), (GameLayer.DrawHit, GameLayer.Attack), (GameLayer.DrawHit, GameLayer.Defense), (GameLayer.DrawHit, GameLayer.Line) })
            _ = new CollisionItem(world.Layers.Find(a), world.Layers.Find(b), true);
        var level = base.Begin(world, assets);
        curLevelEnter = level.Get<LevelEnter>()!;
        curLevelEnter.StartLoad(levelId);
        return level;
    }

    /// <summary>A running level begins again as it stands there; after its end it is opened anew.</summary>
    public override void Reset()
    {
        if (state is not (GAME_STATE.PLAYING or GAME_STATE.PAUSE) || curLevelEnter == null || curLevelEnter.isLoading)
        {
            base.Reset();
            return;
        }

        Resume();
        using (World!.Use()) curLevelEnter.ReSet();
    }

    public override void Close()
    {
        curLevelEnter = null;
        base.Close();
    }
}
