namespace CarChase;

/// <summary>What belongs to one picture of the ground, its light and its song included.</summary>
public sealed class Quarter : Component
{
    public Sprite ground = null!;

    /// <summary>Cars need their lamps.</summary>
    public bool isDark;

    /// <summary>What stands on each tile.</summary>
    public Clutter clutter = null!;

    /// <summary>What police cars drive into, and where it stands on a tile, from its middle. Levels use the first ones.</summary>
    public Roadblock? block;

    public List<Vector2> blockPlaces = [];

    /// <summary>What one should try here.</summary>
    public string goal = "";

    /// <summary>What the level is called.</summary>
    public string title = "";
}
