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
public sealed class RoruzizaDeduruzEnter : LayoutGame<RoruzizaDeduruzEnter, LevelEnter>
{
    protected override string Root => "divivezeri/roruzizadeduruz/prefab/levelcomponents/levelbase.prefab";

    /// <summary>It plays at once; the animals come soon.</summary>
    protected override bool LoadsMore => false;

    /// <summary>The rope passes through itself, and drawing disturbs nobody.</summary>
    protected override void Separate(Layers layers)
    {
        foreach (var (a, b) in new[] { (GameLayer.Line, GameLayer.Line), (GameLayer.DrawHit, GameLayer.Attack), (GameLayer.DrawHit, GameLayer.Defense),
            (GameLayer.DrawHit, GameLayer.Line) })
            _ = new CollisionItem(layers.Find(a), layers.Find(b), true);
    }
}
