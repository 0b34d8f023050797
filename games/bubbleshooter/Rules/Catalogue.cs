namespace ZiredozEdarazEnter;

public enum ItemColor
{
    BLUE = 1,
    GREEN,
    RED,
    VIOLET,
    YELLOW,
    ORANGE,
    random,
    Unbreakable,
}

public enum ItemTypes
{
    Simple,
    Rotation,

    /// <summary>Somebody to be freed, in a ring of the colour that does it.</summary>
    Cub,

    /// <summary>Its <see cref="ItemKind.powerUp"/> acts when a shot stops beside it.</summary>
    Extra,

    /// <summary>The first hit only opens it.</summary>
    Breakable,
}

public enum Powerups
{
    NONE,
    FIRE,
    GROW,
    WATER,
    TRIPLE,
}

public enum TargetType
{
    Top,
    Round,
    RescuePets,
}

/// <summary>A kind of bubble.</summary>
[Stored]
public sealed class ItemKind
{
    public ItemColor color;
    public ItemTypes itemType;
    public Powerups powerUp;

    /// <summary>What one sees of it.</summary>
    public SceneObject? prefab;

    /// <summary>The name of an effect.</summary>
    public string onDestroyEffect = "";

    /// <summary>The place in the catalogue of what comes out of it.</summary>
    public int appearBallAfterDestroyNum;

    public ItemKind() { }

    public ItemKind(SceneObject? prefab, ItemColor color, ItemTypes itemType) => (this.prefab, this.color, this.itemType) = (prefab, color, itemType);

    public ItemKind GetNextBallAfterDestroy() => LevelEditorBase.THIS!.items[appearBallAfterDestroyNum];
}

/// <summary>The catalogue of all kinds. The numbers in the level texts are places in it; 0 is nothing.</summary>
public sealed class LevelEditorBase : Component
{
    public List<ItemKind> items = [];
    public bool showPopupScores = true;

    public static LevelEditorBase? THIS => Only<LevelEditorBase>.Instance;

    protected override void OnCreate() => Only<LevelEditorBase>.Instance = this;

    public ItemKind Find(ItemColor color, ItemTypes type) => items.Find(kind => kind.color == color && kind.itemType == type)!;

    public ItemKind Find(Powerups power) => items.Find(kind => kind.itemType == ItemTypes.Extra && kind.powerUp == power)!;
}
