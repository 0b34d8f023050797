namespace Curbline.Gourdle;

public enum StoreProductType
{
    /// <summary>How the cars look.</summary>
    CharacterSkin,
    EnvironmentSkin,
}

public enum StorePageName
{
    Page1,
    Page2,
}

public enum BehaviourType
{
    Default,

    /// <summary>Only a promise; it cannot be bought.</summary>
    Dummy,
}

[Stored]
public record struct SpecialField(string name, string value);

/// <summary>Something that coins can buy.</summary>
public abstract class StoreProduct : Asset
{
    public int ID;
    public string ProductName = "";
    public Sprite? UnlockedIcon;
    public Sprite? LockedIcon;
    public Sprite? PreviewSprite;

    /// <summary>Of the store, while this is looked at.</summary>
    public Color StoreBackgroundColor = Color.White;

    public StorePageName Page;

    /// <summary>Owned from the first start on.</summary>
    public bool IsDefault;

    public List<SpecialField> specialFields = [];

    public abstract StoreProductType Type { get; }

    /// <summary>Once, before the store opens.</summary>
    public virtual void Init() { }

    public virtual bool IsAvailable() => true;

    public virtual BehaviourType BehaviourType => BehaviourType.Default;

    public bool IsUnlocked() => BehaviourType == BehaviourType.Default && StoreController.IsProductUnlocked(ID);

    public virtual bool CanBeUnlocked() => BehaviourType == BehaviourType.Default;

    /// <summary>It was bought: shows itself at once.</summary>
    public virtual void Unlock() { }

    public string GetSpecialFieldValue(string name, string defaultValue = "") =>
        specialFields.Find(field => field.name == name).value is { Length: > 0 } value ? value : defaultValue;

    public void SetSpecialFieldValue(string name, string value)
    {
        var index = specialFields.FindIndex(field => field.name == name);
        if (index < 0) specialFields.Add(new(name, value));
        else specialFields[index] = new(name, value);
    }
}

public sealed class CarSkinProduct : StoreProduct
{
    /// <summary>One for each kind of car.</summary>
    public List<SceneObject> movableObjects = [];

    public override StoreProductType Type => StoreProductType.CharacterSkin;

    public SceneObject? GetMovableObject(int index) => index >= 0 && index < movableObjects.Count ? movableObjects[index] : null;

    public override void Unlock() => GameController.SetCarSkin(this);
}

public sealed class EnvironmentSkinProduct : StoreProduct
{
    public SceneObject SkinPrefab = null!;

    /// <summary>One for each kind of obstacle.</summary>
    public List<ObstacleModels> ObstacleModels = [];

    public override StoreProductType Type => StoreProductType.EnvironmentSkin;

    public override void Unlock() => Tween.NextFrame(() => GameController.SetEnvironmentSkin(this));
}

/// <summary>For games with a figure to dress; they say what it takes.</summary>
public class CharacterSkinProduct : StoreProduct
{
    public override StoreProductType Type => StoreProductType.CharacterSkin;

    public override bool CanBeUnlocked()
    {
        Log.Info("[Store Module] Add unlock condition check here.");
        return true;
    }

    public override void Unlock() => Log.Info("[Store Module] Add coins reducing or something related here.");
}

public sealed class CommingSoonProduct : StoreProduct
{
    public StoreProductType type;

    public override StoreProductType Type => type;

    public override BehaviourType BehaviourType => BehaviourType.Dummy;
}
