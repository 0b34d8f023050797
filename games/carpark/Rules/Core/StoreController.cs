/*
 * Keeps the ids of owned products and one selected id per product type, and saves them to a file
 * in the persistent folder. OnCreate reads that file and, when nothing is owned yet, unlocks the
 * default products. A purchase runs through TryToBuyProduct to UnlockProduct, which records the
 * id, tries to select it and saves. Selecting raises OnProductSelected for listeners. The static
 * members that use saved data or the database need OnCreate to have run; IsInitialized can be
 * asked earlier.
 */
namespace Curbline.Gourdle;

/// <summary>Knows what was bought and what is in use, also after the next start.</summary>
[Order(-40)]
public sealed class StoreController : Component
{
    private const string SAVE_FILE_NAME = "StoreData.dat";

    private static StoreController instance => Only<StoreController>.Instance!;

    public StoreDatabase storeDatabase = null!;

    private StoreSaveData savedData = new();

    public static event Action<StoreProduct>? OnProductSelected;

    public static StoreDatabase Database => instance.storeDatabase;

    /// <summary>
    /// The pattern covers both a controller that was not created yet and one that is already
    /// destroyed.
    /// </summary>
    public static bool IsInitialized => Only<StoreController>.Instance is { IsDestroyed: false };

    public static int CharacterSkinPrice => Database.CharacterSkinPrice;

    public static int EnvironmentSkinPrice => Database.EnvironmentSkinPrice;

    private string File => Path.Combine(World.Device.Folders.Persistent, SAVE_FILE_NAME);

    public static StoreProduct GetProduct(int id)
    {
        // An unknown id is logged and answered with the first product, so callers need no null
        // check. With an empty product list the fallback throws.
        if (Database.Products.Find(product => product.ID == id) is { } found) return found;
        Log.Error($"Product with id: {id} is not found.");
        return Database.Products[0];
    }

    public static int SelectedCharacterSkinId => instance.savedData.selectedCharacterSkinId;

    public static int SelectedEnvironmentSkinId => instance.savedData.selectedEnvironmentSkinId;

    /// <summary>
    /// Whatever is not CharacterSkin uses the environment slot here and in the setter, so a further
    /// product type would need a slot of its own in both.
    /// </summary>
    public static int GetSelectedProductSkinID(StoreProductType productType) =>
        productType == StoreProductType.CharacterSkin ? SelectedCharacterSkinId : SelectedEnvironmentSkinId;

    /// <summary>
    /// Just sets the id in memory: it does not check ownership, raise the event or save.
    /// TryToSelectProduct adds the first two.
    /// </summary>
    public static void SetSelectedProductSkinID(StoreProductType productType, int id)
    {
        if (productType == StoreProductType.CharacterSkin) instance.savedData.selectedCharacterSkinId = id;
        else instance.savedData.selectedEnvironmentSkinId = id;
    }

    public static StoreProduct GetSelectedProduct(StoreProductType type) => GetProduct(GetSelectedProductSkinID(type));

    public static bool IsProductUnlocked(int id) => instance.savedData.unlockedProductsIds.Contains(id);

    public static bool IsProductUnlocked(StoreProduct product) => IsProductUnlocked(product.ID);

    public static void UnlockProduct(StoreProduct product) => UnlockProduct(product.ID);

    public static void UnlockProduct(int productId)
    {
        // Keeps an id from being listed twice. It has to be added before the selection below,
        // which refuses products that are not owned.
        if (!IsProductUnlocked(productId)) instance.savedData.unlockedProductsIds.Add(productId);
        TryToSelectProduct(productId);
        // Comes last so that one write covers both the ownership and the selection.
        Save();
    }

    /// <summary>Whoever calls it has taken the coins.</summary>
    public static bool TryToBuyProduct(StoreProduct product)
    {
        // A refusal, such as for a Dummy product, leaves everything unchanged. Otherwise the
        // product first reacts through its own Unlock, then its id is recorded, selected and
        // saved.
        if (!product.CanBeUnlocked()) return false;
        product.Unlock();
        UnlockProduct(product.ID);
        return true;
    }

    public static bool TryToBuyProduct(int productId) => TryToBuyProduct(GetProduct(productId));

    public static StoreProduct? GetRandomLockedProduct() => Database.GetRandomLockedProduct();

    public static StoreProduct? GetRandomLockedProduct(StoreProductType type) => Database.GetRandomLockedProduct(type);

    public static bool TryToSelectProduct(StoreProduct product) => TryToSelectProduct(product.ID);

    /// <summary>False when it is not owned, or in use already.</summary>
    public static bool TryToSelectProduct(int id)
    {
        var product = GetProduct(id);
        // The second test keeps listeners from being told about a product that is already in use.
        // Fresh data has 0 as the selected id, so unlocking a default product with id 0 raises no
        // event.
        if (!IsProductUnlocked(id) || GetSelectedProductSkinID(product.Type) == id) return false;
        // The id is set before the event, so listeners that ask for the selected product get the
        // new one. Nothing is saved here; the choice reaches the file with the next Save.
        SetSelectedProductSkinID(product.Type, id);
        OnProductSelected.Tell(product);
        return true;
    }

    /// <summary>Its place among the products of its type.</summary>
    public static int ProductIdToPrefabIndex(int productId, StoreProductType productType) =>
        Math.Max(0, Database.Products.FindAll(product => product.Type == productType).FindIndex(product => product.ID == productId));

    /// <summary>
    /// Takes the first product of the type in list order, without looking at IsDefault, and gives 0
    /// if there is none.
    /// </summary>
    public static int GetDefaultProductId(StoreProductType productType) =>
        Database.Products.Find(product => product.Type == productType) is { } first ? first.ID : 0;

    /// <summary>The disk has not given the list of what is owned: whatever is bought now is gone with the next opening.</summary>
    public static bool IsOutOfReach => SaveFile.IsOutOfReach(instance.File);

    /// <summary>What was bought and paid in another window counts here, too.</summary>
    public static void Refresh()
    {
        Save();
        PrefsSettings.Refresh();
    }

    public static void Save() => RecordFile.Write(instance.File, instance.savedData);

    protected override void OnCreate()
    {
        // Must come first, because UnlockProduct below works through the static instance.
        Only<StoreController>.Instance = this;
        storeDatabase.Init();
        savedData = RecordFile.Read<StoreSaveData>(File) ?? new();
        World.Device.FocusChanged += SaveWhenLeft;
        // Owning anything at all means the defaults were dealt with before. A missing save gives
        // empty data and goes on.
        if (savedData.unlockedProductsIds.Count > 0) return;
        Log.Info("[Store Module] Default skins initialization.");
        // Each unlock also selects, so of several defaults of one type the last stays selected:
        // with car skins 3 and 7 it is 7.
        foreach (var id in Database.GetDefaultSkinsIDs()) UnlockProduct(id);
    }

    protected override void OnDestroy()
    {
        // The device and the static event can outlive this component, so both ties are cut before
        // the last save.
        World.Device.FocusChanged -= SaveWhenLeft;
        OnProductSelected = null;
        Save();
    }

    private void SaveWhenLeft(bool hasFocus)
    {
        if (!hasFocus) RecordFile.Write(File, savedData);
    }
}
